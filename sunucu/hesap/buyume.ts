// What a castle can have grown by. A phone keeps its castle and uploads it: here an upload is held against what was known
// before, in seconds of work. Building, research and training take their time, or speed-ups, or gems; whoever shows more
// than that was possible plays on, but sends nobody against others until the staff has looked.
import { BIRIMLER } from "../../harita/core/kural/birlikler";
import type { Bina, Birim, Durum } from "../../harita/core/tipler";
import { adet, arasi, kalanMs, sayi, tr } from "../../harita/core/yardimci";
import { BV } from "../kural";
import type { Emek, Oyuncu } from "../tipler";
import { DK, GUN, Ret, SAAT } from "../yol";

interface Is {
  bitis: number;
}
/** Something that rises by levels: where it stands, what works on it, and the seconds of the step from a level. */
interface Yukselen {
  ad: string;
  sv: number;
  isler: readonly Is[];
  adimSn: (sv: number) => number;
}

/** A castle without a bonus, to which no first step applies: it tells the full times. */
const SADE = { kale: 99 } as Durum;
const arastirmalar = () => [...BV.AR_KOD, ...Object.keys(BV.AR_EK)];
const binalar = (): Bina[] => [...BIRIMLER, "depo", "tamir"];

function yukselenler(d: Durum): Yukselen[] {
  const isler = BV.insaatlar(d);
  const insaat = (kod: string, ek?: Is | null) => [...isler.filter((i) => i.kod === kod), ...(ek ? [ek] : [])];
  const bilim = (tur: string, kod: string) =>
    d.bilQ?.tur === tur && (tur === "kule" || d.bilQ.kod === kod) ? d.bilQ : null;
  const bina = (ad: Bina, ek?: Is | null, adimSn = (sv: number) => BV.insaatSn(sv)): Yukselen => ({
    ad,
    sv: sayi(d.bina[ad]),
    isler: insaat(ad, ek),
    adimSn,
  });
  return [
    { ad: "kale", sv: d.kale, isler: insaat("kale"), adimSn: (sv) => BV.insaatSn(sv, true) },
    ...binalar().map((b) => bina(b)),
    bina("kule", bilim("kule", ""), (sv) => BV.bilSure(SADE, "kule", sv)),
    bina("destek", d.dstQ, (sv) => BV.destekSure(SADE, sv)),
    ...arastirmalar().map((kod) => ({
      ad: `ar-${kod}`,
      sv: sayi(d.ar?.[kod]),
      isler: [d.arQ?.[kod], bilim("ar", kod)].filter((x) => !!x),
      adimSn: (sv: number) => BV.bilSure(SADE, "ar", sv),
    })),
  ];
}
/** What is done by now of a job of so many seconds. */
const yarisi = (sn: number, is: Is | null | undefined): number => (is ? Math.max(0, sn - kalanMs(is.bitis) / 1000) : 0);
function yukselme(once: Yukselen, sonra: Yukselen, kat: number): Omit<Yapilan, "ne"> {
  const yarim = ({ sv, isler, adimSn }: Yukselen) =>
    isler.reduce((t, is, i) => t + yarisi(adimSn(sv + i) * kat, is), 0);
  let sn = yarim(sonra) - yarim(once);
  for (let { sv } = once; sv < sonra.sv; sv++) sn += once.adimSn(sv) * kat;
  return { sn: Math.max(0, sn), isSn: once.adimSn(once.sv), suren: sonra.isler.length && sonra.adimSn(sonra.sv) };
}

/** Soldiers of a kind, with those whom an item can still bring back. */
const askerler = (d: Durum, b: Birim): number =>
  adet(d.suru[b]) + adet(d.yarali[b]) + Math.round(adet(d.sonKayip?.birlik?.[b]) * BV.RESET_ORAN);
