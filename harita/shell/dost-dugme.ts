// The round pictures of the two heroes.
import { sakliYoldas } from "../core/sakli-yoldas";
import { depo } from "../core/yardimci";

const YEDEK = "gorsel/dost/dost-dugme.webp";
/** The round picture of the player's companion; any code that is no plain word gets the paw. */
export function dostDugme(): string {
  const kod = sakliYoldas()?.kod;
  return typeof kod === "string" && /^[a-z]+$/.test(kod) ? `gorsel/dost/dost-dugme-${kod}.webp` : YEDEK;
}
/** For an `error` listener: a missing picture becomes the paw, once. */
export function dostDugmeYedek(img: HTMLImageElement): void {
  if (img.getAttribute("src") !== YEDEK) img.src = YEDEK;
}

const KOMUTAN = "bv_komdug";
let komutan = depo.oku(KOMUTAN);
/** The commander's; "" for a medal, null until his record is there for the first time. */
export const komutanDugme = (): string | null => komutan;
export function komutanDugmeYaz(src: string): void {
  if (src !== komutan) depo.yaz(KOMUTAN, src);
  komutan = src;
  window.bvSagKur?.();
}
