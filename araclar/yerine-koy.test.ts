import { spawnSync } from "node:child_process";
import { mkdirSync, mkdtempSync, readdirSync, statSync, symlinkSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, expect, it, vi } from "vitest";
import { yeniKlasor, yerineKoy } from "./yerine-koy.mjs";

const klasor = mkdtempSync(join(tmpdir(), "yerine-koy-"));
afterEach(() => void vi.useRealTimers());

it("keeps the code of open pages for a day from when it was replaced, however often the game is built", () => {
  vi.useFakeTimers({ now: 1e12 });
  const yap = (saat: number, ...adlar: string[]) => {
    vi.advanceTimersByTime(saat * 3_600_000);
    mkdirSync(join(klasor, "yeni/assets"), { recursive: true });
    for (const ad of adlar) writeFileSync(join(klasor, "yeni/assets", ad), ad);
    yerineKoy(join(klasor, "yeni"), join(klasor, "dist"));
    return readdirSync(join(klasor, "dist/assets")).filter((ad) => ad.endsWith(".js"));
  };
  expect(yap(0, "a1.js", "b.js")).toEqual(["a1.js", "b.js"]);
  expect(yap(1000, "a2.js", "b.js")).toEqual(["a1.js", "a2.js", "b.js"]);
  expect(yap(20, "a2.js", "b.js")).toEqual(["a1.js", "a2.js", "b.js"]);
  expect(yap(5, "a2.js", "b.js")).toEqual(["a2.js", "b.js"]);
});

it("leaves the folder what it is, a link, a disk or what a container shows, and takes only the game before out of it", () => {
  const dist = join(klasor, "link");
  symlinkSync("disk/oyun", dist, "junction"); // where nothing lies yet; Windows lets everybody make this kind
  const yap = (...adlar: string[]) => {
    const yeni = yeniKlasor(dist);
    mkdirSync(join(yeni, "veri"));
    for (const ad of adlar) writeFileSync(join(yeni, ad), "");
    yerineKoy(yeni, dist);
    return statSync(join(klasor, "disk/oyun")).ino;
  };
  const ilk = yap("kale.html", "kale.html.br", "veri/eski.json");
  const [olen, suren] = [spawnSync(process.execPath, ["-v"]).pid, process.ppid].map((pid) => `yeni-${pid}`) as [
    string,
    string,
  ];
  for (const ad of ["assets", "lost+found", olen, suren]) mkdirSync(join(dist, ad));
  writeFileSync(join(dist, "assets/eskiler.json"), ""); // as a power cut leaves it
  const veri = ["oyun.anahtar", "veri.db-wal"]; // of servers that were started there
  mkdirSync(join(dist, "veri/oyuncular"));
  for (const ad of [...veri, "veri/oyuncular/veri.db"]) writeFileSync(join(dist, ad), "");
  expect(yap("kale.html")).toBe(ilk);
  const kalan = ["assets", "kale.html", "lost+found", suren, "veri", `yeni-${process.pid}`, ...veri];
  expect(readdirSync(dist).sort()).toEqual(kalan.sort());
  expect(readdirSync(join(dist, "veri"), { recursive: true })).toEqual(["oyuncular", join("oyuncular", "veri.db")]);
});
