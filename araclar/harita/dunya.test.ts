import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { dunyaUret } from "../../harita/map/dunya/dunya-uret";
import type { Maden } from "../../harita/map/dunya/kayitlar";
import { madenAdaylari, madenSuz } from "../../harita/map/dunya/maden-uret";
import { MV_KUTU, mvIcinde } from "../../harita/map/dunya/mavi-vatan";
import { birden } from "../../harita/map/dunya/parca-kos";
import { sinifBul } from "../../harita/map/dunya/sinif";
import { ulkeler, yerler } from "../../harita/map/dunya/yerler";
import { dunyaAc, evNoktalari } from "../../harita/map/yerler/dunya";

/** One number for the whole list, in its order. */
const ozet = (liste: Maden[]) =>
  liste.reduce((h, m) => [m.o[0], m.o[1], m.tur, m.sv].reduce((g, v) => (Math.imul(g, 31) + v) | 0, h), 7);

test("every device lays out the same world", { timeout: 120_000 }, () => {
  const sinif = new Uint8Array(readFileSync("harita/public/gorsel/zemin/k-sinif.bin"));
  const veri = JSON.parse(readFileSync("harita/public/veri/harita.json", "utf8"));
  const [kara, ilce] = [ulkeler(veri), yerler(veri)];
  const uzak = birden(dunyaAc(birden(dunyaUret({ sinif, yerler: evNoktalari(ilce) })), ilce));
  const { denizNokta, denizEk, dolgu } = uzak;
  expect([ilce.length, denizNokta.length, denizEk.length, dolgu!.maden.sayi + dolgu!.yaratik.sayi]).toEqual([
    21_559, 10_096, 7_313, 146_968,
  ]);

  const maviVatan = { ...MV_KUTU, icinde: (p: [number, number]) => mvIcinde(p, kara) };
  const dunya = { ilce, ...uzak, maviVatan };
  const adaylar = birden(madenAdaylari(dunya, 82_870));
  const bos = { dolu: [], kalan: [], alinan: [], kaleler: [], usler: [] };
  const madenler = madenSuz(adaylar, bos);
  expect([madenler.length, ozet(madenler)]).toEqual([93_259, -178_183_376]);
  // Around the home country they are the same before the rest of the world is looked at.
  const kutu = { x0: 0, y0: -6000, x1: 5000, y1: -2000 };
  const yakin = birden(madenAdaylari({ ...dunya, kutu }, 82_870)).kara;
  expect(yakin).toHaveLength(12_611);
  const butunu = new Set(adaylar.kara.map((m) => `${m.o}|${m.tur}|${m.sv}`));
  expect(yakin.filter((m) => !butunu.has(`${m.o}|${m.tur}|${m.sv}`))).toEqual([]);
  for (const m of madenler) if (m.tur === 2) expect(sinifBul(sinif, ...m.o), m.ilce.ad).toBe(0);

  // What an army works at stays, what was emptied is gone, and the rest does not move.
  const [kalan, alinan] = [madenler[100]!, madenler[200]!];
  const sonra = madenSuz(adaylar, {
    ...bos,
    kalan: [kalan],
    alinan: [alinan.o],
    kaleler: [kalan.o, madenler[300]!.o],
  });
  expect(sonra[0]).toBe(kalan);
  expect(sonra.filter((m) => m === kalan || m === alinan || m === madenler[300])).toEqual([kalan]);
  const hepsi = new Set(madenler);
  expect(sonra.every((m) => hepsi.has(m))).toBe(true);
});
