// The chat's lines: what the server sent last, and those that the player has just written. The window shows them.
import { sorular } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { gorunur } from "../../core/gorunur";
import { SOHBET_HARF } from "../../core/kural/sinirlar";
import type { SohbetEki, SohbetMesaji, Yanit } from "../../core/sozlesme";
import { depo, nesneMi, sayi } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { pencereBul } from "../../shell/pencere";
import { type Giden, gidecek, gidenKur, gidenler, kalan, unut, vazgec } from "../giden";

export type Kanal = "genel" | "ittifak";
type Ek<A extends string> = Extract<SohbetEki, Record<A, unknown>>[A & keyof Extract<SohbetEki, Record<A, unknown>>];

/** A line as it is stored. Only the server's have a sender's account. */
export interface SohbetSatiri {
  ad: string;
  m: string;
  ben?: 1 | true;
  kim?: number;
  resim?: string;
  sv?: number;
  itt?: string;
  /** The sender's own name: own lines show "Sen". */
  gad?: string;
  vip?: 1;
  cins?: "e" | "k";
  /** The rally that it calls to, and when that leaves. */
  tid?: number;
  tbit?: number;
  isr?: Ek<"isaret">;
  /** A shared report, and the message that can be taken back. */
  rap?: Ek<"rapor">;
  sid?: number;
  hed?: Ek<"hediye">;
  /** Calls to the rally that is being prepared on this device. */
  toplu?: unknown;
  z?: number | undefined;
  /** The key of an own line that the server does not have yet. */
  ik?: string;
}
interface Sohbet {
  kanal: Kanal;
  genel: SohbetSatiri[];
  ittifak: SohbetSatiri[];
}

const ANAHTAR = "brenvald_sohbet";
const SAKLANAN = 60;
const SN = 1000;
const SAKLANAN_HARF = 200;

/** What a device shows that has not heard anybody yet. */
const ILK: Sohbet = {
  kanal: "genel",
  genel: [
    { ad: "Selim", m: "Selam, Ankara çevresinde ittifak arayan var mı?" },
    { ad: "Defne", m: "Lav en bol nerede çıkıyor?" },
    { ad: "Tuna", m: "Bu dünya ne kadar büyük, gez gez bitmiyor!" },
  ],
  ittifak: [
    { ad: "Alp", m: "Bu akşam dokuzda Brenvald kuruyoruz." },
    { ad: "Ece", m: "Ordum hazır, bekliyorum." },
    { ad: "Baran", m: "Hastanem dolu, iyileşen gelir." },
  ],
};

export function sohbetOku(): Sohbet {
  const s = depo.json<Sohbet>(ANAHTAR);
  if (!nesneMi(s) || !Array.isArray(s.genel) || !Array.isArray(s.ittifak)) return structuredClone(ILK);
  return { ...s, kanal: s.kanal === "ittifak" ? "ittifak" : "genel" };
}
function sohbetYaz(s: Sohbet): void {
  depo.yaz(ANAHTAR, JSON.stringify(s));
}
export function kanalSec(kanal: Kanal): void {
  const s = sohbetOku();
  if (s.kanal !== kanal) sohbetYaz({ ...s, kanal });
}

function satirYap({ id, ad, m, ben, kim, resim, sv, itt, vip, cins, ek, z }: SohbetMesaji): SohbetSatiri {
  return {
    ad: ben ? "Sen" : ad,
    m,
    ...(ben && { ben: 1 }),
    kim: kim || 0,
    resim: resim || "",
    sv: sv || 0,
    itt: itt || "",
    gad: ad,
    ...(z && { z }),
    ...(vip && { vip: 1 }),
    ...((cins === "e" || cins === "k") && { cins }),
    ...(ek && "toplu" in ek && ek.toplu && { tid: ek.toplu, tbit: sayi(ek.bitis) }),
    ...(ek && "isaret" in ek && ek.isaret && { isr: ek.isaret }),
    ...(ek && "rapor" in ek && ek.rapor && { rap: ek.rapor, sid: id }),
    ...(ek && "hediye" in ek && ek.hediye && { hed: ek.hediye }),
  };
}

/** A text cut to so many letters, with no half sign at its end. */
const kisalt = (metin: string, n: number): string => metin.slice(0, n).replace(/[\ud800-\udbff]$/, "");

/** Windows that show the chat draw it anew. */
export function sozlerDegisti(): void {
  document.dispatchEvent(new Event("bv-sohbet"));
}

/** The last reply that was taken, and the moment up to which no new one is asked for because a line is on its way. */
let imza = "";
let bekle = 0;
const sorulan = sorular();

