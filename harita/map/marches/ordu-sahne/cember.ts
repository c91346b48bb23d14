// The besieged castle: scorched earth, the ring of fire that closes around it, and its picture, before and behind which all
// others stand.
import { type An, artar, azalir, gurultu, halkada, ortulu, yumusak } from "./an";

const HALKA = 1.12;
const ALEV = 72;

function yanikYer({ F, k, A, B, f, s }: An): void {
  const alfa = Math.min(0.16, 0.08 * F);
  for (const r of [1.35, 1])
    f.resim({ doku: s.golge, x: k.cx, y: k.cy, z: -1e6, en: 2 * r * A, boy: 2 * r * B, ay: 0.5, renk: 0x2a1a0c, alfa });
}

/** Where other castles stand close, a red ring tells which one is besieged. */
function hedefHalkasi({ F, k, f }: An): void {
  if (!k.komsu.length) return;
  const r = 0.6 * k.kb * (1 + 0.05 * Math.sin(5 * F));
  const guc = Math.min(1, 1.5 * F) * azalir(F, 11, 12.5);
  const noktalar: number[] = [];
  for (let j = 0; j <= 48; j++) {
    const a = (j / 24) * Math.PI;
    noktalar.push(k.cx + Math.cos(a) * r, k.cy + Math.sin(a) * 0.6 * r);
  }
  f.altCizgi(noktalar, { en: 7 * k.d, renk: 0xff3a2a, alfa: 0.25 * guc });
  f.altCizgi(noktalar, { en: 2.6 * k.d, renk: 0xff5a48, alfa: 0.9 * guc });
}

function atesCizgisi(an: An, P: number): void {
  const { F, k, G, f } = an;
  const X = Math.min(0.5, 0.575 * P);
  if (X < 0.02) return;
  const n = Math.max(2, Math.ceil(144 * X));
  const guc = Math.min(1, 6 * X);
  const parcalar: number[][] = [[]];
  for (let j = 0; j <= n; j++) {
    const [x, y] = halkada(an, HALKA, G + 2 * Math.PI * X * ((2 * j) / n - 1));
    if (!ortulu(an, x, y)) parcalar.at(-1)!.push(x, y);
    else if (parcalar.at(-1)!.length) parcalar.push([]);
  }
  for (const p of parcalar) {
    if (p.length < 4) continue;
    f.altCizgi(p, { en: 12 * k.d, renk: 0xff5a14, alfa: (0.16 + 0.06 * Math.sin(6 * F)) * guc });
    f.altCizgi(p, { en: 3.4 * k.d, renk: 0xffc04a, alfa: 0.75 * guc });
  }
}

/** Flames rise first on the side from which the army came. */
function alevler(an: An, P: number): void {
  const { F, B, G, f, s } = an;
  for (let j = 0; j < ALEV; j++) {
    const pay = j / ALEV;
    const guc = yumusak(3 * (1.15 * P - 2 * Math.min(pay, 1 - pay)));
    if (guc <= 0) continue;
    const [x, y] = halkada(an, HALKA, G + 2 * Math.PI * pay);
    if (ortulu(an, x, y)) continue;
    const boy = 0.17 * B * (0.7 + 0.6 * gurultu(j)) * guc * (1 + 0.1 * Math.sin(7 * F + j));
    f.resim({ doku: s.ates[Math.floor(12 * F + 5 * j) % 16]!, x, y, z: y + 1, boy, ay: 0.92, alfa: 0.85 });
  }
}

export function cemberCiz(an: An): void {
  const { F, k, f } = an;
  yanikYer(an);
  hedefHalkasi(an);
  const P = artar(F, 1.2, 2.4) * azalir(F, 5, 6.2);
  atesCizgisi(an, P);
  alevler(an, P);
  if (!k.kale) return;
  const { res, x, y, w, h, alt } = k.kale;
  const alfa = azalir(F, 11.7, 12.5);
  f.resim({ doku: an.doku(res), x, y, z: alt - 0.2 * h, en: w, boy: h, ax: 0, ay: 0, alfa });
}
