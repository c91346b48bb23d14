import { BV } from "../core/bv";

/** What a thing in somebody's bag is called, also one that the shop never sold. */
export function esyaAdi(k: string): string {
  const ruh = /^druh_(\d)$/.exec(k);
  if (ruh) return `👻 ${BV.DR_AD[Number(ruh[1])] || "Dost Ruhu"}`;
  if (/^dk[123]$/.test(k)) {
    const { simge, ad } = BV.DK[k as "dk1"];
    return `${simge} ${ad}`;
  }
  const [, parca, sv] = /^ky_([a-z]+)_(\d)$/.exec(k) ?? [];
  if (parca) return `🛡️ ${BV.KY_AD[Number(sv)] ?? ""} ${BV.KIYAFET.find(([p]) => p === parca)?.[1] ?? parca}`;
  const urun = BV.URUN.find((u) => u.k === k);
  if (urun) return `${urun.simge.replace(/<[^>]*>/g, "").trim()} ${urun.ad}`.trim();
  return k === "telafi" ? "🎁 Telafi Sandığı" : k;
}
/** The same without its sign, for what the shop knows. */
export const urunAdi = (k: string): string => BV.URUN.find((u) => u.k === k)?.ad ?? k;
