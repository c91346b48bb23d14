// The one HTTP client of the game server, and the account that speaks through it.

import { aceleMi } from "./acele";
import { cevaplandi, reddedildi, susar } from "./baska-telefon";
import { BV } from "./bv";
import { sorusu, sunucuyaSor } from "./cerezsiz";
import { hesapYaz } from "./dil";
import { dilekAdi, dilekAl, dilekCevapsiz, dilekGoruldu } from "./dilek";
import { erkenAl, erkenSor, erkenUnut } from "./erken";
import { donunce, saklaniyor } from "./gorunur";
import { hesapGeriAl, kopyaSil } from "./hesap-kopya";
import { kanca, kancaVar } from "./kanca";
import { BASKALARI, kuyrukDegistir } from "./kazanc-kuyrugu";
import { kopru, kopruVar, telefonBiraksin } from "./kopru";
import { ayrildiMi, hesaptanAyril, kaleYok } from "./nesil";
import { retMi, retYazisi } from "./retler";
import { acarMi, sikismisGecer, sikistir, sikistirilsinMi } from "./sikistir";
import { yolla } from "./sira";
import type { Devami, Hesap, Istek, Yanit, Yol } from "./sozlesme";
import { depo, nesneMi, oturumDepo } from "./yardimci";

declare global {
  interface Window {
    /** The account that the screen was loaded with. */
    BV_YUKLU_HESAP?: number | string | null;
    /** Newer browsers: a request without an answer, for a page that is being left. */
    fetchLater?: (adres: string, istek: RequestInit & { activateAfter: number }) => { activated: boolean };
  }
}

export const BASKA_CIHAZ =
  "Bu hesaba başka bir cihazdan giriş yapılmış. Bu telefonda devam etmek için Profil › Ayarlar › Hesap Girişi ile yeniden giriş yap.";

/** A request that failed: `kod` is the server's status, `ag` says that there was no answer. The message is for players. */
export class IstekHatasi extends Error {
  kod?: number;
  ag?: true;
  /** The name of the underlying failure. */
  asil?: string;
  constructor(metin: string, ek: Pick<IstekHatasi, "kod" | "ag" | "asil">) {
    super(metin);
    Object.assign(this, ek);
  }
}
export const baglantiYok = (asil?: string): IstekHatasi => new IstekHatasi(retYazisi("cevapYok"), { ag: true, asil });

/** Nothing was decided: the same request may go through later. */
export const gecici = ({ ag, kod = 0 }: Pick<IstekHatasi, "ag" | "kod">): boolean => !!ag || kod === 429 || kod >= 500;

interface IstekSecenek<Y extends Yol> {
  /** A GET request carries it in its address. */
  govde?: Istek<Y> | undefined;
  /** The player's state, which goes along and says nothing about what is wanted. */
  paket?: object;
  /** The request shall outlive its page. */
  keepalive?: boolean;
}

/** Browsers let requests outlive their page only while all of them together stay below 64 kB. */
const CANLI_BAYT = 60_000;
let canli = 0;

function basliklar(yol: string, govdeVar: boolean, hesap: Hesap | null): Record<string, string> {
  const b: Record<string, string> = govdeVar ? { "content-type": "application/json" } : {};
  if (!hesap) return b;
  b.authorization = `Bearer ${hesap.anahtar}`;
  const dil = (window as { BV_DIL?: { kod?: string } }).BV_DIL?.kod;
  if (dil) b["x-bv-dil"] = dil;
  const yon2 = /^\/(yonetim|yon2|ses)\//.test(yol) && depo.oku("brenvald_yon2");
  if (yon2) b["x-bv-yon"] = yon2;
  return b;
}
/** The record in a reply's text. No text is an empty record; null is what no game server says. */
export function jsonKaydi(metin: string): Record<string, unknown> | null {
  if (!metin) return {};
  try {
    const veri: unknown = JSON.parse(metin);
    return nesneMi(veri) ? veri : null;
  } catch {
    return null;
  }
}
/** The record that a server answers. What refuses without a word is a proxy, in place of a game server that starts anew. */
export async function yanitKaydi(yanit: Response): Promise<Record<string, unknown> | null> {
  const metin = await yanit.text();
  return metin || yanit.ok ? jsonKaydi(metin) : null;
}

interface Gidis {
  method: string;
  adres: string;
  hesap: Hesap | null;
  body: string | undefined;
  keepalive: boolean | undefined;
}
interface Donus {
  yanit: Response;
  veri: Record<string, unknown>;
}
/** When each answer came. */
const gelisler = new WeakMap<object, number>();
/** From when on the times in an answer run: a screen's first ones come before the code that wants them. */
export const gelisi = (yanit: object): number => gelisler.get(yanit) ?? Date.now();

