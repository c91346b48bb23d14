import { expect, test } from "vitest";
import "../core/kurallar";
import { esyaAdi } from "./esya-adi";
import { eksigi } from "./ikinci-sifre";
import { type BolumAdi, menusu, sekmeleri } from "./sekme";

test.each<[yetkiler: string[] | null, bolum: BolumAdi, gruplar: string, secili: string, altlar: string]>([
  [
    null,
    "mod",
    "Pano Oyuncular Kale İttifak İletişim Etkinlik Ekonomi Güvenlik Ayarlar",
    "Güvenlik",
    "suphe kayit resim mod",
  ],
  [["ozet", "odeme"], "ekonomi", "Pano Kale Ekonomi", "Ekonomi", "ekonomi odeme"],
  [["oyuncu"], "detay", "Oyuncular", "Oyuncular", "oyuncu detay"],
  [["resim", "bilinmeyen"], "resim", "Güvenlik", "Güvenlik", ""],
  [["ozet"], "liste", "Pano Kale", "Pano", "pano ozet"],
  [[], "ozet", "", "", ""],
])("the rights %j see their tabs in %s", (yetkiler, bolum, gruplar, secili, altlar) => {
  const menu = menusu(sekmeleri(yetkiler), bolum);
  expect([menu.gruplar.map((g) => g.ad).join(" "), menu.secili, menu.altlar.join(" ")]).toEqual([
    gruplar,
    secili,
    altlar,
  ]);
});

test("everything in a bag has a name", () => {
  expect(["druh_3", "dk2", "ky_zirh_4", "ky_zirh_0", "hiz60", "telafi", "yeni_sey"].map(esyaAdi)).toEqual([
    "👻 Mor Ruh",
    "📘 Orta Dost Kitabı",
    "🛡️ Altın Zırh",
    "🛡️  Zırh",
    expect.stringMatching(/Hızlandırma · 1 saat$/),
    "🎁 Telafi Sandığı",
    "yeni_sey",
  ]);
});

test("a code may be typed in two groups, a password counts as it was typed", () => {
  const girilen = { kod: "123 456", sifre: " 234567 ", tekrar: " 234567 " };
  expect(eksigi("kod", girilen)).toBe("");
  expect(eksigi("kod", { ...girilen, kod: "12345" })).toBe("6 haneli kodu yaz");
  expect(eksigi("kur", { ...girilen, sifre: "1234567", tekrar: "1234567" })).toBe("Şifre en az 8 karakter olmalı");
});
