// Alliances: found by tag or name, and what can be changed about one.

import type { IstekHatasi } from "../core/baglanti";
import { BV } from "../core/bv";
import { adlarAynen, aynen, tarihDili } from "../core/dil";
import type { Istek, Yanit } from "../core/sozlesme";
import { adSor } from "../shell/diyalog";
import { h, type Isaret } from "../shell/isaret";
import { dugme, liste, satir, yazilan } from "../shell/parca";
import { aramaCiz, aranan, bolum, git, hataBildir, hatirla, yap, yonHal } from "./cerceve";
import { ondalik } from "./form";
import { sayiYaz, zamanSoz, zamanYaz } from "./yazi";

type Satirlar = Yanit<"GET /yonetim/ittifaklar">["liste"];
type Ittifak = Yanit<"GET /yonetim/ittifak">;
type Degisim = Istek<"POST /yonetim/ittifak"> extends infer D ? (D extends unknown ? Omit<D, "id"> : never) : never;

const adi = ({ kisa, ad }: { kisa: string; ad: string }): Isaret => yazilan(`[${kisa}] ${ad}`);

const listeCiz = (satirlar: Satirlar): Isaret =>
  h`${aramaCiz("Etiket ya da ad (boş: en kalabalıklar)", yonHal().ittifakAra)}${liste(
    satirlar.map((i) =>
      satir({
        resim: BV.amblemSrc(i.amblem) || h`<i>🛡️</i>`,
        ad: adi(i),
        yazi: h`Sv ${i.sv} · ${i.uye} üye · lider ${yazilan(i.lider)} · hazine ${sayiYaz(i.hazine)} · kule ${i.kule ? `Sv ${i.kule}` : "yok"}${i.kalkan && " · 🛡️"}`,
        son: "›",
        is: "ac",
        veri: { id: i.id },
      }),
    ),
    "İttifak yok",
  )}`;

function kart({ ittifak: i, kule, iliski, uyeler }: Ittifak): Isaret {
  const kalkan = kule && kule.kalkanMs > 0 && ` · 🛡️ kalkan ${Math.ceil(kule.kalkanMs / 60_000)} dk`;
  return h`<article class="yo"><b>${adi(i)}</b>
    <small>Sv ${i.sv} · XP ${sayiYaz(i.xp)} · hazine ${sayiYaz(i.hazine)} · ${uyeler.length} üye · kuruluş ${zamanSoz(i.zaman)}${i.onayli && " · başvuruyla"}</small>
    <small>Teknoloji: ${BV.IK_TEK.map(({ k, simge }) => `${simge} ${i.tek[k] ?? 0}`).join(" · ")}</small>
    <small>Kule: ${kule ? h`Sv ${kule.sv} · ${BV.koorGos(kule.x, kule.y)}${kalkan}` : "yok"}</small>
    ${iliski.length > 0 && h`<small>İlişki: ${iliski.map(({ tur, kisa }) => h`${tur === "dost" ? "🤝" : "⚔️"} ${yazilan(`[${kisa}]`)} `)}</small>`}
    <div class="isler">${dugme("✏️ Adı değiştir", { is: "ad" })}${dugme("🏷️ Etiketi değiştir", { is: "kisa" })}${dugme("🏦 Hazine ekle / düş", { is: "hazine" })}${dugme("🛡️ Kalkanı kapat", { is: "kalkan", kapali: !kalkan })}${dugme("⚠ İttifakı dağıt", { is: "dagit", tur: "tehlike" })}</div></article>`;
}
function ittifakCiz(veri: Ittifak): Isaret {
  const { uyeler, gunluk } = veri;
  return h`<div class="isler">${dugme("← Liste", { is: "don", tur: "sakin" })}</div>${kart(veri)}
    <h3>Üyeler</h3>${liste(
      uyeler.map((u) =>
        satir({
          ad: u.ad ? yazilan(u.ad) : "Oyuncu",
          yazi: `${BV.IK_ROL_AD[u.rol] ?? u.rol} · Sv ${u.sv} · ID ${BV.oyuncuNo(u.id)} · puan ${sayiYaz(u.puan)} · bağış ${sayiYaz(u.bagis)} · ${zamanYaz(u.son)}`,
          son: h`<button class="dg" data-is="uye" data-id="${u.id}" aria-label="Ayrıntılar">📋</button>${u.rol !== "Kurucu" && h`<button class="dg" data-is="lider" data-id="${u.id}" aria-label="Lider yap">👑</button>`}`,
        }),
      ),
    )}
    <h3>Günlük</h3>${gunluk.length ? gunluk.map((s) => h`<p class="p-yazi">${adlarAynen(s.yazi, () => uyeler.map((u) => u.ad))} · ${zamanYaz(s.zaman)}</p>`) : h`<p class="p-not">Kayıt yok</p>`}`;
}

