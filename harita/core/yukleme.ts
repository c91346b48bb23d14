import { gecici, hesapOku, type IstekHatasi, soran, sunucuIstek } from "./baglanti";
import { BV } from "./bv";
import { durumPaketiKur, siraAlindi, siradanDevam, sonSiraMi, tanindiMi } from "./durum-paketi";
import { duzeltUygula } from "./duzelt";
import { cerezIste } from "./hesap-kopya";
import { isinCevabi } from "./isin";
import { kanca, kancaVar } from "./kanca";
import { RAPOR_DESTEK } from "./kural/sinirlar";
import { ayrildiMi, oyunBasladi } from "./nesil";
import { KALE_ANAHTARLARI } from "./saklanan";
import {
  durumYerlestir,
  kaleAlindi,
  kaleEksik,
  kaleSunucuda,
  konumYaz,
  simdikiKale,
  unutulaniYerlestir,
} from "./sakli-kale";
import type { DurumPaketi, KaleCevabi } from "./sozlesme";
import { adTemizle, depo, nesneMi, sayi, uyu } from "./yardimci";

let bekleyen: ReturnType<typeof setTimeout> | undefined;
let ucus: Promise<boolean> | undefined;
/** What the last upload took along; nothing yet while it is being made. */
let giden: string | undefined;
/** The server does not want the castle as it is: the same one would be refused again. */
let reddedildi = false;
/** The next try after one that decided nothing. */
const YENIDEN_MS = 20_000;
let sonYanit = -Infinity;

/**
 * This player's open prices go with his old castle, those from before `basi`. Other accounts of this device settle theirs when they
 * are back.
 */
function odenenleriUnut(basi = Infinity): void {
  for (const k of ["brenvald_odenen", "brenvald_ittifak_odeme"] as const) {
    const hepsi = depo.json<{ hesap?: unknown; t?: number }[]>(k);
    const kalir = ({ hesap, t }: { hesap?: unknown; t?: number }) =>
      (hesap && hesap !== hesapOku()?.id) || sayi(t) >= basi;
    if (Array.isArray(hepsi)) depo.yaz(k, JSON.stringify(hepsi.filter(kalir)));
  }
}

/** The server replaces the whole castle; the page starts again with it. */
function sifirla({ t, durum }: NonNullable<KaleCevabi["sifir"]>): void {
  depo.sil(...KALE_ANAHTARLARI);
  odenenleriUnut();
  durumYerlestir(durum, { _sifirGordu: t });
  BV.oturumYenile();
  location.reload();
}

/** It was the newest upload, and the server knows more of this castle all the same: the device has forgotten that. */
const kaleUnutulmus = ({ sira }: KaleCevabi, giden: DurumPaketi): boolean =>
  (!tanindiMi() || !!giden.siralar) &&
  sira !== undefined &&
  sonSiraMi(giden.sira) &&
  sayi(Number(depo.oku("brenvald_olay"))) === giden.olayTamam;
let hatirlanan: Promise<void> | undefined;
let yenilenir = false;
/** Is the page about to begin anew? Its curtain stays: what its player did now he would do to a castle that is not his any more. */
export const hatirliyor = (): boolean => yenilenir || !!hatirlanan;
async function unutulaniGetir(): Promise<void> {
  const benim = soran();
  const { kale } = await BV.ben().catch(async (e) => {
    await uyu(0); // a page that is being left loses this request just before "pagehide": there `hatirliyor` must still say yes
    throw e;
  });
  if (!benim() || !nesneMi(kale?.durum)) return;
  odenenleriUnut(Date.now() - performance.now()); // what this page has begun is not booked there
  unutulaniYerlestir(kale);
  BV.oturumYenile();
  yenilenir = !depo.eldeMi("brenvald_oturum");
  if (yenilenir) return location.reload();
  oyunBasladi(); // the device takes nothing at all: the next page would find the old castle, and begin anew for ever
  kanca("bvDurumDegisti");
}
/** The page starts again with the server's castle, in which the player's older open prices are booked already. */
export function hatirla(): Promise<void> {
  hatirlanan ??= unutulaniGetir().finally(() => {
    hatirlanan = undefined;
  });
  return hatirlanan;
}

const ISINLANAMADI = "📍 Bu yer artık dolu: Işınlanma Taşın çantana döndü, kalen eski yerinde";

