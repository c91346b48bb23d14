import { spawn, spawnSync } from "node:child_process";
import { once } from "node:events";
import { existsSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { pathToFileURL } from "node:url";
import { expect, it } from "vitest";

const BETIK = pathToFileURL(resolve("araclar/paketler.mjs")).href;

it.each([
  ["a package", {}, false],
  ["its part for this machine, which npm calls optional,", { optional: true, os: [process.platform] }, false],
  ["what a killed npm was putting there", {}, true],
])("leaves the game that runs there its packages when %s can't be had, and tells why", (_, ek, kesik) => {
  const cwd = mkdtempSync(join(tmpdir(), "paketler-"));
  const paket = { version: "2.0.0", resolved: "https://ornek.test/yeni.tgz", integrity: "sha512-AAAA", ...ek };
  const kok = { name: "oyun", version: "1.0.0", dependencies: { yeni: "2.0.0" } };
  const kilit = { ...kok, lockfileVersion: 3, packages: { "": kok, "node_modules/yeni": paket } };
  for (const [ad, icerik] of Object.entries({ "package.json": kok, "package-lock.json": kilit }))
    writeFileSync(join(cwd, ad), JSON.stringify(icerik));
  const eski = join(cwd, "node_modules/@oyun/eski");
  const yeri = kesik ? join(cwd, "node_modules/@oyun/.eski-a1B2c3D4") : eski;
  for (const klasor of [eski, yeri]) mkdirSync(klasor, { recursive: true });
  writeFileSync(join(yeri, "package.json"), "{}");
  const liste = kesik ? ".yarim.json" : ".package-lock.json";
  writeFileSync(join(cwd, "node_modules", liste), JSON.stringify({ packages: {} }));

  const npm = { npm_config_offline: "true", npm_config_cache: join(cwd, "bos"), npm_config_loglevel: "silent" };
  const env = { ...process.env, ...npm };
  const { status, stderr } = spawnSync(process.execPath, ["--import", BETIK, "-e", "0"], { cwd, env });
  expect(status).not.toBe(0);
  expect(String(stderr)).toContain("ENOTCACHED");
  expect(readdirSync(join(cwd, "node_modules"))).toEqual([".package-lock.json", "@oyun"]);
  expect(existsSync(join(eski, "package.json"))).toBe(true);
});

it("installs once for two commands that start beside each other", async () => {
  const cwd = mkdtempSync(join(tmpdir(), "paketler-"));
  writeFileSync(join(cwd, "package-lock.json"), '{"packages":{"node_modules/yeni":{"version":"2.0.0"}}}');
  writeFileSync(
    join(cwd, "npm.mjs"),
    `import { appendFileSync, cpSync, mkdirSync } from "node:fs";
    appendFileSync("kurulan", process.argv[2] + " ");
    await new Promise((bitti) => setTimeout(bitti, 500));
    mkdirSync("node_modules/yeni", { recursive: true });
    cpSync("package-lock.json", "node_modules/.package-lock.json");`,
  );
  const env = { ...process.env, npm_execpath: join(cwd, "npm.mjs") };
  const komut = () => once(spawn(process.execPath, ["--import", BETIK, "-e", "0"], { cwd, env }), "close");
  for (const [kod] of await Promise.all([komut(), komut()])) expect(kod).toBe(0);
  expect(readFileSync(join(cwd, "kurulan"), "utf8")).toBe("ci ");
});

const ESKI = '{"packages":{"node_modules/yeni":{"version":"1.0.0"}}}';
it.each([
  ["goes back to the old version", ESKI, "1.0.0", "cache install "],
  ["stays with the new one", ESKI, "2.0.0", ""],
  ["had a power cut, which emptied the list,", "", "2.0.0", "cache install "],
])(
  "knows what npm left that was done when its command was not: who %s gets what is due",
  (_, liste, version, kurulan) => {
    const cwd = mkdtempSync(join(tmpdir(), "paketler-"));
    mkdirSync(join(cwd, "node_modules/yeni"), { recursive: true });
    writeFileSync(join(cwd, "package-lock.json"), ESKI.replace("1.0.0", version));
    writeFileSync(join(cwd, "node_modules/.yarim.json"), liste);
    writeFileSync(join(cwd, "node_modules/yeni/package.json"), '{"version":"2.0.0"}');
    writeFileSync(
      join(cwd, "npm.mjs"),
      `import { appendFileSync, cpSync } from "node:fs";
    appendFileSync("kurulan", process.argv[2] + " ");
    cpSync("package-lock.json", "node_modules/.package-lock.json");`,
    );
    writeFileSync(join(cwd, "kurulan"), "");
    const env = { ...process.env, npm_execpath: join(cwd, "npm.mjs") };
    expect(spawnSync(process.execPath, ["--import", BETIK, "-e", "0"], { cwd, env }).status).toBe(0);
    expect(readFileSync(join(cwd, "kurulan"), "utf8")).toBe(kurulan);
  },
);
