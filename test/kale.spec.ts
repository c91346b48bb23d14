// The first half hour in the castle, played with taps.
import { expect, type Page, test } from "@playwright/test";
import type {} from "../harita/shell/sonra";
import { oyuncu } from "./ortak";

/** The player's state as it is stored. */
const durum = (page: Page) => page.evaluate(() => window.BV!.yukle());
/** Lets the player's clock run ahead: jobs end as if he had been away. */
async function beklet(page: Page, ms: number): Promise<void> {
  await page.clock.fastForward(ms);
}
/** A tap on an item of the courtyard, wherever it lies. */
async function dokun(page: Page, secici: string): Promise<void> {
  await page.locator(secici).dispatchEvent("click");
}

test("a new player builds, trains, collects and sets traps", async ({ page }) => {
  await page.clock.install();
  await oyuncu(page, "yeni");
  await page.clock.runFor(1500);

  // The castle grows, and is there after a reload.
  const once = await durum(page);
  await dokun(page, "#minikale");
  await page.locator("#panel .yy").tap();
  await expect(page.locator("#ypen")).toContainText("Yükseltme Gereksinimleri");
  await page.locator("#ypen .yy").tap();
  await expect(page.locator("#ypen")).toHaveCount(0);
  const sonra = await durum(page);
  expect(sonra.insaat).toHaveLength(1);
  expect(sonra.dem).toBeLessThan(once.dem);
  await page.reload();
  await beklet(page, 3_600_000);
  await page.clock.runFor(1500);
  expect((await durum(page)).kale).toBe(2);

  // Soldiers
  await dokun(page, '.b[data-k="koc"]');
  await page.locator("#d1").tap();
  await page.locator("#uret .ur").fill("20");
  await page.locator("#uret .ue").tap();
  await expect(page.locator("#uret")).toHaveCount(0);
  expect((await durum(page)).kuyruk.koc?.adet).toBe(20);
  await beklet(page, 3_600_000);
  await page.clock.runFor(1500);
  expect((await durum(page)).suru.koc).toBe(once.suru.koc + 20);

  // The farms were left alone for two hours: the stock comes to the castle once.
  const tarladan = (await durum(page)).dem;
  await dokun(page, '.cfb[data-i="0"]');
  await page.locator("#cfpen [data-t='-1']").tap();
  await expect(page.locator("#bvbilgi.acik")).toContainText("Demir");
  await expect.poll(async () => (await durum(page)).dem).toBeGreaterThan(tarladan);

  // Traps need no resources, only time.
  await dokun(page, "#bvsurdg");
  await page.locator('#bvsur [data-is="kur"][data-k="ok"]').first().tap();
  await page.locator("#bvsur .kx").tap();
  await beklet(page, 3_600_000);
  await page.clock.runFor(1500);
  expect((await durum(page)).tuzak?.ok).toBe(100);
});

test("a grown castle researches, heals and hurries", async ({ page }) => {
  await oyuncu(page, "orta");
  const once = await durum(page);

  await dokun(page, '.bx[data-k="arastirma"]');
  await page.locator("#d1").tap();
  await page.locator("#bvsira .bl button").nth(1).tap();
  await expect.poll(async () => Object.keys((await durum(page)).arQ ?? {}).length).toBe(1);
  await page.locator("#bvsira .kx").tap();

  await dokun(page, '.b[data-k="tamir"]');
  await page.locator("#d1").tap();
  await page.locator('#hastane [data-is="iyi"]').tap();
  await expect(page.locator("#hastane")).toContainText("İyileşiyor");
  await page.locator("#hastane .yx").tap();

  // An hour's speed-up ends the construction that has 47 minutes to go.
  await dokun(page, '.b[data-k="koc"]');
  await page.locator("#d2").tap();
  await page.locator('#hizpen [data-sn="3600"]').tap();
  await expect.poll(async () => (await durum(page)).bina.koc).toBe((once.bina.koc ?? 0) + 1);
  expect((await durum(page)).canta.hiz60).toBe(once.canta.hiz60! - 1);
});

test("two tabs of one castle never write an older state over a newer one", async ({ page, context }) => {
  await oyuncu(page, "orta");
  const ikinci = await context.newPage();
  await ikinci.goto("/kale.html");
  await ikinci.waitForFunction(() => !document.getElementById("bvyukle"));
  await ikinci.evaluate(() => {
    const d = window.BV!.yukle();
    d.elmas = 77_777;
    window.BV!.kaydet(d);
  });
  // The first tab starts a construction from what it drew before.
  await dokun(page, "#minikale");
  await page.locator("#panel .yy").tap();
  await page.locator("#ypen .yy").tap();
  await expect(page.locator("#ypen")).toHaveCount(0);
  const d = await durum(ikinci);
  expect(d.elmas).toBe(77_777);
  expect(d.insaat).toHaveLength(2);
});
