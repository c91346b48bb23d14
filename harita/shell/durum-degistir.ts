import { BV } from "../core/bv";
import type { Durum } from "../core/tipler";
import { bilgi } from "./bilgi";
import { pencereleriCiz } from "./pencere";

/** What a rule answers: nothing or an empty text means done; a text, `false` or a record with `hata` is a refusal. */
type KuralSonucu = unknown;

function ret(sonuc: KuralSonucu): string | true | null {
  if (typeof sonuc === "string") return sonuc || null;
  if (sonuc === false) return true;
  if (typeof sonuc === "object" && sonuc !== null && "hata" in sonuc && sonuc.hata) return String(sonuc.hata);
  return null;
}

/**
 * The one way to change the player's state from a window: load, apply the rule, and on a refusal say it and stop; else
 * save, tell the open screen and its windows and refresh the top bar. Gives true when the change was made.
 */
export function durumDegistir(kural: (d: Durum) => KuralSonucu, bitince?: string): boolean {
  const durum = BV.yukle();
  const hata = ret(kural(durum));
  if (hata) {
    if (hata !== true) bilgi(hata);
    return false;
  }
  BV.kaydet(durum);
  window.bvDurumDegisti?.();
  window.bvUstGuncelle?.();
  pencereleriCiz();
  if (bitince) bilgi(bitince);
  return true;
}
