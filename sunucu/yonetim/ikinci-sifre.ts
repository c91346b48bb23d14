// The staff's second password: told once on each device, which gets a key of its own for it.
import { randomBytes } from "node:crypto";
import { IKINCI_SIFRE_EN_AZ } from "../../harita/core/kural/sinirlar";
import type { SadeYol, Yanit } from "../../harita/core/sozlesme";
import { type Dunya, ozet } from "../dunya";
import { kodKullan, kodKur, postala } from "../hesap/kod";
import { ayniSifre, sifrele } from "../hesap/sifre";
import type { Oyuncu } from "../tipler";
import { agi, type Cagri, DK, type Govde, GUN, Ret, SAAT, type Satir, satir, sinirla } from "../yol";

const BOS = randomBytes(16).toString("hex");

const yaz = (x: unknown) => String(x ?? "").slice(0, 200);
const hazirla = (sifre: unknown, tuz?: string) => sifrele(yaz(sifre).normalize("NFC"), "", tuz);
async function yeniSifre({ sifre }: Record<string, unknown>, { anahtar }: Cagri) {
  if (yaz(sifre).length < IKINCI_SIFRE_EN_AZ) throw new Ret(400, "Şifre en az 8 karakter olmalı");
  sinirla(`yon2yeni|${anahtar}`, 10, SAAT);
  return { sifre: await hazirla(sifre) };
}

function cihazVer(dunya: Dunya, h: Oyuncu, hatirla: unknown): Yanit<"POST /yon2/gir"> {
  const simdi = Date.now();
  for (const tablo of [dunya.cihazlar, dunya.geciciCihazlar])
    for (const [k, { bitis }] of tablo) if (bitis < simdi) tablo.delete(k);
  const anahtar = randomBytes(32).toString("base64url");
  const tablo = hatirla === true ? dunya.cihazlar : dunya.geciciCihazlar;
  tablo.set(ozet(anahtar), { hesap: h.id, bitis: simdi + (hatirla === true ? 30 : 1) * GUN });
  return { anahtar, ...(hatirla === true && { gun: 30 }) };
}
const maskele = (eposta: string): string => eposta.replace(/^(.).*(?=@)/, "$1***");

/** A path of the staff that leads to the second password, and so cannot ask for it. */
const gorevli = <Y extends Extract<SadeYol, `POST /yon2/${string}`>>(
  yol: Y,
  isle: (h: Oyuncu, govde: Govde<Y>, c: Cagri) => Yanit<Y>,
  ek?: Pick<Satir, "once">,
) =>
  satir(yol, {
    kim: "hesap",
    yetki: "gorevli",
    sifresiz: true,
    ...ek,
    isle: (g: Govde<Y>, h: Oyuncu, c: Cagri) => isle(h, g, c),
  });

export const IKINCI_SIFRE = {
  ...gorevli(
    "POST /yon2/kur",
    (h, g, { dunya, sifre }) => {
      if (h.ikinciSifre) throw new Ret(409, "İkinci şifre zaten kurulu");
      h.ikinciSifre = sifre;
      return cihazVer(dunya, h, g.hatirla);
    },
    { once: yeniSifre },
  ),
  ...gorevli(
    "POST /yon2/gir",
    (h, g, { dunya, sifre }) => {
      if (!ayniSifre(sifre, h.ikinciSifre)) throw new Ret(403, "Şifre yanlış");
      delete h.ikinciSifre?.eposta;
      return cihazVer(dunya, h, g.hatirla);
    },
    {
      once: async (g, { dunya, anahtar, adres }) => {
        const h = dunya.anahtardan(anahtar)!;
        sinirla(`yon2|${h.id}|${agi(adres)}`, 10, 10 * DK);
        return { sifre: await hazirla(g.sifre, h.ikinciSifre?.tuz ?? BOS) };
      },
    },
  ),
  ...gorevli("POST /yon2/unuttum", (h, _g, { dunya, adres }) => {
    const eposta = h.ikinciSifre?.eposta ?? h.eposta;
    if (!eposta) throw new Ret(400, "Hesabında e-posta yok");
    sinirla(`yon2kod|${h.id}`, 3, SAAT);
    postala(kodKur(dunya, `yon2|${h.id}`, adres, { eposta }), "ikinciSifre", dunya.dili(h));
    return { eposta: maskele(eposta) };
  }),
  ...gorevli(
    "POST /yon2/yenile",
    (h, g, { dunya, adres, sifre }) => {
      const kod = kodKullan(dunya, `yon2|${h.id}`, adres, yaz(g.kod).replace(/\D/g, ""));
      if (typeof kod === "string") throw new Ret(403, kod);
      h.ikinciSifre = sifre;
      dunya.cihazlariBitir(h);
      return cihazVer(dunya, h, g.hatirla);
    },
    { once: yeniSifre },
  ),
};
