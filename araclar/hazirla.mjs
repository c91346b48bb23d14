// Other programs that our commands need: npm and a browser. Only Node's own modules, for a clone without packages.
import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";

/** Runs npm, also where only npm itself knows where it lies; a failure ends this process with npm's code. */
export function npm(...ek) {
  const [komut, ...bas] = process.env.npm_execpath ? [process.execPath, process.env.npm_execpath] : ["npm"];
  const { status } = spawnSync(komut, [...bas, ...ek], { stdio: "inherit" });
  if (status !== 0) process.exit(status ?? 1);
}

const ADLAR = ["chromium-headless-shell", "chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];
const bul = () =>
  ADLAR.flatMap((ad) => (process.env.PATH ?? "").split(delimiter).map((y) => join(y, ad))).find(existsSync);
const KUR =
  "apt-get -qq update && apt-get -qq install -y --no-install-recommends chromium-headless-shell fonts-liberation fonts-noto-color-emoji";

/** The path of a browser for tests and pictures: a setting, the PATH, else Debian's package where we may install it. */
export function chromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  if (!bul() && process.getuid?.() === 0 && existsSync("/usr/bin/apt-get")) {
    console.log("No Chromium here: installing Debian's package chromium-headless-shell.");
    spawnSync("sh", ["-c", `${KUR} >/dev/null`], { stdio: "inherit" });
  }
  const yol = bul();
  if (!yol)
    console.error("The browser tests need Chromium or Chrome. Install it, or name it: CHROMIUM=/path/to/it npm test");
  return yol ?? process.exit(1);
}
