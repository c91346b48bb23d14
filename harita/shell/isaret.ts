// The one way to write markup. What stands in `${}` of an `h` text is escaped, unless `h` or `bizim` made it.
import { parcalari } from "../core/dil";

const GUVENLI = Symbol("isaret");

/** Markup that may go into the page as it stands. */
export interface Isaret {
  readonly [GUVENLI]: true;
  toString(): string;
}
type Deger = string | number | boolean | null | undefined | Isaret | readonly Deger[];

function yap(metin: string): Isaret {
  return { [GUVENLI]: true, toString: () => metin };
}
const isaretMi = (d: unknown): d is Isaret => typeof d === "object" && d !== null && GUVENLI in d;

const KACIS: Record<string, string> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;", "'": "&#39;" };
const kacir = (metin: string): string => metin.replace(/[&<>"']/g, (c) => KACIS[c]!);

function yaz(d: Deger): string {
  if (d === null || d === undefined || d === false || d === true) return "";
  if (isaretMi(d)) return String(d);
  if (Array.isArray(d)) return d.map(yaz).join("");
  return kacir(String(d));
}

/** Markup with escaped values; lists are joined, and null, undefined, true and false give nothing (`kosul && h…`). */
export function h(parcalar: TemplateStringsArray, ...degerler: Deger[]): Isaret {
  let metin = parcalar[0]!;
  for (let i = 0; i < degerler.length; i++) metin += yaz(degerler[i]) + parcalar[i + 1]!;
  return yap(metin);
}

/** Markup from our own tables and files. Nothing from players, the server or the store may pass through it. */
export const bizim = (metin: string): Isaret => yap(metin);
/** A sentence with parts in bold, which `isim` marks: cut at its tags, it would not be one text for the language tables. */
export const vurgulu = (cumle: string): Isaret =>
  h`<span data-cevirme>${parcalari(cumle).map((p, i) => (i % 2 ? h`<b>${p}</b>` : p))}</span>`;

type Alan = HTMLInputElement | HTMLTextAreaElement;
const alanMi = (e: Element): e is Alan => e instanceof HTMLInputElement || e instanceof HTMLTextAreaElement;

/** Pictures whose address failed, until they get another. */
const bozuk = new WeakMap<Element, string>();
/** A picture that is missing leaves its label alone, unless it knows a better address (`data-yedek`, `onerror`). */
function resimHatasi({ target: img }: Event): void {
  if (!(img instanceof HTMLImageElement) || img.onerror) return;
  const src = img.getAttribute("src")!;
  const { yedek } = img.dataset;
  if (!bozuk.has(img)) bozuk.set(img, src);
  if (yedek && yedek !== src) img.src = yedek;
  else img.hidden = true;
}

/** The glow that the beginner's guide gives a button. It stays while what runs has the button drawn twice a second. */
export const PARLAYAN = "bvyan";
function nitelikler(eski: Element, yeni: Element): void {
  if (eski.classList.contains(PARLAYAN)) yeni.classList.add(PARLAYAN);
  const kalan = bozuk.get(eski) === yeni.getAttribute("src") ? ["src", "hidden"] : [];
  if (!kalan.length && bozuk.delete(eski)) (eski as HTMLElement).hidden = false;
  for (const { name } of [...eski.attributes])
    if (!yeni.hasAttribute(name) && !kalan.includes(name)) eski.removeAttribute(name);
  for (const { name, value } of yeni.attributes)
    if (yazilan(eski, name) !== value && !kalan.includes(name)) {
      eski.setAttribute(name, value);
      if (name === "value" && alanMi(eski)) eski.value = value;
    }
  // What was typed stays. Where the window keeps the value itself, the markup tells it; an emptied field waits for a number.
  if (eski instanceof HTMLInputElement) {
    const deger = yeni.getAttribute("value") ?? "";
    const penceresinde = eski.type === "range" || (eski.type === "number" && eski.dataset.is && eski.value);
    if (penceresinde && Number(eski.value) !== Number(deger)) eski.value = deger;
    eski.checked = yeni.hasAttribute("checked");
  }
}
/** What stands there, or the Turkish text whose translation does. */
const yazilan = (e: Node, nitelik?: string): string | null =>
  window.BV_DIL?.kaynak?.(e, nitelik) ?? (nitelik ? (e as Element).getAttribute(nitelik) : e.nodeValue);
/** Whether one can become the other. */
const ayniMi = (a?: Node | null, b?: Node): boolean =>
  !!a && !!b && a.nodeName === b.nodeName && (a as Element).id === (b as Element).id;
/**
 * Makes the children of one element like those of another, and leaves alone what is so already. What appears before a child
 * or goes from there does not touch it: it may be the field in which the player writes.
 */
function esitle(eski: Element, yeni: ParentNode): void {
  let simdi = eski.firstChild;
  const yeniler = [...yeni.childNodes];
  for (const [i, y] of yeniler.entries()) {
    let e = simdi;
    const kalir = ayniMi(e, yeniler[i + 1]);
    if (e && !ayniMi(e, y) && !kalir && ayniMi(e.nextSibling, y)) {
      const giden = e;
      e = e.nextSibling;
      giden.remove();
    }
    if (!e) eski.append(y);
    else if (!ayniMi(e, y)) {
      if (kalir) {
        eski.insertBefore(y, e);
        simdi = e;
        continue;
      }
      e.replaceWith(y);
    } else if (!(e instanceof Element)) {
      if (yazilan(e) !== y.nodeValue) e.nodeValue = y.nodeValue;
    } else {
      nitelikler(e, y as Element);
      if (!e.hasAttribute("data-baska")) esitle(e, y as Element);
    }
    simdi = (e?.parentNode === eski ? e : y).nextSibling;
  }
  while (simdi) {
    const e = simdi;
    simdi = e.nextSibling;
    e.remove();
  }
}

/**
 * Redraws the inside of an open window. Only what changed is touched: focus, typed text, scrolled lists and a button under
 * the finger stay as they are. What stands in an element marked `data-baska` belongs to somebody else.
 */
export function doldur(kap: Element, isaret: Isaret): void {
  const kalip = document.createElement("template");
  kalip.innerHTML = String(isaret);
  kap.addEventListener("error", resimHatasi, true);
  esitle(kap, kalip.content);
  window.BV_DIL?.yetis?.(); // whoever measures it now measures what the player reads
}
