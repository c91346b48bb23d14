import { hesapAc, hesapOku, sunucuIstek } from "./baglanti";
import { BV } from "./bv";
import { API as ADRES } from "./kurulum";
import { ayrildiMi } from "./nesil";
import type { Devami, Govde, Hesap, SadeYol, Yanit } from "./sozlesme";
import { adet, depo } from "./yardimci";

export const API: string = ADRES;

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

/** POST to a path of the contract that has no operation of its own. */
export async function api<A extends Devami<"POST ", SadeYol>>(
  yol: A,
  ...[govde]: Govde<`POST ${A}`>
): Promise<Yanit<`POST ${A}`>> {
  await BV.hesap();
  return sunucuIstek(`POST ${yol}`, { govde });
}

export function benimId(): number {
  return adet(hesapOku()?.id);
}
export function benimNo(): number {
  return BV.oyuncuNo(BV.benimId());
}

export function yoneticiMi(): boolean {
  return depo.oku("brenvald_yonetici") === "1";
}
/** The rights of a moderator, null when the player is none. */
export function modYetki(): string[] | null {
  const yetki = depo.json<string[]>("brenvald_mod");
  return Array.isArray(yetki) && yetki.length ? yetki : null;
}
