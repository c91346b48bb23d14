// The map's panel: one thing at a time stands in it, the card of what was tapped or the news of an army.
import { isaretsiz } from "../core/yardimci";
import { doldur, h, type Isaret } from "../shell/isaret";
import { bilgiYerlestir } from "../shell/pencere";
import { kareIste } from "./engine/kare";
import { UST } from "./engine/ust";
import "./panel.css";

type Isler = Record<string, (dugme: HTMLElement) => unknown>;
/** What the panel's buttons do, by their ids. */
let isler: Isler = {};

const panel = () => document.getElementById("panel");
export const panelDolu = (): boolean => !!panel()?.firstChild;

/** Shows something else in the panel. The buttons work only as long as it stands there. */
export function panelYaz(icerik: Isaret, yeniIsler: Isler = {}): void {
  const p = panel();
  if (!p) return;
  isler = yeniIsler;
  p.classList.remove("osgizli");
  p.innerHTML = String(icerik);
  bilgiYerlestir(); // a message that stands there leaves the buttons free
}
/** Redraws the card that stands there: what is scrolled, and a button that is being pressed, stay as they are. */
export function panelTazele(icerik: Isaret, yeniIsler: Isler = isler): void {
  const p = panel();
  if (!p) return;
  isler = yeniIsler;
  doldur(p, icerik);
  bilgiYerlestir();
}
export function panelBosalt(): void {
  isler = {};
  panel()?.replaceChildren();
}
/** Closes what the player looked at, and forgets the spot that he chose and the road that was planned for it. */
export function bvPanelKapat(): void {
  if (!panelDolu()) return;
  panelBosalt();
  UST.yerSecBitir?.();
  UST.planBirak?.();
  kareIste();
}

export interface Kart {
  /** A picture's address, else the name of an icon (`gorsel/ps-…`). */
  resim?: string;
  ikon?: string;
  /** A picture of one's own markup. */
  kare?: Isaret;
  baslik: string | Isaret;
  /** As players read it; a tap copies it, and the button beside it shares it. */
  koor?: string;
  govde?: Isaret;
  dugme?: Isaret;
  sinif?: string;
}
const ikonYolu = (ikon: string) => `gorsel/ps-${ikon}.webp`;
/** The card from which all panels of the map are built. */
export function ykKart({ resim, ikon, kare, baslik, koor, govde, dugme, sinif }: Kart): Isaret {
  const src = resim || (ikon && ikonYolu(ikon));
  return h`<section class="ykart ${sinif}"><button class="yk-x" id="kapat" aria-label="Kapat">✕</button>
    <header class="yk-bas">${kare ?? (src && h`<img src="${src}" alt="" />`)}<b>${baslik}</b>
    ${koor && h`<button class="yk-koor" id="paylas">${koor}</button><button class="bvpay" title="Paylaş">📤</button>`}</header>
    <div class="yk-govde">${govde}</div>${dugme && h`<footer class="yk-dug">${dugme}</footer>`}</section>`;
}
/** One figure of a card: icon, label, value. Several stand in one row (`ykSat`). */
export const ykHucre = (ikon: string, ad: string, deger: string | Isaret): Isaret =>
  h`<span><img src="${ikonYolu(ikon)}" alt="" />${ad && h`<small>${ad}</small>`}<b>${deger}</b></span>`;
export const ykSat = (...hucreler: Isaret[]): Isaret => h`<div class="yk-sat">${hucreler}</div>`;

/** News of the army in front: a name, what is to be said of it, its time once it has one, and the way to its report. */
export function panelSefer(ad: string, yazi: string, ek?: string, raporAc?: () => unknown): void {
  panelYaz(
    h`<section class="ykart yk-sefer"><button class="yk-x" id="kapat" aria-label="Kapat">✕</button>
      <p><b>${ad}</b>${yazi}${ek && h`<br />${ek}`}</p><p class="sure" hidden></p>
      ${raporAc && h`<footer class="yk-dug"><button class="bv-altin" id="raporac">Raporu gör</button></footer>`}</section>`,
    raporAc && { raporac: raporAc },
  );
}
const seferKarti = () => panel()?.querySelector(".yk-sefer");
/** The army's time, as long as the card stands. */
export function seferSuresi(yazi: string): void {
  const sure = seferKarti()?.querySelector<HTMLElement>(".sure");
  if (!sure || sure.textContent === yazi) return;
  sure.textContent = yazi;
  sure.hidden = false;
}
/** The army is home: its news have been told. */
export function seferKartiKapat(): void {
  if (seferKarti()) panelBosalt();
}

let haberNo = 0;
/** A notice that leaves by itself, or at a tap. */
export function panelHaber(icerik: Isaret, ms: number, sinif = ""): void {
  const no = ++haberNo;
  panelYaz(h`<section class="ykart phaber ${sinif}" id="kapat" data-haber="${no}">${icerik}</section>`);
  const duran = () => panel()?.querySelector(`[data-haber="${no}"]`);
  setTimeout(() => {
    duran()?.classList.add("gidiyor");
    setTimeout(() => duran() && bvPanelKapat(), 260);
  }, ms);
}

declare global {
  interface Window {
    bvPanelKapat?: typeof bvPanelKapat;
  }
}
export function panelKur(koorKopyala: (metin: string) => unknown): void {
  window.bvPanelKapat = bvPanelKapat;
  panel()!.addEventListener("click", (o) => {
    const dugme = (o.target as Element).closest<HTMLElement>("[id]:not(#panel)");
    if (!dugme) return;
    if (isler[dugme.id]) void isler[dugme.id]!(dugme);
    else if (dugme.id === "kapat") bvPanelKapat();
    else if (dugme.id === "paylas") koorKopyala(isaretsiz(dugme.textContent!));
  });
}
