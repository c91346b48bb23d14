// How the game talks to the player: the short message, the question, the prompt for a line of text or for a number.

import { BV } from "../core/bv";
import { terim } from "../core/dil";
import { yayimla } from "../core/kanca";
import type { Urun } from "../core/kural/urun";
import { adet, adTemizle, arasi, sayi, tr } from "../core/yardimci";
import { ac } from "./ac";
import { durumDegistir } from "./durum-degistir";
import { h, type Isaret } from "./isaret";
import { satirlar } from "./parca";
import { bilgiYerlestir, pencereAc, type Secenek } from "./pencere";
import "./diyalog.css";

let bilgiZamani = 0;
function bvBilgi(metin: unknown): void {
  const yazi = String(metin);
  const b = document.getElementById("bvbilgi") ?? document.createElement("div");
  b.id = "bvbilgi";
  b.role = "status";
  b.textContent = yazi;
  if (b !== document.body.lastElementChild) document.body.append(b); // above a dialog of the same layer
  bilgiYerlestir(b);
  b.offsetWidth; // lets the first message fade in as well
  b.classList.add("acik");
  clearTimeout(bilgiZamani);
  bilgiZamani = window.setTimeout(() => b.classList.remove("acik"), arasi(45 * yazi.length, 1800, 7000));
}

const SORU = { dar: true, sinif: "bvsor" };

function bvOnay(
  metin: string | Isaret,
  evet: () => void,
  evetYazi = "Evet",
  ek?: Pick<Secenek, "kalir" | "kendiliginden" | "kapaninca">,
): void {
  pencereAc(
    "bvonay",
    () => ({
      ic: h`<p>${typeof metin === "string" ? satirlar(metin) : metin}</p>`,
      alt: h`<button class="dg kp hayir">Vazgeç</button><button class="bv-altin evet" data-is="evet">${evetYazi}</button>`,
    }),
    {
      evet(_, p) {
        p.kapat();
        evet();
      },
    },
    { ...SORU, ...ek },
  );
}
/** The same for those who wait for the answer. */
export const onaySor = (metin: string | Isaret, evetYazi?: string): Promise<boolean> =>
  new Promise((tamam) =>
    bvOnay(
      metin,
      () => tamam(true),
      evetYazi,
      { kapaninca: () => setTimeout(tamam, 0, false) }, // a yes closes it, too, and is heard first
    ),
  );

/** What the player typed, fit to stand anywhere. */
export function adAyikla(yazi: string, enCok: number): string {
  return adTemizle(yazi).slice(0, enCok);
}
/** What the question wants: a text that others will read, a mailed code or a number. */
const KLAVYE = {
  ad: h`autocomplete="off"`,
  kod: h`inputmode="numeric" autocomplete="one-time-code"`,
  sayi: h`inputmode="numeric" autocomplete="off"`,
};
/** Asks for one line; null when the player closes the question or leaves it empty. */
function satirSor(
  baslik: string,
  ilk: string | null | undefined,
  enCok: number,
  bitince: (yanit: string | null) => void,
  tur: keyof typeof KLAVYE = "ad",
): void {
  let yanit: string | null = null;
  pencereAc(
    "bvad",
    () => ({
      ad: baslik,
      ic: h`<form id="bvadf" data-is="kaydet"><input maxlength="${enCok}" value="${ilk ?? ""}" placeholder="${baslik}" ${KLAVYE[tur]} aria-label="${baslik}" autofocus></form>${tur === "ad" && h`<small>En çok ${enCok} karakter. Uygunsuz yazılar oyunda değiştirilir.</small>`}`,
      alt: h`<button class="dg kp hayir">Vazgeç</button><button class="bv-altin" form="bvadf">Kaydet</button>`,
    }),
    {
      kaydet(_, p) {
        const { value } = p.kap.querySelector("input")!;
        yanit = adAyikla(value, enCok) || null;
        if (value.trim() && !yanit) return bvBilgi("Bu ad olmaz");
        p.kapat();
      },
    },
    { ...SORU, kalir: true, kapaninca: () => bitince(yanit) },
  );
}
export const adSor = (baslik: string, ilk: string | null | undefined, enCok = 16): Promise<string | null> =>
  new Promise((tamam) => satirSor(baslik, ilk, enCok, tamam));
