// Who paints the ground's tiles: the worker, or the page itself where there is none or it has broken.
import { BV } from "../../core/bv";
import { depo } from "../../core/yardimci";
import { DUNYA, Gorus, type Kutu } from "../dunya/koordinat";
import { aceleIsci, iscisiz } from "../engine/isci";
import { M } from "../engine/ortak";
import { uyuyor } from "../engine/uyku";
import { type Firca, type Pikseller, type Resim, yuzeyAc } from "../engine/yuzey";
import type { Bakis, IsciIstek, IsciYanit, KaroIsi } from "./karo-isci";
import betik from "./karo-isci?worker&url";
import { type Goz, gozeKoy } from "./pafta";
import type { Parca, ZeminVeri } from "./zemin-boya";

/** `sade`: only the bare land. The tile comes once more. */
type Geldi = (is: KaroIsi, goz: Goz, sade: boolean) => void;
/** Requests in flight, and after how long one counts as lost. */
const EN_COK = 3;
const KAYIP_MS = 4000;

export const BOYACI = {
  /** Nothing can be painted before one of the two is ready; `yok`: there is no ground data. */
  kim: "bekle" as "bekle" | "isci" | "sayfa" | "yok",
  /** It has its pictures. What it is asked for before waits there. */
  hazir: false,
  /** The worker with which the visit began: he keeps tiles for the next one. */
  ilk: true,
  /** When the player touched anything last, also a window over the map. */
  dokunus: 0,
  /** The land in small and where it lies, under everything that is still missing: its colours first, then the whole world. */
  kaba: undefined as { im: Resim; k: Kutu } | undefined,
  /** Tiles painted by the worker, and what the last one took. */
  n: 0,
  ms: 0,
};
/** Whoever looks at the map without moving it needs none: his pictures take more memory than the ground that shows. */
let isci: Worker | undefined;
/** The page as painter: its code and its pictures. */
let sayfaVeri: ZeminVeri | null = null;
let yeniZeminBoya: typeof import("./zemin-boya").yeniZeminBoya;
/** `sade`: its bare land has come already. */
const yolda = new Map<string, { is: KaroIsi; t: number; sade?: true }>();
/** How many tiles show their bare land, and are to come once more. */
export const sadeler = (): number => [...yolda.values()].filter((istek) => istek.sade).length;
export const sadeMi = (anahtar: string): boolean => !!yolda.get(anahtar)?.sade;
/** What grows shows everywhere at once: woods would end at the edges of tiles. */
let zenginler: [KaroIsi, Pikseller][] = [];

export const boyaniyor = (anahtar: string): boolean => yolda.has(anahtar);

const yapabilir = () =>
  typeof Worker !== "undefined" &&
  typeof OffscreenCanvas !== "undefined" &&
  "transferToImageBitmap" in OffscreenCanvas.prototype &&
  depo.oku("brenvald_karo_isci") !== "0";

async function sayfada(hazir: () => void): Promise<void> {
  const kod = await iscisiz().catch(() => null);
  if (kod) ({ yeniZeminBoya } = kod);
  sayfaVeri = kod && (await kod.zeminYukle());
  BOYACI.kim = sayfaVeri ? "sayfa" : "yok";
  if (sayfaVeri) {
    BOYACI.hazir = true;
    BOYACI.kaba = { im: kod!.kabaBoya(sayfaVeri).canvas, k: DUNYA };
  }
  hazir();
}

/** What the worker said before the map's own start. */
const erken: IsciYanit[] = [];
/** Its code and pictures are on their way before the page knows its player: nothing shows later than the ground. */
export function boyaciBaslat(): void {
  if (!yapabilir()) return;
  isci = aceleIsci(betik);
  isci.onmessage = ({ data }: MessageEvent<IsciYanit>) => erken.push(data);
  isci.onerror = (o) => erken.push({ t: "bozuk", h: `onerror ${o.message}` });
}

/**
 * Whoever has read something moves on, and wants to see land at once. What changes there by itself needs him for a moment only;
 * behind another app he goes sooner.
 */
