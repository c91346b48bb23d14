// The castle as it lies in the store: reading its text, laying down the one that the server sends, and fetching it when the
// device has the account but no longer the castle. Which copy holds, and why, stands in kalenin-yolu.md.
import { izle, yazildi } from "./ayni-anda";
import { baglantiYok, hesapOku, type IstekHatasi, soran, sunucuIstek } from "./baglanti";
import { BV } from "./bv";
import { kanca, kancaVar } from "./kanca";
import { birlestir, tamam } from "./kural/birlestir";
import { ayniKale, kalesizMi, kaleYok, oyunBasladi, yeniNesil } from "./nesil";
import type { DepoAdi } from "./saklanan";
import type { KaleDurumu, SunucuDurumu } from "./sozlesme";
import type { Durum, Goster } from "./tipler";
import { depo, nesneMi, oturumDepo } from "./yardimci";
import type { KayitliDurum } from "./yeni-durum";

const ANAHTAR = "brenvald_kale";
const OLAY = "brenvald_olay";
/** The number of the last upload, and those that the server may know. */
export const SIRA = "brenvald_sira";
export const SIRALAR = "brenvald_siralar";

/** Stored text that is no record. It is kept aside, and counts as if nothing were stored. */
let bozuk: string | null = null;

export function kaleOku(): KayitliDurum | null {
  const metin = depo.oku(ANAHTAR);
  if (metin === null || metin === bozuk) return null;
  try {
    const kayit: unknown = JSON.parse(metin);
    if (nesneMi(kayit)) return kayit;
  } catch {}
  bozuk = metin;
  depo.yaz("brenvald_kale_bozuk", metin);
  return null;
}
let yazilan: object | undefined;
/** False when the device does not take the castle, and only this page and the server have it. */
export function kaleYaz(kayit: KayitliDurum): boolean {
  yazilan = kayit;
  izle(kayit);
  const eski = depo.oku(ANAHTAR);
  const metin = JSON.stringify(kayit);
  const tamam = depo.yaz(ANAHTAR, metin);
  yazildi(kayit, eski, metin);
  if (!tamam) depoyuSoyle();
  else for (const k of [OLAY, SIRA, SIRALAR] as const) if (depo.eldeMi(k)) depo.yaz(k, depo.oku(k)!);
  return tamam;
}
/** Whether this very record was the last that was saved: saving is refused silently. */
export function yazildiMi(kayit: object): boolean {
  return yazilan === kayit;
}
/** Stores what belongs to the castle: the device may never know of more events and uploads than its castle has. */
export function kaleyleYaz(anahtar: DepoAdi, deger: string): void {
  if (depo.eldeMi(ANAHTAR)) depo.tut(anahtar, deger);
  else depo.yaz(anahtar, deger);
}
/** Notes the last event that the castle contains. */
export function olayYaz(id: number): void {
  kaleyleYaz(OLAY, String(id));
}
/** The server has the castle. Where the device did not take it, the older one there must not be played again. */
export function kaleSunucuda(): void {
  if (depo.oku(ANAHTAR) !== null) kaleYok(""); // should the store be wiped now, the new game there is not this castle
  if (depo.eldeMi(ANAHTAR)) depo.cihazdanSil(ANAHTAR);
}
function depoyuSoyle(): void {
  if (!kancaVar("bvBilgi") || oturumDepo.oku("brenvald_yeryok")) return;
  oturumDepo.yaz("brenvald_yeryok", "1");
  kanca("bvBilgi", "Telefonda yer kalmadı: kalen şimdilik yalnız sunucuda saklanıyor. Yer açıp oyuna yeniden gir.");
}

/**
 * True while the player's castle lies on the server alone. A new game that is shown meanwhile may be neither saved nor
 * uploaded: it would take the castle's place.
 */
export function kaleEksik(): boolean {
  const metin = depo.oku(ANAHTAR);
  if (metin !== null && metin !== bozuk) return false;
  const hesap = hesapOku();
  return !!hesap && !kalesizMi(hesap.anahtar);
}

export function konumYaz(x: unknown, y: unknown): void {
  depo.yaz("brenvald_konum", JSON.stringify({ x, y }));
}

/** The own picture's file on the server. */
export function resimYaz(ad: string | undefined): void {
  if (ad) depo.yaz("brenvald_resim", ad);
  else depo.sil("brenvald_resim");
}

