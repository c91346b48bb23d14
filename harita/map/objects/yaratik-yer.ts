// Where the creatures stand: the same ones for everybody in a six-hour window, but for those that this device has killed.
import { BV } from "../../core/bv";
import { depo } from "../../core/yardimci";
import type { Konak, Yaratik, Yer } from "../dunya/kayitlar";
import type { Kutu, Nokta } from "../dunya/koordinat";
import { hucrede } from "../dunya/uzam";
import { yaratikCekilisi, yaratikDuzeyi } from "../dunya/yaratik-uret";
import { ciz, kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { gizliyseBekle } from "../engine/sayfa";
import { bak, bakilinca, cevresi, dunyaVerisi, kayitlar } from "../yerler/bakilan";
import { dunyaHazir } from "../yerler/dunya";
import { kaleAltiTemizle, madenPenceresi } from "../yerler/maden";

const OLU = "brenvald_yaratik_olu";
const OLU_MS = 86_400_000;
const OLU_EN_COK = 500;
const HEDEF = 153;
const YENILE_MS = 120_000;
const ETK_YAKIN = 6;

// Killed ones

const yeri = ([x, y]: Readonly<Nokta>) => `${x.toFixed(2)},${y.toFixed(2)}`;
function oluler(simdi = Date.now()): Map<string, number> {
  const kayit = Object.entries(depo.json<Record<string, number>>(OLU) ?? {});
  return new Map(kayit.filter(([, t]) => simdi - t < OLU_MS));
}
/** The creature is dead: it leaves the map, and stays away for a day. */
export function yaratikOldu(y: Yaratik): void {
  const i = M.YARATIK.indexOf(y);
  if (i >= 0) M.YARATIK.splice(i, 1);
  const liste = [...oluler(), [yeri(y.o), Date.now()] as const].sort((a, b) => a[1] - b[1]);
  depo.yaz(OLU, JSON.stringify(Object.fromEntries(liste.slice(-OLU_EN_COK))));
  ciz();
}

// Laying them out

const ev = (y: Yer) => !y.kopya && !y.gercek;
const kaleli = (y: Yer) => y.us || y === M.benim;

/** The home country's places. Both draws of a place are taken, whatever becomes of them. */
export function evYaratiklari(yerler: readonly Yer[], cek: () => number, dolu: (y: Yer) => boolean): Yaratik[] {
  return yerler.filter(ev).flatMap((yer) => {
    const [var_, n] = [cek(), cek()];
    return var_ > 0.0474375 || dolu(yer) ? [] : [{ o: yer.o, ilce: yer, sv: yaratikDuzeyi(n) }];
  });
}

/** Those of squares at which somebody looks for the first time: none stands on a mine, or under a castle. */
function yaratikAc(yeni: ReadonlySet<number>, kutu: Readonly<Kutu>): void {
  const { yaratik } = dunyaVerisi()!;
  const olu = oluler();
  const madende = (o: Nokta) => hucrede(M.KAYNAK, o).some((m) => m.o[0] === o[0] && m.o[1] === o[1]);
  const gelen = kayitlar(yaratik, yeni, (o, ilce, i): Yaratik => ({ o, ilce, sv: yaratik.sv[i]! })).filter(
    ({ o }) => !madende(o) && !olu.has(yeri(o)),
  );
  kaleAltiTemizle([], gelen, kutu);
  M.YARATIK.push(...gelen);
}

/** Right after the first mines, before the own castle's place is known. */
function ilkler(): void {
  const maden = new Set<Konak>(M.KAYNAK.map((m) => m.ilce));
  const olu = oluler();
  const hepsi = evYaratiklari(M.ILCE, yaratikCekilisi(4242, madenPenceresi()), (y) => kaleli(y) || maden.has(y));
  M.YARATIK.push(...hepsi.filter((y) => !olu.has(yeri(y.o))));
}

// Life

let gosterilen: Yaratik | undefined;
/** The beginner's guide points at this one. */
export function yaratikGosterildi(y: Yaratik | undefined): void {
  gosterilen = y;
}
/** Those to which the player sends an army, or is about to, stay as they were shown to him. */
function hedefler(): Set<Yaratik | undefined> {
  const yollar = [M.plan, M.konvoy?.r, ...M.ARKA.map((a) => a.r)];
  return new Set([gosterilen, ...yollar.map((r) => (r?.tur === "canavar" ? r.yaratik : undefined))]);
}
const rastgele = <T>(liste: readonly T[]): T => liste[Math.floor(Math.random() * liste.length)]!;

function yenile(): void {
  if (!M.YARATIK.length) return;
  const kalan = hedefler();
  /** Of the whole world's: most of those that leave are ones at which nobody has looked yet. */
  const hepsi = Math.max(M.YARATIK.length, dunyaVerisi()?.yaratik.sv.length ?? 0);
  for (let k = 0; k < 8 && M.YARATIK.length > 20; k++) {
    const i = Math.floor(Math.random() * hepsi);
    if (i < M.YARATIK.length && !kalan.has(M.YARATIK[i])) M.YARATIK.splice(i, 1);
  }
  if (hepsi < HEDEF) {
    const dolu = new Set<Konak>([...M.KAYNAK, ...M.YARATIK].map((x) => x.ilce));
    const olu = oluler();
    const engelli = new Set<Konak>(M.ENGEL.map((e) => e.ilce));
    const bos = (y: Yer) => !kaleli(y) && !dolu.has(y) && !engelli.has(y) && !olu.has(yeri(y.o)) && uzak(y.o) >= 1.25;
    const adaylar = M.ILCE.filter(bos);
    while (M.YARATIK.length < HEDEF && adaylar.length) {
      const yer = rastgele(adaylar);
      adaylar.splice(adaylar.indexOf(yer), 1);
      M.YARATIK.push({ o: yer.o, ilce: yer, sv: yaratikDuzeyi(Math.random()) });
    }
  }
  kaleAltiTemizle();
  etkinlikYerlestir();
  ciz();
}
const uzak = (o: Nokta) => Math.hypot(o[0] - M.benim!.o[0], o[1] - M.benim!.o[1]);

const EN_UZAK_KM = 2400;
/** The nearest creatures to a point, the nearest first. It looks around in growing circles until it has found so many. */
export function enYakinlar(o: Nokta, kac: number, uygun: (y: Yaratik) => boolean): Yaratik[] {
  for (let km = 220; ; km *= 2) {
    bak(cevresi(o, km));
    const en: { y: Yaratik; u: number }[] = [];
    for (const y of M.YARATIK) {
      const u = (y.o[0] - o[0]) ** 2 + (y.o[1] - o[1]) ** 2;
      if ((en.length === kac && u >= en[kac - 1]!.u) || !uygun(y)) continue;
      const i = en.findIndex((e) => u < e.u);
      en.splice(i < 0 ? en.length : i, 0, { y, u });
      en.length = Math.min(en.length, kac);
    }
    if ((en.length === kac && en[kac - 1]!.u <= km * km) || km >= EN_UZAK_KM) return en.map((e) => e.y);
  }
}

// Events that pay for creatures of one level

export type YaratikEtkinligi = Awaited<ReturnType<typeof BV.yaratikEtk>>[number];
let etkinlikler: readonly YaratikEtkinligi[] = [];
/** Of several for one level the first that still has a gift for the player. */
export const yaratikEtkinligi = (sv: number): YaratikEtkinligi | undefined =>
  etkinlikler.find((e) => e.sv === sv && (!e.kisiHak || e.benAdet < e.kisiHak)) ?? etkinlikler.find((e) => e.sv === sv);

/** Enough creatures of the events' levels stand near every castle. */
function etkinlikYerlestir(): void {
  if (!etkinlikler.length || !M.benim) return;
  const kalan = hedefler();
  const yakinlar = enYakinlar(M.benim.o, 40, (y) => !kalan.has(y));
  const duzeyler = new Set(etkinlikler.map((e) => e.sv));
  for (const { sv } of etkinlikler) {
    const eksik = ETK_YAKIN - yakinlar.filter((y) => y.sv === sv).length;
    for (const y of yakinlar.filter((x) => !duzeyler.has(x.sv)).slice(0, Math.max(0, eksik))) y.sv = sv;
  }
}
export async function yaratikEtkYukle(): Promise<void> {
  etkinlikler = await BV.yaratikEtk().catch(() => etkinlikler);
  kareIste();
  await dunyaHazir(); // those that stand before are few and far apart
  etkinlikYerlestir();
  kareIste();
}

/** Stands right behind the first mines in the map's start. */
export function yaratikYerKur(): void {
  ilkler();
  bakilinca(yaratikAc);
  setInterval(yenile, YENILE_MS);
  void yaratikEtkYukle();
  setInterval(gizliyseBekle(yaratikEtkYukle), 60_000);
}
