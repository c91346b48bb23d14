let cevap: boolean | undefined;
/**
 * Can a canvas be read? Some browsers hand out noise instead, so that nobody is known by how his device draws; a little of it is
 * no matter.
 */
export function okunur(): boolean {
  if (cevap === undefined) {
    const renk = [64, 128, 192, 255];
    const tuval = typeof document === "undefined" ? new OffscreenCanvas(2, 2) : document.createElement("canvas");
    const c = tuval.getContext("2d", { willReadFrequently: true }) as CanvasRenderingContext2D;
    c.fillStyle = `rgb(${renk.slice(0, 3)})`;
    c.fillRect(0, 0, 2, 2);
    cevap = c.getImageData(0, 0, 2, 2).data.every((v, i) => Math.abs(v - renk[i % 4]!) < 8);
  }
  return cevap;
}
