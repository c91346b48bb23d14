// The state of the game at a glance, and the players behind each figure.
import { BV } from "../core/bv";
import { aynen } from "../core/dil";
import type { Yanit } from "../core/sozlesme";
import { kepGunu } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { oyuncuAvatar } from "../shell/oyuncu";
import { satir } from "../shell/parca";
import { bolum, git, notCiz, oyuncuAc, yonHal } from "./cerceve";
import { gunlukCizelge } from "./cizelge";
import { etiketYaz, type Kart, kartlar, kimYaz, kucuk, noktali, suzgec, yonSimge } from "./kart";
import { saatYaz, sayiYaz, sureMetni, zamanSoz, zamanYaz } from "./yazi";

type Ozet = Yanit<"GET /yonetim/ozet">;
type Liste = Yanit<"GET /yonetim/liste">["liste"];
type ListeSatiri = Liste[number];

/** Opens the list behind a card; "#ittifak" is a section. */
function listeAc(k: string, ad: string): void {
  const { bolum: simdiki, listeDonus } = yonHal();
  if (k === "#ittifak") git({ bolum: "ittifak" });
  else git({ listeTur: k, listeAd: ad, listeDonus: simdiki === "liste" ? listeDonus : simdiki, bolum: "liste" });
}
const kartAc = (e: HTMLElement) => listeAc(e.dataset.k!, e.dataset.ad!);

export const calismaYaz = (sn: number): string => `${Math.floor(sn / 86_400)} g ${Math.floor((sn % 86_400) / 3600)} sa`;

export const pano = bolum<[Yanit<"GET /yonetim/pano">, Ozet]>({
  getir: () => Promise.all([BV.yonetim("pano"), BV.yonetim("ozet")]),
  ciz([{ ust, seri, sunucu }, o]) {
    const kart = (resim: string, emoji: string, ad: string, deger: string, k: string, renk?: Kart["renk"]): Kart => ({
      simge: yonSimge(resim, emoji),
      ad,
      deger,
      k,
      renk,
      is: "liste",
    });
    return h`${kartlar([
      kart("p-cevrim", "🟢", "Şu an çevrimiçi", sayiYaz(o.simdi), "simdi", "iyi"),
      kart("p-giren", "🚪", "Bugün giren", sayiYaz(o.gun), "gun"),
      kart("p-hafta", "📅", "Son 7 gün giren", sayiYaz(ust.hafta), "hafta"),
      kart("p-yeni", "👤", "Bugün yeni kayıt", sayiYaz(o.yeni), "yeni"),
      kart("p-hesap", "👥", "Toplam hesap", sayiYaz(o.hesap), "hesap"),
      kart("p-eposta", "✉️", "E-postalı (kayıtlı) hesap", sayiYaz(o.eposta), "eposta", "iyi"),
      kart("p-kalkan", "🛡️", "İttifak / açık kalkan", `${sayiYaz(ust.ittifak)} / ${sayiYaz(ust.kalkan)}`, "#ittifak"),
      kart(
        "p-sefer",
        "🚩",
        "Yoldaki sefer / bekleyen Brenvald",
        `${sayiYaz(o.sefer)} / ${sayiYaz(ust.brenvald)}`,
        "sefer",
      ),
      kart(
        "p-elmas",
        "💎",
        "Ödeyen oyuncu / toplam elmas",
        `${sayiYaz(ust.odeyen)} / ${sayiYaz(ust.gelirTop)}`,
        "odeme",
        "vurgu",
      ),
      kart("p-cikan", "🚪", "Bugün çıkan", sayiYaz(o.cikan), "cikan"),
      kart("p-magaza", "🏪", "Bugün mağaza alımı", sayiYaz(o.satin), "satin"),
      kart("p-yasak", "🚫", "Yasaklı / dondurulan", sayiYaz(o.yasak), "yasak", "kotu"),
    ])}
    <div class="cizelgeler">${gunlukCizelge("👥 Günlük aktif oyuncu", seri.aktif, "#7cc4ff")}${gunlukCizelge("🆕 Yeni kayıt", seri.yeni, "#7be08a")}${gunlukCizelge("💳 Play satışı (elmas)", seri.gelir, "#f3c95b", " 💎")}${gunlukCizelge("⚔️ Oyuncu savaşı", seri.savas, "#ff8a65")}</div>
    <div class="yo"><b>🖥 Sunucu</b><small>${[
      `Sürüm ${sunucu.surum}`,
      `çalışma ${calismaYaz(sunucu.calisma)}`,
      `bellek ${sunucu.bellek} MB`,
      `cevapsız mail ${sayiYaz(o.mesaj)}`,
      `şikâyetli resim ${sayiYaz(o.sikayet)}`,
      `yasaklı ${sayiYaz(o.yasak)}`,
    ].join(" · ")}</small></div>`;
  },
  eylemler: { liste: kartAc, gun: (e) => bilgi(e.dataset.yazi!) },
});

