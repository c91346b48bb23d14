// The rest of the world: laid out by a worker while the player already looks at his castle, then filled with mines.
import { type DunyaVerisi, dunyaUret } from "../dunya/dunya-uret";
import type { Adimlar, Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { DolguNoktalar, uzakNoktalar } from "../dunya/noktalar";
import { uzakYerler } from "../dunya/uzak-yer";
import { ciz } from "../engine/kare";
import { M } from "../engine/ortak";
import { parcala } from "../engine/parca";
import { YZ } from "../zemin/zemin-veri";
import { sinifAl } from "../zemin/zemin-yukle";
import type { DunyaYaniti } from "./dunya-isci";
import { madenKur, madenKurParca, madenPencereBak, UZAK } from "./maden";

/** Points of the home country's own places. */
export const evNoktalari = (ilce: readonly Yer[]): Int16Array<ArrayBuffer> =>
  Int16Array.from(ilce.filter((y) => !y.uzak && !y.kopya).flatMap((y) => y.o));
const noktalar = (xy: Int16Array): Nokta[] =>
  Array.from({ length: xy.length / 2 }, (_, i): Nokta => [xy[2 * i]!, xy[2 * i + 1]!]);

function iscide(yerler: Int16Array<ArrayBuffer>): Promise<DunyaYaniti> {
  return new Promise((tamam, hata) => {
    const isci = new Worker(new URL("./dunya-isci.ts", import.meta.url), { type: "module", name: document.baseURI });
    isci.onmessage = ({ data }: MessageEvent<DunyaYaniti>) => {
      isci.terminate();
      tamam(data);
    };
    isci.onerror = (o) => {
      isci.terminate();
      hata(new Error(o.message));
    };
    isci.postMessage({ yerler });
  });
}

/** Puts the laid out world behind the home country's places. */
export function* dunyaAc(veri: DunyaVerisi, ilce: Yer[]): Adimlar<typeof UZAK> {
  const uzak = yield* uzakYerler(veri);
  yield* uzakNoktalar(uzak, veri);
  yield;
  for (const yer of uzak) ilce.push(yer);
  return {
    denizNokta: noktalar(veri.denizNokta),
    denizEk: noktalar(veri.denizEk),
    dolgu: { maden: new DolguNoktalar(veri.maden), yaratik: new DolguNoktalar(veri.yaratik) },
  };
}

async function sayfada(yerler: Int16Array<ArrayBuffer>): Promise<DunyaYaniti> {
  const sinif = await sinifAl();
  return sinif ? { sinif, veri: await parcala(dunyaUret({ sinif, yerler })) } : null;
}
async function uzakKur(): Promise<void> {
  const yerler = evNoktalari(M.ILCE);
  const dunya = await iscide(yerler).catch(() => sayfada(yerler));
  if (!dunya) return; // without land classes the world ends at the border
  YZ.sinif = dunya.sinif;
  Object.assign(UZAK, await parcala(dunyaAc(dunya.veri, M.ILCE)));
  await madenKurParca();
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
