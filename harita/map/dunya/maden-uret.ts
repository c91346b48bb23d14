// Where the mines of a six-hour window lie: first every spot that the window's numbers choose, the same for everybody, then what
// of it stands right now, between castles, emptied mines and armies at work.

import type { DunyaVerisi, EvVerisi } from "./dunya-uret";
import { DuranListesi, type Duranlar } from "./duranlar";
import { type Alan, type Maden, UZAK_ANAHTAR, type Yer } from "./kayitlar";
import { kutudaMi, type Nokta } from "./koordinat";
import { MV_KUTU, mvIcinde } from "./mavi-vatan";
import { noktaIzgara } from "./nokta-izgara";
import { altNoktalar } from "./noktalar";
import { karisik, ozet, pay1, pay2, pay3 } from "./tohum";
import { hucrede, kutuda } from "./uzam";

/** Most draws give the lower levels; the rare draws below the threshold of each place give 7 or 8. */
const YATAK_SV = [0, 4, 4, 5, 6, 7, 8];
const yatakSv = (pay: number) => YATAK_SV[1 + Math.floor(6 * pay)]!;
const ELVERISLI = 1.1;

function sec(h: number, esik: number): Pick<Maden, "tur" | "sv"> | null {
  const u1 = pay1(h);
  if (u1 >= esik * ELVERISLI) return null;
  const u3 = pay3(h);
  return { tur: pay2(h) < 0.5 ? 0 : 1, sv: u1 >= esik ? (u3 < 0.5 ? 7 : 8) : yatakSv(u3) };
}

/** What a place carries itself, and the spots inside it. `k`: the number of the place, the same on every device. */
const yerde = (k: number, pencere: number) => sec(ozet(k + 1, pencere), 0.045);
const altinda = (k: number, j: number, pencere: number) => sec(ozet(16 * (k + 1) + j + 1 + 104729, pencere), 0.06);

/** The home country's, on its places in their order. */
export function evMadenleri(yerler: readonly Yer[], pencere: number): Maden[] {
  const sonuc: Maden[] = [];
  for (const [k, yer] of yerler.entries()) {
    const m = yerde(k, pencere);
    if (m) sonuc.push({ o: yer.o, ilce: yer, ...m });
  }
  for (const [k, yer] of yerler.entries()) {
    const xy = altNoktalar(yer, k);
    for (let j = 0; 2 * j < xy.length; j++) {
      const m = altinda(k, j, pencere);
      const o: Nokta = [xy[2 * j]!, xy[2 * j + 1]!];
      if (m) sonuc.push({ o, ilce: { o, ad: yer.ad, il: yer.il, alt: yer }, ...m });
    }
  }
  return sonuc;
}

/** Those of the other land. */
export function dunyaMadenleri(d: DunyaVerisi, ev: EvVerisi, pencere: number): Duranlar {
  const liste = new DuranListesi();
  const ilk = ev.yerler.length / 2 + 1;
  const koy = (xy: Int16Array, i: number, yer: number, m: Pick<Maden, "tur" | "sv"> | null) =>
    m && liste.ekle(xy[2 * i]!, xy[2 * i + 1]!, yer, m.sv, m.tur);
  for (let n = 0; 2 * n < d.uzakXY.length; n++) {
    const k = UZAK_ANAHTAR + n;
    koy(d.uzakXY, n, ilk + n, yerde(k, pencere));
    const bas = d.altBas[n]!;
    for (let j = bas; j < d.altBas[n + 1]!; j++) koy(d.altXY, j, ilk + n, altinda(k, j - bas, pencere));
  }
  const { xy, no } = d.maden;
  for (let i = 0; i < no.length; i++) {
    const h = ozet(no[i]! + 7340033, pencere);
    if (pay1(h) >= 0.92) continue;
    const u3 = pay3(h);
    const sv = u3 < 0.045 ? 7 : u3 < 0.09 ? 8 : YATAK_SV[1 + Math.min(5, Math.floor(((u3 - 0.09) / 0.91) * 6))]!;
    koy(xy, i, 0, { tur: pay2(h) < 0.5 ? 0 : 1, sv });
  }
  return liste.bitir();
}

/** Those at sea: a first list, and a second one for the room that it leaves. The home seas have their own. */
export const denizMadenleri = (
  { denizNokta, denizEk }: DunyaVerisi,
  kara: readonly Alan[],
  pencere: number,
): [Duranlar, Duranlar] =>
  [[denizNokta, 91003, 0.095] as const, [denizEk, 271829, 0.125] as const].map(([xy, ek, esik]) => {
    const liste = new DuranListesi();
    for (let i = 0; 2 * i < xy.length; i++) {
      const m = sec(ozet(i + ek, pencere), esik);
      const o: Nokta = [xy[2 * i]!, xy[2 * i + 1]!];
      if (m && !mvIcinde(o, kara)) liste.ekle(...o, 0, m.sv);
    }
    return liste.bitir();
  }) as [Duranlar, Duranlar];

