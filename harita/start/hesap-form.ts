// The account form: sign up, change the password, log in to another account, reset a forgotten password.

import { BV, type Cekirdek } from "../core/bv";
import { retMi } from "../core/retler";
import { sifreDuz } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { kodSor, onaySor } from "../shell/diyalog";
import { h, type Isaret } from "../shell/isaret";
import { alan as pAlan } from "../shell/parca";
import { type Pencere, pencereAc } from "../shell/pencere";
import { BASKA_KALE, baskaHesabaGir, bekle, epostaMi, girisYap, hataYazisi } from "./hesap-kural";
import "./hesap-form.css";

/** Keyboards and password managers know a field by what stands in it, too. */
const alan: typeof pAlan = (etiket, a) => pAlan(etiket, { ...a, ek: h`placeholder="${etiket}" ${a.ek}` });
/** The keyboard leaves passwords as they are typed. */
const DUZ = h`autocapitalize="off" autocorrect="off" spellcheck="false"`;
type FormKipi = "kayit" | "sifre" | "giris";
const KISA_SIFRE = "Şifre en az 6 karakter olmalı";
export const HEDIYE = "🎁 İlk kayıtta hediye: 500 Elmas + 1 Işınlanma Taşı";
const BASLIK: Record<FormKipi, string> = { kayit: "Kaydol", sifre: "Şifre değiştir", giris: "Hesap Girişi" };

/** Asks for the mailed code until it is right or the player gives up; true when the account is verified. */
async function kodDogrula(): Promise<boolean> {
  for (;;) {
    const kod = await kodSor("E-postana gelen 6 haneli kod", 6);
    if (!kod) {
      bilgi("Kod girilmedi: hesap kaydedilmedi");
      return false;
    }
    try {
      await BV.hesapDogrula(kod);
      return true;
    } catch (e) {
      bilgi(hataYazisi(e));
      if (!retMi("kodYanlis", e)) return false;
      await bekle(600);
    }
  }
}

/**
 * Opens the castle of the Google account that the player chooses. One that has none registers the castle on this phone, where
 * `kaydedildi` waits for that. Tells why nothing was done.
 */
export async function googleIle(BV: Cekirdek, kaydedildi?: () => void): Promise<string> {
  try {
    const yanit = await BV.googleKaydol(() => onaySor(...BASKA_KALE), !kaydedildi);
    if (!kaydedildi || "durum" in yanit) {
      location.href = "kale.html";
      return "";
    }
    kaydedildi();
    bilgi("Hesap kaydedildi · 🎁 hediyen postanda");
    void BV.olayCek();
    return "";
  } catch (e) {
    return (e as Error).message === "iptal" ? "" : hataYazisi(e);
  }
}

const deger = (p: Pencere, ad: string) => p.kap.querySelector<HTMLInputElement>(`[name="${ad}"]`)!.value;

function sifreSifirla(eposta: string): void {
  const icerik = () => ({
    ad: "Şifre sıfırlama",
    ic: h`<form id="hfs" class="p-form" data-is="degistir" novalidate>
    ${alan("E-postana gelen 6 haneli kod", { ad: "kod", enCok: 6, ek: h`inputmode="numeric" autocomplete="one-time-code" autofocus` })}
    ${alan("Yeni şifre (en az 6 karakter)", { ad: "sifre", enCok: 72, ek: h`autocomplete="new-password" ${DUZ}` })}</form>`,
    alt: h`<button class="dg kp">Vazgeç</button><button class="bv-altin" form="hfs">Değiştir</button>`,
  });
  const degistir = async (_: HTMLElement, p: Pencere) => {
    const kod = deger(p, "kod").trim();
    const sifre = sifreDuz(deger(p, "sifre"));
    if (!/^\d{6}$/.test(kod)) return bilgi("Kod 6 haneli olmalı");
    if (sifre.length < 6) return bilgi(KISA_SIFRE);
    try {
      await BV.sifreYeni(eposta, kod, sifre);
      p.kapat();
      bilgi("Şifren değişti: yeni şifrenle giriş yap");
    } catch (e) {
      bilgi(hataYazisi(e));
    }
  };
  pencereAc("bvsifre", icerik, { degistir }, { dar: true, kalir: true });
}

