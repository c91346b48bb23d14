// The alliance's castle: its founder claims a place of the map, and with it the land around.

import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import { bilgi } from "../../shell/bilgi";
import { h, type Isaret } from "../../shell/isaret";
import type { Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { koorDunya } from "../dunya/koordinat";
import { icinde } from "../dunya/uzam";
import { pencere } from "../engine/cozunurluk";
import { kamGit } from "../engine/gezinme";
import { ciz } from "../engine/kare";
import { M } from "../engine/ortak";
import type { Sahne } from "../engine/ressam";
import { uzaklik } from "../marches/yol";
import { panelYaz, ykKart } from "../panel";
import { RENK } from "../yerler/kale-ad";
import { metin } from "./metin";

const ALAN_KM = 20;

const bulunan = { no: "", yer: undefined as Yer | undefined };
function ittifakKalesi(): { yer: Yer; kisa: string; ad: string } | undefined {
  const i = window.bvIttifakOku?.();
  if (!i?.kale) return undefined;
  const { ad, il } = i.kale;
  const no = `${ad}|${il}|${M.ILCE.length}`;
  if (no !== bulunan.no)
    Object.assign(bulunan, { no, yer: M.ILCE.find((y) => !y.kopya && y.ad === ad && y.il === il) });
  return bulunan.yer && { yer: bulunan.yer, kisa: i.kisa, ad: i.ad ?? "" };
}
/** What a card says of a point on the own alliance's land. */
export function alanYazisi(o: Nokta): Isaret | false {
  const k = ittifakKalesi();
  return (
    !!k &&
    uzaklik(k.yer.o, o) < ALAN_KM &&
    h`<p>${`${aynen(`[${k.kisa}] ${k.ad}`)} ittifak alanı (senin ittifakın)`}</p>`
  );
}

/** The place at this point on which the player may found the castle of his alliance. */
export function ittifakKaleYeri(o: Nokta): Yer | undefined {
  const i = window.bvIttifakOku?.();
  if (!i?.kurucu || i.kale) return undefined;
  const yer = M.ILCE.find((y) => !y.us && !y.kopya && icinde(o, y));
  const dolu = yer && (M.ENGEL.some((e) => e.ilce === yer) || M.ILCE.some((k) => k.us && icinde(k.o, yer)));
  return dolu ? undefined : yer;
}
export function ittifakKaleKur(yer: Yer): void {
  const i = window.bvIttifakOku?.();
  if (!i) return;
  const yabanci = (window.BV_KULE ?? []).some((k) => {
    const [x, y] = koorDunya(k.x, k.y);
    return k.etiket !== i.kisa && BV.ikIcinde(yer.o[0] - x, yer.o[1] - y, k.r ?? BV.ikR(k.sv));
  });
  if (yabanci) {
    bilgi("Burası başka bir ittifakın alanı");
    return;
  }
  window.bvIttifakYaz?.({ ...i, kale: { ad: yer.ad, il: yer.il, ilAd: M.IL[yer.il]?.ad ?? "" } });
  panelYaz(
    ykKart({
      baslik: "İttifak kalesi kuruldu.",
      govde: h`<p>${`${aynen(yer.ad)} çevresi artık ${aynen(`[${i.kisa}] ${i.ad ?? ""}`)} alanı.`}</p>`,
    }),
  );
  ciz();
}

export function ittifakKaleCiz(s: Sahne): void {
  const k = ittifakKalesi();
  if (!k) return;
  const { g, d, gorus, zd } = s;
  const [x, y] = gorus.ekran(k.yer.o);
  const r = Math.max(9, Math.min(26, 5 * zd)) * d;
  g.fillStyle = (M.benim?.sahip && RENK[M.benim.sahip]) || "#ffd166";
  g.strokeStyle = "#ffd166";
  g.lineWidth = 3 * d;
  g.beginPath();
  g.arc(x, y, r, 0, 7);
  g.fill();
  g.stroke();
  metin(s, "♜", x, y + 0.35 * r, (0.95 * r) / (d * pencere.buyut), "#fff");
  if (zd > 4.8) metin(s, `${aynen(`[${k.kisa}]`)} İttifak Kalesi`, x, y + r + 14 * d, 11.5, "#ffe9b0");
}

function bvIttifakKaleGit(): void {
  const k = ittifakKalesi();
  if (k) kamGit(k.yer.o);
  else bilgi("İttifak kalesi henüz kurulmadı");
}

declare global {
  interface Window {
    bvIttifakKaleGit?: typeof bvIttifakKaleGit;
  }
}
export function ittifakKaleKurulum(): void {
  window.bvIttifakKaleGit = bvIttifakKaleGit;
}
