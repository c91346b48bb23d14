// A jump of the view that looks like a flight: the old picture grows or shrinks into its place in the new view, which is
// painted below it meanwhile, and fades when the new ground is complete. The page's compositor moves both pictures, so they
// glide while tiles are painted. The camera itself is at its target from the first moment.

import type { Gorus } from "../dunya/koordinat";
import { canliKopyala, canliTuval } from "./canli";
import { HAFIF } from "./cozunurluk";
import { durgunKopyala } from "./durgun";
import { ciz } from "./kare";
import { M } from "./ortak";
import { tuvalSil } from "./yuzey";

const UCUS_MS = HAFIF ? 0 : 280;
const SOLMA_MS = HAFIF ? 0 : 160;
/** The flight ends by then, even over ground that is still missing. */
const EN_COK_MS = 2500;
/** A picture that grows more than this is nothing but colours. */
const EN_COK_BUYUME = 5;

/** Scale and shift that bring a picture of one view to where it stands in another, in window pixels. */
function tasima(eski: Gorus, yeni: Gorus): { r: number; x: number; y: number } {
  const [ex, ey] = eski.sifir();
  const [yx, yy] = yeni.sifir();
  const r = yeni.kam.z / eski.kam.z;
  const tam = { r, x: (yx - r * ex) / yeni.dpr, y: (yy - r * ey) / yeni.dpr };
  const dar = Math.min(EN_COK_BUYUME, Math.max(1 / EN_COK_BUYUME, r));
  if (dar === r || r === 1) return tam;
  // The same point of the screen stays where it is.
  const k = (1 - dar) / (1 - r);
  return { r: dar, x: tam.x * k, y: tam.y * k };
}

let ust: HTMLCanvasElement | null = null;
let hareketler: Animation[] = [];
let no = 0;

/** The flight is over, finished or not: only the view itself is left. */
export function gecisBitir(): void {
  if (!ust) return; // most jumps follow none: the page's styles stay untouched
  no++;
  M.gecis = false;
  for (const h of hareketler) h.cancel();
  hareketler = [];
  tuvalSil(ust);
  ust = null;
  document.documentElement.classList.remove("bv-gecis");
}

/** Moves the camera by `tasi` and flies there. */
export function gecisYap(tasi: () => void): void {
  gecisBitir();
  const eski = M.gorus.oturt(1);
  tasi();
  if (!eski.W || document.hidden) return ciz();
  ust = document.createElement("canvas");
  ust.className = "gecis";
  ust.width = eski.W;
  ust.height = eski.H;
  const g = ust.getContext("2d", { alpha: false })!;
  durgunKopyala(g);
  canliKopyala(g);
  canliTuval().after(ust);
  document.documentElement.classList.add("bv-gecis");
  M.gecis = true;
  ciz();

  const benimNo = no;
  const ilkKare = M.olcu.her;
  const basi = performance.now();
  const { r, x, y } = tasima(eski, M.gorus);
  const yerinde = "matrix(1,0,0,1,0,0)";
  // Over a way that is shown shortened the two pictures don't match: one fades into the other.
  const solarak = Math.abs(r - M.kam.z / eski.kam.z) > 1e-6;
  const ucur = (e: HTMLElement, bas: string, son: string, opacity = 1) =>
    hareketler.push(
      e.animate([{ transform: bas }, { transform: son, opacity }], {
        duration: UCUS_MS,
        easing: "ease-out",
        fill: "both",
      }),
    );
  let [ucuyor, vardi] = [false, false];
  const bak = () => {
    if (no !== benimNo) return;
    const gecen = performance.now() - basi;
    if (!ucuyor && M.olcu.her > ilkKare) {
      ucuyor = true;
      ucur(ust!, yerinde, `matrix(${r},0,0,${r},${x},${y})`, solarak ? 0 : 1);
      for (const e of document.querySelectorAll<HTMLElement>("#c, #canli, #bvsahne"))
        ucur(e, `matrix(${1 / r},0,0,${1 / r},${-x / r},${-y / r})`, yerinde);
    }
    if (!vardi && ucuyor && hareketler.every((h) => h.playState === "finished")) {
      vardi = true;
      M.gecis = false; // from here on a touch means the map, not the flight
      for (const h of hareketler.splice(1)) h.cancel(); // and the new picture moves by itself
    }
    if (!(vardi && M.olcu.zeminTam) && gecen < EN_COK_MS) {
      requestAnimationFrame(bak);
      return;
    }
    M.gecis = false;
    document.documentElement.classList.remove("bv-gecis");
    const solma = ust!.animate([{}, { opacity: 0 }], { duration: SOLMA_MS, fill: "both" });
    solma.onfinish = () => {
      if (no === benimNo) gecisBitir();
    };
  };
  requestAnimationFrame(bak);
}
