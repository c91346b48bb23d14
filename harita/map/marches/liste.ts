// The march list at the left of the map, and its summary for the castle screen.
import { yayimla } from "../../core/kanca";
import { ayniKale } from "../../core/nesil";
import { depo } from "../../core/yardimci";
import { ac } from "../../shell/ac";
import { dostDugme, dostDugmeYedek } from "../../shell/dost-dugme";
import { h } from "../../shell/isaret";
import { ustSerit } from "../../shell/serit";
import { kaymadiysa } from "../../shell/tik";
import { noktayaGit } from "../engine/gezinme";
import { M } from "../engine/ortak";
import { seferBitir } from "./bitir";
import { geriCagirSor, hizlandirSor, toplamaHizlandirSor, tumunuCek } from "./cagir";
import { destekKart } from "./destek";
import { destekKaleMi } from "./hedef";
import { izleBasla } from "./izle";
import { seferDinle, seferSayisi } from "./kayit";
import type { DuranSefer } from "./kayitlar";
import { dostNotu, hakki, type Satir, seferOzeti, seferSatirlari } from "./liste-kural";
import { topluGoster } from "./toplu";
import "../../shell/sefer-satir.css";
import "./liste.css";

const OZET = "brenvald_seferoz";
/** Only what threatens the player is shown. */
let dar = false;
let satirlar: Satir[] = [];

const dugme = (ne: string, ad: string, simge: string, no?: number) =>
  h`<button data-is="${ne}" data-no="${no}" aria-label="${ad}" title="${ad}">${simge}</button>`;

function satir(s: Satir, i: number) {
  const sinif = s.gelen !== undefined ? "gl" : (s.simge === "⚔" || s.simge === "🔭") && "kr";
  return h`<li data-i="${i}" class="sefer-satir ${sinif}">
    <div ${s.dokun || s.gelen !== undefined ? h`role="button" tabindex="0" data-is="git"` : ""}>
      <i>${s.simge}</i><span><b>${s.baslik}</b><small></small></span>
      ${s.dostlu && h`<img src="${dostDugme()}" alt="" />`}
    </div>
    ${s.geri && dugme("geri", "Geri çağır", "↩", s.duran?.no)}${s.hiz && dugme("hiz", "Hızlandır", "»")}<u></u>
  </li>`;
}

function yap(): HTMLElement {
  const liste = document.createElement("ul");
  liste.id = "seferler";
  liste.addEventListener("error", (o) => dostDugmeYedek(o.target as HTMLImageElement), true);
  liste.addEventListener("click", (o) => {
    const hedef = (o.target as Element).closest<HTMLElement>("[data-is]");
    const i = hedef?.closest<HTMLElement>("[data-i]")?.dataset.i;
    if (hedef) ISLER[hedef.dataset.is!]?.(hedef, satirlar[Number(i)]!);
  });
  return liste;
}
function duranGoster(s: DuranSefer): void {
  if (destekKaleMi(s)) destekKart(s);
  else noktayaGit(s.r.p[1]);
}
const duranPay = (s: DuranSefer) => (s.sure === Infinity ? 0 : (Date.now() - s.t0) / 1000 / s.sure);
const ISLER: Record<string, (e: HTMLElement, s: Satir) => unknown> = {
  git(_, s) {
    if (s.gelen !== undefined) window.bvGelenAc?.(s.gelen);
    else if (s.r) izleBasla(s.r);
    else if (s.duran) duranGoster(s.duran);
    else {
      window.kalemeDon?.();
      topluGoster();
    }
  },
  geri: kaymadiysa((_, s: Satir) => {
    if (s.duran) return seferBitir(s.duran, duranPay(s.duran));
    return s.r && geriCagirSor(s.r);
  }),
  hiz(_, s) {
    if (s.duran) toplamaHizlandirSor(s.duran);
    else if (s.r) hizlandirSor(s.r);
  },
  dar() {
    dar = !dar;
    seferYaz();
  },
  tumu: tumunuCek,
  kristal: () => ac("bvMagaza", "magaza"),
};

const SAVASTA = { simge: "⚔", baslik: "Savaşta", sure: "…", dolu: 1, geri: false, hiz: false };
let imza = "";
/** Redraws only when rows come, go or change their words; the clocks and bars are written in place. */
function seferYaz(): void {
  const { gelen, ...s } = seferSatirlari();
  const kendi = s.kendi.map((x) => (x.simge === "⚔" && x.r && x.dolu >= 1 ? { ...x, ...SAVASTA } : x));
  // A battle keeps its row until its army is on the way home or settles in, and has a row of its own again.
  const savasta = !M.konvoy && performance.now() - (window.bvSavasAn ?? Number.NEGATIVE_INFINITY) < 4000;
  if (savasta && seferSayisi() > kendi.length) kendi.unshift(SAVASTA);
  satirlar = dar ? gelen : [...gelen, ...kendi];
  let liste = document.getElementById("seferler");
  if (!gelen.length && !kendi.length) {
    liste?.remove();
    imza = "";
    return;
  }
  if (!liste) {
    liste = yap();
    imza = "";
  }
  ustSerit(liste);
  const not = !dar && seferSayisi() > 0 && dostNotu();
  const yeni = JSON.stringify([
    satirlar.map(({ simge, baslik, geri, hiz, dostlu, duran }) => [simge, baslik, geri, hiz, dostlu, duran?.no]),
    not,
    dar,
    hakki(),
  ]);
  if (yeni !== imza) {
    imza = yeni;
    liste.innerHTML = String(h`${satirlar.map(satir)}
      ${not === "dostsuz" && h`<li class="sefer-satir not">⚠ Kalen dostsuz <button data-is="kristal">Kristal</button></li>`}
      ${not === "savunuyor" && h`<li class="sefer-satir not">💠 Dost kaleyi savunuyor</li>`}
      <li class="sefer-satir alt"><button data-is="dar">${dar ? `Ordular ${hakki()} ▼` : `Daralt ▲ · ${hakki()}`}</button>
      ${!dar && M.SEFER.length + M.ARKA.length + (M.konvoy ? 1 : 0) > 0 && h`<button data-is="tumu">⏪ Tümü Geri Çek</button>`}</li>`);
  }
  for (const [i, s] of satirlar.entries()) {
    const e = liste.children[i]!;
    const sure = e.querySelector("small")!;
    if (sure.textContent !== s.sure) sure.textContent = s.sure;
    e.querySelector("u")!.style.width = `${Math.round(100 * Math.min(1, Math.max(0, s.dolu)))}%`;
  }
}

function ozetYaz(): void {
  if (ayniKale()) depo.yaz(OZET, JSON.stringify(seferOzeti(seferSatirlari().kendi)));
}

declare global {
  interface Window {
    bvSeferYaz?: typeof seferYaz;
    /** This screen lists incoming attacks itself. */
    BV_GELEN_LISTE?: boolean;
  }
}
export function listeKur(): void {
  yayimla({ bvSeferYaz: seferYaz, BV_GELEN_LISTE: true });
  seferDinle(() => {
    seferYaz();
    ozetYaz();
  });
  setInterval(() => {
    if (!document.hidden && !window.BV_GIZLI) seferYaz();
  }, 1000);
}
