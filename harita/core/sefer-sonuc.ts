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
/** Whose end an event may tell: a rally's, a march's, a gathering's. Other battles are of use only while they are shown. */
const konusu = (o: Olay): string | number | undefined =>
  o.toplu ? `t${o.toplu}` : (o.sefer ?? (o.tip === MADEN_SAVASI ? `m${o.toplamaId}` : undefined));
/** Castle and armies may be attacked all night: that must not push out how others ended. */
function kisaListe(olaylar: readonly Olay[]): Olay[] {
  const sonlar = new Map(olaylar.map((o) => [konusu(o) ?? o, o]));
  const liste = olaylar.filter((o) => sonlar.get(konusu(o) ?? o) === o);
  let fazla = liste.length - EN_COK;
  return liste.filter((o) => konusu(o) || fazla-- <= 0).slice(-EN_COK);
}
/** A full store must not lose the result for the screen that is open. */
let burada: Olay[] = [];
const hepsi = (): Olay[] => {
  const sakli = depo.json<Olay[]>(ANAHTAR);
  return [...burada, ...(Array.isArray(sakli) ? sakli.filter((o) => nesneMi(o)) : [])];
};

export function sonucYaz(olaylar: readonly Olay[]): void {
  const yeni = olaylar.filter((o) => o.sefer || SEFERSIZ.has(o.tip)).map(kisalt);
  if (!yeni.length) return;
  const liste = kisaListe([...hepsi(), ...yeni]);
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
