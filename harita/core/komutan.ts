// The commander of this player: the record that the server keeps, and what can be done with it.
import { gecici, type IstekHatasi } from "./baglanti";
import { BV } from "./bv";
import { dilekAl, dilekCevapsiz } from "./dilek";
import { kanca } from "./kanca";
import { komutanIstek } from "./komutan-istek";
import type { Istek, KomutanKaydi } from "./sozlesme";
import { adet, depo, sayi } from "./yardimci";

/** The record as it last arrived; only `sakla` writes it. */
export const _kom: { v: KomutanKaydi; t: number } | null = null;

/** The look that the registration form asked for is chosen once, with the first open record. */
function kayitSecimi(k: KomutanKaydi): void {
  const cins = depo.oku("brenvald_kayit_cins");
  if (k.kapali || (cins !== "k" && cins !== "e")) return;
  depo.sil("brenvald_kayit_cins");
  const gorunum = cins === "k" ? "kralice" : "kral";
  const secili = BV.komutanGorunumVar(k.gorunum);
  const islem = secili ? k.gorunum !== gorunum && "gorunum" : k.secim && "sec";
  if (islem) setTimeout(() => BV.komutanIslem(islem, { gorunum }).catch(() => {}));
}
/** Every record of the own commander passes here. A reply that is no such record changes nothing. */
function sakla(k: KomutanKaydi): KomutanKaydi {
  if (!k.kapali && typeof k.secim !== "boolean") return k;
  BV._kom = { v: k, t: Date.now() };
  kayitSecimi(k);
  kanca("bvKomutanDegisti", k);
  return k;
}

let yuklenen: Promise<KomutanKaydi> | undefined;
export function komutanAl(zorla = false): Promise<KomutanKaydi> {
  if (!zorla && BV._kom && Date.now() - BV._kom.t < BV.KOM_AYAR.tazelik) return Promise.resolve(BV._kom.v);
  yuklenen ??= komutanIstek("GET /komutan")
    .catch((e: IstekHatasi) => {
      if (e.kod !== 404) throw e;
      return { surum: 1, kapali: true } as KomutanKaydi;
    })
    .then(sakla)
    .finally(() => {
      yuklenen = undefined;
    });
  return yuklenen;
}
export async function komutanTazele(): Promise<KomutanKaydi | null> {
  return BV.komutanAl(true).catch(() => null);
}

export type KomutanIslem = "sec" | "gorunum" | "kitap";
const ISLEMLER: string[] = ["sec", "gorunum", "kitap"] satisfies KomutanIslem[];
const IK_MS = 120_000;
const yoldaki = new Map<string, Promise<KomutanKaydi>>();

/**
 * Chooses a look, changes it, or reads books. An operation whose answer got lost is repeated under the same key, so that
 * the server can tell the repeat from a second wish.
 */
export function komutanIslem<I extends KomutanIslem>(
  islem: I,
  govde: Istek<`POST /komutan/${I}`>,
): Promise<KomutanKaydi> {
  if (!ISLEMLER.includes(islem)) return Promise.reject(new Error(BV.KOM_HATA.gecersiz));
  const kimlik = `${islem}|${JSON.stringify(govde)}`;
  const suren = yoldaki.get(kimlik);
  if (suren) return suren;
  const ik = dilekAl(kimlik, IK_MS);
  const is = komutanIstek(`POST /komutan/${islem}`, govde, ik)
    .then(sakla, (e: IstekHatasi) => {
      if (e.kod !== 500 && (!e.kod || gecici(e))) dilekCevapsiz(kimlik, ik); // 500: it failed, and did nothing
      if (e.kod === 409) void BV.komutanTazele();
      throw e;
    })
    .finally(() => yoldaki.delete(kimlik));
  yoldaki.set(kimlik, is);
  return is;
}

type BaskaKomutan = { komutan?: { gorunum?: string; sv?: number } | null };
const bakilan = new Map<number, { t: number; is: Promise<BaskaKomutan | null> }>();
/** Another player's commander; null when the server does not tell. */
export function komutanOyuncu(hesapId: unknown): Promise<BaskaKomutan | null> {
  const id = adet(hesapId);
  const once = bakilan.get(id);
  if (once && Date.now() - once.t < BV.KOM_AYAR.tazelik) return once.is;
  const is = komutanIstek("GET /komutan/oyuncu", { id }).catch(() => {
    bakilan.delete(id);
    return null;
  });
  bakilan.set(id, { t: Date.now(), is });
  return is;
}

/** The own commander as far as it takes part in the game: open and chosen. */
export function komutanBen(): KomutanKaydi | null {
  const k = BV._kom?.v;
  return k && !k.kapali && !k.secim && BV.komutanGorunumVar(k.gorunum) ? k : null;
}
export function komutanHiz(): number {
  return sayi(BV.komutanBen()?.bonus?.hiz);
}
