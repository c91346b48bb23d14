// The shop and the bag: one window with tabs for each.
import { BV } from "../../core/bv";
import type { Durum } from "../../core/tipler";
import { sayi, tr } from "../../core/yardimci";
import { h, type Isaret } from "../../shell/isaret";
import { cubuk, kaynakSim, sekmeler } from "../../shell/parca";
import { type Icerik, pencereAc } from "../../shell/pencere";
import { CANTA_EYLEMLERI, cantaSekmesi, takasOzeti, takasSekmesi } from "./canta";
import { kampanyaSeridi } from "./kampanya";
import { type Cip, cantaToplam, urunBul } from "./kural";
import { avantajSekmesi, elmasSekmesi, MAGAZA_EYLEMLERI, paketSekmesi, type Secim, urunSekmesi } from "./sekme";
import "./magaza.css";

interface Sekme {
  ad: string | ((d: Durum) => string);
  /** It belongs to the bag. */
  canta?: true;
  resim: string;
  ciz: (d: Durum, secim: Secim) => Isaret;
}
const SEKMELER = {
  elmas: { ad: "Elmas", resim: "elmas", ciz: elmasSekmesi },
  paket: { ad: "VIP", resim: "vip", ciz: paketSekmesi },
  avantaj: { ad: "Avantajlı", resim: "avantaj", ciz: avantajSekmesi },
  magaza: { ad: "Mağaza", resim: "magaza", ciz: urunSekmesi },
  canta: { ad: (d) => `Eşyalarım (${tr(cantaToplam(d))})`, canta: true, resim: "canta", ciz: cantaSekmesi },
  tuccar: { ad: "Takas", canta: true, resim: "takas", ciz: takasSekmesi },
} satisfies Record<string, Sekme>;
type SekmeKod = keyof typeof SEKMELER;

const saatDakika = (ms: number): string =>
  `${Math.floor(ms / 3_600_000)} sa ${Math.floor((ms % 3_600_000) / 60_000)} dk kaldı`;
function koruma(d: Durum): Isaret | false {
  const [kalkan, kristal] = [BV.kalkanKalan(d), BV.kristalKalan(d)];
  const satirlar = [
    BV.yeniKoruma(d) && `🛡️ Yeni oyuncu koruması: kale ${BV.YENI_KORUMA}. seviyeyi geçene kadar sana saldırılamaz`,
    kalkan > 0 && `🛡️ Kalkan açık: ${saatDakika(kalkan)}`,
    kristal > 0 && `💠 Dost Kristali takılı: ${saatDakika(kristal)}`,
  ].filter((s) => s !== false);
  return satirlar.length > 0 && h`<div class="koruma">${satirlar.map((s) => h`<p>${s}</p>`)}</div>`;
}

function aciklama(canta: boolean, urun: string): Isaret {
  const u = urunBul(urun);
  const [ad, yazi] = u
    ? [`${u.ad}:`, u.yazi]
    : canta
      ? [
          "Çantam Hakkında:",
          "Bir eşyaya dokun, ne işe yaradığını gör. Takas bölümünde kaynaklarını birbirine çevirebilirsin.",
        ]
      : [
          "Mağaza Hakkında:",
          "Elmasla hızlandırma, kalkan, kaynak ve özel eşyalar alabilirsin. Bir eşyaya dokun, ne işe yaradığını gör.",
        ];
  return h`<section class="ack ${u && "sabit"}"><h3>Açıklama</h3><p><b>${ad}</b> ${yazi}</p></section>`;
}

function sinir(d: Durum): Isaret {
  const harcanan = BV.harcananAy(d);
  const kalan = BV.harcamaKalan(d);
  const yuzde = Math.min(100, Math.round((harcanan / BV.AYLIK_ELMAS) * 100));
  const rakam = (ad: string, n: number, sinif = "") =>
    h`<div class="${sinif}"><small>${ad}</small><b>${tr(n)}</b></div>`;
  const doldu =
    harcanan < BV.AYLIK_ELMAS
      ? "Bu haftaki limitin doldu. Yeni hafta başlayınca yeniden alabilirsin."
      : "Bu ayki limitin doldu. Yeni ay başlayınca yeniden alabilirsin.";
  return h`<section class="sinir"><h3>⚖️ Aylık Elmas Harcama Limiti</h3><div>${rakam("Aylık Limit:", BV.AYLIK_ELMAS)}${rakam("Harcanan:", harcanan)}${rakam("Kalan:", kalan, kalan > 0 ? "iyi" : "bitti")}</div>
    <div class="oran">${cubuk(yuzde / 100, yuzde >= 100 ? "kirmizi" : "altin")}<b>${`%${yuzde}`}</b></div>${!kalan && h`<p class="p-uyari">${doldu}</p>`}</section>`;
}

export function bvMagaza(ilk = "magaza"): void {
  void BV.ayarYenile?.(); // new prices show with the next drawing
  let sekme: SekmeKod = Object.hasOwn(SEKMELER, ilk) ? (ilk as SekmeKod) : "magaza";
  const secim: Secim = { cip: "hepsi", urun: "" };
  const sekmeyeGec = (k: SekmeKod) => {
    if (k !== sekme) secim.urun = "";
    sekme = k;
  };

  const icerik = (): Icerik => {
    const d = BV.yukle();
    const bu: Sekme = SEKMELER[sekme];
    const canta = !!bu.canta;
    const liste = (Object.entries(SEKMELER) as [SekmeKod, Sekme][])
      .filter(([, s]) => !!s.canta === canta)
      .map(([k, s]) => [k, typeof s.ad === "string" ? s.ad : s.ad(d), `gorsel/mg/sk-${s.resim}.webp`] as const);
    return {
      amblem: `gorsel/mg/${canta ? "canta" : "magaza"}-bas.webp`,
      ad: h`<span class="baslik">${canta ? "Çantam" : "Mağaza"}</span><span class="elde"><small>Elmasın:</small>${kaynakSim("elmas")}<b>${tr(Math.floor(sayi(d.elmas)))}</b><button data-is="elmasSekmesi" title="Elmas al">+</button></span>`,
      yan: sekmeler(liste, sekme),
      ic: h`${!canta && BV.KAMPANYA && kampanyaSeridi()}${koruma(d)}${bu.ciz(d, secim)}${
        sekme === "tuccar" && h`<section class="ack sabit">${takasOzeti(d)}</section>`
      }${aciklama(canta, secim.urun)}${!canta && sinir(d)}`,
    };
  };
  pencereAc(
    "bvmagaza",
    icerik,
    {
      ...MAGAZA_EYLEMLERI,
      ...CANTA_EYLEMLERI,
      sekme: (e) => sekmeyeGec(e.dataset.k as SekmeKod),
      elmasSekmesi: () => sekmeyeGec("elmas"),
      cip(e) {
        secim.cip = e.dataset.k as Cip;
      },
      sec(e) {
        secim.urun = e.dataset.k!;
      },
    },
    {
      tam: true,
      saat: true,
      cizince({ kap }) {
        kap.querySelector(".pen")!.ariaLabel = kap.querySelector(".baslik")!.textContent; // without the gems
      },
    },
  );
}

declare global {
  interface Window {
    bvMagaza?: typeof bvMagaza;
  }
}
