// The rest of the world: laid out by a worker while the player already looks at his castle, then filled with mines.
import type { DunyaVerisi } from "../dunya/dunya-uret";
import type { Adimlar, Yer } from "../dunya/kayitlar";
import { HS, type Kutu, kutudaMi, type Nokta } from "../dunya/koordinat";
import { DolguNoktalar, uzakNoktalar } from "../dunya/noktalar";
import { uzakYerler } from "../dunya/uzak-yer";
import { ciz } from "../engine/kare";
import { M } from "../engine/ortak";
import { parcala } from "../engine/parca";
import type { Ressam } from "../engine/ressam";
import { zeminOnce } from "../zemin/karo";
import { YZ } from "../zemin/zemin-veri";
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
  const { dunyaUret, sinifAl } = await import("../iscisiz");
  const sinif = await sinifAl();
  return sinif ? { sinif, veri: await parcala(dunyaUret({ sinif, yerler })) } : null;
}
async function uzakKur(): Promise<void> {
  await zeminOnce();
  const yerler = evNoktalari(M.ILCE);
  const dunya = await iscide(yerler).catch(() => sayfada(yerler));
  if (!dunya) return madenKurParca(); // without land classes the world ends at the border
  YZ.sinif = dunya.sinif;
  const veri = await parcala(dunyaAc(dunya.veri, M.ILCE));
  Object.assign(UZAK, veri, { kutu: uzaktaMi() ? undefined : YAKIN });
  await madenKurParca();
}

let uzak: Promise<void> | undefined;
/** Resolves when the whole world stands with its mines; far creatures follow then. */
export const dunyaHazir = (): Promise<void> => uzak ?? Promise.reject(new Error("no places yet"));

// The far world

/** Around the home country, as far as anybody looks from there. */
const PAY_KM = 500;
export const YAKIN: Readonly<Kutu> = {
  x0: HS.x0 - PAY_KM,
  y0: HS.y0 - PAY_KM,
  x1: HS.x1 + PAY_KM,
  y1: HS.y1 + PAY_KM,
};
const uzaktaMi = () => !kutudaMi(YAKIN, M.gorus.kam.x, M.gorus.kam.y);
const bakilinca: (() => void)[] = [];
/** Called once, when somebody first looks beyond `YAKIN`; not where that is so from the beginning. */
export function uzagaBakilinca(is: () => void): void {
  bakilinca.push(is);
}
export const uzakRessami: Ressam = {
  ad: "uzak",
  katman: "sayfa",
  dunya: "da",
  hazirla() {
    if (!UZAK.kutu || !uzaktaMi()) return;
    UZAK.kutu = undefined;
    void madenKurParca();
    for (const is of bakilinca) is();
  },
};

/** Runs once, as soon as the home places are there and before the own castle's place is known. */
export function dunyaKur(): void {
  madenKur();
  uzak = uzakKur().finally(ciz);
  setInterval(madenPencereBak, 60_000);
}
