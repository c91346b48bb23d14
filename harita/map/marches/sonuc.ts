// Attacks and scouts: their start on the server, and what they find where they arrive. Battles between players are the
// server's; the device decides only those against castles without one.

import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import { yayimla } from "../../core/kanca";
import { birimleri } from "../../core/kural/birlikler";
import { isi } from "../../core/kural/sefer-turleri";
import { savasSonucu, sonSavaslar, sonucBul } from "../../core/sefer-sonuc";
import type { Olay } from "../../core/sozlesme";
import type { Durum, Ordu } from "../../core/tipler";
import { adet, askerToplam, sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { GORUNME } from "../dunya/koordinat";
import { ciz } from "../engine/kare";
import { M } from "../engine/ortak";
import { ustGuncelle } from "../engine/pus";
import { panelBosalt, panelSefer } from "../panel";
import { afisGoster } from "./afis";
import { dagil } from "./dagil";
import { DIGER_YOL, digerYolHal, HABER_MS, topluSavasi } from "./diger";
import { eveDon } from "./don";
import { seferBaslat } from "./esitle";
import { gozcuVeri, kaleAgir } from "./gozcu";
import { hataYazi } from "./hata";
import { hedefAdi, hedefeYol, koorYaz } from "./hedef";
import { arkaEkle, bekliyor, kayipDus, seferSayisi, yerlesti } from "./kayit";
import type { Hedef, Rota } from "./kayitlar";
import { yukDondu } from "./masraf";
import { NESNE } from "./nesne";
import { dostKarari, yolaCikti, yuruyus } from "./on";
import { sunucuSimdi } from "./sunucu-saati";
import type { Varis, VarisIsi } from "./varis";
import { dusmanMi, uzaklik } from "./yol";

const YEREL_YANGIN_MS = 90_000;

/** The army that the server let go, where it says so. */
export const orduGercek = (yanit: { ordu?: Ordu }, yoksa: Ordu): Ordu =>
  askerToplam(yanit.ordu) ? { ...yanit.ordu } : yoksa;

type SaldiriTuru = "saldiri" | "maden" | "gozcu" | "mgozcu";
/** Sends an attack or a scout. What belongs to another player starts on the server, which also says how long it takes. */
export async function gercekYola(r: Rota & { tur: SaldiriTuru }): Promise<void> {
  const h = r.hedef;
  const hak = BV.orduHakki(BV.yukleOku());
  const gozcu = isi(r).dusman === "gozcu";
  if (gozcu && seferSayisi() >= hak) {
    const dolu = `Ordu hakkın dolu (${seferSayisi()}/${hak})`;
    bilgi(`${dolu}: gözcü de bir ordu hakkı kullanır. Kale 15 ve 20. seviyede artar.`);
    return;
  }
  if (dusmanMi(h) && NESNE.ikKorunuyorum?.()) {
    NESNE.kalkanSor?.(() => void gercekYola(r));
    return;
  }
  if (!h?.gercek) {
    yuruyus(r);
    return;
  }
  const maden = h.madenTid;
  const ordu = r.ordu ?? {};
  const dostlu = !maden && dostKarari(r);
  panelBosalt();
  try {
    const ek = maden ? { toplamaId: maden } : {};
    const yanit = await seferBaslat(h.hesapId!, r.tur, ordu, dostlu, koorYaz(h.o), ek);
    yolaCikti(hedefAdi(h), ` › ${gozcu ? "gözcü" : "ordu"} yolda`);
    const yol = {
      ...hedefeYol(r, yanit.yer),
      ordu: gozcu ? undefined : orduGercek(yanit, ordu),
      saniye: yanit.sure,
      seferId: yanit.id,
      dostlu: gozcu ? undefined : dostlu,
    };
    yuruyus(yol, r.p[1]);
  } catch (e) {
    panelBosalt();
    bilgi(`${gozcu ? "Gözcü gönderilemedi" : "Saldırı başlatılamadı"}: ${hataYazi(e)}`);
  }
}

/**
 * The event that ends a march; null when there is nothing left to settle. When none comes the server is asked once more: an
 * army that it still sees on the road goes back there, because this phone's clock was ahead.
 */
export async function sonucBekle({ r }: Varis): Promise<Olay | null> {
  const id = r.seferId ?? 0;
  let olay: Olay;
  try {
    olay = await BV.olayBekle(id);
  } catch (hata) {
    const giden = await BV.seferGiden().catch(() => null);
    const yolda = giden?.seferler.find((s) => s.id === id);
    if (yolda) {
      yerlesti(r);
      arkaEkle(r, yolda.kalanMs / 1000);
      return null;
    }
    if (giden) throw hata;
    olay = await BV.olayBekle(id); // there was no connection
  }
  if (!bekliyor(r)) return null;
  if (olay.tip === "seferHata") throw new Error(olay.hata);
  return olay;
}

/** The server knows how a battle ends when it begins on the map: its report waits until the player has seen it. */
function bvSavasSuruyor({ z = 0, baslik }: { z?: number; baslik: string }): boolean {
  const k = M.konvoy;
  const savasanlar = [...(k?.kusatma ? [k.r] : []), ...M.ARKA.filter((e) => e.savasT !== undefined).map((e) => e.r)];
  const benim = savasanlar.some(({ seferId }) => {
    const posta = seferId ? sonucBul(seferId)?.posta : undefined;
    return posta?.baslik === baslik && Math.floor(sayi(posta.z)) === Math.floor(z);
  });
  const toplu = () => M.SEFER.some((s) => Math.abs((topluSavasi(s)?.yol.bit ?? Infinity) - z) <= HABER_MS);
  return benim || toplu() || (evdeSavas(z) && M.gorus.zd >= GORUNME);
}
/** Is the own castle, on the screen, under the siege that began at this moment of the server's clock? */
function evdeSavas(z: number): boolean {
  const { benim, gorus } = M;
  if (!benim) return false;
  const [x, y] = gorus.ekran(benim.o);
  if (x < 0 || y < 0 || x > gorus.W || y > gorus.H) return false;
  return DIGER_YOL.some((yol) => {
    if (Math.abs(yol.bit - z) > HABER_MS) return false;
    const hal = digerYolHal(yol, sunucuSimdi());
    return !!hal?.kus && uzaklik(hal.p1, benim.o) < 1;
  });
}
/** Longer than any battle is shown. */
const SAVAS_MS = 60_000;
/** The player's state as it was before the battles that he still watches: the top bar tells their outcome when they are over. */
function bvSavastanOnce(d: Durum): Durum {
  for (const { posta, delta } of sonSavaslar(sunucuSimdi() - SAVAS_MS)) {
    if (!posta || !delta || !bvSavasSuruyor(posta)) continue;
    for (const k of ["dem", "ate", "gum"] as const) d[k] = Math.max(0, sayi(d[k]) - sayi(delta[k]));
    for (const alan of ["suru", "yarali"] as const)
      for (const [b, n] of birimleri(delta[alan])) d[alan][b] = Math.max(0, adet(d[alan][b]) - n);
  }
  return d;
}
declare global {
  interface Window {
    bvSavasSuruyor?: typeof bvSavasSuruyor;
    bvSavastanOnce?: typeof bvSavastanOnce;
  }
}
export function sonucKur(): void {
  yayimla({ bvSavasSuruyor, bvSavastanOnce });
}

function durumYenile(): void {
  window.bvPosta?.("ayni");
  window.bvUstGuncelle?.();
  NESNE.kalkanOku?.();
  ustGuncelle();
}
function yak(h: Hedef, ms: number): void {
  const simdi = Date.now();
  const digerleri = M.YANANLAR.filter((y) => y.o[0] !== h.o[0] || y.o[1] !== h.o[1]);
  M.YANANLAR.splice(0, M.YANANLAR.length, ...digerleri, { o: h.o, bas: simdi, bitis: simdi + ms });
  ciz();
}
const raporHaberi = (ad: string, kazandi: boolean) =>
  bilgi(`⚔ ${ad}: ${kazandi ? "ZAFER" : "yenilgi"} — rapor posta kutunda`);

/** Opens the report of a battle, or the mailbox when it is no longer there. */
export const raporYolu = (posta: Olay["posta"]) => () => {
  const veri = BV.yukleOku().posta?.find((p) => p.z === posta?.z && p.baslik === posta.baslik)?.veri;
  if (veri) window.bvRaporAc?.(veri);
  else window.bvPosta?.();
};

/** Another player's castle. */
async function oyuncuyaVaris(v: Varis): Promise<void> {
  const { r, onde } = v;
  const ad = hedefAdi(r.hedef);
  if (onde) panelSefer(ad, ": savaş sonucu bekleniyor… ");
  try {
    const olay = await sonucBekle(v);
    if (!olay) return;
    const rapor = savasSonucu(olay) ?? {};
    const kazandi = !!rapor.kazandi;
    kayipDus(r, rapor);
    r.zafer = kazandi;
    durumYenile();
    if (kazandi) {
      window.bvPgs?.(window.BV_PGS?.zaferIlk ?? "");
      yak(r.hedef!, BV.YANGIN_DK * 60_000);
    }
    if (onde) {
      afisGoster(kazandi, kazandi ? "ZAFER" : "YENİLGİ");
      const [dem = 0, ate = 0] = rapor.ganimet ?? [];
      const rapora = raporYolu(olay.posta);
      if (kazandi) panelSefer("Zafer!", ` ${aynen(ad)} düştü. +${tr(dem)} Demir, +${tr(ate)} Lav.`, "", rapora);
      else panelSefer("Yenildin.", ` ${aynen(ad)} dayandı.`, "", rapora);
    } else raporHaberi(ad, kazandi);
    eveDon(v, {}, 2600);
  } catch (e) {
    bilgi(`Saldırı yapılamadı: ${hataYazi(e)}`);
    if (onde) panelSefer("", "Ordu geri dönüyor ");
    eveDon(v, {}, 900);
  }
}

/** Rows of the column that fell: after a defeat three of five, else as many as the battle took. */
function kayipSatir(kazandi: boolean, oran: number): Set<number> {
  const dustu = (i: number) => (kazandi ? ((7 * i + 3) % 20) / 20 < oran : (7 * i + 3) % 5 < 3);
  return new Set(Array.from({ length: 200 }, (_, i) => i + 1).filter(dustu));
}

/** A castle without a player. */
function kaleyeVaris(v: Varis): void {
  const { r, onde } = v;
  const h = r.hedef!;
  const ad = hedefAdi(h);
  const d = BV.yukle();
  if (BV.kalkanKalan(d)) BV.kalkanBoz(d);
  const dostlu = !!r.toplu || r.dostlu !== false;
  const rapor = BV.savas(d, sayi(h.seviye, 1), r.toplu ?? 1, ad, r.ordu, kaleAgir(h.o), dostlu);
  const mektup = d.posta?.[0]?.veri;
  if (mektup) mektup.koor = koorYaz(h.o);
  BV.kaydet(d);
  const kazandi = !!rapor.kazandi;
  kayipDus(r, rapor);
  r.zafer = kazandi;
  durumYenile();
  if (!onde) {
    raporHaberi(ad, kazandi);
    eveDon(v);
    return;
  }
  afisGoster(kazandi, kazandi ? "ZAFER" : "YENİLGİ");
  if (kazandi) yak(h, YEREL_YANGIN_MS);
  const sonra = r.toplu
    ? kazandi
      ? "Brenvald çözüldü: herkes kendi kalesine dönüyor"
      : "Herkes kendi kalesine çekiliyor"
    : kazandi
      ? "Sağ kalanlar ganimetle dönüyor"
      : "Sağ kalanlar geri çekiliyor";
  panelSefer(
    kazandi ? "Kazandın!" : "Yenildin.",
    kazandi ? ` ${aynen(ad)} yanıyor.` : ` ${aynen(ad)} dayandı.`,
    sonra,
    raporYolu(d.posta?.[0]),
  );
  if (r.toplu) dagil(r);
  eveDon(v, { kayip: kayipSatir(kazandi, sayi(rapor.oran)) }, 1200);
}
export const savasVarisi: VarisIsi<"savas"> = (v) =>
  (v.r.seferId || v.r.hedef?.gercek ? oyuncuyaVaris : kaleyeVaris)(v);

export const gozcuVarisi: VarisIsi<"gozcu"> = async (v) => {
  const { r, onde } = v;
  if (onde) panelBosalt();
  if (r.seferId) {
    try {
      if (!(await sonucBekle(v))) return;
    } catch (e) {
      bilgi(`Gözcü raporu alınamadı: ${hataYazi(e)}`);
    }
  } else {
    const d = BV.yukle();
    const { veri, baslik, govde } = gozcuVeri(r.hedef!, d);
    BV.postaEkle(d, baslik, govde, "gozcu", veri);
    BV.kaydet(d);
  }
  eveDon(v, {}, 900);
};

/** Help with resources. The army does not wait for the receiver's thanks. */
export const yardimVarisi: VarisIsi<"yardim"> = (v) => {
  const ad = hedefAdi(v.r.hedef);
  if (v.onde) panelSefer(ad, ": kaynak bırakıldı.", "Geri dönülüyor");
  eveDon(v, {}, 700);
  BV.olayBekle(v.r.seferId ?? 0).then(
    (olay) => {
      durumYenile();
      const geldi = olay.tip !== "seferHata";
      if (!geldi) yukDondu(v.r);
      bilgi(geldi ? `📦 ${ad}: yardım teslim edildi` : `Yardım ulaşamadı: ${olay.hata}`);
    },
    () => {},
  );
};

export const ziyaretVarisi: VarisIsi<"ziyaret"> = (v) => {
  const { seferId, hedef } = v.r;
  const ad = hedefAdi(hedef);
  if (v.onde) panelSefer(ad, ": varıldı.", "Geri dönülüyor");
  eveDon(v, {}, 700);
  // A battle over a mine: the army does not wait for its report.
  if (!seferId) return;
  BV.olayBekle(seferId).then(
    (olay) => {
      durumYenile();
      if (olay.tip === "seferHata") bilgi(`Saldırı yapılamadı: ${olay.hata}`);
      else raporHaberi(ad, !!savasSonucu(olay)?.kazandi);
    },
    () => {},
  );
};
