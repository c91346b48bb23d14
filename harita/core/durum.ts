// The core's start: puts all its members together, starts its timers and publishes it. Each screen calls it first in its
// start list; the start page only for its login form, in silent mode.
import { aceleOlunca } from "./acele";
import { ardindan } from "./ardindan";
import { kayipAdim } from "./ayni-anda";
import { hesapOku } from "./baglanti";
import { bekciKur } from "./bekci";
import * as bildirim from "./bildirim";
import { OLAY_VAR, tanindiMi, yineGoruldu, yuklemedenBeri } from "./durum-paketi";
import { gorunur, sahipKur, sahipMi } from "./gorunur";
import * as guncelleme from "./guncelleme";
import { bvGuncelleme, guncelTara, siteGoster } from "./guncelleme-takip";
import * as hesap from "./hesap";
import { istek } from "./istek";
import * as istemci from "./istemci";
import { kanca } from "./kanca";
import * as kayipHesap from "./kayip-hesap";
import * as kayit from "./kayit";
import * as kazanc from "./kazanc";
import * as komutan from "./komutan";
import * as komutanResim from "./komutan-resim";
import { BV } from "./kurallar";
import { damgala } from "./nesil";
import * as olay from "./olay";
import { alinaniBirak } from "./sakli-kale";
import * as satin from "./satin";
import { SATIN_ILK_MS, satinBekleyenIste, satinGelenKur } from "./satin-gelen";
import * as tani from "./tani";
import { depo } from "./yardimci";
import * as yasak from "./yasak";
import { saklananYasak } from "./yasak-karti";
import * as yollar from "./yollar";
import { yonKapisi } from "./yon-kapisi";
import * as yukleme from "./yukleme";

const SN = 1000;
const DK = 60 * SN;
const gorunurken = (is: () => unknown) => () => void (gorunur() && is());

type Is = [is: () => unknown, ilkMs: number, sonraHerMs?: number];
const HER_SAYFADA: Is[] = [
  [gorunurken(() => BV.yasakBak()), 2 * DK, 2 * DK],
  [satinBekleyenIste, SATIN_ILK_MS],
];
const OYUNDA: Is[] = [
  [() => BV.ayarYenile(), 1.5 * SN, 10 * DK],
  [siteGoster, 1.5 * SN],
  [() => BV.sunucuyaYaz(true), 3 * SN],
  [() => BV.siteBak(), 4 * SN, 5 * DK],
  [gorunurken(() => sahipMi() && BV.olayCek()), 4.5 * SN, 20 * SN],
  [guncelTara, 8 * SN, 30 * DK],
  [() => BV.kazancBekleyen(), 12 * SN, 90 * SN],
];
function zamanla(isler: Is[]): void {
  for (const [is, ilk, sonra] of isler)
    setTimeout(() => {
      is();
      if (sonra) setInterval(is, sonra);
    }, ilk);
}

/**
 * Another window logged in or out, or the back key brought a page back that had been left: what stands here belongs to
 * nobody any more.
 */
function hesabaBak(): void {
  if (!gorunur() || !BV.hesapDegisti()) return;
  const id = hesapOku()?.id;
  if (!id) location.replace("acilis.html");
  else if (id !== window.BV_YUKLU_HESAP || BV.oturumEski()) location.reload(); // else this very window is logging out
}

/** Another window saved: what was done here in the same instant must not be missing. */
function kayipAdimiGeriKoy(gelen: string): void {
  const simdiki = depo.oku("brenvald_kale");
  const d = simdiki && !BV.hesapDegisti() ? kayipAdim(gelen, simdiki) : null;
  if (!d) return;
  BV.kaydet(damgala(d));
  kanca("bvDurumDegisti");
}

function oyunTakibi(): void {
  zamanla(OYUNDA);
  aceleOlunca(gorunurken(() => sahipMi() && BV.olayCek()));
  sahipKur();
  for (const olay of ["pageshow", "focus", "storage"]) addEventListener(olay, hesabaBak);
  addEventListener("storage", (o) => {
    if (o.key === "brenvald_kale" && o.newValue) kayipAdimiGeriKoy(o.newValue);
    if (o.key === OLAY_VAR && sahipMi()) void BV.olayCek();
  });
  const siteSonra = () => setTimeout(() => BV.siteBak(), 1.2 * SN);
  document.addEventListener("visibilitychange", () => {
    guncelTara();
    hesabaBak();
    if (!document.hidden) {
      yineGoruldu();
      siteSonra();
      // Somebody may be on his way to attack, or a new phone, set up from a copy of this one, have played on.
      void BV.olayCek().then(() => yuklemedenBeri() > 5 * DK && BV.sunucuyaYaz(true));
    } else if (hesapOku()) void BV.sunucuyaYaz(true); // the player may not come back to this page
  });
  addEventListener("focus", siteSonra);
  addEventListener("pageshow", (o) => o.persisted && siteSonra());
  addEventListener("pagehide", () => tanindiMi() || alinaniBirak());
}

/** The server keeps a list of what gems were spent on. Nobody waits for it. */
function satinKayit(tur: "urun" | "paket", k: string): void {
  if (hesapOku()) istek("POST /kayit/satin", { tur, k }).catch(() => {});
}
function satinIzle(): void {
  ardindan(BV, "satinAl", (alindi, _d, k) => alindi && satinKayit("urun", k));
  ardindan(BV, "paketAl", (hata, _d, k) => hata === "" && satinKayit("paket", k));
}

/** A shield does not wait for the next upload: somebody may be about to arrive. Chests do, which are opened by the hundred. */
function esyaIzle(): void {
  ardindan(BV, "kullan", (hata, _d, k) => {
    if (!hata && !BV.URUN.find((u) => u.k === k)?.ver) setTimeout(() => BV.sunucuyaYaz(true)); // the caller saves first
  });
}

export function cekirdekKur(): void {
  Object.assign(BV, kayit, bildirim, istemci, yukleme, olay, hesap, yasak, satin, kazanc, tani, guncelleme);
  Object.assign(BV, yollar, komutan, komutanResim, kayipHesap);
  window.BV_OTURUM = depo.oku("brenvald_oturum") ?? "";
  window.BV_YUKLU_HESAP = hesapOku()?.id ?? null;
  window.bvGuncelleme = bvGuncelleme;
  satinIzle();
  esyaIzle();
  satinGelenKur();
  bekciKur();
  zamanla(HER_SAYFADA);
  if (window.BV_SESSIZ) {
    for (const ad of ["siteBak", "ayarYenile"] as const) delete (BV as Partial<typeof BV>)[ad];
  } else {
    yonKapisi();
    oyunTakibi();
  }
  saklananYasak();
  void BV.yasakBak();
  window.BV = BV;
}
