// The news of a version: to the mailbox in the game, or by e-mail, each player in his own language.

import { BV } from "../core/bv";
import { cevir } from "../core/dil";
import { HABER_ADRESI } from "../core/kurulum";
import type { Yanit } from "../core/sozlesme";
import { isim } from "../core/yardimci";
import { DILLER } from "../dil/diller";
import { h, type Isaret, vurgulu } from "../shell/isaret";
import { satirlar } from "../shell/parca";
import { pencereAc } from "../shell/pencere";
import { hataBildir, yap } from "./cerceve";
import { type Girilen, girilen, haberHediyesi, KAYNAKLAR, kaynakAlanlari, kaynakYazisi } from "./form";
import { sayiYaz, zamanYaz } from "./yazi";

export type Durum = Extract<Yanit<"GET /yonetim/guncelleme-posta">, { oyunKisi: number }>;

/** Languages as a Turkish list names them. */
const DIL_ADI: Record<string, string> = {
  tr: "Türkçe",
  en: "İngilizce",
  de: "Almanca",
  es: "İspanyolca",
  fr: "Fransızca",
  ru: "Rusça",
  ar: "Arapça",
  hi: "Hintçe",
  zh: "Çince",
  ko: "Korece",
  th: "Tayca",
  ja: "Japonca",
  pt: "Portekizce",
  id: "Endonezce",
  vi: "Vietnamca",
  it: "İtalyanca",
  pl: "Lehçe",
  zt: "Geleneksel Çince",
  ms: "Malayca",
  nl: "Felemenkçe",
  sv: "İsveççe",
  uk: "Ukraynaca",
  tl: "Filipince",
  "?": "bilinmiyor (TR + EN)",
};
const BILINMEYEN = "Dili bilinmeyen (TR + EN)";

const gecmisi = (k: Durum["kampanya"][number]): Isaret => {
  const gitti = `${k.kanal === "oyun" ? "📬" : "📧"} ${k.surum || ""} · ${sayiYaz(k.giden)} / ${sayiYaz(k.kisi)} gitti`;
  const hediye = kaynakYazisi(k.hediye ?? {}, "+");
  return h`<div class="p-rakam"><span>${`${gitti}${k.hatali > 0 ? ` · ${sayiYaz(k.hatali)} hatalı` : ""}`}</span><small>${[hediye, zamanYaz(k.zaman)].filter(Boolean).join(" · ")}</small></div>`;
};

/** The enter key presses none of them. */
const secim = (yazi: string, is: string, sinif: string): Isaret =>
  h`<button type="button" class="${sinif}" data-is="${is}">${yazi}</button>`;
export function haberFormu({ oyunKisi, dil = [], gunluk, kampanya = [] }: Durum): Isaret {
  const epostali = dil.reduce((t, { n }) => t + n, 0);
  const diller = dil.map(({ dil: kod, n }) => `${DIL_ADI[kod] ?? kod} ${n}`).join(", ");
  return h`<section><h3>📢 Güncelleme haberi</h3><form class="p-form yo" id="yonhaber" novalidate>
    ${secim("📬 Oyun içi mesaj gönder (herkese)", "haberOyun", "bv-altin")}${secim("📧 E-posta gönder (e-postası olanlara)", "haberPosta", "bv-altin")}
    <p class="p-yazi">${vurgulu(`Oyun içi: haritadaki herkesin oyundaki Posta kutusuna, kendi dilinde gider (hediye aynı mesajda). E-posta: kayıtlı e-posta adresine ${isim(HABER_ADRESI)} adresinden gider (hediye oyun içi postaya ayrıca düşer).`)}</p>
    <span>Hediye (isteğe bağlı, iki seçenekte de oyunda verilir):</span>${kaynakAlanlari()}
    <div class="p-alan"><label><span>Önizleme dili</span><select name="dil" data-cevirme>${Object.entries(DILLER).map(([k, ad]) => h`<option value="${k}">${ad}</option>`)}<option value="?">${cevir(BILINMEYEN)}</option></select></label></div>
    <div class="isler">${secim("👁 E-postayı gör", "epostaGor", "dg sakin")}${secim("👁 Oyun içi mesajı gör", "oyunGor", "dg sakin")}</div>
    <p class="p-yazi durum">Oyun içi alacak <b>${sayiYaz(oyunKisi)}</b> kişi<br>E-postası olan <b>${sayiYaz(epostali)}</b> kişi${diller && ` · ${diller}`}<br>Bugün gönderilebilecek: <b>${sayiYaz(gunluk?.kalan)}</b>${` (günde ${sayiYaz(gunluk?.sinir)}, şifre kodlarına ${sayiYaz(gunluk?.yedek)} ayrılır; kalan yarın kendiliğinden gider)`}</p>
    ${kampanya.map(gecmisi)}</form></section>`;
}

