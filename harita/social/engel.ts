// What the server tells of attacks that happened, and whom the player does not want to hear.

import { adlarAynen, disariCevir } from "../core/dil";
import { yayimla } from "../core/kanca";
import { kopru } from "../core/kopru";
import type { DepoAdi } from "../core/saklanan";
import type { Olay } from "../core/sozlesme";
import { depo, nesneMi, sayi } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { saldiriYolda } from "./gelen";

const ALARM_MS = 5000;

/** A defended castle or a scout's visit: said once, with the red frame for an attack. */
function bvOlayGeldi(olay: Olay<"savunma" | "gozetlendi">): void {
  const { posta } = olay;
  if (!posta?.baslik) return;
  const baslik = adlarAynen(posta.baslik, () => [(posta.veri as { ad?: string } | undefined)?.ad]);
  // Whoever watches his walls sees the fight before its outcome.
  const soyle = () => {
    if (window.bvSavasSuruyor?.(posta)) {
      setTimeout(soyle, 1000);
      return;
    }
    bilgi(`⚠ ${baslik}`);
    window.bvUstGuncelle?.();
  };
  soyle();
  const saldiri = olay.tip === "savunma";
  if (saldiri) {
    window.bvAlarm?.(true);
    setTimeout(() => {
      if (!saldiriYolda()) window.bvAlarm?.(false);
    }, ALARM_MS);
  }
  const ada = posta.veri?.tip === "savunma" && posta.veri.yer === "ada";
  kopru(
    "bildirim",
    disariCevir(saldiri ? `${ada ? "Adana" : "Kalene"} saldırıldı!` : "Gözetlendin"),
    disariCevir(baslik),
  );
}

// Names are players' texts: whatever is filed under them lies in tables without a prototype.
type Tablo = Record<string, unknown>;
const oku = (anahtar: DepoAdi): Tablo => {
  const t = depo.json<unknown>(anahtar);
  return Object.assign(Object.create(null), nesneMi(t) ? t : null);
};
const yaz = (anahtar: DepoAdi, t: Tablo) => depo.yaz(anahtar, JSON.stringify(t));

const NO = "brenvald_engel_id";
const AD = "brenvald_engel";

/** The account behind a name, as far as private messages have told it; 0 when unknown. */
const kimlik = (ad: string, id?: number): number => sayi(id) || sayi(Number(oku("brenvald_mesaj_kim")[ad] ?? 0));

/** A block by name becomes one by account as soon as it is known: it then follows the player to his next name. */
function tasi(ad: string, id: number): void {
  const adlar = oku(AD);
  if (!id || !(ad in adlar)) return;
  delete adlar[ad];
  yaz(NO, Object.assign(oku(NO), { [id]: ad }));
  yaz(AD, adlar);
}

function bvEngelli(ad: string, id?: number): boolean {
  const no = kimlik(ad, id);
  if (no && no in oku(NO)) return true;
  if (!(ad in oku(AD))) return false;
  tasi(ad, no);
  return true;
}
function bvEngelDegistir(ad: string, id?: number): void {
  const no = kimlik(ad, id);
  const engelli = bvEngelli(ad, no);
  const nolar = oku(NO);
  const adlar = oku(AD);
  if (engelli) {
    delete nolar[no];
    delete adlar[ad];
  } else if (no) nolar[no] = ad;
  else adlar[ad] = 1;
  yaz(NO, nolar);
  yaz(AD, adlar);
}

declare global {
  interface Window {
    bvEngelli?: typeof bvEngelli;
    bvEngelDegistir?: typeof bvEngelDegistir;
  }
}
export function engelKur(): void {
  yayimla({ bvOlayGeldi, bvEngelli, bvEngelDegistir });
  for (const ad of Object.keys(oku(AD))) tasi(ad, kimlik(ad));
}
