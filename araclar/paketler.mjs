// Loaded in front of every command: installs the packages when one of them is missing or of another version.
import { existsSync, readFileSync } from "node:fs";
import { npm } from "./hazirla.mjs";

const KURULU = "node_modules/.package-lock.json";
const oku = (f) => JSON.parse(readFileSync(f, "utf8")).packages;
const olan = existsSync(KURULU) ? oku(KURULU) : {};
const eksik = Object.entries(oku("package-lock.json")).filter(
  ([y, p]) => y && !p.optional && (olan[y]?.version !== p.version || !existsSync(y)),
);
if (eksik.length) {
  const sesli = "--loglevel=notice"; // a command that runs silently would hide why it fails
  // "npm ci" empties the folder before it fetches anything, and a game that runs from here needs it when it starts again: where a
  // new package can't be had, this ends before. A first install has nothing to lose; npm's cache may do for it without a line.
  const yeniler = eksik.map(([y, { version }]) => `${y.split("node_modules/").at(-1)}@${version}`);
  if (existsSync(KURULU)) npm("cache", "add", ...yeniler, sesli);
  npm("ci", "--include=dev", sesli);
}
