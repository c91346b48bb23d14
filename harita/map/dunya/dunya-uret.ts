// Lays out the world beyond the home country: far places with the spots around them, the spots of the open land, the points at
// sea. Numbers in and numbers out, so that a worker can do it; the same on every device.

import { type Adimlar, UZAK_ANAHTAR } from "./kayitlar";
import { DUNYA, HS, kutudaMi as icinde, type Kutu } from "./koordinat";
import { noktaIzgara } from "./nokta-izgara";
import { DENIZ, dagVar, SIK_ORMAN, type SinifIzgara, sinifBul } from "./sinif";
import { kareOzeti, karisik, pay1, pay2, pay3, sinPay } from "./tohum";

/** Points of whole kilometres, x and y in turn; they fit into 16 bits. */
class NoktaDizisi {
  private xy = new Int16Array(1 << 12);
  sayi = 0;
  ekle(x: number, y: number): void {
    if (2 * this.sayi + 2 > this.xy.length) {
      const yeni = new Int16Array(2 * this.xy.length);
      yeni.set(this.xy);
      this.xy = yeni;
    }
    this.xy[2 * this.sayi] = x;
    this.xy[2 * this.sayi + 1] = y;
    this.sayi++;
  }
  x(i: number): number {
    return this.xy[2 * i]!;
  }
  y(i: number): number {
    return this.xy[2 * i + 1]!;
  }
  bitir(): Int16Array<ArrayBuffer> {
    return this.xy.slice(0, 2 * this.sayi);
  }
}

interface DolguVerisi {
  xy: Int16Array<ArrayBuffer>;
  /** The number of each spot's square, by which the generators know it. */
  no: Int32Array<ArrayBuffer>;
}
export interface DunyaVerisi {
  /** Far places. */
  uzakXY: Int16Array<ArrayBuffer>;
  /** Their spots: those of place i begin at `altBas[i]`. */
  altXY: Int16Array<ArrayBuffer>;
  altBas: Uint32Array<ArrayBuffer>;
  /** Open land, for mines and for creatures. */
  maden: DolguVerisi;
  yaratik: DolguVerisi;
  denizNokta: Int16Array<ArrayBuffer>;
  denizEk: Int16Array<ArrayBuffer>;
}
/** The home country's places: their points, and their spots as above. */
export interface EvVerisi {
  yerler: Int16Array<ArrayBuffer>;
  altXY: Int16Array<ArrayBuffer>;
  altBas: Uint32Array<ArrayBuffer>;
}

/** Side of the squares of the far places. */
const UZAK_KARE = 70;
const UZAK_SUTUN = Math.ceil((DUNYA.x1 - DUNYA.x0) / UZAK_KARE);
/** Round the home country no far place stands. */
const EV_PAYI = 40;

function evKutusu(yerler: Int16Array): Kutu {
  const k: Kutu = { x0: Infinity, y0: Infinity, x1: -Infinity, y1: -Infinity };
  for (let i = 0; i < yerler.length; i += 2) {
    k.x0 = Math.min(k.x0, yerler[i]! - EV_PAYI);
    k.y0 = Math.min(k.y0, yerler[i + 1]! - EV_PAYI);
    k.x1 = Math.max(k.x1, yerler[i]! + EV_PAYI);
    k.y1 = Math.max(k.y1, yerler[i + 1]! + EV_PAYI);
  }
  return k;
}

const [ALT_SAYI, ALT_DENEME, ALT_ARA] = [36, 60, 8];
function altNoktalar(alt: NoktaDizisi, sinif: SinifIzgara, anahtar: number, ox: number, oy: number): void {
  const cek = karisik(anahtar + 7919);
  const bas = alt.sayi;
  const yakin = (dx: number, dy: number) => dx * dx + dy * dy < ALT_ARA * ALT_ARA;
  deneme: for (let k = 0; k < ALT_DENEME && alt.sayi - bas < ALT_SAYI; k++) {
    const x = Math.round(ox - 35 + 70 * cek());
    const y = Math.round(oy - 35 + 70 * cek());
    const s = sinifBul(sinif, x, y);
    if (s === DENIZ || s === SIK_ORMAN || icinde(HS, x, y) || yakin(x - ox, y - oy)) continue;
    for (let i = bas; i < alt.sayi; i++) if (yakin(x - alt.x(i), y - alt.y(i))) continue deneme;
    if (!dagVar(sinif, x, y)) alt.ekle(x, y);
  }
}

const DOLGU_KARE = 25;
/** Share of the open land's spots that may carry a mine; the others may carry a creature. */
const MADEN_PAYI = 0.4;

