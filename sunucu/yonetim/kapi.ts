// The door to the staff's paths. A path is a row that says who may, and a deed tells what it has done: that goes into the log.
//
//   ...yonetimOku("GET /yonetim/ozet", "ozet", (h, g, { dunya }) => ({ … })),
//   ...yonetimYap("POST /yonetim/resim-kaldir", ["resim", "oyuncu"], (h, g, { dunya }) => {
//     const hedef = hedefOyuncu(dunya, g.hedefId);
//     …
//     return { yanit: {}, ne: "Resim kaldırıldı", hedef };
//   }),
//
// Whom a deed concerns is told once, for the log and for the rule that keeps moderators off themselves and each other: a deed
// that the rule forbids throws like any other refusal, and nothing of it has happened.
import type { SadeYol, Yanit } from "../../harita/core/sozlesme";
import type { Dunya } from "../dunya";
import { yetkiliMi, yoneticiMi } from "../hesap/yonetici";
import type { IttifakK, KayitK, Oyuncu } from "../tipler";
import { type Cagri, type Govde, Ret, SAAT, type Satir, satir, sinirla, yetkinYok } from "../yol";
import type { Kim } from "./yetki";

type Baslayan<B extends string> = Extract<SadeYol, `${B}${string}`>;

/** Lets nobody in who lacks the right, and no device that has not told the second password. */
export function kapidanGec(
  h: Oyuncu,
  { yetki, sifresiz }: Pick<Satir, "yetki" | "sifresiz">,
  c: Pick<Cagri, "dunya" | "cihaz">,
): void {
  if (!yetki) return;
  if (!yetkiliMi(h, yetki)) throw yetkinYok();
  if (sifresiz) return;
  const { cihazlar, geciciCihazlar } = c.dunya;
  const cihaz = c.cihaz ? (cihazlar.get(c.cihaz) ?? geciciCihazlar.get(c.cihaz)) : undefined;
  if (cihaz?.hesap === h.id && cihaz.bitis > Date.now()) return;
  throw new Ret(428, "Yönetim şifreni gir", { yon2: h.ikinciSifre ? "gir" : "kur" });
}

/** What a deed was, in words that never hold a secret; `ne` null: it has only counted. */
type Yapilan =
  | {
      ne: string;
      hedef?: Oyuncu | undefined;
      ittifak?: IttifakK;
      ayrinti?: string;
      /** Its old and its new address. */
      eposta?: KayitK["eposta"];
      /** What cannot be taken back, such as a mail: done once nothing is left that could refuse the deed. */
      sonra?: () => void;
    }
  | { ne: null };

/** Why a moderator may not do anything to him; "" when he may. */
function engeli(h: Oyuncu, hedef: Oyuncu): string {
  if (yoneticiMi(h)) return "";
  if (hedef === h) return "Kendine uygulayamazsın";
  if (yoneticiMi(hedef)) return "Yöneticiye uygulanamaz";
  if (hedef.yetkiler?.length) return "Moderatöre yalnız yönetici uygular";
  return h.ittifak && hedef.ittifak === h.ittifak ? "Kendi ittifakına uygulayamazsın" : "";
}
/** Does a gift for many reach him? It follows the same rule, or a group of one would be a way around it. */
export const verilebilir = (h: Oyuncu, hedef: Oyuncu): boolean => !engeli(h, hedef);

/** The log forgets its oldest lines. A moderator would have to write for two weeks without a break to push one out. */
const SAKLANAN = 100_000;
const SAATTE = 300;
function kaydet(dunya: Dunya, h: Oyuncu, yapilan: Yapilan): void {
  if (yapilan.ne === null) return;
  const { ne, hedef, ittifak, ayrinti, eposta, sonra } = yapilan;
  const engel =
    (hedef && engeli(h, hedef)) || (!yoneticiMi(h) && ittifak?.uyeler[h.id] && "Kendi ittifakına uygulayamazsın");
  if (engel) throw new Ret(409, engel);
  if (!yoneticiMi(h)) sinirla(`yonetim|${h.id}`, SAATTE, SAAT);
  const id = dunya.no("kayit");
  const kayit: KayitK = { id, kim: h.id, ne, z: Date.now(), ...(eposta && { eposta }) };
  dunya.kayitlar.set(id, { ...kayit, ...(hedef && { hedef: hedef.id }), ...(ayrinti && { ayrinti }) });
  dunya.kayitlar.delete(id - SAKLANAN);
  sonra?.();
}
/** A line's details. Addresses are for those who may change them. */
export const ayrintisi = ({ ayrinti, eposta }: KayitK, bakan: Oyuncu): { ayrinti?: string } => {
  const yazi = eposta && yetkiliMi(bakan, "oyuncu") ? eposta.join(" → ") : ayrinti;
  return yazi ? { ayrinti: yazi } : {};
};

/** A deed that would leave everything as it is: the log tells of changes alone. */
export function degisir(x: boolean): void {
  if (!x) throw new Ret(409, "Değişen bir şey yok");
}

export const yonetimOku = <Y extends Baslayan<"GET /yonetim/">>(
  yol: Y,
  yetki: Kim,
  isle: (h: Oyuncu, govde: Govde<Y>, c: Cagri) => Yanit<Y>,
) => satir(yol, { kim: "hesap", yetki, isle: (g: Govde<Y>, h: Oyuncu, c: Cagri) => isle(h, g, c) });

export const yonetimYap = <Y extends Baslayan<"POST /yonetim/">>(
  yol: Y,
  yetki: Kim,
  isle: (h: Oyuncu, govde: Govde<Y>, c: Cagri) => { yanit: Yanit<Y> } & Yapilan,
  ek?: Pick<Satir, "once">,
) =>
  satir(yol, {
    kim: "hesap",
    yetki,
    ...ek,
    isle(g: Govde<Y>, h: Oyuncu, c: Cagri) {
      const { yanit, ...yapilan } = isle(h, g, c);
      kaydet(c.dunya, h, yapilan);
      return yanit;
    },
  });

/** A record's number; a query brings it as text. `true` is not number 1. */
export const noOku = (x: unknown): number => (typeof x === "number" || typeof x === "string" ? Number(x) : Number.NaN);
/** The player whom a request is about. */
export function hedefOyuncu(dunya: Dunya, id: unknown): Oyuncu {
  const h = dunya.oyuncular.get(noOku(id));
  if (!h) throw new Ret(404, "Böyle bir hesap yok");
  return h;
}
/** The same, where administrators are out of reach. */
export function siradanOyuncu(dunya: Dunya, id: unknown): Oyuncu {
  const h = hedefOyuncu(dunya, id);
  if (yoneticiMi(h)) throw new Ret(409, "Yöneticiye uygulanamaz");
  return h;
}
