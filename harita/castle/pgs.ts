// Tells the phone's game service what the player has achieved.
import { BV } from "../core/bv";
import { yayimla } from "../core/kanca";
import { BV_PGS } from "../core/kurulum";

function bvPgs(id: string): void {
  try {
    if (id) window.BrenvaldApp?.pgsBasarim?.(id);
  } catch {}
}

let sonGuc = -1;
function pgsDenetle(): void {
  const kopru = window.BrenvaldApp;
  if (!kopru?.pgsBasarim) return;
  try {
    const d = BV.yukleOku();
    const sv = Math.floor(d.kale || 1);
    for (const esik of [10, 25, 45] as const) if (sv >= esik) bvPgs(BV_PGS[`kale${esik}`]);
    if (window.bvIttifakOku?.()) bvPgs(BV_PGS.ittifak);
    const guc = Math.round(BV.guc(d));
    if (guc > 0 && guc !== sonGuc && kopru.pgsSkor && BV_PGS.gucTablo) {
      sonGuc = guc;
      kopru.pgsSkor(BV_PGS.gucTablo, guc);
    }
  } catch {}
}

declare global {
  interface Window {
    bvPgs?: typeof bvPgs;
    BV_PGS?: typeof BV_PGS;
  }
}
export function pgsKur(): void {
  yayimla({ BV_PGS, bvPgs });
  setTimeout(pgsDenetle, 8000);
  setInterval(pgsDenetle, 60_000);
}
