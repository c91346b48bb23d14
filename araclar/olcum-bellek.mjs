// What the game takes of a phone's memory: its page, and the browser's graphics process, which holds all that is painted. Behind
// another app the browser itself frees some, but Playwright's pages never count as hidden: this part talks to a browser of its own.
import { spawn } from "node:child_process";
import { existsSync, mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout as bekle } from "node:timers/promises";
import { sekmeliChromium } from "./hazirla.mjs";
import { hedefOlc } from "./olcum-hedef.mjs";
import { girisYap } from "./oyun.mjs";

const EKRAN = { width: 390, height: 844, deviceScaleFactor: 3, mobile: true };
const ARGS = [
  ...["--headless=new", "--no-sandbox", "--no-first-run", "--disable-extensions", "--mute-audio"],
  ...["--ignore-gpu-blocklist", "--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--enable-gpu-rasterization"],
  ...["--remote-debugging-pipe", `--window-size=${EKRAN.width},${EKRAN.height}`],
];

/** Starts a browser; `sor` sends it a command of its debugging protocol. */
function baslat(yol) {
  const profil = mkdtempSync(join(tmpdir(), "bellek-"));
  const islem = spawn(yol, [...ARGS, `--user-data-dir=${profil}`, "about:blank"], {
    stdio: ["ignore", "ignore", "ignore", "pipe", "pipe"],
    detached: true, // a group of processes, which ends as one
  });
  const [, , , giden, gelen] = islem.stdio;
  const bekleyen = new Map();
  let [no, yarim] = [0, ""];
  gelen.setEncoding("utf8").on("data", (parca) => {
    const iletiler = (yarim + parca).split("\0");
    yarim = iletiler.pop();
    for (const { id, method, result, error } of iletiler.map((i) => JSON.parse(i))) {
      if (method === "Inspector.targetCrashed") islem.kill("SIGKILL"); // nothing would ever answer
      if (error) bekleyen.get(id)?.hata(new Error(error.message));
      else bekleyen.get(id)?.ok(result);
      bekleyen.delete(id);
    }
  });
  const bitti = new Promise((_, hata) => islem.once("exit", () => hata(new Error("the browser or its page crashed"))));
  bitti.catch(() => {}); // whoever asks it something hears of it
  giden.on("error", () => {});
  const sor = (method, params, sessionId) => {
    const yanit = new Promise((ok, hata) => bekleyen.set(++no, { ok, hata }));
    giden.write(`${JSON.stringify({ id: no, method, params, sessionId })}\0`);
    return Promise.race([yanit, bitti]);
  };
  const kapat = () => {
    process.off("exit", kapat);
    try {
      process.kill(-islem.pid, "SIGKILL");
    } catch {} // it has ended already
    rmSync(profil, { recursive: true, force: true });
  };
  process.once("exit", kapat);
  return { sor, kapat };
}

/** In the page: shows forty places around the own castle, one after another. */
async function gez() {
  const [x, y] = window.bvBenimKoor();
  for (let i = 0; i < 40; i++) {
    const [a, u] = [i * 2.4, 60 * Math.sqrt(i + 1)];
    window.bvKoorGit(Math.round(x + u * Math.cos(a)), Math.round(y + u * Math.sin(a)));
    await new Promise((ok) => setTimeout(ok, 1200));
  }
}

/** The map lets go what nobody has needed for a minute, and so does the browser. */
const DINLENME_MS = 75_000;
/** Whoever plays goes to and fro between castle and map, and browsers keep the pages that were left for their back key. */
async function gidipGel({ ac, yaz }) {
  for (let i = 0; i < 3; i++) {
    for (const ad of ["turkiye", "kale"]) {
      await ac(ad);
      await bekle(8000);
    }
  }
  await bekle(DINLENME_MS);
  await yaz("kale: bellek, üç kez haritadan dönünce");
}
async function dinlenip({ sor, ac, yaz, hesapla }) {
  await ac("kale");
  await bekle(15_000);
  await yaz("kale: bellek");
  await ac("turkiye");
  await bekle(DINLENME_MS);
  await yaz("harita: bellek");
  await hesapla(gez);
  await bekle(DINLENME_MS);
  await yaz("harita: bellek, 40 yer gezince");
  await sor("Target.createTarget", { url: "about:blank" }); // a tab in front of the game
  await bekle(15_000);
  // A headless shell hides no page, and its graphics process takes over 100 MB more.
  const tam = await hesapla(() => document.hidden);
  if (tam) await yaz("harita: bellek, 15 sn arkada");
  return tam;
}

