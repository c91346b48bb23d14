// The troopers of a siege: rams that charge the walls, archers, and a swarm that breathes fire.
import type { Nokta } from "../../dunya/koordinat";
import { type An, type Asker, artar, azalir, gurultu, ilkKez, ortulu, type Rol, yumusak } from "./an";
import { kaleAtesi, kivilcim, nefes, okAt, patlama } from "./etki";
import type { Doku } from "./firca";
import { type Adim, kolonaGir, kolonYerleri, suruTam, yerAl } from "./plan";
import { hasar } from "./sayi";
import { atisKaresi, type Bakis, bakis, sancak } from "./yon";

const BOY: Record<Rol, number> = { gergedan: 1, okcu: 0.9, ari: 0.62 };
const SON = 5;

interface Poz {
  /** From the side, and as he is seen from elsewhere. */
  doku?: Doku;
  bakis?: Bakis;
  /** Above the ground, and how far he leans. */
  kalk: number;
  egim?: number;
}

/** True once for each turn of a trooper's blows. */
function yeniVurus(a: Asker, no: number): boolean {
  if (no <= a.vurus) return false;
  a.vurus = no;
  return true;
}

function gergedan(an: An, a: Asker, p: Adim): Poz {
  const { F, k, A, B, N, R } = an;
  const { gergedan } = an.s;
  const kalk = p.yurur ? Math.abs(Math.sin(10 * F)) * 0.05 * N : 0;
  if (p.yurur || F >= a.donKalkis) {
    const adim = Math.floor(12 * F + 5 * a.id) % 12;
    return { doku: gergedan[adim], bakis: bakis(an, "gergedan", p, adim >> 1), kalk };
  }
  const c = Math.max(0, 8 * (F - a.varT) - 10 * a.faz);
  const l = c % 24;
  const itis = (l < 12 ? yumusak(l / 12) : l < 15 ? 1 : 1 - yumusak((l - 15) / 9)) * azalir(F, 5, 5.5);
  const [dx, dy] = [p.x - k.cx, p.y - k.cy];
  const ro = Math.hypot(dx / A, dy / B);
  const w = Math.min(0.95, (0.5 * k.kb + 0.45 * N) / A / ro);
  p.x += dx * (w - 1) * itis;
  p.y += dy * (w - 1) * itis;
  const saga = p.dx >= 0;
  const egim = Math.asin((k.cy - p.y) / (Math.hypot(k.cx - p.x, k.cy - p.y) || 1));
  const kare = Math.floor(l);
  if (F < SON && (kare === 12 || kare === 13) && yeniVurus(a, Math.floor(c / 24))) {
    patlama(an, p.x + (saga ? 0.55 : -0.55) * N, p.y - 0.38 * N, 1.1 * N);
    const x = k.cx + (gurultu(31 * F) - 0.5) * 0.5 * k.kb;
    kaleAtesi(an, x, R - k.kb * (0.08 + 0.3 * gurultu(7 * F)), k.kb * (0.22 + 0.12 * gurultu(13 * F)), 6);
    hasar(an, k.sv * (220 + 380 * gurultu(17 * F + a.id)), { kritik: gurultu(23 * F + a.id) > 0.7 });
  }
  return { doku: gergedan[kare], kalk, egim: Math.max(-0.45, Math.min(0.45, saga ? egim : -egim)) };
}

function okcu(an: An, a: Asker, p: Adim): Poz {
  const { F, k, N, L } = an;
  const { okcu } = an.s;
  if (p.yurur || F >= SON) {
    const kalk = p.yurur ? Math.abs(Math.sin(10 * F)) * 0.05 * N : 0;
    return { doku: okcu[0], bakis: bakis(an, "okcu", p, 0), kalk };
  }
  const c = 12 * F + 24 * a.faz;
  const kare = Math.floor(c % 24);
  if (kare === 12 && yeniVurus(a, Math.floor(c / 24))) {
    const bas: Nokta = [p.x + (p.dx >= 0 ? 0.4 : -0.4) * N, p.y - 0.72 * N];
    const x = k.cx + (gurultu(a.i + F) - 0.5) * 0.55 * k.kb;
    okAt(an, bas, [x, L + gurultu(3 * a.i + F) * 0.35 * k.kb], 0.55 + 0.2 * gurultu(a.i));
  }
  // The first rank kneels.
  return { doku: okcu[kare], bakis: bakis(an, a.sira ? "okcu" : "cokuk", p, atisKaresi(kare)), kalk: 0 };
}

