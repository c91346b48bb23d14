// The alliance window: its frame and tabs. What stands in a tab is told by the file of that tab.
import { BV } from "../../core/bv";
import { sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h, type Isaret } from "../../shell/isaret";
import { type Secim, secenekler, sekmeler } from "../../shell/parca";
import { type Eylem, type Icerik, pencereAc, pencereBul } from "../../shell/pencere";
import type { IttifakKaydi } from "../ittifak-kayit";
import { disaridaCiz, disaridaEylemler } from "./disarida";
import { bagis, magaza, teknoloji } from "./ekonomi";
import { genel } from "./genel";
import { kule } from "./kule";
import { diplomasi, gunluk, hedef, hediye } from "./listeler";
import {
  ciz,
  ittifakBak,
  kayit,
  kunye,
  listeYukle,
  SEKMELER,
  type Sekme,
  type SekmeAdi,
  sekmeIkonu,
  topluIzle,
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

let menuAcik = false;

const sayisi = (k: IttifakKaydi, sekme: string): number => {
  if (sekme === "hediye") return sayi(k.hediye);
  return sekme === "uye" && yetkiVar("uye") ? (k.basvurular ?? []).length : 0;
};

function bar(k: IttifakKaydi): Isaret {
  const hepsi = SEKMELER.slice(0, -1).map(([ad, yazi]): Secim => [ad, yazi, sekmeIkonu(ad), sayisi(k, ad)]);
  const [barda, menude] = [hepsi.slice(0, BARDA), hepsi.slice(BARDA)];
  const fazla: Secim = ["fazla", "Daha fazla", sekmeIkonu("fazla"), menude.reduce((t, s) => t + sayisi(k, s[0]), 0)];
  const isaretli = menuAcik || menude.some(([ad]) => ad === veri.sekme) ? "fazla" : veri.sekme;
  return h`${menuAcik && h`<div class="ikmenu" data-is="menukapat">${secenekler(menude, veri.sekme, "sekme")}</div>`}${sekmeler([...barda, fazla], isaretli)}`;
}

function ozet(k: IttifakKaydi): Isaret {
  const uye = k.uyeler ?? [];
  const rutbe = BV.ikRutbe(k.benRol ?? "");
  return h`<div class="ikozet"><span>Sv <b>${k.sv || 1}</b></span><span>Üye <b>${`${uye.length} / ${k.sinir || 50}`}</b></span><span>Güç <b>${tr(uye.reduce((t, u) => t + sayi(u.guc), 0))}</b></span><span>Rütbe <b class="r${rutbe}">R${rutbe}</b></span></div>`;
}

function icerik(): Icerik {
  const k = kayit();
  ittifakBak(k?.id);
  if (!k) return { ad: "İTTİFAK", amblem: "gorsel/mg/menu-ittifak.webp", ...disaridaCiz() };
  const [, baslik] = SEKMELER.find(([ad]) => ad === veri.sekme)!;
  const menude = SEKMELER.findIndex(([ad]) => ad === veri.sekme) >= BARDA;
  return {
    ad: kunye(k),
    amblem: BV.amblemSrc(k.amblem ?? "") || "gorsel/mg/menu-ittifak.webp",
    ic: h`${ozet(k)}<div id="ik-${veri.sekme}">${menude && h`<h2>${baslik}</h2>`}${SEKME[veri.sekme].ciz(k)}</div>`,
    alt: bar(k),
  };
}

const EYLEMLER: Record<string, Eylem> = {
  ...disaridaEylemler,
  ...Object.assign({}, ...Object.values(SEKME).map((s) => s.eylemler)),
  sekme(e, p) {
    const { k } = e.dataset;
    if (k === "fazla") {
      menuAcik = !menuAcik;
      return;
    }
    if (!sekmeMi(k)) return;
    menuAcik = false;
    if (k !== veri.sekme) p.kap.querySelector(".pgov")!.scrollTop = 0;
    veri.sekme = k;
  },
  menukapat() {
    menuAcik = false;
  },
  /** A list that did not come; without a name the alliances themselves. */
  yeniden: ({ dataset: { ad } }) => (ad ? listeYukle(ad as Parameters<typeof listeYukle>[0]) : esitle()),
};

async function esitle(): Promise<void> {
  veri.kopuk = false;
  try {
    await window.bvIttifakEsitle?.();
  } catch {
    veri.kopuk = true;
    if (!kayit()) bilgi("İttifak bilgisi alınamadı: bağlantı yok");
    ciz();
  }
}

/** Tabs on which time runs. */
const SAATLI: readonly SekmeAdi[] = ["genel", "savas", "kule"];
function tik(): void {
  if (document.hidden || !kayit() || !SAATLI.includes(veri.sekme)) return;
  ciz();
  if (veri.sekme === "savas") topluIzle();
}

export function bvIttifak(istenen?: string): void {
  if (!window.BV) return;
  if (sekmeMi(istenen)) veri.sekme = istenen;
  menuAcik = false;
  ittifakBak(undefined); // each opening loads its lists anew
  for (const soru of ["bviksor", "bvikamb", "bvikrol"]) pencereBul(soru)?.kapat();
  const saat = setInterval(tik, 1000);
  pencereAc("bvik", icerik, EYLEMLER, { tam: true, kapaninca: () => clearInterval(saat) });
  void esitle();
}

declare global {
  interface Window {
    bvIttifak?: typeof bvIttifak;
  }
}
