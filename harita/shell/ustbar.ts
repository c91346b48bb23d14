// The top bar: who the player is, how strong, and what lies in the stores.

import { BV } from "../core/bv";
import { aynen, cevir, tarihDili } from "../core/dil";
import { yayimla } from "../core/kanca";
import { sayi, tr } from "../core/yardimci";
import { ac } from "./ac";
import { bilgi } from "./bilgi";
import { cerceveResmi } from "./cerceve-resim";
import { h, type Isaret } from "./isaret";
import "./ustbar.css";

const virgullu = (n: number, basamak: number) => n.toFixed(basamak).replace(".", ",");
let baska: Intl.NumberFormat | undefined;
/** An amount that fits into the bar: 9.999, 12,3 B, 1,23 Mn. Every other language has its own short form. */
export function kisaSayi(v: number): string {
  const dil = tarihDili();
  if (dil !== "tr-TR" && v >= 1e4) {
    baska ??= new Intl.NumberFormat(dil, { notation: "compact", maximumSignificantDigits: 3, numberingSystem: "latn" });
    const kisa = baska.format(v);
    return /\p{L}/u.test(kisa) ? aynen(kisa) : tr(v); // German has none for thousands: only rounded, they would look exact
  }
  if (v >= 1e6) return `${virgullu(v / 1e6, v >= 1e7 ? 1 : 2)} Mn`;
  if (v >= 1e5) return `${Math.round(v / 1000)} B`;
  if (v >= 1e4) return `${virgullu(v / 1000, 1)} B`;
  return tr(v);
}

const bar = () => document.getElementById("bvbar");
const resim = (src: string | null | undefined, yedek: string): Isaret =>
  src ? h`<img src="${src}" alt="">` : h`<i>${yedek}</i>`;

interface Veri {
  ad: string;
  sv: number;
  guc: string;
  portre: string | undefined;
  /** Companion experience on the way to the next level, in per cent. */
  xp: number;
  kaynaklar: Kaynak[];
}
interface Kaynak {
  k: "dem" | "ate" | "elmas" | "gum";
  ad: string;
  simge: Isaret;
  miktar: string;
}
/** What the bar tells: a battle that the player still watches has not changed it yet. */
const gorunenDurum = () => window.bvSavastanOnce?.(BV.yukle()) ?? BV.yukle();

function veriOku(): Veri {
  const d = gorunenDurum();
  const tavanda = d.yoldasSv >= d.kale;
  return {
    ad: d.kaleAd || cevir("Kalem"),
    sv: d.yoldasSv,
    guc: tr(BV.guc(d)),
    portre: window.bvProfilRes?.(),
    xp: tavanda ? 100 : Math.min(100, (sayi(d.xp) / BV.xpGerek(d.yoldasSv)) * 100),
    kaynaklar: [
      { k: "dem", ad: "Demir", simge: resim(window.BV_KAYNAK?.[0], "●"), miktar: kisaSayi(d.dem) },
      { k: "ate", ad: "Lav", simge: resim(window.BV_KAYNAK?.[1], "●"), miktar: kisaSayi(d.ate) },
      {
        k: "elmas",
        ad: "Elmas",
        simge: resim(cerceveResmi("gorsel/kesik/simge-elmas.webp"), "◆"),
        miktar: kisaSayi(sayi(d.elmas)),
      },
      {
        k: "gum",
        ad: "Gümüş",
        simge: resim(cerceveResmi("gorsel/panel/amb-gumus.webp"), "◈"),
        miktar: kisaSayi(sayi(d.gum)),
      },
    ],
  };
}

const kaynakCiz = (k: Kaynak): Isaret => h`<span data-k="${k.k}" title="${k.ad}">${k.simge}<b>${k.miktar}</b></span>`;

const sade = (v: Veri): Isaret =>
  h`<div class="pf">${v.portre && h`<img src="${v.portre}" alt="">`}<b>${v.sv}</b></div><div class="ad"><b data-cevirme>${v.ad}</b><span><i>⚔</i>${v.guc}</span><u><i style="width:${v.xp.toFixed(1)}%"></i></u></div><div class="kyn">${v.kaynaklar.slice(0, 3).map(kaynakCiz)}</div>`;

