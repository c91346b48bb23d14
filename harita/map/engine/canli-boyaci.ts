// Who paints what lives: a worker, or the page itself where there is none or it has broken.
import { BV } from "../../core/bv";
import type { CanliIstek } from "./canli-isci";
import betik from "./canli-isci?worker&url";
import { aceleIsci } from "./isci";
import { KayitKalemi } from "./kalem";
import type { Boyama, Oynatici } from "./oynat";
import type { Firca, Resim } from "./yuzey";

/** The canvases that show: one of them at a time, while the other is painted for another view. */
export let tuvaller: HTMLCanvasElement[] = [];
let isci: Worker | undefined;
let sayfa: Oynatici | undefined;
/** It is painted before `boyat` returns. */
export const hemenBoyar = (): boolean => !isci;
export const boyaciHazir = (): boolean => !!(isci || sayfa);

let numaralar = new WeakMap<Resim, number>();
let sonNo = 0;
let birakilan: number[] = [];
/** What nobody can draw any more need not be kept there either. */
const gidenler = new FinalizationRegistry<number>((no) => birakilan.push(no));
let yeniler: Promise<[number, Resim] | undefined>[] = [];
let yeniResimler: [number, Resim][] = [];
function resimNo(resim: Resim): number {
  let no = numaralar.get(resim);
  if (no === undefined) {
    no = ++sonNo;
    numaralar.set(resim, no);
    gidenler.register(resim, no);
    if (sayfa) yeniResimler.push([no, resim]);
    else
      yeniler.push(
        createImageBitmap(resim).then(
          (kopya) => [no!, kopya],
          () => undefined,
        ),
      );
  }
  return no;
}
export let kalem = new KayitKalemi(resimNo);

function tuvalAc(): void {
  tuvaller = [0, 1].map(() => document.createElement("canvas"));
}
let bitti: (() => void) | undefined;
/** `degisti`: there are other canvases, and all is to be painted again. */
export function boyaciKur(degisti: () => void): void {
  tuvalAc();
  const sayfada = async () => {
    const { Oynatici } = await import("../iscisiz");
    sayfa = new Oynatici(tuvaller.map((c) => c.getContext("2d") as Firca));
    degisti();
  };
  if (typeof Worker === "undefined" || !("transferControlToOffscreen" in HTMLCanvasElement.prototype))
    return void sayfada();
  isci = aceleIsci(betik);
  isci.onmessage = () => bitti?.();
  isci.onerror = (o) => {
    BV.taniGonder?.(`CANLI ISCI KAPANDI ${o.message}`);
    isci!.terminate();
    isci = bitti = undefined;
    [numaralar, yeniler, birakilan, kalem] = [new WeakMap(), [], [], new KayitKalemi(resimNo)];
    tuvalAc();
    void sayfada();
  };
  const devredilen = tuvaller.map((c) => c.transferControlToOffscreen());
  yolla({ t: "tuval", tuvaller: devredilen }, devredilen);
}
const yolla = (istek: CanliIstek, devir: Transferable[]) => isci!.postMessage(istek, devir);

/** Hands over what the brush has written down. */
export async function boyat(gorunmez: boolean, tamam: () => void): Promise<void> {
  const giden = birakilan;
  birakilan = [];
  const kayit = kalem.al();
  if (sayfa) {
    sayfa.oynat({ ...kayit, resimler: yeniResimler, birakilan: giden });
    yeniResimler = [];
    return tamam();
  }
  bitti = tamam;
  const gelen = yeniler;
  yeniler = [];
  const resimler = gelen.length ? (await Promise.all(gelen)).filter((r) => !!r) : [];
  const boyama: Boyama = { ...kayit, resimler, birakilan: giden };
  if (isci)
    yolla({ t: "boya", gorunmez, ...boyama }, [kayit.komutlar.buffer, ...resimler.map(([, r]) => r as ImageBitmap)]);
}
