// How the player's marches ended. The event may be applied on another screen, or long before the army is seen to arrive: the
// map finds the result here.
import type { DuranOlayi, Olay } from "./sozlesme";
import type { Okunan, SavasRaporu } from "./tipler";
import { depo, nesneMi } from "./yardimci";

const ANAHTAR = "brenvald_sefersonuc";
const EN_COK = 30;
const MADEN_SAVASI = "madenSavas";
/** Battles that no march of the player's own has fought: over his mines, at his castle, and in the rallies of others. */
const SEFERSIZ: ReadonlySet<Olay["tip"]> = new Set([MADEN_SAVASI, "savunma", "saldiri"]);

const DURAN: ReadonlySet<Olay["tip"]> = new Set<DuranOlayi["tip"]>([
  "kuleBirlik",
  "kuleGarnizon",
  "destek",
  "seferHata",
  "saldiri",
]);
/** May it be about an army that stands somewhere? */
export const duranOlayi = (o: Olay): o is DuranOlayi => DURAN.has(o.tip);

/** The battle that a march fought, as its attacker was told. */
export function savasSonucu({ posta }: Olay): Okunan<SavasRaporu> | undefined {
  const veri = posta?.veri;
  return veri?.tip === "savunma" || veri?.tip === "gozcu" ? undefined : veri;
}
/** Of the report, only what the army on the map and the top bar need; the mailbox has all of it. */
function kisalt({ delta, ...olay }: Olay): Olay {
  const { posta, ...gerisi } = olay;
  const { dem, ate, gum, suru, yarali } = delta ?? {};
  const kisa = { ...gerisi, ...(delta && { delta: { dem, ate, gum, suru, yarali } }) } as Olay;
  if (!posta) return kisa;
  const { baslik, tur, z, veri } = posta;
  const { kazandi, satir } = veri && veri.tip !== "gozcu" ? veri : {};
  const { ganimet, yikimDk, yer } = savasSonucu({ ...kisa, posta }) ?? {};
  return { ...kisa, posta: { baslik, govde: "", tur, z, veri: veri && { kazandi, ganimet, satir, yikimDk, yer } } };
}
/** An army that stands somewhere may be attacked all night: its earlier battles must not push out how others ended. */
const sonuncusu = ({ sefer, toplu }: Olay, i: number, liste: readonly Olay[]): boolean =>
  !sefer || !!toplu || !liste.some((o, j) => j > i && o.sefer === sefer);
/** A full store must not lose the result for the screen that is open. */
let burada: Olay[] = [];
const hepsi = (): Olay[] => {
  const sakli = depo.json<Olay[]>(ANAHTAR);
  return [...burada, ...(Array.isArray(sakli) ? sakli.filter((o) => nesneMi(o)) : [])];
};

export function sonucYaz(olaylar: readonly Olay[]): void {
  const yeni = olaylar.filter((o) => o.sefer || SEFERSIZ.has(o.tip)).map(kisalt);
  if (!yeni.length) return;
  const liste = [...hepsi(), ...yeni].filter(sonuncusu).slice(-EN_COK);
  burada = depo.yaz(ANAHTAR, JSON.stringify(liste)) ? [] : liste;
}
/** Everything of this kind that happened since a moment. */
export const sonSavaslar = (beri: number): Olay[] => hepsi().filter((o) => (o.posta?.z ?? 0) > beri);
/** The last event of a march. */
export function sonucBul(seferId: number): Olay | undefined {
  return hepsi().findLast((o) => o.sefer === seferId);
}
/** The battle of the player's own rally. */
export function topluSonucu(topluId: number): Olay | undefined {
  return hepsi().findLast((o) => o.toplu === topluId);
}
/** The last battle over one of the player's gatherings. */
export function madenSavasiBul(toplamaId: number): Olay<"madenSavas"> | undefined {
  return hepsi().findLast((o): o is Olay<"madenSavas"> => o.tip === MADEN_SAVASI && o.toplamaId === toplamaId);
}
