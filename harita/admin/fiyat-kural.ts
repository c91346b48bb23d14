// The price page's rules: in which group an item stands, and how a price is typed and stepped.
import { BV } from "../core/bv";
import { cevir, tarihDili } from "../core/dil";
import type { Yanit } from "../core/sozlesme";
import { arasi } from "../core/yardimci";

export interface FiyatSatiri {
  k: string;
  ad: string;
  yazi: string;
  res?: string | undefined;
  simge: string;
  fiyat: number;
  varsayilan: number;
  degisti: boolean;
}
/** The server's row laid over the catalogue's. */
export const fiyatSatirlari = (liste: Yanit<"GET /yonetim/fiyatlar">["liste"] = []): FiyatSatiri[] =>
  liste.map((s) => {
    const u = BV.URUN.find(({ k }) => k === s.k);
    return { ad: u?.ad ?? s.k, yazi: u?.yazi ?? "", res: u?.res, simge: u?.simge ?? "", ...s };
  });

const kumesi = (adlar: string) => new Set(adlar.split(" "));
const SAVAS = kumesi("ikalkan isin geri hizlicek gozengel ttas ilac telafi");
const DOST = kumesi("dttakim psayfa pstakim kep kep1000");
const TESTLER = {
  kaynak: (k) => /^k?(dem|ate|gum)\d*$/.test(k) || k === "avt",
  hiz: (k) => /^[iey]?hiz\d*$/.test(k) || k === "ohiz",
  savas: (k) => /^kalkan\d*$/.test(k) || SAVAS.has(k),
  dost: (k) => /^(dt\d|kristal\d*)$/.test(k) || DOST.has(k),
  ekipman: (k) => k.startsWith("ky_") || k === "kytakim" || k === "kmtakim" || Object.hasOwn(BV.TAS, k),
} satisfies Record<string, (k: string) => boolean>;
type Grup = keyof typeof TESTLER | "diger";
export type Kategori = "hepsi" | Grup | "dg";

export const KATEGORILER: readonly (readonly [k: Kategori, ad: string])[] = [
  ["hepsi", "Hepsi"],
  ["kaynak", "Kaynak"],
  ["hiz", "Hızlandırma"],
  ["savas", "Savaş"],
  ["dost", "Dost"],
  ["ekipman", "Ekipman"],
  ["diger", "Diğer"],
  ["dg", "Değiştirilen"],
];
export const grubu = (k: string): Grup =>
  (Object.keys(TESTLER) as (keyof typeof TESTLER)[]).find((g) => TESTLER[g](k)) ?? "diger";

/** The rows of a filter and a search in their groups, the cheapest first. Names are found as they are read, too. */
export function gruplari(
  satirlar: readonly FiyatSatiri[],
  kategori: Kategori,
  aranan: string,
): { ad: string; satirlar: FiyatSatiri[] }[] {
  const gecer = (metin: string, dil: string) =>
    metin.toLocaleLowerCase(dil).includes(aranan.trim().toLocaleLowerCase(dil));
  const kalan = satirlar.filter(
    (s) =>
      (kategori === "hepsi" || (kategori === "dg" ? s.degisti : grubu(s.k) === kategori)) &&
      (gecer(`${s.ad} ${s.k} ${s.yazi}`, "tr") || gecer(`${cevir(s.ad)} ${cevir(s.yazi)}`, tarihDili())),
  );
  return KATEGORILER.map(([k, ad]) => ({
    ad,
    satirlar: kalan.filter((s) => grubu(s.k) === k).sort((a, b) => a.fiyat - b.fiyat || a.ad.localeCompare(b.ad, "tr")),
  })).filter((g) => g.satirlar.length);
}

/** "1.500" is a thousand and a half; 0 for what is no number. */
export const fiyatOku = (yazi: string): number => Math.trunc(Number(yazi.replace(/[.\s]/g, ""))) || 0;
/** One step up or down, wider the higher the price is. */
export function adimla(fiyat: number, yon: 1 | -1, ust: number): number {
  const adim = fiyat < 100 ? 1 : fiyat < 1000 ? 10 : fiyat < 10_000 ? 100 : fiyat < 100_000 ? 1000 : 10_000;
  return arasi(fiyat + yon * adim, 1, ust);
}
export const carp = (fiyat: number, kat: number, ust: number): number => arasi(Math.round(fiyat * kat), 1, ust);
