// Another language: chosen by somebody who reads no Turkish, and the whole game is in it.
import { expect, test } from "@playwright/test";
import { kaleBekle, oyuncu, sakin } from "./ortak";

test("a new player chooses English and plays on in it; what he writes stays", async ({ page }) => {
  await sakin(page);
  await page.goto("/acilis.html");
  await page.getByRole("button", { name: "🌐" }).tap();
  expect(await page.evaluate(() => [window.bvGeri!(), window.bvGeri!()])).toEqual([true, false]); // the phone's back key
  await page.getByRole("button", { name: "🌐" }).tap();
  await page.getByRole("dialog").getByRole("button", { name: "English" }).tap();
  await page.getByRole("button", { name: "START" }).tap();

  // His words are words of the game, too: a castle and a storehouse.
  await page.locator("#kartlar").getByText("Eagle").tap();
  await page.getByLabel("Your companion's name").fill("Kale");
  await page.getByRole("button", { name: "This is my companion" }).tap();
  await kaleBekle(page);
  await expect(page).toHaveTitle("Brenvald — My Castle");
  await page.evaluate(() => window.bvAyar!());
  await page.getByRole("button", { name: "Castle: give a name" }).tap();
  await page.getByRole("textbox").fill("Depo");
  await page.getByRole("button", { name: "Save", exact: true }).tap();
  await expect(page.locator("#kadl")).toContainText("Depo");
  await page.evaluate(() => window.bvDost!());
  await expect(page.locator("#bvdost .kim")).toContainText(/Kale.*Lv 1/);
  await page.keyboard.press("Escape");

  // A window that is drawn again every second does not touch what says the same.
  await page.evaluate(() => window.bvGorev!());
  const baslik = page.getByRole("heading", { name: "DAILY QUESTS" });
  await expect(baslik).toBeVisible();
  const degisen = await page.evaluate(async () => {
    let n = 0;
    new MutationObserver((d) => (n += d.length)).observe(document.getElementById("bvgorev")!, {
      subtree: true,
      childList: true,
      characterData: true,
    });
    window.bvDurumDegisti?.();
    await new Promise((t) => setTimeout(t, 1500));
    return n;
  });
  expect(degisen).toBe(0);
});

test("the word that confirms a deletion may have its accents where the keyboard puts them", async ({ page }) => {
  await page.addInitScript(() => {
    localStorage.brenvald_dil = "vi";
  });
  await oyuncu(page, "yeni");
  await page.evaluate(() => window.bvAyar!());
  await page.getByRole("button", { name: "Xóa tài khoản" }).tap();
  await page.locator("#bvhsil input").fill("xoá");
  await page.getByRole("button", { name: "Xóa vĩnh viễn" }).tap();
  await page.waitForURL("**/acilis.html");
});
