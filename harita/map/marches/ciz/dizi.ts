// Who walks where in an army: rows of figures behind their leader, in units of the formation. Pure.
import { isi } from "../../../core/kural/sefer-turleri";
import type { Ordu } from "../../../core/tipler";
import { adet } from "../../../core/yardimci";
import type { Yuruyen } from "../kayitlar";

export type FigurTuru =
  "yoldas" | "gergedan" | "at" | "ari" | "koc" | "karinca" | "gozcu" | "brenvald" | "kucuk" | "araba" | `d_${string}`;
/** `boyunca` is 0 at the head and negative behind it, `yana` 0 on the road's middle and positive to the right. */
export type Satir = readonly [tur: FigurTuru, boyunca: number, yana: number, boy: number];

export const devMi = (t: FigurTuru): boolean => t === "brenvald" || t === "kucuk";
export const ucanMi = (t: FigurTuru): boolean => t === "ari" || t === "d_kartal";
/** A companion, one's own or an ally's. */
export const dostMu = (t: FigurTuru): boolean => t === "yoldas" || t.startsWith("d_");
/** Soldiers on foot. */
export const yayaMi = (t: FigurTuru): boolean =>
  !dostMu(t) && !devMi(t) && !ucanMi(t) && t !== "araba" && t !== "gozcu";

const BIRIM_BOY = 32;
const ARI_EN = 45;
const SIRA_ARA = 41.4;
const YAN_ARA = 44.64;
/** The kinds that can walk, in the order of their rows. Carriers are never drawn. */
const KARA = ["koc", "at", "gergedan"] as const;

/** Rows of a kind, and figures in each, by the army's size. */
const suruSira = (toplam: number): number => (toplam >= 120_000 ? 5 : toplam >= 50_000 ? 4 : 3);

const diziler = new Map<string, readonly Satir[]>();
export function suruDizi(ordu?: Ordu): readonly Satir[] {
  const n = suruSira(Object.values(ordu ?? {}).reduce((s, x) => s + adet(x), 0));
  const bos = !Object.values(ordu ?? {}).some((x) => adet(x) > 0);
  const var_ = (k: keyof Ordu) => bos || adet(ordu?.[k]) > 0;
  const ari = var_("ari");
  const kara: readonly FigurTuru[] = KARA.filter(var_);
  const turler = kara.length || ari ? kara : (["koc"] as const);
  const anahtar = `${n}|${turler.join()}|${ari}`;
  const eski = diziler.get(anahtar);
  if (eski) return eski;

  const dizi: Satir[] = [["yoldas", 0, 0, 62]];
  let son = -70 + SIRA_ARA;
  for (const tur of turler)
    for (let k = 0; k < n; k++) {
      son -= SIRA_ARA;
      for (let r = 0; r < n; r++) dizi.push([tur, son, (r - (n - 1) / 2) * YAN_ARA, BIRIM_BOY]);
    }
  if (ari) {
    const w = turler.length ? ((n - 1) / 2) * YAN_ARA : 0;
    if (!turler.length) son = -70 - 3 * BIRIM_BOY;
    const adim = Math.max(1.3 * BIRIM_BOY, (-62 - son) / 9);
    for (let a = -62 - adim; a >= son - 1; a -= adim)
      for (const yan of [-1, 1]) dizi.push(["ari", a, yan * (w + 0.75 * ARI_EN), BIRIM_BOY]);
  }
  diziler.set(anahtar, dizi);
  return dizi;
}

const devliler = new WeakMap<readonly Satir[], Map<string, readonly Satir[]>>();
/** A rally: a giant for each member, the troops behind them. The first row is the one that leads. */
export function brenvaldDizi(tur: "brenvald" | "kucuk", ordu?: Ordu, uye = 1): readonly Satir[] {
  const m = Math.min(10, Math.max(1, Math.round(uye) || 1));
  const suru = suruDizi(ordu);
  const hazir = devliler.get(suru) ?? new Map<string, readonly Satir[]>();
  devliler.set(suru, hazir);
  const dizi = hazir.get(tur + m) ?? devDizi(tur, suru, m);
  hazir.set(tur + m, dizi);
  return dizi;
}
function devDizi(tur: "brenvald" | "kucuk", [, ...suru]: readonly Satir[], m: number): readonly Satir[] {
  const sira = m <= 3 ? 1 : m === 4 ? 2 : Math.ceil(m / 3);
  const devler: Satir[] = [];
  let ilk = 0;
  for (let a = 0; a < sira; a++) {
    const adetler = Math.floor(m / sira) + (a < m % sira ? 1 : 0);
    if (!a) ilk = adetler;
    for (let k = 0; k < adetler; k++) devler.push([tur, a ? -90 * a : 0, 195 * (k - (adetler - 1) / 2), 152]);
  }
  const [lider] = devler.splice(Math.floor((ilk - 1) / 2), 1);
  const geri = 56 + 90 * (sira - 1);
  return [lider!, ...devler, ...suru.map(([t, a, c, s]): Satir => [t, a - geri, c, s])];
}

