import { hesapAc, hesapOku, sunucuIstek } from "./baglanti";
import { BV } from "./bv";
import { API as ADRES } from "./kurulum";
import { ayrildiMi } from "./nesil";
import type { Hesap } from "./sozlesme";
import { adet, depo, sayi } from "./yardimci";

export const API: string = ADRES;
/** What is added to a map point's x and y to get the numbers that players see. */
export const KOOR_OFS: [number, number] = [7000, 4000];

let acilan: Promise<Hesap> | undefined;
/** The stored account; a device without one gets a nameless account, once for all who ask. */
export async function hesap(): Promise<Hesap> {
  const var_ = hesapOku();
  if (var_) return var_;
  if (ayrildiMi() || BV.oturumEski()) throw new Error("oturum değişti");
  acilan ??= hesapAc().finally(() => {
    acilan = undefined;
  });
  return acilan;
}
export function hesapVar(): boolean {
  return hesapOku() !== null;
}

/** POST to a path that has no operation of its own. */
// biome-ignore lint/suspicious/noExplicitAny: each caller knows the reply of its path
export async function api<Yanit = any>(yol: string, govde: object = {}): Promise<Yanit> {
  await BV.hesap();
  return sunucuIstek<Yanit>(yol, { method: "POST", govde });
}

/** The number that players see in place of an account's id. */
export function oyuncuNo(id: unknown): number {
  const n = adet(id);
  return n && 10_000 + n;
}
export function benimId(): number {
  return adet(hesapOku()?.id);
}
export function benimNo(): number {
  return BV.oyuncuNo(BV.benimId());
}

const tam = (x: unknown) => Math.round(sayi(Number(x)));
/** A map point as players read it: 7120-3964. */
export function koorGos(x: unknown, y: unknown): string {
  return `${tam(x) + BV.KOOR_OFS[0]}-${tam(y) + BV.KOOR_OFS[1]}`;
}
export function koorIc(a: unknown, b: unknown): [number, number] {
  return [tam(a) - BV.KOOR_OFS[0], tam(b) - BV.KOOR_OFS[1]];
}

export function yoneticiMi(): boolean {
  return depo.oku("brenvald_yonetici") === "1";
}
/** The rights of a moderator, null when the player is none. */
export function modYetki(): string[] | null {
  const yetki = depo.json<string[]>("brenvald_mod");
  return Array.isArray(yetki) && yetki.length ? yetki : null;
}
