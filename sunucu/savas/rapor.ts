// Reports of battles and scouts: the numbers of a result, laid out as the report window reads them, and their mail.
import { orduTopla } from "../../harita/core/kural/birlikler";
import { savasOzeti } from "../../harita/core/kural/savas-ortak";
import { SAVAS_YERLERI } from "../../harita/core/kural/savas-yerleri";
import { RAPOR_DESTEK } from "../../harita/core/kural/sinirlar";
import type { YeniOlay } from "../../harita/core/sozlesme";
import type {
  DestekRaporu,
  Durum,
  GozcuRaporu,
  KapaliRapor,
  KuleGozcuRaporu,
  Ordu,
  Rapor,
  RaporKomutani,
  SavasRaporu,
  SavasSatiri,
  SavunmaRaporu,
} from "../../harita/core/tipler";
import { adet, askerToplam, isim, kalanMs, tr } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { Oyuncu } from "../tipler";
import { GUN } from "../yol";
import { enAgir, type SavasSonucu, toplam } from "./savas";

const RAPOR_OMRU_MS = 60 * GUN;

/** One side of a battle as the other side's report shows it. */
export interface Taraf {
  /** His account; a place that several hold has none. */
  id?: number;
  ad: string;
  sv: number;
  d: Durum;
  ordu: Ordu;
  satir: SavasSatiri[];
  bonus: Ordu;
  komutan?: RaporKomutani;
}
const kayip = (satir: readonly SavasSatiri[]): [yarali: number, olen: number] => [
  toplam(satir, "yarali"),
  toplam(satir, "olen"),
];
const gosterilen = (k?: RaporKomutani): RaporKomutani | undefined =>
  k && { gorunum: k.gorunum, sv: k.sv, sal: k.sal, sav: k.sav };
const destekciler = (liste: { ad: string; satir: readonly Omit<SavasSatiri, "k">[] }[]) =>
  liste.map(({ ad, satir }) => ({
    ad,
    giden: toplam(satir, "giden"),
    yarali: toplam(satir, "yarali"),
    olen: toplam(satir, "olen"),
    kalan: toplam(satir, "kalan"),
  }));
/** The largest armies by name, and a row for the others. */
export function enBuyukler(destekler: SavunmaRaporu["destekler"]): SavunmaRaporu["destekler"] {
  if (destekler.length <= RAPOR_DESTEK) return destekler;
  const sirali = [...destekler].sort((a, b) => b.giden - a.giden);
  const digerleri = sirali.splice(RAPOR_DESTEK);
  const kisi = digerleri.length;
  return [...sirali, ...destekciler([{ ad: `+${kisi}`, satir: digerleri }]).map((satir) => ({ ...satir, kisi }))];
}

interface SaldiriEki {
  koor: string;
  ganimet: SavasRaporu["ganimet"];
  xp: number;
  atla: number;
  yoldasSv: number;
  dostlu: boolean;
  destek: Ordu;
}
export function saldiriRaporu(s: SavasSonucu, ben: Taraf, rakip: Taraf, ek: SaldiriEki): SavasRaporu {
  return {
    tip: "savas",
    kazandi: s.kazandi,
    koor: ek.koor,
    sv: rakip.sv,
    ad: rakip.ad,
    kim: rakip.id,
    hedefAd: rakip.ad,
    A: s.A,
    D: s.D,
    satir: ben.satir,
    turlar: s.turlar,
    oran: s.oran,
    ganimet: ek.ganimet,
    xp: ek.xp,
    atla: ek.atla,
    yoldasSv: ek.yoldasSv,
    kaleBen: ben.sv,
    gucBen: BV.guc(ben.d),
    dostlu: ek.dostlu,
    agir: s.agir,
    bonus: ben.bonus,
    rakipGuc: BV.guc(rakip.d),
    rakipDestek: askerToplam(ek.destek),
    rakipKayip: kayip(rakip.satir),
    rakipOrdu: rakip.ordu,
    rakipBonus: rakip.bonus,
    komutan: ben.komutan,
    komutanO: gosterilen(rakip.komutan),
  };
}

