// The mailbox's lists: what is a scout's report, what a battle's, what comes from the management. Pure.
import type { Durum, Posta } from "../core/tipler";

export type PostaSekme = "mesaj" | "rapor" | "brenvald";
export type RaporSekme = "savas" | "gozcu";

export const yonetimMi = (p: Posta): boolean => p.tur === "brenvald";
const gozcuMu = (p: Posta): boolean => p.tur === "gozcu" || p.veri?.tip === "gozcu";
const sekmesi = (p: Posta): RaporSekme => (gozcuMu(p) ? "gozcu" : "savas");

export const postalar = (d: Pick<Durum, "posta">): Posta[] => (Array.isArray(d.posta) ? d.posta : []);
export const raporlar = (d: Pick<Durum, "posta">, sekme?: RaporSekme): Posta[] =>
  postalar(d).filter((p) => !yonetimMi(p) && (!sekme || sekmesi(p) === sekme));

/** The tabs that an opening without a wish shows; null where the last one stays. */
export function acilacak(d: Pick<Durum, "posta">, mesajYeni: number): [PostaSekme, RaporSekme?] | null {
  const yeniler = postalar(d).filter((p) => p.yeni);
  const raporu = yeniler.filter((p) => !yonetimMi(p));
  if (raporu.length) return ["rapor", raporu.every(gozcuMu) ? "gozcu" : "savas"];
  if (yeniler.length) return ["brenvald"];
  return mesajYeni > 0 ? ["mesaj"] : null;
}

/** A mail by itself, not by its place in the list: new ones may arrive meanwhile. */
export const postaKimligi = (p: Posta): string => `${p.z}|${p.veri?.raporId ?? ""}|${p.baslik}`;

/** The lines of a scout's mail that a friend needs. */
const ONEMLI = /Sürü|Depo|ağırlığı|Destek/;
export const gozcuOzeti = (p: Posta): string =>
  [p.baslik, ...p.govde.split("\n").filter((s) => ONEMLI.test(s))].join("\n");
