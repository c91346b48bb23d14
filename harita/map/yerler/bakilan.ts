// Beyond the home country's places mines and creatures stay numbers until somebody looks there: only then do they get records.
import { type Duranlar, KARE, kareler } from "../dunya/duranlar";
import type { Konak } from "../dunya/kayitlar";
import type { Kutu, Nokta } from "../dunya/koordinat";
import type { PencereVerisi } from "../dunya/pencere-uret";
import { bolgeAdi } from "../dunya/uzak-yer";
import { M } from "../engine/ortak";

/** What the worker has laid out; nothing before that, nor without land classes. */
let dunya: PencereVerisi | undefined;
export const dunyaVerisi = (): PencereVerisi | undefined => dunya;
export function dunyaYaz(veri: PencereVerisi): void {
  dunya = veri;
}

export const cevresi = ([x, y]: Readonly<Nokta>, km: number): Kutu => ({
  ...{ x0: x - km, y0: y - km },
  ...{ x1: x + km, y1: y + km },
});
const genis = (k: Readonly<Kutu>, km: number): Kutu => ({
  ...{ x0: k.x0 - km, y0: k.y0 - km },
  ...{ x1: k.x1 + km, y1: k.y1 + km },
});

/** Gets squares at which nobody has looked before, and a box around them. */
type Acan = (yeni: ReadonlySet<number>, kutu: Readonly<Kutu>) => void;
const acanlar: Acan[] = [];
/** In the order of the map's start: mines before creatures, of which none stands on a mine. */
export function bakilinca(ac: Acan): void {
  acanlar.push(ac);
}
const bakilan = new Set<number>();
export const bakilanKareler = (): ReadonlySet<number> => bakilan;
/** Somebody looks at this part of the world, or asks what stands there; `pay` km more to each side. */
export function bak(kutu: Readonly<Kutu>, pay = 0): void {
  if (!dunya) return;
  const k = genis(kutu, pay);
  const yeni = new Set(kareler(k).filter((no) => !bakilan.has(no)));
  if (!yeni.size) return;
  for (const no of yeni) bakilan.add(no);
  for (const ac of acanlar) ac(yeni, genis(k, KARE));
}

/** `yer`: the number of the place, counted from 1; 0 on open land. */
function yerAdi(o: Nokta, yer: number): string {
  const { evSayi, uzakXY, uzakNo } = dunya!;
  if (!yer) return bolgeAdi(o);
  if (yer <= evSayi) return M.ILCE[yer - 1]!.ad;
  const n = yer - 1 - evSayi;
  return `${bolgeAdi([uzakXY[2 * n]!, uzakXY[2 * n + 1]!])} ${uzakNo[n]!}`;
}
/** The records of what stands in some squares. */
export function kayitlar<T>(
  { bas, xy, yer }: Duranlar,
  nolar: Iterable<number>,
  kaydi: (o: Nokta, ilce: Konak, i: number) => T,
): T[] {
  const sonuc: T[] = [];
  for (const no of nolar)
    for (let i = bas[no]!; i < bas[no + 1]!; i++) {
      const o: Nokta = [xy[2 * i]!, xy[2 * i + 1]!];
      sonuc.push(kaydi(o, { o, ad: yerAdi(o, yer[i]!) }, i));
    }
  return sonuc;
}
