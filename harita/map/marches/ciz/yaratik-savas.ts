// A fight against a creature: arrows and slashes, its claws, its falling health, and the two who step out of the ring to
// strike it. A function of the elapsed time: two looks at one moment show the same.
import { tr } from "../../../core/yardimci";
import type { Nokta } from "../../dunya/koordinat";
import { yaziBas } from "../../engine/damga";
import type { Sahne } from "../../engine/ressam";
import { hasarYaz, okCiz, srnd } from "./efekt";
import { birimCiz, type Figur } from "./figur";
import type { KavgaYeri } from "./kavga-yeri";
import { type KomutanYeri, komutanBoyu, komutanFigurCiz } from "./komutan";
import { parilti, yrtSimsek } from "./simsek";

export interface Kavga extends KavgaYeri {
  /** Seconds since the army arrived, and how far it is on its way from the column into the ring. */
  n: number;
  w: number;
  /** It is over, and the fires go out. */
  bitti: boolean;
  ates: number;
  /** How clearly its fighters show. */
  opak: number;
}

const BASLA = 1.1;
export const yerTohumu = ([x, y]: Nokta) => Math.round(11 * x + 5 * y) % 9973;
const govde = ({ cx, cy, c }: Kavga): Nokta => [cx, cy - 0.45 * c];
const halkada = ({ cx, cy, R }: Kavga, aci: number, rx: number, ry: number): Nokta => [
  cx + Math.cos(aci) * rx * R,
  cy + Math.sin(aci) * ry * R,
];
/** How often something has come round, and where it is in its round. */
export const tur = (t: number): [kez: number, pay: number] => [Math.floor(t), t - Math.floor(t)];

function oklar({ g, d }: Sahne, k: Kavga, t: number): void {
  const m = yerTohumu(k.o);
  const [bx, by] = govde(k);
  for (let j = 0; j < 12; j++) {
    const [q, pay] = tur(t / 0.9 + srnd(j + m));
    const bas = halkada(k, k.f + 2.4 * (srnd(3 * j + q) - 0.5), 1.05, 0.65);
    const son: Nokta = [bx + (srnd(j + 5 * q) - 0.5) * 0.5 * k.c, by + (srnd(7 * j + q) - 0.5) * 0.4 * k.c];
    okCiz(g, bas, son, pay, { kavis: 0.45 * k.R, renk: "#6b4a2a", d });
  }
}

function kesikler({ g, d }: Sahne, k: Kavga, t: number): void {
  const { c, sv } = k;
  const [bx, by] = govde(k);
  for (let j = 0; j < 3; j++) {
    const [q, pay] = tur(t / 0.7 - j / 3);
    if (q < 0) continue;
    const s = 30_000 + 1000 * j + q;
    const [x, y] = [bx + (srnd(3 * s) - 0.5) * 0.5 * c, by + (srnd(5 * s) - 0.5) * 0.45 * c];
    if (pay < 0.45) {
      const yas = pay / 0.45;
      const aci = 6.28 * srnd(s);
      g.save();
      g.strokeStyle = `rgba(255,255,255,${1 - yas})`;
      g.lineWidth = 4 * d * (1 - yas);
      g.shadowColor = "#bfe3ff";
      g.shadowBlur = 10 * d;
      g.beginPath();
      g.arc(x, y, c * (0.32 + 0.2 * srnd(7 * s)), aci, aci + 1.9 * Math.min(1, 2.2 * yas));
      g.stroke();
      g.restore();
    }
    if (pay < 0.3) {
      g.save();
      g.globalCompositeOperation = "lighter";
      parilti(g, [bx, by], 0.7 * c, [
        [0, `rgba(255,80,60,${0.35 * (1 - pay / 0.3)})`],
        [1, "rgba(255,80,60,0)"],
      ]);
      g.restore();
    }
    const kritik = srnd(43 * s) > 0.78;
    const hasar = Math.round((120 * sv + srnd(41 * s) * 220 * sv) * (kritik ? 2.2 : 1));
    hasarYaz(g, x, y - (0.3 + 0.5 * pay) * c, `−${tr(hasar)}`, { yas: pay, d: (kritik ? 0.9 : 0.7) * d });
  }
}

function pence({ g, d }: Sahne, k: Kavga, t: number): void {
  const { R, sv } = k;
  const [q, pay] = tur(t / 1.25);
  const s = 50_000 + q;
  const [x, y0] = halkada(k, k.f + 2 * (srnd(s) - 0.5), 0.95, 0.6);
  const y = y0 - 0.15 * R;
  if (pay >= 0.5) return;
  const yas = pay / 0.5;
  const uzun = 0.36 * R * Math.min(1, 2.5 * yas);
  g.strokeStyle = `rgba(255,60,60,${1 - yas})`;
  g.lineWidth = (3 - 1.8 * yas) * d;
  g.beginPath();
  for (const i of [-1, 0, 1]) {
    const [px, py] = [x - 0.18 * R + i * 0.07 * R, y - 0.2 * R];
    g.moveTo(px, py);
    g.lineTo(px + uzun, py + uzun);
  }
  g.stroke();
  const hasar = Math.round(30 * sv + srnd(9 * s) * 50 * sv);
  hasarYaz(g, x, y - (0.3 + 0.3 * yas) * R, `−${tr(hasar)}`, { yas: Math.min(1, 1.6 * pay), d: 0.7 * d });
}

