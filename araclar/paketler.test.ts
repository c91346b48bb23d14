import { spawnSync } from "node:child_process";
import { existsSync, mkdirSync, mkdtempSync, readdirSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { pathToFileURL } from "node:url";
import { expect, it } from "vitest";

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

  const betik = pathToFileURL(resolve("araclar/paketler.mjs")).href;
  const npm = { npm_config_offline: "true", npm_config_cache: join(cwd, "bos"), npm_config_loglevel: "silent" };
  const env = { ...process.env, ...npm };
  const { status, stderr } = spawnSync(process.execPath, ["--import", betik, "-e", "0"], { cwd, env });
  expect(status).not.toBe(0);
  expect(String(stderr)).toContain("ENOTCACHED");
  expect(readdirSync(join(cwd, "node_modules"))).toEqual([".package-lock.json", "@oyun"]);
  expect(existsSync(join(eski, "package.json"))).toBe(true);
});
