// Walls, fire and traps.
import { BV } from "../core/bv";
import type { Durum, Tuzak } from "../core/tipler";
import { tr } from "../core/yardimci";
import { durumDegistir } from "../shell/durum-degistir";
import { h } from "../shell/isaret";
import { cubuk, dugme, satir } from "../shell/parca";
import { type Icerik, pencereAc } from "../shell/pencere";
import { birKez, kaymadiysa } from "../shell/tik";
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
  const bitis = BV.tuzakKuyruk(d)[i]!.bitis;
  const kalan = sureYaz(bitis - Date.now());
  return i === 0 || bitis <= Date.now() ? kalan : `sırada · ${kalan}`;
}

/** The state with every finished trap in its place; the open screen hears of it. */
function oku(): Durum {
  const d = BV.yukle();
  if (BV.tuzakIsle(d)) {
    BV.kaydet(d);
    window.bvDurumDegisti?.();
  }
  BV.surIsle(d); // for this drawing only
  return d;
}

function icerik(): Icerik {
  const d = oku();
  const tam = BV.surMax(d);
  const sur = d.sur ?? tam;
  const yangin = BV.yanginKalan(d);
  const kuyruk = BV.tuzakKuyruk(d);
  const ad = (k: Tuzak) => BV.TUZAK[k][0];
  const hasarli = TURLER.filter((k) => (d.tuzakHasar?.[k] ?? 0) > 0);
  return {
    ad: "SUR VE TUZAKLAR",
    amblem: "gorsel/mg/sur.webp",
    yan: h`<section><div class="bs"><b>🏰 Sur dayanıklılığı</b><b>${tr(sur)} / ${tr(tam)}</b></div>
      ${cubuk(sur / Math.max(1, tam), sur / tam < 0.3 ? "kirmizi" : "")}
      ${
        yangin > 0
          ? h`<div class="yn"><span>🔥 Kalen yanıyor: ${Math.ceil(yangin / 60_000)} dk kaldı</span><button class="bv-altin" data-is="sondur">Söndür · ${BV.SONDUR_ELMAS} 💎</button></div>`
          : h`<p>🔥 Kalen yanmıyor.</p>`
      }
      <p>Saldırıyı kaybedince sur düşer ve kale 30 dk yanar (yanarken sur azalır). Yanmıyorken saatte %5 dolar. Sur 0'dayken savunman %20 düşer. Sur araştırması dayanıklılığı artırır.</p></section>`,
    ic: h`<section><div class="bs"><b>👑 ${tr(BV.tuzakSay(d) + BV.tuzakKuyrukSay(d))} / ${tr(BV.tuzakKap(d))}</b><b>🛡 savunma gücü +${tr(BV.tuzakGuc(d))}</b></div></section>
      ${
        kuyruk.length > 0 &&
        h`<section><h3>🔨 Kuruluyor</h3>${kuyruk.map((q, i) => h`<div class="bs"><span>${ad(q.k)} × ${tr(q.n)}</span><b>${kuyrukZamani(d, i)}</b></div>`)}</section>`
      }
      ${
        hasarli.length > 0 &&
        h`<section><h3>🩹 Hasarlı tuzaklar</h3>${hasarli.map((k) => {
          const n = d.tuzakHasar![k]!;
          return h`<div class="bs"><span>${ad(k)} × ${tr(n)} · ${sureYaz(n * BV.TUZAK_SN[k] * 500)}</span><button class="dg" data-is="onar" data-k="${k}">Onar · yarı süre</button></div>`;
        })}</section>`
      }
      <h3>⚔ TUZAKLAR</h3>
      ${TURLER.map((k) =>
        satir({
          resim: `gorsel/mg/bvb-${k}.webp`,
          ad: `${ad(k)} · ${tr(d.tuzak?.[k] ?? 0)}`,
          yazi: h`${BV.TUZAK_HEDEF_AD[k]} karşı güçlü<br>⚔ Güç ${BV.TUZAK[k][4]} / adet · 100 adet <time>${sureYaz(100_000 * BV.TUZAK_SN[k])}</time>`,
          son: h`${[100, 1000].map((n) => dugme(`+${tr(n)}`, { is: "kur", veri: { k, n } }))}`,
        }),
      )}
      <p class="p-not">Yalnız kaleni savunurken savaşırlar, sefere çıkmazlar. Kaynak gerekmez, sırayla kurulur (süreli). Her tuzak hedef birliklerine karşı 2 kata kadar güçlü, diğerlerine karşı zayıftır. Saldırıda tuzakların yarısı yıkılır, yarısı hasar görür; hasarlı tuzak yeni kurmanın yarı süresinde onarılır.</p>`,
  };
}

export function bvSur(): void {
  const tur = (e: HTMLElement) => e.dataset.k as Tuzak;
  pencereAc(
    "bvsur",
    icerik,
    {
      sondur: () => durumDegistir((d) => BV.yanginSondur(d), "🔥 Yangın söndürüldü"),
      onar: birKez((e) => durumDegistir((d) => BV.tuzakOnar(d, tur(e)), `🩹 ${BV.TUZAK[tur(e)][0]} onarılıyor`)),
      kur: kaymadiysa((e) => {
        const n = Number(e.dataset.n);
        durumDegistir((d) => BV.tuzakKur(d, tur(e), n), `${tr(n)} ${BV.TUZAK[tur(e)][0]} kuruluyor`);
      }),
    },
    { saat: true },
  );
}

declare global {
  interface Window {
    bvSur?: typeof bvSur;
  }
}
