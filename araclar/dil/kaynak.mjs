// The Turkish texts of the game, read from its source: each as the page will show it, "#" for every number that varies.
// A text with something unknown in it (a name, a list) gives its pieces, which the translator finds as phrases.
import { readdirSync, readFileSync } from "node:fs";
import { relative, resolve, sep } from "node:path";
import * as ts from "typescript/ast";
import { API, SymbolFlags, TypeFlags } from "typescript/sync";

const K = ts.SyntaxKind;
/** Stand in a text for: something unknown, the edge of another element, a number, a player's name. */
const [BILINMEYEN, SINIR, SAYI, AD] = ["\uE001", "\uE002", "\uE003", "\uE004"];
const EN_COK = 24;
/** Texts that are not found in the source. */
const EK = "araclar/dil/ek.txt";
const SURE = /^(?:\uE003 (?:gün|sa|dk|sn) ?)+$/;
/** Attributes that players read or hear. */
const GORUNEN = /(?:placeholder|title|aria-label|alt)="([^"]*)"/g;
const NITELIK = /[\w-]="/;
/** A tag inside a sentence: the text goes on behind it. */
const SATIR_ICI = /^\/?(?:b|i|em|strong|small|span|a)\b/;

/** The languages' own names stay as they are. */
const DILLER = new Set(readFileSync("harita/dil/diller.ts", "utf8").match(/(?<=^ {2}\w\w: ").+(?=",)/gm));
/** Tests, tables of types, an installation's own settings, and what the server's keeper or made-up players write. */
const OKUNMAYAN =
  /\.(?:test|d)\.ts$|^harita\/(?:dil|core\/sozlesme)\/|core\/kurulum|test-ekrani|dokunus-tani|sohbet\/depo|-yazilari|^sunucu\/(?:demo|ses\/bot-adlari|ana|depo|deneme|hesap\/(?:google|hazir-anahtar|oyuncular))\b/;

