// What an administrator changes while everybody plays: it reaches games that are already open.
import { expect } from "@playwright/test";
import { bilgi, kaleAc } from "./ortak";
import { test } from "./sunucu";

test.skip(({ viewport }) => viewport?.width !== 390, "the same in both orientations");
test.use({ ortam: { YONETICI: "1" } });

test("a new price stands in an open game as soon as its shop opens, and a setting as it was confirmed", async ({
  page,
  browser,
  sunucu,
}) => {
  const [yonetici, o] = [await sunucu.oyuncu("zengin"), await sunucu.oyuncu("orta")];
  const { anahtar } = await sunucu.sor(yonetici, "/yon2/kur", { sifre: "çok gizli 1", hatirla: true });
  const onun = await browser.newPage({ baseURL: sunucu.adres });
  await kaleAc(onun, o);
  await page.addInitScript((yon2) => {
    localStorage.brenvald_yon2 = yon2;
  }, anahtar);
  await kaleAc(page, yonetici);
  await page.waitForFunction(() => window.BV!.yoneticiMi());
  await page.evaluate(() => window.bvYonetim!());

  const konsol = page.locator("#bvyon2");
  const soru = page.locator("#bvonay");
  await konsol.getByRole("button", { name: "Ayarlar" }).tap();
  const satir = konsol.locator("form").filter({ hasText: "tur başına ölüm katsayısı" });
  await satir.getByRole("textbox").fill("0,3");
  await satir.getByRole("button", { name: "Kaydet" }).tap();
  await expect(soru).toContainText("TUR_K = 0,3 olsun mu?");
  await soru.getByRole("button", { name: "Evet" }).tap();
  await expect(satir).toContainText("Şu an 0,3");

  await konsol.getByRole("button", { name: "Ekonomi" }).tap();
  await konsol.getByRole("button", { name: "Mağaza" }).tap();
  const fiyatlar = page.locator("#bvmgf");
  await fiyatlar.getByRole("searchbox").fill("ışınlanma taşı");
  await fiyatlar.getByRole("button", { name: "Işınlanma Taşı" }).first().tap();
  const sayfa = page.getByRole("dialog", { name: "Işınlanma Taşı" });
  await sayfa.getByLabel("Yeni fiyat").fill("1.500");
  await sayfa.getByRole("button", { name: "Kaydet" }).tap();
  await expect(soru).toContainText("→ 1.500 💎 olsun mu?");
  await soru.getByRole("button", { name: "Evet" }).tap();
  await expect(bilgi(page)).toContainText("Işınlanma Taşı = 1.500");

  await onun.evaluate(() => window.bvMagaza!());
  const fiyat = () => onun.evaluate(() => [window.BV!.URUN.find((u) => u.k === "isin")!.fiyat, window.BV!.TUR_K]);
  await expect.poll(fiyat).toEqual([1500, 0.3]);
  await onun.close();
});
