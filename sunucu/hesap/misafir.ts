// Guests who never sent a castle: after some weeks nothing of them is left but the mark of their key on disk. A phone that
// speaks again finds its account as it was, and whatever was played on it without a connection is not lost.
import type { Dunya } from "../dunya";
import { ittifaktanAl } from "../ittifak/uyelik";
import { sohbettenCik } from "../sosyal/ayrilan";
import type { Oyuncu } from "../tipler";
import { GUN } from "../yol";

const OMUR_MS = 42 * GUN;
const DONUS_MS = 365 * GUN;

/** He has nothing, and nothing waits for him. */
const bos = (dunya: Dunya, h: Oyuncu): boolean =>
  !(dunya.kaleler.has(h.id) || dunya.olaylar.get(h.id)?.length || h.eposta || h.google || h.alinanElmas || h.yetkiler);

export function misafirleriUnut(dunya: Dunya, simdi = Date.now()): void {
  for (const h of dunya.oyuncular.values()) {
    const son = Math.max(dunya.sonIstek(h), dunya.ziyaretler.get(h.id)?.at(-1)?.[1] ?? 0);
    if (son > simdi - OMUR_MS || !bos(dunya, h)) continue;
    sohbettenCik(dunya, h);
    ittifaktanAl(dunya, h);
    dunya.sil(h);
    for (const a of h.anahtarlar) {
      dunya.anahtarlar.delete(a);
      dunya.misafirler.yaz(a, { id: h.id, olusturma: h.olusturma }, simdi + DONUS_MS);
    }
  }
}
/** Call it for a key that nobody has. */
export function misafirDonsun(dunya: Dunya, anahtar: string): void {
  const kayit = dunya.misafirler.oku(anahtar);
  if (!kayit) return;
  // Older records are the number alone. Nobody was forgotten sooner.
  const misafir = typeof kayit === "number" ? { id: kayit, olusturma: Date.now() - OMUR_MS } : kayit;
  dunya.islem(() => {
    dunya.misafirler.sil(anahtar);
    // His castle may have grown ever since.
    const h = Object.assign(dunya.oyuncuAc(misafir.id), { olusturma: misafir.olusturma });
    h.anahtarlar.push(anahtar);
    dunya.anahtarlar.set(anahtar, { hesap: h.id });
  });
}
