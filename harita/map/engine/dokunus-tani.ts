// Touches that did nothing, told to the staff: on some phone something lies over the map, or a tap meets nothing.
import { BV } from "../../core/bv";
import { yanMi } from "../../shell/yon";
import { GORUNME } from "../dunya/koordinat";
import { dprSinir, tuval } from "./cozunurluk";
import { M } from "./ortak";
import { UST } from "./ust";

const SAKLA = 12;
const ARA_MS = 60_000;

interface Kayit {
  /** The event that ended the touch, whether one finger alone was down, and whether it had moved. */
  t: string;
  tek: boolean;
  kaydi: boolean;
  x: number;
  y: number;
  /** Fingers that are still down. */
  parmak: number;
  acildi?: boolean;
  hata?: string;
}
const son: Kayit[] = [];
const dis: string[] = [];
let gonderilen = 0;
let bosa = 0;

const ekle = <T>(liste: T[], kayit: T) => {
  liste.push(kayit);
  if (liste.length > SAKLA) liste.shift();
};

/** What the modules above the engine add to a report. */
export const TANI: Record<string, () => unknown> = {};
function durum(neden: string): object {
  const { gorus, konvoy, ARKA } = M;
  return {
    neden,
    dprC: devicePixelRatio,
    dpr: gorus.dpr,
    DPR_SINIR: dprSinir(),
    gor: GORUNME,
    z: Number(gorus.zd.toFixed(2)),
    konvoy: konvoy && {
      kus: !!konvoy.kusatma,
      donus: konvoy.r.tur === "donus",
      t: konvoy.t0d ? Math.round((Date.now() - konvoy.t0d) / 1000) : null,
    },
    arka: ARKA.length,
    toplu: !!M.topluBekle,
    parmak: son.at(-1)?.parmak ?? 0,
    ...Object.fromEntries(Object.entries(TANI).map(([ad, oku]) => [ad, oku()])),
    yan: yanMi(),
    cv: [gorus.W, gorus.H],
    ic: [innerWidth, innerHeight],
    tr: getComputedStyle(tuval()).transform,
    panel: document.getElementById("panel")?.innerHTML.length ?? 0,
    son: son.slice(-6),
    dis: dis.slice(-6),
    ua: navigator.userAgent.slice(0, 120),
  };
}
function taniYolla(neden: string): void {
  if (Date.now() - gonderilen < ARA_MS) return;
  gonderilen = Date.now();
  let metin: string;
  try {
    metin = JSON.stringify(durum(neden));
  } catch (hata) {
    metin = JSON.stringify({ neden, taniHata: String(hata) });
  }
  BV.taniGonder?.(`DOKUNMA ${metin}`);
}

export const dokunusYaz = (kayit: Kayit): void => ekle(son, kayit);
/** Runs what a tap does and notes whether it opened anything. */
export function dokunusDene(kayit: Kayit, is: () => void): void {
  const panel = () => document.getElementById("panel")?.innerHTML ?? "";
  const once = panel();
  try {
    is();
  } catch (e) {
    console.error(e);
    kayit.hata = String((e as Error)?.stack ?? e).slice(0, 300);
    taniYolla("hedefSec hata");
  }
  kayit.acildi = panel() !== once && panel() !== "";
  bosa = kayit.acildi ? 0 : bosa + 1;
  if (bosa < 3) return;
  bosa = 0;
  taniYolla("3 dokunus kutu acmadi");
}
/** A touch that ended as nothing that a player does. */
export const dokunusSayilmadi = (): void => taniYolla("dokunus sayilmadi");

/** What the last frame cost, on one line of every error report. */
function bvTaniEk(): string {
  const { olcu, gorus } = M;
  const ms = (v: number) => Math.round(v);
  return `harita cizim ${ms(olcu.cizim)} ms (zemin ${ms(olcu.zemin)} · dinamik ${ms(olcu.dinamik)} · kare ${ms(olcu.kare)} · ${UST.zeminTani?.()}) · dpr ${gorus.dpr}/${devicePixelRatio} · cv ${gorus.W}x${gorus.H} · konvoy ${!!M.konvoy} · arka ${M.ARKA.length} · z ${gorus.zd.toFixed(1)}`;
}

export function dokunusTaniKur(): void {
  window.bvTaniEk = bvTaniEk;
  document.addEventListener(
    "pointerdown",
    (o) => {
      const e = o.target as HTMLElement;
      if (e === tuval()) return;
      ekle(
        dis,
        `${e.id}.${String(e.className).slice(0, 20)}<${e.parentElement?.id ?? ""}@${Math.round(o.clientX)},${Math.round(o.clientY)}`,
      );
      const { width, height } = e.getBoundingClientRect();
      const govde = e === document.body || e === document.documentElement;
      if (govde || width * height > 0.6 * innerWidth * innerHeight) taniYolla("dokunus tuvale ulasmadi: buyuk oge");
    },
    true,
  );
}