export function* dunyaUret(sinif: SinifIzgara, { yerler }: Pick<EvVerisi, "yerler">): Adimlar<DunyaVerisi> {
  const ev = evKutusu(yerler);
  const [uzak, alt, denizNokta, denizEk] = [0, 1, 2, 3].map(() => new NoktaDizisi()) as [
    NoktaDizisi,
    NoktaDizisi,
    NoktaDizisi,
    NoktaDizisi,
  ];
  const altBas = [0];
  /** The place of a square, plus 1. */
  const kareYeri: number[] = [];
  for (let satir = 0; ; satir++) {
    const y0 = DUNYA.y0 + 35 + UZAK_KARE * satir;
    if (y0 >= DUNYA.y1) break;
    for (let sutun = 0; sutun < UZAK_SUTUN; sutun++) {
      const x0 = DUNYA.x0 + 35 + UZAK_KARE * sutun;
      if (x0 >= DUNYA.x1) break;
      const r = sinPay(12.9898 * sutun + 78.233 * satir);
      const r2 = sinPay(39.34 * sutun + 11.13 * satir);
      const x = Math.round(x0 + UZAK_KARE * (r - 0.5) * 0.7);
      const y = Math.round(y0 + UZAK_KARE * (r2 - 0.5) * 0.7);
      const s = sinifBul(sinif, x, y);
      if (s === DENIZ) {
        if (r < 0.35) denizNokta.ekle(x, y);
        else if (r < 0.6) denizEk.ekle(x, y);
      } else if (s !== SIK_ORMAN && !icinde(ev, x, y) && !dagVar(sinif, x, y)) {
        altNoktalar(alt, sinif, UZAK_ANAHTAR + uzak.sayi, x, y);
        uzak.ekle(x, y);
        altBas.push(alt.sayi);
        kareYeri[satir * UZAK_SUTUN + sutun] = uzak.sayi;
      }
      if (sutun % 32 === 31) yield;
    }
  }

  const evIzgara = noktaIzgara(40);
  for (let i = 0; i < yerler.length; i += 2) evIzgara.ekle([yerler[i]!, yerler[i + 1]!], undefined);
  const evYakin = (dx: number, dy: number) => dx * dx + dy * dy < 34 * 34;
  const degiyor = (ax: number, ay: number, x: number, y: number) => Math.abs(ax - x) < 4 && Math.abs(ay - y) < 4;
  /** Does a far place or one of its spots stand here already? */
  const dolu = (x: number, y: number): boolean => {
    const [i, j] = [Math.floor((x - DUNYA.x0) / UZAK_KARE), Math.floor((y - DUNYA.y0) / UZAK_KARE)];
    for (let b = Math.max(0, j - 1); b <= j + 1; b++)
      for (let a = Math.max(0, i - 1); a <= i + 1 && a < UZAK_SUTUN; a++) {
        const k = (kareYeri[b * UZAK_SUTUN + a] ?? 0) - 1;
        if (k < 0 || Math.abs(uzak.x(k) - x) >= 40 || Math.abs(uzak.y(k) - y) >= 40) continue;
        if (degiyor(uzak.x(k), uzak.y(k), x, y)) return true;
        for (let n = altBas[k]!; n < altBas[k + 1]!; n++) if (degiyor(alt.x(n), alt.y(n), x, y)) return true;
      }
    return false;
  };
  const dolgu = [
    { nokta: new NoktaDizisi(), no: [] as number[] },
    { nokta: new NoktaDizisi(), no: [] as number[] },
  ] as const;
  for (let satir = 0; satir * DOLGU_KARE < DUNYA.y1 - DUNYA.y0; satir++)
    for (let sutun = 0; sutun * DOLGU_KARE < DUNYA.x1 - DUNYA.x0; sutun++) {
      if (sutun % 300 === 299) yield;
      const h = kareOzeti(sutun, satir);
      const x = Math.round(DUNYA.x0 + (sutun + 0.5 + 0.7 * (pay1(h) - 0.5)) * DOLGU_KARE);
      const y = Math.round(DUNYA.y0 + (satir + 0.5 + 0.7 * (pay2(h) - 0.5)) * DOLGU_KARE);
      if (sinifBul(sinif, x, y) === DENIZ || dagVar(sinif, x, y) || evIzgara.varMi(x, y, evYakin) || dolu(x, y))
        continue;
      const { nokta, no } = dolgu[pay3(h) < MADEN_PAYI ? 0 : 1];
      nokta.ekle(x, y);
      no.push(4096 * sutun + satir);
    }
  const [maden, yaratik] = dolgu.map((d) => ({ xy: d.nokta.bitir(), no: Int32Array.from(d.no) })) as [
    DolguVerisi,
    DolguVerisi,
  ];
  return {
    uzakXY: uzak.bitir(),
    altXY: alt.bitir(),
    altBas: Uint32Array.from(altBas),
    maden,
    yaratik,
    denizNokta: denizNokta.bitir(),
    denizEk: denizEk.bitir(),
  };
}
