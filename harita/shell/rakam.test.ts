import { expect, it } from "vitest";
import { rakamla } from "./rakam";

it.each(["٨٢١٢-٤٥١٦", "८२१२-४५१६", "๘๒๑๒-๔๕๑๖", "８２１２-４５１６", "8212-4516"])("%s is read as 8212-4516", (metin) =>
  expect(rakamla(metin)).toBe("8212-4516"),
);