interface SavunmaEki {
  koor: string;
  kayip: SavunmaRaporu["kayip"];
  dostVar: boolean;
  kristal: boolean;
  sur: [number, number];
  surH: number;
  destekler: { ad: string; satir: SavasSatiri[] }[];
}
export function savunmaRaporu(s: SavasSonucu, ben: Taraf, rakip: Taraf, ek: SavunmaEki): SavunmaRaporu {
  const [yarali, olen] = kayip(ben.satir);
  return {
    tip: "savunma",
    gercek: true,
    kazandi: !s.kazandi,
    koor: ek.koor,
    sv: rakip.sv,
    ad: rakip.ad,
    kim: rakip.id,
    A: s.A,
    D: s.D,
    satir: ben.satir,
    turlar: s.turlar,
    kaleBen: ben.sv,
    gucBen: BV.guc(ben.d),
    gucO: BV.guc(rakip.d),
    asker: askerToplam(rakip.ordu),
    kayip: ek.kayip,
    yarali,
    olen,
    dostVar: ek.dostVar,
    kristal: ek.kristal,
    sur: ek.sur,
    surH: ek.surH,
    tuzakGuc: s.tuzakGuc,
    destekler: destekciler(ek.destekler),
    rakipKayip: kayip(rakip.satir),
    ordu: rakip.ordu,
    orduBen: ben.ordu,
    bonusO: rakip.bonus,
    bonusBen: ben.bonus,
    komutanBen: ben.komutan,
    komutanO: gosterilen(rakip.komutan),
  };
}
/** The same battle for somebody whose troops helped to defend. */
export function destekRaporu(
  savunma: SavunmaRaporu,
  satir: SavasSatiri[],
  kale: { ad: string; sv: number },
  bonusBen = savunma.bonusBen,
): DestekRaporu {
  const [yarali, olen] = kayip(satir);
  const { komutanBen: _, ...ortak } = savunma;
  return {
    ...ortak,
    destek: true,
    satir,
    bonusBen,
    orduBen: Object.fromEntries(satir.map((s) => [s.k, s.giden])),
    yarali,
    olen,
    kaleAd: kale.ad,
    kaleSv: kale.sv,
    kalanSay: toplam(satir, "kalan"),
  };
}

