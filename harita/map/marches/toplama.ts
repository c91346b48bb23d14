// Armies that gather: their arrival at a mine, and what other players do to them there.

import { BV } from "../../core/bv";
import { madenSavasiBul } from "../../core/sefer-sonuc";
import type { Olay } from "../../core/sozlesme";
import { askerToplam, sayi, tekOndalik } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import { koor } from "../engine/koordinat";
import { type DuranSefer, M, type Maden, type Rota } from "../engine/ortak";
import { ustGuncelle } from "../engine/pus";
import { panelHaber } from "../panel";
import { seferBitir } from "./bitir";
import { eveYolla } from "./don";
import { cikar, dostDisardaMi, duranEkle, evdeki, seferDegisti } from "./kayit";
import { tplKapat, tplYukle } from "./toplama-liste";
import { VARIS, type Varis } from "./varis";
import { donusO, rotaHizi, sureYaz } from "./yol";

/** How long the troops at home would dig, as many as one march takes. */
export function toplamaTahmin(m: Maden): string {
  const d = evdeki(BV.yukle());
  const oran = Math.min(1, BV.seferSiniri(d) / Math.max(1, askerToplam(d.suru)));
  const ordu = Object.fromEntries(Object.entries(d.suru).map(([k, n]) => [k, Math.floor(n * oran)]));
  return sureYaz(BV.toplamaHesap(m, ordu, !dostDisardaMi(), d).sure);
}

/** Tells the server of an army that came without a reservation. */
async function bildir(s: DuranSefer, r: Rota, miktar: number): Promise<void> {
  const { o, tur, sv } = r.kaynak!;
  const [x, y] = koor(o);
  const kalan = s.sure - (Date.now() - s.t0) / 1000;
  const kayit = { mx: x, my: y, tur, sv, ordu: s.ordu, sure: Math.max(3, Math.round(kalan)), miktar };
  // The last seconds aren't worth the server's own end.
  const oto = kalan > 10 && {
    miktar: Math.round(miktar * BV.kaynakKat(r.kaynak!)),
    oto: 1 as const,
    varildi: 1 as const,
    yol: Math.round(r.saniye / rotaHizi(r)),
  };
  try {
    const yanit = await BV.toplamaBasla({ ...kayit, ...oto });
    if (!yanit?.id) return;
    if (s.tidBitti || !M.SEFER.includes(s)) {
      await tplKapat(yanit.id, s.tidMiktar);
      return;
    }
    Object.assign(s, { tid: yanit.id, oto: !!yanit.oto });
    seferDegisti();
    await tplYukle();
  } catch (e) {
    const hata = (e as Error).message ?? "";
    if (!hata.includes("başka bir oyuncu")) return; // it digs on, and is paid at its end
    window.bvBilgi?.(`⛏ ${hata}: ordun geri dönüyor`);
    void seferBitir(s, 0);
  }
}

VARIS.toplama = ({ r, t, onde }: Varis) => {
  const maden = r.kaynak!;
  const ordu = r.ordu ?? {};
  const dostlu = !!r.dostlu;
  const plan = BV.toplamaHesap(maden, ordu, dostlu);
  const { tplRez: tid, tplOto: oto } = r;
  const sure = (oto && r.tplSure) || plan.sure;
  const hedefMiktar = oto ? sayi(r.tplMiktar, plan.hedefMiktar) : plan.hedefMiktar;
  const ad = `${dostlu ? "🐾 " : ""}${BV.KAYNAK_AD[maden.tur]} Sv ${maden.sv}`;
  const s = duranEkle({ ad, dostlu, t0: t, sure, r, hedefMiktar, ordu: { ...ordu }, ...(tid && { tid, oto: !!oto }) });
  if (tid) {
    delete r.tplRez;
    const kalan = sure - (Date.now() - t) / 1000;
    if (kalan > 0) void BV.toplamaKisalt(tid, kalan).then(tplYukle);
  } else void bildir(s, r, hedefMiktar);
  if (!onde) {
    window.bvBilgi?.(`${ad}: ordu yerine ulaştı`);
    return;
  }
  const hiz = `${ad} · hız ×${tekOndalik(plan.hizKat)}${dostlu ? " · dostun bu orduda" : ""}`;
  panelHaber(
    h`<img src="gorsel/ps-kazmaamb.webp" alt="" /><b>Toplama başladı</b><span>${hiz}</span>
    <small>Sol üstteki listeden izleyebilir ya da geri çağırabilirsin.</small>`,
    3500,
    "ph-fon",
  );
};

/** Somebody attacked the player's army at a mine: who is left digs on, or walks home. */
function savasildi(s: DuranSefer, { yenildi, kalan, posta }: Olay): void {
  const ordu = { ...kalan };
  if (!yenildi) {
    if (askerToplam(ordu) === askerToplam(s.ordu)) return; // known already
    s.ordu = ordu;
    s.r.ordu = ordu;
    window.bvBilgi?.("🛡 Madendeki ordun saldırıyı püskürttü, toplamaya devam ediyor");
    seferDegisti();
  } else if (cikar(M.SEFER, s)) {
    const { kaynak, km = 0, saniye = 0 } = s.r;
    window.bvBilgi?.("⚔ Madendeki ordun yenildi: toplanan kaynak kalene geldi, sağ kalanlar dönüyor");
    const p: Rota["p"] | undefined = kaynak && [kaynak.o, donusO(s.r)];
    const d = p && { p, km, saniye, hedef: M.benim, tip: "topla" as const, ordu, dostlu: s.dostlu };
    if (d && askerToplam(ordu)) eveYolla(d, posta?.z ?? Date.now(), false, 0, true);
    else seferDegisti();
  }
}
function bvMadenSavas(olay: Olay): void {
  const s = M.SEFER.find((x) => x.tid && x.tid === olay.toplamaId);
  if (s) savasildi(s, olay);
  ustGuncelle();
  void tplYukle();
}
/** The battles that were told while another screen was open. */
export function madenSavaslari(): void {
  for (const s of [...M.SEFER]) {
    const olay = s.tid && madenSavasiBul(s.tid);
    if (olay) savasildi(s, olay);
  }
}

declare global {
  interface Window {
    bvMadenSavas?: typeof bvMadenSavas;
  }
}
export function toplamaKur(): void {
  window.bvMadenSavas = bvMadenSavas;
}
