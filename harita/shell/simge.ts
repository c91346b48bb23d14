// Icons and frames that are cut from their sheets when the game is built, and whose picture to show.
import { BV } from "../core/bv";
import { yayimla } from "../core/kanca";
import { HAYVANLAR } from "../core/kural/sinirlar";
import { sakliYoldas } from "../core/sakli-yoldas";
import type { Yoldas } from "../core/tipler";
import { depo } from "../core/yardimci";

const parca = (ad: string): string => `gorsel/kesik/${ad}.webp`;
const tablo = (tur: string, adlar: readonly string[]): Record<string, string> =>
  Object.fromEntries(adlar.map((ad) => [ad, parca(`${tur}-${ad}`)]));
const SIMGELER = [
  ...["gorev", "ittifak", "canta", "posta", "kale", "harita", "guc", "hizlandir"],
  ...["elmas", "hediye", "kupa", "migfer", "ayar", "cekic", "kalkan", "durbun"],
];

/** The address of a player's picture; "" where there is nothing to show. */
function bvResimSrc(kod: string | null | undefined): string {
  if (!kod) return "";
  if (kod.startsWith("av-")) return window.BV_PORTRE?.[kod.slice(3)] ?? "";
  return BV.resimUrl(kod);
}
/** The own picture: uploaded, chosen in an older version, or the companion's. */
function bvProfilRes(yoldas: Partial<Yoldas> | null = sakliYoldas()): string | undefined {
  const yuklenen = bvResimSrc(BV.benimResim());
  if (yuklenen) return yuklenen;
  const eski = depo.oku("brenvald_profil");
  if (eski?.startsWith("data:")) return eski;
  const portre = window.BV_PORTRE ?? {};
  return (eski?.startsWith("k:") && portre[eski.slice(2)]) || portre[yoldas?.kod || "aslan"];
}

declare global {
  interface Window {
    /** Icons by key, companions' portraits by kind. Any of them can be missing. */
    BV_SIMGE?: Record<string, string>;
    BV_PORTRE?: Record<string, string>;
    bvResimSrc?: typeof bvResimSrc;
    bvProfilRes?: typeof bvProfilRes;
  }
}

export function simgeKur(): void {
  // Older versions cut the pictures on the phone, and kept them where the castle needs the room.
  for (const ad of ["arayuz", "menu", "ust", "iki96", "iki160"]) depo.sil(`brenvald_onb_${ad}`);
  yayimla({
    BV_SIMGE: tablo("simge", SIMGELER),
    BV_PORTRE: tablo("portre", HAYVANLAR),
    bvResimSrc,
    bvProfilRes,
  });
  const { style, classList } = document.documentElement;
  // Styles that paint with a frame load it then.
  for (const ad of ["altin", "lacivert", "cerceve", "sayac", "rozet", "yesil", "ustbar", "altbar"])
    style.setProperty(`--bv-${ad}`, `url("${new URL(parca(ad), document.baseURI)}")`);
  classList.add("bv-hazir");
}
