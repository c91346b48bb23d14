// The blacksmith's windows: forging, merging and breaking outfit pieces, and merging gems.
import type { Durum, Parca } from "../core/tipler";
import { adet, tr } from "../core/yardimci";
import { durumDegistir } from "../shell/durum-degistir";
import { doldur, h, type Isaret } from "../shell/isaret";
import { geciciKatman } from "../shell/katman";
import { acilir } from "./kahraman";
import { kiyafetRes, mucevherRes, parcaBilgi, parcaResim } from "./yuva";
import "./demirci.css";

const TUR: Record<string, string> = { sal: "saldırı", sav: "savunma", can: "can", hiz: "yürüyüş hızı" };
const KADEMELER = [1, 2, 3, 4];

function parcaKutusu(d: Durum, i: number): Isaret {
  const BV = window.BV!;
  const { k, ad, tur, yuzde } = parcaBilgi(i);
  const giyili = adet(BV.dostK(d)[k]);
  return h`<section class="dm"><div class="dmu">${parcaResim("dost", k, giyili)}<span><b>${ad}</b><small>${TUR[tur]} · kademe başına %${yuzde}</small>${
    giyili
      ? h`<small style="color:${BV.KY_RENK[giyili]}">Giyili: ${BV.KY_AD[giyili]} (+%${yuzde * BV.KY_KAT[giyili]!})</small>`
      : h`<small>Giyili değil</small>`
  }</span>${giyili > 0 && h`<button class="dg" data-is="cikar" data-k="${k}">Çıkar</button>`}<button class="bv-altin" data-is="dov" data-k="${k}">🔨 Döv</button></div>
    <div class="dmk">${KADEMELER.map((t) => {
      const n = BV.cantaAdet(d, BV.kyKod(k, t));
      const bag = (is: string, yazi: string, olur: boolean) =>
        olur && h`<button data-is="${is}" data-k="${k}" data-n="${t}">${yazi}</button>`;
      return h`<div class="${!n && "yok"}"><img src="${kiyafetRes("dost", k, t)}" alt=""><b style="color:${BV.KY_RENK[t]}">${BV.KY_AD[t]} · ${n}</b>
        ${bag("giy", "Giy", n > 0)}${bag("birles", "3→1", n >= 3 && t < 4)}${bag("yukselt", "⬆ Giyiliyi yükselt", t === giyili && t < 4 && n >= BV.KY_BIR_YEDEK)}${bag("boz", "Bozdur", n > 0)}</div>`;
    })}</div></section>`;
}

function bvDemirci(parca?: string, kapaninca?: () => void): void {
  const BV = window.BV!;
  let yalniz = BV.KIYAFET.findIndex(([k]) => k === parca);
  const pen = geciciKatman("bvdemirci", kapaninca);
  const ciz = () => {
    if (!pen.isConnected) return;
    const d = BV.yukle();
    const { sayfa, dem, gum } = BV.KY_DOV;
    doldur(
      pen,
      h`<div class="kutu uzun" role="dialog" aria-label="Demirci"><button class="kx" aria-label="Kapat">✕</button><h2>🔨 DEMİRCİ · DOST KIYAFETİ</h2>
        <p class="alt">Döv: ${sayfa} 📜 + ${tr(dem)} Demir + ${tr(gum)} ${BV.GUM_AD} → Bronz · 3 aynı parça → üst kademe<br>Sende: 📜 ${tr(BV.cantaAdet(d, "psayfa"))} · Demir ${tr(d.dem)} · ${BV.GUM_AD} ${tr(d.gum)}</p>
        <div class="dmz">${BV.KIYAFET.map((_, i) => (yalniz < 0 || yalniz === i) && parcaKutusu(d, i))}</div>
        ${yalniz >= 0 && h`<button class="dg tam" data-is="hepsi">Bütün parçalar ›</button>`}</div>`,
    );
  };
  pen.onclick = (o) => {
    const e = (o.target as Element).closest<HTMLElement>("[data-is]");
    if (!e) return;
    const k = e.dataset.k as Parca;
    const n = Number(e.dataset.n);
    const ad = BV.KIYAFET.find(([x]) => x === k)?.[1];
    const islemler: Record<string, [(d: Durum) => string, string]> = {
      dov: [(d) => BV.kyDov(d, k), `🔨 Bronz ${ad} dövüldü`],
      cikar: [(d) => BV.kyCikar(d, k), "Çıkarıldı, çantanda"],
      giy: [(d) => BV.kyGiy(d, k, n), "🛡️ Giyildi"],
      birles: [(d) => BV.kyBirlestir(d, k, n), `⚒️ 3 parça birleşti: ${BV.KY_AD[n + 1]}`],
      yukselt: [(d) => BV.kyGiyiliBirlestir(d, k, "dost"), "⬆️ Giyili parça yükseldi"],
    };
    const islem = islemler[e.dataset.is!];
    if (e.dataset.is === "boz") window.bvKyBoz?.(k, n, ciz);
    else if (!islem) yalniz = -1;
    else if (!durumDegistir(...islem)) return;
    ciz();
  };
  ciz();
}

