// The commander's rules: table, names, levels, skills and experience. The server keeps the commander by these same rules.
import { BV } from "../bv";
import { adet, arasi, sayi } from "../yardimci";

export type KomutanGorunum = "kralice" | "kral";
export type KomutanKitap = "kk1" | "kk2" | "kk3";
type Alan = "sal" | "hiz" | "sav";

export interface Yetenek {
  ad: string;
  /** The level at which it opens. */
  esik: number;
  alan: Alan;
  deger: number;
  acik: boolean;
}

const YETENEK: { ad: string; esik: number; alan: Alan; enCok: number }[] = [
  { ad: "Aslan Yüreği", esik: 1, alan: "sal", enCok: 20 },
  { ad: "Kraliyet Yürüyüşü", esik: 10, alan: "hiz", enCok: 15 },
  { ad: "Kale Kalkanı", esik: 20, alan: "sav", enCok: 20 },
];

export const KOM_AYAR = {
  surum: 1,
  svEnCok: 40,
  gerekTaban: 200,
  yetenek: YETENEK,
  /** Share of a skill's highest percent that it gives at level 0. */
  taban: 0.2,
  xp: {
    zafer: 40,
    yenilgi: 12,
    toplu: 0.8,
    savunma: 20,
    dusme: 0.3,
    canavar: 30,
    etkinlik: 20,
    rEsik: 0.2,
    dusukFark: 5,
    dusukKat: 0.25,
    yeniGun: 3,
    ciftGun: 3,
    gunTaban: 5000,
    gunSv: 1000,
    yaratikSv: 400,
  },
  kitap: { kk1: 1000, kk2: 5000, kk3: 20_000 } as Record<KomutanKitap, number>,
  /** Most books that are read at once. */
  kitapAdet: 50,
  hosgeldin: { kk1: 3 },
  /** Chances in percent that a win drops a book. */
  dusum: { kk1: 10, kk2: 4, kk2KaleSv: 20, gunKitap: 6, etkIlk3: [3, 2, 1] },
  /** Requests that the server allows. */
  hiz: { al: 60, islem: 40, oyuncu: 60 },
  /** How long a loaded commander counts as fresh, in milliseconds. */
  tazelik: 60_000,
  /** The placeholder of a picture that did not load. */
  gecici: {
    kralice: { renk: "#b8326e", simge: "👸" },
    kral: { renk: "#2456a8", simge: "🤴" },
  } as Record<KomutanGorunum, { renk: string; simge: string }>,
};
export const KOM_GORUNUM: Record<KomutanGorunum, { ad: string; dosya: string }> = {
  kralice: { ad: "Kraliçe", dosya: "k1" },
  kral: { ad: "Kral", dosya: "k7" },
};
export const KOM_ESYA: Record<KomutanKitap, { ad: string; simge: string }> = {
  kk1: { ad: "Küçük Komutan Kitabı", simge: "📗" },
  kk2: { ad: "Orta Komutan Kitabı", simge: "📘" },
  kk3: { ad: "Büyük Komutan Kitabı", simge: "📕" },
};
export const KOM_HATA = {
  kapali: "Komutan şu an kapalı",
  gecersiz: "Geçersiz",
  secili: "Komutanını zaten seçtin",
  secimYok: "Önce komutanını seç",
  tavan: "Komutan tavanda: önce kaleni yükselt",
  kitapYok: "Yeterli kitap yok",
  cokSik: "Çok sık",
};

export function komutanGorunumVar(g: unknown): g is KomutanGorunum {
  return typeof g === "string" && Object.hasOwn(BV.KOM_GORUNUM, g);
}
export function komutanAd(g: unknown): string {
  return BV.komutanGorunumVar(g) ? BV.KOM_GORUNUM[g].ad : "";
}
/** Whether a text can be the key by which the server knows a repeated request. */
export function komutanIkGecerli(ik: unknown): boolean {
  return typeof ik === "string" && /^[a-z0-9-]{8,40}$/.test(ik);
}

const tam = (x: unknown, enAz: number, enCok: number) => arasi(Math.floor(sayi(Number(x), enAz)), enAz, enCok);
const seviye = (sv: unknown) => tam(sv, 1, BV.KOM_AYAR.svEnCok);
const birOndalik = (x: number) => Math.round(x * 10) / 10;

/** Experience that it takes to pass a level. */
export function komutanGerek(sv: number): number {
  const l = Math.floor(sayi(Number(sv)));
  return l < 1 || l >= BV.KOM_AYAR.svEnCok ? 0 : Math.round(BV.KOM_AYAR.gerekTaban * l * (1 + l / 10));
}
/** The commander cannot outgrow the castle. */
export function komutanTavan(kaleSv: number): number {
  return seviye(kaleSv);
}
function gerekToplami(bas: number, son: number): number {
  let t = 0;
  for (let l = bas; l < son; l++) t += BV.komutanGerek(l);
  return t;
}

