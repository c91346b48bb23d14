// The buttons around castle and map: a row each, in the order in which they stand. `menu.ts` draws them.
import { BV } from "../core/bv";
import { yayimla } from "../core/kanca";
import type { Paket } from "../core/kural/paket-tablo";
import { ac } from "./ac";
import { dostDugme, komutanDugme } from "./dost-dugme";
import { dunyaVeyaEv, ekranAc } from "./haritaya-git";
import { cevrilir, yanCevir, yanMi } from "./yon";

export interface Dugme {
  /** In the bottom menu, in the column at the right (from below), or alone, where the styles put its id. */
  yer: "menu" | "sag" | "tek";
  k: string;
  ad: string;
  /** Stands where a picture is missing. */
  simge: string | (() => string);
  /** An address, which the build finds here and packs; a function gives it, "" for none, or null while nobody knows it yet. */
  resim?: string | (() => string | null);
  ac: () => unknown;
  /** How much is new behind it. */
  rozet?: () => number;
  /** What it has to say beside its picture. */
  not?: string | (() => string);
  /** Its name stands under it, as in the menu. */
  adli?: true;
  /** Only where this holds when the screen opens. */
  yalniz?: () => boolean;
  gizli?: () => boolean;
  /** Names by which styles and other code know it. */
  id?: string;
  sinif?: string;
}

/** Mails and messages that the player has not seen. The report of a battle waits until that is over on the map. */
export function yeniPosta(): number {
  const { posta } = BV.yukleOku();
  const yeni = Array.isArray(posta) ? posta.filter((p) => p.yeni && !window.bvSavasSuruyor?.(p)) : [];
  return yeni.length + (window.bvMesajYeniSay?.() ?? 0);
}

/** Bundles with a page of their own that can still be bought in this period. */
function bvPaketKalan(): Paket[] {
  const d = BV.yukleOku();
  return BV.PAKET.filter((p) => (p.gelisme || p.sayfa) && !BV.paketAlindi(d, p.k));
}
function bvGelismeAc(): void {
  const paket = BV.PAKET.find((p) => p.gelisme);
  if (paket) ac("bvPaketSayfa", paket.k);
}

const haritada = () => !!window.bvHaritaUzak;

export const DUGMELER: readonly Dugme[] = [
  {
    yer: "menu",
    k: "tuccar",
    ad: "Mağaza",
    simge: "🏪",
    resim: "gorsel/mg/menu-magaza.webp",
    not: () => (BV.KAMPANYA ? "%50" : ""),
    ac: () => ac("bvMagaza", "elmas"),
  },
  {
    yer: "menu",
    k: "ittifak",
    ad: "İttifak",
    simge: "🛡️",
    resim: "gorsel/mg/menu-ittifak.webp",
    ac() {
      window.bvIttifakAlarm?.(false);
      ac("bvIttifak");
    },
  },
  {
    yer: "menu",
    k: "envanter",
    ad: "Çantam",
    simge: "🎒",
    resim: "gorsel/mg/menu-canta.webp",
    ac: () => ac("bvMagaza", "canta"),
  },
  { yer: "menu", k: "birlik", ad: "Birlik", simge: "⚔️", resim: "gorsel/mg/menu-birlik.webp", ac: () => ac("bvOrdu") },
  {
    yer: "menu",
    k: "kale",
    ad: "Kalem",
    simge: "🏰",
    resim: "gorsel/mg/menu-kale.webp",
    ac() {
      if (haritada()) void ekranAc("kale.html");
    },
  },
  {
    yer: "menu",
    k: "mesaj",
    ad: "Mesaj",
    simge: "✉️",
    resim: "gorsel/mg/menu-mesaj.webp",
    ac: () => ac("bvPosta"),
    rozet: yeniPosta,
  },

  {
    yer: "sag",
    k: "harita",
    sinif: "sa",
    ad: "Harita",
    simge: "🌍",
    resim: "gorsel/panel/sg-dunya.webp",
    ac: dunyaVeyaEv,
  },
  {
    yer: "sag",
    k: "paket",
    sinif: "gp",
    ad: "Gelişme Paketi",
    simge: "🎁",
    resim: "gorsel/ada/dg-hediye.webp",
    not: "%80",
    ac: bvGelismeAc,
    gizli: () => !bvPaketKalan().length,
  },
  {
    yer: "sag",
    k: "rehber",
    id: "bvrehberdug",
    ad: "Bilgi",
    adli: true,
    simge: "📖",
    resim: "gorsel/panel/sg-bilgi.webp",
    ac: () => ac("bvRehber"),
  },
  {
    yer: "sag",
    k: "komutan",
    sinif: "bvkomdg",
    ad: "Komutan",
    simge: "🎖️",
    resim: komutanDugme,
    ac: () => ac("bvKomutan"),
    gizli: () => !!BV._kom?.v.kapali,
  },
  {
    yer: "sag",
    k: "yaratik",
    sinif: "ybul",
    ad: "Yaratık bul",
    simge: "🐲",
    ac: () => ac("bvYaratikBul"),
    yalniz: () => !!window.bvYaratikBul,
  },
  { yer: "sag", k: "dost", sinif: "bvdostdg", ad: "Dost", simge: "🐾", resim: dostDugme, ac: () => ac("bvDost") },
  { yer: "sag", k: "ara", id: "arad", ad: "Ara", simge: "🔍", ac: () => ac("bvAra"), yalniz: () => !!window.bvAra },

  { yer: "tek", k: "sohbet", id: "bvserit", ad: "Sohbet", simge: "💬", ac: () => ac("bvKonus") },
  {
    yer: "tek",
    k: "siralama",
    id: "bvkupa",
    ad: "Sıralama",
    simge: "🏆",
    resim: "gorsel/pr/hbasarim.webp",
    ac: () => ac(window.bvSiraAlttan ? "bvSiraAlttan" : "bvSiralama"),
  },
  {
    yer: "tek",
    k: "yon",
    id: "bvyon",
    ad: "Ekranı çevir",
    simge: () => (yanMi() ? "DİK" : "YAN"),
    ac: yanCevir,
    yalniz: cevrilir,
  },
];

declare global {
  interface Window {
    bvPaketKalan?: typeof bvPaketKalan;
    bvGelismeAc?: typeof bvGelismeAc;
  }
}
export function paketKur(): void {
  yayimla({ bvPaketKalan, bvGelismeAc });
}
