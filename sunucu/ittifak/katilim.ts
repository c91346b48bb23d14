// Founding, joining, applications, leaving.
import { KURMA_SV } from "../../harita/core/kural/sinirlar";
import { adTemizle, isim, yonetimAdiMi } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { haritadaOl } from "../hesap/engel";
import type { IttifakK, Oyuncu } from "../tipler";
import { hesapli, Ret, SAAT, sinirla, temizYazi, yetkinYok } from "../yol";
import { gunlugeYaz, ittifakIsmi } from "./gunluk";
import { ittifakBitir, mektup, sinir, uyeCikar, uyeEkle, uyeSayisi } from "./uyelik";
import { uyeOl, yetkiliOl } from "./yetki";

const buyuk = (s: string): string => s.toLocaleUpperCase("tr");

/** Name and short name as they will stand, unlike those of every other alliance. */
export function adOku(
  dunya: Dunya,
  g: { ad?: unknown; kisa?: unknown },
  benim?: IttifakK,
): { ad: string; kisa: string } {
  const ad = adTemizle(temizYazi(g.ad, 24));
  const kisa = buyuk(String(g.kisa ?? "").trim());
  if (yonetimAdiMi(ad)) throw new Ret(409, "Bu ad alınmış");
  if (ad.length < 3) throw new Ret(400, "Ad en az 3 harf olmalı");
  if (!/^[A-ZÇĞİÖŞÜ0-9]{2,4}$/.test(kisa)) throw new Ret(400, "Kısaltma 2-4 harf olmalı");
  for (const i of dunya.ittifaklar.values()) {
    if (i === benim) continue;
    if (buyuk(i.ad) === buyuk(ad)) throw new Ret(409, "Bu ad alınmış");
    if (i.kisa === kisa) throw new Ret(409, "Bu etiket alınmış");
  }
  return { ad, kisa };
}
function ittifaksizMi(h: Oyuncu): void {
  if (h.ittifak) throw new Ret(409, "Zaten bir ittifaktasın");
}
function yerVarMi(i: IttifakK): void {
  if (uyeSayisi(i) >= sinir(i)) throw new Ret(409, "İttifak dolu");
}

export function basvuruKabul(dunya: Dunya, i: IttifakK, onaylayan: Oyuncu, o: Oyuncu): void {
  yerVarMi(i);
  uyeEkle(dunya, i, o);
  gunlugeYaz(dunya, i, `👋 ${isim(dunya.adi(o))} katıldı (onaylayan ${isim(dunya.adi(onaylayan))})`);
  mektup(dunya, o, "🤝 Başvurun kabul edildi", `Artık ${ittifakIsmi(i)} ittifakındasın.`);
}

export const KATILIM = {
  ...hesapli("POST /ittifak/kur", (h, g, { dunya }) => {
    haritadaOl(h);
    ittifaksizMi(h);
    if (dunya.bak(h).kale < KURMA_SV) throw new Ret(403, "İttifak kurmak için kale 5. seviye gerekir");
    const ad = adOku(dunya, g);
    const id = dunya.no("ittifak");
    const i: IttifakK = {
      id,
      z: Date.now(),
      ...ad,
      amblem: "",
      sv: 1,
      xp: 0,
      hazine: 0,
      minSv: 1,
      onayli: false,
      duyuru: "",
      tek: { sal: 0, sav: 0, gan: 0, kor: 0 },
      uyeler: {},
      isaretler: [],
      iliski: {},
    };
    uyeEkle(dunya, i, h, { rol: "Kurucu" });
    gunlugeYaz(dunya, i, `🏰 ${isim(dunya.adi(h))} ittifakı kurdu`);
    return {};
  }),
  ...hesapli("POST /ittifak/katil", (h, g, { dunya }) => {
    haritadaOl(h);
    ittifaksizMi(h);
    const i = dunya.ittifaklar.get(Number(g.id));
    if (!i) throw new Ret(404, "Böyle bir ittifak yok");
    yerVarMi(i);
    if (dunya.bak(h).kale < i.minSv) throw new Ret(409, "Kale seviyen yetmiyor");
    if (i.onayli) {
      dunya.basvurular.set(h.id, { hesap: h.id, ittifak: i.id, z: Date.now() }); // in place of one that he had elsewhere
      return { basvuru: true };
    }
    sinirla(`katil|${h.id}`, 10, SAAT);
    uyeEkle(dunya, i, h);
    gunlugeYaz(dunya, i, `👋 ${isim(dunya.adi(h))} katıldı`);
    return {};
  }),
  ...hesapli("POST /ittifak/basvuru-geri", (h, _g, { dunya }) => {
    dunya.basvurular.delete(h.id);
    return {};
  }),
  ...hesapli("POST /ittifak/basvuru", (h, g, { dunya }) => {
    const { i } = yetkiliOl(dunya, h, "uye");
    const o = dunya.oyuncular.get(Number(g.hesapId));
    if (!o || dunya.basvurular.get(o.id)?.ittifak !== i.id)
      throw o?.ittifak && o.ittifak !== i.id
        ? new Ret(409, "Oyuncu başka bir ittifaka girmiş")
        : new Ret(404, "Başvuru geri alınmış");
    if (g.kabul !== true) {
      dunya.basvurular.delete(o.id);
      return {};
    }
    basvuruKabul(dunya, i, h, o);
    return {};
  }),
  ...hesapli("POST /ittifak/ayril", (h, _g, { dunya }) => {
    const { i, ben } = uyeOl(dunya, h);
    if (ben.rol === "Kurucu") throw new Ret(409, "Lider ayrılamaz");
    uyeCikar(dunya, i, h, `🚪 ${isim(dunya.adi(h))} ayrıldı`);
    return {};
  }),
  ...hesapli("POST /ittifak/dagit", (h, _g, { dunya }) => {
    const { i, ben } = yetkiliOl(dunya, h, "dagit");
    if (ben.rol !== "Kurucu") throw yetkinYok();
    const digerleri = Object.keys(i.uyeler).filter((id) => Number(id) !== h.id);
    ittifakBitir(dunya, i);
    for (const id of digerleri) {
      const o = dunya.oyuncular.get(Number(id));
      if (o) mektup(dunya, o, "🏳️ İttifakın dağıldı", `${isim(dunya.adi(h))} ${ittifakIsmi(i)} ittifakını dağıttı.`);
    }
    return {};
  }),
};
