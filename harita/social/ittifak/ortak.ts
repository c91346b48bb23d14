// What the tabs of the alliance window share: what it shows at the moment, its lists, its questions, and the way to act.
import type { IstekHatasi } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { tarihDili } from "../../core/dil";
import { sonucaDek } from "../../core/israr";
import type { IttifakYetkisi } from "../../core/kural/ittifak-kural";
import type { Devami, Istek, SadeYol, Toplu, Yanit } from "../../core/sozlesme";
import { bilgi } from "../../shell/bilgi";
import { noktayaGit } from "../../shell/haritaya-git";
import { h, type Isaret } from "../../shell/isaret";
import { bos, dugme, yazilan } from "../../shell/parca";
import { type Eylem, type Pencere, pencereAc, pencereBul } from "../../shell/pencere";
import type { IttifakKaydi } from "../ittifak-kayit";

type ListeAdi = "isaretler" | "hedefler" | "hediyeler" | "iliski" | "gunluk";
type ListeYaniti<A extends ListeAdi> = Yanit<`GET /ittifak/${A}`>;

/** A tab of the window: what stands in it, and what its buttons do. */
export interface Sekme {
  ciz(k: IttifakKaydi): Isaret;
  eylemler?: Record<string, Eylem>;
}

/** The tabs: key, name, column and row of the sign. The first four stand in the bar, the others behind "Daha fazla". */
export const SEKMELER = [
  ["genel", "Genel", 0, 0],
  ["uye", "Üyeler", 1, 0],
  ["savas", "Savaş", 2, 0],
  ["magaza", "Mağaza", 2, 1],
  ["kule", "Kule", 3, 0],
  ["tek", "Teknoloji", 0, 1],
  ["bagis", "Bağış", 1, 1],
  ["hediye", "Hediye", 3, 1],
  ["hedef", "Hedefler", 0, 2],
  ["dip", "Diplomasi", 1, 2],
  ["gunluk", "Günlük", 2, 2],
  ["fazla", "Daha fazla", 3, 2],
] as const;
export type SekmeAdi = Exclude<(typeof SEKMELER)[number][0], "fazla">;
export function sekmeIkonu(k: string): Isaret {
  const [, , x, y] = SEKMELER.find(([ad]) => ad === k)!;
  return h`<i class="iksek" style="background:url(gorsel/ik/sekme-ikon.webp) ${(100 * x) / 3}% ${50 * y}%/400% 300%"></i>`;
}

/** What the window shows. Its lists are loaded when a tab first asks for them; each opening starts without any. */
export const veri: {
  /** Kept between openings. */
  sekme: SekmeAdi;
  /** The server did not answer when the window opened. */
  kopuk?: boolean;
  liste: { [A in ListeAdi]?: ListeYaniti<A> | "yolda" | "hata" };
  /** Open rallies, and when they were told: their clocks run on from there. */
  toplu?: { liste: Toplu[]; t: number } | undefined;
} = { sekme: "genel", liste: {} };

export const kayit = (): IttifakKaydi | null => window.bvIttifakOku?.() ?? null;
export const ciz = (): void => pencereBul("bvik")?.ciz();
export const yetkiVar = (yetki: IttifakYetkisi): boolean => BV.ikYetki(kayit()?.benRol ?? "", yetki);

const TOPLU_MS = 15_000;

// --- Lists -----------------------------------------------------------------------------------------------------------

let gorulen: number | undefined;
/** Another alliance, or none: what was loaded belongs to the old one. */
export function ittifakBak(id: number | undefined): void {
  if (id === gorulen) return;
  gorulen = id;
  veri.liste = {};
  veri.toplu = undefined;
  if (id) void topluYukle();
}

/** Loads it, again after the player's own deed; until then the old one stands. */
export async function listeYukle<A extends ListeAdi>(ad: A): Promise<void> {
  const kimin = gorulen;
  const eski = veri.liste[ad];
  const elde = typeof eski === "object";
  if (!elde) veri.liste[ad] = "yolda";
  const gelen = await BV.ikOku(ad).catch(() => (elde ? eski : "hata"));
  if (kimin !== gorulen) return;
  veri.liste[ad] = gelen as (typeof veri.liste)[A];
  ciz();
}
/** The rows of a list; undefined until it is there. The first who asks sends for it. */
export function listeAl<A extends ListeAdi>(ad: A): ListeYaniti<A>["liste"] | undefined {
  const gelen = veri.liste[ad];
  if (!gelen) void listeYukle(ad);
  return gelen && typeof gelen === "object" ? (gelen as ListeYaniti<A>).liste : undefined;
}
/** A list on its tab: it says when it is still to come, and when it did not come. */
export function listeCiz<A extends ListeAdi>(ad: A, yap: (liste: ListeYaniti<A>["liste"]) => Isaret): Isaret {
  const liste = listeAl(ad);
  if (liste) return yap(liste);
  return veri.liste[ad] === "hata"
    ? bos("Bağlantı yok: liste alınamadı", { son: dugme("Yeniden dene", { is: "yeniden", veri: { ad } }) })
    : h`<p class="p-not">Yükleniyor…</p>`;
}

