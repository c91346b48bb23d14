// The companion, the commander and what players come back for: each road is played with taps, and what it changed must
// still be there after the castle behind the window has saved itself.
import { expect, type Page, type Route, test } from "@playwright/test";
import { bilgi, oyuncu } from "./ortak";

/** The stored state, after the castle had time to write its own copy. */
async function durum(page: Page) {
  await page.waitForTimeout(1100);
  return page.evaluate(() => window.BV!.yukle());
}
/** Counts the requests to a path; with `ilk`, the first one meets that. */
async function say(page: Page, yol: string, ilk?: (r: Route) => Promise<void>): Promise<() => number> {
  let n = 0;
  await page.route(`**/api${yol}`, (r) => (n++ === 0 && ilk ? ilk(r) : r.continue()));
  return () => n;
}
/** Two taps before anything can answer. */
const ikiKez = (page: Page, secici: string) =>
  page.evaluate((s) => {
    for (let i = 0; i < 2; i++) document.querySelector<HTMLElement>(s)?.click();
  }, secici);
/** The server gets the request, but its answer never arrives. */
const cevapKaybolur = async (r: Route) => {
  await r.fetch();
  await r.abort();
};

test("outfits and gems of both heroes", async ({ page }) => {
  await oyuncu(page, "orta");
  const once = await durum(page);
  await page.locator("#bvsag .bvkomdg").tap();
  const kom = page.locator("#bvkomutan");
  await kom.getByRole("button", { name: "Kılıç" }).tap();
  await page.locator("#bvkmsec").getByText("Tak", { exact: true }).tap();
  await expect(kom.getByRole("button", { name: "Kılıç" })).toContainText("+%10");
  await kom.locator('[data-p="3"][data-t="0"]').tap();
  await page.locator("#bvkmsec").getByText("Mücevher Sv 2").tap();
  await expect(kom.locator('[data-p="3"][data-t="0"]')).toContainText("+%20");

  await kom.getByText("Dost", { exact: false }).first().tap();
  const dost = page.locator("#bvdost");
  await expect(kom).toBeHidden();
  await dost.locator('[data-p="0"][data-t="0"]').tap();
  await page.getByRole("button", { name: /Mücevherle yükselt/ }).tap();
  await expect(dost.locator('[data-p="0"][data-t="0"]')).toContainText("+%20");

  // The back key takes the popup first, then the window.
  await dost.getByRole("button", { name: "Miğfer" }).tap();
  await expect(page.locator("#bvdpsec")).toBeVisible();
  await page.evaluate(() => window.bvGeri!());
  await expect(page.locator("#bvdpsec")).toHaveCount(0);
  await expect(dost).toBeVisible();
  await page.evaluate(() => window.bvGeri!());
  await expect(dost).toBeHidden();

  const d = await durum(page);
  expect([d.kmKiy?.kilic, d.kmTas?.[3]?.[0], d.dostP?.t[0]?.[0]]).toEqual([1, 2, 2]);
  expect([d.canta.ky_kilic_1, d.canta.dt2 ?? 0, d.canta.dt1]).toEqual([2, 0, once.canta.dt1! - 1]);
  // Scroll pages of older versions became black diamonds when the companion was opened, once.
  expect([d.canta.psayfa ?? 0, d.canta.kep]).toEqual([0, once.canta.kep! + once.canta.psayfa!]);
});

test("books: two quick taps read once, a lost answer is not paid twice", async ({ page }) => {
  await oyuncu(page, "orta");
  const istekler = await say(page, "/komutan/kitap", cevapKaybolur);
  await page.locator("#bvsag .bvkomdg").tap();
  const kom = page.locator("#bvkomutan");
  await expect(kom.getByText("Sv 9", { exact: true })).toBeVisible();
  await kom.getByRole("button", { name: "Yükselt" }).tap();
  const yukselt = page.locator("#bvkomyuk");
  await yukselt.getByLabel("Küçük Komutan Kitabı").fill("3");
  await ikiKez(page, '#bvkomyuk [data-kitap="1"]');
  await expect(bilgi(page)).toHaveText("Bağlantı yok");
  expect(istekler()).toBe(1);
  await expect(yukselt.getByLabel("Küçük Komutan Kitabı")).toHaveValue("3");

  // The next try is answered after the windows were closed.
  await yukselt.locator('[data-kitap="1"]').tap();
  await page.evaluate(() => [window.bvGeri!(), window.bvGeri!()]);
  await expect(bilgi(page)).toContainText("📘 3 kitap · +3.000 XP");
  await expect(kom).toBeHidden();
  expect(await page.evaluate(() => window.BV!._kom!.v.esya?.kk1)).toBe(3);

  await page.locator("#bvsag .bvdostdg").tap();
  const dost = page.locator("#bvdost");
  await dost.getByRole("button", { name: "Yükselt" }).tap();
  await page.getByLabel("Küçük Dost Kitabı").fill("2");
  await page.locator('#bvdostyuk [data-kitap="dk1"]').tap();
  await expect(bilgi(page)).toContainText("2 kitap · +1.000 XP · Sv 11");
  const d = await durum(page);
  expect([d.yoldasSv, d.canta.dk1]).toEqual([11, 3]);
});

