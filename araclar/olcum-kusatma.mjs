// A siege's scene on a slow phone: what our own script takes for a frame of it, and what it leaves behind.
const MB = 1e6;

export async function kusatmaOlc(ac, adres) {
  const { s, cdp, kapat } = await ac("orta");
  await s.goto(`${adres}/turkiye.html`);
  await s.waitForFunction(() => window.bvSavasIzle && window.BV_GERCEK && !document.getElementById("bvperde"), null, {
    timeout: 120_000,
  });
  const bellek = async () => {
    await cdp.send("HeapProfiler.collectGarbage");
    return (await cdp.send("Runtime.getHeapUsage")).usedSize;
  };
  await s.waitForTimeout(15_000);
  const once = await bellek();
  const sureler = await s.evaluate(async () => {
    const [kale] = await window.BV.gercekKaleler();
    window.bvSavasIzle(kale.x + window.BV.KOOR_OFS[0], kale.y + window.BV.KOOR_OFS[1], { sv: kale.sv });
    const kare = () => new Promise(requestAnimationFrame);
    while (!window.BVS?.hazir) await kare();
    const liste = [];
    const { ciz } = window.BVS;
    window.BVS.ciz = (k) => {
      const basi = performance.now();
      const cizildi = ciz(k);
      liste.push(performance.now() - basi);
      return cizildi;
    };
    const son = performance.now() + 24_000;
    while (performance.now() < son) await kare();
    window.BVS.kapat();
    window.BVS = undefined;
    return liste.sort((a, b) => a - b);
  });
  const sonra = await bellek();
  const pay = (p) => `${sureler[Math.floor(sureler.length * p)].toFixed(1)} ms`;
  console.table([
    {
      "kuşatma karesi": sureler.length,
      ortanca: pay(0.5),
      "95.": pay(0.95),
      "kalan bellek": `${((sonra - once) / MB).toFixed(1)} MB`,
    },
  ]);
  await kapat();
}
