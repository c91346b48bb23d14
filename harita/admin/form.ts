// What the staff types, and what goes out for it. Each form has rules of its own: what an empty field, a negative number or
// a fraction means differs, because the server reads them so.
import { BV } from "../core/bv";
import type { Istek } from "../core/sozlesme";
import { tr } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { alan } from "../shell/parca";

export type Girilen = Readonly<Record<string, string>>;

/** What stands in a form. A number field that holds no number would count as empty: then there is nothing to send. */
export function girilen(form: HTMLElement): Girilen | null {
  const bozuk = [...form.querySelectorAll("input")].find((e) => e.validity.badInput);
  if (!bozuk) return Object.fromEntries([...new FormData(form as HTMLFormElement)].map(([k, v]) => [k, String(v)]));
  bilgi("Sayıyı yalnız rakamla yaz");
  bozuk.focus();
  return null;
}
/** What may have a fraction: an hour and a half, 2,5 of 100 creatures. */
const KESIRLI = ["saat", "oran"];
export const sayiAlani = (
  etiket: string,
  ad: string,
  { deger, enAz = 0, enCok, is }: { deger?: string | undefined; enAz?: number; enCok?: number; is?: string } = {},
): Isaret =>
  alan(etiket, {
    ad,
    deger,
    ek: h`type="number" inputmode="${KESIRLI.includes(ad) ? "decimal" : "numeric"}" min="${enAz}" ${enCok && h`max="${enCok}"`} ${is && h`data-is="${is}"`}`,
  });

const sayi = (yazi = ""): number => Number(yazi) || 0;
const pozitif = (yazi = ""): number => Math.max(0, sayi(yazi));

export const KAYNAKLAR = [
  ["elmas", "Elmas"],
  ["dem", "Demir"],
  ["ate", "Lav"],
  ["gum", "Gümüş"],
] as const;
type Kaynaklar = Partial<Record<(typeof KAYNAKLAR)[number][0], number>>;
export const kaynakAlanlari = (): Isaret => h`<div class="ikili">${KAYNAKLAR.map(([k, ad]) => sayiAlani(ad, k))}</div>`;
/** "500 Elmas · 1.000 Demir"; "" for nothing. */
export const kaynakYazisi = (g: Kaynaklar, ek = ""): string =>
  KAYNAKLAR.flatMap(([k, ad]) => (g[k] ? `${ek}${tr(g[k])} ${ad}` : [])).join(" · ");

/** A number as the game writes it, "50.000" or "0,3", or with a decimal point; null for anything else. */
export function ondalik(yazi: string): number | null {
  const metin = yazi.trim().replace(/^-?[1-9]\d{0,2}(\.\d{3})+(?=,|$)/, (binler) => binler.replaceAll(".", ""));
  return /^-?\d+([.,]\d+)?$/.test(metin) ? Number(metin.replace(",", ".")) : null;
}

/** Every resource goes along, empty ones as 0, none below it. */
export const duyuruGovdesi = (f: Girilen): Istek<"POST /yonetim/duyuru"> => ({
  baslik: (f.baslik ?? "").trim(),
  govde: (f.govde ?? "").trim(),
  elmas: pozitif(f.elmas),
  dem: pozitif(f.dem),
  ate: pozitif(f.ate),
  gum: pozitif(f.gum),
});

type CanavarGovdesi = Istek<"POST /yonetim/etkinlik">;
/** The point is typed as players read it. */
export function canavarGovdesi(f: Girilen): CanavarGovdesi {
  const [x, y] = BV.koorIc(f.x, f.y);
  return {
    gorsel: (f.gorsel || "hidra-mavi") as CanavarGovdesi["gorsel"],
    ad: (f.ad ?? "").trim(),
    x,
    y,
    hak: sayi(f.hak),
    saat: sayi(f.saat),
    can: sayi(f.can),
    dem: pozitif(f.dem),
    ate: pozitif(f.ate),
    gum: pozitif(f.gum),
    elmas: pozitif(f.elmas),
    kep: pozitif(f.kep),
  };
}
export const yaratikGovdesi = (f: Girilen): Istek<"POST /yonetim/yaratik-etk"> => ({
  sv: sayi(f.sv),
  oran: sayi(f.oran),
  sinir: sayi(f.sinir),
  saat: sayi(f.saat),
  kisiHak: pozitif(f.kisiHak),
  mesaj: (f.mesaj ?? "").trim(),
  kep: pozitif(f.kep),
  dtAdet: pozitif(f.dtAdet),
  dtSv: sayi(f.dtSv) || 1,
  elmas: pozitif(f.elmas),
  dem: pozitif(f.dem),
  ate: pozitif(f.ate),
  gum: pozitif(f.gum),
});

export type HediyeGovdesi = Istek<"POST /yonetim/toplu-hediye">;
/** Empty fields are left out; the levels go along with every group. */
export function hediyeGovdesi(f: Girilen): HediyeGovdesi {
  const govde: HediyeGovdesi = {
    grup: (f.grup || "herkes") as HediyeGovdesi["grup"],
    svMin: sayi(f.svMin) || 1,
    svMax: sayi(f.svMax) || 99,
  };
  for (const [k] of KAYNAKLAR) if (f[k]) govde[k] = sayi(f[k]);
  if (f.urun) govde.urun = f.urun;
  if (f.urun && f.adet) govde.adet = sayi(f.adet);
  if (f.tas) govde.tas = f.tas;
  if (f.not) govde.not = f.not;
  return govde;
}
/** Whole amounts above 0, and nothing else. */
export function haberHediyesi(f: Girilen): Kaynaklar {
  const g: Kaynaklar = {};
  for (const [k] of KAYNAKLAR) if (sayi(f[k]) > 0) g[k] = Math.round(sayi(f[k]));
  return g;
}
