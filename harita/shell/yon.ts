// Portrait or landscape. The phone app turns the screen as the player chose; in a browser the window's shape decides.
import { kopru, kopruVar } from "../core/kopru";
import { depo } from "../core/yardimci";

const ANAHTAR = "brenvald_yan";

/** Held sideways. A keyboard leaves a small phone wider than high: the styles of windows ask for the same width. */
export const yatay = (): boolean => innerWidth > innerHeight && innerWidth >= 480;

let yan = false;
export const yanMi = (): boolean => yan;
/** Whether a button can turn the screen here. */
export const cevrilir = (): boolean => kopruVar("yon");

/** What the player chose: the key of today's game, else those of the first versions; null before any choice. */
const saklanan = (): boolean | null => {
  const secim = depo.oku(ANAHTAR) ?? depo.oku("kaleyan") ?? depo.oku("yan");
  return secim === null || !cevrilir() ? null : secim !== "0";
};

function uygula(yeni: boolean): void {
  yan = yeni;
  kopru("yon", yan);
  document.body.classList.toggle("yan", yan);
}

/** The first choice of this page. Before any, the window's shape tells how the player holds the game. */
export function yonKur(): void {
  const secim = saklanan();
  if (secim !== null) depo.yaz(ANAHTAR, secim ? "1" : "0"); // the first versions kept it under another name
  uygula(secim ?? innerWidth > innerHeight);
}

let degisince: (() => void) | undefined;

/** Turns the screen's layout; nothing happens when it stands that way already. */
function yonDegistir(yeni: boolean): void {
  if (yeni === yan) return;
  if (cevrilir()) depo.yaz(ANAHTAR, yeni ? "1" : "0");
  uygula(yeni);
  degisince?.();
}
/** Takes over what was chosen on another screen meanwhile. */
export function yonOku(): void {
  yonDegistir(saklanan() ?? yan);
}

/**
 * The layout follows the window's shape. A keyboard or an address bar changes only the height: that turns nothing.
 * `donunce` runs after each turn, `boyut` after a change of width alone.
 */
export function pencereYonKur(donunce: () => void, boyut: () => void): void {
  degisince = donunce;
  let en = innerWidth;
  let bekleyen = 0;
  const bak = () => {
    if (window.BV_GIZLI) return;
    const fark = Math.abs(innerWidth - en);
    en = innerWidth;
    if (fark <= 30 || Math.abs(innerWidth - innerHeight) < 40) return;
    const yeni = innerWidth > innerHeight;
    if (yeni !== yan) yonDegistir(yeni);
    else boyut();
  };
  addEventListener("resize", () => {
    clearTimeout(bekleyen);
    bekleyen = window.setTimeout(bak, 250);
  });
}

/** What the orientation button does. */
export function yanCevir(): void {
  window.bvDonusBasla?.();
  yonDegistir(!yan);
}

/** The screen's own settings row. */
function bvAyarEk(): [ad: string, is: () => string, acik: boolean][] {
  const cevir = () => {
    yonDegistir(!yan);
    return "kapat";
  };
  return cevrilir() ? [["Yan mod", cevir, yan]] : [];
}

declare global {
  interface Window {
    bvAyarEk?: typeof bvAyarEk;
  }
}
export function ayarEkKur(): void {
  window.bvAyarEk = bvAyarEk;
}