/** Sends what nobody waits for; false where the browser can't. */
function ugurla(adres: string, istek: RequestInit): boolean {
  try {
    return !!window.fetchLater?.(adres, { ...istek, activateAfter: 0 });
  } catch {
    return false; // it is too long
  }
}

/**
 * One way there and back. Only a record is an answer: a hotel's login page says "200" to everything. What a firewall refuses
 * because it is compressed goes again as it is, in the time that is left.
 */
async function birGidis(istek: Gidis, signal: AbortSignal): Promise<Donus> {
  const { method, adres, hesap, body, ...secenek } = istek;
  const { govde, boy, nasil } = body ? sikistir(body) : { govde: body, boy: 0 };
  const giden = { method, body: govde, headers: { ...basliklar(adres, body !== undefined, hesap), ...nasil } };
  if (secenek.keepalive && saklaniyor() && ugurla(BV.API + adres, sorusu(giden))) {
    await donunce();
    throw baglantiYok();
  }
  const keepalive = !!secenek.keepalive && canli + boy < CANLI_BAYT;
  if (keepalive) canli += boy;
  const duzGit = () => {
    sikismisGecer(false);
    return birGidis(istek, signal);
  };
  try {
    const yanit = await sunucuyaSor(BV.API + adres, { ...giden, keepalive, signal });
    if (nasil && !acarMi(yanit)) return duzGit(); // not the game server has answered
    const veri = await yanitKaydi(yanit);
    if (!veri) throw new TypeError("no record");
    gelisler.set(veri, Date.now());
    aceleMi(yanit, adres);
    sikistirilsinMi(yanit).catch(() => {});
    return { yanit, veri };
  } catch (e) {
    const { name } = e as Error;
    // Some break the connection without an answer. A castle may come twice; a deed fails as on any bad line.
    if (nasil && method === "PUT" && !signal.aborted) return duzGit();
    sikismisGecer(true);
    throw baglantiYok(name);
  } finally {
    if (keepalive) canli -= boy;
  }
}

const gidis = (istek: Gidis, sonra?: true): Promise<Donus> =>
  yolla(istek.method, (signal) => birGidis(istek, signal), sonra);

const sorgu = (alanlar: unknown): string => {
  const dolu = Object.entries(alanlar ?? {}).filter(([, v]) => v !== undefined);
  return dolu.length ? `?${dolu.map(([k, v]) => `${k}=${encodeURIComponent(String(v))}`).join("&")}` : "";
};

/** A row of the contract as a request: the fields of a GET stand in its address. */
export function gidecek<Y extends Yol>(yol: Y, alanlar?: Istek<Y>): { method: string; adres: string; govde?: object } {
  const [method, adres] = yol.split(" ") as [string, string];
  return method === "GET" ? { method, adres: adres + sorgu(alanlar) } : { method, adres, govde: alanlar };
}

/** Sends one request of the contract. There is no retry; every failure is an `IstekHatasi`. */
export async function sunucuIstek<Y extends Yol>(yol: Y, secenek: IstekSecenek<Y> = {}): Promise<Yanit<Y>> {
  const hesap = hesapOku();
  if (hesap && susar(hesap.anahtar, yol)) throw baskaTelefonda(hesap);
  const { paket, keepalive } = secenek;
  const { method, adres, govde: alanlar } = gidecek(yol, secenek.govde);
  let govde = alanlar;
  const erken = method === "GET" ? erkenAl<Donus>(adres, hesap?.anahtar) : undefined;
  if (method === "POST" && yol !== "POST /tani") erkenUnut(); // an upload of the castle is no deed, nor is a report of a slow phone
  const basi = erken?.t ?? performance.now();
  let ne = "";
  let ik = "";
  if (method === "POST") {
    ne = dilekAdi(adres, govde, hesap?.id);
    ik = dilekAl(ne);
    govde = { ...paket, ik, ...govde }; // a wish that outlives the page brings its own key
  }
  const git = () => gidis({ method, adres, hesap, body: govde && JSON.stringify(govde), keepalive });
  const { yanit, veri } =
    (await erken?.cevap) ??
    (await git().catch((e) => {
      if (ik) dilekCevapsiz(ne, ik);
      throw e;
    }));
  if (yanit.status === 428 && veri.yon2) kanca("bvYon2Sor", veri.yon2);
  if (yanit.ok) {
    if (hesap) cevaplandi(hesap.anahtar, yol);
    if (method === "GET") dilekGoruldu(adres, basi);
    return veri as Yanit<Y>;
  }
  if (ik && gecici({ kod: yanit.status })) dilekCevapsiz(ne, ik); // an earlier request for it may have got through
  const hata = String(veri.hata || `http ${yanit.status}`);
  if (yanit.status === 401 && hesap && retMi("giris", hata)) {
    reddedildi(hesap.anahtar, yol);
    throw baskaTelefonda(hesap);
  }
  throw new IstekHatasi(hata, { kod: yanit.status });
}
function baskaTelefonda(hesap: Hesap): IstekHatasi {
  baskaCihaz();
  void BV.hesapDenetle(hesap);
  return new IstekHatasi(BASKA_CIHAZ, { kod: 401 });
}

