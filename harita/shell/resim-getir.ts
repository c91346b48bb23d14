// Pictures that are fetched before anybody asks for them: one after another, while the screen has nothing else to do.

/** Held, so that the browser keeps them at hand. */
const elde: HTMLImageElement[] = [];
const bosta = (is: () => void): void => {
  if ("requestIdleCallback" in window) requestIdleCallback(is, { timeout: 3000 });
  else setTimeout(is, 200);
};

function siradaki(kalan: string[]): void {
  const ad = kalan.shift();
  if (!ad) return;
  const img = document.createElement("img"); // an `Image` would be decoded at once, and all of them are 30 MB
  img.onload = img.onerror = () => bosta(() => siradaki(kalan));
  img.src = `gorsel/${ad}.webp`;
  elde.push(img);
}
/** By their names in the folder of pictures. */
export function resimleriGetir(adlar: readonly (string | undefined)[]): void {
  const kalan = [...new Set(adlar)].filter((ad) => !!ad) as string[];
  bosta(() => siradaki(kalan));
}
