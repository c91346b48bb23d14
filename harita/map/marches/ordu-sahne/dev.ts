// Who leads the siege: the army's leader, who roars and calls lightning, or the giants of a rally, who strike with their fists.
// And the cracks that open before the commander.
import type { Nokta } from "../../dunya/koordinat";
import { aynali, sahneAdimi, type Yuruyus, yonSec } from "../ciz/kare";
import { type An, artar, azalir, gurultu, ilkKez, yumusak } from "./an";
import { alevAt, isikCizgi, kaleAtesi, kivilcim, patlama } from "./etki";
import type { Resim } from "./firca";
import { hasar } from "./sayi";
import { kirikCizgi, kukremeCiz, simsekCiz } from "./simsek";

const SON = 5;

/** `pay`: the picture's height for one of the figure. */
type Gorunus = Pick<Resim, "doku" | "ax" | "ay" | "sola"> & { pay?: number };

/** The walk as it is seen when it leads towards dx, dy; without a time the figure stands. */
function gorunus(an: An, yuruyus: Yuruyus | null, [dx, dy]: Nokta, boy: number, t?: number): Gorunus | null {
  if (!yuruyus) return null;
  const aci = Math.atan2(dy, dx);
  const yon = t === undefined ? "yan" : yonSec(yuruyus, aci);
  const kare = sahneAdimi(yuruyus, yon, Math.floor(((t ?? 0) * 2000) / 162), boy);
  const { eksen, zemin } = yuruyus;
  return kare ? { doku: an.doku(kare), ax: eksen, ay: zemin, sola: aynali(yon, aci), pay: 1 / zemin } : null;
}

interface Durus {
  /** Above the ground. */
  kalk?: number;
  /** Stands in front of this depth at least. */
  onde?: number;
  alfa?: number;
}
function figur(
  { f, s }: An,
  g: Gorunus | null,
  [x, y]: Nokta,
  boy: number,
  { kalk = 0, onde = y, alfa = 1 }: Durus = {},
): void {
  if (!g || alfa <= 0) return;
  const z = Math.max(y, onde);
  f.resim({ doku: s.yuvarlak, x, y, z: z - 0.01, en: 0.8 * boy, boy: 0.22 * boy, ay: 0.5, renk: 0, alfa: 0.32 * alfa });
  f.resim({ ...g, x, y: y - kalk, z, boy: boy * (g.pay ?? 1), alfa });
}

// The leader who is no giant

function simsekler(an: An, bas: Nokta): void {
  const { F, k, R, L } = an;
  const vurus = Math.floor((F - 2.4) / 1.2);
  const a = (F - 2.4 - 1.2 * vurus) / 0.35;
  if (vurus < 0 || F >= SON || a >= 1) return;
  const x = k.cx + (gurultu(5.1 * vurus + 2) - 0.5) * 0.4 * k.kb;
  const y = (R + L) / 2 + (gurultu(3.3 * vurus + 1) - 0.5) * 0.15 * k.kb;
  simsekCiz(an, bas, [x, y], a, vurus);
  if (!ilkKez(an, `simsek${vurus}`)) return;
  patlama(an, x, y, 0.3 * k.kb, true);
  kivilcim(an, x, y, 0.35 * k.kb);
  hasar(an, k.sv * (1400 + 400 * gurultu(F)));
}

function kukreme(an: An, [x, y]: Nokta): void {
  const { F, k, N } = an;
  if (F < 3.2 || F >= SON) return;
  if (ilkKez(an, "kukreme")) window.bvEfekt?.("kukreme");
  const uzak = Math.hypot(k.cx - x, k.cy - y) || 1;
  if (F < 4.4) kukremeCiz(an, [x, y - 0.5 * N], Math.max(1, uzak - 0.5 * k.kb), F - 3.2);
  if (F < 3.7 || !ilkKez(an, "kukremeVurus")) return;
  const pay = (0.5 * k.kb) / uzak;
  const [px, py] = [k.cx + (x - k.cx) * pay, k.cy + (y - k.cy) * pay];
  patlama(an, px, py - 0.2 * N, 0.95 * k.kb, true);
  kivilcim(an, px, py - 0.3 * N, 0.8 * k.kb);
  hasar(an, k.sv * (2400 + 600 * gurultu(F)), { kritik: true });
}

function lider(an: An): void {
  const { F, k, N, Q, T, V, sol } = an;
  if (!k.lider) return;
  const yana = 2.8875 * N * artar(F, 0, 2.2) * azalir(F, 5, 7.5);
  const [x, y] = F < SON ? Q : T;
  const yer: Nokta = [x - sol[0] * yana, y - sol[1] * yana];
  const yurur = F < 2.2 || F >= SON;
  const bak: Nokta = F >= SON ? V : yurur ? [-sol[0], -sol[1]] : [k.cx - yer[0], k.cy - yer[1]];
  const kabarma = 1 + 0.18 * Math.sin(Math.PI * Math.min(1, Math.max(0, (F - 3.2) / 0.9)));
  const kalk = F >= SON ? Math.abs(Math.sin(6 * F)) * 0.05 * N : 0;
  figur(an, gorunus(an, k.lider, bak, 1.25 * N, yurur ? F : undefined), yer, 1.25 * N * kabarma, { kalk });
  simsekler(an, [yer[0], yer[1] - 0.94 * N]);
  kukreme(an, yer);
}

