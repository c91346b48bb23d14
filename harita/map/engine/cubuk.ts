// Lines as a graphics chip paints them quickly. To smooth a stroked path it paints the whole surface several times over: a single
// short one takes longer than all else on the map, and for seconds five times the surface's memory. Bars from point to point cost
// next to nothing, and look the same.
import { type Firca, yuzeyAc } from "./yuzey";

/** A bar may leave its curve by so many pixels. */
const SAPMA = 0.2;
const TAM = 2 * Math.PI;
/** What stands for a round end, as a share of the line's width. */
const UC = 0.39;
/** Half the turn of a corner at which bars that only touch leave a gap, as a tangent. */
const KESKIN = 0.2;

interface Cubuk {
  x: number;
  y: number;
  boy: number;
  aci: number;
}
function cubuklar(noktalar: readonly number[]): Cubuk[] {
  const liste: Cubuk[] = [];
  for (let i = 2; i < noktalar.length; i += 2) {
    const [x, y] = [noktalar[i - 2]!, noktalar[i - 1]!];
    const [dx, dy] = [noktalar[i]! - x, noktalar[i + 1]! - y];
    if (dx || dy) liste.push({ x, y, boy: Math.hypot(dx, dy), aci: Math.atan2(dy, dx) });
  }
  return liste;
}
/** How sharply the line turns from one bar to the next. */
const keskinlik = (a: Cubuk, b: Cubuk): number => Math.abs(Math.tan((b.aci - a.aci) / 2));

/** So many pixels at most are stroked on a surface of their own. */
const KUCUK_EN_COK = 1 << 20;
let kucuk: Firca | undefined;

/** The path that is being drawn, as the points between which it runs. */
export class CubukYol {
  private cizgiler: number[][] = [];
  /** The transformation under which it is drawn: a stroke under another one would move it. */
  private yer = 0;
  private eksik = false;

  bosalt(): void {
    this.cizgiler = [];
    this.eksik = false;
  }
  git(yer: number, x: number, y: number): void {
    if (!this.cizgiler.length) this.yer = yer;
    else if (yer !== this.yer) this.eksik = true;
    this.cizgiler.push([x, y]);
  }
  cek(yer: number, x: number, y: number): void {
    const son = this.cizgiler.at(-1);
    if (!son) return this.git(yer, x, y);
    if (yer !== this.yer) this.eksik = true;
    son.push(x, y);
  }
  kapat(): void {
    const [x, y] = this.cizgiler.at(-1) ?? [];
    if (x === undefined) return;
    this.cek(this.yer, x, y!);
    this.git(this.yer, x, y!);
  }
  yay(yer: number, x: number, y: number, rx: number, ry: number, don: number, bas: number, son: number, ters: boolean) {
    const yon = ters ? -1 : 1;
    const aci = yon * (son - bas);
    const donus = yon * (aci >= TAM ? TAM : ((aci % TAM) + TAM) % TAM);
    const n = Math.ceil(Math.abs(donus) / Math.sqrt((8 * SAPMA) / Math.max(rx, ry, SAPMA))) || 1;
    const [c, s] = [Math.cos(don), Math.sin(don)];
    for (let i = 0; i <= n; i++) {
      const a = bas + (donus * i) / n;
      const [px, py] = [rx * Math.cos(a), ry * Math.sin(a)];
      this.cek(yer, x + px * c - py * s, y + px * s + py * c);
    }
  }
  /** It has a form that is not followed here. */
  baska(): void {
    this.eksik = true;
  }

