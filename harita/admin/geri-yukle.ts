// A castle as it was at an hour of the last week: shown beside what it is now, before anything is given back.

import { BV } from "../core/bv";
import { aynen, terim } from "../core/dil";
import { birimleri } from "../core/kural/birlikler";
import type { OyuncuSatiri, Yanit } from "../core/sozlesme";
import type { Birim, Ordu } from "../core/tipler";
import { iki } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { dugme } from "../shell/parca";
import { formIci, formSonucu, yap } from "./cerceve";
import { sayiYaz, tarihYaz } from "./yazi";

type Onizleme = Yanit<"GET /yonetim/geri-onizle">;
/** A time as the platform's own field wants it. */
function yerelSaat(t: Date): string {
  return `${t.getFullYear()}-${iki(t.getMonth() + 1)}-${iki(t.getDate())}T${iki(t.getHours())}:${iki(t.getMinutes())}`;
}

export const GERI_FORMU = (o: OyuncuSatiri): Isaret =>
  h`<p>⏪ Hangi tarih / saate geri yüklensin? (kayıt saatte bir alınır, 7 gün saklanır; yalnız eksik askerler + kale yeri)</p>
    <div class="satir"><span data-baska><input name="zaman" type="datetime-local" aria-label="Tarih ve saat" value="${yerelSaat(new Date(Date.now() - 3_600_000))}"></span>${dugme("Önizle", { is: "onizle" })}</div>
    <div class="sonuc" role="status">${formIci(`onizleme-${o.id}`)}</div>`;

function onizlemeCiz({ anlik, simdi, konum, yazi }: Onizleme): Isaret {
  const fark = (k: Birim, ne: string, ordu: Ordu | undefined) =>
    (ordu?.[k] ?? 0) > 0 ? ` (+${sayiYaz(ordu![k])} ${ne})` : "";
  return h`<b>Kayıt: ${aynen(tarihYaz(anlik.zaman))}</b>
    ${birimleri(anlik.suru).map(
      ([k, n]) =>
        h`<div>${BV.AD[k] ?? k} ${sayiYaz(n)} → şimdi ${sayiYaz(simdi.suru[k])}${fark(k, "dışarıda", simdi.disarda)}${fark(k, "yaralı", simdi.yarali)}</div>`,
    )}
    ${
      konum &&
      h`<div>Kale yeri: ${BV.koorGos(simdi.x, simdi.y)} → ${BV.koorGos(konum.x, konum.y)}${konum.dolu && h`<em> (eski yerde şimdi başka kale var: yer değişmez)</em>`}</div>`
    }
    <b class="iyi">${yazi ? `Geri verilecek: ${yazi}` : "Fark yok: geri yüklenecek bir şey yok"}</b>
    ${yazi && dugme("⏪ Bu saate geri yükle", { is: "geriYukle", tur: "ana", veri: { anlik: anlik.id, zaman: tarihYaz(anlik.zaman), yazi } })}`;
}

export const GERI_ISLERI: Record<string, (o: OyuncuSatiri, e: HTMLElement, kart: HTMLElement) => void> = {
  onizle(o, _, kart) {
    const zaman = new Date(kart.querySelector<HTMLInputElement>("[name=zaman]")!.value);
    if (Number.isNaN(zaman.getTime())) return bilgi("Tarih ve saat seç");
    const yaz = formSonucu(`onizleme-${o.id}`, h`Bakılıyor…`);
    BV.yonetim(`geri-onizle?id=${o.id}&zaman=${encodeURIComponent(zaman.toISOString())}`).then(
      (onizleme) => yaz(onizlemeCiz(onizleme)),
      (e: Error) => yaz(h`${e.message || "Olmadı"}`),
    );
  },
  geriYukle(o, e) {
    const { anlik, zaman, yazi } = e.dataset; // what stands there, whatever was asked for since
    return yap({
      soru: `ID ${BV.oyuncuNo(o.id)} kalesi ${aynen(zaman)} haline geri yüklensin mi? ${terim(yazi)}. Oyuncuya posta gider.`,
      kim: o,
      evet: "Geri yükle",
      gonder: () => BV.yonetim("geri-yukle", { hedefId: o.id, anlikId: Number(anlik) }),
      oldu: (y) => `Geri yüklendi: ${y.yazi}`,
      sonra: (y) => formSonucu(`onizleme-${o.id}`, h`<b class="iyi">Geri yüklendi: ${y.yazi}</b>`),
    });
  },
};
