// One gift for a whole group, and the news of a version.
import { BV } from "../core/bv";
import type { Yanit } from "../core/sozlesme";
import { arasi, tr } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { alan } from "../shell/parca";
import type { Pencere } from "../shell/pencere";
import { bolum, hataBildir, notCiz, yap } from "./cerceve";
import { urunAdi } from "./esya-adi";
import { girilen, type HediyeGovdesi, hediyeGovdesi, kaynakAlanlari, kaynakYazisi, sayiAlani } from "./form";
import { type Durum, EPOSTA, haberFormu, haberGonder, haberGor, OYUN } from "./haber";
import { sayiYaz, zamanYaz } from "./yazi";

/** [key, in the form, in the list] */
const GRUPLAR: readonly [k: HediyeGovdesi["grup"], form: string, liste: string][] = [
  ["herkes", "Herkes", "Herkes"],
  ["hafta", "Son 7 günde girenler", "Son 7 gün"],
  ["gun", "Son 24 saatte girenler", "Son 24 saat"],
  ["eposta", "E-postalı hesaplar", "E-postalılar"],
  ["epostasiz", "E-postasız hesaplar", "E-postasızlar"],
  ["sv", "Seviye aralığı", "Seviye aralığı"],
  ["vip", "VIP alanlar", "VIP"],
];

const EN_COK_ADET = 100;
function hediyeYazisi({ urun, adet = 1, tas, ...g }: HediyeGovdesi): string {
  const verilecek = arasi(Math.floor(adet) || 1, 1, EN_COK_ADET); // the server gives no more, whatever was typed
  return [kaynakYazisi(g), urun && `${verilecek} × ${urunAdi(urun)}`, tas && urunAdi(tas)].filter(Boolean).join(" · ");
}

const grubu = ({ grup, svMin, svMax }: HediyeGovdesi): string => `${grup} ${svMin} ${svMax}`;
/**
 * Counts who gets the gift. The form can change while the server counts: a group that nobody has counted is counted again,
 * or staff would agree to twelve players and give to everybody. Null when the form has gone or holds no gift.
 */
export async function sayilan(
  oku: () => HediyeGovdesi | null,
  say: (g: HediyeGovdesi) => Promise<{ kisi: number }>,
): Promise<{ govde: HediyeGovdesi; kisi: number } | null> {
  for (let govde = oku(); govde; ) {
    const { kisi } = await say(govde);
    const simdi = oku();
    if (simdi && grubu(simdi) === grubu(govde)) return { govde: simdi, kisi };
    govde = simdi;
  }
  return null;
}

interface Hediyeler {
  /** Null while the server does not tell. */
  durum: Durum | null;
  gecmis: Yanit<"GET /yonetim/toplu-hediyeler">["liste"] | null;
  grup: string;
  kisi?: number;
}

