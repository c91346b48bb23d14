// From one window to another, by the name under which it is published.
import { bilgi } from "./bilgi";

type Islem = (...a: never[]) => unknown;
/** The published openers and operations. */
export type Acici = {
  [K in keyof Window]-?: K extends `bv${string}` ? (NonNullable<Window[K]> extends Islem ? K : never) : never;
}[keyof Window];

/** The answer of a button that leads to what is still to come. */
export const yakinda = (): void => bilgi("Yakında");

/** Opens it, or says that it is still to come. */
export function ac<K extends Acici>(ad: K, ...a: Parameters<Extract<Window[K], Islem>>): void {
  const islem = window[ad] as ((...a: unknown[]) => unknown) | undefined;
  if (islem) islem(...a);
  else yakinda();
}
