// What can be done about one player: the forms on his card, and what their buttons send.

import { BV } from "../core/bv";
import { aynen, terim } from "../core/dil";
import { SUSTURMA_GUN, YASAK_GUN } from "../core/kural/sinirlar";
import type { OyuncuSatiri } from "../core/sozlesme";
import { adTemizle, arasi, sifreDuz } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { dugme } from "../shell/parca";
import { formAcik, formAcKapa, git, yap } from "./cerceve";
import { urunAdi } from "./esya-adi";
import { KAYNAKLAR } from "./form";
import { bitisYaz, sayiYaz } from "./yazi";

export type FormAdi = "ep" | "yasak" | "geri" | "isim" | "sifre" | "sus" | "don" | "ver";
type Form = (o: OyuncuSatiri) => Isaret;
type KartIsi = (o: OyuncuSatiri, e: HTMLElement, kart: HTMLElement) => unknown;

/** Each form keeps its place on the card, open or not: opening one leaves what was typed into the others. */
export const formCiz = (ad: FormAdi, o: OyuncuSatiri, formlar: Partial<Record<FormAdi, Form>>): Isaret => {
  const acik = formAcik(`${ad}-${o.id}`);
  return h`<section class="yf" id="yf-${ad}-${o.id}"${!acik && h` hidden`}>${acik && formlar[ad]!(o)}</section>`;
};
const alani = (kart: Element, ad: string) =>
  kart.querySelector<HTMLInputElement | HTMLSelectElement>(`[name=${ad}]`)?.value ?? "";
const sayisi = (kart: Element, ad: string): number => Number(alani(kart, ad)) || 0;
const no = (o: OyuncuSatiri): string => `ID ${BV.oyuncuNo(o.id)}`;

type Gun = (typeof YASAK_GUN)[number];
const GUN_ADI: Record<Gun, string> = { 1: "1 gün", 3: "3 gün", 7: "7 gün", 30: "1 ay", 0: "Süresiz" };
const DON_ADI = { ...GUN_ADI, 30: "30 gün" };
const sureler = (is: string, gunler: readonly Gun[], adlar = GUN_ADI): Isaret[] =>
  gunler.map((gun) => dugme(adlar[gun], { is, veri: { gun, etiket: adlar[gun] }, tur: "tehlike" }));
const sureYazisi = (etiket: string): string => (etiket === "Süresiz" ? "SÜRESİZ" : `${terim(etiket)} boyunca`);
/** What stands on the button is in the reader's language already. */
const secilenSure = ({ dataset }: HTMLElement) => ({ etiket: dataset.etiket!, gun: Number(dataset.gun) });

const taslar = () => Object.entries(BV.TAS);
/** Markup has no place in a choice of the platform's own. */
const yaziSimge = (simge: string): string => simge.replace(/<[^>]*>/g, "").trim();
const sec = (ad: string, hicbiri: string, secimler: readonly (readonly [string, string])[]): Isaret =>
  h`<select name="${ad}" aria-label="${hicbiri}"><option value="">${hicbiri}</option>${secimler.map(([k, yazi]) => h`<option value="${k}">${yazi}</option>`)}</select>`;
const sayiAlani = (ad: string, etiket: string): Isaret =>
  h`<label><span>${etiket}</span><input name="${ad}" type="number" step="any"></label>`;

