// The end of an army's stay: its time is up, or the player calls it back.

import { BV } from "../../core/bv";
import { sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { M } from "../engine/ortak";
import { ustGuncelle } from "../engine/pus";
import { madenAlindi } from "../yerler/maden";
import { eveYolla } from "./don";
import { hataYazi } from "./hata";
import { destekKaleBul, destekYerGuncelle } from "./hedef";
import { arkaKalan, arkaNokta, cikar, geriCagrilan, seferDegisti } from "./kayit";
import type { DuranSefer, Rota } from "./kayitlar";
import { kazancAl, tplKapat } from "./toplama-liste";
import { donusO, yolSuresi } from "./yol";

/** The server's troops leave only with its consent: else they would stand there and walk home at once. */
function izin(s: DuranSefer): Promise<unknown> | null {
  if (s.topluUye) return s.cikti ? null : BV.topluSunucu("ayril", { id: s.topluId! });
  return s.destek && s.r.seferId ? BV.destekGeri({ seferId: s.r.seferId }) : null;
}

/** `oran` is the share of the planned time that was served, `gecikme` how many seconds ago the stay ended. */
export async function seferBitir(s: DuranSefer, oran: number, gecikme = 0): Promise<void> {
  if (s.geriBekle || !M.SEFER.includes(s)) return;
  const onay = izin(s);
  if (onay) {
    s.geriBekle = true;
    try {
      await onay;
    } catch (e) {
      bilgi(`Geri çağrılamadı: ${hataYazi(e)}`);
      return;
    } finally {
      s.geriBekle = false;
    }
    geriCagrilan.add(s.r.seferId ?? s.topluId!);
  }
  const t = Date.now() - 1000 * gecikme;
  if (!M.SEFER.includes(s)) return;
  if (s.r.kaynak) toplamaBitti(s, oran, t, gecikme > 5);
  else birlikDondu(s, t);
}

const yola = (s: DuranSefer, d: Rota, t: number, gec = false) => {
  cikar(M.SEFER, s);
  eveYolla(d, t, !M.konvoy && !M.topluBekle && !M.rota && !gec, 0, gec);
};

/** Support, garrison, besiegers, camp, a rally's member. */
function birlikDondu(s: DuranSefer, t: number): void {
  const ne = s.kamp
    ? "kamp toplandı, askerlerin kaleye dönüyor"
    : s.topluUye
      ? "ordun kalene dönüyor"
      : s.r.hedef?.kule
        ? `${s.r.kusatma ? "yıkım birliğin" : "garnizon askerlerin"} kaleye dönüyor`
        : "destek askerlerin kaleye dönüyor";
  bilgi(`${s.ad}: ${ne}`);
  destekYerGuncelle(s, destekKaleBul(s));
  const { hedef, km } = s.r;
  let bas = hedef?.o;
  let saniye = s.r.saniye ?? yolSuresi(km ?? 0);
  const yuruyen = s.topluUye && M.ARKA.find((e) => e.r.tgit === s.topluId && !e.donus);
  if (yuruyen) {
    // Not there yet: it turns round where it is.
    bas = arkaNokta(yuruyen);
    saniye = Math.max(1, yuruyen.r.saniye - arkaKalan(yuruyen));
    cikar(M.ARKA, yuruyen);
  }
  if (!bas || !km) {
    cikar(M.SEFER, s);
    seferDegisti();
    return;
  }
  const tip = s.kamp ? "kamp" : "destek";
  yola(s, { p: [bas, donusO(s.r)], km, saniye, hedef: M.benim, tip, ordu: { ...s.ordu }, dostlu: s.dostlu }, t);
}

function toplamaBitti(s: DuranSefer, oran: number, t: number, gec: boolean): void {
  const r = s.r as Rota;
  const maden = r.kaynak!;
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
  const eksik = BV.tasima(s.ordu, d) < BV.kaynakMiktar(maden.sv);
  const govde = `+${tr(miktar)} ${birim} toplandı.${eksik ? "\nTaşıma yetmedi: daha çok Taşıyıcı gönder." : ""}`;
  BV.postaEkle(d, `Toplama · ${s.ad}`, govde, "topla");
  BV.kaydet(d);
  ustGuncelle();
  bilgi(`${s.ad}: +${tr(miktar)} ${birim}`);
  if (tam) madenAlindi(maden);
  const { km, saniye } = r;
  const p: Rota["p"] = [maden.o, donusO(r)];
  const donen = { tip: "topla" as const, ordu: { ...s.ordu }, dostlu: s.dostlu, toplamaId: s.tid };
  yola(s, { p, km, saniye, hedef: M.benim, ...donen }, t, gec);
}
