// The way home from wherever an army went.
import { M } from "../engine/ortak";
import { arkaEkle } from "./arka";
import { BEKLEYEN, bekliyor, cikar, donusRota, seferDegisti, yerlesti } from "./kayit";
import type { Rota } from "./kayitlar";
import { yuruyus } from "./on";
import type { Varis } from "./varis";
import { dusmanMi, rotaHizi } from "./yol";

/** A way home shows whether it comes from an enemy. */
const dusmandan = (r: Rota) =>
  !!r.kirmizi || !!r.gozcu || !!r.yaratik || !!r.etk || (!r.destek && !r.kaynak && dusmanMi(r.hedef));

/**
 * Sends an army home, a moment later when the player should first read what happened. The time since its arrival is taken
 * off the way.
 */
export function eveDon({ r, t, onde, gec }: Varis, ek: Partial<Rota> = {}, sonraMs = 0): void {
  if (!bekliyor(r)) return;
  const d = donusRota(r, {
    gozcu: r.gozcu,
    kirmizi: dusmandan(r),
    dusmanKale: r.varT !== undefined && dusmanMi(r.hedef),
    ganimet: r.zafer,
    tip: r.kaynak ? "topla" : r.yardim ? "yardim" : undefined,
    geldi: gec ? undefined : r,
    ...ek,
  });
  eveYolla(d, t, onde, sonraMs, gec, r);
}

/** Faster than a scout on horseback nobody walks home. */
const EN_HIZLI_KMS = 8;
/** Who has fought before the player's eyes first forms his column again. */
const TOPLANMA_MS = 1300;

/** The same for a finished road home. `eski` is the road on which the army arrived, `t` since when it could have left. */
export function eveYolla(d: Rota, t: number, onde: boolean, sonraMs = 0, gec = false, eski: Partial<Rota> = d): void {
  const bekle = Math.max(onde ? sonraMs : 0, d.geldi?.varT === undefined ? 0 : TOPLANMA_MS);
  const bekleyen = { r: d, donus: true, t, cikis: performance.now() + bekle };
  yerlesti(eski);
  BEKLEYEN.push(bekleyen);
  const basla = () => {
    if (!cikar(BEKLEYEN, bekleyen)) return;
    const gecen = Math.max(0, ((Date.now() - t) / 1000) * rotaHizi(d));
    if (gec) {
      arkaEkle(d, true, Math.max(0, d.saniye - gecen));
      return;
    }
    // Watched: the army leaves from where it stood, and hurries instead of jumping ahead.
    d.saniye = Math.max(Math.min(Math.max(1, d.km / EN_HIZLI_KMS), d.saniye), d.saniye - gecen);
    // What the player has chosen meanwhile stays before his eyes.
    if (onde && !M.topluBekle && !M.rota) yuruyus(d, true);
    else arkaEkle(d, true);
  };
  if (!bekle) return basla();
  seferDegisti();
  setTimeout(basla, bekle);
}
