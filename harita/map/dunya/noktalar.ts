// The spots that the world's generators may fill: up to 36 inside every place, and those of the open land between them. There
// are some 700,000. Only their coordinates are kept; a record is made when something comes to stand on a spot.
import type { DolguVerisi, DunyaVerisi } from "./dunya-uret";
import { type Adimlar, type Konak, UZAK_ANAHTAR, type Yer } from "./kayitlar";
import type { Nokta } from "./koordinat";
import { karisik } from "./tohum";
import { bolgeAdi } from "./uzak-yer";

/** A number for a place that stays the same on every device and in every visit. */
export const yerSira = (yer: Yer, sira: number): number =>
  yer.uzak && !yer.kopya && yer.n !== undefined ? UZAK_ANAHTAR + yer.n : sira;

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

/** The spots of one place, numbered from 0. */
export class AltNoktalar {
  private kayit: Map<number, Konak> | undefined;
  constructor(
    private readonly yer: Yer,
    private readonly xy: ArrayLike<number>,
    private readonly bas: number,
    readonly sayi: number,
  ) {}
  x(j: number): number {
    return this.xy[2 * (this.bas + j)]!;
  }
  y(j: number): number {
    return this.xy[2 * (this.bas + j) + 1]!;
  }
  /** The spot's one record, for what stands on it. */
  nokta(j: number): Konak {
    this.kayit ??= new Map();
    let kayit = this.kayit.get(j);
    if (!kayit) {
      kayit = new AltNokta([this.x(j), this.y(j)], this.yer);
      this.kayit.set(j, kayit);
    }
    return kayit;
  }
}
const altListe = new WeakMap<Yer, AltNoktalar>();

const [EV_SAYI, EV_DENEME, EV_ARA] = [11, 24, 6];
function evNoktalari(yer: Yer, anahtar: number): number[] {
  const cek = karisik(anahtar + 7919);
  const xy: number[] = [];
  const yakin = (dx: number, dy: number) => dx * dx + dy * dy < EV_ARA * EV_ARA;
  deneme: for (let k = 0; k < EV_DENEME && xy.length < 2 * EV_SAYI; k++) {
    const x = Math.round(yer.x0 + cek() * (yer.x1 - yer.x0));
    const y = Math.round(yer.y0 + cek() * (yer.y1 - yer.y0));
    if (x >= yer.x1 || y >= yer.y1 || yakin(x - yer.o[0], y - yer.o[1])) continue; // a cell's outline is its box
    for (let i = 0; i < xy.length; i += 2) if (yakin(x - xy[i]!, y - xy[i + 1]!)) continue deneme;
    xy.push(x, y);
  }
  return xy;
}
/** `anahtar`: the place's `yerSira`. A far place has its spots from the world's layout, and none before it is there. */
export function altNoktalar(yer: Yer, anahtar: number): AltNoktalar | undefined {
  let alt = altListe.get(yer);
  if (!alt && yer.hs.length) {
    const xy = evNoktalari(yer, anahtar);
    alt = new AltNoktalar(yer, xy, 0, xy.length / 2);
    altListe.set(yer, alt);
  }
  return alt;
}
/** Gives the far places the spots that were laid out for them. */
export function* uzakNoktalar(
  yerler: readonly Yer[],
  { altXY, altBas }: Pick<DunyaVerisi, "altXY" | "altBas">,
): Adimlar {
  for (const [i, yer] of yerler.entries()) {
    if (i % 1000 === 999) yield;
    altListe.set(yer, new AltNoktalar(yer, altXY, altBas[i]!, altBas[i + 1]! - altBas[i]!));
  }
}

// Spots of the open land

class DolguNokta implements Konak {
  constructor(
    readonly o: Nokta,
    readonly n: number,
  ) {}
  get uzak(): true {
    return true;
  }
  get dolgu(): true {
    return true;
  }
  get ad(): string {
    return bolgeAdi(this.o);
  }
  get il(): number {
    return 0;
  }
}

/** All spots for mines, or all for creatures. */
export class DolguNoktalar {
  private readonly kayit = new Map<number, Konak>();
  constructor(private readonly veri: DolguVerisi) {}
  get sayi(): number {
    return this.veri.no.length;
  }
  /** The number by which the generators know the spot. */
  n(i: number): number {
    return this.veri.no[i]!;
  }
  x(i: number): number {
    return this.veri.xy[2 * i]!;
  }
  y(i: number): number {
    return this.veri.xy[2 * i + 1]!;
  }
  nokta(i: number): Konak {
    let kayit = this.kayit.get(i);
    if (!kayit) {
      kayit = new DolguNokta([this.x(i), this.y(i)], this.veri.no[i]!);
      this.kayit.set(i, kayit);
    }
    return kayit;
  }
}
export interface Dolgu {
  maden: DolguNoktalar;
  yaratik: DolguNoktalar;
}
