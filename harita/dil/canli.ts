// Keeps the page in the player's language: whatever is put into it, or drawn, is translated before anybody sees it.
import type { OzelYer } from "./cevirmen";

/** What is not ours to translate: code, and what players write or read in their own language. */
const DISARIDA = "script,style,textarea,noscript,[data-cevirme],#bvchat .lis,#bvserit .ic,#bvmesaj .lis";
const NITELIKLER = ["placeholder", "title", "aria-label"];

interface Yazilan {
  kaynak: string;
  ceviri: string;
}
export interface Canli {
  /** Translates at once what has changed, for those who measure it. */
  yetis(): void;
  /** What was written where the translation stands now. */
  kaynak(dugum: Node, nitelik?: string): string | null;
}

/** One that the browser can't read would leave everything in Turkish that changes together with such a text. */
const okunur = (secici: string): boolean => {
  try {
    return !document.createDocumentFragment().querySelector(secici);
  } catch {
    return false;
  }
};

export function canliCevir(cevir: (metin: string) => string, yerler: readonly OzelYer[]): Canli {
  const ozel = yerler.filter(([secici]) => okunur(secici));
  /** What was translated last, by text node and by element and attribute: a translation is no text to translate. */
  const metinler = new WeakMap<Node, Yazilan>();
  const nitelikler = new WeakMap<Node, Record<string, Yazilan>>();

  function metinCevir(dugum: Node): void {
    const kaynak = dugum.nodeValue;
    if (!kaynak || metinler.get(dugum)?.ceviri === kaynak) return;
    const oz = ozel.length ? kaynak.trim() : "";
    const yer = ozel.find(([secici, metin]) => metin === oz && dugum.parentElement!.matches(secici));
    const ceviri = yer ? kaynak.replace(oz, () => yer[2]) : cevir(kaynak);
    metinler.set(dugum, { kaynak, ceviri });
    if (ceviri !== kaynak) dugum.nodeValue = ceviri;
  }
  function nitelikCevir(e: Element): void {
    for (const ad of NITELIKLER) {
      const kaynak = e.getAttribute(ad);
      if (!kaynak || nitelikler.get(e)?.[ad]?.ceviri === kaynak) continue;
      const ceviri = cevir(kaynak);
      nitelikler.set(e, { ...nitelikler.get(e), [ad]: { kaynak, ceviri } });
      if (ceviri !== kaynak) e.setAttribute(ad, ceviri);
    }
  }
  function agacCevir(dugum: Node): void {
    if (dugum instanceof Text) metinCevir(dugum);
    else if (dugum instanceof Element && !dugum.matches(DISARIDA)) {
      nitelikCevir(dugum);
      for (const alt of dugum.childNodes) agacCevir(alt);
    }
  }
  const bizim = (dugum: Node): boolean => {
    const e = dugum instanceof Element ? dugum : dugum.parentElement;
    return !!e && !e.closest(DISARIDA);
  };
  function isle(degisenler: readonly MutationRecord[]): void {
    for (const { type, target, addedNodes } of degisenler) {
      if (type === "childList") for (const d of addedNodes) bizim(d) && agacCevir(d);
      else if (bizim(target)) type === "attributes" ? nitelikCevir(target as Element) : metinCevir(target);
    }
  }

  const gozcu = new MutationObserver(isle);
  agacCevir(document.documentElement); // the page's title stands there already
  gozcu.observe(document.documentElement, {
    childList: true,
    subtree: true,
    characterData: true,
    attributeFilter: NITELIKLER,
  });
  return {
    yetis: () => isle(gozcu.takeRecords()),
    kaynak(dugum, nitelik) {
      const simdi = nitelik ? (dugum as Element).getAttribute(nitelik) : dugum.nodeValue;
      const y = nitelik ? nitelikler.get(dugum)?.[nitelik] : metinler.get(dugum);
      return y && y.ceviri === simdi ? y.kaynak : simdi;
    },
  };
}

/** Texts that are drawn or measured. */
export function cizimCevir(cevir: (metin: string) => string): void {
  for (const Yuzey of [window.CanvasRenderingContext2D, window.OffscreenCanvasRenderingContext2D]) {
    const p = Yuzey?.prototype;
    if (!p) continue;
    const { fillText, strokeText, measureText } = p;
    p.fillText = function (metin, ...yer) {
      fillText.call(this, cevir(metin), ...yer);
    };
    p.strokeText = function (metin, ...yer) {
      strokeText.call(this, cevir(metin), ...yer);
    };
    p.measureText = function (metin) {
      return measureText.call(this, cevir(metin));
    };
  }
}
