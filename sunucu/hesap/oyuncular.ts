// Prepared players, to see the game at its beginning, in its middle and at its end.
import { BINA_ADI } from "../../harita/core/kural/birlikler";
import type { Bina, Durum, Parca } from "../../harita/core/tipler";
import { yeniDurum } from "../../harita/core/yeni-durum";
import { tanidiklar } from "../demo/ilk-sohbet";
import type { Dunya } from "../dunya";
import { uyeEkle } from "../ittifak/uyelik";
import { BV } from "../kural";
import { ornekRaporlar } from "../savas/ornek-raporlar";
import type { Oyuncu, SifreOzeti } from "../tipler";
import { adaVer } from "../yeryuzu/ada";
import { yerlestir } from "../yeryuzu/yer";
import { DK, GUN, Ret, SAAT } from "../yol";
import { kaleDurumu } from "./hesap";

const PARCALAR: Parca[] = ["migfer", "zirh", "kalkan", "kilic", "eldiven", "cizme"];
const hepsi = <K extends string>(adlar: readonly K[], n: number) =>
  Object.fromEntries(adlar.map((k) => [k, n])) as Record<K, number>;
const binalar = (sv: number) =>
  hepsi<Bina>(["koc", "at", "gergedan", "ari", "karinca", "depo", "tamir", "kule", "destek"], sv);

function orta(d: Durum): void {
  const simdi = Date.now();
  Object.assign(d, {
    dem: 2_450_000,
    ate: 1_830_000,
    gum: 164_000,
    elmas: 12_400,
    kale: 12,
    kaleAd: "Bozkır",
    xp: 3200,
    yoldasSv: 10,
    bina: { ...binalar(11), karinca: 9, tamir: 10, kule: 8, destek: 2 },
    suru: { koc: 14_200, ari: 9800, at: 11_350, gergedan: 3100, karinca: 5200 },
    yarali: { koc: 640, ari: 280, at: 410, gergedan: 35, karinca: 0 },
    hazir: [{ koc: 4000, ari: 2500 }, { at: 5000, karinca: 800 }, null],
    canta: {
      ...d.canta,
      hiz5: 24,
      hiz60: 19,
      hiz: 6,
      ehiz60: 4,
      kdem: 8,
      kate: 6,
      kgum: 3,
      kalkan8: 1,
      ilac: 1,
      kep: 22,
      psayfa: 14,
      dt1: 7,
      dt2: 1,
      dk1: 5,
      ky_kilic_1: 3,
      ky_zirh_1: 1,
      tophiz24: 1,
      ohiz: 2,
    },
    insaat: [{ kod: "koc", bitis: simdi + 47 * DK, ad: BINA_ADI.koc }],
    kuyruk: { at: { adet: 900, bas: simdi - 12 * DK, bitis: simdi + 21 * DK } },
    ar: { koc: 4, ari: 2, at: 3, top: 2 },
    dostK: { kilic: 1, zirh: 1, migfer: 1 },
    dostP: { sv: [0, 0, 0, 0, 0, 0], t: [[1, 1, 0], [1, 0, 0], ...Array.from({ length: 4 }, () => [0, 0, 0])], v2: 1 },
    tuzak: { ok: 400, tas: 120, cukur: 250 },
    tuzakHasar: { ok: 60 },
    ist: { zafer: 31, yenilgi: 9, dem: 1_240_000, ate: 870_000, yarali: 8200, olen: 3100, enSv: 14, yaratik: 46 },
    toplam: { uret: 61_500, yukselt: 92, topla: 22, yardim: 35, yaratik: 46, zafer: 31 },
    yaratikEn: 8,
    rehberBitti: 1,
  } satisfies Partial<Durum>);
  BV.postaEkle(d, "🎁 Yönetimden", "Kalen güzelleşiyor.", "brenvald");
}