/** Changes the alliance that is on the screen. */
const degistir = (
  { ittifak: { id } }: Ittifak,
  degisim: Degisim,
  oldu: string,
  ek: Partial<Parameters<typeof yap>[0]> = {},
): Promise<void> =>
  yap({ gonder: () => BV.yonetim("ittifak", { id, ...degisim } as Istek<"POST /yonetim/ittifak">), oldu, ...ek });

type Veri = { liste: Satirlar } | Ittifak;
/** An action of the open alliance. */
const acikta = (is: (i: Ittifak, e: HTMLElement) => unknown) => (e: HTMLElement, veri: Veri) =>
  "ittifak" in veri && is(veri, e);

export const ittifak = bolum<Veri>({
  async getir(): Promise<Veri> {
    const { ittifakId, ittifakAra } = yonHal();
    try {
      if (ittifakId) return await BV.yonetim(`ittifak?id=${ittifakId}`);
    } catch (e) {
      if ((e as IstekHatasi).kod !== 404) throw e;
      // It was dissolved meanwhile. An earlier request may have told him so, or he looks at another one by now.
      if (yonHal().ittifakId === ittifakId) {
        hataBildir(e);
        hatirla({ ittifakId: 0 });
      }
    }
    return BV.yonetim(`ittifaklar?q=${encodeURIComponent(ittifakAra)}`);
  },
  ciz: (veri) => ("ittifak" in veri ? ittifakCiz(veri) : listeCiz(veri.liste ?? [])),
  eylemler: {
    ara: (e) => git({ ittifakAra: aranan(e) }),
    ac: (e) => git({ ittifakId: Number(e.dataset.id) }),
    don: () => git({ ittifakId: 0 }),
    uye: (e) => git({ seciliId: Number(e.dataset.id), detayGorunum: "kale", bolum: "detay" }),
    ad: acikta(async (i) => {
      const ad = await adSor("Yeni ittifak adı", i.ittifak.ad, 24);
      return ad && degistir(i, { is: "ad", ad }, "Ad değişti");
    }),
    kisa: acikta(async (i) => {
      const kisa = await adSor("Yeni etiket (2-4 harf)", i.ittifak.kisa, 4);
      return kisa && degistir(i, { is: "kisa", kisa: kisa.toLocaleUpperCase(tarihDili()) }, "Etiket değişti");
    }),
    hazine: acikta(async (i) => {
      const yazi = await adSor("Hazineye eklenecek puan (düşmek için eksi yaz)", "", 12);
      // The server refuses what is no number.
      return yazi && degistir(i, { is: "hazine", miktar: ondalik(yazi) }, "Hazine güncellendi");
    }),
    kalkan: acikta((i) =>
      degistir(i, { is: "kalkan-kapat" }, "Kalkan kapatıldı", {
        soru: `${aynen(`[${i.ittifak.kisa}]`)} ittifak kalkanı kapatılsın mı?`,
      }),
    ),
    dagit: acikta((i) =>
      degistir(i, { is: "dagit" }, "İttifak dağıtıldı", {
        soru: `${aynen(`[${i.ittifak.kisa}] ${i.ittifak.ad}`)} DAĞITILSIN MI? Bütün üyeler ittifaksız kalır, kule silinir.`,
        evet: "Dağıt",
        sonra: () => {
          if (yonHal().ittifakId === i.ittifak.id) git({ ittifakId: 0 });
        },
      }),
    ),
    lider: acikta((i, e) => {
      const uye = i.uyeler.find(({ id }) => String(id) === e.dataset.id)!;
      return degistir(i, { is: "lider", hedefId: uye.id }, "Lider değişti", {
        soru: "Liderlik bu üyeye verilsin mi?",
        kim: uye,
      });
    }),
  },
});
