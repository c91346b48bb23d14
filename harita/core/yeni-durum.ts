// The castle of a new player, and how a stored record of any age becomes a whole one.
import { BV } from "./bv";
import type { Bina, Birim, Durum } from "./tipler";
import { adet, cantaEkle, nesneMi, sayi } from "./yardimci";

export type KayitliDurum = { [K in keyof Durum]?: unknown };

export function yeniDurum(): Durum {
  return {
    dem: 150_000,
    ate: 100_000,
    gum: 30_000,
    elmas: 1000,
    kale: 1,
    xp: 0,
    yoldasSv: 1,
    bina: { koc: 1, at: 1, gergedan: 1, ari: 1, depo: 1, karinca: 1, tamir: 1, kule: 1 },
    suru: { koc: 660, ari: 330, at: 330, gergedan: 66, karinca: 220 },
    yarali: { koc: 0, ari: 0, at: 0, gergedan: 0, karinca: 0 },
    hazir: [null, null, null],
    canta: { isin: 2, hiz60: 16, kalkan2: 1 },
    kuyruk: {},
    rapor: null,
  };
}

/** A number of at least `enAz`; whatever else an old or damaged record holds there counts as that least. */
const sayim = (x: unknown, enAz = 0): number => Math.max(enAz, sayi(Number(x)));

function sayimlar<K extends string>(taban: Partial<Record<K, number>>, kayitli: unknown) {
  const sonuc = { ...taban };
  if (nesneMi(kayitli)) for (const [k, n] of Object.entries(kayitli)) sonuc[k as K] = sayim(n);
  return sonuc;
}

/**
 * Lays a stored record over the defaults. Levels and troops are completed key by key; everything else is taken as it was
 * stored, so that an emptied bag stays empty.
 */
export function durumTamamla(k: KayitliDurum): Durum {
  const yeni = yeniDurum();
  const d = { ...yeni, ...k } as Durum;
  for (const alan of ["dem", "ate", "gum", "elmas", "xp"] as const) d[alan] = sayim(d[alan]);
  for (const alan of ["kale", "yoldasSv"] as const) d[alan] = sayim(d[alan], 1);
  d.bina = sayimlar<Bina>(yeni.bina, k.bina);
  d.suru = sayimlar<Birim>(yeni.suru, k.suru) as Durum["suru"];
  d.yarali = sayimlar<Birim>(yeni.yarali, k.yarali) as Durum["yarali"];
  for (const alan of ["tuzak", "tuzakHasar"] as const) if (d[alan] !== undefined) d[alan] = sayimlar({}, d[alan]);
  if (d.telafiP !== undefined) d.telafiP = Array.isArray(d.telafiP) ? d.telafiP.filter(nesneMi) : [];
  if (!nesneMi(d.kuyruk)) d.kuyruk = {};
  if (!nesneMi(d.canta)) d.canta = {};
  if (!Array.isArray(d.hazir)) d.hazir = yeni.hazir;
  for (const [k, n] of Object.entries(d.taninmayan ?? {}))
    if (BV.esyaMi(k)) {
      cantaEkle(d, k, adet(n));
      delete d.taninmayan![k];
    }
  return d;
}

/** Sends the patients of a hospital stay that is over home; true when there was one. */
export function hastaneBosalt(d: KayitliDurum, simdi: number = Date.now()): boolean {
  const is = d.iyilesme;
  if (!nesneMi(is) || !nesneMi(is.birlik) || !(sayi(is.bitis) <= simdi)) return false;
  const yarali = sayimlar<string>({}, d.yarali);
  const suru = sayimlar<string>({}, d.suru);
  for (const [k, planlanan] of Object.entries(is.birlik)) {
    const n = Math.min(adet(planlanan), yarali[k] ?? 0);
    yarali[k] = (yarali[k] ?? 0) - n;
    suru[k] = (suru[k] ?? 0) + n;
  }
  Object.assign(d, { yarali, suru, iyilesme: null });
  return true;
}
