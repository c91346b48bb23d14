/**
 * Pictures that scripts create are decoded beside the page as soon as they have loaded, so that no later drawing waits for
 * it. Runs before any module that creates one.
 */
export function resimCozKur(): void {
  const Resim = window.Image;
  if (!Resim || !("decode" in Resim.prototype)) return;
  window.Image = new Proxy(Resim, {
    construct(hedef, degerler): HTMLImageElement {
      const img: HTMLImageElement = Reflect.construct(hedef, degerler);
      img.addEventListener("load", () => void img.decode().catch(() => {}));
      return img;
    },
  });
}