  /** Draws it with the brush's own line; false where bars can't stand for that. */
  ciz(yer: number, g: Firca): boolean {
    const { strokeStyle: boya, lineWidth: en } = g;
    if (this.eksik || yer !== this.yer || typeof boya !== "string" || g.shadowBlur || g.getLineDash().length)
      return false;
    const hepsi = this.cizgiler.map(cubuklar);
    // Where bars lie over each other, light would be added twice: there they only touch.
    const isik = g.globalCompositeOperation !== "source-over";
    if (isik && hepsi.some((liste) => liste.some((c, i) => i > 0 && keskinlik(liste[i - 1]!, c) > KESKIN)))
      return false;
    const uc = g.lineCap === "butt" ? 0 : UC * en;
    // Smoothed ends that only touch let the ground shine through. In a translucent line, bars over each other would show more.
    const enAz = boya.startsWith("#") && g.globalAlpha === 1 && !isik ? 0.25 : 0;
    /** How far a bar reaches over the corner to the next one, so that its outer side is whole. */
    const kose = (a: Cubuk, b: Cubuk) => (isik ? 0 : Math.max(enAz, (en * Math.min(1, keskinlik(a, b))) / 2));
    g.save();
    g.fillStyle = boya;
    const taban = g.getTransform();
    for (const [no, liste] of hepsi.entries()) {
      const noktalar = this.cizgiler[no]!;
      const kapali = Math.hypot(noktalar[0]! - noktalar.at(-2)!, noktalar[1]! - noktalar.at(-1)!) < 0.01;
      for (const [i, c] of liste.entries()) {
        const once = liste[i - 1] ?? (kapali && liste.at(-1));
        const sonra = liste[i + 1] ?? (kapali && liste[0]);
        const bas = once ? kose(once, c) : uc;
        const son = sonra ? kose(c, sonra) : uc;
        g.setTransform(taban);
        g.translate(c.x, c.y);
        g.rotate(c.aci);
        g.fillRect(-bas, -en / 2, bas + c.boy + son, en);
      }
    }
    g.restore();
    return true;
  }
  /** The same where bars can't stand for it: stroked on a small surface, and copied from there. */
  ayriCiz(yer: number, g: Firca): boolean {
    if (this.eksik || yer !== this.yer) return false;
    const { a, b, c, d, e, f } = g.getTransform();
    const pay = 2 + 2 * g.shadowBlur + (g.lineWidth / 2) * Math.max(Math.hypot(a, b), Math.hypot(c, d));
    let [x0, y0, x1, y1] = [Infinity, Infinity, -Infinity, -Infinity];
    for (const n of this.cizgiler)
      for (let i = 0; i < n.length; i += 2) {
        const [x, y] = [a * n[i]! + c * n[i + 1]! + e, b * n[i]! + d * n[i + 1]! + f];
        [x0, y0, x1, y1] = [Math.min(x0, x), Math.min(y0, y), Math.max(x1, x), Math.max(y1, y)];
      }
    [x0, y0] = [Math.max(0, Math.floor(x0 - pay)), Math.max(0, Math.floor(y0 - pay))];
    const en = Math.min(g.canvas.width, Math.ceil(x1 + pay)) - x0;
    const boy = Math.min(g.canvas.height, Math.ceil(y1 + pay)) - y0;
    if (!(en > 0 && boy > 0)) return true; // out of sight
    if (en * boy > KUCUK_EN_COK) return false;

    kucuk ??= yuzeyAc(1, 1);
    Object.assign(kucuk.canvas, { width: en, height: boy }); // also clears it
    for (const ne of [
      "strokeStyle",
      "lineWidth",
      "lineCap",
      "lineJoin",
      "globalAlpha",
      "shadowBlur",
      "shadowColor",
    ] as const)
      Object.assign(kucuk, { [ne]: g[ne] });
    kucuk.setLineDash(g.getLineDash());
    kucuk.setTransform(a, b, c, d, e - x0, f - y0);
    kucuk.beginPath();
    for (const n of this.cizgiler)
      for (let i = 0; i < n.length; i += 2) kucuk[i ? "lineTo" : "moveTo"](n[i]!, n[i + 1]!);
    kucuk.stroke();
    g.save();
    g.resetTransform();
    g.globalAlpha = 1;
    g.shadowColor = "transparent";
    g.drawImage(kucuk.canvas, x0, y0);
    g.restore();
    return true;
  }
}
