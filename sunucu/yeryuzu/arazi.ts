// The ground of the world: the same files that the map draws. Points count from the corner of the home box, as in requests.
import { existsSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { HS, koor, type Nokta } from "../../harita/map/dunya/koordinat";
import { DENIZ, dagVar, sinifBul } from "../../harita/map/dunya/sinif";
import { KOK } from "../kok";

/** Beside the built server lies the built game, beside the sources the game's own folder. */
const KLASORLER = ["dist", "harita/public"].map((k) => join(KOK, k));
const oku = (yol: string): Buffer =>
  readFileSync(KLASORLER.map((k) => join(k, yol)).find(existsSync) ?? join(KLASORLER[0]!, yol));

let sinif: Uint8Array | undefined;
let hucreler: Nokta[] | undefined;
const izgara = () => {
  sinif ??= oku("gorsel/zemin/k-sinif.bin");
  return sinif;
};

/** The places of the home country on which castles stand. */
export function yerler(): Nokta[] {
  hucreler ??= (JSON.parse(oku("veri/harita.json").toString()) as { hucre: number[][] }).hucre.map(([, , x, y]) =>
    koor([x!, y!]),
  );
  return hucreler;
}
export const denizMi = (x: number, y: number): boolean => sinifBul(izgara(), x + HS.x0, y + HS.y0) === DENIZ;
export const dagMi = (x: number, y: number): boolean => dagVar(izgara(), x + HS.x0, y + HS.y0);
