// The parts that windows are built from. Each is a small function that returns markup for `ic`, `yan` or `alt` of a window
// (see `pencere.ts`), and looks the same everywhere: a window made of them needs hardly any styles of its own.
//
//   yan: sekmeler([["uye", "Üyeler"], ["kasa", "Kasa"]], sekme),
//   ic: liste(
//     uyeler.map((u) => satir({ resim: avatar(u.resim, u.sv), ad: yazilan(u.ad), yazi: u.rutbe,
//       son: dugme("Mesaj", { is: "mesaj", veri: { id: u.id } }) })),
//     "Henüz üye yok.",
//   ),
//
// `is` names the action that a tap runs, `veri` becomes its `data-` attributes. The look stands in `parca.css`, the colours
// in the palette of `temel.css`. What only one window has stands in that window's own file, inside its id.
import { BV } from "../core/bv";
import { oyuncuAdi, tarihDili } from "../core/dil";
import { tr } from "../core/yardimci";
import { bizim, h, type Isaret } from "./isaret";
import { yatay } from "./yon";
import "./parca.css";

/** Words, or markup of `h`. */
type Yazi = string | Isaret;
type Veri = Readonly<Record<string, string | number>>;
const eylem = (is: string | undefined, veri: Veri = {}): Isaret =>
  h`${is && h` data-is="${is}"`}${Object.entries(veri).map(([ad, deger]) => h` data-${ad}="${deger}"`)}`;

/** What players wrote: never translated. A player without a name has ours. */
export const yazilan = (metin: string): Isaret => h`<span data-cevirme>${oyuncuAdi(metin)}</span>`;

/** A grade of outfits or achievements: its silver is a colour, the resource may have another word. */
export const kademeAdi = (ad: string): Isaret => h`<span class="kademe">${ad}</span>`;

/** A text of several lines. Each is a node of its own, because the language tables look up whole nodes. */
export const satirlar = (metin: string): Isaret => h`${metin.split(/(?<=\n)/).map((s) => h`${s}<!---->`)}`;

// --- Buttons ---------------------------------------------------------------------------------------------------------

export interface Dugme {
  is?: string;
  veri?: Veri;
  /** The one thing to do here is gold, what can't be undone red, what is so already grey; all others are blue. */
  tur?: "ana" | "tehlike" | "sakin" | undefined;
  kapali?: boolean;
}
export const dugme = (yazi: Yazi, { is, veri, tur, kapali }: Dugme): Isaret =>
  h`<button class="${tur === "ana" ? "bv-altin" : `dg ${tur ?? ""}`}"${eylem(is, veri)}${kapali && h` disabled`}>${yazi}</button>`;

// --- Choosing --------------------------------------------------------------------------------------------------------

/** [key, name, picture, badge]; the picture is an address or markup, the badge a number, a dot, or markup. */
export type Secim<K extends string = string> = readonly [
  k: K,
  ad: Yazi,
  resim?: Yazi | false,
  sayi?: number | boolean | Isaret,
];

const resimYap = (resim: Yazi | false | undefined): Isaret | false | undefined | "" =>
  typeof resim === "string" ? resim && h`<img src="${resim}" alt="">` : resim;
const secimler = <K extends string>(sinif: string, liste: readonly Secim<K>[], secili: K, is: string): Isaret =>
  h`<nav class="${sinif}">${liste.map(
    ([k, ad, resim, sayi]) =>
      h`<button data-is="${is}" data-k="${k}" aria-current="${k === secili ? "true" : "false"}">${resimYap(resim)}<span>${ad}</span>${typeof sayi === "object" ? sayi : rozet(sayi)}</button>`,
  )}</nav>`;

/**
 * The tabs of a window; the action gets the chosen key as `dataset.k`. As many as there are: the strip scrolls, shows the
 * current one and stays where the player moved it. Alone in `yan` they stay in sight while the list scrolls; sideways they
 * are a column there.
 */
export const sekmeler = <K extends string>(liste: readonly Secim<K>[], secili: K, is = "sekme"): Isaret =>
  secimler("p-sekmeler", liste, secili, is);
/** One of a few, beside each other: a filter, a size, the parts of a tab. */
export const secenekler = <K extends string>(liste: readonly Secim<K>[], secili: K, is = "secenek"): Isaret =>
  secimler("p-secenekler", liste, secili, is);

