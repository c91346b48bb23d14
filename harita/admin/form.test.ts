// What each form makes of the same entries.
import { expect, test } from "vitest";
import "../core/kurallar";
import {
  canavarGovdesi,
  duyuruGovdesi,
  type Girilen,
  haberHediyesi,
  hediyeGovdesi,
  ondalik,
  yaratikGovdesi,
} from "./form";

const BOS = { elmas: "", dem: "", ate: "", gum: "" };
const KARISIK = { elmas: "-5", dem: "0", ate: "2.6", gum: "700" };

test.each<[string, (f: Girilen) => object, Girilen, object]>([
  [
    "an announcement sends zeros",
    duyuruGovdesi,
    { baslik: " Bakım ", govde: "a\nb ", ...BOS },
    { baslik: "Bakım", govde: "a\nb", elmas: 0, dem: 0, ate: 0, gum: 0 },
  ],
  [
    "and raises negatives to 0, fractions stay",
    duyuruGovdesi,
    KARISIK,
    { baslik: "", govde: "", elmas: 0, dem: 0, ate: 2.6, gum: 700 },
  ],
  [
    "a mass gift leaves empty fields out",
    hediyeGovdesi,
    { grup: "sv", svMin: "", svMax: "", ...BOS, urun: "", adet: "1", tas: "", not: "" },
    { grup: "sv", svMin: 1, svMax: 99 },
  ],
  [
    "and sends what is typed",
    hediyeGovdesi,
    { grup: "vip", svMin: "5", svMax: "9", ...KARISIK, urun: "isin", adet: "", tas: "s1", not: "Selam" },
    { grup: "vip", svMin: 5, svMax: 9, elmas: -5, dem: 0, ate: 2.6, gum: 700, urun: "isin", tas: "s1", not: "Selam" },
  ],
  ["the news round, and take only what is above 0", haberHediyesi, KARISIK, { ate: 3, gum: 700 }],
  ["the news without a gift", haberHediyesi, BOS, {}],
  [
    "a monster stands where players read it",
    canavarGovdesi,
    { ad: " Ejder ", x: "7000", y: "4000", hak: "-3", saat: "24", can: "", ...BOS, kep: "-1" },
    {
      gorsel: "hidra-mavi",
      ad: "Ejder",
      x: 0,
      y: 0,
      hak: -3,
      saat: 24,
      can: 0,
      dem: 0,
      ate: 0,
      gum: 0,
      elmas: 0,
      kep: 0,
    },
  ],
  [
    "creatures: no limit of one's own, and always a jewel's level",
    yaratikGovdesi,
    { sv: "12", oran: "150", sinir: "x", saat: "24", kisiHak: "-2", mesaj: " ", ...BOS },
    {
      sv: 12,
      oran: 150,
      sinir: 0,
      saat: 24,
      kisiHak: 0,
      mesaj: "",
      kep: 0,
      dtAdet: 0,
      dtSv: 1,
      elmas: 0,
      dem: 0,
      ate: 0,
      gum: 0,
    },
  ],
])("%s", (_, yap, form, govde) => {
  expect(yap(form)).toEqual(govde);
});

test.each([
  ["0,3", 0.3],
  ["0.3", 0.3],
  [" 12 ", 12],
  ["-1,5", -1.5],
  ["50.000", 50_000],
  ["-1.000.000,5", -1_000_000.5],
  ["0.125", 0.125],
  ["1.00.000", null],
  ["0,3x", null],
  ["", null],
  ["1e3", null],
])("%j is %s", (yazi, n) => {
  expect(ondalik(yazi)).toBe(n);
});