const IPUCU: Record<FormKipi, Isaret> = {
  giris: h`Daha önce kaydettiğin oyunu bu telefona getirir. <em>Bu telefondaki şimdiki oyun kaydedilmediyse kaybolur.</em>`,
  sifre: h`Hesabın için yeni bir şifre belirle.`,
  kayit: h`Telefon değiştirirsen ya da oyunu silersen kalen kaybolmasın: e-posta ve şifreyle kaydet.<br><b>${HEDIYE}</b>`,
};

/** Opens the form over the settings; `bitince` runs when the account has changed. */
export function hesapFormu(kip: FormKipi, bitince: () => void): void {
  const BV = window.BV;
  if (!BV) return;
  const giris = kip === "giris";
  const odak = h`autofocus`;
  let gizli = false;
  const icerik = () => ({
    ad: BASLIK[kip],
    ic: h`<form id="hf" class="p-form" data-is="gonder" novalidate><p>${IPUCU[kip]}</p>
    ${alan("E-posta", {
      ad: "eposta",
      deger: kip === "sifre" ? BV.hesapEposta() : "",
      enCok: 254,
      ek: h`type="email" inputmode="email" autocomplete="email" ${kip === "sifre" ? h`readonly` : odak}`,
    })}
    ${alan(giris ? "Şifre" : "Şifre (en az 6 karakter)", {
      ad: "sifre",
      enCok: 72,
      ek: h`type="${gizli ? "password" : "text"}" autocomplete="${giris ? "current-password" : "new-password"}" ${DUZ} ${kip === "sifre" && odak}`,
      son: h`<button type="button" class="goz" style="opacity:${gizli ? 0.6 : 1}" data-is="goz" aria-label="${gizli ? "Şifreyi göster" : "Şifreyi gizle"}">👁</button>`,
    })}
    ${giris && h`<button type="button" class="baglanti" data-is="unuttum">Şifremi unuttum</button>`}</form>`,
    alt: h`${kip !== "sifre" && BV.googleVar() && h`<button class="dg" data-is="google">${giris ? "Google ile giriş" : "Google Play ile bağlan"}</button>`}<button class="bv-altin" form="hf">${giris ? "Giriş yap" : "Kaydet"}</button>`,
  });

  const gir = async (eposta: string, sifre: string) => {
    try {
      await girisYap(BV, eposta, sifre);
      bilgi("Giriş yapıldı, oyunun yükleniyor…");
      await bekle(500);
      location.href = "kale.html";
    } catch (e) {
      bilgi(hataYazisi(e));
    }
  };
  const kaydet = async (p: Pencere, eposta: string, sifre: string) => {
    const yanit = await BV.hesapBagla(eposta, sifre);
    const kodlu = "dogrulama" in yanit && !!yanit.dogrulama;
    if (kodlu) {
      bilgi("Doğrulama kodu e-postana gönderildi");
      await bekle(500);
      if (!(await kodDogrula())) return;
    }
    if (kip === "sifre") bilgi("Şifre değişti");
    else bilgi(kodlu ? "Hesap kaydedildi · 🎁 hediyen postanda" : "Hesap kaydedildi");
    void BV.olayCek();
    p.kapat();
    bitince();
  };
  pencereAc(
    "bvhesap",
    icerik,
    {
      goz() {
        gizli = !gizli;
      },
      async gonder(_, p) {
        const eposta = deger(p, "eposta").trim();
        const sifre = giris ? deger(p, "sifre") : sifreDuz(deger(p, "sifre"));
        if (!epostaMi(eposta)) return bilgi("E-posta adresini yaz");
        if (sifre.length < 6) return bilgi(KISA_SIFRE);
        if (giris) {
          await baskaHesabaGir(BV, () => gir(eposta, sifre));
          return;
        }
        try {
          await kaydet(p, eposta, sifre);
        } catch (e) {
          bilgi(hataYazisi(e));
        }
      },
      async google(_, p) {
        const git = async (kaydedildi?: () => void) => {
          const hata = await googleIle(BV, kaydedildi);
          if (hata) bilgi(hata);
        };
        if (giris) await baskaHesabaGir(BV, git);
        else
          await git(() => {
            p.kapat();
            bitince();
          });
      },
      async unuttum(_, p) {
        const eposta = deger(p, "eposta").trim();
        if (!epostaMi(eposta)) return bilgi("Önce e-posta adresini yaz");
        try {
          await BV.sifreIste(eposta);
          bilgi("Adres kayıtlıysa şifre sıfırlama kodu gönderildi");
          await bekle(500);
          sifreSifirla(eposta);
        } catch (e) {
          bilgi(hataYazisi(e));
        }
      },
    },
    { dar: true, kalir: true },
  );
}
