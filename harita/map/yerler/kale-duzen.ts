// Where the castles stand on the screen: their size, pushed apart where they overlap, and what a tap hits. Laid out once for a
// zoom and a list of castles, in pixels from the world's zero, so that moving the view changes nothing.

import type { Yer } from "../dunya/kayitlar";
import { GORUNME, type Gorus, HARITA_YAKIN, type Kutu, type Nokta } from "../dunya/koordinat";
import { Cakisma } from "../engine/cakisma";
import { pencere } from "../engine/cozunurluk";
import { durgunNo } from "../engine/durgun";
import { M } from "../engine/ortak";
import type { Sahne } from "../engine/ressam";
import { kimin } from "./kale-ad";
import { kaleAyristir } from "./kale-ayir";
import { plakalar, uzakAdlar } from "./kale-etiket";
import type { KaleKaydi } from "./kale-kaydi";
import { gosterilenSvK, kaleBina, spriteKutu } from "./resimler";
import type { Sprite } from "./taban";

/** Size of a castle at the map's full scale. */
const KALE_BOY = 42 * 7.86;
/** Side of a castle's square in device pixels: most things on the map take their size from it. */
export const kaleEkranBoy = (gorus: Gorus = M.gorus): number =>
  Math.max(16 * gorus.dpr, Math.min(M.gorus.H / 2, KALE_BOY * gorus.olcek(0.06)));

/** Their size in the widest views: small, but always large enough to tell a wooden fort from a palace. */
export const uzakBoy = (gorus: Gorus, d: number) => Math.round(Math.max(34 * d, 0.7 * kaleEkranBoy(gorus)));

/** A castle on the screen, for whoever draws something around it. */
export interface KaleCizimi {
  o: Nokta;
  seviye?: number;
  /** Its anchor, its size, and the square that a tap hits. */
  ax: number;
  ay: number;
  s: number;
  x: number;
  y: number;
  w: number;
  h: number;
  /** The part of the screen in which its picture shows something. */
  govde: Kutu;
  /** The drawn picture, with the line on which it stands. */
  ciz?: { res: Sprite; x: number; y: number; w: number; h: number; alt: number };
}

/** One castle at its own place, before its neighbours push it aside. */
function kaydi({ kam, mod }: Gorus, yer: Yer, s: number): KaleKaydi {
  const svK = gosterilenSvK(yer);
  const bina = kaleBina(yer, svK);
  const k: KaleKaydi = {
    yer,
    kim: kimin(yer),
    s,
    en: s,
    alt: 0.38 * s,
    bina,
    ax: yer.o[0] * kam.z,
    ay: yer.o[1] * kam.z * mod.egik,
    dx: 0,
    dy: 0,
    govde: { x0: -0.4 * s, y0: -0.5 * s, x1: 0.4 * s, y1: 0.4 * s },
    etiket: {},
  };
  if (!bina) return k;
  const oran = bina.en / bina.boy;
  const buyuk = bina.ada ? 1.15 : svK >= 15 ? 1.4 : 1;
  k.en = s * Math.min(1, oran) * buyuk;
  const boy = (s / Math.max(1, oran)) * buyuk;
  k.alt += boy * (bina.ada ? 0.03 : buyuk > 1 ? 0.13 : 0);
  k.kutu = spriteKutu(bina, 0, k.alt, k.en, boy);
  const { x, y, w, h } = k.kutu;
  const { x0, y0, x1, y1 } = bina.dolu ?? { x0: 0.05, y0: 0, x1: 0.95, y1: 0.95 };
  k.govde = { x0: x + x0 * w, y0: y + y0 * h, x1: x + x1 * w, y1: y + y1 * h };
  return k;
}

/** What the layout was made for. */
let duzenlenen = { z: 0, s: 0, dpr: 0, no: -1, kac: 0 };
let liste: KaleKaydi[] = [];
let yerden = new Map<Yer, KaleKaydi>();
let dolu = new Cakisma();
/** The same by their first coordinate: every army on its way asks for several castles in every frame. */
let xten = new Map<number, KaleKaydi[]>();

/** All castles with a picture, the farthest first. */
export function kaleDuzeni(gorus: Gorus = M.gorus): readonly KaleKaydi[] {
  const { kam, dpr, zd } = gorus;
  const s = kaleEkranBoy(gorus);
  const o = duzenlenen;
  if (o.z === kam.z && o.s === s && o.dpr === dpr && o.no === durgunNo() && o.kac === M.ILCE.length) return liste;
  duzenlenen = { z: kam.z, s, dpr, no: durgunNo(), kac: M.ILCE.length };
  liste = zd >= GORUNME ? M.ILCE.filter((yer) => yer.us).map((yer) => kaydi(gorus, yer, s)) : [];
  liste.sort((a, b) => a.ay - b.ay);
  const resimli = liste.filter((k) => k.bina);
  kaleAyristir(resimli, s);
  dolu = new Cakisma();
  if (gorus.uzakMod()) uzakAdlar(resimli, dpr, pencere.buyut, dolu);
  else if (zd >= 3 * HARITA_YAKIN) plakalar(resimli, dpr, pencere.buyut, gorus.olcek(), dolu);
  yerden = new Map(liste.map((k) => [k.yer, k]));
  xten = new Map();
  for (const k of liste) xten.set(k.yer.o[0], [...(xten.get(k.yer.o[0]) ?? []), k]);
  return liste;
}

