import { hesapOku } from "./baglanti";
import { kanca } from "./kanca";
import { kopru, kopruVar } from "./kopru";
import { oyuncuBasladi } from "./satin-gelen";

/** Whether the phone's store can sell gems here. */
export function playVar(): boolean {
  return kopruVar("satinAl");
}

/** Opens the store's payment sheet. What comes of it arrives through `bvSatinGeldi` or `bvSatinHata`. */
export function elmasAl(k: string): "" | "hesap" | "yok" {
  const hesap = hesapOku();
  if (!hesap) return "hesap";
  if (!kopruVar("satinAl")) return "yok";
  oyuncuBasladi();
  kanca("bvBilgi", "Google Play ödeme penceresi açılıyor…");
  kopru("satinAl", `elmas_${k}`, String(hesap.id));
  return "";
}
