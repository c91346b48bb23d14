// An attack on a castle: who fights, what it costs both sides, and what each of them is told.
import type { Durum, Ordu, Rapor } from "../harita/core/tipler";
import type { Dunya } from "./dunya";
import { evdekiler } from "./evde";
import { type Hedef, seviyesi } from "./hedef";
import { komutanSavasta } from "./komutan";
import { BV } from "./kural";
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
import {
  type Birlik,
  ganimet,
  type KayipSatiri,
  kalanOrdu,
  kayipDelta,
  orduTopla,
  type SavasSonucu,
  savas,
  toplam,
} from "./savas";
import type { DuranK, Oyuncu, SeferK } from "./tipler";
import { yerlestir } from "./yer";
import { DK, GUN } from "./yol";

/** Part of the wall that a lost battle costs. */
const SUR_PAY = 0.25;
/** So many attacks in a row, and the castle moves away from its enemies. */
const ISINLAYAN = 7;

/** The troops of a player with everything that strengthens them. */
export function birlik(dunya: Dunya, h: Oyuncu, d: Durum, ordu: Ordu, dostlu: boolean, yon: "sal" | "sav"): Birlik {
  const ek = BV.ikTekYuzde(dunya.ittifaki(h)?.tek, yon);
  return { d, ordu, dostlu, komSv: h.komutan.gorunum ? h.komutan.sv : 0, ek };
}
/** Is the companion in the castle, or does its crystal stand in for it? */
export function dostEvde(dunya: Dunya, h: Oyuncu, d: Durum): { evde: boolean; kristal: boolean } {
  const seferde = [...dunya.seferler.values()].some((s) => s.hesap === h.id && s.dostlu);
  const evde = !seferde && !d.dostDisarda;
  return { evde, kristal: !evde && BV.kristalKalan(d) > 0 };
}
/** The allies' troops in a castle, or at another place. */
export const duranlar = (dunya: Dunya, burada: (yer: DuranK["yer"]) => boolean): DuranK[] =>
  [...dunya.duranlar.values()].filter((d) => !d.kusatma && burada(d.yer));

export function taraf(dunya: Dunya, h: Oyuncu, b: Birlik, satir: KayipSatiri[], tur: "kale" | "savunma"): Taraf {
  const bonus = BV.bonusHesap(b.d, { tur }, b.dostlu);
  return { ad: dunya.adi(h), sv: seviyesi(h), d: b.d, ordu: b.ordu, satir, bonus };
}

/** Troops that stand with somebody share his losses; who has none left goes. */
export function desteklereYaz(
  dunya: Dunya,
  duranlarListesi: DuranK[],
  s: SavasSonucu,
  rapor: Rapor,
  kale: { ad: string; sv: number },
  koor: [number, number],
): void {
  duranlarListesi.forEach((duran, i) => {
    const satir = s.destek[i]!;
    const kalan = kalanOrdu(satir);
    const bitti = toplam(satir, "kalan") === 0 || s.kazandi; // of a fallen castle the survivors go home
    if (bitti) dunya.duranlar.delete(duran.sefer);
    else dunya.duranlar.set(duran.sefer, { ...duran, ordu: kalan });
    const h = dunya.oyuncular.get(duran.hesap);
    if (!h) return;
    const r = destekRaporu(rapor, satir, kale);
    const olay = { tip: "destek", sefer: duran.sefer, delta: kayipDelta(satir), kalan, bitti };
    raporla(dunya, h, olay, r, destekMektubu(r), koor);
  });
}

/** What the alliance's tower adds to the castles around it. */
function alanEki(dunya: Dunya, h: Oyuncu): number {
  const ittifak = dunya.ittifaki(h);
  const kule = ittifak?.kule;
  const icinde = kule && BV.ikIcinde(h.x! - kule.x, h.y! - kule.y, BV.ikR(kule.sv));
  return icinde ? BV.ikAlanSav(kule.sv, ittifak.tek) : 0;
}

