// Pictures of the commander, with a drawn coat of arms where a picture does not load.
import { BV } from "./bv";
import type { KomutanGorunum } from "./kural/komutan-kural";
import { arasi, sayi } from "./yardimci";

/** Height to width. */
const ORAN = { boy: 1.2288, portre: 1, k: 1, binici: 256 / 229 };
export type KomutanResimTur = keyof typeof ORAN;

const gorunumu = (g: unknown): KomutanGorunum => (BV.komutanGorunumVar(g) ? g : "kralice");
const turu = (t: unknown): KomutanResimTur =>
  typeof t === "string" && Object.hasOwn(ORAN, t) ? (t as KomutanResimTur) : "portre";
const geciciEn = (tur: KomutanResimTur) => (tur === "k" ? 64 : 256);

export function komutanResimYol(gorunum: unknown, tur?: unknown): string {
  return `gorsel/komutan/${BV.KOM_GORUNUM[gorunumu(gorunum)].dosya}-${turu(tur)}.webp`;
}

function koyu(renk: string): string {
  const kanal = (i: number) =>
    Math.round(Number.parseInt(renk.slice(i, i + 2), 16) * 0.45)
      .toString(16)
      .padStart(2, "0");
  return `#${kanal(1)}${kanal(3)}${kanal(5)}`;
}
function kalkanCiz(g: CanvasRenderingContext2D, gorunum: KomutanGorunum, en: number, boy: number): void {
  const { renk, simge } = BV.KOM_AYAR.gecici[gorunum];
  const o = 0.84 * en;
  const r = Math.min(0.92 * boy, 1.18 * o);
  const sol = (en - o) / 2;
  const sag = sol + o;
  const orta = en / 2;
  const ust = (boy - r) / 2;
  const alt = ust + r;

  g.beginPath();
  g.moveTo(sol, ust + 0.08 * r);
  g.quadraticCurveTo(orta, ust - 0.04 * r, sag, ust + 0.08 * r);
  g.lineTo(sag, ust + r / 2);
  g.quadraticCurveTo(sag, alt - 0.14 * r, orta, alt);
  g.quadraticCurveTo(sol, alt - 0.14 * r, sol, ust + r / 2);
  g.closePath();
  const zemin = g.createLinearGradient(0, ust, 0, alt);
  zemin.addColorStop(0, renk);
  zemin.addColorStop(1, koyu(renk));
  g.fillStyle = zemin;
  g.fill();
  g.strokeStyle = "#fff3c4";
  g.lineWidth = Math.max(1.5, 0.045 * en);
  g.stroke();

  const tacEn = 0.46 * o;
  const tacBoy = 0.13 * r;
  const tacUst = ust + 0.2 * r;
  const kose: [number, number][] = [
    [-0.5, 1],
    [-0.5, 0],
    [-0.25, 0.55],
    [0, -0.25],
    [0.25, 0.55],
    [0.5, 0],
    [0.5, 1],
  ];
  g.beginPath();
  for (const [x, y] of kose) g.lineTo(orta + x * tacEn, tacUst + y * tacBoy);
  g.closePath();
  g.fillStyle = "#f4c430";
  g.fill();

  g.font = `${Math.round(0.42 * o)}px sans-serif`;
  g.textAlign = "center";
  g.textBaseline = "middle";
  g.fillText(simge, orta, ust + 0.58 * r);
}

const gecici = new Map<string, string>();
/** The drawn coat of arms as a data address; "" where nothing can be drawn. */
export function komutanGeciciResim(gorunum: unknown, en?: number, tur?: unknown): string {
  const g = gorunumu(gorunum);
  const t = turu(tur);
  const w = arasi(Math.floor(sayi(Number(en))) || 128, 16, 1024);
  const anahtar = `${g}|${w}|${t}`;
  let adres = gecici.get(anahtar);
  if (adres === undefined) {
    adres = "";
    try {
      const tuval = document.createElement("canvas");
      tuval.width = w;
      tuval.height = Math.round(w * ORAN[t]);
      const c = tuval.getContext("2d");
      if (c) {
        kalkanCiz(c, g, w, tuval.height);
        adres = tuval.toDataURL("image/png");
      }
    } catch {}
    gecici.set(anahtar, adres);
  }
  return adres;
}

export type KomutanResmi = HTMLImageElement & { bvGecici?: boolean };
const resimler = new Map<string, KomutanResmi>();
/** A picture to draw with, one per look and kind; null for an unknown look. */
export function komutanResim(gorunum: unknown, tur?: unknown): KomutanResmi | null {
  if (!BV.komutanGorunumVar(gorunum) || typeof Image === "undefined") return null;
  const t = turu(tur);
  const anahtar = `${gorunum}|${t}`;
  let resim = resimler.get(anahtar);
  if (!resim) {
    const yeni: KomutanResmi = new Image();
    yeni.addEventListener(
      "error",
      () => {
        yeni.bvGecici = true;
        yeni.src = BV.komutanGeciciResim(gorunum, geciciEn(t), t);
      },
      { once: true },
    );
    yeni.src = BV.komutanResimYol(gorunum, t);
    resimler.set(anahtar, yeni);
    resim = yeni;
  }
  return resim;
}
export function komutanResimHazir(resim: HTMLImageElement | null): boolean {
  return Boolean(resim?.complete && resim.naturalWidth > 0);
}
/** The picture as markup; the frame puts the coat of arms in its place when it is missing. `ek` are attributes of the caller's own. */
export function komutanImg(gorunum: unknown, tur?: unknown, ek = ""): string {
  const g = gorunumu(gorunum);
  const t = turu(tur);
  return `<img src="${BV.komutanResimYol(g, t)}" alt="" draggable="false" data-gecici="${g} ${geciciEn(t)} ${t}" ${ek}>`;
}