/** The chosen tab that each strip last showed, and how the phone was held. */
const gosterilen = new WeakMap<Element, { k: string; tutus: boolean }>();
/** Brings newly chosen tabs into sight; the window's routine calls it after each drawing and turn. */
export function sekmeleriGoster(kap: Element): void {
  const tutus = yatay();
  for (const serit of kap.querySelectorAll(".p-sekmeler")) {
    const secili = serit.querySelector<HTMLElement>("[aria-current=true]");
    const once = gosterilen.get(serit);
    const k = secili?.dataset.k;
    if (!k || (once?.k === k && once.tutus === tutus)) continue;
    gosterilen.set(serit, { k, tutus });
    serit.scrollLeft = secili.offsetLeft - (serit.clientWidth - secili.offsetWidth) / 2;
    const yan = serit.matches(".pyan > :first-child") && serit.parentElement; // sideways a column that scrolls with the side
    if (yan) yan.scrollTop = secili.offsetTop - (yan.clientHeight - secili.offsetHeight) / 2;
    // Another tab's list begins at its top.
    const govde = once && once.k !== k && serit.matches(".pyan > :only-child") && serit.closest(".pgov");
    if (govde) for (const e of [govde, govde.querySelector(".pic")!]) e.scrollTop = 0;
  }
}

// --- Lists -----------------------------------------------------------------------------------------------------------

export interface Satir {
  /** Address of a picture, or markup such as `avatar(…)`. */
  resim?: Yazi | false;
  ad: Yazi;
  /** The second line. */
  yazi?: Yazi | false;
  /** At the end: an amount, a badge, buttons. */
  son?: Yazi | false;
  /** Below, as wide as the row: a bar, more buttons. */
  ek?: Isaret | false;
  /** With an action the whole row is a button. */
  is?: string;
  /** The same where the row ends in buttons: a tap beside them. */
  ac?: string;
  veri?: Veri;
  /** Chosen or one's own, new, or not to be had now. */
  hal?: "secili" | "yeni" | "sonuk" | false;
}
export function satir({ resim, ad, yazi, son, ek, is, ac, veri, hal }: Satir): Isaret {
  const ic = h`${resimYap(resim)}<span class="yazi"><b>${ac ? h`<button class="ac"${eylem(ac)}>${ad}</button>` : ad}</b>${yazi && h`<small>${yazi}</small>`}</span>${son && h`<span class="son">${son}</span>`}${ek && h`<div class="ek">${ek}</div>`}`;
  const sinif = `p-satir ${hal || ""}`;
  return is
    ? h`<button class="${sinif}"${eylem(is, veri)}>${ic}</button>`
    : h`<div class="${sinif}"${eylem(undefined, veri)}>${ic}</div>`;
}
/** Rows or cards, two beside each other on a wide screen; without any, what to do about it. */
export const liste = (satirlar: readonly Isaret[], bosYazi?: Yazi): Isaret =>
  satirlar.length || !bosYazi ? h`<div class="p-liste">${satirlar}</div>` : bos(bosYazi);
/** Nothing here yet: says how that changes, perhaps with a button that does it. */
export const bos = (yazi: Yazi, { resim, son }: { resim?: Yazi; son?: Isaret | false } = {}): Isaret =>
  h`<div class="p-bos">${resimYap(resim)}<p>${yazi}</p>${son}</div>`;

/** How many are new, counted up to `enCok`; `true` is a dot, none gives nothing. */
export const rozet = (n: number | boolean | undefined, enCok = 99): Isaret | false =>
  !!n && h`<em class="p-rozet">${typeof n === "number" && (n > enCok ? `${enCok}+` : n)}</em>`;

/** Stands where a player has no picture. */
export const basHarf = (ad: string): string => [...ad.trim()][0]?.toLocaleUpperCase(tarihDili()) ?? "?";
/**
 * A player's portrait in its frame, with his castle's level, or in a ring where that is unknown; the first letter of his name
 * where there is no picture. Its size is `--boy`, 44px by itself. Other players come from `oyuncuAvatar` (`oyuncu.ts`).
 */