const KALIR_MS = 60_000;
let hazirAn = 0;
/** Listens to the worker; there from the map's start on. */
let dinle: (isci: Worker) => void = () => {};
/** The worker has no pictures: he fetches them with the first thing that he is told. */
let uzakta = false;
function ardilAl(): Worker {
  isci = aceleIsci(betik, "#yeniden");
  dinle(isci);
  return isci;
}
/** The next one waits without pictures: a worker that must start first comes seconds later to a busy page. */
export function ardilGelsin(): void {
  if (BOYACI.kim !== "isci" || isci || uyuyor()) return;
  try {
    ardilAl();
  } catch {} // whoever needs him tries it again
}
/** He is no good any more: the page paints. */
let bozuldu: (neden: string) => void = () => {};
function isciyeSoyle(istek: IsciIstek): void {
  uzakta = false;
  try {
    (isci ?? ardilAl()).postMessage(istek);
  } catch (e) {
    bozuldu(String(e));
  }
}
/** He goes with all his pictures, unless somebody waits for his work. */
export function boyaciGitsin(): void {
  if (BOYACI.kim !== "isci" || !BOYACI.hazir || yolda.size) return;
  isci?.terminate();
  isci = undefined;
  uzakta = true;
  BOYACI.ilk = false;
  kabaIstendi &&= BOYACI.kaba?.k.x0 === DUNYA.x0; // it went with him
}
/** `bosta`: nothing was to be painted for a while. */
export function boyaciKur(hazir: () => void, geldi: Geldi, bosta: () => void): void {
  if (!isci) return void sayfada(hazir);
  bozuldu = (neden) => {
    if (BOYACI.kim !== "isci") return;
    isci?.terminate();
    isci = undefined;
    yolda.clear();
    zenginler = [];
    BOYACI.kim = "bekle";
    BOYACI.hazir = false;
    BV.taniGonder?.(`KARO ISCI KAPANDI ${neden.slice(0, 500)}`);
    void sayfada(hazir);
  };
  BOYACI.kim = "isci";
  const al = (data: IsciYanit) => {
    if (data.t === "bozuk") return bozuldu(data.h);
    if (data.t === "hazir") {
      BOYACI.hazir = true;
      hazirAn = Date.now();
      for (const istek of yolda.values()) istek.t = performance.now();
      return hazir();
    }
    if (data.t === "kaba") {
      BOYACI.kaba = data;
      return hazir();
    }
    if (data.t === "bosta") {
      if (yolda.size || Date.now() - Math.max(M.etkilesim, BOYACI.dokunus, hazirAn) < KALIR_MS) return;
      boyaciGitsin();
      ardilGelsin();
      return bosta();
    }
    BOYACI.n++;
    BOYACI.ms = data.ms;
    const istek = yolda.get(data.anahtar);
    if (!istek) return;
    if (data.sade) istek.sade = true;
    else yolda.delete(data.anahtar);
    if (data.sade || !istek.sade) return geldi(istek.is, gozeKoy(data.piksel), data.sade);
    zenginler.push([istek.is, data.piksel]);
    if (sadeler()) return;
    for (const [is, piksel] of zenginler) geldi(is, gozeKoy(piksel), false);
    zenginler = [];
  };
  dinle = (isci) => {
    isci.onmessage = ({ data }: MessageEvent<IsciYanit>) => al(data);
    isci.onerror = (o) => bozuldu(`onerror ${o.message}`);
  };
  dinle(isci);
  for (const y of erken) al(y);
}

/** Can the worker take another tile? `ilk`: it gets those of the first view all at once. */
export function isciBos(ilk: boolean): boolean {
  for (const [anahtar, { t, sade }] of yolda)
    if (BOYACI.hazir && !sade && performance.now() - t > KAYIP_MS) yolda.delete(anahtar);
  return BOYACI.kim === "isci" && (ilk || yolda.size - sadeler() < EN_COK);
}
export function isciyeVer(is: KaroIsi): void {
  yolda.set(is.anahtar, { is, t: performance.now() });
  isciyeSoyle({ t: "karo", ...is });
}
/** Has the worker left? */
export const isciUzakta = (): boolean => BOYACI.kim === "isci" && uzakta;
/** The pictures of a view are on their way before its tiles are asked for. */
export function bakisiVer(bakis: Bakis): void {
  if (BOYACI.kim === "isci") isciyeSoyle({ t: "bakis", ...bakis });
}
/** Some pictures are certain to be needed, though nobody knows yet where. */
export function parcaIste(parca: Parca): void {
  isci?.postMessage({ t: "parca", parca } satisfies IsciIstek);
}
let kabaIstendi = false;
/** The small world takes as long as many tiles: it is painted behind those that the player waits for. */
export function kabaIste(): void {
  if (kabaIstendi) return;
  kabaIstendi = true;
  if (BOYACI.kim === "isci") isciyeSoyle({ t: "kaba" });
}
let firca: Firca | undefined;
/** The same picture, painted now on this thread. */
export function sayfadaBoya(is: KaroIsi): Goz {
  firca ??= yuzeyAc(is.boy, is.boy, { alpha: false });
  yeniZeminBoya(firca, Gorus.karo(is.kam, is.boy, is.dpr, is.mod), sayfaVeri!, is);
  return gozeKoy(firca.canvas);
}
