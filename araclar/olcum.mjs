// Measures the game server with many players, and the built game on a slow phone: npm run olcum
import { gzipSync } from "node:zlib";
import { chromium as tarayici } from "@playwright/test";
import { chromium, npm } from "./hazirla.mjs";
import { acilisOlc } from "./olcum-acilis.mjs";
import { bellekOlc } from "./olcum-bellek.mjs";
import { cipOlc } from "./olcum-cip.mjs";
import { haritaOlc } from "./olcum-harita.mjs";
import { hedefleriYaz } from "./olcum-hedef.mjs";
import { kusatmaOlc } from "./olcum-kusatma.mjs";
import { girisYap } from "./oyun.mjs";
import { sunucuAc } from "./sunucu.mjs";
import { sunucuOlc } from "./sunucu-olcum.mjs";

npm("run", "--silent", "build");
await sunucuOlc();
const { adres, veri } = await sunucuAc();

// Phones paint canvases on the graphics chip: so does this browser, with a process of its own in the chip's place.
const args = ["--ignore-gpu-blocklist", "--use-angle=swiftshader"];
const b = await tarayici.launch({ executablePath: chromium(), args });
const ms = (n) => `${Math.round(n)} ms`;

/** A page as a slow phone sees it, logged in where a player is given. */
async function ac(tur, dil = "tr") {
  const ortam = await b.newContext({
    viewport: { width: 412, height: 915 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: "tr-TR",
  });
  const s = await ortam.newPage();
  await s.addInitScript((d) => {
    localStorage.brenvald_dil = d;
  }, dil);
  if (tur) await girisYap(s, adres, veri, tur);
  const cdp = await ortam.newCDPSession(s);
  await cdp.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  return { s, cdp, kapat: () => ortam.close() };
}

/** A part that fails is told, and the others are measured all the same. */
async function bolum(ad, is) {
  try {
    await is();
  } catch (e) {
    console.error(`${ad}: ${e.stack}`);
    process.exitCode = 1;
  }
}
await bolum("açılış", () => acilisOlc(ac, adres, veri));

const satirlar = [];
for (const [sayfa, tur, hazir, dil] of [
  ["acilis", null, () => document.querySelector("#oyna:not([disabled])")],
  ["yoldas", null, () => !document.getElementById("yukleniyor")],
  ["kale", "zengin", () => !document.getElementById("bvyukle")],
  ["kale", "zengin", () => !document.getElementById("bvyukle"), "en"],
  ["turkiye", "yeni", () => document.querySelector("button,a")],
  ["turkiye", "yeni", () => document.querySelector("button,a"), "en"],
  ["turkiye", "yeni", () => document.querySelector("button,a"), "ar"],
  ["turkiye", "yeni", () => document.querySelector("button,a"), "th"],
]) {
  const { s, cdp, kapat } = await ac(tur, dil);
  let js = 0;
  const isler = [];
  s.on("response", (y) => {
    if (y.url().endsWith(".js"))
      isler.push(
        y.body().then(
          (g) => (js += gzipSync(g).length),
          () => {},
        ),
      );
  });
  const basi = performance.now();
  await s.goto(`${adres}/${sayfa}.html`, { waitUntil: "commit" });
  await s.waitForFunction(hazir, null, { polling: 30, timeout: 120_000 });
  const sure = performance.now() - basi;
  await Promise.all(isler);
  await s.waitForTimeout(4000);
  // The page stands: what still takes long now is felt as stutter.
  const enUzun = await s.evaluate(
    () =>
      new Promise((ok) => {
        let uzun = 0;
        new PerformanceObserver((l) => {
          for (const e of l.getEntries()) uzun = Math.max(uzun, e.duration);
        }).observe({ type: "longtask" });
        setTimeout(() => ok(uzun), 6000);
      }),
  );
  await cdp.send("HeapProfiler.collectGarbage");
  const { usedSize } = await cdp.send("Runtime.getHeapUsage");
  satirlar.push({
    sayfa: dil ? `${sayfa}, ${dil}` : sayfa,
    "JS (gz)": `${Math.round(js / 1024)} kB`,
    kullanılabilir: ms(sure),
    "en uzun iş": ms(enUzun),
    bellek: `${(usedSize / 1e6).toFixed(1)} MB`,
  });
  await kapat();
}
console.table(satirlar);

// The castle of a player who owns everything
const { s, kapat } = await ac("zengin");
await s.goto(`${adres}/kale.html`);
await s.waitForFunction(() => !document.getElementById("bvyukle"));
await s.waitForTimeout(5000);
const kurallar = await s.evaluate(() => {
  const d = window.BV.yukle();
  const olc = (n, f) => {
    f();
    const t = performance.now();
    for (let i = 0; i < n; i++) f();
    return `${((performance.now() - t) / n).toFixed(3)} ms`;
  };
  return { "bütün güç": olc(300, () => BV.guc(d)), savaş: olc(60, () => BV.savas(structuredClone(d), 30)) };
});
// A mailbox as full as it gets
await s.evaluate(() => {
  const { BV } = window;
  const d = BV.yukle();
  while (d.posta.length < 60) d.posta.push({ ...d.posta[d.posta.length % 12], z: d.posta.at(-1).z - 60_000 });
  BV.kaydet(d);
});
const tik = {};
for (const [ad, secici, pencere] of [
  ["bina kartı", "#minikale", ".ypen"],
  ["profil", "#bvbar .p2", "#bvprofil.acik"],
  ["ordular", '#bvmenu [data-y="birlik"]', "#bvordu.acik"],
  ["60 mektup", '#bvmenu [data-y="mesaj"]', "#bvposta.acik"],
]) {
  tik[ad] = await s.evaluate(
    ([sec, pen]) => {
      const t = performance.now();
      document.querySelector(sec).click();
      const sure = performance.now() - t;
      if (!document.querySelector(pen)) return "açılmadı";
      window.bvGeri();
      return `${sure.toFixed(1)} ms`;
    },
    [secici, pencere],
  );
  await s.waitForTimeout(400);
}
const kareler = await s.evaluate(async () => {
  // our own share of a frame while fingers move the scene
  const k = document.getElementById("kaydir");
  const sahne = document.getElementById("sahne");
  const olc = async (parmaklar) => {
    const o = (tur, i) => {
      const touches = parmaklar(i).map(
        ([clientX, clientY], identifier) => new Touch({ identifier, target: sahne, clientX, clientY }),
      );
      const biten = tur === "touchend";
      sahne.dispatchEvent(
        new TouchEvent(tur, {
          bubbles: true,
          cancelable: true,
          touches: biten ? [] : touches,
          changedTouches: touches,
        }),
      );
    };
    o("touchstart", 0);
    const sureler = [];
    for (let i = 1; i < 60; i++) {
      // Touches arrive between frames, when the page's styles are up to date.
      await new Promise((ok) => requestAnimationFrame(() => setTimeout(ok)));
      const t = performance.now();
      o("touchmove", i);
      void k.scrollTop;
      sureler.push(performance.now() - t);
    }
    o("touchend", 60);
    return `${sureler.sort((a, b) => a - b)[56].toFixed(1)} ms`; // all but the two slowest
  };
  return {
    "sürükleme karesi": await olc((i) => [[200 - i, 500 - 3 * i]]),
    "yakınlaştırma karesi": await olc((i) => [
      [180 - i, 400],
      [220 + i, 420],
    ]),
  };
});
console.table([{ ...kurallar, ...tik, ...kareler }]);
await kapat();
await bolum("harita", () => haritaOlc(ac, adres));
await bolum("çip", () => cipOlc(b, ac, adres));
await bolum("kuşatma", () => kusatmaOlc(ac, adres));
await bolum("bellek", () => bellekOlc(adres, veri));
hedefleriYaz();
await b.close();
process.exit(); // the server goes too