function egitim(once: Durum, sonra: Durum, b: Birim, kat: number): Omit<Yapilan, "ne"> {
  const sv = Math.min(sayi(once.bina[b], 1), sayi(sonra.bina[b], 1));
  const sn = BV.egitimSn({ ...SADE, bina: { [b]: sv } }, b) * kat;
  const yarim = ({ kuyruk }: Durum) => yarisi(adet(kuyruk[b]?.adet) * sn, kuyruk[b]);
  const artan = (askerler(sonra, b) - askerler(once, b)) * sn + yarim(sonra) - yarim(once);
  const isSn = sv * BV.EGITIM_KAP * sn;
  return { sn: Math.max(0, artan), isSn, suren: sonra.kuyruk[b] ? isSn : 0 };
}

// What is kept to be used later: nothing of it comes from nowhere, it only changes its form.

/** Speed-ups in seconds. Outfits and gemstones in those of the lowest level: three of a kind make the next one. */
function esya(k: string): [hizSn: number, parca: number] {
  const hiz = BV.HIZ_ESYA.find(([x]) => x === k)?.[1] ?? 0;
  const [, tur, sv] = /^(?:(dt|druh_|ky_\w+_)(\d))$/.exec(k) ?? [];
  const tas = Object.hasOwn(BV.ESKI_DT, k) ? BV.ESKI_DT[k] : undefined;
  if (tas || tur === "dt") return [0, BV.DT_BIRIM[tas ?? Number(sv)] ?? 0];
  if (tur) return [0, BV.KY_BOZ[Number(sv)] ?? 0];
  return [hiz, k === "kep" || k === "psayfa" ? KARA_ELMAS : 0];
}
/** The most that a black diamond adds to an outfit. */
const KARA_ELMAS = 0.3;
function birikim(d: Durum): { hiz: number; parca: number; elmas: number } {
  const b = { hiz: 0, parca: 0, elmas: sayi(d.elmas) };
  for (const [k, n] of Object.entries(d.canta)) {
    const [hiz, parca] = esya(k);
    b.hiz += hiz * adet(n);
    b.parca += parca * adet(n);
  }
  for (const sv of [...Object.values(BV.dostK(d)), ...Object.values(BV.kmKiy(d)), BV.dostR(d)])
    b.parca += BV.KY_BOZ[sv]!;
  for (const sv of [...BV.dostP(d).t, ...BV.kmTas(d)].flat()) b.parca += BV.DT_BIRIM[sv]!;
  return b;
}
interface Kurlar {
  elmasSn: number;
  parcaElmas: number;
}
let kurlari: { fiyatlar: number; kurlar: Kurlar } | undefined;
/** They change only with the shop's prices. */
function kurlar(): Kurlar {
  const fiyatlar = BV.URUN.reduce((t, u) => t + u.fiyat, BV.KAMPANYA ? 0.5 : 0);
  if (kurlari?.fiyatlar !== fiyatlar) kurlari = { fiyatlar, kurlar: kurlarBul(kurlari?.kurlar) };
  return kurlari.kurlar;
}
/**
 * The best that the shop gives, or gave: seconds for a gem, and the gems for which there is an outfit or a gemstone. A phone
 * may not have heard yet that a price has risen or that half-price days are over.
 */
