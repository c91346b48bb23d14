// The door to the staff's paths. A path is a row that says who may, and a deed tells what it has done: that goes into the log.
//
//   ...yonetimOku("GET /yonetim/ozet", "ozet", (h, g, { dunya }) => ({ … })),
//   ...yonetimYap("POST /yonetim/resim-kaldir", ["resim", "oyuncu"], (h, g, { dunya }) => {
//     const hedef = hedefOyuncu(dunya, g.hedefId);
//     …
//     return { yanit: {}, ne: "Resim kaldırıldı", hedef };
//   }),
import type { SadeYol, Yanit } from "../../harita/core/sozlesme";
import type { Dunya } from "../dunya";
import { yoneticiMi } from "../hesap/yonetici";
import { yetkinYok } from "../ittifak/yetki";
import type { KayitK, Oyuncu } from "../tipler";
import { type Cagri, type Govde, Ret, type Satir, satir } from "../yol";
import { type Kim, yetkiliMi } from "./yetki";

type Baslayan<B extends string> = Extract<SadeYol, `${B}${string}`>;

/** Lets nobody in who lacks the right, and no device that has not told the second password. */
export function kapidanGec(h: Oyuncu, { yetki, sifresiz }: Pick<Satir, "yetki" | "sifresiz">, c: Cagri): void {
  if (!yetki) return;
  if (!yetkiliMi(h, yetki)) throw yetkinYok();
  if (sifresiz) return;
  const { cihazlar, geciciCihazlar } = c.dunya;
  const cihaz = c.cihaz ? (cihazlar.get(c.cihaz) ?? geciciCihazlar.get(c.cihaz)) : undefined;
  if (cihaz?.hesap === h.id && cihaz.bitis > Date.now()) return;
  throw new Ret(428, "Yönetim şifreni gir", { yon2: h.ikinciSifre ? "gir" : "kur" });
}

/** What a deed was, in words that never hold a secret; `ne` null: it has only counted. */
type Yapilan = { ne: string; hedef?: Oyuncu | undefined; ayrinti?: string } | { ne: null };

/** The log forgets its oldest lines. */
const SAKLANAN = 50_000;
function kaydet(dunya: Dunya, { id: kim }: Oyuncu, yapilan: Yapilan): void {
  if (yapilan.ne === null) return;
  const { ne, hedef, ayrinti } = yapilan;
  const id = dunya.no("kayit");
  const kayit: KayitK = { id, kim, ne, z: Date.now() };
  dunya.kayitlar.set(id, { ...kayit, ...(hedef && { hedef: hedef.id }), ...(ayrinti && { ayrinti }) });
  dunya.kayitlar.delete(id - SAKLANAN);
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

/** The player whom a request is about. */
export function hedefOyuncu(dunya: Dunya, id: unknown): Oyuncu {
  const h = dunya.oyuncular.get(Number(id));
  if (!h) throw new Ret(404, "Böyle bir hesap yok");
  return h;
}
/** The same, where administrators are out of reach. */
export function siradanOyuncu(dunya: Dunya, id: unknown): Oyuncu {
  const h = hedefOyuncu(dunya, id);
  if (yoneticiMi(h)) throw new Ret(409, "Yöneticiye uygulanamaz");
  return h;
}
