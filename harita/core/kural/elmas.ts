// Every gem payment, the bundles, the catalogue's purchases and the trader.

import { BV } from "../bv";
import { terim } from "../dil";
import type { Durum } from "../tipler";
import { adet, ayAnahtari, cantaEkle, haftaAnahtari, sayi, tr } from "../yardimci";
import type { Paket } from "./paket-tablo";

export const AYLIK_ELMAS: number = 3_600_000;
export const HAFTALIK_ELMAS: number = AYLIK_ELMAS;

export function harcananHafta(d: Durum): number {
  return d.harcama?.hafta === haftaAnahtari() ? sayi(d.harcama.ht) : 0;
}
export function harcananAy(d: Durum): number {
  return d.harcama?.ay === ayAnahtari() ? sayi(d.harcama.at) : 0;
}
const kalanlar = (d: Durum) => [BV.HAFTALIK_ELMAS - BV.harcananHafta(d), BV.AYLIK_ELMAS - BV.harcananAy(d)] as const;
/** Gems that may still be spent this week and month. */
export function harcamaKalan(d: Durum): number {
  // Who is staff, only a screen knows: the rules also run without one.
  return BV.yoneticiMi?.() ? 1e12 : Math.max(0, Math.min(...kalanlar(d)));
}
export function elmasHarca(d: Durum, n: number): string {
  const tutar = adet(n);
  if (sayi(d.elmas) < tutar) return `Elmas yetmiyor (${tr(tutar)} gerekir)`;
  const kalan = BV.harcamaKalan(d);
  if (tutar > kalan) {
    const [hafta, ay] = kalanlar(d);
    return `${ay <= hafta ? "Aylık" : "Haftalık"} elmas sınırı: en çok ${tr(kalan)} elmas daha harcayabilirsin`;
  }
  d.elmas -= tutar;
  d.harcama = {
    hafta: haftaAnahtari(),
    ht: BV.harcananHafta(d) + tutar,
    ay: ayAnahtari(),
    at: BV.harcananAy(d) + tutar,
  };
  return "";
}

// Bundles
const paketBul = (k: string) => BV.PAKET.find((p) => p.k === k);
/** The bundle record of this week and month. */
function paketKaydi(d: Durum): Required<NonNullable<Durum["paket"]>> {
  const [hafta, ay] = [haftaAnahtari(), ayAnahtari()];
  return {
    hafta,
    hf: { ...(d.paket?.hafta === hafta && d.paket.hf) },
    ay,
    al: { ...(d.paket?.ay === ay && d.paket.al) },
    bir: { ...d.paket?.bir },
  };
}
const DEFTER = { hafta: "hf", ay: "al", bir: "bir" } as const;
export function paketAlindi(d: Durum, k: string): boolean {
  const p = paketBul(k);
  return !!p && !!paketKaydi(d)[DEFTER[p.donem]][k];
}
const urunFiyati = (k: string): number => {
  const u = BV.URUN.find((x) => x.k === k);
  return u?.tamFiyat ?? u?.fiyat ?? 0;
};
export function paketDeger(p: Paket): number {
  return p.deger ?? Object.entries(p.ic).reduce((t, [k, n]) => t + urunFiyati(k) * n, 0);
}
export function paketTamFiyat(p: Paket): number {
  if (p.fiyat !== undefined) return p.fiyat;
  const taslar = Object.entries(p.ic).filter(([k]) => Object.hasOwn(BV.TAS, k));
  return Math.round((BV.paketDeger(p) - taslar.reduce((t, [k, n]) => t + (urunFiyati(k) / 2) * n, 0)) / 2);
}
export function paketFiyat(p: Paket): number {
  const tam = BV.paketTamFiyat(p);
  return BV.KAMPANYA ? Math.max(1, Math.round(tam * BV.KAMPANYA_KAT)) : tam;
}
/** A bought VIP card starts at once when no VIP runs. */
function vipBaslat(d: Durum): void {
  if (!BV.vipKalan(d) && BV.cantaAdet(d, "vip") > 0) BV.kullan(d, "vip");
}
export function paketAl(d: Durum, k: string): string {
  const p = paketBul(k);
  if (!p) return "Geçersiz";
  if (BV.paketAlindi(d, k))
    return p.donem === "bir"
      ? "Bu paket yalnız bir kez alınabilir"
      : `Bu paketi ${p.donem === "hafta" ? "bu hafta" : "bu ay"} aldın`;
  const hata = BV.elmasHarca(d, BV.paketFiyat(p));
  if (hata) return hata;
  for (const [esya, n] of Object.entries(p.ic)) cantaEkle(d, esya, n);
  const kayit = paketKaydi(d);
  kayit[DEFTER[p.donem]][k] = 1;
  d.paket = kayit;
  vipBaslat(d);
  return "";
}

export function satinAl(d: Durum, k: string): boolean {
  const u = BV.URUN.find((x) => x.k === k);
  if (!u || u.satilmaz) return false;
  if (Object.hasOwn(BV.TAS, k) && BV.tasSayi(d, k) >= 3) return false;
  if (BV.elmasHarca(d, u.fiyat)) return false;
  if (!u.ic) cantaEkle(d, k, 1);
  for (const [esya, n] of Object.entries(u.ic ?? {})) {
    if (esya === "_pars1") d.dostP = BV.dostP(d);
    else cantaEkle(d, esya, n);
  }
  if (k === "vip") vipBaslat(d);
  return true;
}

// Trader. Its week turns on Monday 00:00 in UTC+3, whatever the device's clock says of the day.
const takasHafta = () => Math.floor((Date.now() + 10_800_000 + 259_200_000) / 604_800_000);
const takaslanan = (d: Durum) => (d.takasH?.h === takasHafta() ? sayi(d.takasH.n) : 0);
export function takasKalan(d: Durum): number {
  return Math.max(0, BV.TAKAS_HAFTA - takaslanan(d));
}
export function takas(d: Durum, k: string, n: number): string {
  const s = BV.TUCCAR.find((x) => x.k === k);
  const alinan = adet(n);
  if (!s || !alinan) return "Geçersiz";
  const fiyat = s.ters ? Math.ceil(alinan / s.ters) : (s.oran ?? 1) * alinan;
  if (sayi(d[s.al]) < fiyat) return `${terim(s.ad[0])} yetmiyor (${tr(fiyat)} gerekir)`;
  if (alinan > BV.takasKalan(d))
    return `Haftalık takas sınırı: bu hafta en çok ${tr(BV.takasKalan(d))} daha alabilirsin`;
  d.takasH = { h: takasHafta(), n: takaslanan(d) + alinan };
  d[s.al] -= fiyat;
  d[s.ver] = sayi(d[s.ver]) + alinan;
  return "";
}
