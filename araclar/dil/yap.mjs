// The texts of the game and their translations.
//   npm run dil                    what the tables lack; a wrong line stops the build
//   npm run dil -- tam             a text without translation stops it, too
//   npm run dil -- de              prints what German lacks: the Turkish, its English, where it stands, the text around it;
//                                  first the terms that all others are made of, one word for one thing
//   npm run dil -- tur             walks through the running game in English and prints what stays Turkish: a text that the
//                                  table lacks, or a name without the marks that keep it as it is; two minutes
//   npm run dil -- de satir.tsv    puts translated lines (the Turkish, a tab, the translation) into the German table
//                                  "#" stands for numbers: they keep their order, or players read each in the other's place
import { existsSync, readFileSync } from "node:fs";
import { cevirmenYap, tablolariDenetle } from "./denetle.mjs";
import { cevrili, kaynakMetinleri } from "./kaynak.mjs";
import { tabloOku, tabloYaz } from "./tablo.mjs";
import { tur } from "./tur.mjs";

const [kod, dosya] = process.argv.slice(2);
const metinler = kaynakMetinleri();

if (kod === "tur") {
  const satirlar = tabloOku("en");
  const ingilizce = await cevirmenYap(Object.fromEntries(satirlar));
  const kalan = await cevirmenYap(Object.fromEntries(satirlar.map(([k]) => [k, "·"])));
  const sozler = (metin) => metin.match(/[A-Za-zÇĞİÖŞÜçğıöşüâîû]{2,}/g) ?? [];
  /** What was translated already comes by again, and dates are English from the start. */
  const aylar = Array.from({ length: 12 }, (_, ay) => new Date(2000, ay).toLocaleString("en", { month: "short" }));
  const bilinen = new Set([...aylar, ...satirlar.flatMap(([, ceviri]) => sozler(ceviri))]);
  const gorulen = new Set();
  const { log } = console;
  console.log = () => {}; // where the game server speaks to its keeper
  await tur((metin, pencere, cumle = "") => {
    if (gorulen.has(metin)) return;
    gorulen.add(metin);
    if (sozler(kalan(metin).replace(/\u2068[^\u2069]*\u2069/g, "")).some((s) => !bilinen.has(s)))
      log([metin, ingilizce(metin), pencere, cumle].map((s) => s.replaceAll("\n", " ⏎ ")).join("\t"));
  });
}
if (kod && dosya) {
  const yeni = readFileSync(dosya, "utf8").split("\n").filter(Boolean);
  tabloYaz(kod, new Map([...tabloOku(kod), ...yeni.map((s) => s.split("\t"))]));
}
const hepsi = !kod || kod === "tam" || dosya;
if (!hepsi && kod !== "tur") {
  const tablo = new Map(tabloOku(kod));
  const en = new Map(tabloOku("en"));
  const terimler = readFileSync("araclar/dil/terimler.txt", "utf8").trimEnd().split("\n");
  const rehberi = `harita/public/dil/rehber-${kod}.js`; // a handbook of its own, where the new text has to stand, too
  const yerleri = (yer) => (yer.includes("/rehber-tr.ts") && existsSync(rehberi) ? `${yer} ${rehberi}` : yer);
  for (const k of new Set([...terimler, ...metinler.keys()])) {
    const { yer, baglam } = metinler.get(k) ?? {};
    if (yer && !cevrili(tablo, k))
      console.log([k, en.get(k) ?? "", yerleri(yer), baglam === k ? "" : baglam.replaceAll("\n", " ⏎ ")].join("\t"));
  }
}
if (hepsi) {
  const eskiler = new Set();
  for (const { kod: k, yanlis, eksik, eski } of await tablolariDenetle(metinler)) {
    if (dosya && k !== kod) continue;
    for (const [metin, ne] of yanlis) console.log(`${k}: ${metin}: ${ne}`);
    if (yanlis.length || (kod === "tam" && eksik.length)) process.exitCode = 1;
    if (eksik.length) console.log(`${k} lacks ${eksik.length} of ${metinler.size} texts`);
    for (const metin of eski) eskiler.add(metin);
  }
  for (const metin of eskiler)
    console.log(`only old letters still show this, a later version can drop it from harita/dil/ceviri: ${metin}`);
  if (process.exitCode)
    console.log(
      "This stops the build. npm run dil -- de lists what German lacks, npm run dil -- de lines.tsv puts lines into its table.",
    );
}
