// What leads an unregistered player to register: the card, and the strip that reminds him.

import { gorunur } from "../core/gorunur";
import { bilgi } from "../shell/bilgi";
import { h } from "../shell/isaret";
import { pencereAc } from "../shell/pencere";
import { HEDIYE } from "./hesap-form";
import { hataYazisi } from "./hesap-kural";
import "./kayit.css";

function bvKayitKart(): void {
  const BV = window.BV;
  if (!BV) return;
  if (BV.hesapEposta()) {
    bilgi("Hesabın zaten kayıtlı");
    return;
  }
  let mesaj = "";
  const icerik = () => ({
    ad: "Kaydol",
    ic: h`<p>Kalen kaybolmasın: hesabını kaydet.</p><small>Telefon değişse ya da oyunu silsen de kalen seninle gelir.</small><b>${HEDIYE}</b>
    <p class="ms" role="alert">${mesaj}</p>`,
    alt: h`${BV.googleVar() && h`<button class="dg google" data-is="google">Google Play ile bağlan</button>`}<button class="bv-altin ep" data-is="eposta">E-posta ile kaydol</button>`,
  });
  pencereAc(
    "bvkk",
    icerik,
    {
      async google(_, p) {
        mesaj = "Google hesabın seçiliyor…";
        p.ciz();
        try {
          const yanit = await BV.googleKaydol();
          if ("durum" in yanit) {
            location.href = "kale.html";
            return;
          }
          p.kapat();
          bilgi("Hesap kaydedildi · 🎁 hediyen postanda");
          void BV.olayCek();
        } catch (e) {
          mesaj = (e as Error).message === "iptal" ? "" : hataYazisi(e);
        }
      },
      eposta(_, p) {
        p.kapat();
        window.bvHesapKayit?.();
      },
    },
    { dar: true },
  );
}

/** Above the bottom menu where that stands at the bottom, else where thumbs rest. */
function altKenar(menu: HTMLElement): string {
  const { top, height } = menu.getBoundingClientRect();
  return height && top > innerHeight / 2
    ? `${Math.round(innerHeight - top + 70)}px`
    : "calc(env(safe-area-inset-bottom) + 134px)";
}

function bvKayitSerit(zorla?: boolean): void {
  if (window.BV_GIZLI || (!zorla && !gorunur())) return;
  const BV = window.BV;
  const menu = document.getElementById("bvmenu");
  let serit = document.getElementById("bvkayitserit");
  if (!BV || !menu || BV.hesapEposta() || BV.yukleOku().kale < 6) {
    serit?.remove();
    return;
  }
  if (!serit) {
    serit = document.createElement("div");
    serit.id = "bvkayitserit";
    serit.innerHTML = String(
      h`<span>⚠️ Hesabın kayıtlı değil · <b>2 gün girmezsen kalen silinir</b></span><button>Kaydet</button>`,
    );
    serit.onclick = () => window.bvKayitKart?.();
    document.body.append(serit);
  }
  const alt = altKenar(menu);
  if (serit.dataset.alt !== alt) {
    serit.dataset.alt = alt;
    serit.style.bottom = alt;
  }
}

/** Opens an account form: in the profile's settings, or in the settings window while there is no profile. */
function formAc(dugme: "hkayit" | "hgiris"): void {
  if (window.bvProfil) window.bvProfil("ayar");
  else window.bvAyar?.();
  const kap = document.querySelector("#bvprofil #bvayar") ?? document.getElementById("bvayar");
  kap?.querySelector<HTMLElement>(`[data-i="${dugme}"]`)?.click();
}
const bvHesapKayit = () => formAc("hkayit");
/** Another phone has the castle now. The question stays until it is answered: whatever is played meanwhile is lost. */
function bvBaskaCihaz(metin: string): void {
  window.bvOnay?.(metin, () => formAc("hgiris"), "Hesap Girişi");
}

declare global {
  interface Window {
    bvKayitKart?: typeof bvKayitKart;
    bvKayitSerit?: typeof bvKayitSerit;
    bvHesapKayit?: typeof bvHesapKayit;
    bvBaskaCihaz?: typeof bvBaskaCihaz;
  }
}

export function kayitKur(): void {
  Object.assign(window, { bvKayitKart, bvKayitSerit, bvHesapKayit, bvBaskaCihaz });
  setInterval(() => window.bvKayitSerit?.(), 3000);
}
