// The login form of the start page.
import { kopruVar } from "../core/kopru";
import { depo, sifreDuz } from "../core/yardimci";
import { dostVar, oge, type SunucuKalesi } from "./acilis";
import { cekirdekYukle } from "./cekirdek-yukle";
import { BASKA_KALE, baskaHesabaGir, epostaMi, girisYap, gozDegistir, hataYazisi } from "./hesap-kural";

type Kip = "giris" | "kod" | "yeni";
interface Gorunum {
  sifre?: string;
  kod?: boolean;
  dugme: string;
  bag: string;
  ipucu: string;
}
const DON = "‹ Girişe dön";
const KIP: Record<Kip, Gorunum> = {
  giris: {
    sifre: "Şifre",
    dugme: "Giriş yap",
    bag: "Şifremi unuttum",
    ipucu: "Daha önce e-posta ile kaydettiğin oyunu bu telefona getirir.",
  },
  kod: {
    dugme: "Kod gönder",
    bag: DON,
    ipucu: "Kayıtlı e-postanı yaz: şifre sıfırlama kodu gönderelim.",
  },
  yeni: {
    sifre: "Yeni şifre (en az 6 karakter)",
    kod: true,
    dugme: "Şifreyi değiştir",
    bag: DON,
    ipucu: "E-postana gelen kodu ve yeni şifreni yaz (kod 15 dakika geçerli).",
  },
};
const YUKLENEMEDI = "Yüklenemedi, yeniden dene";

let kip: Kip = "giris";
let renkZamani = 0;

function mesaj(metin: string, ne: "hata" | "iyi" | "suruyor" = "hata"): void {
  const m = oge("gms");
  clearTimeout(renkZamani);
  m.textContent = metin;
  m.className = ne;
  if (ne === "iyi") renkZamani = window.setTimeout(() => (m.className = "hata"), 6000);
}

function kipSec(yeni: Kip): void {
  if (yeni !== kip) oge<HTMLInputElement>("gsf").value = "";
  kip = yeni;
  const g = KIP[kip];
  oge("gsk").hidden = !g.sifre;
  oge<HTMLInputElement>("gsf").placeholder = g.sifre ?? "";
  oge("gsf").ariaLabel = g.sifre ?? "";
  oge("gsf").setAttribute("autocomplete", kip === "yeni" ? "new-password" : "current-password");
  oge("gkod").hidden = !g.kod;
  oge("ggoogle").hidden = kip !== "giris" || !kopruVar("googleGiris");
  oge("ggir").textContent = g.dugme;
  oge("gunut").textContent = g.bag;
  const kayitsiz = depo.json<{ anahtar?: string; eposta?: string }>("brenvald_hesap");
  const uyari = kip === "giris" && kayitsiz?.anahtar && !kayitsiz.eposta;
  oge("gip").textContent = g.ipucu + (uyari ? " Bu telefondaki kayıtsız oyun kaybolur." : "");
  mesaj("");
}

async function ac(): Promise<void> {
  let hata = "";
  oge("hvar").ariaBusy = "true";
  try {
    await cekirdekYukle();
  } catch {
    hata = "Yüklenemedi";
    window.bvKopuk?.(true);
  }
  oge("hvar").ariaBusy = null;
  kipSec("giris");
  mesaj(hata);
  oge("gform").hidden = false;
  oge("gep").focus();
}
function kapat(): void {
  oge("gform").hidden = true;
  oge<HTMLButtonElement>("ggoogle").disabled = false; // the phone may never answer
  kipSec("giris");
  oge("hvar").focus();
}

const evineGit = (kale: SunucuKalesi) => {
  location.href = dostVar(kale) ? "kale.html" : "yoldas.html";
};

async function gonder(): Promise<void> {
  const eposta = oge<HTMLInputElement>("gep").value.trim();
  const sifre = oge<HTMLInputElement>("gsf").value;
  const kod = oge<HTMLInputElement>("gkod").value.trim();
  const BV = window.BV;
  let hata = "";
  if (!epostaMi(eposta)) hata = "E-posta adresini yaz";
  else if (kip === "giris" && sifre.length < 6) hata = "Şifre en az 6 karakter";
  else if (!BV) hata = YUKLENEMEDI;
  else if (kip === "yeni" && !/^\d{4,8}$/.test(kod)) hata = "E-postana gelen kodu yaz";
  else if (kip === "yeni" && sifreDuz(sifre).length < 6) hata = "Şifre en az 6 karakter";
  if (hata || !BV) {
    mesaj(hata);
    return;
  }
  const dugme = oge<HTMLButtonElement>("ggir");
  dugme.disabled = true;
  mesaj("");
  try {
    if (kip !== "kod") {
      if (kip === "yeni") await BV.sifreYeni(eposta, kod, sifreDuz(sifre));
      const yazilan = kip === "yeni" ? sifreDuz(sifre) : sifre;
      const gir = async () => {
        dugme.disabled = true;
        try {
          evineGit((await girisYap(BV, eposta, yazilan)).kale);
        } catch (e) {
          mesaj(hataYazisi(e));
          dugme.disabled = false;
        }
      };
      if (!(await baskaHesabaGir(BV, gir))) dugme.disabled = false;
      return;
    }
    await BV.sifreIste(eposta);
    kipSec("yeni");
    mesaj("Kod gönderildi: e-postanı (gereksiz klasörü dahil) kontrol et.", "iyi");
    oge("gkod").focus();
  } catch (e) {
    mesaj(hataYazisi(e));
  }
  dugme.disabled = false;
}

async function google(): Promise<void> {
  const BV = window.BV;
  if (!BV) {
    mesaj(YUKLENEMEDI);
    return;
  }
  const dugme = oge<HTMLButtonElement>("ggoogle");
  dugme.disabled = true;
  mesaj("Google hesabın seçiliyor…", "suruyor");
  try {
    const yanit = await BV.googleKaydol(async () => (await import("../shell/diyalog")).onaySor(...BASKA_KALE));
    oge("gform").hidden = true;
    if ("durum" in yanit) evineGit(yanit.kale);
    else void window.bvOyunaGir?.();
  } catch (e) {
    mesaj((e as Error).message === "iptal" ? "" : hataYazisi(e));
  }
  dugme.disabled = false;
}

export function formKur(): void {
  kipSec("giris");
  oge("ggoz").ariaLabel = "Şifreyi gizle";
  oge("hvar").onclick = () => void ac();
  oge("gvz").onclick = kapat;
  oge("gunut").onclick = () => kipSec(kip === "giris" ? "kod" : "giris");
  oge("ggoz").onclick = () => gozDegistir(oge("ggoz"), oge<HTMLInputElement>("gsf"));
  oge("ggoogle").onclick = () => void google();
  oge("gform").querySelector("form")!.onsubmit = (o) => {
    o.preventDefault();
    if (!oge<HTMLButtonElement>("ggir").disabled) void gonder();
  };
  addEventListener("pageshow", (o) => {
    if (!o.persisted) return;
    oge<HTMLButtonElement>("ggir").disabled = false; // it led away from here
    kapat();
  });
  oge("gform").addEventListener("keydown", (o) => {
    if (o.key === "Escape") kapat();
  });
}
