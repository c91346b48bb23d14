// The one routine that opens a window. A window's file says what stands in it and what its buttons do:
//
//   const icerik = () => ({
//     ad: "GÖREVLER",                                    // its title
//     ic: h`…<button data-is="al" data-k="x">Al</button>`, // what scrolls
//     alt: h`<button class="kp">Kapat</button>`,          // its main buttons, always in sight; the confirming one is last
//   });
//   pencereAc("bvgorev", icerik, { al: (e) => odulAl(e.dataset.k) });
//
// The parts that stand in windows (tabs, rows, prices, fields) come from `parca.ts`.
//
// After each action it is drawn again by itself, with `icerik` asked anew; scroll, focus and typed text stay. Size, the
// layout of each screen, ✕, Escape, the back key and focus are the routine's. Whoever else changes what it shows calls
// `ciz()` of the returned window. `yan` stands above the rest in portrait and beside it in landscape.
import { doldur, h, type Isaret } from "./isaret";
import { sekmeleriGoster } from "./parca";
import "./pencere.css";

export interface Icerik {
  /** Its title; a question can do without. */
  ad?: string | Isaret;
  /** An emblem before the title: address of a picture. */
  amblem?: string | false;
  yan?: Isaret | false | "";
  ic: Isaret;
  alt?: Isaret | false | "";
}
/**
 * What a button, link or field marked `data-is` does. While a promise runs, the window's buttons wait. What spends or deletes
 * something asks for a calm finger: `tik.ts`.
 */
export type Eylem = (e: HTMLElement, p: Pencere) => unknown;

export interface Secenek {
  /** Drawn again every second while something in it runs. */
  saat?: boolean;
  /** As high as the screen allows, whatever stands in it: for windows with tabs, or filled by the server. */
  tam?: boolean;
  /** A question, a form: narrow in landscape too. */
  dar?: boolean;
  /** A tap beside it closes nothing, also when nobody is typing. */
  kalir?: boolean;
  /** Opens by itself: a tap of its first moment was meant for what stood there before. */
  kendiliginden?: boolean | undefined;
  /** Class names of the window, for its own styles. `yanda`: the game goes on beside it. */
  sinif?: string;
  /** Runs after every drawing, for what markup can't say. */
  cizince?: (p: Pencere) => void;
  /** Runs once, however it was closed. */
  kapaninca?: () => void;
}
export interface Pencere {
  readonly kap: HTMLElement;
  acik(): boolean;
  ciz(): void;
  kapat(): void;
}

declare global {
  interface Window {
    /** Set by tests: hears of a button or field whose action the window does not know. */
    bvEylemsiz?: (secici: string) => void;
  }
}

/** Who draws a part of another room's window (`data-baska`) brings what its buttons do. */
const baskaEylemler = new WeakMap<Element, Record<string, Eylem>>();
export function baskaCiz(kap: HTMLElement, ic: Isaret, eylemler: Record<string, Eylem>): void {
  baskaEylemler.set(kap, eylemler);
  doldur(kap, ic);
}

const acikPencereler = new Map<string, Pencere>();
/** The open window with this id. */
export const pencereBul = (id: string): Pencere | undefined => acikPencereler.get(id);
/** The player's state changed: whatever stands open shows it; or only where something like `secici` stands. */
export function pencereleriCiz(secici?: string): void {
  for (const p of acikPencereler.values()) if (!secici || p.kap.querySelector(secici)) p.ciz();
}
const ustPencere = (): Pencere | undefined => [...acikPencereler.values()].filter((p) => p.acik()).at(-1);

