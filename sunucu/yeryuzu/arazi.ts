// The ground of the world: the same files that the map draws. Points count from the corner of the home box, as in requests.
import { existsSync, readFileSync } from "node:fs";
import { join } from "node:path";
import type { Maden, Yer } from "../../harita/map/dunya/kayitlar";
import { HS, koor, type Nokta } from "../../harita/map/dunya/koordinat";
import { evMadenleri } from "../../harita/map/dunya/maden-uret";
import { DENIZ, dagVar, sinifBul } from "../../harita/map/dunya/sinif";
import { pencereNo } from "../../harita/map/dunya/tohum";
import { yerler as yerleriKur } from "../../harita/map/dunya/yerler";
import { KOK } from "../kok";

/** Beside the built server lies the built game, beside the sources the game's own folder. */
const KLASORLER = ["dist", "harita/public"].map((k) => join(KOK, k));
const oku = (yol: string): Buffer =>
  readFileSync(KLASORLER.map((k) => join(k, yol)).find(existsSync) ?? join(KLASORLER[0]!, yol));

let sinif: Uint8Array | undefined;
let hucreler: Yer[] | undefined;
let ev = { pencere: -1, liste: [] as readonly Maden[] };
const izgara = () => {
  sinif ??= oku("gorsel/zemin/k-sinif.bin");
  return sinif;
};

const evYerleri = (): readonly Yer[] => {
  hucreler ??= yerleriKur(JSON.parse(oku("veri/harita.json").toString()));
  return hucreler;
};
/** The places of the home country on which castles stand. */
export const yerler = (): Nokta[] => evYerleri().map(({ o }) => koor(o));
/** The mines of the home country in this window, as every phone lays them out. */
export function madenler(): readonly Maden[] {
  const pencere = pencereNo();
  if (ev.pencere !== pencere) ev = { pencere, liste: evMadenleri(evYerleri(), pencere) };
  return ev.liste;
}
export const denizMi = (x: number, y: number): boolean => sinifBul(izgara(), x + HS.x0, y + HS.y0) === DENIZ;
export const dagMi = (x: number, y: number): boolean => dagVar(izgara(), x + HS.x0, y + HS.y0);
