// Private messages on this device: fetched while the game runs, counted, announced. The mailbox and the conversation show them.
import { sorular } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { aynen, oyuncuAdi } from "../../core/dil";
import { gorunur } from "../../core/gorunur";
import { yayimla } from "../../core/kanca";
import type { OzelMesaj } from "../../core/sozlesme";
import { adet, depo, nesneMi } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { pencereBul } from "../../shell/pencere";
import { gidecek, gidenKur, gidenler, vazgec } from "../giden";
import {
  type Defter,
  dosyaAdi,
  gorunenler,
  type MesajSatiri,
  mesajIsle,
  satirEkle,
  silmeAni,
  type Tablo,
  tablo,
} from "./kural";

const SN = 1000;
const ANAHTAR = {
  mesaj: "brenvald_mesaj",
  kim: "brenvald_mesaj_kim",
  sildi: "brenvald_mesaj_sildi",
  oku: "brenvald_mesaj_oku",
  enson: "brenvald_mesaj_enson",
  yeni: "brenvald_mesaj_yeni",
  resim: "brenvald_mesaj_resim",
  sessiz: "brenvald_sessiz",
} as const satisfies Partial<Record<keyof Defter, string>>;
type Adi = keyof typeof ANAHTAR;
const SON = "brenvald_mesaj_son";
const HESAP = "brenvald_mesaj_hesap";

const tabloOku = <A extends Adi>(ad: A): NonNullable<Defter[A]> => {
  const t = depo.json<unknown>(ANAHTAR[ad]);
  return tablo(nesneMi(t) ? t : null) as NonNullable<Defter[A]>;
};
const okuVar = (): boolean => nesneMi(depo.json(ANAHTAR.oku));
function tabloYaz<A extends Adi>(ad: A, t: Defter[A]): void {
  depo.yaz(ANAHTAR[ad], JSON.stringify(t));
}

/** What an earlier account on this device has read or deleted says nothing about this one's messages. */
function hesapBak(): void {
  const hesap = String(BV.benimId());
  const onceki = depo.oku(HESAP);
  if (hesap === "0" || onceki === hesap) return;
  if (onceki) for (const ad of ["sildi", "oku", "enson", "yeni", "resim"] as const) depo.sil(ANAHTAR[ad]);
  depo.yaz(HESAP, hesap);
}

const satirYap = ({ m, z }: { m: string; z: number }): MesajSatiri => ({ ben: 1, m, z, y: 1 });

/** Length and end of the last list that was taken. */
let imza = "";
const sorulan = sorular();

function listeAl(hepsi: OzelMesaj[]): void {
  hesapBak();
  const d: Defter = {
    mesaj: tabloOku("mesaj"),
    kim: tabloOku("kim"),
    sildi: tabloOku("sildi"),
    oku: okuVar() ? tabloOku("oku") : null,
    enson: tabloOku("enson"),
    yeni: tabloOku("yeni"),
    resim: tabloOku("resim"),
    sessiz: tabloOku("sessiz"),
    son: adet(depo.oku(SON)),
  };
  const gorunen = gorunenler(d, hepsi);
  const yeni = `${gorunen.length}|${gorunen.at(-1)?.id ?? 0}`;
  if (yeni === imza) return;
  imza = yeni;
  const { tasinan, haber } = mesajIsle(d, hepsi, {
    acik: window.BV_MESAJ_ACIK ?? "",
    engelli: (ad, kim) => !!window.bvEngelli?.(ad, kim),
    giden: (kim) => gidenler(kim).map(satirYap),
  });
  for (const ad of Object.keys(ANAHTAR) as Adi[]) tabloYaz(ad, d[ad]);
  if (d.son) depo.yaz(SON, String(d.son));
  const acik = tasinan.get(window.BV_MESAJ_ACIK ?? "");
  if (acik) window.BV_MESAJ_ACIK = acik; // the open conversation goes on under his new name
  if (haber) bilgi(`✉ ${aynen(`${oyuncuAdi(haber.ad)}: ${[...haber.m].slice(0, 40).join("")}`)}`);
  degisti();
}
/** Tells everybody who shows messages or their number. */
function degisti(): void {
  window.bvSagKur?.();
  document.dispatchEvent(new Event("bv-mesaj"));
}
export async function mesajYokla(): Promise<void> {
  if (!window.BV?.mesajAl || !gorunur()) return;
  const yeniMi = sorulan.sor();
  try {
    const { mesajlar } = await BV.mesajAl();
    if (yeniMi()) listeAl(mesajlar ?? []);
  } catch {} // the next turn asks again
}

// --- Conversations ---------------------------------------------------------------------------------------------------

