// What the graphics process computes for a frame of the map, without armies and with forty in view. No clock of the page tells it.

import { kaleler, ms, sirada, TURLER } from "./olcum-harita.mjs";
import { hedefOlc } from "./olcum-hedef.mjs";

const ORDU = 40;
/** All is measured so often, in turn: the process shares its processors with others, and the median counts. */
const TUR = 3;
const SURE = 6000;

/** Armies on roads of 24 km that all lead through the middle of the view. */
function yoldakiler([ox, oy], kac) {
  const simdi = Date.now();
  const liste = Array.from({ length: kac }, (_, i) => {
    const [a, u, yon] = [i * 2.4, 14 * Math.sqrt((i + 1) / kac), i * 1.7];
    const [x, y] = [ox + u * Math.cos(a), oy + u * Math.sin(a)];
    const [dx, dy] = [12 * Math.cos(yon), 12 * Math.sin(yon)];
    return {
      id: 1 + i,
      hid: 1000 + i,
      ad: `Komşu ${i}`,
      itt: i % 3 ? "" : "ABC",
      tur: TURLER[i % TURLER.length],
      p: [x - dx, y - dy, x + dx, y + dy],
      bas: simdi - 1_200_000,
      bit: simdi + 1_200_000,
    };
  });
  return { simdi, ks: 1, liste };
}

/** In the page: lets the view circle round its castle, or stand. Tells how many frames were shown meanwhile. */
const kareler = ({ kayar, sure }) =>
  new Promise((ok) => {
    const [x, y] = window.bvBenimKoor();
    const basi = performance.now();
    let n = 0;
    const kare = () => {
      if (performance.now() - basi > sure) return ok(n);
      n++;
      if (kayar) window.bvKoorGit(x + 6 * Math.cos(n / 20), y + 6 * Math.sin(n / 20));
      requestAnimationFrame(kare);
    };
    requestAnimationFrame(kare);
  });

export async function cipOlc(b, ac, adres) {
  const { s, kapat } = await ac("orta");
  const tarayici = await b.newBrowserCDPSession();
  const cipMs = async () => {
    const { processInfo } = await tarayici.send("SystemInfo.getProcessInfo");
    return 1000 * processInfo.find((p) => p.type === "GPU").cpuTime;
  };
  const acildi = () =>
    s.waitForFunction(() => localStorage.brenvald_konum && !document.getElementById("bvperde"), null, {
      timeout: 120_000,
    });
  await s.goto(`${adres}/turkiye.html`);
  await acildi();
  const yer = await s.evaluate(() => Object.values(JSON.parse(localStorage.brenvald_konum)));
  let yolda = 0;
  await s.route("**/harita/kaleler", (r) => r.fulfill({ json: { kaleler: kaleler(yer) } }));
  await s.route("**/harita/yuruyusler", (r) => r.fulfill({ json: yoldakiler(yer, yolda) }));
  await s.reload();
  await acildi();
  await s.waitForTimeout(10_000);

  const DURUMLAR = { dururken: false, kayarken: true };
  const sureler = Object.fromEntries(Object.keys(DURUMLAR).map((durum) => [durum, { 0: [], [ORDU]: [] }]));
  for (let tur = 0; tur < TUR; tur++)
    for (yolda of [0, ORDU]) {
      await s.waitForTimeout(tur ? 9000 : 15_000); // the list is asked for every few seconds; figures load with the first army
      for (const [durum, kayar] of Object.entries(DURUMLAR)) {
        await s.evaluate(() => window.kalemeDon());
        await s.waitForTimeout(1500);
        const once = await cipMs();
        const n = await s.evaluate(kareler, { kayar, sure: SURE });
        sureler[durum][yolda].push(((await cipMs()) - once) / n);
      }
    }
  const ortanca = (durum, kac) => sirada(sureler[durum][kac], 0.5);
  const satir = (durum) => [durum, { ordusuz: ms(ortanca(durum, 0)), [`${ORDU} orduyla`]: ms(ortanca(durum, ORDU)) }];
  console.log("grafik işleminin bir kareye hesabı:");
  console.table(Object.fromEntries(Object.keys(DURUMLAR).map(satir)));
  hedefOlc("harita: 40 ordulu kayan karenin çip payı", (100 * ortanca("kayarken", ORDU)) / ortanca("kayarken", 0));
  await kapat();
}
