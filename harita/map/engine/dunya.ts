// The rest of the world, laid out between the frames: far places, the spots inside all places, the open land, its mines.
import { ciz } from "./kare";
import type { Kutu } from "./koordinat";
import { madenKur, madenKurParca, madenPencereBak, UZAK } from "./maden";
import { altIsit, dolguUret } from "./noktalar";
import { type Adimlar, M, type Yer } from "./ortak";
import { parcala } from "./parca";
import type { SinifIzgara } from "./sinif";
import { type UzakDunya, uzakDunyaUret } from "./uzak-yer";
import { sinifYukle, YZ } from "./zemin-veri";

const ara = () => new Promise((tamam) => setTimeout(tamam, 30));

/** The home country with a margin; no far place stands in it. */
function evKutusu(ilce: readonly Yer[]): Kutu {
  const k: Kutu = { x0: Infinity, y0: Infinity, x1: -Infinity, y1: -Infinity };
  for (const { o, uzak, kopya } of ilce) {
    if (uzak || kopya) continue;
    k.x0 = Math.min(k.x0, o[0] - 40);
    k.y0 = Math.min(k.y0, o[1] - 40);
    k.x1 = Math.max(k.x1, o[0] + 40);
    k.y1 = Math.max(k.y1, o[1] + 40);
  }
  return k;
}

/** Puts the far places behind those of the home country; the points at sea come back. */
export function* uzakEkle(ilce: Yer[], sinif: SinifIzgara): Adimlar<Pick<UzakDunya, "denizNokta" | "denizEk">> {
  const { yerler, ...deniz } = yield* uzakDunyaUret(sinif, evKutusu(ilce));
  for (const yer of yerler) ilce.push(yer);
  return deniz;
}

async function uzakKur(): Promise<void> {
  if (!(await sinifYukle())) return; // without land classes the world ends at the border
  Object.assign(UZAK, await parcala(uzakEkle(M.ILCE, YZ.sinif!)));
  await ara();
  await parcala(altIsit(M.ILCE, M.benim, YZ.sinif));
  UZAK.dolgu = await parcala(dolguUret(M.ILCE, YZ.sinif!));
  await madenKurParca();
  await ara();
}

let uzak: Promise<void> | undefined;
/** Resolves when the whole world stands with its mines; far creatures follow then. */
export const dunyaHazir = (): Promise<void> => uzak ?? Promise.reject(new Error("no places yet"));

/** Runs once, as soon as the home places are there and before the own castle's place is known. */
export function dunyaKur(): void {
  madenKur();
  uzak = uzakKur().finally(ciz);
  setInterval(madenPencereBak, 60_000);
}
