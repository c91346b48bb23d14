// The first script of every screen, run before any module: chooses the language and publishes `BV_DIL`. It is built to a
// classic script, so that the table of a language is there before the first text is drawn.
import { BELGE_DILI, DILLER, dilSec, TABLOSU_OLAN } from "./diller";

interface DilKaydi {
  kod: string;
  diller: Record<string, string>;
  hazir: string[];
  ad: string;
  /** Opens or closes the language picker, once there is one. */
  pencere?: () => void;
  /** One displayed text in the player's language; without a table it is given back unchanged. */
  cevir<T>(metin: T): T;
}
declare global {
  interface Window {
    BV_DIL?: DilKaydi;
  }
}

const oku = (anahtar: string): string | null => {
  try {
    return localStorage.getItem(anahtar);
  } catch {
    return null;
  }
};

const secilen = dilSec(
  oku,
  [...(navigator.languages ?? []), navigator.language].filter((e) => typeof e === "string"),
);
const kod = TABLOSU_OLAN.includes(secilen) ? secilen : "tr";

try {
  window.BrenvaldApp?.dilBildir?.(kod);
} catch {}

window.BV_DIL = {
  kod,
  diller: DILLER,
  hazir: Object.keys(DILLER).filter((k) => TABLOSU_OLAN.includes(k)),
  ad: DILLER[kod]!,
  cevir: (metin) => metin,
};

if (kod !== "tr") {
  document.documentElement.lang = BELGE_DILI[kod] ?? kod;
  document.write(`<script src="dil/${kod}.js"></script>`); // runs before any module; a missing file leaves Turkish
}
