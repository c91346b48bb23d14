// The settings: a window of their own, or a tab of the profile.

import { BV } from "../core/bv";
import { oturumDepo } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { ekranAc } from "../shell/haritaya-git";
import { h, type Isaret } from "../shell/isaret";
import { panoyaYaz } from "../shell/pano";
import { baskaCiz, type Eylem, type Icerik, pencereAc } from "../shell/pencere";
import { cikisSor, silSor } from "./cikis";
import { guncelleBas } from "./guncelle";
import { hesapFormu } from "./hesap-form";
import { enCok } from "./hesap-kural";
import { kaleAdiSor } from "./kale-adi";
import { type AyarSatiri, ayarListesi } from "./secenek";
import "./ayar.css";

/** Icons by the beginning of a row's label: in the window of its own, in the profile. */
const SIMGE: readonly (readonly [RegExp, string, string])[] = [
  [/^Müzik/, "muzik", "muzik"],
  [/^Ses/, "ses", "ses"],
  [/^Dokunma/, "dokunma", "dokunma"],
  [/^Net harita/, "harita", "harita"],
  [/^Kamera/, "harita", "kamera"],
  [/^Hafif/, "hafif", "hafif"],
  [/^Gözcü/, "gozcu", "gozcu"],
  [/^İttifak saldırı/, "ittifak", "ittifak"],
  [/^Kaleme/, "kalkan", "kalkan"],
  [/bildirim/i, "telefon", "telefon"],
  [/^Dostum/, "dostgor", "hdost"],
  [/^Komutanım/, "komgor", "sordu"],
];

const satirlar = (): AyarSatiri[] =>
  [...((window.bvAyarEk?.() ?? []) as AyarSatiri[]), ...ayarListesi()].filter((s) => s[0] !== "Yan mod");

const maske = (eposta: string): string =>
  eposta.includes("@") ? `${eposta[0]}***${eposta.slice(eposta.indexOf("@"))}` : eposta;

/** Other windows and the beginner's guide find a button by its `data-i`. */
const adi = (i: string): Isaret => h`data-is="${i}" data-i="${i}"`;
function dugme(i: string, yazi: string | Isaret, sinif = ""): Isaret {
  return h`<button ${adi(i)} class="${sinif}"><span>${yazi}</span></button>`;
}
const anahtar = (s: AyarSatiri, i: number, gomulu: boolean): Isaret => {
  const sim = SIMGE.find(([ne]) => ne.test(s[0]));
  const src = !sim ? "pr/sayar" : gomulu ? `pr/${sim[2]}` : `ayar/${sim[1]}`;
  return h`<button data-is="satir" data-s="${i}" class="sw${s[2] && " ac"}" role="switch" aria-checked="${s[2] ? "true" : "false"}"><img src="gorsel/${src}.webp" alt=""><span>${s[0]}</span><i></i></button>`;
};
const satirDugmesi = (s: AyarSatiri, i: number): Isaret =>
  h`<button data-is="satir" data-s="${i}">${s.res && h`<img class="rr" style="--renk:${s.resRenk ?? ""}" src="${s.res}" alt="">`}<span>${s[0]}</span></button>`;

interface Veri {
  kaleAd: string;
  eposta: string;
  no: number;
  dil: string;
  sw: Isaret[];
  dg: Isaret[];
}