test("a task, an achievement and the daily gift pay once", async ({ page }) => {
  await oyuncu(page, "orta");
  await page.evaluate(() => {
    const d = window.BV!.yukle();
    window.BV!.gorevSay(d, "yukselt");
    window.BV!.kaydet(d);
    window.bvDurumDegisti?.();
  });
  const once = await durum(page);
  await page.evaluate(() => window.bvProfil!("savas"));
  await page.getByRole("button", { name: "Günlük görev" }).tap();
  await ikiKez(page, '#bvgorev [data-k="yukselt"]');
  await expect(page.locator("#bvgorev")).toContainText("1 / 5 tamamlandı");
  expect((await durum(page)).elmas).toBe(once.elmas + 50);
  await page.locator("#bvgorev .kx").tap();

  // The first answer gets lost, though the server paid.
  const basarimlar = await say(page, "/basarim/al", cevapKaybolur);
  await page.evaluate(() => window.bvBasarim!());
  const basarim = page.locator("#bvbasarim");
  await ikiKez(page, '#bvbasarim [data-a="zafer:1"]');
  await expect(bilgi(page)).toHaveText("Bağlantı yok");
  await expect(basarim.locator(".p-satir").nth(1)).toContainText("✓ alındı");
  expect(basarimlar()).toBe(1);
  await basarim.getByRole("button", { name: "Kapat" }).tap();

  const hediyeler = await say(page, "/giris/odul");
  await page.evaluate(() => void window.bvGirisOdul!());
  await expect(page.locator("#bvsira")).toContainText("1. gün ödülünü al");
  await ikiKez(page, "#bvsira .gral");
  await expect(bilgi(page)).toContainText("1. gün ödülü alındı");
  await expect(page.locator("#bvsira")).toBeHidden();
  expect(hediyeler()).toBe(1);
  await page.evaluate(() => window.BV!.olayCek());
  expect((await durum(page)).elmas).toBe(once.elmas + 50 + 50);
});

test("a saved army changes", async ({ page }) => {
  await oyuncu(page, "orta");
  await page.evaluate(() => window.bvOrdu!());
  const pen = page.locator("#bvordu");
  await pen.getByRole("button", { name: "Ordu 2" }).tap();
  await pen.getByRole("button", { name: "Boşalt" }).tap();
  await pen.getByLabel("Gök Akıncı adedi").fill("1200");
  await expect(pen.getByLabel("Gök Akıncı", { exact: true })).toHaveValue("1200");
  await pen.getByRole("button", { name: "Ordu 2'i kaydet" }).tap();
  await expect(bilgi(page)).toHaveText("Ordu 2 kaydedildi");
  const bos = { koc: 0, at: 0, gergedan: 0, karinca: 0 };
  expect((await durum(page)).hazir?.slice(0, 2)).toEqual([
    { koc: 4000, ari: 2500 },
    { ...bos, ari: 1200 },
  ]);

  await pen.getByRole("button", { name: "Boşalt" }).tap();
  await pen.getByRole("button", { name: "Ordu 2'i kaydet" }).tap();
  await expect(pen).toContainText("Ordu 2 (boş)");
  expect((await durum(page)).hazir?.[1]).toBeNull();
});

test("a settings switch leaves the profile around it in order", async ({ page }) => {
  await oyuncu(page, "yeni");
  await page.evaluate(() => window.bvProfil!());
  const muzik = page.getByRole("switch", { name: "Müzik" });
  await muzik.tap();
  await expect(muzik).toHaveAttribute("aria-checked", "false");
  await page.evaluate(() => window.bvProfil!());
  await page.locator("#bvprofil").getByRole("button", { name: "Binalar" }).tap();
  await expect(page.locator("#bvprofil")).toContainText("Muharip Kışlası");
});
