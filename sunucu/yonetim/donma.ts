// What phones report by themselves: freezes and errors.
import type { Dunya } from "../dunya";
import type { TaniK } from "../tipler";
import { GUN } from "../yol";
import { yonetimOku } from "./kapi";

const SAKLANAN = 2000;
const GORUNEN = 200;

export function taniYaz(dunya: Dunya, hesap: number, m: string): void {
  const id = dunya.no("tani");
  dunya.tanilar.set(id, { id, hesap, m, z: Date.now() });
  dunya.tanilar.delete(id - SAKLANAN);
}

/** "[1.21.68 turkiye.html] DONMA 1240 ms · …" */
const DONMA = /^(?:\[(\S*)[^\]]*\] ?)?DONMA (\d+) ms/;
const HATA = /^(?:\[[^\]]*\] ?)?(?:HATA|RED) /;
/** The map's ground was painted beside the page: "isci 12/31ms", and not "isci yok". */
const ISCI = /\bisci \d/;

interface Donma extends TaniK {
  surum: string;
  ms: number;
}
const donmasi = (t: TaniK): Donma[] => {
  const [, surum = "", ms] = DONMA.exec(t.m) ?? [];
  return ms ? [{ ...t, surum, ms: Number(ms) }] : [];
};
function rakamlari(donmalar: readonly Donma[]) {
  const toplam = donmalar.reduce((t, { ms }) => t + ms, 0);
  const kisi = new Set(donmalar.map(({ hesap }) => hesap)).size;
  return { n: donmalar.length, kisi, ort: donmalar.length ? Math.round(toplam / donmalar.length) : 0 };
}

export const DONMALAR = yonetimOku("GET /yonetim/donma", "yonetici", (_h, g, { dunya }) => {
  const hepsi = [...dunya.tanilar.values()].reverse();
  const gun = hepsi.filter(({ z }) => z > Date.now() - GUN).flatMap(donmasi);
  const surumler = [...new Set(gun.map(({ surum }) => surum))];
  const secilen = { hata: ({ m }: TaniK) => HATA.test(m), hepsi: () => true }[String(g.tur)];
  return {
    ozet: {
      ...rakamlari(gun),
      en: Math.max(0, ...gun.map(({ ms }) => ms)),
      surum: surumler.map((s) => ({ s, ...rakamlari(gun.filter(({ surum }) => surum === s)) })),
      isci: gun.filter(({ m }) => ISCI.test(m)).length,
    },
    liste: hepsi
      .filter(secilen ?? (({ m }) => DONMA.test(m)))
      .slice(0, GORUNEN)
      .map(({ m, z, hesap }) => ({
        m,
        zaman: z,
        hid: hesap || ("" as const),
        ad: dunya.oyuncular.get(hesap)?.ozet?.ad ?? "",
      })),
  };
});
