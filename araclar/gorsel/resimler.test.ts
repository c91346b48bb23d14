// Holds pictures and sounds against resimler.txt: sizes, grounds, cuts, copies, and that nothing lies there unasked.
import { execFileSync } from "node:child_process";
import { existsSync, readdirSync, readFileSync, statSync } from "node:fs";
import { join, resolve, sep } from "node:path";
import sharp from "sharp";
import { beforeAll, describe, expect, test } from "vitest";
import { belirgin, siraliSatirlar } from "../../harita/shell/figur-sec";
import { figurleriKes } from "../../harita/shell/kes-piksel";
import { MUHURLER } from "../harita/muhur.mjs";
import { FILM_KAYNAK } from "./film.mjs";
import { SATIRLAR, tamYol } from "./liste.mjs";

const KOKLER = ["harita/public", "harita/uretilen"].map((k) => resolve(k));
type Satir = (typeof SATIRLAR)[number];
const dosya = (yol: string) => KOKLER.map((k) => join(k, yol)).find(existsSync);
const videolar = SATIRLAR.filter((s) => s.yol.endsWith(".mp4"));
const resimler = SATIRLAR.filter((s) => s.yol.startsWith("gorsel/") && !videolar.includes(s));

async function oku(yol: string) {
  const { data, info } = await sharp(dosya(yol)).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  return { p: new Uint8ClampedArray(data), en: info.width, boy: info.height };
}
type Resim = Awaited<ReturnType<typeof oku>>;

function kutu({ p, en }: Resim, x0: number, y0: number, x1: number, y1: number) {
  const k = { x0: x1, y0: y1, x1: -1, y1: -1 };
  for (let y = y0; y < y1; y++)
    for (let x = x0; x < x1; x++)
      if (p[4 * (x + en * y) + 3]! > 24) {
        k.x0 = Math.min(k.x0, x);
        k.x1 = Math.max(k.x1, x);
        k.y0 = Math.min(k.y0, y);
        k.y1 = Math.max(k.y1, y);
      }
  return { ...k, en: k.x1 - k.x0 + 1, boy: k.y1 - k.y0 + 1 };
}
/** Largest step between neighbours along a stretched band: what is not plain there smears on a wide window. */
function pay(r: Resim, yon: "x" | "y", aralik: string): number {
  const [a, b] = aralik.split("-").map(Number) as [number, number];
  let fark = 0;
  for (let i = 0; i < (yon === "x" ? r.boy : r.en); i++)
    for (let k = 0; k < 4; k++) {
      const deger = (j: number) => r.p[4 * (yon === "x" ? j + r.en * i : i + r.en * j) + k]!;
      if (k < 3 && r.p[4 * (yon === "x" ? a + r.en * i : i + r.en * a) + 3]! < 200) continue;
      fark = Math.max(fark, Math.abs(deger(a) - deger(b)), Math.abs(deger(a) - deger((a + b) >> 1)));
    }
  return fark;
}

async function kusur({ yol, boy, kural }: Satir): Promise<string[]> {
  if (!dosya(yol)) return ["missing"];
  const r = await oku(yol);
  const k: string[] = [];
  if (!boy.split("x").every((b: string, i: number) => b === "*" || Number(b) === [r.en, r.boy][i])) k.push(`is ${r.en}x${r.boy}`);
  const koseler = [0, r.en - 1, r.en * (r.boy - 1), r.en * r.boy - 1];
  if (kural.has("alpha") && koseler.filter((i) => r.p[4 * i + 3]! < 8).length < 2) k.push("ground is not clear");
  if (kural.has("opaque")) return (await sharp(dosya(yol)).stats()).isOpaque ? k : [...k, "has clear pixels"];
  if (kural.has("white")) return k;
  const b = kutu(r, 0, 0, r.en, r.boy);
  if (kural.has("fill") && Math.max(b.en / r.en, b.boy / r.boy) < 0.9) k.push(`fills only ${b.en}x${b.boy}`);
  if (kural.has("crop") && (b.en < r.en || b.boy < r.boy)) k.push(`margin: ${b.en}x${b.boy} of ${r.en}x${r.boy}`);
  if (kural.has("foot") && b.y1 < r.boy - 2) k.push(`floats ${r.boy - 1 - b.y1} px above its lower edge`);
  const [s, t] = (kural.get("grid") ?? "0x0").split("x").map(Number) as [number, number];
  for (let i = 0; i < s * t; i++) {
    const [x, y] = [((i % s) * r.en) / s, (Math.floor(i / s) * r.boy) / t];
    if (kutu(r, x, y, x + r.en / s, y + r.boy / t).x1 < 0) k.push(`cell ${i} is empty`);
  }
  for (const yon of ["x", "y"] as const) {
    const aralik = kural.get(yon);
    if (aralik && pay(r, yon, aralik) > 14) k.push(`not plain along ${yon} (${pay(r, yon, aralik)})`);
  }
  const asil = kural.get("kopya");
  if (asil) {
    const es = asil.endsWith("*") ? asil.replace("*", yol.replace(/^.*[/-](\w+)\.webp$/, "$1")) : asil;
    if (!readFileSync(dosya(yol)!).equals(readFileSync(dosya(tamYol(es))!))) k.push(`differs from ${es}`);
  }
  return k;
}

