// The bundles that have a page of their own: one at a time on a painted card, with tabs to the others.
import { BV } from "../../core/bv";
import { cevir, tarihDili } from "../../core/dil";
import type { Paket } from "../../core/kural/paket-tablo";
import { tr, uyu } from "../../core/yardimci";
import { ac } from "../../shell/ac";
import { durumDegistir } from "../../shell/durum-degistir";
import { h, type Isaret } from "../../shell/isaret";
import { kaynakSim } from "../../shell/parca";
import { type Icerik, type Pencere, pencereAc, pencereBul } from "../../shell/pencere";
import { birKez } from "../../shell/tik";
import { fiyatAyni, fiyatGosterildi } from "./alis";
import { indirim } from "./kural";
import { type IcerikSatiri, paketSayfasi } from "./paket-icerik";
import "./kampanya.css";
import "./paket-sayfa.css";

const KIMLIK = "bvgp";
const SEKME: Record<string, string> = { dost: "Dost", komutan: "Komutan", mucevher: "Mücevher" };
const sekmeAdi = (p: Paket): string => (p.gelisme ? "Gelişme" : ((p.sayfa && SEKME[p.sayfa]) ?? p.ad));
const kalanlar = (): Paket[] => window.bvPaketKalan?.() ?? [];

/** The name in capitals: translated first, because the tables know it as it is written. */
const baslik = (ad: string): string => cevir(ad).toLocaleUpperCase(tarihDili());

const satir = ({ resim, n, ad, alt }: IcerikSatiri): Isaret =>
  h`<li>${resim}<em>${n !== undefined && h`<b>${`${tr(n)}×`}</b> `}${ad}${alt && h`<br>${alt}`}</em></li>`;

function icerik(p: Paket): Icerik {
  const [fiyat, deger] = [BV.paketFiyat(p), BV.paketDeger(p)];
  const yuzde = `%${indirim(fiyat, deger)}`;
  const { satirlar, toplam, alt } = paketSayfasi(p);
  const diger = kalanlar();
  fiyatGosterildi(`sayfa ${p.k}`, fiyat);
  return {
    ic: h`<div class="kart${p.sayfa && " az"}"><img class="fon" src="gorsel/ada/${p.sayfa ? `gp-fon-${p.sayfa}` : "gelisme-fon"}.webp" alt="">
      <h2><span data-cevirme>${baslik(p.ad)}</span></h2>
      <div class="muhur"><b>${yuzde}</b><small>İNDİRİM</small></div>
      <div class="alis"><div><s>${kaynakSim("elmas")}${tr(deger)}</s><i>${yuzde}</i></div><button class="al" data-is="al" data-k="${p.k}">${
        BV.KAMPANYA && h`<s class="kms">${tr(BV.paketTamFiyat(p))}</s>`
      }<b>${kaynakSim("elmas")}${tr(fiyat)}</b></button></div></div>
    <button class="kx" title="Kapat"><img src="gorsel/ada/kapat-kare.webp" alt=""></button>
    ${diger.length > 1 && h`<nav>${diger.map((x) => h`<button data-is="sekme" data-k="${x.k}" aria-current="${x === p ? "true" : "false"}"><span>${sekmeAdi(x)}</span></button>`)}</nav>`}
    <div class="notlar">${BV.KAMPANYA && h`<span class="kmg">🔥 Yarı yarıya kampanyası · bu aya özel</span>`}<span>1 kez alınabilir · Geçici süreliğine indirim fırsatı</span></div>
    <ul>${satirlar.map(satir)}</ul>
    <div class="serit">TOPLAM ÖDÜL</div>
    <div class="toplam"><p>${toplam[0]} <strong>${toplam[1]}</strong> ${toplam[2]}</p><small>${alt.map((x, i) => h`${i > 0 && " · "}<span>${x}</span>`)}</small></div>`,
  };
}

/** Makes letters smaller until they fit; below 11 px nobody can read them. */
function sigdir(e: HTMLElement, oran: number, enCok: number): void {
  e.style.fontSize = "";
  let boy = Number.parseFloat(getComputedStyle(e).fontSize);
  // Letters stand out of their line a little, and Firefox counts more of that than others.
  const tasar = () => e.scrollWidth > e.clientWidth + 1 || e.scrollHeight > e.clientHeight + boy / 8;
  for (let i = 0; i < enCok && boy > 11 && tasar(); i++) {
    boy = Math.max(11, boy * oran);
    e.style.fontSize = `${boy}px`;
  }
}
function yazilariSigdir({ kap }: Pencere): void {
  for (const e of kap.querySelectorAll<HTMLElement>("h2 > span")) sigdir(e, 0.93, 14);
  for (const e of kap.querySelectorAll<HTMLElement>("li > em, nav span")) sigdir(e, 0.94, 10);
}

const SONRAKI_MS = 300;

export function bvPaketSayfa(k?: string): void {
  let simdiki = kalanlar().find((p) => p.k === k) ?? kalanlar()[0];
  if (!simdiki) {
    pencereBul(KIMLIK)?.kapat();
    return;
  }
  async function al(p: Pencere): Promise<void> {
    const paket = simdiki!;
    if (!fiyatAyni(`sayfa ${paket.k}`, BV.paketFiyat(paket))) return;
    let hata = "";
    const alindi = durumDegistir((d) => {
      hata = BV.paketAl(d, paket.k);
      return hata;
    }, paketSayfasi(paket).alindi);
    if (hata.startsWith("Elmas yetmiyor")) {
      p.kapat();
      ac("bvMagaza", "elmas");
      return;
    }
    if (alindi) {
      p.kap.classList.add("gider");
      await uyu(SONRAKI_MS);
      p.kap.classList.remove("gider");
    }
    simdiki = kalanlar().find((x) => x === paket) ?? kalanlar()[0]; // another window may have bought it
    if (!simdiki) p.kapat();
  }
  const olc = () => yazilariSigdir(p);
  const p = pencereAc(
    KIMLIK,
    () => icerik(simdiki!),
    {
      sekme(e) {
        simdiki = kalanlar().find((x) => x.k === e.dataset.k) ?? simdiki;
      },
      al: birKez((_, p) => al(p)),
    },
    { cizince: yazilariSigdir, kapaninca: () => removeEventListener("resize", olc) },
  );
  addEventListener("resize", olc);
}

declare global {
  interface Window {
    bvPaketSayfa?: typeof bvPaketSayfa;
  }
}
