// Items that are used on the map: the bag sends the player there, and there he reads what to do.
import { BV } from "../../core/bv";
import { depo } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";

const ANAHTAR = "brenvald_ipucu";
/** A map that opens later than this was opened for something else. */
const TAZE_MS = 60_000;

/** Named as the map's buttons are; for the others the rules say it. */
const IPUCU: Record<string, string> = {
  isin: 'Haritada boş bir araziye basılı tut, sonra "Işınla"ya bas',
  adaisin: 'Haritada kıyıya yakın denize basılı tut, sonra "Adayı ışınla"ya bas',
  ttas: 'Haritada bir düşman kalesine dokun, "Saldır"ı seç: birliklerin altında "Brenvald Taşı ile saldır" düğmesi var',
};
export function haritaIpucu(k: string): void {
  bilgi(IPUCU[k] ?? BV.kullan(BV.yukle(), k));
}
export function haritayaYolla(k: string): void {
  depo.yaz(ANAHTAR, JSON.stringify({ k, t: Date.now() }));
  location.href = "turkiye.html";
}

function bekleyen(): void {
  if (!window.bvKoordinatGit) return; // not the map
  const istek = depo.json<{ k: string; t: number }>(ANAHTAR);
  depo.sil(ANAHTAR);
  if (istek && Date.now() - istek.t < TAZE_MS) haritaIpucu(istek.k);
}
export function haritaIpucuKur(): void {
  bekleyen();
  addEventListener("bv-harita-geldi", bekleyen); // the app has kept it loaded
}
