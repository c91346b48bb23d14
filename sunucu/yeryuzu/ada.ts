// Islands: a second base at sea with farms and a store of its own.
import type { AdaDurumu } from "../../harita/core/sozlesme";
import { adet, adTemizle, askerToplam, yonetimAdiMi } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { biriken } from "../hesap/kale";
import { BV } from "../kural";
import type { AdaK, Oyuncu } from "../tipler";
import { hesapli, paketli, Ret, type Satir, temizYazi } from "../yol";
import { denizMi } from "./arazi";
import { canavarYaninda, haritada, kuleYaninda, yerUygun } from "./yer";

/** Two islands keep this distance, in km. */
const ARA = 15;
/** An island keeps away from every castle, its owner's, too. */
const KALESIZ = { id: 0 };

const saatlik = (a: AdaK, i: number) => BV.adaSaatlik(a.no, a.cft[i]!.sv, i);
const birikmis = (a: AdaK, i: number, simdi = Date.now()) => biriken(a.cft[i]!, saatlik(a, i), simdi);
const adalari = (dunya: Dunya, h: Oyuncu): AdaK[] =>
  [...dunya.adalar.values()].filter((a) => a.sahip === h.id).sort((a, b) => a.no - b.no);

function durum(dunya: Dunya, h: Oyuncu): AdaDurumu {
  return {
    us: h.us,
    adalar: adalari(dunya, h).map((a) => ({
      no: a.no,
      isim: a.isim,
      x: a.x,
      y: a.y,
      depo: a.depo,
      cft: a.cft.map(({ sv }, i) => ({ i, sv, saatlik: saatlik(a, i), birikmis: Math.floor(birikmis(a, i)) })),
      garnizon: [...dunya.duranlar.values()].flatMap((d) => {
        const o = d.yer.ada === a.id ? dunya.oyuncular.get(d.hesap) : undefined;
        return o ? { ad: dunya.adi(o), n: askerToplam(d.ordu), ben: o === h } : [];
      }),
    })),
  };
}
function adasi(dunya: Dunya, h: Oyuncu, no: unknown): AdaK {
  const a = adalari(dunya, h).find((x) => x.no === Number(no));
  if (!a) throw new Ret(404, "Bu ada senin değil");
  return a;
}

const CEVRE = Array.from({ length: 16 }, (_, i) => [Math.cos((i * Math.PI) / 8), Math.sin((i * Math.PI) / 8)] as const);
/** How far an island's picture reaches on the map, in km. */
const ADA_YARI = 12;
/** Land within reach: looked for at every kilometre, or a narrow spit beside the island would be missed. */
function karaYakin(x: number, y: number): boolean {
  const r = BV.ADA_KIYI;
  for (let i = -r; i <= r; i++)
    for (let j = -r; j <= r; j++) if (i * i + j * j <= r * r && !denizMi(x + i, y + j)) return true;
  return false;
}
/** Why no island can stand here. */
function engeli(dunya: Dunya, x: number, y: number, kendi?: AdaK): string | undefined {
  if (!denizMi(x, y)) return "Ada yalnız denize kurulur";
  if (!karaYakin(x, y)) return "Karaya en çok 20 birim uzak olmalı";
  for (const a of dunya.adalar.values())
    if (a !== kendi && Math.hypot(a.x - x, a.y - y) < ARA) return "Başka bir adaya çok yakın";
  if (!yerUygun(dunya, KALESIZ, x, y)) return "Bir kaleye çok yakın";
  if (kuleYaninda(dunya, x, y)) return "İttifak kulesine çok yakın";
  return canavarYaninda(dunya, x, y) ? "Burası dolu, başka bir yer seç" : undefined;
}
/** A place for an island that nobody chose: all of it in the water. */
const adaYeriMi = (dunya: Dunya, x: number, y: number): boolean =>
  CEVRE.every(([dx, dy]) => denizMi(x + ADA_YARI * dx, y + ADA_YARI * dy)) && !engeli(dunya, x, y);
function yerDenetle(dunya: Dunya, x: number, y: number, kendi?: AdaK): void {
  if (!haritada(x, y)) throw new Ret(400, "Geçersiz");
  const engel = engeli(dunya, x, y, kendi);
  if (engel) throw new Ret(409, engel);
}
function adaKur(dunya: Dunya, h: Oyuncu, no: number, x: number, y: number, isim = ""): AdaK {
  const t = Date.now();
  const cft = Array.from({ length: 3 * BV.ADA_CFT_N }, () => ({ sv: 1, birikmis: 0, t }));
  const ada = { id: dunya.no("ada"), sahip: h.id, no, x, y, isim, depo: { dem: 0, ate: 0, gum: 0 }, cft };
  dunya.adalar.set(ada.id, ada);
  return ada;
}

