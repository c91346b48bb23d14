// A connection that breaks, repeats and delays at random, and two windows on one phone. Whatever the player did counts once,
// on the phone and on the server.
import { expect, type Page, type Route } from "@playwright/test";
import { durum, kaleAc, kaleBekle, sakin, zar } from "./ortak";
import { test } from "./sunucu";

test.skip(({ viewport }) => viewport?.width !== 390, "the same in both orientations");

const TOHUM = Number(process.env.TOHUM ?? 3);
const ADIM = Number(process.env.ADIM ?? 60);
const bekle = (ms: number) => new Promise((tamam) => setTimeout(tamam, ms));

/** What happens to a request on its way. */
const YOLLAR: ((yol: Route, gecikme: number) => Promise<void>)[] = [
  (yol) => yol.continue(),
  (yol) => yol.continue(),
  (yol) => yol.abort(), // never arrives
  async (yol, gecikme) => {
    await bekle(gecikme); // arrives late
    await yol.continue();
  },
  async (yol, gecikme) => {
    const yanit = await yol.fetch();
    await bekle(gecikme); // is answered late
    await yol.fulfill({ response: yanit });
  },
  async (yol) => {
    await yol.fetch(); // is done, and the answer lost
    await yol.abort();
  },
  async (yol) => {
    await yol.fetch(); // sent twice, as browsers do by themselves
    await yol.fulfill({ response: await yol.fetch() });
  },
];

/** The phone's store delivers purchases again until the game consumes them. */
async function satinGeldi(jetonlar: string[]): Promise<void> {
  const kalan = new Set(jetonlar);
  window.BrenvaldApp = { satinTuket: (jeton) => kalan.delete(jeton) };
  while (kalan.size)
    for (const jeton of kalan) {
      await window.bvSatinGeldi!("elmas_e1", jeton);
      await new Promise((tamam) => setTimeout(tamam, 60));
    }
}
let satinlar: string[] = [];

/** The player taps until it worked, or was refused. */
async function israrla([ad, ...a]: readonly ["ciftlikYukselt" | "hediyeGonder", ...unknown[]]): Promise<boolean> {
  for (;;)
    try {
      await (window.BV![ad] as (...a: unknown[]) => Promise<unknown>)(...a);
      return true;
    } catch (e) {
      const { ag, kod } = e as { ag?: true; kod?: number };
      if (!ag && kod !== 429) return false;
    }
}

interface Defter {
  /** Gem packs bought, gifts given, iron spent on the phone, farm steps. */
  paket: number;
  hediye: number;
  demir: number;
  adim: number;
  /** Who gets the gifts. */
  dost: number;
}
const ISLER: ((page: Page, d: Defter, r: () => number) => Promise<unknown>)[] = [
  // A purchase of the phone's store, delivered until it is credited
  async (page, d, r) => {
    d.paket++;
    const jeton = `test-${Math.floor(1e9 * r())}`;
    satinlar.push(jeton);
    await page.evaluate((j) => window.bvSatinGeldi!("elmas_e1", j), jeton);
  },
  async (page, d, r) => {
    const odenen = await page.evaluate(
      (n) => {
        const BV = window.BV!;
        const k = BV.yukle();
        const odenen = Math.min(k.dem, n);
        k.dem -= odenen;
        BV.kaydet(k);
        return odenen;
      },
      Math.floor(100_000 * r()),
    );
    d.demir += odenen;
  },
  async (page, d) => {
    if (await page.evaluate(israrla, ["ciftlikYukselt", 0] as const)) d.adim++;
  },
  async (page, d) => {
    // Only bought gems can be given away.
    if (await page.evaluate(israrla, ["hediyeGonder", d.dost, 5000, "genel"] as const)) d.hediye++;
  },
  (page) => page.evaluate(() => void window.BV!.sunucuyaYaz(true)),
  (page) => page.evaluate(() => window.BV!.olayCek()),
];

test("whatever the connection does, each deed counts once", async ({ page, context, sunucu }) => {
  test.slow(); // an answer that got lost is asked for again after seconds
  const rastgele = zar(TOHUM);
  satinlar = [];
  const o = await sunucu.oyuncu("orta");
  await kaleAc(page, o);
  const ikinci = await context.newPage();
  await sakin(ikinci);
  await ikinci.goto("/kale.html");
  await kaleBekle(ikinci);
  await bekle(1500); // the farms have been asked for
  const basi = await durum(page);
  const dost = await sunucu.oyuncu("yeni");
  const defter: Defter = { paket: 0, hediye: 0, demir: 0, adim: 0, dost: dost.id };

  await context.route("**/api/**", (yol) =>
    YOLLAR[Math.floor(YOLLAR.length * rastgele())]!(yol, 120 * rastgele()).catch(() => {}),
  );
  let elde = page;
  const suren: Promise<unknown>[] = [];
  for (let i = 0; i < ADIM; i++) {
    if (rastgele() < 0.15) {
      elde = elde === page ? ikinci : page;
      await bekle(200); // the hand on its way to the other window
      await elde.evaluate(() => void dispatchEvent(new Event("pointerdown")));
      await bekle(100);
    }
    const is = ISLER[Math.floor(ISLER.length * rastgele())]!(elde, defter, rastgele);
    suren.push(is);
    if (rastgele() < 0.7) await is;
  }
  await bekle(2100); // so long the server remembers that they asked for much
  await context.unroute("**/api/**");
  await Promise.all(suren); // whose answer got lost asks again
  await page.evaluate(() => void dispatchEvent(new Event("pointerdown")));
  await page.evaluate(satinGeldi, satinlar); // the store reports what was never credited at the next start
  await page.evaluate(async () => {
    await window.BV!.olayCek();
    await window.BV!.sonKayit();
  });

  const son = await durum(page);
  const { kale } = await sunucu.sor(o, "/ben");
  const { binalar } = await sunucu.sor(o, "/ciftlik");
  const bedel = await page.evaluate(
    ([a, b]) => Array.from({ length: b - a }, (_, i) => window.BV!.cftBedel(a + i)[0]).reduce((t, n) => t + n, 0),
    [8, binalar[0].sv] as const,
  );
  expect({ sv: binalar[0].sv, elmas: son.elmas, dem: son.dem - (son.borc?.dem ?? 0) }).toEqual({
    sv: 8 + defter.adim,
    elmas: basi.elmas + 6000 * defter.paket - 5000 * defter.hediye,
    dem: basi.dem - defter.demir - bedel,
  });
  expect((await sunucu.sor(dost, "/hediye/gecmis")).alinan).toHaveLength(defter.hediye);
  expect([kale.durum.elmas, kale.durum.dem, kale.durum.borc]).toEqual([son.elmas, son.dem, son.borc]);
});
