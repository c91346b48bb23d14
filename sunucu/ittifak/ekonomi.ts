// Donations feed the alliance: a thousand of iron or lava are a point each for its experience, its treasury and the giver.
import { BAGISLAR } from "../../harita/core/kural/sinirlar";
import { isim, kepGunu } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { IttifakK, Oyuncu } from "../tipler";
import { hesapli, paketli, Ret, yetkinYok } from "../yol";
import { bedelAl } from "./bedel";
import { gunlugeYaz } from "./gunluk";
import { hedefIlerlet, urunAdi } from "./hedef";
import { xpGerek } from "./uyelik";
import { uyeOl, yetkiliOl } from "./yetki";

const PUAN = 1000;

/** One of the two, in one of the amounts that there are buttons for. */
export function miktarOku(
  g: { dem?: unknown; ate?: unknown },
  miktarlar: readonly number[],
): { dem: number; ate: number } {
  const [dem, ate] = [g.dem ?? 0, g.ate ?? 0] as [number, number];
  if ((dem !== 0 && ate !== 0) || !miktarlar.includes(dem || ate)) throw new Ret(400, "Geçersiz");
  return { dem, ate };
}
export const bugunBagis = ({ odul }: Oyuncu): number => (odul.bagis?.g === kepGunu() ? odul.bagis.n : 0);

function xpEkle(dunya: Dunya, i: IttifakK, xp: number): boolean {
  const eski = i.sv;
  i.xp += xp;
  for (let gerek = xpGerek(i.sv); gerek && i.xp >= gerek; gerek = xpGerek(i.sv)) {
    i.xp -= gerek;
    i.sv++;
  }
  dunya.ittifaklar.set(i.id, i);
  if (i.sv > eski) gunlugeYaz(dunya, i, `⭐ İttifak ${i.sv}. seviyeye ulaştı`);
  return i.sv > eski;
}

export const EKONOMI = {
  ...paketli("POST /ittifak/bagis", (h, g, { dunya }) => {
    const { i, ben } = uyeOl(dunya, h);
    const verilen = miktarOku(g, BAGISLAR);
    const n = verilen.dem + verilen.ate;
    const bugun = bugunBagis(h) + n;
    if (bugun > BV.IK_BAGIS_GUN) throw new Ret(409, "Günlük bağış sınırı doldu");
    bedelAl(dunya, h, verilen);
    h.odul.bagis = { g: kepGunu(), n: bugun };
    const puan = Math.floor(n / PUAN);
    ben.bagis += n;
    ben.puan += puan;
    i.hazine += puan;
    hedefIlerlet(dunya, i, "bagis", puan);
    return { puan, yukseldi: xpEkle(dunya, i, puan), sv: i.sv };
  }),
  ...hesapli("POST /ittifak/tek", (h, g, { dunya }) => {
    const { i } = yetkiliOl(dunya, h, "tek");
    const tek = BV.IK_TEK.find(({ k }) => k === g.k);
    if (!tek) throw new Ret(400, "Geçersiz");
    const { k } = tek;
    const sv = i.tek[k];
    if (sv >= BV.IK_TEK_UST) throw new Ret(409, "En üst seviyede");
    if (sv >= i.sv) throw new Ret(409, "İttifak seviyesi yetmiyor");
    const bedel = BV.ikTekBedel(sv);
    if (i.hazine < bedel) throw new Ret(409, "Hazine yetmiyor");
    i.hazine -= bedel;
    i.tek = { ...i.tek, [k]: sv + 1 };
    dunya.ittifaklar.set(i.id, i);
    gunlugeYaz(dunya, i, `🔬 ${isim(dunya.adi(h))} teknoloji yükseltti · ${tek.ad} · Sv ${sv + 1}`);
    return {};
  }),
  ...hesapli("POST /ittifak/magaza-al", (h, g, { dunya }) => {
    const { i, ben } = uyeOl(dunya, h);
    const urun = BV.IK_MAGAZA.find(({ k }) => k === g.k);
    if (!urun) throw new Ret(400, "Geçersiz");
    if (BV.ikRutbe(ben.rol) < (urun.rutbe ?? 1)) throw yetkinYok();
    if (ben.puan < urun.puan) throw new Ret(402, "Puanın yetmiyor");
    ben.puan -= urun.puan;
    dunya.ittifaklar.set(i.id, i);
    const ad = urunAdi(urun.k);
    const posta = { baslik: "🛒 İttifak mağazası", govde: `Çantana kondu · ${ad}`, tur: "brenvald", z: Date.now() };
    dunya.olayEkle(h, { tip: "odul", delta: { urun: { [urun.k]: 1 } }, posta });
    gunlugeYaz(dunya, i, `🛒 ${isim(dunya.adi(h))} ittifak mağazasından aldı · ${ad}`);
    return {};
  }),
};
