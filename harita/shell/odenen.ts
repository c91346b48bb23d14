// What an army costs, and what is spent on it, follows the server's answer: it comes back when the wish was refused. While the
// answer is missing, the wish lies in the store, over a change of screen too.
import { baglantiYok, hesapOku, type IstekHatasi } from "../core/baglanti";
import { BV } from "../core/bv";
import { paketliGonder } from "../core/durum-paketi";
import { yanitaDek } from "../core/israr";
import { istek } from "../core/istek";
import { EN_COK_MS } from "../core/sira";
import type { Yanit } from "../core/sozlesme";
import { arasi, cantaEkle, depo, jeton, sayi, uyu } from "../core/yardimci";
import { kaleTaninsin } from "../core/yukleme";
import { bilgi } from "./bilgi";
import { durumDegistir } from "./durum-degistir";

const ANAHTAR = "brenvald_odenen";
/** Then the player has turned to other things: no army leaves by itself any more, the phone only asks what became of it. */
const VAZGECME_MS = 30_000;
/** No request takes longer than this. */
const ISTEK_MS = EN_COK_MS + 2000;

const PAKETLI = { "POST /sefer": true, "POST /toplu/ac": true, "POST /toplu/katil": true };
const SADE = { "POST /sefer/hizlandir": true, "POST /sefer/iptal": true };
type OdenenYol = keyof typeof PAKETLI | keyof typeof SADE;

interface Bedel {
  /** Paid already. */
  iade?: { ate?: number; urun?: string };
  /** Still in the castle, because the server looks for it there. */
  yuk?: { dem: number; ate: number };
  /** The march that it is about. */
  sefer?: number;
}
interface Odenen extends Bedel {
  yol: OdenenYol;
  ik: string;
  hesap: unknown;
  /** Since then a page has been sending it, which may stand behind this one; 0 once that page was left. */
  t: number;
  /** Done and booked, which the map has not heard yet. */
  oldu?: true;
}

const bekleyenler = (): Odenen[] => {
  const liste = depo.json<Odenen[]>(ANAHTAR);
  return Array.isArray(liste) ? liste : [];
};
function yaz(liste: Odenen[]): void {
  if (liste.length) depo.yaz(ANAHTAR, JSON.stringify(liste));
  else depo.sil(ANAHTAR);
}
/** Other accounts of this device settle theirs when they are back. A new player's first wish may be older than his account. */
const benimMi = ({ hesap }: Odenen): boolean => !hesap || hesap === hesapOku()?.id;
const benimkiler = (): Odenen[] => bekleyenler().filter(benimMi);
const acikMi = (ik: string): boolean => benimkiler().some((o) => o.ik === ik && !o.oldu);
/** Two pages may have asked: the first to hear of it books. */
function kapat({ ik, iade, yuk }: Odenen, oldu: boolean): void {
  if (!acikMi(ik)) return;
  yaz(bekleyenler().filter((o) => o.ik !== ik));
  if (oldu && yuk)
    durumDegistir((d) => {
      // What was spent meanwhile is owed.
      d.borc = { ...d.borc, dem: sayi(d.borc?.dem) + yuk.dem, ate: sayi(d.borc?.ate) + yuk.ate };
      BV.gonderYaz(d, yuk.dem + yuk.ate);
    });
  if (!oldu && iade)
    durumDegistir((d) => {
      d.ate = sayi(d.ate) + sayi(iade.ate);
      if (iade.urun) cantaEkle(d, iade.urun, 1);
    });
}

interface Sonuc<Y extends OdenenYol> {
  yanit: Yanit<Y>;
  /** The first answer got lost, or was slept over: times in this one may be old. */
  gec: boolean;
}
/**
 * Brings the first answer, or a refusal. It starts nothing, and `vazgec` keeps the server from doing the wish when that arrives later:
 * its price is back by then.
 */
