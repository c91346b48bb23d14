// What flies, burns and bursts in a siege for a moment.
import type { Nokta } from "../../dunya/koordinat";
import { type An, type Atis, azalir, type Etki, type Etkiler, gurultu, type Nefes, type Ucan } from "./an";
import { OK_BOY, OK_UC, okBoya } from "./boya";
import { hasar, sayiCiz } from "./sayi";

export const etkiKur = (): Etkiler => ({
  ...{ kivilcim: [], patlama: [], kaleAtesi: [], alev: [], ok: [], nefes: [], yarik: [], sayi: [], ust: 0 },
  ustT: Number.NEGATIVE_INFINITY,
});

/** In front of all figures, which stand by their ground line. */
const Z = { ates: 200_000, patlama: 300_000, alev: 350_000, ok: 360_000, nefes: 400_000 };
const SUR = { kivilcim: 0.5, patlama: 0.7, alev: 1.6, nefes: 0.9 };
const EN_COK_PATLAMA = 15;
const RENK = { kor: 0xc8321a, turuncu: 0xff8a1e, sari: 0xffd84a, ak: 0xfff2c8, kurum: 0x6a1a06 };

/** A spark of size `b`. */
export function kivilcim({ F, hal }: An, x: number, y: number, b: number): void {
  hal.etki.kivilcim.push({ yer: [[x, y]], t0: F, b });
}
/** A burst of fire; only one that comes `hep` is made when many burn already. */
export function patlama(an: An, x: number, y: number, b: number, hep = false): void {
  const liste = an.hal.etki.patlama;
  if (!hep && liste.length >= EN_COK_PATLAMA) return;
  liste.push({ yer: [[x, y]], t0: an.F, b });
  kivilcim(an, x, y, 0.6 * b);
}
/** A fire on the castle that lasts; false when `enCok` burn already. */
export function kaleAtesi({ F, hal }: An, x: number, y: number, b: number, enCok: number): boolean {
  const liste = hal.etki.kaleAtesi;
  if (liste.length >= enCok) return false;
  liste.push({ yer: [[x, y]], t0: F, b });
  return true;
}
/** A lump of fire that flies up and lies on the ground line `yer` until it is out. */
export function alevAt({ F, hal }: An, bas: Nokta, hiz: Nokta, b: number, yer: number): void {
  hal.etki.alev.push({ yer: [bas, [bas[0], yer]], hiz, t0: F, b });
}
export function okAt({ F, hal }: An, bas: Nokta, son: Nokta, sur: number): void {
  hal.etki.ok.push({ yer: [bas, son], t0: F, b: 1, sur });
}
/** Fire out of a mouth that moves. */
export function nefes({ F, hal }: An, ari: { agiz?: Nokta }, son: Nokta, en: number): void {
  hal.etki.nefes.push({ ari, yer: [son], t0: F, b: en });
}

/** The camera moved: what lives stays glued to the castle. */
export function etkiTasi(
  { kivilcim, patlama, kaleAtesi, alev, ok, nefes, yarik }: Etkiler,
  [x0, y0, b0]: readonly [number, number, number],
  [x1, y1, b1]: readonly [number, number, number],
): void {
  const oran = b1 / b0;
  const tasi = ([x, y]: Nokta): Nokta => [x1 + (x - x0) * oran, y1 + (y - y0) * oran];
  for (const e of [kivilcim, patlama, kaleAtesi, alev, ok, nefes, yarik].flat()) {
    e.yer = e.yer.map(tasi);
    e.b *= oran;
  }
  for (const a of alev) a.hiz = [a.hiz[0] * oran, a.hiz[1] * oran];
}

type Leke = (an: An, x: number, y: number, r: number, z: number, renk: number, alfa: number) => void;
/** A soft light of radius `r`. */
export const isik: Leke = ({ f, s }, x, y, r, z, renk, alfa) =>
  f.resim({ doku: s.isik, x, y, z, boy: 2 * r, ay: 0.5, renk, alfa });
