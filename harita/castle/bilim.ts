// Research, watchtower and support centre.

import { BV } from "../core/bv";
import type { Birim, Durum } from "../core/tipler";
import { adet, tr } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { durumDegistir } from "../shell/durum-degistir";
import { h, type Isaret } from "../shell/isaret";
import type { Bedel } from "../shell/parca";
import { pencereAc } from "../shell/pencere";
import { birlikResimleri, birlikResmi } from "./birlik-resim";
import { geriSayim, sureY } from "./sure";

type Tur = "kule" | "ar";
const BITTI = "Çalışma tamamlandı";

/** The state with every finished job applied; the open screen hears of it. */
function oku(): Durum {
  const d = BV.yukle();
  if (BV.bilIsle(d)) {
    BV.kaydet(d);
    bilgi(BITTI);
    window.bvDurumDegisti?.();
  }
  return d;
}

function fiyat(d: Durum, [dem, ate, gum]: Bedel, sn: number): Isaret {
  const parcalar = (
    [
      ["Demir", dem, d.dem],
      ["Lav", ate, d.ate],
      ["Gümüş", gum, d.gum],
    ] as const
  ).filter(([, n]) => n > 0);
  return h`${parcalar.map(([ad, n, elde], i) => h`${i > 0 && " · "}<span class="${n > elde && "eksik"}">${ad} ${tr(n)}</span>`)} · ⏱ ${sureY(sn)}`;
}

interface Satir {
  tur: Tur;
  kod: string;
  ad: string;
  sv: number;
  yazi: string;
  tavanda: boolean;
}

function satir(d: Durum, s: Satir): Isaret {
  const slot = BV.bilQ(d);
  const is = s.tur === "kule" ? slot : (BV.arQ(d, s.kod) ?? (slot?.tur === "ar" && slot.kod === s.kod ? slot : null));
  const birim = s.kod in BV.BIRLIK;
  const dugme = is
    ? h`<button class="dg" disabled>⏳ ${geriSayim(is.bitis)}</button>`
    : s.tavanda
      ? h`<button class="dg" disabled>${s.tur === "ar" && s.sv < BV.AR_UST ? "Bina sınırı" : "Üst sınır"}</button>`
      : h`<button class="bv-altin" data-is="yukselt" data-t="${s.tur}" data-k="${s.kod}">Yükselt</button>`;
  return h`<div class="bl${birim && " rs"}">${birim && h`<img src="${birlikResmi(s.kod as Birim) ?? `gorsel/panel/egit-${s.kod}.webp`}" alt="">`}<div><b>${s.ad} Sv ${s.sv}</b><p>${s.yazi}</p>${
    !s.tavanda && h`<p>${fiyat(d, BV.bilBedel(s.tur, s.sv, d), BV.bilSure(d, s.tur, s.sv))}</p>`
  }</div>${dugme}</div>`;
}

function kuleGorunum(d: Durum): Isaret {
  const sv = BV.kuleSv(d);
  // A decimal point on purpose: the translated sentences expect it.
  const savunma = (x: Durum) => String(Math.round(1000 * BV.kuleSavunma(x)) / 10);
  const sonra = { ...d, bina: { ...d.bina, kule: sv + 1 }, bilQ: null };
  const yazi = `Kulesi en çok ${sv + BV.KULE_FARK}. seviye olan kaleleri gözetleyebilirsin.\n🛡 Kalen saldırıya uğrayınca savunma gücü +%${savunma(d)}${sv < d.kale ? ` (sonraki seviyede +%${savunma(sonra)})` : ""}`;
  return h`${satir(d, { tur: "kule", kod: "", ad: "Gözcü Kulesi", sv, yazi, tavanda: sv >= d.kale })}
    <p class="alt">Hedefin kulesi seninkinden 6 seviyeden fazla üstteyse gözcün kısıtlı rapor alır, 10 seviyeden fazla üstteyse hiçbir şey göremez. Kule, kale seviyesini geçemez.</p>`;
}

function arastirmaGorunum(d: Durum): Isaret {
  if (d.kale < BV.AR_KALE)
    return h`<p class="alt">Araştırma Merkezi kale ${BV.AR_KALE}. seviyede açılır.<br>Her seviye o askerin gücünü %${BV.AR_PUAN} artırır.</p>`;
  const birimler = BV.AR_KOD.map((kod) => {
    const sv = BV.arSv(d, kod);
    const tavan = BV.arTavan(d, kod);
    const tavanda = sv >= tavan;
    const ad = BV.AD[kod];
    let yazi = `Güç +%${sv * BV.AR_PUAN}`;
    if (sv < BV.AR_UST) yazi += ` → +%${(sv + 1) * BV.AR_PUAN}`;
    if (tavanda && sv < BV.AR_UST) yazi += `\nBina Sv ${tavan}: daha fazlası için ${ad} binasını yükselt`;
    return satir(d, { tur: "ar", kod, ad, sv, yazi, tavanda });
  });
  const ekonomi = Object.entries(BV.AR_EK).map(([kod, [ad, simge, yuzde]]) => {
    const sv = BV.arSv(d, kod);
    const tavanda = sv >= BV.arTavan(d, kod);
    let yazi = `+%${sv * yuzde}`;
    if (sv < BV.AR_EK_UST) yazi += ` → +%${(sv + 1) * yuzde}`;
    if (tavanda && sv < BV.AR_EK_UST) yazi += `\nKale Sv ${d.kale}: daha fazlası için kaleni yükselt`;
    return satir(d, { tur: "ar", kod, ad: `${simge} ${ad}`, sv, yazi, tavanda });
  });
  return h`<p class="alt">Dört asker aynı anda araştırılabilir.</p><div class="iki">${birimler}</div><h3>📈 Ekonomi ve Savunma</h3><div class="iki">${ekonomi}</div>`;
}

