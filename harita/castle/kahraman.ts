// What the two hero windows share: the header between them, and the size of their cards.
import { h, type Isaret } from "../shell/isaret";
import { sekmeler } from "../shell/parca";
import { type Eylem, pencereAc } from "../shell/pencere";
import "./kahraman.css";

// --- Header ----------------------------------------------------------------------------------------------------------

type Kahraman = "kom" | "dost";
/** The title of both hero windows: a tab for each. */
export const kahramanSekmeleri = (simdiki: Kahraman): Isaret =>
  sekmeler(
    [
      ["kom", "🎖️ KOMUTAN"],
      ["dost", "🐾 Dost"],
    ],
    simdiki,
    "kahraman",
  );

/** A tap on the other tab closes this window and opens the other one. */
export const kahramanAc =
  (simdiki: Kahraman): Eylem =>
  (e, p) => {
    if (e.dataset.k === simdiki) return;
    p.kapat();
    if (e.dataset.k === "kom") window.bvKomutan?.();
    else window.bvDost?.();
  };

// --- Popups ----------------------------------------------------------------------------------------------------------

interface Acilir {
  ad: string;
  /** Colour of its edge. */
  renk: string;
  /** What it is about. */
  bas: Isaret;
  liste: Isaret;
}
/** A small window over a hero's. Every action closes it first. */
export function acilir(
  id: string,
  { ad, renk, bas, liste }: Acilir,
  eylemler: Record<string, (e: HTMLElement) => unknown>,
): void {
  const once = Object.entries(eylemler).map(([is, f]): [string, Eylem] => [
    is,
    (e, p) => {
      p.kapat();
      return f(e);
    },
  ]);
  const icerik = () => ({
    ad,
    yan: h`<div class="konu">${bas}</div>`,
    ic: h`<div class="secenekler">${liste}</div>`,
    alt: h`<button class="dg kp">Vazgeç</button>`,
  });
  pencereAc(id, icerik, Object.fromEntries(once), { sinif: "kacl" }).kap.style.setProperty("--renk", renk);
}
