// What an army does where it arrives, the one in front as well as those behind it.
import { BV } from "../../core/bv";
import { type GidisTuru, isi, type SEFER_TURLERI, type VarisTuru } from "../../core/kural/sefer-turleri";
import { M } from "../engine/ortak";
import { seferKartiKapat } from "../panel";
import { beklet, seferDegisti, yerindenAl } from "./kayit";
import type { Rota, RotaTur } from "./kayitlar";

export interface Varis<R extends Rota = Rota> {
  r: R;
  /** When it arrived (epoch ms). What has passed since then is taken off the way home. */
  t: number;
  /** The player watches this army: windows and banners may open. For others a short message is enough. */
  onde: boolean;
  /** Nobody looked when it arrived: the map was closed, or the phone slept. Such an army is never `onde`. */
  gec: boolean;
}

/**
 * Ends with the army on its way home (`eveDon`), standing somewhere (`duranEkle`), or home. Until then it counts as being
 * outside, also while the server is asked.
 */
export type VarisIsi<T extends VarisTuru> = (v: Varis<RotaTur<Varan<T>>>) => unknown;
/** The kinds whose arrival this is. */
type Varan<T> = { [K in GidisTuru]: (typeof SEFER_TURLERI)[K]["varis"] extends T ? K : never }[GidisTuru];
/** A row for each kind of arrival. */
export type Varislar = { [T in VarisTuru]: VarisIsi<T> };
let varislar: Varislar;
/** The map gives the table at its start: what things on the map do stands with them, above the marches. */
export function varisKur(tablo: Varislar): void {
  varislar = tablo;
}

/** Armies whose target was gone or shielded: nobody fights there. */
const bosuna = new WeakSet<Rota>();
/** Seconds that an army fights before its arrival is settled. */
export const savasSn = (r: Rota): number => (r.tur === "donus" || bosuna.has(r) ? 0 : (isi(r).savasSn ?? 0));
/** Asks the server as soon as an army has reached the walls whether there is a fight at all. */
export function savasVarMi(r: Rota): void {
  if (!r.seferId) return;
  BV.olayBekle(r.seferId).then(
    (olay) => olay.tip === "seferHata" && bosuna.add(r),
    () => {}, // the army asks again when its siege is over
  );
}

export async function varis(v: Varis): Promise<void> {
  v.r.bitT = performance.now();
  const b = beklet({ r: v.r, t: v.t });
  seferDegisti();
  try {
    await (varislar[isi(v.r).varis] as (v: Varis) => unknown)(v);
  } catch (e) {
    console.error(e);
  }
  if (yerindenAl(b)) seferDegisti();
}

/** A march home is over. */
export function eveVardi(): void {
  if (!M.konvoy) seferKartiKapat();
  seferDegisti();
  window.bvUstGuncelle?.();
}