function bvBilim(tur?: string): void {
  const kule = tur === "kule";
  const p = pencereAc(
    "bvsira",
    () =>
      kule
        ? { ad: "Gözcü Kulesi", amblem: "gorsel/panel/amb-kule.webp", ic: kuleGorunum(oku()) }
        : { ad: "Araştırma Merkezi", amblem: "gorsel/panel/amb-sise.webp", ic: arastirmaGorunum(oku()) },
    { yukselt: (e) => durumDegistir((d) => BV.bilBaslat(d, e.dataset.t as Tur, e.dataset.k ?? "")) },
    { saat: true, dar: kule || BV.yukleOku().kale < BV.AR_KALE },
  );
  if (!kule) void birlikResimleri().then(p.ciz);
}

// --- Support centre --------------------------------------------------------------------------------------------------

type DestekListesi = Awaited<ReturnType<NonNullable<typeof window.BV>["destekListe"]>>;
let liste: DestekListesi | null = null;

function destekListeCiz(l: DestekListesi): Isaret {
  const birimler = Object.keys(BV.BIRLIK) as Birim[];
  return h`<h3>Kalendeki destek: ${tr(l.gelen.reduce((t, g) => t + adet(g.n), 0))} asker</h3>
    ${l.gelen.map(
      (g) =>
        h`<div class="bl"><div><b data-cevirme>${g.ad} · ${tr(g.n)} asker</b><p>${birimler
          .filter((b) => adet(g.ordu[b]))
          .map((b) => `${BV.AD[b]} ${tr(adet(g.ordu[b]))}`)
          .join(" · ")}</p></div><button class="dg" data-is="geri" data-no="${g.id}">Geri gönder</button></div>`,
    )}${!l.gelen.length && h`<p class="alt">Şu an destek yok.</p>`}
    ${l.giden.length > 0 && h`<h3>Gönderdiğin destekler</h3>${l.giden.map((g) => h`<p class="alt"><span data-cevirme>${g.ad}</span> · ${tr(g.n)} asker (haritada ordu listesinden geri çağır)</p>`)}`}`;
}

function destekGorunum(d: Durum): Isaret {
  const sv = BV.destekSv(d);
  const is = BV.destekQ(d);
  const tavanda = sv >= 30 || sv >= d.kale;
  const sonraki = sv < 30 ? ` → sonraki seviyede ${tr((sv + 1) * BV.DESTEK_ASKER)}` : "";
  const neden = sv >= 30 ? "En üst seviye." : `Kale seviyesini geçemez (kale Sv ${d.kale}).`;
  return h`<div id="dstl">${liste ? destekListeCiz(liste) : h`<h3>Kalendeki destek</h3><p class="alt">…</p>`}</div>
    <div class="bl"><div><b>Destek Merkezi ${sv ? `Sv ${sv}` : "kurulmadı"}</b><p>Kalen en çok ${tr(BV.destekKap(d))} destek askeri alabilir${sonraki}.${tavanda && h`<br>${neden}`}</p>
    ${!tavanda && h`<p>${fiyat(d, BV.destekBedel(sv, d), BV.destekSure(d, sv))}</p>`}</div>
    <button id="dstyuk" class="bv-altin" data-is="yukselt" ${(is || tavanda) && h`disabled`}>${is ? `⏳ ${geriSayim(is.bitis)}` : tavanda ? "Üst sınır" : sv > 0 ? "Yükselt" : "Kur"}</button></div>
    <p class="alt">İttifak üyelerin kalene destek askeri gönderebilir; saldırı gelince savunmana katılırlar. Her seviye +${tr(BV.DESTEK_ASKER)} asker. Bina yokken destek alınamaz.</p>`;
}

function bvDestekMerkezi(): void {
  const yenile = async () => {
    liste = await BV.destekListe();
    p.ciz();
  };
  const p = pencereAc(
    "bvsira",
    () => ({ ad: "Destek Merkezi", amblem: "gorsel/panel/amb-kalkan.webp", ic: destekGorunum(oku()) }),
    {
      yukselt: () => durumDegistir((d) => BV.destekBaslat(d)),
      async geri(e) {
        try {
          await BV.destekGeri({ id: Number(e.dataset.no) });
          bilgi("Destek geri gönderildi");
          await yenile().catch(() => {});
        } catch (e) {
          bilgi((e as Error).message || "Yapılamadı");
        }
      },
    },
    { saat: true, dar: true },
  );
  yenile().catch(() => {});
}

declare global {
  interface Window {
    bvBilim?: (tur?: string, acik?: boolean) => void;
    bvDestekMerkezi?: typeof bvDestekMerkezi;
  }
}
export function bilimKur(): void {
  Object.assign(window, { bvBilim, bvDestekMerkezi });
}
