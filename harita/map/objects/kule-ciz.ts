// Alliance towers with their emblem, health and besiegers, and the marks that alliances set on the map.

import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import type { HaritaKulesi } from "../../core/sozlesme";
import { saatYaz, sayi } from "../../core/yardimci";
import { dostDugme } from "../../shell/dost-dugme";
import { GORUNME, type Gorus, koorDunya } from "../dunya/koordinat";
import { resimCiz } from "../engine/boylar";
import { canliResim } from "../engine/canli-resim";
import { yaziBas } from "../engine/damga";
import { durgunNo } from "../engine/durgun";
import { canlandir, ciz } from "../engine/kare";
import { M } from "../engine/ortak";
import { resimAl } from "../engine/resim-al";
import { gorunur, type Ressam, type Sahne } from "../engine/ressam";
import type { Resim } from "../engine/yuzey";
import { YOL_DISI } from "../marches/ciz/yol-cizgi";
import { ittifakKisa } from "../yerler/kale-ad";
import { kaleCizimi, kaleEkranBoy, kaleVurus, yaziYeri } from "../yerler/kale-duzen";
import { amblemKaynagi } from "../yerler/kale-etiket";
import { ikSinirKontrol, yerlesimKosulu } from "../zemin/karo";
import { ittifakKaleCiz } from "./ittifak-kale";
import { ikSinirListe, type KuleDurumu, kuleDurumu } from "./kule-durum";
import { kuleKusatmaCiz, kusatanlarCiz } from "./kule-kusatma";
import { metin, metinKutusu } from "./metin";

const resimler = new Map<string, Resim | null>();
/** A picture by its address; the map is drawn again when it has come. */
function ikRes(yol: string): Resim | undefined {
  if (!yol) return undefined;
  const r = resimler.get(yol);
  if (r !== undefined) return r ?? undefined;
  resimler.set(yol, null);
  void resimAl(yol).then((yeni) => {
    resimler.set(yol, yeni ?? null);
    if (yeni) ciz();
  });
  return undefined;
}
/** The emblem of an alliance, once it is there. */
const ikAmblemi = (etiket: string): Resim | undefined => ikRes(BV.amblemSrc(M.ikAmblem.get(etiket) ?? ""));

export const kuleBoyu = (g: Gorus): number => Math.max(30 * g.dpr, Math.min(220 * g.dpr, 1.15 * kaleEkranBoy(g)));
function kuleResim(sv: number, d: KuleDurumu) {
  const yol = `gorsel/ik/kule-${sv >= 8 ? 3 : sv >= 4 ? 2 : 1}`;
  const hal = d.oran < 0.33 ? "-yanan" : d.oran < 0.66 || d.yikim ? "-catlak" : "";
  return canliResim(`${yol}${hal}.webp`) ?? canliResim(`${yol}.webp`);
}

const kalanYaz = (sn: number): string => (sn >= 3600 ? BV.dkYaz(Math.floor(sn / 60)) : saatYaz(sn));