const pencere = (v: Veri): Pick<Icerik, "yan" | "ic"> => ({
  yan: h`${v.no > 0 && h`<button ${adi("no")} class="no">ID: ${v.no} <img src="gorsel/pr/kopya.webp" alt="⧉"></button>`}
    <h3 data-cevirme>Dil · Language</h3><button ${adi("dil")} class="tam" data-cevirme>${v.dil} ▾</button>
    <h3>Adlar</h3>${dugme("kale", h`Kale: ${v.kaleAd ? h`<b data-cevirme>${v.kaleAd}</b>` : h`<b>ad ver</b>`}`, "tam")}${dugme("dostdeg", "Dostu değiştir", "tam")}
    <h3>Hesap ${v.eposta ? h`· <span data-cevirme>${maske(v.eposta)}</span>` : h`<span>· kaydedilmedi</span>`}</h3>
    ${dugme("hkayit", v.eposta ? "Şifre değiştir" : "Kaydol")}${dugme("hgiris", "Hesap Girişi")}${dugme("hsil", "Hesabımı sil", "sil")}${dugme("hcik", "Çıkış")}${dugme("hgunc", "Güncelle", "orta")}`,
  ic: h`${v.sw.length > 0 && h`<h3>Ayarlar</h3>${v.sw}`}${v.dg.length > 0 && h`<h3>Deneme</h3>${v.dg}`}`,
});

const gomulu = (v: Veri): Isaret => h`<h3>Oyun Ayarları</h3><div class="iz">${v.sw}</div>
  <h3>Hesap ve Güvenlik</h3><div class="iz">${dugme("hkayit", v.eposta ? "Şifre değiştir" : "Kaydol")}${dugme("hgiris", "Hesap Girişi")}${dugme("hcik", "Çıkış")}${dugme("hsil", "Hesabımı sil", "sil")}</div>
  <div hidden data-cevirme>${dugme("dil", v.dil)}${dugme("kale", v.kaleAd)}${dugme("dostdeg", "Dostu değiştir")}${dugme("hgunc", "Güncelle")}${v.dg}</div>`;

function dostDegistir(): void {
  window.bvOnay?.(
    "Dostunu değiştirmek ister misin? Seviyesi, tecrübesi, kıyafetleri ve mücevherleri aynen kalır; yalnız türü değişir.",
    async () => {
      oturumDepo.yaz("brenvald_dost_don", location.pathname.split("/").pop() || "kale.html");
      await enCok(window.BV?.sonKayit(), 2000);
      void ekranAc("yoldas.html?degistir=1");
    },
    "Değiştir",
  );
}

/** The settings in a window of their own, or drawn into an element of another one. */
export function bvAyar(kap?: HTMLElement): void {
  let liste: AyarSatiri[] = [];
  const veriOku = (): Veri => {
    const BV = window.BV;
    liste = satirlar();
    const numarali = liste.map((s, i) => [s, i] as const);
    return {
      kaleAd: BV?.yukleOku().kaleAd ?? "",
      eposta: BV?.hesapEposta() ?? "",
      no: BV?.benimNo() ?? 0,
      dil: window.BV_DIL?.ad ?? "Türkçe",
      sw: numarali.filter(([s]) => s.length === 3).map(([s, i]) => anahtar(s, i, !!kap)),
      dg: numarali.filter(([s]) => s.length < 3).map(([s, i]) => satirDugmesi(s, i)),
    };
  };
  const eylemler: Record<string, Eylem> = {
    no() {
      const no = String(BV.benimNo());
      void panoyaYaz(no);
      bilgi(`ID kopyalandı: ${no}`);
    },
    dil: () => (window.BV_DIL?.pencere ? window.BV_DIL.pencere() : bilgi("Yakında")),
    kale: (_, p) => kaleAdiSor(p.ciz),
    dostdeg: dostDegistir,
    hkayit: (_, p) => hesapFormu(window.BV?.hesapEposta() ? "sifre" : "kayit", p.ciz),
    hgiris: (_, p) => hesapFormu("giris", p.ciz),
    hsil: silSor,
    hcik: cikisSor,
    hgunc: guncelleBas,
    satir(e, p) {
      if (liste[Number(e.dataset.s)]?.[1]() === "kapat" && !kap) p.kapat();
    },
  };
  if (kap) baskaCiz(kap, gomulu(veriOku()), eylemler);
  else pencereAc("bvayar", () => ({ ad: "Ayarlar", amblem: "gorsel/pr/disli.webp", ...pencere(veriOku()) }), eylemler);
}

declare global {
  interface Window {
    bvAyar?: typeof bvAyar;
  }
}