export interface GozlenenKale {
  id?: number | undefined;
  ad: string;
  sv: number;
  koor: string;
  d: Durum;
  evde: Ordu;
  destekler: { ad: string; ordu: Ordu }[];
  destekOrdu: Ordu;
  dostVar: boolean;
  kalkanli: boolean;
  toplanmamis: [number, number];
  komutan?: RaporKomutani;
  /** What an army will have to beat there. */
  savunma: number;
  /** Wall and traps stand around the castle, and over a mine no shield is held. */
  yer: "kale" | "ada" | "maden";
}
const onluk = (n: number) => 10 * Math.round(n / 10);
/** A scout sees the less, the higher the other's watchtower stands above the own one. */
export function gozcuRaporu(benim: Durum, o: GozlenenKale): GozcuRaporu | KapaliRapor {
  const kim = { tip: "gozcu", ad: o.ad, kim: o.id, sv: o.sv, koor: o.koor, gercek: true } as const;
  if (kalanMs(o.d.gozEngel)) return { ...kim, kapali: true, engel: true };
  const kule: [number, number] = [BV.kuleSv(benim), BV.kuleSv(o.d)];
  const fark = kule[1] - kule[0];
  if (fark > BV.GOZ_FARK) return { ...kim, kapali: true, fark: kule };
  const sayi = Object.fromEntries(Object.entries(o.evde).map(([k, n]) => [k, onluk(n)]));
  const acik: GozcuRaporu = {
    ...kim,
    savunma: 0,
    kule,
    guc: BV.guc(o.d),
    sayi,
    karinca: adet(sayi.karinca),
    yarali: BV.yaraliSay(o.d),
    kalkanli: o.kalkanli,
    korumada: o.yer !== "maden" && BV.yeniKoruma(o.d),
    depo: [Math.round(o.d.dem), Math.round(o.d.ate)],
    toplanmamis: o.toplanmamis,
    destek: [askerToplam(o.destekOrdu), BV.destekKap(o.d)],
    agir: enAgir(o.evde),
    komutanO: gosterilen(o.komutan),
  };
  if (fark > BV.GOZ_TAM) return { ...acik, kisitli: true };
  const kalede = o.yer === "kale";
  return {
    ...acik,
    agir: enAgir(orduTopla([o.evde, o.destekOrdu])),
    savunma: o.savunma,
    dostVar: o.dostVar,
    kristal: kalede && BV.kristalKalan(o.d) > 0,
    ar: Object.fromEntries(BV.AR_KOD.map((k) => [k, BV.arSv(o.d, k)])),
    ...(kalede && {
      sur: [Math.round(o.d.sur ?? BV.surMax(o.d)), BV.surMax(o.d)],
      yanan: BV.yanginKalan(o.d),
      tuzak: { ok: adet(o.d.tuzak?.ok), tas: adet(o.d.tuzak?.tas), cukur: adet(o.d.tuzak?.cukur) },
    }),
    destekOrdu: o.destekOrdu,
    destekKim: o.destekler.map(({ ad, ordu }) => ({ ad, n: askerToplam(ordu) })),
  };
}

// The mails

interface Mektup {
  baslik: string;
  govde: string;
  tur: "zafer" | "yenilgi" | "gozcu" | "brenvald";
}
/** "12 Demir, 5 Lav": those that there are. */
const kaynakYaz = (miktar: readonly (number | undefined)[]): string =>
  BV.KAYNAK_BIRIM.flatMap((ad, i) => (miktar[i] ? `${tr(miktar[i])} ${ad}` : [])).join(", ");
const satirlar = (...s: (string | false)[]): string => s.filter(Boolean).join("\n");