function kurlarBul({ elmasSn, parcaElmas }: Kurlar = { elmasSn: BV.HIZ_SN, parcaElmas: Infinity }): Kurlar {
  const bak = (tam: number, icindekiler: Record<string, number>) => {
    const fiyat = BV.KAMPANYA_KAT * tam;
    let [hiz, parca] = [0, 0];
    for (const [k, n] of Object.entries(icindekiler)) {
      const [h, p] = esya(k);
      hiz += h * n;
      parca += p * n;
    }
    elmasSn = Math.max(elmasSn, hiz / fiyat);
    if (parca) parcaElmas = Math.min(parcaElmas, fiyat / parca);
  };
  for (const u of BV.URUN)
    if (!u.satilmaz) bak(Math.min(u.tamFiyat ?? u.fiyat, BV._fiyatIlk[u.k] ?? u.fiyat), u.ic ?? { [u.k]: 1 });
  for (const p of BV.PAKET) bak(BV.paketTamFiyat(p), p.ic);
  return { elmasSn, parcaElmas };
}
/** What a castle earns in a day without the server: black diamonds from mines, and gems for its tasks. */
function gunlukSn(): number {
  const { elmasSn, parcaElmas } = kurlar();
  const elmas = BV.GOREV.reduce((t, g) => t + (g.odul.elmas ?? 0), 0);
  return elmasSn * (elmas + BV.KEP_GUN * KARA_ELMAS * parcaElmas);
}
/** What creatures may have carried in a day, well above what luck brings: outfits and souls, and speed-ups. */
function gunlukAv(): { parca: number; hiz: number } {
  const { elmasSn, parcaElmas } = kurlar();
  const av = BV.YARATIK_GUN + BV.YARATIK_VIP_EK;
  return { parca: 0.4 * av * parcaElmas * elmasSn, hiz: 1200 * av };
}
/**
 * By so many seconds of work what he keeps has become worth more, below zero for what he has used; and the parts of it that can
 * have come without the server, for tasks and from creatures.
 */
function birikenler(once: Durum, sonra: Durum): [hepsi: number, kazanc: number, avdan: number] {
  const [a, b] = [birikim(once), birikim(sonra)];
  const [elmas, parca] = [b.elmas - a.elmas, b.parca - a.parca];
  if (!elmas && !parca) return [b.hiz - a.hiz, 0, 0];
  const { elmasSn, parcaElmas } = kurlar();
  const kep = KARA_ELMAS * Math.max(0, BV.cantaAdet(sonra, "kep") - BV.cantaAdet(once, "kep"));
  const sn = (elmas: number, parca: number) => elmasSn * (elmas + parcaElmas * parca);
  return [b.hiz - a.hiz + sn(elmas, parca), sn(Math.max(0, elmas), kep), sn(0, Math.max(0, parca - kep))];
}

/**
 * VIP and research shorten jobs. VIP may have come and gone between two records, and either of them may hold the research
 * under which a job began.
 */
const enKisa = (...hepsi: Durum[]): number =>
  BV.vipKat({ vip: Date.now() + 1 }) *
  Math.min(...hepsi.map((d) => 1 - Math.max(BV.arEk(d, "ins"), BV.arEk(d, "egt")) / 100));

/** What was done in one place, what a job takes there, and whether one runs, in seconds of work. */
interface Yapilan {
  ne: string;
  sn: number;
  isSn: number;
  suren: number;
}
/** The work that lies between two records of a castle, both as they are by now. */
function yapilanlar(once: Durum, sonra: Durum): Yapilan[] {
  const kat = enKisa(once, sonra);
  const yeni = yukselenler(sonra);
  return [
    ...yukselenler(once).map((y, i) => ({ ne: y.ad, ...yukselme(y, yeni[i]!, kat) })),
    ...BIRIMLER.map((b) => ({ ne: `${b}+`, ...egitim(once, sonra, b, kat) })),
  ];
}

/** Kept beside the time for a job: first jobs take seconds, and what two phones did comes one after the other. */
const PAY_SN = (3 * SAAT) / 1000;

/**
 * Can the one castle have become the other since then? In every place time does a second of work a second, and keeps what
 * one job takes, because a phone's clock may tell of it late. What is more was done with speed-ups and gems that are gone.
 * What comes back is the time that is left, or nothing for a lie.
 */
