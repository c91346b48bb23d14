// What a beaten creature leaves: a package that jumps, opens with confetti and shows the loot.

import { tr } from "../../../core/yardimci";
import type { Nokta } from "../../dunya/koordinat";
import { sinPay } from "../../dunya/tohum";
import { yaziBas } from "../../engine/damga";
import type { Kalem } from "../../engine/kalem";
import { canlandir, kareIste } from "../../engine/kare";
import { yaratikBoy } from "../../engine/nesne-boy";
import { resimAl } from "../../engine/resim-al";
import type { Ressam, Sahne } from "../../engine/ressam";
import { yaziEn } from "../../engine/yazi-olc";
import type { Resim } from "../../engine/yuzey";
import { patlamaCiz } from "./efekt";
import { parilti } from "./simsek";

type G = Kalem;
interface Dusen {
  o: Nokta;
  sv: number;
  /** Frame clock. */
  t0: number;
  /** Iron and lava; none for a giant of an event, whose gifts come by mail. */
  od: readonly [number, number] | null;
}
const DUSENLER: Dusen[] = [];
export function yaratikDustu(o: Nokta, sv: number, od: Dusen["od"]): void {
  void resimleriAl();
  DUSENLER.push({ o, sv, t0: performance.now(), od });
  kareIste();
}

const resimler: { paket?: Resim; serit?: Resim; ikon: (Resim | undefined)[] } = { ikon: [] };
let alindi = false;
async function resimleriAl(): Promise<void> {
  if (alindi) return;
  alindi = true;
  const adlar = ["hediye-paket", "odul-serit", "ps-demir", "ps-lav"];
  const [paket, serit, ...ikon] = await Promise.all(adlar.map((ad) => resimAl(`gorsel/${ad}.webp`)));
  Object.assign(resimler, { paket, serit, ikon });
  kareIste();
}

const SURE_MS = 2800;
const SOLMA_MS = 2350;
const ACILIS_MS = 1250;
const KONFETI = ["#ffd166", "#ffe9a0", "#5aa9ff", "#2f6fdc", "#ffffff", "#ff7ab6"];
const rnd = (a: number, b: number, tohum: number) => sinPay(12.9898 * (a + 1) + 78.233 * b + tohum);

/** How the package stands after `e` milliseconds: lifted (in heights), turned, stretched, and whether it turns in the air. */
function paketHali(e: number): { kalk: number; don: number; en: number; boy: number; havada?: true } {
  if (e < 650) {
    const a = e / 650;
    const olcek = Math.min(1, 0.45 + 1.6 * a);
    const don = 0.35 * Math.sin(2 * Math.PI * a);
    return { kalk: 1.25 * Math.sin(Math.PI * a), don, en: olcek, boy: olcek, havada: true };
  }
  if (e < 830) {
    const w = Math.sin((Math.PI * (e - 650)) / 180);
    return { kalk: 0, don: 0, en: 1 + 0.2 * w, boy: 1 - 0.2 * w };
  }
  if (e < ACILIS_MS) {
    const a = (e - 830) / 420;
    const olcek = 1 + 0.07 * a;
    const don = 0.16 * Math.sin(0.055 * e) * (0.4 + a);
    return { kalk: Math.abs(Math.sin(0.028 * e)) * 0.09 * a, don, en: olcek, boy: olcek };
  }
  const acik = e - ACILIS_MS;
  const w = acik < 160 ? Math.sin((Math.PI * acik) / 160) : 0;
  return { kalk: 0.06 + 0.05 * Math.sin(0.006 * acik), don: 0, en: 1 + 0.14 * w, boy: 1 - 0.1 * w };
}

/** One cell of the package's picture, standing on the zero point; without the picture a box with a ribbon. */
function hucre(g: G, no: 0 | 1 | 2, c: number): void {
  const { paket } = resimler;
  if (paket) {
    const w = paket.width / 3;
    g.drawImage(paket, no * w, 0, w, paket.height, -c / 2, -0.935 * c, c, c);
  } else if (no < 2) {
    g.fillStyle = "#1f3f8f";
    g.fillRect(-0.35 * c, -0.6 * c, 0.7 * c, 0.6 * c);
    g.fillStyle = "#ffd166";
    g.fillRect(-0.06 * c, -0.6 * c, 0.12 * c, 0.6 * c);
  }
}

