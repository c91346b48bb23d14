// An attack on a castle: who fights, what it costs both sides, and what each of them is told.
import { orduTopla, SAVASANLAR } from "../../harita/core/kural/birlikler";
import type { Durum, Ordu, RaporKomutani, SavasSatiri, SavunmaRaporu } from "../../harita/core/tipler";
import type { Dunya } from "../dunya";
import { komutanSavasta } from "../hesap/komutan";
import { hedefIlerlet } from "../ittifak/hedef";
import { BV } from "../kural";
import type { DuranK, Oyuncu, SeferK } from "../tipler";
import { yerlestir } from "../yeryuzu/yer";
import { DK, GUN } from "../yol";
import { gunSay } from "../yonetim/olcum";
import { evdekiler } from "./evde";
import type { Hedef } from "./hedef";
import {
  destekMektubu,
  destekRaporu,
  raporla,
  saldiriMektubu,
  saldiriRaporu,
  savunmaMektubu,
  savunmaRaporu,
  type Taraf,
} from "./rapor";
import { alanEki, birlik, dostEvde, duranlar, savunanBonusu, taraf } from "./saflar";
import { EN_COK_DUSEN, ganimet, kalanOrdu, kayipDelta, type SavasSonucu, savas, toplam } from "./savas";

/** Part of the wall that a lost battle costs. */
const SUR_PAY = 0.25;
/** Companion experience for each level of the castle. */
const XP = { zafer: 60, yenilgi: 15 };
/** So many attacks in a row, and the castle moves away from its enemies. */
const ISINLAYAN = 7;

/** Somebody who marches in an attack: its owner first, then the members of his rally. */
export interface Katilan {
  h: Oyuncu;
  ordu: Ordu;
  dostlu: boolean;
}
interface Saldiran extends Katilan {
  d: Durum;
  taraf: Taraf;
  satir: SavasSatiri[];
  ganimet: [dem: number, ate: number];
}
/** The battle as it was fought, before anybody is told. */
interface Savas {
  dunya: Dunya;
  sefer: SeferK;
  hedef: Hedef;
  koor: [number, number];
  s: SavasSonucu;
  kat: number;
  saldiranlar: Saldiran[];
  o: Oyuncu;
  od: Durum;
  savunan: Taraf;
  dost: { evde: boolean; kristal: boolean };
  misafirler: DuranK[];
  yagma: [dem: number, ate: number];
}

function savastir(dunya: Dunya, sefer: SeferK, katilanlar: Katilan[], kat: number, hedef: Hedef): Savas {
  const o = hedef.sahip!;
  const od = dunya.guncel(o);
  const dost = dostEvde(dunya, o, od);
  const misafirler = duranlar(dunya, (yer) => yer.hesap === o.id);
  const savunan = birlik(dunya, o, od, evdekiler(dunya, o, od), dost.evde || dost.kristal, "sav");
  const destek = misafirler.map((m) => {
    const h = dunya.oyuncular.get(m.hesap)!; // who leaves the game takes his armies along
    return birlik(dunya, h, dunya.guncel(h), m.ordu, false, "sav");
  });
  const birlikler = katilanlar.map(({ h, ordu, dostlu }) => birlik(dunya, h, dunya.guncel(h), ordu, dostlu, "sal"));
  const meydan = { saldiran: birlikler, kat, savunan, destek, kalede: true, alan: alanEki(dunya, o) };
  const s = savas(meydan, Math.random);

  // The winners share the loot by what they can carry.
  const tasinan = birlikler.map((b, i) => BV.tasima(kalanOrdu(s.saldiran[i]!), b.d));
  const hepsi = tasinan.reduce((t, n) => t + n, 0);
  const gan = BV.ikTekYuzde(dunya.ittifaki(katilanlar[0]!.h)?.tek, "gan");
  const yagma: [number, number] = s.kazandi ? ganimet(od, hepsi, gan) : [0, 0];
  const payi = (i: number, n: number) => (hepsi ? Math.floor((n * tasinan[i]!) / hepsi) : 0);

  const saldiranlar = katilanlar.map((k, i): Saldiran => {
    const [b, satir] = [birlikler[i]!, s.saldiran[i]!];
    const pay: [number, number] = [payi(i, yagma[0]), payi(i, yagma[1])];
    return { ...k, d: b.d, taraf: taraf(dunya, k.h, b, satir, "kale"), satir, ganimet: pay };
  });
  const koor: [number, number] = [hedef.x, hedef.y];
  const ev = taraf(dunya, o, savunan, s.savunan, "savunma");
  return { dunya, sefer, hedef, koor, s, kat, saldiranlar, o, od, savunan: ev, dost, misafirler, yagma };
}

