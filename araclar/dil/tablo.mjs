// The tables of the languages: harita/dil/ceviri/<code>.tsv, a line for each text: the Turkish, a tab, the translation.
import { existsSync, readdirSync, readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";

const KLASOR = "harita/dil/ceviri";
const yol = (kod) => join(KLASOR, `${kod}.tsv`);
export const kodlar = () => readdirSync(KLASOR).map((ad) => ad.replace(/\.tsv$/, ""));

/** The lines of a table: [Turkish, translation]. */
export const tabloOku = (kod) =>
  existsSync(yol(kod))
    ? readFileSync(yol(kod), "utf8")
        .split("\n")
        .filter(Boolean)
        .map((s) => s.split("\t"))
    : [];
/** All tables stand in one order, so that they can be compared and merged. */
export function tabloYaz(kod, satirlar) {
  const sirali = [...satirlar].sort(([a], [b]) => (a < b ? -1 : 1));
  writeFileSync(yol(kod), sirali.map(([k, c]) => `${k}\t${c}\n`).join(""));
}
/** A table as the page loads it: one call. */
export const tabloBetigi = (kod) => `BV_DIL_KUR(${JSON.stringify(Object.fromEntries(tabloOku(kod)))});`;
