import { BV } from "../bv";
import type { Durum, Insaat } from "../tipler";
import { adet, cantaEkle, nesneMi, sayi } from "../yardimci";

/** The running builds. Older records hold a single one. */
export function insaatlar(d: Durum): Insaat[] {
  const is: unknown = d.insaat;
  if (!Array.isArray(is)) d.insaat = nesneMi(is) && is.kod ? [is as unknown as Insaat] : [];
  else if (!is.every(nesneMi)) d.insaat = is.filter(nesneMi) as unknown as Insaat[];
  return d.insaat as Insaat[];
}

/** Stones of older versions could expire. */
function gectiMi(d: Durum, anahtar: string): boolean {
  const bitis = sayi(d.tasSure?.[anahtar]);
  return bitis > 0 && bitis <= Date.now();
}

export function cantaAdet(d: Durum, anahtar: string): number {
  return gectiMi(d, anahtar) ? 0 : adet(d.canta?.[anahtar]);
}

/** Turns the stones of older versions into gems. Power and march rules call it on whatever record they get. */
export function eskiTasCevir(d: Durum): boolean {
  const mucevher = (tas: string, n: number) => {
    const sv = (BV.ESKI_DT as Record<string, number>)[tas];
    const diri = !(BV.TAS as Record<string, { sureli?: number }>)[tas]?.sureli || !gectiMi(d, tas);
    if (!sv || !diri) return;
    d.canta ??= {};
    cantaEkle(d, `dt${sv}`, n);
  };
  let degisti = false;
  if (Array.isArray(d.tas)) {
    for (const tas of d.tas) if (tas) mucevher(tas === "gtas" ? "s3" : tas, 1);
    delete d.tas;
    degisti = true;
  }
  if (d.canta?.gtas !== undefined) {
    d.canta.s3 = adet(d.canta.s3) + adet(d.canta.gtas);
    delete d.canta.gtas;
  }
  for (const tas of Object.keys(BV.ESKI_DT))
    if (d.canta?.[tas] !== undefined) {
      mucevher(tas, adet(d.canta[tas]));
      delete d.canta[tas];
      degisti = true;
    }
  if (d.tasSure !== undefined) {
    delete d.tasSure;
    degisti = true;
  }
  return degisti;
}

/** The companion's gems moved from its scrolls to its outfit: those in the old sockets go back to the bag. */
export function dostTasDon(d: Durum): boolean {
  if (!d.dostP || d.dostP.v2) return false;
  for (const sv of (d.dostP.t ?? []).flat()) if (sv >= 1 && sv <= 5) cantaEkle(d, `dt${Math.floor(sv)}`, 1);
  d.dostP = { sv: Array(6).fill(1), t: Array.from({ length: 6 }, () => [0, 0, 0]), v2: 1 };
  return true;
}

/** Every scroll page becomes a black diamond. */
export function kepDonustur(d: Durum): boolean {
  const n = cantaAdet(d, "psayfa");
  if (!n) return false;
  cantaEkle(d, "kep", n);
  d.canta.psayfa = 0;
  return true;
}
