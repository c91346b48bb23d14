// The dome over a castle that can't be attacked: blue for its own shield, with a golden rim for its alliance's.

import { ardindan } from "../../core/ardindan";
import { BV } from "../../core/bv";
import { sayi } from "../../core/yardimci";
import type { Yer } from "../dunya/kayitlar";
import { GORUNME } from "../dunya/koordinat";
import { damgala } from "../engine/damga";
import type { Kalem } from "../engine/kalem";
import { CANLI_MS, canlandir, kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { gorunur, type Ressam, type Sahne } from "../engine/ressam";
import { srnd } from "../marches/ciz/efekt";
import { NESNE } from "../marches/nesne";
import { ikKalkanAcik, ikKorunan } from "../yerler/ittifak-harita";
import { kaleCizimi, kaleDuzeni } from "../yerler/kale-duzen";

const TABAN = 0.46;
let kalkanBitis = 0;
let yeniKor = false;

function kalkanOku(): void {
  const d = BV.yukleOku();
  kalkanBitis = sayi(d.kalkan);
  yeniKor = BV.yeniKoruma(d);
}
/** Does the alliance's shield cover the player? He may have broken his own share of it. */
function ikKorunuyorum(): boolean {
  const i = window.bvIttifakOku?.();
  return !!i && i.korumam !== false && ikKalkanAcik(i.kisa);
}

const oval = (g: Kalem, x: number, y: number, s: number, m: number) => {
  g.beginPath();
  g.ellipse(x, y, s, m, 0, Math.PI, 0);
  g.ellipse(x, y, s, TABAN * s, 0, 0, Math.PI);
  g.closePath();
};

const TUR_MS = 900;
/** Adds a short bolt on the dome's edge, `tur` rounds from its start; another `tohum`, another zigzag. */
function simsek(g: Kalem, tur: number, tohum: number, kenar: (aci: number, uzak: number) => [number, number]): void {
  const bas = (tur % 1) * 2 * Math.PI;
  for (let i = 0; i <= 6; i++) {
    const aci = (bas + 0.07 * i) % (2 * Math.PI);
    const p = kenar(aci, 1 + (i % 6 ? 0.09 * (srnd(tohum + 3.7 * i) - 0.5) : 0));
    if (i) g.lineTo(...p);
    else g.moveTo(...p);
  }
}

/** The dome's body with its rims, painted once for each size; it breathes by showing more or less of it. */
function govdeCiz({ g, d }: Sahne, x: number, y: number, s: number, m: number, altin: boolean): void {
  const [dis, ic] = altin ? ["255,209,102", "255,222,140"] : ["60,160,255", "170,228,255"];
  const yan = 1.15 * s + 4 * d;
  damgala(
    g,
    x,
    y,
    `kubbe|${s}|${m}|${altin}`,
    () => ({ yan, ust: m + 4 * d, alt: 0.57 * s + 4 * d }),
    (c) => {
      c.strokeStyle = "rgba(90,170,255,.16)";
      c.lineWidth = 0.12 * s;
      c.beginPath();
      c.ellipse(0, 0, 1.08 * s, 1.08 * TABAN * s, 0, 0, Math.PI);
      c.stroke();
      oval(c, 0, 0, s, m);
      const govde = c.createRadialGradient(-0.3 * s, -0.65 * m, 0.1 * s, 0, -0.3 * m, 1.15 * Math.max(s, m));
      govde.addColorStop(0, "rgba(190,230,255,.04)");
      govde.addColorStop(0.65, "rgba(90,170,255,.14)");
      govde.addColorStop(1, "rgba(60,140,255,.56)");
      c.fillStyle = govde;
      c.fill();
      c.strokeStyle = `rgba(${dis},.3)`;
      c.lineWidth = 7 * d;
      c.stroke();
      c.strokeStyle = `rgba(${ic},.95)`;
      c.lineWidth = 1.6 * d;
      c.stroke();
    },
  );
}

const BANT_MS = 2600;
/** The band's strips, the brightest in the middle. */
const BANT = [0.04, 0.09, 0.15, 0.19, 0.19, 0.15, 0.09, 0.04];
/** A band of light passes. Each strip is as high as the dome where it stands, so that nothing must be cut out of the dome's form. */
function bantCiz(g: Kalem, x: number, y: number, s: number, m: number, simdi: number): void {
  const en = 0.5 / BANT.length;
  g.fillStyle = "#fff";
  for (const [i, opak] of BANT.entries()) {
    const yer = 2.8 * ((simdi % BANT_MS) / BANT_MS) - 1.4 + (i + 0.5) * en - 0.25;
    if (Math.abs(yer) >= 1) continue;
    const pay = Math.sqrt(1 - yer * yer);
    g.globalAlpha = opak;
    g.fillRect(x + (yer - en / 2) * s, y - pay * m, en * s, pay * (m + TABAN * s));
  }
  g.globalAlpha = 1;
}

/** Lines that flow around the front: so many, in so many brightnesses. */
const [AKIS, PARLAKLIK] = [12, 3];
function kubbeCiz(sahne: Sahne, o: Yer["o"], altin: boolean): void {
  const { g, d, gorus, zd, simdi } = sahne;
  const yakin = zd >= GORUNME;
  const k = yakin ? kaleCizimi(o, gorus) : undefined;
  let [x, y] = gorus.ekran(o);
  let s = 14 * d;
  let m = 0.8 * s * 1.95;
  if (k) {
    const { x0, y0, x1, y1 } = k.govde;
    x = (x0 + x1) / 2;
    s = 0.58 * (x1 - x0);
    y = y1 - 0.34 * s;
    m = Math.max(0.8 * s, 1.12 * (y - y0));
  } else y += 0.5 * s;
  if (!gorunur(sahne, x, y, 2 * s, 2 * m)) return;
  g.globalAlpha = 0.87 + 0.13 * Math.sin(simdi / 500);
  govdeCiz(sahne, x, y, s, m, altin);
  g.globalAlpha = 1;
  if (!yakin) return;
  bantCiz(g, x, y, s, m, simdi);
  g.lineWidth = 1.1 * d;
  g.strokeStyle = "#c8eeff";
  for (let p = 0; p < PARLAKLIK; p++) {
    g.beginPath();
    for (let i = p; i < AKIS; i += PARLAKLIK) {
      const v = 0.05 + 0.072 * i;
      const en = s * Math.sqrt(1 - v * v);
      const a = ((simdi / 2400) * (i % 2 ? 1 : -1) + i * 0.37) % 1;
      const bas = Math.PI * (a + 1) * 0.5;
      g.moveTo(x + en * Math.cos(bas), y - v * m + 0.3 * en * Math.sin(bas));
      g.ellipse(x, y - v * m, en, 0.3 * en, 0, bas, bas + 0.9);
    }
    g.globalAlpha = 0.13 + 0.1 * Math.sin(simdi / 700 + 2 * p);
    g.stroke();
  }
  g.globalAlpha = 1;
  // The rim on the ground ripples; the castle hides its far half.
  const [dis, ic] = altin
    ? ["rgba(255,209,102,.4)", "rgba(255,222,140,.75)"]
    : ["rgba(60,160,255,.4)", "rgba(170,228,255,.75)"];
  g.beginPath();
  for (let i = 0; i <= 24; i++) {
    const a = (i / 24) * Math.PI;
    const r = s * (1 + 0.018 * Math.sin(6 * a + simdi / 260));
    g.lineTo(x + r * Math.cos(a), y + TABAN * r * Math.sin(a));
  }
  g.strokeStyle = dis;
  g.lineWidth = 4 * d;
  g.stroke();
  g.strokeStyle = ic;
  g.lineWidth = 1.2 * d;
  g.stroke();
  g.strokeStyle = g.fillStyle = "#fff";
  g.lineWidth = 1.3 * d;
  g.beginPath();
  for (let i = 0; i < 3; i++) {
    simsek(g, simdi / TUR_MS + i / 3, Math.floor(simdi / 70) + 17 * i, (a, r) => [
      x + r * s * Math.cos(a),
      y + r * (a < Math.PI ? TABAN * s : m) * Math.sin(a),
    ]);
  }
  g.stroke();
  const tohum = Math.round(7 * o[0] + 3 * o[1]);
  for (let i = 0; i < 9; i++) {
    const r = (n: number) => srnd(tohum + i + n);
    const parla = Math.max(0, Math.sin(simdi / 420 + 6.3 * r(0)));
    if (parla < 0.2) continue;
    const a = Math.PI * (1 + r(10));
    const px = x + 0.92 * s * Math.cos(a);
    const py = y + 0.92 * m * Math.sin(a);
    const u = (1.5 + 2.5 * r(20)) * d * parla;
    g.globalAlpha = parla;
    g.fillRect(px - u, py - 0.3 * d, 2 * u, 0.6 * d);
    g.fillRect(px - 0.3 * d, py - u, 0.6 * d, 2 * u);
  }
  g.globalAlpha = 1;
}

export const kubbeRessami: Ressam = {
  ad: "kubbeler",
  katman: "canli",
  ciz(s) {
    if (!M.benim || s.gorus.dunyaMi()) return;
    const kubbeler: [Yer, boolean][] = [];
    if (kalkanBitis > Date.now() || yeniKor) kubbeler.push([M.benim, false]);
    else if (ikKorunuyorum()) kubbeler.push([M.benim, true]);
    if (s.zd >= GORUNME)
      for (const { yer } of kaleDuzeni(s.gorus)) {
        if (!yer.gercek || yer === M.benim) continue;
        if (yer.kalkanli) kubbeler.push([yer, false]);
        else if (ikKorunan(yer)) kubbeler.push([yer, true]);
      }
    for (const [yer, altin] of kubbeler) kubbeCiz(s, yer.o, altin);
    if (kubbeler.length) canlandir(CANLI_MS);
  },
};

declare global {
  interface Window {
    BV_KULE_T?: number;
  }
}
export function kubbeKur(): void {
  Object.assign(NESNE, { kalkanOku, ikKorunuyorum });
  ardindan(window, "bvDurumDegisti", () => {
    kalkanOku();
    kareIste();
  });
  addEventListener("bv-harita-geldi", kalkanOku);
  kalkanOku();
}
