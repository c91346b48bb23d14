// The companion in the courtyard: his statue, or his figure where it does not come.
import { BV } from "../../core/bv";
import { sakliYoldas, yoldasTuru } from "../../core/sakli-yoldas";
import type { Durum } from "../../core/tipler";
import { gorunumTam } from "../../shell/gorunum";
import { resimKoy } from "../../shell/taslak";
import { durum } from "./sayfa";

const bul = (id: string) => document.getElementById(id)!;

let tur = "aslan";
export function yoldasOku(): void {
  if (sakliYoldas()?.kod) tur = yoldasTuru();
}

interface Figur extends HTMLCanvasElement {
  alan: number;
}
let figurler: Figur[] = [];
function yoldasCiz(d: Durum): void {
  const buyuk = d.yoldasSv >= 10;
  const f = figurler[buyuk ? 1 : 0];
  const c = bul("yoldas").querySelector("canvas")!.getContext("2d")!;
  if (!f) return;
  const { width: en, height: boy } = c.canvas;
  const k = Math.min(en / f.width, boy / f.height) * (buyuk ? 0.96 : 0.62);
  c.clearRect(0, 0, en, boy);
  c.imageSmoothingQuality = "high";
  c.drawImage(f, (en - f.width * k) / 2, boy - f.height * k, f.width * k, f.height * k);
}
/** When the statue does not come, the companion's figure is cut from its sheet and stands there instead. */
export function yoldasFigurKur(): void {
  void gorunumTam().then(() => {
    if (bul("yoldas").classList.contains("heykelli")) return;
    window.brenvaldFigurler!(`gorsel/hayvan-${tur}.webp`, 3)
      .then((f) => {
        figurler = f as Figur[];
        yoldasCiz(durum());
      })
      .catch(() => {});
  });
}

let sonSv = 0;
export function dostCiz(d: Durum): void {
  heykelCiz(d);
  if (d.yoldasSv === sonSv) return;
  sonSv = d.yoldasSv;
  yoldasCiz(d);
}
function heykelCiz(d: Durum): void {
  const el = bul("yoldas");
  const img = el.querySelector<HTMLImageElement>(".hk")!;
  img.onload ??= () => el.classList.add("heykelli");
  resimKoy(img, `gorsel/dost/heykel-${tur}.webp`);
  const t = BV.dostR(d);
  const renk = BV.KY_RENK[t];
  el.classList.toggle("ruhlu", t > 0);
  el.style.setProperty("--ruh", renk ?? "");
  img.style.filter = t
    ? `drop-shadow(0 3px 4px rgba(0,0,0,.55)) drop-shadow(0 0 ${6 + 3 * t}px ${renk}) drop-shadow(0 0 ${2 * t}px ${renk})`
    : "";
}
