// The player's own islands, as the server last told them, and the one that he is on. Castle and map share this: the map
// is another page, which learns from the device's store where the player went.
import { BV } from "../../../core/bv";
import type { AdaDurumu } from "../../../core/sozlesme";
import { depo } from "../../../core/yardimci";

export type BenimAda = AdaDurumu["adalar"][number];

/** The island in use with the time of that choice, "2:1767225600000"; where it lies. */
const US = "brenvald_ada_us";
const YER = "brenvald_ada_o";

let son: AdaDurumu | null = null;
let geldi = 0;
/** What the server told last, and when; null before its first word. */
export const adaDurumu = (): AdaDurumu | null => son;
export const adaDurumAni = (): number => geldi;
export const benimAda = (no: number): BenimAda | undefined => son?.adalar.find((a) => a.no === no);
export const benimAdalar = (): BenimAda[] => [...(son?.adalar ?? [])].sort((a, b) => a.no - b.no);

/** Called whenever the islands may look different. */
const dinleyenler: (() => void)[] = [];
export const adaDegisince = (is: () => void): void => void dinleyenler.push(is);

/** Takes over what a reply tells. */
export function adaDurumKoy(yeni: AdaDurumu): void {
  son = yeni;
  geldi = Date.now();
  for (const is of dinleyenler) is();
}

export async function adaDurumAl(): Promise<AdaDurumu> {
  const soruldu = Date.now();
  const yeni = await BV.adaDurum();
  // An answer that was asked for before the last change of the islands tells how they were.
  if (!son || soruldu >= geldi) adaDurumKoy(yeni);
  return son!;
}

export const adaUsOku = (): number => Number.parseInt(depo.oku(US) ?? "0", 10) || 0;
/** Remembers where the player is, for the map's next visit and for other open pages. */
export function adaUsYaz(no: number): void {
  if (no !== adaUsOku()) depo.yaz(US, `${no}:${Date.now()}`);
  if (!no) {
    depo.sil(YER);
    return;
  }
  const ada = benimAda(no);
  if (ada && Number.isFinite(ada.x)) depo.yaz(YER, JSON.stringify({ no, x: ada.x, y: ada.y }));
}

let istenen = 0;
let gecis: Promise<void> | undefined;
/** Is the player on an island, or about to be? */
export const adadaMi = (): boolean => !!son?.us || !!gecis;
/**
 * Moves the player to an island, or to his castle (0): armies set out from there. One switch at a time: of several wishes the
 * last one holds, however late the answer to an earlier one comes.
 */
export function adayaGec(no: number): Promise<void> {
  istenen = no;
  gecis ??= gec().finally(() => {
    gecis = undefined;
  });
  return gecis;
}
async function gec(): Promise<void> {
  let no: number;
  do {
    no = istenen;
    const yanit = await BV.adaGec(no);
    adaDurumKoy(yanit.adalar ? yanit : { adalar: son?.adalar ?? [], us: no });
  } while (no !== istenen);
  adaUsYaz(no);
}

/** Is one of its farms full, so long after the server told of it? */
export const adaDolu = ({ cft }: Pick<BenimAda, "cft">, gecenMs: number): boolean =>
  cft.some(
    ({ saatlik, birikmis }) => saatlik > 0 && birikmis + (saatlik * gecenMs) / 3_600_000 >= saatlik * BV.CFT_DEPO_SAAT,
  );