const gucSinifi = (guc: string) => (guc.length >= 13 ? "uz2" : guc.length >= 10 && "uz1");
const resimli = (v: Veri): Isaret =>
  h`<i class="plk"></i><button class="p2" title="Profil">${v.portre && h`<img src="${v.portre}" alt="">`}</button><b class="s2">${v.sv}</b><div class="a2"><b data-cevirme>${v.ad}</b><span class="${gucSinifi(v.guc)}"><img src="${cerceveResmi("gorsel/pr/ssavas.webp")}" alt="⚔" decoding="sync">${v.guc}</span></div><div class="x2"><i style="width:${v.xp.toFixed(1)}%"></i></div><button class="ad2" title="Adalar"><img src="${cerceveResmi("gorsel/ada/ik-adalar.webp")}" alt="🏝️" decoding="sync"></button>`;

let cizilen = "";
/** The number that has its size; asking for the window's here would have the page laid out every second. */
let sigdirilan = "";
/** Lowers the power line's letters until the number fits its strip. */
function gucSigdir(b: HTMLElement, guc: string): void {
  if (sigdirilan === guc) return;
  sigdirilan = guc;
  const satir = b.querySelector<HTMLElement>(".a2 > span")!;
  const kap = satir.parentElement!;
  satir.style.fontSize = "";
  let punto = Number.parseFloat(getComputedStyle(satir).fontSize);
  while (satir.scrollWidth > kap.clientWidth + 1 && punto > 6) {
    punto -= 0.5;
    satir.style.fontSize = `${punto}px`;
  }
}

function miktarlar(): void {
  const d = gorunenDurum();
  bilgi(`Demir ${tr(d.dem)} · Lav ${tr(d.ate)} · Elmas ${tr(sayi(d.elmas))} · Gümüş ${tr(sayi(d.gum))}`);
}
/** The resources stand apart from the bar, so that they can have their own corner. */
function okumaYap(): HTMLElement {
  const k = document.createElement("div");
  k.id = "bvkyn";
  k.addEventListener("click", (o) => {
    if ((o.target as Element).closest("[data-k=elmas]")) ac("bvMagaza", "elmas");
    else miktarlar();
  });
  document.body.append(k);
  return k;
}
let okunan = "";
/** Amounts change every second: only their texts do, or a press that lasts longer would lose what it began on. */
function okumaCiz(kaynaklar: Kaynak[]): void {
  const okuma = document.getElementById("bvkyn") ?? okumaYap();
  const simgeler = kaynaklar.map((k) => k.simge).join("");
  if (okunan !== simgeler || !okuma.childElementCount) {
    okunan = simgeler;
    okuma.innerHTML = String(h`${kaynaklar.map(kaynakCiz)}`);
    return;
  }
  okuma.querySelectorAll("b").forEach((b, i) => {
    const { miktar } = kaynaklar[i]!;
    if (b.textContent !== miktar) b.textContent = miktar;
  });
}
function barTik(o: MouseEvent): void {
  if (!document.documentElement.classList.contains("bv-ust2")) return;
  const e = o.target as Element;
  if (e.closest(".p2,.s2,.a2")) window.bvProfil?.();
  else if (e.closest(".ad2")) {
    ac("bvAdaMenu");
  }
}

function bvUstGuncelle(): void {
  window.bvSagKur?.();
  const b = bar();
  if (!b) return;
  const v = veriOku();
  if (!document.documentElement.classList.contains("bv-ust2")) {
    b.innerHTML = String(sade(v));
    return;
  }
  const isaret = String(resimli(v));
  if (isaret !== cizilen || !b.childElementCount) {
    b.innerHTML = isaret;
    cizilen = isaret;
    sigdirilan = "";
  }
  gucSigdir(b, v.guc);
  okumaCiz(v.kaynaklar);
}

/** Creates the bar: at the head of an element, or fixed to the screen's upper edge. */
function bvUst(kap?: HTMLElement): void {
  const b = document.createElement("div");
  b.id = "bvbar";
  b.classList.toggle("sabit", !kap);
  b.addEventListener("click", barTik);
  if (kap) kap.prepend(b);
  else document.body.append(b);
  bvUstGuncelle();
}

declare global {
  interface Window {
    bvUst?: typeof bvUst;
    bvUstGuncelle?: typeof bvUstGuncelle;
  }
}
export function ustbarKur(): void {
  yayimla({ bvUst, bvUstGuncelle });
  setTimeout(() => document.documentElement.classList.add("bv-eski"), 8000);
  const yenidenSigdir = () => {
    sigdirilan = "";
    window.bvUstGuncelle?.();
  };
  addEventListener("resize", yenidenSigdir);
  document.fonts.addEventListener("loadingdone", yenidenSigdir); // other letters have stood in for the typeface
}