/** A message keeps clear of titles and buttons: it stands beside a window, or on what only is looked at there. */
export function bilgiYerlestir(b = document.querySelector<HTMLElement>("#bvbilgi.acik")): void {
  if (!b) return;
  const pen = ustPencere()?.kap.querySelector<HTMLElement>(".pen");
  b.classList.toggle("ust", !!pen || !!document.querySelector(".bvkat.acik,.ypen:not([hidden])"));
  for (const ozellik of ["left", "max-width", "top", "bottom"]) b.style.removeProperty(ozellik);
  if (pen) return pencereyeKoy(b, pen);
  // The map's card keeps its buttons: the message stands above it, or beside it where it is as high as the screen.
  const kart = document.querySelector("#panel > *")?.getBoundingClientRect();
  if (!kart?.height) return;
  if (kart.top > 96) b.style.bottom = `${innerHeight - Math.max(kart.top - 6, b.offsetHeight + 2)}px`;
  else if (kart.left > innerWidth / 4) {
    b.style.left = `${kart.left / 2}px`;
    b.style.maxWidth = `${kart.left - 16}px`;
  }
}
/** Names and amounts are bold in every window. */
const OKUNUR = "h2,h3,h4,h5,b,strong,nav,button,a,input,textarea,select,[data-is]";
function pencereyeKoy(b: HTMLElement, pen: HTMLElement): void {
  const kutu = pen.getBoundingClientRect();
  const koy = (sol: number, sag: number, ust: number) => {
    Object.assign(b.style, { left: `${(sol + sag) / 2}px`, maxWidth: `${sag - sol}px`, top: `${ust}px` });
    return b.offsetHeight;
  };
  const boy = koy(kutu.left, kutu.right, 0) + 3;
  if (kutu.top >= boy) return void koy(kutu.left, kutu.right, kutu.top - boy);
  if (innerHeight - kutu.bottom >= boy) return void koy(kutu.left, kutu.right, kutu.bottom + 3);

  // Behind a short title
  const pbas = pen.querySelector(".pbas");
  const bas = pbas?.getBoundingClientRect();
  const h2 = pbas?.querySelector("h2");
  if (bas?.height && h2) {
    const yazi = document.createRange();
    yazi.selectNodeContents(h2);
    const sol = yazi.getBoundingClientRect().right + 8;
    const sag = Math.min(...[...pbas!.querySelectorAll("nav,.kx")].map((e) => e.getBoundingClientRect().left)) - 6;
    const yuksek = sag - sol > 110 && koy(sol, sag, 0);
    if (yuksek && yuksek < bas.height) return void koy(sol, sag, bas.top + (bas.height - yuksek) / 2);
  }
  // The first gap between what is read and pressed, or where least of that is covered: a shop is full of it
  const yuksek = koy(kutu.left + 8, kutu.right - 8, 0);
  const { left, right } = b.getBoundingClientRect();
  const dolu = [...pen.querySelectorAll(OKUNUR)]
    .map((e) => e.getBoundingClientRect())
    .filter((k) => k.height && k.left < right && k.right > left);
  const ust = bas?.bottom ?? kutu.top;
  const alt = (pen.querySelector(".palt")?.getBoundingClientRect().top ?? kutu.bottom) - yuksek - 3;
  const ortulen = (y: number): number =>
    dolu.reduce((t, k) => t + Math.max(0, Math.min(k.bottom, y + yuksek) - Math.max(k.top, y)), 0);
  const yerler = [ust, ...dolu.map((k) => k.bottom)].filter((y) => y >= ust && y < alt).sort((x, y) => x - y);
  koy(kutu.left + 8, kutu.right - 8, [...yerler, alt].reduce((en, y) => (ortulen(y) < ortulen(en) ? y : en)) + 2);
}

/** From here on lie alarms, the guide and questions: above all windows, whichever opened last. */
const UYARI_KATI = 100;
/** A window lies over those that stand open, because one of them led to it. */
function usteAl(kap: HTMLElement): void {
  const kati = (e: HTMLElement) => Number(getComputedStyle(e).zIndex);
  const katlar = [...acikPencereler.values()].map((p) => kati(p.kap)).filter((k) => k < UYARI_KATI);
  const enUst = Math.max(0, ...katlar);
  if (kati(kap) < enUst) kap.style.zIndex = String(enUst);
}

