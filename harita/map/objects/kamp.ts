// Camps, and the line along which an attacker comes.

import { askerToplam, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h } from "../../shell/isaret";
import { type Tehdit, tehditler } from "../../shell/tehdit";
import type { Nokta } from "../dunya/koordinat";
import { GORUNME, koorDunya } from "../dunya/koordinat";
import { canlandir } from "../engine/kare";
import { M } from "../engine/ortak";
import type { Ressam, Sahne } from "../engine/ressam";
import { RENK } from "../marches/ciz/figur";
import { kirp } from "../marches/ciz/yol-cizgi";
import { koorYaz } from "../marches/hedef";
import { duranEkle } from "../marches/kayit";
import { yuruyus } from "../marches/on";
import { planla } from "../marches/plan";
import type { VarisIsi } from "../marches/varis";
import { dusmanMi, uzaklik, yolSuresi } from "../marches/yol";
import { panelHaber } from "../panel";
import { kampYeriCiz } from "./cadir";
import { metin } from "./metin";
import { orduSec } from "./ordu-sec";

export function kampYolla(o: Nokta): void {
  const bas = M.benim!.o;
  const km = uzaklik(bas, o);
  const hedef = { o, ad: "Kamp", kampYer: true } as const;
  const r = planla({ tur: "kamp", p: [bas, o], km, saniye: yolSuresi(km), hedef });
  const istek = { baslik: "Kamp", hedef: koorYaz(o), dugme: "Kamp kur", amblem: "kamp", yol: r.saniye } as const;
  orduSec(istek, (ordu) => yuruyus({ ...r, ordu }));
}
export const kampVarisi: VarisIsi<"kamp"> = ({ r, t, onde }) => {
  const { o } = r.hedef!;
  const ad = `Kamp · ${koorYaz(o)}`;
  duranEkle({
    ad,
    t0: t,
    sure: Number.POSITIVE_INFINITY,
    r,
    hedefMiktar: 0,
    ordu: { ...r.ordu },
    dostlu: !!r.dostlu,
  });
  if (!onde) {
    bilgi(`${ad}: ordu yerine ulaştı`);
    return;
  }
  panelHaber(
    h`<img src="gorsel/panel/s-cadir.webp" alt=""><b>Kamp kuruldu</b><span>${koorYaz(o)} · ordun burada bekliyor</span>
    <small>Kamp korumasız, baskın yiyebilir.</small>`,
    3500,
    "ph-fon",
  );
};

/** A hostile army on its way to the own castle, or to an island. */
interface Saldiran {
  id: number;
  a: Nokta;
  /** Where it goes. */
  o: Nokta;
  t0: number;
  sure: number;
  yazi: string;
}
let saldiran: Saldiran | null = null;

function saldiranCiz(s: Sahne, { id, a, o, t0, sure, yazi }: Saldiran): void {
  const { g, d, gorus, simdi } = s;
  // It has arrived, or was called back.
  if (!tehditler().some((t) => t.id === id)) {
    saldiran = null;
    return;
  }
  const p = (Date.now() - t0) / sure;
  const [x0, y0] = gorus.ekran(a);
  const [x1, y1] = gorus.ekran(o);
  g.strokeStyle = "#ff6a5c";
  g.lineWidth = 2.4 * d;
  const [dolu, ara] = [9 * d, 16 * d];
  const uzun = Math.hypot(x1 - x0, y1 - y0);
  const [bas, son] = kirp({ x: x0, y: y0 }, { x: x1, y: y1 }, s, ara) ?? [0, 0];
  const yeri = (u: number) => [x0 + ((x1 - x0) * u) / uzun, y0 + ((y1 - y0) * u) / uzun] as const;
  g.beginPath();
  for (let u = Math.floor((bas * uzun) / ara) * ara + ((simdi / 40) % ara) - ara; u < son * uzun; u += ara) {
    if (u + dolu <= 0) continue;
    g.moveTo(...yeri(Math.max(0, u)));
    g.lineTo(...yeri(Math.min(uzun, u + dolu)));
  }
  g.stroke();
  g.fillStyle = "#ff3b2a";
  g.strokeStyle = "#fff";
  g.lineWidth = 1.5 * d;
  g.beginPath();
  g.arc(x0 + (x1 - x0) * p, y0 + (y1 - y0) * p, 6 * d, 0, 7);
  g.fill();
  g.stroke();
  const q = 0.5 + 0.5 * Math.sin(simdi / 180);
  g.strokeStyle = `rgba(255,59,42,${0.95 - 0.5 * q})`;
  g.lineWidth = 3 * d;
  g.beginPath();
  g.arc(x1, y1, (14 + 10 * q) * d, 0, 7);
  g.stroke();
  metin(s, yazi, x1, y1 - 30 * d, 11.5, "#ffb3a8");
  canlandir(50);
}

export const kampRessami: Ressam = {
  ad: "kamplar",
  katman: "canli",
  ciz(s) {
    const { gorus, zd, d } = s;
    if (zd >= GORUNME)
      for (const k of M.SEFER) {
        if (k.r.tur !== "kamp") continue;
        const [x, y] = gorus.zeminEkran(k.r.p[1]);
        const boy = kampYeriCiz(s, [x, y], k.ordu, RENK[M.benim?.sahip ?? "mavi"]);
        metin(s, `Kampın · ${tr(askerToplam(k.ordu))}`, x, y + 0.5 * boy + 14 * d, 11.5, "#fff");
        canlandir(100);
      }
    if (saldiran) saldiranCiz(s, saldiran);
  },
};

/** Where an army comes from whose place nobody tells: most likely from the nearest enemy. */
function yakinDusman(): Nokta | undefined {
  const ev = M.benim?.o;
  const dusmanlar = ev ? M.ILCE.filter(dusmanMi).map(({ o }) => ({ o, km: uzaklik(o, ev) })) : [];
  return dusmanlar.sort((a, b) => a.km - b.km)[0]?.o;
}
function bvGelenBasladi(t: Tehdit): void {
  const { id, x, y, t0, ada } = t;
  const a = Number.isFinite(x) && Number.isFinite(y) ? koorDunya(x!, y!) : yakinDusman();
  const yer = ada ? M.DENIZ_US.find((b) => b.benim && b.no === ada.no) : M.benim;
  // Who marches to a mine is seen on his way there.
  if (!a || !yer || t.hamTur === "maden" || t.hamTur === "mgozcu") return;
  const yazi = t.tur === "gozcu" ? "🔭 Gözcü geliyor" : "⚠ Saldırı geliyor";
  saldiran = { id, a, o: yer.o, t0, sure: Math.max(1, t.bitis - t0), yazi };
  canlandir(0);
}

declare global {
  interface Window {
    bvGelenBasladi?: typeof bvGelenBasladi;
  }
}
export function kampKur(): void {
  window.bvGelenBasladi ??= bvGelenBasladi;
  const { BV_GELEN: ilk } = window;
  if (ilk && ilk.bitis > Date.now()) bvGelenBasladi(ilk);
}
