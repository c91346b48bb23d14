import { BV } from "../bv";
import type { Delta, Olay } from "../sozlesme";
import type { Durum, Tuzak } from "../tipler";
import { adet, adTemizle, arasi, askerToplam, borcOde, cantaEkle, istatistik, sayi } from "../yardimci";
import { birlestir } from "./birlestir";
import { birimleri } from "./birlikler";

const AD_UZUNLUK = 24;

function surVur(d: Durum, fark: number): void {
  const enCok = BV.surMax(d);
  BV.surIsle(d);
  d.sur = arasi((d.sur ?? enCok) + fark, 0, enCok);
  d.surT = Date.now();
}
/** Half of the traps that break can be repaired. Those that were ready by then fought, too. */
function tuzakKir(d: Durum, oran: number, zaman: number): void {
  BV.tuzakIsle(d, zaman);
  if (!d.tuzak) return;
  d.tuzakHasar ??= {};
  for (const k of Object.keys(d.tuzak) as Tuzak[]) {
    const n = adet(d.tuzak[k]);
    const kirilan = Math.floor(n * arasi(oran, 0, 1));
    d.tuzak[k] = n - kirilan;
    d.tuzakHasar[k] = adet(d.tuzakHasar[k]) + Math.floor(kirilan / 2);
  }
}
/** The newest chests lie apart; of somebody who opens none the older ones become one. */
const SANDIK = 50;
/** A chest waits unopened in the bag; the same chest comes once. */
function telafiEkle(d: Durum, t: NonNullable<Delta["telafi"]>): void {
  d.telafiP ??= [];
  const sandiklar = d.telafiP;
  if (sandiklar.some((s) => s.i === t.i)) return;
  sandiklar.push({ i: t.i, dem: adet(t.dem), ate: adet(t.ate) });
  const eskiler = sandiklar.splice(0, Math.max(0, sandiklar.length - SANDIK));
  for (const { dem, ate } of eskiler) {
    sandiklar[0]!.dem += adet(dem);
    sandiklar[0]!.ate += adet(ate);
  }
  d.canta = { ...d.canta, telafi: sandiklar.length };
  if (t.hiz > 0) cantaEkle(d, "hiz", Math.min(500, Math.floor(t.hiz)));
}
function kitapVer(d: Durum, kitaplar: Record<string, number>, gunluk: boolean): void {
  for (const [k, sayisi] of Object.entries(kitaplar)) {
    if (!(k in BV.DK)) continue;
    const n = arasi(Math.floor(sayi(Number(sayisi))), 0, 20);
    if (gunluk) for (let i = 0; i < n; i++) BV.dkVer(d, k as never);
    else if (n) cantaEkle(d, k, n);
  }
}
/** In the catalogue, by itself or in a set: an outfit has no row of its own. */
export const esyaMi = (k: string): boolean =>
  !(k in BV.TAS) && BV.URUN.some((u) => u.k === k || (k[0] !== "_" && u.ic && Object.hasOwn(u.ic, k)));
/** Only a price takes things out of the bag. What a newer version's server gives, and this page does not know, waits for that. */
function urunVer(d: Durum, urunler: Record<string, number>, bedel: boolean): void {
  for (const [k, sayisi] of Object.entries(urunler)) {
    const n = arasi(Math.floor(sayi(Number(sayisi))), bedel ? -1000 : 0, 1000);
    if (n && esyaMi(k)) cantaEkle(d, k, n);
    else if (n > 0 && !(k in BV.TAS)) d.taninmayan = { ...d.taninmayan, [k]: adet(d.taninmayan?.[k]) + n };
  }
}

/**
 * The profile counts who fell. An item can bring some of those back who are not in the hospital: a skirmish does not hide a greater
 * loss.
 */
function olenleriYaz(d: Durum, { suru = {}, yarali = {} }: Delta): void {
  const olenler = birimleri(suru).map(([k, n]) => ({
    k,
    olen: Math.min(adet(d.suru?.[k]), -sayi(n)) - adet(yarali[k]),
  }));
  const olen = olenler.reduce((t, o) => t + adet(o.olen), 0);
  const dusen = olen + askerToplam(yarali);
  if (dusen) {
    const ist = istatistik(d);
    ist.olen += olen;
    ist.yarali += dusen - olen;
  }
  const yeni = { ...d };
  BV.kayipYaz(yeni, olenler);
  if (BV.resetSay(yeni) > BV.resetSay(d)) d.sonKayip = yeni.sonKayip;
}

function deltaUygula(d: Durum, z: Delta, { id, tip, harcamaSifir, bedel, posta }: Olay): void {
  if (z.surD) surVur(d, z.surD);
  // By a phone's clock that is late the server's end would lie hours ahead.
  if (z.yangin) d.yangin = Math.max(sayi(d.yangin), Math.min(z.yangin, Date.now() + BV.YANGIN_DK * 60_000));
  if (z.tuzakOran) tuzakKir(d, z.tuzakOran, Math.min(id, Date.now())); // the server numbers its events by its clock
  if (z.suru) olenleriYaz(d, z);
  for (const alan of ["suru", "yarali"] as const)
    for (const [k, n] of birimleri(z[alan])) d[alan] = { ...d[alan], [k]: Math.max(0, sayi(d[alan]?.[k]) + sayi(n)) };
  for (const alan of ["dem", "ate", "elmas", "gum"] as const) d[alan] = Math.max(0, sayi(d[alan]) + sayi(z[alan]));
  if (z.xp && z.xp > 0) {
    d.xp = sayi(d.xp);
    d.yoldasSv = Math.max(1, sayi(d.yoldasSv));
    BV.tecrube(d, Math.floor(z.xp));
  }
  if (z.tas && z.tas in BV.TAS) BV.tasVer(d, z.tas as never);
  if (z.dk) kitapVer(d, z.dk, z.dkGun === true);
  if (z.urun) urunVer(d, z.urun, !!bedel);
  if (z.telafi) telafiEkle(d, z.telafi);
  if (z.kalkanBoz) BV.kalkanBoz(d);
  if (harcamaSifir === true) d.harcama = {};
  if (!("zafer" in z)) return; // an attack on a castle, won or lost
  const ist = istatistik(d);
  ist[z.zafer ? "zafer" : "yenilgi"]++;
  if (!z.zafer) return;
  if (tip === "saldiri") ist.enSv = Math.max(ist.enSv, sayi(posta?.veri?.sv));
  BV.gorevSay(d, "zafer");
}

/** What the player has spent otherwise since the server charged it, he owes. */
function borclan(d: Durum, z: Delta): void {
  for (const k of ["dem", "ate", "gum", "elmas"] as const) {
    const eksik = -(sayi(d[k]) + sayi(z[k]));
    if (eksik > 0) d.borc = { ...d.borc, [k]: sayi(d.borc?.[k]) + eksik };
  }
}

/** Applies one event of the server to the state. */
export function olayUygula(d: Durum, olay: Olay): Durum {
  if (olay.tip === "devir") return birlestir(olay.taban, olay.benim, d);
  if (olay.bedel) borclan(d, olay.delta ?? {});
  deltaUygula(d, olay.delta ?? {}, olay);
  if (olay.tip === "isim" && typeof olay.ad === "string") {
    const ad = adTemizle(olay.ad).slice(0, AD_UZUNLUK);
    if (ad) d.kaleAd = ad;
  }
  borcOde(d);
  const p = olay.posta;
  if (p) BV.postaEkle(d, p.baslik, p.govde, p.tur, p.veri, p.koor, p.z);
  return d;
}
