// The day's tasks.
import type { Durum } from "../core/tipler";
import { tr } from "../core/yardimci";
import { durumDegistir } from "../shell/durum-degistir";
import { doldur, h, type Isaret } from "../shell/isaret";
import { katman } from "../shell/katman";
import { cubuk } from "./parca";
import "./gorev.css";

function icerik(d: Durum): Isaret {
  const BV = window.BV!;
  const { say, alindi } = BV.gorevDurum(d);
  const biten = BV.GOREV.filter((g) => alindi[g.k]).length;
  return h`<div class="kutu uzun" style="background-image:linear-gradient(#0d1c3e99,#0d1c3ed9),url(gorsel/fon/gorev.webp)" role="dialog" aria-label="Günlük görevler"><h2>GÜNLÜK GÖREVLER</h2>
    <p class="alt">${biten} / ${BV.GOREV.length} tamamlandı · her gün yenilenir · yaratık sınırın Sv ${BV.yaratikSinir(d)}</p>
    ${BV.GOREV.map((g) => {
      const n = Math.min(g.hedef, say[g.k] ?? 0);
      const oldu = n >= g.hedef;
      const odul = [
        g.odul.elmas && `${g.odul.elmas} Elmas`,
        g.odul.dem && `${tr(g.odul.dem)} Demir`,
        g.odul.ate && `${tr(g.odul.ate)} Lav`,
      ].filter(Boolean);
      return h`<div class="gv${alindi[g.k] && " tamam"}"><div class="gvu"><b>${g.ad}</b><small>${odul.join(" + ")}</small></div>
        <div class="gva">${cubuk(n / g.hedef, oldu ? "tam" : "")}<span>${n} / ${g.hedef}</span>${
          alindi[g.k]
            ? h`<button class="dg" disabled>Alındı ✓</button>`
            : oldu
              ? h`<button class="bv-altin" data-k="${g.k}">Ödülü al</button>`
              : h`<button class="dg" disabled>Sürüyor</button>`
        }</div></div>`;
    })}<button class="kp">Kapat</button></div>`;
}

function bvGorev(): void {
  const BV = window.BV!;
  const pen = katman("bvgorev");
  const ciz = () => doldur(pen, icerik(BV.yukle()));
  pen.onclick = (o) => {
    const k = (o.target as Element).closest<HTMLElement>("[data-k]")?.dataset.k;
    if (k && durumDegistir((d) => BV.gorevAl(d, k), "Ödül alındı")) ciz();
  };
  ciz();
  pen.classList.add("acik");
}

declare global {
  interface Window {
    bvGorev?: typeof bvGorev;
  }
}
export function gorevKur(): void {
  window.bvGorev = bvGorev;
}
