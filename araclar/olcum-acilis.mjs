// What the start of a screen costs a phone's main thread, on a first visit and on the next, and how it goes on a slow line. Canvases
// are painted by the graphics process, as on phones; here software does that, so the thread's time counts and not the picture's.
import { hedefOlc } from "./olcum-hedef.mjs";
import { isleriIzle } from "./olcum-iz.mjs";
import { girisYap } from "./oyun.mjs";

const SONRA_SN = 20;
const KAPANMA_MS = 5000;
/** Bits a second and delay of a slow line. */
const HAT = { bit: 1_600_000, ms: 150 };
const SAYFALAR = [
  ["yoldas", null, "yoldaş"],
  ["kale", "zengin", "kale"],
  ["turkiye", "zengin", "harita"],
];
const ms = (n) => `${Math.round(n)} ms`;

/** Counts, in the page, what it reads or encodes itself: everything waits until the pixels have come back from the chip. */
function geriSay() {
  const geri = { kez: 0 };
  window.geriAlinan = geri;
  const sar = (sinif, ad, sayilir) => {
    const asil = sinif.prototype[ad];
    sinif.prototype[ad] = function (...a) {
      if (sayilir(this, a[0])) geri.kez++;
      return asil.apply(this, a);
    };
  };
  const cipte = (c) => {
    const g = (c instanceof HTMLCanvasElement || c instanceof OffscreenCanvas) && c.getContext("2d");
    return !!g && !g.getContextAttributes().willReadFrequently;
  };
  for (const G of [CanvasRenderingContext2D, OffscreenCanvasRenderingContext2D]) {
    sar(G, "getImageData", () => true);
    sar(G, "drawImage", (g, kaynak) => g.getContextAttributes().willReadFrequently && cipte(kaynak));
  }
  for (const ad of ["toBlob", "toDataURL"]) sar(HTMLCanvasElement, ad, () => true);
  sar(OffscreenCanvas, "convertToBlob", () => true);
}

const acildi = (s) =>
  s.waitForFunction(
    () => document.readyState !== "loading" && !document.querySelector("#bvperde,#bvyukle,#yukleniyor"),
    null,
    { timeout: 120_000, polling: 30 },
  );

async function ziyaret(s, cdp, ad, kez, git) {
  const izle = await isleriIzle(cdp);
  const basi = performance.now();
  await git();
  await acildi(s);
  const perde = performance.now() - basi;
  await s.evaluate(() => performance.mark("perde"));
  await s.waitForTimeout(1000 * SONRA_SN);
  const geri = await s.evaluate(() => window.geriAlinan.kez);
  const iz = await izle();
  const [an] = iz.isaretler("perde");
  const isler = iz.isler("perde");
  const [once, sonra] = [isler.filter((is) => is.bas <= an), isler.filter((is) => is.bas > an)];
  const sure = (l, alan) => l.reduce((n, is) => n + is[alan], 0);
  hedefOlc(ad === "yoldaş" ? "yoldaş: açılış" : `${ad}: açılış, ${kez}`, perde);
  if (ad !== "yoldaş") hedefOlc(`${ad}: geri alınan piksel`, geri);
  if (ad === "harita") hedefOlc("harita: sonraki 20 sn'nin hesabı", sure(sonra, "hesap"));
  return {
    açıldı: ms(perde),
    "iş / hesap o ana kadar": `${ms(sure(once, "sure"))} / ${ms(sure(once, "hesap"))}`,
    [`sonraki ${SONRA_SN} sn`]: `${ms(sure(sonra, "sure"))} / ${ms(sure(sonra, "hesap"))}`,
    "en uzun iş": ms(Math.max(0, ...sonra.map((is) => is.sure))),
    "geri alınan": geri,
  };
}

/** What has arrived when the screen opens, and when the last picture of its first view is there. */
async function yavasHat(s, cdp, ad, adres) {
  await cdp.send("Network.enable");
  const bayt = HAT.bit / 8;
  await cdp.send("Network.emulateNetworkConditions", {
    offline: false,
    latency: HAT.ms,
    downloadThroughput: bayt,
    uploadThroughput: bayt / 2,
  });
  let [toplam, sayi] = [0, 0];
  cdp.on("Network.loadingFinished", (o) => {
    toplam += o.encodedDataLength;
    sayi++;
  });
  const basi = performance.now();
  await s.goto(adres, { waitUntil: "commit" });
  await acildi(s);
  const acilis = performance.now() - basi;
  const ozet = `${sayi} istek, ${Math.round(toplam / 1024)} kB`;
  // Signs in texts come when all that stands in view is there.
  await s.waitForFunction(() => [...document.fonts].some((f) => f.family === "Simge"), null, { timeout: 120_000 });
  const tam = performance.now() - basi;
  hedefOlc(`yavaş hat, ${ad}`, tam);
  return { açıldı: ms(acilis), "o ana kadar": ozet, "görünen tam": ms(tam) };
}

export async function acilisOlc(ac, adres, veri) {
  const [tablo, hat] = [{}, {}];
  for (const [sayfa, tur, ad] of SAYFALAR) {
    const yol = `${adres}/${sayfa}.html`;
    const { s, cdp, kapat } = await ac();
    await s.addInitScript(geriSay);
    if (tur) await girisYap(s, adres, veri, tur);
    tablo[`${sayfa}, ilk`] = await ziyaret(s, cdp, ad, "ilk", () => s.goto(yol, { waitUntil: "commit" }));
    // The game was closed since. One second after a page is left the browser takes it down, and software that paints in the
    // chip's place holds up the next page with that for seconds.
    await s.goto("about:blank");
    await s.waitForTimeout(KAPANMA_MS);
    tablo[`${sayfa}, sonra`] = await ziyaret(s, cdp, ad, "sonra", () => s.goto(yol, { waitUntil: "commit" }));
    await kapat();

    const yavas = await ac(tur);
    hat[`${sayfa}, yavaş hat`] = await yavasHat(yavas.s, yavas.cdp, ad, yol);
    await yavas.kapat();
  }
  console.table(tablo);
  console.table(hat);
}
