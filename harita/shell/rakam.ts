// Arabic, Hindi, Thai and Japanese keyboards may write digits of their own; coordinates, codes and numbers are read in ours.
const RAKAMLAR = "٠١٢٣٤٥٦٧٨٩۰۱۲۳۴۵۶۷۸۹०१२३४५६७८९๐๑๒๓๔๕๖๗๘๙０１２３４５６７８９";
const BASKA = new RegExp(`[${RAKAMLAR}]`, "g");
export const rakamla = (metin: string): string => metin.replace(BASKA, (c) => String(RAKAMLAR.indexOf(c) % 10));

/** A whole number as players write it: "50.000" is fifty thousand, as the game writes it, and "12,7" is 12. */
export const tamSayi = (metin: string): string =>
  rakamla(metin)
    .replace(/[.,]\d{1,2}$/, "")
    .replace(/[^\d-]/g, "");

const TAM_SAYI = "[type=number]:not([inputmode=decimal])";
/** Coordinates may be typed with the letters' keyboard. */
const SAYI_ALANI = `${TAM_SAYI},[inputmode=numeric],[inputmode=decimal],[inputmode=text]`;

/** Fields for numbers get our digits in place of the others, which some would not take at all. */
export function rakamKur(): void {
  document.addEventListener(
    "beforeinput",
    (o) => {
      const alan = o.target as Element;
      if (!o.data || !o.cancelable || o.isComposing || !alan.matches(SAYI_ALANI)) return;
      const yeni = (alan.matches(TAM_SAYI) ? tamSayi : rakamla)(o.data);
      if (yeni === o.data) return;
      o.preventDefault();
      if (yeni) document.execCommand("insertText", false, yeni);
    },
    true,
  );
}