/** Asks how many spare pieces of one kind to turn into gems. */
function bvKyBoz(parca: string, kademe: number, sonra?: () => void): void {
  const BV = window.BV!;
  const ad = BV.KIYAFET.find(([k]) => k === parca)?.[1];
  const k = parca as Parca;
  const n = ad ? BV.cantaAdet(BV.yukle(), BV.kyKod(k, kademe)) : 0;
  const her = BV.KY_BOZ[kademe] ?? 0;
  if (!n) {
    window.bvBilgi?.("Çantanda bu parça yok");
    return;
  }
  acilir(
    "bvkyboz",
    BV.KY_RENK[kademe] ?? "#c9962e",
    h`<div class="kbz"><img src="${kiyafetRes("dost", k, kademe)}" alt=""><i>→</i><img src="${mucevherRes(1)}" alt=""></div><b>${BV.KY_AD[kademe]} ${ad} · × ${n}</b>`,
    h`<p>Her parça +${her} Mücevher Sv 1 verir. Bozdurulan parça geri gelmez.</p>
      <button class="bv-altin" data-is="boz" data-n="1">Bozdur · 1 tane (+${her})</button>
      ${n > 1 && h`<button class="dg" data-is="boz" data-n="${n}">Hepsini bozdur · ${n} tane (+${n * her})</button>`}`,
    (_, e) => {
      const kac = Number(e.dataset.n);
      if (durumDegistir((d) => BV.kyBoz(d, k, kademe, kac), `💠 +${kac * her} Mücevher Sv 1`)) sonra?.();
    },
  );
}

function bvBirlestir(kapaninca?: () => void): void {
  const BV = window.BV!;
  const pen = geciciKatman("bvbirles", kapaninca);
  const ciz = () => {
    const d = BV.yukle();
    doldur(
      pen,
      h`<div class="kutu uzun" role="dialog" aria-label="Taş birleştirme"><button class="kx" aria-label="Kapat">✕</button><h2>⚒️ TAŞ BİRLEŞTİRME</h2>
        <p class="alt">Mücevher + Sv 1 Mücevherler → bir üst seviye mücevher</p>
        <div class="dmz">${[1, 2, 3, 4, 5].map((n) => {
          const elde = BV.cantaAdet(d, `dt${n}`);
          const bedel = BV.DT_YUK[n - 1];
          const ek = bedel ? ` · + ${bedel} Sv 1 → Sv ${n + 1}` : " · en üst seviye";
          return h`<div class="bl rs"><img src="${mucevherRes(n)}" alt=""><div><b>Mücevher Sv ${n}</b> +%${BV.dtY(n)}<p>Çantada: ${elde}${ek}</p></div>${
            bedel &&
            h`<button data-n="${n}" ${(elde < 1 || BV.dtYakit(d, n) < bedel) && h`disabled`}>⬆️ Sv ${n + 1}</button>`
          }</div>`;
        })}</div>
        <button class="dg tam" data-is="dost">📜 Parşömenler</button>
        <p class="alt">Parşömen Sayfası: ${tr(BV.cantaAdet(d, "psayfa"))} · sayfalar Demirci'de kıyafet dövmeye harcanır</p></div>`,
    );
  };
  pen.onclick = (o) => {
    const t = o.target as Element;
    const n = Number(t.closest<HTMLElement>("[data-n]")?.dataset.n);
    if (n && durumDegistir((d) => BV.dtasBirlestir(d, n), `💠 Mücevher birleşti: Sv ${n + 1}`)) ciz();
    if (t.closest('[data-is="dost"]')) {
      pen.remove();
      window.bvDost?.();
    }
  };
  ciz();
}

declare global {
  interface Window {
    bvDemirci?: typeof bvDemirci;
    bvKyBoz?: typeof bvKyBoz;
    bvBirlestir?: typeof bvBirlestir;
  }
}
export function demirciKur(): void {
  Object.assign(window, { bvDemirci, bvKyBoz, bvBirlestir });
}
