// Banners that wave on the map, and the round photos on them.

import { aynen } from "../../../core/dil";
import { mipKare } from "../../engine/boylar";
import { yaziBas } from "../../engine/damga";
import type { Kalem } from "../../engine/kalem";
import { kareIste } from "../../engine/kare";
import { resimAl } from "../../engine/resim-al";
import { yaziEn } from "../../engine/yazi-olc";
import { type Resim, yuzeyAc } from "../../engine/yuzey";

type G = Kalem;
/** No letter on a cloth is smaller, in window pixels: where it has no room the cloth is plain. */
const EN_KUCUK = 9;
/** A tag, an emblem, or the picture of a whole banner. */
export type Icerik = { yazi?: string; resim?: Resim; tam?: Resim };

function direk(g: G, x: number, y: number, h: number): void {
  g.beginPath();
  g.moveTo(x, y);
  g.lineTo(x, y - h);
  g.strokeStyle = "#4a3320";
  g.lineWidth = Math.max(1.5, 0.05 * h);
  g.stroke();
}

/** Cloth on a pole that stands on the point. A negative `en` blows it to the left. `t` in seconds. */
export function sancakCiz(
  g: G,
  x: number,
  y: number,
  h: number,
  o: { renk: string; t: number; icerik: Icerik; en?: number; d: number },
): void {
  const { renk, t, icerik, en = 1, d } = o;
  if (icerik.tam) return tamSancakCiz(g, x, y, h, icerik.tam, t);
  direk(g, x, y, h);
  g.beginPath();
  g.arc(x, y - h, Math.max(1.5, 0.045 * h), 0, 7);
  g.fillStyle = "#ffd166";
  g.fill();
  const [s, c, ust] = [0.62 * h * en, 0.38 * h, y - 0.96 * h];
  const dalga = (u: number) => Math.sin(6 * t - 4 * u) * c * 0.14 * u;
  g.beginPath();
  for (let i = 0; i <= 8; i++) g.lineTo(x + (s * i) / 8, ust + dalga(i / 8));
  for (let i = 8; i >= 0; i--) g.lineTo(x + (s * i) / 8 - (i === 8 ? 0.12 * s : 0), ust + c + dalga(i / 8));
  g.closePath();
  g.fillStyle = renk;
  g.fill();
  const golge = g.createLinearGradient(x, 0, x + s, 0);
  golge.addColorStop(0, renk);
  golge.addColorStop(1, "rgba(0,0,0,.35)");
  g.save();
  g.globalAlpha *= 0.45;
  g.fillStyle = golge;
  g.fill();
  g.restore();
  g.strokeStyle = "rgba(255,209,102,.9)";
  g.lineWidth = Math.max(1, 0.025 * h);
  g.stroke();
  if (h <= 14 * d) return;
  const [ox, oy] = [x + 0.45 * s, ust + c / 2 + Math.sin(6 * t - 1.8) * c * 0.07];
  const b = 0.86 * c;
  if (icerik.resim) g.drawImage(mipKare(icerik.resim, b), ox - b / 2, oy - b / 2, b, b);
  else if (icerik.yazi) {
    const yazi = icerik.yazi.slice(0, 4);
    const boy = Math.max(Math.round(0.5 * c), EN_KUCUK * d);
    if (yaziEn(yazi, boy) < Math.abs(s)) yaziBas(g, aynen(yazi), ox, oy, { boy, kalin: 900, renk: "#fff", orta: true });
  }
}

function seritli(
  g: G,
  resim: Resim,
  x: number,
  y: number,
  en: number,
  boy: number,
  n: number,
  kay: (e: number) => number,
): void {
  const r = mipKare(resim, boy);
  for (let k = 0; k < n; k++)
    g.drawImage(
      r,
      0,
      (k * r.height) / n,
      r.width,
      r.height / n,
      x - en / 2 + kay(k / n),
      y + (k * boy) / n,
      en,
      boy / n + 0.6,
    );
}
/** Small banners wave in so many pictures, each painted once: strips would be most of what a cart draws. */
const DALGA = 16;
/** How far the lower hem swings, as a share of the width. */
const DALGA_YAN = 0.05;
const dalgalananlar = new WeakMap<Resim, Resim[]>();
function dalgalanan(resim: Resim, t: number): Resim {
  const dizi = dalgalananlar.get(resim) ?? [];
  dalgalananlar.set(resim, dizi);
  const no = Math.floor((4 * t * DALGA) / (2 * Math.PI)) % DALGA;
  if (!dizi[no]) {
    const { width: en, height: boy } = resim;
    const g = yuzeyAc(Math.ceil(en * (1 + 2 * DALGA_YAN)), boy);
    const aci = (2 * Math.PI * no) / DALGA;
    seritli(g, resim, g.canvas.width / 2, 0, en, boy, 10, (e) => Math.sin(aci - 3 * e) * en * DALGA_YAN * e);
    dizi[no] = g.canvas;
  }
  return dizi[no];
}
function tamSancakCiz(g: G, x: number, y: number, h: number, resim: Resim, t: number): void {
  direk(g, x, y, h);
  const boy = 0.66 * h;
  const kucuk = mipKare(resim, boy);
  const kare = dalgalanan(kucuk, t);
  const en = (boy / 1.5) * (kare.width / kucuk.width);
  g.drawImage(kare, x - en / 2, y - h, en, boy);
}

