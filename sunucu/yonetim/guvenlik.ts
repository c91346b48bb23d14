// What the staff has done, whose castle jumped, and which pictures players complain about.
import { seviyesi } from "../savas/hedef";
import { yonetimOku } from "./kapi";

const GORUNEN = 300;

export const GUVENLIK = {
  ...yonetimOku("GET /yonetim/kayit", "kayit", (_h, _g, { dunya }) => ({
    kayit: [...dunya.kayitlar.values()]
      .slice(-GORUNEN)
      .reverse()
      .map(({ ne, hedef, ayrinti, z, kim }) => ({
        ne,
        ...(hedef && { hedef }),
        ...(ayrinti && { ayrinti }),
        zaman: z,
        kim: kim || ("" as const),
      })),
  })),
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
