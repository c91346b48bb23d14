// What leads an unregistered player to register, and one whose castle is on another phone to log in.
import { gorunur } from "../core/gorunur";
import { uyu } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h } from "../shell/isaret";
import { pencereAc } from "../shell/pencere";
import { googleIle, HEDIYE } from "./hesap-form";
import "./kayit-kart.css";

export function bvKayitKart(): void {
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
        mesaj = await googleIle(BV, p.kapat);
      },
      eposta(_, p) {
        p.kapat();
        window.bvHesapKayit?.();
      },
    },
    { dar: true },
  );
}

/** Opens an account form: in the profile's settings, or in the settings window while there is no profile. */
function formAc(dugme: "hkayit" | "hgiris"): void {
  if (window.bvProfil) window.bvProfil("ayar");
  else window.bvAyar?.();
  const kap = document.querySelector("#bvprofil #bvayar") ?? document.getElementById("bvayar");
  kap?.querySelector<HTMLElement>(`[data-i="${dugme}"]`)?.click();
}
export const bvHesapKayit = () => formAc("hkayit");
/** Another phone has the castle now. The question stays until it is answered: whatever is played meanwhile is lost. */
export async function bvBaskaCihaz(metin: string): Promise<void> {
  while (!gorunur()) await uyu(500); // the first tap of who comes back could answer it unread
  window.bvOnay?.(metin, () => formAc("hgiris"), "Hesap Girişi", { kalir: true, kendiliginden: true });
}

declare global {
  interface Window {
    bvKayitKart?: typeof bvKayitKart;
    bvHesapKayit?: typeof bvHesapKayit;
  }
}
