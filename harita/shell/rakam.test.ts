import { expect, it } from "vitest";
import { rakamla, tamSayi } from "./rakam";

it.each(["٨٢١٢-٤٥١٦", "८२१२-४५१६", "๘๒๑๒-๔๕๑๖", "８２１２-４５１６", "8212-4516"])("%s is read as 8212-4516", (metin) =>
  expect(rakamla(metin)).toBe("8212-4516"),
);

it.each([
  ["50.000", "50000"],
  ["1 250 000", "1250000"],
  ["12.7", "12"],
  ["1.250,50", "1250"],
  ["-5", "-5"],
  [".", ""], // typed key by key
])("%j pasted into a field for whole numbers is %j", (metin, sayi) => expect(tamSayi(metin)).toBe(sayi));
