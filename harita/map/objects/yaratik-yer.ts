// Where the creatures stand: the same ones for everybody in a six-hour window, but for those that this device has killed.
import { BV } from "../../core/bv";
import { depo } from "../../core/yardimci";
import type { Adimlar, Konak, Yaratik, Yer } from "../dunya/kayitlar";
import { kutudaMi, type Nokta } from "../dunya/koordinat";
import { altNoktalar, yerSira } from "../dunya/noktalar";
import { dogrusal, ozet, pay1, pay2, pencereNo, pencereTohumu } from "../dunya/tohum";
import { izgara } from "../dunya/uzam";
import { ciz, kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { parcala } from "../engine/parca";
import { gizliyseBekle } from "../engine/sayfa";
import { dunyaHazir, uzagaBakilinca, YAKIN } from "../yerler/dunya";
import { kaleAltiTemizle, UZAK } from "../yerler/maden";

const OLU = "brenvald_yaratik_olu";
const OLU_MS = 86_400_000;
const OLU_EN_COK = 500;
const HEDEF = 153;
const YENILE_MS = 120_000;
const ETK_YAKIN = 6;

/** The window of this visit: creatures don't change under the player's eyes. */
let pencere: number | undefined;
const cekilis = (k: number) => {
  pencere ??= pencereNo();
  return dogrusal(pencereTohumu(k, pencere));
};
const duzey = (pay: number) => 1 + Math.floor(pay * pay * 30);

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

const ev = (y: Yer) => !y.uzak && !y.kopya && !y.gercek;
const kaleli = (y: Yer) => y.us || y === M.benim;
function duranlar(): Set<Konak> {
  return new Set([...M.KAYNAK, ...M.YARATIK].map((x) => x.ilce));
}

/** The home country's places. Both draws of a place are taken, whatever becomes of them. */
export function evYaratiklari(yerler: readonly Yer[], cek: () => number, dolu: (y: Yer) => boolean): Yaratik[] {
  return yerler.filter(ev).flatMap((yer) => {
    const [var_, n] = [cek(), cek()];
    return var_ > 0.0474375 || dolu(yer) ? [] : [{ o: yer.o, ilce: yer, sv: duzey(n) }];
  });
}

/**
 * Those of the rest of the world, where `gerek` says so. They come all at once, so that none shows under a castle and leaves
 * again.
 */
function* uzakUret(gerek: (x: number, y: number) => boolean): Adimlar<Yaratik[]> {
  const yeni: Yaratik[] = [];
  const dolu = duranlar();
  const olu = oluler();
  yield;
  const koy = (ilce: Konak, sv: number) => {
    if (dolu.has(ilce)) return;
    dolu.add(ilce);
    if (!olu.size || !olu.has(yeri(ilce.o))) yeni.push({ o: ilce.o, ilce, sv });
  };
  /** The list's squares are laid along with it: for all at once they take longer than a frame. */
  function* ara(): Adimlar {
    izgara(yeni);
    yield;
  }
  const uzaklar = M.ILCE.filter((y) => y.uzak && !y.kopya);
  let cek = cekilis(9191);
  for (const [i, yer] of uzaklar.entries()) {
    if (i % 400 === 399) yield* ara();
    const [var_, n] = [cek(), cek()];
    if (var_ <= 0.06339375 && !yer.us && gerek(...yer.o)) koy(yer, duzey(n));
  }
  cek = cekilis(7331);
  for (const [i, yer] of [...M.ILCE].entries()) {
    if (i % 200 === 199) yield* ara();
    if (kaleli(yer) || yer.kopya || yer.gercek) continue;
    const alt = altNoktalar(yer, yerSira(yer, i));
    const sayi = alt?.sayi ?? 0;
    for (let j = 0; j < sayi; j++) {
      const var_ = cek(); // half a million times: no array for the two
      const n = cek();
      if (var_ <= 0.06339375 && gerek(alt!.x(j), alt!.y(j))) koy(alt!.nokta(j), duzey(n));
    }
  }
  const dolgu = UZAK.dolgu?.yaratik;
  for (let i = 0; i < (dolgu?.sayi ?? 0); i++) {
    if (i % 400 === 399) yield* ara();
    if (!gerek(dolgu!.x(i), dolgu!.y(i))) continue;
    const h = ozet(dolgu!.n(i) + 9437189, pencere!);
    if (pay1(h) < 0.92) koy(dolgu!.nokta(i), duzey(pay2(h)));
  }
  yield* ara();
  kaleAltiTemizle([], yeni);
  return yeni;
}

function* ekle(yeni: readonly Yaratik[]): Adimlar {
  for (const [i, y] of yeni.entries()) {
    M.YARATIK.push(y);
    if (i % 5000 !== 4999) continue;
    izgara(M.YARATIK);
    yield;
  }
}

/** Right after the first mines, before the own castle's place is known. */
function ilkler(): void {
  const maden = new Set<Konak>(M.KAYNAK.map((m) => m.ilce));
  const olu = oluler();
  const hepsi = evYaratiklari(M.ILCE, cekilis(4242), (y) => kaleli(y) || maden.has(y));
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
  for (let k = 0; k < 8 && M.YARATIK.length > 20; k++) {
    const i = Math.floor(Math.random() * M.YARATIK.length);
    if (!kalan.has(M.YARATIK[i])) M.YARATIK.splice(i, 1);
  }
  if (M.YARATIK.length < HEDEF) {
    const dolu = duranlar();
    const olu = oluler();
    const engelli = new Set<Konak>(M.ENGEL.map((e) => e.ilce));
    const bos = (y: Yer) => !kaleli(y) && !dolu.has(y) && !engelli.has(y) && !olu.has(yeri(y.o)) && uzak(y.o) >= 1.25;
    const adaylar = M.ILCE.filter(bos);
    while (M.YARATIK.length < HEDEF && adaylar.length) {
      const yer = rastgele(adaylar);
      adaylar.splice(adaylar.indexOf(yer), 1);
      M.YARATIK.push({ o: yer.o, ilce: yer, sv: duzey(Math.random()) });
    }
  }
  kaleAltiTemizle();
  etkinlikYerlestir();
  ciz();
}
const uzak = (o: Nokta) => Math.hypot(o[0] - M.benim!.o[0], o[1] - M.benim!.o[1]);

/** The nearest creatures to a point, the nearest first. */
export function enYakinlar(
  o: Nokta,
  kac: number,
  uygun: (y: Yaratik) => boolean,
  liste: readonly Yaratik[] = M.YARATIK,
): Yaratik[] {
  const en: { y: Yaratik; u: number }[] = [];
  for (const y of liste) {
    const u = (y.o[0] - o[0]) ** 2 + (y.o[1] - o[1]) ** 2;
    if ((en.length === kac && u >= en[kac - 1]!.u) || !uygun(y)) continue;
    const i = en.findIndex((e) => u < e.u);
    en.splice(i < 0 ? en.length : i, 0, { y, u });
    en.length = Math.min(en.length, kac);
  }
  return en.map((e) => e.y);
}

// Events that pay for creatures of one level

export type YaratikEtkinligi = Awaited<ReturnType<typeof BV.yaratikEtk>>[number];
let etkinlikler: readonly YaratikEtkinligi[] = [];
export const yaratikEtkinligi = (sv: number): YaratikEtkinligi | undefined => etkinlikler.find((e) => e.sv === sv);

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
  etkinlikYerlestir();
  kareIste();
}

/** Stands right behind the first mines in the map's start. */
export function yaratikYerKur(): void {
  ilkler();
  const uzaklar = async (gerek: (x: number, y: number) => boolean) => {
    await parcala(ekle(await parcala(uzakUret(gerek))));
    ciz();
  };
  const ilk = () => {
    const { kutu } = UZAK;
    return uzaklar((x, y) => !kutu || kutudaMi(kutu, x, y));
  };
  const yakinlar = dunyaHazir().then(ilk, ilk);
  uzagaBakilinca(() => void yakinlar.then(() => uzaklar((x, y) => !kutudaMi(YAKIN, x, y))));
  setInterval(yenile, YENILE_MS);
  setTimeout(yaratikEtkYukle, 3500);
  setInterval(gizliyseBekle(yaratikEtkYukle), 60_000);
}
