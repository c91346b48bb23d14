// Research, watchtower and support centre.

import { BV } from "../core/bv";
import { terim, yerAynen } from "../core/dil";
import { BIRIMLER, birimMi } from "../core/kural/birlikler";
import type { Durum } from "../core/tipler";
import { adet, tr } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { durumDegistir } from "../shell/durum-degistir";
import { h, type Isaret } from "../shell/isaret";
import { type Bedel, bedelHucreleri, dugme, gerekenler, liste, satir, yazilan } from "../shell/parca";
import { pencereAc } from "../shell/pencere";
import { birKez } from "../shell/tik";
import { birlikResmi } from "./asker-resim";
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

/** The price in cells, as farms have it, and how long the work takes. */
const fiyat = (d: Durum, bedel: Bedel, sn: number): Isaret =>
  gerekenler([
    ...bedelHucreleri(bedel, d, false),
    { simge: h`<span class="p-kaynak">⏱</span>`, deger: sureY(sn), tamam: true },
  ]);

interface Calisma {
  tur: Tur;
  kod: string;
  ad: string;
  sv: number;
  yazi: string;
  tavanda: boolean;
}

function calisma(d: Durum, s: Calisma): Isaret {
  const slot = BV.bilQ(d);
  const is = s.tur === "kule" ? slot : (BV.arQ(d, s.kod) ?? (slot?.tur === "ar" && slot.kod === s.kod ? slot : null));
  const bedel = BV.bilBedel(s.tur, s.sv, d);
  return satir({
    resim: birimMi(s.kod) && birlikResmi(s.kod),
    ad: `${s.ad} Sv ${s.sv}`,
    yazi: s.yazi,
    son: is
      ? dugme(`⏳ ${geriSayim(is.bitis)}`, { kapali: true })
      : s.tavanda
        ? dugme(s.tur === "ar" && s.sv < BV.AR_UST ? "Bina sınırı" : "Üst sınır", { kapali: true })
        : dugme("Yükselt", { is: "yukselt", veri: { t: s.tur, k: s.kod }, tur: "ana" }),
    ek: !s.tavanda && fiyat(d, bedel, BV.bilSure(d, s.tur, s.sv)),
  });
}

function kuleGorunum(d: Durum): Isaret {
  const sv = BV.kuleSv(d);
  // A decimal point on purpose: the translated sentences expect it.
  const savunma = (x: Durum) => String(Math.round(1000 * BV.kuleSavunma(x)) / 10);
  const sonra = { ...d, bina: { ...d.bina, kule: sv + 1 }, bilQ: null };
  const yazi = `Kulesi en çok ${sv + BV.KULE_FARK}. seviye olan kaleleri gözetleyebilirsin.\n🛡 Kalen saldırıya uğrayınca savunma gücü +%${savunma(d)}${sv < d.kale ? ` (sonraki seviyede +%${savunma(sonra)})` : ""}`;
  return h`${calisma(d, { tur: "kule", kod: "", ad: "Gözcü Kulesi", sv, yazi, tavanda: sv >= d.kale })}
    <p class="p-not">Hedefin kulesi seninkinden 6 seviyeden fazla üstteyse gözcün kısıtlı rapor alır, 10 seviyeden fazla üstteyse hiçbir şey göremez. Kule, kale seviyesini geçemez.</p>`;
}

const satirlar = (...s: (string | false)[]): string => s.filter(Boolean).join("\n");
function arastirmaGorunum(d: Durum): Isaret {
  if (d.kale < BV.AR_KALE)
    return h`<p class="p-not">Araştırma Merkezi kale ${BV.AR_KALE}. seviyede açılır.<br>Her seviye o askerin gücünü %${BV.AR_PUAN} artırır.</p>`;
  const birimler = BV.AR_KOD.map((kod) => {
    const sv = BV.arSv(d, kod);
    const tavan = BV.arTavan(d, kod);
    const tavanda = sv >= tavan;
    const ad = BV.AD[kod];
    const guc = sv * BV.AR_PUAN;
    const yazi = satirlar(
      sv < BV.AR_UST ? `Güç +%${guc} → +%${guc + BV.AR_PUAN}` : `Güç +%${guc}`,
      tavanda && sv < BV.AR_UST && `Bina Sv ${tavan}: daha fazlası için ${terim(ad)} binasını yükselt`,
    );
    return calisma(d, { tur: "ar", kod, ad, sv, yazi, tavanda });
  });
  const ekonomi = Object.entries(BV.AR_EK).map(([kod, [ad, simge, yuzde]]) => {
    const sv = BV.arSv(d, kod);
    const tavanda = sv >= BV.arTavan(d, kod);
    const yazi = satirlar(
      sv < BV.AR_EK_UST ? `+%${sv * yuzde} → +%${(sv + 1) * yuzde}` : `+%${sv * yuzde}`,
      tavanda && sv < BV.AR_EK_UST && `Kale Sv ${d.kale}: daha fazlası için kaleni yükselt`,
    );
    return calisma(d, { tur: "ar", kod, ad: `${simge} ${ad}`, sv, yazi, tavanda });
  });
  return h`<p class="p-not">Dört asker aynı anda araştırılabilir.</p>${liste(birimler)}<h3>📈 Ekonomi ve Savunma</h3>${liste(ekonomi)}`;
}

