// The map on a slow phone, with 100 castles around the own one: how its frames flow, how soon its ground is there.
const KALE = 100;

/** Other players' castles in a ring around the player's, the same in every measurement. */
function kaleler([ox, oy]) {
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

const ms = (n) => `${n.toFixed(n < 10 ? 1 : 0)} ms`;
const sirada = (liste, pay) => liste.toSorted((a, b) => a - b)[Math.floor(liste.length * pay)];

/** Everything the page does for a frame, styles and layout included, while the view moves 2 km a frame. */
async function kayarken(s) {
  const sureler = await s.evaluate(async () => {
    const kanal = new MessageChannel();
    const [x, y] = window.bvBenimKoor();
    const olc = (i) =>
      new Promise((ok) =>
        requestAnimationFrame(() => {
          window.bvKoorGit(x + (i % 3), y - 60 + 2 * i);
          requestAnimationFrame(() => {
            const cizim = performance.now();
            kanal.port1.onmessage = () => ok(performance.now() - cizim);
            kanal.port2.postMessage(0);
          });
        }),
      );
    const liste = [];
    for (let i = 0; i < 120; i++) liste.push(await olc(i));
    return liste;
  });
  return { ortanca: ms(sirada(sureler, 0.5)), "95.": ms(sirada(sureler, 0.95)), "en uzun": ms(Math.max(...sureler)) };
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
    timeout: 60_000,
  });
  await s.waitForTimeout(10_000); // the ground's tiles are painted, and kept for the next visit
  const yer = await s.evaluate(() => Object.values(JSON.parse(localStorage.brenvald_konum)));
  await s.route("**/harita/kaleler", (r) => r.fulfill({ json: { kaleler: kaleler(yer) } }));
  await s.reload({ waitUntil: "commit" });
  await s.waitForFunction(() => window.bvTaniEk && !document.getElementById("bvperde"), null, {
    polling: 30,
    timeout: 60_000,
  });
  const perde = await s.evaluate(() => performance.now());
  await s.waitForFunction(() => window.haritaHazir, null, { timeout: 60_000 });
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

  const kareler = { uzak: await kayarken(s) };
  await s.evaluate(() => window.kalemeDon());
  await s.waitForTimeout(4000);
  kareler.yakın = await kayarken(s);
  console.table(kareler);
  console.log(await s.evaluate(() => window.bvTaniEk()));
  await kapat();
}
