// Moving the castle costs a stone, which is taken at once. The server hears of the new place with an upload and may find it
// taken by then: the castle goes back, and the stone, too.
import { BV } from "./bv";
import { kanca } from "./kanca";
import { cantaEkle, depo, sayi } from "./yardimci";

interface Konum {
  x: number | null;
  y: number | null;
}
const ANAHTAR = "brenvald_isin";

/** A stone was paid for this place. */
export const isinOdendi = (x: number, y: number): void => void depo.yaz(ANAHTAR, JSON.stringify({ x, y }));

/** The server has answered an upload from this place; true when it refused the move, and the stone is back. */
export function isinCevabi({ x, y }: Konum, olmadi: boolean): boolean {
  const odenen = depo.json<Konum>(ANAHTAR);
  if (odenen?.x !== x || odenen.y !== y) return false; // it was sent before the castle moved
  depo.sil(ANAHTAR);
  if (!olmadi) return false;
  const d = BV.yukle();
  cantaEkle(d, "isin", 1);
  d.isinSay = Math.max(0, sayi(d.isinSay) - 1);
  BV.kaydet(d);
  kanca("bvDurumDegisti");
  return true;
}
