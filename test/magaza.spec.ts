// Purchases under attack: trembling fingers, prices that change, a second window, lost answers. Nothing is charged that the
// player did not read on his button, and nothing that he does not get.
import { expect, type Page } from "@playwright/test";
import { telefonKur } from "../araclar/telefon/telefon";
import { bilgi, durum, kaleAc, kaleBekle, sakin, ustUste } from "./ortak";
import { test } from "./sunucu";

test.skip(({ viewport }) => viewport?.width !== 390, "the same in both orientations");

const magaza = (page: Page, sekme: string) => page.evaluate((s) => window.bvMagaza!(s), sekme);
const urun = (page: Page, k: string) => page.locator(`#bvmagaza [data-is=al][data-k=${k}]`);
/** Two taps of one trembling finger, wherever the second one lands. */
const titre = (page: Page, secici: string) =>
  page.evaluate((s) => {
    const r = document.querySelector(s)!.getBoundingClientRect();
    for (let i = 0; i < 2; i++)
      (document.elementFromPoint(r.left + r.width / 2, r.top + r.height / 2) as HTMLElement).click();
  }, secici);

test("gems buy what the button says, once", async ({ page, context, sunucu }) => {
  const o = await sunucu.oyuncu("zengin");
  await kaleAc(page, o);
  const basi = await durum(page);
  const harcanan = async () => basi.elmas - (await durum(page)).elmas;

  await magaza(page, "magaza");
  await titre(page, "#bvmagaza [data-is=al][data-k=hiz60]");
  await expect(bilgi(page)).toHaveText("Çantana eklendi");
  expect([await harcanan(), (await durum(page)).canta.hiz60]).toEqual([800, basi.canta.hiz60! + 1]);
  await page.waitForTimeout(400);

  // The server sends other prices while the window stands open.
  await page.evaluate(() => {
    window.BV!.ayarYenile = async () => {};
    window.BV!.ayarUygula({ "FIYAT.hiz60": 5000 });
    document.querySelector<HTMLElement>("#bvmagaza [data-is=al][data-k=hiz60]")!.click();
  });
  await expect(bilgi(page)).toHaveText("Fiyat değişti");
  await expect(urun(page, "hiz60")).toHaveText("5.000");
  expect(await harcanan()).toBe(800);
  await page.waitForTimeout(800); // he reads it
  await urun(page, "hiz60").tap();
  expect(await harcanan()).toBe(5800);

  // A bundle that another window of the game has bought meanwhile
  const ikinci = await context.newPage();
  await sakin(ikinci);
  await ikinci.goto("/kale.html");
  await kaleBekle(ikinci);
  await magaza(ikinci, "paket");
  await magaza(page, "paket");
  const paket = (p: Page) => p.locator("#bvmagaza .pk-h1 .al");
  await paket(ikinci).tap();
  await expect(paket(ikinci)).toHaveText("Bu hafta alındı");
  await expect(paket(page)).toHaveText("Bu hafta alındı");
  expect(await harcanan()).toBe(5800 + 21_500);
  await ikinci.close();

  // Behind a bought bundle's page comes the next one, with its button in the same place.
  await page.evaluate(() => window.bvPaketSayfa!("g1"));
  await titre(page, "#bvgp .al");
  await expect(page.locator("#bvgp h2")).toHaveText("DOST EKİPMAN PAKETİ");
  expect(await harcanan()).toBe(5800 + 21_500 + 65_000);

  // The barracks' window was opened under VIP, which ends.
  await page.evaluate(() => {
    const d = window.BV!.yukle();
    d.kuyruk = {};
    d.suru.koc = 0;
    window.BV!.kaydet(d);
    window.BV!.vipKat = () => 0.75;
    document.querySelector<HTMLElement>(".b[data-k=koc]")!.click();
  });
  await page.getByRole("button", { name: "Koç Muharibi Eğit" }).tap();
  const hemen = page.getByRole("button", { name: "Anında Eğit" });
  const ucuz = await hemen.innerText();
  await hemen.evaluate((e) => {
    window.BV!.vipKat = () => 1;
    (e as HTMLElement).click(); // before any news draws the window again
  });
  await expect(bilgi(page)).toHaveText("Kalen bu arada değişti: yeni bedele bak");
  await expect(hemen).not.toHaveText(ucuz);
  expect(await harcanan()).toBe(5800 + 21_500 + 65_000);

  // The last chest is open, and the finger taps on: what slid under it stays in the bag.
  await page.evaluate(() => {
    const d = window.BV!.yukle();
    d.canta = { telafi: 1, kristal24: 1, bsefer: 2 };
    d.bSefer = 0;
    d.telafiP = [{ i: "s1", dem: 5000, ate: 700 }];
    window.BV!.kaydet(d);
  });
  await magaza(page, "canta");
  await ustUste(page.locator("#bvmagaza [data-is=kullan][data-k=telafi]"), 3, 400);
  expect((await durum(page)).canta).toMatchObject({ telafi: 0, kristal24: 1 });
  // A double tap begins one great march, and does not ask about a second.
  await page.waitForTimeout(1000);
  await ustUste(page.locator("#bvmagaza [data-is=kullan][data-k=bsefer]"), 2, 150);
  expect((await durum(page)).canta.bsefer).toBe(1);
  await expect(page.locator("#bvonay")).toHaveCount(0);

  // What the phone shows is what the server has.
  await page.evaluate(() => window.BV!.sunucuyaYaz(true));
  await page.evaluate(() => window.BV!.sonKayit());
  const { kale } = await sunucu.sor(o, "/ben");
  const son = await durum(page);
  expect([kale.durum.elmas, kale.durum.canta]).toEqual([son.elmas, son.canta]);
});

test("money buys gems once, whatever happens to the line", async ({ page, sunucu }) => {
  await page.addInitScript(telefonKur);
  await kaleAc(page, await sunucu.oyuncu("orta"));
  const { elmas } = await durum(page);
  await magaza(page, "elmas");
  await titre(page, "#bvmagaza [data-is=elmasAl][data-k=e2]");
  const istenen = await page.evaluate(() => window.telefon!.cagrilar.filter(({ ad }) => ad === "satinAl").length);
  expect(istenen).toBe(1);

  let kopan = 0;
  await page.route("**/api/elmas/play", async (yol) => {
    if (kopan++) return yol.continue();
    await yol.fetch(); // credited, and the answer lost
    await yol.abort();
  });
  await page.evaluate(() => window.telefon!.odeme("iki"));
  await expect(page.locator("#bvmagaza .elde b")).toHaveText((elmas + 31_000).toLocaleString("tr"));
  await expect.poll(() => page.evaluate(() => window.telefon!.bellek.alinan)).toEqual([]);
  expect((await durum(page)).elmas).toBe(elmas + 31_000);
});

test("a browser without the phone app says where gems are sold", async ({ page, sunucu }) => {
  await kaleAc(page, await sunucu.oyuncu("yeni"));
  await magaza(page, "elmas");
  await page.locator("#bvmagaza [data-is=elmasAl]").first().tap();
  await expect(bilgi(page)).toHaveText("Elmas satın alma yalnız Google Play'den kurulan uygulamada çalışır");
});
