// The state of the game in figures, and the players behind each of them.
import { kepGunu, sayi } from "../../harita/core/yardimci";
import { version } from "../../package.json";
import type { Dunya } from "../dunya";
import { suren } from "../hesap/engel";
import { seviyesi } from "../hesap/kale-ozeti";
import { yetkiliMi } from "../hesap/yonetici";
import type { EngelK, GunK, Oyuncu, SatinK } from "../tipler";
import { GUN } from "../yol";
import { ARA_MS, gunBasi, ziyaretleri } from "./izler";
import { yonetimOku } from "./kapi";
import { satislar } from "./odemeler";

const GORUNEN = 300;
const GUNLER = 30;
const EN_IYI = 20;

interface Gorulen {
  h: Oyuncu;
  /** When he was seen last. */
  son: number;
  simdi: number;
  bugun: number;
}
/** Lists of players with their visits. */
const GORULENLER = {
  simdi: ({ son, simdi }) => simdi - son < ARA_MS,
  gun: ({ son, bugun }) => son >= bugun,
  hafta: ({ son, simdi }) => son > simdi - 7 * GUN,
  yeni: ({ h, bugun }) => h.olusturma >= bugun,
  hesap: () => true,
  eposta: ({ h }) => !!h.eposta,
  cikan: ({ son, simdi, bugun }) => son >= bugun && simdi - son >= ARA_MS,
} satisfies Record<string, (g: Gorulen) => boolean>;

interface Notlu {
  h: Oyuncu;
  ek: string;
  zaman: number;
}
/** One row a player, however often he stands in the list; the list has the newest first. */
function kisiBasi<T>(dunya: Dunya, liste: readonly T[], kimi: (t: T) => number, notu: (t: T[]) => Omit<Notlu, "h">) {
  const onun = new Map<number, T[]>();
  for (const t of liste) onun.set(kimi(t), [...(onun.get(kimi(t)) ?? []), t]);
  return [...onun].flatMap(([id, t]): Notlu[] => {
    const h = dunya.oyuncular.get(id);
    return h ? [{ h, ...notu(t) }] : [];
  });
}
const bugunSatin = (dunya: Dunya, simdi: number): SatinK[] =>
  [...dunya.satinlar.values()].filter((s) => s.z >= gunBasi(simdi)).reverse();
const bugunAlanlar = (dunya: Dunya, simdi: number, uyan: (s: SatinK) => boolean = () => true): Notlu[] =>
  kisiBasi(
    dunya,
    bugunSatin(dunya, simdi).filter(uyan),
    (s) => s.hesap,
    (s) => ({ ek: `${s.length} satın alım`, zaman: s[0]!.z }),
  );
const engelNotu = (ad: string, e: EngelK, simdi: number): string =>
  `${ad} · ${e.bitis === null ? "süresiz" : `${Math.ceil((e.bitis - simdi) / GUN)} gün kaldı`}`;

/** Lists of players with a note. */
const NOTLULAR = {
  sefer: (dunya) =>
    kisiBasi(
      dunya,
      [...dunya.seferler.values()].reverse(),
      (s) => s.hesap,
      (s) => ({ ek: `${s.length} sefer yolda`, zaman: s[0]!.cikis }),
    ),
  odeme: (dunya) =>
    kisiBasi(
      dunya,
      satislar(dunya, 0), // its card counts whoever has ever paid
      (o) => o.hesap,
      (o) => ({ ek: `${o.length} satın alım`, zaman: o[0]!.z }),
    ),
  satin: (dunya, simdi) => bugunAlanlar(dunya, simdi),
  vip: (dunya, simdi) => bugunAlanlar(dunya, simdi, ({ k }) => k === "vip" || k === "v1"),
  kristal: (dunya, simdi) => bugunAlanlar(dunya, simdi, ({ k }) => k.startsWith("kristal")),
  yasak: (dunya, simdi) =>
    [...dunya.oyuncular.values()].flatMap((h) => {
      const [yasak, tatil] = [suren(h.yasak, simdi), suren(h.tatil, simdi)];
      const e = yasak ?? tatil;
      return e ? [{ h, ek: engelNotu(yasak ? "Yasaklı" : "Dondurulmuş", e, simdi), zaman: dunya.sonIstek(h) }] : [];
    }),
} satisfies Record<string, (dunya: Dunya, simdi: number) => Notlu[]>;

function gorulenler(dunya: Dunya, simdi: number): Gorulen[] {
  const bugun = gunBasi(simdi);
  return [...dunya.oyuncular.values()].map((h) => ({ h, son: dunya.sonIstek(h), simdi, bugun }));
}
/** Addresses are for those who may change them. */
const kim = ({ id, ozet, resim, eposta }: Oyuncu, bakan: Oyuncu) => ({
  id,
  ad: ozet?.ad ?? "",
  resim,
  eposta: (yetkiliMi(bakan, "oyuncu") && eposta) || "",
});

function ayrintili(dunya: Dunya, { h, son, simdi }: Gorulen, bakan: Oyuncu) {
  const ot = ziyaretleri(dunya, h)
    .filter(([, bitis]) => bitis > simdi - GUN)
    .map(([bas, bitis]): [number, number] => [Math.max(bas, simdi - GUN), bitis]);
  const sn = Math.round(ot.reduce((t, [bas, bitis]) => t + bitis - bas, 0) / 1000);
  return {
    ...kim(h, bakan),
    ayr: { son, ot, sv: seviyesi(h, simdi), itt: dunya.etiket(h), kayitli: !!h.eposta, n: ot.length, sn },
  };
}

const adi = <T extends object>(tablo: T, ad: unknown): ad is keyof T => Object.hasOwn(tablo, String(ad));

