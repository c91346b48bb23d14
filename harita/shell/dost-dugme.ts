import { depo } from "../core/yardimci";

const YEDEK = "gorsel/dost/dost-dugme.webp";
/** The round picture of the player's companion; any code that is no plain word gets the paw. */
export function dostDugme(): string {
  const kod = depo.json<{ kod?: unknown }>("brenvald_yoldas")?.kod;
  return typeof kod === "string" && /^[a-z]+$/.test(kod) ? `gorsel/dost/dost-dugme-${kod}.webp` : YEDEK;
}
/** For an `error` listener: a missing picture becomes the paw, once. */
export function dostDugmeYedek(img: HTMLImageElement): void {
  if (img.getAttribute("src") !== YEDEK) img.src = YEDEK;
}
