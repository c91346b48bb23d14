// The voice room behind its window. Who is there stands on the server, the phone app carries the sound; here both are kept
// together. Whatever is asked belongs to one visit: an answer, a permission or a failure that comes after it counts no more.
import type { IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { gorunur } from "../../core/gorunur";
import { kopru, kopruVar } from "../../core/kopru";
import type { Istek, SesKisisi, SesOdaDurumu, Yanit } from "../../core/sozlesme";
import { depo, oturumDepo } from "../../core/yardimci";
import { ac } from "../../shell/ac";
import { bilgi } from "../../shell/bilgi";
import { pencereBul } from "../../shell/pencere";
import { resimleriGetir } from "../../shell/resim-getir";
import { dinleyici, type OdaTuru, oturmaEngeli, susturuldu } from "./kural";

const YOL = { ittifak: "ses", genel: "ses-genel" } as const;
const TUR = "brenvald_ses_oda";
/** The room that the phone is connected to; it outlives the page as the connection does. */
const BAGLI = "brenvald_ses_bagli";
const KURAL = { ittifak: "brenvald_ses_kural", genel: "brenvald_ses_kural_genel" };
const YOKLAMA_MS = { acik: 3000, arkada: 10_000 };

/** What the room asks of its window while that stands open. */
export interface Gorunum {
  ciz(): void;
  /** Who speaks changes several times a second, and nothing else with it. */
  konusanlar(): void;
  kapat(): void;
  kuralSor(kabul: () => void): void;
  /** Every second question after the room's state goes along with one after the chat. */
  sohbet(): void;
}
let gorunum: Gorunum | undefined;

export const oda = {
  tur: "ittifak" as OdaTuru,
  /** The sound, as the phone reports it. */
  bag: "yok",
  d: null as SesOdaDurumu | null,
  /** The server has no voice rooms now. */
  kapali: false,
  mik: false,
  ses: true,
  konusan: new Set<number>() as ReadonlySet<number>,
};
/** Each room as it was last seen. */
const son: { [T in OdaTuru]?: SesOdaDurumu } = {};
/** The room that counts him among its people, as far as the server has been told. */
let iceride: OdaTuru | undefined;
let ziyaret = 0;
/** The server has not let him in yet: what it says of the room is from before. */
let kapida = false;
/** Counts what was asked and answered, because a state from before is older than what is shown. */
let sira = 0;
let zaman = 0;
let yoklama = 0;
let izinSonra: (() => void) | undefined;
let engelImza: string | undefined;

export const odaCiz = (): void => gorunum?.ciz();
const hic = (): void => {};
export function odaHata({ kod, message }: Partial<IstekHatasi>): void {
  if (kod !== 503) bilgi(message || "Olmadı, yeniden dene");
}
/** The text chat stands in where there is no room. */
function yaziliSohbet(): void {
  if (!pencereBul("bvchat")) ac("bvSohbetAc");
}

const ittifakta = (): boolean => {
  try {
    return !!window.bvIttifakOku?.();
  } catch {
    return false;
  }
};
function odaSec(): OdaTuru {
  const secilen = depo.oku(TUR);
  return ittifakta() && secilen !== "genel" ? "ittifak" : "genel";
}

type Islem<Y> = Y extends `POST /ittifak/ses-genel/${infer I}` ? I : never;
type OdaIsi = Exclude<Islem<keyof import("../../core/sozlesme").Sozlesme>, "gir" | "cik">;
/** Asks the server for something in this room. There is no answer for a player who has gone meanwhile. */
export async function iste<I extends OdaIsi>(
  is: I,
  govde: Istek<`POST /ittifak/ses-genel/${I}`>,
): Promise<Yanit<`POST /ittifak/ses-genel/${I}`> | undefined> {
  const bu = ziyaret;
  sira++;
  try {
    // The general room knows all of them, the alliance's room those that its window offers there.
    const yol = `${YOL[oda.tur]}/${is}` as `ses-genel/${I}`;
    const yanit = await (BV.ikIs as (yol: string, govde: object) => Promise<Yanit<`POST /ittifak/ses-genel/${I}`>>)(
      yol,
      govde,
    );
    return bu === ziyaret ? yanit : undefined;
  } catch (e) {
    if (bu === ziyaret) throw e;
    return undefined;
  } finally {
    sira++;
  }
}
/** The same for what changes the room: shows how it then looks, and tells whether it was done. */
export async function degistir<I extends Exclude<OdaIsi, "mik" | "sikayet">>(
  is: I,
  govde: Istek<`POST /ittifak/ses-genel/${I}`>,
): Promise<boolean> {
  try {
    const d = (await iste(is, govde)) as SesOdaDurumu | undefined;
    if (d) uygula(d);
    return !!d;
  } catch (e) {
    odaHata(e as IstekHatasi);
    return false;
  }
}
export async function odadakiler(): Promise<SesKisisi[]> {
  return (await BV.ikOku(`${YOL[oda.tur]}/kisiler`)).kisiler;
}
/** Requests can overtake each other: nobody enters before his leaving has been heard. */
let cikis: Promise<unknown> = Promise.resolve();
function cikBildir(tur: OdaTuru): void {
  cikis = Promise.all([cikis, BV.ikIs(`${YOL[tur]}/cik`).catch(hic)]);
}
/** Frees his place, also one that only the server still keeps for him. */
function ayril(): void {
  if (iceride) cikBildir(iceride);
  iceride = undefined;
}

/** Whom the player does not want to hear is silent for him alone. */
export function engelBildir(): void {
  const engelliler = (oda.d?.koltuklar ?? [])
    .filter(({ id, ad }) => id && window.bvEngelli?.(ad, id))
    .map(({ id }) => id);
  const imza = engelliler.join();
  if (imza === engelImza) return;
  engelImza = imza;
  kopru("sesEngel", JSON.stringify(engelliler));
}
function mikKapat(): void {
  oda.mik = false;
  kopru("sesMik", false);
}

/** Takes over what the server says of the present room. */
function uygula(yeni: SesOdaDurumu | { kapali: true }): void {
  if (yeni.kapali) {
    const acikti = !!gorunum;
    oda.kapali = true;
    birak();
    if (acikti) yaziliSohbet();
    return;
  }
  const eski = oda.d?.ben;
  const { ben } = yeni;
  oda.kapali = false;
  oda.d = son[oda.tur] = yeni;
  if (ben.yasak) {
    bilgi("Odadan çıkarıldın: 1 saat bu odaya giremezsin");
    birak();
    return;
  }
  if (ben.susturma && oda.mik) mikKapat();
  const oturuyordu = !!eski && eski.koltuk >= 0;
  if (ben.koltuk >= 0 && !oturuyordu && oda.bag !== "yok") kopru("sesRol", true);
  if (ben.koltuk < 0 && oturuyordu) {
    mikKapat();
    kopru("sesRol", false);
    bilgi("Koltuktan kalktın: artık dinleyicisin");
  }
  if (eski && ben.susturma && !eski.susturma) bilgi(susturuldu(ben));
  engelBildir();
  odaCiz();
}

// --- Asking again and again ------------------------------------------------------------------------------------------

async function yokla(): Promise<void> {
  if (gorunum && yoklama++ % 2 === 0) gorunum.sohbet();
  const bu = ziyaret;
  const benim = ++sira;
  try {
    const d = await BV.ikOku(YOL[oda.tur]);
    if (bu === ziyaret && benim === sira && !kapida) uygula(d);
  } catch (e) {
    const { kod } = e as IstekHatasi;
    if (bu === ziyaret && (kod === 401 || kod === 403)) {
      if (kod === 403) odaHata(e as IstekHatasi);
      birak();
    }
  }
  yoklamaKur();
}
function yoklamaKur(): void {
  clearTimeout(zaman);
  if (!gorunum && oda.bag === "yok") return;
  const ms = gorunum && gorunur() ? YOKLAMA_MS.acik : YOKLAMA_MS.arkada;
  zaman = window.setTimeout(() => void yokla(), ms);
}

// --- Coming and going ------------------------------------------------------------------------------------------------

async function gir(): Promise<void> {
  const bu = ++ziyaret;
  const { tur } = oda;
  oda.bag = "baglaniyor";
  if (oda.d) oda.d = dinleyici(oda.d);
  iceride = tur;
  kapida = true;
  odaCiz();
  await cikis;
  if (bu !== ziyaret) return;
  try {
    const { url, token, durum } = await BV.ikIs(`${YOL[tur]}/gir`);
    if (bu === ziyaret) kapida = false;
    if (bu === ziyaret && gorunum) {
      oturumDepo.yaz(BAGLI, tur);
      kopru("sesGir", url, token);
      if (durum.ben.koltuk >= 0) kopru("sesRol", true); // his seat was kept for him
      uygula(durum);
      return;
    }
    // He has gone while the door was opening.
    if (bu === ziyaret) {
      oda.bag = "yok";
      ayril();
    } else if (iceride !== tur) cikBildir(tur);
  } catch (e) {
    if (bu !== ziyaret) return;
    const hata = e as IstekHatasi;
    kapida = false;
    oda.bag = "yok";
    if (!gorunum) return ayril();
    odaHata(hata);
    if (hata.kod === 503) oda.kapali = true;
    if (hata.kod === 403 || hata.kod === 503) {
      ziyaret++;
      odaGizle();
      yaziliSohbet();
    } else odaCiz();
  }
}
/** In through the door: who has not agreed to the rules is asked first. */
export function odayaGir(): void {
  const kural = KURAL[oda.tur];
  const bu = ziyaret;
  const gec = () => {
    if (bu !== ziyaret || !gorunum) return;
    depo.yaz(kural, "1");
    if (oda.bag === "yok") void gir().then(yoklamaKur);
    else void yokla();
  };
  if (depo.oku(kural) === "1") gec();
  else gorunum?.kuralSor(gec);
}
/** The window stands. */
export function odaAc(g: Gorunum): void {
  gorunum = g;
  if (oda.bag === "yok") {
    const tur = odaSec();
    if (tur !== oda.tur) oda.d = null;
    oda.tur = tur;
  }
  odaCiz();
  odayaGir();
}
/** The window goes, the player stays: he hears the others while he plays. */
export function odaGizle(): void {
  const g = gorunum;
  gorunum = undefined;
  g?.kapat();
  if (oda.bag === "yok") ayril(); // he hears nobody, and nobody is there to connect again
  yoklamaKur();
}
function sesKesildi(): void {
  izinSonra = undefined;
  Object.assign(oda, { bag: "yok", mik: false, konusan: new Set() });
}
function baglantiKes(): void {
  clearTimeout(zaman);
  ziyaret++;
  kapida = false;
  sesKesildi();
  oturumDepo.sil(BAGLI);
  kopru("sesCik");
}
function birak(): void {
  baglantiKes();
  oda.d = null;
  odaGizle();
}
export function odadanCik(): void {
  ayril();
  birak();
}
/** Tells whether there is such a room for this player. */
export function odaVar(tur: OdaTuru): boolean {
  if (tur === "genel" || ittifakta()) return true;
  bilgi("Bir ittifakta değilsin");
  return false;
}
export function odaDegistir(tur: OdaTuru): void {
  ayril();
  baglantiKes();
  depo.yaz(TUR, tur);
  const eski = son[tur];
  oda.tur = tur;
  oda.d = eski ? dinleyici(eski) : null;
  odaCiz();
  odayaGir();
}

// --- Speaking --------------------------------------------------------------------------------------------------------

const BAGLAN = "Önce odaya bağlanmalısın, biraz bekle";
/** Whether he may speak; else he is asked, and `sonra` tries again. */
function izinVar(sonra: () => void): boolean {
  if (kopru("sesMikIzni")) return true;
  izinSonra = sonra;
  kopru("sesMikIzniIste");
  return false;
}
export async function koltugaOtur(no: number): Promise<void> {
  const engel = oda.bag === "bagli" && oda.d ? oturmaEngeli(oda.d, no, oda.tur) : BAGLAN;
  if (engel) return bilgi(engel);
  if (!izinVar(() => void koltugaOtur(no)) || !(await degistir("otur", { no }))) return;
  mikKapat();
  odaCiz();
}
export function mikDegistir(): void {
  const ben = oda.d?.ben;
  if (!ben || ben.koltuk < 0) return bilgi("Konuşmak için boş bir koltuğa otur");
  if (oda.bag !== "bagli") return bilgi(BAGLAN);
  if (ben.susturma) return bilgi(susturuldu(ben));
  if (!izinVar(mikDegistir)) return;
  oda.mik = !oda.mik;
  kopru("sesMik", oda.mik);
  mikBildir();
}
function mikBildir(): void {
  const acik = oda.mik;
  const koltuk = oda.d?.koltuklar[oda.d.ben.koltuk];
  if (koltuk) koltuk.mik = acik ? 1 : 0;
  odaCiz();
  iste("mik", { acik }).catch((e: IstekHatasi) => {
    if (!acik || e.kod !== 403) return;
    mikKapat(); // the others must not hear him either
    odaHata(e);
    odaCiz();
  });
}
export function sesDegistir(): void {
  oda.ses = !oda.ses;
  kopru("sesHoparlor", oda.ses);
  odaCiz();
}

// --- The phone -------------------------------------------------------------------------------------------------------

/** What the phone app reports. */
type SesOlayi =
  { t: "durum"; d: string } | { t: "konusan"; ids?: number[] } | { t: "mikHata" } | { t: "izin"; v: boolean };

const OLAY: { [T in SesOlayi["t"]]: (o: Extract<SesOlayi, { t: T }>) => void } = {
  durum({ d }) {
    if (d === "atildi") return odadanCik();
    oda.bag = d;
    if (d === "koptu") {
      sesKesildi();
      if (gorunum) bilgi("Ses bağlantısı koptu");
      else ayril();
    }
    odaCiz();
    yoklamaKur();
  },
  konusan({ ids = [] }) {
    oda.konusan = new Set(ids);
    gorunum?.konusanlar();
  },
  mikHata() {
    oda.mik = false;
    mikBildir();
    bilgi("Mikrofon açılamadı, yeniden dene");
  },
  izin({ v }) {
    const is = izinSonra;
    izinSonra = undefined;
    if (v) is?.();
    else bilgi("Mikrofon izni verilmedi: dinleyebilirsin ama konuşamazsın");
  },
};
function bvSesOlay(o?: SesOlayi): void {
  if (o && Object.hasOwn(OLAY, o.t)) OLAY[o.t](o as never);
}

/** A connection that an earlier page has made. */
function surenBaglanti(): { bag?: string; mik?: boolean; ses?: boolean } {
  try {
    return JSON.parse(kopru("sesDurum") || "{}");
  } catch {
    return {};
  }
}
/** Opens the room in place of the text chat, unless there are no rooms now. */
function bvSesAc(): void {
  if (oda.kapali) yaziliSohbet();
  else window.bvSesPanel?.();
}
/** The ranking as a sheet over the lower part of the screen. */
async function bvSiraAlttan(tur?: string): Promise<void> {
  await window.bvSiralama?.(tur);
  pencereBul("bvsiralama")?.kap.classList.add("alttan");
}

declare global {
  interface Window {
    bvSesOlay?: typeof bvSesOlay;
    bvSesOda?: { ac: () => void; kapat: () => void };
    bvSiraAlttan?: typeof bvSiraAlttan;
  }
}
const RESIMLER = "oda-fon sohbet-fon yuvarlak menu-ik geri sira koltuk-bos kure dost"
  .split(" ")
  .map((ad) => `ses-${ad}`);
const RESIM_MS = 4000;

/** Only a phone app that carries voices has the room. */
export function sesOdaKur(): void {
  if (!kopruVar("sesGir") || window.bvSesOda) return;
  Object.assign(window, { bvSesOlay, bvSesOda: { ac: bvSesAc, kapat: odadanCik }, bvSiraAlttan });
  setTimeout(resimleriGetir, RESIM_MS, RESIMLER);
  document.addEventListener("visibilitychange", yoklamaKur);
  const { bag, mik, ses } = surenBaglanti();
  const bagli = oturumDepo.oku(BAGLI);
  oda.tur = bagli === "genel" || bagli === "ittifak" ? bagli : odaSec();
  if (bag && bag !== "yok") {
    Object.assign(oda, { bag, mik: !!mik, ses: ses !== false });
    iceride = oda.tur;
    bvSesAc();
    return;
  }
  BV.ikOku(YOL[oda.tur]).then((d) => {
    oda.kapali = !!d.kapali;
  }, hic);
}
