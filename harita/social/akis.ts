// Lines that grow at their end, as people talk. Who reads at the end sees what comes; who has scrolled up stays where he is.
// Lines that are still there keep their elements: pictures don't flicker, and a thousand polls cost nothing.
import type { Isaret } from "../shell/isaret";

interface Akis {
  metinler: string[];
  /** The reader is at the end. */
  sonda: boolean;
  /** Where it last stood, and how wide it was there. */
  ust: number;
  en: number;
}
const akislar = new WeakMap<Element, Akis>();
/** So near to the end counts as being there. */
const YAKIN = 40;
const sondaMi = (kap: Element): boolean => kap.scrollHeight - kap.scrollTop - kap.clientHeight < YAKIN;
/** The reader has scrolled up. A phone that is turned moves the list by itself. */
const cikti = (kap: Element, a: Akis): boolean => kap.scrollTop < a.ust && kap.clientWidth === a.en && !sondaMi(kap);

const yeriYaz = (kap: Element, a: Akis): void => void Object.assign(a, { ust: kap.scrollTop, en: kap.clientWidth });
/** The place is noted at once: the event that follows may find lines that have grown since, and is not the reader's. */
function sonaGit(kap: HTMLElement, a: Akis): void {
  kap.scrollTop = kap.scrollHeight;
  yeriYaz(kap, a);
}

function akisi(kap: HTMLElement): Akis {
  const eski = akislar.get(kap);
  if (eski) return eski;
  const a: Akis = { metinler: [], sonda: true, ust: 0, en: 0 };
  akislar.set(kap, a);
  kap.innerHTML = "<div></div>";
  const kal = () => {
    if (a.sonda) sonaGit(kap, a);
  };
  // The keyboard takes room away, pictures and fonts need more: neither moves the reader from the end.
  const olcer = new ResizeObserver(kal);
  olcer.observe(kap);
  olcer.observe(kap.firstElementChild!);
  kap.addEventListener(
    "scroll",
    () => {
      if (sondaMi(kap)) a.sonda = true;
      else if (cikti(kap, a)) a.sonda = false;
      yeriYaz(kap, a);
    },
    { passive: true },
  );
  return a;
}

/** Shows these lines, each an element of its own. `sona`: the reader has just written one. */
export function akisYaz(kap: HTMLElement, satirlar: readonly Isaret[], sona = false): void {
  const a = akisi(kap);
  const ic = kap.firstElementChild as HTMLElement;
  const eskiler = [...ic.children] as HTMLElement[];
  const metinler = satirlar.map(String);
  if (sona) a.sonda = true;
  else if (cikti(kap, a)) a.sonda = false; // he has just scrolled up: no event told of it yet
  // Browsers keep a reader in place by themselves, but not one who has just scrolled.
  const gorunen = a.sonda ? [] : eskiler.filter((e) => e.offsetTop + e.offsetHeight > kap.scrollTop);
  const yerler = gorunen.map((e) => e.offsetTop - kap.scrollTop);

  let i = 0;
  let yeniler = "";
  /** New lines that follow each other are made in one go. */
  const ekle = () => {
    if (!yeniler) return;
    const kalip = document.createElement("template");
    kalip.innerHTML = yeniler;
    yeniler = "";
    ic.insertBefore(kalip.content, eskiler[i] ?? null);
  };
  for (const metin of metinler) {
    const yer = a.metinler.indexOf(metin, i);
    if (yer < 0) {
      yeniler += metin;
      continue;
    }
    ekle();
    for (; i < yer; i++) eskiler[i]!.remove();
    i++;
  }
  ekle();
  for (; i < eskiler.length; i++) eskiler[i]!.remove();
  a.metinler = metinler;

  if (a.sonda) sonaGit(kap, a);
  else {
    const k = gorunen.findIndex((e) => e.isConnected);
    if (k >= 0) kap.scrollTop = gorunen[k]!.offsetTop - yerler[k]!;
  }
}
