// The shop's catalogue: everything that gems buy and every item that needs a name in the bag. The order is the shop's own.
import { BV } from "../bv";
import { aynen } from "../dil";
import type { Kaynak } from "../tipler";

export interface Urun {
  k: string;
  ad: string;
  /** Price in gems, today's discount taken off. */
  fiyat: number;
  /** The price before a running discount. */
  tamFiyat?: number;
  /** What a bundle's contents cost apart. */
  eskiFiyat?: number;
  yazi: string;
  /** Picture: gorsel/magaza-<res>.webp */
  res?: string;
  /** An emoji, or the markup of a picture where the item has one of its own. */
  simge: string;
  /** Opening it gives this much of a resource. */
  ver?: [Kaynak, number];
  /** Hours that its effect lasts. */
  saat?: number;
  /** Contents of a set; buying it puts them into the bag. */
  ic?: Record<string, number>;
  /** Given by the game only. */
  satilmaz?: boolean;
  avantaj?: boolean;
  /** Used on the world map. */
  harita?: boolean;
}

const resim = (yol: string) => `<img src="gorsel/${yol}.webp" alt="">`;

/** Speed-ups that work on one kind of job only; the game gives them away. */
const TEK_ISLIK: Urun[] = (
  [
    ["i", "İnşaat", "inşaatı"],
    ["e", "Eğitim", "eğitimi"],
    ["y", "İyileşme", "iyileşmeyi"],
  ] as const
).flatMap(([on, ad, isi]) =>
  (
    [
      [5, "5 dk", "5 dakika", 75, "hiz"],
      [60, "1 saat", "1 saat", 800, "hiz"],
      [480, "8 saat", "8 saat", 6_000, "hizb"],
      [1440, "24 saat", "24 saat", 16_500, "hizb"],
    ] as const
  ).map(([dk, sure, uzun, fiyat, res]) => ({
    k: `${on}hiz${dk}`,
    ad: `${ad} Hızlandırma · ${sure}`,
    fiyat,
    res,
    simge: "⏳",
    satilmaz: true,
    yazi: `Süren bir ${isi} ${uzun} kısaltır.`,
  })),
);

const TAKIM = { ky_migfer_1: 1, ky_zirh_1: 1, ky_kalkan_1: 1, ky_kilic_1: 1, ky_eldiven_1: 1, ky_cizme_1: 1 };

