// Everything that opens inside the room's frame: one sheet at a time.
import type { IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import type { SesKisisi } from "../../core/sozlesme";
import { h, type Isaret } from "../../shell/isaret";
import { oyuncuAvatar } from "../../shell/oyuncu";
import { satir, yazilan } from "../../shell/parca";
import { type Eylem, type Icerik, type Pencere, pencereAc, type Secenek } from "../../shell/pencere";
import { odadakiler, odaHata } from "./oda";

export const sayfa = (icerik: () => Icerik, eylemler?: Record<string, Eylem>, secenek?: Secenek): Pencere =>
  pencereAc("bvsesk", icerik, eylemler, { ...secenek, sinif: "odada" });

export const rolAdi = (rol = ""): string => (Object.hasOwn(BV.IK_ROL_AD, rol) ? BV.IK_ROL_AD[rol]! : rol);

/** Asks who is in the room; without an answer the sheet closes. */
export function kisileriAl(p: Pencere, al: (kisiler: SesKisisi[]) => void): void {
  odadakiler().then(
    (kisiler) => {
      al(kisiler);
      p.ciz();
    },
    (e: IstekHatasi) => {
      if (!p.acik()) return;
      p.kapat();
      odaHata(e);
    },
  );
}
/** Those who sit before those who listen; in the server's order where nothing else decides. */
export const oturanlarOnce = (a: SesKisisi, b: SesKisisi): number => Number(b.koltuk >= 0) - Number(a.koltuk >= 0);
export const kisiSatiri = (k: SesKisisi, { son, benim }: { son?: Isaret; benim?: boolean } = {}): Isaret =>
  satir({
    resim: oyuncuAvatar(k),
    ad: yazilan(k.ad),
    yazi: h`${k.koltuk >= 0 ? "Koltukta" : "Dinliyor"}${!son && k.rol && ` · ${rolAdi(k.rol)}`}`,
    son: son ?? false,
    hal: !!benim && "secili",
    ...(!benim && { is: "kisi" }),
    veri: { id: k.id },
  });
