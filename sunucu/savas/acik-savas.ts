// Battles away from castles: over a mine, an island or a tower only armies fight.
import type { YeniOlay } from "../../harita/core/sozlesme";
import type { Ordu, SavasRaporu, SavasSatiri, SavunmaRaporu } from "../../harita/core/tipler";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { Oyuncu, SeferK } from "../tipler";
import type { Hedef } from "./hedef";
import { destekMektubu, destekRaporu, raporla, saldiriMektubu, saldiriRaporu, savunmaRaporu } from "./rapor";
import { birlik, taraf } from "./saflar";
import { kalanOrdu, kayipDelta, orduTopla, type SavasSonucu, savas, toplam } from "./savas";

export interface Savunan {
  h: Oyuncu;
  ordu: Ordu;
}
export interface AcikSonuc {
  s: SavasSonucu;
  kalan: Ordu;
  /** The attacker's report, still to be told. */
  rapor: SavasRaporu;
  savunma: SavunmaRaporu;
}

export function acikSavas(
  dunya: Dunya,
  sefer: SeferK,
  h: Oyuncu,
  hedef: Hedef,
  savunanlar: Savunan[],
  ganimetBul: (tasinan: number) => [number, number],
): AcikSonuc {
  const d = dunya.guncel(h);
  const ben = birlik(dunya, h, d, sefer.ordu, sefer.dostlu, "sal");
  const onlar = savunanlar.map((o) => birlik(dunya, o.h, dunya.guncel(o.h), o.ordu, false, "sav"));
  const s = savas({ saldiran: [ben], kat: 1, destek: onlar, kalede: false, alan: 0 }, Math.random);
  const satir = s.saldiran[0]!;
  const kalan = kalanOrdu(satir);
  const ganimet = s.kazandi ? ganimetBul(BV.tasima(kalan, d)) : ([0, 0] as [number, number]);
  const koor = BV.koorGos(hedef.x, hedef.y);

  const topluSatir = s.destek[0]?.map((r, i) => {
    const topla = (alan: "giden" | "yarali" | "olen" | "kalan") => s.destek.reduce((t, x) => t + x[i]![alan], 0);
    return { ...r, giden: topla("giden"), yarali: topla("yarali"), olen: topla("olen"), kalan: topla("kalan") };
  });
  const sahip = savunanlar[0]?.h;
  const rakip = {
    ad: hedef.ad,
    sv: hedef.sv,
    d: sahip ? dunya.guncel(sahip) : d,
    ordu: orduTopla(savunanlar.map((o) => o.ordu)),
    satir: topluSatir ?? [],
    bonus: onlar[0] ? BV.bonusHesap(onlar[0].d, { tur: "savunma" }, false) : {},
  };
  const benim = taraf(dunya, h, ben, satir, "kale");
  const rapor = saldiriRaporu(s, benim, rakip, {
    koor,
    ganimet,
    xp: 0,
    atla: 0,
    yoldasSv: d.yoldasSv,
    dostlu: sefer.dostlu,
    destek: {},
  });
  dunya.oyuncular.set(h.id, h);
  h.oldurdu += toplam(rakip.satir, "yarali") + toplam(rakip.satir, "olen");
  const savunma = savunmaRaporu(s, rakip, benim, {
    koor,
    kayip: [0, 0],
    dostVar: false,
    kristal: false,
    sur: [0, 0],
    surH: 0,
    destekler: savunanlar.map((o, i) => ({ ad: dunya.adi(o.h), satir: s.destek[i]! })),
  });
  return { s, kalan, rapor, savunma };
}

/** Tells the attacker, with his losses and what he won. */
export function saldiranaAnlat(
  dunya: Dunya,
  sefer: SeferK,
  h: Oyuncu,
  { s, rapor }: AcikSonuc,
  olay: YeniOlay = { tip: "saldiri" },
  ek: { gum?: number } = {},
): void {
  const [dem, ate] = rapor.ganimet;
  const delta = { ...kayipDelta(s.saldiran[0]!), dem, ate, ...ek };
  const [, , x, y] = sefer.p;
  raporla(dunya, h, { ...olay, sefer: sefer.id, delta }, rapor, saldiriMektubu(rapor), [x, y]);
}
/** Tells somebody who stood there. */
export function durananaAnlat(
  dunya: Dunya,
  h: Oyuncu,
  satir: SavasSatiri[],
  savunma: SavunmaRaporu,
  hedef: Hedef,
  olay: YeniOlay,
  ek: { dem?: number; ate?: number; gum?: number } = {},
): void {
  const r = destekRaporu(savunma, satir, hedef);
  raporla(dunya, h, { ...olay, delta: { ...kayipDelta(satir), ...ek } }, r, destekMektubu(r), [hedef.x, hedef.y]);
}
