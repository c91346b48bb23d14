// Where castles stand: a new one gets its place here, and a move onto another castle is refused.

import { BV } from "../../harita/core/bv";
import { DUNYA, HS, KALE_ARA, KULE_ARDI, kaleYakin, kuleYakin } from "../../harita/map/dunya/koordinat";
import { akan } from "../akan";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import type { IttifakK, Oyuncu } from "../tipler";
import { dagMi, denizMi, yerler } from "./arazi";
import { canavarSuruyor } from "./etkinlik";

/** Neighbours live between these distances; more than enough of them make no place better. */
const KOMSU_KM = [15, 90] as const;
const YETER = 8;
/** Those who stand higher by more are no neighbours yet. */
const YAKIN_SV = 12;

/** Castles by small squares, so that nobody compares himself with the whole world. No gap is wider than one of them. */
const KARE_KM = 15;
type Izgara = { t: number; kareler: Map<string, Set<Oyuncu>> };
const izgaralar = new WeakMap<Dunya, Izgara>();
/** Built anew now and then: a step that was taken back may have left a castle in the wrong square. */
const OMUR_MS = 60_000;
const kare = (v: number) => Math.floor(v / KARE_KM);

function kareler(dunya: Dunya): Izgara["kareler"] {
  const eski = izgaralar.get(dunya);
  if (eski && akan() - eski.t < OMUR_MS) return eski.kareler;
  const yeni: Izgara = { t: akan(), kareler: new Map() };
  izgaralar.set(dunya, yeni);
  for (const h of dunya.oyuncular.values()) kareyeKoy(yeni.kareler, h);
  return yeni.kareler;
}
function kareyeKoy(hepsi: Izgara["kareler"], h: Oyuncu): void {
  if (h.x === null || h.y === null) return;
  const ad = `${kare(h.x)},${kare(h.y)}`;
  const kim = hepsi.get(ad) ?? new Set();
  hepsi.set(ad, kim.add(h));
}
/** Everybody within a distance, and some a little further away. */
function* komsular(dunya: Dunya, x: number, y: number, km: number): Generator<Oyuncu> {
  const hepsi = kareler(dunya);
  for (let i = kare(x - km); i <= kare(x + km); i++)
    for (let j = kare(y - km); j <= kare(y + km); j++)
      for (const { id } of hepsi.get(`${i},${j}`) ?? []) {
        const h = dunya.oyuncular.get(id); // he may have left the game, or been read again
        if (h && h.x !== null) yield h;
      }
}

function bos(dunya: Dunya, h: Pick<Oyuncu, "id">, x: number, y: number): boolean {
  for (const o of komsular(dunya, x, y, KALE_ARA[1]))
    if (o.id !== h.id && kaleYakin([x, y], [o.x!, o.y!])) return false;
  return true;
}

export function haritada(x: number, y: number): boolean {
  const [wx, wy] = [x + HS.x0, y + HS.y0];
  return wx >= DUNYA.x0 && wx <= DUNYA.x1 && wy >= DUNYA.y0 && wy <= DUNYA.y1;
}
export function yerUygun(dunya: Dunya, h: Pick<Oyuncu, "id">, x: number, y: number): boolean {
  return haritada(x, y) && bos(dunya, h, x, y);
}
/** The monsters of events, while they last. */
export const canavarYaninda = (dunya: Dunya, x: number, y: number): boolean =>
  [...dunya.etkinlikler.values()].some((e) => canavarSuruyor(e) && kaleYakin([x, y], [e.x, e.y]));
/** Monsters and islands are tapped before a castle that stands behind them: each needs as much room as a castle. */
export const ortulu = (dunya: Dunya, x: number, y: number): boolean =>
  canavarYaninda(dunya, x, y) || [...dunya.adalar.values()].some((a) => kaleYakin([x, y], [a.x, a.y]));
/** `kendi` moves its tower, which makes room for itself. */
export const kuleYaninda = (dunya: Dunya, x: number, y: number, kendi?: IttifakK): boolean =>
  [...dunya.ittifaklar.values()].some((i) => i !== kendi && i.kule && kuleYakin([x, y], [i.kule.x, i.kule.y]));

