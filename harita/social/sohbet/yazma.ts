// The field under a conversation, as the chat and the voice room have it.
import { SOHBET_HARF } from "../../core/kural/sinirlar";
import { bosYazi } from "../../core/yardimci";
import type { Pencere } from "../../shell/pencere";
import type { Giden } from "../giden";
import { alan, type Kanal, sohbeteYaz, sohbetteBirak } from "./depo";

export const giris = (p: Pick<Pencere, "kap">): HTMLInputElement => p.kap.querySelector<HTMLInputElement>(".gir")!;

/** What stands half-written in each channel: words for the alliance never wait in the field of the general chat. */
const taslaklar: Record<Kanal, string> = { genel: "", ittifak: "" };
interface Yazma {
  kanal: Kanal;
  /** The player has touched the field since he sent something. */
  yazdi: boolean;
  /** The text that came back unsent. */
  donen?: Giden | undefined;
}
const yazmalar = new WeakMap<HTMLInputElement, Yazma>();

function yazmaya(p: Pick<Pencere, "kap">, kanal: Kanal): Yazma {
  const alani = giris(p);
  const eski = yazmalar.get(alani);
  if (eski) return eski;
  const y: Yazma = { kanal, yazdi: false };
  yazmalar.set(alani, y);
  alani.value = taslaklar[kanal];
  alani.addEventListener("input", () => {
    y.yazdi = true;
    if (!alani.value) y.donen = undefined;
  });
  // A press on a button leaves the keyboard where it is.
  p.kap.querySelector(".palt")!.addEventListener("mousedown", (o) => {
    if ((o.target as Element).closest("button")) o.preventDefault();
  });
  alan.geriAl = (g) => {
    if (alani.value || y.yazdi || y.kanal !== g.kime) return false;
    alani.value = g.m;
    y.donen = g;
    return true;
  };
  alan.birak = () => birak(alani, y);
  return y;
}
/** What stands in the field waits where its channel finds it again, and the field shows what waits in `kanal`. */
function birak(alani: HTMLInputElement, y: Yazma, kanal = y.kanal): void {
  const { donen } = y;
  const kaldi = donen?.m === alani.value;
  if (kaldi) sohbetteBirak(donen);
  taslaklar[y.kanal] = kaldi ? "" : alani.value;
  alani.value = taslaklar[kanal];
  Object.assign(y, { kanal, yazdi: false, donen: undefined });
}
/** The field belongs to the channel that is on the screen: another one brings its own half-written line. */
export function yazmaCiz(p: Pick<Pencere, "kap">, kanal: Kanal): void {
  const y = yazmaya(p, kanal);
  if (y.kanal !== kanal) birak(giris(p), y, kanal);
}
export function yazmaBirak(p: Pencere): void {
  const alani = giris(p);
  birak(alani, yazmalar.get(alani)!);
  alan.geriAl = alan.birak = undefined;
}

/** Puts a sign behind what is written, when it still fits. */
export function emojiEkle(p: Pencere, emoji: string): void {
  const alani = giris(p);
  const metin = alani.value + emoji;
  if (metin.length <= SOHBET_HARF) alani.value = metin;
  alani.focus();
}

/** Sends what is written and leaves the field ready for more; false when nothing stands there. */
export function yazilaniGonder(p: Pencere): boolean {
  const alani = giris(p);
  const y = yazmalar.get(alani)!;
  const m = alani.value.trim();
  if (bosYazi(m)) return false;
  // Where he sees it go: another tab may have turned to the other channel since.
  sohbeteYaz(y.kanal, m, y.donen?.m === m ? y.donen.ik : undefined);
  Object.assign(y, { yazdi: false, donen: undefined });
  alani.value = "";
  alani.focus({ preventScroll: true });
  return true;
}
