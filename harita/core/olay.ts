import { hesapOku, soran } from "./baglanti";
import { BV } from "./bv";
import { sahipMi, sahipOl } from "./gorunur";
import { istek } from "./istek";
import { kanca, kancaVar } from "./kanca";
import { damgala } from "./nesil";
import { konumYaz, olayYaz, yazildiMi } from "./sakli-kale";
import { duranOlayi, sonucBul, sonucYaz } from "./sefer-sonuc";
import type { Olay, Yanit } from "./sozlesme";
import type { Durum } from "./tipler";
import { depo, sayi, uyu } from "./yardimci";

const TASINDI = "📍 Üst üste 7 saldırı: kalen başka bir yere ışınlandı";

/** Applies the events one by one; one that fails is reported and left out, or it would stop the feed for ever. */
function uygula(d: Durum, olaylar: Olay[]): Durum {
  for (const olay of olaylar)
    try {
      d = BV.olayUygula(structuredClone(d), olay);
    } catch (e) {
      BV.taniGonder(`OLAY ${olay.id} ${olay.tip} ${e}`);
    }
  return d;
}

function haberVer(olaylar: Olay[]): void {
  if (olaylar.length) kanca("bvDurumDegisti");
  if (olaylar.some((o) => o.tip === "isim")) kanca("bvAdDegisti");
  if (olaylar.some((o) => o.posta?.tur === "brenvald")) kanca("bvMektupGeldi");
  for (const o of olaylar) if (o.tip === "savunma" || o.tip === "gozetlendi") kanca("bvOlayGeldi", o);
  for (const o of olaylar) {
    if (o.tip !== "otoIsin" || !o.konum) continue;
    const { konum, yazi } = o;
    if (kancaVar("bvKonumGeriAl")) kanca("bvKonumGeriAl", konum.x, konum.y, yazi || TASINDI);
    else konumYaz(konum.x, konum.y);
  }
  for (const o of olaylar) if (o.tip === "madenSavas") kanca("bvMadenSavas", o);
  for (const o of olaylar) if (duranOlayi(o)) kanca("bvKuleOlay", o);
}

/** Applies those events that this castle has not had yet, and gives them. */
export function olaylarAl(gelenler: Olay[]): Olay[] {
  const son = sayi(Number(depo.oku("brenvald_olay")));
  const yeni = gelenler.filter((o) => sayi(o?.id) > son).sort((a, b) => a.id - b.id);
  if (yeni.length) {
    const d = damgala(uygula(BV.yukle(), yeni));
    BV.kaydet(d);
    if (!yazildiMi(d)) return []; // the events stay with the server and come again
    olayYaz(yeni.at(-1)!.id);
    sonucYaz(yeni);
    void BV.sunucuyaYaz(true); // tells the server which events it may forget
  }
  haberVer(yeni);
  return yeni;
}

function olaylarIsle(yanit: Yanit<"GET /olaylar">): Olay[] {
  if (!Array.isArray(yanit.olaylar)) return []; // no answer of the game server, whatever its status says
  depo.yaz("brenvald_yonetici", yanit.yonetici ? "1" : "0");
  depo.yaz("brenvald_mod", Array.isArray(yanit.modYetki) ? JSON.stringify(yanit.modYetki) : "");
  const yeni = olaylarAl(yanit.olaylar);
  kanca("bvGelenGercek", Array.isArray(yanit.gelen) ? yanit.gelen : []);
  return yeni;
}

/** A page that is kept behind another one leaves them to that one, and so does a hidden window to the one that is played on. */
const digeriSorar = () => !!window.BV_GIZLI || (document.hidden && !sahipMi());
/** Fetches what happened on the server and applies it; gives the events that were new, null when no answer came. */
export async function olaySor(): Promise<Olay[] | null> {
  if (!hesapOku() || BV.oturumEski() || digeriSorar()) return [];
  await sahipOl();
  const benim = soran();
  try {
    const yanit = await istek("GET /olaylar");
    return benim() && sahipMi() ? olaylarIsle(yanit) : [];
  } catch {
    return null;
  }
}
export const olayCek = async (): Promise<Olay[]> => (await olaySor()) ?? [];

/** Waits for the event that ends a march. */
export async function olayBekle(seferId: number, sinir = 25_000): Promise<Olay> {
  const basi = performance.now();
  for (;;) {
    const olay = sonucBul(seferId);
    if (olay) return olay;
    if (performance.now() - basi > sinir) throw new Error("Sunucudan sonuç gelmedi");
    await BV.olayCek();
    if (!sonucBul(seferId)) await uyu(1500);
  }
}
