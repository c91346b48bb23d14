// The rest of the world: laid out by a worker while the player already looks at his castle.
import type { EvVerisi } from "../dunya/dunya-uret";
import type { Yer } from "../dunya/kayitlar";
import { GORUNME } from "../dunya/koordinat";
import { altNoktalar } from "../dunya/noktalar";
import type { PencereIstegi } from "../dunya/pencere-uret";
import { pencereNo } from "../dunya/tohum";
import { iscisiz } from "../engine/isci";
import { M } from "../engine/ortak";
import { parcala } from "../engine/parca";
import type { Ressam } from "../engine/ressam";
import { UST } from "../engine/ust";
import { zeminKosulu, zeminOnce } from "../zemin/karo";
import { YZ } from "../zemin/zemin-veri";
import { bak, bakilinca, dunyaVerisi, dunyaYaz } from "./bakilan";
import type { DunyaYaniti } from "./dunya-isci";
import { madenAc, madenKur, madenPenceresi } from "./maden";

/** The home country's places and their spots, as the worker takes them. */
export function evVerisi(ilce: readonly Yer[]): EvVerisi {
  const yerler = ilce.filter((y) => !y.kopya);
  const alt = yerler.map(altNoktalar);
  const altBas = new Uint32Array(alt.length + 1);
  for (const [k, xy] of alt.entries()) altBas[k + 1] = altBas[k]! + xy.length / 2;
  return { yerler: Int16Array.from(yerler.flatMap((y) => y.o)), altXY: Int16Array.from(alt.flat()), altBas };
}

function iscide(istek: PencereIstegi): Promise<DunyaYaniti> {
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
    isci.postMessage(istek);
  });
}
async function sayfada(istek: PencereIstegi): Promise<DunyaYaniti> {
  const { pencereUret, sinifAl } = await iscisiz();
  const sinif = await sinifAl();
  return sinif ? { sinif, veri: await parcala(pencereUret(sinif, istek)) } : null;
}

let suruyor = false;
async function pencereKur(): Promise<void> {
  suruyor = true;
  const istek = { ev: evVerisi(M.ILCE), kara: M.IL, pencere: pencereNo() };
  const yanit = await iscide(istek)
    .catch(() => sayfada(istek))
    .catch(() => null); // the world ends at the border
  suruyor = false;
  const eski = dunyaVerisi();
  if (yanit && !eski) {
    YZ.sinif = yanit.sinif;
    dunyaYaz(yanit.veri);
    return madenKur(); // with the home seas' mines, and those where the own castle stood before its place was known
  }
  if (yanit) dunyaYaz({ ...yanit.veri, yaratik: eski!.yaratik }); // creatures don't change under the player's eyes
  if (madenPenceresi() !== istek.pencere) madenKur();
}
function pencereBak(): void {
  if (madenPenceresi() !== pencereNo() && !suruyor) void pencereKur();
}

/** So far around the view things stand: trees make room for them there. */
const PAY_KM = 150;
export const bakisRessami: Ressam = {
  ad: "bakis",
  katman: "sayfa",
  hazirla({ gorus }) {
    if (gorus.zd >= GORUNME) bak(gorus.kutu(), PAY_KM);
  },
};

let ilk: Promise<void> | undefined;
/** Resolves when the whole world has been laid out, or can't be. */
export const dunyaHazir = async (): Promise<void> => ilk;
/** Runs once, as soon as the home places are there and before the own castle's place is known. */
export function dunyaKur(): void {
  UST.dunyaHazir = dunyaHazir;
  madenKur();
  bakilinca(madenAc);
  let kuruldu = false;
  ilk = zeminOnce()
    .then(pencereKur)
    .finally(() => {
      kuruldu = true;
    });
  zeminKosulu(() => kuruldu);
  setInterval(pencereBak, 60_000);
}