function kaleCevabi(yanit: KaleCevabi, giden: DurumPaketi): void {
  sonYanit = performance.now();
  if (yanit.eski) return; // a newer upload brought the castle; what holds for it stands in its own reply
  kaleSunucuda();
  const ad = typeof yanit.kaleAd === "string" ? adTemizle(yanit.kaleAd) : "";
  if (ad) {
    const d = BV.yukle();
    if (d.kaleAd !== ad) {
      d.kaleAd = ad;
      BV.kaydet(d);
      kanca("bvAdDegisti");
    }
  }
  const { x, y } = yanit.konum ?? {};
  const tasindi = Number.isFinite(x) && Number.isFinite(y);
  const olmadi = isinCevabi(giden, tasindi);
  if (tasindi) {
    if (kancaVar("bvKonumGeriAl")) kanca("bvKonumGeriAl", x!, y!, olmadi ? ISINLANAMADI : undefined);
    else konumYaz(x, y);
  }
  if (nesneMi(yanit.sifir?.durum)) {
    sifirla(yanit.sifir!);
  } else if (nesneMi(yanit.duzelt)) {
    const d = BV.yukle();
    duzeltUygula(d, yanit.duzelt);
    BV.kaydet(d);
    kanca("bvDurumDegisti");
  }
}

/** Older reports name hundreds: sixty of them are too long for the server, which would never take the castle again. */
function raporlariKisalt(): void {
  const d = BV.yukle();
  const uzun = (d.posta ?? []).filter(
    ({ veri }) => veri?.tip === "savunma" && veri.destekler?.splice(RAPOR_DESTEK + 1).length,
  );
  if (uzun.length) BV.kaydet(d);
}

const sakli = () => `${depo.oku("brenvald_olay")} ${depo.oku("brenvald_konum")} ${depo.oku("brenvald_kale")}`;

async function gonder(): Promise<boolean> {
  giden = undefined;
  try {
    await BV.hesap();
    const benim = soran();
    const govde = durumPaketiKur(); // built last, so that it carries what was saved meanwhile
    giden = sakli();
    const kale = simdikiKale();
    const yanit = await sunucuIstek("PUT /kale", { govde, keepalive: true });
    if (!benim()) return true;
    // A store that was wiped has lost its number, and a late clock begins below the old one: the castle is the newest anyway.
    if (yanit.eski && siradanDevam(sayi(yanit.sira), govde)) return gonder();
    if (!yanit.eski) {
      siraAlindi(govde);
      kaleAlindi(kale, govde.sira);
      cerezIste();
    } else if (kaleUnutulmus(yanit, govde)) {
      await hatirla();
      return true;
    }
    kaleCevabi(yanit, govde);
    return true;
  } catch (e) {
    if ((e as IstekHatasi).kod === 413) raporlariKisalt();
    reddedildi = !gecici(e as IstekHatasi);
    if (!reddedildi) bekleyen ??= setTimeout(kaleGonder, YENIDEN_MS); // the whole state goes again
    return (e as IstekHatasi).kod === 401; // another device has the castle: this one has nothing to save any more
  }
}

/** Tells whether the server has the castle now. */
async function kaleGonder(): Promise<boolean> {
  clearTimeout(bekleyen);
  bekleyen = undefined;
  if (ayrildiMi() || BV.oturumEski()) return true; // this page has nothing to save any more
  if (ucus) {
    // What was saved since the last upload left goes after it. A page that is being left can't wait: the numbers of the
    // uploads tell the server which is the newer one.
    if (giden === undefined || giden === sakli()) return ucus;
    if (!document.hidden) {
      await ucus;
      return kaleGonder();
    }
  }
  const is = gonder().finally(() => {
    if (ucus === is) ucus = undefined;
  });
  ucus = is;
  return is;
}

/** Uploads the state: at once with `true`, else one upload for the whole burst of saves. */
export function sunucuyaYaz(zorla: true): Promise<boolean>;
export function sunucuyaYaz(zorla?: false): void;
export function sunucuyaYaz(zorla?: boolean): Promise<boolean> | undefined {
  if (zorla) return kaleGonder();
  bekleyen ??= setTimeout(kaleGonder, Math.max(6000, 15_000 - (performance.now() - sonYanit)));
}

/** Sends everything saved until now; false when the server did not get it. */
export async function sonKayit(): Promise<boolean> {
  if (!hesapOku() || kaleEksik()) return true;
  await ucus;
  return kaleGonder();
}
/**
 * Resolves when the server has taken a castle from this page, or refuses it for good. In the place of one that is older the
 * server's is laid first, with which the page begins anew: open prices are booked there already.
 */
export async function kaleTaninsin(): Promise<void> {
  while (!tanindiMi() && !(await sonKayit()) && !reddedildi) await uyu(YENIDEN_MS);
}
