// Coordinates as players write them.
import { BV } from "./bv";
import { depo, sayi } from "./yardimci";

/**
 * The two numbers of a coordinate in a text: 7965-4668, also "Kale 7965, 4668". West of the map's corner the first one is
 * negative, down to -4671; its minus follows no letter and no digit, any other is a list's stroke or the line between the two.
 */
export function koorBul(metin: string): [number, number] | null {
  // A pair that is joined as the game writes it wins over other numbers in the text.
  const m = /(\d{1,5})-(\d{1,5})(?!\d)/.exec(metin) ?? /(\d{1,5})\D+(\d{1,5})(?!\d)/.exec(metin);
  if (!m || /\d/.test(metin[m.index - 1] ?? "")) return null;
  const eksi = Number(m[1]) < 5000 && /(?<![\p{L}\d])-$/u.test(metin.slice(0, m.index));
  return [Number(m[1]) * (eksi ? -1 : 1), Number(m[2])];
}

/** Many keypads have no minus: who lives west of the map's corner types coordinates with the letters' keyboard. */
export function koorKlavyesi(tuslar: "numeric" | "decimal"): string {
  const x = sayi(depo.json<{ x: number }>("brenvald_konum")?.x);
  return x + BV.KOOR_OFS[0] < 0 ? "text" : tuslar;
}