// The giants of a rally

interface Dev {
  /** 0 for the one who leads. */
  m: number;
  yer: Nokta;
  boy: number;
}

interface Yumruk {
  patlama: number;
  kivilcim: number;
  ates: number;
  enCok: number;
  alev: number;
  /** Of the thrown flames: their size, and the reach of their ways aside, up, and of where they land. */
  kat: number;
  sac: readonly [yana: number, yukari: number, yer: number];
  hasar: readonly [number, number];
  buyuk?: true;
}
const ILK: Yumruk = {
  ...{ patlama: 0.5, kivilcim: 0.45, ates: 0.2, enCok: 10, alev: 8, kat: 1 },
  sac: [0.38, 0.35, 0.25],
  hasar: [3800, 1200],
};
const IKINCI: Yumruk = {
  ...{ ...ILK, patlama: 0.75, kivilcim: 0.7, ates: 0.3, alev: 12, kat: 1.3 },
  hasar: [16_000, 4000],
  buyuk: true,
};
const OTEKI: Yumruk = {
  ...{ patlama: 0.3, kivilcim: 0.26, ates: 0.18, enCok: 14, alev: 6, kat: 0.88 },
  sac: [0.3, 0.3, 0.2],
  hasar: [3200, 1400],
};

function yumruk(an: An, { m, yer: [x, y], boy }: Dev, buyumus: number, v: Yumruk): void {
  const { F, k, N } = an;
  const I = k.kb;
  const h: Nokta = [x + 0.25 * (k.cx - x), y - 0.16 * buyumus];
  if (!m) window.bvEfekt?.("yumruk");
  patlama(an, ...h, v.patlama * I, true);
  kivilcim(an, ...h, v.kivilcim * I);
  kaleAtesi(an, h[0] + 0.08 * I, h[1] + 0.2 * boy, v.ates * I, v.enCok);
  for (let i = 0; i < v.alev; i++) {
    const u = (j: number) => gurultu(F + 3.7 * m + 1.9 * i + 11 * j);
    const hiz: Nokta = [(i % 2 ? 1 : -1) * I * (0.12 + v.sac[0] * u(0)), -I * (v.sac[1] + 0.45 * u(1))];
    alevAt(an, h, hiz, N * (0.18 + 0.3 * u(2)) * v.kat, y + (u(3) - 0.3) * v.sac[2] * I);
  }
  hasar(an, k.sv * (v.hasar[0] + v.hasar[1] * gurultu(F + m)), { kritik: true, buyuk: v.buyuk });
}

function devler(an: An): void {
  const { F, k, N, Q, R, T, V } = an;
  if (!k.lider) return;
  const I = k.kb;
  const adet = 1 + Math.min(9, Math.max(0, k.bvN - 1));
  const boy = 1.25 * N * k.komOran * 1.5;
  const bas = k.bvBas ?? { x: Q[0], y: Q[1], bh: boy };
  const sagda = bas.x >= k.cx;
  const acilma = adet > 6 ? 0.8 : adet > 1 ? 0.62 : 0.4;
  const yerAl = (m: number): Nokta => {
    const u = 0.3 + (Math.PI - 0.6) * (adet > 1 ? m / (adet - 1) : 0);
    const c = sagda ? Math.cos(u) : -Math.cos(u);
    return [k.cx + c * (I * acilma + 0.3 * boy * Math.abs(c)), R + Math.sin(u) * I * (adet > 1 ? 0.22 : 0.13)];
  };
  const onde = k.kale ? k.kale.alt - 0.2 * k.kale.h + 2 : 0;
  const ilk = yerAl(0);
  const yum = an.s.brenvaldYum;
  for (let m = 0; m < adet; m++) {
    const yer = yerAl(m);
    if (F < 1.5) {
      const u = m ? yumusak(F / 1.5) : F / 1.5;
      const b: Nokta = [bas.x + 0.35 * (yer[0] - ilk[0]), bas.y + 0.35 * (yer[1] - ilk[1])];
      const yol: Nokta = [yer[0] - b[0], yer[1] - b[1]];
      const buyuyen = bas.bh + (boy - bas.bh) * yumusak(F / 1.5);
      figur(an, gorunus(an, k.lider, yol, boy, F), [b[0] + yol[0] * u, b[1] + yol[1] * u], buyuyen, { onde });
      continue;
    }
    const bak: Nokta = [k.cx - yer[0], 0];
    if (!yum && (m || F < SON)) figur(an, gorunus(an, k.lider, bak, boy), yer, boy, { onde });
    else if (yum && F < SON) {
      const p = Math.min(39, Math.max(1, 1 + Math.floor(((F - 1.5 - 0.3 * m) * 80) / 7)));
      const buyumus = boy * (1 + (Math.max(1, (1.2 * I) / boy) - 1) * artar(F, 1.5, 2) * azalir(F, 4.6, 5));
      figur(an, { doku: yum[p]!, sola: bak[0] < 0 }, yer, buyumus, { onde });
      const dev = { m, yer, boy };
      if (p >= 11 && ilkKez(an, `yumruk${m}`)) yumruk(an, dev, buyumus, m ? OTEKI : ILK);
      if (p >= 26 && ilkKez(an, `yumruk${m}-2`)) yumruk(an, dev, buyumus, m ? OTEKI : IKINCI);
    } else if (F < 5.8) {
      figur(an, gorunus(an, k.lider, V, boy, SON), yer, boy, { onde, alfa: azalir(F, 5, 5.8) });
      if (ilkKez(an, `veda${m}`)) {
        kivilcim(an, yer[0], yer[1] - 0.5 * boy, (m ? 1.4 : 1.6) * boy);
        if (!m) kivilcim(an, yer[0], yer[1] - 0.2 * boy, 1.1 * boy);
      }
      if (!m && F >= 5.48 && ilkKez(an, "veda")) kivilcim(an, yer[0], yer[1] - 0.5 * N, 1.6 * N);
    }
  }
  if (F < 5.8) return;
  // The companion leads the army home.
  const u = yumusak((F - 5.8) / 4.5);
  const yol: Nokta = [T[0] - ilk[0], T[1] - ilk[1]];
  const yurur = F < 10.3 && Math.hypot(...yol) > 0.5 * N;
  const dost = gorunus(an, k.dost, yurur ? yol : V, 1.25 * N, F);
  figur(an, dost, [ilk[0] + yol[0] * u, ilk[1] + yol[1] * u], 1.25 * N, { alfa: artar(F, 5.8, 6.3) });
}

