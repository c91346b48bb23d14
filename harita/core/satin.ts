// Buying: gems in the phone's store, and the stone without which no rally begins.
import { hesapOku } from "./baglanti";
import { BV } from "./bv";
import { kanca } from "./kanca";
import { kopru, kopruVar } from "./kopru";
import { oyuncuBasladi } from "./satin-gelen";

export { satinSonu } from "./satin-gelen";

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

/**
 * The stone that founding a rally needs: from the bag, else bought. Resolves an empty text when it is there, and on the
 * server too, which may have corrected the state meanwhile.
 */
export async function ttasElmasla(): Promise<string> {
  await BV.olayCek();
  const d = BV.yukle();
  if (BV.cantaAdet(d, "ttas") > 0) return "";
  const u = BV.URUN.find((x) => x.k === "ttas");
  if (!u) return "Brenvald Taşı bulunamadı";
  const hata = BV.elmasHarca(structuredClone(d), u.fiyat);
  if (hata) return hata;
  if (!BV.satinAl(d, "ttas")) return "Brenvald Taşı alınamadı";
  BV.kaydet(d);
  await BV.sunucuyaYaz(true);
  return BV.cantaAdet(BV.yukle(), "ttas") > 0 ? "" : "Brenvald Taşı alınamadı, yeniden dene";
}
