// How wide a text of the map's labels is, in device pixels.
import { ciz } from "./kare";

const PUNTO = 50;
let c: CanvasRenderingContext2D | undefined;
const enler = new Map<string, number>();

function firca(): CanvasRenderingContext2D {
  if (c) return c;
  c = document.createElement("canvas").getContext("2d")!;
  const yaz = () => {
    c!.font = `800 ${PUNTO}px ${getComputedStyle(document.body).fontFamily}`;
  };
  yaz();
  // The page's own font comes later: what was laid out for another one is laid out again.
  if (document.fonts.status !== "loaded")
    void document.fonts.ready.then(() => {
      enler.clear();
      yaz();
      ciz();
    });
  return c;
}
export function yaziEn(metin: string, punto: number): number {
  let en = enler.get(metin);
  if (en === undefined) {
    if (enler.size > 4000) enler.clear();
    en = firca().measureText(metin).width / PUNTO;
    enler.set(metin, en);
  }
  return en * punto;
}
