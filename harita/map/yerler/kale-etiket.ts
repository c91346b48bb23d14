// Names and badges of the castles: where they fit, and the plates on which they stand.

import type { Kim, Yer } from "../dunya/kayitlar";
import type { Kutu, Nokta } from "../dunya/koordinat";
import { Cakisma } from "../engine/cakisma";
import type { Etiket, Sahne } from "../engine/ressam";
import { yaziEn } from "../engine/yazi-olc";
import { type Resim, yuzeyAc } from "../engine/yuzey";
import { haritaYalin, ITTIFAK, ittifakKisa, KIM_SIRA } from "./kale-ad";
import type { KaleKaydi } from "./kale-kaydi";
import { ROZET } from "./resimler";

let amblemAl: (yer: Yer) => Resim | undefined = () => undefined;
/** Who knows the alliances' emblems tells how to get a castle's. */
export function amblemKaynagi(al: typeof amblemAl): void {
  amblemAl = al;
}

/** No name is smaller, in window pixels. */
const EN_KUCUK = 9;

const etiketi = (k: KaleKaydi): string => {
  const kisa = ittifakKisa(k.yer);
  return kisa ? `[${kisa}]` : "";
};
/** Who gets his place first: the own name, then those near to the player, then the strongest. */
const siraya = (kaleler: readonly KaleKaydi[]) =>
  kaleler
    .map((k) => ({ k, on: KIM_SIRA[k.kim] }))
    .sort((a, b) => a.on - b.on || (b.k.yer.seviye ?? 1) - (a.k.yer.seviye ?? 1))
    .map(({ k }) => k);

/** Towers and gate of a castle: nobody's name may lie on them. */
const binasi = ({ ax, ay, dx, dy, s, govde: { x0, y0, x1 } }: KaleKaydi, d: number): Kutu => ({
  x0: ax + dx + 0.75 * x0,
  y0: ay + dy + y0,
  x1: ax + dx + 0.75 * x1,
  y1: ay + dy + 0.2 * s - d,
});
/** The middle of the place below each castle: whatever name stands there is taken for its own. */
function altlari(kaleler: readonly KaleKaydi[], boy: number): Cakisma {
  const altlar = new Cakisma();
  for (const { ax, ay, dx, dy, s } of kaleler) {
    const [x, y] = [ax + dx, ay + dy + 0.2 * s];
    altlar.koy({ x0: x - 0.2 * s, x1: x + 0.2 * s, y0: y, y1: y + 0.18 * s + boy });
  }
  return altlar;
}
/** Takes the place below a castle for its name, else the one above it unless that is below another; the own name always stands. */
function yerBul(
  k: KaleKaydi,
  yer: Cakisma,
  altlar: Cakisma,
  [alt, ust]: readonly [alt: number, ust: number],
  kutu: (y: number) => Kutu,
): number | undefined {
  const benim = k.kim === "ben";
  const ustte = () => yer.bos(kutu(ust)) && (benim || altlar.bos(kutu(ust)));
  const y = yer.bos(kutu(alt)) ? alt : ustte() ? ust : benim ? alt : undefined;
  if (y !== undefined) yer.koy(kutu(y));
  return y;
}
function rozetle(k: KaleKaydi, x: number, y: number, r: number): Kutu {
  k.etiket.rozet = { x, y, r };
  const [ax, ay] = [k.ax + k.dx + x, k.ay + k.dy + y];
  return { x0: ax - 1.6 * r, y0: ay - r, x1: ax + 1.6 * r, y1: ay + r };
}

