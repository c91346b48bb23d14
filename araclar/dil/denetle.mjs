// What is wrong with a table. A wrong line shows as half a sentence, a lost number or an empty button, so it stops the build.
import { resolve } from "node:path";
import { runnerImport } from "vite";
import { cevrili, kaynakMetinleri, sablon } from "./kaynak.mjs";
import { kodlar, tabloOku } from "./tablo.mjs";

const SAYI = /\d+(?:[.,]\d+)*/g;
const ISARET = /\p{Extended_Pictographic}\uFE0F?|\p{RI}\p{RI}|[·×›→…%]/gu;
const ARTI = /\+(?=[%#\d])/g;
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
  ar: [/,(?!\d)|[;?]/, "، ؛ ؟"],
  fr: [/[\p{L}#)][:!?](?!#)/u, "a blank before : ! ?"],
  hi: [/\p{Script=Devanagari}\./u, "।"],
  ja: [/[ぁ-んァ-ヶ一-龠][.,]/, "、。"],
  th: [/(?<!ชม)\.$/, "no full stop"],
  zh: [/\p{Script=Han}[,.;?!()]/u, "，。；？！（）"],
  zt: [/\p{Script=Han}[,.;?!()]/u, "，。；？！（）"],
};
/** The name of the game and of the joint attack, where it is not written as in Turkish. */
const OYUN_ADI = { ar: "برينفالد", ru: "Бренвальд", hi: "ब्रेनवाल्ड", th: "เบรนวัลด์", ko: "브렌발드" };
/** Pieces that follow a number or a name may begin with a blank or a hyphen. */
const EK = /^['.,:)]/;
/** A piece of a sentence. It may be empty, and a percent sign may stand in the next piece instead. */
const PARCA = /^[^\p{Lu}\d#]*\p{Ll}|^\W|%$/u;
/** How a language writes a percentage, a list …: harita/dil/yazim.ts */
const YAZIM = /^[+%#×→{}:,. ]+$/;
/** The same words in many languages. */
const AYNI_KALIR = /^(?:Koordinat [XY]|Grönland(?: #)?|Menü)$/;

const say = (metin, desen) => (metin.match(desen) ?? []).sort().join(" ");

/** [text, what is wrong] for every wrong line of a table. `cevir` is the game's own translator with this table. */
function yanlislar(kod, satirlar, cevir, ingilizce = new Map()) {
  const bulunan = [];
  const tablo = new Map(satirlar);
  const ekli = new Map();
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
    if (metin !== metin.trim() || (!YAZIM.test(k) && !/[A-Za-zÇĞİÖŞÜçğıöşü]{2}/.test(metin)))
      yanlis("this text is never looked up");
    if (say(metin, /#|\{\}/g) !== say(c, /#|\{\}/g)) yanlis(`other numbers or names: ${c}`);
    if (!c && !PARCA.test(metin)) yanlis("no translation");
    if (
      (c === metin && /[ğışçöüĞİŞÇÖÜ]/.test(c) && !AYNI_KALIR.test(c)) ||
      (/(?:\w+ ){3}/.test(c) && c === ingilizce.get(k))
    )
      yanlis(`not translated: ${c}`);
    if (c !== c.normalize("NFC")) yanlis(`letters taken apart (NFC): ${c}`);
    if (metin.includes("Brenvald") && !c.includes(OYUN_ADI[kod] ?? "Brenvald")) yanlis(`without the game's name: ${c}`);
    if (k !== metin && !tablo.has(metin)) yanlis("stands nowhere else");
    const eksiz = metin.replace(/#'[dt][ea]\b/, "#");
    if (eksiz !== metin && (ekli.get(eksiz) ?? c) !== c) yanlis(`other words after another number: ${c}`);
    ekli.set(eksiz, c);
    if (YASAK.test(c)) yanlis(`a sign that can't stand in a page: ${c}`);
    if (/ {2}|\s$/.test(c) || (/^\s/.test(c) && !EK.test(k))) yanlis(`blanks: "${c}"`);
    const isaretler = (m) => say(m.replaceAll("←", "→"), ISARET);
    const orta = (m) => isaretler(m.replace(/^%|%$/, ""));
    if (c && isaretler(metin) !== isaretler(c) && !(PARCA.test(metin) && orta(metin) === orta(c)))
      yanlis(`other signs: ${c}`);
    if (c && !metin.endsWith(".") && say(metin, ARTI).length > say(c, ARTI).length) yanlis(`without its +: ${c}`);
    // 20.000, 20,000 and 20 000 are the same.
    const rakam = (m) => say(m.replaceAll("#", "").replace(/(?<=\d) (?=\d{3}(?!\d))/g, ""), SAYI).replace(/[.,]/g, "");
    // "One purchase only" needs no figure.
    if (rakam(metin) && rakam(metin) !== (rakam(c) || "1")) yanlis(`other figures: ${c}`);
    for (const [diller, harf] of Object.entries(YABANCI_HARF))
      if ((!diller || diller.split(" ").includes(kod)) && harf.test(c)) yanlis(`Turkish letters: ${c}`);
    if (YAZILMAZ[kod]?.[0].test(c)) yanlis(`${YAZILMAZ[kod][1]}: ${c}`);
    if (kod === "hi" && c && !YAZIM.test(k) && metin.endsWith(".") !== c.endsWith("।"))
      yanlis(`। stands where the Turkish has a full stop: ${c}`);
    // A "?" alone stands for a number nobody knows.
    const soru = c.replace(/(?<=[ ~])\?/g, "");
    if (kod === "es" && say(soru, /[?!]/g) !== say(soru, /[¿¡]/g).replaceAll("¡", "!").replaceAll("¿", "?"))
      yanlis(`¿ and ¡: ${c}`);
    // A window may copy it, and then it is looked up again.
    const ilk = cevir(k);
    if (k === metin && !c.includes("#") && cevir(ilk) !== ilk) yanlis(`is translated twice: ${ilk} → ${cevir(ilk)}`);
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
export async function cevirmenYap(tablo, kod) {
  const { cevirmen } = (await runnerImport(resolve("harita/dil/cevirmen.ts"))).module;
  return cevirmen(tablo, kod);
}

/** Looks at every table: what is wrong in it, what it lacks of the game's texts, and what the game shows no more. */
export async function tablolariDenetle(metinler = kaynakMetinleri()) {
  const ingilizce = new Map(tabloOku("en"));
  const kaliplar = new Set([...metinler.keys()].map(sablon));
  const isler = kodlar().map(async (kod) => {
    const satirlar = tabloOku(kod);
    const tablo = new Map(satirlar);
    // "1 gün" and "2 gün" may stand beside "# gün", for languages that count differently.
    const bilinen = (k) =>
      k.startsWith("@") || metinler.has(k) || kaliplar.has(k) || metinler.has(k.replace(/\b[12]\b/g, "#"));
    return {
      kod,
      yanlis: yanlislar(
        kod,
        satirlar,
        await cevirmenYap(Object.fromEntries(satirlar), kod),
        kod === "en" ? undefined : ingilizce,
      ),
      eksik: [...metinler.keys()].filter((k) => !cevrili(tablo, k)),
      eski: satirlar.map(([k]) => k).filter((k) => !bilinen(k)),
    };
  });
  return Promise.all(isler);
}
