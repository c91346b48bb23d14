// Frames and icons cut from their sheets, and whose picture to show. Whatever is not there yet leaves its readers with
// their emoji and plain shapes.
import { BV } from "../core/bv";
import type { Yoldas } from "../core/tipler";
import { depo, oturumDepo } from "../core/yardimci";
import { barParcalari, belirgin, siraliSatirlar } from "./figur-sec";
import { gorunumTam } from "./gorunum";
import { type Figur, resimAdresi } from "./kes";
import { pencereleriCiz } from "./pencere";

/** Pieces by name, each as the address of a picture. */
type Parcalar = Record<string, string>;
type Kesici = () => Promise<Parcalar | null>;

const OTURUM_SINIRI = 900_000;

let hazir: Promise<Record<string, string[] | undefined>> | undefined;
/** The pieces as they are shipped: one file for the whole frame, with nothing left to cut. */
async function hazirParcalar(yol: string, adlar: readonly string[]): Promise<Parcalar | null> {
  if (window.BV_KESIK_KAPALI) return null;
  hazir ??= fetch("gorsel/kesik/parcalar.json")
    .then((y) => (y.ok ? y.json() : {}))
    .catch(() => ({}));
  const adresler = (await hazir)[yol];
  return adresler ? Object.fromEntries(adresler.slice(0, adlar.length).map((a, i) => [adlar[i]!, a])) : null;
}

/** The pieces as an earlier start left them, cut anew when the sheet has changed. */
async function kesikOnbellek(yol: string, ad: string, kesici: Kesici): Promise<Parcalar | null> {
  const dosya = await window.brenvaldIz!(yol).catch(() => null);
  const anahtar = dosya && `veri1|${ad}|${dosya.iz}`;
  const sakli = anahtar && (await window.brenvaldDepo!.oku<Parcalar>(anahtar));
  if (sakli) return sakli;
  const yeni = await kesici();
  if (yeni && anahtar) void window.brenvaldDepo!.yaz(anahtar, yeni);
  return yeni;
}
/**
 * Hands over the pieces twice: at once those of this session, so that the next screen has its frames from the first
 * picture on, and then the ones that hold.
 */
function oturumOnbellek(
  yol: string,
  ad: string,
  adlar: readonly string[],
  kesici: Kesici,
  uygula: (p: Parcalar) => void,
): void {
  const anahtar = `brenvald_onb_${ad}`;
  depo.sil(anahtar); // where older versions kept it
  const eski = oturumDepo.json<Parcalar>(anahtar);
  if (eski) uygula(eski);
  hazirParcalar(yol, adlar)
    .then((parcalar) => parcalar ?? kesikOnbellek(yol, ad, kesici))
    .then((yeni) => {
      const metin = JSON.stringify(yeni);
      if (!yeni || metin === JSON.stringify(eski)) return;
      if (metin.length < OTURUM_SINIRI) oturumDepo.yaz(anahtar, metin);
      uygula(yeni);
    })
    .catch(() => {});
}

async function adlandir(figurler: HTMLCanvasElement[], adlar: readonly string[], boy?: number): Promise<Parcalar> {
  const adresler = await Promise.all(figurler.slice(0, adlar.length).map((f) => resimAdresi(f, boy)));
  return Object.fromEntries(adresler.map((a, i) => [adlar[i]!, a]));
}
const figurler = (yol: string, n: number): Promise<Figur[]> => window.brenvaldFigurler!(yol, n);
const kok = () => document.documentElement;
const ozellikYaz = (p: Parcalar) => {
  for (const [ad, adres] of Object.entries(p)) kok().style.setProperty(`--bv-${ad}`, `url("${adres}")`);
};
function simgeGeldi(): void {
  document.dispatchEvent(new Event("bv-simge"));
  pencereleriCiz(".p-avatar,.avatarlar"); // faces that were not there yet
}

// The frames

const CERCEVE = ["altin", "lacivert", "cerceve", "sayac", "rozet"] as const;
function cerceveKur(): void {
  const kesici = async () => {
    const f = await figurler("gorsel/arayuz.webp", CERCEVE.length);
    return f.length < CERCEVE.length ? null : adlandir(f, CERCEVE);
  };
  oturumOnbellek("gorsel/arayuz.webp", "arayuz", CERCEVE, kesici, (p) => {
    ozellikYaz({ ...p, yesil: new URL("gorsel/kesik/yesil.webp", document.baseURI).href });
    kok().classList.add("bv-hazir");
  });
}
function barKur(): void {
  const kesici = async () => {
    const p = barParcalari(await figurler("gorsel/ust.webp", 12));
    return p && adlandir(Object.values(p), Object.keys(p));
  };
  oturumOnbellek("gorsel/ust.webp", "ust", [], kesici, (p) => {
    ozellikYaz(p);
    kok().classList.add("bv-ust");
  });
}