/** A glowing line, soft at its edges; seen about half as wide as `en` says. */
export function isikCizgi(
  { f, s }: An,
  noktalar: readonly Nokta[],
  o: { en: number; z: number; renk: number; alfa: number },
): void {
  for (let i = 1; i < noktalar.length; i++) {
    const [[x0, y0], [x1, y1]] = [noktalar[i - 1]!, noktalar[i]!];
    f.resim({
      ...{ doku: s.isik, x: (x0 + x1) / 2, y: (y0 + y1) / 2, ay: 0.5, aci: Math.atan2(y1 - y0, x1 - x0) },
      ...{ en: 2 * Math.hypot(x1 - x0, y1 - y0) + 0.5 * o.en, boy: o.en, z: o.z, renk: o.renk, alfa: o.alfa },
    });
  }
}
/** Covers what lies below: fire keeps its colour over bright walls and green land only where something darker lies under it. */
const leke: Leke = ({ f, s }, x, y, r, z, renk, alfa) =>
  f.resim({ doku: s.golge, x, y, z, boy: 2 * r, ay: 0.5, renk, alfa });

function kivilcimCiz(an: An, { yer, t0, b }: Etki): void {
  const [[x, y]] = yer as [Nokta];
  const a = (an.F - t0) / SUR.kivilcim;
  const boy = b * (0.4 + 1.4 * a);
  const alfa = 1 - a;
  isik(an, x, y, 0.36 * boy, Z.patlama, RENK.ak, alfa);
  for (let k = 0; k < 9; k++) {
    const aci = (2 * Math.PI * k) / 9 + gurultu(k + t0);
    const [dx, dy] = [Math.cos(aci), 0.7 * Math.sin(aci)];
    const uc = 0.45 + 0.35 * gurultu(3 * k + t0);
    const orta = (boy * (0.2 + uc)) / 2;
    an.f.resim({
      ...{ doku: an.s.isik, x: x + dx * orta, y: y + dy * orta, z: Z.patlama, ay: 0.5 },
      en: boy * (uc - 0.2) * Math.hypot(dx, dy) * 1.5,
      boy: Math.max(2 * an.k.d, 0.09 * boy),
      aci: Math.atan2(dy, dx),
      ...{ renk: RENK.turuncu, alfa },
    });
  }
}

function patlamaCiz(an: An, { yer, t0, b }: Etki): void {
  const [[x, y]] = yer as [Nokta];
  const a = (an.F - t0) / SUR.patlama;
  const boy = b * (0.6 + 0.7 * a);
  const alfa = 1 - a * a;
  const doku = an.s.ates[Math.floor(16 * a) % 16]!;
  leke(an, x, y - 0.2 * boy, 0.3 * boy, Z.patlama, RENK.kurum, 0.5 * alfa);
  an.f.resim({ doku, x, y, z: Z.patlama, boy, ay: 0.8, alfa });
}

function kaleAtesiCiz(an: An, { yer, t0, b }: Etki): void {
  const { F, f, s } = an;
  const [[x, y]] = yer as [Nokta];
  const doku = s.ates[Math.floor(12 * F + 31 * t0) % 16]!;
  const boy = b * Math.min(1, 1.5 * (F - t0) + 0.3);
  const alfa = 0.9 * azalir(F, 11.7, 12.5);
  leke(an, x, y - 0.35 * boy, 0.3 * boy, Z.ates + y, RENK.kurum, 0.6 * alfa);
  f.resim({ doku, x, y, z: Z.ates + y, boy, ay: 0.92, alfa });
}

/** Seconds until what was thrown comes down to its ground line. */
function dusus(y0: number, vy: number, g: number, yer: number): number {
  const kok = vy * vy + 4 * g * (yer - y0);
  return kok <= 0 ? 0 : (Math.sqrt(kok) - vy) / (2 * g);
}
function alevCiz(an: An, { yer, hiz, t0, b }: Ucan): void {
  const [[x, y], [, taban]] = yer as [Nokta, Nokta];
  const t = an.F - t0;
  const g = 2.2 * an.k.kb;
  const indi = dusus(y, hiz[1], g, taban);
  const u = Math.min(t, indi);
  const alfa = azalir(t, 0.9, 1.6) * (1 - Math.min(1, 1.5 * Math.max(0, t - indi)));
  if (alfa <= 0) return;
  const [px, py] = [x + hiz[0] * u, y + hiz[1] * u + g * u * u];
  const r = b * (1 - 0.25 * t) * (0.9 + 0.2 * gurultu(Math.floor(30 * t) + b));
  isik(an, px, py, 1.7 * r, Z.alev, RENK.kor, alfa);
  isik(an, px, py, r, Z.alev, RENK.turuncu, alfa);
  isik(an, px, py, 0.45 * r, Z.alev, RENK.sari, alfa);
}