function ari(an: An, a: Asker, p: Adim): Poz {
  const { F, k, N, R } = an;
  const kalk = N * (0.5 + 0.08 * Math.sin(2.2 * F + 6 * a.faz) + 0.06 * Math.abs(Math.sin(6 * F + 6 * a.faz)));
  a.agiz = [p.x + (p.dx >= 0 ? 0.34 : -0.34) * N, p.y - kalk - 0.36 * N];
  const q = (F + 1.7 * a.faz) / 1.7;
  if (!p.yurur && F < SON && q % 1 < 0.05 && yeniVurus(a, Math.floor(q))) {
    const x = k.cx + (gurultu(7 * a.i + q) - 0.5) * 0.5 * k.kb;
    nefes(an, a, [x, R - k.kb * (0.1 + 0.3 * gurultu(a.i + 5 * q))], 0.13 * N);
  }
  const kanat = Math.floor(22 * F + 5 * a.id) % 24;
  return { doku: an.s.ari?.[kanat], bakis: bakis(an, "ari", p, kanat >> 2), kalk };
}
const POZ: Record<Rol, typeof ari> = { gergedan, okcu, ari };

/** Nine archers stand together round one of them, who carries their colours. */
const sancakci = ({ rol, sira, i }: Asker): boolean => rol === "okcu" && sira === 2 && i % 3 === 1;

/** The ground that they have trampled: it shows who belongs together. */
function ezikYer({ F, N, k, f, s }: An, { varT }: Asker, { x, y }: Adim): void {
  const alfa = 0.3 * artar(F, varT, varT + 0.5) * azalir(F, SON, SON + 0.4);
  const [ic, boy] = [0.08, 2.3 * N]; // their middle lies nearer to the castle than the one at the back
  const yer = { x: x + (k.cx - x) * ic, y: y + (k.cy - y) * ic, z: -1e5 };
  if (alfa > 0) f.resim({ doku: s.golge, ...yer, en: 1.7 * boy, boy, ay: 0.5, renk: 0x6b4a1e, alfa });
}

export function birlikCiz(an: An): void {
  const { F, N, f, hal } = an;
  const tam = suruTam(hal.birim);
  const kolon = F > 11 && {
    okcu: kolonYerleri(an, "okcu"),
    gergedan: kolonYerleri(an, "gergedan"),
    ari: kolonYerleri(an, "ari"),
  };
  for (const a of hal.birim) {
    const p = yerAl(an, a, tam);
    if (!p) continue;
    const alfa = kolon ? kolonaGir(an, p, a.kol, kolon[a.rol]) : 1;
    const { doku, bakis: gorunus, kalk, egim } = POZ[a.rol](an, a, p);
    if (!doku || alfa <= 0 || ortulu(an, p.x, p.y)) continue;
    const boy = N * BOY[a.rol];
    const golge = alfa * (a.rol === "ari" ? 0.18 : 0.32);
    f.resim({
      doku: an.s.golge,
      x: p.x,
      y: p.y,
      z: p.y - 0.01,
      en: boy,
      boy: 0.275 * boy,
      ay: 0.5,
      renk: 0,
      alfa: golge,
    });
    const yer = { x: p.x, y: p.y - kalk, z: p.y };
    const bayrak = sancakci(a) && sancak(an, a.faz);
    if (bayrak) {
      f.resim({ ...bayrak, ...yer, z: p.y - 0.005, boy: 1.25 * boy * bayrak.pay, alfa: alfa * azalir(F, 11, 12) });
      ezikYer(an, a, p);
    }
    if (gorunus) f.resim({ ...gorunus, ...yer, boy: boy * gorunus.pay, alfa });
    else f.resim({ doku, ...yer, boy, sola: p.dx < 0, aci: egim, alfa });
  }
  if (kolon && F >= 12.2 && ilkKez(an, "kolon"))
    for (const [x, y] of Object.values(kolon).flat()) kivilcim(an, x, y - 0.4 * N, 1.4 * N);
}
