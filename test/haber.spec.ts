// Two players, each in a browser of his own: who is attacked learns of it on the way, of the outcome, and of what it cost him.
import { expect, type Page } from "@playwright/test";
import type { HazirOyuncu } from "../sunucu/hesap/oyuncular";
import { bilgi, durum, haritaBekle, kaleAc } from "./ortak";
import { test, type Yer } from "./sunucu";

test.skip(({ viewport }) => viewport?.width !== 390, "the same in both orientations");
// Every way here takes some ten to twenty seconds.
test.use({ ortam: { HIZLI: "3" } });

const SURU = { koc: 6000, ari: 0, at: 3000, gergedan: 0, karinca: 400 };

async function haritaAc(page: Page, o: HazirOyuncu): Promise<void> {
  await kaleAc(page, o);
  await page.getByTitle("Harita").tap();
  await haritaBekle(page);
  await page.waitForFunction(() => window.BV_GERCEK); // the others' castles
}
/** Taps what stands at a place until its button is there, and presses that. */
async function dokun(page: Page, { x, y }: Yer, ad: string): Promise<void> {
  const dugme = page
    .locator("#panel, #bvhalka")
    .getByRole("button", { name: ad, exact: true })
    .filter({ visible: true });
  const { width, height } = page.viewportSize()!;
  await expect(async () => {
    await page.evaluate(
      ([x, y]) => {
        while (window.bvGeri!()); // a slow machine can report a tap late that has long opened the window
        window.bvKoorGit!(x, y);
      },
      [x, y] as const,
    );
    await page.waitForTimeout(300); // the view glides there
    await page.touchscreen.tap(width / 2, height / 2);
    await dugme.first().tap({ timeout: 5000 });
  }).toPass({ timeout: 60_000 });
}
async function orduGonder(page: Page): Promise<void> {
  const ordu = page.getByRole("dialog");
  await ordu.getByRole("button", { name: "Yarısı" }).tap();
  await ordu.getByRole("button", { name: "Saldır", exact: true }).tap();
}
async function raporAc(page: Page, baslik: string, ...yazilar: (string | RegExp)[]): Promise<void> {
  await page.locator("#bvmenu").getByText("Mesaj").tap();
  const mektup = page.locator("#bvposta").getByRole("article").filter({ hasText: baslik }).first();
  await mektup.getByText("Raporu aç").tap();
  const rapor = page.locator("#bvrapor");
  for (const yazi of yazilar) await expect(rapor).toContainText(yazi);
  await rapor.getByRole("button", { name: "Tamam" }).tap();
  await page.locator("#bvposta").getByRole("button", { name: "Kapat" }).first().tap();
}

