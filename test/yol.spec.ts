// The whole road: out of the castle's gate, a creature, a neighbour, and the neighbour's answer.
import { expect, type Page } from "@playwright/test";
import { bilgi, haritaBekle, kaleAc, kaleBekle } from "./ortak";
import { test } from "./sunucu";

test.skip(({ viewport }) => viewport?.width !== 390, "the same road in both orientations");

/** A neighbour's castle, so far away that an army of either side needs some twelve seconds in this world. */
const KOMSU_KM = 55;
/** Lets the phone's time pass until something has happened. */
const gecir = (page: Page, oldu: () => Promise<unknown>) =>
  expect(async () => {
    await page.clock.fastForward(4000);
    await oldu();
  }).toPass({ intervals: [100] });

test("a won hunt, a raid, its report, and an army that comes back for it", async ({ page, sunucu }) => {
  const [o, komsu] = [await sunucu.oyuncu("orta"), await sunucu.oyuncu("orta")];
  const suru = { koc: 900, ari: 0, at: 400, gergedan: 0, karinca: 0 };
  const durum = { ...komsu.kale.durum, kaleAd: "Yaban", suru };
  const yeri = await sunucu.kaleKoy(komsu, o, KOMSU_KM, durum);
  const paket = { durum, ...yeri, ittifak: "", disarda: null, olayTamam: 0 };
  await page.clock.install();
  await kaleAc(page, o);

  await page.getByTitle("Harita").tap();
  await haritaBekle(page);
  const panel = page.locator("#panel");
  const yarisi = async () => {
    const ordu = page.getByRole("dialog");
    await ordu.getByRole("button", { name: "Yarısı" }).tap();
    await ordu.getByRole("button", { name: "Saldır", exact: true }).tap();
  };
  await page.getByTitle("Yaratık bul").tap();
  await page.getByTitle("Gölge Kurt").tap();
  await panel.getByRole("button", { name: "Saldır" }).tap();
  // While a number is typed a small phone is wider than high, and is held upright all the same.
  const boyut = page.viewportSize()!;
  await page.setViewportSize({ width: 360, height: 340 });
  const gonder = page.getByRole("dialog").getByRole("button", { name: "Saldır", exact: true });
  await expect.poll(async () => (await gonder.boundingBox())!.width).toBeGreaterThan(100);
  await page.setViewportSize(boyut);
  await yarisi();
  const yolda = page.locator("#seferler");
  await expect(yolda).toContainText("Saldırı →");
  const sonMektup = () => page.evaluate(() => window.BV!.yukle().posta![0]!.baslik);
  await gecir(page, async () => expect(await sonMektup()).toContain("Kazandın · Yaratık"));

  await page.getByRole("button", { name: "Ara", exact: true }).tap();
  const no = await page.evaluate((id) => window.BV!.oyuncuNo(id), komsu.id);
  await page.getByPlaceholder("7965-4668 / ID").fill(String(no));
  await page.keyboard.press("Enter");
  await page.locator("#bvhalka").getByRole("button", { name: "Saldır" }).tap();
  await yarisi(); // the others guard the castle
  const yer = await page.evaluate(([x, y]) => window.BV!.koorGos(x, y), [paket.x, paket.y] as const);
  await expect(yolda).toContainText(`Saldırı → ${yer}`);

  await page.locator("#bvmenu").getByText("Kalem").tap();
  await kaleBekle(page);
  await sunucu.sor(komsu, "/sefer", { ...paket, hedefId: o.id, tur: "saldiri", ordu: suru, dostlu: true, koor: "" });
  await page.evaluate(() => window.BV!.olayCek());
  await expect(bilgi(page)).toHaveText("⚠ Kalene saldırı geliyor!");
  const alarm = page.locator("#bvalarm.acik");
  await expect(alarm).toBeVisible();
  const serit = page.locator("#bvgelen button");
  await expect(serit).toHaveText(/⚔ Saldırı geliyor · Yaban \(Sv 12\) 0:\d\d · ⚔ 1\.300/);
  await serit.tap();
  const kart = page.locator("#bvgelenkart");
  await expect(kart).toContainText("SALDIRI GELİYOR");
  await expect(kart).toBeHidden(); // it has arrived
  await expect(bilgi(page)).toHaveText("⚠ Kaleni savundun · Yaban");
  await expect(serit).toHaveCount(0);
  await expect(alarm).toHaveCount(0);

  await page.locator("#bvmenu").getByText("Mesaj").tap();
  const posta = page.locator("#bvposta");
  const mektup = (baslik: string) => posta.getByRole("article").filter({ hasText: baslik });
  await expect(mektup("Kaleni savundun · Yaban")).toBeVisible();
  await mektup("Zafer · Yaban").getByText("Raporu aç").tap();
  const rapor = page.locator("#bvrapor");
  await expect(rapor).toContainText("Yağmalama Başarılı!");
  await expect(rapor).toContainText(/Demir\+[1-9]/);
  await rapor.getByRole("button", { name: "Tamam" }).tap();

  // A letter that arrives between the tick and the deletion stays.
  await posta.getByRole("button", { name: "Seç", exact: true }).tap();
  await mektup("Zafer · Yaban").getByRole("checkbox").tap();
  await page.evaluate(() => {
    const d = window.BV!.yukle();
    window.BV!.postaEkle(d, "Az önce geldi", "", "zafer");
    window.BV!.kaydet(d);
  });
  await posta.getByRole("button", { name: "Sil (1)" }).tap();
  await page.locator("#bvonay").getByRole("button", { name: "Sil" }).tap();
  await expect(mektup("Zafer · Yaban")).toHaveCount(0);
  await expect(mektup("Az önce geldi")).toBeVisible();
  await expect(mektup("Kaleni savundun · Yaban")).toBeVisible();
});
