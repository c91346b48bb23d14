// What the player has written and the server does not have yet: chat lines and private messages. They go out in their order,
// each under a key of its own, so that neither a lost answer nor a change of screen sends one twice or loses it.
import { gecici, type IstekHatasi } from "../core/baglanti";
import { BV } from "../core/bv";
import { yanitaDek } from "../core/israr";
import { istek } from "../core/istek";
import { retMi } from "../core/retler";
import { depo, jeton, nesneMi, uyu } from "../core/yardimci";

/** A channel of the chat, or a player's account. */
type Alici = "genel" | "ittifak" | number;
export interface Giden {
  ik: string;
  /** The account that wrote it. */
  hesap: number;
  kime: Alici;
  m: string;
  z: number;
  /** The last line of the chat that he had seen, by the server's clock. */
  son?: number;
  /** Why it was refused: it waits for the player's word. */
  hata?: string;
  /** There was no line: it goes by itself when there is one again. */
  bekler?: true;
  /** A text that the player did not type: when it fails it is forgotten. */
  kendi?: true;
}
interface Dinleyici {
  gidiyor?(g: Giden): void;
  gitti(g: Giden): void;
  /** Tells whether the text is kept to be sent again. */
  olmadi(g: Giden, neden: string): boolean;
}

const ANAHTAR = "brenvald_giden";
/** The server takes a line every two seconds, and five messages in ten. */
const SIK_MS = 2100;
const AG_MS = 700;
const DENEME = { ag: 2, sik: 6 };
/** So often what waits looks whether the line is back. */
const BEKLE_MS = 5000;

const hepsi = (): Giden[] => {
  const liste = depo.json<Giden[]>(ANAHTAR);
  return Array.isArray(liste) ? liste.filter(nesneMi) : [];
};
const benimMi = (g: Giden): boolean => g.hesap === BV.benimId();
const oku = (): Giden[] => hepsi().filter(benimMi);
/** What other accounts of this device have written waits for them. */
const yaz = (benim: Giden[]): void => {
  const liste = [...hepsi().filter((g) => !benimMi(g)), ...benim];
  if (liste.length) depo.yaz(ANAHTAR, JSON.stringify(liste));
  else depo.sil(ANAHTAR);
};
/** What has not arrived yet, in its order. */
export const gidenler = (kime: Alici): Giden[] => oku().filter((g) => g.kime === kime);

const dinleyiciler: { sohbet?: Dinleyici; mesaj?: Dinleyici } = {};
const dinleyen = ({ kime }: Giden) => dinleyiciler[typeof kime === "number" ? "mesaj" : "sohbet"];

/** Sends one line, again where that helps; gives the failure when it did not go. */
async function gonder({ kime, m, ik }: Giden): Promise<Partial<IstekHatasi> | null> {
  for (let [ag, sik] = [0, 0]; ; )
    try {
      await (typeof kime === "number" ? BV.mesajGonder(kime, m, ik) : BV.sohbetGonder(kime, m, ik));
      return null;
    } catch (e) {
      // After a lost answer the same key asks whether it arrived; too early is not refused for good.
      const yine = (e as IstekHatasi).ag ? ++ag < DENEME.ag : retMi("cokSik", e) && ++sik < DENEME.sik;
      if (!yine) return e as IstekHatasi;
      await uyu((e as IstekHatasi).ag ? AG_MS : SIK_MS);
      if (!gideni(ik)) return e as IstekHatasi; // taken back, or another account's by now
    }
}

/** One after the other. False when there is no line: then everything for him waits. */
async function birerBirer(kime: Alici): Promise<boolean> {
  for (let g = siradaki(kime); g; g = siradaki(kime)) {
    dinleyen(g)?.gidiyor?.(g);
    const hata = await gonder(g);
    const kopuk = !!hata && gecici(hata);
    if (kopuk && g.bekler) return false; // he knows already
    const neden = hata?.message || "bağlantı yok";
    const kalir = !!hata && !!dinleyen(g)?.olmadi(g, neden);
    const hal = kopuk ? { bekler: true as const } : { hata: neden };
    yaz(
      oku().flatMap((x) => {
        if (x.ik === g.ik) return kalir ? [{ ...x, ...hal }] : [];
        // An answer may not arrive before what it follows.
        if (!kalir || x.kime !== kime) return [x];
        return x.kendi ? [] : [{ ...x, ...hal }];
      }),
    );
    if (!hata) dinleyen(g)?.gitti(g);
    if (kopuk && kalir) return false;
  }
  return true;
}
const calisan = new Set<Alici>();
const sonraki = new Map<Alici, ReturnType<typeof setTimeout>>();
async function sirayla(kime: Alici): Promise<void> {
  if (calisan.has(kime)) return;
  calisan.add(kime);
  clearTimeout(sonraki.get(kime));
  const hatVar = await birerBirer(kime);
  calisan.delete(kime);
  if (!hatVar) sonraki.set(kime, setTimeout(sirayla, BEKLE_MS, kime));
}
const siradaki = (kime: Alici): Giden | undefined => gidenler(kime).find((g) => !g.hata);

/** Gives the key under which it goes: a text that came back keeps its own. */
export function gidecek(kime: Alici, m: string, ek: Pick<Giden, "z" | "kendi" | "son"> & { ik?: string }): string {
  const g = { ik: jeton(), hesap: BV.benimId(), kime, m, ...ek };
  yaz([...oku(), g]);
  void sirayla(kime);
  return g.ik;
}
/** What came back to the player, and he left it: it waits for his word. */
export function kalan(g: Giden): void {
  yaz([...oku(), g]);
}
/** Once more, everything that did not go there. */
export function yenidenGonder(kime: Alici): void {
  yaz(oku().map(({ hata, ...g }) => (hata && g.kime !== kime ? { ...g, hata } : g)));
  void sirayla(kime);
}
/** What became of a line that the server does not have yet. */
export const gideni = (ik: string): Giden | undefined => oku().find((g) => g.ik === ik);
/** It has arrived, or nobody wants it any more. */
export function unut(ik: string): void {
  yaz(oku().filter((g) => g.ik !== ik));
}
/** The player takes it back: the server forgets it too, or a request that is still on its way would bring it to everybody. */
export function vazgec(ik: string): void {
  const yol = typeof gideni(ik)?.kime === "number" ? "POST /mesaj" : "POST /sohbet";
  unut(ik);
  yanitaDek(() => istek(yol, { ik, vazgec: 1 } as never)).catch(() => {});
}

/** Takes up what an earlier screen left behind. */
export function gidenKur(tur: keyof typeof dinleyiciler, d: Dinleyici): void {
  dinleyiciler[tur] = d;
  const basla = () => {
    for (const kime of new Set(oku().map((g) => g.kime)))
      if ((typeof kime === "number") === (tur === "mesaj")) void sirayla(kime);
  };
  basla();
  addEventListener("online", basla);
}
