// Players as the staff finds them and looks them over.
import { BIRIMLER } from "../../harita/core/kural/birlikler";
import type { OyuncuSatiri } from "../../harita/core/sozlesme";
import { adet, kalanMs, sade } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { suren } from "../hesap/engel";
import { seviyesi } from "../hesap/kale-ozeti";
import { yetkiliMi, yoneticiMi } from "../hesap/yonetici";
import { BV } from "../kural";
import { evdekiler } from "../savas/evde";
import { kalkani } from "../savas/hedef";
import type { Oyuncu } from "../tipler";
import { ziyaretleri } from "./izler";
import { ayrintisi, hedefOyuncu, yonetimOku } from "./kapi";

const GORUNEN = 40;
const ISLEM_GORUNEN = 300;
/** A player's number is his account's and this. */
const NO_TABANI = 10_000;

/** By number, by place, or by a part of the name: whoever has just this name comes first, then whoever was here last. */
function ara(dunya: Dunya, q: string): Oyuncu[] {
  // A name can be a number too, and must not stand where somebody looks for another player by his.
  const no = /^\d{5,}$/.test(q) ? dunya.oyuncular.get(Number(q) - NO_TABANI) : undefined;
  if (no) return [no];
  const [, a, b] = /^(\d+)\s*-\s*(\d+)$/.exec(q) ?? [];
  const yer = a && BV.koorGos(...BV.koorIc(a, b));
  const ad = sade(q);
  const adi = (h: Oyuncu) => sade(h.ozet?.ad ?? "");
  const uyar = (h: Oyuncu) => (yer ? h.x !== null && BV.koorGos(h.x, h.y) === yer : adi(h).includes(ad));
  return [...dunya.oyuncular.values()]
    .filter((h) => !q || uyar(h))
    .map((h) => ({ h, son: dunya.sonIstek(h), tam: !!ad && adi(h) === ad }))
    .sort((a, b) => Number(b.tam) - Number(a.tam) || b.son - a.son)
    .slice(0, GORUNEN)
    .map(({ h }) => h);
}

/** What both the card and the detail tell. */
function kimligi(dunya: Dunya, h: Oyuncu, bakan: Oyuncu) {
  const { dem, ate, gum, elmas } = dunya.guncel(h);
  return {
    id: h.id,
    ad: h.ozet?.ad ?? "",
    resim: h.resim,
    sv: seviyesi(h),
    guc: h.ozet?.guc ?? 0,
    ittifak: dunya.etiket(h),
    ...(h.x !== null && h.y !== null && { x: h.x, y: h.y }),
    eposta: !!h.eposta,
    // Addresses are for those who may change them.
    epostaAd: yetkiliMi(bakan, "oyuncu") ? (h.eposta ?? "") : "",
    elmas: adet(elmas),
    dem: adet(dem),
    ate: adet(ate),
    gum: adet(gum),
    son: dunya.sonIstek(h),
    olusturma: h.olusturma,
  };
}
function satiri(dunya: Dunya, h: Oyuncu, bakan: Oyuncu): OyuncuSatiri {
  const [yasak, tatil] = [suren(h.yasak), suren(h.tatil)];
  return {
    ...kimligi(dunya, h, bakan),
    yonetici: yoneticiMi(h),
    yasak: !!yasak,
    tatil: !!tatil,
    ...(yasak?.bitis && { yasakBitis: yasak.bitis }),
    ...(tatil?.bitis && { tatilBitis: tatil.bitis }),
    ...(kalanMs(h.susturma) && { susturBitis: h.susturma }),
  };
}

/** The game's version on his phone, as its last diagnosis told it: "[1.21.68 kale.html] …". */
function surumu(dunya: Dunya, h: Oyuncu): string {
  const son = [...dunya.tanilar.values()].findLast(({ hesap }) => hesap === h.id);
  return /^\[(\S+) /.exec(son?.m ?? "")?.[1] ?? "";
}

export const OYUNCULAR = {
  ...yonetimOku("GET /yonetim/oyuncu", "oyuncu", (h, g, { dunya }) => ({
    oyuncular: ara(dunya, String(g.q ?? "").trim()).map((o) => satiri(dunya, o, h)),
  })),
  ...yonetimOku("GET /yonetim/oyuncu-detay", "gorevli", (bakan, g, { dunya }) => {
    const h = hedefOyuncu(dunya, g.id);
    const d = dunya.guncel(h);
    const ordu = evdekiler(dunya, h, d);
    const disarda = Object.fromEntries(BIRIMLER.map((k) => [k, adet(d.suru[k]) - adet(ordu[k])]));
    const { gorunum, sv } = h.komutan;
    return {
      ...kimligi(dunya, h, bakan),
      kalkan: kalkani(dunya, h),
      epostaOdul: !!h.odul.kayit,
      surum: surumu(dunya, h),
      kale: d.kale,
      bina: d.bina,
      ordu,
      disarda,
      yarali: d.yarali,
      canta: d.canta,
      ...(gorunum && { komutan: { gorunum, sv } }),
      oturum: ziyaretleri(dunya, h).map(([giris, son]) => ({ giris, son })),
      savas: (dunya.savaslar.get(h.id) ?? []).map(({ karsi, z, ...s }) => ({ ...s, karsiId: karsi, zaman: z })),
      odeme: [...dunya.odemeler.values()]
        .filter((o) => o.hesap === h.id && o.sonuc === "verildi")
        .map(({ urun, deneme, elmas, z }) => ({ urun, deneme, elmas, zaman: z }))
        .reverse(),
      magaza: [...dunya.satinlar.values()]
        .filter((s) => s.hesap === h.id)
        .map(({ tur, k, elmas = 0, z }) => {
          const tablo: { k: string; ad?: string }[] = tur === "paket" ? BV.PAKET : BV.URUN;
          return { ad: tablo.find((u) => u.k === k)?.ad ?? k, elmas, zaman: z };
        })
        .reverse(),
      yonetim: [...dunya.kayitlar.values()]
        .filter((k) => k.hedef === h.id)
        .slice(-ISLEM_GORUNEN)
        .map((k) => {
          const ad = dunya.oyuncular.get(k.kim)?.ozet?.ad; // which others can take
          const kim = [ad, `ID ${BV.oyuncuNo(k.kim)}`].filter(Boolean).join(" · ");
          return { ne: k.ne, ...ayrintisi(k, bakan), kim, zaman: k.z };
        })
        .reverse(),
    };
  }),
};
