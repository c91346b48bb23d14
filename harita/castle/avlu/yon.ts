// Portrait or landscape: which layout the courtyard has, and when it changes.
import { depo } from "../../core/yardimci";
import { DUZENLER, type Duzen } from "./duzen";

const ANAHTAR = "brenvald_yan";

let yan = false;
export const yanMi = (): boolean => yan;
/** The layout of the present orientation. */
export const av = (): Duzen => DUZENLER[yan ? "yan" : "dik"];

/** What the player chose: the key of today's game, else that of the first versions; null before any choice. */
export const saklananYon = (): boolean | null => {
  const secim = depo.oku(ANAHTAR) ?? depo.oku("kaleyan");
  return secim === null ? null : secim === "1";
};

function uygula(yeni: boolean): void {
  yan = yeni;
  depo.yaz(ANAHTAR, yan ? "1" : "0");
  try {
    window.BrenvaldApp?.yon?.(yan);
  } catch {}
  document.body.classList.toggle("yan", yan);
}

/** The first choice of this page. Before any, the window's shape tells how the player holds the game. */
export function yonKur(): void {
  uygula(saklananYon() ?? innerWidth > innerHeight);
}

let degisince: (() => void) | undefined;

/** Turns the courtyard; nothing happens when it stands that way already. */
export function kaleYon(yeni: boolean): void {
  if (yeni === yan) return;
  uygula(yeni);
  degisince?.();
}

/** The layout follows the window's shape. A keyboard or an address bar changes only the height: that turns nothing. */
export function pencereYonKur(donunce: () => void, kamera: () => void): void {
  degisince = donunce;
  let en = innerWidth;
  let bekleyen = 0;
  const bak = () => {
    if (window.BV_GIZLI) return;
    const fark = Math.abs(innerWidth - en);
    en = innerWidth;
    if (fark <= 30 || Math.abs(innerWidth - innerHeight) < 40) return;
    const yeni = innerWidth > innerHeight;
    if (yeni !== yan) kaleYon(yeni);
    else kamera();
  };
  addEventListener("resize", () => {
    clearTimeout(bekleyen);
    bekleyen = window.setTimeout(bak, 250);
  });
}