export const saldiriMektubu = (r: SavasRaporu): Mektup => ({
  baslik: `${r.kazandi ? "Zafer" : "Yenilgi"} · ${r.hedefAd}`,
  govde: satirlar(
    savasOzeti(r.satir, r.A, r.D, r.ganimet),
    !!r.ganimet[2] && `Ganimet: ${kaynakYaz([0, 0, r.ganimet[2]])}.`,
  ),
  tur: r.kazandi ? "zafer" : "yenilgi",
});
export function savunmaMektubu(r: SavunmaRaporu): Mektup {
  const ada = r.yer === "ada";
  const sonuc = ada ? ["Adanı savundun", "Adan yağmalandı"] : ["Kaleni savundun", "Kalen düştü"];
  const yagma = kaynakYaz(r.kayip);
  return {
    baslik: `${sonuc[r.kazandi ? 0 : 1]} · ${r.ad}`,
    govde: satirlar(
      `${isim(r.ad)} (Sv ${r.sv}) ${ada ? `adana saldırdı: ${isim(r.adaAd)}` : "kalene saldırdı"}.`,
      `Saldırı gücü ${tr(r.A)} · savunman ${tr(r.D)}.`,
      !!yagma && `Yağmalanan: ${yagma}.`,
      `Yaralı ${tr(r.yarali)} · kayıp ${tr(r.olen)}.`,
    ),
    tur: r.kazandi ? "zafer" : "yenilgi",
  };
}
export function destekMektubu(r: DestekRaporu): Mektup {
  const { mektup } = SAVAS_YERLERI[r.yer ?? "kale"];
  const yagma = kaynakYaz(r.kayip);
  return {
    // Who digs has no host.
    baslik: `${mektup[r.kazandi ? 0 : 1]} · ${r.yer === "maden" ? r.ad : r.kaleAd}`,
    govde: satirlar(
      `${isim(r.ad)} (Sv ${r.sv}) saldırdı.`,
      !!r.kazilan && `Kazdığından kalene gelen: ${kaynakYaz(r.kazilan) || "0"}${yagma && ` · yağmalanan: ${yagma}`}.`,
      `Yaralı ${tr(r.yarali)} · kayıp ${tr(r.olen)} · kalan ${tr(r.kalanSay)}.`,
    ),
    tur: r.kazandi ? "zafer" : "yenilgi",
  };
}
export function gozcuMektubu(r: GozcuRaporu | KuleGozcuRaporu | KapaliRapor): Mektup {
  if (r.yer === "kule") {
    const kusatan = r.kusatan.reduce((t, k) => t + k.n, 0);
    const govde = satirlar(
      `Can: ${tr(r.can[0])} / ${tr(r.can[1])}`,
      `Garnizon: ${tr(askerToplam(r.ordu))} asker`,
      kusatan > 0 && `Kuşatan: ${tr(kusatan)} asker`,
      `Ambar: ${tr(r.depo[0])} Demir · ${tr(r.depo[1])} Lav`,
    );
    return { baslik: `Gözcü raporu · ${r.ad} (Sv ${r.sv})`, govde, tur: "gozcu" };
  }
  const govde = r.kapali
    ? r.engel
      ? "Gözcü Engelleme Taşı: hiçbir şey görülemedi."
      : "Gözcü Kulesi farkı çok büyük."
    : `Güç puanı ≈ ${tr(r.guc)}\nDepo: ${tr(r.depo[0])} Demir · ${tr(r.depo[1])} Lav\nOrdu: ≈ ${tr(askerToplam({ ...r.sayi, karinca: 0 }))} asker`;
  return { baslik: `Gözcü raporu · ${r.ad} (Sv ${r.sv})`, govde, tur: "gozcu" };
}

/** Keeps a report, so that it can be shared and opened again; gives it with its number. */
export function raporSakla(dunya: Dunya, h: Oyuncu, rapor: Rapor): Rapor {
  const raporId = dunya.no("rapor");
  const veri = { ...rapor, raporId };
  if (!h.bot) dunya.raporlar.yaz(raporId, { sahip: h.id, veri }, Date.now() + RAPOR_OMRU_MS);
  return veri;
}
const SAVAS_SAKLANAN = 50;
const topla = (liste: readonly (number | undefined)[] = []): number => liste.reduce<number>((t, n = 0) => t + n, 0);
/** The staff can look his battles up for a while, also when he has deleted their mails. */
function savasiYaz(dunya: Dunya, { id }: Oyuncu, r: Rapor): void {
  if (r.tip === "gozcu" || !r.kim) return;
  const saldiran = r.tip !== "savunma";
  const savas = {
    karsi: r.kim,
    karsiAd: r.ad ?? "",
    kazandi: !!r.kazandi,
    saldiran,
    kayip: topla(kayip(r.satir ?? [])),
    kayipKarsi: topla(r.rakipKayip),
    ganimet: topla(r.tip === "savunma" ? r.kayip : r.ganimet),
    z: Date.now(),
  };
  dunya.savaslar.set(id, [savas, ...(dunya.savaslar.get(id) ?? [])].slice(0, SAVAS_SAKLANAN));
}
/** Tells a player of it: an event whose mail carries the report. */
export function raporla(
  dunya: Dunya,
  h: Oyuncu,
  olay: YeniOlay,
  rapor: Rapor,
  mektup: Mektup,
  koor: [number, number],
): void {
  const { destekler } = rapor as Partial<SavunmaRaporu>;
  const veri = raporSakla(dunya, h, { ...rapor, ...(destekler && { destekler: enBuyukler(destekler) }) });
  savasiYaz(dunya, h, rapor);
  dunya.olayEkle(h, { ...olay, posta: { ...mektup, veri, koor, z: Date.now() } });
}
