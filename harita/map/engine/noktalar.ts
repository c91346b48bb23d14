// The spots that the world's generators may fill: up to 36 inside every place, and a grid over the open land between them.
// There are some 700,000. Only their coordinates are kept; a record is made when something comes to stand on a spot.
import { DUNYA, HS, type Nokta } from "./koordinat";
import { noktaIzgara } from "./nokta-izgara";
import type { Adimlar, Konak, Yer } from "./ortak";
import { DENIZ, dagVar, SIK_ORMAN, type SinifIzgara, sinifBul } from "./sinif";
import { kareOzeti, karisik, pay1, pay2, pay3 } from "./tohum";
import { bolgeAdi } from "./uzak-yer";

/** A number for a place that stays the same on every device and in every visit. */
export const yerSira = (yer: Yer, sira: number): number =>
  yer.uzak && !yer.kopya && yer.n !== undefined ? 1_000_000 + yer.n : sira;
/** May the generators fill this place? Castles and their copies keep their land. */
export const bosYer = (yer: Yer, benim: Yer | null): boolean => !yer.us && yer !== benim && !yer.kopya && !yer.gercek;

// Whole kilometres fit into 16 bits; the store grows by doubling.
class NoktaDeposu {
  private xy = new Int16Array(1 << 14);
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
  bitir(): void {
    this.xy = this.xy.slice(0, 2 * this.sayi);
  }
}

// Spots inside a place

class AltNokta implements Konak {
  constructor(
    readonly o: Nokta,
    readonly alt: Yer,
  ) {}
  get ad(): string {
    return this.alt.ad;
  }
  get il(): number {
    return this.alt.il;
  }
  get uzak(): boolean | undefined {
    return this.alt.uzak;
  }
}

const altDepo = new NoktaDeposu();
const altKayit = new Map<number, AltNokta>();
const altListe = new Map<Yer, AltNoktalar>();
const BOS_LISTE = { sayi: 0 } as AltNoktalar;

/** The spots of one place, numbered from 0. */
export class AltNoktalar {
  readonly sayi: number;
  constructor(
    private readonly yer: Yer,
    private readonly bas: number,
  ) {
    this.sayi = altDepo.sayi - bas;
  }
  x(j: number): number {
    return altDepo.x(this.bas + j);
  }
  y(j: number): number {
    return altDepo.y(this.bas + j);
  }
  /** The spot's one record, for what stands on it. */
  nokta(j: number): Konak {
    const i = this.bas + j;
    let kayit = altKayit.get(i);
    if (!kayit) {
      kayit = new AltNokta([altDepo.x(i), altDepo.y(i)], this.yer);
      altKayit.set(i, kayit);
    }
    return kayit;
  }
}

const UZAK_ALT = 36;
const EV_ALT = 11;

/** `anahtar`: the place's `yerSira`. A far place has none, and keeps none, before the land classes are there. */
export function altNoktalar(yer: Yer, anahtar: number, sinif: SinifIzgara | undefined): AltNoktalar {
  const var_ = altListe.get(yer);
  if (var_) return var_;
  if (yer.uzak && !sinif) return BOS_LISTE;
  const cek = karisik(anahtar + 7919);
  const bas = altDepo.sayi;
  const [enCok, deneme, ara] = yer.uzak ? [UZAK_ALT, 60, 8] : [EV_ALT, 24, 6];
  const [ox, oy] = yer.o;
  for (let k = 0; k < deneme && altDepo.sayi - bas < enCok; k++) {
    const a = cek();
    const b = cek();
    let x: number;
    let y: number;
    if (yer.uzak) {
      x = Math.round(ox - 35 + 70 * a);
      y = Math.round(oy - 35 + 70 * b);
      const s = sinifBul(sinif!, x, y);
      if (s === DENIZ || s === SIK_ORMAN || (x > HS.x0 && x < HS.x1 && y > HS.y0 && y < HS.y1)) continue;
    } else {
      x = Math.round(yer.x0 + a * (yer.x1 - yer.x0));
      y = Math.round(yer.y0 + b * (yer.y1 - yer.y0));
      if (!(x >= yer.x0 && x < yer.x1 && y >= yer.y0 && y < yer.y1)) continue; // a cell's outline is its box
    }
    let yakin = (x - ox) ** 2 + (y - oy) ** 2 < ara * ara;
    for (let i = bas; i < altDepo.sayi && !yakin; i++)
      yakin = (x - altDepo.x(i)) ** 2 + (y - altDepo.y(i)) ** 2 < ara * ara;
    if (!yakin && !(yer.uzak && dagVar(sinif!, x, y))) altDepo.ekle(x, y);
  }
  const liste = new AltNoktalar(yer, bas);
  altListe.set(yer, liste);
  return liste;
}
/** The place's spots, when they have been made. */
export const altHazir = (yer: Yer): AltNoktalar | undefined => altListe.get(yer);

