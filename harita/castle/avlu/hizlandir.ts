// Shortening a running job with items from the bag, or finishing it at once for gems.
import { BV } from "../../core/bv";
import type { Birim, Durum, InsaatKod } from "../../core/tipler";
import { adet, tr } from "../../core/yardimci";
import { h } from "../../shell/isaret";
import { pSim, ypen } from "../pencere";
import { kalanSn, sureY } from "../sure";
import { bitirElmas, insBul } from "./formul";
import { bitir, durum } from "./sayfa";
import { isKisaldi } from "./tik";
import { type EkYukseltilen, ekYukVeri } from "./yukselt";

interface Is {
  bitis: number;
}
/** Looks the job up in the record of the moment: records are replaced while the window is open. */
type IsBul = (d: Durum) => Is | null | undefined;

interface HizGrubu {
  sn: number;
  n: number;
  k: string[];
}
/** The speed-ups in the bag, those of the same length together, shortest first. */
function hizGruplari(d: Durum): HizGrubu[] {
  const gruplar = new Map<number, HizGrubu>();
  for (const [k, sn] of BV.HIZ_ESYA) {
    const n = adet(d.canta[k]);
    if (!n) continue;
    const g = gruplar.get(sn) ?? { sn, n: 0, k: [] };
    g.n += n;
    g.k.push(k);
    gruplar.set(sn, g);
  }
  return [...gruplar.values()].sort((a, b) => a.sn - b.sn);
}
/** Gems that finish a job now. */
export const hizElmas = (is: Is): number => bitirElmas((is.bitis - Date.now()) / 1000);

const uzunluk = (sn: number) =>
  sn >= 86_400 ? "24 saat" : sn >= 3600 ? `${Math.floor(sn / 3600)} saat` : `${Math.floor(sn / 60)} dk`;

function hizEsya(isBul: IsBul): void {
  if (!isBul(durum())) return;
  document.getElementById("hizpen")?.remove();
  const pen = ypen("hizpen", h``);
  pen.classList.add("ust");
  const ciz = () => {
    const d = durum();
    const is = isBul(d);
    const sn = kalanSn(is?.bitis);
    if (!is || !sn) {
      pen.remove();
      bitir();
      return;
    }
    const gruplar = hizGruplari(d);
    ypen(
      "hizpen",
      h`<h3 class="pb">${pSim("s-saat")}<span>Hızlandır</span></h3>
        <div class="pg"><p class="hk">${pSim("s-saat")}<b class="hkal">Kalan ${sureY(sn)}</b></p>
        ${gruplar.map(
          (g) =>
            h`<div class="hs">${pSim("s-saat")}<span><b>${uzunluk(g.sn)} kısalt</b><small>Sende ${tr(g.n)}</small></span><button data-sn="${g.sn}">Kullan</button></div>`,
        )}
        ${!gruplar.length && h`<p class="pa">Çantanda hızlandırma yok</p>`}
        <div class="ydg"><button class="hb">Hemen Bitir <span class="el">${pSim("s-elmas")}${tr(hizElmas(is))}</span></button></div></div>`,
    );
  };
  const kullan = (sn: number) => {
    const d = durum();
    const is = isBul(d);
    const k = hizGruplari(d).find((g) => g.sn === sn)?.k[0];
    if (!is || !k) return;
    d.canta[k] = adet(d.canta[k]) - 1;
    is.bitis -= 1000 * sn;
    isKisaldi(d);
    bitir();
    ciz();
  };
  const hemenBitir = () => {
    const is = isBul(durum());
    if (!is) return;
    const elmas = hizElmas(is);
    window.bvOnay?.(
      `${elmas} 💎 ile hemen bitsin mi?`,
      () => {
        const d = durum();
        const is = isBul(d);
        if (!is) return; // done while the question stood
        const hata = BV.elmasHarca(d, Math.min(elmas, hizElmas(is)));
        if (hata) {
          window.bvBilgi?.(hata);
          return;
        }
        is.bitis = Date.now();
        isKisaldi(d);
        pen.remove();
        bitir();
      },
      "Bitir",
    );
  };
  pen.onclick = (o) => {
    const t = o.target as Element;
    if (t.closest(".hb")) hemenBitir();
    else {
      const sn = t.closest<HTMLElement>("[data-sn]")?.dataset.sn;
      if (sn) kullan(Number(sn));
    }
  };
  const zaman = setInterval(() => {
    if (!pen.isConnected) {
      clearInterval(zaman);
      return;
    }
    const sn = kalanSn(isBul(durum())?.bitis);
    if (!sn) ciz();
    else pen.querySelector(".hkal")!.textContent = `Kalan ${sureY(sn)}`;
  }, 1000);
  ciz();
}

export const insaatHiz = (kod: InsaatKod): void => hizEsya((d) => insBul(d, kod));
export const hizlandir = (b: Birim): void => hizEsya((d) => d.kuyruk[b]);
export const iyHiz = (): void => hizEsya((d) => d.iyilesme);
export const ekHizlandir = (kod: EkYukseltilen): void => hizEsya((d) => ekYukVeri(d, kod).q);