export const URUN: Urun[] = [
  {
    k: "hiz5",
    ad: "Hızlandırma · 5 dk",
    fiyat: 75,
    res: "hiz",
    simge: "⏳",
    yazi: "Süren bir inşaatı, eğitimi ya da iyileşmeyi 5 dakika kısaltır.",
  },
  {
    k: "hiz60",
    ad: "Hızlandırma · 1 saat",
    fiyat: 800,
    res: "hiz",
    simge: "⏳",
    yazi: "Süren bir inşaatı, eğitimi ya da iyileşmeyi 1 saat kısaltır.",
  },
  {
    k: "hiz",
    ad: "Hızlandırma · 2 saat",
    fiyat: 1500,
    res: "hiz",
    simge: "⏳",
    yazi: "En geç bitecek işi 2 saat kısaltır. Kale ekranında Hızlandır düğmesiyle de kullanılır.",
  },
  {
    k: "hiz480",
    ad: "Hızlandırma · 8 saat",
    fiyat: 6000,
    res: "hizb",
    simge: "⏳",
    yazi: "Süren bir inşaatı, eğitimi ya da iyileşmeyi 8 saat kısaltır.",
  },
  {
    k: "hiz1440",
    ad: "Hızlandırma · 24 saat",
    fiyat: 16500,
    res: "hizb",
    simge: "⏳",
    yazi: "Süren bir inşaatı, eğitimi ya da iyileşmeyi 24 saat kısaltır.",
  },
  ...TEK_ISLIK,
  {
    k: "ohiz",
    ad: "Ordu Hızlandırma",
    fiyat: 2000,
    res: "ohiz",
    simge: "💨",
    harita: true,
    yazi: "Yoldaki bir ordunun kalan yolunu yarıya indirir.",
  },
  {
    k: "tophiz24",
    ad: "Toplama Hızı +%25 · 24 saat",
    fiyat: 6000,
    res: "tophiz",
    simge: "⛏️",
    saat: 24,
    yazi: "Ordularının kaynak toplama hızı 24 saat boyunca %25 artar.",
  },
  {
    k: "kdem",
    ad: "Demir Sandığı",
    fiyat: 100,
    res: "kdem",
    simge: "📦",
    ver: ["dem", 20000],
    yazi: "Açınca 20.000 Demir verir.",
  },
  {
    k: "kate",
    ad: "Lav Sandığı",
    fiyat: 100,
    res: "kate",
    simge: "📦",
    ver: ["ate", 20000],
    yazi: "Açınca 20.000 Lav verir.",
  },
  {
    k: "kgum",
    ad: "Gümüş Sandığı",
    fiyat: 600,
    res: "kgum",
    simge: "📦",
    ver: ["gum", 20000],
    yazi: "Açınca 20.000 Gümüş verir.",
  },
  {
    k: "dem",
    ad: "Büyük Demir Sandığı",
    fiyat: 18000,
    res: "dem",
    simge: "🧰",
    ver: ["dem", 4000000],
    yazi: "Açınca 4.000.000 Demir verir.",
  },
  {
    k: "ate",
    ad: "Lav Varili",
    fiyat: 18000,
    res: "ate",
    simge: "🛢️",
    ver: ["ate", 4000000],
    yazi: "Açınca 4.000.000 Lav verir.",
  },
  {
    k: "avt",
    ad: "3'lü Kaynak Paketi",
    fiyat: 12500,
    res: "avt",
    simge: "🎁",
    avantaj: true,
    eskiFiyat: 25000,
    ic: { kdem: 50, kate: 50, kgum: 25 },
    yazi: "1.000.000 Demir, 1.000.000 Lav ve 500.000 Gümüş, 20.000'lik parçalar halinde. Üçünü ayrı almaya göre YARI fiyat.",
  },
  {
    k: "kalkan2",
    ad: "Kalkan · 2 saat",
    fiyat: 2500,
    res: "kalkan",
    simge: "🛡️",
    saat: 2,
    yazi: "Kalene 2 saat saldırılamaz. Saldırır ya da gözcü gönderirsen kalkar.",
  },
  {
    k: "kalkan3",
    ad: "Kalkan · 3 saat",
    fiyat: 3750,
    res: "kalkan",
    simge: "🛡️",
    saat: 3,
    yazi: "Kalene 3 saat saldırılamaz. Saldırır ya da gözcü gönderirsen kalkar.",
  },
  {
    k: "kalkan8",
    ad: "Kalkan · 8 saat",
    fiyat: 8000,
    res: "kalkan",
    simge: "🛡️",
    saat: 8,
    yazi: "Kalene 8 saat saldırılamaz. Saldırır ya da gözcü gönderirsen kalkar.",
  },
  {
    k: "kalkan12",
    ad: "Kalkan · 12 saat",
    fiyat: 10000,
    res: "kalkan",
    simge: "🛡️",
    saat: 12,
    yazi: "Kalene 12 saat saldırılamaz. Saldırır ya da gözcü gönderirsen kalkar.",
  },
  {
    k: "kalkan24",
    ad: "Kalkan · 24 saat",
    fiyat: 13000,
    res: "kalkanb",
    simge: "🛡️",
    saat: 24,
    yazi: "Kalene 24 saat saldırılamaz. Saldırır ya da gözcü gönderirsen kalkar.",
  },
  {
    k: "kalkan72",
    ad: "Kalkan · 72 saat",
    fiyat: 33000,
    res: "kalkanb",
    simge: "🛡️",
    saat: 72,
    yazi: "Kalene 72 saat saldırılamaz. Saldırır ya da gözcü gönderirsen kalkar.",
  },
  {
    k: "ikalkan",
    ad: "İttifak Kalkanı",
    fiyat: 60000,
    res: "ikalkan",
    simge: "🔰",
    yazi: "R4 ve R5 ittifak kulesinden açar: bütün üyeleri korur.",
  },
  {
    k: "isin",
    ad: "Işınlanma Taşı",
    fiyat: 12000,
    res: "isin",
    simge: "🌀",
    harita: true,
    yazi: "Kaleni haritada boş bir araziye taşır.",
  },
  {
    k: "adaisin",
    ad: "Ada Işınlanma Taşı",
    fiyat: 30000,
    res: "adaisin",
    simge: "🏝️",
    harita: true,
    yazi: "Bir adanı denizde başka bir yere taşır.",
  },
  {
    k: "geri",
    ad: "Geri Çağırma",
    fiyat: 1500,
    res: "geri",
    simge: "↩️",
    harita: true,
    yazi: "Yoldaki bir ordunu kalene geri çağırır.",
  },
  {
    k: "hizlicek",
    ad: "Hızlı Çek",
    fiyat: 6000,
    res: "hizlicek",
    simge: "⏪",
    harita: true,
    yazi: "Bütün ordularını anında kalene getirir.",
  },
  {
    k: "gozengel",
    ad: "Gözcü Engelleme Taşı",
    fiyat: 4000,
    res: "gozengel",
    simge: "🚫",
    yazi: "24 saat boyunca kalene gelen gözcüleri kör eder.",
  },
  {
    k: "ttas",
    ad: "Brenvald Taşı",
    fiyat: 3000,
    res: "ttas",
    simge: "🚩",
    harita: true,
    yazi: "Tek başına Brenvald kurar: gücün %20 artar, ordun 1 dakika sonra yola çıkar.",
  },
  {
    k: "ilac",
    ad: "Şifa İksiri",
    fiyat: 7000,
    res: "ilac",
    simge: "🧪",
    yazi: "Hastanedeki bütün yaralı askerlerini bedelsiz iyileştirir.",
  },
  {
    k: "telafi",
    ad: "Telafi Sandığı",
    fiyat: 0,
    res: "telafi",
    simge: "🎁",
    satilmaz: true,
    yazi: "Savunmada kaybettiğin askerlerin kaynaklarının bir kısmını geri verir.",
  },
  {
    k: "kristal2",
    ad: "Dost Kristali · 2 saat",
    fiyat: 3500,
    res: "kristal",
    simge: "💠",
    saat: 2,
    yazi: "Dostun seferdeyken de 2 saat kaleni savunur.",
  },
  {
    k: "kristal24",
    ad: "Dost Kristali · 24 saat",
    fiyat: 8000,
    res: "kristal",
    simge: "💠",
    saat: 24,
    yazi: "Dostun seferdeyken de 24 saat kaleni savunur.",
  },
  {
    k: "psayfa",
    ad: "Parşömen Sayfası",
    fiyat: 3000,
    simge: resim("dost/psayfa"),
    satilmaz: true,
    yazi: "Demircide kıyafet dövmeye yarar.",
  },
  {
    k: "pstakim",
    ad: "Parşömen Takımı",
    fiyat: 90000,
    simge: resim("dost/psayfa"),
    satilmaz: true,
    ic: { psayfa: 30, _pars1: 1 },
    yazi: "30 Parşömen Sayfası.",
  },
  {
    k: "dt1",
    ad: "Mücevher Sv 1",
    fiyat: 40000,
    simge: resim("mg/dost-tasi"),
    yazi: "Dostunun ya da komutanının kıyafet yuvasına takılır: +%10.",
  },
  {
    k: "dt2",
    ad: "Mücevher Sv 2",
    fiyat: 80000,
    simge: resim("dost/dt2"),
    satilmaz: true,
    yazi: "Kıyafet yuvasına takılır: +%20.",
  },
  {
    k: "dt3",
    ad: "Mücevher Sv 3",
    fiyat: 200000,
    simge: resim("dost/dt3"),
    satilmaz: true,
    yazi: "Kıyafet yuvasına takılır: +%30.",
  },
  {
    k: "dt4",
    ad: "Mücevher Sv 4",
    fiyat: 440000,
    simge: resim("dost/dt4"),
    satilmaz: true,
    yazi: "Kıyafet yuvasına takılır: +%40.",
  },
  {
    k: "dt5",
    ad: "Mücevher Sv 5",
    fiyat: 840000,
    simge: resim("dost/dt4"),
    satilmaz: true,
    yazi: "Kıyafet yuvasına takılır: +%50.",
  },
  {
    k: "dttakim",
    ad: "Mücevher Takımı",
    fiyat: 720000,
    simge: resim("mg/kristal-takimi"),
    ic: { dt1: 18 },
    yazi: "18 Mücevher Sv 1: dostunun bütün yuvaları için.",
  },
  {
    k: "kytakim",
    ad: "Dost Kıyafet Takımı",
    fiyat: 720000,
    simge: resim("dost/ky-zirh-1"),
    ic: TAKIM,
    yazi: "Dostun için 6 parça Bronz kıyafet.",
  },
  {
    k: "kmtakim",
    ad: "Komutan Kıyafet Takımı",
    fiyat: 720000,
    simge: resim("komutan/ky-zirh-1"),
    ic: TAKIM,
    yazi: "Komutanın için 6 parça Bronz kıyafet.",
  },
  {
    k: "kep",
    ad: "Kara Elmas",
    fiyat: 3000,
    res: "kep",
    simge: "🖤",
    satilmaz: true,
    yazi: "Kıyafet ve mücevher yükseltir.",
  },
  {
    k: "kep1000",
    ad: "1.000 Kara Elmas",
    fiyat: 2400000,
    res: "kep",
    simge: "🖤",
    ic: { kep: 1000 },
    yazi: "Kıyafet ve mücevher yükseltmek için 1.000 Kara Elmas.",
  },
  {
    k: "s1",
    ad: "Saldırı Taşı %5",
    fiyat: 80000,
    simge: "🔺",
    satilmaz: true,
    yazi: "Saldırı gücünü %5 artırır, ordu sınırını %5 büyütür.",
  },
  {
    k: "s2",
    ad: "Saldırı Taşı %10",
    fiyat: 200000,
    simge: "🔺",
    satilmaz: true,
    yazi: "Saldırı gücünü %10 artırır, ordu sınırını %5 büyütür.",
  },
  {
    k: "s3",
    ad: "Saldırı Taşı %15",
    fiyat: 440000,
    simge: "🔺",
    satilmaz: true,
    yazi: "Saldırı gücünü %15 artırır, ordu sınırını %5 büyütür.",
  },
  { k: "v1", ad: "Savunma Taşı %5", fiyat: 80000, simge: "🔷", satilmaz: true, yazi: "Savunma gücünü %5 artırır." },
  { k: "v2", ad: "Savunma Taşı %10", fiyat: 200000, simge: "🔷", satilmaz: true, yazi: "Savunma gücünü %10 artırır." },
  { k: "v3", ad: "Savunma Taşı %15", fiyat: 440000, simge: "🔷", satilmaz: true, yazi: "Savunma gücünü %15 artırır." },
  {
    k: "vip",
    ad: "VIP Kartı",
    fiyat: 57000,
    simge: resim("mg/vip"),
    yazi: "10 gün VIP: toplama, eğitim ve inşaat %25 kısa, saldırı ve savunma +%5, bir ordu hakkı daha, her gün ödül.",
  },
  {
    k: "bsefer",
    ad: "Büyük Sefer",
    fiyat: 3000,
    res: "bsefer",
    simge: "🏴",
    saat: 8,
    get yazi() {
      return `8 saat boyunca sefer sınırın %${aynen(String(BV.BSEFER_YUZDE))} artar.`; // the staff may change it
    },
  },
  {
    k: "reset",
    ad: "Reset",
    fiyat: 10000,
    res: "reset",
    simge: "♻️",
    yazi: "Son 24 saat içinde ölen askerlerinin yarısını geri getirir.",
  },
];