function konfeti(g: G, c: number, b: number, tohum: number): void {
  const opak = g.globalAlpha;
  g.globalAlpha = opak * (1 - b / 1.3);
  for (let t = 0; t < 33; t++) {
    const yildiz = t >= 26;
    const aci = -Math.PI / 2 + 2.8 * (rnd(t, 1, tohum) - 0.5);
    const hiz = c * (1.5 + 1.9 * rnd(t, 2, tohum)) * (yildiz ? 0.6 : 1);
    const pay = rnd(t, 3, tohum);
    const r = c * (0.08 + 0.06 * pay);
    g.save();
    g.translate(Math.cos(aci) * hiz * b, -0.5 * c + Math.sin(aci) * hiz * b + 2.2 * c * b * b);
    g.fillStyle = yildiz ? "#fff6c8" : KONFETI[t % 6]!;
    g.rotate(b * (5 + 9 * pay) + t);
    if (yildiz) {
      const boy = r * (0.7 + 0.5 * Math.sin(14 * b + t));
      g.beginPath();
      for (let k = 0; k < 8; k++) {
        const uzak = boy * (k % 2 ? 0.28 : 1);
        g.lineTo(Math.cos((k * Math.PI) / 4) * uzak, Math.sin((k * Math.PI) / 4) * uzak);
      }
      g.fill();
    } else {
      g.scale(1, Math.cos(11 * b + t));
      g.fillRect(-r / 2, -r / 3, r, r / 1.5);
    }
    g.restore();
  }
  g.globalAlpha = opak;
}

function etiket(g: G, x: number, y: number, ikon: Resim | undefined, yazi: string, renk: string, olcek: number): void {
  const punto = Math.round(12 * olcek);
  const [resim, boy] = [1.45 * punto, 2.9 * punto];
  const yaziEni = yaziEn(yazi, punto);
  const icerik = yaziEni + (ikon ? resim + 0.35 * punto : 0);
  const en = Math.max(3 * boy, icerik + 1.05 * boy);
  const [sol, ust] = [x - en / 2, y - boy / 2];
  const { serit } = resimler;
  if (serit) {
    // Caps and middle keep their shape, the two pieces between them stretch.
    const k = serit.height / 150;
    const esnek = (en - (310 * boy) / 150) / 2;
    let px = sol;
    const tam = Math.round; // pieces that overlap would show through each other
    for (const [bas, genis, w] of [
      [0, 80, (80 * boy) / 150],
      [80, 70, esnek],
      [150, 150, boy],
      [300, 70, esnek],
      [370, 80, (80 * boy) / 150],
    ] as const) {
      g.drawImage(serit, bas * k, 0, genis * k, serit.height, tam(px), ust, tam(px + w) - tam(px), boy);
      px += w;
    }
    y += 0.045 * boy;
  } else {
    g.beginPath();
    g.roundRect(sol, ust, en, boy, boy / 2);
    g.fillStyle = "rgba(16,34,78,.92)";
    g.fill();
    g.strokeStyle = "#e0a030";
    g.lineWidth = 2 * olcek;
    g.stroke();
  }
  let yx = x - icerik / 2;
  if (ikon) {
    g.drawImage(ikon, yx, y - resim / 2, resim, resim);
    yx += resim + 0.35 * punto;
  }
  const kenar = { kenar: "rgba(0,0,0,.85)", kenarEn: 2.5 * olcek };
  yaziBas(g, yazi, yx + yaziEni / 2, y, { boy: punto, kalin: 900, renk, ...kenar, orta: true });
}

