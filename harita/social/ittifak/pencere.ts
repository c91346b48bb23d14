// The alliance window: its frame and tabs. What stands in a tab is told by the file of that tab.
import { BV } from "../../core/bv";
import { sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h, type Isaret } from "../../shell/isaret";
import { type Secim, secenekler, sekmeler } from "../../shell/parca";
import { type Eylem, type Icerik, type Pencere, pencereAc, pencereBul } from "../../shell/pencere";
import type { IttifakKaydi } from "../ittifak-kayit";
import { disaridaAlt, disaridaCiz, disaridaEylemler } from "./disarida";
import { bagis, magaza, teknoloji } from "./ekonomi";
import { genel } from "./genel";
import { kule } from "./kule";
import { diplomasi, gunluk, hedef, hediye } from "./listeler";
import {
  kayit,
  kunye,
  listeUnut,
  SEKMELER,
  type Sekme,
  type SekmeAdi,
  sekmeIkonu,
  topluYukle,
  veri,
  yetkiVar,
} from "./ortak";
import { savas } from "./savas";
import { uyeler } from "./uyeler";
import "./ittifak.css";

const SEKME: Record<SekmeAdi, Sekme> = {
  genel,
  uye: uyeler,
  savas,
  magaza,
  kule,
  tek: teknoloji,
  bagis,
  hediye,
  hedef,
  dip: diplomasi,
  gunluk,
};
const BARDA = 4;
const sekmeMi = (k: string | undefined): k is SekmeAdi => !!k && Object.hasOwn(SEKME, k);

let secili: SekmeAdi = "genel";
let menuAcik = false;

const sayisi = (k: IttifakKaydi, sekme: string): number => {
  if (sekme === "hediye") return sayi(k.hediye);
  return sekme === "uye" && yetkiVar("uye") ? (k.basvurular ?? []).length : 0;
};

function bar(k: IttifakKaydi): Isaret {
  const hepsi = SEKMELER.slice(0, -1).map(([ad, yazi]): Secim => [ad, yazi, sekmeIkonu(ad), sayisi(k, ad)]);
  const [barda, menude] = [hepsi.slice(0, BARDA), hepsi.slice(BARDA)];
  const fazla: Secim = ["fazla", "Daha fazla", sekmeIkonu("fazla"), menude.reduce((t, s) => t + sayisi(k, s[0]), 0)];
  const isaretli = menuAcik || menude.some(([ad]) => ad === secili) ? "fazla" : secili;
  return h`${menuAcik && h`<div class="ikmenu" data-is="menukapat">${secenekler(menude, secili, "sekme")}</div>`}${sekmeler([...barda, fazla], isaretli)}`;
}

function ozet(k: IttifakKaydi): Isaret {
  const uye = k.uyeler ?? [];
  const rutbe = BV.ikRutbe(k.benRol ?? "");
  return h`<div class="ikozet"><span>Sv <b>${k.sv || 1}</b></span><span>Üye <b>${`${uye.length} / ${k.sinir || 50}`}</b></span><span>Güç <b>${tr(uye.reduce((t, u) => t + sayi(u.guc), 0))}</b></span><span>Rütbe <b class="r${rutbe}">R${rutbe}</b></span></div>`;
}

function icerik(): Icerik {
  const k = kayit();
  if (!k) return { ad: "İTTİFAK", amblem: "gorsel/mg/menu-ittifak.webp", ic: disaridaCiz(), alt: disaridaAlt() };
  const [, baslik] = SEKMELER.find(([ad]) => ad === secili)!;
  const menude = SEKMELER.findIndex(([ad]) => ad === secili) >= BARDA;
  return {
    ad: kunye(k),
    amblem: BV.amblemSrc(k.amblem ?? "") || "gorsel/mg/menu-ittifak.webp",
    ic: h`${ozet(k)}<div id="ik-${secili}">${menude && h`<h2>${baslik}</h2>`}${SEKME[secili].ciz(k)}</div>`,
    alt: bar(k),
  };
}

const EYLEMLER: Record<string, Eylem> = {
  sekme(e, p) {
    const { k } = e.dataset;
    if (k === "fazla") {
      menuAcik = !menuAcik;
      return;
    }
    if (!sekmeMi(k)) return;
    menuAcik = false;
    if (k !== secili) p.kap.querySelector(".pgov")!.scrollTop = 0;
    secili = k;
  },
  menukapat() {
    menuAcik = false;
  },
  yeniden: (e) => listeUnut(e.dataset.ad as Parameters<typeof listeUnut>[0]),
};
/** Several tabs have a button of the same name: the one in sight is meant. */
const eylem =
  (ad: string): Eylem =>
  (e, p) =>
    (kayit() ? SEKME[secili].eylemler : disaridaEylemler)?.[ad]?.(e, p);
const ADLAR = [disaridaEylemler, ...Object.values(SEKME).map((s) => s.eylemler ?? {})].flatMap((e) => Object.keys(e));
const HEPSI: Record<string, Eylem> = { ...Object.fromEntries(ADLAR.map((ad) => [ad, eylem(ad)])), ...EYLEMLER };

const TOPLU_MS = 15_000;
let topluSoruldu = 0;
/** Rallies fill up and set off: who looks at them sees it. */
function topluIzle(p: Pencere): void {
  if (secili !== "savas" || !kayit() || !p.acik() || Date.now() - topluSoruldu < TOPLU_MS) return;
  topluSoruldu = Date.now();
  void topluYukle();
}

export function bvIttifak(istenen?: string): void {
  if (!window.BV) return;
  if (sekmeMi(istenen)) secili = istenen;
  menuAcik = false;
  veri.liste = {};
  veri.toplu = undefined;
  topluSoruldu = Date.now();
  for (const soru of ["bviksor", "bvikamb", "bvikrol"]) pencereBul(soru)?.kapat();
  pencereAc("bvik", icerik, HEPSI, { tam: true, saat: true, cizince: topluIzle });
  window.bvIttifakEsitle?.().catch(() => {
    if (!kayit()) bilgi("İttifak bilgisi alınamadı: bağlantı yok");
  });
  void topluYukle();
}

declare global {
  interface Window {
    bvIttifak?: typeof bvIttifak;
  }
}
