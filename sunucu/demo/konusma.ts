// The neighbours talk: they answer who writes to them, say something when something happened, and chat now and then. Only
// while somebody is there to read it, and never more than two lines a minute.

import { sade } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import { SALDIRI } from "../savas/hedef";
import { mesajYaz, yazismasi } from "../sosyal/mesaj";
import { satirlari, sohbeteYaz } from "../sosyal/sohbet";
import { takipEt } from "../sosyal/takip";
import type { Oyuncu } from "../tipler";
import { canavarSuruyor } from "../yeryuzu/etkinlik";
import { DK, GUN, SAAT } from "../yol";
import type { Zar } from "./botlar";
import { oynuyor, sec } from "./ortak";
import {
  CEVAPLAR,
  DEV,
  GERISI,
  HEDIYE_ICIN,
  ITTIFAK_SOHBETLERI,
  SAATLER,
  SALDIRI_GELIYOR,
  SALDIRI_SONRASI,
  SOHBETLER,
  TANISMA,
  TOPLU_YOLDA,
  VEDA,
} from "./sozler";

const DAKIKADA = 2;
/** Shorter than this nobody reads and types. */
const YAZMA_MS = 8000;

type Yerler = Partial<Record<string, string>>;
/** The sentences with names and places put in, without those that need one that there is not. */
const doldur = (sozler: readonly string[], yerler: Yerler): string[] =>
  sozler.map((s) => s.replace(/\{(\w+)\}/g, (yer, ad: string) => yerler[ad] ?? yer)).filter((s) => !s.includes("{"));

/** Have they said enough for this minute, to everybody and in letters to him? */
function susulur(dunya: Dunya, simdi: number, h?: Oyuncu): boolean {
  const yeni = (kim: number, z: number) => z > simdi - DK && dunya.oyuncular.get(kim)?.bot;
  let n = 0;
  for (const kanal of [0, ...dunya.ittifaklar.keys()])
    for (const s of satirlari(dunya, kanal)) if (yeni(s.hesap, s.z)) n++;
  for (const id of (h && dunya.muhataplar.get(h.id)?.kimler) ?? [])
    for (const s of yazismasi(dunya, h!.id, id)?.satirlar ?? []) if (yeni(s.kim, s.z)) n++;
  return n >= DAKIKADA;
}

/** Says one of these that was not heard lately. With `bas`, only if none of them was said since. */
export function soyle(
  dunya: Dunya,
  b: Oyuncu,
  kanal: number,
  sozler: readonly string[],
  yerler: Yerler,
  zar: Zar,
  bas?: number,
): boolean {
  if (susulur(dunya, Date.now())) return false;
  const satirlar = satirlari(dunya, kanal);
  const hepsi = doldur(sozler, yerler);
  if (bas !== undefined && satirlar.some((s) => s.z >= bas && hepsi.includes(s.m))) return false;
  const soz = sec(
    zar,
    hepsi.filter((m) => !satirlar.some((s) => s.m === m)),
  );
  if (soz) sohbeteYaz(dunya, b, kanal, soz);
  return !!soz;
}

const cevaplar = (m: string): readonly string[] => CEVAPLAR.find(([konu]) => konu.test(sade(m)))?.[1] ?? GERISI;
const tanit = (dunya: Dunya, b: Oyuncu, h: Oyuncu): Yerler => ({
  ad: dunya.adi(h),
  koor: BV.koorGos(b.x, b.y),
  ...(b.ittifak !== h.ittifak && { itt: dunya.ittifaki(b)?.ad }),
});

/** Who may wait for an answer: all other letters lie on the disk, and are not read again in each turn. */
const yazanlar = new WeakMap<Dunya, Set<number>>();
/** Answers a private message after a while; from the sixth answer on there is something else to do. */
function cevapla(dunya: Dunya, h: Oyuncu, simdi: number, zar: Zar): void {
  const bekleyen = yazanlar.get(dunya) ?? dunya.muhataplar.izle();
  yazanlar.set(dunya, bekleyen);
  if (!bekleyen.delete(h.id)) return;
  for (const id of dunya.muhataplar.get(h.id)?.kimler ?? []) {
    const b = dunya.oyuncular.get(id);
    if (!b?.bot) continue;
    const satirlar = yazismasi(dunya, h.id, id)?.satirlar ?? [];
    const son = satirlar.at(-1);
    if (son?.kim !== h.id || simdi - son.z > SAAT) continue;
    bekleyen.add(h.id);
    if (b.tatil || simdi - son.z < YAZMA_MS || zar() > 0.3) continue;
    if (susulur(dunya, simdi, h)) return;
    const soyledigi = satirlar.filter((s) => s.kim === id);
    const sonra = soyledigi.filter((s) => s.z > simdi - 10 * DK);
    if (sonra.some((s) => VEDA.includes(s.m))) continue;
    const sozler = sonra.length < 5 ? cevaplar(son.m) : VEDA;
    const yeni = doldur(sozler, tanit(dunya, b, h)).filter((m) => !soyledigi.slice(-12).some((s) => s.m === m));
    mesajYaz(dunya, id, h.id, sec(zar, yeni) ?? sec(zar, GERISI)!);
    return;
  }
}
/** The nearest neighbour introduces himself to a new player, and follows him. */
function tanis(dunya: Dunya, bot: Oyuncu[], h: Oyuncu, simdi: number, zar: Zar): void {
  const yeni = h.x !== null && simdi - h.olusturma < GUN && simdi - h.olusturma > 2 * DK;
  if (!yeni || dunya.muhataplar.has(h.id) || zar() > 0.05) return;
  const uzak = (b: Oyuncu) => Math.hypot(b.x! - h.x!, b.y! - h.y!);
  const [b] = [...bot].sort((x, y) => uzak(x) - uzak(y));
  if (!b) return;
  mesajYaz(dunya, b.id, h.id, sec(zar, doldur(TANISMA, tanit(dunya, b, h)))!);
  takipEt(dunya, b.id, h.id, true);
}

