// The game's numbers, changed while everybody plays.

import { BV } from "../core/bv";
import { aynen } from "../core/dil";
import type { Yanit } from "../core/sozlesme";
import { bilgi } from "../shell/bilgi";
import { h } from "../shell/isaret";
import { dugme } from "../shell/parca";
import { bolum, yap } from "./cerceve";
import { ondalik } from "./form";

const yaz = (n: number): string => n.toLocaleString("tr-TR", { maximumFractionDigits: 6 });
const alana = (n: number): string => String(n).replace(".", ",");

export const ayar = bolum<Yanit<"GET /yonetim/ayarlar">>({
  getir: () => BV.yonetim("ayarlar"),
  ciz: ({ liste }) =>
    h`<p class="p-not">Oyun sayıları yeni sürüm gerekmeden buradan değişir (oyuncuların telefonuna 10 dk içinde gider). Boş bırakıp Kaydet = varsayılana dön. Her değişiklik Yönetim Kaydı'na yazılır.</p>
    <div class="p-liste">${(liste ?? []).map(
      ({ k, ad, deger, varsayilan, min, max, degisti }) =>
        h`<form class="yo" data-is="kaydet" data-k="${k}" novalidate><b>${ad}</b>${degisti && h` <small class="dikkat">· değiştirildi</small>`}<small>${`Şu an ${yaz(deger)} · varsayılan ${yaz(varsayilan)} · aralık ${yaz(min)}–${yaz(max)}`}</small>
          <div class="ara"><input name="v" inputmode="decimal" autocomplete="off" aria-label="${ad}" value="${degisti && alana(deger)}" placeholder="${alana(varsayilan)}">${dugme("Kaydet", {})}</div></form>`,
    )}</div>`,
  eylemler: {
    kaydet(e) {
      const k = e.dataset.k!;
      const yazi = e.querySelector("input")!.value.trim();
      const v = yazi ? ondalik(yazi) : null;
      // A number that cannot be read must not end as the default that an empty field stands for.
      if (yazi && v === null) return bilgi("Sayıyı rakamla yaz: 12 ya da 0,3");
      const kendisi = String(v) === yazi.replace(",", ".");
      return yap({
        soru:
          v === null
            ? `${aynen(k)} varsayılana dönsün mü?`
            : `${aynen(`${k} = ${kendisi ? yazi : yaz(v)}`)} olsun mu? Bütün oyunculara uygulanır.`,
        gonder: () => BV.yonetim("ayar", { k, v }),
        oldu: ({ deger }) => `Kaydedildi: ${yaz(deger)}`,
      });
    },
  },
});
