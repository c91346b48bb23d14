import { expect, test } from "vitest";
import { cevirmen, ozelYerler } from "./cevirmen";

const TABLO = {
  Kale: "Castle",
  "Kale seviyesi": "Castle level",
  "# dk": "# min",
  "# Demir": "# Iron",
  "Sv # → Sv #": "Lv # → Lv # (# more)",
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
  const cevir = cevirmen(tablo, (m) => eksik.push(m));
  for (const [metin, ceviri] of [
    ["  Kale \n", "  Castle \n"],
    ["1.250 Demir", "1.250 Iron"],
    ["5 gün", "five days"],
    ["12,5 gün", "12,5 days"],
    ["Kale 1 gün kapalı", "Castle 1 day kapalı"],
    ["Kale 11 gün kapalı", "Castle 11 days kapalı"],
    ["Sv 3 → Sv 4", "Lv 3 → Lv 4 ( more)"],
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
