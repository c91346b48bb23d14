// The voice room: two players come together, speak, write and give; one of them keeps order.
import { expect, type Page } from "@playwright/test";
import { telefonKur } from "../araclar/telefon/telefon";
import { bilgi, durum, kaleAc } from "./ortak";
import { test } from "./sunucu";

/** The first account of the world owns the general room. */
test.use({ ortam: { YONETICI: "1" } });

const koltuk = (page: Page, no: number) => page.locator(`#bvsesp .koltuk[data-no="${no}"]`);
/** What the game last asked of the phone under this name. */
const istenen = (page: Page, ad: string) =>
  page.evaluate((ad) => window.telefon!.cagrilar.findLast((c) => c.ad === ad)?.veri, ad);

test("by the fire two players speak, write and give, until one is silenced", async ({ page, browser, sunucu }) => {
  const sahip = await sunucu.oyuncu("orta");
  const konuk = await sunucu.oyuncu("zengin");
  const diger = await browser.newPage({ ...test.info().project.use, baseURL: sunucu.adres });
  for (const [s, o] of [
    [page, sahip],
    [diger, konuk],
  ] as const) {
    await s.addInitScript(telefonKur);
    await kaleAc(s, o);
    await s.locator("#bvserit").tap();
    await s.getByRole("button", { name: "Anladım, gir" }).tap();
    await expect(s.locator("#bvsesp .hal")).toContainText("Canlı");
  }

  // They sit down and one of them speaks. Nobody's seat is built anew because of that.
  await koltuk(page, 2).tap();
  await expect(koltuk(page, 2)).toContainText("Bozkır");
  const yuz = await koltuk(page, 2).locator(".p-avatar").elementHandle();
  await koltuk(diger, 4).tap();
  await expect(koltuk(page, 4)).toContainText("Kartal");
  await diger.getByRole("button", { name: "Mikrofon" }).tap();
  await expect(koltuk(page, 4)).not.toHaveClass(/sessiz/);
  await expect(koltuk(diger, 4)).toHaveClass(/kon/);
  expect(await yuz!.evaluate((e) => e.isConnected)).toBe(true);
  expect([await istenen(diger, "sesRol"), await istenen(diger, "sesMik")]).toEqual([[true], [true]]);

  await diger.locator("#bvsesp .gir").fill("Ateş başına! 7123-4056");
  await diger.locator("#bvsesp .gon").tap();
  await expect(page.locator("#bvsesp .soz", { hasText: "Ateş başına! 📍 7123-4056" })).toBeVisible();

  // A gift whose answer gets lost is given once, and both see it.
  const elmas = () => Promise.all([page, diger].map(async (s) => (await durum(s)).elmas));
  const [alan, veren] = (await elmas()) as [number, number];
  await koltuk(diger, 2).tap();
  await diger.locator("#bvsesk").getByRole("button", { name: "Hediye" }).tap();
  await diger.locator("#bvsesk .sandiklar button").first().tap();
  await diger.route("**/hediye/gonder", (yol) => yol.fetch().then(() => yol.abort()), { times: 1 });
  await diger.getByRole("button", { name: "Gönder", exact: true }).last().tap();
  await expect(diger.locator("#bvseshediye")).toContainText("Bozkır · 5.000 Elmas");
  await expect(page.locator("#bvseshediye")).toContainText("Bozkır · 5.000 Elmas");
  await expect(page.locator("#bvsesp .hediye")).toHaveCount(1);
  await page.evaluate(() => window.BV!.olayCek());
  expect(await elmas()).toEqual([alan + 5000, veren - 5000]);

  // Another page of the game finds him where he sat: the phone has not left the room.
  await diger.reload();
  await expect(koltuk(diger, 4)).toHaveClass(/ben/);
  expect(await istenen(diger, "sesGir")).toBeUndefined();

  // Two taps bring silence, and he reads for how long.
  await koltuk(page, 4).tap();
  await page.getByRole("button", { name: "24 saat sustur" }).tap();
  await expect(bilgi(diger)).toHaveText("Bu odada susturuldun: 24 saat konuşamazsın");
  expect(await istenen(diger, "sesMik")).toEqual([false]);

  // The game goes on beside the room, and what it opens lies over it. One step back leaves.
  await diger.locator("#bvmenu [data-y=birlik]").tap();
  await expect(diger.locator("#bvordu .kx")).toBeInViewport();
  await diger.locator("#bvordu .kx").tap();
  await expect(diger.locator("#bvsesp")).toBeVisible();
  expect(await diger.evaluate(() => window.bvGeri!())).toBe(true);
  await expect(diger.locator("#bvsesp")).toHaveCount(0);
  expect(await istenen(diger, "sesDurum")).toBeDefined();
  await expect(koltuk(page, 4)).toHaveClass(/bos/);
  await diger.close();
});

test("a browser without the phone app has the text chat, and no room", async ({ page, sunucu }) => {
  await kaleAc(page, await sunucu.oyuncu("yeni"));
  await page.evaluate(() => window.bvSesPanel!());
  await page.locator("#bvserit").tap();
  await expect(page.locator("#bvchat")).toBeVisible();
  await expect(page.locator("#bvsesp")).toHaveCount(0);
});