export const avatar = (resim: string | null | undefined, sv?: number, ad?: string): Isaret =>
  h`<span class="p-avatar ${sv === undefined && "sade"}">${ad !== undefined && h`<i data-cevirme>${basHarf(ad)}</i>`}${resim && h`<img src="${resim}" alt="" loading="lazy">`}${sv !== undefined && h`<img class="cerceve" src="gorsel/pr/cerceve.webp" alt=""><b>${sv}</b>`}</span>`;

// --- Forms -----------------------------------------------------------------------------------------------------------

export interface Alan {
  /** Its `name`; the window reads it there. */
  ad: string;
  deger?: string | undefined;
  /** Letters at most. */
  enCok?: number;
  /** So many lines of text in place of one. */
  satir?: number;
  /** An explanation under the field. */
  not?: Yazi | false;
  /** What is wrong with what stands there. */
  hata?: Yazi | false;
  /** Further attributes: `type`, `autocomplete`, `data-is`… */
  ek?: Isaret;
  /** A button at the end inside the field. */
  son?: Isaret;
}
/** A field with its name above it. Fields stand in a `<form class="p-form" data-is="…">`. */
export function alan(etiket: string, { ad, deger = "", enCok, satir, not, hata, ek, son }: Alan): Isaret {
  const nitelik = h`name="${ad}" ${enCok && h`maxlength="${enCok}"`} ${hata && h`aria-invalid="true"`} ${ek}`;
  return h`<div class="p-alan"><label><span>${etiket}</span>${
    satir ? h`<textarea rows="${satir}" ${nitelik}>${deger}</textarea>` : h`<input value="${deger}" ${nitelik}>`
  }</label>${son}${hata && h`<small class="hata" role="alert">${hata}</small>`}${not && h`<small>${not}</small>`}</div>`;
}

// --- Amounts and prices ----------------------------------------------------------------------------------------------

/** Iron, lava, silver. */
export type Bedel = readonly [dem: number, ate: number, gum: number];
export type KaynakTuru = "dem" | "ate" | "gum";
const YEDEK = { dem: "🔵", ate: "🔥" };
const SIRA: readonly KaynakTuru[] = ["dem", "ate", "gum"];

/** An icon of the windows by its name; nothing without one. */
export const pSim = (ad: string): Isaret => (ad ? h`<img src="gorsel/panel/${ad}.webp" alt="">` : h``);

/** The icon of a resource or of gems; a sign while the icons are still being cut. */
export function kaynakSim(tur: KaynakTuru | "elmas"): Isaret {
  if (tur === "gum") return h`<img class="p-kaynak" src="gorsel/panel/amb-gumus.webp" alt="">`;
  if (tur === "elmas") return h`<img class="p-kaynak" src="gorsel/panel/s-elmas.webp" alt="">`;
  const src = window.BV_KAYNAK?.[tur === "dem" ? 0 : 1];
  return src ? h`<img class="p-kaynak" src="${src}" alt="">` : h`<span class="p-kaynak">${YEDEK[tur]}</span>`;
}

/** An amount with its icon. With what the player has it is a price: green when he can pay it, else red. */
export const miktar = (tur: KaynakTuru | "elmas", n: number, elde?: number): Isaret =>
  h`<span class="p-miktar ${elde !== undefined && (elde >= n ? "yeter" : "yetmez")}">${kaynakSim(tur)}${tr(n)}</span>`;
/** A price on one line. */
export const bedelSatiri = (bedel: Bedel, elde: Record<KaynakTuru, number>): Isaret =>
  h`${SIRA.map((t, i) => bedel[i]! > 0 && miktar(t, bedel[i]!, elde[t]))}`;
export const yeter = (bedel: Bedel, elde: Record<KaynakTuru, number>): boolean =>
  SIRA.every((t, i) => elde[t] >= bedel[i]!);

export interface Gereken {
  simge: Isaret;
  deger: string;
  /** What the player has, as the cell says it. */
  sende?: string;
  tamam: boolean;
}
/** Requirement cells with a tick or a cross. */
export const gerekenler = (hucreler: readonly (Gereken | false)[]): Isaret =>
  h`<div class="p-gerekenler">${hucreler.map(
    (g) =>
      g &&
      h`<div class="${!g.tamam && "eksik"}">${g.simge}<b>${g.deger}</b>${g.sende !== undefined && h`<small>${g.sende}</small>`}${pSim(g.tamam ? "s-tik" : "s-carpi")}</div>`,
  )}</div>`;