export const FORMLAR: Partial<Record<FormAdi, Form>> = {
  ep: () =>
    h`<div class="satir"><input name="eposta" type="email" autocomplete="off" placeholder="Yeni e-posta adresi" aria-label="Yeni e-posta adresi">${dugme("Kaydet", { is: "eposta" })}</div>`,
  yasak: () => h`<p>Ne kadar süre yasaklansın?</p><div class="isler">${sureler("yasakla", YASAK_GUN)}</div>`,
  isim: (o) =>
    h`<p>Yeni kale adı (en çok 8 karakter, oyuncunun kendi kuralı)</p><div class="satir"><input name="ad" maxlength="8" value="${o.ad}" autocomplete="off" aria-label="Yeni kale adı">${dugme("Kaydet", { is: "isimYaz" })}</div>`,
  sifre: (o) =>
    h`<p>Yeni şifre (en az 6 karakter). ⚠️ Oyuncunun bütün cihazlardaki oturumu kapanır.</p><div class="satir"><input name="sifre" type="${formAcik(`goz-${o.id}`) ? "text" : "password"}" maxlength="72" placeholder="Yeni şifre" aria-label="Yeni şifre" autocomplete="new-password" autocapitalize="off" spellcheck="false">${dugme(h`👁`, { is: "goz", tur: "sakin" })}${dugme("Kaydet", { is: "sifreYaz" })}</div>`,
  sus: (o) =>
    h`<p>🔇 Genel sohbete yazamasın · ${o.susturBitis ? `şu an engelli, ${bitisYaz(o.susturBitis)}` : "şu an engel yok"}</p><div class="isler">${sureler("sustur", SUSTURMA_GUN)}${dugme("Kaldır", { is: "susturKaldir", tur: "sakin" })}</div>`,
  don: (o) =>
    h`<p>❄️ Dondurma şekli ve süresi · ${o.tatil ? `şu an tatilde, ${bitisYaz(o.tatilBitis)}` : o.yasak ? `şu an yasaklı, ${bitisYaz(o.yasakBitis)}` : "şu an açık"}</p>
      <select name="tur" aria-label="Dondurma şekli"><option value="tatil">🏖️ Tatil modu (kale saldırıya kapalı)</option><option value="yasak">⛔ Yasak gibi (kale saldırıya açık)</option></select>
      <div class="isler">${sureler("dondur", YASAK_GUN, DON_ADI)}${dugme("Kaldır (yasak + tatil)", { is: "dondurKaldir", tur: "sakin" })}</div>`,
  ver: () =>
    h`<div class="cift">${sayiAlani("elmas", "Elmas (eksi = al)")}${sayiAlani("dem", "Demir")}${sayiAlani("ate", "Lav")}${sayiAlani("gum", "Gümüş")}</div>
      ${sayiAlani("xp", "Dost tecrübesi (Sv 3→20 ≈ 70.400)")}
      ${sec(
        "tas",
        "Taş gönderme",
        taslar().map(([k, { sureli }]) => [k, `${urunAdi(k)}${sureli ? ` · ${sureli} gün` : ""}`]),
      )}
      ${sec(
        "urun",
        "Eşya gönderme",
        BV.URUN.filter(({ k }) => !Object.hasOwn(BV.TAS, k)).map((u) => [u.k, `${yaziSimge(u.simge)} ${u.ad}`.trim()]),
      )}
      <label class="adet"><span>Kaç adet:</span><input name="adet" type="number" min="1" max="1000" value="1"></label>
      <input name="not" maxlength="300" placeholder="Not (oyuncu görür)" aria-label="Not (oyuncu görür)">
      ${dugme("Gönder", { is: "verGonder", tur: "ana" })}`,
};

const MIKTARLAR = [...KAYNAKLAR, ["xp", "Dost tecrübesi"]] as const;

