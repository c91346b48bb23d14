// Other programs that our commands need: npm and a browser. Only Node's own modules, for a clone without packages.
import { spawn, spawnSync } from "node:child_process";
import { createHash } from "node:crypto";
import { once } from "node:events";
import { existsSync } from "node:fs";
import { createServer } from "node:net";
import { homedir } from "node:os";
import { delimiter, join } from "node:path";
import { setTimeout } from "node:timers/promises";

/** On a full disk npm leaves files out, and calls that a success. Told to end, it puts back what it has replaced. */
const DOLU = 'data:text/javascript,process.on("log",(...a)=>/ENOSPC/.test(a[3])&&process.emit("SIGTERM"))';
/** npm, also where only npm itself knows where it lies. */
const [NPM, ...BAS] = process.env.npm_execpath
  ? [process.execPath, "--import", DOLU, process.env.npm_execpath]
  : ["npm"];

const kapi = createServer();
/**
 * Waits until no other command installs packages in this folder, and keeps others waiting until the server that it returns is closed.
 * That holds a port: unlike a file, it is free however its holder ends.
 */
export async function sira() {
  const port = 20000 + (createHash("sha1").update(process.cwd()).digest().readUInt16BE() % 10000);
  const dene = () => once(kapi.listen(port, "127.0.0.1"), "listening").catch((hata) => hata.code);
  if ((await dene()) === "EADDRINUSE") {
    console.log(`Waiting for another command that installs packages here: it holds port ${port}.`);
    do await setTimeout(1000);
    while ((await dene()) === "EADDRINUSE");
  }
  return kapi;
}

/**
 * Runs npm; a failure ends this process with npm's code. Ctrl-C reaches npm, too, which goes on for a while: this process waits
 * for it, or the next start would put its packages into the same folder meanwhile.
 */
export function npm(...ek) {
  const bitir = () => process.exit(130);
  process.on("SIGINT", bitir);
  const fd = kapi._handle?.fd; // npm holds the port, too: it goes on when this process is ended alone
  const { status } = spawnSync(NPM, [...BAS, ...ek], {
    stdio: ["inherit", "inherit", "inherit", fd > 0 ? fd : "ignore"],
  });
  if (status !== 0) process.exit(status ?? 1);
  setImmediate(() => process.off("SIGINT", bitir)); // a Ctrl-C at npm's very end is heard before
}

/** Runs a script of ours beside others: what it prints comes in one piece at its end. Tells whether it went well. */
export function yaninda(betik) {
  const basla = Date.now();
  const islem = spawn(NPM, [...BAS, "run", "--silent", betik], { stdio: ["ignore", "pipe", "pipe"] });
  const cikti = [];
  for (const akis of [islem.stdout, islem.stderr]) akis.on("data", (parca) => cikti.push(parca));
  return new Promise((bitti, olmadi) => {
    islem.once("error", olmadi).once("close", (kod) => {
      console.log(`${kod === 0 ? "✓" : "✗"} ${betik} (${Math.round((Date.now() - basla) / 1000)} s)`);
      process.stdout.write(Buffer.concat(cikti));
      bitti(kod === 0);
    });
  });
}

const ADLAR = ["chromium-headless-shell", "chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];
/** Windows and macOS keep theirs in folders for programs, everybody's and one's own, which no PATH names. */
const WINDOWS = ["Google/Chrome/Application/chrome.exe", "Microsoft/Edge/Application/msedge.exe"];
const MACOS = ["Google Chrome", "Chromium", "Microsoft Edge"].map((ad) => `${ad}.app/Contents/MacOS/${ad}`);
const icinde = (klasorler, adlar) => adlar.flatMap((ad) => klasorler.map((klasor) => join(klasor, ad)));
const { PATH = "", ProgramFiles = "", "ProgramFiles(x86)": ProgramFiles32 = "", LOCALAPPDATA = "" } = process.env;
const bul = (adlar = ADLAR) =>
  [
    ...icinde(PATH.split(delimiter), adlar),
    ...icinde([ProgramFiles, ProgramFiles32, LOCALAPPDATA], WINDOWS),
    ...icinde(["/Applications", join(homedir(), "Applications")], MACOS),
  ].find(existsSync);
const KUR =
  "apt-get -qq update && apt-get -qq install -y --no-install-recommends chromium-headless-shell fonts-liberation fonts-noto-color-emoji";

/** The path of a browser for tests and pictures: a setting, one that is there, else Debian's package where we may install it. */
export function chromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  if (!bul() && process.getuid?.() === 0 && existsSync("/usr/bin/apt-get")) {
    console.log("No Chromium here: installing Debian's package chromium-headless-shell.");
    spawnSync("sh", ["-c", `${KUR} >/dev/null`], { stdio: "inherit" });
  }
  const yol = bul();
  if (!yol) console.error("This needs Chromium, Chrome or Edge: install one, or name it with CHROMIUM=/path/to/it.");
  return yol ?? process.exit(1);
}

/** The same, but a whole browser where there is one: a headless shell hides no page behind another. */
export const sekmeliChromium = () => process.env.CHROMIUM || bul(ADLAR.slice(1)) || chromium();
