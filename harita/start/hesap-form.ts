// The account form: sign up, change the password, log in to another account, reset a forgotten password.
import { h } from "../shell/isaret";
import { baskaHesabaGir, bekle, epostaMi, girisYap, gozDegistir, hataYazisi, sifreDuz } from "./hesap-kural";
import "./hesap-form.css";

type FormKipi = "kayit" | "sifre" | "giris";
const KISA_SIFRE = "Şifre en az 6 karakter olmalı";
export const HEDIYE = "🎁 İlk kayıtta hediye: 500 Elmas + 1 Işınlanma Taşı";
const BASLIK: Record<FormKipi, string> = { kayit: "Kaydol", sifre: "Şifre değiştir", giris: "Hesap Girişi" };

const bilgi = (metin: string) => window.bvBilgi?.(metin);
/** On a computer Escape does what the close button does. */
export function escKapat(pen: HTMLElement): void {
  pen.addEventListener("keydown", (o) => {
    if (o.key !== "Escape") return;
    o.preventDefault();
    pen.querySelector<HTMLElement>(".kx,.kp")?.click();
  });
}

/**
 * Asks for one line through the shared prompt; null when the player closes it. The prompt itself only calls back with a
 * text, so its window is watched: hidden without an answer means closed.
 */
function sor(baslik: string, enCokHarf: number): Promise<string | null> {
  return new Promise((tamam) => {
    window.bvAdSor?.(baslik, "", tamam, enCokHarf);
    const pen = document.getElementById("bvad");
    if (!pen) {
      tamam(null);
      return;
    }
    const bak = new MutationObserver(() => {
      if (pen.isConnected && pen.style.display !== "none") return;
      bak.disconnect();
      setTimeout(() => tamam(null)); // the answer, when there is one, comes first
    });
    bak.observe(pen, { attributes: true, attributeFilter: ["style"] });
  });
}

/** Asks for the mailed code until it is right or the player gives up; true when the account is verified. */
async function kodDogrula(): Promise<boolean> {
  for (;;) {
    const kod = await sor("E-postana gelen 6 haneli kod", 6);
    if (!kod) {
      bilgi("Kod girilmedi: hesap kaydedilmedi");
      return false;
    }
    try {
      await window.BV!.hesapDogrula(kod);
      return true;
    } catch (e) {
      bilgi(hataYazisi(e));
      if (!/yanlış/i.test((e as Error).message)) return false;
      await bekle(600);
    }
  }
}

function sifreSifirla(eposta: string): void {
  const pen = document.createElement("div");
  pen.id = "bvsifre";
  pen.className = "hf-pen";
  pen.innerHTML =
    String(h`<form class="hf" role="dialog" aria-modal="true" aria-label="Şifre sıfırlama" novalidate><h3>Şifre sıfırlama</h3>
    <input name="kod" inputmode="numeric" autocomplete="one-time-code" maxlength="6" placeholder="E-postana gelen 6 haneli kod" aria-label="E-postana gelen 6 haneli kod">
    <input name="sifre" autocomplete="new-password" autocapitalize="off" autocorrect="off" spellcheck="false" maxlength="72" placeholder="Yeni şifre (en az 6 karakter)" aria-label="Yeni şifre (en az 6 karakter)">
    <div class="hf-iki"><button type="button" class="kp">Vazgeç</button><button class="bv-altin">Değiştir</button></div></form>`);
  document.body.append(pen);
  escKapat(pen);
  const form = pen.querySelector("form")!;
  const alan = (ad: string) => (form.elements.namedItem(ad) as HTMLInputElement).value;
  pen.querySelector<HTMLElement>(".kp")!.onclick = () => pen.remove();
  form.onsubmit = async (o) => {
    o.preventDefault();
    const kod = alan("kod").trim();
    const sifre = sifreDuz(alan("sifre"));
    if (!/^\d{6}$/.test(kod)) return bilgi("Kod 6 haneli olmalı");
    if (sifre.length < 6) return bilgi(KISA_SIFRE);
    const dugme = form.querySelector<HTMLButtonElement>(".bv-altin")!;
    if (dugme.disabled) return;
    dugme.disabled = true;
    try {
      await window.BV!.sifreYeni(eposta, kod, sifre);
      pen.remove();
      bilgi("Şifren değişti: yeni şifrenle giriş yap");
    } catch (e) {
      dugme.disabled = false;
      bilgi(hataYazisi(e));
    }
  };
  form.querySelector("input")!.focus();
}

