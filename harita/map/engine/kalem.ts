// The brush of what lives on the map. Its drawers draw as on a canvas, but what they do is only written down, as numbers: another
// thread paints it (`oynat.ts`), and the page's own has time for fingers.
import type { Resim } from "./yuzey";

/** What is written down: one of these, how many numbers follow, and they. Texts and pictures are numbers, too. */
export enum Komut {
  save,
  restore,
  translate,
  rotate,
  scale,
  clip,
  beginPath,
  closePath,
  moveTo,
  lineTo,
  quadraticCurveTo,
  arc,
  ellipse,
  rect,
  roundRect,
  fill,
  stroke,
  fillRect,
  drawImage,
  setLineDash,
  globalAlpha,
  lineWidth,
  lineDashOffset,
  shadowBlur,
  shadowColor,
  fillStyle,
  strokeStyle,
  globalCompositeOperation,
  lineCap,
  lineJoin,
  /** Gradients have numbers of their own, which a fill or a stroke names as -1 - number. */
  createLinearGradient,
  createRadialGradient,
  addColorStop,
  /** A picture in exactly this size, for one that stands still. */
  boydaCiz,
  /** From here on another surface is painted: its number and size. It begins empty. */
  yuzey,
  /** From here to the next surface all is only kept. */
  duranBasla,
  /** What was kept last is drawn here: how far it is shifted. */
  duranCiz,
}
/** A picture that only the painter has; the page knows its number there, and its size. */
export class UzakResim {
  constructor(
    readonly no: number,
    readonly width: number,
    readonly height: number,
  ) {}
}
/** What the drawers of the map draw with. A canvas has it all; texts are stamps (`damga.ts`). */
export type Kalem = Pick<
  CanvasRenderingContext2D,
  Exclude<keyof typeof Komut, "addColorStop" | "boydaCiz" | "yuzey" | "duranBasla" | "duranCiz">
> & {
  drawImage(
    resim: CanvasImageSource | UzakResim,
    ...yer: [x: number, y: number, w: number, h: number, hx: number, hy: number, en: number, boy: number]
  ): void;
};

class Gecis implements CanvasGradient {
  constructor(
    private readonly kalem: KayitKalemi,
    readonly no: number,
  ) {}
  addColorStop(yer: number, renk: string): void {
    this.kalem.yaz(Komut.addColorStop, this.no, yer, this.kalem.yazi(renk));
  }
}

/** Colours that change with every frame would fill the memory in the end. */
const EN_COK_YAZI = 4000;

export class KayitKalemi implements Kalem {
  private v = new Float32Array(1 << 14);
  private n = 0;
  private bilinen = new Map<string, number>();
  private yeni: string[] = [];
  private gecisler = 0;
  /** The only property that drawers also read. */
  private opak = 1;
  private readonly opaklar: number[] = [];
  /** The pictures of what is kept: the painter needs them for as long. */
  private duranlar: (Resim | UzakResim)[] = [];
  private duranda = false;
  /** `resimNo` gives the number by which the painter knows a picture. */
  constructor(private readonly resimNo: (resim: Resim | UzakResim) => number) {}

  yaz(komut: Komut, ...sayilar: number[]): void {
    if (this.n + sayilar.length + 2 > this.v.length) {
      const eski = this.v;
      this.v = new Float32Array(2 * eski.length);
      this.v.set(eski);
    }
    this.v[this.n++] = komut;
    this.v[this.n++] = sayilar.length;
    for (let i = 0; i < sayilar.length; i++) this.v[this.n++] = sayilar[i]!;
  }
  yazi(metin: string): number {
    let no = this.bilinen.get(metin);
    if (no === undefined) {
      no = this.bilinen.size;
      this.bilinen.set(metin, no);
      this.yeni.push(metin);
    }
    return no;
  }
  /** What was drawn since the last time, and the texts that the painter doesn't know yet: with `bastan` it forgets the others. */
  al() {
    const kayit = {
      komutlar: this.v.slice(0, this.n),
      yazilar: this.yeni,
      bastan: this.yeni.length === this.bilinen.size,
    };
    this.n = this.gecisler = 0;
    this.yeni = [];
    if (this.bilinen.size > EN_COK_YAZI) this.bilinen.clear();
    return kayit;
  }
  private resim(resim: Resim | UzakResim): number {
    if (this.duranda) this.duranlar.push(resim);
    return this.resimNo(resim);
  }
  boydaCiz(resim: Resim | UzakResim, x: number, y: number, en: number, boy: number): void {
    this.yaz(Komut.boydaCiz, this.resim(resim), x, y, en, boy);
  }
  /** From here on that surface is painted, which begins empty. */
  yuzey(no: number, en: number, boy: number): void {
    this.yaz(Komut.yuzey, no, en, boy);
    this.gecisler = 0;
    this.duranda = false;
  }
  /** What is drawn from here to the next surface shows wherever `duranCiz` stands, until this is called again. */
  duranBasla(): void {
    this.yaz(Komut.duranBasla);
    this.gecisler = 0;
    this.duranda = true;
    this.duranlar = [];
  }
  duranCiz(x: number, y: number): void {
    this.yaz(Komut.duranCiz, x, y);
  }
  private boya(komut: Komut, b: string | CanvasGradient | CanvasPattern): void {
    this.yaz(komut, b instanceof Gecis ? -1 - b.no : this.yazi(b as string));
  }
  private gecis(komut: Komut, ...yer: number[]): Gecis {
    this.yaz(komut, ...yer);
    return new Gecis(this, this.gecisler++);
  }

