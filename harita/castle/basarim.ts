// Achievements with their three tiers and the title under the castle's name; milestones for the phone's game service.

import { BV } from "../core/bv";
import { tr } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { durumDegistir } from "../shell/durum-degistir";
import { h } from "../shell/isaret";
import { cubuk, dugme, gorevAmblemi, kademeAdi, liste, satir } from "../shell/parca";
import { type Icerik, pencereAc } from "../shell/pencere";
import "./basarim.css";

/** Claims under way, also those of a window that was closed meanwhile: each is asked for once. */
const yolda = new Set<string>();

function icerik(alinan: ReadonlySet<string>): Icerik {
  const d = BV.yukle();
  return {
    ad: "🏆 BAŞARIMLAR",
    ic: h`<p class="p-not">Unvanın: ${(d.unvan && BV.unvanAd(d.unvan)) || "yok"}</p>
    ${liste(
      BV.BASARIM.map(([kod, ad, , esikler, etiket]) => {
        const v = BV.basarimDeger(d, kod);
        const kademe = BV.basarimKademe(d, kod);
        const sonraki = esikler[kademe];
        const unvani = d.unvan === kod;
        return satir({
          resim: gorevAmblemi(kod),
          ad,
          yazi: sonraki === undefined ? `${etiket}: ${tr(v)} ✓` : `${etiket}: ${tr(v)} / ${tr(sonraki)}`,
          son:
            kademe > 0 &&
            dugme(unvani ? "Unvanın" : "Unvan yap", { is: "unvan", veri: { u: kod }, ...(unvani && { tur: "ana" }) }),
          ek: h`${cubuk(sonraki === undefined ? 1 : v / sonraki, sonraki === undefined ? "altin" : "")}
      <div class="kademeler">${BV.BASARIM_KADEME.map(([kademeAd, renk], i) => {
        const var_ = kademe > i;
        const anahtar = `${kod}:${i + 1}`;
        return h`<div class="${!var_ && "sonuk"}" style="--renk:${renk}"><b>${kademeAdi(kademeAd)} · ${tr(esikler[i]!)}</b>${
          var_ &&
          (alinan.has(anahtar)
            ? h`<small>✓ alındı</small>`
            : h`<button data-is="al" data-a="${anahtar}" ${yolda.has(anahtar) && h`disabled`}>${yolda.has(anahtar) ? "…" : "Ödülü al"}</button>`)
        }</div>`;
      })}</div>`,
        });
      }),
    )}
    <p class="p-not">Ödüller: Bronz 50 💎 + 1 📜 · Gümüş 150 💎 + 2 📜 + 2 💠 · Altın 400 💎 + 3 📜 + 1 💠 Sv 2</p>`,
  };
}

export function bvBasarim(): void {
  let alinan = new Set<string>();
  const listele = () =>
    void BV.basarimListe().then(
      (yanit) => {
        alinan = new Set([...yanit.alinan, ...alinan]);
        p.ciz();
      },
      (e: Error) => bilgi(e.message || "Alınamadı"),
    );
  const al = async (anahtar: string) => {
    const [kod, kademe] = anahtar.split(":");
    yolda.add(anahtar);
    p.ciz();
    try {
      await BV.basarimAl(kod!, Number(kademe));
      alinan.add(anahtar);
      bilgi("🏆 Ödül posta kutunda ve çantanda");
      void BV.olayCek().then(() => {
        window.bvDurumDegisti?.();
        window.bvUstGuncelle?.();
      });
    } catch (e) {
      bilgi((e as Error).message || "Alınamadı");
      listele(); // an answer that got lost may have paid
    }
    yolda.delete(anahtar);
    p.ciz();
  };
  const p = pencereAc("bvbasarim", () => icerik(alinan), {
    unvan(e) {
      const unvan = e.dataset.u!;
      const secili = BV.yukle().unvan === unvan;
      durumDegistir(
        (d) => {
          d.unvan = secili ? "" : unvan;
        },
        secili ? "Unvan kaldırıldı" : `Unvanın: ${BV.unvanAd(unvan)}`,
      );
    },
    al(e) {
      if (!yolda.has(e.dataset.a!)) void al(e.dataset.a!);
    },
  });
  listele();
}

declare global {
  interface Window {
    bvBasarim?: typeof bvBasarim;
  }
}
