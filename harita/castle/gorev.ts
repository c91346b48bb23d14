// The day's tasks.
import { BV } from "../core/bv";
import { tr } from "../core/yardimci";
import { durumDegistir } from "../shell/durum-degistir";
import { h } from "../shell/isaret";
import { cubuk, kaynakSim, pSim, rozet } from "../shell/parca";
import { type Icerik, pencereAc } from "../shell/pencere";
import "./gorev.css";

function icerik(): Icerik {
  const d = BV.yukle();
  const { say, alindi } = BV.gorevDurum(d);
  const biten = BV.GOREV.filter((g) => alindi[g.k]).length;
  return {
    ad: "GÜNLÜK GÖREVLER",
    amblem: "gorsel/panel/sg-gorev.webp",
    ic: h`<p class="alt">${biten} / ${BV.GOREV.length} tamamlandı · her gün yenilenir · yaratık sınırın Sv ${BV.yaratikSinir(d)}</p>
      <div class="iki">${BV.GOREV.map((g) => {
        const n = Math.min(g.hedef, say[g.k] ?? 0);
        const oldu = n >= g.hedef;
        const odul = [
          g.odul.elmas && h`${pSim("s-elmas")}<span>${g.odul.elmas} Elmas</span>`,
          g.odul.dem && h`${kaynakSim("dem")}<span>${tr(g.odul.dem)} Demir</span>`,
          g.odul.ate && h`${kaynakSim("ate")}<span>${tr(g.odul.ate)} Lav</span>`,
        ].filter((o) => !!o);
        return h`<div class="gv${alindi[g.k] && " tamam"}">${rozet(g.k)}<div class="gvu"><b>${g.ad}</b><small>${odul.map((o, i) => h`${i > 0 && " + "}${o}`)}</small></div>
        <div class="gva">${cubuk(n / g.hedef, oldu ? "tam" : "")}<span>${n} / ${g.hedef}</span>${
          alindi[g.k]
            ? h`<button class="dg" disabled>Alındı ✓</button>`
            : oldu
              ? h`<button class="bv-altin" data-is="al" data-k="${g.k}">Ödülü al</button>`
              : h`<button class="dg" disabled>Sürüyor</button>`
        }</div></div>`;
      })}</div>`,
    alt: h`<button class="kp">Kapat</button>`,
  };
}

function bvGorev(): void {
  pencereAc("bvgorev", icerik, {
    al: (e) => durumDegistir((d) => BV.gorevAl(d, e.dataset.k!), "Ödül alındı"),
  });
}

declare global {
  interface Window {
    bvGorev?: typeof bvGorev;
  }
}
export function gorevKur(): void {
  window.bvGorev = bvGorev;
}
