// Loaded in front of every command: installs the packages when one of them is missing or of another version.
import { existsSync, readFileSync, rmSync } from "node:fs";
import { npm } from "./hazirla.mjs";

const KURULU = "node_modules/.package-lock.json";
const oku = (f) => JSON.parse(readFileSync(f, "utf8")).packages;
const olan = existsSync(KURULU) ? oku(KURULU) : {};
const { platform, arch, report } = process;
const LIBC = platform === "linux" && (report.getReport().header.glibcVersionRuntime ? "glibc" : "musl");
/** Of parts for other machines there are many. npm leaves out the one for this machine, too, when it can't fetch it, and says nothing. */
const gerekli = ({ optional, os, cpu = [arch], libc = [LIBC] }) =>
  !optional || (os?.includes(platform) && cpu.includes(arch) && libc.includes(LIBC));
const eksik = Object.entries(oku("package-lock.json")).filter(
  ([y, p]) => y && gerekli(p) && (olan[y]?.version !== p.version || !existsSync(y)),
);
if (eksik.length) {
  const ek = ["--include=dev", "--include=optional", "--loglevel=notice"]; // a command that runs silently would hide why it fails
  if (!existsSync(KURULU)) npm("ci", "--prefer-offline", ...ek);
  else {
    // A game that runs from here needs the old packages when it starts again. "npm ci" would take them all away first; this
    // replaces those that have changed, when the new ones are here.
    console.log(
      "This version needs other packages, and a connection. Until npm has them, what was built before starts with: node dist-sunucu/ana.js",
    );
    const adi = ([y, { name = y.split("node_modules/").at(-1), version }]) => `${name}@${version}`;
    npm("cache", "add", ...eksik.map(adi), ...ek);
    // An npm that is killed leaves halves of packages, which the next one takes for whole. Without this list that one begins anew.
    rmSync(KURULU);
    npm("install", "--no-save", "--prefer-offline", ...ek);
  }
}