function kuleCiz(s: Sahne, k: HaritaKulesi): void {
  const { g, d, gorus, zd, simdi } = s;
  const hal = kuleDurumu(k);
  if (!hal.yikim === !s.yavas || (!hal.benim && zd < GORUNME)) return;
  const [x, y] = gorus.zeminEkran(hal.o);
  const boy = kuleBoyu(gorus);
  if (!gorunur(s, x, y, boy, 1.5 * boy)) return;
  if (hal.yikim) kusatanlarCiz(s, x, y, boy, k, true);
  const resim = kuleResim(k.sv, hal);
  if (resim) resimCiz(g, resim, { x: x - 0.5 * boy, y: y - 0.92 * boy, w: boy, h: boy });
  else {
    yaziBas(g, "🗼", x, y - 6 * d, { boy: 26 * d, renk: "#fff" });
  }
  const amblem = (k.amblem && ikRes(BV.amblemSrc(k.amblem))) || ikAmblemi(k.etiket);
  const a = 0.42 * boy;
  if (amblem) resimCiz(g, amblem, { x: x - a / 2, y: y - 0.92 * boy - 0.55 * a, w: a, h: a });
  const iliski = M.ikIliski.get(k.etiket);
  const renk = iliski === "savas" ? "#ffb3a6" : iliski === "dost" || hal.benim ? "#b6ffd2" : "#ffe9a8";
  const ad = `${aynen(`[${k.etiket}]`)} ${aynen(k.ad) || `Kule Sv ${k.sv}`}${hal.kalkanli ? " 🛡️" : ""}`;
  const fs = gorus.uzakMod() ? 9.5 : 11.5;
  yaziYeri(s, [metinKutusu(s, ad, x, y + 14 * d, fs)]);
  metin(s, ad, x, y + 14 * d, fs, renk);
  if (k.canMax && (hal.yikim || hal.oran < 1)) {
    const w = Math.max(60 * d, 1.1 * boy);
    g.fillStyle = "rgba(0,0,0,.7)";
    g.fillRect(x - w / 2, y + 20 * d, w, 6 * d);
    g.fillStyle = hal.oran > 0.5 ? "#7CFFB2" : hal.oran > 0.2 ? "#ffd166" : "#ff5a3a";
    g.fillRect(x - w / 2, y + 20 * d, w * hal.oran, 6 * d);
  }
  if (!hal.yikim) return;
  const p = 0.5 + 0.5 * Math.sin(simdi / 220);
  g.strokeStyle = `rgba(255,60,40,${0.45 + 0.45 * p})`;
  g.lineWidth = (3 + 2 * p) * d;
  g.beginPath();
  g.ellipse(x, y, 0.7 * boy, 0.7 * boy * gorus.mod.egik, 0, 0, 7);
  g.stroke();
  kusatanlarCiz(s, x, y, boy, k, false);
  kuleKusatmaCiz(s, x, y, boy, k);
  metin(
    s,
    `⚔️ YIKILIYOR ${kalanYaz(hal.kalanMs / 1000)}`,
    x,
    y + 40 * d,
    12,
    `rgb(255,${120 + 20 * Math.round(5 * p)},90)`,
  );
  canlandir(66);
}

