// Whom the player follows, and who follows him. Two who follow each other are friends.
import { BV } from "../../core/bv";
import type { Yanit } from "../../core/sozlesme";
import { adet } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h, type Isaret } from "../../shell/isaret";
import { oyuncuAvatar } from "../../shell/oyuncu";
import { bos, dugme, liste, satir, sekmeler, yazilan } from "../../shell/parca";
import { type Icerik, pencereAc } from "../../shell/pencere";
import { birKez } from "../../shell/tik";

type Listeler = Yanit<"GET /takip">;
type Sekme = keyof Listeler;
type Kisi = Listeler[Sekme][number];

const SEKMELER: Record<Sekme, { ad: string; yok: string }> = {
  takip: {
    ad: "Takip ettiklerim",
    yok: "Henüz kimseyi takip etmiyorsun. Bir oyuncunun profilini açıp Takip et'e dokun.",
  },
  takipci: { ad: "Takipçilerim", yok: "Henüz seni takip eden yok." },
};
let sekme: Sekme = "takip";

const icinde = (k: Kisi, kisiler: readonly Kisi[]): boolean => kisiler.some(({ id }) => id === k.id);
function kisiSatiri(k: Kisi, { takip, takipci }: Listeler): Isaret {
  const takipte = icinde(k, takip);
  const sv = adet(k.sv) || 1;
  return satir({
    resim: oyuncuAvatar({ ...k, sv }),
    ad: h`${yazilan(k.ad)}${takipte && icinde(k, takipci) && h`<em class="p-cip">Dost</em>`}`,
    yazi: h`${`Sv ${sv}`}${k.ittifak && h` · ${yazilan(k.ittifak)}`}`,
    ac: "kart",
    son: dugme(takipte ? "Takip ediliyor" : "Takip et", {
      is: "takip",
      veri: { id: k.id },
      tur: takipte ? "sakin" : undefined,
    }),
    veri: { id: k.id },
  });
}

function icerik(gelen: Listeler | undefined): Icerik {
  const secim = (s: Sekme) => [s, `${SEKMELER[s].ad}${gelen ? `\u00a0(${gelen[s].length})` : ""}`] as const;
  return {
    ad: "Dostlar",
    amblem: "gorsel/pr/hdost.webp",
    yan: sekmeler([secim("takip"), secim("takipci")], sekme),
    ic: gelen
      ? liste(
          gelen[sekme].map((k) => kisiSatiri(k, gelen)),
          SEKMELER[sekme].yok,
        )
      : bos("Yükleniyor…"),
  };
}

export function bvDostlar(): void {
  if (!window.BV) return;
  let gelen: Listeler | undefined;
  let istek = 0;
  const kisi = (e: HTMLElement): Kisi => {
    const { id } = e.closest<HTMLElement>("[data-id]")!.dataset;
    return gelen![sekme].find((k) => String(k.id) === id)!;
  };
  async function yukle(): Promise<void> {
    const bu = ++istek;
    const { takip = [], takipci = [] } = await BV.takipListe();
    if (bu !== istek) return; // asked again meanwhile
    gelen = { takip, takipci };
    p.ciz();
  }
  /** Somebody was followed on his card. */
  const yenile = () => void yukle().catch(() => {});
  document.addEventListener("bv-takip", yenile);

  const p = pencereAc(
    "bvdostlar",
    () => icerik(gelen),
    {
      sekme(e) {
        sekme = e.dataset.k as Sekme;
      },
      takip: birKez(async (e) => {
        const k = kisi(e);
        try {
          await BV.takipEt(k.id, !icinde(k, gelen!.takip));
          await yukle();
        } catch (hata) {
          bilgi((hata as Error).message || "Olmadı");
        }
      }),
      kart(e) {
        const { id, ad, sv, resim, ittifak } = kisi(e);
        window.bvOyuncuProfil?.({ id, ad, sv, resim, ittifak });
      },
    },
    { tam: true, kapaninca: () => document.removeEventListener("bv-takip", yenile) },
  );
  yukle().catch((hata: Error) => {
    gelen ??= { takip: [], takipci: [] };
    p.ciz();
    bilgi(hata.message || "Sunucuya ulaşılamadı");
  });
}

declare global {
  interface Window {
    bvDostlar?: typeof bvDostlar;
  }
}
