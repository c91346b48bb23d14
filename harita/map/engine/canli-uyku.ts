// A map that lies behind another app holds no pictures of who lives on it. The last painting goes on showing, and nothing is
// painted before all that it shows can be drawn again: the player finds his armies as he left them.
import { uyu } from "../../core/yardimci";
import { boyaciGelsin, canliDurdur, canliSurdur } from "./canli";
import { canliResimleriBirak } from "./canli-resim";
import { filmleriBosalt } from "./film";

/** On a bad line what lives moves on with what is there. */
const EN_COK_MS = 8000;
let geriAl: (() => Promise<unknown>) | undefined;

export function canliUyut(): void {
  if (geriAl) return;
  const geri = [filmleriBosalt(), canliResimleriBirak()];
  geriAl = () => Promise.all(geri.map((al) => al()));
  canliDurdur();
}
/** Resolves when the layer lives again. */
export async function canliUyandir(): Promise<void> {
  const al = geriAl;
  if (!al) return;
  geriAl = undefined;
  boyaciGelsin();
  await Promise.race([al(), uyu(EN_COK_MS)]);
  if (!geriAl) canliSurdur(); // otherwise it was put to sleep again meanwhile
}
