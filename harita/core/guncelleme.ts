import { version } from "../../package.json";
import { sunucuIstek } from "./baglanti";
import { BV } from "./bv";
import { siteDenetle } from "./guncelleme-takip";
import { kanca } from "./kanca";
import { kopru, kopruVar } from "./kopru";
import { MAGAZA_SAYFASI } from "./kurulum";

export const SURUM: string = version;

/** The newer version that a build from the game's own site can be updated to. */
export const _siteGuncel = undefined as string | undefined;

/** Asks the phone's store for an update; false when nobody can ask. The answer comes through `bvGuncelleme`. */
export function guncelBak(): boolean {
  if (!kopruVar("guncellemeBak")) return false;
  kopru("guncellemeBak");
  return true;
}

/** Whether there is a store that can be opened. */
export function magazaVar(): boolean {
  return kopruVar("guncelle") || MAGAZA_SAYFASI !== "";
}
export function guncelle(): void {
  if (kopruVar("guncelle")) kopru("guncelle");
  else if (MAGAZA_SAYFASI) location.href = MAGAZA_SAYFASI;
  else kanca("bvBilgi", "Güncelleme yalnız Google Play uygulamasında");
}

/** Whether version a is greater than b, part by part. */
export function surumBuyuk(a: string, b: string): boolean {
  const [x, y] = [a, b].map((s) => String(s).split(".").map(Number)) as [number[], number[]];
  for (let i = 0; i < Math.max(x.length, y.length); i++) {
    const fark = (x[i] || 0) - (y[i] || 0);
    if (fark) return fark > 0;
  }
  return false;
}

/** Looks for a newer version on the game's own site. */
export function siteBak(): Promise<void> {
  return siteDenetle();
}

/** Fetches the live settings, prices among them. */
export async function ayarYenile(): Promise<void> {
  try {
    BV.ayarUygula((await sunucuIstek("GET /ayar")).ayar ?? {});
  } catch {}
}
