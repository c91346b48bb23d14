import { expect, test } from "vitest";
import { dilSec } from "./diller";

const oku = (d: Record<string, string>) => (a: string) => d[a] ?? null;

test.each<[Record<string, string>, string[], string]>([
  [{ brenvald_dil: "de", brenvald_hesap: "{}" }, ["fr"], "de"],
  [{ brenvald_dil: "xx" }, ["fr-CA"], "fr"],
  [{ brenvald_dil: "toString" }, ["pt-BR"], "pt"],
  [{ brenvald_hesap: "{}" }, ["en-US"], "tr"],
  [{}, ["zh-Hant-TW", "en"], "zt"],
  [{}, ["zh-HK"], "zt"],
  [{}, ["zh-SG"], "zh"],
  [{}, ["fil-PH"], "tl"],
  [{}, ["in-ID"], "id"],
  [{}, ["nb-NO", "sv-SE"], "sv"],
  [{}, ["nb-NO"], "en"],
  [{}, [], "en"],
])("%o on a device set to %o: %s", (depo, cihaz, kod) => expect(dilSec(oku(depo), cihaz)).toBe(kod));