export function bvBilim(tur?: string): void {
  const kule = tur === "kule";
  pencereAc(
    "bvsira",
    () =>
      kule
        ? { ad: "Gözcü Kulesi", amblem: "gorsel/panel/amb-kule.webp", ic: kuleGorunum(oku()) }
        : { ad: "Araştırma Merkezi", amblem: "gorsel/panel/amb-sise.webp", ic: arastirmaGorunum(oku()) },
    { yukselt: (e) => durumDegistir((d) => BV.bilBaslat(d, e.dataset.t as Tur, e.dataset.k ?? "")) },
    { saat: true, dar: kule || BV.yukleOku().kale < BV.AR_KALE },
  );
}

// --- Support centre --------------------------------------------------------------------------------------------------

type DestekListesi = Awaited<ReturnType<NonNullable<typeof window.BV>["destekListe"]>>;
let destekler: DestekListesi | null = null;

/** Where own support stands: the server puts our words in front of an island's name. */
function destekYeri(ad: string): string {
  const ada = "🏝️ Ada desteği · ";
  return ad.startsWith(ada) ? ada + yerAynen(ad.slice(ada.length)) : yerAynen(ad);
}
function destekListeCiz(l: DestekListesi): Isaret {
  return h`<h3>Kalendeki destek: ${tr(l.gelen.reduce((t, g) => t + adet(g.n), 0))} asker</h3>
    ${liste(
      l.gelen.map((g) =>
        satir({
          ad: h`${yazilan(g.ad)} · ${tr(g.n)} asker`,
          yazi: BIRIMLER.filter((b) => adet(g.ordu[b]))
            .map((b) => `${BV.AD[b]} ${tr(adet(g.ordu[b]))}`)
            .join(" · "),
          son: dugme("Geri gönder", { is: "geri", veri: { no: g.id } }),
        }),
      ),
    )}${!l.gelen.length && h`<p class="p-not">Şu an destek yok.</p>`}
    ${l.giden.length > 0 && h`<h3>Gönderdiğin destekler</h3>${l.giden.map((g) => h`<p class="p-not">${destekYeri(g.ad)} · ${tr(g.n)} asker (haritada ordu listesinden geri çağır)</p>`)}`}`;
}

function destekGorunum(d: Durum): Isaret {
  const sv = BV.destekSv(d);
  const is = BV.destekQ(d);
  const bedel = BV.destekBedel(sv, d);
  const tavanda = sv >= 30 || sv >= d.kale;
  const sonraki = sv < 30 ? ` → sonraki seviyede ${tr((sv + 1) * BV.DESTEK_ASKER)}` : "";
  const neden = sv >= 30 ? "En üst seviye." : `Kale seviyesini geçemez (kale Sv ${d.kale}).`;
  return h`<div id="dstl">${destekler ? destekListeCiz(destekler) : h`<h3>Kalendeki destek</h3><p class="p-not">…</p>`}</div>
    ${satir({
      ad: `Destek Merkezi ${sv ? `Sv ${sv}` : "kurulmadı"}`,
      yazi: `Kalen en çok ${tr(BV.destekKap(d))} destek askeri alabilir${sonraki}.${tavanda ? `\n${neden}` : ""}`,
      son: h`<button id="dstyuk" class="bv-altin" data-is="yukselt" ${(is || tavanda) && h`disabled`}>${is ? `⏳ ${geriSayim(is.bitis)}` : tavanda ? "Üst sınır" : sv > 0 ? "Yükselt" : "Kur"}</button>`,
      ek: !tavanda && fiyat(d, bedel, BV.destekSure(d, sv)),
    })}
    <p class="p-not">İttifak üyelerin kalene destek askeri gönderebilir; saldırı gelince savunmana katılırlar. Her seviye +${tr(BV.DESTEK_ASKER)} asker. Bina yokken destek alınamaz.</p>`;
}

export function bvDestekMerkezi(): void {
  const yenile = async () => {
    destekler = await BV.destekListe();
    p.ciz();
  };
  const p = pencereAc(
    "bvsira",
    () => ({ ad: "Destek Merkezi", amblem: "gorsel/panel/amb-kalkan.webp", ic: destekGorunum(oku()) }),
    {
      yukselt: () => durumDegistir((d) => BV.destekBaslat(d)),
      geri: birKez(async (e) => {
        try {
          await BV.destekGeri({ id: Number(e.dataset.no) });
          bilgi("Destek geri gönderildi");
          await yenile().catch(() => {});
        } catch (e) {
          bilgi((e as Error).message || "Yapılamadı");
        }
      }),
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