/** Small castles: what finds no room has no name. `yer` keeps what is taken, for others who write on the map. */
export function uzakAdlar(kaleler: readonly KaleKaydi[], d: number, buyut: number, yer: Cakisma): void {
  const fs = EN_KUCUK * buyut * d;
  for (const k of kaleler) {
    yer.koy(binasi(k, d));
    yer.koy(rozetle(k, 0.38 * k.en, 0.1 * k.s, Math.max(8 * buyut * d, 0.07 * k.en)));
  }
  const altlar = altlari(kaleler, 1.8 * fs);
  for (const k of siraya(kaleler)) {
    const [etk, isim] = [etiketi(k), haritaYalin(k.yer)];
    if (!isim) continue;
    const amblem = amblemAl(k.yer) ? Math.round(1.8 * fs) : 0;
    const en = yaziEn(etk + isim, fs) + (etk ? 0.3 * fs : 0) + 0.7 * fs;
    const x0 = k.ax + k.dx;
    const kutu = (y: number) => {
      const y0 = k.ay + k.dy + y;
      return { x0: x0 - en / 2 - amblem, y0: y0 - 0.8 * fs, x1: x0 + en / 2, y1: y0 + 0.8 * fs };
    };
    const y = yerBul(k, yer, altlar, [0.38 * k.s + 9 * buyut * d, k.govde.y0 - 0.9 * fs], kutu);
    if (y !== undefined) k.etiket.uzak = { y, fs, etk, isim, amblem, en };
  }
}

/** Large castles: a shield with the alliance's emblem, the name beside it. */
export function plakalar(kaleler: readonly KaleKaydi[], d: number, buyut: number, olcek: number, yer: Cakisma): void {
  for (const k of kaleler) yer.koy(binasi(k, d));
  const altlar = altlari(kaleler, 20 * buyut * d);
  for (const k of siraya(kaleler)) {
    const [etk, isim] = [etiketi(k), haritaYalin(k.yer)];
    const ara = etk ? 0.3 : 0;
    let fs = buyut * Math.max(11 * d, Math.min(15 * d, 4.75 * olcek));
    const tam = yaziEn(etk + isim, fs) + (3.3 + ara) * fs;
    if (tam > 1.3 * k.s) fs = Math.max(EN_KUCUK * buyut * d, (fs * 1.3 * k.s) / tam);
    const A = 1.3 * fs;
    const en = 1.05 * yaziEn(etk + isim, fs) + ara * fs + 2 * A + 1.2 * fs;
    const x = -en / 2;
    yer.koy(rozetle(k, 0.32 * k.en, 0.1 * k.s, Math.max(9 * buyut * d, 0.62 * A)));
    const [ax, ay] = [k.ax + k.dx, k.ay + k.dy];
    const kutu = (y: number) => ({
      x0: ax + x - 2,
      y0: ay + y - A - 2,
      x1: ax + x + en + 2,
      y1: ay + y + 1.25 * A + 2,
    });
    // On a desk names are larger, castles are not: the plate stands lower then, off the building.
    const alt = Math.max(0.34 * k.s, 0.2 * k.s + A + 2);
    const y = yerBul(k, yer, altlar, [alt, k.govde.y0 - 1.3 * A], kutu);
    if (y !== undefined) k.etiket.plaka = { x, y, en, A, fs, etk, isim };
  }
}

/** The edge of a shield, and its metal from top to bottom. */
const KALKAN: Record<Kim, readonly [kenar: string, ust: string, alt: string]> = {
  ben: ["#ffd77a", "#c08a24", "#6a4510"],
  uye: ["#7dffa0", "#2c6b45", "#103321"],
  dost: ["#8fd0ff", "#2d5c8c", "#122c4a"],
  savas: ["#ff6a5c", "#7a2a24", "#35100d"],
  yabanci: ["#c9ccd4", "#3a3f4c", "#14161c"],
};

