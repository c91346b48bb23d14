// What islands are for, in seven entries.

import { BV } from "../../../core/bv";
import { aynen } from "../../../core/dil";
import { h } from "../../../shell/isaret";
import { liste, satir } from "../../../shell/parca";
import { pencereAc } from "../../../shell/pencere";

const maddeler = (): readonly (readonly [simge: string, baslik: string, yazi: string])[] => {
  const [hak, n, koru] = [BV.ADA_SV.length, BV.ADA_CFT_N, Math.round(100 * BV.ADA_KORU)];
  return [
    [
      "🏝️",
      "Ada kur",
      `Kalen Sv ${aynen(BV.ADA_SV.join(" / "))} olunca yeni bir ada hakkı açılır (en çok ${hak} ada). Adalar yalnız denizde durur: haritada denize basılı tut, Ada kur'a bas. Adana ad verebilir, Adayı ışınla ile taşıyabilirsin.`,
    ],
    [
      "⛏️",
      "Çiftlik kur ve yükselt",
      `Her adada ${n} demir, ${n} lav ve ${n} gümüş çiftliği vardır. Yükselttikçe üretim artar; sonraki adalar daha çok üretir.`,
    ],
    [
      "📦",
      "Kaynaklar ana kaleye",
      "Topla, çiftliklerdeki ürünü ada deposuna koyar. Ana kaleye aktar, depodakini kalene yollar.",
    ],
    [
      "⚔️",
      "Adadan saldır",
      "Adaya geç'ten sonra orduların adadan yola çıkar: kale saldırısı, gözcü, toplama, ittifak kulesi, yaratık. Uzak bölgelere daha çabuk varırsın. Ana kaleye geç ile dönersin.",
    ],
    ["🐉", "Adadan yaratık öldür", "Adanın çevresindeki yaratıklarla adadan savaşabilirsin; ödül ana kalene gider."],
    [
      "🛡️",
      "Ada saldırı alır",
      `Diğer oyuncular adana saldırabilir. Adayı yalnız oraya gönderilen destek askerleri savunur; destek yoksa senin askerin ölmez, ordun ana kalende kalır. Kazanan yalnız ada deposundan alır; deponun %${koru}'si hep korunur. Kalenin kalkanı ve ittifak kalkanı adanı da korur.`,
    ],
    [
      "👁️",
      "Gözcü ve destek",
      "Gözcü engeli takılıysa gözcüler adandan da geri döner. Adanın alacağı destek, Destek Merkezinin büyüklüğü kadardır; ittifak arkadaşların da gönderebilir.",
    ],
  ];
};

export function bvAdaBilgi(): void {
  pencereAc(
    "bvabil",
    () => ({
      ad: "Adalar",
      amblem: "gorsel/ada/ik-adalar.webp",
      ic: liste(maddeler().map(([simge, ad, yazi]) => satir({ resim: h`<i>${simge}</i>`, ad, yazi }))),
    }),
    {},
    { tam: true },
  );
}

declare global {
  interface Window {
    /** The islands' help. */
    bvAdaBilgi?: typeof bvAdaBilgi;
  }
}
