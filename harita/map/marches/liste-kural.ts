// The rows of the march list: what is under way, how long it takes, what can be done with it.
import { BV } from "../../core/bv";
import { askerToplam, saatYaz, sayi, tr } from "../../core/yardimci";
import type { SeferMeta, SeferSatiri } from "../../shell/sefer-ozet-kural";
import { type Tehdit, tehditler } from "../../shell/tehdit";
import { M } from "../engine/ortak";
import { destekKaleMi, koorYaz } from "./hedef";
import { arkaKalan, dostDisardaMi, konvoyKalan, seferSayisi } from "./kayit";
import type { ArkaSefer, DuranSefer, Rota, Yuruyen } from "./kayitlar";
import { dusmanMi, rotaHizi } from "./yol";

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
}

const GELEN_AD: Record<string, string> = {
  mgozcu: "Madene gözcü",
  maden: "Madene saldırı",
  toplu: "Brenvald kuruluyor",
  gozcu: "Gözcü geliyor",
};
function gelenSatiri(g: Tehdit, simdi: number): Satir {
  const ne = GELEN_AD[g.hamTur === "mgozcu" ? "mgozcu" : g.tur] ?? "Saldırı geliyor";
  const kalan = (g.bitis - simdi) / 1000;
  return {
    simge: g.tur === "gozcu" ? "🔭" : "⚔",
    baslik: `${ne} · ${g.ad} Sv ${g.sv}`,
    sure: saatYaz(kalan) + (g.asker > 0 ? ` · ⚔ ${tr(g.asker)}` : ""),
    dolu: 1 - (1000 * kalan) / Math.max(1, g.bitis - g.t0),
    gelen: g.id,
  };
}

function sozu(r: Rota): string {
  if (r.gozcu) return "Gözcü";
  if (r.kaynak || r.tip === "topla") return "Toplama";
  if (r.kamp || r.tip === "kamp") return "Kamp";
  if (r.yardim || r.tip === "yardim") return "Yardım";
  if (r.destek || r.tip === "destek") return "Destek";
  return saldirgan(r) ? "Saldırı" : "Yürüyüş";
}
const saldirgan = (r: Rota): boolean =>
  !r.destek && !r.kaynak && !r.tgit && (!!r.yaratik || !!r.etk || dusmanMi(r.hedef));

/** For the castle: how long the army stays and walks after its arrival. */
function sonrasi(r: Rota): number {
  if (r.gozcu) return 0;
  if (r.kamp || (r.destek && !r.yardim)) return -1;
  return r.kaynak && r.tip !== "topla" ? -2 : Math.round(r.saniye);
}
function yolSatiri(x: Yuruyen | ArkaSefer, kalan: number): Satir {
  const { r, donus } = x;
  const t = sozu(r);
  const kalabalik = !!r.toplu && (r.topluN ?? 2) > 1;
  return {
    simge: r.gozcu ? "🔭" : !donus && saldirgan(r) ? "⚔" : "🚩",
    baslik: donus ? `${t} · dönüyor` : `${t} → ${koorYaz(r.p[1])}`,
    sure: saatYaz(kalan),
    dolu: 1 - kalan / r.saniye,
    r,
    dokun: true,
    geri: !donus && !kalabalik && !r.agac && !r.tgit,
    hiz: !r.tgit,
    dostlu: !r.gozcu && !!r.dostlu,
    meta: { top: Math.round(r.saniye), d: donus ? 0 : sonrasi(r), t, h: rotaHizi(r) },
  };
}

function duranSatiri(s: DuranSefer, simdi: number): Satir {
  const ortak = { duran: s, geri: true, dostlu: !!s.dostlu };
  if (s.sure === Infinity) {
    const simge = s.kamp ? "⛺" : s.topluUye ? "⚔" : "🛡";
    const sure = `${tr(askerToplam(s.ordu))} asker`;
    return { ...ortak, simge, baslik: s.ad, sure, dolu: 0, dokun: destekKaleMi(s), meta: null };
  }
  const gecen = (simdi - s.t0) / 1000;
  const r = s.r as Rota;
  return {
    ...ortak,
    simge: "⛏",
    baslik: `Toplama · ${s.ad}`,
    sure: saatYaz(s.sure - gecen),
    dolu: gecen / s.sure,
    dokun: true,
    hiz: true,
    meta: { top: Math.round(s.sure), d: Math.round(sayi(r.saniye)), t: "Toplama", h: 1, hd: rotaHizi(r) },
  };
}

function onSatiri(k: Yuruyen, simdi: number): Satir {
  const satir = yolSatiri(k, konvoyKalan(k, simdi));
  if (!k.kusatma) return satir;
  return { ...satir, simge: "⚔", baslik: "Savaşta", sure: "…", dolu: 1, geri: false, hiz: false, meta: null };
}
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
  const a = satirlar.map((s): SeferSatiri => [s.simge, s.baslik, s.sure, s.meta ?? null, s.dostlu ? 1 : 0]);
  return seferSayisi() ? { t: simdi, a } : { t: 0, a: [] };
}
/** What the companion's absence means for the castle. */
export const dostNotu = (): "dostsuz" | "savunuyor" => (dostDisardaMi() ? "dostsuz" : "savunuyor");
export const hakki = (): string => `${seferSayisi()}/${BV.orduHakki(BV.yukleOku())}`;
