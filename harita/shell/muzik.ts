// The music director: one playlist across all screens, and pieces for what happens on them.
import { gorunur } from "../core/gorunur";
import { yavasHat } from "../core/hat";
import { yayimla } from "../core/kanca";
import { kopru, kopruVar } from "../core/kopru";
import { depo, oturumDepo, uyu } from "../core/yardimci";
import { donerMi, JENERIK, LISTE, listedeMi, muzikSec, solma } from "./muzik-kural";
import { sonrakilerGeldi } from "./sonraki";

const SES = 0.2;
const TEK_SES = 0.25;
/** One-shot sounds that end early. */
const TEK_SINIR: Record<string, number> = { seviye: 12 };
const AYAR = "brenvald_muzik";
const SIRA = "brenvald_muzik_ortak";

/** The switch of a device whose store fails: it holds until the screen changes. */
let elde: boolean | null = null;
const acikMi = () => elde ?? depo.oku(AYAR) !== "0";
const dosya = (ad: string) => `ses/${ad}.mp3`;

interface Yer {
  i: number;
  t: number;
}
function siraOku(): Yer {
  const y = depo.json<Partial<Yer>>(SIRA);
  return y && Number.isInteger(y.i) && y.i! >= 0 && y.i! < LISTE.length
    ? { i: y.i!, t: Number(y.t) || 0 }
    : { i: 0, t: 0 };
}
const siraYaz = (y: Yer) => depo.yaz(SIRA, JSON.stringify(y));
const siradaki = (): string => LISTE[siraOku().i]!;

const calarlar = new Map<string, HTMLAudioElement>();
let simdiki: string | null = null;
let istenen = "";
let biten: string | null = null;
let tekSes: HTMLAudioElement | null = null;
let rehberAcikti = false;

const rehberAcik = () => !!document.getElementById("bvrehber");

/** A page that the phone app hides notices it within this time. */
const BAK_MS = 600;
/** A phone app that ends without a word loses no more of a piece's place than this. */
const SAKLA_MS = 3000;
let saklandi = 0;
function yerSakla(): void {
  saklandi = performance.now();
  const c = simdiki && calarlar.get(simdiki);
  if (!simdiki || !c || c.paused || !c.duration) return; // before its length is known it has not been put on its place
  if (listedeMi(simdiki)) {
    const y = siraOku();
    if (LISTE[y.i] === simdiki) siraYaz({ i: y.i, t: c.currentTime });
  } else if (donerMi(simdiki)) oturumDepo.yaz(`brenvald_muzik_t_${simdiki}`, String(c.currentTime));
}

function durdur(): void {
  yerSakla();
  if (simdiki) calarlar.get(simdiki)?.pause();
}

function yeniCalar(ad: string): HTMLAudioElement {
  const c = new Audio(dosya(ad));
  c.preload = "auto";
  c.volume = SES;
  c.loop = donerMi(ad);
  c.addEventListener("error", () => calarlar.delete(ad)); // it did not come: the next touch asks for it again
  const git = (t: number) => {
    if (t > 0 && t < c.duration - 1) c.currentTime = t;
  };
  if (listedeMi(ad)) {
    c.addEventListener("loadedmetadata", () => siradaki() === ad && git(siraOku().t), { once: true });
    c.addEventListener("ended", () => {
      if (siradaki() === ad) siraYaz({ i: (siraOku().i + 1) % LISTE.length, t: 0 });
      c.currentTime = 0;
      istenen = siradaki();
      cal();
    });
  } else if (donerMi(ad))
    c.addEventListener("loadedmetadata", () => git(Number(oturumDepo.oku(`brenvald_muzik_t_${ad}`))), { once: true });
  else {
    c.addEventListener("timeupdate", () => {
      const kalan = JENERIK[ad]! - c.currentTime;
      if (kalan > 0) {
        c.volume = solma(SES, kalan);
        return;
      }
      c.pause();
      c.volume = SES;
      biten = ad;
    });
    c.addEventListener("ended", () => {
      biten = ad;
    });
  }
  return c;
}

