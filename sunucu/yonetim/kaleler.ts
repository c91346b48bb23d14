// Which castles rise: since this morning, this week, in thirty days, and right now.
import { kepHaftasi, sayi } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import type { Oyuncu, YukselisK } from "../tipler";
import { GUN, SAAT } from "../yol";
import { gunBasi } from "./izler";
import { yonetimOku } from "./kapi";

const GORUNEN = 300;

/** Every castle's raises since then, the oldest first. */
function yukselenler(dunya: Dunya, bas: number): Map<number, YukselisK[]> {
  const onun = new Map<number, YukselisK[]>();
  for (const y of dunya.yukselisler.values()) {
    if (y.z < bas || !dunya.oyuncular.has(y.hesap)) continue;
    const liste = onun.get(y.hesap);
    if (liste) liste.push(y);
    else onun.set(y.hesap, [y]);
  }
  return onun;
}
const kazanilan = (yukselen: Map<number, YukselisK[]>): number =>
  [...yukselen.values()].flat().reduce((t, y) => t + y.yeni - y.eski, 0);

export const KALELER = yonetimOku("GET /yonetim/kale", "ozet", (_h, g, { dunya }) => {
  const simdi = Date.now();
  const baslar = {
    gun: gunBasi(simdi),
    hafta: Date.parse(`${kepHaftasi(simdi)}T00:00:00Z`) - 3 * SAAT,
    ay: simdi - 30 * GUN,
  };
  const [bugun, hafta] = [yukselenler(dunya, baslar.gun), yukselenler(dunya, baslar.hafta)];
  const kaleler = [...dunya.oyuncular.values()].filter((h) => h.x !== null && h.ozet);
  const sv = ({ ozet }: Oyuncu) => ozet!.sv;
  const satiri = (h: Oyuncu) => ({
    id: h.id,
    ad: h.ozet!.ad,
    resim: h.resim,
    sv: sv(h),
    ittifak: dunya.etiket(h),
    ...(h.x !== null && h.y !== null && { x: h.x, y: h.y }),
    son: dunya.sonIstek(h),
  });
  const seviyeler = new Map<number, number>();
  for (const h of kaleler) seviyeler.set(sv(h), (seviyeler.get(sv(h)) ?? 0) + 1);
  const yapimda = kaleler.filter((h) => h.ozet!.yukselis > 0).sort((a, b) => a.ozet!.yukselis - b.ozet!.yukselis);

  const secilen = sayi(Number(g.sv));
  const uyan = (h: Oyuncu) => !secilen || sv(h) === secilen;
  const liste = () => {
    if (g.d === "yapim") return yapimda.filter(uyan).map((h) => ({ ...satiri(h), bitis: h.ozet!.yukselis }));
    if (g.d === "hepsi") {
      const son7 = yukselenler(dunya, simdi - 7 * GUN);
      return kaleler
        .filter(uyan)
        .sort((a, b) => sv(b) - sv(a) || b.ozet!.guc - a.ozet!.guc)
        .slice(0, GORUNEN)
        .map((h) => {
          const onun = son7.get(h.id);
          return { ...satiri(h), ...(onun && { n: onun.length, zaman: onun.at(-1)!.z }) };
        });
    }
    const yukselen = g.d === "ay" ? yukselenler(dunya, baslar.ay) : g.d === "hafta" ? hafta : bugun;
    return [...yukselen]
      .map(([id, y]) => ({ h: dunya.oyuncular.get(id)!, y, son: y.at(-1)! }))
      .filter(({ h }) => h.ozet && uyan(h))
      .sort((a, b) => b.son.z - a.son.z)
      .map(({ h, y, son }) => ({ ...satiri(h), eski: y[0]!.eski, yeni: son.yeni, zaman: son.z, n: y.length }));
  };
  return {
    ozet: {
      bugunKisi: bugun.size,
      bugunSv: kazanilan(bugun),
      haftaKisi: hafta.size,
      haftaSv: kazanilan(hafta),
      yapim: yapimda.length,
      kale: kaleler.length,
      ilk: dunya.yukselisler.size > 0,
    },
    dagilim: [...seviyeler].map(([seviye, n]) => ({ sv: seviye, n })).sort((a, b) => a.sv - b.sv),
    liste: liste().slice(0, GORUNEN),
  };
});
