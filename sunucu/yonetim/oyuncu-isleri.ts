// What the staff does to one player. What changes his castle reaches his phone as an event.
import { SUSTURMA_GUN, YASAK_GUN } from "../../harita/core/kural/sinirlar";
import { adTemizle, isim, kalanMs } from "../../harita/core/yardimci";
import { suren } from "../hesap/engel";
import { haberVer } from "../hesap/eposta";
import { adresOku } from "../hesap/hesap";
import { sifrele } from "../hesap/sifre";
import { mektup } from "../ittifak/uyelik";
import { BV } from "../kural";
import { resimDegistir } from "../sosyal/resim";
import type { EngelK, Oyuncu } from "../tipler";
import { yerlestir } from "../yeryuzu/yer";
import { GUN, Ret, temizYazi } from "../yol";
import { hediyeOku } from "./hediye";
import { sozu } from "./iletisim";
import { degisir, hedefOyuncu, siradanOyuncu, yonetimYap } from "./kapi";

const AD_UZUNLUK = 8;

const gunOku = (x: unknown, olur: readonly number[]): number => {
  const gun = olur.find((n) => n === x);
  if (gun === undefined) throw new Ret(400, "Geçersiz");
  return gun;
};
const engeli = (gun: number): EngelK => ({ bitis: gun ? Date.now() + gun * GUN : null });
const engelleri = ({ yasak, tatil }: Pick<Oyuncu, "yasak" | "tatil">): string =>
  JSON.stringify([suren(yasak), suren(tatil)]);
const sureYaz = (gun: number): string => (gun ? `${gun} gün` : "süresiz");

