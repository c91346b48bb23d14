// Watches for newer versions: the phone's store answers through the app, a build from the game's own site asks the server.
import { BV } from "./bv";
import { kanca } from "./kanca";
import { kopru, kopruVar } from "./kopru";
import { depo } from "./yardimci";

declare global {
  interface Window {
    bvGuncelleme?: (kod: number) => void;
    /** Set by the settings window while it waits for the store's answer. */
    bvGuncelSonuc?: ((kod: number) => void) | null;
  }
}

const DK = 60_000;
const MAGAZA = "brenvald_gunc_kod";
const SITE = "brenvald_site_yeni";

function magazaGoster(): void {
  const [surum, kod] = (depo.oku(MAGAZA) ?? "").split("|");
  if (surum === BV.SURUM && Number(kod) > 0) kanca("bvGuncelSerit", Number(kod));
}
/** The store's answer: above 0 an update, 0 none. */
export function bvGuncelleme(kod: number): void {
  const bekleyen = window.bvGuncelSonuc;
  if (bekleyen) {
    window.bvGuncelSonuc = null;
    bekleyen(kod);
    return;
  }
  if (kod > 0) depo.yaz(MAGAZA, `${BV.SURUM}|${kod}`);
  else if (kod === 0) depo.sil(MAGAZA);
  magazaGoster();
}

let sonMagaza = Number.NEGATIVE_INFINITY;
export function guncelTara(): void {
  if (document.hidden) return;
  magazaGoster();
  if (Date.now() - sonMagaza < 10 * DK) return;
  sonMagaza = Date.now();
  BV.guncelBak();
}

/** Whether the app was installed from the game's own site. */
function siteMi(): boolean {
  if (kopruVar("siteMi")) return kopru("siteMi") === true;
  const yukleyen = kopru("yukleyen");
  return yukleyen !== undefined && yukleyen !== "com.android.vending";
}
export function siteGoster(): void {
  const yeni = depo.oku(SITE);
  if (!yeni || !siteMi()) return;
  if (BV.surumBuyuk(yeni, BV.SURUM)) {
    BV._siteGuncel = yeni;
    kanca("bvGuncelSerit", 1);
  } else depo.sil(SITE);
}

let sonSite = Number.NEGATIVE_INFINITY;
export async function siteDenetle(): Promise<void> {
  if (!siteMi()) return;
  siteGoster();
  if (document.hidden || Date.now() - sonSite < DK) return;
  sonSite = Date.now();
  try {
    const { surum } = await (await fetch(`${BV.API}/surum`, { cache: "no-store" })).json();
    if (!surum) return;
    depo.yaz(SITE, String(surum));
    siteGoster();
  } catch {
    sonSite = Date.now() - DK + 20_000; // the next look may come in 20 seconds
  }
}
