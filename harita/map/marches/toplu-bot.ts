// A rally against a castle without a player: this device counts down alone, and companions join it in the alliance's chat.

import { orduTopla } from "../../core/kural/birlikler";
import { arasi, askerToplam, saatYaz } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h } from "../../shell/isaret";
import { M } from "../engine/ortak";
import { bvPanelKapat, panelSefer, panelYaz } from "../panel";
import { hedefAdi, koorYaz } from "./hedef";
import { evdenOrdu, seferDegisti, topluKoy } from "./kayit";
import type { TopluBekle } from "./kayitlar";
import { NESNE } from "./nesne";
import { yuruyus } from "./on";
import { planBirak } from "./plan";

const BOTLAR = ["Ahmet", "Elif", "Mehmet", "Zeynep", "Can", "Ayşe", "Emre", "Defne", "Murat"];

/** How many of them have joined by now: evenly over the gathering. */
const katilanSay = (botlar: number, gecen: number, sure: number): number =>
  arasi(Math.floor((gecen / sure) * (botlar + 1)), 0, botlar);

const benYaz = (metin: string) => window.bvSohbetEkle?.("ittifak", "Sen", metin, { ben: true, toplu: true });

/** Adds troops to the rally that gathers here. */
function bvTopluKatil(): void {
  if (!M.topluBekle || M.topluBekle.id) {
    bilgi("Şu an hazırlanan bir Brenvald yok");
    return;
  }
  NESNE.orduSec?.({ baslik: "Brenvald’ya katıl", dugme: "Gönder", amblem: "toplu", hakli: true }, (ordu) => {
    const r = M.topluBekle?.r0;
    if (!r) return;
    r.ordu = orduTopla([r.ordu, ordu]);
    seferDegisti();
    bilgi("Ordun Brenvald’ya eklendi");
  });
}

function vazgec(): void {
  topluKoy(null);
  bvPanelKapat();
  benYaz("Brenvald iptal edildi.");
  seferDegisti();
}
function cik({ r0, b, kisi }: TopluBekle): void {
  topluKoy(null);
  // Some may have fallen at home while the rally gathered.
  const ordu = evdenOrdu(r0.ordu ?? {});
  if (!askerToplam(ordu)) {
    seferDegisti();
    return;
  }
  panelSefer(kisi === 3 ? "Küçük Brenvald" : "Brenvald", ` yolda › ${hedefAdi(b)}`);
  yuruyus({ ...r0, tur: "brenvald", ordu, toplu: kisi === 3 ? 3 : 5, topluN: kisi });
}

/** `devam`: it was gathering before the page was loaded. */
export function yerelBasla(t: TopluBekle, devam = false): void {
  const botlar = BOTLAR.slice(0, t.kisi - 1);
  topluKoy(t);
  planBirak();
  seferDegisti();
  if (t.kisi > 1 && !devam) {
    const yer = `${hedefAdi(t.b)} · ${koorYaz(t.b.o)}`;
    benYaz(`⚔ Brenvald hazırlanıyor › ${yer} · ${Math.round(t.sure / 60)} dk içinde yola çıkıyor.`);
  }
  bilgi(t.kisi > 1 ? "Brenvald hazırlanıyor · ittifak sohbetine yazıldı" : "Tek Kişilik Brenvald hazırlanıyor");
  let katilan = 0;
  const adim = () => {
    if (M.topluBekle !== t) return clearInterval(sayac);
    const kalan = (t.bitis - Date.now()) / 1000;
    const n = katilanSay(botlar.length, t.sure - kalan, t.sure);
    for (; katilan < n; katilan++)
      window.bvSohbetEkle?.("ittifak", botlar[katilan]!, "Ordumu Brenvald’ya gönderdim.", {});
    if (kalan <= 0) {
      clearInterval(sayac);
      cik(t);
      return;
    }
    const adlar = ["Sen", ...botlar.slice(0, n)].join(", ");
    panelYaz(
      h`<section class="ykart"><b>Brenvald hazırlanıyor</b> ${saatYaz(kalan)}<p>${`Hedef: ${hedefAdi(t.b)}`}<br />
        ${`Katılanlar (${n + 1}/${t.kisi}): ${adlar}`}</p>
        <div class="yk-dug"><button class="bv-altin" id="tek">Ordu ekle</button><button id="tip">İptal et</button></div></section>`,
      { tek: bvTopluKatil, tip: vazgec },
    );
  };
  const sayac = setInterval(adim, 1000);
  adim();
}

declare global {
  interface Window {
    bvTopluKatil?: typeof bvTopluKatil;
  }
}
export function yerelTopluKur(): void {
  window.bvTopluKatil = bvTopluKatil;
}