/** Makes the spots of every place that may be filled. */
export function* altIsit(ilce: readonly Yer[], benim: Yer | null, sinif: SinifIzgara | undefined): Adimlar {
  for (let i = 0; i < ilce.length; i++) {
    const yer = ilce[i]!;
    if (i % 100 === 99) yield;
    if (bosYer(yer, benim) && (yer.uzak || yer.hs.length)) altNoktalar(yer, yerSira(yer, i), sinif);
  }
}

// Spots of the open land

const KARE = 25;
const SUTUN = Math.ceil((DUNYA.x1 - DUNYA.x0) / KARE);
const SATIR = Math.ceil((DUNYA.y1 - DUNYA.y0) / KARE);
/** Share of the spots that may carry a mine; the others may carry a creature. */
const MADEN_PAYI = 0.4;

class DolguNokta implements Konak {
  readonly uzak = true;
  readonly dolgu = true;
  constructor(
    readonly o: Nokta,
    readonly n: number,
  ) {}
  get ad(): string {
    return bolgeAdi(this.o);
  }
  get il(): number {
    return 0;
  }
}

/** All spots for mines, or all for creatures. */
export class DolguNoktalar {
  private readonly depo = new NoktaDeposu();
  private readonly no: number[] = [];
  private readonly kayit = new Map<number, Konak>();
  get sayi(): number {
    return this.no.length;
  }
  ekle(x: number, y: number, n: number): void {
    this.depo.ekle(x, y);
    this.no.push(n);
  }
  x(i: number): number {
    return this.depo.x(i);
  }
  y(i: number): number {
    return this.depo.y(i);
  }
  /** The number of its square, by which the generators know it. */
  n(i: number): number {
    return this.no[i]!;
  }
  nokta(i: number): Konak {
    let kayit = this.kayit.get(i);
    if (!kayit) {
      kayit = new DolguNokta([this.x(i), this.y(i)], this.no[i]!);
      this.kayit.set(i, kayit);
    }
    return kayit;
  }
}
export interface Dolgu {
  maden: DolguNoktalar;
  yaratik: DolguNoktalar;
}

/** Fills the land where no place stands near; `ilce` must have its far places, and these their own spots. */
export function* dolguUret(ilce: readonly Yer[], sinif: SinifIzgara): Adimlar<Dolgu> {
  const ev = noktaIzgara(40);
  const uzak = noktaIzgara<Yer>(70);
  for (const yer of ilce) {
    if (yer.kopya || yer.gercek) continue;
    if (yer.uzak) uzak.ekle(yer.o, yer);
    else ev.ekle(yer.o, undefined);
  }
  const evYakin = (dx: number, dy: number) => dx * dx + dy * dy < 34 * 34;
  const dolgu: Dolgu = { maden: new DolguNoktalar(), yaratik: new DolguNoktalar() };
  for (let satir = 0; satir < SATIR; satir++)
    for (let sutun = 0; sutun < SUTUN; sutun++) {
      if (sutun % 300 === 299) yield;
      const h = kareOzeti(sutun, satir);
      const x = Math.round(DUNYA.x0 + (sutun + 0.5 + 0.7 * (pay1(h) - 0.5)) * KARE);
      const y = Math.round(DUNYA.y0 + (satir + 0.5 + 0.7 * (pay2(h) - 0.5)) * KARE);
      if (sinifBul(sinif, x, y) === DENIZ || dagVar(sinif, x, y) || ev.varMi(x, y, evYakin)) continue;
      const dolu = uzak.varMi(x, y, (dx, dy, yer) => {
        if (Math.abs(dx) >= 40 || Math.abs(dy) >= 40) return false;
        if (Math.abs(dx) < 4 && Math.abs(dy) < 4) return true;
        const alt = altListe.get(yer);
        for (let j = 0; j < (alt?.sayi ?? 0); j++)
          if (Math.abs(alt!.x(j) - x) < 4 && Math.abs(alt!.y(j) - y) < 4) return true;
        return false;
      });
      if (!dolu) (pay3(h) < MADEN_PAYI ? dolgu.maden : dolgu.yaratik).ekle(x, y, 4096 * sutun + satir);
    }
  return dolgu;
}