/** [label, field, is there a list behind it] */
const SAYILAR: readonly [ad: string, alan: keyof Ozet, listeli?: true][] = [
  ["Şu an oyunda (15 dk)", "simdi", true],
  ["Bugün giren", "gun", true],
  ["Bugün çıkan", "cikan", true],
  ["Bugün yeni üye", "yeni", true],
  ["Bugün VIP alan", "vip", true],
  ["Bugün kristal alan", "kristal", true],
  ["Bugün mağaza alımı", "satin", true],
  ["Bugün elmas ödemesi", "odeme", true],
  ["Toplam hesap", "hesap", true],
  ["Haritada kale", "kale"],
  ["E-postalı hesap", "eposta", true],
  ["Yoldaki sefer", "sefer"],
  ["İttifak kulesi", "kule"],
  ["Yüklenen fotoğraf", "foto"],
  ["Cevap bekleyen mesaj", "mesaj"],
  ["Şikâyetli resim", "sikayet"],
  ["Yasaklı / dondurulan hesap", "yasak", true],
];
export const ozet = bolum<Ozet>({
  getir: () => BV.yonetim("ozet"),
  ciz: (o) =>
    h`<div class="sayilar">${SAYILAR.map(([ad, alan, listeli]) => {
      const ic = h`<b>${sayiYaz(o[alan])}</b><small>${listeli ? `${ad} ›` : ad}</small>`;
      return listeli ? h`<button data-is="liste" data-k="${alan}" data-ad="${ad}">${ic}</button>` : h`<div>${ic}</div>`;
    })}</div>`,
  eylemler: { liste: kartAc },
});

// --- The players behind a figure -------------------------------------------------------------------------------------

const CEVRIMICI_MS = 15 * 60_000;
const EN_COK = 300;

type Ayrinti = NonNullable<ListeSatiri["ayr"]>;
/** What he has done today; whether he is still here colours the first line. */
export function etkinligi({ son, ot, sv, itt, kayitli, n, sn }: Ayrinti, eposta: string, simdi = Date.now()) {
  const oyunda = simdi - son < CEVRIMICI_MS;
  const [simdiki, ...onceki] = ot ?? [];
  const hal = noktali(
    oyunda ? "🟢 Oyunda" : "🔴 Çıktı",
    `Sv ${sv}`,
    etiketYaz(itt),
    kayitli ? !eposta && "✉ kayıtlı" : "⚠️ kayıtsız",
  );
  // His time is marked: in a rally's row "çıkış 3:20" tells what is left until it leaves.
  const oturum = simdiki
    ? `Giriş ${saatYaz(simdiki[0])} · ${oyunda ? `son işlem ${saatYaz(simdiki[1])}` : `çıkış ${aynen(saatYaz(simdiki[1]))}`} · bu oturum ${sureMetni(simdiki[1] - simdiki[0])}`
    : `Son görülme ${zamanSoz(son)}`;
  const gun = [
    `Son 24 saat: ${n} giriş`,
    `toplam ${sureMetni(1000 * sn)}`,
    onceki.length > 0 && `önceki: ${onceki.map((o) => o.map(saatYaz).join("–")).join(", ")}`,
  ];
  return { oyunda, hal, oturum, gun: gun.filter(Boolean).join(" · ") };
}

