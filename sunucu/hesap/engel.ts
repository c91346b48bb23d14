// Who is kept out of the game or of its talk, and for how long. Every end is a stored time: nobody has to lift anything.
import { isim, kalanMs, sureSoyle } from "../../harita/core/yardimci";
import type { EngelK, Oyuncu } from "../tipler";
import { Ret } from "../yol";
import { yoneticiMi } from "./yonetici";

export const suren = (e: EngelK | undefined, simdi = Date.now()): EngelK | undefined =>
  e && (e.bitis === null || e.bitis > simdi) ? e : undefined;

/** On holiday nobody attacks him or scouts him. */
export const tatilde = (h: Oyuncu, simdi?: number): boolean => !!suren(h.tatil, simdi);

/** What keeps him out: of a ban and a holiday the one that ends last. */
export function girisEngeli(h: Oyuncu, simdi = Date.now()): (EngelK & { tatil?: true }) | undefined {
  const yasak = suren(h.yasak, simdi);
  const tatil = suren(h.tatil, simdi);
  if (yoneticiMi(h) || (!yasak && !tatil)) return undefined;
  const bitisi = (e: EngelK | undefined) => (e ? (e.bitis ?? Infinity) : 0);
  return bitisi(tatil) >= bitisi(yasak) ? { ...tatil!, tatil: true } : yasak;
}

/** In figures, and with its zone: whoever reads it may know no Turkish month, and live elsewhere. */
const TARIH: Intl.DateTimeFormatOptions = {
  timeZone: "Europe/Istanbul",
  day: "2-digit",
  month: "2-digit",
  year: "numeric",
  hour: "2-digit",
  minute: "2-digit",
  timeZoneName: "short",
};
export function girebilir(h: Oyuncu): void {
  const engel = girisEngeli(h);
  if (!engel) return;
  const bitis =
    engel.bitis === null ? "süresiz" : `bitiş ${isim(new Date(engel.bitis).toLocaleString("tr-TR", TARIH))}`;
  throw new Ret(403, `${engel.tatil ? "Hesabın donduruldu" : "Hesabın yasaklandı"} · ${bitis}`);
}

/** What others see of somebody begins with a castle on the map: accounts cost nothing. */
export function haritadaOl(h: Oyuncu): void {
  if (h.x === null) throw new Ret(409, "Kalenin haritada yeri yok");
}
/** May he write where everybody reads? */
export function genelYazabilir(h: Oyuncu): void {
  const kalan = kalanMs(h.susturma);
  if (kalan) throw new Ret(403, `Genel sohbete ${sureSoyle(kalan)} yazamazsın`);
}
