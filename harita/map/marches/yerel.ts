// Armies that only this phone runs: hunts, camps, ways home. The server hears when they will be back, because the castle may
// be attacked while the phone sleeps.
import { BV } from "../../core/bv";
import { sonucBul } from "../../core/sefer-sonuc";
import type { YerelOrdu } from "../../core/sozlesme";
import { askerToplam } from "../../core/yardimci";
import { M } from "../engine/ortak";
import { arkaKalan, BEKLEYEN, konvoyKalan } from "./kayit";
import type { Rota } from "./kayitlar";
import { savasSn } from "./varis";
import { rotaHizi } from "./yol";

const yolSn = (r: Rota) => r.saniye / rotaHizi(r);
/** What the server has not ended yet it counts itself. */
const sunucuda = (r: Rota, donus?: boolean): boolean =>
  !donus && (!!r.tgit || !!r.tplRez || (!!r.seferId && (!!r.destek || !sonucBul(r.seferId))));

/** Seconds from its arrival until it is home; Infinity when it stays. */
function varinca(r: Rota): number {
  if (r.kamp) return Number.POSITIVE_INFINITY;
  const is = r.kaynak ? BV.toplamaHesap(r.kaynak, r.ordu ?? {}, !!r.dostlu).sure : savasSn(r);
  return is + yolSn(r);
}

export function yerelOrdular(simdi: number = Date.now()): YerelOrdu[] {
  const liste: YerelOrdu[] = [];
  const ekle = (ordu: YerelOrdu["ordu"] | undefined, sn: number, dostlu?: boolean) => {
    if (!askerToplam(ordu)) return;
    const ms = Math.max(0, Math.round(1000 * sn));
    liste.push({ ordu: { ...ordu }, ...(Number.isFinite(ms) && { ms }), ...(dostlu && { dostlu }) });
  };
  const yolda = (r: Rota, donus: boolean | undefined, kalan: number) => {
    if (!sunucuda(r, donus)) ekle(r.ordu, kalan + (donus ? 0 : varinca(r)), r.dostlu);
  };
  const k = M.konvoy;
  if (k && !k.diger) yolda(k.r, k.donus, k.kusatma ? 0 : konvoyKalan(k, simdi) / rotaHizi(k.r));
  for (const e of M.ARKA) yolda(e.r, e.donus, arkaKalan(e, simdi) / e.hiz);
  // Its battle is over: what has passed since then is taken off the way home.
  for (const { r, donus, t } of BEKLEYEN)
    if (!sunucuda(r, donus)) ekle(r.ordu, yolSn(r) - (simdi - t) / 1000, r.dostlu);
  for (const s of M.SEFER)
    if (!s.tid && !s.topluUye && !s.r.seferId) {
      const { saniye = 0 } = s.r;
      ekle(s.ordu, s.sure + saniye - (simdi - s.t0) / 1000, s.dostlu);
    }
  return liste;
}
