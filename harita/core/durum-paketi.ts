// The player's state as it goes to the server: by itself, and along with every request that starts something there.
import { baglantiYok, type IstekHatasi, soran, sunucuIstek } from "./baglanti";
import { BV } from "./bv";
import { gorunur, sahipMi } from "./gorunur";
import { unutmus } from "./kural/unutmus";
import { ayniKale } from "./nesil";
import { kaleEksik, kaleyleYaz, SIRA, SIRALAR } from "./sakli-kale";
import type { DurumPaketi, Istek, PaketliYol, Yanit } from "./sozlesme";
import type { Ordu, Yoldas } from "./tipler";
import { depo, sayi } from "./yardimci";

declare global {
  interface Window {
    /** Troops that are away from the castle; the map keeps count of them. */
    BV_DISARDA?: Ordu | null;
  }
}

/** The newest number that the server is known to have, and those sent since. */
function siralar(son: number): number[] {
  const liste = depo.json<number[]>(SIRALAR);
  if (!Array.isArray(liste) || !liste.length) return [];
  return son > liste.at(-1)! ? [son] : liste; // an older page of the game notes only the last one
}
const YUKLENDI = "brenvald_yuklendi";
/** How long ago the server took the castle. Older pages of the game noted only the number, which goes by the clock, too. */
export const yuklemedenBeri = (): number => Date.now() - Number(depo.oku(YUKLENDI) ?? siralar(0)[0]);
/** Without a connection they become many: these last for an hour and a half. */
const EN_COK_SIRA = 300;
let tanindi = false;
/**
 * Has the server taken a castle from this page? A device forgets only while no page is open, unless it has no room for the
 * castle. Of a page that goes on the list can lack a number all the same: of two windows in the same moment one writes over the
 * other's.
 */
export const tanindiMi = (): boolean => tanindi && !depo.eldeMi("brenvald_kale");
/** Uploads up to this one left before the player saw the page. */
let gorulmeden = 0;
/**
 * The server's castle has this number: has the device forgotten it? Only a page that has just begun can tell. One that the phone
 * had stopped meanwhile reads for seconds what was stored before that, and would take another window's castle for a forgotten one.
 */
export function unuttuMu(sunucunun = 0): boolean {
  if (tanindi || gorulmeden || kaleEksik()) return false;
  const bilinen = siralar(sayi(Number(depo.oku(SIRA))));
  return bilinen.length > 0 && unutmus(sunucunun, [...bilinen, Date.now()]);
}
/**
 * The player looks at the page again. He may have played on a new phone that was set up from a copy of this one, so the next upload
 * asks once more. While both are in view neither does, or each would begin anew after each upload of the other.
 */
export function yineGoruldu(): void {
  [tanindi, gorulmeden] = [false, sayi(Number(depo.oku(SIRA)))];
}
/**
 * The clock carries the numbers on where the last one is not known any more. A device that dies, or comes back from a copy,
 * has forgotten its last minutes: the server tells by a number that the device does not know, and keeps the newer castle.
 */
function yeniSira(): Pick<DurumPaketi, "sira" | "siralar"> {
  const son = sayi(Number(depo.oku(SIRA)));
  const sira = Math.max(Date.now(), son + 1);
  const bilinen = siralar(son);
  kaleyleYaz(SIRA, String(sira));
  kaleyleYaz(SIRALAR, JSON.stringify(bilinen.length < EN_COK_SIRA ? [...bilinen, sira] : [sira]));
  const sorar = !tanindiMi() || !gorunur();
  return { sira, ...(sorar && bilinen.length > 0 && { siralar: bilinen }) };
}
/** The server has taken this upload. It counts from when it left: a phone can sleep for hours before it reads the answer. */
export function siraAlindi({ sira = 0, saat = Date.now() }: DurumPaketi): void {
  tanindi ||= sira > gorulmeden;
  kaleyleYaz(YUKLENDI, String(saat));
  const bilinen = siralar(0);
  if (!(bilinen[0]! > sira)) kaleyleYaz(SIRALAR, JSON.stringify([sira, ...bilinen.filter((s) => s > sira)]));
}

/** Is it the newest number that this device has given? */
export const sonSiraMi = (sira: number | undefined): boolean => sira === sayi(Number(depo.oku(SIRA)));
/**
 * Goes on behind the server's newest number, so far that a copy of this device does not take the next one for its own. False when
 * this device's own is newer still, or when the server's comes from such a copy, whose clock is fast.
 */
export function siradanDevam(sunucunun: number, { siralar: bilinen = [sunucunun] }: DurumPaketi): boolean {
  if (!(sunucunun > sayi(Number(depo.oku(SIRA)))) || !bilinen.includes(sunucunun)) return false;
  kaleyleYaz(SIRA, String(sunucunun + 1000));
  return true;
}

/** A change of it tells the window that plays to fetch events. */
export const OLAY_VAR = "brenvald_olayvar";

export function durumPaketiKur(): DurumPaketi {
  const { _iz, _onceki, ...durum } = BV.yukle(); // read first: only then is it known whether the store holds a castle
  if (kaleEksik()) throw baglantiYok(); // what stands in the castle's place here would replace it on the server
  const konum = depo.json<{ x?: number; y?: number }>("brenvald_konum");
  const benim = ayniKale(); // after a login the page still moves the armies of the player before
  return {
    durum: { ...durum, _yoldas: depo.json<Yoldas>("brenvald_yoldas"), _yolda: depo.json("brenvald_yolda") },
    x: konum?.x ?? null,
    y: konum?.y ?? null,
    ittifak: depo.json<{ kisa?: string }>("brenvald_ittifak")?.kisa ?? "",
    disarda: (benim && window.BV_DISARDA) || null,
    yerel: benim ? window.bvYerelOrdular?.() : undefined,
    olayTamam: sayi(Number(depo.oku("brenvald_olay"))),
    ...yeniSira(),
    saat: Date.now(),
  };
}

/**
 * POST with the player's state and the call's own fields, which win where both have one. What the server charged comes along
 * with its reply and is taken before the caller goes on.
 */
export async function paketliGonder<Y extends PaketliYol>(yol: Y, alanlar?: Istek<Y>): Promise<Yanit<Y>> {
  await BV.hesap();
  const benim = soran();
  const istek = sunucuIstek(yol, { govde: alanlar, paket: durumPaketiKur() });
  const yanit = await istek.catch((e: IstekHatasi) => {
    if (e.ag) void BV.olayCek(); // the answer was lost, perhaps not the deed
    throw e;
  });
  if (!Array.isArray(yanit.olaylar) || !benim()) return yanit;
  if (sahipMi()) BV.olaylarAl(yanit.olaylar);
  else depo.yaz(OLAY_VAR, String(Date.now())); // the player went on in another window, which alone may apply them
  return yanit;
}
