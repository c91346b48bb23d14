// Thirty days as bars. Days are those of UTC+3, whatever the device's clock says.
import { tarihDili } from "../core/dil";
import { kepGunu } from "../core/yardimci";
import { h, type Isaret } from "../shell/isaret";
import { sayiYaz } from "./yazi";

export interface Gun {
  /** "2026-01-05" */
  g: string;
  n: number;
}
const GUNLER = 30;
const GUN_MS = 86_400_000;

/** Every one of the last thirty days, today last; one that nobody wrote about has 0. */
export function otuzGun(seri: readonly Gun[] | undefined, simdi: number = Date.now()): Gun[] {
  return Array.from({ length: GUNLER }, (_, i) => {
    const g = kepGunu(simdi - (GUNLER - 1 - i) * GUN_MS);
    return { g, n: seri?.find((x) => x.g === g)?.n ?? 0 };
  });
}
const gunYaz = (g: string): string =>
  new Date(`${g}T12:00Z`).toLocaleDateString(tarihDili(), { day: "numeric", month: "short", timeZone: "UTC" });

/** A bar tells its day when a mouse rests on it, or at a tap (`gun`). */
export function gunlukCizelge(baslik: string, seri: readonly Gun[] | undefined, renk: string, ek = ""): Isaret {
  const gunler = otuzGun(seri);
  const toplam = gunler.reduce((t, { n }) => t + n, 0);
  const enCok = Math.max(...gunler.map(({ n }) => n));
  const bugun = gunler.at(-1)!;
  return h`<figure class="yo cizelge"><figcaption><b>${baslik}</b> <small>${`· 30 gün toplam ${sayiYaz(toplam)}${ek} · bugün ${sayiYaz(bugun.n)}${ek}`}</small></figcaption>
    <svg viewBox="0 0 300 70" preserveAspectRatio="none" fill="${renk}">${gunler.map(({ g, n }, i) => {
      const boy = Math.max(0.5, (n / Math.max(1, enCok)) * 62);
      const yazi = `${gunYaz(g)}: ${sayiYaz(n)}${ek}`;
      return h`<g data-is="gun" data-yazi="${yazi}"><title>${yazi}</title><rect x="${10 * i}" width="10" height="70" fill="#0000" /><rect x="${10 * i + 1}" y="${(66 - boy).toFixed(1)}" width="8" height="${boy.toFixed(1)}" rx="1.5" opacity="${i === GUNLER - 1 ? 1 : 0.75}" /></g>`;
    })}<rect y="66.5" width="300" height="0.7" fill="#fff5" /></svg>
    <div class="eksen"><small>${gunYaz(gunler[0]!.g)}</small><small>${`en çok ${sayiYaz(enCok)}${ek}`}</small><small>bugün</small></div></figure>`;
}
