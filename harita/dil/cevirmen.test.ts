import { expect, test } from "vitest";
import { cevirmen, ozelYerler } from "./cevirmen";

const TABLO = {
  Kale: "Castle",
  "Kale seviyesi": "Castle level",
  "# dk": "# min",
  "# Demir": "# Iron",
  "Sv # → Sv #": "Lv # → Lv # (# more)",
  "Kale yeri: #-# → #-#": "Castle at #-# → #-#",
  "5 gün": "five days",
  "# gün": "# days",
  "1 gün": "1 day",
  gün: "days",
  At: "Horse",
  "Konumu:": "At:",
  "@#bvgp em|Ada": "Isle",
  K: "C",
  "%#": "#%",
  "{} ile # sohbet silinsin mi?": "Delete # chats with {}?",
};

test("a text is translated as a whole, with its numbers, or by its phrases", () => {
  const tablo = { ...TABLO };
  expect(ozelYerler(tablo)).toEqual([["#bvgp em", "Ada", "Isle"]]);
  const eksik: string[] = [];
  const cevir = cevirmen(tablo, "en", (m) => eksik.push(m));
  for (const [metin, ceviri] of [
    ["  Kale \n", "  Castle \n"],
    ["1.250 Demir", "1.250 Iron"],
    ["-1.250 Demir, −5 Demir", "-1.250 Iron, −5 Iron"],
    ["-1 gün", "-1 day"],
    ["5 gün", "five days"],
    ["12,5 gün", "12,5 days"],
    ["Kale 1 gün kapalı", "Castle 1 day kapalı"],
    ["Kale 11 gün kapalı", "Castle 11 days kapalı"],
    ["Sv 3 → Sv 4", "Lv 3 → Lv 4 ( more)"],
    ["Kale yeri: 8211-4489 → -1481-3953", "Castle at 8211-4489 → -1481-3953"],
    ["Kale seviyesi yükseldi", "Castle level yükseldi"],
    ["Kalesi, kale, Kale!", "Kalesi, kale, Castle!"],
    ["K", "K"],
    ["+5", "+5"],
    ["+%12,5", "+12,5%"],
    ["Kale +%5", "Castle +5%"],
    ["\u2068Kale\u2069 Kale", "\u2068Kale\u2069 Castle"], // a player's name
    ["\u2068Kale 5\u2069 ile 2 sohbet silinsin mi?", "Delete 2 chats with \u2068Kale 5\u2069?"],
    ["Kale: \u2068Kale · Kale\nKale\u2069", "Castle: \u2068Kale · Kale\nKale\u2069"],
    ["12 gün · Kale\nKalesi · 7 dk", "12 days · Castle\nKalesi · 7 min"],
    ["Konumu:", "At:"],
    ["At:", "At:"], // what was translated once comes back as it is
    [7, 7],
  ])
    expect(cevir(metin)).toBe(ceviri);
  expect(eksik).toEqual(["Kale 1 gün kapalı", "Kale 11 gün kapalı", "Kale seviyesi yükseldi"]);
  expect(cevirmen({})("Kale")).toBe("Kale");
});

test("what stands in no sentence is written as the language writes it", () => {
  const cevir = cevirmen({
    "#.": "#e",
    "#× {}": "{} ×#",
    "{}: {}, {} → {}.": "{} : {}، {} ← {}。",
    "+# Demir": "鉄 +#",
    "# Taş Sv #": "# stones Lv #",
    "1 Taş Sv #": "1 stone Lv #",
    "# askerle ({}).": "({}) # soldiers。",
    "# hasar.": "# damage。",
    "Oyuncu #": "Player #",
    "#. Ada": "Island #",
    Taş: "Stone",
    Koç: "Ram",
  });
  for (const [metin, ceviri] of [
    ["18.", "18e"],
    ["Taş: +5 Demir, 3 Koç.", "Stone : 鉄 +5، Ram ×3。"],
    ["1 Taş Sv 2 → 2 Taş Sv 1", "1 stone Lv 2 ← 2 stones Lv 1"],
    ["7 askerle (Koç 3, Taş 4).", "(Ram 3، Stone 4) 7 soldiers。"],
    ["7 hasar. +5 Demir", "7 damage。鉄 +5"],
    ["\u2068Bora\u2069: Taş yok", "\u2068Bora\u2069 : Stone yok"],
    ["\u2068Oyuncu 10007\u2069: 5", "\u2068Player 10007\u2069 : 5"],
    ["\u2068Taş\u2069: \u20682. Ada\u2069", "\u2068Taş\u2069 : \u2068Island 2\u2069"],
  ])
    expect(cevir(metin)).toBe(ceviri);
});

test("a table may tell one, few and many apart", () => {
  const tablo = {
    "1 üye": "1 участник",
    "2 üye": "2 участника",
    "# üye": "# участников",
    "1 tur": "1 ход",
    "# tur": "# ходов",
  };
  const sonuc = (dil: string, sayilar: string[]) => sayilar.map((n) => cevirmen(tablo, dil)(`${n} üye`));
  expect(sonuc("ru", ["1", "3", "5", "12", "1.021", "9.402"])).toEqual([
    "1 участник",
    "3 участника",
    "5 участников",
    "12 участников",
    "1.021 участник",
    "9.402 участника",
  ]);
  expect(sonuc("pl", ["21", "22"])).toEqual(["21 участников", "22 участника"]);
  expect(cevirmen(tablo, "ru")("21 tur")).toBe("21 ходов");
});

test("in Arabic a place keeps its numbers in their order", () => {
  const cevir = cevirmen({ Saldırı: "الهجوم", "Sv #-#": "المستوى #-#" }, "ar");
  for (const [metin, ceviri] of [
    ["Saldırı → 8351-4461", "الهجوم → \u20688351-4461\u2069"],
    [" · 8351-4461. ", " · \u20688351-4461\u2069. "], // behind another text of the same line
    ["Saldırı → -1481-3953", "الهجوم → \u2068-1481-3953\u2069"],
    ["Sv 1-10", "المستوى 1-10"],
  ]) {
    expect(cevir(metin)).toBe(ceviri);
    expect(cevir(ceviri)).toBe(ceviri);
  }
});
