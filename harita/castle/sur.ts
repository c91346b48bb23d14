// Walls, fire and traps.
import type { Durum, Tuzak } from "../core/tipler";
import { tr } from "../core/yardimci";
import { durumDegistir } from "../shell/durum-degistir";
import { doldur, h, type Isaret } from "../shell/isaret";
import { geciciKatman } from "../shell/katman";
import { cubuk } from "./parca";
import "./sur.css";

const TURLER: readonly Tuzak[] = ["ok", "tas", "cukur"];

function sureYaz(ms: number): string {
  const t = Math.max(0, Math.ceil(ms / 1000));
  return t >= 3600
    ? `${Math.floor(t / 3600)} sa ${Math.floor((t % 3600) / 60)} dk`
    : `${Math.floor(t / 60)} dk ${t % 60} sn`;
}

/** The first job shows its own time, the others the time until their turn is over. */
function kuyrukZamani(d: Durum, i: number): string {
  const bitis = window.BV!.tuzakKuyruk(d)[i]!.bitis;
  const kalan = sureYaz(bitis - Date.now());
  return i === 0 || bitis <= Date.now() ? kalan : `sırada · ${kalan}`;
}

function icerik(d: Durum): Isaret {
  const BV = window.BV!;
  const tam = BV.surMax(d);
  const sur = d.sur ?? tam;
  const yangin = BV.yanginKalan(d);
  const kuyruk = BV.tuzakKuyruk(d);
  const ad = (k: Tuzak) => BV.TUZAK[k][0];
  const hasarli = TURLER.filter((k) => (d.tuzakHasar?.[k] ?? 0) > 0);
  return h`<div class="kutu" role="dialog" aria-label="Sur ve tuzaklar"><button class="kx" aria-label="Kapat">✕</button>
    <header><img src="gorsel/mg/sur.webp" alt=""><h2>SUR VE TUZAKLAR</h2></header>
    <section><div class="bs"><b>🏰 Sur dayanıklılığı</b><b>${tr(sur)} / ${tr(tam)}</b></div>
    ${cubuk(sur / Math.max(1, tam), sur / tam < 0.3 ? "dolu" : "")}
    <p>Saldırıyı kaybedince sur düşer ve kale 30 dk yanar (yanarken sur azalır). Yanmıyorken saatte %5 dolar. Sur 0'dayken savunman %20 düşer. Sur araştırması dayanıklılığı artırır.</p>
    ${
      yangin > 0
        ? h`<div class="yn"><span>🔥 Kalen yanıyor: ${Math.ceil(yangin / 60_000)} dk kaldı</span><button data-is="sondur">Söndür · ${BV.SONDUR_ELMAS} 💎</button></div>`
        : h`<p>🔥 Kalen yanmıyor.</p>`
    }</section>
    <section><h3>⚔ TUZAKLAR</h3><div class="bs"><b>👑 ${tr(BV.tuzakSay(d) + BV.tuzakKuyrukSay(d))} / ${tr(BV.tuzakKap(d))}</b><b>🛡 savunma gücü +${tr(BV.tuzakGuc(d))}</b></div>
    <p>Yalnız kaleni savunurken savaşırlar, sefere çıkmazlar. Kaynak gerekmez, sırayla kurulur (süreli). Her tuzak hedef birliklerine karşı 2 kata kadar güçlü, diğerlerine karşı zayıftır. Saldırıda tuzakların yarısı yıkılır, yarısı hasar görür; hasarlı tuzak yeni kurmanın yarı süresinde onarılır.</p></section>
    ${
      kuyruk.length > 0 &&
      h`<section><h3>🔨 Kuruluyor</h3>${kuyruk.map((q, i) => h`<div class="bs"><span>${ad(q.k)} × ${tr(q.n)}</span><b data-q="${i}">${kuyrukZamani(d, i)}</b></div>`)}</section>`
    }
    ${
      hasarli.length > 0 &&
      h`<section><h3>🩹 Hasarlı tuzaklar</h3>${hasarli.map((k) => {
        const n = d.tuzakHasar![k]!;
        return h`<div class="bs"><span>${ad(k)} × ${tr(n)} · ${sureYaz(n * BV.TUZAK_SN[k] * 500)}</span><button data-is="onar" data-k="${k}">Onar · yarı süre</button></div>`;
      })}</section>`
    }
    ${TURLER.map(
      (
        k,
      ) => h`<section class="tz"><img src="gorsel/mg/bvb-${k}.webp" alt=""><div><b>${ad(k)} · ${tr(d.tuzak?.[k] ?? 0)}</b>
      <small>${BV.TUZAK_HEDEF_AD[k]} karşı güçlü</small><small>⚔ Güç ${BV.TUZAK[k][4]} / adet · 100 adet ${sureYaz(100_000 * BV.TUZAK_SN[k])}</small>
      <span><button data-is="kur" data-k="${k}" data-n="100">+100</button><button data-is="kur" data-k="${k}" data-n="1000">+${tr(1000)}</button></span></div></section>`,
    )}</div>`;
}

function bvSur(): void {
  const BV = window.BV!;
  let cizilen = 0;
  const oku = (): Durum => {
    const d = BV.yukle();
    if (BV.tuzakIsle(d)) {
      BV.kaydet(d);
      window.bvDurumDegisti?.();
    }
    return d;
  };
  const bekleyen = (d: Durum) => BV.tuzakKuyruk(d).filter((q) => q.bitis > Date.now()).length;
  const ciz = (pen: HTMLElement) => {
    const d = oku();
    cizilen = bekleyen(d);
    BV.surIsle(d); // for this drawing only
    doldur(pen, icerik(d));
  };
  const acik = document.getElementById("bvsur");
  if (acik) {
    ciz(acik);
    return;
  }
  const pen = geciciKatman("bvsur");
  const bas: Record<string, (k: Tuzak, n: number) => boolean> = {
    sondur: () => durumDegistir((d) => BV.yanginSondur(d), "🔥 Yangın söndürüldü"),
    onar: (k) => durumDegistir((d) => BV.tuzakOnar(d, k), `🩹 ${BV.TUZAK[k][0]} onarılıyor`),
    kur: (k, n) => durumDegistir((d) => BV.tuzakKur(d, k, n), `${n} ${BV.TUZAK[k][0]} kuruluyor`),
  };
  pen.onclick = (o) => {
    const el = (o.target as Element).closest<HTMLElement>("[data-is]");
    if (el && bas[el.dataset.is!]!(el.dataset.k as Tuzak, Number(el.dataset.n))) ciz(pen);
  };
  const zaman = setInterval(() => {
    if (!pen.isConnected) {
      clearInterval(zaman);
      return;
    }
    const d = BV.yukle();
    const n = bekleyen(d);
    if (n !== cizilen) ciz(pen);
    else if (n)
      for (const b of pen.querySelectorAll<HTMLElement>("[data-q]"))
        b.textContent = kuyrukZamani(d, Number(b.dataset.q));
  }, 1000);
  ciz(pen);
}

declare global {
  interface Window {
    bvSur?: typeof bvSur;
  }
}
export function surKur(): void {
  window.bvSur = bvSur;
}
