// Rankings. Each is made once a minute, because nobody sees the difference; sooner for somebody who is still missing there.

import type { IttifakSirasi, OyuncuSirasi } from "../../harita/core/sozlesme";
import { akan } from "../akan";
import type { Dunya } from "../dunya";
import type { Oyuncu } from "../tipler";
import { DK, hesapli } from "../yol";
import { oyuncuSatiri } from "./takip";

const GORUNEN = 50;
/** A newcomer waits so long for his place. */
const YENI_MS = 3000;

interface Liste<S> {
  t: number;
  ilk: S[];
  /** Everybody's place, by number. */
  yerler: Map<number, number>;
}
/** A ranking of whatever has a number and more than nothing of what counts. */
function sirala<K extends { id: number }, S>(
  hepsi: Iterable<K>,
  puani: (k: K) => number,
  satiri: (k: K, guc: number) => S,
): Liste<S> {
  const sirali = [...hepsi]
    .map((k) => ({ k, guc: puani(k) }))
    .filter(({ guc }) => guc > 0)
    .sort((a, b) => b.guc - a.guc || a.k.id - b.k.id);
  return {
    t: akan(),
    ilk: sirali.slice(0, GORUNEN).map(({ k, guc }) => satiri(k, guc)),
    yerler: new Map(sirali.map(({ k }, i) => [k.id, i + 1])),
  };
}
/** A power that nobody can have has no place here until the staff has looked. */
const gucu = (h: Oyuncu | undefined): number => (h?.suphe ? 0 : (h?.ozet?.guc ?? 0));

const TURLER = {
  guc: (dunya: Dunya) => sirala(dunya.oyuncular.values(), gucu, (h, guc) => oyuncuSirasi(dunya, h, guc)),
  oldurme: (dunya: Dunya) =>
    sirala(
      dunya.oyuncular.values(),
      (h) => h.oldurdu,
      (h, guc) => oyuncuSirasi(dunya, h, guc),
    ),
  ittifak: (dunya: Dunya) =>
    sirala(
      dunya.ittifaklar.values(),
      (i) => Object.keys(i.uyeler).reduce((t, id) => t + gucu(dunya.oyuncular.get(Number(id))), 0),
      ({ id, kisa, ad, amblem, sv, uyeler, kule }, guc): IttifakSirasi => {
        const satir = { id, kisa, ad, amblem, sv, uye: Object.keys(uyeler).length, guc };
        return kule ? { ...satir, kule: kule.sv } : satir;
      },
    ),
};
const oyuncuSirasi = (dunya: Dunya, h: Oyuncu, guc: number): OyuncuSirasi => ({ ...oyuncuSatiri(dunya, h), guc });

type Tur = keyof typeof TURLER;
const hazirlar = new WeakMap<Dunya, { [T in Tur]?: Liste<OyuncuSirasi | IttifakSirasi> }>();
/** The ranking in which `kim` looks for his place. */
function listesi(dunya: Dunya, tur: Tur, kim: number): Liste<OyuncuSirasi | IttifakSirasi> {
  const hazir = hazirlar.get(dunya) ?? {};
  hazirlar.set(dunya, hazir);
  const eski = hazir[tur];
  if (eski && akan() - eski.t < (eski.yerler.has(kim) ? DK : YENI_MS)) return eski;
  hazir[tur] = TURLER[tur](dunya);
  return hazir[tur];
}

export const SIRALAMA = hesapli("GET /siralama", (h, g, { dunya }) => {
  if (g.hid !== undefined) {
    const o = dunya.oyuncular.get(Number(g.hid));
    const sira = o && listesi(dunya, "guc", o.id).yerler.get(o.id);
    return sira ? { hedef: { guc: gucu(o), sira } } : {};
  }
  const tur = g.tur === "oldurme" || g.tur === "ittifak" ? g.tur : "guc";
  const kim = tur === "ittifak" ? h.ittifak : h.id;
  const { ilk, yerler } = listesi(dunya, tur, kim);
  const sira = yerler.get(kim);
  return { ilk, toplam: yerler.size, ...(sira && { sira }) };
});
