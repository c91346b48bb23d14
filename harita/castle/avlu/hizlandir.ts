// Shortening a running job with items from the bag, or finishing it at once for gems.
import { BV } from "../../core/bv";
import type { Birim, Durum, InsaatKod } from "../../core/tipler";
import { adet, tr } from "../../core/yardimci";
import { durumDegistir } from "../../shell/durum-degistir";
import { h } from "../../shell/isaret";
import { dugme, liste, miktar, pSim, satir } from "../../shell/parca";
import { type Icerik, pencereAc } from "../../shell/pencere";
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
  /** A row that is used up keeps its place: who taps on would spend the longer one below it. */
  const satirlar = new Map<number, HizGrubu>();
  const icerik = (): Icerik => {
    const d = durum();
    const is = isBul(d);
    const eldeki = hizGruplari(d);
    for (const g of satirlar.values()) g.n = 0;
    for (const g of eldeki) satirlar.set(g.sn, g);
    const gruplar = eldeki.length ? [...satirlar.values()].sort((a, b) => a.sn - b.sn) : [];
    return {
      ad: "Hızlandır",
      amblem: "gorsel/panel/s-saat.webp",
      ic: h`<p class="kalan">${pSim("s-saat")}<b>Kalan ${sureY(kalanSn(is?.bitis))}</b></p>
        ${liste(
          gruplar.map((g) =>
            satir({
              resim: "gorsel/panel/s-saat.webp",
              ad: `${uzunluk(g.sn)} kısalt`,
              yazi: `Sende ${tr(g.n)}`,
              son: dugme("Kullan", { is: "kullan", veri: { sn: g.sn }, kapali: !g.n }),
            }),
          ),
          "Çantanda hızlandırma yok",
        )}`,
      alt: h`<button class="bv-altin" data-is="bitir">Hemen Bitir ${miktar("elmas", is ? hizElmas(is) : 0)}</button>`,
    };
  };
  const kullan = (e: HTMLElement) => {
    const sn = Number(e.dataset.sn);
    durumDegistir((d) => {
      const is = isBul(d);
      const k = hizGruplari(d).find((g) => g.sn === sn)?.k[0];
      if (!is || !k) return false;
      d.canta[k] = adet(d.canta[k]) - 1;
      is.bitis -= 1000 * sn;
      isKisaldi(d);
    });
  };
  const hemenBitir = () => {
    const is = isBul(durum());
    if (!is) return;
    const elmas = hizElmas(is);
    window.bvOnay?.(
      `${tr(elmas)} 💎 ile hemen bitsin mi?`,
      () => {
        const oldu = durumDegistir((d) => {
          const is = isBul(d);
          if (!is) return false; // done while the question stood
          const hata = BV.elmasHarca(d, Math.min(elmas, hizElmas(is)));
          is.bitis = Date.now();
          if (!hata) isKisaldi(d);
          return hata;
        });
        if (oldu) p.kapat();
      },
      "Bitir",
    );
  };
  const p = pencereAc(
    "hizpen",
    icerik,
    { kullan, bitir: hemenBitir },
    {
      saat: true,
      sinif: "ypen",
      cizince: (p) => {
        if (!kalanSn(isBul(durum())?.bitis)) p.kapat();
      },
      kapaninca: bitir,
    },
  );
}

export const insaatHiz = (kod: InsaatKod): void => hizEsya((d) => insBul(d, kod));
export const hizlandir = (b: Birim): void => hizEsya((d) => d.kuyruk[b]);
export const iyHiz = (): void => hizEsya((d) => d.iyilesme);
export const ekHizlandir = (kod: EkYukseltilen): void => hizEsya((d) => ekYukVeri(d, kod).q);
