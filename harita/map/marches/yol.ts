// How long an army walks, from where to where, and what kind of march it is.
import { BV } from "../../core/bv";
import type { Durum } from "../../core/tipler";
import { adet } from "../../core/yardimci";
import { type HizTuru, yolSn } from "../../core/yol-suresi";
import type { Nokta } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { UST } from "../engine/ust";
import type { Rota } from "./kayitlar";

/** How much faster than its plan a march goes that the server does not time. */
const HIZ_TEST: number = 1;
/** The speed at which a march's clock runs. */
export const rotaHizi = (r: Rota): number => (r.gercekZaman ? 1 : HIZ_TEST);

/** No creature has been beaten yet, and the guide still leads there. */
export function ilkCanavar(d: Readonly<Durum> = BV.yukleOku()): boolean {
  return BV.rehberHizli(d, "sefer") && !adet(d.toplam?.yaratik);
}

/** Whole seconds of a way. */
export function yolSuresi(km: number, tur: HizTuru = "saldiri", denizOran = 0): number {
  const d = BV.yukleOku();
  // The first creatures of the guide are reached before a new player looks away.
  if (tur === "yaratik" && BV.rehberHizli(d, "sefer")) return ilkCanavar(d) ? 12 : 3;
  const hiz = BV.parsYuzde(d, "hiz") + (tur === "gozcu" ? 0 : BV.komutanHiz());
  return yolSn(km * (1 + denizOran), tur, hiz);
}

export function sureYaz(saniye: number): string {
  const sn = Math.round(saniye);
  if (sn >= 3600) return `${Math.floor(sn / 3600)} sa ${Math.floor((sn % 3600) / 60)} dk`;
  return `${Math.floor(sn / 60)} dk ${sn % 60} sn`;
}

export const uzaklik = (a: Readonly<Nokta>, b: Readonly<Nokta>): number => Math.hypot(b[0] - a[0], b[1] - a[1]);

/** Where armies set out: the island that the player moved to, else his castle. */
export function cikisO(): Nokta {
  return UST.adaUs?.() ?? M.benim!.o;
}
/** Where an army goes home to: the place it came from. */
export function donusO(r: Partial<Rota>): Nokta {
  return r.p && r.hedef !== M.benim ? r.p[0] : M.benim!.o;
}

/** Kinds of marches: key, colour, sign and name; the first whose test holds is the kind. */
const TURLER = [
  ["gozcu", "#ff6a5c", "🔭", "Gözcü", (r: Rota) => r.gozcu],
  ["donus", "#ffb3a8", "↩", "Dönüş", (_: Rota, donus?: boolean) => donus],
  ["brenvald", "#ff3df0", "🚩", "Brenvald", (r: Rota) => r.toplu || r.tgit],
  ["ciftlik", "#c6f06d", "🌾", "Çiftlik", (r: Rota) => r.farm !== undefined],
  ["agac", "#d8b26a", "🪓", "Ağaç / kaya", (r: Rota) => r.agac],
  ["topla", "#6dee8f", "⛏", "Toplama", (r: Rota) => r.kaynak || r.tip === "topla"],
  ["canavar", "#ff9a3c", "🐉", "Canavar", (r: Rota) => r.yaratik || r.etk],
  ["yardim", "#8fd0ff", "📦", "Yardım", (r: Rota) => r.yardim || r.tip === "yardim"],
  ["destek", "#8fd0ff", "🛡", "Destek", (r: Rota) => r.destek],
  ["kamp", "#8fd0ff", "⛺", "Kamp", (r: Rota) => r.kamp],
  ["savas", "#ff6a5c", "⚔️", "Saldırı", () => true],
] as const;
type YolTuru = (typeof TURLER)[number][0];

const sutun = (i: 1 | 2 | 3) =>
  Object.fromEntries(TURLER.map((t) => [t[0], t[i]])) as Record<string, string | undefined>;
export const YOL_RENK = sutun(1);
export const YOL_SIMGE = sutun(2);
export const YOL_AD = sutun(3);
/** These fight where they arrive. */
export const YOL_SAVAS: ReadonlySet<string> = new Set<YolTuru>(["savas", "brenvald", "canavar"]);

export function yolTuru(r: Rota, donus?: boolean): YolTuru {
  return TURLER.find((t) => t[4](r, donus))![0];
}

/** The colour and the sign of an own road: gathering, hostile, anything else. */
export function kendiYol(r: Rota, gozcu?: boolean, donus?: boolean): { renk: string; simge: string; saldiri: boolean } {
  const toplar = !!r.kaynak || r.tip === "topla";
  const dostca = r.destek || r.yardim || r.tip === "yardim" || r.tgit || r.kamp;
  const hedefte = !dostca && (!!(r.yaratik ?? r.etk) || !!r.kuleSal || dusmanMi(r.hedef));
  const dusman = !toplar && (!!gozcu || !!r.kirmizi || (!donus && hedefte));
  return {
    renk: toplar ? "#6dee8f" : dusman ? "#ff6a5c" : "#8fd0ff",
    simge: gozcu ? "🔭" : donus ? "↩" : toplar ? "⛏" : dusman ? "⚔" : "🚩",
    saldiri: dusman && !gozcu && !donus && !r.kirmizi,
  };
}

/** A castle of another side. */
export const dusmanMi = (h: Rota["hedef"]): boolean => !!h?.us && !!h.sahip && h.sahip !== M.benim?.sahip;
