import { spawnSync } from "node:child_process";
import { mkdirSync, mkdtempSync, readdirSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { pathToFileURL } from "node:url";
import { expect, it } from "vitest";

it("leaves the packages of the game that runs there where they are when npm fails, and tells why", () => {
  const cwd = mkdtempSync(join(tmpdir(), "paketler-"));
  const paket = { version: "2.0.0", resolved: "https://ornek.test/yeni.tgz", integrity: "sha512-AAAA" };
  const kok = { name: "oyun", version: "1.0.0", dependencies: { yeni: "2.0.0" } };
  const kilit = { ...kok, lockfileVersion: 3, packages: { "": kok, "node_modules/yeni": paket } };
  for (const [ad, icerik] of Object.entries({ "package.json": kok, "package-lock.json": kilit }))
    writeFileSync(join(cwd, ad), JSON.stringify(icerik));
  writeFileSync(join(cwd, ".npmrc"), "offline=true");
  mkdirSync(join(cwd, "node_modules"));
  writeFileSync(join(cwd, "node_modules/.package-lock.json"), JSON.stringify({ packages: {} }));

  const betik = pathToFileURL(resolve("araclar/paketler.mjs")).href;
  const env = { ...process.env, npm_config_loglevel: "silent" };
  const { status, stderr } = spawnSync(process.execPath, ["--import", betik, "-e", "0"], { cwd, env });
  expect(status).not.toBe(0);
  expect(String(stderr)).toContain("ENOTCACHED");
  expect(readdirSync(join(cwd, "node_modules"))).toEqual([".package-lock.json"]);
});
