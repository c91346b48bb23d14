// Castles on the land: large with plates, small with names, and as little pictures in the widest views.

import type { Kim, Yer } from "../dunya/kayitlar";
import type { Gorus, Nokta } from "../dunya/koordinat";
import { resimCiz } from "../engine/boylar";
import { Cakisma } from "../engine/cakisma";
import { pencere } from "../engine/cozunurluk";
import { damgala } from "../engine/damga";
import { durgunNo } from "../engine/durgun";
import { M } from "../engine/ortak";
import type { Ressam, Sahne } from "../engine/ressam";
import { ikKorunan } from "./ittifak-harita";
import { KIM_SIRA, kimin, RENK } from "./kale-ad";
import { duranAlan, kaleDuzeni, kaleYeri, uzakBoy } from "./kale-duzen";
import { kaleEtiketleri, plakaCiz } from "./kale-etiket";
import type { KaleKaydi } from "./kale-kaydi";
import { gosterilenSvK, kaleBina, kaleResmiIste, simgeyle, spriteKutu } from "./resimler";

/** A castle whose picture cannot be had is a dot in its side's colour. */
function noktaCiz({ g, d }: Sahne, yer: Yer, x: number, y: number): void {
  const benim = yer === M.benim;
  const daire = (r: number, opak: number) => {
    g.globalAlpha = opak;
    g.beginPath();
    g.arc(x, y, r * d, 0, 7);
    g.fill();
    g.globalAlpha = 1;
  };
  g.fillStyle = RENK[yer.sahip ?? "mavi"];
  daire(benim ? 11 : 5.5, 0.28);
  if (benim) g.fillStyle = "#fff";
  daire(benim ? 5 : 2.6, 1);
}

/** The ring on the ground of each side: colour, width, and a pattern that tells it without the colour. */
const HALKA: Partial<Record<Kim, readonly [renk: string, en: number, kesik: readonly number[]]>> = {
  ben: ["#ffd23f", 3, []],
  uye: ["#35e36b", 2.4, []],
  dost: ["#58b8ff", 2.4, [7, 5]],
  savas: ["#ff4a3a", 2.4, []],
};
/** Points of a hostile ring. */
const DIKEN = 14;
/** A ring on the ground, rx wide to both sides. As a stamp: a curved line takes four times the layer's own memory on the chip. */
function halka({ g, d }: Sahne, yer: Yer, x: number, y: number, rx: number): void {
  const kim = kimin(yer);
  const stil = HALKA[kim];
  if (!stil) return;
  const [renk, en, kesik] = stil;
  const ry = 0.4 * rx;
  const diken = kim === "savas" ? 1.18 : 1;
  const kenar = (en + 2) * d;
  const kutu = () => ({ yan: diken * rx + kenar, ust: diken * ry + kenar, alt: diken * ry + kenar });
  damgala(g, x, y, `halka|${kim}|${rx.toFixed(1)}|${d}`, kutu, (c) => {
    c.beginPath();
    c.ellipse(0, 0, rx, ry, 0, 0, 7);
    if (kim === "savas")
      for (let i = 0; i < DIKEN; i++) {
        const ucu = (aci: number, r: number): Nokta => [r * rx * Math.cos(aci), r * ry * Math.sin(aci)];
        const a = (2 * Math.PI * (i + 0.5)) / DIKEN;
        c.moveTo(...ucu(a - 0.1, 1));
        c.lineTo(...ucu(a, diken));
        c.lineTo(...ucu(a + 0.1, 1));
      }
    for (const [stroke, w] of [
      ["rgba(10,16,30,.5)", en + 2],
      [renk, en],
    ] as const) {
      c.setLineDash(kesik.map((k) => k * d));
      c.strokeStyle = stroke;
      c.lineWidth = w * d;
      c.stroke();
    }
  });
}

function kaleCiz(s: Sahne, k: KaleKaydi): void {
  const [ax, ay] = kaleYeri(s.gorus, k);
  const { kutu, bina, govde } = k;
  kaleResmiIste(k.yer, kutu?.h);
  if (!bina || !kutu) return simgeyle() ? noktaCiz(s, k.yer, ax, ay) : undefined;
  const rx = 0.58 * (govde.x1 - govde.x0);
  halka(s, k.yer, ax + (govde.x0 + govde.x1) / 2, ay + govde.y1 - 0.32 * rx, rx);
  resimCiz(s.g, bina.resim, { ...kutu, x: ax + kutu.x, y: ay + kutu.y });
}

/** The castles that can touch the part to be painted: while the view moves it is a narrow strip, and there are hundreds. */
function yakinlar({ gorus, x0, y0, x1, y1 }: Sahne): readonly KaleKaydi[] {
  const [ox, oy] = gorus.sifir();
  return kaleDuzeni(gorus).filter((k) => {
    const [x, y] = gorus.duz ? [ox + k.ax + k.dx, oy + k.ay + k.dy] : kaleYeri(gorus, k);
    const pay = 3 + Math.max(1.6 * k.s, k.etiket.plaka?.en ?? 0);
    return x + pay > x0 && x - pay < x1 && y + pay > y0 && y - pay < y1;
  });
}

