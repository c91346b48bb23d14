// Who stands on which side of a battle, with everything that strengthens him.
import type { Durum, Ordu, SavasSatiri } from "../../harita/core/tipler";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import { BV } from "../kural";
import type { DuranK, Oyuncu } from "../tipler";
import { dostDisarida } from "./evde";
import type { Taraf } from "./rapor";
import type { Birlik } from "./savas";

export function birlik(dunya: Dunya, h: Oyuncu, d: Durum, ordu: Ordu, dostlu: boolean, yon: "sal" | "sav"): Birlik {
  const ek = BV.ikTekYuzde(dunya.ittifaki(h)?.tek, yon);
  return { d, ordu, dostlu, komSv: h.komutan.gorunum ? h.komutan.sv : 0, ek };
}
/** Is the companion on the road, at a mine, or waiting with a rally? */
const dostSeferde = (dunya: Dunya, h: Oyuncu): boolean =>
  [dunya.seferler, dunya.toplular, dunya.toplamalar].some((tablo) =>
    [...tablo.values()].some((s) => s.hesap === h.id && s.dostlu),
  );
/** He goes with one army at a time; with a crystal he counts as being home, and the phone has promised him to the next one. */
export const dostGelir = (dunya: Dunya, h: Oyuncu, d: Durum): boolean =>
  BV.kristalKalan(d) > 0 || !dostSeferde(dunya, h);
/** Is the companion in the castle, or does its crystal stand in for it? */
export function dostEvde(dunya: Dunya, h: Oyuncu, d: Durum): { evde: boolean; kristal: boolean } {
  const evde = !dostSeferde(dunya, h) && !dostDisarida(h);
  return { evde, kristal: !evde && BV.kristalKalan(d) > 0 };
}
/** The allies' troops in a castle, or at another place. */
export const duranlar = (dunya: Dunya, burada: (yer: DuranK["yer"]) => boolean): DuranK[] =>
  [...dunya.duranlar.values()].filter((d) => !d.kusatma && burada(d.yer));

/** What the alliance's tower adds to the castles around it. */
export function alanEki(dunya: Dunya, h: Oyuncu): number {
  const ittifak = dunya.ittifaki(h);
  const kule = ittifak?.kule;
  const icinde = kule && BV.ikIcinde(h.x! - kule.x, h.y! - kule.y, BV.ikR(kule.sv));
  return icinde ? BV.ikAlanSav(kule.sv, ittifak.tek) : 0;
}

/** A side as the reports show it. */
export function taraf(dunya: Dunya, h: Oyuncu, b: Birlik, satir: SavasSatiri[], tur: "kale" | "savunma"): Taraf {
  const bonus = BV.bonusHesap(b.d, { tur }, b.dostlu);
  return { id: h.id, ad: dunya.adi(h), sv: seviyesi(h), d: b.d, ordu: b.ordu, satir, bonus };
}
/** What strengthens the troops that somebody has standing with others. */
export const savunanBonusu = (dunya: Dunya, h: Oyuncu): Ordu => BV.bonusHesap(dunya.bak(h), { tur: "savunma" }, false);