function buyume(once: Durum, sonra: Durum, eski: Emek, simdi: number): Emek | undefined {
  const gecen = Math.max(0, simdi - eski.t) / 1000;
  const kalanlar = yapilanlar(once, sonra).map(({ ne, sn, isSn, suren }) => {
    const tam = isSn + PAY_SN;
    return { ne, tam, suren, kalan: Math.max(0, tam - (eski.onde?.[ne] ?? 0)) + gecen - sn };
  });
  const [biriken, kazanc, avdan] = birikenler(once, sonra);
  const eksik = kalanlar.reduce((t, k) => t + Math.max(0, -k.kalan), 0) + biriken - (eski.odenen ?? 0);
  // What the server had no hand in comes by days, and two days can meet. Speed-ups of creatures may be used already.
  const av = gunlukAv();
  let acik = Math.max(0, eksik);
  const gelirler: Pick<Emek, "gelir" | "avParca" | "avHiz"> = {};
  for (const [ad, gunluk, olan] of [
    ["gelir", gunlukSn(), kazanc],
    ["avParca", av.parca, avdan],
    ["avHiz", av.hiz, Infinity],
  ] as const) {
    const enCok = 2 * gunluk;
    const eldeki = Math.min(enCok, eski[ad] ?? enCok) + (gunluk / GUN) * 1000 * gecen;
    const gelen = Math.min(acik, eldeki, olan);
    acik -= gelen;
    if (eldeki - gelen < enCok) gelirler[ad] = Math.floor(eldeki - gelen);
  }
  if (acik > 60) return undefined; // sums of large numbers are rounded

  const onde: Record<string, number> = {};
  for (const { ne, tam, kalan } of kalanlar) if (kalan < tam) onde[ne] = Math.ceil(tam - Math.max(0, kalan));
  // What was paid for jobs that by this clock still run, or were over before they were hurried.
  const odenebilir = kalanlar.reduce((t, { ne, suren }) => t + suren + (onde[ne] ?? 0), 0);
  const odenen = Math.floor(arasi(-eksik, 0, odenebilir));
  return {
    t: simdi,
    onde,
    ...(odenen && { odenen }),
    ...gelirler,
  };
}

/** Allies have shortened his jobs by so much: his phone takes it over with the next upload. */
export function yardimAldi(h: Oyuncu, sn: number): void {
  if (h.emek) h.emek = { ...h.emek, odenen: (h.emek.odenen ?? 0) + sn };
}

const YAZI = "Kalen inceleniyor: yönetim bakana kadar başka oyunculara ordu gönderemezsin";
/** His armies stay away from others while he is under suspicion. */
export function supheliyiDurdur(h: Oyuncu): void {
  if (h.suphe) throw new Ret(403, YAZI);
}

/** What grew, for whoever looks into it. */
function farki(once: Durum, sonra: Durum, gecen: number): string {
  const satirlar: [ad: string, deger: (d: Durum) => number][] = [
    ["Kale", (d) => sayi(d.kale)],
    ["Binalar", (d) => Object.values(d.bina).reduce<number>((t, sv) => t + sayi(sv), 0)],
    ["Araştırma", (d) => Object.values(d.ar ?? {}).reduce((t, sv) => t + sayi(sv), 0)],
    ["Asker", (d) => BV.askerSay(d)],
    ["Elmas", (d) => sayi(d.elmas)],
    ["Kıyafet ve mücevher", (d) => birikim(d).parca],
    ["Hızlandırma (saat)", (d) => birikim(d).hiz / 3600],
  ];
  const artan = satirlar.flatMap(([ad, deger]) =>
    deger(sonra) > deger(once) ? [`${ad} ${tr(deger(once))} → ${tr(deger(sonra))}`] : [],
  );
  return [...artan, `${tr(gecen / DK)} dakikada`].join(" · ");
}

/** A new game can begin without a connection: so long it may have been played before the server heard of it. */
const ONCESI_MS = GUN;
/** Every upload passes here: `once` is what was known of this castle, `sonra` what it is told to be. */
export function buyudu(h: Oyuncu, once: Durum, sonra: Durum): void {
  const simdi = Date.now();
  const eski = h.emek ?? { t: h.olusturma - ONCESI_MS };
  const emek = h.suphe ? { t: simdi } : buyume(once, sonra, eski, simdi);
  h.emek = emek ?? { t: simdi };
  if (!emek) h.suphe = { z: simdi, ayrinti: farki(once, sonra, simdi - eski.t) };
}
