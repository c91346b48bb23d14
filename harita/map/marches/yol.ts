// How long an army walks, from where to where, and as what it is seen.
import { BV } from "../../core/bv";
import { isi, SEFER_TURLERI } from "../../core/kural/sefer-turleri";
import type { ListeTuru } from "../../core/sozlesme";
import type { Durum } from "../../core/tipler";
import { adet } from "../../core/yardimci";
import { type HizTuru, yolSn } from "../../core/yol-suresi";
import type { Nokta } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { UST } from "../engine/ust";
import type { Rota } from "./kayitlar";

/** No creature has been beaten yet, and the guide still leads there. */
export function ilkCanavar(d: Readonly<Durum> = BV.yukleOku()): boolean {
  return BV.rehberHizli(d, "sefer") && !adet(d.toplam?.yaratik);
}

/** Whole seconds of a way. */
export function yolSuresi(km: number, tur: HizTuru = "saldiri"): number {
  const d = BV.yukleOku();
  // The first creatures of the guide are reached before a new player looks away.
  if (tur === "yaratik" && BV.rehberHizli(d, "sefer")) return ilkCanavar(d) ? 12 : 3;
  const hiz = BV.parsYuzde(d, "hiz") + (tur === "gozcu" ? 0 : BV.komutanHiz());
  return yolSn(km, tur, hiz);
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
/** The same road from the castle: rallies gather there, also while the player is on an island. */
export function kaleden<R extends Rota>(r: R): R {
  const p: Rota["p"] = [M.benim!.o, r.p[1]];
  const km = uzaklik(...p);
  return { ...r, p, km, saniye: yolSuresi(km) };
}
/** Where an army goes home to: the place it came from. */
export function donusO(r: Rota): Nokta {
  return r.hedef !== M.benim ? r.p[0] : M.benim!.o;
}

/** As what others see an army; a scout also on his way home. */
export const yolTuru = (r: Rota): ListeTuru =>
  r.tur === "donus" && isi(r).dusman !== "gozcu" ? "donus" : isi(r).liste;
/** As what its owner sees it: whoever goes to fight attacks, whatever that is. */
export const kendiIsi = (r: Rota): Pick<ReturnType<typeof isi>, "ad" | "simge" | "renk"> =>
  isi(r).dusman === "saldiri" ? SEFER_TURLERI.saldiri : isi(r);
/** A rally of several: nobody can call it back alone. */
export const kalabalik = (r: Rota): boolean => !!r.toplu && (r.topluN ?? 2) > 1;

/** A castle of another side. */
export const dusmanMi = (h: Rota["hedef"]): boolean => !!h?.us && !!h.sahip && h.sahip !== M.benim?.sahip;