let denetci;
/** Runs `is` with every source file of client and server. */
function dosyalarda(is) {
  const api = new API({ cwd: resolve(".") });
  const tanim = ["tsconfig.json", "sunucu/tsconfig.json"].map((d) => resolve(d));
  const projeler = api.createSnapshot({ openProjects: tanim }).getProjects();
  const gorulen = new Set();
  for (const p of projeler) {
    denetci = p.checker;
    for (const yol of p.program.getSourceFileNames()) {
      const ad = relative(".", yol).replaceAll(sep, "/");
      if (gorulen.has(ad) || !/^(harita|sunucu)\//.test(ad) || OKUNMAYAN.test(ad)) continue;
      gorulen.add(ad);
      is(p.program.getSourceFile(yol), ad);
    }
  }
  api.close();
}

// --- What an expression can say --------------------------------------------------------------------------------------

const carp = (listeler) =>
  listeler.reduce(
    (a, b) => (a.length * b.length > EN_COK ? a.map((x) => x + BILINMEYEN) : a.flatMap((x) => b.map((y) => x + y))),
    [""],
  );
const tekle = (liste) => {
  const tek = [...new Set(liste)];
  return tek.length > EN_COK || tek.includes(BILINMEYEN) ? [BILINMEYEN] : tek;
};

/** Where a name was declared, also when it was imported. */
function tanimlar(ad) {
  const sembol = denetci.getSymbolAtLocation(ad);
  const asil = sembol && sembol.flags & SymbolFlags.Alias ? denetci.getAliasedSymbol(sembol) : sembol;
  return (asil?.declarations ?? []).map((d) => d.resolve?.() ?? d);
}
function baslangic(dugum) {
  if (!dugum) return undefined;
  if (dugum.kind === K.VariableDeclaration || dugum.kind === K.PropertyAssignment) return dugum.initializer;
  return undefined;
}
const soy = (d) => {
  while ([K.ParenthesizedExpression, K.AsExpression, K.SatisfiesExpression, K.NonNullExpression].includes(d?.kind))
    d = d.expression;
  return d;
};
/** The tables, written as literals, that an expression may stand for. */
function tablolar(dugum) {
  const d = soy(dugum);
  switch (d?.kind) {
    case K.ObjectLiteralExpression:
    case K.ArrayLiteralExpression:
      return [d];
    case K.Identifier:
    case K.PropertyAccessExpression:
      return tanimlar(d.name ?? d).flatMap((t) => tablolar(baslangic(t)));
    case K.ElementAccessExpression:
      return uyeler(d).flatMap(tablolar);
    case K.CallExpression: {
      if (d.expression.text !== "sutun") return [];
      const [tablo, ad] = d.arguments; // a column of a table
      const satirlar = tablolar(tablo).flatMap(icindekiler);
      return [{ elements: satirlar.map((s) => s.properties.find((p) => p.name.text === ad.text)?.initializer) }];
    }
  }
  return [];
}
const icindekiler = (t) =>
  t.elements ??
  t.properties.flatMap((p) =>
    p.kind === K.SpreadAssignment ? tablolar(p.expression).flatMap(icindekiler) : [p.initializer],
  );
/** What `table[key]` may be. */
function uyeler({ expression, argumentExpression: hangi }) {
  return tablolar(expression).flatMap((t) => {
    const hepsi = icindekiler(t);
    return [...(hangi.kind === K.NumericLiteral ? [hepsi[Number(hangi.text)]] : hepsi)].filter(Boolean);
  });
}
/** What a function may give back. */
function donenler(islev) {
  if (!islev?.body) return [];
  if (islev.body.kind !== K.Block) return [islev.body];
  const sonuc = [];
  const bak = (d) => {
    if (d.kind === K.ReturnStatement && d.expression) sonuc.push(d.expression);
    else if (![K.ArrowFunction, K.FunctionExpression, K.FunctionDeclaration].includes(d.kind)) d.forEachChild(bak);
  };
  islev.body.forEachChild(bak);
  return sonuc;
}

/** Templates that stand at the edge of a longer text, and those that stand inside a tag. */
const icerilen = new Set();
const etikette = new Set();
function turden(d) {
  const tur = denetci.getTypeAtLocation(d);
  const turler = tur.getTypes?.() ?? [tur];
  const f = (bayrak) => turler.some((t) => t.flags & bayrak);
  if (f(TypeFlags.NumberLike) && !f(TypeFlags.StringLike)) return [SAYI];
  const sozler = turler.filter((t) => t.flags & TypeFlags.StringLiteral);
  if (sozler.length && turler.every((t) => t.flags & (TypeFlags.StringLiteral | TypeFlags.Undefined | TypeFlags.Null)))
    return sozler.every((t) => !/^[\w-]*$/.test(t.value) || METIN.test(t.value))
      ? sozler.map((t) => t.value)
      : [BILINMEYEN];
  if (f(TypeFlags.StringLike | TypeFlags.Any | TypeFlags.Unknown)) return [BILINMEYEN];
  return [f(TypeFlags.Object) ? SINIR : ""];
}

/** Every text that an expression can become, unknown parts marked. */
function degerler(dugum, derin = 0) {
  const d = soy(dugum);
  if (!d) return [""];
  if (derin > 12) return [BILINMEYEN];
  const alt = (x) => degerler(x, derin + 1);
  switch (d.kind) {
    case K.StringLiteral:
    case K.NoSubstitutionTemplateLiteral:
      return [d.text];
    case K.NumericLiteral:
      return [SAYI];
    case K.TrueKeyword:
    case K.FalseKeyword:
    case K.NullKeyword:
      return [""];
    case K.TemplateExpression:
      return carp([[d.head.text], ...d.templateSpans.flatMap((s) => [alt(s.expression), [s.literal.text]])]);
    case K.TaggedTemplateExpression: {
      const kosu = kosular(d);
      icerilen.add(d);
      const ilk = carp(kosu[0].map((x) => (typeof x === "string" ? [x] : alt(x))));
      if (kosu.length === 1) return ilk;
      return carp([ilk, [SINIR], ...kosu.at(-1).map((x) => (typeof x === "string" ? [x] : alt(x)))]);
    }
    case K.ConditionalExpression:
      return tekle([...alt(d.whenTrue), ...alt(d.whenFalse)]);
    case K.BinaryExpression:
      switch (d.operatorToken.kind) {
        case K.PlusToken:
          return turden(d)[0] === SAYI ? [SAYI] : carp([alt(d.left), alt(d.right)]);
        case K.AmpersandAmpersandToken:
          return tekle(["", ...alt(d.right)]);
        case K.BarBarToken:
        case K.QuestionQuestionToken:
          return tekle([...alt(d.left), ...alt(d.right)]);
      }
      return turden(d);
    case K.Identifier:
    case K.PropertyAccessExpression: {
      const ilk = turden(d);
      if (ilk[0] !== BILINMEYEN && ilk[0] !== SINIR) return ilk;
      const olan = tanimlar(d.name ?? d).map(baslangic);
      return olan.length && olan.every(Boolean) ? tekle(olan.flatMap(alt)) : ilk;
    }
    case K.ElementAccessExpression: {
      const ilk = turden(d);
      const olan = ilk[0] === BILINMEYEN ? uyeler(d) : [];
      return olan.length ? tekle(olan.flatMap(alt)) : ilk;
    }
    case K.CallExpression:
      return cagri(d, alt);
  }
  return turden(d);
}
function cagri(d, alt) {
  const ilk = turden(d);
  if (ilk[0] !== BILINMEYEN) return ilk;
  const ad = d.expression.name?.text ?? d.expression.text;
  if (["aynen", "isim", "terim"].includes(ad)) return [AD];
  const nesne = d.expression.expression;
  if (["format", "toFixed", "toLocaleString"].includes(ad)) return [SAYI];
  if (["trim", "padStart"].includes(ad)) return alt(nesne);
  if (["String", "cevir"].includes(ad)) return alt(d.arguments[0]);
  if (ad === "toLocaleUpperCase") return alt(nesne).map((m) => m.toLocaleUpperCase("tr"));
  const islev = tanimlar(d.expression.name ?? d.expression)
    .map((t) => soy(baslangic(t)) ?? t)
    .find((t) => t.body);
  const olan = tekle(donenler(islev).flatMap(alt));
  // A time left in days, hours, minutes or seconds: its units are phrases, or each text around it would stand here four times.
  if (olan.length > 2 && olan.every((m) => SURE.test(m))) return [BILINMEYEN];
  return olan.length ? olan : ilk;
}

// --- Markup ----------------------------------------------------------------------------------------------------------

/** The texts of a markup template, each as its words and what is put in between: text nodes and translated attributes. */
function kosular(d) {
  const t = d.template;
  const parcalar = [[t.head?.text ?? t.text], ...(t.templateSpans ?? []).map((s) => [s.literal.text, s.expression])];
  const sonuc = [[]];
  const nitelikler = [];
  let hal = etikette.has(d) || /^\s*[\w-]+(?:\s+[\w-]+)*="/.test(parcalar[0][0]) ? "etiket" : "metin"; // or inside an attribute that is shown
  for (const [metin, deger] of parcalar) {
    if (deger) {
      if (hal === "metin") sonuc.at(-1).push(deger);
      else if (hal === "nitelik") nitelikler.at(-1).push(deger);
      else {
        const isaretle = (x) => {
          if (x.kind === K.TaggedTemplateExpression) etikette.add(x);
          x.forEachChild(isaretle);
        };
        isaretle(deger);
      }
    }
    let kalan = metin;
    while (kalan) {
      const son = { metin: /</, etiket: />|(?:placeholder|title|aria-label|alt)="/, nitelik: /"/ }[hal];
      const m = son.exec(kalan);
      const once = m ? kalan.slice(0, m.index) : kalan;
      if (hal === "metin") sonuc.at(-1).push(once);
      if (hal === "nitelik") nitelikler.at(-1).push(once);
      if (!m) break;
      kalan = kalan.slice(m.index + m[0].length);
      if (hal === "metin") {
        hal = "etiket";
        sonuc.at(-1).surer = SATIR_ICI.test(kalan);
      } else if (hal === "nitelik") hal = "etiket";
      else if (m[0] === ">") {
        hal = "metin";
        sonuc.push([]);
      } else {
        hal = "nitelik";
        nitelikler.push([]);
      }
    }
  }
  sonuc.nitelikler = nitelikler;
  return sonuc;
}
const VARLIK = { "&nbsp;": "\u00a0", "&amp;": "&", "&lt;": "<", "&gt;": ">", "&quot;": '"' };

/** 1.250.000 and 12,5 are one number. */
export const sablon = (metin) => metin.replace(/\d+(?:[.,]\d+)*/g, "#");
/** Whether a table says a text: "#" stands there for figures that others like it had, too. */
export const cevrili = (tablo, metin) => tablo.has(metin) || tablo.has(sablon(metin));

// --- Which literals players read -------------------------------------------------------------------------------------

const IKI_HARF = /[A-Za-zÇĞİÖŞÜçğıöşü]{2}/;
const METIN =
  /[ÇĞİÖŞÜçğıöşü]|^[A-Z][a-z]+|[A-Z]{3}|\p{Extended_Pictographic}|[a-z] [a-z]|[\uE001\uE003\d].* [A-Za-z]{2}/u;
const CUMLE = /[çğıöşüÇĞİÖŞÜ].* .* /;
const KOD =
  /^[./#@]|\bbv[a-z-]+|^(?:dg|ypen) |^U\+|^karo |^y\uE003|^[a-z]+(?:-[a-z]+)+$|[{}=;\\_]|^\S*[\w-]+[./:]\w\S*$|^[\w-]+\(|px\b|gorsel\/|^[a-z]+[A-Z]|^(?:GET|PUT|POST|SELECT|INSERT|UPDATE|DELETE|CREATE|PRAGMA|ALTER|BEGIN|COMMIT)\b/;
/** What an `h` of its own puts into a tag. */
const ISARETLEME = /^(?:autofocus|disabled|checked|hidden|data-?|\S+@\S+)$/;
const KOD_CAGRISI =
  /^(?:querySelector(?:All)?|matches|closest|getElementById|(?:add|remove)EventListener|createElement(?:NS)?|getContext|getAttribute|hasAttribute|removeAttribute|toggle|contains|Event|CustomEvent|RegExp|fetch|prepare|exec|log|warn|error|konsola|taniGonder|getPropertyValue|setProperty|append|includes|startsWith|endsWith|indexOf|split|oku|sil|tani|kare|damgala|kumesi|import)$/;

/** Whether an expression is a text as a whole: not a part of a longer one, not a key, name, selector or comparison. */
function metinMi(d) {
  const ust = d.parent;
  switch (ust.kind) {
    case K.ImportDeclaration:
    case K.ExportDeclaration:
    case K.LiteralType:
    case K.CaseClause:
    case K.TaggedTemplateExpression:
    case K.TemplateSpan:
      return false;
    case K.PropertyAccessExpression:
      return /^(?:trim|trimEnd|toLocaleUpperCase)$/.test(ust.name.text);
    case K.ConditionalExpression:
      return ust.condition !== d && metinMi(ust);
    case K.ParenthesizedExpression:
    case K.AsExpression:
      return metinMi(ust);
    case K.PropertyAssignment:
      return ust.initializer === d;
    case K.ElementAccessExpression:
      return ust.argumentExpression !== d;
    case K.ArrayLiteralExpression:
      return ust.parent.name?.text !== "BOTLAR"; // names of made-up players
    case K.BinaryExpression:
      if (ust.operatorToken.kind === K.EqualsToken)
        return !/^(?:className|cssText|font|src|href|type|id)$/.test(ust.left.name?.text);
      return (
        [K.BarBarToken, K.QuestionQuestionToken, K.AmpersandAmpersandToken].includes(ust.operatorToken.kind) &&
        metinMi(ust)
      );
    case K.CallExpression:
    case K.NewExpression: {
      const ad = ust.expression.name?.text ?? ust.expression.text ?? "import";
      if (ad === "setAttribute") return /^(?:placeholder|title|aria-label|alt)$/.test(ust.arguments[0].text);
      return !KOD_CAGRISI.test(ad) && !(/Error$/.test(ad) && /^[a-z]+ [ -~]*$/.test(d.text ?? d.head?.text));
    }
  }
  return true;
}
function kodMu(d) {
  const tur = denetci.getContextualType(d);
  const turler = tur?.getTypes?.() ?? (tur ? [tur] : []);
  return turler.some((t) => t.flags & TypeFlags.StringLiteral) && !turler.some((t) => t.flags & TypeFlags.String);
}

/** Every text of the game with the place where it stands: a map from text to `{ yer, baglam }`. */
export function kaynakMetinleri() {
  const bulunan = new Map();
  const ekle = (k, yer, baglam) => {
    const anahtar = k.trim().replaceAll(AD, "{}");
    const eski = bulunan.get(anahtar);
    const dosya = yer.split(":")[0];
    // One word may have to fit in several windows.
    if (eski && eski.yer.split(" ").length < 4 && !eski.yer.includes(dosya)) eski.yer += ` ${yer}`;
    if (
      (IKI_HARF.test(anahtar) || yer === EK) &&
      !bulunan.has(anahtar) &&
      !ISARETLEME.test(anahtar) &&
      !DILLER.has(anahtar)
    )
      bulunan.set(anahtar, { yer, baglam });
  };
  /** One text as the page gets it, its lines apart. */
  const okunur = (m) =>
    m
      .replaceAll(BILINMEYEN, "…")
      .replaceAll(SAYI, "#")
      .replaceAll(AD, "{}")
      .replace(/[^\S\n]+/g, " ")
      .trim();
  const metin = (ham, yer, tek = false, cumle = "") => {
    for (const kosu of ham.replace(/&\w+;/g, (v) => VARLIK[v] ?? v).split(SINIR)) {
      const baglam = cumle || okunur(kosu);
      if (NITELIK.test(kosu)) continue;
      for (const parca of kosu.split(/\s*·(?=\s|$)\s*|\n/)) {
        // Only a text with nothing else unknown in it is a sentence with names.
        const satir = parca.includes(BILINMEYEN) ? parca.replaceAll(AD, BILINMEYEN) : parca;
        if (/\S {2}|: ·|\[\]|\(\)| : /.test(satir) && !tek) continue; // a part that is missing only while its text is unknown
        if (!satir.includes(BILINMEYEN)) {
          const degisen = satir.includes(SAYI);
          ekle(degisen ? sablon(satir.replaceAll(SAYI, "0")) : satir, yer, baglam);
        } else
          for (const parca of satir.split(SAYI)) {
            // A sign that touches something unknown is no part of the phrase: what stands there may be a letter.
            const kenar = parca.replace(/\uE001[^\p{L}\s]+/gu, BILINMEYEN).replace(/[^\p{L}\s]+\uE001/gu, BILINMEYEN);
            for (const p of kenar.split(BILINMEYEN)) ekle(p, yer, baglam);
          }
      }
    }
  };

  dosyalarda((dosya, ad) => {
    const satirlar = dosya.text.split("\n");
    let [satir, konum] = [0, 0];
    const yeri = (d) => {
      const bas = d.getStart?.(dosya) ?? d.pos;
      if (bas < konum) [satir, konum] = [0, 0];
      while (konum + satirlar[satir].length < bas) konum += satirlar[satir++].length + 1;
      return `${ad}:${satir + 1}`;
    };
    const isaretle = (d) => {
      const yer = yeri(d);
      const kosu = kosular(d);
      const olanlar = (k) => carp(k.map((x) => (typeof x === "string" ? [x] : degerler(x))));
      const yaz = (olan, cumle) => {
        for (const m of olan) metin(m, yer, olan.length === 1, cumle);
      };
      const [bas, son] = icerilen.has(d) ? [1, kosu.length - 1] : [0, kosu.length];
      const hepsi = kosu.map(olanlar);
      for (let i = 0; i < kosu.length; ) {
        let j = i + 1;
        while (j < kosu.length && kosu[j - 1].surer) j++;
        // The pieces of a sentence are told apart by "|".
        const parcalar = hepsi.slice(i, j).map(([m]) => m.replaceAll(SINIR, "|"));
        const cumle = parcalar.filter((m) => IKI_HARF.test(m)).length > 1 ? okunur(parcalar.join("|")) : "";
        for (; i < j; i++) if (i >= bas && i < son) yaz(hepsi[i], cumle);
      }
      for (const k of kosu.nitelikler) yaz(olanlar(k));
    };
    const bak = (d) => {
      if (d.kind === K.TaggedTemplateExpression && d.tag.text === "h") isaretle(d);
      else if (
        [K.StringLiteral, K.NoSubstitutionTemplateLiteral, K.TemplateExpression].includes(d.kind) ||
        (d.kind === K.BinaryExpression && d.operatorToken.kind === K.PlusToken)
      ) {
        // "Ocak Şubat …".split(" ")
        if (d.parent.name?.text === "split")
          for (const m of d.text.split(" ")) METIN.test(m) && metin(m, yeri(d), true);
        else if (metinMi(d)) {
          for (const [, n] of (d.text ?? "").matchAll(GORUNEN)) metin(n, yeri(d), true);
          const olan = degerler(d).map((m) => m.replace(/\{\w+\}/g, BILINMEYEN)); // "{o} dost seçildi"
          if (olan.some((m) => CUMLE.test(m) || (METIN.test(m) && !KOD.test(m))) && !kodMu(d)) {
            const yer = yeri(d);
            for (const m of olan) {
              metin(m.replace(/<[^>]*>/g, SINIR), yer, olan.length === 1);
            }
          }
        }
      }
      d.forEachChild(bak);
    };
    bak(dosya);
  });

  for (const ad of readdirSync("harita").filter((d) => d.endsWith(".html"))) {
    const sayfa = readFileSync(`harita/${ad}`, "utf8");
    const govde = sayfa.replace(/<(script|style|head)[\s\S]*?<\/\1>|<!--[\s\S]*?-->/g, "");
    for (const [, n] of sayfa.matchAll(/<title>([^<]*)/g)) metin(n, `harita/${ad}`);
    for (const [, n] of govde.matchAll(GORUNEN)) metin(n, `harita/${ad}`);
    metin(govde.replace(/<[^>]*>/g, SINIR), `harita/${ad}`);
  }
  // Sent by the live game's server and shown by older apps, or said differently in a single place: "@selector|text".
  for (const k of readFileSync(EK, "utf8").trimEnd().split("\n")) ekle(k, EK, k);

  // Texts that differ in their figures alone are one template.
  const kac = new Map();
  for (const k of bulunan.keys()) kac.set(sablon(k), (kac.get(sablon(k)) ?? 0) + 1);
  return new Map([...bulunan].map(([k, v]) => [kac.get(sablon(k)) > 1 ? sablon(k) : k, v]));
}
