// Everything that the server keeps of one player, to read.
import { BV } from "../core/bv";
import { BINA_ADI, birimMi } from "../core/kural/birlikler";
import type { OyuncuDetayi } from "../core/sozlesme";
import { h, type Isaret } from "../shell/isaret";
import { oyuncuAvatar } from "../shell/oyuncu";
import { koorKopyala } from "../shell/pano";
import { bos, dugme, secenekler, yazilan } from "../shell/parca";
import { bolum, git, type Hal, ozeteDon, satirCiz, tabloCiz, yonHal } from "./cerceve";
import { esyaAdi } from "./esya-adi";
import { ayrintiYaz } from "./kart";
import { aniOku, saatYaz, sayiYaz, sureMetni, tarihYaz, zamanSoz, zamanYaz } from "./yazi";

const BINALAR: Partial<Record<string, string>> = { ...BINA_ADI, kule: "Gözcü Kulesi", destek: "Destek Merkezi" };
const binaAdi = (k: string): string => BINALAR[k] ?? k;
const birimAdi = (k: string): string => (birimMi(k) ? BV.AD[k] : k);
const kisim = (baslik: string, ic: Isaret): Isaret => h`<section><h3>${baslik}</h3>${ic}</section>`;
const satirlari = <S>(liste: readonly S[] | undefined, ciz: (s: S) => Isaret, yoksa: string): Isaret =>
  liste?.length ? h`${liste.map(ciz)}` : bos(yoksa);

const suresi = ({ giris, son }: OyuncuDetayi["oturum"][number]): number => aniOku(son) - aniOku(giris);

type Gorunum = Hal["detayGorunum"];
const GORUNUMLER: Record<Gorunum, readonly [ad: string, ciz: (o: OyuncuDetayi) => Isaret]> = {
  kale: [
    "🏰 Kale",
    (o) => h`<div class="kisimlar">${kisim(`Binalar · Kale Sv ${o.kale}`, tabloCiz(o.bina, binaAdi))}
      ${kisim("Ordu (kalede)", tabloCiz(o.ordu, birimAdi))}
      ${kisim("Dışarıda", tabloCiz(o.disarda, birimAdi))}
      ${kisim("Yaralı (hastanede)", tabloCiz(o.yarali, birimAdi))}
      ${kisim("Çanta", tabloCiz(o.canta, esyaAdi))}
      ${o.komutan && kisim("Komutan", satirCiz(o.komutan.gorunum === "kralice" ? "👑 Kraliçe" : "👑 Kral", `Sv ${o.komutan.sv}`))}</div>`,
  ],
  hareket: [
    "🕒 Hareket",
    ({ oturum = [] }) =>
      kisim(
        `Son 7 gün · ${oturum.length} giriş · toplam ${sureMetni(oturum.reduce((t, o) => t + suresi(o), 0))}`,
        satirlari(
          oturum,
          (o) => satirCiz(`${tarihYaz(o.giris, "short")} → ${saatYaz(o.son)}`, sureMetni(suresi(o))),
          "Kayıt yok (giriş kaydı 1.17.17 sunucusuyla başladı)",
        ),
      ),
  ],
  savas: [
    "⚔️ Savaş",
    ({ savas }) =>
      satirlari(
        savas,
        (s) =>
          h`<button class="p-satir" data-is="rakip" data-id="${s.karsiId}"><span class="yazi"><b class="${s.kazandi ? "iyi" : "kotu"}">${s.kazandi ? "🏆" : "💥"} ${s.saldiran ? "Saldırdı →" : "Saldırıya uğradı ←"} ${yazilan(s.karsiAd)}</b><small>kayıp ${sayiYaz(s.kayip)} · rakip ${sayiYaz(s.kayipKarsi)}${s.ganimet ? ` · ganimet ${sayiYaz(s.ganimet)}` : ""} · ${zamanYaz(s.zaman)}</small></span></button>`,
        "Savaş kaydı yok (kayıt 1.17.17 sunucusuyla başladı)",
      ),
  ],
  para: [
    "💎 Para",
    ({ odeme, magaza }) =>
      h`<div class="kisimlar">${kisim(
        "Elmas ödemeleri (Play)",
        satirlari(
          odeme,
          (s) => satirCiz(`${s.urun}${s.deneme ? " (deneme)" : ""}`, `+${sayiYaz(s.elmas)} 💎 · ${zamanYaz(s.zaman)}`),
          "Ödeme yok",
        ),
      )}${kisim(
        "Mağaza alımları",
        satirlari(magaza, (s) => satirCiz(s.ad, `${sayiYaz(s.elmas)} 💎 · ${zamanYaz(s.zaman)}`), "Alım yok"),
      )}</div>`,
  ],
  yonetim: [
    "🛠 Yönetim",
    ({ yonetim }) =>
      satirlari(
        yonetim,
        (s) =>
          satirCiz(
            h`${s.ne}${s.ayrinti && h` · ${ayrintiYaz(s.ne, s.ayrinti)}`}`,
            h`${yazilan(s.kim ?? "")} · ${zamanYaz(s.zaman)}`,
          ),
        "Bu oyuncuya yönetim işlemi yapılmamış",
      ),
  ],
};

function kimlik(o: OyuncuDetayi): Isaret {
  const yer = typeof o.x === "number" && BV.koorGos(o.x, o.y);
  return h`<article class="yo"><header>${oyuncuAvatar(o)}<div><b>${o.ad ? yazilan(o.ad) : "(kalesiz)"}</b> <span>ID ${BV.oyuncuNo(o.id)}</span>
    <small>Sv ${o.sv} · ⚔ ${sayiYaz(o.guc)}${o.ittifak && h` · ${yazilan(`[${o.ittifak}]`)}`}${yer && h` · <button class="bag" data-is="koor" data-k="${yer}">📍 ${yer} <img src="gorsel/pr/kopya.webp" alt=""></button>`}${o.kalkan && " · 🛡️ kalkanlı"}</small>
    <small>${o.eposta ? h`✉ ${o.epostaAd ? yazilan(o.epostaAd) : "e-postalı"}${o.epostaOdul && " · ödül alındı"}` : "⚠️ e-postasız"} · sürüm ${o.surum || "?"} · kayıt ${zamanSoz(o.olusturma)} · son ${zamanSoz(o.son)}</small>
    <small>💎 ${sayiYaz(o.elmas)} · Demir ${sayiYaz(o.dem)} · Lav ${sayiYaz(o.ate)} · Gümüş ${sayiYaz(o.gum)}</small></div></header></article>`;
}

export const detay = bolum<OyuncuDetayi>({
  getir: () => BV.yonetim(`oyuncu-detay?id=${yonHal().seciliId}`),
  ciz: (o) =>
    h`<div class="isler">${dugme("‹ Geri", { is: "geri", tur: "sakin" })}${dugme("🛠 İşlemler", { is: "islemler" })}</div>${kimlik(o)}
      ${secenekler(
        (Object.keys(GORUNUMLER) as Gorunum[]).map((k) => [k, GORUNUMLER[k][0]] as const),
        yonHal().detayGorunum,
        "gorunum",
      )}${GORUNUMLER[yonHal().detayGorunum][1](o)}`,
  eylemler: {
    geri: ozeteDon,
    islemler: (_, { id }) => git({ aramaYazi: String(BV.oyuncuNo(id)), bolum: "oyuncu" }),
    gorunum: (e) => git({ detayGorunum: e.dataset.k as Gorunum }),
    rakip: (e) => git({ seciliId: Number(e.dataset.id), detayGorunum: "kale" }),
    koor: (e) => koorKopyala(e.dataset.k!),
  },
});
