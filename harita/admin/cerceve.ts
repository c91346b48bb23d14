// The console's frame: its window, its menu, and the way in which a section gets onto the screen.
//
// A section tells what it asks the server for, how that looks and what its buttons do, and stands as one row in `konsol.ts`:
//
//   export const kayit = bolum({
//     getir: () => BV.yonetim("kayit"),
//     ciz: ({ kayit }) => liste(kayit.map((k) => satir({ … }))),
//     eylemler: { oyuncu: (e) => oyuncuAc(Number(e.dataset.id)) },
//   });
//
// Its actions get what is on the screen as their second argument. `yap` asks, sends, tells the outcome and loads anew; `git`
// leads to another section or view. Whatever the server answers late never reaches the screen.
import { BV } from "../core/bv";
import { bilgi } from "../shell/bilgi";
import { onaySor } from "../shell/diyalog";
import { h, type Isaret } from "../shell/isaret";
import { bos, type Secim, satirlar, secenekler, sekmeler, yazilan } from "../shell/parca";
import { type Icerik, type Pencere, pencereAc } from "../shell/pencere";
import { yonSimge } from "./kart";
import { type BolumAdi, menusu, sekmeleri, YON_SEKMELER } from "./sekme";
import { sayiYaz } from "./yazi";
import "./konsol.css";

interface Tanim<V> {
  /** Asked each time that it is shown. */
  getir?(): Promise<V>;
  ciz(veri: V): Isaret;
  eylemler?: Record<string, (e: HTMLElement, veri: V, p: Pencere) => unknown>;
}
type Bolum = Tanim<unknown>;
/** A section; what its data look like is known to it alone. */
export const bolum = <V>(b: Tanim<V>): Bolum => b as Bolum;
export type Bolumler = Partial<Record<BolumAdi, Bolum>>;

/** What the staff member looks at. Each opening begins anew. */
const ILK = {
  bolum: "ozet" as BolumAdi,
  aramaYazi: "",
  seciliId: 0,
  detayGorunum: "kale" as "kale" | "hareket" | "savas" | "para" | "yonetim",
  donmaTur: "donma" as "donma" | "hata" | "hepsi",
  kaleDonem: "gun" as "gun" | "hafta" | "ay" | "yapim" | "hepsi",
  kaleSeviye: 0,
  kaleAra: "",
  kayitAra: "",
  kayitSayfa: 0,
  ittifakAra: "",
  ittifakId: 0,
  listeTur: "",
  listeAd: "",
  listeDonus: "pano" as BolumAdi,
};
export type Hal = typeof ILK;
let hal: Hal = { ...ILK };
export const yonHal = (): Readonly<Hal> => hal;

let bolumler: Bolumler = {};
let pencere: Pencere | undefined;
/** Counts the requests for a section: only the newest may draw. */
let istek = 0;
let gelen: { no: number; veri: unknown } | { hata: string } | undefined;
/** Forms that were opened on the cards, and what stands in them; new data closes them. */
const formlar = new Map<string, Isaret | true>();

export const formAcik = (ad: string): boolean => formlar.has(ad);
export const formIci = (ad: string): Isaret | "" => {
  const ic = formlar.get(ad);
  return ic && ic !== true ? ic : "";
};
export function formAcKapa(ad: string): void {
  if (!formlar.delete(ad)) formlar.set(ad, true);
}
/** What comes back writes the outcome there, unless the form was closed or asked something else meanwhile. */
export function formSonucu(ad: string, ilk: Isaret): (sonuc: Isaret) => void {
  const yaz = (ic: Isaret) => {
    formlar.set(ad, ic);
    pencere?.ciz();
  };
  yaz(ilk);
  return (sonuc) => {
    if (formlar.get(ad) === ilk) yaz(sonuc);
  };
}

/** Asks for what is open now. `yerinde`: the old list stays until the new one is there. */
export async function yukle(yerinde = false): Promise<void> {
  const bu = ++istek;
  const acik = bolumler[hal.bolum];
  if (!yerinde) {
    gelen = undefined;
    formlar.clear();
    pencere?.ciz();
  }
  let sonuc: typeof gelen;
  try {
    sonuc = { no: bu, veri: await acik?.getir?.() };
  } catch (e) {
    sonuc = { hata: (e as Error).message || "Alınamadı" };
  }
  if (bu !== istek) return;
  formlar.clear();
  gelen = sonuc;
  pencere?.ciz();
}
/** Another section, or another view of this one. */
export function git(yeni: Partial<Hal>): void {
  Object.assign(hal, yeni);
  void yukle();
}
/** Remembers what needs no new data. */
export const hatirla = (yeni: Partial<Hal>): void => void Object.assign(hal, yeni);
/** A player's detail, whatever list he stands in. */
export const oyuncuAc = (id: number, detayGorunum: Hal["detayGorunum"] = "kale"): void =>
  git({ aramaYazi: String(BV.oyuncuNo(id)), seciliId: id, detayGorunum, bolum: "detay" });

/** From a detail back to the summary, or to what he may see. */
export function ozeteDon(): void {
  const acik = acikSekmeler();
  git({ bolum: acik.includes("ozet") ? "ozet" : (acik[0] ?? "ozet") });
}
/** To the log with the new line; who may not read it gets an empty form. */
export const kaydaGit = (): void =>
  git(acikSekmeler().includes("kayit") ? { bolum: "kayit", kayitAra: "", kayitSayfa: 0 } : {});

export const hataBildir = (e: unknown): void => bilgi((e as Error | undefined)?.message || "İşlem yapılamadı");

