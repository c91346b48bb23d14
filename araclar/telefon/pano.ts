// The panel of `npm run dev`: what the game asked of the phone, and the player's answers.
import { doldur, h } from "../../harita/shell/isaret";
import { type Bellek, telefonKur } from "./telefon";

telefonKur();
const telefon = window.telefon!;

type Dugmeler = Record<string, () => unknown>;
const SORU: Record<string, Dugmeler> = {
  satinAl: {
    Öde: () => telefon.odeme("olur"),
    "Öde, iki kez bildir": () => telefon.odeme("iki"),
    "Öde, oyuna sonra bildir": () => telefon.odeme("sonra"),
    "Ödemekten vazgeç": () => telefon.odeme("iptal"),
    "Ödeme hatası": () => telefon.odeme("hata"),
  },
  googleGiris: {
    "deneme@ornek.test": () => telefon.google("deneme@ornek.test"),
    "Başka Google hesabı…": () => telefon.google(prompt("E-posta") ?? undefined),
    "Hesap seçme": () => telefon.google(),
  },
  siteGuncelle: {
    "İndirme %50": () => telefon.ilerleme(50),
    "İndirme %100": () => telefon.ilerleme(100),
    "İndirme olmadı": () => telefon.ilerleme(-1),
  },
};
const cevir = (alan: "site" | "yeniSurum" | "mikrofon") => () => {
  telefon.bellek = { ...telefon.bellek, [alan]: !telefon.bellek[alan] };
};
const herZaman = ({ site, yeniSurum, mikrofon, alinan }: Bellek): Dugmeler => ({
  "‹ Geri tuşu": () => telefon.geri(),
  [`Kurulum: ${site ? "site" : "mağaza"}`]: cevir("site"),
  [`Mağazada yeni sürüm: ${yeniSurum ? "var" : "yok"}`]: cevir("yeniSurum"),
  [`Mikrofon izni: ${mikrofon ? "var" : "yok"}`]: cevir("mikrofon"),
  "Ses bağlantısını kopar": () => telefon.hat("koptu"),
  [`Bekleyen alımlar: ${alinan.length}`]: () => window.BrenvaldApp?.satinBekleyen?.(),
  "Telefonu sıfırla": () => {
    telefon.sifirla();
    localStorage.clear();
    sessionStorage.clear();
    location.href = "acilis.html";
  },
});
const dugmeler = (): Dugmeler =>
  Object.assign({}, ...[...telefon.sorular].map((s) => SORU[s]), herZaman(telefon.bellek));

const STIL = `
  :host { position: fixed; left: 0; top: 34%; z-index: 2147483647; font: 13px/1.35 system-ui, sans-serif; color: #fff }
  details { max-width: 230px; border-radius: 0 12px 12px 0; background: #172a47f2; border: 1px solid #70a1eb; border-left: 0 }
  details:not([open]) { opacity: .6 }
  summary { padding: 5px 7px; cursor: pointer; list-style: none; font-size: 16px }
  div { display: grid; gap: 5px; max-height: 56vh; overflow: auto; padding: 0 8px 8px }
  b { color: #ffd77a }
  button { padding: 6px 8px; border: 0; border-radius: 8px; font: inherit; text-align: left; color: #fff; background: #3c66b0; cursor: pointer }
  ol { margin: 0; padding: 0; list-style: none; font-size: 11px; color: #bcd0f5; overflow-wrap: anywhere }
`;
const kap = document.createElement("aside");
const govde = kap.attachShadow({ mode: "open" });
govde.innerHTML = `<style>${STIL}</style><details><summary title="Telefon">📱</summary><div></div></details>`;
const detay = govde.querySelector("details")!;
const ic = govde.querySelector("div")!;

function ciz(): void {
  if (telefon.sorular.size) detay.open = true;
  doldur(
    ic,
    h`${Object.keys(dugmeler()).map((yazi) => h`<button>${yazi}</button>`)}<ol>${telefon.cagrilar
      .slice(-30)
      .reverse()
      .map(
        ({ ad, veri }) => h`<li><b>${ad}</b> ${ad === "hesapSakla" ? "" : veri.join(", ").slice(0, 90)}</li>`,
      )}</ol>`,
  );
}
ic.onclick = (o) => {
  const yazi = (o.target as Element).closest("button")?.textContent;
  if (yazi) dugmeler()[yazi]?.();
  ciz();
};
addEventListener("telefon", ciz);
addEventListener("DOMContentLoaded", () => {
  document.body.append(kap);
  ciz();
});
