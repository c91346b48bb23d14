// The way home from wherever an army went.
import { M } from "../engine/ortak";
import { arkaEkle, beklet, bekliyor, donusRota, seferDegisti, yerindenAl, yerlesti } from "./kayit";
import type { Rota, RotaTur } from "./kayitlar";
import { yuruyus } from "./on";
import type { Varis } from "./varis";

/**
 * Sends an army home, a moment later when the player should first read what happened. The time since its arrival is taken
 * off the way.
 */
export function eveDon({ r, t, onde, gec }: Varis, ek: Partial<RotaTur<"donus">> = {}, sonraMs = 0): void {
  if (r.tur === "donus" || !bekliyor(r)) return;
  eveYolla(donusRota(r, r.tur, { geldi: gec ? undefined : r, ...ek }), t, onde, sonraMs, gec, r);
}

/** Faster than a scout on horseback nobody walks home. */
const EN_HIZLI_KMS = 8;
/** Who has fought before the player's eyes first forms his column again. */
const TOPLANMA_MS = 1300;

/** The same for a finished road home. `eski` is the road on which the army arrived, `t` since when it could have left. */
export function eveYolla(d: Rota, t: number, onde: boolean, sonraMs = 0, gec = false, eski: Rota = d): void {
  const savasti = d.tur === "donus" && d.geldi?.varT !== undefined;
  const bekle = Math.max(onde ? sonraMs : 0, savasti ? TOPLANMA_MS : 0);
  yerlesti(eski);
  const bekleyen = beklet({ r: d, t, cikis: performance.now() + bekle });
  const basla = () => {
    if (!yerindenAl(bekleyen)) return;
    const gecen = Math.max(0, (Date.now() - t) / 1000);
    if (gec) {
      arkaEkle(d, Math.max(0, d.saniye - gecen));
      return;
    }
    // Watched: the army leaves from where it stood, and hurries instead of jumping ahead.
    d.saniye = Math.max(Math.min(Math.max(1, d.km / EN_HIZLI_KMS), d.saniye), d.saniye - gecen);
    // What the player has chosen meanwhile stays before his eyes.
    if (onde && !M.topluBekle && !M.plan) yuruyus(d);
    else arkaEkle(d);
  };
  if (!bekle) return basla();
  seferDegisti();
  setTimeout(basla, bekle);
}
