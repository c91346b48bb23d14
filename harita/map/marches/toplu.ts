// Rallies. Founder: the rally gathers at his castle (`M.topluBekle`), then leaves as one army. Member: his army walks to the
// founder and stands there (`katilim`) until the rally is over.

import { gelisi, type IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { aynen, cevir, oyuncuAdi, terim } from "../../core/dil";
import { sonucaDek } from "../../core/israr";
import { TOPLU_DK } from "../../core/kural/sinirlar";
import { topluSonucu } from "../../core/sefer-sonuc";
import type { Toplu, Yanit } from "../../core/sozlesme";
import type { Ordu } from "../../core/tipler";
import { arasi, askerToplam, depo, saatYaz, sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h, type Isaret } from "../../shell/isaret";
import { odeyerek } from "../../shell/odenen";
import { kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { ustGuncelle } from "../engine/pus";
import { panelBosalt, panelTazele, panelYaz, ykHucre, ykKart, ykSat } from "../panel";
import { seferBitir } from "./bitir";
import { topluSavasi } from "./diger";
import { ogren, olaylar } from "./esitle";
import { hataYazi, taze } from "./hata";
import { gercekKale, hedefAdi, hedefeYol, koorYaz } from "./hedef";
import {
  arkaEkle,
  ayir,
  duranEkle,
  geriCagrilan,
  katilanYol,
  seferDegisti,
  seferVar,
  topluKoy,
  yerindenAl,
} from "./kayit";
import type { DuranSefer, Hedef, Rota, TopluBekle } from "./kayitlar";
import { masrafAl, masrafOde } from "./masraf";
import { NESNE } from "./nesne";
import { dostKarari, yolaCikti, yuruyus } from "./on";
import { planBirak } from "./plan";
import { yerelBasla } from "./toplu-bot";
import { type VarisIsi, varis } from "./varis";
import { kaleden, sureYaz, uzaklik, yolSuresi } from "./yol";

const EN_COK = 10;
/** A rally that is still missing from the server's list so long after its departure never left. */
const KAYIP_MS = 10_000;

const topluAdi = (kisi: number): string =>
  kisi === 3 ? "Küçük Brenvald" : kisi === 1 ? "Tek Kişilik Brenvald" : "Brenvald";

/** The card on which the founder chooses how long his rally gathers. */
export function topluAc(r: Rota, hedef: Hedef, dk = TOPLU_DK[0]!): void {
  const secim = (m: number) => h`<button id="dk${m}" class="${m === dk && "bv-altin"}">${`${m} dk`}</button>`;
  panelYaz(
    ykKart({
      ikon: "kilic",
      baslik: `Brenvald › ${hedefAdi(hedef)}`,
      koor: koorYaz(hedef.o),
      govde: h`<b>Toplanma süresi</b><div class="yk-dug sec">${TOPLU_DK.map(secim)}</div>
        <p>İttifak üyelerin Katıl düğmesiyle ordularını senin kalene gönderir; Brenvald hepsiyle senin kalenden yola çıkar.</p>
        <p>Ne kadar çok kişi katılırsa o kadar güçlü: 1-2 kişi +%20, 3-4 kişi +%30, 5+ kişi +%40</p>`,
      dugme: h`<button id="tvz">Vazgeç</button><button class="bv-altin" id="tac">Brenvald aç</button>`,
    }),
    {
      ...Object.fromEntries(TOPLU_DK.map((m) => [`dk${m}`, () => topluAc(r, hedef, m)])),
      tac: () => masrafOde(r.ordu!) && topluBaslat(r, hedef, EN_COK, dk),
      tvz: () => window.bvPanelKapat?.(),
    },
  );
}

/** Opens a rally of `kisi` places that leaves after `dk` minutes. */
export function topluBaslat(yol: Rota, hedef: Hedef, kisi: number, dk: number): void {
  const r = kaleden({ ...yol, dostlu: dostKarari(yol) });
  if (hedef.gercek && hedef.hesapId) void topluGercek(r, hedef, kisi, dk);
  else yerelBasla({ r0: r, b: hedef, kisi, sure: 60 * dk, bitis: Date.now() + 60_000 * dk });
}

async function topluGercek(r: Rota, b: Hedef, kisi: number, dk: number): Promise<void> {
  panelBosalt();
  const birak = ayir(r.ordu ?? {});
  const govde = { hedefId: b.hesapId!, kisi, dk, ordu: r.ordu ?? {}, dostlu: !!r.dostlu, koor: koorYaz(b.o) };
  const iade = kisi === 1 ? { urun: "ttas" } : { ate: masrafAl(r.ordu) };
  try {
    const { yanit, gec } = await odeyerek("POST /toplu/ac", (ik) => BV.topluSunucu("ac", { ...govde, ik }), { iade });
    const { id, sure } = yanit;
    if (gec) await ogren(topluGeriYukle); // it has gathered for a while, or left
    if (sayi(M.topluBekle?.id) >= id || bitenler.has(id)) return; // the server has let him open another one since
    bekle({ r0: r, b, kisi, id, sure, bitis: Date.now() + (gec ? 0 : 1000 * sure) });
  } catch (e) {
    planBirak();
    bilgi(`Brenvald kurulamadı: ${hataYazi(e)}`);
    if ((e as IstekHatasi).kod === 409) await ogren(topluGeriYukle); // another phone may have opened the one in the way
    kareIste();
  } finally {
    birak();
  }
}
/** The server's rallies, with the times that are left by now; null when it gave no answer. */
async function listeAl(): Promise<Yanit<"GET /toplu"> | null> {
  const yanit = await taze(BV.topluListe);
  const gecen = yanit ? Math.round((Date.now() - gelisi(yanit)) / 1000) : 0;
  for (const t of yanit?.liste ?? []) {
    t.kalan -= gecen;
    if (t.varis) t.varis -= gecen;
  }
  return yanit;
}

// The founder's wait

let kayit: Toplu | undefined;
function bekle(t: TopluBekle, bilinen?: Toplu): void {
  topluKoy(t);
  planBirak();
  kayit = bilinen;
  seferDegisti();
  topluGoster();
}
const suren = (t: TopluBekle) => M.topluBekle === t;

function bekleKarti(t: TopluBekle): Isaret {
  const uyeler = kayit?.uyeler ?? [{ ad: cevir("Sen"), asker: askerToplam(t.r0.ordu) }];
  const asker = uyeler.reduce((n, u) => n + sayi(u.asker), 0);
  return ykKart({
    ikon: "kilic",
    baslik: `${topluAdi(t.kisi)} hazırlanıyor`,
    govde: h`${ykSat(ykHucre("kilic", "Hedef", hedefAdi(t.b)))}
      ${ykSat(ykHucre("kumsaati", "Yola çıkış", saatYaz((t.bitis - Date.now()) / 1000)))}
      <p>${`Katılanlar (${uyeler.length})`}${asker > 0 && ` · ${tr(asker)} asker`}<br />
      <span data-cevirme>${uyeler.map((u) => oyuncuAdi(u.ad)).join(", ")}</span></p>
      ${t.kisi > 1 && h`<p><small>Üyeler ittifak sohbetindeki Katıl düğmesiyle katılır</small></p>`}`,
    dugme: h`<button id="tip">İptal et</button>`,
  });
}
/** The rally that gathers, with its clock and the way to call it off. */
export function topluGoster(): void {
  const t = M.topluBekle;
  if (t?.id) panelYaz(bekleKarti(t), { tip: () => topluIptal(t) });
}
function topluSaati(): void {
  const t = M.topluBekle;
  if (t?.id && document.getElementById("tip")) panelTazele(bekleKarti(t));
}
function topluBitti(yazi: string): void {
  if (M.topluBekle?.id) bitenler.add(M.topluBekle.id);
  topluKoy(null);
  panelBosalt();
  seferDegisti();
  bilgi(yazi);
}
const iptalEdildi = (t: TopluBekle) =>
  topluBitti(t.kisi === 1 ? "Brenvald iptal edildi · Brenvald Taşı çantana döndü" : "Brenvald iptal edildi");
async function topluIptal(t: TopluBekle): Promise<void> {
  const govde = { id: t.id! };
  try {
    const { tamam } = await sonucaDek("/toplu/iptal", govde, () => BV.topluSunucu("iptal", govde));
    if (!suren(t)) return;
    if (!tamam) {
      bilgi("Brenvald yola çıktı: iptal edilemez");
      return;
    }
    iptalEdildi(t);
    if (t.kisi === 1) void BV.olayCek();
  } catch (e) {
    bilgi(`İptal edilemedi: ${hataYazi(e)}`);
  }
}

/** Three and four ride with the small giant, the others with the great one. */
const duzeni = (n: number): 3 | 5 => (n >= 3 && n < 5 ? 3 : 5);
/** The army that a rally becomes. */
function topluYolu(r: Rota, t: Toplu | undefined, seferId?: number): Rota {
  const n = t?.uyeler.length ?? 1;
  const ordu = askerToplam(t?.ordu) ? { ...t!.ordu } : r.ordu;
  const dostlu = (t ?? r).dostlu !== false;
  return { ...r, tur: "brenvald", ordu, toplu: duzeni(n), topluN: n, seferId, dostlu };
}
/** The rally sets off. */
function topluCikti(r: Rota, t: Toplu, b: Hedef): void {
  bitenler.add(t.id);
  topluKoy(null);
  panelBosalt(); // the card on which it gathered
  yolaCikti(topluAdi(t.kisi), ` yolda › ${hedefAdi(b)} · ${tr(t.asker)} asker`);
  yuruyus({ ...topluYolu(hedefeYol(r, t.yer), t, t.seferId), saniye: Math.max(1, sayi(t.varis, 1)) });
}
/**
 * It left the server's list: its battle was over before this page woke, it never set off, or it was called off, because its
 * founder has left the alliance or by another phone of his.
 */
async function topluKayip(t: TopluBekle): Promise<void> {
  const yanit = await BV.olaySor();
  const olay = topluSonucu(t.id!);
  if (!suren(t)) return;
  if (!olay) {
    if (!yanit) return; // what became of it is not known: asked again with the next list
    if (Date.now() < t.bitis) iptalEdildi(t);
    else if (Date.now() > t.bitis + KAYIP_MS) topluBitti("Brenvald yola çıkamadı");
    return;
  }
  bitenler.add(t.id!);
  topluKoy(null);
  panelBosalt();
  const savas = arasi(sayi(olay.posta?.z), t.bitis, Date.now());
  void varis({ r: topluYolu(t.r0, kayit, olay.sefer), t: savas, onde: false, gec: true });
}
/** Every 3 s, also while the page is hidden: an army must not miss its own rally. */
export async function topluBak(): Promise<void> {
  const t = M.topluBekle;
  if (!t?.id) return;
  const yanit = await listeAl();
  if (!yanit || !suren(t)) return;
  const bu = yanit.liste.find((x) => x.id === t.id);
  if (bu?.durum === "yolda" && bu.seferId) topluCikti(t.r0, bu, t.b);
  else if (bu) kayit = bu;
  else await topluKayip(t);
}

/** Rallies that are over here. A list that was asked for earlier must not bring them back. */
const bitenler = new Set<number>();
/**
 * After a reload the server tells of the own rally: it goes on gathering here, or is on its way. False when it gave no
 * answer.
 */
export async function topluGeriYukle(): Promise<boolean> {
  const yanit = await listeAl();
  const benim = (yanit?.liste ?? []).filter((x) => x.ordu && !bitenler.has(x.id) && !geriCagrilan.has(x.id));
  const t = benim.find((x) => x.benKurucu);
  if (t && !M.topluBekle && M.benim) geriYukle(t);
  // Joined from another phone, or with an answer that got lost.
  for (const x of benim)
    if (!x.benKurucu && !uyeligi(x.id))
      uyeEkle(x, { ...x.ordu }, gercekKale(x.kurucuId), { yola: x.durum === "yolda" });
  return !!yanit;
}
function geriYukle(t: Toplu): void {
  const hedef = gercekKale(t.hedefId);
  if (!hedef || (t.seferId && seferVar(t.seferId))) return;
  const p: Rota["p"] = [M.benim!.o, hedef.o];
  const km = uzaklik(...p);
  const r: Rota = {
    tur: "brenvald",
    p,
    km,
    saniye: yolSuresi(km),
    hedef,
    ordu: { ...t.ordu },
    dostlu: t.dostlu !== false,
  };
  if (t.durum === "yolda" && t.seferId) topluCikti(r, t, hedef);
  else bekle({ r0: r, b: hedef, kisi: t.kisi, id: t.id, sure: t.kalan, bitis: Date.now() + 1000 * t.kalan }, t);
}

// Members

const uyeligi = (id: number): DuranSefer | undefined => M.SEFER.find(({ r }) => r.tur === "katilim" && r.tgit === id);

/** Sends an army to the rally of a friend. */
function bvTopluKatilGercek(t: Toplu): void {
  if (t.ben || uyeligi(t.id)) {
    bilgi("Bu Brenvald’ya zaten katıldın");
    return;
  }
  const kale = gercekKale(t.kurucuId);
  const cikis = Date.now() + 1000 * t.kalan;
  const yol = kale ? yolSuresi(uzaklik(M.benim!.o, kale.o)) : 0;
  if (yol > t.kalan) {
    bilgi(`Ordun yetişemez: yol ${sureYaz(yol)}, Brenvald ${sureYaz(t.kalan)} sonra yola çıkıyor`);
    return;
  }
  const sec = () =>
    NESNE.orduSec?.(
      {
        baslik: "Brenvald’ya katıl",
        hedef: aynen(t.hedef),
        dugme: "Katıl",
        amblem: "toplu",
        dostKalir: true,
        yol: kale && yol,
      },
      (ordu) => katil(t, cikis, ordu, kale, yol),
    );
  // Asked before he pays for the way. The server breaks every member's shield, but only when the rally marches off.
  NESNE.kalkanSor?.(sec, true);
}
/** A member's army counts as standing with the founder from the moment at which it leaves. */
function uyeEkle(
  t: Toplu,
  ordu: Ordu,
  kale: Hedef | undefined,
  ek: Partial<DuranSefer> = {},
  saniye?: number,
  yer?: [number, number],
): void {
  const ev = M.benim!.o;
  const km = kale ? uzaklik(ev, kale.o) : 0;
  const yol: Rota = {
    tur: "katilim",
    tgit: t.id,
    p: [ev, kale?.o ?? ev],
    km,
    saniye: saniye ?? yolSuresi(km),
    hedef: kale ?? null,
    ordu,
    dostlu: false,
  };
  const r = hedefeYol(yol, yer);
  const eski = uyeligi(t.id);
  if (eski) yerindenAl(eski); // a list told of it before the answer came
  const simdi = Date.now();
  const uye = { ad: `Brenvald · ${aynen(t.hedef)}`, t0: simdi, sure: Infinity, topluCikis: simdi + 1000 * t.kalan };
  duranEkle({ ...uye, r, ordu, dostlu: false, ...ek });
  if (kale && saniye) arkaEkle({ ...r });
}
async function katil(t: Toplu, topluCikis: number, secilen: Ordu, kale: Hedef | undefined, yol: number): Promise<void> {
  const birak = ayir(secilen);
  const iade = { ate: masrafAl(secilen) };
  const govde = { id: t.id, ordu: secilen };
  try {
    const sonuc = await odeyerek("POST /toplu/katil", (ik) => BV.topluSunucu("katil", { ...govde, ik }), { iade });
    const { yanit, gec } = sonuc;
    geriCagrilan.delete(t.id); // he may have left it since he asked, and be back by this answer
    planBirak();
    panelBosalt();
    if (gec) {
      await ogren(topluGeriYukle); // tells how far he has come, if it is not over
      await ogren(olaylar); // until it is known who fell nobody else can be sent in his place
      return;
    }
    const saniye = Math.max(1, sayi(yanit.yol, yol));
    uyeEkle(t, { ...(yanit.ordu ?? secilen) }, kale, { topluCikis }, saniye, yanit.yer);
    const yazi = `Ordun ${aynen(hedefAdi(kale))} kalesine yürüyor (${terim(sureYaz(saniye))}) · Brenvald oradan yola çıkacak`;
    bilgi(kale ? yazi : "Ordun Brenvald’ya katıldı · sonuç posta kutuna gelecek");
  } catch (e) {
    bilgi(`Katılamadın: ${hataYazi(e)}`);
  } finally {
    birak();
  }
}
export const katilimVarisi: VarisIsi<"katilim"> = ({ r }) => {
  const nereye = r.hedef ? `${aynen(hedefAdi(r.hedef))} kalesine` : "Brenvald kurucusuna";
  bilgi(`⚔ Ordun ${nereye} vardı · Brenvald ile yola çıkacak`);
};

/** Keeps the own memberships in step with the server's list. */
export async function topluEsitle(): Promise<void> {
  if (!M.SEFER.some((s) => s.r.tur === "katilim")) return;
  const basi = Date.now();
  const yanit = await listeAl();
  if (!yanit) return;
  let degisti = false;
  for (const s of [...M.SEFER]) {
    const { r } = s;
    if (r.tur !== "katilim" || s.geriBekle || s.t0 >= basi) continue;
    const t = yanit.liste.find((x) => x.id === r.tgit);
    const yuruyen = katilanYol(r);
    if (t?.ben) {
      if (t.durum !== "yolda" || s.yola) continue;
      s.yola = true;
      window.bvIttifakEsitle?.().catch(() => {}); // the alliance's shield no longer covers him
      if (yuruyen) yerindenAl(yuruyen);
    } else if (!s.yola && Date.now() < sayi(s.topluCikis) && s.r.km) {
      s.cikti = true;
      void seferBitir(s, 1, 0, `${s.ad}: Brenvald iptal edildi, ordun kalene dönüyor`);
    } else if (topluSavasi(s)) {
      setTimeout(() => void topluEsitle(), topluSavasi(s)!.kalanMs); // he watches it first, as the founder does
      continue;
    } else {
      // Over, perhaps while nobody looked.
      if (!(await BV.olaySor())) continue; // until it is known who fell nobody else can be sent in his place
      if (!yerindenAl(s)) continue;
      if (yuruyen) yerindenAl(yuruyen);
      bilgi(`${s.ad}: bitti, sağ kalanlar kalende`);
    }
    degisti = true;
  }
  if (!degisti) return;
  seferDegisti();
  ustGuncelle();
}

const BEKLEYEN_KATIL = "brenvald_toplukatil";
/** The alliance window sent the player here to join. */
export function topluKatilBekleyen(): void {
  const istek = depo.json<{ t?: number; tp?: Toplu }>(BEKLEYEN_KATIL);
  depo.sil(BEKLEYEN_KATIL);
  const gecen = (Date.now() - sayi(istek?.t)) / 1000;
  if (istek?.tp && gecen < 60) bvTopluKatilGercek({ ...istek.tp, kalan: istek.tp.kalan - gecen });
}

declare global {
  interface Window {
    bvTopluKatilGercek?: typeof bvTopluKatilGercek;
  }
}
export function topluKur(): void {
  window.bvTopluKatilGercek = bvTopluKatilGercek;
  setInterval(topluSaati, 1000);
}