/** The hems stay still. */
function dalgasi(e: number, t: number, en: number): number {
  if (e < 0.16 || e > 0.97) return 0;
  return Math.sin(3.2 * t - 4.5 * e) * en * 0.035 * Math.min(1, 3 * (e - 0.16)) * Math.min(1, (0.97 - e) / 0.12);
}
/** How far the glow reaches, as a share of the banner's height. */
const ISIK = 0.1;
const isiklilar = new WeakMap<Resim, Resim>();
/** The banner in its golden glow, painted once: blurring takes longer than all the rest of a column. */
function isikli(resim: Resim): Resim {
  let hazir = isiklilar.get(resim);
  if (!hazir) {
    const pay = Math.round(ISIK * resim.height);
    const g = yuzeyAc(resim.width + 2 * pay, resim.height + 2 * pay);
    g.shadowColor = "rgba(255,190,80,.55)";
    g.shadowBlur = 0.06 * resim.height;
    g.drawImage(resim, pay, pay);
    hazir = g.canvas;
    isiklilar.set(resim, hazir);
  }
  return hazir;
}
export function buyukSancakCiz(
  g: G,
  x: number,
  y: number,
  h: number,
  o: { resim: Resim; t: number; yazi: string; foto?: Resim; d: number },
): void {
  const { resim, t, yazi, foto, d } = o;
  const en = (h * resim.width) / resim.height;
  // No strip is thinner than the eye sees.
  const serit = Math.max(8, Math.min(24, Math.round(h / (2.5 * d))));
  const pay = ISIK * h;
  const dalga = (e: number) => dalgasi((e + 0.5 / serit) * (1 + 2 * ISIK) - ISIK, t, en);
  seritli(g, isikli(resim), x, y - h - pay, en + 2 * pay, h + 2 * pay, serit, dalga);
  const [ox, oy] = [x + dalgasi(0.42, t, en), y - h + 0.43 * h];
  const b = 0.76 * en;
  if (foto) g.drawImage(mipKare(foto, b), ox - b / 2, oy - b / 2, b, b);
  else if (yazi) {
    const boy = Math.max(Math.round(en * (yazi.length > 2 ? 0.2 : 0.26)), EN_KUCUK * d);
    if (yaziEn(yazi, boy) > 0.8 * en) return;
    const kenarEn = Math.max(1, 0.14 * boy);
    yaziBas(g, aynen(yazi), ox, oy, {
      boy,
      kalin: 900,
      renk: "#ffd76a",
      kenar: "rgba(40,0,0,.85)",
      kenarEn,
      orta: true,
    });
  }
}

const fotolar = new Map<string, { c?: Resim }>();
const EN_COK_FOTO = 40;
/** A player's picture in a golden ring; nothing while it loads, or when it can't. */
export function fotoDaire(adres: string | undefined): Resim | undefined {
  if (!adres) return undefined;
  const eski = fotolar.get(adres);
  if (eski) return eski.c;
  if (fotolar.size > EN_COK_FOTO) fotolar.delete(fotolar.keys().next().value!);
  const foto: { c?: Resim } = {};
  fotolar.set(adres, foto);
  void resimAl(adres).then((r) => {
    if (!r) return;
    const g = yuzeyAc(128, 128);
    const k = Math.min(r.width, r.height);
    g.save();
    g.beginPath();
    g.arc(64, 64, 59, 0, 7);
    g.clip();
    g.drawImage(r, (r.width - k) / 2, (r.height - k) / 2, k, k, 0, 0, 128, 128);
    g.restore();
    g.beginPath();
    g.arc(64, 64, 61, 0, 7);
    g.strokeStyle = "#f3c867";
    g.lineWidth = 5;
    g.stroke();
    foto.c = g.canvas;
    kareIste();
  });
  return undefined;
}