/** After many attacks in a row somebody who is away finds his castle elsewhere, and whole. */
function uzaklastir(dunya: Dunya, h: Oyuncu, simdi: number): void {
  const { n, t } = h.saldirildi ?? { n: 0, t: 0 };
  h.saldirildi = { n: simdi - t < GUN ? n + 1 : 1, t: simdi };
  if (h.saldirildi.n < ISINLAYAN) return;
  h.saldirildi = { n: 0, t: simdi };
  if (!yerlestir(dunya, h)) return;
  const yazi = "📍 Üst üste 7 saldırı: kalen başka bir yere ışınlandı";
  const posta = {
    baslik: "📍 Kalen taşındı",
    govde: "Üst üste 7 saldırı gördü; yeni yerinde güvende.",
    tur: "brenvald",
  };
  dunya.olayEkle(h, { tip: "otoIsin", konum: { x: h.x!, y: h.y! }, yazi, posta });
}

/** Everybody who marches in an attack: its owner, and the members of his rally. */
export interface Katilan {
  h: Oyuncu;
  ordu: Ordu;
  dostlu: boolean;
}

export function kaleSavasi(dunya: Dunya, sefer: SeferK, katilanlar: Katilan[], kat: number, hedef: Hedef): void {
  const simdi = Date.now();
  const o = hedef.sahip!;
  for (const h of [o, ...katilanlar.map((k) => k.h)]) dunya.oyuncular.set(h.id, h); // all of them change below
  const od = dunya.guncel(o);
  const dost = dostEvde(dunya, o, od);
  const misafir = duranlar(dunya, (yer) => yer.hesap === o.id);
  const durumlar = katilanlar.map(({ h }) => dunya.guncel(h));
  const saldiran = katilanlar.map(({ h, ordu, dostlu }, i) => birlik(dunya, h, durumlar[i]!, ordu, dostlu, "sal"));
  const savunan = birlik(dunya, o, od, evdekiler(dunya, o, od), dost.evde || dost.kristal, "sav");
  const destek = misafir.flatMap((m) => {
    const h = dunya.oyuncular.get(m.hesap);
    return h ? birlik(dunya, h, dunya.guncel(h), m.ordu, false, "sav") : [];
  });
  const s = savas({ saldiran, kat, savunan, destek, kalede: true, alan: alanEki(dunya, o) }, Math.random);

  // What the winners carry home
  const kapasite = s.saldiran.map((satir, i) => {
    const gan = BV.ikTekYuzde(dunya.ittifaki(katilanlar[i]!.h)?.tek, "gan");
    return BV.tasima(kalanOrdu(satir), durumlar[i]) * (1 + gan / 100);
  });
  const tasinan = kapasite.reduce((t, n) => t + n, 0);
  const yagma: [number, number] = s.kazandi ? ganimet(od, tasinan) : [0, 0];
  const payi = (i: number): [number, number] =>
    tasinan
      ? [Math.floor((yagma[0] * kapasite[i]!) / tasinan), Math.floor((yagma[1] * kapasite[i]!) / tasinan)]
      : [0, 0];

  // Commanders learn from it
  const sal = katilanlar.map(({ h }, i) =>
    komutanSavasta(h, durumlar[i]!.kale, o, {
      n: toplam(s.saldiran[i]!, "giden"),
      sinir: BV.seferSiniri(durumlar[i]!),
      karsiSv: od.kale,
      kazandi: s.kazandi,
      toplu: katilanlar.length > 1,
      ayniIttifak: !!h.ittifak && h.ittifak === o.ittifak,
    }),
  );
  const [ilk] = katilanlar;
  const sav = komutanSavasta(o, od.kale, ilk?.h, {
    n: toplam(s.savunan, "giden"),
    sinir: BV.seferSiniri(od),
    karsiSv: durumlar[0]!.kale,
    kazandi: !s.kazandi,
    yon: "sav",
  });

  const koor: [number, number] = [hedef.x, hedef.y];
  const koorYazi = BV.koorGos(...koor);
  const rakip = { ...taraf(dunya, o, savunan, s.savunan, "savunma"), komutan: sav };
  const topluListe =
    katilanlar.length > 1
      ? katilanlar.map(({ h }, i) => ({
          kurucu: i === 0,
          ad: dunya.adi(h),
          giden: toplam(s.saldiran[i]!, "giden"),
          yarali: toplam(s.saldiran[i]!, "yarali"),
          olen: toplam(s.saldiran[i]!, "olen"),
          dem: payi(i)[0],
          ate: payi(i)[1],
        }))
      : undefined;

  katilanlar.forEach(({ h, dostlu }, i) => {
    const satir = s.saldiran[i]!;
    const d = durumlar[i]!;
    const xp = (s.kazandi ? 60 : 15) * od.kale;
    const [dem, ate] = payi(i);
    const atla = BV.tecrube(d, xp);
    const ben = { ...taraf(dunya, h, saldiran[i]!, satir, "kale"), komutan: sal[i] };
    const rapor: Rapor = {
      ...saldiriRaporu(s, ben, rakip, {
        koor: koorYazi,
        ganimet: [dem, ate],
        xp,
        atla,
        yoldasSv: d.yoldasSv,
        dostlu,
        destek: orduTopla(misafir.map((m) => m.ordu)),
      }),
      ...(topluListe && { topluListe, kat: katilanlar.length, topluBonus: Math.round(100 * (kat - 1)) }),
    };
    h.oldurdu += toplam(s.savunan, "olen") + toplam(s.savunan, "yarali");
    const delta = { ...kayipDelta(satir), dem, ate, xp, zafer: s.kazandi };
    raporla(
      dunya,
      h,
      { tip: "saldiri", ...(i === 0 && { sefer: sefer.id }), delta },
      rapor,
      saldiriMektubu(rapor),
      koor,
    );
  });

  const hepsi = (alan: "yarali" | "olen" | "giden") => s.saldiran.reduce((t, satir) => t + toplam(satir, alan), 0);
  const karsi = taraf(dunya, ilk!.h, saldiran[0]!, s.saldiran[0]!, "kale");
  const surEnCok = BV.surMax(od);
  const surH = s.kazandi ? Math.min(Math.round(od.sur ?? surEnCok), Math.round(SUR_PAY * surEnCok)) : 0;
  const sur: [number, number] = [Math.max(0, Math.round(od.sur ?? surEnCok) - surH), surEnCok];
  const savunma: Rapor = {
    ...savunmaRaporu(
      s,
      rakip,
      { ...karsi, ordu: orduTopla(saldiran.map((b) => b.ordu)), komutan: sal[0] },
      {
        koor: koorYazi,
        kayip: yagma,
        dostVar: dost.evde || dost.kristal,
        kristal: dost.kristal,
        sur,
        surH,
        destekler: misafir.map((m, i) => ({
          ad: dunya.adi(dunya.oyuncular.get(m.hesap) ?? o),
          satir: s.destek[i]!,
        })),
      },
    ),
    rakipKayip: [hepsi("yarali"), hepsi("olen")],
    ...(topluListe && { saldiranlar: topluListe.map(({ kurucu, ad, giden }) => ({ kurucu, ad, giden })) }),
  };
  o.oldurdu += hepsi("yarali") + hepsi("olen");
  const dusen = Object.fromEntries(s.savunan.map((r) => [r.k, -r.olen]));
  const telafi = s.kazandi ? BV.telafiHesap(od, dusen) : null;
  const delta = {
    ...kayipDelta(s.savunan),
    dem: -yagma[0],
    ate: -yagma[1],
    zafer: !s.kazandi,
    ...(s.kazandi && { surD: -surH, tuzakOran: 1, yangin: simdi + BV.YANGIN_DK * DK }),
    ...(telafi && { telafi: { i: `s${sefer.id}`, ...telafi } }),
  };
  raporla(dunya, o, { tip: "savunma", delta }, savunma, savunmaMektubu(savunma), koor);
  desteklereYaz(dunya, misafir, s, savunma, { ad: hedef.ad, sv: hedef.sv }, koor);
  if (s.kazandi) uzaklastir(dunya, o, simdi);
}
