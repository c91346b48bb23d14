// Two players and their alliance, each in a browser of his own: what one does, the other sees.
import { expect, type Page } from "@playwright/test";
import { bilgi, durum, haritaBekle, kaleAc } from "./ortak";
import { test } from "./sunucu";

test.skip(({ viewport }) => viewport?.width !== 390, "the same in both orientations");
test.use({ ortam: { HIZLI: "4" } });

const ittifak = (page: Page) => page.locator("#bvik");
const dugme = (page: Page, name: string | RegExp) => ittifak(page).getByRole("button", { name });
const sekme = (page: Page, k: string) => page.locator(`#bvik .palt [data-k=${k}]`).tap();
const menudekiSekme = async (page: Page, k: string) => {
  await sekme(page, "fazla");
  await sekme(page, k);
};
const ac = (page: Page) => page.locator("#bvmenu [data-y=ittifak]").tap();
/** The time after which a screen asks for its alliance by itself. */
const esitlenir = (page: Page) => page.clock.runFor(120_000);
const yaz = async (page: Page, yazi: string) => {
  await page.locator("#bvad input").fill(yazi);
  await page.locator("#bvad").getByRole("button", { name: "Kaydet" }).tap();
};

test("founded, joined, fed, defended together, left", async ({ page, browser, sunucu }) => {
  test.setTimeout(120_000);
  const [lider, uye, hedef] = [await sunucu.oyuncu("orta"), await sunucu.oyuncu("orta"), await sunucu.oyuncu("yeni")];
  const ordu = { koc: 9000, ari: 0, at: 4000, gergedan: 0, karinca: 0 };
  const koy = (o: typeof lider, km: number, kaleAd: string) =>
    sunucu.kaleKoy(o, lider, km, { ...lider.kale.durum, kaleAd, suru: ordu });
  await koy(lider, 0, "Lider");
  await koy(uye, 9, "Üye");
  await koy(hedef, 60, "Hedef");
  const diger = await browser.newPage({ baseURL: sunucu.adres });
  for (const p of [page, diger]) await p.clock.install();
  await kaleAc(page, lider);
  await kaleAc(diger, uye);

  await ac(page);
  await dugme(page, "İttifak kur").tap();
  await yaz(page, "Bozkır Ordusu");
  await yaz(page, "bzk");
  await expect(ittifak(page).getByRole("heading", { name: "[BZK] Bozkır Ordusu" })).toBeVisible();
  await dugme(page, "Katılım: herkese açık").tap();
  await expect(dugme(page, "Katılım: başvuruyla")).toBeVisible();

  await ac(diger);
  await dugme(diger, "Başvur").tap();
  await expect(dugme(diger, "Başvuruyu geri al")).toBeVisible();

  // What the leader types stays while the application arrives.
  await sekme(page, "savas");
  await page.locator("#bvik [name=x]").fill("72");
  await esitlenir(page);
  await expect(page.locator("#bvik .palt [data-k=uye] .p-rozet")).toHaveText("1");
  await expect(page.locator("#bvik [name=x]")).toHaveValue("72");
  await sekme(page, "uye");
  await dugme(page, "Kabul").tap();
  await expect(ittifak(page)).toContainText("ÜYELER (2 / 50)");
  await esitlenir(diger);
  await expect(ittifak(diger).getByRole("heading", { name: "[BZK] Bozkır Ordusu" })).toBeVisible();

  // The answer to a donation gets lost: it is booked once, and paid once.
  const once = (await durum(diger)).dem;
  await diger.route("**/ittifak/bagis", (yol) => yol.fetch().then(() => yol.abort()), { times: 1 });
  await menudekiSekme(diger, "bagis");
  await dugme(diger, "100.000 Demir").tap();
  await expect(bilgi(diger)).toContainText("Bağlantı yok");
  await diger.clock.runFor(1500);
  await expect(bilgi(diger)).toContainText("💝 100.000 bağışlandı: +100 puan");
  expect((await durum(diger)).dem).toBe(once - 100_000);

  await esitlenir(page);
  await expect(page.locator("#bvik .uyeler .p-satir", { hasText: "Üye" }).last()).toContainText("100");
  await page.locator("#bvik [data-is=rol]").tap();
  await page.getByRole("button", { name: "R3 · Komutan" }).tap();
  await expect(ittifak(page).locator(".rutbe.r3")).toBeVisible();

  // His new rank lets the member place markers; a rally of his leader's shows, and he joins it on the map.
  await sekme(diger, "savas");
  await expect(dugme(diger, "İşaret koy")).toHaveCount(0);
  await esitlenir(diger);
  await expect(dugme(diger, "İşaret koy")).toBeVisible();
  const paket = {
    durum: await durum(page),
    x: lider.kale.x,
    y: lider.kale.y,
    ittifak: "BZK",
    disarda: null,
    olayTamam: 0,
  };
  const toplu = { hedefId: hedef.id, kisi: 10, dk: 7, ordu: { koc: 1000 }, dostlu: false, koor: "" };
  await sunucu.sor(lider, "/toplu/ac", { ...paket, ...toplu });
  await diger.clock.runFor(16_000);
  await dugme(diger, "Katıl").tap();
  await haritaBekle(diger);
  const secim = diger.getByRole("dialog");
  await secim.getByRole("button", { name: "Yarısı" }).tap();
  await secim.getByRole("button", { name: "Katıl" }).tap();
  await expect(bilgi(diger)).toContainText("kalesine yürüyor");
  await sekme(page, "savas");
  await page.clock.runFor(16_000);
  await expect(ittifak(page)).toContainText("2 kişi · kuran Lider");

  await ac(diger);
  await sekme(diger, "genel");
  await dugme(diger, "İttifaktan ayrıl").tap();
  await expect(diger.locator("#bviksor")).toContainText("100 ittifak puanın");
  await diger.locator("#bviksor .evet").tap();
  await expect(ittifak(diger)).toContainText("Bir ittifakta değilsin");
  await esitlenir(page);
  await sekme(page, "uye");
  await expect(ittifak(page)).toContainText("ÜYELER (1 / 50)");
  await diger.close();
});
