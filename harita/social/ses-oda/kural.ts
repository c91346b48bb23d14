// The voice room's rules: where its seats stand, who may sit, and what its hosts may do to whom.
import { BV } from "../../core/bv";
import { SANDIKLAR } from "../../core/kural/sinirlar";
import type { Istek, SesKisisi, SesKoltugu, SesOdaDurumu } from "../../core/sozlesme";
import { sureSoyle } from "../../core/yardimci";

export type OdaTuru = "ittifak" | "genel";
/** Somebody in the room, as seats, lists and chat know him. A seat does not say that he sits. */
export type Kisi = Pick<SesKisisi, "id" | "ad" | "resim" | "sv"> &
  Partial<Pick<SesKoltugu, "rol" | "sustu">> & { koltuk?: number };

export type Elmas = Istek<"POST /hediye/gonder">["elmas"];
export const sandikNo = (elmas: number): number => Math.max(0, SANDIKLAR.indexOf(elmas as Elmas));

export const KOLTUK = 10;
const BOT = 999_999_999_000;
/** A listener of the general room without a player behind him. */
export const botMu = (id: number): boolean => id >= BOT;
const YETKILI = "Oda Yetkilisi";
export const yetkiliMi = ({ yetkililer = [] }: SesOdaDurumu, { id, rol }: Pick<Kisi, "id" | "rol">): boolean =>
  rol === YETKILI || yetkililer.some((y) => y.id === id);

/** Rows of seats on the stage: where the first one stands and how far the next one is, in per cent of its height. */
export function sahneDuzeni(n: number, yatay: boolean): { sutun: number; ilk: number; adim: number; boy: number } {
  const sutun = yatay ? Math.ceil(n / 3) : 5;
  const sira = Math.ceil(n / sutun);
  return yatay
    ? { sutun, ilk: 22, adim: Math.min(30, 76 / sira), boy: 19 }
    : { sutun, ilk: 28, adim: Math.min(27, 72 / sira), boy: sira > 2 ? 20 : 24 };
}
/** The middle of a seat, in per cent of the stage. The alliance's leader sits in the middle of the first row. */
export function koltukYeri(no: number, n: number, tur: OdaTuru, yatay: boolean): { x: number; y: number } {
  const { sutun, ilk, adim } = sahneDuzeni(n, yatay);
  const yer = tur === "ittifak" && no < 3 ? [2, 0, 1][no]! : no;
  return { x: (100 / sutun) * ((yer % sutun) + 0.5), y: ilk + adim * Math.floor(yer / sutun) };
}

export const susturuldu = ({ susturmaMs }: SesOdaDurumu["ben"]): string =>
  susturmaMs ? `Bu odada susturuldun: ${sureSoyle(susturmaMs)} konuşamazsın` : "Bu odada susturuldun";
/** Why the player can't take this seat. */
export function oturmaEngeli({ ben, herkes }: SesOdaDurumu, no: number, tur: OdaTuru): string | undefined {
  if (tur === "genel" && !herkes && !ben.sahip && !ben.vip) return "Koltuklara yalnız VIP oyuncular oturabilir";
  if (tur === "ittifak" && no === 0 && BV.ikRutbe(ben.rol) < 5) return "Bu koltuk ittifak liderinin";
  return ben.susturma ? susturuldu(ben) : undefined;
}

/** The room as somebody sees it who comes back as a listener. */
export const dinleyici = (d: SesOdaDurumu): SesOdaDurumu => ({
  ...d,
  ben: { ...d.ben, koltuk: -1 },
  koltuklar: d.koltuklar.map((k) =>
    k.id === d.ben.id ? { no: k.no, id: 0, ad: "", resim: "", sv: 0, rol: "", mik: 0, sustu: 0 } : k,
  ),
});

export type Yonetim = "sustur" | "ac" | "indir" | "at" | "yetkiVer" | "yetkiAl";
/** What the player may do to somebody. Admins of the general room calm it down, but can't lift a silence or send anybody out. */
export function yonetimler(d: SesOdaDurumu, kisi: Kisi, tur: OdaTuru): Yonetim[] {
  const { sahip, yonetir, rol } = d.ben;
  const genel = tur === "genel";
  const ustu = genel ? sahip || !yetkiliMi(d, kisi) : BV.ikRutbe(rol) > BV.ikRutbe(kisi.rol ?? "");
  const yapar = yonetir && ustu;
  const tam = yapar && (!genel || sahip);
  const isler: (Yonetim | false | undefined)[] = [
    kisi.sustu ? tam && "ac" : yapar && "sustur",
    yapar && kisi.koltuk !== -1 && "indir",
    tam && "at",
    genel && sahip && (yetkiliMi(d, kisi) ? "yetkiAl" : "yetkiVer"),
  ];
  return isler.filter((is) => !!is);
}
