// The shop's prices: every item as a card, a sheet to change one, and the half-price days.

import { BV } from "../core/bv";
import { terim } from "../core/dil";
import { tr } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { dugme, esyaSim, kaynakSim, secenekler } from "../shell/parca";
import { type Pencere, pencereAc } from "../shell/pencere";
import { bolum } from "./cerceve";
import {
  adimla,
  carp,
  type FiyatSatiri,
  fiyatOku,
  fiyatSatirlari,
  gruplari,
  KATEGORILER,
  type Kategori,
} from "./fiyat-kural";
import { suzgec } from "./kart";
import "./fiyatlar.css";

const UST = 10_000_000;
const resmi = (k: string): Isaret => (/^dt\d$/.test(k) ? h`<img src="gorsel/mg/dost-tasi.webp" alt="">` : esyaSim(k));
const elmas = (n: number): Isaret => h`${kaynakSim("elmas")} ${tr(n)}`;
const soyle = (e: unknown): void => bilgi((e as Error).message || "Kaydedilemedi");

export function bvFiyatSayfasi(): void {
  if (!(window as { BV?: Partial<typeof BV> }).BV?.yonetim) return;
  let satirlar: FiyatSatiri[] | undefined;
  let hata = "";
  let ust = UST;
  let kategori: Kategori = "hepsi";
  let aranan = "";
  let kampanya: boolean | undefined;

  let istek = 0;
  async function yukle(p: Pencere): Promise<void> {
    const bu = ++istek;
    try {
      const y = await BV.yonetim("fiyatlar");
      if (bu !== istek) return; // a newer list is on its way
      satirlar = fiyatSatirlari(y.liste);
      ust = y.ust || UST;
      kampanya = y.kampanya;
      hata = "";
    } catch (e) {
      hata = (e as Error).message || "Yüklenemedi";
    }
    p.ciz();
  }
  /** The game on this device shows the new prices at once. */
  const degisti = (p: Pencere) => {
    void BV.ayarYenile?.();
    return yukle(p);
  };

  const kart = (s: FiyatSatiri): Isaret =>
    h`<button class="${s.degisti && "degisti"}" data-is="ac" data-k="${s.k}">${s.degisti && h`<em>DEĞİŞTİ</em>`}${resmi(s.k)}<b>${s.ad}</b><span>${elmas(s.fiyat)}</span><small>${s.degisti ? `varsayılan ${tr(s.varsayilan)}` : "varsayılan fiyat"}</small></button>`;
  function listesi(): Isaret {
    if (hata) return h`<p class="p-uyari">${hata}</p>`;
    if (!satirlar) return h`<p class="p-bos">Yükleniyor…</p>`;
    const gruplar = gruplari(satirlar, kategori, aranan);
    if (!gruplar.length) return h`<p class="p-bos">Ürün bulunamadı.</p>`;
    return h`${gruplar.map((g) => h`<h3>${g.ad} <small>${`${g.satirlar.length} ürün`}</small></h3><div class="urunler">${g.satirlar.map(kart)}</div>`)}`;
  }
  const kampanyaYazisi = (): Isaret => {
    if (kampanya === undefined) return h`🔥 Yarı Yarıya Kampanyası…`;
    return kampanya
      ? h`<b>🔥 YARI YARIYA KAMPANYASI AÇIK</b><small>Bütün mağaza ve paketler %50 · kapatmak için dokun</small>`
      : h`<b>🏷️ Yarı Yarıya Kampanyası KAPALI</b><small>Açınca bütün mağaza ve paketler %50 olur (elmas paketleri değişmez)</small>`;
  };

  const sayfa = pencereAc(
    "bvmgf",
    () => ({
      ad: "🏪 MAĞAZA FİYATLARI",
      yan: h`<small class="durum">${satirlar ? `${satirlar.length} ürün · ${satirlar.filter((s) => s.degisti).length} fiyat değiştirildi` : "Yükleniyor…"}</small>
        <button class="kampanya ${kampanya && "acik"}" data-is="kampanya"${kampanya === undefined && h` disabled`}>${kampanyaYazisi()}</button>
        ${suzgec("🔍 Ürün ara (ör. ışınlanma)", aranan)}${secenekler(KATEGORILER, kategori, "kategori")}`,
      ic: listesi(),
    }),
    {
      suz: (e) => {
        aranan = (e as HTMLInputElement).value;
      },
      kategori: (e) => {
        kategori = e.dataset.k as Kategori;
      },
      ac(e, p) {
        const s = satirlar?.find(({ k }) => k === e.dataset.k);
        if (s) fiyatAc(s, ust, () => degisti(p));
      },
      kampanya(_, p) {
        const ac = !kampanya;
        const soru = ac
          ? "Yarı yarıya kampanyası AÇILSIN mı?\nBütün oyuncular için mağaza ve paket fiyatları yarıya iner."
          : "Yarı yarıya kampanyası KAPATILSIN mı?\nFiyatlar eski haline döner.";
        window.bvOnay?.(soru, async () => {
          try {
            kampanya = (await BV.yonetim("kampanya", { ac })).kampanya;
            bilgi(
              kampanya ? "🔥 Kampanya açıldı: fiyatlar yarı yarıya" : "Kampanya kapandı: fiyatlar eski haline döndü",
            );
            await degisti(p);
          } catch (e) {
            soyle(e);
          }
        });
      },
    },
    { tam: true },
  );
  void yukle(sayfa);
}

