// One frame of the companion choice: the hall with its pedestal, the light on it, and the animal.
import { resimYukle } from "../shell/taslak";

/** A figure as it was cut out, or its lighter stand-in in the same size. */
export type Resim = HTMLCanvasElement | ImageBitmap;

interface Zemin {
  src: string;
  /** The pedestal's point and half-width, as shares of the picture. */
  px: number;
  py: number;
  yari: number;
}
const ZEMIN: Record<"dik" | "yan", Zemin> = {
  dik: { src: "gorsel/dost-zemin-dik.webp", px: 0.5, py: 0.547, yari: 0.31 },
  yan: { src: "gorsel/dost-zemin-yan.webp", px: 0.281, py: 0.58, yari: 0.173 },
};
const SAYFA_RENGI = "#0a1730";
const BUYUME = [1.9, 1.35, 1];

const resimler = new Map<string, HTMLImageElement | null>();
function resim(src: string): HTMLImageElement | null {
  if (!resimler.has(src)) {
    resimler.set(src, null);
    resimYukle(src).then(
      (img) => resimler.set(src, img),
      () => {},
    );
  }
  return resimler.get(src)!;
}
export const zeminGeldi = (): boolean => resimler.size > 0 && [...resimler.values()].every((r) => r);

interface Kutu {
  left: number;
  top: number;
  bottom: number;
  width: number;
  height: number;
}
interface Kare {
  c: CanvasRenderingContext2D;
  en: number;
  boy: number;
  kutu: Kutu;
  t: number;
  /** When the selection last changed. */
  gecis: number;
  renk: string;
  /** The three figures of the selected animal, none while they are being cut. */
  figurler: readonly Resim[] | null;
  asama: number;
}

/** Draws the background so that its pedestal lies under the animal's feet; gives the pedestal's half-width on screen. */
function zeminCiz(k: Kare, x0: number, y0: number): number {
  const { c, en, boy, kutu } = k;
  const istenen = Math.min(0.44 * kutu.width, 0.55 * kutu.height);
  const z = ZEMIN[en > boy ? "yan" : "dik"];
  const img = resim(z.src);
  if (!img) return istenen;
  const W = img.naturalWidth;
  const H = img.naturalHeight;
  const g = Math.max(istenen / (z.yari * W), x0 / (z.px * W), (en - x0) / ((1 - z.px) * W), y0 / (z.py * H));
  const ust = y0 - z.py * H * g;
  c.drawImage(img, x0 - z.px * W * g, ust, W * g, H * g);
  const alt = ust + H * g;
  if (alt < boy) {
    const gecis = c.createLinearGradient(0, alt - 80, 0, alt);
    gecis.addColorStop(0, `${SAYFA_RENGI}00`);
    gecis.addColorStop(1, SAYFA_RENGI);
    c.fillStyle = gecis;
    c.fillRect(0, alt - 80, en, boy - alt + 80);
  }
  if (en <= boy) {
    const bas = kutu.bottom + 20;
    const golge = c.createLinearGradient(0, bas, 0, Math.min(boy, bas + 160));
    golge.addColorStop(0, "rgba(5,12,32,0)");
    golge.addColorStop(1, "rgba(5,12,32,.6)");
    c.fillStyle = golge;
    c.fillRect(0, bas, en, boy - bas);
  }
  return z.yari * W * g;
}

const saydam = (renk: string, a: number) =>
  renk +
  Math.round(255 * a)
    .toString(16)
    .padStart(2, "0");

function isikCiz({ c, kutu, t, gecis, renk }: Kare, x0: number, y0: number, yari: number): void {
  const m = 0.5 + 0.5 * Math.sin(t / 700);
  const u = Math.max(0, 1 - (t - gecis) / 600);
  c.save();
  c.globalCompositeOperation = "lighter";

  c.save();
  c.translate(x0, y0);
  c.scale(1, 0.28);
  const r = 1.05 * yari;
  const halka = c.createRadialGradient(0, 0, 0, 0, 0, r);
  halka.addColorStop(0, saydam(renk, 0.6));
  halka.addColorStop(0.5, saydam(renk, 0.2));
  halka.addColorStop(1, saydam(renk, 0));
  c.globalAlpha = Math.min(1, 0.55 + 0.3 * m + 0.5 * u);
  c.fillStyle = halka;
  c.beginPath();
  c.arc(0, 0, r, 0, 2 * Math.PI);
  c.fill();
  c.restore();

  const huzme = c.createLinearGradient(0, y0, 0, y0 - kutu.height);
  huzme.addColorStop(0, saydam(renk, 0.25));
  huzme.addColorStop(1, saydam(renk, 0));
  c.fillStyle = huzme;
  const kat = 14; // thin layers, each a little narrower: the beam has no hard sides
  c.globalAlpha = (0.7 + 0.3 * m) / kat;
  for (let i = 1; i <= kat; i++) {
    const yarim = (0.55 * yari * i) / kat;
    c.fillRect(x0 - yarim, y0 - kutu.height, 2 * yarim, kutu.height);
  }

  c.fillStyle = renk;
  for (let i = 0; i < 16; i++) {
    const hiz = (22 + ((7 * i) % 17)) / 60;
    const a = ((t / 1000) * hiz + 0.137 * i) % 1;
    const x = x0 + Math.sin(2.4 * i + t / 1900) * yari * (0.25 + 0.14 * (i % 5));
    c.globalAlpha = 0.9 * Math.sin(a * Math.PI);
    c.beginPath();
    c.arc(x, y0 - a * 0.8 * kutu.height, 1.2 + 0.7 * (i % 3), 0, 2 * Math.PI);
    c.fill();
  }
  c.restore();
}

function hayvanCiz(k: Kare, x0: number, y0: number, yari: number): void {
  const { c, kutu, t } = k;
  const f = k.figurler?.[k.asama];
  const buyuk = k.figurler?.[2];
  if (!f || !buyuk) return;
  const en = Math.min(0.96 * kutu.width, 2.4 * yari);
  const boy = 0.97 * (y0 - kutu.top);
  const S = Math.min(
    Math.min(boy / buyuk.height, en / buyuk.width) * BUYUME[k.asama]!,
    boy / f.height, // a cub is drawn larger than its share, but never over the edge
    en / f.width,
  );
  const z = S * (1 + 0.14 * Math.max(0, 1 - (t - k.gecis) / 320));
  const w = f.width * z;
  const h = f.height * z * (1 + 0.012 * Math.sin(t / 620));
  const ayak = y0 + 0.05 * yari;
  c.save();
  c.translate(x0, ayak);
  c.scale(1, 0.25);
  const golge = c.createRadialGradient(0, 0, 0.16 * w, 0, 0, 0.44 * w);
  golge.addColorStop(0, "rgba(20,8,60,.5)");
  golge.addColorStop(1, "rgba(20,8,60,0)");
  c.fillStyle = golge;
  c.beginPath();
  c.arc(0, 0, 0.44 * w, 0, 2 * Math.PI);
  c.fill();
  c.restore();
  c.imageSmoothingQuality = "high";
  c.drawImage(f, x0 - w / 2, ayak - h, w, h);
}

export function kareCiz(k: Kare): void {
  const { c, en, boy, kutu } = k;
  c.fillStyle = SAYFA_RENGI;
  c.fillRect(0, 0, en, boy);
  const x0 = kutu.left + kutu.width / 2;
  const y0 = kutu.bottom - Math.min(14, 0.06 * kutu.height);
  const yari = zeminCiz(k, x0, y0);
  if (!k.figurler) return;
  isikCiz(k, x0, y0, yari);
  hayvanCiz(k, x0, y0, yari);
}
