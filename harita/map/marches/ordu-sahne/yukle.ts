// The siege scene comes when the first attack on a castle is on its way, and gives its memory back when none is left.
import { KUSATMA_SN, LISTE } from "../../../core/kural/sefer-turleri";
import type { ListeTuru } from "../../../core/sozlesme";
import { canliTuval } from "../../engine/canli";
import { M } from "../../engine/ortak";
import { sahneOnderleriniIste } from "../ciz/kare";
import { DIGER_YOL } from "../diger";
import { sunucuSimdi } from "../sunucu-saati";
import { savasSn } from "../varis";
import { type Bvs, KAPALI } from "./bvs";

const ILK_MS = 5000;
const BAK_MS = 2000;
/** Others' sieges that begin so soon. */
const YAKIN_MS = 20_000;
/** How long it stays when nothing needs it. */
const KAL_MS = 60_000;

let olur = true;
/** A siege may have its scene: armies keep the distance that it needs before it is there, or they would leap when it comes. */
export const sahneOlur = (): boolean => olur;

function gerek(): boolean {
  const yollar = [...(M.konvoy ? [M.konvoy] : []), ...M.ARKA];
  if (yollar.some((y) => savasSn(y.r) === KUSATMA_SN)) return true;
  const T = sunucuSimdi();
  const kusatir = (tur: ListeTuru) => LISTE[tur].savasSn === KUSATMA_SN;
  return DIGER_YOL.some((y) => kusatir(y.tur) && y.bit - T < YAKIN_MS && T - y.bit < 1000 * KUSATMA_SN);
}

async function ac(): Promise<Bvs> {
  const [{ sahneAc }, { ciziciAc }] = await Promise.all([import("./sahne"), import("./cizici")]);
  const yuzey = document.createElement("canvas");
  yuzey.id = "bvsahne";
  canliTuval().after(yuzey);
  try {
    return await sahneAc(yuzey, ciziciAc);
  } catch (e) {
    yuzey.remove();
    throw e;
  }
}

let acilan: Promise<void> | undefined;
let gerekli = 0;
/** Resolves when the scene can draw, or when it is known that it can't: the map then has its simple siege. */
export function sahneIste(): Promise<void> {
  gerekli = performance.now() + KAL_MS;
  sahneOnderleriniIste();
  acilan ??= ac().then(
    (sahne) => {
      window.BVS = sahne;
      olur = sahne.hazir;
    },
    (e) => {
      olur = false;
      window.BV?.taniGonder?.(`ordu-sahne: ${e}`);
    },
  );
  return acilan;
}
function bak(): void {
  if (document.hidden) return;
  if (gerek()) void sahneIste();
  else if (window.BVS?.hazir && performance.now() > gerekli) {
    window.BVS.kapat();
    window.BVS = KAPALI;
    acilan = undefined;
  }
}

declare global {
  interface Window {
    /** There from 5 s after the map's start on; it draws once a siege has needed it. */
    BVS?: Bvs;
  }
}
export function sahneYukleKur(): void {
  setTimeout(() => {
    window.BVS ??= KAPALI;
    setInterval(bak, BAK_MS);
  }, ILK_MS);
}