/** Leader or giants, with what they do. */
export function onderCiz(an: An): void {
  if (an.k.brenvald) devler(an);
  else lider(an);
}

// The cracks

function yarikAc(an: An): void {
  const { F, k, N, R, L, kom, hal } = an;
  const aci = Math.atan2(kom.y - k.cy, kom.x - k.cx);
  const uzak = Math.hypot(kom.x - k.cx, kom.y - k.cy) || 1;
  const pay = Math.min(0.35, (1.1 * N) / uzak);
  const bas: Nokta = [kom.x + (k.cx - kom.x) * pay, kom.y + (k.cy - kom.y) * pay];
  hal.etki.yarik = [0, 1, 2, 3, 4].map((c) => {
    const u = aci + 0.3 * (c - 2);
    const son: Nokta = [k.cx + Math.cos(u) * 0.3 * k.kb, (R + L) / 2 + Math.sin(u) * 0.16 * k.kb];
    return { yer: kirikCizgi(bas, son, 1.3 * N, 17 * c), t0: 4 + 0.07 * Math.abs(c - 2), b: 1 };
  });
  kivilcim(an, bas[0], bas[1] - 0.2 * N, 1.2 * N);
  if (F < SON) window.bvEfekt?.("yarik");
}

/** The part of a line that has opened, from 0 to 1. */
function acilan(yer: readonly Nokta[], pay: number): Nokta[] {
  const son = Math.min(1, pay) * (yer.length - 1);
  const tam = Math.floor(son);
  const [a, b] = [yer[tam]!, yer[tam + 1]];
  if (!b) return [...yer];
  return [...yer.slice(0, tam + 1), [a[0] + (b[0] - a[0]) * (son - tam), a[1] + (b[1] - a[1]) * (son - tam)]];
}

/** Behind all who stand. */
const YERDE = -1e6;
export function yarikCiz(an: An): void {
  const { F, k, N, R, f, hal } = an;
  if (F < 4 || F >= 7.4) return;
  if (ilkKez(an, "yarik")) yarikAc(an);
  const karanlik = azalir(F, 5, 6.5);
  const isik = karanlik * (1 - 0.6 * artar(F, 6.2, 7.4));
  const { yarik } = hal.etki;
  for (const { yer, t0 } of yarik) {
    if (F <= t0) continue;
    const cizgi = acilan(yer, (F - t0) / 0.6);
    f.altCizgi(cizgi.flat(), { en: 11.25 * k.d, renk: 0x1a0a04, alfa: 0.85 * karanlik });
    isikCizgi(an, cizgi, { en: 18 * k.d, z: YERDE, renk: 0xff5a14, alfa: 0.4 * isik });
    isikCizgi(an, cizgi, { en: 7 * k.d, z: YERDE, renk: 0xffb04a, alfa: 0.7 * isik });
  }
  if (F < 4.6 || !ilkKez(an, "yarikPatla")) return;
  for (const { yer } of yarik) patlama(an, yer[10]![0], yer[10]![1] - 0.1 * N, 0.4 * k.kb, true);
  kivilcim(an, k.cx, R - 0.2 * k.kb, 0.9 * k.kb);
  const [taban, oynak] = k.brenvald ? [2600, 600] : [5200, 1200];
  hasar(an, k.sv * (taban + oynak * gurultu(F)) * 2.5, { kritik: true, buyuk: !k.brenvald });
}
