// Loaded in front of every command: installs the packages when one of them is missing or of another version.
import { existsSync, readFileSync } from "node:fs";
import { npm } from "./hazirla.mjs";

const oku = (f) => JSON.parse(readFileSync(f, "utf8")).packages;
const olan = existsSync("node_modules/.package-lock.json") ? oku("node_modules/.package-lock.json") : {};
const tam = Object.entries(oku("package-lock.json")).every(
  ([y, p]) => !y || p.optional || (olan[y]?.version === p.version && existsSync(y)),
);
if (!tam) npm("ci", "--include=dev");