  /** How many states are saved. */
  get derinlik(): number {
    return this.opaklar.length;
  }
  save(): void {
    this.opaklar.push(this.opak);
    this.yaz(Komut.save);
  }
  restore(): void {
    this.opak = this.opaklar.pop() ?? 1;
    this.yaz(Komut.restore);
  }
  translate(x: number, y: number): void {
    this.yaz(Komut.translate, x, y);
  }
  rotate(aci: number): void {
    this.yaz(Komut.rotate, aci);
  }
  scale(x: number, y: number): void {
    this.yaz(Komut.scale, x, y);
  }
  clip(): void {
    this.yaz(Komut.clip);
  }
  beginPath(): void {
    this.yaz(Komut.beginPath);
  }
  closePath(): void {
    this.yaz(Komut.closePath);
  }
  moveTo(x: number, y: number): void {
    this.yaz(Komut.moveTo, x, y);
  }
  lineTo(x: number, y: number): void {
    this.yaz(Komut.lineTo, x, y);
  }
  quadraticCurveTo(...n: [number, number, number, number]): void {
    this.yaz(Komut.quadraticCurveTo, ...n);
  }
  arc(x: number, y: number, r: number, bas: number, son: number, ters?: boolean): void {
    this.yaz(Komut.arc, x, y, r, bas, son, Number(!!ters));
  }
  ellipse(x: number, y: number, rx: number, ry: number, don: number, bas: number, son: number, ters?: boolean): void {
    this.yaz(Komut.ellipse, x, y, rx, ry, don, bas, son, Number(!!ters));
  }
  rect(x: number, y: number, en: number, boy: number): void {
    this.yaz(Komut.rect, x, y, en, boy);
  }
  roundRect(x: number, y: number, en: number, boy: number, r: number): void {
    this.yaz(Komut.roundRect, x, y, en, boy, r);
  }
  fill(): void {
    this.yaz(Komut.fill);
  }
  stroke(): void {
    this.yaz(Komut.stroke);
  }
  fillRect(x: number, y: number, en: number, boy: number): void {
    this.yaz(Komut.fillRect, x, y, en, boy);
  }
  drawImage(resim: CanvasImageSource | UzakResim, ...yer: number[]): void {
    this.yaz(Komut.drawImage, this.resim(resim as Resim | UzakResim), ...yer);
  }
  setLineDash(parcalar: number[]): void {
    this.yaz(Komut.setLineDash, ...parcalar);
  }
  createLinearGradient(...yer: [number, number, number, number]): CanvasGradient {
    return this.gecis(Komut.createLinearGradient, ...yer);
  }
  createRadialGradient(...yer: [number, number, number, number, number, number]): CanvasGradient {
    return this.gecis(Komut.createRadialGradient, ...yer);
  }
  get globalAlpha(): number {
    return this.opak;
  }
  set globalAlpha(opak: number) {
    if (!(opak >= 0 && opak <= 1)) return; // as on a canvas
    this.opak = opak;
    this.yaz(Komut.globalAlpha, opak);
  }
  set lineWidth(en: number) {
    this.yaz(Komut.lineWidth, en);
  }
  set lineDashOffset(kay: number) {
    this.yaz(Komut.lineDashOffset, kay);
  }
  set shadowBlur(n: number) {
    this.yaz(Komut.shadowBlur, n);
  }
  set shadowColor(renk: string) {
    this.yaz(Komut.shadowColor, this.yazi(renk));
  }
  set fillStyle(b: string | CanvasGradient | CanvasPattern) {
    this.boya(Komut.fillStyle, b);
  }
  set strokeStyle(b: string | CanvasGradient | CanvasPattern) {
    this.boya(Komut.strokeStyle, b);
  }
  set globalCompositeOperation(ne: GlobalCompositeOperation) {
    this.yaz(Komut.globalCompositeOperation, this.yazi(ne));
  }
  set lineCap(ne: CanvasLineCap) {
    this.yaz(Komut.lineCap, this.yazi(ne));
  }
  set lineJoin(ne: CanvasLineJoin) {
    this.yaz(Komut.lineJoin, this.yazi(ne));
  }
}
