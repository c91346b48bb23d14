// Islands at sea, with the names of their owners.
import { BV } from "../../../core/bv";
import { disariCevir } from "../../../core/dil";
import type { Kim } from "../../dunya/kayitlar";
import type { Gorus } from "../../dunya/koordinat";
import { resimCiz } from "../../engine/boylar";
import type { Cakisma } from "../../engine/cakisma";
import { pencere } from "../../engine/cozunurluk";
import { ciz } from "../../engine/kare";
import { type Ada, M } from "../../engine/ortak";
import { resimAl } from "../../engine/resim-al";
import type { Ressam, Sahne } from "../../engine/ressam";
import { yaziEn } from "../../engine/yazi-olc";
import type { Resim } from "../../engine/yuzey";
import { ittifakKim, KIM_SIRA } from "../../yerler/kale-ad";
import { duranAlan, kaleEkranBoy } from "../../yerler/kale-duzen";
import { ikEtiket } from "../kule-durum";

/** The waterline of the picture, as a share of its height. */
const SU = 0.62;
const AD_HARF = 10;
const YAZI = 11;

let resim: Resim | undefined;

const adaEkranBoy0 = (g: Gorus): number => Math.round(Math.max(18 * g.dpr, kaleEkranBoy(g)));
/** Height of an island on the screen. */
export const adaEkranBoy = (g: Gorus): number => Math.round(adaEkranBoy0(g) * (g.uzakGorunum() ? 0.7 : 1));

const adaEtiketi = ({ ad, kalkanli, ...ada }: Pick<Ada, "ad" | "kalkanli" | "no" | "isim">): string =>
  `${[...ad].slice(0, AD_HARF).join("")} · ${disariCevir(BV.adaIsim(ada))}${kalkanli ? " 🛡️" : ""}`;
const adaYazisi = (ada: Ada) => [ada.ittifak && `[${ada.ittifak}]`, adaEtiketi(ada)] as const;
/** An island of somebody in the own alliance. */
export const dostAda = (a: Ada): boolean => !a.benim && !!a.ittifak && a.ittifak === ikEtiket();

function adaCiz({ g, gorus, x0, y0, x1, y1 }: Sahne, ada: Ada, boy: number): void {
  const [x, y] = gorus.zeminEkran(ada.o);
  if (x + boy < x0 || x - boy > x1 || y + boy < y0 || y - boy > y1) return;
  if (resim) {
    const en = Math.round((boy * resim.width) / resim.height);
    resimCiz(g, resim, { x: x - en / 2, y: y - SU * boy, w: en, h: boy });
    return;
  }
  void resimYukle();
  g.fillStyle = "#3d6b4a";
  g.beginPath();
  g.arc(x, y, 0.3 * boy, 0, 7);
  g.fill();
}

const adaKimin = (ada: Ada): Kim => (ada.benim ? "ben" : ittifakKim(ada.ittifak));
let adlilar: { alan?: Cakisma; adalar: Set<Ada> } = { adalar: new Set() };
/** The islands whose names have room, in this layout of everything that stands still. */
function adlari(gorus: Gorus, fs: number, boy: number): Set<Ada> {
  const alan = duranAlan(gorus);
  if (adlilar.alan === alan) return adlilar.adalar;
  const { z } = gorus.kam;
  const sirali = M.DENIZ_US.map((ada) => ({ ada, on: KIM_SIRA[adaKimin(ada)] })).sort((a, b) => a.on - b.on);
  const sigan = sirali.filter(({ ada }) => {
    const yari = yaziEn(adaYazisi(ada).join(" "), fs) / 2 + 0.5 * fs;
    const [x, y] = [ada.o[0] * z, ada.o[1] * z * gorus.mod.egik + 0.42 * boy];
    return alan.al({ x0: x - yari, x1: x + yari, y0: y - 0.8 * fs, y1: y + 0.8 * fs });
  });
  adlilar = { alan, adalar: new Set(sigan.map(({ ada }) => ada)) };
  return adlilar.adalar;
}

export const adaRessami: Ressam = {
  ad: "adalar",
  katman: "durgun",
  ciz(s) {
    const boy = adaEkranBoy(s.gorus);
    for (const ada of M.DENIZ_US) adaCiz(s, ada, boy);
  },
  etiketle(s) {
    const { gorus, d } = s;
    if (adaEkranBoy0(gorus) < 26 * d) return;
    const boy = adaEkranBoy(gorus);
    const fs = YAZI * pencere.buyut * d;
    for (const ada of adlari(gorus, fs, boy)) {
      const [x, y] = gorus.zeminEkran(ada.o);
      if (x < s.x0 - boy || x > s.x1 + boy || y < s.y0 - boy || y > s.y1 + boy) continue;
      const [etk, isim] = adaYazisi(ada);
      s.etiket({ t: "u", x, y: y + 0.42 * boy, fs, etk, isim, kim: adaKimin(ada) });
    }
  },
};

let istendi = false;
/** The first island in view brings the picture. */
async function resimYukle(): Promise<void> {
  if (istendi) return;
  istendi = true;
  resim = await resimAl("gorsel/ada/ada.webp");
  ciz();
}
