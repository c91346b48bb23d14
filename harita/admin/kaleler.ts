// Which castles rise, and how high the others stand.
import { BV } from "../core/bv";
import type { Yanit } from "../core/sozlesme";
import { h, type Isaret } from "../shell/isaret";
import { oyuncuAvatar } from "../shell/oyuncu";
import { satir, secenekler } from "../shell/parca";
import { bolum, git, type Hal, hatirla, notCiz, oyuncuAc, yonHal } from "./cerceve";
import { etiketYaz, type Kart, kartlar, kimYaz, kucuk, noktali, suzgec, yonSimge } from "./kart";
import { sayiYaz, zamanSoz, zamanYaz } from "./yazi";

type Kaleler = Yanit<"GET /yonetim/kale">;
type KaleSatiri = Kaleler["liste"][number];
type Donem = Hal["kaleDonem"];

const DONEMLER: [Donem, string][] = [
  ["gun", "Bugün"],
  ["hafta", "Bu hafta"],
  ["ay", "30 gün"],
  ["yapim", "🔨 Yapımda"],
  ["hepsi", "Tümü"],
];

/** "1 g 1 sa", "2 sa 5 dk", "59 dk" */
function kalanYaz(ms: number): string {
  const dk = Math.max(0, Math.round(ms / 60_000));
  if (dk >= 1440) return `${Math.floor(dk / 1440)} g ${Math.floor((dk % 1440) / 60)} sa`;
  return dk >= 60 ? `${Math.floor(dk / 60)} sa ${dk % 60} dk` : `${dk} dk`;
}
/** What has happened to a castle, or is happening: its badge and the words behind it. */
export function yukselisi(k: KaleSatiri, simdi = Date.now()): { cip: string; yazi: string; yapim?: true } | null {
  const { sv, eski = 0, yeni, bitis, n = 0, zaman } = k;
  if (yeni) {
    const cip = `▲ Sv ${eski} → ${yeni}${yeni - eski > 1 ? ` +${yeni - eski}` : ""}`;
    return { cip, yazi: `${zamanYaz(zaman, simdi)}${n > 1 ? ` · ${n} kez` : ""}` };
  }
  if (bitis) {
    const yazi = bitis > simdi ? `${kalanYaz(bitis - simdi)} kaldı` : "bitti, oyuncu girince işlenir";
    return { cip: `🔨 Sv ${sv} → ${sv + 1}`, yazi, yapim: true };
  }
  return n ? { cip: `▲ ${n} kez`, yazi: `son ${zamanSoz(zaman, simdi)} (7 gün)` } : null;
}

function kaleSatiri(k: KaleSatiri): Isaret {
  const olay = yukselisi(k);
  const yeri = k.x !== undefined && k.x !== null && `📍 ${BV.koorGos(k.x, k.y)}`;
  return satir({
    resim: oyuncuAvatar({ ...k, ad: k.ad || "?" }),
    ad: kimYaz(k.id, k.ad),
    yazi: h`${noktali(`🏰 Sv ${k.sv}`, etiketYaz(k.ittifak), yeri, `son giriş ${zamanSoz(k.son)}`)}${
      olay && h`\n<em class="cip ${olay.yapim ? "yapim" : ""}">${olay.cip}</em> ${olay.yazi}`
    }`,
    son: "›",
    is: "oyuncu",
    veri: { id: k.id },
  });
}
const aranan = ({ id, ad }: KaleSatiri): string => `${kucuk(ad)} ${BV.oyuncuNo(id)}`;

export const kale = bolum<Kaleler>({
  getir() {
    const { kaleDonem, kaleSeviye } = yonHal();
    return BV.yonetim(`kale?d=${kaleDonem}${kaleSeviye ? `&sv=${kaleSeviye}` : ""}`);
  },
  ciz({ ozet: o, dagilim, liste }) {
    const { kaleDonem, kaleSeviye, kaleAra } = yonHal();
    const kart = (k: Donem, simge: Isaret, ad: string, n: number, renk: Kart["renk"], ek?: string): Kart => ({
      k,
      simge,
      ad,
      deger: sayiYaz(n),
      renk,
      ek,
      is: "donem",
      secili: k === kaleDonem,
    });
    const gorunen = (liste ?? []).filter((k) => aranan(k).includes(kucuk(kaleAra)));
    const kayitsiz = kaleDonem !== "hepsi" && kaleDonem !== "yapim" && !o.ilk;
    return h`${kartlar([
      kart("gun", yonSimge("p-kyuk", "🏰"), "Bugün yükselten", o.bugunKisi, "iyi", `▲ +${sayiYaz(o.bugunSv)} seviye`),
      kart(
        "hafta",
        yonSimge("p-hafta", "📅"),
        "Bu hafta yükselten",
        o.haftaKisi,
        "iyi",
        `▲ +${sayiYaz(o.haftaSv)} seviye`,
      ),
      kart("yapim", yonSimge("p-kyapim", "🔨"), "Şu an yükseltmede", o.yapim, "dikkat"),
      kart("hepsi", yonSimge("p-kale", "🏰"), "Toplam kale", o.kale, "vurgu"),
    ])}
    ${secenekler(DONEMLER, kaleDonem, "donem")}
    <div class="yo seviyeler"><b>🏰 Seviyelere göre kaleler</b> <small>(dokun: yalnız o seviye)</small><div>${(
      dagilim ?? []
    ).map(
      ({ sv, n }) =>
        h`<button data-is="seviye" data-sv="${sv}" aria-current="${sv === kaleSeviye ? "true" : "false"}">${`Sv ${sv}`} <b>${sayiYaz(n)}</b></button>`,
    )}${kaleSeviye > 0 && h`<button data-is="seviye" data-sv="0">✕ Hepsi</button>`}</div></div>
    ${suzgec("Bu listede ara (ad, ID)", kaleAra)}
    ${kayitsiz && h`<p class="p-not">Yükseltme kaydı bu sunucu sürümüyle başladı; ilk yükseltmeden sonra burada görünür.</p>`}
    ${gorunen.length ? h`<div class="p-liste">${gorunen.map(kaleSatiri)}</div>` : notCiz("Kayıt yok")}`;
  },
  eylemler: {
    donem: (e) => git({ kaleDonem: e.dataset.k as Donem }),
    seviye(e, { liste }) {
      const kaleSeviye = Number(e.dataset.sv);
      const { kaleDonem } = yonHal();
      // Nobody has risen in this time: whoever asks for a level wants to see its castles.
      const bos = kaleSeviye > 0 && !liste?.length && ["gun", "hafta", "ay"].includes(kaleDonem);
      git({ kaleSeviye, ...(bos && { kaleDonem: "hepsi" }) });
    },
    suz: (e) => hatirla({ kaleAra: (e as HTMLInputElement).value.trim() }),
    oyuncu: (e) => oyuncuAc(Number(e.dataset.id)),
  },
});
