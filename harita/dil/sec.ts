// The first script of every screen, run before any module: chooses the language and publishes `BV_DIL`. It is built to a
// classic script, so that the table of a language is there before the first text is drawn.
import type { DepoAdi } from "../core/saklanan";
import { type Canli, canliCevir, cizimCevir } from "./canli";
import { cevirmen, ozelYerler, type Tablo } from "./cevirmen";
import { BELGE_DILI, DILLER, dilSec } from "./diller";
import { dilPenceresi } from "./pencere";
import uzunYazi from "./uzun.css?inline";

/** Where the build has put the tables of the languages that have one. */
declare const TABLOLAR: Readonly<Record<string, string>>;

interface DilKaydi extends Partial<Canli> {
  kod: string;
  diller: Record<string, string>;
  hazir: string[];
  ad: string;
  /** Opens or closes the language picker. */
  pencere(): void;
  /** One displayed text in the player's language; without a table it is given back unchanged. */
  cevir<T>(metin: T): T;
}
declare global {
  interface Window {
    BV_DIL?: DilKaydi;
    /** What a language's table calls. */
    BV_DIL_KUR?: (tablo: Tablo) => void;
    /** Texts that the table left in Turkish, kept while the store says `brenvald_dil_eksik`. */
    BV_DIL_EKSIK?: Set<string>;
  }
}

const oku = (anahtar: DepoAdi): string | null => {
  try {
    return localStorage.getItem(anahtar);
  } catch {
    return null;
  }
};

const hazir = Object.keys(DILLER).filter((k) => k === "tr" || k in TABLOLAR);
const secilen = dilSec(
  oku,
  [...(navigator.languages ?? []), navigator.language].filter((e) => typeof e === "string"),
);
const kod = hazir.includes(secilen) ? secilen : "en";

try {
  window.BrenvaldApp?.dilBildir?.(kod);
} catch {}

const dil: DilKaydi = {
  kod,
  diller: DILLER,
  hazir,
  ad: DILLER[kod]!,
  pencere: () => dilPenceresi(dil),
  cevir: (metin) => metin,
};
window.BV_DIL = dil;

/** The start page has a button for it, and asks a new player once. */
function acilistaSor(): void {
  const dugme = document.createElement("button");
  dugme.id = "acdil";
  dugme.dataset.cevirme = "";
  dugme.textContent = `🌐 ${dil.ad}`;
  dugme.onclick = dil.pencere;
  document.body.append(dugme);
  if (oku("brenvald_dil") || oku("brenvald_dil_soruldu")) return;
  try {
    localStorage.setItem("brenvald_dil_soruldu", "1");
  } catch {}
  setTimeout(() => document.getElementById("bvdil") || dil.pencere(), 700);
}
if (/\/acilis(\.html)?$/.test(location.pathname)) document.addEventListener("DOMContentLoaded", acilistaSor);

if (kod !== "tr") {
  document.documentElement.lang = BELGE_DILI[kod] ?? kod;
  const stil = document.createElement("style");
  stil.textContent = uzunYazi;
  document.head.append(stil);

  window.BV_DIL_KUR = (tablo) => {
    const eksik = new Set<string>();
    window.BV_DIL_EKSIK = eksik;
    const ozel = ozelYerler(tablo);
    const bildir = oku("brenvald_dil_eksik") === "1" ? (m: string) => eksik.add(m) : undefined;
    dil.cevir = cevirmen(tablo, document.documentElement.lang, bildir);
    Object.assign(dil, canliCevir(dil.cevir, ozel));
    cizimCevir(dil.cevir);
  };
  document.write(`<script src="${TABLOLAR[kod]}" data-dil></script>`); // runs before any module; a missing file leaves Turkish
}
