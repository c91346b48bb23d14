// What the staff has done, whose castle jumped, and which pictures players complain about.
import { adet } from "../../harita/core/yardimci";
import { BV } from "../kural";
import { seviyesi } from "../savas/hedef";
import type { KayitK, Oyuncu } from "../tipler";
import { ayrintisi, yonetimOku } from "./kapi";

const GORUNEN = 300;

/** Lines of a player, whether he did it or it was done to him, or those that say something. */
function uyan(h: Oyuncu, q: string): (k: KayitK) => boolean {
  const aranan = q.trim().toLocaleLowerCase("tr");
  const no = /^\d{5,}$/.test(aranan) ? Number(aranan) : 0;
  return (k) =>
    no
      ? [k.hedef ?? 0, k.kim].some((id) => BV.oyuncuNo(id) === no)
      : `${k.ne} ${ayrintisi(k, h).ayrinti ?? ""}`.toLocaleLowerCase("tr").includes(aranan);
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
        return h ? [{ ad: h.ozet?.ad ?? "", sv: seviyesi(h), hesapId: hesap, ayrinti, zaman: z }] : [];
      }),
  })),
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
