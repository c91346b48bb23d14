// Pieces that windows share: rows of figures, requirement cells, prices, icons.
import { BV } from "../core/bv";
import { tr } from "../core/yardimci";
import { bizim, h, type Isaret } from "./isaret";
import "./parca.css";

/** Iron, lava, silver. */
export type Bedel = readonly [dem: number, ate: number, gum: number];

/** An icon of the windows by its name; nothing without one. */
export const pSim = (ad: string): Isaret => (ad ? h`<img src="gorsel/panel/${ad}.webp" alt="">` : h``);

/** [label, value, icon] */
export type Satir = readonly [etiket: string, deger: string, simge: string];
/** [label, value now, value after the step, icon] */
export type KarsiSatir = readonly [etiket: string, once: string, sonra: string, simge: string];

export type KaynakTuru = "dem" | "ate" | "gum";
const YEDEK = { dem: "🔵", ate: "🔥" };
const SIRA: readonly KaynakTuru[] = ["dem", "ate", "gum"];

/** The icon of a resource; a sign while the icons are still being cut. */
export function kaynakSim(tur: KaynakTuru): Isaret {
  if (tur === "gum") return h`<img class="ks" src="gorsel/panel/amb-gumus.webp" alt="">`;
  const src = window.BV_KAYNAK?.[tur === "dem" ? 0 : 1];
  return src ? h`<img class="ks" src="${src}" alt="">` : h`<span class="ks">${YEDEK[tur]}</span>`;
}

/** Emblems of what tasks and achievements count, by its key. */
const ROZET: Record<string, string> = {
  yaratik: "panel/dg-yaratik",
  zafer: "mg/hk-git",
  topla: "ps-kazmaamb",
  uret: "mg/hk-pprofil",
  yukselt: "panel/amb-insaat",
  yardim: "mg/hk-yardim",
  kale: "panel/amb-kale",
  guc: "panel/amb-guc",
};
export const rozet = (k: string): Isaret =>
  h`<img class="rozet" src="gorsel/${ROZET[k] ?? "panel/sg-gorev"}.webp" alt="">`;

/** The picture of an item of the catalogue. */
export function esyaSim(k: string): Isaret {
  const u = BV.URUN.find((x) => x.k === k);
  if (u?.res) return h`<img src="gorsel/magaza-${u.res}.webp" alt="">`;
  return u?.simge.startsWith("<") ? bizim(u.simge) : h`<i>${u?.simge ?? "🎁"}</i>`;
}

export const figurSatirlari = (satirlar: readonly Satir[]): Isaret =>
  h`${satirlar.map(([e, d, s]) => h`<div class="fs">${pSim(s)}<span>${e}</span><b>${d}</b></div>`)}`;

export const karsiSatirlari = (satirlar: readonly KarsiSatir[]): Isaret =>
  h`${satirlar.map(
    ([e, o, s, sim]) =>
      h`<div class="fs">${pSim(sim)}<span>${e}</span><b>${o}</b><i>»</i><b class="yeni">${s}</b></div>`,
  )}`;

export interface Gereken {
  simge: Isaret;
  deger: string;
  /** What the player has, as the cell says it. */
  sende?: string;
  tamam: boolean;
}
/** Requirement cells with a tick or a cross. */
export const gerekenler = (hucreler: readonly (Gereken | false)[]): Isaret =>
  h`<div class="gr">${hucreler.map(
    (g) =>
      g &&
      h`<div class="gh ${g.tamam ? "tamam" : "eksik"}">${g.simge}<b>${g.deger}</b>${g.sende !== undefined && h`<small>${g.sende}</small>`}${pSim(g.tamam ? "s-tik" : "s-carpi")}</div>`,
  )}</div>`;

/** The cells of a price; a resource that costs nothing has none, but iron and lava always show. */
export function bedelHucreleri(bedel: Bedel, elde: Record<KaynakTuru, number>, sende = true): (Gereken | false)[] {
  return SIRA.map((t, i) => {
    const n = bedel[i]!;
    return (
      (t !== "gum" || n > 0) && {
        simge: kaynakSim(t),
        deger: tr(n),
        ...(sende && { sende: `Sende ${tr(Math.floor(elde[t]))}` }),
        tamam: elde[t] >= n,
      }
    );
  });
}

export const yeter = (bedel: Bedel, elde: Record<KaynakTuru, number>): boolean =>
  SIRA.every((t, i) => elde[t] >= bedel[i]!);

/** A price on one line; what the player lacks is red. */
export const bedelSatiri = (bedel: Bedel, elde: Record<KaynakTuru, number>): Isaret =>
  h`${SIRA.map((t, i) => {
    const n = bedel[i]!;
    return n > 0 && h`<span class="bd ${elde[t] >= n ? "tamam" : "eksik"}">${kaynakSim(t)}${tr(n)}</span>`;
  })}`;

/** A bar filled to a share between 0 and 1. */
export const cubuk = (oran: number, sinif = ""): Isaret =>
  h`<div class="cubuk ${sinif}"><i style="width:${Math.min(100, Math.max(0, 100 * oran)).toFixed(1)}%"></i></div>`;