async function olc({ sor }, adres, veri, oyna) {
  const { targetInfos } = await sor("Target.getTargets");
  const { targetId } = targetInfos.find((t) => t.type === "page");
  const { sessionId } = await sor("Target.attachToTarget", { targetId, flatten: true });
  const sayfa = (method, params) => sor(method, params, sessionId);
  const hesapla = async (f) => {
    const istek = { expression: `(${f})()`, awaitPromise: true, returnByValue: true };
    const { result, exceptionDetails } = await sayfa("Runtime.evaluate", istek);
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
    return result.value;
  };
  const addInitScript = (f, deger) =>
    sayfa("Page.addScriptToEvaluateOnNewDocument", { source: `(${f})(${JSON.stringify(deger)})` });
  const ac = async (ad) => {
    await sayfa("Page.navigate", { url: `${adres}/${ad}.html` });
    const son = Date.now() + 120_000;
    while (!(await hesapla(() => !!window.BV && !document.querySelector("#bvperde,#bvyukle")))) {
      if (Date.now() > son) throw new Error(`${ad} does not open`);
      await bekle(200);
    }
  };
  const tablo = {};
  const yaz = async (ad) => {
    await sayfa("HeapProfiler.collectGarbage");
    await sayfa("HeapProfiler.collectGarbage"); // what the first one left to be finished
    await bekle(1500);
    const { processInfo } = await sor("SystemInfo.getProcessInfo");
    const mb = (tur) => {
      const ozel = ({ id }) =>
        /Private_Dirty:\s+(\d+)/.exec(readFileSync(`/proc/${id}/smaps_rollup`, "utf8"))[1] / 1024;
      return Math.max(...processInfo.filter((p) => p.type === tur).map(ozel)); // the browser has small pages of its own
    };
    const [sayfada, cipte] = [Math.round(mb("renderer")), Math.round(mb("GPU"))];
    tablo[ad] = { "sayfa MB": sayfada, "grafik işlemi MB": cipte, "birlikte MB": sayfada + cipte };
  };

  await sayfa("Page.enable");
  await sayfa("Emulation.setDeviceMetricsOverride", EKRAN);
  await addInitScript(() => {
    localStorage.brenvald_dil = "tr";
  });
  await girisYap({ addInitScript }, adres, veri, "orta");
  const tam = await oyna({ sor, ac, yaz, hesapla });
  return { tablo, tam };
}

export async function bellekOlc(adres, veri) {
  if (!existsSync("/proc/self/smaps_rollup")) return console.log("bellek: bu sistemde ölçülemez, /proc yok");
  const yol = sekmeliChromium();
  console.log(`bellek, ${yol} ile:`);
  const hepsi = {};
  let tamMi = true;
  for (const oyna of [dinlenip, gidipGel]) {
    const tarayici = baslat(yol);
    try {
      const { tablo, tam = true } = await olc(tarayici, adres, veri, oyna);
      Object.assign(hepsi, tablo);
      tamMi &&= tam;
    } finally {
      tarayici.kapat();
    }
  }
  console.table(hepsi);
  if (tamMi) for (const [ad, satir] of Object.entries(hepsi)) hedefOlc(ad, satir["birlikte MB"]);
  else console.log("Hedefler tam bir Chromium içindir: bu tarayıcının belleği onlarla karşılaştırılmaz.");
}
