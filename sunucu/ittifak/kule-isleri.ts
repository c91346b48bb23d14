// The alliance's tower: building, moving, its store, and the shield that it raises over all members.
import { AMBAR } from "../../harita/core/kural/sinirlar";
import { isim, kalanMs } from "../../harita/core/yardimci";
import { BV } from "../kural";
import { kusatmaGuncelle } from "../savas/kule-savasi";
import type { IttifakK, KuleK } from "../tipler";
import { hesapli, paketli, Ret, SAAT } from "../yol";
import { bedelAl } from "./bedel";
import { miktarOku } from "./ekonomi";
import { gunlugeYaz } from "./gunluk";
import { kuleCan, kuleCanMax, kusatanlar } from "./kule";
import { kaleYani, noktaOku, yerDenetle } from "./kule-yeri";
import { uyeOl, yetkiliOl } from "./yetki";

/** Until the shield may be raised again, counted from the end of the last one, and until the tower may move again. */
export const kalkanBekle = (k: KuleK): number => (k.kalkan ? kalanMs(k.kalkan + BV.IK.kalkanBekle * SAAT) : 0);
export const tasiBekle = (k: KuleK): number => kalanMs((k.tasindi ?? 0) + BV.IK_TASI_SAAT * SAAT);

function kulesi({ kule }: IttifakK): KuleK {
  if (!kule) throw new Ret(409, "İttifakın kulesi yok");
  return kule;
}

export const KULE_ISLERI = {
  ...paketli("POST /ittifak/kule", (h, _g, { dunya }) => {
    const { i } = yetkiliOl(dunya, h, "kule");
    if (i.kule) throw new Ret(409, "Kule zaten var");
    const yer = kaleYani(dunya, i, h);
    bedelAl(dunya, h, { dem: BV.IK.kur, ate: BV.IK.kurAte });
    const depo = i.kalanDepo ?? { dem: 0, ate: 0 };
    i.kule = { ...yer, sv: 1, can: kuleCanMax({ sv: 1 }), t: Date.now(), kalkan: 0, depo };
    i.kalanDepo = undefined;
    dunya.ittifaklar.set(i.id, i);
    gunlugeYaz(dunya, i, `🗼 ${isim(dunya.adi(h))} kule kurdu · ${BV.koorGos(yer.x, yer.y)}`);
    return {};
  }),
  ...hesapli("POST /ittifak/kule-tasi", (h, g, { dunya }) => {
    const { i } = yetkiliOl(dunya, h, "kule");
    const kule = kulesi(i);
    if (kusatanlar(dunya, i.kisa).length) throw new Ret(409, "Kuşatma varken taşınmaz");
    if (tasiBekle(kule)) throw new Ret(409, "Kule günde bir taşınır");
    if (i.hazine < BV.IK_TASI_BEDEL) throw new Ret(409, "Hazine yetmiyor");
    const yer = g.x === undefined && g.y === undefined ? kaleYani(dunya, i, h) : yerDenetle(dunya, i, noktaOku(g));
    if (yer.x === kule.x && yer.y === kule.y) throw new Ret(409, "Kule zaten var");
    i.hazine -= BV.IK_TASI_BEDEL;
    Object.assign(kule, yer, { tasindi: Date.now() });
    dunya.ittifaklar.set(i.id, i);
    gunlugeYaz(dunya, i, `🚚 ${isim(dunya.adi(h))} kuleyi taşıdı · ${BV.koorGos(yer.x, yer.y)}`);
    return {};
  }),
  ...paketli("POST /ittifak/ambar", (h, g, { dunya }) => {
    const { i } = uyeOl(dunya, h);
    const kule = kulesi(i);
    if (kule.sv >= BV.IK.ust) throw new Ret(409, "Kule en üst seviyede");
    const konan = miktarOku(g, AMBAR);
    bedelAl(dunya, h, konan);
    kule.depo = { dem: kule.depo.dem + konan.dem, ate: kule.depo.ate + konan.ate };
    const bedel = BV.ikBedel(kule.sv);
    const yukseldi = Math.min(kule.depo.dem, kule.depo.ate) >= bedel;
    if (yukseldi) {
      const simdi = Date.now();
      const can = kuleCan(kule, simdi) + kuleCanMax({ sv: 1 });
      kule.depo = { dem: kule.depo.dem - bedel, ate: kule.depo.ate - bedel };
      Object.assign(kule, { can, t: simdi, sv: kule.sv + 1 });
      gunlugeYaz(dunya, i, `🗼 Kule ${kule.sv}. seviyeye yükseldi`);
      kusatmaGuncelle(dunya, i); // there is more to tear down now
    }
    dunya.ittifaklar.set(i.id, i);
    return { yukseldi, kule: { sv: kule.sv } };
  }),
  ...paketli("POST /ittifak/kalkan", (h, _g, { dunya }) => {
    const { i } = yetkiliOl(dunya, h, "kalkan");
    const kule = kulesi(i);
    if (kusatanlar(dunya, i.kisa).length) throw new Ret(409, "Kuşatma varken kalkan açılmaz");
    if (kalanMs(kule.kalkan)) throw new Ret(409, "Kalkan zaten açık");
    if (kalkanBekle(kule)) throw new Ret(409, "Kalkan için beklemelisin");
    bedelAl(dunya, h, { ikalkan: 1 }, new Ret(409, "İttifak Kalkanın yok"));
    kule.kalkan = Date.now() + BV.IK.kalkanSaat * SAAT;
    dunya.ittifaklar.set(i.id, i);
    gunlugeYaz(dunya, i, `🛡️ ${isim(dunya.adi(h))} ittifak kalkanını açtı`);
    return {};
  }),
  ...paketli("POST /ittifak/kalkan-boz", (h, _g, { dunya }) => {
    const kalkan = dunya.ittifaki(h)?.kule?.kalkan;
    if (kalkan) h.korumasiz = Math.max(kalkan, h.korumasiz ?? 0);
    return {};
  }),
};
