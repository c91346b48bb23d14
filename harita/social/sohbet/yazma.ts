// The field under a conversation, as the chat and the voice room have it.
import type { Pencere } from "../../shell/pencere";
import { GIDEN_HARF, type Kanal, sohbeteYaz } from "./depo";

export const giris = (p: Pencere): HTMLInputElement => p.kap.querySelector<HTMLInputElement>(".gir")!;

/** Puts a sign behind what is written, when it still fits. */
export function emojiEkle(p: Pencere, emoji: string): void {
  const alani = giris(p);
  const metin = alani.value + emoji;
  if (metin.length <= GIDEN_HARF) alani.value = metin;
  alani.focus();
}

/** Sends what is written and leaves the field ready for more; false when nothing stands there. */
export function yazilaniGonder(p: Pencere, kanal: Kanal): boolean {
  const alani = giris(p);
  const m = alani.value.trim();
  if (!m) return false;
  sohbeteYaz(kanal, m);
  alani.value = "";
  alani.focus({ preventScroll: true });
  return true;
}
