// The frame's buttons: built once when the screen opens, then only what changed is drawn.
import { yayimla } from "../core/kanca";
import { depo } from "../core/yardimci";
import { cerceveResmi } from "./cerceve-resim";
import { DUGMELER, type Dugme, yeniPosta } from "./dugmeler";
import { h } from "./isaret";
import "./menu.css";

const ACIK = "brenvald_sagmenu";

interface Cizilen {
  d: Dugme;
  e: HTMLElement;
  /** The picture, and what is new. */
  yuz: HTMLElement;
  rozet: HTMLElement;
  cizilen: string;
}
let cizilenler: Cizilen[] = [];
let sutun: HTMLElement | undefined;

function yap(d: Dugme): Cizilen {
  const e = document.createElement("a");
  e.className = `cdg ${d.sinif ?? ""}`;
  e.role = "button";
  e.tabIndex = 0;
  e.dataset.y = d.k;
  if (d.id) e.id = d.id;
  if (d.yer !== "menu") e.title = e.ariaLabel = d.ad;
  e.innerHTML = String(
    h`<i><b></b><em hidden></em></i>${(d.adli || d.yer === "menu") && h`<span>${d.ad}</span>`}${d.not && h`<mark></mark>`}`,
  );
  e.onclick = () => d.ac();
  return { d, e, yuz: e.querySelector("b")!, rozet: e.querySelector("em")!, cizilen: "" };
}

const deger = <T extends string | null>(x: T | (() => T)): T => (typeof x === "function" ? x() : x);
function yaz(e: Element, yazi: string): void {
  if (e.textContent !== yazi) e.textContent = yazi;
}
/** Rules of the whole page ask what is hidden: to say it again would have all of its styles looked at. */
function gizle(e: HTMLElement, gizli: boolean): void {
  if (e.hidden !== gizli) e.hidden = gizli;
}
function tazele(c: Cizilen): void {
  const { d } = c;
  const yeni = d.rozet?.() ?? 0;
  gizle(c.e, !!d.gizli?.());
  gizle(c.rozet, !yeni);
  yaz(c.rozet, yeni > 99 ? "99+" : yeni ? String(yeni) : "");
  const not = c.e.querySelector("mark");
  if (not) {
    yaz(not, deger(d.not!));
    gizle(not, !not.textContent);
  }
  const simge = deger(d.simge);
  const resim = typeof d.resim === "string" ? cerceveResmi(d.resim) : deger(d.resim ?? "");
  // Lazy pictures don't hold the curtain up.
  const yuz = resim === null ? "" : String(resim ? h`<img src="${resim}" alt="${simge}" loading="lazy">` : h`${simge}`);
  if (yuz === c.cizilen) return;
  c.cizilen = yuz;
  const img = c.yuz.querySelector("img");
  // The old picture stands until the new one is there.
  if (img && resim) Object.assign(img, { src: resim, alt: simge });
  else c.yuz.innerHTML = yuz;
}

/** Brings the buttons up to date. `bvUstGuncelle` does it, too: who changes the player's state has no need to call this. */
function bvSagKur(): void {
  if (!sutun) return;
  for (const c of cizilenler) tazele(c);
  const acik = sutun.classList.contains("acik");
  const kapak = sutun.firstElementChild!;
  yaz(kapak, acik ? "✕" : "☰");
  // The closed column tells of mail, and of what is new behind itself.
  const yeni = !acik && (yeniPosta() > 0 || cizilenler.some(({ d }) => d.yer === "sag" && d.rozet?.()));
  kapak.classList.toggle("yeni", yeni);
}

function sutunYap(): HTMLElement {
  const s = document.createElement("div");
  s.id = "bvsag";
  s.classList.toggle("acik", depo.oku(ACIK) !== "0");
  s.innerHTML = '<a class="mn" role="button" tabindex="0" aria-label="Menü"></a>';
  (s.firstElementChild as HTMLElement).onclick = () => {
    depo.yaz(ACIK, s.classList.toggle("acik") ? "1" : "0");
    bvSagKur();
  };
  // The gift shakes now and then. One endless animation would cost each frame of the page, also while the gift rests.
  s.onanimationend = (o) => {
    if (o.animationName === "hediye") (o.target as Element).getAnimations()[0]?.play();
  };
  return s;
}

/** Builds the frame's buttons. The menu goes into the given element; the entry of the open screen is marked in it. */
function bvMenu(ekran: string, kap: HTMLElement = document.body): void {
  if (sutun) return;
  const menu = document.createElement("nav");
  menu.id = "bvmenu";
  sutun = sutunYap();
  const yerler = { menu, sag: sutun, tek: document.body };
  cizilenler = DUGMELER.filter((d) => d.yalniz?.() ?? true).map(yap);
  for (const { d, e } of cizilenler) yerler[d.yer].append(e);
  menu.querySelector(`[data-y="${ekran}"]`)?.classList.add("secili");
  bvSagKur();
  kap.append(menu);
  document.body.append(sutun);
}

/** Puts the chat's button where a screen wants it. */
function bvSohbet(kap: Element = document.body, once: Element | null = null): void {
  const sohbet = cizilenler.find(({ d }) => d.k === "sohbet");
  if (sohbet) kap.insertBefore(sohbet.e, once);
}

declare global {
  interface Window {
    bvMenu?: typeof bvMenu;
    bvSagKur?: typeof bvSagKur;
    bvSohbet?: typeof bvSohbet;
  }
}
export function menuKur(): void {
  yayimla({ bvMenu, bvSagKur, bvSohbet });
}
