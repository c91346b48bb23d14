// How creatures look: one film for five levels each.
import { h, type Isaret } from "../../shell/isaret";
import { Film, type FilmKaresi, ilkKareZemini } from "../engine/film";

export const YARATIK_AD = ["Gölge Kurt", "Kaya Devi", "Çöl Akrebi", "Minotor", "Mavi Ejderha", "Ateş Ejderhası"];
export const kusak = (sv: number): number => Math.min(5, Math.floor((Math.max(1, sv) - 1) / 5));

/** Of an event's creature, and how high its frames are. */
const [ETK_KARE, ETK_BOY] = [12, 384];
const KARE = 30;
const YARATIK = YARATIK_AD.map((_, k) => new Film(`yaratik-${k + 1}`, 256));
const etkinlikler = new Map<string, Film>();

/** For cards. Size 1 is sharp in their heads, and a phone's map has mostly loaded it. */
export const ilkKare = (ad: string, ...kademeler: number[]): Isaret =>
  h`<i class="yk-res" style="background:${ilkKareZemini(ad, kademeler)}"></i>`;
export const yaratikKarti = (sv: number, ...kademeler: number[]): Isaret =>
  ilkKare(`yaratik-${kusak(sv) + 1}`, ...kademeler);

export const yaratikKaresi = (sv: number, no: number, boy: number): FilmKaresi | undefined =>
  YARATIK[kusak(sv)]!.kare(no % KARE, boy);
export function etkinlikKaresi(ad: string, no: number, boy: number): FilmKaresi | undefined {
  let film = etkinlikler.get(ad);
  if (!film) {
    film = new Film(ad, ETK_BOY);
    etkinlikler.set(ad, film);
  }
  return film.kare(no % ETK_KARE, boy);
}
