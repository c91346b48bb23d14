// One figure of an army at a point of the ground, walking in a direction.
import { BV } from "../../../core/bv";
import type { Sahne } from "../../engine/ressam";
import { atesCiz } from "../../yerler/efekt";
import { mipKare } from "../../yerler/resimler";
import { devMi, type FigurTuru, ucanMi } from "./dizi";
import { ARABA_YON, bvKareBasla, HAYVAN, KARE, type Kare, type KareTakimi, type Yon } from "./kare";

export interface Figur {
  tur: FigurTuru;
  x: number;
  y: number;
  boy: number;
  /** Its number in the formation. */
  no: number;
  /** Where it walks, as an angle on the screen. */
  aci: number;
  /** The army's colour. */
  renk?: string;
  /** The own companion, whose spirit shines. */
  benim?: boolean;
  opak?: number;
}

export const DEV_AGIR = 1.8;
export const DEV_KAT = (1.6 / 0.9) * 0.46;
const GOZCU_KAT = 1.65;
export const ADIM_MS = 87.5;
const ARI_MS = 190;
const ARABA_MS = 95;

/** Above the first the figure is seen from the front or from behind, above the second in between. */
const DIK = 0.82;
const CAPRAZ = 0.38;
export function yonSec(takim: Partial<Record<Yon, unknown>>, aci: number, dost = false): Yon {
  const s = Math.sin(aci);
  const capraz = s < 0 ? "caprazYukari" : "caprazAsagi";
  if (Math.abs(s) > CAPRAZ && Math.abs(s) <= DIK && takim[capraz]) return capraz;
  const dik = s < 0 ? "yukari" : "asagi";
  const esik = dost && !takim[capraz] ? 0.45 : 0.7;
  return Math.abs(s) > esik && takim[dik] ? dik : "yan";
}
export const aynali = (yon: Yon, aci: number) => yon !== "yukari" && yon !== "asagi" && Math.cos(aci) < 0;

export function golge(g: CanvasRenderingContext2D, x: number, y: number, rx: number, ry: number, opak: number): void {
  g.fillStyle = `rgba(0,0,0,${opak})`;
  g.beginPath();
  g.ellipse(x, y, rx, ry, 0, 0, 7);
  g.fill();
}
function isikCiz(g: CanvasRenderingContext2D, f: Figur, n: number, T: number): void {
  const renk = BV.KY_RENK[BV.dostR(BV.yukleOku())];
  if (!renk) return;
  const r = 0.6 * f.boy * n * (1 + 0.08 * Math.sin(T / 350));
  g.save();
  g.translate(f.x, f.y);
  g.scale(1, 0.38);
  g.globalAlpha *= 0.55;
  const isik = g.createRadialGradient(0, 0, 0, 0, 0, r);
  isik.addColorStop(0, renk);
  isik.addColorStop(1, `${renk}00`);
  g.fillStyle = isik;
  g.beginPath();
  g.arc(0, 0, r, 0, 7);
  g.fill();
  g.restore();
}

/** A picture from a walk sheet, its foot on the zero point: the halves of its lower part swing against each other. */
function bacakliCiz(
  g: CanvasRenderingContext2D,
  { c, ax }: Kare,
  k: number,
  faz: number,
  yon: Yon,
  dev: boolean,
): void {
  const [W, H] = [c.width, c.height];
  const h = Math.round(H * (dev ? 0.56 : 0.5));
  const yari = Math.round(W / 2);
  const a = Math.sin(faz) * (dev ? 0.3 : 0.42);
  for (const [x, en, isaret] of [
    [0, yari, -1],
    [yari, W - yari, 1],
  ] as const) {
    g.save();
    const kalk = yon === "yan" ? 0 : Math.max(0, -isaret * Math.sin(faz)) * 0.05 * H * k;
    g.translate((x - ax) * k, (h - H) * k - kalk);
    if (yon === "yan") g.transform(1, 0, isaret * a, 1, 0, 0);
    g.drawImage(c, x, h - 1, en, H - h + 1, 0, -k, en * k, (H - h + 1) * k);
    g.restore();
  }
  const kalk = Math.abs(Math.cos(faz)) * H * k * (dev ? 0.045 : 0.025);
  g.drawImage(c, 0, 0, W, h, -ax * k, -H * k - kalk, W * k, h * k);
}