/** What castles, names and badges take, from the world's zero; a new one for each layout. What stands as still may take more. */
export function duranAlan(gorus: Gorus): Cakisma {
  kaleDuzeni(gorus);
  return dolu;
}
/** What was written in this painting of what lives, and in the last one of what hardly moves, from the world's zero. */
let yazilan = { simdi: Number.NaN, alan: new Cakisma() };
let kalan = { simdi: Number.NaN, alan: new Cakisma(), z: 0 };
/** The first of these places on the screen that nothing else has taken, for a text of something that lives. */
export function yaziYeri<T extends Kutu>({ gorus, simdi, yavas }: Sahne, yerler: readonly T[]): T | undefined {
  const [ox, oy] = gorus.sifir();
  const { z } = gorus.kam;
  if (yavas ? kalan.simdi !== simdi : kalan.z !== z) kalan = { simdi, alan: new Cakisma(), z };
  if (!yavas && yazilan.simdi !== simdi) yazilan = { simdi, alan: new Cakisma() };
  const alanlar = [duranAlan(gorus), kalan.alan, ...(yavas ? [] : [yazilan.alan])];
  return yerler.find((yer) => {
    const k = { x0: yer.x0 - ox, y0: yer.y0 - oy, x1: yer.x1 - ox, y1: yer.y1 - oy };
    const bos = alanlar.every((a) => a.bos(k));
    if (bos) (yavas ? kalan : yazilan).alan.koy(k);
    return bos;
  });
}

/** The castle's anchor on the screen, on whole pixels like the ground. */
export function kaleYeri(gorus: Gorus, k: KaleKaydi): Nokta {
  const [x, y] = gorus.zeminEkran(k.yer.o);
  return [Math.round(x + k.dx), Math.round(y + k.dy)];
}
function cizimi(gorus: Gorus, k: KaleKaydi): KaleCizimi {
  const [ax, ay] = kaleYeri(gorus, k);
  const { s, bina, kutu, govde } = k;
  return {
    govde: { x0: ax + govde.x0, y0: ay + govde.y0, x1: ax + govde.x1, y1: ay + govde.y1 },
    o: k.yer.o,
    seviye: k.yer.seviye,
    ax,
    ay,
    s,
    x: ax - s / 2,
    y: ay - 0.62 * s,
    w: s,
    h: s,
    ciz: bina && kutu && { res: bina, x: ax + kutu.x, y: ay + kutu.y, w: kutu.w, h: kutu.h, alt: ay + k.alt },
  };
}
/** How the castle at a point of the world stands on the screen. */
export function kaleCizimi([x, y]: Readonly<Nokta>, gorus: Gorus = M.gorus): KaleCizimi | undefined {
  kaleDuzeni(gorus);
  const k = xten.get(x)?.find(({ yer: { o } }) => o[1] === y);
  return k && cizimi(gorus, k);
}
/** From a castle's anchor to the edge of its picture, for who comes from this side of the screen. */
export function duvarUzak(kale: KaleCizimi | undefined, aci: number): number {
  if (!kale?.ciz) return 0.4 * (kale?.s ?? 0);
  const { ay, ciz } = kale;
  const [x, y] = [Math.cos(aci), Math.sin(aci)];
  return 1 / Math.hypot(x / (0.38 * ciz.w), y / (y < 0 ? 0.8 * (ay - ciz.y) : 0.9 * (ciz.alt - ay)));
}
/** How far a castle was pushed aside, in km: its trees give way there. */
export function kaleKaymasi(yer: Yer, gorus: Gorus): Nokta {
  const k = yerden.get(yer);
  return k ? [k.dx / gorus.kam.z, k.dy / (gorus.kam.z * gorus.mod.egik)] : [0, 0];
}
/** The castle under a point of the surface; the nearer one where two overlap. */
export function kaleVurus(sx: number, sy: number, gorus: Gorus = M.gorus): Yer | undefined {
  const vurulan = kaleDuzeni(gorus).findLast((k) => {
    const { x, y, w, h } = k.bina ? cizimi(gorus, k) : noktaKutusu(gorus, k);
    return sx >= x && sx <= x + w && sy >= y && sy <= y + h;
  });
  return vurulan && M.ILCE.includes(vurulan.yer) ? vurulan.yer : undefined;
}
function noktaKutusu(gorus: Gorus, k: KaleKaydi) {
  const [ax, ay] = kaleYeri(gorus, k);
  const w = 28 * gorus.dpr;
  return { x: ax - w / 2, y: ay - w / 2, w, h: w };
}