function okCiz(an: An, { yer, t0, sur }: Atis): void {
  const { F, f, k, hal } = an;
  const [[x0, y0], [x1, y1]] = yer as [Nokta, Nokta];
  const p = (F - t0) / sur;
  const [dx, dy] = [x1 - x0, y1 - y0];
  const kavis = 4 * 0.35 * Math.hypot(dx, dy);
  const [x, y] = [x0 + dx * p, y0 + dy * p - kavis * p * (1 - p)];
  const aci = Math.atan2(dy - kavis * (1 - 2 * p), dx);
  hal.etki.okResmi ??= an.doku(okBoya(k.d));
  f.resim({ doku: hal.etki.okResmi, x, y, z: Z.ok, boy: 6 * k.d, en: OK_BOY * k.d, ax: OK_UC, ay: 0.5, aci });
  const titrek = Math.floor(30 * F);
  for (let i = 4; i >= 0; i--) {
    const geri = 2.6 * i * k.d;
    const r = (3.4 - 0.5 * i) * k.d * (1 + 0.6 * gurultu(titrek + 5 * i + t0));
    isik(an, x - Math.cos(aci) * geri, y - Math.sin(aci) * geri, r, Z.ok, i > 1 ? RENK.kor : RENK.turuncu, 0.9);
  }
  isik(an, x, y, 2.4 * k.d, Z.ok, RENK.ak, 1);
}

const TOP = 44;
function nefesCiz(an: An, n: Nefes): void {
  const { F, k } = an;
  const [[x1, y1]] = n.yer as [Nokta];
  const p = (F - n.t0) / SUR.nefes;
  if (p >= 0.3 && !n.vurdu) {
    n.vurdu = true;
    patlama(an, x1, y1, 6 * n.b);
    if (gurultu(x1 + n.t0) > 0.35) hasar(an, k.sv * (80 + 160 * gurultu(y1 + n.t0)), { kat: 0.8 });
  }
  if (!n.ari.agiz) return;
  const [x0, y0] = n.ari.agiz;
  const bas = Math.min(1, p / 0.3);
  const kuyruk = Math.max(0, (p - 0.7) / 0.3);
  // The shorter the flame, the closer its discs lie.
  const sik = 0.2 + 0.8 * (bas - kuyruk);
  const [dx, dy] = [x1 - x0, y1 - y0];
  const uzun = Math.hypot(dx, dy) || 1;
  const titrek = Math.floor(30 * F) + n.t0;
  for (let j = TOP - 1; j >= 0; j--) {
    const u = kuyruk + ((bas - kuyruk) * j) / (TOP - 1);
    const yana = ((gurultu(13.7 * j + titrek) - 0.5) * n.b * 0.45 * u) / uzun;
    const r = 1.2 * Math.max(1.5 * k.d, n.b * (0.08 + 0.95 * u * u)) * (0.7 + 0.6 * gurultu(5.3 * j + titrek));
    const renk = u < 0.25 ? RENK.sari : RENK.turuncu;
    leke(an, x0 + dx * u - dy * yana, y0 + dy * u + dx * yana, r, Z.nefes, renk, (0.5 - 0.25 * u) * sik);
  }
  if (p < 0.75) isik(an, x0, y0, 3 * k.d, Z.nefes, RENK.ak, 0.8);
}

/** Paints everything that lives at this moment, and forgets what is over. */
export function etkiCiz(an: An): void {
  const { F, hal } = an;
  const e = hal.etki;
  for (const k of e.kaleAtesi) kaleAtesiCiz(an, k);
  e.alev = e.alev.filter((a) => F - a.t0 < SUR.alev);
  e.ok = e.ok.filter((o) => F - o.t0 < o.sur);
  e.nefes = e.nefes.filter((n) => F - n.t0 < SUR.nefes);
  for (const a of e.alev) alevCiz(an, a);
  for (const o of e.ok) okCiz(an, o);
  for (const n of e.nefes) nefesCiz(an, n);
  // Those came from the breaths just now, too.
  e.patlama = e.patlama.filter((p) => F - p.t0 < SUR.patlama);
  e.kivilcim = e.kivilcim.filter((k) => F - k.t0 < SUR.kivilcim);
  for (const p of e.patlama) patlamaCiz(an, p);
  for (const k of e.kivilcim) kivilcimCiz(an, k);
  sayiCiz(an);
}