test("a castle, an island and a mine are attacked, and their owner knows", async ({ page, browser, sunucu }) => {
  const [saldiran, sahip] = [await sunucu.oyuncu("orta"), await sunucu.oyuncu("zengin")];
  const adalar = async () =>
    (await sunucu.sor(sahip, "/harita/adalar")).adalar as (Yer & { isim: string; kalkanli?: boolean })[];
  const adasi = async () => (await adalar()).find((a) => a.isim === "Zümrüt")!;
  const ada = await adasi();
  // Castles and mine lie where nothing covers them: the owner has a second island near by.
  const hepsi = await adalar();
  const adada = { ...sahip, kale: { ...sahip.kale, ...ada } };
  const ev = await sunucu.kaleKoy(sahip, adada, 45, { ...sahip.kale.durum, kalkan: 0 }, hepsi);
  const komsu = { ...sahip, kale: { ...sahip.kale, ...ev } };
  const ordu = { ...saldiran.kale.durum, kalkan: 0, kaleAd: "Yaban", suru: SURU, canta: { geri: 1 } };
  const onunEvi = await sunucu.kaleKoy(saldiran, komsu, 50, ordu, hepsi);
  const digerleri = [ev, ...hepsi];
  const bosluk = (a: Yer) => Math.min(...digerleri.map((b) => Math.hypot(a.x - b.x, a.y - b.y)));
  const [maden] = [30, -30]
    .flatMap((dx) => [30, -30].map((dy) => ({ x: onunEvi.x + dx, y: onunEvi.y + dy })))
    .sort((a, b) => bosluk(b) - bosluk(a)) as [Yer];
  const kazi = { mx: maden.x, my: maden.y, tur: 0, sv: 8, ordu: { karinca: 900 }, sure: 9000, miktar: 20_000 };
  await sunucu.sor(sahip, "/toplama/basla", { ...kazi, oto: 1, varildi: 1 });

  await expect.poll(async () => (await adasi()).kalkanli).toBe(false); // lists for everybody are a second old
  const diger = await browser.newPage({ baseURL: sunucu.adres });
  await haritaAc(page, saldiran);
  await haritaAc(diger, sahip);
  const alarm = diger.locator("#bvalarm.acik");
  const yolda = diger.locator("#seferler");

  await test.step("an attack that is called back", async () => {
    await dokun(page, ev, "Saldır");
    await orduGonder(page);
    await expect(yolda).toContainText("Saldırı geliyor · Yaban");
    await expect(alarm).toBeVisible();
    await page.locator("#seferler").getByRole("button", { name: "Geri çağır" }).tap();
    await page.locator("#bvonay").getByRole("button", { name: "Geri çağır" }).tap();
    await expect(yolda).not.toContainText("Saldırı geliyor");
    await expect(alarm).toHaveCount(0);
  });

  await test.step("an island without a garrison", async () => {
    await dokun(page, ada, "Saldır");
    await orduGonder(page);
    await expect(bilgi(diger)).toHaveText("⚠ Adana saldırı geliyor: Zümrüt");
    await expect(yolda).toContainText("Adana saldırı · Yaban");
    await expect(page.locator("#panel")).toContainText(/Zümrüt yağmalandı\. \+[1-9]/, { timeout: 60_000 });
    await expect.poll(async () => (await durum(diger)).posta![0]!.baslik).toBe("Adan yağmalandı · Yaban");
    await raporAc(diger, "Adan yağmalandı · Yaban", "Adan Yağmalandı!", "Zümrüt", /Demir−[1-9]/);
  });

  await test.step("an army at a mine", async () => {
    await dokun(page, maden, "Saldır");
    await expect(page.getByRole("dialog")).toContainText("(dostsuz)"); // nobody takes his companion there
    await orduGonder(page);
    await expect(yolda).toContainText("Madene saldırı · Yaban");
    const yenildi = "Madendeki ordun yenildi · Yaban";
    await expect.poll(async () => (await durum(diger)).posta![0]!.baslik, { timeout: 60_000 }).toBe(yenildi);
    await raporAc(diger, yenildi, "Madendeki Ordu Yenildi!", /Demir · kalene\+[1-9]/);
  });

  await test.step("a shield that goes up while the army is on its way", async () => {
    await dokun(page, ev, "Saldır");
    await orduGonder(page);
    await expect(yolda).toContainText("Saldırı geliyor · Yaban");
    const { seferler } = await sunucu.sor(saldiran, "/sefer/giden");
    const varis = Date.now() + seferler[0].kalanMs;
    await diger.waitForTimeout(varis - Date.now() - 3000);
    await diger.evaluate(() => {
      const { BV } = window;
      BV!.kaydet({ ...BV!.yukle(), kalkan: Date.now() + 3_600_000 });
    });
    const neden = "Saldırı yapılamadı: Bu kalenin kalkanı açık";
    await expect(bilgi(page)).toHaveText(neden, { timeout: 60_000 });
    expect(Date.now() - varis).toBeLessThan(15_000); // a siege takes longer
    expect((await durum(page)).posta![0]!.baslik).toMatch(/^↩ Ordun geri dönüyor · /);
  });
  await diger.close();
});