export const PANO = {
  ...yonetimOku("GET /yonetim/ozet", "ozet", (_h, _g, { dunya }) => {
    const simdi = Date.now();
    const kisiler = gorulenler(dunya, simdi);
    const say = (uyan: (g: Gorulen) => boolean) => kisiler.filter(uyan).length;
    const bugun = gunBasi(simdi);
    const resimler = [...dunya.resimSahipleri.values()];
    return {
      simdi: say(GORULENLER.simdi),
      gun: say(GORULENLER.gun),
      cikan: say(GORULENLER.cikan),
      yeni: say(GORULENLER.yeni),
      vip: NOTLULAR.vip(dunya, simdi).length,
      kristal: NOTLULAR.kristal(dunya, simdi).length,
      satin: bugunSatin(dunya, simdi).length,
      odeme: satislar(dunya, bugun).length,
      hesap: kisiler.length,
      kale: say(({ h }) => h.x !== null),
      eposta: say(GORULENLER.eposta),
      sefer: dunya.seferler.size,
      kule: [...dunya.ittifaklar.values()].filter((i) => i.kule).length,
      foto: resimler.length,
      mesaj: [...dunya.yonetimeler.values()].reduce((t, liste) => t + liste.filter((m) => !m.cevap).length, 0),
      sikayet: resimler.filter((r) => r.sikayet.length).length,
      yasak: NOTLULAR.yasak(dunya, simdi).length,
    };
  }),
  ...yonetimOku("GET /yonetim/pano", "ozet", (_h, _g, { dunya }) => {
    const simdi = Date.now();
    const kisiler = gorulenler(dunya, simdi);
    const gunler = Array.from({ length: GUNLER }, (_, i) => kepGunu(simdi - (GUNLER - 1 - i) * GUN));
    // Today's players are counted as the cards count them.
    const bugun: GunK = { aktif: kisiler.filter(GORULENLER.gun).length, yeni: kisiler.filter(GORULENLER.yeni).length };
    const seri = (ne: "aktif" | "yeni" | "gelir" | "savas") =>
      gunler.map((g, i) => ({ g, n: (i === GUNLER - 1 ? bugun[ne] : undefined) ?? dunya.gunler.get(g)?.[ne] ?? 0 }));
    return {
      ust: {
        hafta: kisiler.filter(GORULENLER.hafta).length,
        ittifak: dunya.ittifaklar.size,
        kalkan: kisiler.filter(({ h }) => (h.ozet?.kalkan ?? 0) > simdi).length,
        brenvald: [...dunya.toplular.values()].filter((t) => t.sefer === undefined).length,
        odeyen: kisiler.filter(({ h }) => h.alinanElmas).length,
        gelirTop: kisiler.reduce((t, { h }) => t + h.alinanElmas, 0),
      },
      seri: { aktif: seri("aktif"), yeni: seri("yeni"), gelir: seri("gelir"), savas: seri("savas") },
      sunucu: {
        surum: version,
        calisma: Math.floor(process.uptime()),
        bellek: Math.round(process.memoryUsage().rss / 1e6),
      },
    };
  }),
  ...yonetimOku("GET /yonetim/liste", "ozet", (bakan, { tur }, { dunya }) => {
    const simdi = Date.now();
    if (adi(GORULENLER, tur)) {
      const liste = gorulenler(dunya, simdi).filter(GORULENLER[tur]);
      const zamani = tur === "yeni" ? ({ h }: Gorulen) => h.olusturma : ({ son }: Gorulen) => son;
      liste.sort((a, b) => zamani(b) - zamani(a));
      return { liste: liste.slice(0, GORUNEN).map((g) => ayrintili(dunya, g, bakan)) };
    }
    const liste = adi(NOTLULAR, tur) ? NOTLULAR[tur](dunya, simdi) : [];
    liste.sort((a, b) => b.zaman - a.zaman);
    return { liste: liste.slice(0, GORUNEN).map(({ h, ek, zaman }) => ({ ...kim(h, bakan), ek, zaman })) };
  }),
  ...yonetimOku("GET /yonetim/ekonomi", "odeme", (_h, _g, { dunya }) => {
    const satirlari = (liste: { h: Oyuncu; deger: number; n?: number }[]) =>
      liste
        .filter(({ deger }) => deger > 0)
        .sort((a, b) => b.deger - a.deger)
        .slice(0, EN_IYI)
        .map(({ h, ...satir }) => ({ id: h.id, ad: h.ozet?.ad ?? "", sv: seviyesi(h), ...satir }));
    const elmasi = new Map<number, { n: number; deger: number }>();
    for (const { hesap, elmas } of satislar(dunya)) {
      const eski = elmasi.get(hesap);
      elmasi.set(hesap, { n: (eski?.n ?? 0) + 1, deger: (eski?.deger ?? 0) + elmas });
    }
    const kisiler = [...dunya.oyuncular.values()];
    const kaynaklar = [...dunya.kaleler.defter.alanlar("elmas", "dem", "ate")].flatMap(({ k, elmas, dem, ate }) => {
      const h = dunya.oyuncular.get(k);
      return h ? { h, elmas: sayi(elmas), kaynak: sayi(dem) + sayi(ate) } : [];
    });
    return {
      odeyen: satirlari(kisiler.flatMap((h) => (elmasi.has(h.id) ? [{ h, ...elmasi.get(h.id)! }] : []))),
      elmas: satirlari(kaynaklar.map(({ h, elmas }) => ({ h, deger: elmas }))),
      kaynak: satirlari(kaynaklar.map(({ h, kaynak }) => ({ h, deger: kaynak }))),
    };
  }),
};
