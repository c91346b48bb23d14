// The seats on their stage. A seat keeps its element whoever else comes, goes or speaks.
import type { SesKoltugu, SesOdaDurumu } from "../../core/sozlesme";
import { bizim, h, type Isaret } from "../../shell/isaret";
import { oyuncuAvatar } from "../../shell/oyuncu";
import { yazilan } from "../../shell/parca";
import { KOLTUK, koltukYeri, sahneDuzeni, yetkiliMi } from "./kural";
import { oda, odaCiz } from "./oda";

const MIK = bizim(
  '<svg class="mik" viewBox="0 0 24 24"><rect x="9" y="3" width="6" height="11" rx="3"/><path d="M6 11a6 6 0 0 0 12 0M12 17v4"/><path class="kapali" d="M5 3l14 18"/></svg>',
);
const TAC = bizim('<svg class="tac" viewBox="0 0 24 24"><path d="M3 19V7l5 4 4-7 4 7 5-4v12z"/></svg>');

/** Whom a gift has just reached. */
let parlayan = 0;
export function parlat(id: number): void {
  parlayan = id;
  odaCiz();
  setTimeout(() => {
    parlayan = 0;
    odaCiz();
  }, 1300);
}

function sinif({ id, ad, mik, sustu }: SesKoltugu, benim: number): string {
  const haller = {
    bos: !id,
    ben: !!id && id === benim,
    eng: !!id && !!window.bvEngelli?.(ad, id),
    kon: oda.konusan.has(id),
    sessiz: !mik || !!sustu,
    hdgel: !!id && id === parlayan,
  };
  return Object.entries(haller)
    .filter(([, var_]) => var_)
    .map(([ad]) => ad)
    .join(" ");
}
function koltuk(k: SesKoltugu, d: SesOdaDurumu, yatay: boolean): Isaret {
  const { x, y } = koltukYeri(k.no, d.koltuklar.length, oda.tur, yatay);
  const lider = oda.tur === "ittifak" && k.no === 0;
  const unvan = lider ? "Oda Sahibi" : yetkiliMi(d, k) && "Yetkili";
  return h`<button class="koltuk ${sinif(k, d.ben.id)}" data-is="koltuk" data-no="${k.no}" data-id="${k.id}" style="left:${x}%;top:${y}%" ${
    !k.id && h`aria-label="Boş koltuk"`
  }>${
    k.id
      ? h`<span class="yuz">${oyuncuAvatar({ id: k.id, ad: k.ad, resim: k.resim })}${MIK}${unvan && h`<em>${unvan}</em>`}</span><b>${yazilan(k.ad)}</b>`
      : h`<span class="yuz"><img src="gorsel/ses-koltuk-bos.webp" alt=""></span>${lider && h`<b>Lider</b>`}`
  }${lider && TAC}</button>`;
}

export function koltuklar(yatay: boolean): Isaret {
  const { sutun, adim, boy } = sahneDuzeni(oda.d?.koltuklar.length ?? KOLTUK, yatay);
  return h`<div class="koltuklar" style="--sutun:${sutun};--adim:${adim.toFixed(1)}cqh;--boyu:${boy}cqh">${oda.d?.koltuklar.map((k) => koltuk(k, oda.d!, yatay))}</div>`;
}
