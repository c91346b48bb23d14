// What another player's companion or commander wears, and what that adds up to; shown if he lets others see it.

import { BV } from "../core/bv";
import { aynen, terim } from "../core/dil";
import type { Yanit } from "../core/sozlesme";
import { adet } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h } from "../shell/isaret";
import { kademeAdi, liste, satir, yazilan } from "../shell/parca";
import { pencereAc, pencereBul } from "../shell/pencere";
import { type Kim, kademeYuzde, mucevherRes, parcaBilgi, parcaResim, toplamlar } from "./yuva";
import "./ekipman.css";

type Ekipman = NonNullable<Yanit<"GET /oyuncu/ekipman">[Kim]>;

/** Pieces in the order of the outfit table. Tiers and gems that the game doesn't have count for nothing. */
export function ekipmanOku({ kiy, tas }: Pick<Ekipman, "kiy" | "tas">) {
  const toplam = new Map<string, number>();
  const parcalar = BV.KIYAFET.map(([k, , tur], i) => {
    const kademe = BV.KY_AD[adet(kiy?.[k])] ? adet(kiy?.[k]) : 0;
    const taslar = (tas?.[i] ?? []).map(adet).filter((sv) => sv >= 1 && sv <= 5);
    const yuzde = kademeYuzde(i, kademe);
    toplam.set(
      tur,
      taslar.reduce((t, sv) => t + BV.dtY(sv), (toplam.get(tur) ?? 0) + yuzde),
    );
    return { ...parcaBilgi(i), kademe, yuzde, taslar };
  });
  return { parcalar, toplam };
}

export async function bvEkipman({ id, ad }: { id: number; ad: string }, kim: Kim): Promise<void> {
  const kart = pencereBul("bvoyuncu");
  const yanit = await BV.oyuncuEkipman(id).catch(() => null);
  if (kart && !kart.acik()) return; // he has gone on meanwhile
  const e = yanit?.[kim];
  if (!yanit) return bilgi("Bilgi alınamadı, tekrar dene");
  if (!e) return bilgi(kim === "komutan" ? `${aynen(ad)} henüz komutan seçmemiş` : "Bilgi alınamadı");
  if (!e.acik)
    return bilgi(`🔒 ${aynen(ad)} ${kim === "komutan" ? "komutanının" : "dostunun"} ekipmanını gizli tutuyor`);

  const { parcalar, toplam } = ekipmanOku(e);
  const baslik =
    kim === "komutan" ? `🎖️ ${terim(e.ad || "Komutan")}` : h`🛡️ ${e.ad ? yazilan(e.ad) : "Dost"}${` · Sv ${adet(e.sv)}`}`;
  pencereAc(
    "bvekipman",
    () => ({
      ad: baslik,
      yan: h`<p class="p-not">${yazilan(ad)} · kıyafet ve mücevherler</p>${toplamlar((tur) => toplam.get(tur) ?? 0)}`,
      ic: liste(
        parcalar.map(({ k, ad, turAd, kademe, yuzde, taslar }) =>
          satir({
            resim: parcaResim(kim, k, kademe),
            ad,
            yazi: kademe
              ? h`<span style="color:${BV.KY_RENK[kademe]}">${kademeAdi(BV.KY_AD[kademe]!)}${` · ${turAd} +%${yuzde}`}</span>`
              : "Giyili değil",
            son: taslar.length
              ? h`${taslar.map((sv) => h`<span class="tas"><img src="${mucevherRes(sv)}" alt="">${`+%${BV.dtY(sv)}`}</span>`)}`
              : h`<small>mücevher yok</small>`,
          }),
        ),
      ),
      alt: h`<button class="dg kp">Kapat</button>`,
    }),
    {},
    { sinif: `kahraman ${kim}` },
  );
}

declare global {
  interface Window {
    bvEkipman?: typeof bvEkipman;
  }
}
