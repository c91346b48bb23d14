// Items that are used on another screen: the bag sends the player there, and there he reads what to do.
import { BV } from "../../core/bv";
import { depo } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { ekranAc } from "../../shell/haritaya-git";

const ANAHTAR = "brenvald_ipucu";
/** A screen that opens later than this was opened for something else. */
const TAZE_MS = 60_000;
/** All speed-ups are used in the castle, everything else on the map. */
const HIZ = "hiz";

/** Named as the screens' buttons are; for the others the rules say it. */
const IPUCU: Record<string, string> = {
  [HIZ]: "⏳ Hızlandırma, kale ekranında süren inşaatın ya da eğitimin üzerindeki Hızlandır düğmesiyle kullanılır",
  isin: 'Haritada boş bir araziye basılı tut, sonra "Işınla"ya bas',
  adaisin: 'Haritada kıyıya yakın denize basılı tut, sonra "Adayı ışınla"ya bas',
  ttas: 'Haritada bir düşman kalesine dokun, "Saldır"ı seç: birliklerin altında "Brenvald Taşı ile saldır" düğmesi var',
};
const soyle = (k: string): void => bilgi(IPUCU[k] ?? BV.kullan(BV.yukle(), k));
const yerinde = (k: string): boolean => (k === HIZ) !== !!window.bvKoordinatGit;

export function yerindeKullan(k: string): void {
  if (k === HIZ || yerinde(k)) soyle(k);
  if (yerinde(k)) return;
  depo.yaz(ANAHTAR, JSON.stringify({ k, t: Date.now() }));
  void ekranAc(k === HIZ ? "kale.html" : "turkiye.html");
}

function bekleyen(): void {
  const istek = depo.json<{ k: string; t: number }>(ANAHTAR);
  if (!istek || !yerinde(istek.k)) return;
  depo.sil(ANAHTAR);
  if (Date.now() - istek.t < TAZE_MS) soyle(istek.k);
}
export function haritaIpucuKur(): void {
  bekleyen();
  document.addEventListener("bv-sayfa-geldi", bekleyen); // the app has kept it loaded
}