interface Is<Y> {
  /** Asked first; without a question it is done at once. */
  soru?: string;
  /** Whom it concerns: his name stands under the question. */
  kim?: { id: number; ad: string } | undefined;
  evet?: string;
  gonder: () => Promise<Y>;
  /** What the toast says afterwards, where the screen does not. */
  oldu?: string | ((yanit: Y) => string);
  /** In place of loading the section anew. */
  sonra?: (yanit: Y) => void;
}
const yonOnay = ({ soru = "", kim, evet }: Pick<Is<unknown>, "soru" | "kim" | "evet">): Promise<boolean> =>
  onaySor(
    h`${satirlar(soru)}${kim && h`<br><b>${kim.ad ? yazilan(kim.ad) : "(kalesiz)"} · ID ${BV.oyuncuNo(kim.id)}</b>`}`,
    evet,
  );
/** A deed: question, request, outcome, and the new state on the screen. An action returns it, so that its window waits. */
export async function yap<Y>({ soru, kim, evet, gonder, oldu, sonra }: Is<Y>): Promise<void> {
  const benim = hal;
  const { bolum } = hal;
  if (soru && !(await yonOnay({ soru, kim, evet }))) return;
  try {
    const yanit = await gonder();
    if (oldu) bilgi(typeof oldu === "string" ? oldu : oldu(yanit));
    if (sonra) sonra(yanit);
    else if (hal === benim && hal.bolum === bolum) await yukle(true);
  } catch (e) {
    hataBildir(e);
  }
}

/** One muted line. */
export const notCiz = (yazi: string): Isaret => bos(yazi);
/** A label with its value at the end of the line. */
export const satirCiz = (etiket: string | Isaret, deger: string | Isaret): Isaret =>
  h`<div class="p-rakam"><span>${etiket}</span><b>${deger}</b></div>`;
/** Amounts by key. */
export const tabloCiz = (tablo: Readonly<Record<string, number>> | undefined, adi: (k: string) => string): Isaret => {
  const satirlar = Object.entries(tablo ?? {});
  return satirlar.length ? h`${satirlar.map(([k, n]) => satirCiz(adi(k), sayiYaz(n)))}` : h`<p class="p-not">Yok</p>`;
};
/** A field to search with; the action `ara` gets its form. */
export const aramaCiz = (ipucu: string, deger: string): Isaret =>
  h`<form class="ara" data-is="ara" role="search"><input name="q" type="search" enterkeyhint="search" autocomplete="off" placeholder="${ipucu}" aria-label="${ipucu}" value="${deger}"><button class="bv-altin">Ara</button></form>`;
export const aranan = (form: HTMLElement): string => form.querySelector<HTMLInputElement>("[name=q]")!.value.trim();

function govde(): Isaret {
  if (!gelen) return notCiz("Yükleniyor…");
  if ("hata" in gelen) return h`<p class="p-uyari">${gelen.hata}</p>`;
  const acik = bolumler[hal.bolum];
  // New data gets new elements: nothing that was typed for one player ends up with another.
  return acik ? h`<div id="bvyon2-${gelen.no}" class="bolum ${hal.bolum}">${acik.ciz(gelen.veri)}</div>` : h``;
}

const acikSekmeler = (): BolumAdi[] =>
  sekmeleri(BV.yoneticiMi() ? null : (BV.modYetki() ?? [])).filter((k) => bolumler[k]);
function icerik(): Icerik {
  const { gruplar, secili, altlar } = menusu(acikSekmeler(), hal.bolum);
  const alt = altlar.map((k): Secim<BolumAdi> => {
    const [emoji, yazi] = k === "detay" || k === "liste" ? ["📋", "Oyuncu ayrıntısı"] : YON_SEKMELER[k];
    return [k, `${emoji} ${yazi}`];
  });
  return {
    ad: h`Yönetim<button class="yenile" data-is="yenile" title="Yenile" aria-label="Yenile">↻</button>`,
    amblem: "gorsel/yonetim-amblem.webp",
    yan: sekmeler(
      gruplar.map(({ ad, resim, emoji }): Secim => [ad, ad, yonSimge(resim, emoji)]),
      secili,
      "grup",
    ),
    ic: h`${alt.length > 0 && secenekler(alt, hal.bolum, "bolum")}${govde()}`,
  };
}

/** Opens the console on its first section. */
export function konsolAc(hepsi: Bolumler): void {
  bolumler = hepsi;
  hal = { ...ILK };
  gelen = undefined; // what the last opening showed
  const acik = acikSekmeler();
  if (acik.includes("pano")) hal.bolum = "pano";
  else if (!acik.includes(hal.bolum)) hal.bolum = acik[0] ?? "ozet";
  const eylemler = Object.values(hepsi).flatMap((b) => Object.keys(b.eylemler ?? {}));
  pencere = pencereAc(
    "bvyon2",
    icerik,
    {
      ...Object.fromEntries(
        eylemler.map((ad) => [
          ad,
          (e: HTMLElement, p: Pencere) =>
            gelen && "veri" in gelen ? bolumler[hal.bolum]?.eylemler?.[ad]?.(e, gelen.veri, p) : undefined,
        ]),
      ),
      grup: (e) =>
        git({ bolum: menusu(acikSekmeler(), hal.bolum).gruplar.find(({ ad }) => ad === e.dataset.k)!.hedef }),
      bolum: (e) => git({ bolum: e.dataset.k as BolumAdi }),
      yenile: () => void yukle(),
    },
    { tam: true, kalir: true },
  );
  window.__bvYonSekme = (bolum) => git({ bolum });
  void yukle();
}

declare global {
  interface Window {
    /** Leads the open console to a section. */
    __bvYonSekme?: (bolum: BolumAdi) => void;
  }
}
