// A small line with the day, where lines that show only their hour go on to another one.
import { cevir, tarihDili } from "../core/dil";
import { h, type Isaret } from "../shell/isaret";
import "./gun.css";

const GUN_MS = 86_400_000;

function gunAdi(z: number, simdi: number): string {
  const gun = new Date(z);
  if (gun.toDateString() === new Date(simdi).toDateString()) return cevir("Bugün");
  if (gun.toDateString() === new Date(simdi - GUN_MS).toDateString()) return cevir("Dün");
  const yil = gun.getFullYear() === new Date(simdi).getFullYear() ? undefined : "numeric";
  return gun.toLocaleDateString(tarihDili(), { day: "numeric", month: "long", year: yil });
}
/** Draws lines with the day between those of different days. Who begins with today's reads their hours rightly without it. */
export function gunlerle<S>(
  satirlar: readonly S[],
  zamani: (s: S) => number | string | null | undefined,
  ciz: (s: S) => Isaret,
  simdi = Date.now(),
): Isaret[] {
  let onceki = new Date(simdi).toDateString();
  return satirlar.flatMap((s) => {
    const z = zamani(s);
    const gun = z ? new Date(z).toDateString() : onceki;
    const yeni =
      gun !== onceki && h`<small class="gun-cizgisi" data-cevirme>${gunAdi(new Date(z!).getTime(), simdi)}</small>`;
    onceki = gun;
    return yeni ? [yeni, ciz(s)] : [ciz(s)];
  });
}