export const OYUNCU_ISLERI = {
  ...yonetimYap("POST /yonetim/ver", "oyuncu", (_h, g, { dunya }) => {
    const hedef = hedefOyuncu(dunya, g.hedefId);
    const { delta, yazi } = hediyeOku(g, 1000, dunya.guncel(hedef));
    if (!yazi) throw new Ret(400, "Gönderilecek bir şey seç");
    const not = temizYazi(g.not, 300);
    const govde = [sozu(not), `Yönetim kalene işlem yaptı: ${yazi}`].filter(Boolean).join("\n");
    dunya.olayEkle(hedef, { tip: "yonetim", delta, posta: { baslik: "🎁 Yönetimden", govde, tur: "brenvald" } });
    return {
      yanit: { yazi },
      ne: "Kaynak gönderildi / alındı",
      hedef,
      ayrinti: [yazi, sozu(not)].filter(Boolean).join(" · "),
    };
  }),
  ...yonetimYap("POST /yonetim/eposta", "oyuncu", (_h, g, { dunya }) => {
    const hedef = hedefOyuncu(dunya, g.hedefId);
    const eposta = adresOku(g.eposta);
    const eski = { ...hedef };
    if (!eski.eposta) throw new Ret(409, "Hesabında e-posta yok");
    degisir(eposta !== eski.eposta);
    if ((dunya.epostadan(eposta) ?? hedef) !== hedef) throw new Ret(409, "Bu e-posta başka bir hesapta kayıtlı");
    dunya.epostaVer(hedef, eposta);
    delete hedef.ikinciSifre?.eposta;
    if (hedef.google) dunya.googlelar.delete(hedef.google);
    delete hedef.google; // that of the new address opens the castle now
    dunya.oyuncular.set(hedef.id, hedef);
    const sonra = () => haberVer(dunya, eski, "yeniEposta");
    return { yanit: {}, ne: "E-posta değiştirildi", hedef, eposta: [eski.eposta, eposta], sonra };
  }),
  ...yonetimYap(
    "POST /yonetim/sifre",
    "oyuncu",
    (_h, g, { dunya, sifre }) => {
      const hedef = siradanOyuncu(dunya, g.hedefId);
      if (!hedef.eposta) throw new Ret(409, "Hesabında e-posta yok");
      hedef.sifre = sifre;
      dunya.anahtarlariBitir(hedef);
      return { yanit: {}, ne: "Şifre değiştirildi", hedef, sonra: () => haberVer(dunya, hedef, "yeniSifre") };
    },
    {
      once: async ({ sifre }) => {
        const yazi = String(sifre ?? "");
        if (yazi.length < 6 || yazi.length > 72) throw new Ret(400, "Şifre en az 6, en çok 72 karakter olmalı");
        return { sifre: await sifrele(yazi.normalize("NFC")) };
      },
    },
  ),
  ...yonetimYap("POST /yonetim/yasak", "oyuncu", (_h, g, { dunya }) => {
    const hedef = siradanOyuncu(dunya, g.hedefId);
    const gun = g.yasak === true ? gunOku(g.gun, YASAK_GUN) : undefined;
    if (gun === undefined && g.yasak !== false) throw new Ret(400, "Geçersiz");
    const yasak = gun === undefined ? undefined : engeli(gun);
    degisir(engelleri({ ...hedef, yasak }) !== engelleri(hedef));
    hedef.yasak = yasak;
    dunya.oyuncular.set(hedef.id, hedef);
    if (gun === undefined) return { yanit: {}, ne: "Yasak kaldırıldı", hedef };
    return { yanit: {}, ne: "Yasaklandı", hedef, ayrinti: sureYaz(gun) };
  }),
  ...yonetimYap("POST /yonetim/dondur", "oyuncu", (_h, g, { dunya }) => {
    const hedef = siradanOyuncu(dunya, g.hedefId);
    const { tur } = g;
    const gun = tur === "kaldir" ? 0 : gunOku(g.gun, YASAK_GUN);
    if (tur !== "kaldir" && tur !== "tatil" && tur !== "yasak") throw new Ret(400, "Geçersiz");
    const yeni = {
      tatil: tur === "tatil" ? engeli(gun) : undefined, // a castle that is to stand open is not on holiday any more
      yasak: tur === "tatil" ? hedef.yasak : tur === "yasak" ? engeli(gun) : undefined,
    };
    degisir(engelleri(yeni) !== engelleri(hedef));
    Object.assign(hedef, yeni);
    dunya.oyuncular.set(hedef.id, hedef);
    if (tur === "kaldir") return { yanit: {}, ne: "Dondurma kaldırıldı", hedef };
    const ne = tur === "tatil" ? "Tatil moduna alındı" : "Donduruldu (yasak gibi)";
    return { yanit: {}, ne, hedef, ayrinti: sureYaz(gun) };
  }),
  ...yonetimYap("POST /yonetim/sustur", ["oyuncu", "sohbet"], (_h, g, { dunya }) => {
    const hedef = siradanOyuncu(dunya, g.hedefId);
    const gun = gunOku(g.gun, [0, ...SUSTURMA_GUN]);
    degisir(gun > 0 || kalanMs(hedef.susturma) > 0);
    hedef.susturma = gun ? Date.now() + gun * GUN : undefined;
    dunya.oyuncular.set(hedef.id, hedef);
    if (!gun) return { yanit: {}, ne: "Sohbet engeli kaldırıldı", hedef };
    return { yanit: {}, ne: "Sohbet engeli", hedef, ayrinti: sureYaz(gun) };
  }),
  ...yonetimYap("POST /yonetim/isim", "oyuncu", (_h, g, { dunya }) => {
    const hedef = hedefOyuncu(dunya, g.hedefId);
    const ad = adTemizle(temizYazi(g.ad, 100)).slice(0, AD_UZUNLUK).trim();
    if (!ad) throw new Ret(400, "Kale adı boş olamaz");
    const eski = dunya.adi(hedef);
    degisir(ad !== eski);
    const posta = {
      baslik: "✏️ Kalenin adı değişti",
      govde: `Yönetim kalenin adını ${isim(ad)} yaptı.`,
      tur: "brenvald",
    };
    dunya.olayEkle(hedef, { tip: "isim", ad, posta });
    return { yanit: { ad }, ne: "Kale adı değiştirildi", hedef, ayrinti: `${eski} → ${ad}` };
  }),
  ...yonetimYap("POST /yonetim/isinla", "oyuncu", (_h, g, { dunya }) => {
    const hedef = hedefOyuncu(dunya, g.hedefId);
    const { x, y } = hedef;
    if (x === null || y === null) throw new Ret(409, "Haritada kalesi yok");
    if (!yerlestir(dunya, hedef)) throw new Ret(409, "Boş yer bulunamadı");
    const yeni = { x: hedef.x!, y: hedef.y! };
    const yol = `${BV.koorGos(x, y)} → ${BV.koorGos(yeni.x, yeni.y)}`;
    const posta = { baslik: "🌀 Kalen taşındı", govde: `Yönetim kaleni taşıdı: ${yol}`, tur: "brenvald" };
    dunya.olayEkle(hedef, { tip: "otoIsin", konum: yeni, yazi: "🌀 Yönetim kaleni başka bir yere taşıdı", posta });
    return { yanit: { eski: { x, y }, ...yeni }, ne: "Işınlandı", hedef, ayrinti: yol };
  }),
  ...yonetimYap("POST /yonetim/resim-kaldir", ["resim", "oyuncu"], (_h, g, { dunya }) => {
    const hedef = hedefOyuncu(dunya, g.hedefId);
    if (g.resim !== undefined && g.resim !== hedef.resim) throw new Ret(409, "Oyuncu resmini değiştirmiş");
    if (!dunya.resimSahipleri.has(hedef.resim)) throw new Ret(409, "Kaldırılacak resim yok");
    resimDegistir(dunya, hedef);
    const govde = "Resmin kurallara uymadığı için kaldırıldı. Yenisini seçebilirsin.";
    mektup(dunya, hedef, "🖼️ Profil resmin kaldırıldı", govde);
    return { yanit: {}, ne: "Resim kaldırıldı", hedef };
  }),
};
