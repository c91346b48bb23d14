// Names and badges of the castles: where they fit, and the plates on which they stand.

import type { Nokta } from "../dunya/koordinat";
import { Cakisma } from "../engine/cakisma";
import type { Etiket, Sahne } from "../engine/ressam";
import { yaziEn } from "../engine/yazi-olc";
import { type Resim, yuzeyAc } from "../engine/yuzey";
import { haritaYalin, ITTIFAK, ittifakKisa, savasta, yakinlik } from "./kale-ad";
import type { KaleKaydi } from "./kale-duzen";
import { ROZET } from "./resimler";

let amblemAl: (etiket: string) => Resim | undefined = () => undefined;
/** Who knows the alliances' emblems tells how to get one. */
export function amblemKaynagi(al: typeof amblemAl): void {
  amblemAl = al;
}

/** Everything below is relative to the castle's anchor, in device pixels. */
export interface KaleEtiketi {
  rozet?: { x: number; y: number; r: number };
  uzak?: { y: number; fs: number; etk: string; isim: string; on: 0 | 1 | 2; amblem: number; en: number };
  plaka?: Plaka;
}
interface Plaka {
  /** Left edge and middle line of the band, its width, half the shield's width, the text's size. */
  x: number;
  y: number;
  en: number;
  A: number;
  fs: number;
  etk: string;
  isim: string;
  stil: "kb" | "kd" | "kv" | "kx";
}
/** No name is smaller, in window pixels. */
const EN_KUCUK = 9;

const etiketi = (k: KaleKaydi): string => {
  const kisa = ittifakKisa(k.yer);
  return kisa ? `(${kisa})` : "";
};

/** Small castles: the own name first, then allies, then the strongest; what finds no room has no name. */
export function uzakAdlar(kaleler: readonly KaleKaydi[], d: number): void {
  const yer = new Cakisma();
  const fs = EN_KUCUK * d;
  const adi = (k: KaleKaydi) => {
    const [etk, isim] = [etiketi(k), haritaYalin(k.yer)];
    const amblem = amblemAl(ittifakKisa(k.yer)) ? Math.round(1.8 * fs) : 0;
    const en = yaziEn(etk + isim, fs) + (etk ? 0.3 * fs : 0) + 0.7 * fs;
    const y = 0.38 * k.s + 9 * d;
    const [x0, y0] = [k.ax + k.dx, k.ay + k.dy + y];
    const kutu = { x0: x0 - en / 2 - amblem, y0: y0 - 0.8 * fs, x1: x0 + en / 2, y1: y0 + 0.8 * fs };
    return { kutu, uzak: isim ? { y, fs, etk, isim, on: yakinlik(k.yer), amblem, en } : undefined };
  };
  const benim = kaleler.find((k) => yakinlik(k.yer) === 0);
  const benimAd = benim && adi(benim);
  if (benimAd) yer.koy(benimAd.kutu);
  const rozetler = kaleler.flatMap((k) => {
    const r = Math.max(8 * d, 0.07 * k.en);
    const [x, y] = [k.ax + k.dx + 0.38 * k.en, k.ay + k.dy + 0.1 * k.s];
    const kutu = { x0: x - 1.15 * r, y0: y - r, x1: x + 1.15 * r, y1: y + r };
    if (k !== benim && !yer.bos(kutu)) return []; // it would cover the own name
    k.etiket.rozet = { x: 0.38 * k.en, y: 0.1 * k.s, r };
    return [kutu];
  });
  for (const kutu of rozetler) yer.koy(kutu);
  if (benim) benim.etiket.uzak = benimAd!.uzak;
  const sira = kaleler
    .filter((k) => k !== benim)
    .map((k) => ({ k, on: yakinlik(k.yer) }))
    .sort((a, b) => a.on - b.on || (b.k.yer.seviye ?? 1) - (a.k.yer.seviye ?? 1));
  for (const { k } of sira) {
    const { kutu, uzak } = adi(k);
    if (uzak && yer.al(kutu)) k.etiket.uzak = uzak;
  }
}

