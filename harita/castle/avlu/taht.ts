// Two items of the courtyard that keep themselves up to date: the commander's seat and the wall badge.

import { BV } from "../../core/bv";
import { gorunur } from "../../core/gorunur";
import { h, type Isaret } from "../../shell/isaret";
import { resimKoy } from "../../shell/taslak";
import { av } from "./duzen";
import { derinlik, sahne } from "./sahne";
import { bitir, durum } from "./sayfa";

function icerik(): Isaret {
  const [x, y, en] = av().kom;
  const { W, H } = av();
  const yer = `left:${(x / W) * 100}%;top:${(y / H) * 100}%;width:${en}%`;
  const benim = BV.komutanBen();
  if (benim) {
    const kim = benim.gorunum === "kral" ? "kral" : "kralice";
    return h`<div class="kms" style="${yer}" role="button" tabindex="0" aria-label="Komutanın"><img data-ad="komutan/heykel-${kim}" alt=""></div>`;
  }
  if (!BV._kom?.v) return h``; // the server has not said yet whether there is one
  if (BV._kom.v.secim)
    return h`<div class="kms bos" style="${yer}" role="button" tabindex="0"><i></i><span>🎖️ Komutan seç</span></div>`;
  const resim = window.bvProfilRes?.();
  return h`<div class="kms taht" style="${yer}"><img data-ad="mg/taht" alt="">${resim && h`<img class="kf" src="${resim}" alt="">`}</div>`;
}

let sonIcerik = "";
/** Draws the commander, the pedestal that waits for one, or the throne with the player's own picture. */
export function tuzakCiz(): void {
  let katman = document.getElementById("tuzaklar");
  if (!katman) {
    katman = document.createElement("div");
    katman.id = "tuzaklar";
    katman.style.zIndex = String(derinlik(av().kom[1]));
    sahne().append(katman);
  }
  const yeni = String(icerik());
  if (yeni === sonIcerik) return;
  sonIcerik = yeni;
  katman.innerHTML = yeni;
  const img = katman.querySelector<HTMLImageElement>("[data-ad]");
  if (img) resimKoy(img, `gorsel/${img.dataset.ad}.webp`);
}
/** The orientation changed: the same content stands elsewhere. */
export function tuzakUnut(): void {
  sonIcerik = "";
  const katman = document.getElementById("tuzaklar");
  if (katman) katman.style.zIndex = String(derinlik(av().kom[1]));
}

function surRozetCiz(el: HTMLElement): void {
  const d = durum();
  const yangin = BV.yanginKalan(d);
  const yer = BV.tuzakKap(d);
  const dolu = BV.tuzakSay(d) + BV.tuzakKuyrukSay(d);
  const yuzde = yer > 0 ? Math.min(100, Math.floor((dolu / yer) * 100)) : 0;
  const yazi = yangin > 0 ? `${Math.ceil(yangin / 60_000)} dk` : `Tuzak %${yuzde}`;
  el.classList.toggle("yanan", yangin > 0);
  const hap = el.querySelector("span")!;
  if (hap.textContent !== yazi) hap.textContent = yazi;
}

export function surRozetKur(): void {
  const el = document.createElement("div");
  el.id = "bvsurdg";
  el.role = "button";
  el.tabIndex = 0;
  el.ariaLabel = "Surlar ve tuzaklar";
  el.innerHTML = String(h`<i>🔥</i><img alt=""><span></span>`);
  resimKoy(el.querySelector("img")!, "gorsel/mg/sur.webp");
  sahne().append(el);
  surRozetCiz(el);
  setInterval(() => surRozetCiz(el), 5000);
}

/** Traps that get ready, and the seat that follows the commander. */
export function tuzakKur(): void {
  setInterval(() => {
    if (!gorunur()) return;
    if (BV.tuzakIsle(durum())) bitir();
    tuzakCiz();
  }, 3000);
}
