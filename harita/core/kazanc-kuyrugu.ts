// Reward claims that the server has not answered yet, oldest first. They survive the change of screen.
import { depo, jeton, nesneMi } from "./yardimci";

const ANAHTAR = "brenvald_kazanc_bekleyen";
/** Claims of accounts that this device has left: account number to its queue. They wait for their player. */
export const BASKALARI = "brenvald_kazanc_baska";
const EN_COK = 30;

export interface Talep {
  tur: string;
  /** The request key: the server pays it once. */
  ik: string;
  /** The gathering that it is about, or the key of the request that began it. */
  id?: number;
  basla?: string;
  /** When it happened, where that matters. */
  z?: number;
}

export function bekleyenler(): Talep[] {
  const liste = depo.json<unknown[]>(ANAHTAR);
  return Array.isArray(liste) ? (liste.filter(nesneMi) as unknown as Talep[]) : [];
}
function yaz(liste: Talep[]): void {
  if (liste.length) depo.yaz(ANAHTAR, JSON.stringify(liste.slice(-EN_COK)));
  else depo.sil(ANAHTAR);
}

export function talepSakla(talep: Talep): void {
  const liste = bekleyenler();
  if (!liste.some((t) => t.ik === talep.ik)) yaz([...liste, talep]);
}
export function talepBitti(ik: string): void {
  const liste = bekleyenler();
  if (liste.some((t) => t.ik === ik)) yaz(liste.filter((t) => t.ik !== ik));
}
/** Claims of older versions have no key yet. */
export function anahtarlariTamamla(): void {
  const liste = bekleyenler();
  if (liste.some((t) => !t.ik)) yaz(liste.map((t) => ({ ...t, ik: t.ik || jeton() })));
}

/** Another account takes the device: what the present one has earned is kept for it, and its own queue comes back. */
export function kuyrukDegistir(eski: unknown, yeni: unknown): void {
  const hepsi = depo.json<Record<string, Talep[]>>(BASKALARI) ?? {};
  const bekleyen = bekleyenler();
  if (eski && bekleyen.length) hepsi[String(eski)] = bekleyen;
  const { [String(yeni)]: geri, ...kalan } = hepsi;
  if (Object.keys(kalan).length) depo.yaz(BASKALARI, JSON.stringify(kalan));
  else depo.sil(BASKALARI);
  yaz(Array.isArray(geri) ? geri : []);
}
