// What is asked before an army leaves: may this castle be attacked, and does the player give up his own shield for it?

import { gecici, type IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { aynen, cevir } from "../../core/dil";
import { retMi } from "../../core/retler";
import type { Ordu } from "../../core/tipler";
import { jeton, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import type { Maden, Yer } from "../dunya/kayitlar";
import { koor } from "../dunya/koordinat";
import { kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { ogren } from "../marches/esitle";
import { hataYazi, israrla, uyudu } from "../marches/hata";
import { TATIL } from "../marches/hedef";
import { arkayaKoy, ayir, evdenOrdu, seferDegisti, seferSayisi, yurutenMi } from "../marches/kayit";
import type { RotaTur } from "../marches/kayitlar";
import { masrafIade } from "../marches/masraf";
import { NESNE } from "../marches/nesne";
import { dostKarari, yuruyus } from "../marches/on";
import { gercekYola } from "../marches/sonuc";
import { toplamaVar } from "../marches/toplama";
import { kalanMiktar, kalanYatak, sorulanMadenler, tplYukle } from "../marches/toplama-liste";
import { topluBaslat } from "../marches/toplu";
import { kaleden } from "../marches/yol";
import { ikKorunan } from "../yerler/ittifak-harita";
import { kaleAdi } from "../yerler/kale-ad";
import { orduSec } from "./ordu-sec";

const MADEN_RESMI = ["demirkan", "atessu", "gumus"].map((ad) => `gorsel/maden-${ad}.webp`);

/** A refusal and when it holds: the first that does is said. */
type Engeller = readonly (readonly [engelli: boolean, neden: string])[];
const ilkEngel = (e: Engeller): string => e.find(([engelli]) => engelli)?.[1] ?? "";

const KALKANLI = "Bu kalenin kalkanı açık: saldırılamaz";
/** Only what the server has told counts: a castle whose shield is down must not look safe. */
const kalkanli = (h: Saldirilan) => !!h.gercek && (!!h.kalkanli || (!!h.ikKorur && ikKorunan(h)));
const DOST = "Dost ittifaka saldırılamaz";
const dostu = (etiket: string | undefined) => M.ikIliski.get(etiket ?? "") === "dost";
const korumali = (h: Pick<Yer, "seviye">) => (h.seviye || 1) <= BV.YENI_KORUMA;

type Saldirilan = Pick<Yer, "seviye" | "gercek" | "tatil" | "kalkanli" | "ikKorur" | "ittifakKisa">;
export const saldiriEngeli = (h: Saldirilan, kaleSv: number): string =>
  ilkEngel([
    [
      kaleSv <= BV.YENI_KORUMA,
      `Yeni oyuncu korumasındasın: kalen ${BV.YENI_KORUMA}. seviyeyi geçene kadar kalelere saldıramazsın`,
    ],
    [!!h.gercek && !!h.tatil, TATIL],
    [kalkanli(h), KALKANLI],
    [korumali(h), `Bu kale yeni oyuncu korumasında (Sv ${BV.YENI_KORUMA} ve altına saldırılamaz)`],
    [dostu(h.ittifakKisa), DOST],
  ]);
export const topluEngeli = (h: Saldirilan, kaleSv: number): string =>
  ilkEngel([
    [kaleSv <= BV.YENI_KORUMA, "Yeni oyuncu korumasındasın: kalelere saldıramazsın"],
    [korumali(h), "Bu kale yeni oyuncu korumasında"],
    [!!h.gercek && !!h.tatil, TATIL],
    [kalkanli(h), KALKANLI],
    [dostu(h.ittifakKisa), DOST],
  ]);
export const gozcuEngeli = (h: Saldirilan): string =>
  ilkEngel([
    [!!h.gercek && !!h.tatil, TATIL],
    [dostu(h.ittifakKisa), DOST],
  ]);

/**
 * Breaking the own shield is asked about once; `sonra` runs when that is settled. With `kalir` it holds until the server breaks
 * it.
 */
export function kalkanSor(sonra: () => void, kalir = false): void {
  const kalkan = BV.kalkanKalan(BV.yukle()) > 0;
  const ittifak = !!NESNE.ikKorunuyorum?.();
  if (!kalkan && !ittifak) {
    sonra();
    return;
  }
  const ne = !ittifak
    ? "kalkanı"
    : kalkan
      ? "kalkanını ve ittifak korumanı"
      : "ittifak kalkanının seni koruyan kısmını";
  const yerelBoz = () => {
    durumDegistir((d) => BV.kalkanBoz(d));
    NESNE.kalkanOku?.();
    kareIste();
    sonra();
  };
  window.bvOnay?.(
    `⚠️ ${kalkan ? "KALKANINI" : "İTTİFAK KORUMANI"} BOZUYORSUN!
Saldırı ve gözcü ${ne} kaldırır${ittifak ? " (diğer üyeler korunmaya devam eder)" : ""}. ${BV.KALKAN_YASAK_DK} dakika boyunca yeni kalkan açamazsın.
(Yaratık, canavar, toplama ve destek kalkanı bozmaz.)`,
    async () => {
      if (kalir) {
        sonra();
        return;
      }
      if (ittifak)
        try {
          await BV.ikKalkanBoz();
          const kayit = window.bvIttifakOku?.();
          if (kayit) window.bvIttifakYaz?.({ ...kayit, korumam: false });
        } catch (e) {
          bilgi(`Koruma bozulamadı: ${hataYazi(e)}`);
          return;
        }
      yerelBoz();
    },
    "Kalkanı boz",
  );
}

/** The same before a castle. Who has no march left hears that from `sonra`, and keeps his shield. */
export function kaleyeSor(sonra: () => void): void {
  if (seferSayisi() < BV.orduHakki(BV.yukleOku())) kalkanSor(sonra);
  else sonra();
}

/** The same for what belongs to an alliance: the own shield is not given up for an attack that the server refuses. */
export function ittifakaSaldir(etiket: string, sonra: () => void): void {
  if (dostu(etiket)) bilgi(DOST);
  else kalkanSor(sonra);
}

/** The mine is registered before the army leaves, so that two armies don't meet there by accident. */
async function toplamayaYolla(r: RotaTur<"topla"> & { ordu: Ordu }): Promise<void> {
  const { kaynak: maden, ordu } = r;
  const plan = BV.toplamaHesap(kalanYatak(maden), ordu, !!r.dostlu);
  const [mx, my] = koor(maden.o);
  const birak = ayir(ordu);
  const kayit = {
    mx,
    my,
    tur: maden.tur,
    sv: maden.sv,
    ordu,
    dostlu: !!r.dostlu,
    sure: Math.round(plan.sure),
    yol: Math.max(1, Math.round(r.saniye)),
    miktar: Math.round(plan.hedefMiktar * BV.kaynakKat(maden)),
    oto: 1 as const,
    ik: jeton(),
  };
  // So long it digs, whatever the answer is: others may have left little there.
  Object.assign(r, { tplSure: plan.sure, tplMiktar: plan.hedefMiktar });
  sorulanMadenler.add(kayit.ik);
  const soruldu = Date.now();
  let ayrildi = false;
  /** Who leaves the map before the answer has sent his army all the same. */
  const ayrilinca = () => {
    ayrildi = true;
    birak();
    yuruyus({ ...r, tplIk: kayit.ik });
  };
  const soru = new AbortController();
  addEventListener("pagehide", ayrilinca, { once: true, signal: soru.signal });
  try {
    const yanit = await israrla(() => BV.toplamaBasla(kayit));
    if (yanit?.id) {
      const tplMiktar = kalanMiktar(maden, plan.hedefMiktar, yanit.miktar);
      Object.assign(r, { tplRez: yanit.id, tplOto: !!yanit.oto, tplMiktar, ordu: yanit.ordu ?? evdenOrdu(ordu) });
    }
    void tplYukle();
  } catch (e) {
    const { message: hata } = e as IstekHatasi;
    // Behind another screen nobody sets out: what the server knows of all the same, the map learns when it is back.
    if (!ayrildi && (retMi("madenDolu", hata) || !yurutenMi())) {
      birak();
      masrafIade(ordu);
      bilgi(`⛏ ${hata}`);
      return;
    }
    if (gecici(e as IstekHatasi)) r.tplIk = kayit.ik; // the mine may be its own all the same
  } finally {
    soru.abort();
    sorulanMadenler.delete(kayit.ik);
  }
  if (ayrildi) return;
  const { tplRez } = r;
  const gec = uyudu(soruldu);
  if (gec && tplRez) await ogren(); // where it is by now
  birak();
  if (!gec) yuruyus(r);
  else if (!tplRez || !toplamaVar(tplRez)) {
    r.ordu = evdenOrdu(ordu);
    arkayaKoy({ r, kalan0: r.saniye, t0: soruldu });
    seferDegisti();
  }
}

export function saldir(r: RotaTur<"saldiri">, h: Yer): void {
  const engel = saldiriEngeli(h, BV.yukle().kale);
  if (engel) {
    bilgi(engel);
    return;
  }
  kaleyeSor(() =>
    orduSec(
      {
        baslik: "Saldırı",
        hedef: aynen(kaleAdi(h)),
        dugme: "Saldır",
        amblem: "saldiri",
        yol: r.saniye,
        dostSecilir: true,
        tasla: (ordu) => topluBaslat({ ...r, ordu }, h, 1, 1),
        tasYol: kaleden(r).saniye,
      },
      (ordu) => void gercekYola({ ...r, ordu }),
    ),
  );
}
/** As headings write it: "Demir Yatağı". Other languages know the name as it is. */
export const madenAdi = ({ tur }: Maden): string => {
  const ad = BV.KAYNAK_AD[tur];
  return cevir(ad) === ad ? ad.replace(/(^|\s)\S/g, (c) => c.toLocaleUpperCase("tr")) : ad;
};
export function topla(r: RotaTur<"topla">): void {
  const maden = r.kaynak;
  const kay = kalanYatak(maden);
  orduSec(
    {
      baslik: madenAdi(maden),
      dugme: "Topla",
      amblem: "kaynak",
      yol: r.saniye,
      dostSecilir: true,
      kart: {
        tip: "kaynak",
        resim: MADEN_RESMI[maden.tur]!,
        arka: "os-arka-kaynak",
        sv: maden.sv,
        miktar: tr(kay.kalan),
        kay,
      },
    },
    (ordu) => {
      const giden = { ...r, ordu };
      giden.dostlu = dostKarari(giden);
      void toplamayaYolla(giden);
    },
  );
}