/** Who sees something appear taps on for so long. */
const SASIRMA_MS = 1000;
const EYLEM_OLAYLARI = ["click", "input", "submit"];
const YAZILAN = "input,textarea,select";
const KLAVYELI = "textarea,input:not([type=range],[type=checkbox],[type=radio])";

/** Opens the window with this id afresh; one that is open makes room. */
export function pencereAc(
  id: string,
  icerik: () => Icerik,
  eylemler: Record<string, Eylem> = {},
  { saat, tam, dar, kalir, kendiliginden, sinif = "", cizince, kapaninca }: Secenek = {},
): Pencere {
  acikPencereler.get(id)?.kapat();
  const onceki = document.activeElement;
  const kap = document.createElement("div");
  kap.id = id;
  kap.className = `bvkat acik ${sinif}`;
  kap.innerHTML = `<div class="kutu pen${tam ? " tam" : ""}${dar ? " dar" : ""}" role="dialog" aria-modal="${!/\byanda\b/.test(sinif)}" aria-labelledby="${id}-ad" tabindex="-1"></div>`;
  const kutu = kap.firstElementChild as HTMLElement;
  let mesgul = false;
  let zaman = 0;
  const eylemi = (e: HTMLElement): Eylem | undefined =>
    (baskaEylemler.get(e.closest("[data-baska]")!) ?? eylemler)[e.dataset.is!];

  const p: Pencere = {
    kap,
    acik: () => kap.isConnected && kap.classList.contains("acik"),
    ciz() {
      if (!p.acik()) return;
      const { ad, amblem, yan, ic, alt } = icerik();
      doldur(
        kutu,
        h`${ad && h`<header class="pbas">${amblem && h`<img src="${amblem}" alt="">`}<h2 id="${id}-ad">${ad}</h2><button class="kx yx" aria-label="Kapat">✕</button></header>`}
        <div class="pgov">${yan && h`<div class="pyan">${yan}</div>`}<div class="pic">${ic}</div></div>${alt && h`<footer class="palt">${alt}</footer>`}`,
      );
      kutu.querySelector("h2,p")!.id = `${id}-ad`;
      cizince?.(p);
      if (window.bvEylemsiz)
        for (const e of kutu.querySelectorAll<HTMLElement>("[data-is]"))
          if (!eylemi(e)) window.bvEylemsiz(`#${id} [data-is=${e.dataset.is}]`);
      sekmeleriGoster(kutu); // measures: by now all stands there
    },
    kapat() {
      if (acikPencereler.get(id) !== p) return;
      acikPencereler.delete(id);
      clearInterval(zaman);
      removeEventListener("resize", olc);
      const odak = kap.contains(document.activeElement) || document.activeElement === document.body;
      kap.remove();
      bilgiYerlestir(); // the message may outlive the window that it stood on
      if (odak && onceki instanceof HTMLElement && onceki.isConnected) onceki.focus({ preventScroll: true });
      kapaninca?.();
    },
  };
  /** The size that the first contents ask for is kept until the screen changes. */
  const istenenBoy = (): string => (tam ? "" : `${Math.ceil(Number.parseFloat(getComputedStyle(kutu).height))}px`);
  function olc(): void {
    sekmeleriGoster(kutu);
    kutu.style.height = "";
    kutu.style.height = istenenBoy();
  }

  const acildi = performance.now();
  /** Whoever writes in a form and taps beside it only sends the keyboard away. */
  let yaziyordu = false;
  async function eylem(o: Event): Promise<void> {
    const t = o.target as Element;
    if (o.type === "submit") o.preventDefault();
    if (kendiliginden && o.timeStamp - acildi < SASIRMA_MS) return;
    if (o.type === "click" && ((t === kap && !kalir && !yaziyordu) || t.closest(".kx,.kp"))) {
      p.kapat();
      return;
    }
    const e = t.closest<HTMLElement>("[data-is]");
    // A field acts when its value changes, everything else at a tap.
    if (!e || e.matches(YAZILAN) !== (o.type === "input") || e.matches("form") !== (o.type === "submit")) return;
    const is = eylemi(e);
    if (!is || mesgul) return;
    const sonuc = is(e, p);
    if (sonuc instanceof Promise) {
      mesgul = true;
      kutu.classList.add("mesgul");
      try {
        await sonuc;
      } finally {
        mesgul = false;
        kutu.classList.remove("mesgul");
      }
    }
    p.ciz();
  }
  // A slider jumps to the finger at once; when that turns out to scroll, it goes back.
  let tutulan: { e: HTMLInputElement; deger: string } | null = null;
  kap.addEventListener("pointerdown", ({ target: e }) => {
    yaziyordu = !!dar && !!document.activeElement?.matches(KLAVYELI);
    tutulan = e instanceof HTMLInputElement && e.type === "range" ? { e, deger: e.value } : null;
  });
  kap.addEventListener("pointercancel", () => {
    if (!tutulan) return;
    tutulan.e.value = tutulan.deger;
    tutulan.e.dispatchEvent(new Event("input", { bubbles: true }));
  });
  // An amount is typed anew: behind the 1 that stands there, a 5 would make 15. Who was away in another app types on.
  let yarim: EventTarget | null = null;
  kap.addEventListener("focusout", ({ target: e }) => {
    yarim = document.hasFocus() ? null : e;
  });
  const adetMi = (e: EventTarget | null): e is HTMLInputElement => e instanceof HTMLInputElement && e.type === "number";
  kap.addEventListener("focusin", ({ target: e }) => {
    if (adetMi(e) && e !== yarim) e.select();
  });
  // WebKit would take the end of the tap that chooses the field for one on the selection, and drop it.
  let secer = false;
  kap.addEventListener("mousedown", ({ target: e }) => {
    secer = adetMi(e) && e !== document.activeElement;
  });
  kap.addEventListener("mouseup", (o) => secer && o.preventDefault());
  for (const tur of EYLEM_OLAYLARI) kap.addEventListener(tur, eylem);

  acikPencereler.set(id, p);
  document.body.append(kap);
  p.ciz();
  // Once the contents stand, all questions about styles and sizes take one pass over the page, as long as none follows a change.
  const boy = istenenBoy();
  usteAl(kap);
  const ilk = kutu.querySelector<HTMLElement>("[autofocus]") ?? kutu;
  ilk.focus({ preventScroll: true });
  if (ilk instanceof HTMLInputElement) ilk.select(); // what is typed replaces what was proposed
  kutu.style.height = boy;
  bilgiYerlestir();
  // While it grows into its place it looks smaller than it will be.
  kutu.addEventListener("animationend", ({ target }) => target === kutu && bilgiYerlestir());
  addEventListener("resize", olc);
  zaman = window.setInterval(() => {
    if (!p.acik())
      p.kapat(); // somebody took it off the page
    else if (saat && !document.hidden) p.ciz();
  }, 1000);
  return p;
}

const SECILEN = "button:not(:disabled),input:not(:disabled),textarea,select,a[href],[tabindex='0']";
/** The keyboard: Escape goes back like the phone's key, the tabulator stays inside the window on top. */
export function pencereTusKur(): void {
  document.addEventListener("keydown", (o) => {
    if (o.defaultPrevented) return;
    if (o.key === "Escape" && window.bvGeri?.()) o.preventDefault();
    const kap = ustPencere()?.kap;
    if (o.key !== "Tab" || !kap) return;
    const sira = [...kap.querySelectorAll<HTMLElement>(SECILEN)].filter((e) => e.offsetWidth);
    const yer = sira.indexOf(document.activeElement as HTMLElement);
    const son = sira.length - 1;
    if (yer > -1 && yer !== (o.shiftKey ? 0 : son)) return;
    o.preventDefault();
    sira[o.shiftKey ? son : 0]?.focus();
  });
}
