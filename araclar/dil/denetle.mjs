// What is wrong with a table. A wrong line shows as half a sentence, a lost number or an empty button, so it stops the build.
import { resolve } from "node:path";
import { runnerImport } from "vite";
import { kaynakMetinleri } from "./kaynak.mjs";
import { kodlar, tabloOku } from "./tablo.mjs";

const SAYI = /\d+(?:[.,]\d+)*/g;
const ISARET = /\p{Extended_Pictographic}\uFE0F?|[·×›→←…%]/gu;
const YASAK = /[<>"\\\u00A0\u00AD\u200B-\u200F\u2028-\u202F\u2060-\u2069\uFEFF\u061C]|&\w+;/u;

/** Letters that a language has no use for: they are left of the Turkish text. */
const YABANCI_HARF = { "": /[ğışĞŞİ]/, "en id it ms pl vi tl ar ru uk hi th ja ko zh zt": /[çöüÇÖÜ]/ };
/** The script in which nearly all letters of a table stand. */
const YAZI = {
  ar: "Arabic",
  ru: "Cyrillic",
  uk: "Cyrillic",
  hi: "Devanagari",
  th: "Thai",
  ja: "Hiragana}\\p{Script=Katakana}\\p{Script=Han",
  ko: "Hangul",
  zh: "Han",
  zt: "Han",
};
/** What a language never writes. */
const YAZILMAZ = {
  ar: [/[,;?]/, "، ؛ ؟"],
  fr: [/\p{L}[:!?]/u, "a blank before : ! ?"],
  hi: [/\p{Script=Devanagari}\./u, "।"],
  ja: [/[ぁ-んァ-ヶ一-龠][.,]/, "、。"],
  th: [/[฀-๿]\.$/, "no full stop"],
  zh: [/\p{Script=Han}[,.;?!()]/u, "，。；？！（）"],
  zt: [/\p{Script=Han}[,.;?!()]/u, "，。；？！（）"],
};
/** Pieces that follow a number or a name may begin with a blank or a hyphen. */
const EK = /^['.,:)]/;

const say = (metin, desen) => (metin.match(desen) ?? []).sort().join(" ");

/** [text, what is wrong] for every wrong line of a table. `cevir` is the game's own translator with this table. */
export function yanlislar(kod, satirlar, cevir) {
  const bulunan = [];
  const gorulen = new Set();
  for (const [k, c, ...fazla] of satirlar) {
    const yanlis = (ne) => bulunan.push([k, ne]);
    const metin = k.replace(/^@[^|]+\|/, "");
    if (c === undefined || fazla.length) {
      yanlis("a line is: Turkish, tab, translation");
      continue;
    }
    if (gorulen.has(k)) yanlis("stands twice");
    gorulen.add(k);
    if (metin !== metin.trim() || (k !== "%#" && !/[A-Za-zÇĞİÖŞÜçğıöşü]{2}/.test(metin)))
      yanlis("this text is never looked up");
    if (say(metin, /#/g) !== say(c, /#/g)) yanlis(`other numbers: ${c}`);
    if (YASAK.test(c)) yanlis(`a sign that can't stand in a page: ${c}`);
    if (/ {2}|\s$/.test(c) || (/^\s/.test(c) && !EK.test(k))) yanlis(`blanks: "${c}"`);
    if (say(metin, ISARET) !== say(kod === "ar" ? c.replaceAll("←", "→") : c, ISARET)) yanlis(`other signs: ${c}`);
    const rakam = (m) => say(m.replaceAll("#", ""), SAYI).replace(/[.,]/g, "");
    if (rakam(metin) && rakam(metin) !== rakam(c)) yanlis(`other figures: ${c}`);
    for (const [diller, harf] of Object.entries(YABANCI_HARF))
      if ((!diller || diller.split(" ").includes(kod)) && harf.test(c)) yanlis(`Turkish letters: ${c}`);
    if (YAZILMAZ[kod]?.[0].test(c)) yanlis(`${YAZILMAZ[kod][1]}: ${c}`);
    // A window may copy it, and then it is looked up again.
    cevir(k);
    if (k === metin && !c.includes("#") && cevir(c) !== c) yanlis(`is translated twice: ${c} → ${cevir(c)}`);
  }
  const harfler =
    satirlar
      .map(([, c]) => c ?? "")
      .join("")
      .match(/\p{L}/gu) ?? [];
  const kendi = YAZI[kod] && new RegExp(`[\\p{Script=${YAZI[kod]}}]`, "u");
  if (kendi && harfler.filter((h) => kendi.test(h)).length < 0.9 * harfler.length)
    bulunan.push([kod, "another script"]);
  return bulunan;
}

/** The game's own translator with this table. */
export async function cevirmenYap(tablo) {
  const { cevirmen } = (await runnerImport(resolve("harita/dil/cevirmen.ts"))).module;
  return cevirmen(tablo);
}

/** Looks at every table: what is wrong in it, what it lacks of the game's texts, and what the game shows no more. */
export async function tablolariDenetle(metinler = kaynakMetinleri()) {
  const isler = kodlar().map(async (kod) => {
    const satirlar = tabloOku(kod);
    const tablo = new Map(satirlar);
    // "1 gün" may stand beside "# gün", for languages that count differently.
    const bilinen = (k) => k.startsWith("@") || metinler.has(k) || metinler.has(k.replace(/\b1\b/g, "#"));
    return {
      kod,
      yanlis: yanlislar(kod, satirlar, await cevirmenYap(Object.fromEntries(satirlar))),
      eksik: [...metinler.keys()].filter((k) => !tablo.has(k)),
      eski: satirlar.map(([k]) => k).filter((k) => !bilinen(k)),
    };
  });
  return Promise.all(isler);
}
