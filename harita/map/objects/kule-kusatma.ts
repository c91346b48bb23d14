// A tower under siege: animals and banners around it, arrows on their way, fires on its walls. All of it follows from the
// clock alone.
import type { HaritaKulesi } from "../../core/sozlesme";
import { arasi, tr } from "../../core/yardimci";
import type { Nokta } from "../dunya/koordinat";
import type { Sahne } from "../engine/ressam";
import { hasarYaz, okCiz, patlamaCiz, srnd } from "../marches/ciz/efekt";
import { birimCiz } from "../marches/ciz/figur";
import { sancakCiz } from "../marches/ciz/sancak";
import { efektCiz } from "../yerler/efekt";

const HAYVANLAR = ["gergedan", "at", "koc"] as const;
const SANCAK = 3;
/** Height of a figure in units of its formation. */
const BIRIM = 32;
const PATLAMA_SN = 1.1;
/** Where its walls burn, in shares of its height. */
const KULE_ATESI = [
  [0.2, 0.2],
  [-0.2, 0.06],
] as const;

/** A point around the tower, on the ground. */
const halka = ({ gorus }: Sahne, x: number, y: number, aci: number, r: number): Nokta => [
  x + r * Math.cos(aci),
  y + r * Math.sin(aci) * gorus.mod.egik,
];

/** Those who stand behind the tower, or before it. `boy` is its height on the screen, (x, y) its foot. */
export function kusatanlarCiz(s: Sahne, x: number, y: number, boy: number, k: HaritaKulesi, arkada: boolean): void {
  const n = arasi(Math.round(5 + 2 * Math.log2(Math.max(1, k.isgal / 400))), 6, 16);
  const figurler = Array.from({ length: n }, (_, no) => {
    const r = 0.78 * boy * (1 - 0.14 * Math.max(0, Math.sin(s.simdi / 260 + 1.9 * no)));
    const [fx, fy] = halka(s, x, y, (2 * Math.PI * no) / n + 0.3, r);
    return { tur: HAYVANLAR[no % 3]!, x: fx, y: fy, no, boy: BIRIM, aci: Math.atan2(y - fy, x - fx), renk: "#ff5a3a" };
  });
  for (const f of figurler.filter((f) => f.y < y === arkada).sort((a, b) => a.y - b.y))
    birimCiz(s, f, (0.3 * boy) / BIRIM, s.simdi + 220 * f.no);
}

/** What flies and burns around it. */
export function kuleKusatmaCiz(s: Sahne, x: number, y: number, boy: number, k: HaritaKulesi): void {
  const { g, d, simdi } = s;
  const u = simdi / 1000;
  const R = 0.78 * boy;
  const kimler = k.kus?.length ? k.kus.slice(0, SANCAK) : [""];
  for (const [m, yazi] of kimler.entries()) {
    const sira = kimler.length > 1 ? m - (kimler.length - 1) / 2 : 0.8; // a single one stands beside the walls
    const [sx, sy] = halka(s, x, y, -Math.PI * (0.5 + 0.42 * sira), 1.12 * R);
    sancakCiz(g, sx, sy, 0.55 * boy, { renk: "#c8322a", t: u + m, icerik: { yazi }, d });
  }

  for (let a = 0; a < 10; a++) {
    const q = u / 0.9 + srnd(7 * a + k.sv);
    const c = Math.floor(q);
    const hedef: Nokta = [x + (srnd(a + c) - 0.5) * 0.35 * boy, y - 0.45 * boy + (srnd(3 * a + c) - 0.5) * 0.4 * boy];
    okCiz(g, halka(s, x, y, 2 * Math.PI * srnd(13 * a + c), R), hedef, q - c, {
      kavis: 0.45 * boy,
      renk: "#6b4a2a",
      d,
    });
  }
  for (const [i, [dx, dy]] of KULE_ATESI.entries())
    efektCiz(g, "yangin", [x + dx * boy, y - dy * boy, 0.7 * boy], simdi + 500 * i, 1);

  const q = u / PATLAMA_SN;
  const f = q % 1;
  const t = 90_000 + Math.floor(q);
  const [px, py] = [x + (srnd(t) - 0.5) * 0.4 * boy, y - 0.45 * boy + (srnd(3 * t) - 0.5) * 0.3 * boy];
  if (f < 0.5) patlamaCiz(g, px, py, 0.45 * boy, { t: 2 * f, tohum: t, d });
  const hasar = `-${tr(150 * k.sv + srnd(5 * t) * k.sv * 200)}`;
  hasarYaz(g, px, py - (0.2 + 0.35 * f) * boy, hasar, { yas: f, kritik: srnd(7 * t) > 0.8, d: 0.85 * d });
}
