// The beginner's guide, as far as it can be told without a screen: which step is shown, whether the guide shows at all, and
// when the server is asked to pay.
import { BV } from "../core/bv";
import type { RehberEki } from "../core/kural/insaat";
import type { Durum, Ordu } from "../core/tipler";
import { askerToplam, sayi } from "../core/yardimci";

export interface RehberKaydi {
  /** The step that the server counts as current; missing before its first reply. */
  adim?: number;
  ek?: RehberEki;
  /** Closed for good. */
  kapat?: 1;
  /** A farm's "Yükselt" was pressed; what came of it, the server tells. */
  cftBasti?: 1;
}

export interface Adim {
  /** Its icon on the sheet. */
  simge: number;
  /** Where it begins in the courtyard, and the button of the card there that comes next. */
  hedef?: string;
  sonra?: "d1" | "d2";
  /** What to press on the way: the first of them that can be pressed. */
  dugmeler: readonly string[];
  /** Under way. */
  suruyor?: (d: Durum, r: RehberKaydi) => boolean;
}

/** A building is raised from its card; other buildings' cards and windows are no help. */
const bina = (simge: number, kod: string, hedef: string): Adim => ({
  simge,
  hedef,
  sonra: "d2",
  dugmeler: [`#ypen.yuk-${kod} .yy`, `body:has(${hedef}.secili) #d2`],
  suruyor: (d) => BV.insaatlar(d).some((i) => i.kod === kod),
});
const KALE = bina(0, "kale", "#minikale");

/** The steps of `REHBER`, by their keys. */
export const ADIMLAR: Readonly<Record<string, Adim>> = {
  kale2: KALE,
  ciftlik: { simge: 1, hedef: ".cfb", dugmeler: ["#cfpen [data-y]"], suruyor: (_, r) => !!r.cftBasti },
  asker: {
    simge: 2,
    hedef: '.b[data-i="0"]',
    sonra: "d1",
    dugmeler: ["#uret .ue", "body:has(.b.mini.secili) #d1"],
    suruyor: (d) => Object.values(d.kuyruk ?? {}).some((k) => k?.bitis),
  },
  canavar: { simge: 3, dugmeler: ["#rapor.yaratik #og", "#panel .yaratik #git"] },
  kale3: KALE,
  isim: { simge: 4, dugmeler: ["#bvkk .ep", "#bvprofil [data-is=ad]"] },
  hastane: bina(5, "tamir", '.b[data-i="6"]'),
  destek: {
    ...bina(6, "destek", '.bx[data-k="destek"]'),
    suruyor: (d) => !!d.dstQ?.bitis,
  },
  depo: bina(7, "depo", '.b[data-i="4"]'),
  ittifak: { simge: 6, dugmeler: ["#bvik [data-is=katil]", "body:not(:has(.bvkat.acik)) #bvmenu [data-y=ittifak]"] },
};

/** Whose castle has its name is asked for the address alone, and led past the name. */
const EPOSTA: Adim = { simge: 4, dugmeler: ["#bvkk .ep", '#bvprofil [data-i="hkayit"]'] };
export const epostaKaldi = (k: string | undefined, { ek }: RehberKaydi): boolean =>
  k === "isim" && !!ek?.ad && !ek.eposta;
export const adimi = (k: string, r: RehberKaydi): Adim => (epostaKaldi(k, r) ? EPOSTA : ADIMLAR[k]!);

/** Where the guide takes its leave: with others, the game goes on. It brings nothing, and the server knows nothing of it. */
export const ITTIFAK = "ittifak";

/** The key of a step; past the last one there is none. */
export const anahtar = (n: number): string | undefined => BV.REHBER[n]?.[0];

/** The step that the player sees: what is done or under way needs no more showing. */
export function gorunenAdim(d: Durum, r: RehberKaydi): number {
  let n = r.adim ?? 0;
  for (let k = anahtar(n); k; k = anahtar(++n)) {
    // These two only the server can tell.
    const bitti = k !== "canavar" && k !== "isim" && BV.rehberTamam(d, n, r.ek);
    if (!bitti && !ADIMLAR[k]?.suruyor?.(d, r)) break;
  }
  return n;
}

/** Everybody is on the road: the fourth step goes on when they have fought, or are back. */
export function orduYolda(d: Durum, disarda: Ordu | null | undefined): boolean {
  const yolda = askerToplam(disarda ?? {});
  return yolda > 0 && askerToplam(d.suru) <= yolda;
}

const SAAT_6 = 21_600_000;
const kalesi = (d: Durum) => sayi(d.kale, 1);

/** The guide is over for this player: he went through it, outgrew it or sent it away. */
export function rehberBitti(d: Durum, r: RehberKaydi): boolean {
  const sv = kalesi(d);
  return sv > 6 || (sv > 5 && r.adim === undefined) || (sv >= 3 && !!r.kapat) || (r.adim ?? 0) >= BV.REHBER.length;
}
/** Who went through it and still plays alone is shown to the alliances. */
export const ittifakaCagir = (d: Durum, r: RehberKaydi, ittifakli: boolean): boolean =>
  (r.adim ?? 0) >= BV.REHBER.length && !r.kapat && !ittifakli && kalesi(d) <= 6;
/** A beginner who closes it has his peace for some hours. */
export const rehberSusuyor = (d: Durum, kapanma: number, simdi: number): boolean =>
  kalesi(d) < 3 && simdi - kapanma < SAAT_6;

interface Sorgu {
  /** When the server was last asked. */
  son: number;
  /** The finished step that it was last asked to pay. */
  adim: number | undefined;
}
/** Whether the server is to be asked now: about a finished step at once, about what only it knows from time to time. */
export function sorulacak(d: Durum, r: RehberKaydi, { son, adim }: Sorgu, simdi: number): "odul" | "haber" | false {
  const k = r.adim ?? 0;
  const tamam = BV.rehberTamam(d, k, r.ek);
  if (tamam && adim !== k && simdi - son > 3000) return "odul";
  const gorunen = gorunenAdim(d, r);
  const bekleyen = tamam || gorunen > k || ["ciftlik", "isim"].includes(anahtar(gorunen) ?? "");
  return bekleyen && simdi - son > 30_000 && "haber";
}
