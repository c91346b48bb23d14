// Fields and buttons that several tabs have: a point of the map to type, iron and lava to give.
import { BV } from "../../core/bv";
import { koorKlavyesi } from "../../core/koor";
import { adet, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h, type Isaret } from "../../shell/isaret";
import { dugme, kaynakSim } from "../../shell/parca";
import type { Pencere } from "../../shell/pencere";

export const alan = (p: Pencere, ad: string): HTMLInputElement =>
  p.kap.querySelector<HTMLInputElement>(`[name="${ad}"]`)!;
/** A point typed as players read it, for the server; null when something is missing. */
export function yazilanNokta(p: Pencere): { x: number; y: number; yazi: string } | null {
  const [a, b] = [alan(p, "x").value.trim(), alan(p, "y").value.trim()];
  if (!a || !b || !Number.isFinite(Number(a)) || !Number.isFinite(Number(b))) {
    bilgi("X ve Y yaz");
    return null;
  }
  const [x, y] = BV.koorIc(Number(a), Number(b));
  return { x, y, yazi: `${a}-${b}` };
}
export const noktaAlanlari = (): Isaret =>
  h`<input name="x" inputmode="${koorKlavyesi("numeric")}" maxlength="5" placeholder="X" aria-label="X" autocomplete="off"><input name="y" inputmode="numeric" maxlength="5" placeholder="Y" aria-label="Y" autocomplete="off">`;

/** Buttons with which players give iron and lava. */
export const kaynakDugmeleri = (miktarlar: readonly number[], is: string, on: string, enCok = Infinity): Isaret => {
  const d = BV.yukleOku();
  return h`<div class="ikver">${miktarlar.flatMap((n) =>
    (["dem", "ate"] as const).map((tur) =>
      dugme(h`${kaynakSim(tur)} ${`${on}${tr(n)} ${tur === "dem" ? "Demir" : "Lav"}`}`, {
        is,
        veri: { tur, n },
        kapali: adet(d[tur]) < n || n > enCok,
      }),
    ),
  )}</div>`;
};
/** What such a button gives. */
export const verilen = (e: HTMLElement): [dem: number, ate: number] => {
  const n = Number(e.dataset.n);
  return e.dataset.tur === "dem" ? [n, 0] : [0, n];
};