const HIZLI = [
  ["%50", 0.5],
  ["−%10", 0.9],
  ["+%10", 1.1],
  ["×2", 2],
] as const;

/** The sheet of one item. `sonra` runs after a change. */
function fiyatAc(s: FiyatSatiri, ust: number, sonra: () => unknown): void {
  let yazilan = String(s.fiyat);
  const bitti = (fiyat: number, p: Pencere) => {
    bilgi(`✅ ${s.ad} = ${tr(fiyat)} 💎`);
    p.kapat();
  };
  const kaydet = async (v: number | null, p: Pencere) => {
    try {
      const { fiyat } = await BV.yonetim("fiyat", { k: s.k, v });
      bitti(fiyat, p);
      sonra();
    } catch (e) {
      soyle(e);
    }
  };
  pencereAc(
    "bvmgfk",
    () => ({
      ad: s.ad,
      ic: h`<div class="urun">${resmi(s.k)}<p>${s.yazi}</p></div>
        <div class="iki"><div><small>Şu anki fiyat</small><b>${elmas(s.fiyat)}</b></div><div><small>Varsayılan</small><b>${elmas(s.varsayilan)}</b></div></div>
        <div class="adim"><button class="dg" data-is="adim" data-yon="-1" aria-label="Azalt">−</button><input inputmode="numeric" value="${yazilan}" data-is="yaz" aria-label="Yeni fiyat"><button class="dg" data-is="adim" data-yon="1" aria-label="Artır">+</button></div>
        <div class="isler">${HIZLI.map(([ad, kat]) => dugme(ad, { is: "carp", veri: { kat }, tur: "sakin" }))}</div>
        ${s.degisti && h`<button class="bag" data-is="don">${`Varsayılan fiyata dön (${tr(s.varsayilan)})`}</button>`}`,
      alt: h`<button class="dg kp">Vazgeç</button><button class="bv-altin" data-is="kaydet">💾 Kaydet</button>`,
    }),
    {
      yaz: (e) => {
        yazilan = (e as HTMLInputElement).value;
      },
      adim: (e) => {
        yazilan = String(adimla(fiyatOku(yazilan), e.dataset.yon === "1" ? 1 : -1, ust));
      },
      carp: (e) => {
        yazilan = String(carp(fiyatOku(yazilan), Number(e.dataset.kat), ust));
      },
      kaydet(_, p) {
        const v = fiyatOku(yazilan);
        if (v < 1 || v > ust) return bilgi(`Fiyat 1 ile ${tr(ust)} arası olmalı`);
        if (v === s.fiyat) return bitti(v, p);
        window.bvOnay?.(
          `${s.ad}\n${tr(s.fiyat)} 💎 → ${tr(v)} 💎 olsun mu?\nBütün oyunculara uygulanır.`,
          () => void kaydet(v, p),
        );
      },
      don(_, p) {
        window.bvOnay?.(
          `${terim(s.ad)} varsayılan fiyata (${tr(s.varsayilan)} 💎) dönsün mü?`,
          () => void kaydet(null, p),
        );
      },
    },
    { dar: true },
  );
}

/** The console's tab opens the page at once, and keeps a button that opens it again. */
export const magaza = bolum<void>({
  getir: async () => window.bvFiyatSayfasi?.(),
  ciz: () =>
    h`<div class="yo magaza"><i>🏪</i><b>Mağaza Fiyatları</b><p>Mağazadaki her ürünün kaç elmas olduğunu gör, değiştir, kaydet. Sunucuda 1 dk, oyuncularda mağaza açılınca geçerli olur. Her değişiklik Yönetim Kaydı'na yazılır.</p>${dugme("Mağaza Fiyatları sayfasını aç", { is: "magazaAc", tur: "ana" })}</div>`,
  eylemler: { magazaAc: () => window.bvFiyatSayfasi?.() },
});

declare global {
  interface Window {
    bvFiyatSayfasi?: typeof bvFiyatSayfasi;
  }
}