/** The window over which a preview lies; what stands in it is shown as players will see it. */
function onizle(ad: string, ic: Isaret): void {
  pencereAc(
    "bvonizle",
    () => ({
      ad,
      ic: h`<div class="onizleme" data-cevirme="1">${ic}</div>`,
      alt: h`<button class="dg kp">Kapat</button>`,
    }),
    {},
    { tam: true, sinif: "bvonizle" },
  );
}
export async function haberGor(e: HTMLElement, kanal?: "oyun"): Promise<void> {
  const f = girilen(e.closest("form")!);
  if (!f) return;
  const hediye = Object.entries(haberHediyesi(f)).map(([k, n]) => `&${k}=${n}`);
  try {
    const yanit = await BV.yonetim(
      `guncelleme-posta?${kanal ? "kanal=oyun&" : ""}gor=${encodeURIComponent(f.dil || "tr")}${hediye.join("")}`,
    );
    if ("html" in yanit)
      // The document is a world of its own in which nothing runs.
      onizle(
        "📧 E-posta",
        h`<p><b>${cevir("Konu:")} </b>${yanit.konu}</p><iframe sandbox srcdoc="${yanit.html}" title="${yanit.konu}"></iframe>`,
      );
    else if ("baslik" in yanit)
      onizle("📬 Oyun içi mesaj", h`<p><b>${yanit.baslik}</b></p><p>${satirlar(yanit.govde)}</p>`);
  } catch (hata) {
    hataBildir(hata);
  }
}

interface Kanal {
  kanal?: "oyun";
  soru: string;
  nasil: string;
  oldu: (y: Yanit<"POST /yonetim/guncelleme-posta">) => string;
}
export const OYUN: Kanal = {
  kanal: "oyun",
  soru: "kişiye oyun içi güncelleme mesajı gönderilsin mi?",
  nasil: "Her oyuncuya kendi dilinde, oyundaki Posta kutusuna gider.",
  oldu: ({ kisi, hediyeKisi = 0 }) =>
    `📬 ${sayiYaz(kisi)} kişiye oyun içi mesaj gitti${hediyeKisi > 0 ? " · 🎁 hediyeli" : ""}`,
};
export const EPOSTA: Kanal = {
  soru: "kişiye güncelleme e-postası gönderilsin mi?",
  nasil: "Her oyuncuya kendi dilinde gider.",
  oldu: ({ kisi, hediyeKisi = 0 }) =>
    `📧 ${sayiYaz(kisi)} kişi sıraya alındı${hediyeKisi > 0 ? ` · 🎁 ${sayiYaz(hediyeKisi)} kişiye hediye` : ""}`,
};

/** Counts, asks, and sends the gift that the question named. */
export async function haberGonder(
  e: HTMLElement,
  { kanal, soru, nasil, oldu }: Kanal,
  sonra: () => unknown,
): Promise<void> {
  const form = e.closest("form")!;
  const ek = kanal && { kanal };
  try {
    const { kisi } = await BV.yonetim("guncelleme-posta", { onizle: true, ...ek });
    const f: Girilen | null = form.isConnected ? girilen(form) : null;
    if (!f) return;
    const hediye = haberHediyesi(f);
    const yazi = kaynakYazisi(hediye);
    await yap({
      soru: [
        `${sayiYaz(kisi)} ${soru}`,
        nasil,
        yazi ? `Hediye: ${yazi}` : "Hediye yok",
        "Bu işlem geri alınamaz.",
      ].join("\n"),
      evet: "Gönder",
      gonder: () => BV.yonetim("guncelleme-posta", { ...hediye, ...ek }),
      oldu,
      sonra() {
        for (const [k] of KAYNAKLAR) form.querySelector<HTMLInputElement>(`[name=${k}]`)!.value = "";
        sonra();
      },
    });
  } catch (hata) {
    hataBildir(hata);
  }
}
