// The end of an army's stay: its time is up, or the player calls it back.

import { BV } from "../../core/bv";
import { sonucaDek } from "../../core/israr";
import { sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { M } from "../engine/ortak";
import { ustGuncelle } from "../engine/pus";
import { madenAlindi } from "../yerler/maden";
import { eveYolla } from "./don";
import { hataYazi } from "./hata";
import { destekKaleBul, destekYerGuncelle } from "./hedef";
import { donusRota, geriCagrilan, geriYol, katilanYol, seferDegisti, yerindenAl } from "./kayit";
import type { DuranSefer, Rota, RotaTur } from "./kayitlar";
import { kazancAl, tplKapat } from "./toplama-liste";
import { donusO } from "./yol";

/** The server's troops leave only with its consent: else they would stand there and walk home at once. */
function izin({ r, cikti }: DuranSefer): Promise<unknown> | null {
  if (r.tur === "katilim") {
    const govde = { id: r.tgit };
    return cikti ? null : sonucaDek("/toplu/ayril", govde, () => BV.topluSunucu("ayril", govde));
  }
  const { seferId } = r;
  return seferId ? sonucaDek("/destek/geri", { seferId }, () => BV.destekGeri({ seferId })) : null;
}

/**
 * `oran` is the share of the planned time that was served, `gecikme` how many seconds ago the stay ended, `haber` what the
 * player is told instead of the usual line.
 */
export async function seferBitir(s: DuranSefer, oran: number, gecikme = 0, haber?: string): Promise<void> {
  if (s.geriBekle || !M.SEFER.includes(s)) return;
  const onay = izin(s);
  if (onay) {
    s.geriBekle = true;
    try {
      await onay;
    } catch (e) {
      // Without its number it is free: the news of that came while the server was asked.
      if (s.r.tur === "katilim" || s.r.seferId) {
        bilgi(`Geri çağrılamadı: ${hataYazi(e)}`);
        return;
      }
    } finally {
      s.geriBekle = false;
    }
    // His rally has left, and fought: he is home, but for those who fell, as the list of rallies soon tells.
    if (s.yola || Date.now() > sayi(s.topluCikis, Infinity)) return;
    const no = s.r.tur === "katilim" ? s.r.tgit : s.r.seferId;
    if (no) geriCagrilan.add(no);
    if (s.r.hedef?.kule) void window.bvKuleYenile?.();
  }
  const t = Date.now() - 1000 * gecikme;
  if (!M.SEFER.includes(s)) return;
  if (s.r.tur === "topla") toplamaBitti(s, s.r, { oran, t, gec: gecikme > 5 });
  else birlikDondu(s, t, haber);
}

const yola = (s: DuranSefer, d: Rota, t: number, gec = false) => {
  yerindenAl(s);
  eveYolla(d, t, !M.konvoy && !M.topluBekle && !M.plan && !gec, 0, gec);
};

const DONER: Partial<Record<Rota["tur"], string>> = {
  kamp: "kamp toplandı, askerlerin kaleye dönüyor",
  katilim: "ordun kalene dönüyor",
  kule: "yıkım birliğin kaleye dönüyor",
  kgar: "garnizon askerlerin kaleye dönüyor",
};
/** Support, garrison, besiegers, camp, a rally's member. */
function birlikDondu(s: DuranSefer, t: number, haber?: string): void {
  const yazi = haber ?? `${s.ad}: ${DONER[s.r.tur] ?? "destek askerlerin kaleye dönüyor"}`;
  if (yazi) bilgi(yazi);
  destekYerGuncelle(s, destekKaleBul(s));
  const { r } = s;
  const yuruyen = katilanYol(r);
  if (yuruyen) yerindenAl(yuruyen);
  const yol = yuruyen ? geriYol(yuruyen) : r.hedef && { p: [r.hedef.o, donusO(r)] as Rota["p"], saniye: r.saniye };
  if (!yol || !r.km || r.tur === "donus") {
    yerindenAl(s);
    seferDegisti();
    return;
  }
  const kim = { ordu: { ...s.ordu }, dostlu: s.dostlu, sonucId: undefined };
  yola(s, donusRota(r, r.tur, { ...yol, saniye: Math.max(1, yol.saniye), ...kim }), t);
}

interface Bitis {
  /** The share of the planned time that was served. */
  oran: number;
  t: number;
  gec: boolean;
}
function toplamaBitti(s: DuranSefer, r: RotaTur<"topla">, { oran, t, gec }: Bitis): void {
  const maden = r.kaynak;
  const pay = Math.min(1, Math.max(0, oran));
  const miktar = Math.round(sayi(s.hedefMiktar) * pay * BV.kaynakKat(maden));
  const birim = BV.KAYNAK_BIRIM[maden.tur];
  const sunucuda = !!s.oto && !!s.tid;
  if (!sunucuda) kazancAl(maden, miktar, r.tplIk);
  if (s.tid) void tplKapat(s.tid, miktar, sunucuda);

  const d = BV.yukle();
  BV.tecrube(d, Math.round(20 * maden.sv * pay));
  const tam = pay >= 1;
  if (tam) BV.gorevSay(d, "topla");
  if (tam && maden.sv >= 4 && BV.kepVer(d, 1)) {
    const yazi = `🖤 Damardan Kara Elmas (bugün ${BV.kepBugun(d)}/${BV.KEP_GUN})`;
    setTimeout(() => bilgi(yazi), 1800);
  }
  // Not where it could have carried more than others had left it. Both are rounded on their way.
  const dolu = BV.tasima(s.ordu, d) <= 1.02 * sayi(s.hedefMiktar);
  const eksik = dolu && sayi(s.hedefMiktar) < BV.kaynakMiktar(maden.sv);
  const govde = `+${tr(miktar)} ${birim} toplandı.${eksik ? "\nTaşıma yetmedi: daha çok Taşıyıcı gönder." : ""}`;
  BV.postaEkle(d, `Toplama · ${s.ad}`, govde, "topla");
  BV.kaydet(d);
  ustGuncelle();
  bilgi(`${s.ad}: +${tr(miktar)} ${birim}`);
  if (tam) madenAlindi(maden);
  yola(s, donusRota(r, "topla", { ordu: { ...s.ordu }, dostlu: s.dostlu, toplamaId: s.tid }), t, gec);
}