/** Seconds of an MP3 with a steady bit rate. */
function sure(f: string): number {
  const b = readFileSync(f);
  let i = b.toString("latin1", 0, 3) === "ID3" ? 10 + b.subarray(6, 10).reduce((t, v) => t * 128 + v, 0) : 0;
  while (b[i] !== 0xff || (b[i + 1]! & 0xe0) !== 0xe0) i++;
  const kbit = [0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320][b[i + 2]! >> 4]!;
  return (b.length - i) / (kbit * 125);
}

/** What the head of an MP4 says: { boy, sn, codec, hemen: whether it can start before all of it is there }. */
function videoBasi(f: string) {
  const b = readFileSync(f);
  const kutular = (bas: number, son: number) => {
    const k: Record<string, [number, number]> = {};
    for (let i = bas; i < son; i += Math.max(8, b.readUInt32BE(i))) k[b.toString("latin1", i + 4, i + 8)] ??= [i + 8, i + b.readUInt32BE(i)];
    return k;
  };
  const dosyada = kutular(0, b.length);
  const basta = kutular(...dosyada.moov!);
  const [mvhd] = basta.mvhd!;
  const [tkhd] = kutular(...basta.trak!).tkhd!;
  return {
    boy: `${b.readUInt16BE(tkhd + 76)}x${b.readUInt16BE(tkhd + 80)}`,
    sn: b.readUInt32BE(mvhd + 16) / b.readUInt32BE(mvhd + 12),
    codec: b.toString("latin1", ...dosyada.moov!).match(/avc1|hvc1|hev1|av01|vp09/)?.[0],
    hemen: dosyada.moov![0] < dosyada.mdat![0],
  };
}

// Composed pictures are made by the build; this takes no time when they are there.
beforeAll(() => void execFileSync(process.execPath, ["araclar/gorsel/birlestir.mjs"], { stdio: "inherit" }), 180_000);

