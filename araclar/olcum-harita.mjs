// The map on a slow phone, with 100 castles around the own one: how its frames flow, how soon its ground is there.
import { hedefOlc } from "./olcum-hedef.mjs";
import { isleriIzle } from "./olcum-iz.mjs";

const KALE = 100;

/** Other players' castles in a ring around the player's, the same in every measurement. */
export function kaleler([ox, oy]) {
  return Array.from({ length: KALE }, (_, i) => {
    const [a, u] = [i * 2.4, 12 * Math.sqrt(i + 1)];
    return {
      id: 1000 + i,
      x: Math.round(ox + u * Math.cos(a)),
      y: Math.round(oy + 2 * u * Math.sin(a)),
      sv: 1 + (i % 45),
      ad: `Komşu ${i}`,
      resim: "",
      ittifak: i % 3 ? "" : "ABC",
      kalkanli: false,
      tatil: false,
      unvan: "",
      vip: false,
      dt: 0,
      yanan: 0,
    };
  });
}

export const ms = (n) => `${n.toFixed(n < 10 ? 1 : 0)} ms`;
export const sirada = (liste, pay) => liste.toSorted((a, b) => a - b)[Math.floor(liste.length * pay)];

export const TURLER = ["savas", "canavar", "topla", "destek", "donus", "gozcu", "brenvald", "yardim"];
/** Armies of other players that cross the view all the time, of every kind. */
function yuruyusler([x, y], kac) {
  const simdi = Date.now();
  const liste = Array.from({ length: kac }, (_, i) => ({
    id: 1 + i,
    hid: 1000 + i,
    ad: `Komşu ${i}`,
    itt: i % 3 ? "" : "ABC",
    tur: TURLER[i % TURLER.length],
    p: [x - 9 + (i % 5), y - 70 + (i * 250) / kac, x + 9 - (i % 4), y - 50 + (i * 250) / kac],
    bas: simdi - 400_000,
    bit: simdi + 400_000,
  }));
  return { simdi, ks: 1, liste };
}

/**
 * Frames while the view moves 2 km a frame: what the main thread computes for each, with styles, layout, layers and commit, and the
 * map's own share by the clock.
 */
async function kayarken(s, cdp, hedefli) {
  const izle = await isleriIzle(cdp);
  const harita = await s.evaluate(
    () =>
      new Promise((ok) => {
        const [x, y] = window.bvBenimKoor();
        const liste = [];
        const kare = () => {
          performance.mark("kare");
          const i = liste.length;
          liste.push(Number(/kare (\d+)/.exec(window.bvTaniEk())[1]));
          if (i === 120) return ok(liste);
          window.bvKoorGit(x + (i % 3), y - 60 + 2 * i);
          requestAnimationFrame(kare);
        };
        requestAnimationFrame(kare);
      }),
  );
  // A frame is all that the thread does from one display frame to the next.
  const iz = await izle();
  const [isler, isaretler] = [iz.isler("kare"), iz.isaretler("kare")];
  const kareler = isaretler.slice(1).map((son, i) => {
    const biten = isler.filter((is) => is.bas + is.sure > isaretler[i] && is.bas + is.sure <= son);
    return biten.reduce((toplam, is) => toplam + is.hesap, 0);
  });
  const yaz = (l) => `${sirada(l, 0.5).toFixed(0)} / ${sirada(l, 0.95).toFixed(0)} / ${Math.max(...l).toFixed(0)}`;
  if (hedefli) {
    hedefOlc("harita: kayan kare, ortanca", sirada(kareler, 0.5));
    hedefOlc("harita: kayan kare, 95.", sirada(kareler, 0.95));
  }
  return { "bütün hesap ms (ortanca / 95. / en uzun)": yaz(kareler), "haritanınki, saatle": yaz(harita) };
}

/** From the finger's leaving the own castle to the window that it opens. */
async function dokun(s) {
  await s.evaluate(() => {
    window.dokunma = new Promise((ok) => {
      const bak = (o) =>
        new MutationObserver((_, izleyen) => {
          if (!document.querySelector(".kkartlar")) return;
          izleyen.disconnect();
          ok(performance.now() - o.timeStamp);
        }).observe(document.body, { childList: true, subtree: true });
      addEventListener("pointerup", bak, { capture: true, once: true });
    });
  });
  const { width, height } = s.viewportSize();
  await s.touchscreen.tap(width / 2, height / 2);
  return s.evaluate(() => Promise.race([window.dokunma, new Promise((ok) => setTimeout(ok, 3000, Number.NaN))]));
}

export async function haritaOlc(ac, adres) {
  const { s, cdp, kapat } = await ac("orta");
  await s.addInitScript(() => {
    window.uzunIsler = [];
    new PerformanceObserver((l) => {
      for (const e of l.getEntries()) window.uzunIsler.push([e.startTime, e.duration]);
    }).observe({ type: "longtask", buffered: true });
    // The phone app is told when the ground is complete.
    window.BrenvaldApp = { haritaHazir: () => (window.haritaHazir ??= performance.now()) };
  });
  // The castle gets its place on the first visit; measured is the second one, as most are.
  await s.goto(`${adres}/turkiye.html`);
  await s.waitForFunction(() => localStorage.brenvald_konum && !document.getElementById("bvperde"), null, {
    timeout: 120_000,
  });
  await s.waitForTimeout(10_000); // the ground's tiles are painted, and kept for the next visit
  const yer = await s.evaluate(() => Object.values(JSON.parse(localStorage.brenvald_konum)));
  await s.route("**/harita/kaleler", (r) => r.fulfill({ json: { kaleler: kaleler(yer) } }));
  let yolda = 0;
  await s.route("**/harita/yuruyusler", (r) => r.fulfill({ json: yuruyusler(yer, yolda) }));
  await s.reload({ waitUntil: "commit" });
  await s.waitForFunction(() => window.bvTaniEk && !document.getElementById("bvperde"), null, {
    polling: 30,
    timeout: 120_000,
  });
  const perde = await s.evaluate(() => performance.now());
  await s.waitForFunction(() => window.haritaHazir, null, { timeout: 120_000 });
  const hazir = await s.evaluate(() => window.haritaHazir);
  await s.waitForTimeout(15_000);
  const isler = await s.evaluate(() => window.uzunIsler);
  const sonra = isler.filter(([t]) => t > 3000 + hazir).map(([, sure]) => sure);
  await cdp.send("HeapProfiler.collectGarbage");
  const { usedSize } = await cdp.send("Runtime.getHeapUsage");
  console.table([
    {
      "perde kalktı": ms(perde),
      "zemin tam": ms(hazir),
      "sonra en uzun iş": ms(Math.max(0, ...sonra)),
      bellek: `${(usedSize / 1e6).toFixed(0)} MB`,
    },
  ]);

  const kareler = {};
  const olc = async (ad, kac) => {
    yolda = kac;
    await s.waitForTimeout(kac ? 15_000 : 4000); // the list is asked for every few seconds; figures load with the first army
    kareler[ad] = await kayarken(s, cdp, kac >= 30);
  };
  await olc("uzak", 0);
  await olc("uzak, 30 yürüyüş", 30);
  await s.evaluate(() => window.kalemeDon());
  await olc("yakın", 0);
  await olc("yakın, 6 yürüyüş", 6);
  console.table(kareler);
  await s.evaluate(() => window.kalemeDon());
  await s.waitForTimeout(3000);
  console.log(`dokunma: ${ms(await dokun(s))}`);
  console.log(await s.evaluate(() => window.bvTaniEk()));
  await kapat();
}
