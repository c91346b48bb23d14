// The staff's console, from the profile's button to a player who finds himself banned.
import { expect } from "@playwright/test";
import { bilgi, kaleAc } from "./ortak";
import { test } from "./sunucu";

test.skip(({ viewport }) => viewport?.width !== 390, "the same in both orientations");
test.use({ ortam: { YONETICI: "1" } });

test("an administrator finds a player, bans him and lets him in again", async ({ page, browser, sunucu }) => {
  const [yonetici, o] = [await sunucu.oyuncu("zengin"), await sunucu.oyuncu("orta")];
  const no = 10_000 + o.id;
  const onun = await browser.newPage({ baseURL: sunucu.adres });
  await kaleAc(onun, o);
  await kaleAc(page, yonetici);
  await page.waitForFunction(() => window.BV!.yoneticiMi());
  await page.evaluate(() => window.bvProfil!());
  await page.getByRole("button", { name: "Diğer Ayarlar" }).tap();
  await page.getByRole("button", { name: "Yönetim", exact: true }).tap();

  const sifre = page.getByRole("dialog", { name: "İkinci şifre belirle" });
  const kaydet = sifre.getByRole("button", { name: "Kaydet" });
  await sifre.getByLabel("Yeni ikinci şifre").fill("çok gizli 1");
  await sifre.getByLabel("Yeni şifre (tekrar)").fill("çok gizli 2");
  await kaydet.tap();
  await expect(sifre.getByRole("alert")).toHaveText("İki şifre aynı değil");
  await sifre.getByLabel("Yeni şifre (tekrar)").fill("çok gizli 1");
  await kaydet.tap();
  await expect(bilgi(page)).toHaveText("Yönetim açıldı · bu cihaz 30 gün hatırlanacak");

  const konsol = page.locator("#bvyon2");
  const kart = konsol.getByRole("article");
  await konsol.getByRole("button", { name: "Oyuncular" }).first().tap();
  await expect(kart).toHaveCount(2);

  // The answer about one player comes when another is looked at already.
  let birak = () => {};
  const bekleme = new Promise<void>((tamam) => {
    birak = tamam;
  });
  const ilki = new RegExp(`oyuncu-detay\\?id=${yonetici.id}$`);
  await page.route(ilki, async (yol) => {
    await bekleme;
    await yol.continue();
  });
  const gec = page.waitForResponse(ilki);
  const ayrinti = (id: number) =>
    kart.filter({ hasText: `ID ${10_000 + id}` }).getByRole("button", { name: "Ayrıntılar" });
  await ayrinti(yonetici.id).tap();
  await konsol.getByRole("button", { name: "Oyuncular" }).last().tap();
  await ayrinti(o.id).tap();
  await expect(kart).toContainText(`ID ${no}`);
  birak();
  await gec;
  await expect(kart).toContainText(`ID ${no}`);
  await konsol.getByRole("button", { name: "İşlemler" }).tap();
  await expect(kart).toHaveCount(1);

  await kart.getByRole("button", { name: "Yasakla" }).tap();
  await kart.getByRole("button", { name: "3 gün" }).tap();
  const soru = page.locator("#bvonay");
  await expect(soru).toContainText(`ID ${no} 3 gün boyunca yasaklansın mı? Bu sürede oyuna giremez.`);
  await expect(soru).toContainText(o.kale.durum!.kaleAd!);
  await soru.getByRole("button", { name: "Yasakla" }).tap();
  await expect(kart).toContainText("YASAKLI · 3 gün kaldı");

  const sorsun = () => onun.evaluate(() => window.BV!.yasakBak()); // his phone asks every two minutes
  await sorsun();
  await expect(onun.getByRole("alertdialog")).toContainText("Hesabın yasaklandı");

  await kart.getByRole("button", { name: "Yasağı kaldır" }).tap();
  await soru.getByRole("button", { name: "Evet" }).tap();
  await expect(kart).not.toContainText("YASAKLI");
  await sorsun();
  await expect(onun.getByRole("alertdialog")).toHaveCount(0);
  await onun.close();

  // While a gift for all is on its way nobody can send it once more.
  let gonderilen = 0;
  let gonder = () => {};
  const hat = new Promise<void>((tamam) => {
    gonder = tamam;
  });
  await page.route("**/yonetim/toplu-hediye", async (yol) => {
    if (!yol.request().postDataJSON().onizle) {
      gonderilen++;
      await hat;
    }
    await yol.continue();
  });
  await page.evaluate(() => window.__bvYonSekme!("hediye"));
  await konsol.locator("#yonhediye [name=elmas]").fill("5");
  const hediye = konsol.getByRole("button", { name: "🎁 Gönder" });
  await hediye.tap();
  await soru.getByRole("button", { name: "Gönder" }).tap();
  await expect.poll(() => gonderilen).toBe(1);
  await hediye.tap();
  await page.waitForTimeout(300);
  await expect(soru).toHaveCount(0);
  gonder();
  await expect(bilgi(page)).toHaveText("🎁 2 kişiye gönderildi");
  await expect(konsol).toContainText("5 Elmas");

  // An announcement leads to its line in the log, whatever was looked for there before.
  await page.evaluate(() => window.__bvYonSekme!("kayit"));
  await konsol.getByRole("searchbox").fill("yasak");
  await konsol.getByRole("button", { name: "Ara", exact: true }).tap();
  await expect(konsol).not.toContainText("Toplu hediye");
  await page.evaluate(() => window.__bvYonSekme!("duyuru"));
  await konsol.getByLabel("Başlık").fill("Bakım");
  await konsol.getByLabel("Duyuru yazısı").fill("Yarın sabah");
  await konsol.getByRole("button", { name: "Herkese gönder" }).tap();
  await soru.getByRole("button", { name: "Gönder" }).tap();
  await expect(konsol).toContainText("Bakım · Yarın sabah");

  // The alliance that is looked at is dissolved by its leader.
  await sunucu.sor(o, "/ittifak/kur", { ad: "Bozkır Ordusu", kisa: "BZK" });
  await page.evaluate(() => window.__bvYonSekme!("ittifak"));
  await konsol.getByRole("button", { name: /BZK/ }).tap();
  await expect(konsol.getByRole("button", { name: "← Liste" })).toBeVisible();
  await sunucu.sor(o, "/ittifak/dagit", {});
  await konsol.getByRole("button", { name: "Yenile" }).dblclick(); // the second request is under way when the first is refused
  await expect(konsol.getByRole("searchbox")).toBeVisible();
  await expect(konsol).toContainText("İttifak yok");

  // 2,5 of 100 creatures are no 25; an event's iron has no fractions.
  await page.evaluate(() => {
    window.__bvEtkTur = "yaratik";
    window.__bvYonSekme!("etkinlik");
  });
  for (const [ad, yazilan, okunan] of [
    ["oran", "2.5", "2.5"],
    ["dem", "50.000", "50000"],
  ] as const) {
    const alan = konsol.locator(`[name=${ad}]`);
    await alan.pressSequentially(yazilan);
    await expect(alan).toHaveValue(okunan);
  }
});
