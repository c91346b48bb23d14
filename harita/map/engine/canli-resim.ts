// Pictures that only what lives is drawn with. Its painter has them, and nobody else: on the page each would take its memory again.
import { boyacida, boyaciyaVer } from "./canli-boyaci";
import type { UzakResim } from "./kalem";
import { kareIste } from "./kare";
import { resimAl } from "./resim-al";
import type { Resim } from "./yuzey";

/** By address; null on their way, and where they are missing. */
let resimler = new Map<string, Resim | UzakResim | null>();
async function yukle(yol: string): Promise<void> {
  const bunlar = resimler;
  bunlar.set(yol, null);
  const resim = await resimAl(yol, undefined, boyaciyaVer);
  if (!resim || bunlar !== resimler) return; // its painter has gone meanwhile
  bunlar.set(yol, resim);
  kareIste();
}
/** It loads when it is first wanted, and again when its painter has broken. */
export function canliResim(yol: string): Resim | UzakResim | undefined {
  const resim = resimler.get(yol);
  if (resim && boyacida(resim)) return resim;
  if (resim !== null) void yukle(yol);
  return undefined;
}
/** Their painter goes. Whoever calls what is returned has them again. */
export function canliResimleriBirak(): () => Promise<unknown> {
  const yollar = [...resimler.keys()];
  resimler = new Map();
  return () => Promise.all(yollar.map(yukle));
}