/** Large castles: a shield with the alliance's emblem, the name beside it; from the top of the map downwards. */
export function plakalar(kaleler: readonly KaleKaydi[], d: number, olcek: number): void {
  const yer = new Cakisma();
  for (const k of kaleler) {
    const [etk, isim] = [etiketi(k), haritaYalin(k.yer)];
    const ara = etk ? 0.3 : 0;
    let fs = Math.max(11 * d, Math.min(15 * d, 4.75 * olcek));
    const tam = yaziEn(etk + isim, fs) + (3.3 + ara) * fs;
    if (tam > 1.3 * k.s) fs = Math.max(EN_KUCUK * d, (fs * 1.3 * k.s) / tam);
    const A = 1.3 * fs;
    const en = 1.05 * yaziEn(etk + isim, fs) + ara * fs + 2 * A + 1.2 * fs;
    const [x, y] = [-en / 2, 0.34 * k.s];
    const r = Math.max(9 * d, 0.62 * A);
    k.etiket.rozet = { x: 0.32 * k.en, y: 0.1 * k.s, r };
    const [ax, ay] = [k.ax + k.dx, k.ay + k.dy];
    if (!yer.al({ x0: ax + x - 2, y0: ay + y - A - 2, x1: ax + x + en + 2, y1: ay + y + 1.25 * A + 2 })) continue;
    const on = yakinlik(k.yer);
    const stil = on === 0 ? "kb" : on === 1 ? "kd" : savasta(k.yer) ? "kv" : "kx";
    k.etiket.plaka = { x, y, en, A, fs, etk, isim, stil };
  }
}

const KENAR = { kb: "#ffd77a", kd: "#6ff0dc", kv: "#ff6a5c", kx: "#c9ccd4" };

const kalkanlar = new Map<string, Resim>();
/** The empty shield, its middle in the middle of the picture; painted once, because its soft shadow is slow. */
function kalkanResmi(stil: Plaka["stil"], A: number, d: number): Resim {
  const no = [stil, A.toFixed(1), d].join();
  const hazir = kalkanlar.get(no);
  if (hazir) return hazir;
  const yari = Math.ceil(1.25 * A + 6 * d);
  const c = yuzeyAc(2 * yari, 2 * yari);
  c.translate(yari, yari);
  const metal = c.createLinearGradient(0, -A, 0, 1.25 * A);
  metal.addColorStop(0, stil === "kb" ? "#c08a24" : "#3a3f4c");
  metal.addColorStop(1, stil === "kb" ? "#6a4510" : "#14161c");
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
  c.strokeStyle = KENAR[stil];
  c.lineWidth = 1.6 * d;
  c.stroke();
  if (kalkanlar.size > 40) kalkanlar.clear();
  kalkanlar.set(no, c.canvas);
  return c.canvas;
}

/** The painted part of a plate; its text is an element of the page. */
export function plakaCiz({ g, d }: Sahne, k: KaleKaydi, [ax, ay]: Nokta): void {
  const { plaka, uzak } = k.etiket;
  const amblem = amblemAl(ittifakKisa(k.yer));
  if (uzak && amblem) {
    g.drawImage(amblem, ax - uzak.en / 2 - uzak.amblem, ay + uzak.y - uzak.amblem / 2, uzak.amblem, uzak.amblem);
    return;
  }
  if (!plaka) return;
  const { A, fs, stil } = plaka;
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

  const kalkan = kalkanResmi(stil, A, d);
  g.drawImage(kalkan, Math.round(x - kalkan.width / 2), Math.round(y - kalkan.height / 2));
  const [resim, boyu] = amblem ? [amblem, 1.72 * A] : [ROZET[ITTIFAK[k.yer.sahip ?? "mavi"][1]]?.resim, 1.44 * A];
  if (resim) g.drawImage(resim, x - boyu / 2, y - boyu / 2, boyu, boyu);
}

export function* kaleEtiketleri(k: KaleKaydi, [ax, ay]: Nokta): Generator<Etiket> {
  const { rozet, uzak, plaka } = k.etiket;
  if (rozet) yield { t: "r", x: ax + rozet.x, y: ay + rozet.y, r: rozet.r, n: String(k.yer.seviye ?? 1), c: "k" };
  if (uzak) yield { t: "u", x: ax, y: ay + uzak.y, fs: uzak.fs, etk: uzak.etk, isim: uzak.isim, on: uzak.on };
  if (plaka) {
    const { x, y, en, A, fs, etk, isim, stil } = plaka;
    yield { t: "a", c: stil, x: ax + x + 2 * A + 0.45 * fs, y: ay + y + 0.05 * fs, fs, etk, isim, w: en - 2 * A };
  }
}