export interface Konusma {
  ad: string;
  satirlar: MesajSatiri[];
  yeni: number;
  sessiz: boolean;
}
export const sessizMi = (ad: string): boolean => ad in tabloOku("sessiz");
export const satirlari = (ad: string): MesajSatiri[] => tabloOku("mesaj")[ad] ?? [];
export const kimligi = (ad: string): number => adet(tabloOku("kim")[ad]);
/** Unread messages by partner. Who was blocked after they had been counted has none. */
function yeniler(): Tablo<number> {
  const t = tabloOku("yeni");
  for (const ad of Object.keys(t)) if (window.bvEngelli?.(ad)) delete t[ad];
  return t;
}
/** All that hold a line, the one with the newest first. */
export function konusmalar(): Konusma[] {
  const [yeni, sessiz] = [yeniler(), tabloOku("sessiz")];
  const sonu = ({ satirlar }: Konusma) => satirlar.at(-1)!.z;
  return Object.entries(tabloOku("mesaj"))
    .filter(([, satirlar]) => Array.isArray(satirlar) && satirlar.length)
    .map(([ad, satirlar]) => ({ ad, satirlar, yeni: adet(yeni[ad]), sessiz: ad in sessiz }))
    .sort((a, b) => sonu(b) - sonu(a));
}
function bvMesajYeniSay(): number {
  return Object.values(yeniler()).reduce((t, n) => t + adet(n), 0);
}
/** The partner's picture, "" for none. */
export function bvKisiRes(ad: string): string {
  return window.bvResimSrc?.(tablo<string>(window.BV_AD_RESIM)[ad] || tabloOku("resim")[ad]) ?? "";
}
export function resimKaydet(ad: string, resim: string): void {
  window.BV_AD_RESIM = Object.assign(tablo<string>(window.BV_AD_RESIM), { [ad]: resim });
  const t = tabloOku("resim");
  if (t[ad] === resim) return;
  t[ad] = resim;
  tabloYaz("resim", t);
}
function kimKaydet(ad: string, kim: number): void {
  const t = tabloOku("kim");
  if (!ad || !kim || t[ad] === kim) return;
  t[ad] = kim;
  tabloYaz("kim", t);
}
/** The name under which this device files the conversation with a player. */
export function konusmaAdi(ad: string, kim: number): string {
  const dosya = dosyaAdi({ mesaj: tabloOku("mesaj"), kim: tabloOku("kim") }, ad, kim, BV.oyuncuNo(kim));
  kimKaydet(dosya, kim);
  return dosya;
}
export function okunduYap(ad: string): void {
  const yeni = tabloOku("yeni");
  if (ad in yeni) {
    delete yeni[ad];
    tabloYaz("yeni", yeni);
    window.bvSagKur?.();
  }
  const son = tabloOku("enson")[ad];
  if (!son || !okuVar()) return;
  tabloYaz("oku", Object.assign(tabloOku("oku"), { [ad]: son }));
}
export function sessizDegistir(ad: string): void {
  const t = tabloOku("sessiz") as Tablo<1>;
  if (ad in t) delete t[ad];
  else t[ad] = 1;
  tabloYaz("sessiz", t);
}

function satirYaz(ad: string, yap: (satirlar: MesajSatiri[]) => MesajSatiri[]): void {
  const t = tabloOku("mesaj");
  t[ad] = yap(t[ad] ?? []);
  tabloYaz("mesaj", t);
}
/** The player writes. To a castle without a player it stays on this device. */
export function mesajYaz(ad: string, kim: number, m: string): void {
  const z = Math.max(Date.now(), (satirlari(ad).at(-1)?.z ?? 0) + 1); // its mark among his lines
  satirYaz(ad, (s) => satirEkle(s, satirYap({ m, z })));
  if (kim) gidecek(kim, m, { z });
}
/** A message that did not go is no longer wanted. */
export function mesajVazgec(ad: string, ik: string, z: number): void {
  vazgec(ik);
  satirYaz(ad, (s) => s.filter((x) => x.z !== z));
}
function silmeIsareti(ad: string, an: number): void {
  const t = tabloOku("sildi");
  if (an) t[ad] = Math.max(an, t[ad] ?? 0);
  else delete t[ad];
  tabloYaz("sildi", t);
}
export function konusmaSil(ad: string): void {
  const kim = kimligi(ad);
  const t = tabloOku("mesaj");
  const silinen = t[ad] ?? [];
  if (silinen.length) silmeIsareti(ad, silmeAni(silinen));
  delete t[ad];
  tabloYaz("mesaj", t);
  okunduYap(ad);
  sorulan.eskit();
  if (!kim) return;
  for (const { ik } of gidenler(kim)) vazgec(ik);
  BV.mesajSil(kim).then(
    // The server hides them by itself: a mark by this device's clock could hide his next answers, too.
    () => silinen.every((s) => s.y) && silmeIsareti(ad, 0),
    () => {}, // the mark hides them here
  );
}

declare global {
  interface Window {
    /** The partner whose conversation is on the screen. */
    BV_MESAJ_ACIK?: string;
    bvMesajYeniSay?: typeof bvMesajYeniSay;
    bvKisiRes?: typeof bvKisiRes;
  }
}
export function mesajKur(): void {
  yayimla({ bvMesajYeniSay, bvKisiRes, BV_MESAJ_ACIK: "" });
  hesapBak();
  gidenKur("mesaj", {
    gitti() {
      sorulan.eskit();
      imza = "";
      void mesajYokla();
    },
    olmadi(_, neden) {
      bilgi(`Mesaj gönderilemedi: ${neden}`);
      setTimeout(degisti); // once it is noted as unsent
      return true;
    },
  });
  document.addEventListener("bv-mesaj", () => pencereBul("bvposta")?.ciz());
  const yokla = () => void mesajYokla();
  setTimeout(yokla, 6 * SN);
  setInterval(yokla, 30 * SN);
  setInterval(() => window.BV_MESAJ_ACIK && yokla(), 8 * SN);
  document.addEventListener("visibilitychange", yokla);
}
