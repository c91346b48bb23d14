import type { Durum, Posta, Rapor } from "../tipler";

const EN_COK = 60;
const EN_COK_GOZCU = 15;

/** Puts a mail into the mailbox, newest first, and drops what no longer fits. */
export function postaEkle(
  d: Durum,
  baslik: string,
  govde: string,
  tur: string,
  veri?: Rapor | null,
  koor?: [number, number] | null,
  z?: number,
): void {
  const simdi = Date.now();
  // A clock that runs ahead of the phone's must not keep a mail on top for ever.
  const zaman = typeof z === "number" && z > 0 && z < simdi + 60_000 ? Math.floor(z) : simdi;
  const yeni: Posta = { z: zaman, baslik, govde, tur, yeni: 1 };
  if (veri) yeni.veri = veri;
  if (Array.isArray(koor)) yeni.koor = koor;
  const hepsi = [yeni, ...(Array.isArray(d.posta) ? d.posta : [])];
  if (zaman < simdi) hepsi.sort((a, b) => (b.z || 0) - (a.z || 0));
  let gozcu = 0;
  d.posta = hepsi
    .filter((p) => (p.tur !== "gozcu" && p.veri?.tip !== "gozcu") || ++gozcu <= EN_COK_GOZCU)
    .slice(0, EN_COK);
}
