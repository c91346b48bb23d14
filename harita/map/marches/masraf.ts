// The lava that an army's road costs: paid when it is sent, and given back once when it does not set out after all.
import { BV } from "../../core/bv";
import type { Ordu } from "../../core/tipler";
import { askerToplam, sayi, tr } from "../../core/yardimci";
import { durumDegistir } from "../../shell/durum-degistir";
import type { Rota } from "./kayitlar";

/** What was paid for an army that may still be refused. */
const odenen = new WeakMap<Ordu, number>();

/** False when the player has too little, which he is told. */
export function masrafOde(ordu: Ordu, lav = BV.seferMasraf(askerToplam(ordu))): boolean {
  if (!lav) return true;
  odenen.set(ordu, lav);
  return durumDegistir((d) => {
    const sende = sayi(d.ate);
    if (sende < lav) return `Lav yetmiyor: bu ordu için ${tr(lav)} gerekir (sende ${tr(Math.floor(sende))})`;
    d.ate = sende - lav;
    return "";
  });
}
/** Who takes over what was paid for an army gives it back himself. */
export function masrafAl(ordu: Ordu | undefined): number {
  const lav = (ordu && odenen.get(ordu)) ?? 0;
  if (ordu) odenen.delete(ordu);
  return lav;
}
export function masrafIade(ordu: Ordu | undefined): void {
  const lav = masrafAl(ordu);
  if (!lav) return;
  durumDegistir((d) => {
    d.ate = sayi(d.ate) + lav;
  });
}
/** A load that comes back does not count against the day's limit. */
export function yukDondu(r: Rota): void {
  const yuk = r.tur === "yardim" && r.yuk;
  if (yuk) durumDegistir((d) => BV.gonderYaz(d, -(yuk.dem + yuk.ate)));
}
