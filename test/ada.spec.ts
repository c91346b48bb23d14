// An island, from the first wish in the castle to its goods in the castle's stores.
import { expect, test } from "@playwright/test";
import { bilgi, haritaBekle, kaleBekle, oyuncu } from "./ortak";

test("an island is founded, entered, emptied and left", async ({ page }, { project }) => {
  await oyuncu(page, "orta");
  await page.getByTitle("Adalar").click();
  await page.getByRole("button", { name: "Ada kur" }).click();
  await haritaBekle(page);
  await expect(page.getByText("1. Ada: kurmak için denizde, kıyıya yakın bir yere dokun")).toBeVisible();

  // The sea beside the islands of the demo world, where other tests' players have islands, too.
  const yerler = await page.evaluate(
    async (ilk) => {
      const { adalar } = await window.BV!.adaListe();
      return [0, 1, 2]
        .map((i) => adalar[(i + ilk) % 3]!)
        .flatMap(({ x, y }) =>
          [20, 40, 60].flatMap((r) =>
            [
              [-r, 0],
              [r, 0],
              [0, -r],
              [0, r],
            ].map(([dx, dy]) => [x + dx!, y + dy!] as const),
          ),
        );
    },
    project.name === "dik" ? 0 : 1,
  );
  const { width, height } = page.viewportSize()!;
  const dokun = () => page.touchscreen.tap(width * 0.4, height / 2);
  const kuruldu = page.getByText("1. Ada kuruldu");
  let kabul = false;
  for (const [x, y] of yerler) {
    await page.evaluate(([x, y]) => window.bvKoorGit!(x, y), [x, y] as const);
    await page.waitForTimeout(300);
    await dokun();
    const yanit = page.waitForResponse("**/ada/kur");
    await page.getByRole("button", { name: "Adayı kur" }).click();
    kabul = (await yanit).ok();
    if (kabul) break;
  }
  expect(kabul, "a place was free").toBe(true);
  await expect(kuruldu).toBeVisible();

  const pencere = page.locator("#bvada");
  await expect(async () => {
    // A slow machine can report a click late that has long opened the window.
    if (!(await pencere.isVisible())) {
      await page.evaluate(async () => {
        const [ada] = (await window.BV!.adaDurum()).adalar;
        window.bvKoorGit!(ada!.x, ada!.y);
      });
      await page.touchscreen.tap(width / 2, height / 2);
      await page.locator("#panel").getByRole("button", { name: "Adaya git" }).click({ timeout: 5000 });
    }
    await expect(pencere).toBeVisible({ timeout: 3000 });
  }).toPass();
  await expect(async () => {
    await pencere.getByRole("button", { name: /^Topla/ }).click();
    await expect(bilgi(page)).toHaveText("Toplandı: ada deposuna eklendi");
    await pencere.getByRole("button", { name: "Ana kaleye aktar" }).click();
    await expect(bilgi(page)).toContainText("Ana kaleye aktarıldı", { timeout: 2000 }); // new farms have hardly anything yet
  }).toPass();
  await pencere.getByRole("button", { name: "Ana kaleye aktar" }).click();
  await expect(bilgi(page)).toHaveText("Ada deposu boş");
  await pencere.getByRole("button", { name: "Haritaya git" }).click();
  await page.getByRole("button", { name: "Ana kaleye dön" }).click();
  await expect(page.getByText("Adadasın")).toHaveCount(0);

  // On the castle screen a window that closes takes the player home, also while he is still on his way to the island.
  await page.goto("/kale.html");
  await kaleBekle(page);
  const us = () => page.evaluate(async () => (await window.BV!.adaDurum()).us);
  let gecis = 0;
  await page.route("**/ada/gec", async (yol) => {
    gecis++;
    await page.waitForTimeout(400);
    await yol.continue();
  });
  await page.getByTitle("Adalar").click();
  const giris = page.waitForRequest("**/ada/gec");
  await page.locator("#bvadamenu").getByRole("button", { name: "1. Ada" }).click();
  await giris;
  await pencere.getByRole("button", { name: "Kapat" }).click();
  await expect.poll(async () => [gecis, await us()]).toEqual([2, 0]);
});
