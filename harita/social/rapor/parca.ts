// The pieces that all battle and scout reports are laid out with. Pure: a record in, markup out.
import { BV } from "../../core/bv";
import { AGIRLAR, SAVASANLAR } from "../../core/kural/birlikler";
import type { Birim, HerSavas, HerSavunma, Ordu, Rapor, RaporBonusu, SavasSatiri } from "../../core/tipler";
import { adet, sayi, tr } from "../../core/yardimci";
import { h, type Isaret } from "../../shell/isaret";

type Sonuc = "zf" | "yn" | "kesif";
/** One report as it is read: what stands above, its sections, the closing note, and the lines for a friend's chat. */
export interface Gorunum {
  sonuc: Sonuc;
  baslik: string;
  simge: string;
  ust: Isaret;
  /** What it brought, or cost: in landscape it stands under the result. */
  kisaca?: Isaret;
  govde: Isaret;
  not: (string | false)[];
  paylas: string[];
}
/** Who reads: the player himself, or somebody to whom he showed it. */
export interface Okur {
  ben: string;
  paylasilan: boolean;
}

type Renk = "iyi" | "kotu" | "sari" | "";
export type Deger = string | number | readonly [deger: string | number, renk: Renk];
export const n = (x: unknown): string => tr(sayi(x));
const parcala = (d: Deger): readonly [string | number, Renk] => (typeof d === "object" ? d : [d, ""]);
const hucre = (d: Deger, ad: "td" | "b"): Isaret => {
  const [deger, renk] = parcala(d);
  return ad === "td" ? h`<td class="${renk}">${deger}</td>` : h`<b class="${renk}">${deger}</b>`;
};

export const bolum = (ad: string, ic: Isaret | (Isaret | false)[]): Isaret => h`<section><h4>${ad}</h4>${ic}</section>`;
/** Boxes of one figure each; four with long ones stand two by two. */
export const kutular = (...k: (readonly [ad: string, deger: Deger] | false)[]): Isaret =>
  h`<div class="rk ${k.length === 4 && k.some((x) => x && String(parcala(x[1])[0]).length > 7) && "cift"}">${k.map((x) => x && h`<span><small>${x[0]}</small>${hucre(x[1], "b")}</span>`)}</div>`;
export const tablo = (bas: string[], satirlar: Deger[][], toplam?: Deger[]): Isaret =>
  h`<table><tr>${bas.map((b) => h`<th>${b}</th>`)}</tr>${satirlar.map((s) => h`<tr>${s.map((d) => hucre(d, "td"))}</tr>`)}${toplam && h`<tr class="tp">${toplam.map((d) => hucre(d, "td"))}</tr>`}</table>`;
export const uyari = (metin: string): Isaret => h`<p class="ru">${metin}</p>`;

/** The place of the battle; a tap goes there. */
export const yer = (r: Rapor): Isaret | false =>
  !!r.koor && h` · <button class="ry" data-is="git">📍 ${r.koor}</button>`;
/** The other side; a tap shows the player's card. */
export const rakipAdi = (r: Rapor, ad = r.ad): Isaret =>
  r.kim ? h`<button class="ry" data-is="kim">${ad}</button>` : h`${ad}`;

/** One side of the summary: name, a line below it, and its figures. */
export interface Taraf {
  ad: string;
  alt: Isaret | string;
  dusman?: true;
  satirlar: (readonly [ad: string, deger: Deger, altYazi?: string] | false)[];
}
const taraf = (t: Taraf): Isaret =>
  h`<div class="${t.dusman && "ds"}"><h5>${t.ad}</h5><small>${t.alt}</small>${t.satirlar.map(
    (s) => s && h`<p><span>${s[0]}</span>${hucre(s[1], "b")}</p>${s[2] && h`<small class="ra">${s[2]}</small>`}`,
  )}</div>`;
export const ozet = (sol: Taraf, sag: Taraf): Isaret =>
  bolum("SAVAŞ ÖZETİ", h`<div class="ro">${taraf(sol)}<i>VS</i>${taraf(sag)}</div>`);

const kayipYazi = (yarali: number, olen: number) => `Hastaneye ${n(yarali)} · Ölen ${n(olen)}`;
/** What was lost; nothing is no minus nought. */
export const eksi = (x: number): string => (x > 0 ? `−${n(x)}` : "0");
export const kayipSatiri = (yarali: number, olen: number): [string, Deger, string] => [
  "Kayıp",
  [eksi(yarali + olen), yarali + olen > 0 ? "kotu" : ""],
  kayipYazi(yarali, olen),
];
/** What the other side lost, where the report says it. */
export const rakipKaybi = (r: Partial<HerSavas>): [string, Deger, string] | false =>
  Array.isArray(r.rakipKayip) && kayipSatiri(sayi(r.rakipKayip[0]), sayi(r.rakipKayip[1]));

/** The rows of troops that were there at all. */
export const satirlar = (r: Partial<HerSavas>): SavasSatiri[] =>
  (Array.isArray(r.satir) ? r.satir : []).filter((s) => sayi(s.giden));
export const topla = <T extends string>(liste: readonly Partial<Record<T, unknown>>[], alan: T): number =>
  liste.reduce((t, s) => t + sayi(s[alan]), 0);

const kayip = (s: Partial<SavasSatiri>): Deger[] => [
  n(s.giden),
  [n(s.yarali), "sari"],
  [n(s.olen), "kotu"],
  [n(s.kalan), "iyi"],
];
const KAYIP_BAS = ["Asker", "Hastaneye", "Ölen", "Kalan"];