function kareliCiz(
  { g, d }: Sahne,
  f: Figur,
  takim: KareTakimi,
  n: number,
  T: number,
  kalk: number,
  ates: boolean,
): void {
  const { tur, aci, x, y } = f;
  const dev = devMi(tur);
  const yon = yonSec(takim, aci, tur === "yoldas");
  const kareler = takim[yon] ?? takim.yan!;
  const ms = ucanMi(tur) ? ARI_MS : dev ? 90 * DEV_AGIR : ADIM_MS;
  const oynar = takim.video || ucanMi(tur);
  const kare = kareler[oynar ? Math.floor(T / ms) % kareler.length : 0]!;
  const k = (n / 5) * (dev ? DEV_KAT : tur === "gozcu" ? GOZCU_KAT : 1);
  const boy = kare.c.height * k;
  const t = 0.42 * boy;
  if (dev && ates && t > 8 * d)
    for (const ayak of [0, 1]) atesCiz(g, x + (ayak ? 0.32 : -0.32) * t, y + 0.14 * t, t, T + 211 * f.no + 397 * ayak);
  g.save();
  g.translate(x, y - kalk);
  if (aynali(yon, aci)) g.scale(-1, 1);
  if (oynar) g.drawImage(mipKare(kare.c, boy), -kare.ax * k, kare.dy * k - boy, kare.c.width * k, boy);
  else bacakliCiz(g, kare, k, (T / (dev ? 300 * DEV_AGIR : 210)) * Math.PI, yon, dev);
  g.restore();
}
function arabaCiz(g: CanvasRenderingContext2D, f: Figur, n: number, T: number): void {
  const yon = yonSec(ARABA_YON, f.aci);
  const resim = ARABA_YON[yon]![Math.floor(T / ARABA_MS) % 12]!;
  const boy = f.boy * n * (yon === "yan" ? 1 : 1.3);
  const en = (resim.width * boy) / resim.height;
  g.save();
  g.translate(f.x, f.y);
  if (aynali(yon, f.aci)) g.scale(-1, 1);
  g.drawImage(mipKare(resim, boy), -en / 2, -boy, en, boy);
  g.restore();
}

/** `n` is how many pixels a unit of the formation takes, `T` the clock of its steps; giants walk on fire with `ates`. */
export function birimCiz(s: Sahne, f: Figur, n: number, T: number, ates = true): void {
  s.g.globalAlpha = f.opak ?? 1;
  figurCiz(s, f, n, T, ates && (f.opak ?? 1) === 1);
  s.g.globalAlpha = 1;
}
function figurCiz(s: Sahne, f: Figur, n: number, T: number, ates: boolean): void {
  const { g } = s;
  const { tur, x, y, boy } = f;
  const takim = KARE.get(tur);
  const dev = devMi(tur);
  if (dev && !takim?.yan) return bvKareBasla();
  const resim = HAYVAN.get(tur);
  const ucar = ucanMi(tur);
  const kalk = ucar
    ? (9 + 2.5 * Math.sin(T / 300)) * n
    : takim || tur === "araba"
      ? 0
      : 1.5 * Math.abs(Math.sin(T / 150)) * n;

  const h = boy * (dev ? DEV_KAT / 2 : 1) * n;
  const dik = Math.abs(Math.sin(f.aci));
  const en = tur !== "araba" ? 0.42 : dik > DIK ? 0.6 * 0.42 : dik > CAPRAZ ? 0.42 : 1.25 * 0.42;
  golge(g, x, y, h * en, 0.13 * h, ucar ? 0.22 : 0.36);
  if (f.benim && tur === "yoldas") isikCiz(g, f, n, T);

  if (takim?.yan) return kareliCiz(s, f, takim, n, T, kalk, ates);
  if (tur === "araba" && ARABA_YON.yan) return arabaCiz(g, f, n, T);
  if (!resim) {
    g.fillStyle = tur === "yoldas" ? "#ffd166" : (f.renk ?? "#3b8bff");
    g.beginPath();
    g.arc(x, y - 4 * n, (tur === "yoldas" ? 9 : 4) * n, 0, 7);
    g.fill();
    return;
  }
  const [w, b] = [(resim.width * boy * n) / resim.height, boy * n];
  g.save();
  g.translate(x, y - kalk);
  if (Math.cos(f.aci) < 0) g.scale(-1, 1);
  g.drawImage(mipKare(resim, b), -w / 2, -b, w, b);
  g.restore();
}
