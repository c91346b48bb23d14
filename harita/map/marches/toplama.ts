// Armies that gather: their arrival at a mine, and what other players do to them there.

import { gecici, type IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { retMi } from "../../core/retler";
import { madenSavasiBul } from "../../core/sefer-sonuc";
import type { GidenToplama, Olay } from "../../core/sozlesme";
import { askerToplam, jeton, sayi, tekOndalik, uyu } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h } from "../../shell/isaret";
import type { Maden } from "../dunya/kayitlar";
import { koor } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { ustGuncelle } from "../engine/pus";
import { panelBosalt, panelHaber } from "../panel";
import { MADEN, toplamaMadeni } from "../yerler/maden";
import { seferBitir } from "./bitir";
import { eveYolla } from "./don";
import {
  arkayaKoy,
  donusRota,
  dostDisardaMi,
  duranEkle,
  durdur,
  evdeki,
  seferDegisti,
  tumYollar,
  yerindenAl,
  yurutenMi,
} from "./kayit";
import type { DuranSefer, Rota, RotaTur } from "./kayitlar";
import { bitenToplamalar, kalanMiktar, kalanYatak, sorulanMadenler, tplBosaldi, tplYukle } from "./toplama-liste";
import type { VarisIsi } from "./varis";
import { sureYaz, uzaklik, yolSuresi } from "./yol";

/** How long the troops at home would dig, as many as one march takes. */
export function toplamaTahmin(m: Maden): string {
  const d = evdeki(BV.yukle());
  const oran = Math.min(1, BV.seferSiniri(d) / Math.max(1, askerToplam(d.suru)));
  const ordu = Object.fromEntries(Object.entries(d.suru).map(([k, n]) => [k, Math.floor(n * oran)]));
  return sureYaz(BV.toplamaHesap(kalanYatak(m), ordu, !dostDisardaMi(), d).sure);
}

const YENIDEN_MS = 20_000;
/** Tells the server of an army that came without a reservation, until it has answered. `tekrar`: it may have heard of it. */
async function bildir(s: DuranSefer, r: RotaTur<"topla">, tekrar: boolean): Promise<void> {
  const { o, tur, sv } = r.kaynak;
  const [mx, my] = koor(o);
  while (M.SEFER.includes(s) && yurutenMi()) {
    const kalan = s.sure - (Date.now() - s.t0) / 1000;
    const miktar = s.hedefMiktar ?? 0;
    // The last seconds aren't worth the server's own end.
    const oto = kalan > 10 && {
      miktar: Math.round(miktar * BV.kaynakKat(r.kaynak)),
      oto: 1 as const,
      varildi: 1 as const,
      yol: Math.round(r.saniye),
    };
    const kayit = { mx, my, tur, sv, ordu: s.ordu, dostlu: !!s.dostlu, sure: Math.max(3, Math.round(kalan)), miktar };
    try {
      const yanit = await BV.toplamaBasla({ ...kayit, ...oto, ik: r.tplIk });
      if (!M.SEFER.includes(s)) return; // its end has told the server
      delete r.tplIk;
      const hedefMiktar = kalanMiktar(r.kaynak, miktar, yanit?.miktar);
      if (yanit?.id) Object.assign(s, { tid: yanit.id, oto: !!yanit.oto, hedefMiktar });
      seferDegisti();
      madenSavaslari(); // somebody may have come before the answer
      if (tekrar && s.tid) await BV.toplamaKisalt(s.tid, kalan);
      await tplYukle();
      return;
    } catch (e) {
      const { message: hata } = e as IstekHatasi;
      if (!gecici(e as IstekHatasi)) {
        delete r.tplIk; // it digs on, and is paid at its end
        if (!retMi("madenDolu", hata)) return;
        void seferBitir(s, 0);
        bilgi(`⛏ ${hata}: ordun geri dönüyor`); // in the place of what it gathered, which is nothing
        return;
      }
    }
    tekrar = true;
    await uyu(YENIDEN_MS);
  }
}
/** After a reload the unanswered ones are asked for again. */
export function toplamalariBildir(): void {
  for (const s of M.SEFER) if (s.r.tur === "topla" && s.r.tplIk) void bildir(s, s.r, true);
}

const toplamaAdi = ({ tur, sv }: Maden, dostlu: boolean) => `${dostlu ? "🐾 " : ""}${BV.KAYNAK_AD[tur]} Sv ${sv}`;

