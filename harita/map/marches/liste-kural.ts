// The rows of the march list: what is under way, how long it takes, what can be done with it.

import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import { isi } from "../../core/kural/sefer-turleri";
import { askerToplam, saatYaz, tr } from "../../core/yardimci";
import type { SeferMeta, SeferSatiri } from "../../shell/sefer-ozet-kural";
import { type Tehdit, tehditler } from "../../shell/tehdit";
import { M } from "../engine/ortak";
import { destekKaleMi, koorYaz } from "./hedef";
import { arkaKalan, dostDisardaMi, ekKalan, konvoyKalan, seferSayisi } from "./kayit";
import type { ArkaSefer, DuranSefer, Rota, Yuruyen } from "./kayitlar";
import { kalabalik, kendiIsi } from "./yol";

export interface Satir {
  simge: string;
  baslik: string;
  sure: string;
  /** Done, 0 to 1. */
  dolu: number;
  gelen?: number;
  /** What a tap follows or shows, and what its buttons act on. */
  r?: Rota;
  duran?: DuranSefer;
  dokun?: boolean;
  geri?: boolean;
  hiz?: boolean;
  dostlu?: boolean;
  meta?: SeferMeta | null;
  /** Seconds that a speed-up is still taking off `kalan`. */
  kalan?: number;
  hizlanan?: number;
}

const GELEN_AD: Record<string, string> = {
  mgozcu: "Madene gözcü",
  maden: "Madene saldırı",
  toplu: "Brenvald kuruluyor",
  gozcu: "Gözcü geliyor",
};
function gelenSatiri(g: Tehdit, simdi: number): Satir {
  const ada = g.ada && (g.tur === "gozcu" ? "Adana gözcü" : "Adana saldırı");
  const ne = ada ?? GELEN_AD[g.hamTur === "mgozcu" ? "mgozcu" : g.tur] ?? "Saldırı geliyor";
  const kalan = (g.bitis - simdi) / 1000;
  return {
    simge: g.tur === "gozcu" ? "🔭" : "⚔",
    baslik: `${ne} · ${aynen(g.ad)} Sv ${g.sv}`,
    sure: saatYaz(kalan) + (g.asker > 0 ? ` · ⚔ ${tr(g.asker)}` : ""),
    dolu: 1 - (1000 * kalan) / Math.max(1, g.bitis - g.t0),
    gelen: g.id,
  };
}

/** For the castle: how long the army stays and walks after its arrival. */
function sonrasi(r: Rota): number {
  if (r.tur === "donus" || isi(r).dusman === "gozcu") return 0;
  if (isi(r).kalir || r.tur === "katilim") return -1; // a member's army waits with the founder of its rally
  return r.tur === "topla" ? -2 : Math.round(r.saniye);
}
function yolSatiri(x: Yuruyen | ArkaSefer, kalan: number): Satir {
  const { r } = x;
  const { ad: t } = kendiIsi(r);
  const { dusman, donmez, hizlanmaz } = isi(r);
  const donus = r.tur === "donus";
  return {
    simge: dusman === "gozcu" ? "🔭" : dusman && !donus ? "⚔" : "🚩",
    baslik: donus ? `${t} · dönüyor` : `${t} → ${koorYaz(r.p[1])}`,
    sure: saatYaz(kalan),
    kalan,
    dolu: 1 - kalan / r.saniye,
    r,
    dokun: true,
    geri: !donus && !donmez && !kalabalik(r),
    hiz: donus || !hizlanmaz,
    dostlu: !!r.dostlu,
    meta: { top: Math.round(r.saniye), d: sonrasi(r), t },
    hizlanan: ekKalan(x),
  };
}

function duranSatiri(s: DuranSefer, simdi: number): Satir {
  const ortak = { duran: s, geri: true, dostlu: !!s.dostlu };
  if (s.sure === Infinity) {
    const simge = s.r.tur === "kamp" ? "⛺" : s.r.tur === "katilim" ? "⚔" : "🛡";
    const sure = `${tr(askerToplam(s.ordu))} asker`;
    return { ...ortak, simge, baslik: s.ad, sure, dolu: 0, dokun: destekKaleMi(s), meta: null };
  }
  const gecen = (simdi - s.t0) / 1000;
  return {
    ...ortak,
    simge: "⛏",
    baslik: `Toplama · ${s.ad}`,
    sure: saatYaz(s.sure - gecen),
    dolu: gecen / s.sure,
    dokun: true,
    hiz: true,
    meta: { top: Math.round(s.sure), d: Math.round(s.r.saniye), t: "Toplama" },
  };
}

/** The army in front. One that fights has arrived: its way home counts from then, also for who looks at his castle meanwhile. */
const onSatiri = (k: Yuruyen, simdi: number): Satir => yolSatiri(k, k.kusatma ? 0 : konvoyKalan(k, simdi));
function topluSatiri({ r0, sure, bitis }: NonNullable<typeof M.topluBekle>, simdi: number): Satir {
  const kalan = (bitis - simdi) / 1000;
  const baslik = "Brenvald hazırlanıyor";
  const dostlu = r0.dostlu !== false;
  return { simge: "⚔", baslik, sure: saatYaz(kalan), dolu: 1 - kalan / sure, dokun: true, dostlu, meta: null };
}

/** Armies that come, then the own ones: in front, behind, standing. */
export function seferSatirlari(simdi: number = Date.now()): { gelen: Satir[]; kendi: Satir[] } {
  const k = M.konvoy;
  const kendi = [
    ...(k ? [onSatiri(k, simdi)] : []),
    ...(M.topluBekle ? [topluSatiri(M.topluBekle, simdi)] : []),
    ...M.ARKA.map((e) => yolSatiri(e, arkaKalan(e, simdi))),
    ...M.SEFER.map((s) => duranSatiri(s, simdi)),
  ];
  return { gelen: tehditler(simdi).map((g) => gelenSatiri(g, simdi)), kendi };
}

/** What the castle screen shows of them. */
export function seferOzeti(satirlar: readonly Satir[], simdi: number = Date.now()): { t: number; a: SeferSatiri[] } {
  // The map counts a speed-up down before the player's eyes; nobody sees that there.
  const sure = (s: Satir) => (s.hizlanan && s.kalan ? saatYaz(s.kalan - s.hizlanan) : s.sure);
  const a = satirlar.map((s): SeferSatiri => [s.simge, s.baslik, sure(s), s.meta ?? null, s.dostlu ? 1 : 0]);
  return seferSayisi() ? { t: simdi, a } : { t: 0, a: [] };
}
/** What the companion's absence means for the castle. */
export const dostNotu = (): "dostsuz" | "savunuyor" => (dostDisardaMi() ? "dostsuz" : "savunuyor");
export const hakki = (): string => `${seferSayisi()}/${BV.orduHakki(BV.yukleOku())}`;