export const ISLER: Record<string, KartIsi> = {
  detay: (o) => git({ seciliId: o.id, bolum: "detay" }),
  verGonder(o, _, kart) {
    const miktarlar = Object.fromEntries(MIKTARLAR.map(([k]) => [k, sayisi(kart, k)])) as Record<
      (typeof MIKTARLAR)[number][0],
      number
    >;
    const [tas, urun, adet] = [alani(kart, "tas"), alani(kart, "urun"), sayisi(kart, "adet")];
    // Nobody loses more than he has, and experience is only given.
    const olacak = (k: (typeof MIKTARLAR)[number][0]) =>
      Math.max(Math.trunc(miktarlar[k]), k === "xp" ? 0 : -Math.floor(o[k]));
    const yazilar = [
      ...MIKTARLAR.flatMap(([k, ad]) => (olacak(k) ? `${sayiYaz(olacak(k))} ${ad}` : [])),
      ...(tas ? [urunAdi(tas)] : []),
    ];
    const esya = urun && ` · ${urunAdi(urun)} x ${arasi(Math.floor(adet) || 1, 1, 1000)}`;
    return yap({
      soru: `${no(o)} için gönderilsin mi?${esya}${yazilar.length ? `\n${yazilar.join(", ")}` : ""}`,
      kim: o,
      evet: "Gönder",
      gonder: () =>
        BV.yonetim("ver", {
          hedefId: o.id,
          ...miktarlar,
          adet,
          not: alani(kart, "not"),
          ...(tas && { tas }),
          ...(urun && { urun }),
        }),
      oldu: ({ yazi }) => `Gönderildi: ${yazi}`,
    });
  },
  eposta(o, _, kart) {
    const eposta = alani(kart, "eposta").trim();
    if (!/^[^\s@]+@[^\s@]+\.[a-z]{2,}$/i.test(eposta)) return bilgi("Geçerli bir e-posta yaz");
    return yap({
      soru: `${no(o)} hesabının e-postası ${aynen(`"${eposta}"`)} olsun mu? Oyuncu bu adres ve ESKİ şifresiyle girer.`,
      kim: o,
      evet: "Değiştir",
      gonder: () => BV.yonetim("eposta", { hedefId: o.id, eposta }),
      oldu: "E-posta değiştirildi",
    });
  },
  resim: (o) =>
    yap({
      soru: "Bu oyuncunun profil resmi kaldırılsın mı?",
      kim: o,
      evet: "Kaldır",
      gonder: () => BV.yonetim("resim-kaldir", { hedefId: o.id }),
      oldu: "Resim kaldırıldı",
    }),
  yasakKaldir: (o) =>
    yap({
      soru: "Yasak kaldırılsın mı?",
      kim: o,
      gonder: () => BV.yonetim("yasak", { hedefId: o.id, yasak: false }),
      oldu: "Yasak kaldırıldı",
    }),
  yasakla(o, e) {
    const { etiket, gun } = secilenSure(e);
    return yap({
      soru: `${no(o)} ${sureYazisi(etiket)} yasaklansın mı? Bu sürede oyuna giremez.`,
      kim: o,
      evet: "Yasakla",
      gonder: () => BV.yonetim("yasak", { hedefId: o.id, yasak: true, gun: gun as 0 }),
      oldu: `Yasaklandı: ${etiket}`,
    });
  },
  isimYaz(o, _, kart) {
    const ad = adTemizle(alani(kart, "ad"));
    if (!ad) return bilgi("Kale adı boş olamaz");
    return yap({
      soru: `${no(o)} kalesinin adı ${aynen(`"${ad}"`)} olsun mu? Oyuncuya posta gider.`,
      kim: o,
      evet: "Değiştir",
      gonder: () => BV.yonetim("isim", { hedefId: o.id, ad }),
      oldu: (y) => `Kale adı değiştirildi: ${aynen(y.ad || ad)}`,
    });
  },
  goz: (o) => formAcKapa(`goz-${o.id}`),
  sifreYaz(o, _, kart) {
    const alan = kart.querySelector<HTMLInputElement>("[name=sifre]")!;
    const sifre = sifreDuz(alan.value);
    if (sifre.length < 6 || sifre.length > 72) return bilgi("Şifre en az 6, en çok 72 karakter olmalı");
    return yap({
      soru: `${no(o)} hesabının şifresi değişsin mi? Oyuncunun bütün cihazlardaki oturumu kapanır.`,
      kim: o,
      evet: "Değiştir",
      gonder: () => BV.yonetim("sifre", { hedefId: o.id, sifre }),
      oldu: "Şifre değiştirildi; oyuncunun bütün oturumları kapandı",
      sonra: () => {
        alan.value = "";
      },
    });
  },
  sustur(o, e) {
    const { etiket, gun } = secilenSure(e);
    return yap({
      soru: `${no(o)} ${terim(etiket)} boyunca genel sohbete yazamasın mı?`,
      kim: o,
      evet: "Engelle",
      gonder: () => BV.yonetim("sustur", { hedefId: o.id, gun: gun as 1 }),
      oldu: `Sohbet engeli: ${etiket}`,
    });
  },
  susturKaldir: (o) =>
    yap({
      soru: `${no(o)} için sohbet engeli kaldırılsın mı?`,
      kim: o,
      evet: "Kaldır",
      gonder: () => BV.yonetim("sustur", { hedefId: o.id, gun: 0 }),
      oldu: "Sohbet engeli kaldırıldı",
    }),
  dondur(o, e, kart) {
    const { etiket, gun } = secilenSure(e);
    const tatil = alani(kart, "tur") !== "yasak";
    const ne = tatil
      ? "Tatil modu: oyuna giremez, kalesi ve madendeki ordusu saldırıya kapalı."
      : "Yasak gibi: oyuna giremez, kalesi saldırıya açık.";
    return yap({
      soru: `${no(o)} ${sureYazisi(etiket)} dondurulsun mu? ${ne}`,
      kim: o,
      evet: "Dondur",
      gonder: () => BV.yonetim("dondur", { hedefId: o.id, tur: tatil ? "tatil" : "yasak", gun: gun as 0 }),
      oldu: tatil ? `Tatil moduna alındı: ${etiket}` : `Donduruldu (yasak gibi): ${etiket}`,
    });
  },
  dondurKaldir: (o) =>
    yap({
      soru: `${no(o)} hesabının yasağı ve tatil modu kaldırılsın mı?`,
      kim: o,
      evet: "Kaldır",
      gonder: () => BV.yonetim("dondur", { hedefId: o.id, tur: "kaldir" }),
      oldu: "Dondurma kaldırıldı",
    }),
  isinla: (o) =>
    yap({
      soru: `${no(o)} kalesi haritada rastgele boş bir yere ışınlansın mı? Oyuncuya posta gider.`,
      kim: o,
      evet: "Işınlat",
      gonder: () => BV.yonetim("isinla", { hedefId: o.id }),
      oldu: ({ eski, x, y }) => `Işınlandı: ${BV.koorGos(eski.x, eski.y)} → ${BV.koorGos(x, y)}`,
    }),
};