/** An army that was sent to its mine from another phone. */
function tanit(t: GidenToplama, simdi: number): void {
  const kaynak = toplamaMadeni(t);
  const p: Rota["p"] = [M.benim!.o, kaynak.o];
  const km = uzaklik(...p);
  const { id, ordu, dostlu, oto } = t;
  const yolda = t.basMs / 1000;
  const saniye = Math.max(yolda, yolSuresi(km, "toplama"));
  const hedef = { o: kaynak.o, ad: kaynak.ilce.ad };
  const sure = (t.kalanMs - t.basMs) / 1000;
  const hedefMiktar = Math.round(t.miktar / BV.kaynakKat(kaynak));
  const r: RotaTur<"topla"> = { tur: "topla", p, km, saniye, hedef, kaynak, ordu, dostlu };
  if (yolda > 0) {
    Object.assign(r, { tplRez: id, tplOto: oto, tplSure: sure, tplMiktar: hedefMiktar });
    arkayaKoy({ r, kalan0: yolda, t0: simdi });
  } else {
    const ad = toplamaAdi(kaynak, dostlu);
    durdur({ ad, r, ordu, dostlu, hedefMiktar, tid: id, oto, sure, t0: simdi + t.basMs });
  }
}
/** Is the army of this gathering of the server here: on its way, digging, or on its way home? Or is it home already? */
export function toplamaVar(id: number, ik = ""): boolean {
  const bilinen = (r: Rota) =>
    r.tur === "topla" ? r.tplRez === id || (!!ik && r.tplIk === ik) : r.tur === "donus" && r.toplamaId === id;
  const bitti = bitenToplamalar.has(id) || bitenToplamalar.has(ik); // older lists don't know that yet
  return bitti || M.SEFER.some((s) => s.tid === id) || tumYollar().some(bilinen);
}
/** The server's word on the armies at mines: how long they still dig, and who came from another phone. */
export function toplamaEsitle(liste: readonly GidenToplama[], simdi: number): void {
  for (const t of liste) {
    const { id, ik = "" } = t;
    if (sorulanMadenler.has(ik)) continue;
    const duran = M.SEFER.find((s) => s.tid === id);
    if (!toplamaVar(id, ik)) tanit(t, simdi);
    else if (duran && !BV.madenBekleyen(t))
      Object.assign(duran, { t0: simdi + t.basMs, sure: (t.kalanMs - t.basMs) / 1000 });
  }
}

export const toplamaVarisi: VarisIsi<"toplama"> = ({ r, t, onde }) => {
  const maden = r.kaynak;
  const ordu = r.ordu ?? {};
  const dostlu = !!r.dostlu;
  const plan = BV.toplamaHesap(maden, ordu, dostlu);
  const { tplRez: tid, tplOto: oto } = r;
  const sure = r.tplSure || plan.sure;
  const hedefMiktar = sayi(r.tplMiktar, plan.hedefMiktar);
  const ad = toplamaAdi(maden, dostlu);
  const tekrar = !!r.tplIk;
  if (!tid) r.tplIk ??= jeton(); // stored together with the army
  const s = duranEkle({ ad, dostlu, t0: t, sure, r, hedefMiktar, ordu: { ...ordu }, ...(tid && { tid, oto: !!oto }) });
  madenSavaslari(); // told while it was still on its way here: the map may have been closed for hours
  if (!M.SEFER.includes(s)) {
    if (onde) panelBosalt();
    return;
  }
  if (tid) {
    delete r.tplRez;
    const kalan = sure - (Date.now() - t) / 1000;
    if (kalan > 0) void BV.toplamaKisalt(tid, kalan).then(tplYukle);
  } else void bildir(s, r, tekrar);
  if (!onde) {
    bilgi(`${ad}: ordu yerine ulaştı`);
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
function savasildi(s: DuranSefer, { yenildi, kalan, posta }: Olay<"madenSavas">): void {
  const ordu = { ...kalan };
  if (!yenildi) {
    if (askerToplam(ordu) === askerToplam(s.ordu)) return; // known already
    s.ordu = ordu;
    s.r.ordu = ordu;
    bilgi("🛡 Madendeki ordun saldırıyı püskürttü, toplamaya devam ediyor");
    seferDegisti();
  } else if (yerindenAl(s)) {
    bitenToplamalar.add(s.tid!);
    bilgi("⚔ Madendeki ordun yenildi: toplanan kaynak kalene geldi, sağ kalanlar dönüyor");
    if (askerToplam(ordu))
      eveYolla(donusRota(s.r, "topla", { ordu, dostlu: s.dostlu }), posta?.z ?? Date.now(), false, 0, true);
    else seferDegisti();
  }
}
function bvMadenSavas(olay: Olay<"madenSavas">): void {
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

export function toplamaKur(): void {
  MADEN.bosaldi = tplBosaldi;
  window.bvMadenSavas = bvMadenSavas;
}