function ganimet(g: G, c: number, e: number, od: readonly [number, number], d: number): void {
  const S = d * Math.min(1.25, Math.max(0.85, c / (60 * d)));
  const olanlar = [0, 1].filter((i) => Math.round(od[i]!) > 0);
  olanlar.forEach((i, sira) => {
    const bas = i ? 1500 : 1350;
    if (e < bas) return;
    const a = (e - bas) / (SURE_MS - bas);
    const olcek = a < 0.08 ? 0.6 + (0.55 * a) / 0.08 : a < 0.16 ? 1.15 - (0.15 * (a - 0.08)) / 0.08 : 1;
    const y = -(1.15 * c + 22 * S) - 0.45 * c * a - 34 * S * (olanlar.length - 1 - sira);
    etiket(g, 0, y, resimler.ikon[i], `+${tr(Math.round(od[i]!))}`, i ? "#ffb25a" : "#f3f6ff", S * olcek);
  });
}

function dusenCiz({ g, d, gorus, simdi }: Sahne, { o, sv, t0, od }: Dusen): void {
  const e = Math.max(0, simdi - t0);
  const [x, y] = gorus.zeminEkran(o);
  const L = Math.max(1.2 * yaratikBoy(gorus, sv), 40 * d);
  const c = 0.7 * L;
  const tohum = 7.31 * o[0] + 3.17 * o[1];
  const yan = rnd(0, 9, tohum) < 0.5 ? -1 : 1;
  const a = e / 1820;
  if (a < 1)
    parilti(g, [x, y - 0.4 * L], L * (0.4 + 1.1 * a), [
      [Math.min(0.6, (0.2 * a) / (0.4 + 1.1 * a)), "rgba(111,160,234,0)"],
      [0.7, `rgba(111,160,234,${0.35 * (1 - a)})`],
      [1, "rgba(111,160,234,0)"],
    ]);
  if (e < 1300) patlamaCiz(g, x, y - 0.4 * L, 1.6 * L, { t: e / 1300, tohum: Math.round(3 * o[0]), d });
  if (!od) return;

  g.save();
  g.globalAlpha = Math.min(1, Math.max(0, (SURE_MS - e) / (SURE_MS - SOLMA_MS)));
  g.translate(x, y);
  const b = (e - ACILIS_MS) / 1000;
  if (b >= 0) {
    const acilan = Math.min(1, b / 0.35);
    const r = acilan < 1 ? 0.5 + 1.3 * acilan : 1.05 + 0.06 * Math.sin(0.009 * e);
    g.globalCompositeOperation = "lighter";
    parilti(g, [0, -0.62 * c], c * r, [
      [0, `rgba(255,214,110,${0.35 + 0.6 * (1 - acilan)})`],
      [1, "rgba(255,190,70,0)"],
    ]);
    g.globalCompositeOperation = "source-over";
  }
  const hal = paketHali(e);
  const orta = hal.havada ? 0.45 * c : 0;
  g.save();
  g.translate(0, -hal.kalk * c - orta);
  g.rotate(hal.don * yan);
  g.scale(hal.en, hal.boy);
  g.translate(0, orta);
  hucre(g, b >= 0 ? 1 : 0, c);
  g.restore();
  if (b >= 0 && b < 0.8) {
    g.save();
    g.globalAlpha *= 1 - b / 0.8;
    g.translate(yan * 1.1 * c * b, -2.6 * c * b + 3.4 * c * b * b - 0.5 * c);
    g.rotate(yan * 5.5 * b);
    g.translate(0, 0.5 * c);
    hucre(g, 2, c);
    g.restore();
  }
  if (b >= 0 && b < 1.3) konfeti(g, c, b, tohum);
  ganimet(g, c, e, od, d);
  g.restore();
}

export const hediyeRessami: Ressam = {
  ad: "hediyeler",
  katman: "canli",
  ciz(s) {
    const kalan = DUSENLER.filter((x) => s.simdi - x.t0 < SURE_MS);
    DUSENLER.splice(0, DUSENLER.length, ...kalan);
    if (!kalan.length) return;
    if (!s.gorus.uzakGorunum()) for (const x of kalan) dusenCiz(s, x);
    canlandir(33);
  },
};