function sor({ yol, ik }: Odenen): Promise<unknown> {
  const govde = { ik, vazgec: 1 } as never;
  return Object.hasOwn(PAKETLI, yol)
    ? paketliGonder(yol as "POST /sefer", govde)
    : istek(yol as "POST /sefer/iptal", govde);
}

async function yurut<Y extends OdenenYol>(o: Odenen, iste?: (ik: string) => Promise<Yanit<Y>>): Promise<Sonuc<Y>> {
  /** By the clock on the wall: the phone may sleep meanwhile. */
  const gecikti = () => Date.now() - o.t > VAZGECME_MS;
  let gec = false;
  let yalnizSor = !iste;
  const koptu = () => {
    gec = true;
    if (iste) bilgi("Bağlantı yok: yanıt bekleniyor");
  };
  try {
    const gonder = () => {
      yalnizSor ||= gecikti() || !acikMi(o.ik);
      return yalnizSor ? (sor(o) as Promise<Yanit<Y>>) : iste!(o.ik);
    };
    const yanit = await yanitaDek(gonder, koptu, yalnizSor);
    const oldu = !("tamam" in yanit) || !!yanit.tamam;
    kapat(o, oldu);
    // Where it says "vazgec" another page has given it up.
    if (oldu || (!yalnizSor && !("vazgec" in yanit))) return { yanit, gec: gec || gecikti() };
  } catch (e) {
    const { ag, kod } = e as IstekHatasi;
    if (ag || (gec && kod === 401)) throw e; // another player has the device now, or another phone the castle
    // Its first request can still arrive, at a moment when nothing is in the way any more.
    if (gec && !yalnizSor) {
      const sonuc = await yurut<Y>(o).catch(() => Promise.reject(e));
      return { ...sonuc, gec };
    }
    kapat(o, false);
    if (!yalnizSor) throw e;
  }
  throw baglantiYok();
}

/** The wishes of this page. */
const yurutulen = new Set<string>();
function sayfaBitti(): void {
  yaz(bekleyenler().map((o) => (yurutulen.has(o.ik) ? { ...o, t: 0 } : o)));
}
/** Sends a wish with its price until the server has answered; a refusal is thrown, or stands in the reply. */
export function odeyerek<Y extends OdenenYol>(
  yol: Y,
  iste: (ik: string) => Promise<Yanit<Y>>,
  bedel: Bedel = {},
): Promise<Sonuc<Y>> {
  const o: Odenen = { yol, ik: jeton(), hesap: hesapOku()?.id, t: Date.now(), ...bedel };
  yaz([...bekleyenler(), o]);
  if (!yurutulen.size) addEventListener("pagehide", sayfaBitti);
  yurutulen.add(o.ik);
  return yurut(o, iste);
}

/** Learns what became of a wish as soon as no page sends it any more: before that, "not done" could still change. */
async function devral(o: Odenen): Promise<void> {
  const enCok = VAZGECME_MS + ISTEK_MS;
  await uyu(arasi(o.t + enCok - Date.now(), 0, enCok));
  await kaleTaninsin();
  if (!acikMi(o.ik)) throw baglantiYok(); // the other page has heard of it, or the castle was an older one
  await yurut(o);
}
/** On the map: learns what became of the wishes of an earlier page; `oldu` hears of each that was done. */
export function yarimKalanlar(oldu: (yol: OdenenYol, sefer: number) => void): void {
  const benim = benimkiler();
  yaz(bekleyenler().filter((o) => !o.oldu || !benimMi(o)));
  for (const o of benim)
    (o.oldu ? Promise.resolve() : devral(o)).then(
      () => oldu(o.yol, sayi(o.sefer)),
      () => {},
    );
}
/** The same on a screen without armies: prices are booked at once, the rest waits for the map. */
export function yarimOdenenler(): void {
  for (const o of benimkiler())
    if (!o.oldu)
      devral(o).then(
        () => yaz([...bekleyenler(), { ...o, iade: undefined, yuk: undefined, oldu: true }]),
        () => {},
      );
}
