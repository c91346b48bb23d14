// The islands of all players on the map, and where the player's own armies set out.
import { BV } from "../../../core/bv";
import { yayimla } from "../../../core/kanca";
import { koorDunya } from "../../dunya/koordinat";
import { kamGit } from "../../engine/gezinme";
import { ciz, kareIste } from "../../engine/kare";
import { type Ada, M } from "../../engine/ortak";
import { UST } from "../../engine/ust";
import { kaleAltiTemizle } from "../../yerler/maden";
import { adaDegisince, adaDurumAl, adaDurumu, adaUsOku, adaUsYaz } from "./durum";

const YENILE_MS = 60_000;

/** The own island from which armies set out; null for the main castle. */
let us: Ada | null = null;
export const adaUs = (): Ada | null => us;
export const adalarim = (): Ada[] => M.DENIZ_US.filter((a) => a.benim).sort((a, b) => a.no - b.no);

let imza = "";
let yerler = "";

async function listeAl(): Promise<void> {
  const { adalar } = await BV.adaListe();
  const yeni = JSON.stringify(adalar);
  if (yeni === imza) return;
  imza = yeni;
  const benim = BV.benimId();
  M.DENIZ_US.length = 0;
  for (const a of adalar) M.DENIZ_US.push({ ...a, o: koorDunya(a.x, a.y), benim: benim > 0 && a.sahip === benim });
  const yeniYerler = adalar.map((a) => `${a.x},${a.y}`).join("|");
  if (yeniYerler !== yerler) kaleAltiTemizle();
  yerler = yeniYerler;
  ciz();
}

/** The own island on which the player is, as far as the map has it. */
function usKoy(): void {
  const no = adaDurumu()?.us;
  us = adalarim().find((a) => a.no === no) ?? null;
  kareIste();
}
export async function adalarYukle(): Promise<void> {
  try {
    await listeAl();
  } catch {
    return; // the old list still stands
  }
  try {
    if (BV.benimId()) await adaDurumAl();
    usKoy();
    adaUsYaz(us?.no ?? 0);
  } catch {
    us = null;
  }
  kareIste();
}

/** Brings an own island into view, or the castle. */
async function bvAdaOdak(no?: number): Promise<void> {
  await adalarYukle();
  const o = adalarim().find((a) => a.no === no)?.o ?? M.benim?.o;
  if (!o) return;
  M.gorunurAn = performance.now();
  kamGit(o);
}

/** Another page, or another window of this one, took the player elsewhere. */
function baskaYerde(): void {
  if (!document.hidden && adaUsOku() !== (us?.no ?? 0)) void adalarYukle();
}

declare global {
  interface Window {
    bvAdaOdak?: typeof bvAdaOdak;
    /** The islands of the map are read again. */
    bvAdaYenile?: typeof adalarYukle;
  }
}
export function adalarKur(): void {
  yayimla({ bvAdaOdak, bvAdaYenile: adalarYukle });
  adaDegisince(usKoy);
  UST.adaUs = () => us?.o ?? null;
  addEventListener("storage", (o) => o.key === "brenvald_ada_us" && baskaYerde());
  document.addEventListener("visibilitychange", baskaYerde);
  addEventListener("bv-harita-geldi", baskaYerde);
  void adalarYukle();
  setInterval(() => void adalarYukle(), YENILE_MS);
}