/** The cells of a price; silver that costs nothing has none, but iron and lava always show. */
export function bedelHucreleri(bedel: Bedel, elde: Record<KaynakTuru, number>, sende = true): (Gereken | false)[] {
  return SIRA.map((t, i) => {
    const n = bedel[i]!;
    return (
      (t !== "gum" || n > 0) && {
        simge: kaynakSim(t),
        deger: tr(n),
        ...(sende && { sende: `Sende ${tr(Math.floor(elde[t]))}` }),
        tamam: elde[t] >= n,
      }
    );
  });
}

// --- Figures and pictures --------------------------------------------------------------------------------------------

/** [label, value, icon] */
export type Rakam = readonly [etiket: string, deger: string, simge: string];
/** [label, value now, value after the step, icon] */
export type KarsiRakam = readonly [etiket: string, once: string, sonra: string, simge: string];

export const rakamSatirlari = (satirlar: readonly Rakam[]): Isaret =>
  h`${satirlar.map(([e, d, s]) => h`<div class="p-rakam">${pSim(s)}<span>${e}</span><b>${d}</b></div>`)}`;
export const karsiSatirlari = (satirlar: readonly KarsiRakam[]): Isaret =>
  h`${satirlar.map(
    ([e, o, s, sim]) =>
      h`<div class="p-rakam">${pSim(sim)}<span>${e}</span><b>${o}</b><i>»</i><b class="yeni">${s}</b></div>`,
  )}`;

/** [picture, value, label, colour] */
export type Karo = readonly [resim: string, deger: Yazi, etiket: string, renk?: "iyi" | "kotu" | false];
/** Figures as cards with a picture, beside each other. */
export const karolar = (liste: readonly Karo[]): Isaret =>
  h`<div class="p-karolar">${liste.map(
    ([resim, deger, etiket, renk]) =>
      h`<div class="${renk || ""}"><img src="gorsel/${resim}.webp" alt=""><b>${deger}</b><small>${etiket}</small></div>`,
  )}</div>`;

/** What a window is about: its picture on a soft light, with its level or the step to the next one. */
export const tanitim = (
  resim: string,
  { sv, adim, bilgi }: { sv?: number | false; adim?: number | false; bilgi?: boolean | undefined } = {},
): Isaret =>
  h`<div class="p-tanitim"><img src="${resim}" alt="">${!!sv && h`<b class="alti">${sv}</b>`}${
    adim !== undefined &&
    adim !== false &&
    h`<span class="svr"><b>${adim}</b>${pSim("s-cift")}<b>${adim + 1}</b></span>`
  }${bilgi && h`<button class="bi" data-is="bilgi" aria-label="Bilgi">i</button>`}</div>`;

/** A bar filled to a share between 0 and 1: green, gold when complete, red when there is too much or too little. */
export const cubuk = (oran: number, renk: "" | "altin" | "kirmizi" = ""): Isaret =>
  h`<div class="p-cubuk ${renk}"><i style="width:${Math.min(100, Math.max(0, 100 * oran)).toFixed(1)}%"></i></div>`;

/** A bar with its label before it and its figure after it. */
export const cubukSatiri = (etiket: Yazi, oran: number, deger?: string, renk?: "" | "altin" | "kirmizi"): Isaret =>
  h`<div class="p-cubuk-satiri"><span>${etiket}</span>${cubuk(oran, renk)}${deger && h`<b>${deger}</b>`}</div>`;

/** Emblems of what tasks and achievements count, by its key. */
const AMBLEM: Record<string, string> = {
  yaratik: "panel/dg-yaratik",
  zafer: "mg/hk-git",
  topla: "ps-kazmaamb",
  uret: "mg/hk-pprofil",
  yukselt: "panel/amb-insaat",
  yardim: "mg/hk-yardim",
  kale: "panel/amb-kale",
  guc: "panel/amb-guc",
};
export const gorevAmblemi = (k: string): string => `gorsel/${AMBLEM[k] ?? "panel/sg-gorev"}.webp`;

/** The picture of an item of the catalogue. */
export function esyaSim(k: string): Isaret {
  const u = BV.URUN.find((x) => x.k === k);
  if (u?.res) return h`<img src="gorsel/magaza-${u.res}.webp" alt="">`;
  return u?.simge.startsWith("<") ? bizim(u.simge) : h`<i>${u?.simge ?? "🎁"}</i>`;
}