export function kayiplar(ad: string, r: Partial<HerSavas>): Isaret | false {
  const s = satirlar(r);
  if (!s.length) return false;
  const toplam = {
    giden: topla(s, "giden"),
    yarali: topla(s, "yarali"),
    olen: topla(s, "olen"),
    kalan: topla(s, "kalan"),
  };
  const { AD } = BV;
  return bolum(
    ad,
    tablo(
      ["Birlik Türü", ...KAYIP_BAS],
      s.map((x) => [AD[x.k] ?? x.ad, ...kayip(x)]),
      ["Toplam", ...kayip(toplam)],
    ),
  );
}
/** Friends' troops in the defended castle. */
export function destekler(r: Partial<HerSavunma>): Isaret | false {
  const d = Array.isArray(r.destekler) ? r.destekler : [];
  if (!d.length) return false;
  return bolum(
    `DESTEK ASKERİ · ${d.reduce((t, x) => t + sayi(x.kisi, 1), 0)} kişi`,
    tablo(
      ["Oyuncu", ...KAYIP_BAS],
      d.map((x) => [`🛡 ${x.ad}`, ...kayip(x)]),
    ),
  );
}

/** The rounds of the battle; `savunan`: told from the defender's side. */
export function turlar(r: Partial<HerSavas>, savunan: boolean, ben: string): Isaret | false {
  const t = Array.isArray(r.turlar) ? r.turlar : [];
  const son = t.at(-1);
  if (!son) return false;
  const cubuk = (deger: number, bizim: boolean) => {
    const dolu = Math.max(0, Math.min(100, sayi(deger)));
    return h`<u class="${bizim ? "iyi" : "kotu"}"><i style="width:${dolu}%"></i><b>%${n(deger)}</b></u>`;
  };
  const [sol, sag] = savunan ? ["Saldıran", ben] : [ben, "Rakip"];
  const kapanis =
    son[1] === 0
      ? `Savunan ordu ${t.length} turda dağıldı.`
      : son[0] <= 10
        ? `Saldıran ordu ${t.length}. turda geri çekildi.`
        : "Her turda iki taraf aynı anda vurur; güç farkı büyüdükçe savaş kısalır.";
  return bolum(
    `SAVAŞ TURLARI · ${t.length} tur`,
    h`<div class="rt"><span></span><small>${sol} · kalan</small><small>${sag} · kalan</small>${t.map(
      ([a, d], i) => h`<span>${i + 1}. tur</span>${cubuk(a, !savunan)}${cubuk(d, savunan)}`,
    )}</div><p class="rn">${kapanis}</p>`,
  );
}

interface OrduTarafi {
  ad: string;
  ordu: Ordu | null | undefined;
  bonus: RaporBonusu | null | undefined;
  /** The scouts' estimate. */
  yaklasik?: boolean;
}
/** What a castle of this level adds to its troops, when the report does not tell. */
export function kaleBonusu(sv: number): number {
  return Math.round(100 * (2 * (1 + (BV.KALE_PUAN / 100) * (sv + Math.round(sv / 2))) - 1));
}
/** What a castle of this level keeps, when the report does not tell. */
export const kaleOrdusu = (sv: number, agir: string): Ordu => ({
  ...Object.fromEntries(AGIRLAR.map((b) => [b, 10 * Math.round(sv * (b === agir ? 14 : 6))])),
  gergedan: 10 * Math.round(sv * 2),
});

/** Both armies side by side, unit by unit: how many, and how much stronger than bare. */
export function ordular(sol: OrduTarafi, sag: OrduTarafi): Isaret {
  const { AD } = BV;
  const say = (t: OrduTarafi, k: number): string => (t.ordu ? `${t.yaklasik ? "≈ " : ""}${tr(k)}` : "—");
  // Carriers have no strength of their own, but they fall like the others: both sums must count them.
  const tasiyan = adet(sol.ordu?.karinca) + adet(sag.ordu?.karinca) > 0;
  const birimler: readonly Birim[] = tasiyan ? [...SAVASANLAR, "karinca"] : SAVASANLAR;
  const toplam = (t: OrduTarafi) => birimler.reduce((s, b) => s + adet(t.ordu?.[b]), 0);
  const bonus = (t: OrduTarafi, b: Birim): number | null => {
    const x = typeof t.bonus === "object" ? t.bonus?.[b] : t.bonus;
    return typeof x === "number" ? x : null;
  };
  const yaz = (x: number | null, oteki: number | null): Deger => {
    if (x === null) return "—";
    const yazi = `+${tr(x)} %`;
    if (oteki === null || x === oteki) return yazi;
    return x > oteki ? [`${yazi} ▲`, "iyi"] : [`${yazi} ▼`, "kotu"];
  };
  const bas = [sol.ad, sag.ad];
  return h`${bolum(
    "BİRLİKLER",
    tablo(
      ["Birlik Türü", ...bas],
      birimler.map((b) => [AD[b], say(sol, adet(sol.ordu?.[b])), say(sag, adet(sag.ordu?.[b]))]),
      ["Toplam", say(sol, toplam(sol)), say(sag, toplam(sag))],
    ),
  )}${bolum(
    "GÜÇLENDİRME AYRINTILARI",
    tablo(
      ["Birlik", ...bas],
      SAVASANLAR.map((b) => {
        const [x, y] = [bonus(sol, b), bonus(sag, b)];
        return [`${AD[b]} saldırısı`, yaz(x, y), yaz(y, x)];
      }),
    ),
  )}`;
}

/** The players who marched together. */
export function toplular(r: Partial<HerSavunma>): Isaret | false {
  const s = Array.isArray(r.saldiranlar) ? r.saldiranlar : [];
  return (
    !!r.saldiranlar &&
    h`<p>⚔ Brenvald · ${s.length} kişi: ${s.map((x) => `${x.kurucu ? "👑 " : ""}${x.ad} (${n(x.giden)})`).join(", ")}</p>`
  );
}