export interface KomutanSeviye {
  sv: number;
  xp: number;
  /** Levels gained. */
  atladi: number;
}
/** The level that an amount of experience leads to. At the cap the bar fills up and holds no more. */
export function komutanSeviye(sv: number, xp: number, tavan: number): KomutanSeviye {
  const bas = seviye(sv);
  const son = Math.max(bas, seviye(tavan));
  let l = bas;
  let kalan = adet(xp);
  while (l < son && kalan >= BV.komutanGerek(l)) kalan -= BV.komutanGerek(l++);
  return { sv: l, xp: l === son ? Math.min(kalan, BV.komutanGerek(l)) : kalan, atladi: l - bas };
}
/** Adds experience; `eklenen` is the part of it that the cap let in. */
export function komutanXpEkle(
  sv: number,
  xp: number,
  eklenen: number,
  tavan: number,
): KomutanSeviye & { eklenen: number } {
  const y = BV.komutanSeviye(sv, adet(xp) + adet(eklenen), tavan);
  return { ...y, eklenen: Math.max(0, gerekToplami(seviye(sv), y.sv) + y.xp - adet(xp)) };
}
/** How many books of a kind (1 to 3) bring the commander to its cap. */
export function komutanKitapSay(sv: number, xp: number, tavan: number, tur: number): number {
  const l = seviye(sv);
  const son = seviye(tavan);
  if (l >= son) return 0;
  const kitap = BV.KOM_AYAR.kitap[`kk${tam(tur, 1, 3)}` as KomutanKitap];
  return Math.max(1, Math.ceil((gerekToplami(l, son) - adet(xp)) / kitap));
}

/** What the skills of a level give. A closed skill shows the value with which it will open. */
export function komutanBonus(sv: number): Record<Alan, number> & { yetenek: Yetenek[] } {
  const l = tam(sv, 0, BV.KOM_AYAR.svEnCok);
  const sonuc = { sal: 0, hiz: 0, sav: 0, yetenek: [] as Yetenek[] };
  for (const { ad, esik, alan, enCok } of BV.KOM_AYAR.yetenek) {
    const pay = BV.KOM_AYAR.taban + ((1 - BV.KOM_AYAR.taban) * Math.max(l, esik)) / BV.KOM_AYAR.svEnCok;
    const deger = birOndalik(enCok * pay);
    const acik = l >= esik;
    sonuc.yetenek.push({ ad, esik, alan, deger, acik });
    if (acik) sonuc[alan] = birOndalik(sonuc[alan] + deger);
  }
  return sonuc;
}
const kat = (yuzde: number) => Math.round((1 + yuzde / 100) * 10_000) / 10_000;
export function komKatSal(sv: number): number {
  return kat(BV.komutanBonus(sv).sal);
}
export function komKatSav(sv: number): number {
  return kat(BV.komutanBonus(sv).sav);
}
export function komHizYuzde(sv: number): number {
  return BV.komutanBonus(sv).hiz;
}
/** A table of percents with a multiplier on top. */
export function komBonusTablo<K extends string>(tablo: Record<K, number>, carpan?: number | null): Record<K, number> {
  const f = sayi(Number(carpan ?? 1), 1);
  const sonuc = { ...tablo };
  if (f !== 1) for (const k in sonuc) sonuc[k] = Math.round(100 * ((1 + sayi(tablo[k]) / 100) * f - 1));
  return sonuc;
}

export interface KomutanSavasi {
  /** Size of the army, and the limit by which it is measured. */
  n: number;
  sinir: number;
  ayniIttifak?: boolean;
  yeniHesap?: boolean;
  /** Today's earlier battles against the same opponent. */
  ciftSay?: number;
  karsiSv: number;
  benSv: number;
  yon?: string;
  kazandi?: boolean;
  toplu?: boolean;
}
type XpYok = "ittifak" | "yeni" | "az" | "cift";
/** Experience of a battle, or the reason why there is none. */
export function komutanSavasXp(s: KomutanSavasi): { xp: number; yok: XpYok | null } {
  const a = BV.KOM_AYAR.xp;
  const doluluk = Math.min(1, Math.max(0, sayi(s.n)) / Math.max(1, sayi(s.sinir)));
  const engeller: [boolean | undefined, XpYok][] = [
    [s.ayniIttifak, "ittifak"],
    [s.yeniHesap, "yeni"],
    [doluluk < a.rEsik, "az"],
    [sayi(s.ciftSay) >= a.ciftGun, "cift"],
  ];
  const yok = engeller.find(([gecerli]) => gecerli)?.[1];
  if (yok) return { xp: 0, yok };
  const karsi = tam(s.karsiSv, 1, 99);
  const [taban, pay] =
    s.yon === "sav" ? [a.savunma, s.kazandi ? 1 : a.dusme] : [s.kazandi ? a.zafer : a.yenilgi, s.toplu ? a.toplu : 1];
  const dusuk = karsi < tam(s.benSv, 1, 99) - a.dusukFark ? a.dusukKat : 1;
  return { xp: Math.round(taban * karsi * doluluk * pay * dusuk), yok: null };
}
/** Experience of a win over a creature, or over a timed map event. */
export function komutanCanavarXp(sv: number, etkinlik = false): number {
  return Math.round((etkinlik ? BV.KOM_AYAR.xp.etkinlik : BV.KOM_AYAR.xp.canavar) * tam(sv, 1, 99));
}
export function komutanGunTavan(sv: number): { savas: number; yaratik: number; kitap: number } {
  const l = tam(sv, 1, 99);
  const { gunTaban, gunSv, yaratikSv } = BV.KOM_AYAR.xp;
  return { savas: gunTaban + gunSv * l, yaratik: yaratikSv * l, kitap: BV.KOM_AYAR.dusum.gunKitap };
}
/** The books that a win drops. `zar(n)` draws a number below n. */
export function komutanKitapZar(zar: (n: number) => number, kaleSv: number): { kk1: number; kk2: number } {
  const d = BV.KOM_AYAR.dusum;
  const dustu = (yuzde: number) => Number(zar(1000) < Math.round(10 * yuzde));
  return { kk1: dustu(d.kk1), kk2: tam(kaleSv, 1, 99) >= d.kk2KaleSv ? dustu(d.kk2) : 0 };
}