export const kodSor = (baslik: string, hane: number): Promise<string | null> =>
  new Promise((tamam) => satirSor(baslik, "", hane, tamam, "kod"));
export const sayiSor = (baslik: string, ilk: number, hane: number): Promise<string | null> =>
  new Promise((tamam) => satirSor(baslik, String(ilk), hane, tamam, "sayi"));
function bvAdSor(baslik: string, ilk: string | null | undefined, kaydedince: (yazi: string) => void, enCok = 16): void {
  satirSor(baslik, ilk, enCok, (yazi) => yazi && kaydedince(yazi));
}

function bvAdetSor(urun: Pick<Urun, "ad" | "ver">, varOlan: number, tamam: (n: number) => void): void {
  let n = 1;
  const yaz = (yeni: number) => {
    n = arasi(adet(yeni) || 1, 1, varOlan);
  };
  const adim = (k: number, yazi: string) =>
    h`<button class="dg" data-is="adim" data-n="${k}" ${n === (k < 0 ? 1 : varOlan) && h`disabled`}>${yazi}</button>`;
  pencereAc(
    "bvadet",
    () => ({
      ad: urun.ad,
      ic: h`<p>Çantada ${tr(varOlan)} tane · kaç tane kullanılsın?</p><div class="say">${adim(-10, "−10")}${adim(-1, "−")}<input type="number" inputmode="numeric" min="1" max="${varOlan}" value="${n}" data-is="adet" aria-label="Adet">${adim(1, "+")}${adim(10, "+10")}</div><b class="kazanc">+${tr(n * (urun.ver?.[1] ?? 0))}</b>`,
      alt: h`<button class="dg kp hayir">Vazgeç</button><button class="dg tum" data-is="tum">Tümü</button><button class="bv-altin evet" data-is="kullan">Kullan</button>`,
    }),
    {
      adim: (e) => yaz(n + Number(e.dataset.n)),
      adet(e) {
        const alan = e as HTMLInputElement;
        if (!Number(alan.value)) {
          alan.value = "1";
          alan.select(); // what is typed next replaces it
        }
        yaz(Number(alan.value));
      },
      tum: () => yaz(varOlan),
      kullan(_, p) {
        p.kapat();
        tamam(n);
      },
    },
    SORU,
  );
}

/** Offers to buy an item that is wanted right now; `sonra` uses it. */
function bvHizliAl(k: string, sonra?: () => void, neden?: string): void {
  const u = BV.URUN.find((x) => x.k === k);
  if (!u) {
    ac("bvMagaza", "magaza");
    return;
  }
  const d = BV.yukle();
  const suren = BV.esyaSuruyor(d, k); // it could not be used now: nothing to sell
  if (suren) {
    bvBilgi(suren);
    return;
  }
  const elmas = Math.floor(sayi(d.elmas));
  const { fiyat } = u;
  const soru = `${terim(u.ad)} çantanda yok.\n${tr(fiyat)} 💎 ile hemen alıp kullanılsın mı? (sende ${tr(elmas)} 💎)`;
  bvOnay(
    neden ? `${neden}\n\n${soru}` : soru,
    () => {
      const alindi = durumDegistir((d) => {
        const suren = BV.esyaSuruyor(d, k);
        if (u.fiyat !== fiyat) return "Fiyat değişti"; // the server sent new ones while the player read the question
        if (suren || BV.satinAl(d, k)) return suren;
        return sayi(d.elmas) < u.fiyat ? "Elmasın yetmiyor" : "Alınamadı (aylık elmas hakkı dolmuş olabilir)";
      });
      if (alindi && sonra) setTimeout(sonra, 60);
    },
    `💎 Al · ${tr(fiyat)}`,
  );
}

declare global {
  interface Window {
    bvOnay?: typeof bvOnay;
    bvAdSor?: typeof bvAdSor;
    bvAdetSor?: typeof bvAdetSor;
    bvHizliAl?: typeof bvHizliAl;
  }
}
export function diyalogKur(): void {
  yayimla({ bvBilgi, bvOnay, bvAdSor, bvAdetSor, bvHizliAl });
}