// The icons

const MENU = ["gorev", "ittifak", "canta", "posta", "kale", "harita", "guc", "hizlandir"] as const;
function menuSimgeKur(): void {
  const kesici = async () => {
    const f = siraliSatirlar(belirgin(await figurler("gorsel/menu.webp", 16)));
    return f.length < MENU.length ? null : adlandir(f, MENU, 96);
  };
  oturumOnbellek("gorsel/menu.webp", "menu", MENU, kesici, (p) => {
    Object.assign(window.BV_SIMGE!, p);
    simgeGeldi();
  });
}
/** Cuts an icon sheet into a table; a sheet with fewer icons fills fewer names. */
function simgeKes(yol: string, adlar: readonly string[], tablo: Parcalar, boy: number): void {
  const kesici = async () => adlandir(siraliSatirlar(belirgin(await figurler(yol, 20)), 200), adlar, boy);
  oturumOnbellek(yol, `iki${boy}`, adlar, kesici, (p) => {
    Object.assign(tablo, p);
    window.bvUstGuncelle?.();
    simgeGeldi();
  });
}

async function demirSimgesi(): Promise<string> {
  const img = new Image();
  img.src = "gorsel/maden-demirkan.webp";
  await img.decode();
  const tuval = document.createElement("canvas");
  tuval.width = tuval.height = 96;
  const kat = Math.min(96 / img.naturalWidth, 96 / img.naturalHeight);
  const [w, b] = [img.naturalWidth * kat, img.naturalHeight * kat];
  const c = tuval.getContext("2d")!;
  c.imageSmoothingQuality = "high";
  c.drawImage(img, (96 - w) / 2, (96 - b) / 2, w, b);
  return resimAdresi(tuval);
}
/** The icons of iron and lava, for everybody who shows an amount. */
export function kaynakSimgeleri(): void {
  if (window.BV_KAYNAK) return;
  const kesici = async () => {
    const f = await Promise.all((await figurler("gorsel/simge.webp", 2)).map((s) => resimAdresi(s, 48)));
    const demir = await demirSimgesi().catch(() => f[0]);
    return demir && f[1] ? { demir, lav: f[1] } : null;
  };
  oturumOnbellek("gorsel/simge.webp", "kaynak", ["demir", "lav"], kesici, ({ demir, lav }) => {
    window.BV_KAYNAK = [demir!, lav!];
    window.bvUstGuncelle?.();
  });
}

// Players' pictures

/** The address of a player's picture; "" where there is nothing to show (yet). */
function bvResimSrc(kod: string | null | undefined): string {
  if (!kod) return "";
  if (kod.startsWith("av-")) return window.BV_PORTRE?.[kod.slice(3)] ?? "";
  return BV.resimUrl(kod);
}
/** The own picture: uploaded, chosen in an older version, or the companion's. */
function bvProfilRes(yoldas: Partial<Yoldas> | null | undefined): string | undefined {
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
    BV_SIMGE?: Parcalar;
    BV_PORTRE?: Parcalar;
    /** Icons of iron and lava. */
    BV_KAYNAK?: [demir: string, lav: string];
    bvResimSrc?: typeof bvResimSrc;
    bvProfilRes?: typeof bvProfilRes;
  }
}

export function simgeKur(): void {
  Object.assign(window, { BV_SIMGE: {}, BV_PORTRE: {}, bvResimSrc, bvProfilRes });
  cerceveKur();
  menuSimgeKur();
  // The plain bar's plates are wanted only where the pictured bar does not come.
  void gorunumTam().then(() => {
    if (!kok().classList.contains("bv-ust2")) barKur();
  });
  simgeKes(
    "gorsel/simge2.webp",
    ["elmas", "hediye", "kupa", "migfer", "ayar", "cekic", "kalkan", "durbun"],
    window.BV_SIMGE!,
    96,
  );
  simgeKes("gorsel/portre.webp", ["aslan", "boga", "kurt", "kartal", "ayi"], window.BV_PORTRE!, 160);
}