const kalkanlar = new Map<string, Resim>();
/** The empty shield, its middle in the middle of the picture; painted once, because its soft shadow is slow. */
function kalkanResmi(kim: Kim, A: number, d: number): Resim {
  const no = [kim, A.toFixed(1), d].join();
  const hazir = kalkanlar.get(no);
  if (hazir) return hazir;
  const yari = Math.ceil(1.25 * A + 6 * d);
  const c = yuzeyAc(2 * yari, 2 * yari);
  c.translate(yari, yari);
  const metal = c.createLinearGradient(0, -A, 0, 1.25 * A);
  const [kenar, ust, alt] = KALKAN[kim];
  metal.addColorStop(0, ust);
  metal.addColorStop(1, alt);
  c.moveTo(-A, -0.95 * A);
  c.lineTo(A, -0.95 * A);
  c.lineTo(A, 0.1 * A);
  c.quadraticCurveTo(A, 0.85 * A, 0, 1.25 * A);
  c.quadraticCurveTo(-A, 0.85 * A, -A, 0.1 * A);
  c.closePath();
  c.shadowColor = "rgba(0,0,0,.6)";
  c.shadowBlur = 4 * d;
  c.fillStyle = metal;
  c.fill();
  c.shadowColor = "transparent";
  c.strokeStyle = kenar;
  c.lineWidth = 1.6 * d;
  c.stroke();
  if (kalkanlar.size > 40) kalkanlar.clear();
  kalkanlar.set(no, c.canvas);
  return c.canvas;
}

/** The painted part of a plate; its text is an element of the page. */
export function plakaCiz({ g, d }: Sahne, k: KaleKaydi, [ax, ay]: Nokta): void {
  const { plaka, uzak } = k.etiket;
  const amblem = amblemAl(k.yer);
  if (uzak && amblem) {
    g.drawImage(amblem, ax - uzak.en / 2 - uzak.amblem, ay + uzak.y - uzak.amblem / 2, uzak.amblem, uzak.amblem);
    return;
  }
  if (!plaka) return;
  const { A, fs } = plaka;
  const [x, y, en, boy] = [ax + plaka.x + A, ay + plaka.y, plaka.en - 1.4 * A, 1.5 * fs];
  const bant = g.createLinearGradient(x, 0, x + en, 0);
  bant.addColorStop(0, "rgba(6,14,20,.82)");
  bant.addColorStop(0.75, "rgba(6,14,20,.55)");
  bant.addColorStop(1, "rgba(6,14,20,0)");
  g.fillStyle = bant;
  g.fillRect(x, y - boy / 2, en, boy);
  const isik = g.createLinearGradient(x, 0, x + en, 0);
  isik.addColorStop(0, "rgba(255,255,255,.22)");
  isik.addColorStop(1, "rgba(255,255,255,0)");
  g.fillStyle = isik;
  g.fillRect(x, y - boy / 2, en, d);

  const kalkan = kalkanResmi(k.kim, A, d);
  g.drawImage(kalkan, Math.round(x - kalkan.width / 2), Math.round(y - kalkan.height / 2));
  const [resim, boyu] = amblem ? [amblem, 1.72 * A] : [ROZET[ITTIFAK[k.yer.sahip ?? "mavi"][1]]?.resim, 1.44 * A];
  if (resim) g.drawImage(resim, x - boyu / 2, y - boyu / 2, boyu, boyu);
}

export function* kaleEtiketleri(k: KaleKaydi, [ax, ay]: Nokta): Generator<Etiket> {
  const { rozet, uzak, plaka } = k.etiket;
  const { kim } = k;
  if (rozet)
    yield { t: "r", x: ax + rozet.x, y: ay + rozet.y, r: rozet.r, n: String(k.yer.seviye ?? 1), c: `k ${kim}` };
  if (uzak) yield { t: "u", x: ax, y: ay + uzak.y, fs: uzak.fs, etk: uzak.etk, isim: uzak.isim, kim };
  if (plaka) {
    const { x, y, en, A, fs, etk, isim } = plaka;
    yield { t: "a", c: kim, x: ax + x + 2 * A + 0.45 * fs, y: ay + y + 0.05 * fs, fs, etk, isim, w: en - 2 * A };
  }
  if (k.yer.tatil) yield { t: "r", x: ax - 0.38 * k.en, y: ay + 0.1 * k.s, r: rozet?.r ?? 0.1 * k.s, n: "🏖️", c: "i" };
}