/** Sends a screen's first questions; who asks the same a moment later gets these answers. */
export function onceSor(yollar: readonly Devami<"GET ">[]): void {
  const hesap = hesapOku();
  if (!hesap) return;
  erkenSor(yollar, hesap.anahtar, (adres) =>
    gidis({ method: "GET", adres, hesap, body: undefined, keepalive: undefined }, true),
  );
}

let soylendi = false;
/** Says at once that another phone took the castle over: whatever is played here from now on would be thrown away. */
export function baskaCihaz(): void {
  if (soylendi || !kancaVar("bvBaskaCihaz")) return; // before the screen stands nobody would hear it
  soylendi = true;
  void BV.sunucuyaYaz(true); // what was done here a moment ago is still taken
  kanca("bvBaskaCihaz", BASKA_CIHAZ);
}

/** What accounts have earned here, and prices of which nobody knows yet whether they are due: both say whose they are. */
const KALANLAR = [BASKALARI, "brenvald_odenen", "brenvald_ittifak_odeme"] as const;
/** This page saves nothing from here on; a renewed session token stops every other open one. */
export function cihaziBosalt(): void {
  kuyrukDegistir(hesapOku()?.id, undefined);
  hesaptanAyril();
  kopyaSil();
  const kalanlar = KALANLAR.map((k) => [k, depo.oku(k)] as const);
  depo.bosalt();
  for (const [k, metin] of kalanlar) if (metin) depo.yaz(k, metin);
  oturumDepo.bosalt();
  BV.oturumYenile();
  telefonBiraksin();
  location.href = "acilis.html";
}

let yansitilan: string | undefined;

/** The stored account, or its copy where the store was wiped. */
export function hesapOku(): Hesap | null {
  hesapGeriAl();
  const metin = depo.oku("brenvald_hesap");
  if (!metin) return null;
  if (metin !== yansitilan && kopruVar("hesapGetir")) {
    yansitilan = metin;
    kopru("hesapSakla", metin);
  }
  const hesap = jsonKaydi(metin);
  return hesap?.anahtar ? (hesap as unknown as Hesap) : null;
}
/** Writes the e-mail address that the account now has. */
export function epostaYaz(eposta: string): void {
  const hesap = hesapOku();
  if (hesap) depo.yaz("brenvald_hesap", JSON.stringify({ ...hesap, eposta }));
}

/** Creates the nameless account of a device that has none yet. */
export async function hesapAc(): Promise<Hesap> {
  const yeni = await sunucuIstek("POST /hesap/yeni");
  const simdiki = hesapOku();
  if (simdiki) return simdiki; // a login came first, and its castle must not go up under another key
  if (ayrildiMi() || BV.oturumEski()) throw new Error("oturum değişti");
  if (!yeni.anahtar) throw baglantiYok();
  kaleYok(yeni.anahtar); // the player's first page may be the map: what he did there is all that there is
  hesapYaz(JSON.stringify(yeni));
  window.BV_YUKLU_HESAP ??= yeni.id;
  return yeni;
}

/** Notes who asks. When the reply comes, the answer tells whether it still concerns this account and this screen. */
export function soran(): () => boolean {
  const anahtar = hesapOku()?.anahtar;
  const oturum = depo.oku("brenvald_oturum");
  return () =>
    !ayrildiMi() && !BV.oturumEski() && hesapOku()?.anahtar === anahtar && depo.oku("brenvald_oturum") === oturum;
}

/** For what is asked for again and again: replies can overtake each other, and the player's deeds. */
export function sorular(): { sor(): () => boolean; eskit(): void } {
  let sorulan = 0;
  let eskiyen = 0;
  return {
    /** Notes a question. When its reply comes, the answer tells whether it is news for whoever asked. */
    sor() {
      const no = ++sorulan;
      const benim = soran();
      return () => {
        if (no <= eskiyen || !benim()) return false;
        eskiyen = no;
        return true;
      };
    },
    /** The player has changed something: what was asked before lacks it. */
    eskit() {
      eskiyen = sorulan;
    },
  };
}
