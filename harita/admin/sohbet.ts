// Order in the talk: the latest lines of all channels, and what players complain about in the voice rooms.
import { BV } from "../core/bv";
import { aynen } from "../core/dil";
import type { Yanit } from "../core/sozlesme";
import { h, type Isaret } from "../shell/isaret";
import { dugme, satir } from "../shell/parca";
import { birKez } from "../shell/tik";
import { bolum, notCiz, yap } from "./cerceve";
import { etiketYaz, kimYaz } from "./kart";
import { zamanYaz } from "./yazi";

type Satir = Yanit<"GET /yonetim/sohbet">["liste"][number];
type Sikayet = Yanit<"GET /yonetim/ses-sikayet">["sikayetler"][number];
interface Sohbet {
  liste: Satir[];
  sikayetler: Sikayet[];
}
const SUSTURMA = [
  [1, "1 gün"],
  [7, "1 hafta"],
] as const;

const sikayetler = (liste: readonly Sikayet[]): Isaret | false =>
  liste.length > 0 &&
  h`<h3>${`🎙️ Sesli oda şikâyetleri (${liste.filter((s) => !s.bakildi).length} yeni)`}</h3><div class="p-liste">${liste.map(
    (s) =>
      satir({
        ad: h`${s.neden} · ${s.kisa ? h`${etiketYaz(s.kisa)} ittifak odası` : "genel oda"}`,
        yazi: h`Şikâyet edilen: <b>${kimYaz(s.hedef, s.hedef_ad, "?")}</b>\nŞikâyet eden: ${kimYaz(s.kimden, s.kimden_ad, "?")}\n${zamanYaz(s.zaman)}`,
        son: !s.bakildi && dugme("Bakıldı", { is: "bakildi", veri: { id: s.id }, tur: "tehlike" }),
        hal: s.bakildi && "sonuk",
      }),
  )}</div><hr>`;

const sec = (e: HTMLElement, { liste }: Sohbet): Satir => liste.find(({ id }) => String(id) === e.dataset.id)!;

export const sohbet = bolum<Sohbet>({
  async getir() {
    const [{ liste }, sikayet] = await Promise.all([
      BV.yonetim("sohbet"),
      BV.yonetim("ses-sikayet").catch(() => null), // the lines can be read without them
    ]);
    return { liste: liste ?? [], sikayetler: sikayet?.sikayetler ?? [] };
  },
  ciz: ({ liste, sikayetler: sikayet }) =>
    h`${sikayetler(sikayet)}<p class="p-not">Bütün kanalların son mesajları. Sil = mesaj herkesten kalkar (oyuncuların ekranından bir sonraki yenilemede). Oyuncuyu yasaklamak için ID’yi Oyuncular sekmesinde ara.</p>${
      liste.length
        ? h`<div class="p-liste">${liste.map(({ id, ad, kanal, hesapId, yazi, zaman }) =>
            satir({
              ad: h`${kimYaz(hesapId, ad, "Oyuncu")} <small>· ${kanal.replace(/^\[.*\](?= ittifakı$)/, (ad) => aynen(ad))} · ${zamanYaz(zaman)}</small>`,
              yazi: h`<span class="soz" data-cevirme>${yazi}</span>`,
              ek: h`<div class="isler">${dugme("Sil", { is: "sil", veri: { id }, tur: "tehlike" })}${SUSTURMA.map(
                ([gun, sure]) => dugme(`🔇 ${sure}`, { is: "sustur", veri: { id, gun }, tur: "tehlike" }),
              )}</div>`,
            }),
          )}</div>`
        : notCiz("Mesaj yok")
    }`,
  eylemler: {
    bakildi: birKez((e) => {
      const id = Number(e.dataset.id);
      return yap({ gonder: () => BV.yonetim("ses-sikayet/bakildi", { id }) });
    }),
    sil(e, veri) {
      const { id, hesapId, ad } = sec(e, veri);
      return yap({
        soru: "Bu mesaj silinsin mi?",
        kim: { id: hesapId, ad: ad || "Oyuncu" },
        evet: "Sil",
        gonder: () => BV.yonetim("sohbet-sil", { id }),
        oldu: "Mesaj silindi",
      });
    },
    sustur(e, veri) {
      const { hesapId, ad } = sec(e, veri);
      const [gun, sure] = SUSTURMA.find(([g]) => String(g) === e.dataset.gun)!;
      return yap({
        soru: `Bu oyuncu ${sure} genel sohbete yazamasın mı?`,
        kim: { id: hesapId, ad: ad || "Oyuncu" },
        evet: "Sustur",
        gonder: () => BV.yonetim("sustur", { hedefId: hesapId, gun }),
        oldu: "Oyuncu susturuldu",
        sonra: () => {},
      });
    },
  },
});
