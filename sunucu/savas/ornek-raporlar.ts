// Mail for prepared players: a report of every kind, from battles that could have been. They change nobody's castle.
import type { Durum, Posta, Rapor, RaporKomutani } from "../../harita/core/tipler";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import { BV } from "../kural";
import type { Oyuncu } from "../tipler";
import { SAAT } from "../yol";
import {
  destekMektubu,
  destekRaporu,
  gozcuMektubu,
  gozcuRaporu,
  raporSakla,
  saldiriMektubu,
  saldiriRaporu,
  savunmaMektubu,
  savunmaRaporu,
} from "./rapor";
import { birlik, taraf } from "./saflar";
import { ganimet, savas, savunmaGucu } from "./savas";

const orta = () => 0.5;
const bol = (ordu: Durum["suru"], kat: number) =>
  Object.fromEntries(Object.entries(ordu).map(([k, n]) => [k, Math.round(n * kat)]));

/** A commander who has learned something. */
function komutani({ komutan: { gorunum, sv } }: Oyuncu): RaporKomutani | undefined {
  const { sal, sav } = BV.komutanBonus(sv);
  return gorunum ? { gorunum, sv, sal, sav, xp: 40 * sv } : undefined;
}

type Mektup = { r: Rapor; m: ReturnType<typeof saldiriMektubu> };
/** Won against somebody weaker, lost with a handful of men, and defended twice: at home and with a friend. */
function savaslar(dunya: Dunya, h: Oyuncu, d: Durum, o: Oyuncu, zayif: Oyuncu): Mektup[] {
  const od = dunya.guncel(o);
  const koor = BV.koorGos(o.x, o.y);
  const saldir = (kime: Oyuncu, kat: number) => {
    const od = dunya.guncel(kime);
    const koor = BV.koorGos(kime.x, kime.y);
    const ben = birlik(dunya, h, d, bol(d.suru, kat), true, "sal");
    const onlar = birlik(dunya, kime, od, od.suru, true, "sav");
    const s = savas({ saldiran: [ben], kat: 1, savunan: onlar, destek: [], kalede: true, alan: 0 }, orta);
    const benim = { ...taraf(dunya, h, ben, s.saldiran[0]!, "kale"), komutan: komutani(h) };
    const rakip = { ...taraf(dunya, kime, onlar, s.savunan, "savunma"), komutan: komutani(kime) };
    const yagma = s.kazandi ? ganimet(od, BV.tasima(ben.ordu, d)) : ([0, 0] as [number, number]);
    const ek = { koor, ganimet: yagma, xp: (s.kazandi ? 60 : 15) * od.kale, atla: 0, yoldasSv: d.yoldasSv };
    return saldiriRaporu(s, benim, rakip, { ...ek, dostlu: true, destek: {} });
  };
  const onlar = birlik(dunya, o, od, bol(od.suru, 0.6), true, "sal");
  const ben = birlik(dunya, h, d, d.suru, true, "sav");
  const s = savas({ saldiran: [onlar], kat: 1, savunan: ben, destek: [], kalede: true, alan: 0 }, orta);
  const benim = { ...taraf(dunya, h, ben, s.savunan, "savunma"), komutan: komutani(h) };
  const rakip = { ...taraf(dunya, o, onlar, s.saldiran[0]!, "kale"), komutan: komutani(o) };
  const sur = BV.surMax(d);
  const ek = { koor, kayip: [0, 0] as [number, number], dostVar: true, kristal: false };
  const savunma = savunmaRaporu(s, benim, rakip, { ...ek, sur: [sur, sur], surH: 0, destekler: [] });
  const destek = destekRaporu(savunma, s.savunan, { ad: dunya.adi(o), sv: seviyesi(o) });
  return [
    ...[saldir(zayif, 0.7), saldir(o, 0.01)].map((r) => ({ r, m: saldiriMektubu(r) })),
    { r: savunma, m: savunmaMektubu(savunma) },
    { r: destek, m: destekMektubu(destek) },
  ];
}

export function ornekRaporlar(dunya: Dunya, h: Oyuncu, d: Durum): Posta[] {
  const yakin = [...dunya.oyuncular.values()]
    .filter((o) => o.bot && o.ittifak !== h.ittifak && seviyesi(o) > BV.YENI_KORUMA)
    .sort((a, b) => Math.abs(seviyesi(a) - d.kale) - Math.abs(seviyesi(b) - d.kale));
  const [o] = yakin;
  if (!o) return [];
  const zayif = yakin.reduce((x, y) => (seviyesi(y) < seviyesi(x) ? y : x));
  const gozcu = (kule: number, gozEngel = 0) => {
    const od = { ...dunya.guncel(o), gozEngel };
    od.bina = { ...od.bina, kule };
    const savunan = birlik(dunya, o, od, od.suru, true, "sav");
    const r = gozcuRaporu(d, {
      id: o.id,
      ad: dunya.adi(o),
      sv: seviyesi(o),
      koor: BV.koorGos(o.x, o.y),
      d: od,
      evde: od.suru,
      destekler: [],
      destekOrdu: {},
      dostVar: true,
      kalkanli: false,
      toplanmamis: [12_400, 8300],
      savunma: savunmaGucu({ savunan, destek: [], kalede: true, alan: 0 }).D,
      yer: "kale",
    });
    return { r, m: gozcuMektubu(r) };
  };
  const kulem = BV.kuleSv(d);
  const hepsi = [
    gozcu(kulem),
    ...savaslar(dunya, h, d, o, zayif),
    gozcu(kulem + BV.GOZ_TAM + 1),
    gozcu(kulem + BV.GOZ_FARK + 1),
    gozcu(kulem, Date.now() + SAAT),
  ];
  return hepsi.map(({ r, m }, i) => ({
    z: Date.now() - (2 + 5 * i) * SAAT,
    ...m,
    yeni: i < 2 ? 1 : 0,
    veri: raporSakla(dunya, h, r),
    koor: [o.x!, o.y!],
  }));
}
