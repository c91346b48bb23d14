// Values that the server does not let a device hold.
import { BV } from "./bv";
import type { Duzelt } from "./sozlesme";
import type { Durum } from "./tipler";
import { nesneMi, sayi } from "./yardimci";

const sonlu = (x: unknown): x is number => typeof x === "number" && Number.isFinite(x);

/** Lowers a value to its cap, where there is one. */
function indir(kayit: object, alan: string, tavan: unknown): void {
  const k = kayit as Record<string, unknown>;
  if (sonlu(tavan) && sayi(k[alan]) > tavan) k[alan] = tavan;
}

export function duzeltUygula(d: Durum, z: Duzelt): void {
  if (z.sifir) {
    d.kale = z.sifir.kale;
    d.bina = { ...d.bina, ...z.sifir.bina };
    d.yoldasSv = z.sifir.yoldasSv;
    d._kilitGordu = z.sifir.t;
    if (Array.isArray(d.insaat)) d.insaat = [];
    delete d.dstQ;
  }
  if (sonlu(z.elmas)) d.elmas = z.elmas; // set, not only lowered
  indir(d, "kale", z.kale);
  for (const [k, tavan] of Object.entries(z.suru ?? {})) indir(d.suru, k, tavan);
  // Older stones: the server's word is whole, so what it leaves out is gone.
  if (z.tas === undefined) delete d.tas;
  else d.tas = z.tas;
  if (z.tasSure === undefined) delete d.tasSure;
  else d.tasSure = z.tasSure;
  Object.assign(d.canta, z.taslar);
  const ek = z.ek;
  if (!nesneMi(ek)) return;
  for (const alan of ["dem", "ate", "gum", "yoldasSv", "vip", "kalkan", "kristal"] as const) indir(d, alan, ek[alan]);
  for (const [k, tavan] of Object.entries(ek.bina ?? {})) indir(d.bina, k, tavan);
  // Research and bag: whatever is not listed must not be there.
  if (ek.ar && d.ar) for (const k of Object.keys(d.ar)) indir(d.ar, k, ek.ar[k] ?? 0);
  if (ek.canta) for (const k of Object.keys(d.canta)) if (!(k in BV.TAS)) indir(d.canta, k, ek.canta[k] ?? 0);
  if (ek.tuzak && d.tuzak) for (const [k, tavan] of Object.entries(ek.tuzak)) indir(d.tuzak, k, tavan);
}
