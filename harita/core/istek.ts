// Requests by the rows of the contract: "POST /takip" knows what goes there and what comes back. The factories below make
// an operation of a row; which one says what it needs of the account.
import { hesapOku, sunucuIstek } from "./baglanti";
import { BV } from "./bv";
import { paketliGonder } from "./durum-paketi";
import type { Istek, PaketliYol, SadeYol, Yanit } from "./sozlesme";

export function istek<Y extends SadeYol>(yol: Y, govde?: Istek<Y>, ek?: { keepalive: true }): Promise<Yanit<Y>> {
  return sunucuIstek(yol, { govde, ...ek });
}

/** Sent as it is. */
export const sade =
  <Y extends SadeYol, A extends unknown[] = []>(yol: Y, govde?: (...a: A) => Istek<Y>) =>
  (...a: A): Promise<Yanit<Y>> =>
    istek(yol, govde?.(...a));

/** A device without an account gets one first. */
export const hesapli =
  <Y extends SadeYol, A extends unknown[] = []>(yol: Y, govde?: (...a: A) => Istek<Y>) =>
  async (...a: A): Promise<Yanit<Y>> => {
    await BV.hesap();
    return istek(yol, govde?.(...a));
  };

/** The player's state goes along. */
export const paketli =
  <Y extends PaketliYol, A extends unknown[] = []>(yol: Y, alanlar?: (...a: A) => Istek<Y>) =>
  (...a: A): Promise<Yanit<Y>> =>
    paketliGonder(yol, alanlar?.(...a));

/** Without an account nothing is sent, and the result is `yoksa`. */
export const gerekli =
  <Y extends SadeYol, B, A extends unknown[] = []>(yol: Y, yoksa: () => B, govde?: (...a: A) => Istek<Y>) =>
  async (...a: A): Promise<Yanit<Y> | B> =>
    hesapOku() ? istek(yol, govde?.(...a)) : yoksa();

/** The part of a reply that its callers want. */
export const alarak =
  <A extends unknown[], Y, S>(islem: (...a: A) => Promise<Y>, al: (yanit: Y) => S) =>
  async (...a: A): Promise<S> =>
    al(await islem(...a));

/** A failure is no news for anybody: the result is `yoksa`. */
export const sessiz =
  <A extends unknown[], Y, B>(islem: (...a: A) => Promise<Y>, yoksa: B) =>
  async (...a: A): Promise<Y | B> => {
    try {
      return await islem(...a);
    } catch {
      return yoksa;
    }
  };