describe("pictures and sounds", () => {
  test("each is there as the list says", async () => {
    const kusurlar = await Promise.all(resimler.map(async (s) => (await kusur(s)).map((k) => `${s.yol}: ${k}`)));
    expect(kusurlar.flat()).toEqual([]);
  });

  test("sounds have their lengths", () => {
    for (const { yol, boy } of SATIRLAR.filter((s) => s.yol.startsWith("ses/"))) {
      const [en, cok] = boy.replace("s", "").split("-").map(Number) as [number, number];
      const sn = sure(dosya(yol)!);
      expect(sn >= en && sn <= cok, `${yol}: ${sn.toFixed(1)} s`).toBe(true);
    }
  });

  test("videos play on every phone, at once, and are short and light", () => {
    for (const { yol, boy } of videolar) {
      const [kare, sure] = boy.split(",") as [string, string];
      const [en, cok] = sure.replace("s", "").split("-").map(Number) as [number, number];
      const { sn, ...bas } = videoBasi(dosya(yol)!);
      expect(bas, yol).toEqual({ boy: kare, codec: "avc1", hemen: true });
      expect(sn >= en && sn <= cok, `${yol}: ${sn.toFixed(1)} s`).toBe(true);
      expect(statSync(dosya(yol)!).size, yol).toBeLessThan(1e6);
    }
  });

  test("nothing else lies there", () => {
    const bilinen = new Set([...SATIRLAR.map((s) => s.yol), ...Object.keys(MUHURLER), "gorsel/kesik/liste.json", "gorsel/cerceve.bin", "gorsel/baloo-latin.woff2", "gorsel/baloo-latin-ext.woff2", "gorsel/carpi.woff2", "gorsel/perde.webp.avif", "gorsel/kesik/taslak-avlu.json", "gorsel/kesik/taslak-dost.json", "gorsel/simge/simge.css", ...[1, 2, 3, 4, 5, 6].map((n) => `gorsel/simge/simge-${n}.ttf`), ...["yuz", "kiyi", "ev", "yakin", "dunya"].flatMap((ad) => [`gorsel/zemin/${ad}.paket`, `gorsel/zemin/${ad}-webp.paket`]), "gorsel/.damga", "gorsel/simge/.damga"]);
    const olan = KOKLER.flatMap((kok) =>
      ["gorsel", "ses"].flatMap((d) =>
        existsSync(join(kok, d))
          ? readdirSync(join(kok, d), { recursive: true, withFileTypes: true })
              .filter((f) => f.isFile())
              .map((f) => join(f.parentPath, f.name).slice(kok.length + 1).replaceAll(sep, "/"))
          : [],
      ),
    );
    expect(olan.filter((f) => !bilinen.has(f)), "files without a row in araclar/gorsel/resimler.txt").toEqual([]);
    expect(olan.length, "one address in both folders").toBe(new Set(olan).size);
  });

  test("they stay light", () => {
    const agirlik = (l: Satir[]) => l.reduce((t, s) => t + statSync(dosya(s.yol)!).size, 0) / 1e6;
    expect(agirlik(resimler.filter((s) => s.kural.has("perde"))), "MB before the castle's curtain opens").toBeLessThan(0.4);
    expect(agirlik(resimler.filter((s) => s.kural.has("harita"))), "MB before the map's curtain opens").toBeLessThan(2.5);
    const piksel = resimler.filter((s) => s.yol.includes("zemin/k-")).map((s) => s.boy.split("x").map(Number) as [number, number]);
    expect(piksel.reduce((t, [en, boy]) => t + (4 * en * boy) / 2 ** 20, 0), "MB of decoded ground layers").toBeLessThan(90);
    const filmde = new Set(FILM_KAYNAK.map((ad) => `gorsel/${ad}.webp`));
    expect(agirlik(resimler.filter((s) => !s.yol.endsWith(".bin") && !filmde.has(s.yol))), "MB of pictures").toBeLessThan(31);
    expect(agirlik(SATIRLAR.filter((s) => s.yol.startsWith("ses/"))), "MB of sounds").toBeLessThan(12);
  });
});

describe("sheets", () => {
  const kes = async (yol: string, n: number) => {
    const r = await oku(yol);
    return figurleriKes(r.p, r.en, r.boy, n).map((f) => ({ ...f, width: f.w, height: f.h }));
  };
  test("the cutter finds every figure, and the ready cuts are its own", async () => {
    const liste = JSON.parse(readFileSync(dosya("gorsel/kesik/liste.json")!, "utf8")) as Record<string, { a: string; f: number[][] }>;
    for (const { yol, kural } of resimler.filter((s) => s.kural.has("white"))) {
      const n = Number(kural.get("N"));
      const f = await kes(yol, n + 9);
      expect(f.length, yol).toBe(n);
      const hazir = liste[`${yol}|${n}`];
      if (hazir) expect(hazir.f.map(([, , ...k]) => k), yol).toEqual(f.map((k) => [k.w, k.h, k.kx, k.ky, k.alan]));
    }
    const atlaslar = resimler.filter((s) => /kesik\/.+-\d+\.webp/.test(s.yol)).map((s) => s.yol);
    expect(Object.values(liste).map((l) => l.a).sort()).toEqual(atlaslar.sort());
  });
  test("the shell gets all its icons out of them", async () => {
    for (const ad of ["menu", "simge2"]) expect(siraliSatirlar(belirgin(await kes(`gorsel/${ad}.webp`, 20)), 200), ad).toHaveLength(8);
  });
});