const sohbetleri = (kanal: number) => (kanal ? ITTIFAK_SOHBETLERI : SOHBETLER);

/** Somebody takes up the last line of a channel: a real player's, or the next one of a small talk. */
function karsilik(dunya: Dunya, bot: Oyuncu[], kanal: number, simdi: number, zar: Zar): boolean {
  const son = satirlari(dunya, kanal).at(-1);
  const gecen = simdi - (son?.z ?? 0);
  if (!son || gecen < YAZMA_MS || gecen > 2 * DK || zar() > 0.25) return false;
  const yazan = dunya.oyuncular.get(son.hesap);
  const b = sec(
    zar,
    bot.filter((x) => x !== yazan && (!kanal || x.ittifak === kanal)),
  );
  if (!b || !yazan) return false;
  if (yazan.bot) {
    const sohbet = sohbetleri(kanal).find((s) => s.includes(son.m)) ?? [];
    const siradaki = 1 + sohbet.indexOf(son.m);
    return soyle(dunya, b, kanal, sohbet.slice(siradaki, siradaki + 1), {}, zar);
  }
  const sozler = cevaplar(son.m);
  return !son.ek && sozler !== GERISI && soyle(dunya, b, kanal, sozler, tanit(dunya, b, yazan), zar);
}

/** What has just happened to a player, said where his allies read it. */
function olanlar(dunya: Dunya, bot: Oyuncu[], h: Oyuncu, simdi: number, zar: Zar): boolean {
  const ad = { ad: dunya.adi(h) };
  const b = sec(
    zar,
    bot.filter((x) => x.ittifak === h.ittifak),
  );
  const de = (sozler: readonly string[], bas: number) =>
    !!b && simdi - bas < 2 * DK && soyle(dunya, b, h.ittifak, sozler, ad, zar, bas);
  if (h.ittifak) {
    if (de(SALDIRI_SONRASI, h.sonSaldiri ?? 0)) return true;
    for (const s of dunya.seferler.values())
      if (s.hedef.hesap === h.id && SALDIRI.has(s.tur) && de(SALDIRI_GELIYOR, s.cikis)) return true;
    for (const t of dunya.toplular.values())
      if (t.hesap === h.id && t.sefer !== undefined && de(TOPLU_YOLDA, t.kalkis)) return true;
  }
  for (const { kim, z } of dunya.hediyeler.get(h.id)?.gonderilen.slice(0, 3) ?? []) {
    const alan = bot.find((x) => x.id === kim);
    if (alan && simdi - z < 2 * DK && soyle(dunya, alan, 0, HEDIYE_ICIN, ad, zar, z)) return true;
  }
  return false;
}

/** The hour, a monster, or the beginning of a small talk. */
function laf(dunya: Dunya, bot: Oyuncu[], h: Oyuncu, simdi: number, zar: Zar): void {
  const kanal = zar() < 0.3 ? h.ittifak : 0;
  const b = sec(
    zar,
    bot.filter((x) => !kanal || x.ittifak === kanal),
  );
  if (!b) return;
  const saat = new Date(simdi + 3 * SAAT).getUTCHours();
  const selam = SAATLER.find(([bas, bit]) => saat >= bas && saat < bit)?.[2] ?? [];
  if (zar() < 0.3 && soyle(dunya, b, 0, selam, {}, zar, simdi - 2 * SAAT)) return;
  const dev = sec(
    zar,
    [...dunya.etkinlikler.values()].filter((e) => canavarSuruyor(e, simdi)),
  );
  const yer = dev && { dev: dev.ad, yer: BV.koorGos(dev.x, dev.y) };
  if (yer && zar() < 0.1 && soyle(dunya, b, 0, DEV, yer, zar, simdi - 3 * SAAT)) return;
  const baslar = sohbetleri(kanal).map(([ilk]) => ilk!);
  soyle(dunya, b, kanal, baslar, {}, zar);
}

export function konusmalar(dunya: Dunya, bot: Oyuncu[], simdi: number, zar: Zar): void {
  const burada = [...dunya.oyuncular.values()].filter((h) => oynuyor(dunya, h, simdi));
  for (const h of burada) {
    cevapla(dunya, h, simdi, zar);
    tanis(dunya, bot, h, simdi, zar);
    // Who is followed by a real player follows him back one day.
    const b = zar() < 0.01 && bot.find((x) => dunya.takipler.get(h.id)?.takip.includes(x.id));
    if (b) takipEt(dunya, b.id, h.id, true);
  }
  const h = sec(zar, burada);
  if (!h || susulur(dunya, simdi, h)) return;
  if (karsilik(dunya, bot, 0, simdi, zar) || (h.ittifak && karsilik(dunya, bot, h.ittifak, simdi, zar))) return;
  // Something new every five minutes or so
  if (!olanlar(dunya, bot, h, simdi, zar) && zar() < 1 / 60) laf(dunya, bot, h, simdi, zar);
}
