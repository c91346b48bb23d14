// How the player's marches ended. The event may be applied on another screen, or long before the army is seen to arrive: the
// map finds the result here.
import type { Olay } from "./sozlesme";
import { depo, nesneMi } from "./yardimci";

const ANAHTAR = "brenvald_sefersonuc";
const EN_COK = 30;
const MADEN_SAVASI = "madenSavas";

/** Of the report, only what the army on the map needs; the mailbox has all of it. */
function kisalt({ id, tip, sefer, toplu, toplamaId, yenildi, hata, kalan, bitti, posta }: Olay): Olay {
  const { kazandi, ganimet, satir, yikimDk } = posta?.veri ?? {};
  return {
    id,
    tip,
    sefer,
    toplu,
    toplamaId,
    yenildi,
    hata,
    kalan,
    bitti,
    posta: posta && {
      baslik: posta.baslik,
      govde: "",
      tur: posta.tur,
      z: posta.z,
      veri: posta.veri && { kazandi, ganimet, satir, yikimDk },
    },
  };
}
/** A full store must not lose the result for the screen that is open. */
let burada: Olay[] = [];
const hepsi = (): Olay[] => {
  const sakli = depo.json<Olay[]>(ANAHTAR);
  return [...burada, ...(Array.isArray(sakli) ? sakli.filter((o) => nesneMi(o)) : [])];
};

export function sonucYaz(olaylar: readonly Olay[]): void {
  const yeni = olaylar.filter((o) => o.sefer || o.tip === MADEN_SAVASI).map(kisalt);
  if (!yeni.length) return;
  const liste = [...hepsi(), ...yeni].slice(-EN_COK);
  burada = depo.yaz(ANAHTAR, JSON.stringify(liste)) ? [] : liste;
}
/** The last event of a march. */
export function sonucBul(seferId: number): Olay | undefined {
  return hepsi().findLast((o) => o.sefer === seferId);
}
/** The battle of the player's own rally. */
export function topluSonucu(topluId: number): Olay | undefined {
  return hepsi().findLast((o) => o.toplu === topluId);
}
/** The last battle over one of the player's gatherings. */
export function madenSavasiBul(toplamaId: number): Olay | undefined {
  return hepsi().findLast((o) => o.tip === MADEN_SAVASI && o.toplamaId === toplamaId);
}
