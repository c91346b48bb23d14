// The one way to write markup. What stands in `${}` of an `h` text is escaped, unless `h` or `bizim` made it.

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

/** How to find an element again after a redraw: its id, else its `data-` attributes and place among its like. */
function adres(e: Element, kok: Element): { secici: string; sira: number } {
  if (e.id) return { secici: `#${CSS.escape(e.id)}`, sira: 0 };
  const secici =
    e.tagName.toLowerCase() +
    [...e.attributes]
      .filter((a) => a.name === "name" || a.name.startsWith("data-"))
      .map((a) => `[${a.name}="${CSS.escape(a.value)}"]`)
      .join("");
  return { secici, sira: [...kok.querySelectorAll(secici)].indexOf(e) };
}

type Alan = HTMLInputElement | HTMLTextAreaElement;
const alanMi = (e: Element | null): e is Alan => e instanceof HTMLInputElement || e instanceof HTMLTextAreaElement;

/** Redraws the inside of an open window: focus, typed text, caret and every scrolled list stay as they were. */
export function doldur(kap: Element, isaret: Isaret): void {
  const odak = kap.contains(document.activeElement) ? document.activeElement : null;
  const odakAdres = odak && odak !== kap ? adres(odak, kap) : null;
  const secim = alanMi(odak) && odak.type !== "number" ? [odak.selectionStart, odak.selectionEnd] : null;
  const yazilar = [...kap.querySelectorAll("input,textarea")]
    .filter(alanMi)
    .filter((a) => a.value !== a.defaultValue && a.type !== "checkbox" && a.type !== "radio")
    .map((a) => ({ ...adres(a, kap), deger: a.value }));
  const kaymis = [kap, ...kap.querySelectorAll("*")]
    .filter((e) => e.scrollTop > 0 || e.scrollLeft > 0)
    .map((e) => ({ ...(e === kap ? { secici: "", sira: 0 } : adres(e, kap)), y: e.scrollTop, x: e.scrollLeft }));

  kap.innerHTML = String(isaret);

  const bul = (a: { secici: string; sira: number }) => (a.secici ? kap.querySelectorAll(a.secici)[a.sira] : kap);
  for (const y of yazilar) {
    const alan = bul(y) ?? null;
    if (alanMi(alan)) alan.value = y.deger;
  }
  for (const k of kaymis) {
    const e = bul(k);
    if (e) {
      e.scrollTop = k.y;
      e.scrollLeft = k.x;
    }
  }
  if (odakAdres) {
    const e = bul(odakAdres);
    if (e instanceof HTMLElement) e.focus({ preventScroll: true });
    if (secim && alanMi(e ?? null)) (e as Alan).setSelectionRange(secim[0]!, secim[1]!);
  }
}
