// Armies that only this phone runs: hunts, camps, ways home. The server hears when they will be back, because the castle may
// be attacked while the phone sleeps.
import { BV } from "../../core/bv";
import { isi } from "../../core/kural/sefer-turleri";
import { sonucBul } from "../../core/sefer-sonuc";
import type { YerelOrdu } from "../../core/sozlesme";
import { askerToplam } from "../../core/yardimci";
import { M } from "../engine/ortak";
import { arkaKalan, BEKLEYEN, konvoyKalan } from "./kayit";
import type { Rota } from "./kayitlar";
import { savasSn } from "./varis";

/** What the server has not ended yet it counts itself. */
function sunucuda(r: Rota): boolean {
  if (r.tur === "donus") return false;
  if (r.tur === "katilim" || (r.tur === "topla" && r.tplRez)) return true;
  return !!r.seferId && (!isi(r).dusman || !sonucBul(r.seferId));
}

/** Seconds from its arrival until it is home; Infinity when it stays. */
function varinca(r: Rota): number {
  if (r.tur === "donus") return 0;
  if (isi(r).kalir) return Number.POSITIVE_INFINITY;
  const is = r.tur === "topla" ? BV.toplamaHesap(r.kaynak, r.ordu ?? {}, !!r.dostlu).sure : savasSn(r);
  return is + r.saniye;
}

export function yerelOrdular(simdi: number = Date.now()): YerelOrdu[] {
  const liste: YerelOrdu[] = [];
  const ekle = (ordu: YerelOrdu["ordu"] | undefined, sn: number, dostlu?: boolean) => {
    if (!askerToplam(ordu)) return;
    const ms = Math.max(0, Math.round(1000 * sn));
    liste.push({ ordu: { ...ordu }, ...(Number.isFinite(ms) && { ms }), ...(dostlu && { dostlu }) });
  };
  const yolda = (r: Rota, kalan: number) => {
    if (!sunucuda(r)) ekle(r.ordu, kalan + varinca(r), r.dostlu);
  };
  const k = M.konvoy;
  if (k && !k.diger) yolda(k.r, k.kusatma ? 0 : konvoyKalan(k, simdi));
  for (const e of M.ARKA) yolda(e.r, arkaKalan(e, simdi));
  // Its battle is over: what has passed since then is taken off the way home.
  for (const { r, t } of BEKLEYEN) if (!sunucuda(r)) ekle(r.ordu, r.saniye - (simdi - t) / 1000, r.dostlu);
  for (const s of M.SEFER)
    if (!s.tid && s.r.tur !== "katilim" && !s.r.seferId)
      ekle(s.ordu, s.sure + s.r.saniye - (simdi - s.t0) / 1000, s.dostlu);
  return liste;
}