const ISARET_RENK: Record<string, string> = { sal: "#ff6a5c", savun: "#5fd0ff" };
/** The highest point of the castle or tower that a mark points at; the ground where there is none. */
function isaretTepesi({ gorus }: Sahne, x: number, y: number): number {
  const kale = gorus.zd >= GORUNME ? kaleVurus(x, y, gorus) : undefined;
  if (kale) return kaleCizimi(kale.o, gorus)?.govde.y0 ?? y;
  const kule = (window.BV_KULE ?? []).some((k) => {
    const [kx, ky] = gorus.ekran(kuleDurumu(k).o);
    return Math.hypot(kx - x, ky - y) < 0.7 * kuleBoyu(gorus);
  });
  return kule ? y - 1.35 * kuleBoyu(gorus) : y;
}
/** Where marks lie on the ground, and their colour: a ring breathes around each. */
let halkalar: (readonly [x: number, y: number, renk: string])[] = [];
function halkalariCiz({ g, d, gorus, simdi, kay }: Sahne): void {
  const [kx, ky] = kay!;
  const r = 18 * d * (1 + 0.08 * Math.sin(simdi / 250));
  g.lineWidth = 2.5 * d;
  for (const [x, y, renk] of halkalar) {
    g.strokeStyle = renk;
    g.beginPath();
    g.ellipse(x + kx, y + ky, r, r * gorus.mod.egik, 0, 0, 7);
    g.stroke();
  }
}
function isaretleriCiz(s: Sahne): void {
  const { g, d, gorus, zd } = s;
  halkalar = [];
  if (zd < 1.8) return;
  const yazilar: (() => void)[] = [];
  for (const i of M.isaretler) {
    if (i.bitis <= Date.now()) continue;
    const [x, y] = gorus.ekran(koorDunya(i.x, i.y));
    if (!gorunur(s, x, y, 40 * d, 60 * d)) continue;
    const tepe = isaretTepesi(s, x, y);
    if (tepe === y) halkalar.push([x, y, ISARET_RENK[i.tur] ?? "#ffd166"]);
    const simge = Object.hasOwn(BV.IK_ISARET_TUR, i.tur) ? BV.IK_ISARET_TUR[i.tur][0] : "🚩";
    const ayak = tepe - 8 * d;
    yaziBas(g, simge, x, ayak, { boy: 24 * d, renk: "#fff" });
    yaziYeri(s, [{ x0: x - 12 * d, x1: x + 12 * d, y0: ayak - 20 * d, y1: ayak + 4 * d }]);
    yazilar.push(() => isaretYaz(s, i, x, ayak, tepe === y));
  }
  for (const yaz of yazilar) yaz(); // they leave the other marks free
}
function isaretYaz(s: Sahne, i: (typeof M.isaretler)[number], x: number, ayak: number, yerde: boolean): void {
  const { d, gorus } = s;
  const kimin = i.etiket && i.etiket !== M.ikBen ? `[${i.etiket}] ` : "";
  const yazi = aynen(kimin + i.yazi);
  const yer = (tx: number, ty: number) => ({ ...metinKutusu(s, yazi, tx, ty, 11.5), tx, ty });
  const ustte = yer(x, ayak - 28 * d);
  const yana = (ustte.x1 - ustte.x0) / 2 + 14 * d;
  const [sagda, solda] = [yer(x + yana, ayak - 6 * d), yer(x - yana, ayak - 6 * d)];
  // Over a mark on the ground it would be taken for the name of the castle behind.
  const yerler = yerde ? [sagda, solda, ustte, yer(x, ayak + 24 * d)] : [ustte, sagda, solda];
  const bos = yaziYeri(s, yerler) ?? (gorus.uzakGorunum() ? undefined : ustte);
  if (bos) metin(s, yazi, bos.tx, bos.ty, 11.5, "#fff");
}

/** The ground's painter hears of the alliances' land when a shield has gone up or down, or the map has changed. */
let bakilan = "";
let bakilanListe: number | undefined;
function sinirlaraBak(): void {
  const gecen = Date.now() - (window.BV_KULE_T ?? 0);
  const kalkanlar = (window.BV_KULE ?? []).map((k) => Number(sayi(k.kalkanMs) > gecen));
  const no = `${durgunNo()}|${kalkanlar}`;
  if (no === bakilan) return;
  bakilan = no;
  bakilanListe = window.BV_KULE_T;
  ikSinirKontrol(ikSinirListe());
}

export const kuleRessami: Ressam = {
  ad: "kuleler",
  katman: "canli",
  yavas: true,
  hazirla: sinirlaraBak,
  ciz(s) {
    ittifakKaleCiz(s);
    for (const k of window.BV_KULE ?? []) kuleCiz(s, k);
    isaretleriCiz(s);
  },
};
/** Those that are being torn down, with their besiegers. */
export const kusatilanKuleler: Ressam = {
  ad: "kusatilan-kuleler",
  katman: "canli",
  ciz(s) {
    halkalariCiz(s);
    for (const k of window.BV_KULE ?? []) kuleCiz(s, k);
  },
};

export function kuleCizKur(): void {
  yerlesimKosulu(() => window.BV_KULE_T !== undefined && bakilanListe === window.BV_KULE_T);
  YOL_DISI.push((s) => {
    const boy = kuleBoyu(s.gorus);
    return (window.BV_KULE ?? []).map((k) => {
      const [x, y] = s.gorus.ekran(koorDunya(k.x, k.y));
      return [x, y - 0.4 * boy, 0.5 * boy, 0.75 * boy];
    });
  });
  amblemKaynagi((yer) => (yer === M.benim ? ikRes(dostDugme()) : ikAmblemi(ittifakKisa(yer))));
}
