// The spots inside the home country's places, on which mines and creatures may stand.
import type { Yer } from "./kayitlar";
import { karisik } from "./tohum";

const [SAYI, DENEME, ARA] = [11, 24, 6];
const yakin = (dx: number, dy: number) => dx * dx + dy * dy < ARA * ARA;
function uret(yer: Yer, sira: number): number[] {
  const cek = karisik(sira + 7919);
  const xy: number[] = [];
  deneme: for (let k = 0; k < DENEME && xy.length < 2 * SAYI; k++) {
    const x = Math.round(yer.x0 + cek() * (yer.x1 - yer.x0));
    const y = Math.round(yer.y0 + cek() * (yer.y1 - yer.y0));
    if (x >= yer.x1 || y >= yer.y1 || yakin(x - yer.o[0], y - yer.o[1])) continue; // a cell's outline is its box
    for (let i = 0; i < xy.length; i += 2) if (yakin(x - xy[i]!, y - xy[i + 1]!)) continue deneme;
    xy.push(x, y);
  }
  return xy;
}
const noktalar = new WeakMap<Yer, readonly number[]>();
/** Their coordinates, x and y in turn. `sira`: the place's number in the data file. */
export function altNoktalar(yer: Yer, sira: number): readonly number[] {
  let xy = noktalar.get(yer);
  if (!xy) {
    xy = uret(yer, sira);
    noktalar.set(yer, xy);
  }
  return xy;
}