function oyuncuSatiri({ id, ad, resim, eposta, ayr, ek, zaman }: ListeSatiri): Isaret {
  const e = ayr && etkinligi(ayr, eposta);
  return satir({
    resim: oyuncuAvatar({ id, ad: ad || "(kalesiz)", resim, ...(ayr && { sv: ayr.sv }) }),
    ad: kimYaz(id, ad),
    yazi: h`${eposta && h`<span class="iyi" data-cevirme>✉ ${eposta}</span>\n`}${
      e
        ? h`<span class="${e.oyunda ? "iyi" : "dikkat"}">${e.hal}</span>\n${e.oturum}\n${e.gun}`
        : [ek, zamanYaz(zaman)].filter(Boolean).join(" · ")
    }`,
    son: "›",
    is: "oyuncu",
    veri: { id },
  });
}
/** Whatever can be read in his row finds him: "[KRT]" and "kayıtsız" too. */
const aranan = (s: ListeSatiri): string =>
  kucuk(
    String(oyuncuSatiri(s))
      .replace(/<[^>]*>/g, " ")
      .replace(/\s+/g, " "),
  );

/** What is typed belongs to the list on the screen. */
const suzulen = new WeakMap<object, string>();

export const liste = bolum<{ liste: Liste }>({
  async getir() {
    const { listeTur, listeDonus } = yonHal();
    const yanit = await BV.yonetim(`liste?tur=${encodeURIComponent(listeTur)}`);
    // The dashboard's card counts everybody who pays, the summary's today's payments alone.
    if (listeTur !== "odeme" || listeDonus !== "ozet") return yanit;
    return { liste: (yanit.liste ?? []).filter(({ zaman }) => kepGunu(zaman) === kepGunu()) };
  },
  ciz(veri) {
    const hepsi = veri.liste ?? [];
    const yazi = suzulen.get(veri) ?? "";
    const gorunen = hepsi.filter((s) => aranan(s).includes(yazi));
    const sayi = `${sayiYaz(hepsi.length)}${hepsi.length >= EN_COK ? " (son 300)" : ""}`;
    return h`<div class="ust"><button class="dg sakin" data-is="geri">← Geri</button><h3>${`${yonHal().listeAd} · ${sayi}`}</h3></div>
      ${suzgec("Bu listede ara (ad, ID, e-posta)")}
      ${gorunen.length ? h`<div class="p-liste">${gorunen.map(oyuncuSatiri)}</div>` : notCiz("Kimse yok")}`;
  },
  eylemler: {
    geri: () => git({ bolum: yonHal().listeDonus || "pano" }),
    suz: (e, veri) => void suzulen.set(veri, kucuk((e as HTMLInputElement).value)),
    oyuncu: (e) => oyuncuAc(Number(e.dataset.id)),
  },
});

// --- Who pays, and who has much --------------------------------------------------------------------------------------

type Ekonomi = Yanit<"GET /yonetim/ekonomi">;
const EKONOMI: readonly [k: keyof Ekonomi, baslik: string, ek: string][] = [
  ["odeyen", "💳 Son 30 günde en çok ödeyen (Play elması)", " 💎"],
  ["elmas", "💎 En çok elması olan", ""],
  ["kaynak", "📦 En çok kaynağı olan (Demir + Lav)", ""],
];
export const ekonomi = bolum<Ekonomi>({
  getir: () => BV.yonetim("ekonomi"),
  ciz: (veri) =>
    h`<p class="p-not">Satırlara dokununca oyuncu ayrıntısı açılır. Olağan dışı artışlar Güvenlik › Şüphe sekmesinde.</p>
    <div class="sutunlar">${EKONOMI.map(
      ([k, baslik, ek]) =>
        h`<section><h3>${baslik}</h3>${
          veri[k]?.length
            ? veri[k].map(({ id, ad, sv, n, deger }, i) =>
                satir({
                  ad: h`${`${i + 1}. `}${kimYaz(id, ad, "Oyuncu")}`,
                  yazi: [sv && `Sv ${sv}`, n && `${n} satış`].filter(Boolean).join(" · "),
                  son: `${sayiYaz(deger)}${ek}`,
                  is: "oyuncu",
                  veri: { id },
                }),
              )
            : notCiz("Kayıt yok")
        }</section>`,
    )}</div>`,
  eylemler: { oyuncu: (e) => oyuncuAc(Number(e.dataset.id), "para") },
});
