// Which soldiers stand in the castle, and which of them can be sent somewhere.
import { BIRIMLER, orduTopla } from "../../harita/core/kural/birlikler";
import type { Olay } from "../../harita/core/sozlesme";
import type { Durum, Ordu } from "../../harita/core/tipler";
import { adet } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import type { Oyuncu, YerelK } from "../tipler";
import { bosMu } from "./savas";

/** His armies that the server runs, wherever they are. */
function sunucudaki(dunya: Dunya, h: Oyuncu): Ordu[] {
  const ordular: Ordu[] = [];
  for (const tablo of [dunya.seferler, dunya.duranlar, dunya.toplamalar])
    for (const k of tablo.values()) if (k.hesap === h.id) ordular.push(k.ordu);
  for (const t of dunya.toplular.values())
    for (const u of t.uyeler) if (u.hesap === h.id && t.hesap !== h.id) ordular.push(u.ordu);
  return ordular;
}
/** What he has promised to his own rally. It stands in the castle until the rally leaves. */
const bekleyenler = (dunya: Dunya, h: Oyuncu): Ordu[] =>
  [...dunya.toplular.values()].filter((t) => t.hesap === h.id && t.sefer === undefined).map((t) => t.uyeler[0]!.ordu);
/** How many of his armies are in use. */
export const disaridaSay = (dunya: Dunya, h: Oyuncu): number =>
  sunucudaki(dunya, h).length + bekleyenler(dunya, h).length;

const eksi = (ordu: Ordu, giden: Ordu): Ordu =>
  Object.fromEntries(BIRIMLER.map((k) => [k, Math.max(0, adet(ordu[k]) - adet(giden[k]))]));

const suren = ({ yerel = [] }: Oyuncu): YerelK[] => yerel.filter(({ t = Infinity }) => t > Date.now());

/** Who defends the castle. */
export function evdekiler(dunya: Dunya, h: Oyuncu, d: Durum = dunya.guncel(h)): Ordu {
  return eksi(d.suru, orduTopla([...sunucudaki(dunya, h), ...suren(h).map(({ ordu }) => ordu)]));
}
/**
 * Who can be sent somewhere. The phone counts all armies that it sees, the server those that it runs: whichever is more
 * holds, or the same soldiers could march twice. Of an army that may have left already the phone's count says nothing.
 */
export function gonderilebilir(dunya: Dunya, h: Oyuncu, d: Durum, cihaz: Ordu = h.disarda): Ordu {
  const bilinen = orduTopla([...sunucudaki(dunya, h), ...bekleyenler(dunya, h)]);
  return eksi(d.suru, Object.fromEntries(BIRIMLER.map((k) => [k, Math.max(adet(cihaz[k]), adet(bilinen[k]))])));
}
/** Is the companion out with an army that this server does not run? */
export const dostDisarida = (h: Oyuncu): boolean => suren(h).some(({ dostlu }) => dostlu);

/** An army has done its work and walks home, which only its phone sees, once that knows of `olay`. */
export function eveDonuyor(dunya: Dunya, h: Oyuncu, ordu: Ordu, sn: number, olay?: Olay, dostlu?: boolean): void {
  const dusen = Object.fromEntries(Object.entries(olay?.delta?.suru ?? {}).map(([k, n]) => [k, -n]));
  const donen = { ordu: eksi(ordu, dusen), t: Date.now() + 1000 * sn, olay: olay?.id, ...(dostlu && { dostlu }) };
  if (olay && !bosMu(donen.ordu)) dunya.oyuncular.set(h.id, Object.assign(h, { yerel: [...suren(h), donen] }));
}
