// The same for thousands of players. Given all at once it would hold up the whole game for seconds: in each turn some get theirs.
import type { YeniOlay } from "../../harita/core/sozlesme";
import type { Dunya } from "../dunya";
import type { Oyuncu } from "../tipler";

const TURDA = 200;

/** Who has a castle on the map. */
export const oyunAlicilari = (dunya: Dunya): Oyuncu[] => [...dunya.oyuncular.values()].filter((h) => h.x !== null);

/** One turn, as a part of a step. */
export function dagit(dunya: Dunya): void {
  let yer = TURDA;
  for (const d of dunya.dagitimlar.values()) {
    const siradakiler = d.kalan.splice(0, yer);
    if (d.kalan.length) dunya.dagitimlar.set(d.id, d);
    else dunya.dagitimlar.delete(d.id);
    for (const id of siradakiler) {
      const h = dunya.oyuncular.get(id);
      if (h) dunya.olayEkle(h, d.olay);
    }
    yer -= siradakiler.length;
    if (!yer) return;
  }
}
export function herkese(dunya: Dunya, kisiler: Iterable<Oyuncu>, olayi: (h: Oyuncu) => YeniOlay): void {
  const kimler = new Map<string, number[]>();
  for (const h of kisiler) {
    const olay = JSON.stringify(olayi(h));
    const ayni = kimler.get(olay);
    if (ayni) ayni.push(h.id);
    else kimler.set(olay, [h.id]);
  }
  for (const [olay, kalan] of kimler) {
    const id = dunya.no("dagitim");
    dunya.dagitimlar.set(id, { id, olay: JSON.parse(olay), kalan });
  }
  dagit(dunya);
}
