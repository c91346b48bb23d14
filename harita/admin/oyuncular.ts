// Players, found by number, name or place, each with everything that can be done about him.
import { BV } from "../core/bv";
import type { OyuncuSatiri, Yanit } from "../core/sozlesme";
import { h, type Isaret } from "../shell/isaret";
import { oyuncuAvatar } from "../shell/oyuncu";
import { type Dugme, dugme, yazilan } from "../shell/parca";
import { aramaCiz, aranan, bolum, formAcKapa, git, notCiz, yonHal } from "./cerceve";
import { GERI_FORMU, GERI_ISLERI } from "./geri-yukle";
import { FORMLAR, type FormAdi, formCiz, ISLER } from "./oyuncu-isleri";
import { bitisYaz, kalanGun, sayiYaz, zamanSoz } from "./yazi";

/** In one line what everybody should know before he does anything. */
function durumu(o: OyuncuSatiri): string {
  return [
    o.yasak && `⛔ Yasaklı — ${bitisYaz(o.yasakBitis)}`,
    o.tatil && `🏖️ Donduruldu (tatil) — ${bitisYaz(o.tatilBitis)}`,
    o.susturBitis && `🔇 Sohbet engeli — ${bitisYaz(o.susturBitis)}`,
  ]
    .filter(Boolean)
    .join(" · ");
}
const yuklenenResim = ({ resim }: OyuncuSatiri): boolean => !!resim && !resim.startsWith("av-");

/** [action or form, label, colour, shown when] */
type DugmeSatiri = readonly [is: string, ad: string, tur?: Dugme["tur"], varMi?: (o: OyuncuSatiri) => boolean];
const DUGMELER: readonly DugmeSatiri[] = [
  ["detay", "📋 Ayrıntılar"],
  ["ver", "💰 Kaynak gönder / al"],
  ["ep", "✉ E-posta değiştir", "sakin", (o) => o.eposta],
  ["resim", "Resmi kaldır", "tehlike", yuklenenResim],
  ["yasakKaldir", "Yasağı kaldır", "sakin", (o) => !o.yonetici && o.yasak],
  ["yasak", "Yasakla", "tehlike", (o) => !o.yonetici && !o.yasak],
  ["isim", "✏️ İsim değiştir", "sakin"],
  ["geri", "⏪ Geri yükle", "sakin"],
  ["sifre", "🔑 Şifre değiştir", "sakin", (o) => o.eposta && !o.yonetici],
  ["sus", "🔇 Sohbet engeli", "tehlike", (o) => !o.yonetici],
  ["don", "❄️ Dondur", "tehlike", (o) => !o.yonetici],
  ["isinla", "🌀 Işınlat (rastgele)", "sakin", (o) => typeof o.x === "number"],
];
const TUM_FORMLAR: typeof FORMLAR = { ...FORMLAR, geri: GERI_FORMU };

function kart(o: OyuncuSatiri): Isaret {
  const yer = typeof o.x === "number" && ` · 📍 ${BV.koorGos(o.x, o.y)}`;
  const durum = durumu(o);
  const gorunen = DUGMELER.filter(([, , , varMi]) => !varMi || varMi(o));
  return h`<article class="yo ${(o.yasak || o.tatil) && "ys"}" id="yo${o.id}" data-kim="${o.id}">
    <header>${oyuncuAvatar(o)}<div><b>${o.ad ? yazilan(o.ad) : "(kalesiz)"}</b> <span>ID ${BV.oyuncuNo(o.id)}</span>${o.yonetici && " 🛠"}${
      o.yasak && h` <em>YASAKLI · ${o.yasakBitis ? `${kalanGun(o.yasakBitis)} gün kaldı` : "süresiz"}</em>`
    }
      <small>Sv ${o.sv} · ⚔ ${sayiYaz(o.guc)}${o.ittifak && h` · ${yazilan(`[${o.ittifak}]`)}`}${yer} · ${o.eposta ? h`✉ ${o.epostaAd ? yazilan(o.epostaAd) : "e-postalı"}` : "e-postasız"}</small>
      <small>💎 ${sayiYaz(o.elmas)} · Demir ${sayiYaz(o.dem)} · Lav ${sayiYaz(o.ate)} · Gümüş ${sayiYaz(o.gum)}</small>
      <small>Son giriş ${zamanSoz(o.son)} · kayıt ${zamanSoz(o.olusturma)}</small></div></header>
    ${durum && h`<p class="p-uyari">${durum}</p>`}
    <div class="isler">${gorunen.map(([is, ad, tur]) => dugme(ad, Object.hasOwn(TUM_FORMLAR, is) ? { is: "form", veri: { form: is }, tur } : { is, tur }))}</div>
    ${(Object.keys(TUM_FORMLAR) as FormAdi[]).map((ad) => formCiz(ad, o, TUM_FORMLAR))}</article>`;
}

export const oyuncu = bolum<Yanit<"GET /yonetim/oyuncu">>({
  getir: () => BV.yonetim(`oyuncu?q=${encodeURIComponent(yonHal().aramaYazi)}`),
  ciz: ({ oyuncular = [] }) =>
    h`${aramaCiz("ID, ad ya da koordinat (8025-4279)", yonHal().aramaYazi)}${
      oyuncular.length ? h`<div class="p-liste">${oyuncular.map(kart)}</div>` : notCiz("Bulunamadı")
    }`,
  eylemler: {
    ara: (e) => git({ aramaYazi: aranan(e) }),
    form(e, _, p) {
      const ad = `${e.dataset.form}-${e.closest<HTMLElement>("[data-kim]")!.dataset.kim}`;
      formAcKapa(ad);
      p.ciz();
      document.getElementById(`yf-${ad}`)?.scrollIntoView({ block: "nearest", behavior: "smooth" });
    },
    ...Object.fromEntries(
      Object.entries({ ...ISLER, ...GERI_ISLERI }).map(([ad, is]) => [
        ad,
        (e: HTMLElement, { oyuncular }: Yanit<"GET /yonetim/oyuncu">) => {
          const kart = e.closest<HTMLElement>("[data-kim]")!;
          const o = oyuncular.find(({ id }) => String(id) === kart.dataset.kim);
          return o && is(o, e, kart);
        },
      ]),
    ),
  },
});
