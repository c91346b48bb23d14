// Settings that a screen reads when it is loaded, and then no more.
import { depo } from "../core/yardimci";

/** Gives a question: were such settings changed on another screen since? */
export function ayarBekcisi(...ekran: string[]): () => boolean {
  // Where no language was chosen, a login stores the one on the screen.
  const oku = () =>
    String([depo.oku("brenvald_dil") ?? window.BV_DIL?.kod, ...["brenvald_hafif", ...ekran].map((k) => depo.oku(k))]);
  const yuklenen = oku();
  return () => oku() !== yuklenen;
}
