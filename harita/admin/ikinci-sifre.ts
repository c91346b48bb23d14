// The staff's second password: the server asks for it once on each device, and the console opens when it is told.

import { BV } from "../core/bv";
import { aynen } from "../core/dil";
import { IKINCI_SIFRE_EN_AZ } from "../core/kural/sinirlar";
import type { Yanit } from "../core/sozlesme";
import { depo } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { alan } from "../shell/parca";
import { type Pencere, pencereAc, pencereBul } from "../shell/pencere";

type Mod = "kur" | "gir" | "unut" | "kod";

interface ModSatiri {
  ad: string;
  yazi: (eposta: string) => string;
  dugme: string;
  link?: readonly [yazi: string, mod: Mod];
}
const MODLAR: Record<Mod, ModSatiri> = {
  kur: {
    ad: "İkinci şifre belirle",
    yazi: () =>
      "Yönetim paneli için hesap şifrenden AYRI bir ikinci şifre belirle (en az 8 karakter). Her cihazda bir kez sorulur.",
    dugme: "Kaydet",
  },
  gir: {
    ad: "Yönetim şifresi",
    yazi: () => "Yönetim paneline girmek için ikinci şifreni yaz.",
    dugme: "Giriş",
    link: ["Şifremi unuttum", "unut"],
  },
  unut: {
    ad: "Şifremi unuttum",
    yazi: () => "Hesabına bağlı e-posta adresine 6 haneli bir kod gönderilir.",
    dugme: "Kodu gönder",
    link: ["← Geri", "gir"],
  },
  kod: {
    ad: "Şifreyi yenile",
    yazi: (eposta) => (eposta ? `Kod ${aynen(eposta)} adresine gönderildi. Kodu ve yeni ikinci şifreni yaz.` : ""),
    dugme: "Şifreyi yenile",
    link: ["← Geri", "gir"],
  },
};

interface Girilen {
  kod: string;
  sifre: string;
  tekrar: string;
}
/** What is wrong with what was typed; "" when it can go out. */
export function eksigi(mod: Mod, { kod, sifre, tekrar }: Girilen): string {
  if (mod === "unut") return "";
  if (mod === "gir") return sifre ? "" : "Şifreni yaz";
  if (sifre.length < IKINCI_SIFRE_EN_AZ) return "Şifre en az 8 karakter olmalı";
  if (sifre !== tekrar) return "İki şifre aynı değil";
  return mod === "kod" && kod.replace(/\D/g, "").length !== 6 ? "6 haneli kodu yaz" : "";
}

function alanlar(mod: Mod): Isaret {
  if (mod === "unut") return h``;
  const gizli = (ad: string, etiket: string, ek: string, ilk = false) =>
    alan(etiket, { ad, ek: h`type="password" autocomplete="${ek}"${ilk && h` autofocus`}` });
  return h`${mod === "kod" && alan("6 haneli kod", { ad: "kod", ek: h`inputmode="numeric" autocomplete="one-time-code" autofocus` })}
    ${mod === "gir" ? gizli("sifre", "İkinci şifre", "current-password", true) : h`${gizli("sifre", "Yeni ikinci şifre", "new-password", mod === "kur")}${gizli("tekrar", "Yeni şifre (tekrar)", "new-password")}`}
    <label data-baska><input type="checkbox" name="hatirla" checked> Bu cihazı hatırla (30 gün)</label>`;
}

export function bvYon2Sor(istenen: unknown): void {
  if (pencereBul("bvyon2s")?.acik()) return;
  let mod: Mod = istenen === "kur" ? "kur" : "gir";
  let eposta = "";
  let hata = "";
  let tamam = false;

  const modaGec = (yeni: Mod, p: Pencere) => {
    mod = yeni;
    hata = "";
    p.ciz();
    setTimeout(() => p.kap.querySelector<HTMLElement>("[autofocus]")?.focus(), 50);
  };
  const acildi = ({ anahtar, gun }: Yanit<"POST /yon2/gir">, p: Pencere) => {
    if (!anahtar) {
      hata = "Beklenmeyen cevap";
      return;
    }
    depo.yaz("brenvald_yon2", anahtar);
    tamam = true;
    p.kapat();
    bilgi(gun ? "Yönetim açıldı · bu cihaz 30 gün hatırlanacak" : "Yönetim açıldı");
    if (window.__bvYonSekme) window.bvYonetim?.(); // also when it was closed before the server had asked
  };
  async function gonder(form: HTMLElement, p: Pencere): Promise<void> {
    const veri = new FormData(form as HTMLFormElement);
    const oku = (ad: string) => String(veri.get(ad) ?? "");
    const girilen = { kod: oku("kod"), sifre: oku("sifre"), tekrar: oku("tekrar") };
    hata = eksigi(mod, girilen);
    if (hata) return;
    const { sifre, kod } = girilen;
    const hatirla = veri.has("hatirla");
    try {
      if (mod === "unut") {
        eposta = (await BV.api("/yon2/unuttum", {})).eposta ?? "";
        modaGec("kod", p);
      } else if (mod === "kod") acildi(await BV.api("/yon2/yenile", { kod, sifre, hatirla }), p);
      else acildi(await BV.api(mod === "kur" ? "/yon2/kur" : "/yon2/gir", { sifre, hatirla }), p);
    } catch (e) {
      hata = (e as Error).message || "Bağlantı yok";
    }
  }

  pencereAc(
    "bvyon2s",
    () => {
      const { ad, yazi, dugme, link } = MODLAR[mod];
      return {
        ad: `🔐 ${ad}`,
        ic: h`<form id="yon2-${mod}" class="p-form" data-is="gonder"><p>${yazi(eposta)}</p>${alanlar(mod)}${hata && h`<p class="p-uyari" role="alert">${hata}</p>`}</form>`,
        alt: h`${link && h`<button class="dg sakin" data-is="link">${link[0]}</button>`}<button class="bv-altin" form="yon2-${mod}">${dugme}</button>`,
      };
    },
    { gonder, link: (_, p) => modaGec(MODLAR[mod].link![1], p) },
    {
      dar: true,
      kalir: true,
      kapaninca: () => {
        for (const id of ["bvmgfk", "bvmgf"]) pencereBul(id)?.kapat(); // the prices were refused, too
        if (!tamam) pencereBul("bvyon2")?.kapat(); // without it there is nothing to see there
      },
    },
  );
}
