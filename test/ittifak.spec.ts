// Two players and their alliance, each in a browser of his own: what one does, the other sees.
import { expect, type Page } from "@playwright/test";
import { bilgi, durum, haritaBekle, kaleAc, kaleBekle } from "./ortak";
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
/** The time after which a screen asks for its alliance by itself; what it asks for more often it then asks once. */
const esitlenir = (page: Page) => page.clock.fastForward(120_000);
const yaz = async (page: Page, yazi: string) => {
  await page.locator("#bvad input").fill(yazi);
  await page.locator("#bvad").getByRole("button", { name: "Kaydet" }).tap();
};

test("founded, joined, fed, defended together, left", async ({ page, browser, sunucu }) => {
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
  // After an update a phone would cut new icons out of its old sheet, and an open page old ones out of the new.
  await expect(ittifak(page).locator(".iksek").first()).toHaveCSS("background-image", /\/assets\/[\w-]+\.webp"/);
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
  await menudekiSekme(diger, "hedef");
  await expect(ittifak(diger)).toContainText("0 / 2.000");
  await menudekiSekme(diger, "bagis");
  await dugme(diger, "100.000 Demir").tap();
  await expect(bilgi(diger)).toContainText("Bağlantı yok");
  await diger.clock.runFor(1500);
  await expect(bilgi(diger)).toContainText("💝 100.000 bağışlandı: +100 puan");
  expect((await durum(diger)).dem).toBe(once - 100_000);
  await menudekiSekme(diger, "hedef");
  await expect(ittifak(diger)).toContainText("100 / 2.000");

  await esitlenir(page);
  await expect(page.locator("#bvik .uyeler .p-satir", { hasText: "Üye" }).last()).toContainText("100");
  await page.locator("#bvik [data-is=rol]").tap();
  await page.getByRole("button", { name: "R3 · Komutan" }).tap();
  // The test asks faster than any player, so that the server may let the window wait for the new list.
  await expect(async () => {
    await esitlenir(page);
    await expect(ittifak(page).locator(".rutbe.r3")).toBeVisible({ timeout: 5000 });
  }).toPass({ timeout: 60_000 });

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
  expect(await sunucu.sor(lider, "/toplu/ac", { ...paket, ...toplu })).toHaveProperty("id");
  await diger.clock.runFor(16_000);
  // A busy machine may answer too late: then he reads that there is no line, and presses again.
  await expect(async () => {
    if (await ittifak(diger).isHidden()) await ac(diger);
    await sekme(diger, "savas");
    await dugme(diger, "Katıl").tap();
    await diger.waitForURL("**/turkiye.html**", { timeout: 10_000, waitUntil: "commit" });
  }).toPass();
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
  await sunucu.sor(lider, "/ittifak/dagit", {}); // the next test's prepared players would join it, and ask there for help
  await diger.close();
});

test("helped, and defended by an ally", async ({ page, browser, sunucu }) => {
  const oyuncular = [await sunucu.oyuncu("orta"), await sunucu.oyuncu("orta"), await sunucu.oyuncu("orta")] as const;
  const [dara, dost, dusman] = oyuncular;
  const suru = { koc: 9000, ari: 0, at: 4000, gergedan: 0, karinca: 0 };
  const paket = async (o: typeof dara, km: number, kaleAd: string) => {
    const { durum } = o.kale;
    const bitis = Date.now() + 3_600_000;
    const bina = { ...durum!.bina, destek: 5 };
    const d = { ...durum, kaleAd, suru, bina, kuyruk: {}, insaat: o === dara ? [{ kod: "depo", bitis }] : [] };
    return { durum: d, ...(await sunucu.kaleKoy(o, dara, km, d)), ittifak: "", disarda: null, olayTamam: 0 };
  };
  await paket(dara, 0, "Dara");
  await paket(dost, 9, "Dost");
  const saldiran = await paket(dusman, 250, "Düşman");
  await sunucu.sor(dara, "/ittifak/kur", { ad: "Yan Yana", kisa: "YAN" });
  const { liste } = await sunucu.sor(dost, "/ittifak");
  await sunucu.sor(dost, "/ittifak/katil", { id: liste.find((i: { kisa: string }) => i.kisa === "YAN").id });
  const diger = await browser.newPage({ baseURL: sunucu.adres });
  for (const p of [page, diger]) await p.clock.install();
  await kaleAc(page, dara);
  await kaleAc(diger, dost);

  // His phone asks for help with what he builds; his ally gives it, and the building is ready sooner, though the news got
  // lost together with the page that asked for it.
  const bitis = async () => (await durum(page)).insaat![0]!.bitis;
  const once = await bitis();
  for (const p of [page, diger]) {
    await p.clock.runFor(4000);
    await p.waitForFunction(() => window.bvIttifakOku?.());
    const soruldu = p.waitForResponse("**/yardim/liste");
    await p.clock.runFor(30_000);
    await soruldu;
  }
  await diger.getByRole("button", { name: "Yardım et (1)" }).tap();
  await expect(bilgi(diger)).toContainText("1 isteğe yardım ettin");
  await page.route("**/yardim/liste", (yol) => yol.fetch().then(() => yol.abort()), { times: 1 });
  const kayip = page.waitForEvent("requestfailed", (istek) => istek.url().endsWith("/yardim/liste"));
  await page.clock.runFor(30_000);
  await kayip;
  await page.reload();
  await kaleBekle(page);
  await expect(async () => {
    await page.clock.runFor(1000); // in small steps: the message stands for seconds only
    await expect(bilgi(page)).toContainText("İttifak yardımı geldi: süre 1 dk kısaldı", { timeout: 500 });
  }).toPass({ timeout: 30_000 });
  expect(await bitis()).toBe(once - 60_000);

  // An enemy sets out against him: two taps, and his ally chooses who defends him.
  const saldiri = { hedefId: dara.id, tur: "saldiri", ordu: { koc: 1000 }, dostlu: false, koor: "" };
  expect(await sunucu.sor(dusman, "/sefer", { ...saldiran, ...saldiri })).toMatchObject({ ordu: { koc: 1000 } });
  await diger.clock.runFor(25_000);
  const tehdit = diger.getByRole("button", { name: /İttifak üyene saldırı geliyor Dara/ });
  await tehdit.tap();
  await haritaBekle(diger);
  await diger.locator("#bvhalka").getByRole("button", { name: "Destek" }).tap();
  await diger.getByRole("dialog").getByRole("button", { name: "Yarısı" }).tap();
  await diger.getByRole("dialog").getByRole("button", { name: "Destek gönder" }).tap();
  await expect(diger.locator("#panel")).toContainText("destek yolda");

  // Iron for him, too: the answer gets lost, and is asked for until the army is known to be on its way. It is paid once.
  const demir = (await durum(diger)).dem;
  await diger.route("**/api/sefer", (yol) => yol.fetch().then(() => yol.abort()), { times: 1 });
  await tehdit.tap();
  await diger.locator("#bvhalka").getByRole("button", { name: "Yardım" }).tap();
  await diger.getByLabel(/^Demir/).fill("250000");
  await diger.getByRole("button", { name: "Devam" }).tap();
  const kopan = diger.waitForEvent("requestfailed", (istek) => istek.url().endsWith("/api/sefer"));
  await diger.getByRole("dialog").getByRole("button", { name: "Yardım gönder" }).tap();
  await kopan;
  await expect(diger.locator("#panel")).toContainText("yardım yolda");
  const { dem, gonderi } = await durum(diger);
  expect([demir - dem, gonderi?.top]).toEqual([250_000, 250_000]);
  await sunucu.sor(dara, "/ittifak/dagit", {});
  await diger.close();
});