/** Castle of level 40, and everything that can be owned. */
function zengin(d: Durum): void {
  const simdi = Date.now();
  const canta: Record<string, number> = {};
  for (const u of BV.URUN) if (!u.ic && u.k !== "telafi" && !Object.hasOwn(BV.TAS, u.k)) canta[u.k] = 40;
  for (const p of PARCALAR) for (const sv of [1, 2, 3, 4]) canta[BV.kyKod(p, sv)] = 5;
  for (const sv of [1, 2, 3, 4]) canta[BV.drKod(sv)] = 2;
  for (const k of ["dk1", "dk2", "dk3"]) canta[k] = 60;
  Object.assign(canta, { kep: 4200, psayfa: 380, hiz60: 1250 });
  Object.assign(d, {
    dem: 84_300_000,
    ate: 61_750_000,
    gum: 9_420_000,
    elmas: 2_345_678,
    kale: 40,
    kaleAd: "Kartal Yuvası",
    xp: 0,
    yoldasSv: 40,
    bina: { ...binalar(40), destek: 20 },
    suru: { koc: 312_000, ari: 284_000, at: 297_500, gergedan: 141_200, karinca: 96_000 },
    yarali: { koc: 9200, ari: 4100, at: 7300, gergedan: 850, karinca: 0 },
    hazir: [
      { koc: 60_000, ari: 50_000, at: 55_000, gergedan: 20_000 },
      { at: 90_000, karinca: 12_000 },
      { koc: 80_000 },
    ],
    canta,
    vip: simdi + 9 * GUN,
    kalkan: simdi + 7 * SAAT,
    kristal: simdi + 20 * SAAT,
    bSefer: simdi + 6 * SAAT,
    topHiz: simdi + 18 * SAAT,
    ar: { ...hepsi(BV.AR_KOD, 20), ...hepsi(Object.keys(BV.AR_EK), 10) },
    dostK: hepsi(PARCALAR, 4),
    dostR: 4,
    dostP: { sv: [0, 0, 0, 0, 0, 0], t: PARCALAR.map(() => [5, 5, 5]), v2: 1 },
    kmKiy: hepsi(PARCALAR, 4),
    kmTas: PARCALAR.map(() => [5, 5]),
    tuzak: { ok: 9000, tas: 4000, cukur: 6000 },
    ist: {
      zafer: 1840,
      yenilgi: 212,
      dem: 940_000_000,
      ate: 610_000_000,
      yarali: 812_000,
      olen: 455_000,
      enSv: 45,
      yaratik: 2900,
    },
    toplam: { uret: 2_850_000, yukselt: 380, topla: 1200, yardim: 1450, yaratik: 2900, zafer: 1840 },
    yaratikEn: 30,
    unvan: "zafer",
    rehberBitti: 1,
  } satisfies Partial<Durum>);
  for (let i = 1; i <= 8; i++)
    BV.postaEkle(
      d,
      `⚔️ Zafer ${i}`,
      `Ganimet: +${9000 * i} Demir, +${7000 * i} Lav.`,
      "zafer",
      null,
      null,
      simdi - i * SAAT,
    );
}

const KOMUTANLAR: Record<string, Partial<Oyuncu["komutan"]>> = {
  orta: { gorunum: "kralice", sv: 9, xp: 1400, esya: { kk1: 6, kk2: 1, kk3: 0 } },
  zengin: { gorunum: "kral", sv: 40, xp: 0, esya: { kk1: 120, kk2: 45, kk3: 12 } },
};
const DURUMLAR: Record<string, (d: Durum) => void> = { yeni() {}, orta, zengin };

/** Creates a player with an e-mail address of his own, and tells how to log in. */
export function hazirOyuncu(dunya: Dunya, tur: string, parola: string, sifre: SifreOzeti) {
  const kur = Object.hasOwn(DURUMLAR, tur) && DURUMLAR[tur];
  if (!kur) throw new Ret(400, `Oyuncu türleri: ${Object.keys(DURUMLAR).join(", ")}`);
  const h = dunya.oyuncuAc();
  const d = yeniDurum();
  kur(d);
  const eposta = `${tur}${h.id}@ornek.test`;
  h.sifre = sifre;
  dunya.epostaVer(h, eposta);
  dunya.kaleKoy(h, {
    ...d,
    _yoldas: { kod: tur === "zengin" ? "kartal" : "aslan", ad: tur === "zengin" ? "Rüzgâr" : "Pamuk" },
  });
  Object.assign(h.komutan, structuredClone(KOMUTANLAR[tur]));
  const ciftlikSv = { yeni: 1, orta: 8, zengin: 30 }[tur] ?? 1;
  for (const c of h.ciftlik) Object.assign(c, { sv: ciftlikSv, t: Date.now() - 3 * SAAT });
  if (tur === "zengin") h.alinanElmas = 900_000;
  if (tur !== "yeni") {
    Object.assign(h.odul, { rehber: BV.REHBER.length, kaleAd: 1 });
    yerlestir(dunya, h);
  }
  if (tur === "zengin")
    for (const [i, isim] of ["Zümrüt", "Yelken"].entries()) {
      const ada = adaVer(dunya, h, i + 1, isim);
      if (!ada) break;
      const t = Date.now() - (i + 1) * 2 * SAAT;
      const cft = ada.cft.map((c, j) => ({ ...c, sv: 12 + j, t }));
      dunya.adalar.set(ada.id, { ...ada, cft, depo: { dem: 640_000, ate: 410_000, gum: 95_000 } });
    }
  dunya.ozetle(h);
  const [krt] = dunya.ittifaklar.values();
  if (krt && tur !== "yeni") {
    const uye = {
      orta: { puan: 2400, bagis: 900_000 },
      zengin: { rol: "Yardımcı", puan: 65_000, bagis: 48_000_000 },
    } as const;
    uyeEkle(dunya, krt, h, { ...uye[tur as keyof typeof uye], z: 0 });
    tanidiklar(dunya, h);
    const kale = dunya.kaydi(h)!;
    dunya.kaleKoy(h, { ...kale, posta: [...(kale.posta ?? []), ...ornekRaporlar(dunya, h, dunya.guncel(h))] });
  }
  return { id: h.id, anahtar: dunya.anahtarVer(h), eposta, sifre: parola, kale: kaleDurumu(h, dunya) };
}
export type HazirOyuncu = ReturnType<typeof hazirOyuncu>;
