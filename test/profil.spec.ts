// Other players: their cards and rankings while answers come late, and the face that the player shows them.
import { expect, type Page, test } from "@playwright/test";
import sharp from "sharp";
import { bilgi, oyuncu } from "./ortak";

test.skip(({ viewport }) => viewport?.width !== 390, "the same upright and sideways");

/** Holds the answers to some requests back until it is called. */
async function beklet(page: Page, adres: RegExp): Promise<() => void> {
  let birak = () => {};
  const bekleme = new Promise<void>((tamam) => {
    birak = tamam;
  });
  await page.route(adres, async (yol) => {
    await bekleme;
    await yol.continue();
  });
  return birak;
}

test("cards and rankings show what was asked last", async ({ page }) => {
  await oyuncu(page, "orta");
  const [ilk, ikinci] = await page.evaluate(async () =>
    (await window.BV!.siralama()).ilk.filter((o) => o.id > 900_000),
  );
  const kart = page.locator("#bvoyuncu");

  const kartGelsin = await beklet(page, new RegExp(`[?&]h?id=${ilk!.id}$`));
  const kartAc = ({ id, ad }: { id: number; ad: string }) =>
    page.evaluate((o) => window.bvOyuncuProfil!(o), { id, ad });
  await kartAc(ilk!);
  await expect(kart.locator("h2")).toHaveText(ilk!.ad);
  await kartAc(ikinci!);
  await expect(kart).toContainText(ikinci!.guc.toLocaleString("tr"));
  const gec = page.waitForResponse(new RegExp(`id=${ilk!.id}$`));
  kartGelsin();
  await gec;
  await expect(kart.locator("h2")).toHaveText(ikinci!.ad);
  await expect(kart).toContainText(ikinci!.guc.toLocaleString("tr"));

  // A report lies higher than other windows, but never over the card that it leads to.
  await page.evaluate(() => window.bvRaporAc!(window.BV!.yukle().posta!.find((p) => p.veri?.kim)!.veri));
  await page.locator("#bvrapor [data-is=kim]").first().tap();
  await kart.getByRole("button", { name: "Kapat" }).tap();
  await page.keyboard.press("Escape");

  // His picture is taken away while he is looked at: the letter stands there.
  await page.route(`**/kale/ozet?id=${ikinci!.id}`, async (yol) => {
    const json = await (await yol.fetch()).json();
    await yol.fulfill({ json: { ...json, resim: "0123456789.jpg" } });
  });
  await kartAc(ikinci!);
  await expect(kart.locator(".p-avatar img").first()).toBeHidden();
  await expect(kart.locator(".p-avatar i")).toHaveText(ikinci!.ad[0]!.toLocaleUpperCase("tr"));
  await kart.getByText("Resmi şikâyet et").tap();
  const sikayet = page.waitForRequest("**/resim/sikayet");
  await page.locator("#bvonay .evet").tap();
  expect((await sikayet).postDataJSON()).toMatchObject({ hedefId: ikinci!.id });
  await expect(bilgi(page)).toHaveText("Şikâyetin alındı");
  await page.keyboard.press("Escape");

  // The slow ranking does not cover the one that was opened after it, and the own place shows however far down it is.
  const gucGelsin = await beklet(page, /\/siralama$/);
  await page.route("**/siralama?tur=oldurme", (yol) =>
    yol.fulfill({ json: { ilk: [{ ...ilk, guc: 77 }], sira: 8000, toplam: 12_345 } }),
  );
  await page.evaluate(() => window.bvSiralama!("guc"));
  const pencere = page.locator("#bvsiralama");
  await pencere.getByText("Savaşçı", { exact: true }).tap();
  const gecGuc = page.waitForResponse((y) => y.url().endsWith("/siralama"));
  await expect(pencere).toContainText("Senin sıran: 8.000 / 12.345");
  gucGelsin();
  await gecGuc;
  await expect(pencere.locator(".kursu")).toContainText("77");
  await pencere.getByText("Güç", { exact: true }).tap();
  const yeri = pencere.locator(`[data-id="${ilk!.id}"]`);
  await expect(yeri).toContainText(ilk!.guc.toLocaleString("tr"));

  // From his place to his card, and from there among the friends.
  await yeri.tap();
  await kart.getByRole("button", { name: "Takip et" }).tap();
  await expect(kart.getByRole("button", { name: "Takip ediliyor" })).toBeVisible();
  await page.keyboard.press("Escape");
  await page.evaluate(() => window.bvDostlar!());
  const dost = page.locator(`#bvdostlar [data-id="${ilk!.id}"]`);
  await dost.getByRole("button", { name: "Takip ediliyor" }).tap();
  await expect(dost).toHaveCount(0);
});

test("a photo becomes the player's face", async ({ page }) => {
  await oyuncu(page, "yeni");
  const sec = async (name: string, mimeType: string, buffer: Buffer) => {
    const secici = page.waitForEvent("filechooser");
    await page.locator("#bvresim .kendi .bv-altin").tap();
    await (await secici).setFiles({ name, mimeType, buffer });
  };
  await page.evaluate(() => window.bvProfil!());
  await page.getByText("Profil Resmi").tap();
  await sec("liste.txt", "text/plain", Buffer.from("x"));
  await expect(bilgi(page)).toHaveText("Bir resim seç");
  await sec("IMG_1.HEIC", "image/heic", Buffer.from("x"));
  await expect(bilgi(page)).toContainText("HEIC");

  // Twelve million pixels, held upright: the file lies on its side, red at what is the top.
  const [en, boy] = [4000, 3000];
  const kirmizi = await sharp({ create: { width: en / 2, height: boy, channels: 3, background: "red" } })
    .png()
    .toBuffer();
  const foto = await sharp({ create: { width: en, height: boy, channels: 3, background: "blue" } })
    .composite([{ input: kirmizi, left: 0, top: 0 }])
    .withMetadata({ orientation: 6 })
    .jpeg()
    .toBuffer();
  const giden = page.waitForRequest("**/api/resim");
  await sec("IMG_2.jpg", "image/jpeg", foto);
  await expect(bilgi(page)).toHaveText("Profil resmin yüklendi");
  const [, veri] = (await giden).postDataJSON().veri.split(",");
  const { data, info } = await sharp(Buffer.from(veri, "base64")).raw().toBuffer({ resolveWithObject: true });
  expect([info.width, info.height]).toEqual([256, 256]);
  const renk = (x: number, y: number) => (data[3 * (256 * y + x)]! > 128 ? "red" : "blue");
  expect([renk(20, 20), renk(235, 20), renk(20, 235), renk(235, 235)]).toEqual(["red", "red", "blue", "blue"]);

  // It stands wherever the own face does, also in the window below.
  const adres = await page.evaluate(() => window.bvResimSrc!(window.BV!.benimResim()));
  for (const yer of ["#bvbar", "#bvprofil .p-avatar", "#bvresim .simdiki"])
    await expect(page.locator(`${yer} img[src="${adres}"]`).first()).toBeAttached();
  await page.getByRole("button", { name: "Kaldır" }).tap();
  await expect(page.locator(`img[src="${adres}"]`)).toHaveCount(0);
});