export const kaleRessami: Ressam = {
  ad: "kaleler",
  katman: "durgun",
  ciz(s) {
    const kaleler = yakinlar(s);
    for (const k of kaleler) kaleCiz(s, k);
    for (const k of kaleler) plakaCiz(s, k, kaleYeri(s.gorus, k)); // above all castles
  },
  etiketle(s) {
    for (const k of kaleDuzeni(s.gorus)) {
      const yer = kaleYeri(s.gorus, k);
      const pay = k.s + 60 * s.d;
      if (yer[0] < s.x0 - pay || yer[0] > s.x1 + pay || yer[1] < s.y0 - pay || yer[1] > s.y1 + pay) continue;
      for (const e of kaleEtiketleri(k, yer)) s.etiket(e);
    }
  },
};

// The widest views before the whole world

/** Castles nearer to a drawn one than this share of their size are left out: a heap shows nothing. */
const [ARA_X, ARA_Y] = [0.6, 0.45];
let uzakAnahtar = "";
let uzaklar: Yer[] = [];

/** Own castle and allies first, then the strongest. */
function uzakSec(gorus: Gorus, boy: number): Yer[] {
  const anahtar = [gorus.kam.z, boy, durgunNo(), M.ILCE.length].join("|");
  if (anahtar === uzakAnahtar) return uzaklar;
  uzakAnahtar = anahtar;
  const { z } = gorus.kam;
  const [hx, hy] = [(ARA_X * boy) / 2, (ARA_Y * boy) / 2];
  const alan = new Cakisma();
  uzaklar = M.ILCE.filter((y) => y.us)
    .map((yer) => ({ yer, on: KIM_SIRA[kimin(yer)] }))
    .sort((a, b) => a.on - b.on || (b.yer.seviye ?? 1) - (a.yer.seviye ?? 1))
    .filter(({ yer }) => {
      const [x, y] = [yer.o[0] * z, yer.o[1] * z * gorus.mod.egik];
      return alan.al({ x0: x - hx, y0: y - hy, x1: x + hx, y1: y + hy });
    })
    .map((k) => k.yer)
    .sort((a, b) => a.o[1] - b.o[1]);
  const dolu = duranAlan(gorus); // texts leave them free
  for (const { o } of uzaklar) {
    const [x, y] = [o[0] * z, o[1] * z * gorus.mod.egik];
    dolu.koy({ x0: x - 0.45 * boy, y0: y - 0.6 * boy, x1: x + 0.45 * boy, y1: y + 0.4 * boy });
  }
  return uzaklar;
}

let cizilenler: readonly unknown[] | undefined;
export const uzakKaleRessami: Ressam = {
  ad: "uzak-kaleler",
  katman: "durgun",
  hazirla({ gorus, d }) {
    const uzakta = gorus.uzakGorunum() ? uzakSec(gorus, uzakBoy(gorus, d)) : undefined;
    const liste = uzakta ?? kaleDuzeni(gorus);
    if (liste === cizilenler) return; // both are made anew when anything has changed
    cizilenler = liste;
    const yerler = uzakta ?? kaleDuzeni(gorus).map((k) => k.yer);
    M.uzakCizilen = new Set(yerler.filter((yer) => kaleBina(yer, gosterilenSvK(yer))));
  },
  ciz(s) {
    const { g, gorus, d } = s;
    if (!gorus.uzakGorunum()) return;
    const boy = uzakBoy(gorus, d);
    for (const yer of uzakSec(gorus, boy)) {
      const bina = kaleBina(yer, gosterilenSvK(yer));
      const [x, y] = gorus.zeminEkran(yer.o);
      if (x + boy < s.x0 || x - boy > s.x1 || y + boy < s.y0 || y - boy > s.y1) continue;
      kaleResmiIste(yer, boy);
      if (!bina) continue;
      halka(s, yer, x, y + 0.3 * boy, 0.5 * boy);
      const k = spriteKutu(bina, x, y + 0.38 * boy, boy, boy);
      resimCiz(g, bina.resim, k);
    }
  },
  etiketle(s) {
    const { gorus, d } = s;
    if (!gorus.uzakGorunum()) return;
    const boy = uzakBoy(gorus, d);
    for (const yer of uzakSec(gorus, boy)) {
      const n = hali(yer);
      const [x, y] = gorus.zeminEkran(yer.o);
      if (n && x > s.x0 - boy && x < s.x1 + boy && y > s.y0 - boy && y < s.y1 + boy)
        s.etiket({ t: "r", x: x + 0.4 * boy, y: y + 0.15 * boy, r: 7 * pencere.buyut * d, n, c: "i" });
    }
  },
};
/** Holiday and shield, where no dome is drawn. */
const hali = (yer: Yer) => (yer.tatil ? "🏖️" : yer !== M.benim && (yer.kalkanli || ikKorunan(yer)) ? "🛡️" : "");
