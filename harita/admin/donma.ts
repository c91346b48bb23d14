// What phones report by themselves: freezes and errors.
import { BV } from "../core/bv";
import type { Yanit } from "../core/sozlesme";
import { h } from "../shell/isaret";
import { secenekler } from "../shell/parca";
import { bolum, git, type Hal, notCiz, oyuncuAc, yonHal } from "./cerceve";
import { kartlar, kimYaz } from "./kart";
import { sayiYaz } from "./yazi";

const EN_COK = 400;
const TURLER: [Hal["donmaTur"], string][] = [
  ["donma", "🧊 Donmalar"],
  ["hata", "⚠️ Hatalar"],
  ["hepsi", "📋 Hepsi"],
];

/** "[1.21.68 turkiye.html] DONMA 1240 ms · acilistan 31 sn · harita cizim …" */
export function donmaAyir(m: string): { etiket: string; ms?: number; sn?: number; kalan: string } {
  const [basi = "", etiket = ""] = /^\[([^\]]*)\]\s*/.exec(m) ?? [];
  const [, ms] = /DONMA (\d+) ms/.exec(m) ?? [];
  const [, sn] = /acilistan (\d+) sn/.exec(m) ?? [];
  const kalan = m.slice(basi.length).replace(/^DONMA \d+ ms · acilistan \d+ sn · /, "");
  return { etiket, ...(ms && { ms: Number(ms) }), ...(sn && { sn: Number(sn) }), kalan: kalan.slice(0, EN_COK) };
}
const rengi = (ms: number): string => (ms >= 2000 ? "kotu" : ms >= 1000 ? "dikkat" : "vurgu");
const aniYaz = (zaman: number): string =>
  new Date(zaman).toLocaleString("tr-TR", {
    day: "2-digit",
    month: "2-digit",
    hour: "2-digit",
    minute: "2-digit",
    second: "2-digit",
  });

export const donma = bolum<Yanit<"GET /yonetim/donma">>({
  getir: () => BV.yonetim(`donma?tur=${yonHal().donmaTur}`),
  ciz: ({ ozet: o, liste }) =>
    h`${kartlar([
      { simge: "🧊", ad: "24 saatte donma", deger: sayiYaz(o?.n), renk: "dikkat" },
      { simge: "👥", ad: "Donan oyuncu", deger: sayiYaz(o?.kisi) },
      { simge: "⏱️", ad: "Ortalama", deger: `${o?.ort ?? 0} ms` },
      { simge: "🔥", ad: "En uzun", deger: `${o?.en ?? 0} ms`, renk: "kotu" },
    ])}
    <div class="yo"><b>Sürüme göre (24 saat)</b>${
      o?.surum?.length
        ? o.surum.map(({ s, n, kisi, ort }) => h`<div>${`${s}: ${n} donma · ${kisi} oyuncu · ort. ${ort} ms`}</div>`)
        : h`<div>Kayıt yok</div>`
    }<small>${`Zemin işçisi açık donma kaydı: ${o?.isci ?? 0} (1.19.21 ve sonrası)`}</small></div>
    ${secenekler(TURLER, yonHal().donmaTur, "tur")}
    ${
      liste?.length
        ? h`<div class="p-liste">${liste.map(({ m, zaman, hid, ad }) => {
            const { etiket, ms, sn, kalan } = donmaAyir(m);
            return h`<article class="yo tani"><header>${ms === undefined ? h`<b class="kotu">⚠️ hata</b>` : h`<b class="${rengi(ms)}">${`🧊 ${sayiYaz(ms)} ms`}</b>`}${sn !== undefined && h` <small>${`açılıştan ${sn} sn`}</small>`}<time>${aniYaz(zaman)}</time></header>
              <div>${hid ? h`<button class="bag" data-is="oyuncu" data-id="${hid}">${kimYaz(hid, ad)}</button>` : "(hesapsız)"} <small>${`· ${etiket}`}</small></div><p data-cevirme>${kalan}</p></article>`;
          })}</div>`
        : notCiz("Kayıt yok")
    }`,
  eylemler: {
    tur: (e) => git({ donmaTur: e.dataset.k as Hal["donmaTur"] }),
    oyuncu: (e) => oyuncuAc(Number(e.dataset.id)),
  },
});
