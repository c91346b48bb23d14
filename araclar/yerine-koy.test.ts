import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, expect, it, vi } from "vitest";
import { yerineKoy } from "./yerine-koy.mjs";

const klasor = mkdtempSync(join(tmpdir(), "yerine-koy-"));
afterEach(() => {
  vi.useRealTimers();
  rmSync(klasor, { recursive: true });
});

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

it("exchanges what lies in a folder that can't be moved itself, as on another disk or in a container", () => {
  const disk = mkdtempSync(join(existsSync("/dev/shm") ? "/dev/shm" : tmpdir(), "yerine-koy-"));
  mkdirSync(join(klasor, "yeni/assets"), { recursive: true });
  symlinkSync(disk, join(klasor, "dist"));
  for (const ad of ["kale.html", "kale.html.br"]) writeFileSync(join(disk, ad), "old");
  writeFileSync(join(klasor, "yeni/kale.html"), "new");
  yerineKoy(join(klasor, "yeni"), join(klasor, "dist"));
  const kalan = readdirSync(disk);
  const sayfa = readFileSync(join(disk, "kale.html"), "utf8");
  rmSync(disk, { recursive: true });
  expect([kalan, sayfa]).toEqual([["assets", "kale.html"], "new"]);
});