/** Draws the form into an element of the settings; `geri` draws the settings again. */
export function hesapFormu(kap: HTMLElement, kip: FormKipi, geri: () => void): void {
  const BV = window.BV;
  if (!BV) return;
  const giris = kip === "giris";
  const ipucu = {
    giris: h`Daha önce kaydettiğin oyunu bu telefona getirir. <em>Bu telefondaki şimdiki oyun kaydedilmediyse kaybolur.</em>`,
    sifre: h`Hesabın için yeni bir şifre belirle.`,
    kayit: h`Telefon değiştirirsen ya da oyunu silersen kalen kaybolmasın: e-posta ve şifreyle kaydet.<br><b>${HEDIYE}</b>`,
  }[kip];
  const yer = giris ? "Şifre" : "Şifre (en az 6 karakter)";
  kap.innerHTML = String(h`<form class="hf" novalidate><button type="button" class="kx" aria-label="Kapat">✕</button>
    <h3>${BASLIK[kip]}</h3><p>${ipucu}</p>
    <input name="eposta" type="email" inputmode="email" autocomplete="email" maxlength="254" placeholder="E-posta" aria-label="E-posta" value="${kip === "sifre" ? BV.hesapEposta() : ""}" ${kip === "sifre" && h`readonly`}>
    <div class="hf-sifre"><input name="sifre" type="text" autocomplete="${giris ? "current-password" : "new-password"}" autocapitalize="off" autocorrect="off" spellcheck="false" maxlength="72" placeholder="${yer}" aria-label="${yer}"><button type="button" class="goz" aria-label="Şifreyi gizle">👁</button></div>
    <button class="hf-ana bv-altin">${giris ? "Giriş yap" : "Kaydet"}</button>
    ${giris && h`<button type="button" class="hf-bag">Şifremi unuttum</button>`}</form>`);
  const form = kap.querySelector("form")!;
  const q = <E extends HTMLElement>(s: string) => form.querySelector<E>(s)!;
  const alan = (ad: string) => form.elements.namedItem(ad) as HTMLInputElement;
  const ana = q<HTMLButtonElement>(".hf-ana");
  q(".kx").onclick = geri;
  q(".goz").onclick = () => gozDegistir(q(".goz"), alan("sifre"));

  form.onsubmit = async (o) => {
    o.preventDefault();
    if (ana.disabled) return;
    const eposta = alan("eposta").value.trim();
    const yazilan = alan("sifre").value;
    const sifre = giris ? yazilan : sifreDuz(yazilan);
    if (!epostaMi(eposta)) return bilgi("E-posta adresini yaz");
    if (sifre.length < 6) return bilgi(KISA_SIFRE);
    ana.disabled = true;
    if (giris) {
      const gir = async () => {
        ana.disabled = true;
        try {
          await girisYap(BV, eposta, sifre);
          bilgi("Giriş yapıldı, oyunun yükleniyor…");
          await bekle(500);
          location.href = "kale.html";
        } catch (e) {
          ana.disabled = false;
          bilgi(hataYazisi(e));
        }
      };
      if (!(await baskaHesabaGir(BV, gir))) ana.disabled = false;
      return;
    }
    try {
      const yanit = await BV.hesapBagla(eposta, sifre);
      const kodlu = "dogrulama" in yanit && !!yanit.dogrulama;
      if (kodlu) {
        bilgi("Doğrulama kodu e-postana gönderildi");
        await bekle(500);
        if (!(await kodDogrula())) {
          ana.disabled = false;
          return;
        }
      }
      if (kip === "sifre") bilgi("Şifre değişti");
      else bilgi(kodlu ? "Hesap kaydedildi · 🎁 hediyen postanda" : "Hesap kaydedildi");
      void BV.olayCek();
      geri();
    } catch (e) {
      ana.disabled = false;
      bilgi(hataYazisi(e));
    }
  };
  const unuttum = form.querySelector<HTMLButtonElement>(".hf-bag");
  if (unuttum)
    unuttum.onclick = async () => {
      const eposta = alan("eposta").value.trim();
      if (!epostaMi(eposta)) return bilgi("Önce e-posta adresini yaz");
      unuttum.disabled = true;
      try {
        await BV.sifreIste(eposta);
        bilgi("Adres kayıtlıysa şifre sıfırlama kodu gönderildi");
        await bekle(500);
        sifreSifirla(eposta);
      } catch (e) {
        bilgi(hataYazisi(e));
      }
      unuttum.disabled = false;
    };
  form.scrollIntoView({ block: "start" }); // inside the profile it begins below everything else
  alan(kip === "sifre" ? "sifre" : "eposta").focus({ preventScroll: true });
}