/** The pieces are larger than all pictures together: on a slow line the next screen, which comes first, would wait for minutes. */
let hatDolu = false;
/** A line that falls silent brings no next screen. */
const HAT_DOLU_MS = 90_000;
async function hatiBekle(): Promise<void> {
  hatDolu = true;
  await Promise.race([sonrakilerGeldi(), uyu(HAT_DOLU_MS)]);
  hatDolu = false;
  yineCal();
}
/** Plays what is wanted, when it may: music on, screen visible, handbook closed, no fanfare under way. */
function cal(): void {
  if (!acikMi() || !gorunur() || rehberAcik() || tekSes) return;
  if (listedeMi(istenen)) {
    // The phone app plays the playlist itself where it can: its music goes on while the screens change.
    if (kopruVar("muzikArka")) {
      if (simdiki && !listedeMi(simdiki)) durdur();
      simdiki = istenen;
      kopru("muzikArka", true);
      return;
    }
  } else kopru("muzikArka", false);
  let c = calarlar.get(istenen);
  if (simdiki !== istenen) {
    durdur();
    if (c && istenen in JENERIK) {
      c.currentTime = 0;
      c.volume = SES; // it may have been stopped while it faded
    }
  }
  simdiki = istenen;
  if (c && listedeMi(istenen)) {
    const y = siraOku();
    if (LISTE[y.i] === istenen && Math.abs(c.currentTime - y.t) > 2 && y.t < c.duration - 1) c.currentTime = y.t;
  }
  if (!c) {
    if (hatDolu && !(istenen in JENERIK)) return;
    c = yeniCalar(istenen);
    calarlar.set(istenen, c);
  }
  c.play().catch(dokununca);
}
/** A platform may refuse music without a touch: before the first one, after a call, or each piece anew. */
function dokununca(): void {
  // a finger counts only once it is lifted
  for (const olay of ["pointerdown", "pointerup", "keydown"])
    addEventListener(olay, yineCal, { capture: true, once: true });
}
function yineCal(): void {
  const c = simdiki && calarlar.get(simdiki);
  if (!c || c.paused) cal();
}

function tekSesBitir(devam: boolean): void {
  const c = tekSes;
  tekSes = null;
  c?.pause();
  if (c && devam) cal();
}

function bvSesCal(ad: string): void {
  if (!acikMi() || !gorunur() || tekSes || rehberAcik()) return;
  durdur();
  kopru("muzikArka", false);
  const c = new Audio(dosya(ad));
  c.volume = TEK_SES;
  tekSes = c;
  const bitti = () => tekSes === c && tekSesBitir(true);
  c.addEventListener("ended", bitti);
  c.addEventListener("error", bitti);
  const sinir = TEK_SINIR[ad];
  if (sinir)
    c.addEventListener("timeupdate", () => {
      const kalan = sinir - c.currentTime;
      if (kalan <= 0) bitti();
      else c.volume = solma(TEK_SES, kalan);
    });
  c.play().catch(bitti);
}

function bvMuzikDur(): void {
  tekSesBitir(false);
  durdur();
}

function bvMuzikAyar(): [string, () => void, boolean] {
  return [
    "Müzik",
    () => {
      const ac = !acikMi();
      elde = depo.yaz(AYAR, ac ? "1" : "0") ? null : ac;
      if (ac) {
        hatDolu = false; // he wants to hear it now
        cal();
      } else {
        bvMuzikDur();
        kopru("muzikArka", false);
      }
    },
    acikMi(),
  ];
}

function bak(): void {
  const rehber = rehberAcik();
  if (rehber !== rehberAcikti) {
    rehberAcikti = rehber;
    if (rehber) {
      bvMuzikDur();
      kopru("muzikArka", false);
    } else cal();
  }
  if (performance.now() - saklandi > SAKLA_MS) yerSakla();
  const savas = window.bvSavasAn ? performance.now() - window.bvSavasAn : null;
  const secim = muzikSec((s) => !!document.querySelector(s), siradaki(), biten, savas);
  biten = secim.biten;
  if (secim.parca === istenen) return;
  istenen = secim.parca;
  cal();
}

declare global {
  interface Window {
    bvSesCal?: typeof bvSesCal;
    bvMuzikDur?: typeof bvMuzikDur;
    bvMuzikDevam?: () => void;
    bvMuzikAyar?: typeof bvMuzikAyar;
    /** Frame-clock time at which the map last drew one's own battle. */
    bvSavasAn?: number;
  }
}

export function muzikKur(): void {
  yayimla({ bvSesCal, bvMuzikDur, bvMuzikAyar, bvMuzikDevam: cal });
  istenen = siradaki();
  if (yavasHat()) void hatiBekle();
  cal();
  dokununca();
  let gorulen = true;
  const gorunmeyeBak = () => {
    if (gorunur() === gorulen) return;
    gorulen = !gorulen;
    if (gorulen)
      setTimeout(cal, BAK_MS); // the page that was shown till now falls silent first
    else bvMuzikDur();
  };
  document.addEventListener("visibilitychange", gorunmeyeBak);
  addEventListener("pagehide", yerSakla);
  setInterval(() => {
    gorunmeyeBak(); // the phone app hides pages without a word
    if (gorunur()) bak();
  }, BAK_MS);
}
