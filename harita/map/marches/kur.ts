// The marches' part of the map's start: what others call, then the armies themselves, then what goes on while the page lives.

import { ardindan } from "../../core/ardindan";
import { BV } from "../../core/bv";
import { sahipBelli, sahipMi } from "../../core/gorunur";
import { yayimla } from "../../core/kanca";
import { ayniKale } from "../../core/nesil";
import { depo, uyu } from "../../core/yardimci";
import { hatirliyor } from "../../core/yukleme";
import { bilgi } from "../../shell/bilgi";
import { gorunumKosulu } from "../../shell/gorunum";
import { koorKopyala } from "../../shell/pano";
import { koorDunya } from "../dunya/koordinat";
import { TANI } from "../engine/dokunus-tani";
import { kalelerGeldi, kamGit } from "../engine/gezinme";
import { kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { gizliyseBekle } from "../engine/sayfa";
import { UST } from "../engine/ust";
import { panelKur } from "../panel";
import { arkayaAl } from "./arka";
import { cagrilanlarDonsun, yarimIsler } from "./cagir";
import { dagilanSayisi } from "./dagil";
import { baskasiTasidi, ESIT_MS, YOL_AN, yolSakla, yolYukle } from "./depo";
import { destekEsitle } from "./destek";
import { digerYolTik, digerYolYukle } from "./diger";
import { duranHaberKur } from "./duran-haber";
import { duyuruEsitle } from "./duyuru";
import { ogren, olaylar } from "./esitle";
import { gercekKale } from "./hedef";
import { izleKur } from "./izle";
import {
  BEKLEYEN,
  DISARDA,
  seferDegisti,
  seferDinle,
  topluKoy,
  yerindenAl,
  yoldakilerEve,
  yollarHazir,
  yurutenMi,
} from "./kayit";
import { listeKur } from "./liste";
import { planBirak } from "./plan";
import { savasIzleKur } from "./savas-izle";
import { sonucKur } from "./sonuc";
import { tik } from "./tik";
import { madenSavaslari, toplamaKur, toplamalariBildir } from "./toplama";
import { tplYukle } from "./toplama-liste";
import { topluBak, topluEsitle, topluGeriYukle, topluKatilBekleyen, topluKur } from "./toplu";
import { yerelBasla, yerelTopluKur } from "./toplu-bot";
import { yerelOrdular } from "./yerel";

/** Another screen asks to support a player: his castle is shown, as soon as the map has it, and its button pressed. */
async function bvDestekAc(oyuncu: number): Promise<void> {
  for (let i = 0; i < 11; i++) {
    const kale = gercekKale(Number(oyuncu));
    if (kale) {
      for (const id of ["bvposta", "bvik"]) document.getElementById(id)?.classList.remove("acik");
      kamGit(kale.o, () => {
        UST.hedefSec?.(kale.o, true);
        document.querySelector<HTMLElement>("#panel #destek")?.click();
      });
      return;
    }
    await uyu(700);
  }
  bilgi("Bu oyuncunun kalesi haritada bulunamadı");
}
function destekBekleyen(): void {
  const id = Number(depo.oku("brenvald_destekhedef"));
  depo.sil("brenvald_destekhedef");
  if (id) setTimeout(() => void bvDestekAc(id), 400);
}
function bvGelenGit({ x, y }: { x?: number; y?: number }): void {
  if (Number.isFinite(x) && Number.isFinite(y)) kamGit(koorDunya(x!, y!));
}

declare global {
  interface Window {
    bvDestekAc?: typeof bvDestekAc;
    bvGelenGit?: typeof bvGelenGit;
  }
}
/** Armies are discs until the code of their figures is there. */
function figurIste(): void {
  let bekler = true;
  gorunumKosulu(() => !bekler);
  import("./ciz/kur")
    .then(({ figurKur }) => figurKur())
    .catch(() => window.bvKopuk?.())
    .finally(() => {
      bekler = false;
      kareIste();
    });
}
export function seferKur(): void {
  yayimla({ bvDestekAc, bvGelenGit });
  panelKur(koorKopyala);
  TANI.dag = dagilanSayisi;
  for (const kur of [
    listeKur,
    izleKur,
    toplamaKur,
    topluKur,
    yerelTopluKur,
    figurIste,
    savasIzleKur,
    sonucKur,
    duranHaberKur,
  ])
    kur();
  seferDinle(duyuruEsitle);
  seferDinle(oynarken(() => BV.sunucuyaYaz())); // who is out hunting does not fall at home
  Object.assign(UST, { digerYolTik, digerYolYukle: () => void digerYolYukle(true), planBirak });
  ardindan(window, "bvDurumDegisti", () => M.ARKA.length + BEKLEYEN.length + (M.konvoy ? 1 : 0) > 0 && seferDegisti());
}

/** Reads the armies from the store, in the place of whatever is here. */
function oku(): void {
  yoldakilerEve();
  for (const s of [...M.SEFER]) yerindenAl(s);
  topluKoy(null);
  planBirak();
  const bekle = yolYukle();
  if (bekle) yerelBasla(bekle, true);
  if (sahipMi()) {
    madenSavaslari();
    toplamalariBildir();
  }
  seferDegisti();
}
/** Of several windows only the one that plays moves the armies; the others show what it stores. */
let uzakta = false;
const oynarken = (is: () => unknown) => () => {
  if (yurutenMi()) void is();
};
function adimla(): void {
  if (!ayniKale()) return; // the page is about to be left: nobody arrives in the next player's name
  if (!sahipMi()) {
    uzakta = true;
    return;
  }
  if (uzakta) {
    oku();
    cagrilanlarDonsun();
    void ogren(); // who was sent as the player left may have set out since, on a page that stores nothing
    void topluGeriYukle();
  }
  uzakta = false;
  tik();
}

async function geri(): Promise<void> {
  await kalelerGeldi(); // without them a rally has no target
  await topluGeriYukle();
  topluKatilBekleyen();
  destekBekleyen();
  await topluEsitle();
  await destekEsitle();
}

/** The armies come back first: whatever sends troops must know who is out. */
export async function seferBasla(): Promise<void> {
  try {
    oku();
  } catch (e) {
    console.error(e); // they would come back from the server, and stop the map for good
    depo.sil(YOL_AN);
    oku();
  }
  yayimla({ BV_DISARDA: DISARDA, bvYerelOrdular: yerelOrdular });
  // Where a newer castle is on its way these armies are older than its own: stored now, they would pass for moved here since.
  addEventListener("pagehide", () => hatirliyor() || yolSakla());
  addEventListener("pageshow", (o) => {
    if (!o.persisted) return;
    oku(); // the next page has moved them, and whatever happens now must not write the old ones over them
    uzakta = true;
  });
  addEventListener("storage", (o) => o.key === YOL_AN && !sahipMi() && oku());
  const sunucudakiler = ogren()
    .then(() => ogren(olaylar))
    .then(() => ogren(destekEsitle))
    .then(() => kalelerGeldi())
    .then(() => ogren(topluGeriYukle));
  // A killed phone has forgotten what its armies did last: nobody arrives before the server could say so, nor while its newer castle
  // is on the way.
  const enYeni = BV.yasakBak();
  const yeter = uyu(ESIT_MS).then(() => (hatirliyor() ? enYeni : undefined));
  await Promise.race([Promise.all([sunucudakiler, enYeni]), yeter]);
  seferDinle(yolSakla); // from here on the armies in the store are this page's
  yollarHazir();
  yarimIsler();
  const isler: [is: () => unknown, herMs: number, gizliyken?: true][] = [
    [adimla, 1000, true],
    [oynarken(topluBak), 3000, true],
    [digerYolYukle, 1000],
    [oynarken(topluEsitle), 10_000],
    [tplYukle, 20_000],
    [oynarken(destekEsitle), 30_000],
  ];
  for (const [is, her, gizliyken] of isler) {
    const adim = () => void sahipBelli().then(is);
    setInterval(gizliyken ? adim : gizliyseBekle(adim), her);
  }
  void digerYolYukle();
  void tplYukle();
  document.addEventListener("visibilitychange", () => {
    if (!document.hidden) {
      void digerYolYukle(true);
      void sahipBelli().then(() => {
        uzakta ||= baskasiTasidi();
      });
    } else if (M.konvoy && !M.konvoy.kusatma) arkayaAl();
    yolSakla();
  });
  addEventListener("bv-harita-geldi", () => {
    void digerYolYukle(true);
    void geri();
  });
  await geri();
}
