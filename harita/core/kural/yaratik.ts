// Creatures on the map: how strong, how many a day, what they leave behind. No soldier falls against them.
import { BV } from "../bv";
import type { Durum, Ordu, SavasRaporu, SavasSatiri } from "../tipler";
import { adet, gunAnahtari, istatistik, kalanMs, sayi } from "../yardimci";
import { birimleri } from "./birlikler";
import { gidenOrdu, raporYaz, savasOzeti } from "./savas-ortak";

/** Fights a day, and more while VIP runs. */
export const YARATIK_GUN: number = 12;
export const YARATIK_VIP_EK: number = 5;
/** After so many wins on a day the loot is cut. */
export const YARATIK_TAM_GUN: number = 10;
const EN_UST = 30;
/** Iron, and as much lava, by loot tier. */
const GANIMET = [1000, 1000, 2000, 3000, 4000, 15_000];

export function yaratikGuc(sv: number): number {
  return Math.round(1500 * sv ** 1.6 * 2);
}
export function yaratikTur(sv: number): number {
  return Math.min(5, Math.floor((Math.max(1, sayi(sv, 1)) - 1) / 5));
}
export function yaratikKep(sv: number): number {
  return sv <= 5 ? 1 : sv <= 10 ? 2 : 0;
}
export function yaratikXpKat(sv: number): number {
  return sv >= 11 && sv <= 25 ? 2 : 1;
}
/** Iron, lava, silver, black diamonds. */
export function yaratikOdul(sv: number, bugun = 0): [number, number, number, number] {
  let taban = GANIMET[BV.yaratikTur(sv)]!;
  if (bugun >= BV.YARATIK_TAM_GUN) taban = Math.max(1000, 1000 * Math.round(taban / 3 / 1000));
  const r = (0.15 * taban) / 1000;
  const gum = 1000 * (Math.floor(r) + (Math.random() < r % 1 ? 1 : 0));
  return [taban, taban, gum, BV.yaratikKep(sv)];
}
export function yaratikCikar(sv: number): string {
  const kep = BV.yaratikKep(sv);
  if (kep) return `${kep} Kara Elmas + az kaynak`;
  if (BV.yaratikXpKat(sv) === 2) return "2 kat Komutan XP + 2 kat dost XP + az kaynak";
  return "Bol kaynak (Demir + Lav + Gümüş)";
}

export function yaratikBugun(d: Durum): number {
  return d.yrtGun?.g === gunAnahtari() ? adet(d.yrtGun.n) : 0;
}
export function yaratikSinir(d: Durum): number {
  return Math.min(EN_UST, adet(d.yaratikEn) + 1);
}
export function yaratikHak(d: Durum): number {
  return BV.YARATIK_GUN + (kalanMs(d.vip) ? BV.YARATIK_VIP_EK : 0);
}

/** Decides a fight against a creature. The caller saves. */
export function yaratikSavas(
  d: Durum,
  sv: number,
  ordu?: Ordu | null,
  ad = "",
  dostlu = true,
  kat: number = 1,
): SavasRaporu {
  const sefer = gidenOrdu(d, ordu);
  const hal = { tur: "yaratik" };
  const A = Math.round(
    (BV.saldiriGucu(d, 1, sefer, hal) / (dostlu ? 1 : BV.dostCarpan(d))) * (sayi(kat) > 0 ? kat : 1),
  );
  const D = Math.round(BV.yaratikGuc(sv) * (0.9 + 0.2 * Math.random()));
  const kazandi = A > D;
  const satir = birimleri(sefer).map(
    ([k, n]): SavasSatiri => ({ k, ad: BV.AD[k], giden: n, yarali: 0, olen: 0, kalan: n }),
  );
  const bugun = BV.yaratikBugun(d);
  const ganimet: SavasRaporu["ganimet"] = kazandi ? BV.yaratikOdul(sv, bugun) : [0, 0];
  const ist = istatistik(d);
  if (kazandi) {
    d.yrtGun = { g: gunAnahtari(), n: bugun + 1 };
    d.dem = sayi(d.dem) + ganimet[0];
    d.ate = sayi(d.ate) + ganimet[1];
    d.yaratikEn = Math.max(adet(d.yaratikEn), sv);
    BV.gorevSay(d, "yaratik", 1);
    ist.yaratik = adet(ist.yaratik) + 1;
  }
  ist.dem += ganimet[0];
  ist.ate += ganimet[1];
  const xp = kazandi ? 80 * sv * BV.yaratikXpKat(sv) : 10 * sv;
  const atla = BV.tecrube(d, xp);
  const rapor: SavasRaporu = {
    kazandi,
    A,
    D,
    kat: 1,
    sv,
    hedefAd: ad,
    oran: 0,
    satir,
    ganimet,
    xp,
    atla,
    yoldasSv: d.yoldasSv,
    yaratik: true,
    dostlu,
    bonus: BV.bonusHesap(d, hal, dostlu),
  };
  return raporYaz(d, rapor, `${ad} Sv ${sv}`, savasOzeti(satir, A, D, ganimet));
}