/** Both sides' commanders learn from it: who defends, only with soldiers who could have fallen. */
function komutanlar({ s, saldiranlar, o, od, savunan }: Savas): void {
  const dusurur = EN_COK_DUSEN * toplam(s.saldiran.flat(), "giden");
  const ogren = (
    h: Oyuncu,
    d: Durum,
    t: Taraf,
    rakip: Oyuncu,
    karsiSv: number,
    sav: boolean,
  ): RaporKomutani | undefined =>
    komutanSavasta(h, d.kale, rakip, {
      n: Math.min(toplam(t.satir, "giden"), sav ? dusurur : Infinity),
      sinir: BV.seferSiniri(d),
      karsiSv,
      kazandi: s.kazandi !== sav,
      toplu: !sav && saldiranlar.length > 1,
      ayniIttifak: !!h.ittifak && h.ittifak === rakip.ittifak,
      ...(sav && { yon: "sav" }),
    });
  for (const { h, d, taraf: t } of saldiranlar) t.komutan = ogren(h, d, t, o, od.kale, false);
  const [ilk] = saldiranlar;
  savunan.komutan = ogren(o, od, savunan, ilk!.h, ilk!.d.kale, true);
}

/** The members of a rally, for every report of it. */
const topluListesi = ({ dunya, saldiranlar }: Savas) =>
  saldiranlar.length > 1
    ? saldiranlar.map(({ h, satir, ganimet: [dem, ate] }, i) => {
        const kim = { kurucu: i === 0, ad: dunya.adi(h), giden: toplam(satir, "giden") };
        return { ...kim, yarali: toplam(satir, "yarali"), olen: toplam(satir, "olen"), dem, ate };
      })
    : undefined;

/** Kills are shared by who fought: carriers only carry. */
const savasan = (satirlar: SavasSatiri[]): number =>
  satirlar.reduce((t, { k, giden }) => t + (SAVASANLAR.includes(k) ? giden : 0), 0);

function saldiranlaraYaz(sv: Savas): void {
  const { dunya, sefer, koor, s, kat, od, misafirler } = sv;
  const topluListe = topluListesi(sv);
  const topluEki = topluListe && { topluListe, kat: topluListe.length, topluBonus: Math.round(100 * (kat - 1)) };
  const dusen = toplam(s.savunan, "olen") + toplam(s.savunan, "yarali");
  const hepsi = savasan(s.saldiran.flat());
  sv.saldiranlar.forEach(({ h, d, dostlu, taraf: ben, satir, ganimet: [dem, ate] }, i) => {
    const xp = (s.kazandi ? XP.zafer : XP.yenilgi) * od.kale;
    const atla = BV.tecrube(d, xp);
    const ek = { koor: BV.koorGos(...koor), xp, atla, yoldasSv: d.yoldasSv, dostlu };
    const destek = orduTopla(misafirler.map((m) => m.ordu));
    const rapor = { ...saldiriRaporu(s, ben, sv.savunan, { ...ek, ganimet: [dem, ate], destek }), ...topluEki };
    h.oldurdu += hepsi && Math.floor((dusen * savasan(satir)) / hepsi);
    const delta = { ...kayipDelta(satir), dem, ate, xp, zafer: s.kazandi };
    const olay = { tip: "saldiri" as const, ...(i === 0 && { sefer: sefer.id, toplu: sefer.toplu }), delta };
    raporla(dunya, h, olay, rapor, saldiriMektubu(rapor), koor);
  });
}

