// First replies to wishes, kept for phones that ask again because the answer got lost.
import { kepGunu } from "../harita/core/yardimci";
import type { Dunya } from "./dunya";
import type { Oyuncu } from "./tipler";
import { GUN, SAAT, YANIT_MS } from "./yol";

/** What was paid is remembered longer than any phone stays away. */
const ODENEN_MS = 60 * GUN;
/** Nobody wishes that much in a day. Of more, each reply stays for an hour: no phone repeats a tap that is older. */
const GUNLUK = 1000;
const bugun = { gun: "", n: new Map<number, number>() };

/** What `simdi` tells of the present is made anew for each repeat, and not kept. */
export function yanitSakla(dunya: Dunya, h: Oyuncu, ad: string, yanit: object, simdi: object, odendi: boolean): void {
  const gun = kepGunu();
  if (gun !== bugun.gun) Object.assign(bugun, { gun, n: new Map() });
  const n = (bugun.n.get(h.id) ?? 0) + 1;
  bugun.n.set(h.id, n);
  const omur = n > GUNLUK ? SAAT : odendi ? ODENEN_MS : YANIT_MS;
  const kalan = Object.fromEntries(Object.entries(yanit).filter(([k]) => !Object.hasOwn(simdi, k)));
  dunya.yanitlar.yaz(ad, kalan, Date.now() + omur);
}
