// Loaded in front of every command: installs the packages when one of them is missing or of another version.
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { npm, sira } from "./hazirla.mjs";

const KURULU = "node_modules/.package-lock.json";
/** The old list, while npm replaces packages. */
const YARIM = "node_modules/.yarim.json";
const ZORLA = { recursive: true, force: true };
const oku = (f) => JSON.parse(readFileSync(f, "utf8"));
/** Nothing where there is no such file yet, or a power cut has emptied it. */
function varsa(f) {
  try {
    return oku(f);
  } catch {
    return undefined;
  }
}
const { platform, arch, report } = process;
const LIBC = platform === "linux" && (report.getReport().header.glibcVersionRuntime ? "glibc" : "musl");
/** Of parts for other machines there are many. npm leaves out the one for this machine, too, when it can't fetch it, and says nothing. */
const gerekli = ({ optional, os, cpu = [arch], libc = [LIBC] }) =>
  !optional || (os?.includes(platform) && cpu.includes(arch) && libc.includes(LIBC));
const olanlar = () => varsa(KURULU)?.packages ?? {};
const eksikler = (olan) =>
  Object.entries(oku("package-lock.json").packages).filter(
    ([y, p]) => y && gerekli(p) && (olan[y]?.version !== p.version || !existsSync(y)),
  );

if (existsSync(YARIM) || eksikler(olanlar()).length) {
  const kapi = await sira();
  if (existsSync(YARIM)) {
    // npm moves what it replaces aside, as ".name-" with eight letters, and back when it fails. This one was killed before it could:
    // half a package would pass for a whole one, and the old game would not start.
    for (const { parentPath: k, name } of readdirSync("node_modules", { recursive: true, withFileTypes: true })) {
      if (!/node_modules(.(@[^/\\]+|\.bin))?$/.test(k) || !/^\..+-\w{8}$/.test(name)) continue;
      const [eski, yeni] = [join(k, name), join(k, name.slice(1, -9))];
      const butun = k.endsWith(".bin") || existsSync(join(eski, "package.json")); // else npm was done, and tidying up
      rmSync(butun ? yeni : eski, ZORLA);
      if (butun) renameSync(eski, yeni);
    }
    // Where it was done the new ones stay, and who goes back to the old version would keep them: each package knows its own.
    const liste = varsa(YARIM) ?? { packages: {} };
    for (const [y, p] of Object.entries(liste.packages)) p.version = varsa(join(y, "package.json"))?.version;
    writeFileSync(KURULU, JSON.stringify(liste));
    rmSync(YARIM);
  }
  const olan = olanlar();
  const eksik = eksikler(olan);
  if (eksik.length) {
    const ek = ["--include=dev", "--include=optional", "--loglevel=notice"]; // a command that runs silently would hide why it fails
    if (!existsSync(KURULU)) npm("ci", ...ek);
    else {
      // A game that runs from here needs the old packages when it starts again. "npm ci" would take them all away first; this
      // replaces those that have changed, when the new ones are here.
      console.log(
        "This version needs other packages, and a connection. Until npm has them, what was built before starts with: node dist-sunucu/ana.js",
      );
      const adi = ([y, { name = y.split("node_modules/").at(-1), version }]) => `${name}@${version}`;
      npm("cache", "add", ...eksik.map(adi), ...ek);
      for (const [y] of eksik) if (!olan[y]) rmSync(y, ZORLA); // a killed npm's half
      renameSync(KURULU, YARIM);
      npm("install", "--no-save", "--prefer-offline", ...ek);
    }
    if (!existsSync(KURULU)) process.exit(1); // npm 10 can stop half way without a line, and call that a success
    rmSync(YARIM, ZORLA);
  }
  kapi.close();
}