function savunanaYaz(sv: Savas): SavunmaRaporu {
  const { dunya, sefer, koor, s, saldiranlar, o, od, dost, misafirler, yagma } = sv;
  const enCok = BV.surMax(od);
  const sur = Math.round(od.sur ?? enCok);
  const surH = s.kazandi ? Math.min(sur, Math.round(SUR_PAY * enCok)) : 0;
  const ordu = orduTopla(saldiranlar.map((k) => k.ordu));
  const [yarali, olen] = (["yarali", "olen"] as const).map((alan) =>
    s.saldiran.reduce((t, satir) => t + toplam(satir, alan), 0),
  ) as [number, number];
  const rapor: SavunmaRaporu = {
    ...savunmaRaporu(
      s,
      sv.savunan,
      { ...saldiranlar[0]!.taraf, ordu },
      {
        koor: BV.koorGos(...koor),
        kayip: yagma,
        dostVar: dost.evde || dost.kristal,
        kristal: dost.kristal,
        sur: [sur - surH, enCok],
        surH,
        destekler: misafirler.map((m, i) => ({ ad: dunya.adi(dunya.oyuncular.get(m.hesap)!), satir: s.destek[i]! })),
      },
    ),
    rakipKayip: [yarali, olen],
    saldiranlar: topluListesi(sv)?.map(({ kurucu, ad, giden }) => ({ kurucu, ad, giden })),
  };
  o.oldurdu += yarali + olen;
  o.sonSaldiri = Date.now();
  const telafi = s.kazandi ? BV.telafiHesap(od, Object.fromEntries(s.savunan.map((r) => [r.k, -r.olen]))) : null;
  const delta = {
    ...kayipDelta(s.savunan),
    dem: -yagma[0],
    ate: -yagma[1],
    ...(s.kazandi && { surD: -surH, tuzakOran: 1, yangin: Date.now() + BV.YANGIN_DK * DK }),
    ...(telafi && { telafi: { i: `s${sefer.id}`, ...telafi } }),
  };
  raporla(dunya, o, { tip: "savunma", delta }, rapor, savunmaMektubu(rapor), koor);
  return rapor;
}

/** Troops that stand with somebody share his losses; of a fallen castle the survivors go home. */
function desteklereYaz({ dunya, koor, hedef, s, misafirler }: Savas, savunma: SavunmaRaporu): void {
  misafirler.forEach((duran, i) => {
    const satir = s.destek[i]!;
    const kalan = kalanOrdu(satir);
    const bitti = s.kazandi || toplam(satir, "kalan") === 0;
    if (bitti) dunya.duranlar.delete(duran.sefer);
    else dunya.duranlar.set(duran.sefer, { ...duran, ordu: kalan });
    const h = dunya.oyuncular.get(duran.hesap)!;
    const r = destekRaporu(savunma, satir, hedef, savunanBonusu(dunya, h));
    const olay = { tip: "destek" as const, sefer: duran.sefer, delta: kayipDelta(satir), kalan, bitti };
    raporla(dunya, h, olay, r, destekMektubu(r), koor);
  });
}

/** After many attacks in a row somebody who is away finds his castle elsewhere. */
function uzaklastir({ dunya, o: h }: Savas): void {
  const simdi = Date.now();
  const { n, t } = h.saldirildi ?? { n: 0, t: 0 };
  h.saldirildi = { n: simdi - t < GUN ? n + 1 : 1, t: simdi };
  if (h.saldirildi.n < ISINLAYAN) return;
  h.saldirildi = { n: 0, t: simdi };
  if (!yerlestir(dunya, h)) return;
  const yazi = `📍 Üst üste ${ISINLAYAN} saldırı: kalen başka bir yere ışınlandı`;
  const govde = `Üst üste ${ISINLAYAN} saldırı gördü; düşmanların onu yeniden aramalı.`;
  const posta = { baslik: "📍 Kalen taşındı", govde, tur: "brenvald", z: simdi };
  dunya.olayEkle(h, { tip: "otoIsin", konum: { x: h.x!, y: h.y! }, yazi, posta });
}

/** Won castles and rallies bring the alliance nearer to its goals of the week. */
function ittifakaSay({ dunya, sefer, s, saldiranlar }: Savas): void {
  const ittifak = dunya.ittifaki(saldiranlar[0]!.h);
  if (s.kazandi) hedefIlerlet(dunya, ittifak, "zafer");
  if (sefer.toplu) hedefIlerlet(dunya, ittifak, "brenvald"); // also of one: the game calls it so
}

export function kaleSavasi(dunya: Dunya, sefer: SeferK, katilanlar: Katilan[], kat: number, hedef: Hedef): void {
  for (const h of [hedef.sahip!, ...katilanlar.map((k) => k.h)]) dunya.oyuncular.set(h.id, h); // all of them change
  const sv = savastir(dunya, sefer, katilanlar, kat, hedef);
  komutanlar(sv);
  saldiranlaraYaz(sv);
  desteklereYaz(sv, savunanaYaz(sv));
  ittifakaSay(sv);
  gunSay(dunya, "savas");
  if (sv.s.kazandi) uzaklastir(sv);
}
