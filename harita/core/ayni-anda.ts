// Two windows may save in the same instant, each before it can read what the other has stored: then the later record lacks the
// other window's step. Every record names the one that it was made from; who finds his own step missing takes it once more.
import { birlestir, tamam } from "./kural/birlestir";
import type { Durum } from "./tipler";
import { jeton, nesneMi } from "./yardimci";
import type { KayitliDurum } from "./yeni-durum";

/** Longer than this no browser keeps a change from another window. */
const OMUR_MS = 5000;
interface Yazim {
  iz: string;
  onceki: string;
  taban: string;
  metin: string;
  t: number;
}
let yazimlar: Yazim[] = [];

/** Marks a record that is about to be stored. */
export function izle(kayit: KayitliDurum): void {
  kayit._onceki = kayit._iz;
  kayit._iz = jeton();
}
/** Notes what was stored, and in whose place. */
export function yazildi({ _iz: iz, _onceki: onceki }: KayitliDurum, taban: string | null, metin: string): void {
  const t = performance.now();
  yazimlar = yazimlar.filter((y) => t - y.t < OMUR_MS);
  if (typeof onceki === "string" && taban) yazimlar.push({ iz: String(iz), onceki, taban, metin, t });
}

/** Another window has stored `gelen`. Gives the castle with both steps when this window's own is missing in the present one. */
export function kayipAdim(gelen: string, simdiki: string): Durum | null {
  const kayit: unknown = JSON.parse(gelen);
  const ilk = nesneMi(kayit) ? yazimlar.findIndex((y) => y.onceki === kayit._onceki) : -1;
  const { _iz, _onceki } = JSON.parse(simdiki) as KayitliDurum;
  const son = yazimlar.at(-1);
  if (ilk < 0 || !son || son.iz === _iz || son.iz === _onceki) return null;
  const { taban } = yazimlar[ilk]!;
  const { metin } = son;
  yazimlar = [];
  const onun = tamam(JSON.parse(simdiki));
  const d = { ...birlestir(JSON.parse(taban), JSON.parse(metin), onun), _iz: onun._iz, _onceki: onun._onceki };
  return JSON.stringify(d) === JSON.stringify(onun) ? null : d;
}