let topluSoruldu = 0;
async function topluYukle(): Promise<void> {
  const kimin = gorulen;
  topluSoruldu = Date.now();
  const gelen = await BV.topluListe().catch(() => null);
  if (!gelen || kimin !== gorulen) return;
  veri.toplu = { liste: gelen.liste ?? [], t: Date.now() };
  ciz();
}
/** Rallies fill up and set off: who looks at them sees it. */
export function topluIzle(): void {
  if (Date.now() - topluSoruldu > TOPLU_MS) void topluYukle();
}

// --- Acting ----------------------------------------------------------------------------------------------------------

type Islem = Devami<"POST /ittifak/", SadeYol>;
/** What the map shows of an alliance: there it is loaded again. */
const HARITADA: readonly string[] = [
  ...["kur", "katil", "ayril", "dagit", "ad", "amblem", "iliski"],
  ...["kule", "kule-tasi", "kalkan", "ambar", "isaret", "isaret-sil"],
];

/** Record, map and window after a deed. */
export async function tazele(islem: string): Promise<void> {
  await window.bvIttifakEsitle?.().catch(() => {});
  if (HARITADA.includes(islem)) void window.bvKuleYenile?.();
}

/** One of the alliance's operations, until it is known what became of it; `bitince` gives the words for its success. */
export async function ikIsYap<I extends Islem>(
  islem: I,
  govde: Istek<`POST /ittifak/${I}`>,
  bitince?: (yanit: Yanit<`POST /ittifak/${I}`>) => string | undefined,
): Promise<boolean> {
  const iste = () => (BV.ikIs as (i: I, g: unknown) => Promise<Yanit<`POST /ittifak/${I}`>>)(islem, govde);
  const koptu = () => bilgi("Bağlantı yok: yanıt bekleniyor");
  let oldu = true;
  try {
    const yanit = await sonucaDek(`/ittifak/${islem}`, govde as object, iste, { koptu });
    const yazi = bitince?.(yanit);
    if (yazi) bilgi(yazi);
  } catch (e) {
    oldu = false;
    bilgi((e as IstekHatasi).message || "Bağlantı yok");
  }
  await tazele(islem); // after a refusal, too: the window did not know something
  return oldu;
}

/** Asks before something is done; the question may hold names in bold. */
export function ikSor(soru: Isaret | string, evetYazi = "Evet", tehlike = false): Promise<boolean> {
  let evet = false;
  return new Promise((tamam) => {
    pencereAc(
      "bviksor",
      () => ({
        ic: h`<p>${soru}</p>`,
        alt: h`<button class="dg kp hayir">Vazgeç</button><button class="${tehlike ? "dg tehlike" : "bv-altin"} evet" data-is="evet">${evetYazi}</button>`,
      }),
      {
        evet(_, p) {
          evet = true;
          p.kapat();
        },
      },
      { dar: true, sinif: "bvsor", kapaninca: () => tamam(evet) },
    );
  });
}

/** To a point on the map, as the server counts. */
export function haritadaGoster(p: Pencere, x: number, y: number): void {
  p.kapat();
  noktayaGit(Math.round(x), Math.round(y));
}

// --- Words and pictures ----------------------------------------------------------------------------------------------

export const kunye = ({ kisa, ad }: { kisa: string; ad?: string }): Isaret => yazilan(`[${kisa}] ${ad ?? ""}`.trim());

/** Time left, in minutes. */
export function kalanYaz(ms: number): string {
  return BV.dkYaz(Math.max(1, Math.ceil(ms / 60_000)));
}
export function sonGoruldu(t: number | undefined, simdi = Date.now()): string {
  if (!t) return "—";
  const sn = (simdi - t) / 1000;
  if (sn < 300) return "🟢 çevrimiçi";
  if (sn < 3600) return `${Math.floor(sn / 60)} dk önce`;
  return sn < 86_400 ? `${Math.floor(sn / 3600)} sa önce` : `${Math.floor(sn / 86_400)} gün önce`;
}
export function amblemCiz(kod: string | undefined, boy = 40): Isaret {
  const src = BV.amblemSrc(kod ?? "");
  return src
    ? h`<img class="amb" src="${src}" alt="" style="--resim:${boy}px">`
    : h`<i class="amb bos" style="--resim:${boy}px">🛡️</i>`;
}
export const rutbeEtiket = (rol: string | undefined): string => BV.IK_ROL_AD[rol ?? ""] ?? (rol || "R1 · Üye");
export const rutbeCipi = (rol: string | undefined): Isaret =>
  h`<span class="rutbe r${BV.ikRutbe(rol ?? "")}">${rutbeEtiket(rol)}</span>`;
/** The buttons at the end of a row. */
export const dz = (...dugmeler: (Isaret | false)[]): Isaret => h`<span class="dz">${dugmeler}</span>`;

/** Letters and digits that a short name may have, as they will stand; letters of other languages lose their accents. */
export function etiketTemizle(yazi: string): string {
  return yazi
    .normalize("NFC")
    .replace(/[Đđ]/g, "D")
    .replace(/[Łł]/g, "L")
    .replace(/[^A-Za-z0-9ÇĞİÖŞÜçğıöşü]/g, (harf) => harf.normalize("NFKD").replace(/[^A-Za-z0-9]/g, ""))
    .slice(0, 4)
    .toLocaleUpperCase(tarihDili());
}