/** The share of its health that a creature has left after so many seconds; who wins shows only at the end. */
const yaratikCani = (t: number): number => Math.max(0.18, 1 - (t / 3.9) * 0.82);

function canCubugu({ g, d }: Sahne, k: Kavga, t: number): void {
  const { cx, cy, R, c, sv } = k;
  const can = yaratikCani(t);
  const [en, boy] = [1.2 * c, Math.max(5 * d, 0.09 * c)];
  const x = cx - en / 2;
  const y = Math.min(govde(k)[1] - 0.78 * c, cy - 0.62 * R - 0.55 * c - 8 * d);
  g.fillStyle = "rgba(0,0,0,.65)";
  g.fillRect(x - d, y - d, en + 2 * d, boy + 2 * d);
  const renk = g.createLinearGradient(x, 0, x + en, 0);
  renk.addColorStop(0, "#ff3b3b");
  renk.addColorStop(1, "#ff9b3b");
  g.fillStyle = renk;
  g.fillRect(x, y, en * can, boy);
  g.fillStyle = "rgba(255,255,255,.25)";
  g.fillRect(x, y, en * can, 0.4 * boy);
  yaziBas(g, `Sv ${sv} · %${Math.round(100 * can)}`, cx, y - 2 * d, {
    ...{ boy: Math.max(11 * d, 0.95 * boy), kalin: 800, renk: "#fff" },
    ...{ kenar: "rgba(0,0,0,.8)", kenarEn: 3 * d },
  });
}

export function yaratikSahnesi(s: Sahne, k: Kavga): void {
  const t = k.n - BASLA;
  if (t < 0) return;
  oklar(s, k, t);
  kesikler(s, k, t);
  pence(s, k, t);
  if (!k.plakali) canCubugu(s, k, t);
}

// The two who step out: the commander to the left flank, the companion to the right one.

type Yer = { x: number; y: number; opak?: number };
/** How clearly one of them shows: when home is near, his place in the column that leaves lies behind its gate already. */
export const gorunen = ({ w, opak }: Kavga, kolonda: Yer): number => Math.max(w, kolonda.opak ?? 1) * opak;
const YURU_SN = 2.2;
const VURUS_SN = 1.6;
/** From his place in the column to his flank, and from there to his place in the one that leaves (`son`). */
function ilerle(k: Kavga, bas: Yer, son: Yer | undefined, sol: boolean) {
  const yanlar = [-1.05, 1.05].map((a) => halkada(k, k.f + a, 1.55, 1.55 * 0.62)).sort((a, b) => a[0] - b[0]);
  const [yx, yy] = yanlar[sol ? 0 : 1]!;
  const q = Math.min(1, k.n / YURU_SN);
  const w = son ? k.w : q * q * (3 - 2 * q);
  const once = son ?? bas;
  const [x, y] = [once.x + (yx - once.x) * w, once.y + (yy - once.y) * w];
  const yurur = w < 1;
  const [hx, hy] = !yurur ? govde(k) : son ? [son.x, son.y] : [yx, yy];
  return { x, y, yurur, aci: Math.atan2(hy - y, hx - x), opak: gorunen(k, once) };
}
/** The strike under way: its number, seconds since it began, and how high it lifts who strikes. */
function vurusu({ n, bitti }: Kavga, ilk: number) {
  if (bitti || n < ilk) return null;
  const [no, pay] = tur((n - ilk) / VURUS_SN);
  const t = pay * VURUS_SN;
  return { no, t, hop: t < 0.3 ? Math.sin((Math.PI * t) / 0.3) : 0 };
}

export function yrtKomutan(s: Sahne, kom: KomutanYeri, son: Yer | undefined, k: Kavga): void {
  const yer = ilerle(k, kom, son, true);
  const boy = komutanBoyu(kom);
  const v = vurusu(k, 2.3);
  const hop = 0.1 * boy * (v?.hop ?? 0);
  komutanFigurCiz(s, { ...kom, ...yer, hop }, yer.yurur ? s.simdi : 0);
  if (!v) return;
  const el: Nokta = [yer.x + (Math.cos(yer.aci) >= 0 ? 0.22 : -0.22) * boy, yer.y - 0.78 * boy - hop];
  const { c: r, sv } = k;
  yrtSimsek(s.g, el, govde(k), { t: v.t, vurus: v.no, r, boy, sv, guc: 1, tohum: Math.round(k.o[0]), d: s.d });
}

export function yrtDost(s: Sahne, dost: Figur, bas: Yer, son: Yer | undefined, k: Kavga, olcek: number): void {
  const yer = ilerle(k, bas, son, false);
  const boy = dost.boy * olcek;
  const v = vurusu(k, 3.1);
  const hop = 0.08 * boy * (v?.hop ?? 0);
  birimCiz(s, { ...dost, ...yer, y: yer.y - hop }, olcek, yer.yurur ? s.simdi : 0);
  if (!v) return;
  const el: Nokta = [yer.x + (Math.cos(yer.aci) >= 0 ? 0.2 : -0.2) * boy, yer.y - 0.7 * boy - hop];
  const { c: r, sv } = k;
  yrtSimsek(s.g, el, govde(k), { t: v.t, vurus: v.no + 50, r, boy, sv, guc: 0.7, tohum: Math.round(k.o[0]), d: s.d });
}
