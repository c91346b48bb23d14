// Battles away from castles: over a mine, an island or a tower only armies fight.
import { orduTopla } from "../../harita/core/kural/birlikler";
import type { YeniOlay } from "../../harita/core/sozlesme";
import type { DestekRaporu, Ordu, SavasRaporu, SavasSatiri, SavasYeri, SavunmaRaporu } from "../../harita/core/tipler";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { Oyuncu, SeferK } from "../tipler";
import type { Hedef } from "./hedef";
import {
  destekMektubu,
  destekRaporu,
  raporla,
  saldiriMektubu,
  saldiriRaporu,
  savunmaMektubu,
  savunmaRaporu,
} from "./rapor";
import { birlik, savunanBonusu, taraf } from "./saflar";
import { kalanOrdu, kayipDelta, type SavasSonucu, savas, toplam } from "./savas";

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

/** The losses of several armies as those of one. */
const satirTopla = ([ilk = [], ...diger]: SavasSatiri[][]): SavasSatiri[] =>
  ilk.map((r, i) => {
    const topla = (alan: "giden" | "yarali" | "olen" | "kalan") => diger.reduce((t, x) => t + x[i]![alan], r[alan]);
    return { ...r, giden: topla("giden"), yarali: topla("yarali"), olen: topla("olen"), kalan: topla("kalan") };
  });

export function acikSavas(
  dunya: Dunya,
  sefer: SeferK,
  h: Oyuncu,
  hedef: Hedef,
  yer: SavasYeri,
  savunanlar: Savunan[],
  /** What the winner takes, if there is anything. */
  ganimetBul: (tasinan: number) => SavunmaRaporu["kayip"] = () => [0, 0],
): AcikSonuc {
  const d = dunya.guncel(h);
  const ben = birlik(dunya, h, d, sefer.ordu, sefer.dostlu, "sal");
  const onlar = savunanlar.map((o) => birlik(dunya, o.h, dunya.guncel(o.h), o.ordu, false, "sav"));
  const s = savas({ saldiran: [ben], kat: 1, destek: onlar, kalede: false, alan: 0 }, Math.random);
  const satir = s.saldiran[0]!;
  const kalan = kalanOrdu(satir);
  const ganimet = s.kazandi ? ganimetBul(BV.tasima(kalan, d)) : ([0, 0] as const);
  const koor = BV.koorGos(hedef.x, hedef.y);

  const sahip = hedef.sahip ?? savunanlar[0]?.h;
  const rakip = {
    ad: yer === "maden" ? `${hedef.ad} · maden` : hedef.ad,
    sv: hedef.sv,
    d: sahip ? dunya.guncel(sahip) : d,
    ordu: orduTopla(savunanlar.map((o) => o.ordu)),
    satir: satirTopla(s.destek),
    bonus: onlar[0] ? BV.bonusHesap(onlar[0].d, { tur: "savunma" }, false) : {},
  };
  const benim = taraf(dunya, h, ben, satir, "kale");
  const ek = { koor, ganimet, xp: 0, atla: 0, yoldasSv: d.yoldasSv, dostlu: sefer.dostlu, destek: {} };
  const rapor = { ...saldiriRaporu(s, benim, rakip, ek), yer, ...(!sahip && { rakipGuc: 0 }) };
  dunya.oyuncular.set(h.id, h);
  h.oldurdu += toplam(rakip.satir, "yarali") + toplam(rakip.satir, "olen");
  const savunma = savunmaRaporu(s, rakip, benim, {
    koor,
    kayip: ganimet,
    dostVar: false,
    kristal: false,
    sur: [0, 0],
    surH: 0,
    destekler: savunanlar.map((o, i) => ({ ad: dunya.adi(o.h), satir: s.destek[i]! })),
  });
  return { s, kalan, rapor, savunma: { ...savunma, yer } };
}

/** Tells the attacker, with his losses and what he won. */
export function saldiranaAnlat(
  dunya: Dunya,
  sefer: SeferK,
  h: Oyuncu,
  { s, rapor }: AcikSonuc,
  olay: YeniOlay = { tip: "saldiri" },
): void {
  const [dem, ate, gum = 0] = rapor.ganimet;
  const delta = { ...kayipDelta(s.saldiran[0]!), dem, ate, ...(gum && { gum }) };
  const [, , x, y] = sefer.p;
  raporla(dunya, h, { ...olay, sefer: sefer.id, delta }, rapor, saldiriMektubu(rapor), [x, y]);
}
/** Tells somebody who stood there. */
export function duranaAnlat(
  dunya: Dunya,
  h: Oyuncu,
  satir: SavasSatiri[],
  savunma: SavunmaRaporu,
  hedef: Hedef,
  olay: YeniOlay,
  kazilan?: DestekRaporu["kazilan"],
): void {
  const r = { ...destekRaporu(savunma, satir, hedef, savunanBonusu(dunya, h)), ...(kazilan && { kazilan }) };
  const [dem = 0, ate = 0, gum = 0] = kazilan ?? [];
  const delta = { ...kayipDelta(satir), ...(kazilan && { dem, ate, gum }) };
  raporla(dunya, h, { ...olay, delta }, r, destekMektubu(r), [hedef.x, hedef.y]);
}
/** Tells the owner of an island what became of it, also when nobody stood there. */
export function adaSahibineAnlat(
  dunya: Dunya,
  { s, savunma }: AcikSonuc,
  duranlar: readonly Savunan[],
  hedef: Hedef,
): void {
  const o = hedef.sahip!;
  const satir = satirTopla(s.destek.filter((_, i) => duranlar[i]!.h === o));
  const rapor: SavunmaRaporu = {
    ...savunma,
    adaAd: BV.adaIsim(hedef.ada),
    satir,
    yarali: toplam(satir, "yarali"),
    olen: toplam(satir, "olen"),
    orduBen: orduTopla(duranlar.filter((d) => d.h === o).map((d) => d.ordu)),
    destekler: savunma.destekler.filter((_, i) => duranlar[i]!.h !== o),
  };
  raporla(dunya, o, { tip: "savunma" }, rapor, savunmaMektubu(rapor), [hedef.x, hedef.y]);
}
