// The voice room behind its window. Who is there stands on the server, the phone app carries the sound; here both are kept
// together. Whatever is asked belongs to one visit: an answer, a permission or a failure that comes after it counts no more.
import type { IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { gorunur } from "../../core/gorunur";
import { kopru, SES_BAGLI, surenBaglanti } from "../../core/kopru";
import { retMi } from "../../core/retler";
import type { Istek, SesKisisi, SesOdaDurumu, Yanit } from "../../core/sozlesme";
import { depo } from "../../core/yardimci";
import { ac } from "../../shell/ac";
import { bilgi } from "../../shell/bilgi";
import { pencereBul, pencereleriCiz } from "../../shell/pencere";
import { dinleyici, type OdaTuru, oturmaEngeli, susturuldu } from "./kural";

export const YOL = { ittifak: "ses", genel: "ses-genel" } as const;
const TUR = "brenvald_ses_oda";
const KURAL = { ittifak: "brenvald_ses_kural", genel: "brenvald_ses_kural_genel" } as const;
const YOKLAMA_MS = { acik: 3000, arkada: 10_000 };
const UYKU_MS = 60_000;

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
/** The phone has been told to connect, and not to leave: what it says of the sound is about this visit. */
let hatta = false;
/** When the server last heard of him. It gives the place of somebody who is silent for long to others. */
let duyuldu = 0;
/** The server has not let him in yet: what it says of the room is from before. */
let kapida = false;
/** Counts what was asked and answered, because a state from before is older than what is shown. */
let sira = 0;
let zaman = 0;
let yoklama = 0;
/** The server may not know how this page left the microphone. Once it does, only a change is told: two pages would differ for ever. */
let mikBorcu = false;
let izinSonra: (() => void) | undefined;
let engelImza: string | undefined;

export const odaCiz = (): void => gorunum?.ciz();
const hic = (): void => {};
export function odaHata({ kod, message }: Partial<IstekHatasi>): void {
  if (kod !== 503) bilgi(message || "Olmadı, yeniden dene");
}
/** The text chat stands in where there is no room. */
export function yaziliSohbet(): void {
  if (!pencereBul("bvchat")) ac("bvSohbetAc");
}

const ittifakta = (): boolean => {
  try {
    return !!window.bvIttifakOku?.();
  } catch {
    return false;
  }
};
export function odaSec(): OdaTuru {
  const secilen = depo.oku(TUR);
  return ittifakta() && secilen !== "genel" ? "ittifak" : "genel";
}
/** This room does not let him in: his next visit leads to the other one, if there is one for him. */
function reddetti(tur: OdaTuru): void {
  depo.yaz(TUR, tur === "genel" ? "ittifak" : "genel");
}

/** The general room knows all of these, the alliance's room those that its window offers there. */
type Is = "otur" | "kalk" | "mik" | "mod" | "yonet" | "yetkili" | "sikayet" | "bot" | "kayitsiz-yaz" | "koltuk-izin";
type Satir<I extends Is> = `POST /ittifak/ses-genel/${I}`;
/** Asks the server for something in this room. There is no answer for a player who has gone meanwhile. */
export async function iste<I extends Is>(is: I, govde: Istek<Satir<I>>): Promise<Yanit<Satir<I>> | undefined> {
  const bu = ziyaret;
  sira++;
  try {
    const { tur } = oda;
    const ikIs = BV.ikIs as (yol: string, govde: object) => Promise<Yanit<Satir<I>>>;
    const sor = () => ikIs(`${YOL[tur]}/${is}`, govde);
    const yanit = await sor().catch(async (e: IstekHatasi) => {
      if (bu !== ziyaret || oda.bag === "yok" || !retMi("odaDisi", e)) throw e;
      await kapiyiCal(tur); // another page of his has left for both of them
      return sor();
    });
    return bu === ziyaret ? yanit : undefined;
  } catch (e) {
    if (bu === ziyaret) throw e;
    return undefined;
  } finally {
    sira++;
  }
}
/** The same for what changes the room: shows how it then looks, after `once`, and tells whether it was done. */
export async function degistir<I extends Exclude<Is, "mik" | "sikayet">>(
  is: I,
  govde: Istek<Satir<I>>,
  once = hic,
): Promise<boolean> {
  try {
    const d = (await iste(is, govde)) as SesOdaDurumu | undefined;
    // The page before this one has the microphone by now.
    if (d && !window.BV_GIZLI) {
      once();
      uygula(d);
    }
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
/** Asks to be let in. Who has gone while the door was opening has not come. */
async function kapiyiCal(tur: OdaTuru): Promise<Yanit<"POST /ittifak/ses/gir">> {
  const yanit = await BV.ikIs(`${YOL[tur]}/gir`);
  if (iceride !== tur) cikBildir(tur);
  return yanit;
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
    reddetti(oda.tur);
    birak();
    return;
  }
  if (ben.susturma && oda.mik) mikKapat();
  const oturuyordu = !!eski && eski.koltuk >= 0;
  if (ben.koltuk >= 0 && !oturuyordu && oda.bag !== "yok") kopru("sesRol", true);
  // He may have lost his seat while no page of his was there to see it.
  if (ben.koltuk < 0 && (oturuyordu || oda.mik)) {
    mikKapat();
    kopru("sesRol", false);
    bilgi("Koltuktan kalktın: artık dinleyicisin");
  }
  if (eski && ben.susturma && !eski.susturma) bilgi(susturuldu(ben));
  engelBildir();
  odaCiz();
}

// --- Asking again and again ------------------------------------------------------------------------------------------

export async function yokla(): Promise<void> {
  if (window.BV_GIZLI) return; // the page before this one asks
  if (gorunum && yoklama++ % 2 === 0) gorunum.sohbet();
  const bu = ziyaret;
  const benim = ++sira;
  // The phone was in a pocket: he still hears the others, and has to come in anew.
  const simdi = Date.now();
  const uyudu = oda.bag !== "yok" && simdi - duyuldu > UYKU_MS;
  try {
    const d = uyudu ? (await kapiyiCal(oda.tur)).durum : await BV.ikOku(YOL[oda.tur]);
    duyuldu = simdi;
    if (bu === ziyaret && benim === sira && !kapida && !window.BV_GIZLI) {
      uygula(d);
      mikDenkle();
    }
  } catch (e) {
    const { kod } = e as IstekHatasi;
    if (bu === ziyaret && uyudu && kod === 503) return uygula({ kapali: true }); // there are no rooms any more
    if (bu === ziyaret && (kod === 401 || kod === 403)) {
      if (kod === 403) odaHata(e as IstekHatasi);
      birak();
    }
  }
  yoklamaKur();
}
export function yoklamaKur(): void {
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
  const simdi = Date.now();
  try {
    const { url, token, durum } = await kapiyiCal(tur);
    if (bu !== ziyaret) return;
    kapida = false;
    if (gorunum) {
      depo.yaz(SES_BAGLI, tur);
      hatta = true;
      duyuldu = simdi;
      kopru("sesGir", url, token);
      if (!oda.ses) kopru("sesHoparlor", false);
      uygula(durum);
      mikSustu();
    } else {
      oda.bag = "yok";
      ayril();
    }
  } catch (e) {
    if (bu !== ziyaret) return;
    const hata = e as IstekHatasi;
    kapida = false;
    oda.bag = "yok";
    if (!gorunum) return ayril();
    odaHata(hata);
    if (hata.kod === 503) oda.kapali = true;
    if (hata.kod === 403) reddetti(tur);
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
  if (depo.oku(kural) === "1") return gec();
  gorunum?.kuralSor(gec);
  if (oda.d) return;
  // The rules say who may sit, and that is for the room's owner to decide.
  BV.ikOku(YOL[oda.tur]).then((d) => {
    if (bu !== ziyaret || oda.d) return;
    if (d.kapali) return uygula(d);
    oda.d = dinleyici(d);
    pencereleriCiz();
  }, hic);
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
  kapida = hatta = false;
  sesKesildi();
  depo.sil(SES_BAGLI);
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
  if (!izinVar(() => void koltugaOtur(no))) return;
  await degistir("otur", { no }, mikKapat);
  mikBorcu = true; // the server has closed it, and its answer may have been lost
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
function mikBildir(yine = false): void {
  const acik = oda.mik;
  const koltuk = oda.d?.koltuklar[oda.d.ben.koltuk];
  if (koltuk) koltuk.mik = acik ? 1 : 0;
  odaCiz();
  iste("mik", { acik }).then(
    () => {
      mikBorcu ||= !yine; // quick ones overtake each other
    },
    (e: IstekHatasi) => {
      mikBorcu = true;
      if (!acik || e.kod !== 403 || window.BV_GIZLI) return;
      mikKapat(); // the others must not hear him either
      odaHata(e);
      odaCiz();
    },
  );
}
/** What the server has just said of him was asked for after his last word. */
function mikDenkle(): void {
  const koltuk = oda.d?.koltuklar[oda.d.ben.koltuk];
  // Another page may have switched it. A slow phone tells so a moment later.
  if (!mikBorcu || !koltuk || (oda.bag !== "yok" && !!surenBaglanti().mik !== oda.mik)) return;
  mikBorcu = false;
  if (!!koltuk.mik !== oda.mik) mikBildir(true);
}
/** A line that broke, or has just begun, carries no voice: nobody may see an open microphone there. */
function mikSustu(): void {
  if (!oda.mik && oda.d?.koltuklar[oda.d.ben.koltuk]?.mik) mikBildir();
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
    if (!hatta) return;
    if (d === "atildi" || (d === "koptu" && !gorunum)) return odadanCik();
    oda.bag = d;
    if (d === "koptu") {
      sesKesildi();
      mikSustu();
      bilgi("Ses bağlantısı koptu");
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
export function bvSesOlay(o?: SesOlayi): void {
  if (o && !window.BV_GIZLI && Object.hasOwn(OLAY, o.t)) OLAY[o.t](o as never);
}

/** Another page has left the phone in a room: this one goes on there. */
export function surdur(tur: OdaTuru, hal: { bag: string; mik: boolean; ses: boolean }): void {
  ziyaret++;
  // Where he sits is news to this page, but not to him.
  const d = tur === oda.tur && oda.d ? dinleyici(oda.d) : null;
  Object.assign(oda, { tur, d, kapali: false, ...hal });
  iceride = tur;
  kapida = false;
  hatta = mikBorcu = true;
  duyuldu = Date.now();
}

/** Another page has left the room. */
export function ayrilmis(): void {
  if (!hatta) return;
  iceride = undefined;
  birak();
}

declare global {
  interface Window {
    bvSesOlay?: typeof bvSesOlay;
  }
}