/** Puts a state record of the server in the place of the stored castle. Where it does not fit, the next page fetches it. */
export function durumYerlestir(gelen: object, ek: KayitliDurum = {}): void {
  const { _yoldas, _yolda, ...kayit } = gelen as KayitliDurum & Omit<SunucuDurumu, keyof Durum>;
  yeniNesil();
  if (_yoldas) depo.yaz("brenvald_yoldas", JSON.stringify(_yoldas));
  if (kayit._sifir) kayit._sifirGordu = kayit._sifir;
  if (kayit._kilit) kayit._kilitGordu = kayit._kilit;
  Object.assign(kayit, ek);
  if (!Object.keys(kayit).length) return;
  depo.sil(ANAHTAR);
  delete kayit._iz; // made from nothing that another window knows
  kaleYaz(kayit);
}
/** The castle of a login reply or of GET /ben. Without a state the stored one stays. */
export function kaleYerlestir({ durum, x, y, sira }: Partial<KaleDurumu>): void {
  if (sira === undefined) depo.sil(SIRALAR);
  else depo.yaz(SIRALAR, JSON.stringify([sira]));
  if (nesneMi(durum)) {
    durumYerlestir(durum);
    const { goster } = durum as KayitliDurum;
    if (nesneMi(goster)) BV.gosterYaz(goster as unknown as Goster);
    else depo.sil("brenvald_goster");
  }
  if (x != null) konumYaz(x, y);
  else depo.sil("brenvald_konum");
  depo.yaz("brenvald_konum_h", String(BV.benimId()));
  depo.sil("brenvald_konumT", "brenvald_yolda");
}

/**
 * Resolves when the castle on this device may be played. A game screen waits for it before it shows or saves anything; it
 * rejects while the server can't be reached, and may be called again.
 */
export async function kaleHazir(): Promise<void> {
  kaleOku();
  if (kaleEksik()) await kaleGetir();
  const onceki = oturumDepo.json<typeof alinan>(ALINAN);
  oturumDepo.sil(ALINAN);
  kaleAlindi(...(onceki && onceki[1] === sonAlinan() ? onceki : ([simdikiKale(), sonAlinan()] as const)));
  oyunBasladi();
}
type Sakli = readonly [kale: string | null, olay: string | null, yolda: string | null];
/** The castle as it is stored, the last event in it, and its armies. */
export const simdikiKale = (): Sakli => [depo.oku(ANAHTAR), depo.oku(OLAY), depo.oku("brenvald_yolda")];
const sonAlinan = () => depo.json<number[]>(SIRALAR)?.[0];
/** The one with which this page began, or that the server has taken from it last; and the number of that upload. */
let alinan: readonly [kale: Sakli, sira: number | undefined] = [[null, null, null], undefined];
export function kaleAlindi(...kale: typeof alinan): void {
  alinan = kale;
}
const ALINAN = "brenvald_alinan";
/** This page is left before the server has taken a castle from it: what was played here is the next one's to lay over a newer one. */
export function alinaniBirak(): void {
  if (alinan[0][0] && ayniKale()) oturumDepo.yaz(ALINAN, JSON.stringify(alinan));
}
/** What the troops have eaten is no step of the player: in the server's castle they eat, too, by its own time. */
function doymus(kayit: KayitliDurum): Durum {
  const d = tamam(kayit);
  BV.bakimIsle(d);
  delete d.bakimT;
  return d;
}
/**
 * This device's own castle comes back from the server, with its armies: older ones would fight again what it has won. Other phones
 * get none at their login.
 */
function geriKoy(kale: KaleDurumu, durum = kale.durum, yuruyen?: string | null): void {
  const { _yolda } = kale.durum!; // not in one of an older version
  const yolda = yuruyen ?? (_yolda ? JSON.stringify(_yolda) : depo.oku("brenvald_yolda"));
  kaleYerlestir({ ...kale, durum });
  if (yolda) depo.yaz("brenvald_yolda", yolda);
  resimYaz(kale.resim);
}
/**
 * The server's castle takes the place of the stored one, which is older, because the device has forgotten its last minutes. What
 * was played here since goes over it.
 */
export function unutulaniYerlestir(kale: KaleDurumu): void {
  const [[once, olay, onceYolda], sira] = alinan;
  const benim = once && sira === sonAlinan(); // else another window has uploaded since, and its steps are there already
  const durum = benim
    ? birlestir(doymus(JSON.parse(once)), doymus(BV.yukle()), tamam(kale.durum as KayitliDurum))
    : kale.durum;
  if (!benim || depo.oku(OLAY) === olay) depo.yaz(OLAY, "0"); // else the events since then are a part of what is laid over
  const yolda = depo.oku("brenvald_yolda");
  geriKoy(kale, durum, benim && yolda !== onceYolda ? yolda : undefined); // who has fought here meanwhile does not do it again
}
async function kaleGetir(): Promise<void> {
  const benim = soran();
  const anahtar = hesapOku()!.anahtar;
  try {
    const { kale } = await BV.ben();
    if (!benim() || !kaleEksik()) return;
    if (kale && nesneMi(kale.durum)) {
      depo.yaz(OLAY, "0"); // what the server has not seen applied comes again, over the state that it sent
      geriKoy(kale);
      if (kaleEksik()) kaleYok(anahtar); // a record without a field: its player has not begun
      return;
    }
    // No text at all may come from anywhere: only the server itself can say that there is no castle.
    if ((await sunucuIstek("GET /hesap/durum")).var !== true) throw baglantiYok();
    kaleYok(anahtar);
  } catch (e) {
    // Signed in on another device: the player must get to the login in the settings, and nothing is saved until then. He is
    // told when the screen stands.
    if ((e as IstekHatasi).kod !== 401) throw e;
  }
}
