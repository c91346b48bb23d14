// Without an alliance: those that can be joined, and founding one.
import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import { KURMA_SV } from "../../core/kural/sinirlar";
import type { IttifakSatiri } from "../../core/sozlesme";
import { bilgi } from "../../shell/bilgi";
import { adSor } from "../../shell/diyalog";
import { h, type Isaret } from "../../shell/isaret";
import { bos, dugme, liste, satir, yazilan } from "../../shell/parca";
import type { Eylem, Icerik } from "../../shell/pencere";
import { amblemCiz, dz, etiketTemizle, ikIsYap, kunye, veri } from "./ortak";

function ittifakSatiri(i: IttifakSatiri, kaleSv: number): Isaret {
  const basvuruldu = window.BV_IK_BASVURU === i.id;
  const enAz = Math.max(1, i.minSv || 1);
  const kosul = [i.onayli && "🔒 başvuruyla", enAz > 1 && `🏰 Sv ${enAz}+`].filter(Boolean).join(" · ");
  return satir({
    resim: amblemCiz(i.amblem, 38),
    ad: kunye(i),
    yazi: h`${`Sv ${i.sv || 1} · ${i.uye} / ${i.sinir || 50} üye · lider `}${yazilan(i.kurucu)}${kosul && `\n${kosul}`}`,
    son: dz(
      basvuruldu
        ? dugme("Başvuruyu geri al", { is: "geri" })
        : dugme(i.onayli ? "Başvur" : "Katıl", {
            is: "katil",
            veri: { id: i.id },
            tur: "ana",
            kapali: kaleSv < enAz,
          }),
    ),
    hal: basvuruldu && "secili",
  });
}

/** Before the first answer nobody knows whether the player has an alliance. */
const bilinmiyor = (): Isaret =>
  veri.kopuk
    ? bos("Bağlantı yok: ittifaklar alınamadı", { son: dugme("Yeniden dene", { is: "yeniden" }) })
    : h`<p class="p-not">Yükleniyor…</p>`;

export function disaridaCiz(): Pick<Icerik, "ic" | "alt"> {
  const ittifaklar = window.BV_IK_LISTE;
  if (!ittifaklar) return { ic: bilinmiyor() };
  const { kale } = BV.yukleOku();
  const kurar = kale >= KURMA_SV;
  const basvurulan = ittifaklar.find((i) => i.id === window.BV_IK_BASVURU);
  return {
    ic: h`<section><h3>Bir ittifakta değilsin</h3>
      <p class="p-yazi">İttifak üyeleri birlikte Brenvald'ya çıkar, kalkanla korunur, bağışla teknoloji açar, il ele geçirir.</p>
      ${basvurulan && h`<p class="p-uyari iyi">${yazilan(`[${basvurulan.kisa}]`)} başvurun bekliyor: lider onaylayınca katılırsın</p>`}
      </section><section><h3>İTTİFAKLAR</h3>${liste(
        ittifaklar.map((i) => ittifakSatiri(i, kale)),
        "Henüz ittifak yok: ilkini sen kur!",
      )}</section>`,
    alt: dugme(kurar ? "🏰 İttifak kur" : `🏰 İttifak kur · kale Sv ${KURMA_SV}`, {
      is: "kur",
      tur: kurar ? "ana" : undefined,
    }),
  };
}

/** The first letters of a name, for a start. */
const etiketOner = (ad: string): string => etiketTemizle(ad.replace(/\d/g, "")).slice(0, 3);

export const disaridaEylemler: Record<string, Eylem> = {
  async kur() {
    if (BV.yukle().kale < KURMA_SV) return bilgi("İttifak kurmak için kale 5. seviye gerekir");
    const ad = await adSor("İttifakın adı", "", 24);
    if (!ad) return;
    if (ad.length < 3) return bilgi("Ad en az 3 harf olmalı");
    const yazilanKisa = await adSor("Kısaltma (2-4 harf)", etiketOner(ad), 4);
    if (!yazilanKisa) return;
    const kisa = etiketTemizle(yazilanKisa);
    if (kisa.length < 2) return bilgi("Kısaltma 2-4 harf olmalı");
    await BV.sunucuyaYaz(true); // the server decides by the castle that it knows of
    await ikIsYap("kur", { ad, kisa }, () => {
      veri.sekme = "genel";
      return `${aynen(`[${kisa}] ${ad}`)} kuruldu: Genel sekmesinden amblem seç`;
    });
  },
  async katil(e) {
    const i = window.BV_IK_LISTE?.find((x) => String(x.id) === e.dataset.id);
    if (!i) return;
    await ikIsYap("katil", { id: i.id }, ({ basvuru }) =>
      basvuru
        ? `${aynen(`[${i.kisa}]`)} başvurun gönderildi · lider onaylayınca katılırsın`
        : `${aynen(`[${i.kisa}] ${i.ad}`)} ittifakına katıldın`,
    );
  },
  geri: () => ikIsYap("basvuru-geri", {}, () => "Başvurun geri alındı"),
};
