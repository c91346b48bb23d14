// What a line carries beside its words: coordinates that lead to the map, what it shares or calls to, and its translation. The
// translation of pages leaves the list alone, so the game's own words in it are translated here.
import { BV } from "../../core/bv";
import { adlarAynen, cevir, yerAynen } from "../../core/dil";
import { yayimla } from "../../core/kanca";
import { sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h, type Isaret } from "../../shell/isaret";
import { yazilan } from "../../shell/parca";
import { rakamla } from "../../shell/rakam";
import { sunucuSaati } from "../tehdit";
import type { SohbetSatiri } from "./depo";
import { bvSohbetAv } from "./soz";
import "./bag.css";

// Dates, times and parts of longer numbers are no coordinates. A comma or full stop after one ends a sentence.
const BAS = String.raw`(?<![\d.,:/]|\S-)`;
const SON = String.raw`(?![\d:/-]|[.,]\d)`;
/** The minus of the far west, which reaches to -4671: before greater numbers stands the stroke of a list. */
const EKSI = String.raw`(?:(?<!\p{L})-(?=[0-4]?\d{1,3}(?!\d)))?`;
/** The ways in which players write a coordinate; of two that fit, the first one counts. */
const YAZILISLAR = [
  String.raw`X\s*:?\s*(-?\d{1,5})[\s,;]+Y\s*:?\s*(\d{1,5})`,
  String.raw`${BAS}(${EKSI}\d{2,5})\s*-\s*(\d{2,5})${SON}`,
  String.raw`${BAS}(${EKSI}\d{3,5})\s*[:/]\s*(\d{3,5})${SON}`,
  String.raw`(?<![\d.,])(${EKSI}\d{3,5}),\s+(\d{3,5})(?!\d|[.,]\d)`,
  String.raw`${BAS}(${EKSI}\d{4})\s+(\d{4})${SON}`,
];
const KOOR = new RegExp(YAZILISLAR.join("|"), "giu");

/** A player's text with its coordinates as links. */
export function bvKoorBagla(metin: string): Isaret {
  const parcalar: (string | Isaret)[] = [];
  let son = 0;
  for (const m of rakamla(metin).matchAll(KOOR)) {
    const [x, y] = m.slice(1).filter((s) => s !== undefined) as [string, string];
    parcalar.push(
      metin.slice(son, m.index),
      h`<button class="koor" data-is="koor" data-x="${x}" data-y="${y}">📍 ${x}-${y}</button>`,
    );
    son = m.index + m[0].length;
  }
  return h`${parcalar}${metin.slice(son)}`;
}

/** A marker's line begins with our words for its kind; the note behind them is the player's. */
function isaretYazisi(m: string, { tur }: NonNullable<SohbetSatiri["isr"]>): string {
  const bas = BV.IK_ISARET_TUR[tur]?.join(" ") ?? "";
  return m.startsWith(bas) ? cevir(bas) + m.slice(bas.length) : m;
}
/** What a line says: what the game itself wrote into it is read in the reader's language. */
export const sozYazisi = ({ m, rap, hed, tid, toplu, isr }: SohbetSatiri): Isaret =>
  bvKoorBagla(isr ? isaretYazisi(m, isr) : rap || hed || tid || toplu ? adlarAynen(cevir(m), () => []) : m);

/** Whom or what a shared report is about. */
export const raporHedefi = (ad: string): Isaret => h`<span data-cevirme>${cevir(yerAynen(ad))}</span>`;
function raporBagi({ rap, ben, sid }: SohbetSatiri): Isaret {
  const { id, gozcu, sav, kazandi, hedef, A, D } = rap!;
  const ad = gozcu
    ? h`🔭 ${cevir("Gözcü raporu")} · ${raporHedefi(hedef)} · ${cevir("Aç")}`
    : h`${cevir(`${sav ? "🛡 Savunma" : kazandi ? "🎬 Zafer" : "🎬 Savaş"} raporu`)} · ⚔ ${tr(sayi(A))} / 🛡 ${tr(sayi(D))} · ${cevir("İzle")}`;
  return h` <button class="koor trap ${gozcu ? "gz" : !kazandi && "yn"}" data-is="rapor" data-k="${id}">${ad}</button>${
    ben &&
    sid &&
    h` <button class="koor trk" data-is="kaldir" data-k="${sid}" aria-label="${cevir("Kaldır")}">✕</button>`
  }`;
}
/** The links under a line; nothing when it only says something. */
export function ekBaglari(s: SohbetSatiri): Isaret | false {
  if (s.rap) return raporBagi(s);
  if (s.tid)
    return s.tbit && s.tbit < sunucuSaati()
      ? h` <span class="tgec">${cevir("⚔ Brenvald yola çıktı")}</span>`
      : h` <button class="koor tkat" data-is="katil" data-k="${s.tid}">${cevir("⚔ KATIL")}</button>`;
  if (s.toplu) return h` <button class="koor tkat" data-is="katil">${cevir("⚔ Orduna katıl")}</button>`;
  return (
    !!s.hed &&
    h` <button class="koor" data-is="alici" data-k="${s.hed.alici}" data-ad="${s.hed.aad}">🎁 ${yazilan(s.hed.aad)}</button>`
  );
}

const ceviri = (metin: string) => h`<span class="bvcevm" data-cevirme> → <bdi>${metin}</bdi></span>`;
/** What a line says in the player's language, or the link that asks for it. */
export function bvCevBag(s?: { ben?: unknown; m: string }): Isaret | false {
  const BV = window.BV;
  if (!s?.m || s.ben || !BV?.cevir) return false;
  const hazir = BV.CEV[`${BV.cevirDil()}|${s.m}`];
  return hazir ? ceviri(hazir.ceviri) : h` <button class="bvcev" data-m="${s.m}">${cevir("🌐 Çevir")}</button>`;
}
async function ceviriGetir(e: HTMLButtonElement): Promise<void> {
  const yazi = e.textContent;
  e.disabled = true;
  e.textContent = "…";
  try {
    const yanit = await BV.cevir(e.dataset.m!);
    e.outerHTML = String(ceviri(yanit.ceviri));
  } catch (hata) {
    e.disabled = false;
    e.textContent = yazi;
    bilgi((hata as Error).message || "Çeviri yapılamadı");
  }
}

const KACIS = { "&amp;": "&", "&lt;": "<", "&gt;": ">", "&quot;": '"', "&#39;": "'" } as const;
/** Other modules hand over text that is escaped already. It stays so, and one that was forgotten is made safe. */
const kacisliBagla = (metin: string): Isaret =>
  bvKoorBagla(metin.replace(/&(?:amp|lt|gt|quot|#39);/g, (k) => KACIS[k as keyof typeof KACIS]));

declare global {
  interface Window {
    bvKoorBagla?: typeof kacisliBagla;
    bvCevBag?: (satir?: Parameters<typeof bvCevBag>[0]) => Isaret | "";
  }
}
export function bagKur(): void {
  yayimla({ bvKoorBagla: kacisliBagla, bvCevBag: (satir) => bvCevBag(satir) || "", bvSohbetAv });
  document.addEventListener(
    "click",
    (o) => {
      const e = (o.target as Element).closest<HTMLButtonElement>(".bvcev");
      if (!e) return;
      o.stopPropagation();
      void ceviriGetir(e);
    },
    true,
  );
}
