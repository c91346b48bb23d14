// The day's tasks.
import { BV } from "../core/bv";
import { durumDegistir } from "../shell/durum-degistir";
import { h } from "../shell/isaret";
import { cubukSatiri, dugme, gorevAmblemi, liste, miktar, satir } from "../shell/parca";
import { type Icerik, pencereAc } from "../shell/pencere";

const ODULLER = ["elmas", "dem", "ate"] as const;

function icerik(): Icerik {
  const d = BV.yukle();
  const { say, alindi } = BV.gorevDurum(d);
  const biten = BV.GOREV.filter((g) => alindi[g.k]).length;
  return {
    ad: "GÜNLÜK GÖREVLER",
    amblem: "gorsel/panel/sg-gorev.webp",
    ic: h`<p class="p-not">${biten} / ${BV.GOREV.length} tamamlandı · her gün yenilenir · yaratık sınırın Sv ${BV.yaratikSinir(d)}</p>
      ${liste(
        BV.GOREV.map((g) => {
          const n = Math.min(g.hedef, say[g.k] ?? 0);
          const oldu = n >= g.hedef;
          return satir({
            resim: gorevAmblemi(g.k),
            ad: g.ad,
            yazi: h`${ODULLER.map((tur) => g.odul[tur] && miktar(tur, g.odul[tur]))}`,
            son: alindi[g.k]
              ? dugme("Alındı ✓", { kapali: true })
              : oldu
                ? dugme("Ödülü al", { is: "al", veri: { k: g.k }, tur: "ana" })
                : dugme("Sürüyor", { kapali: true }),
            ek: cubukSatiri("", n / g.hedef, `${n} / ${g.hedef}`, oldu ? "altin" : ""),
            hal: !!alindi[g.k] && "sonuk",
          });
        }),
      )}`,
    alt: h`<button class="kp">Kapat</button>`,
  };
}

export function bvGorev(): void {
  pencereAc("bvgorev", icerik, {
    al: (e) => durumDegistir((d) => BV.gorevAl(d, e.dataset.k!), "Ödül alındı"),
  });
}

declare global {
  interface Window {
    bvGorev?: typeof bvGorev;
  }
}