const sikilar = new WeakMap<readonly Satir[], readonly Satir[]>();
/** The formation of an army on the road, closed up. */
export function duzen({ r }: Pick<Yuruyen, "r">): readonly Satir[] {
  const dizi =
    isi(r).dusman === "gozcu"
      ? suruDizi()
      : r.toplu
        ? brenvaldDizi(r.toplu === 3 ? "kucuk" : "brenvald", r.ordu, r.topluN ?? 1)
        : suruDizi(r.ordu);
  let siki = sikilar.get(dizi);
  if (!siki) {
    siki = dizi.map(([t, a, c, s]): Satir => [t, a * 0.85, c * 0.4, s]);
    sikilar.set(dizi, siki);
  }
  return siki;
}
export const duzenBoy = (dizi: readonly Satir[]): number =>
  dizi.length < 2 ? 160 : Math.max(160, 40 - Math.min(0, ...dizi.map((s) => s[1])));

/** Two more soldiers who march behind the last row, a little outside of it: they carry the banners. */
function sancaktarlar(dizi: readonly Satir[]): Satir[] {
  const yaya = dizi.filter((s, i) => i && yayaMi(s[0]));
  if (!yaya.length) return [];
  const boyunca = [...new Set(yaya.map((s) => s[1]))].sort((a, b) => a - b);
  const son = boyunca[0]!;
  const ara = boyunca.length > 1 ? boyunca[1]! - son : 34;
  const sira = yaya.filter((s) => s[1] === son).sort((a, b) => a[2] - b[2]);
  const [sol, sag] = [sira[0]!, sira.at(-1)!];
  const orta = (sol[2] + sag[2]) / 2;
  return [
    [sol[0], son - ara, Math.min(sol[2], orta) - 0.7 * ara, sol[3]],
    [sag[0], son - ara, Math.max(sag[2], orta) + 0.7 * ara, sag[3]],
  ];
}

const sancaklilar = new WeakMap<readonly Satir[], readonly Satir[]>();
/** A formation with those who carry the banners behind it. */
export function sancakli(sade: readonly Satir[]): readonly Satir[] {
  let dizi = sancaklilar.get(sade);
  if (!dizi) {
    dizi = [...sade, ...sancaktarlar(sade)];
    sancaklilar.set(sade, dizi);
  }
  return dizi;
}

// The ring around a creature

/** The leader stands a little outside of it. */
export const LIDER_PAY = 1.12;
/** Seconds in which an army spreads out. */
export const ACILMA_SN = 1.3;
const HALKA_EN_COK = 16;
export const acilma = (n: number): number => {
  const w = Math.min(1, Math.max(0, n / ACILMA_SN));
  return w * w * (3 - 2 * w);
};

/** Who stands in the ring: all, or the leader and an even choice of the others. */
export function halkadakiler<T>(dizi: readonly T[]): T[] {
  if (dizi.length <= HALKA_EN_COK) return [...dizi];
  const son = dizi.length - 1;
  const secilen = Array.from(
    { length: HALKA_EN_COK - 1 },
    (_, j) => dizi[1 + Math.floor((j * son) / (HALKA_EN_COK - 1))]!,
  );
  return [dizi[0]!, ...secilen];
}

/**
 * Where the `j`-th of `sayi` stands after `n` seconds: the angle in the ring and the share of its radius. The leader keeps the
 * side `f` from which the army came, the others go round to both sides.
 */
export function halkaYeri(j: number, sayi: number, n: number, f: number): [aci: number, yaricap: number] {
  if (!j) return [f, LIDER_PAY];
  const yan = j % 2 ? 1 : -1;
  const aci = f + ((yan * Math.ceil(j / 2)) / Math.ceil((sayi - 1) / 2)) * Math.PI * acilma(n);
  const t = 3 * (n - 1.5);
  const atilir = t > 0 && j % 3 === Math.floor(t) % 3;
  return [aci, atilir ? 1 - 0.2 * Math.abs(Math.sin(Math.PI * t)) : 1];
}
