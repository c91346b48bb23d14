// What the islands' windows ask of the server: one thing at a time, and every window shows what came of it.

import type { IstekHatasi } from "../../../core/baglanti";
import type { AdaDurumu } from "../../../core/sozlesme";
import { bilgi } from "../../../shell/bilgi";
import { adaDurumAl, adaDurumKoy } from "./durum";

let mesgul = false;

export async function adaIslem<Y extends object>(is: () => Promise<Y>, olunca?: (yanit: Y) => unknown): Promise<void> {
  if (mesgul) return;
  mesgul = true;
  try {
    const yanit = await is();
    if ("adalar" in yanit) adaDurumKoy(yanit as unknown as AdaDurumu);
    else await adaDurumAl().catch(() => {});
    olunca?.(yanit);
  } catch (e) {
    bilgi((e as Error).message || "Bağlantı yok");
    // The answer was lost, perhaps not the deed: what a second tap would do must be seen first.
    if ((e as IstekHatasi).ag) await adaDurumAl().catch(() => {});
  } finally {
    mesgul = false;
  }
}
