// Two players in one rally, each in a browser of his own: opened, joined, departed, fought, home.
import { expect, type Page } from "@playwright/test";
import type { HazirOyuncu } from "../sunucu/hesap/oyuncular";
import { aceleci, bilgi, durum, haritaBekle, kaleAc, ortasi } from "./ortak";
import { test } from "./sunucu";

test.skip(({ viewport }) => viewport?.width !== 390, "the same in both orientations");
// Five minutes of gathering take 30 s, in which a busy machine gets the member there; the way to the target takes six.
test.use({ ortam: { HIZLI: "10", TOHUM: "1" } });

const suru = { koc: 9000, ari: 0, at: 4000, gergedan: 0, karinca: 0 };

async function haritaAc(page: Page, o: HazirOyuncu): Promise<void> {
  await kaleAc(page, o);
  await page.getByTitle("Harita").tap();
  await haritaBekle(page);
  await page.waitForFunction(() => window.BV_GERCEK); // the others' castles
}
/** The page goes behind another one, or comes back. */
const gizle = (page: Page, gizli: boolean) =>
  page.evaluate((g) => {
    Object.defineProperty(document, "hidden", { get: () => g, configurable: true });
    document.dispatchEvent(new Event("visibilitychange"));
  }, gizli);
const disarida = (page: Page) =>
  page.evaluate(() => Object.values(window.BV_DISARDA!).reduce<number>((t, n) => t + n, 0));
const orduSec = async (page: Page, dugme: string) => {
  const ordu = page.getByRole("dialog");
  await ordu.getByRole("button", { name: "Yarısı" }).tap();
  await ordu.getByRole("button", { name: dugme }).tap();
};

for (const uyuyan of [false, true])
  test(`a rally of two ${uyuyan ? "whose phones sleep through it" : "before both players' eyes"}`, async ({
    page,
    browser,
    sunucu,
  }) => {
    const [kurucu, uye, hedef] = [
      await sunucu.oyuncu("orta"),
      await sunucu.oyuncu("orta"),
      await sunucu.oyuncu("yeni"),
    ];
    const koy = (o: HazirOyuncu, km: number, kaleAd: string, ordu = suru, kalkan = 0) =>
      sunucu.kaleKoy(o, kurucu, km, { ...kurucu.kale.durum, kaleAd, suru: ordu, kalkan });
    await koy(kurucu, 0, "Kurucu");
    await koy(uye, 9, "Üye", suru, Date.now() + 3_600_000);
    // A phone that slept reckons its way home itself, a second for each km: the server's haste is not known to it.
    await koy(hedef, uyuyan ? 15 : 60, "Hedef", { ...suru, koc: 900, at: 0 });
    const diger = await browser.newPage({ baseURL: sunucu.adres });
    await haritaAc(page, kurucu);
    await haritaAc(diger, uye);

    await page.getByRole("button", { name: "Ara", exact: true }).tap();
    const no = await page.evaluate((id) => window.BV!.oyuncuNo(id), hedef.id);
    await page.getByPlaceholder("7965-4668 / ID").fill(String(no));
    await page.keyboard.press("Enter");
    await page.locator("#bvhalka").getByRole("button", { name: "Ralli" }).tap();
    await orduSec(page, "Devam");
    await page.getByRole("button", { name: "5 dk" }).tap();
    const ac = await ortasi(page.getByRole("button", { name: "Brenvald aç" }));
    const dokun = await aceleci(page);
    await dokun(ac);
    await expect(page.locator("#panel")).toContainText("Yola çıkış");
    await dokun(ac); // the button that calls it off lies there now

    // The first list that a page gets can be older than the rally.
    const katil = async (id: number) => {
      const t = (await window.BV!.topluListe()).liste.find((t) => t.kurucuId === id);
      if (t) window.bvTopluKatilGercek!(t);
      return !!t;
    };
    await expect.poll(() => diger.evaluate(katil, kurucu.id)).toBe(true);
    await diger.getByRole("button", { name: "Kalkanı boz" }).tap(); // who fights has no shield, and is asked
    await expect(diger.getByRole("dialog")).toContainText("Dostun kalede kalıyor"); // and the power is that without him
    await orduSec(diger, "Katıl");
    await expect(bilgi(diger)).toContainText(/Ordun .*Kurucu kalesine (yürüyor|vardı)/); // it takes a second
    await expect(diger.locator("#seferler")).toContainText("Brenvald · Hedef");
    await expect(page.locator("#panel")).toContainText(/Kurucu,.* Üye/);
    expect(await disarida(diger)).toBe(6500);
    const kalkanli = async () => (await durum(diger)).kalkan! > Date.now();
    expect(await kalkanli(), "a rally that never leaves costs no shield").toBe(true);

    if (uyuyan)
      for (const p of [page, diger]) {
        await gizle(p, true);
        await p.route("**/api/toplu", (yol) => yol.abort());
      }
    else await expect(page.locator("#panel")).toContainText("yolda › Hedef", { timeout: 60_000 });
    const savasildi = async () => (await sunucu.sor(hedef, "/olaylar")).olaylar.length > 0;
    await expect.poll(savasildi, { timeout: 60_000 }).toBe(true);
    for (const p of uyuyan ? [page, diger] : []) {
      await p.unroute("**/api/toplu");
      await gizle(p, false);
    }
    // Both have won, are home, and have lost the same part of the same army.
    for (const p of [page, diger]) {
      await expect.poll(async () => (await durum(p)).posta![0]!.baslik, { timeout: 60_000 }).toBe("Zafer · Hedef");
      await expect.poll(() => disarida(p), { timeout: 60_000 }).toBe(0);
    }
    expect((await durum(page)).suru.koc).toBeLessThan(suru.koc);
    expect((await durum(page)).suru).toEqual((await durum(diger)).suru);
    expect(await kalkanli()).toBe(false);
    await diger.close();
  });