/** Would something as high as a tower cover a castle from here? */
export function kaleOrter(dunya: Dunya, x: number, y: number): boolean {
  for (const o of komsular(dunya, x, y, KULE_ARDI[1])) if (kuleYakin([o.x!, o.y!], [x, y])) return true;
  return false;
}

/** Phones send whole numbers: the spot that the player chose lies within this distance. */
const YUVARLAMA = [-0.5, 0.5];
/** What stands on the map: a castle, or something of nobody's. */
type Yerlesen = Pick<Oyuncu, "id" | "x" | "ittifak">;
/** May his castle move here? The sea is open to those who paid for the way; a new castle begins on land. */
export function tasinabilir(dunya: Dunya, h: Yerlesen, x: number, y: number): boolean {
  if (h.x === null && denizMi(x, y)) return false;
  const kuleVar = kuleli(dunya, h);
  return YUVARLAMA.some((dx) =>
    YUVARLAMA.some((dy) => {
      const [a, b] = [x + dx, y + dy];
      return yerUygun(dunya, h, a, b) && !dagMi(a, b) && !kuleVar(a, b) && !ortulu(dunya, a, b);
    }),
  );
}
export function yereKoy(dunya: Dunya, h: Oyuncu, x: number, y: number): void {
  Object.assign(h, { x, y });
  kareyeKoy(kareler(dunya), h);
}

/** So many places are looked at for the best one, and so many more for any. */
const ADAY = 100;
const EN_COK_ADAY = 600;

/** Gives a castle a free place, with company around it but nobody at the door. False when none was found. */
export function yerlestir(dunya: Dunya, h: Oyuncu): boolean {
  const yer = yerBul(dunya, h);
  if (yer) yereKoy(dunya, h, ...yer);
  return yer !== null;
}
/** Does a tower stand here, or the land of an alliance that is not the castle's own? */
function kuleli(dunya: Dunya, h: Yerlesen): (x: number, y: number) => boolean {
  const benim = dunya.ittifaklar.get(h.ittifak);
  const kuleler = [...dunya.ittifaklar.values()].flatMap((i) => (i.kule ? [{ ...i.kule, benim: i === benim }] : []));
  return (x, y) =>
    kuleler.some((k) => kuleYakin([x, y], [k.x, k.y]) || (!k.benim && BV.ikIcinde(x - k.x, y - k.y, BV.ikR(k.sv))));
}
/** Looks in the home country, and where others live. */
function yerBul(dunya: Dunya, h: Oyuncu): [x: number, y: number] | null {
  const kuleVar = kuleli(dunya, h);
  const puan = (x: number, y: number): number => {
    if (denizMi(x, y) || dagMi(x, y) || kuleVar(x, y) || !bos(dunya, h, x, y)) return -1;
    let n = 0;
    for (const o of komsular(dunya, x, y, KOMSU_KM[1])) {
      if (o.id === h.id) continue;
      const km = Math.hypot(o.x! - x, o.y! - y);
      if (km < KOMSU_KM[0]) n -= 2;
      else if (km <= KOMSU_KM[1] && seviyesi(o) <= sv + YAKIN_SV) n++;
    }
    return Math.max(0, Math.min(YETER, n));
  };
  const hepsi = yerler();
  const sv = seviyesi(h);
  const dolu = [...kareler(dunya).values()];
  let iyi: [number, number] | null = null;
  let enCok = -1;
  for (let i = 0; i < (iyi ? ADAY : EN_COK_ADAY) && enCok < YETER; i++) {
    let [x, y] = hepsi[Math.floor(Math.random() * hepsi.length)]!;
    if (i % 2 && dolu.length) {
      const [o] = dolu[Math.floor(Math.random() * dolu.length)]!;
      const [aci, km] = [2 * Math.PI * Math.random(), KOMSU_KM[0] + 60 * Math.random()];
      [x, y] = [Math.round((o!.x ?? x) + km * Math.cos(aci)), Math.round((o!.y ?? y) + km * Math.sin(aci))];
    }
    const p = puan(x, y);
    if (p > enCok && !ortulu(dunya, x, y)) [iyi, enCok] = [[x, y], p];
  }
  return iyi;
}