const MV_DENEME = 1500;
/** Levels in the home seas grow with the way to the nearest place. */
const MV_SV: [km: number, cekilis: number][] = [
  [55, 1],
  [85, 2],
  [115, 3],
  [150, 4],
  [190, 5],
  [Number.POSITIVE_INFINITY, 6],
];
/** Places farther away than this make no difference. */
const MV_UZAK = 200;
/** In the order in which they take their room: x, y and level in turn. `yerler`: the points of all places. */
export function maviVatanMadenleri(
  yerler: readonly Int16Array[],
  kara: readonly Alan[],
  pencere: number,
): Int16Array<ArrayBuffer> {
  const { x0, y0, x1, y1 } = MV_KUTU;
  const izgara = noktaIzgara(40);
  const yakin = { x0: x0 - MV_UZAK, y0: y0 - MV_UZAK, x1: x1 + MV_UZAK, y1: y1 + MV_UZAK };
  for (const xy of yerler)
    for (let i = 0; i < xy.length; i += 2)
      if (kutudaMi(yakin, xy[i]!, xy[i + 1]!)) izgara.ekle([xy[i]!, xy[i + 1]!], undefined);
  const sonuc: number[] = [];
  const cek = karisik(pencere + 7);
  for (let i = 0; i < MV_DENEME; i++) {
    const x = Math.round(x0 + cek() * (x1 - x0));
    const o: Nokta = [x, Math.round(y0 + cek() * (y1 - y0))];
    if (!mvIcinde(o, kara)) continue;
    const km = izgara.enYakin(...o)?.u ?? Number.POSITIVE_INFINITY;
    if (km >= 22) sonuc.push(...o, YATAK_SV[MV_SV.find(([en]) => km < en)![1]]!);
  }
  return Int16Array.from(sonuc);
}

// What stands now

export interface Adaylar {
  kara: readonly Maden[];
  deniz: readonly Maden[];
  denizEk: readonly Maden[];
  /** Only the first ones are taken. */
  maviVatan: Iterable<Maden>;
}
interface MadenDurumu {
  /** Places that carry a castle themselves, not a copy of them beside it. */
  dolu: readonly Yer[];
  /** Mines at which armies work or to which they march: they stay as they are. */
  kalan: readonly Maden[];
  /** The player is about to send an army there. */
  planli?: Maden;
  /** Points of the mines emptied in this window. */
  alinan: readonly Nokta[];
  /** Real castles, the own one and island bases: no mine lies under them. */
  kaleler: readonly Nokta[];
  usler: readonly Nokta[];
}
/** One number for a point of whole kilometres. */
export const noktaNo = ([x, y]: Readonly<Nokta>): number => (Math.round(x) + 32768) * 65536 + Math.round(y) + 32768;

/** Half axes of the land under a castle, in km. */
const [ALTI_X, ALTI_Y] = [15.5, 40];
/** Shorter lists are looked through faster than their squares. */
const KISA_LISTE = 50;
/** What lies under a castle. */
export function kaleAltinda<T extends { o: Nokta }>(liste: readonly T[], [x, y]: Readonly<Nokta>): T[] {
  const kutu = { x0: x - ALTI_X, y0: y - ALTI_Y, x1: x + ALTI_X, y1: y + ALTI_Y };
  return (liste.length < KISA_LISTE ? liste : kutuda(liste, kutu)).filter(
    ({ o }) => ((o[0] - x) / ALTI_X) ** 2 + ((o[1] - y) / ALTI_Y) ** 2 < 1,
  );
}

const DENIZ_ARA = 26;
const MV_SAYI = 25;
const US_ARA = 34;
const yakin = (ara: number) => (dx: number, dy: number) => dx * dx + dy * dy < ara * ara;

/** Those at sea keep their distance: an emptied one leaves room for another in the second list, as on every device. */
function denizdekiler(a: Adaylar, d: MadenDurumu, alinan: ReadonlySet<number>): Maden[] {
  const sonuc: Maden[] = [];
  const izgaraKur = () => {
    const izgara = noktaIzgara(DENIZ_ARA);
    for (const m of d.kalan) if (m.tur === 2) izgara.ekle(m.o, undefined);
    return izgara;
  };
  const acik = izgaraKur();
  for (const liste of [a.deniz, a.denizEk]) {
    const yeni = liste.filter((m) => !alinan.has(noktaNo(m.o)) && !acik.varMi(...m.o, yakin(DENIZ_ARA)));
    for (const m of yeni) acik.ekle(m.o, undefined); // mines of one list are not held against each other
    sonuc.push(...yeni);
  }
  const mv = izgaraKur();
  let sayi = 0;
  for (const m of a.maviVatan) {
    if (sayi === MV_SAYI) break;
    if (mv.varMi(...m.o, yakin(DENIZ_ARA))) continue;
    if (d.usler.some((u) => yakin(US_ARA)(u[0] - m.o[0], u[1] - m.o[1]))) continue;
    mv.ekle(m.o, undefined); // an emptied one keeps its place, so that the others stay where they are
    sayi++;
    if (!alinan.has(noktaNo(m.o))) sonuc.push(m);
  }
  return sonuc;
}

/** What of them stands, the kept ones first. Quick: looks only around castles, armies and emptied mines. */
export function madenSuz(a: Adaylar, d: MadenDurumu): Maden[] {
  const alinan = new Set(d.alinan.map(noktaNo));
  const deniz = denizdekiler(a, d, alinan);
  const giden = new Set<Maden>();
  for (const liste of [a.kara, deniz]) {
    for (const k of [...d.kaleler, ...d.usler]) for (const m of kaleAltinda(liste, k)) if (m !== d.planli) giden.add(m);
    for (const o of [...d.alinan, ...d.kalan.map((m) => m.o)])
      for (const m of hucrede(liste, o)) if (noktaNo(m.o) === noktaNo(o)) giden.add(m);
  }
  for (const yer of d.dolu) for (const m of kutuda(a.kara, yer)) if ((m.ilce.alt ?? m.ilce) === yer) giden.add(m);
  const sonuc = [...d.kalan];
  for (const liste of [a.kara, deniz]) for (const m of liste) if (!giden.has(m)) sonuc.push(m);
  return sonuc;
}
