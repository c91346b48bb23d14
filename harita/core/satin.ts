import { BV } from "./bv";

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