function hediyeFormu({ grup, kisi }: Hediyeler): Isaret {
  const urunler = BV.URUN.filter(({ k }) => !Object.hasOwn(BV.TAS, k));
  const simge = (s: string) => (s.startsWith("<") ? "" : `${s} `); // a choice shows no pictures
  return h`<form class="p-form yo" id="yonhediye" data-is="gonder" novalidate>
    <div class="p-alan"><label><span>Kime</span><select name="grup" data-is="kime">${GRUPLAR.map(([k, ad]) => h`<option value="${k}">${ad}</option>`)}</select></label></div>
    <div class="ikili"${grup !== "sv" && h` hidden`}>${sayiAlani("En düşük Sv", "svMin", { enAz: 1, enCok: 99 })}${sayiAlani("En yüksek Sv", "svMax", { enAz: 1, enCok: 99 })}</div>
    ${kaynakAlanlari()}
    <div class="ikili"><div class="p-alan"><label><span>Eşya</span><select name="urun"><option value="">Eşya yok</option>${urunler.map((u) => h`<option value="${u.k}">${`${simge(u.simge)}${u.ad}`}</option>`)}</select></label></div>${sayiAlani("Eşya adedi:", "adet", { deger: "1", enAz: 1, enCok: EN_COK_ADET })}</div>
    <div class="p-alan"><label><span>Taş</span><select name="tas"><option value="">Taş yok</option>${Object.keys(BV.TAS).map((k) => h`<option value="${k}">${urunAdi(k)}</option>`)}</select></label></div>
    ${alan("Not (oyuncular postada görür)", { ad: "not", enCok: 400, ek: h`autocomplete="off"` })}
    <div class="isler"><button type="button" class="dg sakin" data-is="say">👥 Kaç kişiye gider?</button><button class="bv-altin">🎁 Gönder</button></div>
    ${kisi !== undefined && h`<p role="status">${`Bu gruba ${sayiYaz(kisi)} kişi giriyor`}</p>`}</form>`;
}
const gecmisi = (liste: Hediyeler["gecmis"]): Isaret =>
  liste?.length
    ? h`${liste.map(
        ({ yazi, grup, kisi, zaman }) =>
          h`<div class="p-rakam"><span>${yazi}</span><small>${`${GRUPLAR.find(([k]) => k === grup)?.[2] ?? grup} · ${sayiYaz(kisi)} kişi · ${zamanYaz(zaman)}`}</small></div>`,
      )}`
    : notCiz(liste ? "Henüz yok" : "Alınamadı");

const formu = (): HTMLFormElement | null => document.querySelector<HTMLFormElement>("#yonhediye");
const oku = (): HediyeGovdesi | null => {
  const form = formu();
  const f = form && girilen(form);
  return f && hediyeGovdesi(f);
};
const say = (g: HediyeGovdesi) => BV.yonetim("toplu-hediye", { ...g, onizle: true });

const durumu = async (): Promise<Durum | null> => {
  const durum = await BV.yonetim("guncelleme-posta");
  return "oyunKisi" in durum ? durum : null;
};

/** The form beside it keeps what stands there. */
async function durumYenile(veri: Hediyeler, p: Pencere): Promise<void> {
  try {
    veri.durum = await durumu();
    p.ciz();
  } catch (e) {
    hataBildir(e);
  }
}

export const hediye = bolum<Hediyeler>({
  async getir() {
    const [durum, gecmis] = await Promise.all([
      durumu().catch(() => null),
      BV.yonetim("toplu-hediyeler").then(
        ({ liste }) => liste ?? [],
        () => null,
      ),
    ]);
    return { durum, gecmis, grup: "herkes" };
  },
  ciz: (veri) =>
    h`<div class="sutunlar">${veri.durum && haberFormu(veri.durum)}<section><h3>🎁 Toplu hediye gönder</h3>${hediyeFormu(veri)}<h3>Son toplu hediyeler</h3>${gecmisi(veri.gecmis)}</section></div>`,
  eylemler: {
    kime(e, veri) {
      veri.grup = (e as HTMLSelectElement).value;
      delete veri.kisi;
    },
    async say(_, veri) {
      const g = oku();
      if (!g) return;
      try {
        veri.kisi = (await say(g)).kisi;
      } catch (hata) {
        hataBildir(hata);
      }
    },
    async gonder() {
      try {
        const s = await sayilan(oku, say);
        if (!s) return;
        const yazi = hediyeYazisi(s.govde);
        if (!yazi) return bilgi("Hediye seç");
        await yap({
          soru: `${sayiYaz(s.kisi)} kişiye gönderilsin mi?\n${yazi}\nBu işlem geri alınamaz.`,
          evet: "Gönder",
          gonder: () => BV.yonetim("toplu-hediye", s.govde),
          oldu: ({ kisi }) => `🎁 ${tr(kisi)} kişiye gönderildi`,
        });
      } catch (hata) {
        hataBildir(hata);
      }
    },
    haberOyun: (e, veri, p) => haberGonder(e, OYUN, () => durumYenile(veri, p)),
    haberPosta: (e, veri, p) => haberGonder(e, EPOSTA, () => durumYenile(veri, p)),
    epostaGor: (e) => haberGor(e),
    oyunGor: (e) => haberGor(e, "oyun"),
  },
});
