// Hostile armies on their way to members' castles.

import type { IttifakTehdidi } from "../../harita/core/sozlesme";
import { akan } from "../akan";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import { hesapli } from "../yol";
import { uyeligi } from "./yetki";

interface TehditK extends IttifakTehdidi {
  hedef: number;
}
interface Hazir {
  surum: number;
  t: number;
  /** By alliance. */
  liste: Map<number, TehditK[]>;
}
/** Thousands ask, and each march concerns one alliance: the list is made once for all of them. */
const OMUR_MS = 500;
const hazirlar = new WeakMap<Dunya, Hazir>();

function tehditler(dunya: Dunya): Hazir["liste"] {
  const surum = dunya.seferler.surum + dunya.ittifaklar.surum;
  const eski = hazirlar.get(dunya);
  if (eski && (eski.surum === surum || akan() - eski.t < OMUR_MS)) return eski.liste;
  const liste: Hazir["liste"] = new Map();
  for (const s of dunya.seferler.values()) {
    if (s.tur !== "saldiri" && s.tur !== "gozcu") continue;
    const hedef = dunya.oyuncular.get(s.hedef.hesap ?? 0);
    const o = dunya.oyuncular.get(s.hesap);
    if (!hedef?.ittifak || !o) continue;
    const [sx, sy, x, y] = s.p.map((n, i) => Math.round(n) + BV.KOOR_OFS[i % 2]!) as typeof s.p;
    const kim = { ad: dunya.adi(hedef), sad: dunya.adi(o), sit: dunya.etiket(o) };
    const tehdit = { tur: s.tur, ...kim, x, y, sx, sy, bit: s.varis, hedef: hedef.id };
    liste.set(hedef.ittifak, [...(liste.get(hedef.ittifak) ?? []), tehdit]);
  }
  hazirlar.set(dunya, { surum, t: akan(), liste });
  return liste;
}

export const TEHDIT = hesapli("GET /ittifak/tehdit", (h, _g, { dunya }) => {
  const simdi = Date.now();
  const hepsi = uyeligi(dunya, h) ? (tehditler(dunya).get(h.ittifak) ?? []) : [];
  const onlarin = hepsi.filter((t) => t.hedef !== h.id && t.bit > simdi);
  return { simdi, liste: onlarin.map(({ hedef: _, ...t }) => t) };
});
