// Where the mines of a six-hour window lie: first every spot that the window's numbers choose (slow, and the same for
// everybody), then what of it stands right now, between castles, emptied mines and armies at work (quick).

import type { Adimlar, Konak, Maden, Yer } from "./kayitlar";
import { type Kutu, kutudaMi, type Nokta } from "./koordinat";
import { noktaIzgara } from "./nokta-izgara";
import { altNoktalar, type Dolgu, yerSira } from "./noktalar";
import { karisik, ozet, pay1, pay2, pay3 } from "./tohum";
import { hucrede, kutuda } from "./uzam";

export interface MadenDunyasi {
  ilce: readonly Yer[];
  dolgu?: Dolgu;
  denizNokta: readonly Nokta[];
  denizEk: readonly Nokta[];
  /** On land only what lies in here is laid out. */
  kutu?: Kutu;
  /** The home seas: the box of their outlines and the test that leaves their islands out. */
  maviVatan?: { x0: number; y0: number; x1: number; y1: number; icinde(p: Nokta): boolean };
}
export interface Adaylar {
  pencere: number;
  kara: Maden[];
  deniz: Maden[];
  denizEk: Maden[];
  maviVatan: Maden[];
}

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

export function* madenAdaylari(d: MadenDunyasi, pencere: number): Adimlar<Adaylar> {
  const a: Adaylar = { pencere, kara: [], deniz: [], denizEk: [], maviVatan: [] };
  const koy = (ilce: Konak, m: Pick<Maden, "tur" | "sv"> | null) => m && a.kara.push({ o: ilce.o, ilce, ...m });
  const { kutu } = d;
  const yerler: { yer: Yer; k: number }[] = [];
  for (let i = 0; i < d.ilce.length; i++) {
    const yer = d.ilce[i]!;
    if (yer.kopya || yer.gercek || (kutu && !kutudaMi(kutu, yer.o[0], yer.o[1]))) continue;
    yerler.push({ yer, k: yerSira(yer, i) });
  }

  for (const { yer, k } of yerler) koy(yer, sec(ozet(k + 1, pencere), 0.045));
  yield;
  for (const [i, { yer, k }] of yerler.entries()) {
    if (i % 200 === 199) yield;
    const alt = altNoktalar(yer, k);
    const sayi = alt?.sayi ?? 0;
    for (let j = 0; j < sayi; j++) {
      const m = sec(ozet(16 * (k + 1) + j + 1 + 104729, pencere), 0.06);
      if (m) koy(alt!.nokta(j), m);
    }
  }
  const dolgu = d.dolgu?.maden;
  for (let i = 0; i < (dolgu?.sayi ?? 0); i++) {
    if (i % 2000 === 1999) yield;
    if (kutu && !kutudaMi(kutu, dolgu!.x(i), dolgu!.y(i))) continue;
    const h = ozet(dolgu!.n(i) + 7340033, pencere);
    if (pay1(h) >= 0.92) continue;
    const u3 = pay3(h);
    const sv = u3 < 0.045 ? 7 : u3 < 0.09 ? 8 : YATAK_SV[1 + Math.min(5, Math.floor(((u3 - 0.09) / 0.91) * 6))]!;
    koy(dolgu!.nokta(i), { tur: pay2(h) < 0.5 ? 0 : 1, sv });
  }

  for (const [noktalar, liste, ek, esik] of [
    [d.denizNokta, a.deniz, 91003, 0.095],
    [d.denizEk, a.denizEk, 271829, 0.125],
  ] as const)
    for (const [i, o] of noktalar.entries()) {
      if (i % 400 === 399) yield;
      const m = sec(ozet(i + ek, pencere), esik);
      if (m && !d.maviVatan?.icinde(o)) liste.push({ o, ilce: denizde(o, "Açık deniz"), tur: 2, sv: m.sv });
    }
  if (d.maviVatan) yield* maviVatanAdaylari(d, pencere, a.maviVatan);
  return a;
}
const denizde = (o: Nokta, ad: string): Konak => ({ o, ad, denizMaden: true });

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
function* maviVatanAdaylari(d: MadenDunyasi, pencere: number, liste: Maden[]): Adimlar {
  const { x0, y0, x1, y1, icinde } = d.maviVatan!;
  const yerler = noktaIzgara(40);
  const yakin = { x0: x0 - MV_UZAK, y0: y0 - MV_UZAK, x1: x1 + MV_UZAK, y1: y1 + MV_UZAK };
  for (const yer of d.ilce) if (!yer.kopya && !yer.gercek && kutudaMi(yakin, ...yer.o)) yerler.ekle(yer.o, undefined);
  yield;
  const cek = karisik(pencere + 7);
  for (let i = 0; i < MV_DENEME; i++) {
    if (i % 100 === 99) yield;
    const x = Math.round(x0 + cek() * (x1 - x0));
    const o: Nokta = [x, Math.round(y0 + cek() * (y1 - y0))];
    if (!icinde(o)) continue;
    const km = yerler.enYakin(...o)?.u ?? Number.POSITIVE_INFINITY;
    if (km < 22) continue;
    const sv = YATAK_SV[MV_SV.find(([en]) => km < en)![1]]!;
    liste.push({ o, ilce: denizde(o, "Mavi Vatan"), tur: 2, sv });
  }
}

// What stands now

export interface MadenDurumu {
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
/** What lies under a castle. */
export const kaleAltinda = <T extends { o: Nokta }>(liste: readonly T[], [x, y]: Readonly<Nokta>): T[] =>
  kutuda(liste, { x0: x - ALTI_X, y0: y - ALTI_Y, x1: x + ALTI_X, y1: y + ALTI_Y }).filter(
    ({ o }) => ((o[0] - x) / ALTI_X) ** 2 + ((o[1] - y) / ALTI_Y) ** 2 < 1,
  );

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

/** Quick: looks only around castles, armies and emptied mines. */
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
