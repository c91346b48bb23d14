// Settings that a screen reads when it is loaded, and then no more.
import type { DepoAdi } from "../core/saklanan";
import { depo } from "../core/yardimci";

/** Gives a question: were such settings changed on another screen since? */
export function ayarBekcisi(...ekran: DepoAdi[]): () => boolean {
  // Where no language was chosen, a login stores the one on the screen.
  const oku = () =>
    String([depo.oku("brenvald_dil") ?? window.BV_DIL?.kod, ...(["brenvald_hafif", ...ekran] as const).map(depo.oku)]);
  const yuklenen = oku();
  return () => oku() !== yuklenen;
}