/** An island for a player of ours, off the coast that is nearest to him. */
export function adaVer(dunya: Dunya, h: Oyuncu, no: number, isim: string): AdaK | undefined {
  for (let r = 100; r < 900; r += 8)
    for (let yon = 0; yon < 2 * Math.PI; yon += Math.PI / 12) {
      const [x, y] = [Math.round(h.x! + r * Math.cos(yon)), Math.round(h.y! + r * Math.sin(yon))];
      if (adaYeriMi(dunya, x, y)) return adaKur(dunya, h, no, x, y, isim);
    }
  return undefined;
}

const SIMDI: Pick<Satir, "simdi"> = { simdi: (h, { dunya }) => durum(dunya, h) };

export const ADA = {
  ...hesapli("GET /ada", (h, _g, { dunya }) => durum(dunya, h)),
  ...paketli("POST /ada/kur", (h, g, { dunya }) => {
    const [no, x, y] = [g.no, g.x, g.y].map(Number) as [number, number, number];
    if (!Number.isInteger(no) || no < 1 || no > BV.ADA_SV.length) throw new Ret(400, "Geçersiz");
    if (BV.adaHak(dunya.bak(h).kale) < no) throw new Ret(409, "Ada hakkın yok: kaleni yükselt");
    if (adalari(dunya, h).some((a) => a.no === no)) throw new Ret(409, "Bu ada zaten kurulu");
    yerDenetle(dunya, x, y);
    adaKur(dunya, h, no, x, y);
    return {};
  }),
  ...paketli("POST /ada/tasi", (h, g, { dunya }) => {
    const a = adasi(dunya, h, g.no);
    const [x, y] = [Number(g.x), Number(g.y)];
    yerDenetle(dunya, x, y, a);
    const d = dunya.guncel(h);
    const fiyat = BV.URUN.find((u) => u.k === "adaisin")?.fiyat ?? 0;
    const tasi = adet(d.canta.adaisin) > 0;
    if (!tasi && d.elmas < fiyat) throw new Ret(402, "Elmas yetmiyor");
    dunya.adalar.set(a.id, { ...a, x, y });
    // Not as a balance in the reply: a repeated one would bring back what the player had then.
    dunya.olayEkle(h, { tip: "ada", bedel: true, delta: tasi ? { urun: { adaisin: -1 } } : { elmas: -fiyat } });
    return {};
  }),
  ...paketli(
    "POST /ada/gec",
    (h, g, { dunya }) => {
      h.us = Number(g.no) ? adasi(dunya, h, g.no).no : 0;
      return durum(dunya, h);
    },
    SIMDI,
  ),
  ...paketli(
    "POST /ada/isim",
    (h, g, { dunya }) => {
      const a = adasi(dunya, h, g.no);
      const isim = adTemizle(temizYazi(g.isim, BV.ADA_ISIM_N));
      if (!isim || yonetimAdiMi(isim)) throw new Ret(400, "Bu ad olmaz");
      dunya.adalar.set(a.id, { ...a, isim });
      return durum(dunya, h);
    },
    SIMDI,
  ),
  ...paketli(
    "POST /ada/topla",
    (h, g, { dunya }) => {
      const a = adasi(dunya, h, g.no);
      const t = Date.now();
      const depo = { ...a.depo };
      a.cft.forEach((_, i) => {
        depo[BV.adaCftTur(i)] += Math.floor(birikmis(a, i, t));
      });
      dunya.adalar.set(a.id, { ...a, depo, cft: a.cft.map(({ sv }) => ({ sv, birikmis: 0, t })) });
      return durum(dunya, h);
    },
    SIMDI,
  ),
  ...paketli(
    "POST /ada/yukselt",
    (h, g, { dunya }) => {
      const a = adasi(dunya, h, g.no);
      const i = Number(g.bina);
      const c = a.cft[i];
      if (!c) throw new Ret(400, "Geçersiz");
      if (Number(g.sv) <= c.sv) return durum(dunya, h);
      const engel = BV.cftYukseltEngel(c.sv, dunya.bak(h).kale, a.depo.dem, a.depo.ate);
      if (engel) throw new Ret(engel.kod as 402 | 409, engel.yazi);
      const [dem, ate] = BV.cftBedel(c.sv);
      const depo = { ...a.depo, dem: a.depo.dem - dem, ate: a.depo.ate - ate };
      const yeni = { sv: c.sv + 1, birikmis: birikmis(a, i), t: Date.now() };
      dunya.adalar.set(a.id, { ...a, depo, cft: a.cft.map((x, j) => (j === i ? yeni : x)) });
      return durum(dunya, h);
    },
    SIMDI,
  ),
  ...paketli(
    "POST /ada/aktar",
    (h, g, { dunya }) => {
      const a = adasi(dunya, h, g.no);
      const aktarilan = a.depo;
      dunya.adalar.set(a.id, { ...a, depo: { dem: 0, ate: 0, gum: 0 } });
      if (aktarilan.dem + aktarilan.ate + aktarilan.gum) dunya.olayEkle(h, { tip: "ada", delta: aktarilan });
      return { ...durum(dunya, h), aktarilan };
    },
    SIMDI,
  ),
};