function yanitAl({ genel, ittifak, ittifakVar }: Yanit<"GET /sohbet">): void {
  const yeni = JSON.stringify([genel, ittifak, !!ittifakVar]);
  if (yeni === imza) return;
  imza = yeni;
  const satirlar = (kanal: Kanal, liste: SohbetMesaji[]): SohbetSatiri[] => {
    for (const { ik, m, son, hata } of gidenler(kanal))
      if (hata && son && liste.some((s) => s.ben && s.m === m && s.z! > son)) unut(ik); // only its answer was lost
    return [
      ...liste.map(satirYap),
      ...gidenler(kanal).map(({ m, z, ik }): SohbetSatiri => ({ ad: "Sen", m, ben: 1, z, ik })),
    ];
  };
  sohbetYaz({
    kanal: sohbetOku().kanal,
    genel: satirlar("genel", genel || []),
    ittifak: satirlar("ittifak", (ittifakVar && ittifak) || []),
  });
  sozlerDegisti();
}
export async function sohbetCek(): Promise<void> {
  if (!window.BV?.sohbetAl || !gorunur() || Date.now() < bekle) return;
  const yeniMi = sorulan.sor();
  try {
    const yanit = await BV.sohbetAl();
    if (yeniMi()) yanitAl(yanit);
  } catch {} // the next turn asks again
}
function yenidenCek(): void {
  imza = "";
  void sohbetCek();
}

/** Adds a line at the end of a channel, as this device tells it. */
function ekle(kanal: Kanal, satir: SohbetSatiri): void {
  const s = sohbetOku();
  s[kanal] = [...s[kanal], { ...satir, z: Date.now() }].slice(-SAKLANAN);
  sohbetYaz(s);
}
function cikar(kanal: Kanal, ik: string): void {
  const s = sohbetOku();
  s[kanal] = s[kanal].filter((x) => x.ik !== ik);
  sohbetYaz(s);
}
const yolla = (kanal: Kanal, metin: string, ek: Parameters<typeof gidecek>[2]): string =>
  gidecek(kanal, kisalt(metin, SOHBET_HARF), ek);

/** The player's own words; those that came back into his field have a key already. */
export function sohbeteYaz(kanal: Kanal, m: string, ik?: string): void {
  const { genel, ittifak } = sohbetOku();
  const son = Math.max(0, ...[...genel, ...ittifak].map((s) => (s.kim && s.z) || 0));
  ekle(kanal, { ad: "Sen", m, ben: 1, ik: yolla(kanal, m, { z: Date.now(), son, ...(ik && { ik }) }) });
}
/** What came back unsent and was left in his field stands in the list again: other screens know no field. */
export function sohbetteBirak(g: Giden): void {
  if (g.hesap !== BV.benimId()) return; // he has logged out
  kalan(g);
  ekle(g.kime as Kanal, { ad: "Sen", m: g.m, ben: 1, ik: g.ik });
  imza = ""; // it may have arrived after all
  setTimeout(sozlerDegisti); // the back key can bring this page again
}
/** He takes back what did not go. */
export function sohbettenVazgec(kanal: Kanal, ik: string): void {
  vazgec(ik);
  cikar(kanal, ik);
}
/** A line of another module; one that is the player's own goes to the others, too. */
function bvSohbetEkle(kanal: string, ad: string, metin: string, ek: object = {}): void {
  if (kanal !== "genel" && kanal !== "ittifak") return;
  const m = kisalt(String(metin), SAKLANAN_HARF);
  const ik = "ben" in ek && ek.ben ? yolla(kanal, m, { z: Date.now(), kendi: true }) : "";
  ekle(kanal, { ad, m, ...ek, ...(ik && { ik }) });
}

/** The open window takes an unsent text back into a field that has stayed empty. */
export const alan: { geriAl?: ((g: Giden) => boolean) | undefined; birak?: (() => void) | undefined } = {};

function olmadi(g: Giden, neden: string): boolean {
  const kanal = g.kime as Kanal;
  bekle = 0;
  imza = "";
  const sonSoz = gidenler(kanal).at(-1)?.ik === g.ik;
  const kalir = !g.kendi && !(sonSoz && alan.geriAl?.({ ...g, hata: neden }));
  if (!kalir) cikar(kanal, g.ik);
  bilgi(`Mesaj gönderilemedi: ${neden}`);
  setTimeout(sozlerDegisti); // once it is noted as unsent
  return kalir;
}

declare global {
  interface Window {
    bvSohbetEkle?: typeof bvSohbetEkle;
  }
}
export function sohbetKur(): void {
  window.bvSohbetEkle = bvSohbetEkle;
  gidenKur("sohbet", {
    gidiyor() {
      bekle = Date.now() + 2.5 * SN;
    },
    gitti() {
      sorulan.eskit();
      bekle = 0;
      yenidenCek();
    },
    olmadi,
  });
  const cek = () => void sohbetCek();
  setTimeout(cek, 4.5 * SN);
  setInterval(cek, 30 * SN);
  setInterval(() => pencereBul("bvchat") && cek(), 6 * SN);
  document.addEventListener("visibilitychange", cek);
  addEventListener("pagehide", () => alan.birak?.()); // the window can stand open then, as beside the voice room it does
  addEventListener("bv-sohbet-yenile", yenidenCek, true); // told to the page or to its document
}
