// What the staff has done, whose castle jumped, and which pictures players complain about.
import { adet, sade } from "../../harita/core/yardimci";
import { seviyesi } from "../hesap/kale-ozeti";
import { BV } from "../kural";
import type { KayitK, Oyuncu } from "../tipler";
import { ayrintisi, degisir, hedefOyuncu, yonetimOku, yonetimYap } from "./kapi";

const GORUNEN = 300;
const supheli = (h: Oyuncu, ayrinti: string, zaman: number) => ({
  ad: h.ozet?.ad ?? "",
  sv: seviyesi(h),
  hesapId: h.id,
  ayrinti,
  zaman,
});

/** Lines of a player, whether he did it or it was done to him, or those that say something. */
function uyan(h: Oyuncu, q: string): (k: KayitK) => boolean {
  const aranan = sade(q.trim());
  const no = /^\d{5,}$/.test(aranan) ? Number(aranan) : 0;
  return (k) =>
    no
      ? [k.hedef ?? 0, k.kim].some((id) => BV.oyuncuNo(id) === no)
      : sade(`${k.ne} ${ayrintisi(k, h).ayrinti ?? ""}`).includes(aranan);
}

export const GUVENLIK = {
  ...yonetimOku("GET /yonetim/kayit", "kayit", (h, g, { dunya }) => {
    const liste = [...dunya.kayitlar.values()].filter(uyan(h, String(g.q ?? ""))).reverse();
    const bas = GORUNEN * adet(Number(g.sayfa));
    return {
      kayit: liste.slice(bas, bas + GORUNEN).map((k) => {
        const { ne, hedef, z, kim } = k;
        return { ne, ...(hedef && { hedef }), ...ayrintisi(k, h), zaman: z, kim: kim || ("" as const) };
      }),
    };
  }),
  ...yonetimOku("GET /yonetim/suphe", "suphe", (_h, _g, { dunya }) => ({
    liste: [...dunya.supheler.values()]
      .slice(-GORUNEN)
      .reverse()
      .flatMap(({ hesap, ayrinti, z }) => {
        const h = dunya.oyuncular.get(hesap);
        return h ? [supheli(h, ayrinti, z)] : [];
      }),
    durdurulan: [...dunya.oyuncular.values()]
      .flatMap((h) => (h.suphe ? [supheli(h, h.suphe.ayrinti, h.suphe.z)] : []))
      .sort((a, b) => b.zaman - a.zaman)
      .slice(0, GORUNEN),
  })),
  ...yonetimYap("POST /yonetim/suphe-kaldir", "suphe", (_h, g, { dunya }) => {
    const hedef = hedefOyuncu(dunya, g.hedefId);
    const { ayrinti } = hedef.suphe ?? {};
    degisir(!!ayrinti);
    Object.assign(hedef, { suphe: undefined, emek: { t: Date.now() } });
    dunya.ozetle(hedef);
    return { yanit: {}, ne: "Şüphe kaldırıldı", hedef, ...(ayrinti && { ayrinti }) };
  }),
  ...yonetimOku("GET /yonetim/resimler", "resim", (_h, _g, { dunya }) => ({
    resimler: [...dunya.resimSahipleri]
      .reverse()
      .sort(([, a], [, b]) => b.sikayet.length - a.sikayet.length)
      .slice(0, GORUNEN)
      .map(([resim, { sahip, sikayet }]) => ({
        id: sahip,
        ad: dunya.oyuncular.get(sahip)?.ozet?.ad ?? "",
        resim,
        ...(sikayet.length && { sikayet: sikayet.length }),
      })),
  })),
};
