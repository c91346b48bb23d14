// The hospital: who is wounded, and healing them.

import { BV } from "../../core/bv";
import { terim } from "../../core/dil";
import { birimleri } from "../../core/kural/birlikler";
import type { Durum } from "../../core/tipler";
import { adet, askerToplam, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h } from "../../shell/isaret";
import { bedelSatiri, bos, cubuk, cubukSatiri, pSim, satir } from "../../shell/parca";
import { type Icerik, pencereAc } from "../../shell/pencere";
import { sureY } from "../sure";
import { binaSv, iyBedel, iyKalan, iyPlan, KISLALAR } from "./formul";
import { hizElmas, iyHiz } from "./hizlandir";
import { bitir, durum } from "./sayfa";
import { ode } from "./yukselt";

/** Heals everybody for whom the resources are there. The caller saves. */
function iyBaslat(d: Durum): void {
  if (d.iyilesme || !BV.yaraliSay(d)) return;
  const plan = iyPlan(d);
  const gum = Math.min(plan.bedel[2], Math.floor(d.gum)); // silver never stands in the way
  if (plan.n > 0 && ode(d, [plan.bedel[0], plan.bedel[1], gum])) {
    d.iyilesme = { sure: plan.sn, bitis: Date.now() + 1000 * plan.sn, birlik: plan.birlik };
    if (!plan.tam) bilgi("Kaynağın yettiği kadar asker iyileşiyor");
    return;
  }
  const { bedel } = iyBedel(d);
  const eksikler = (
    [
      ["Demir", bedel[0], d.dem],
      ["Lav", bedel[1], d.ate],
    ] as const
  )
    .filter(([, gerek, sende]) => gerek > sende)
    .map(([ad, gerek, sende]) => `${ad} ${tr(gerek - sende)} eksik (gerekli ${tr(gerek)}, sende ${tr(sende)})`);
  bilgi(`Kaynak yetmiyor: ${terim(eksikler.join(" · ") || "tek asker için bile yetmiyor")}`);
}

/** What runs or could be healed, and the button for it. */
function altKutu(d: Durum, yarali: number): Pick<Icerik, "yan" | "alt"> {
  const is = d.iyilesme;
  if (is) {
    const kalan = iyKalan(d);
    const giden = birimleri(is.birlik).filter(([, n]) => adet(n));
    return {
      yan: h`<div class="durum"><b>💚 İyileşiyor: ${tr(askerToplam(is.birlik))} asker</b>
      <p>${giden.map(([b, n]) => `${BV.URETIM[b]?.[0] ?? b} ${tr(adet(n))}`).join(" · ")}</p>
      ${cubuk(1 - kalan / (is.sure || Math.max(kalan, 1)))}<p>Kalan süre ${sureY(kalan)}</p></div>`,
      alt: h`<button class="bv-altin" data-is="hiz">Hızlandır · ${tr(hizElmas(is))} 💎</button>`,
    };
  }
  if (!yarali) return { yan: bos("Hastanede yaralı yok 💚") };
  const tam = iyBedel(d);
  const plan = iyPlan(d);
  return {
    yan: h`<div class="durum"><b>Hepsini iyileştirmek için</b> <span>⏱ ${sureY(tam.sn)}</span><p>${bedelSatiri(tam.bedel, d)}</p>
    <p>Sende: Demir ${tr(Math.floor(d.dem))} · Lav ${tr(Math.floor(d.ate))} · ${BV.GUM_AD} ${tr(Math.floor(d.gum))}</p>
    ${!plan.tam && h`<p class="p-uyari">Kaynağın hepsine yetmiyor: şimdi ${tr(plan.n)} / ${tr(yarali)} asker iyileşir.</p>`}</div>`,
    alt: h`<button class="bv-altin" data-is="iyi" ${!plan.n && h`disabled`}>${
      plan.tam ? `🩹 Hepsini iyileştir (${tr(yarali)})` : `🩹 ${tr(plan.n)} asker iyileştir`
    }</button>`,
  };
}

function icerik(): Icerik {
  const d = durum();
  const yarali = BV.yaraliSay(d);
  const yer = BV.hastaneKapasite(d);
  const sv = binaSv(d, "tamir");
  const sonraki = BV.hastaneKapasite({ ...d, bina: { ...d.bina, tamir: sv + 1 } });
  const { yan, alt } = altKutu(d, yarali);
  return {
    ad: `Hastane · Sv ${sv}`,
    amblem: "gorsel/panel/amb-sifa.webp",
    yan: h`${cubukSatiri(h`${pSim("amb-sifa")}Yaralı`, yarali / Math.max(1, yer), `${tr(yarali)} / ${tr(yer)}`, yarali >= yer ? "kirmizi" : "")}${yan}`,
    ic: h`${KISLALAR.filter((b) => adet(d.yarali[b])).map((b) => {
      const n = adet(d.yarali[b]);
      const bedel = iyBedel(d, { [b]: n });
      return satir({
        resim: `gorsel/panel/egit-${b}.webp`,
        ad: BV.URETIM[b][0],
        yazi: `${tr(n)} yaralı · ⏱ ${sureY(bedel.sn)}`,
        ek: bedelSatiri(bedel.bedel, d),
      });
    })}
    <p class="p-yazi">Savaşta yaralanan askerler buraya gelir. Hastane doluysa fazlası ölür. İyileşen asker kışlasına döner.</p>
    <p class="p-yazi">Sonraki seviyede kapasite: ${tr(sonraki)}</p>`,
    alt,
  };
}

export function hastaneAc(): void {
  pencereAc(
    "hastane",
    icerik,
    {
      iyi() {
        iyBaslat(durum());
        bitir();
      },
      hiz: iyHiz,
    },
    { saat: true, sinif: "ypen" },
  );
}
