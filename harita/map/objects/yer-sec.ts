// A finger rests on free land or sea: what can be done with that spot. Teleport, camp, island, the move of a farm.

import { BV } from "../../core/bv";
import { depo, sayi } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { h } from "../../shell/isaret";
import type { Nokta } from "../dunya/koordinat";
import { GORUNME, koor } from "../dunya/koordinat";
import { ciz, kareIste } from "../engine/kare";
import { type Isin, M } from "../engine/ortak";
import { ustGuncelle } from "../engine/pus";
import type { Ressam, Sahne } from "../engine/ressam";
import { UST } from "../engine/ust";
import { arkayaAl } from "../marches/arka";
import { seferBitir } from "../marches/bitir";
import { srnd } from "../marches/ciz/efekt";
import { dagiliyor } from "../marches/dagil";
import { koorYaz } from "../marches/hedef";
import { BEKLEYEN, seferDegisti } from "../marches/kayit";
import type { Rota } from "../marches/kayitlar";
import { yuruyus } from "../marches/on";
import { tplRezSil } from "../marches/toplama-liste";
import { uzaklik, yolSuresi } from "../marches/yol";
import { panelYaz, ykKart } from "../panel";
import { elmas } from "../yerler/elmas";
import { kaleEkranBoy } from "../yerler/kale-duzen";
import { kaleKoy, yerUygun } from "../yerler/kale-koy";
import { denizNokta } from "../zemin/zemin-veri";
import { acigaCek } from "./acikta";
import { OZEL } from "./dagit";
import { ittifakKaleKur, ittifakKaleYeri } from "./ittifak-kale";
import { orduSec } from "./ordu-sec";
import { canlandir } from "./yaratik-resim";

const KARE_KM = 4;
const ISIN_MS = 5000;
const TASIMA_MS = 1600;

let yerSec: { o: Nokta; neden: string } | null = null;
/** Marks a spot at sea for an island; red on land. */
export function adaYeri(o: Nokta): void {
  yerSec = { o, neden: denizNokta(o) ? "" : "kara" };
}
/** The farm that waits for a new place, and what shows it there. */
let tasinan: { i: number; sonra: () => void } | null = null;
export const ciftlikTasi = (i: number, sonra: () => void): void => {
  tasinan = { i, sonra };
};
/** The own castle's new place and, while it moves, the old one. */
const isinlar: Isin[] = [];
export const isinHedefi = (): Nokta | undefined => isinlar[0]?.o;

const stok = () => BV.cantaAdet(BV.yukleOku(), "isin");

// Drawing

/** The sparkling ring in which a castle comes or goes. False when it is over. */
function isinHalka({ g, d, gorus, simdi }: Sahne, { o, t0 }: Isin): boolean {
  const p = (simdi - t0) / ISIN_MS;
  if (p >= 1) return false;
  const sn = (simdi - t0) / 1000;
  const [x, y] = gorus.zeminEkran(o);
  const boy = 0.62 * kaleEkranBoy(gorus);
  const f = 1 - p;
  const oval = (rx: number, ry: number) => {
    g.beginPath();
    g.ellipse(x, y, rx, ry, 0, 0, 7);
  };
  g.save();
  const k = Math.min(1, 2 * sn);
  g.fillStyle = `rgba(214,186,128,${0.5 * f})`;
  oval(1.35 * boy * k, 0.66 * boy * k);
  g.fill();
  g.globalCompositeOperation = "lighter";
  const r = boy * (0.9 + 0.25 * Math.sin(22 * p));
  g.fillStyle = `rgba(255,200,90,${0.22 * f})`;
  oval(1.25 * r, 0.62 * r);
  g.fill();
  g.strokeStyle = `rgba(255,222,140,${0.9 * f})`;
  for (const [oran, kalin] of [
    [1, 4],
    [0.7, 2],
  ] as const) {
    g.lineWidth = kalin * d;
    oval(r * oran, (r * oran) / 2);
    g.stroke();
  }
  g.fillStyle = "#ffd77a";
  for (let i = 0; i < 12; i++) {
    const a = (i / 12) * 2 * Math.PI + 1.4 * sn;
    const px = x + 1.12 * boy * Math.cos(a);
    const py = y + 0.56 * boy * Math.sin(a);
    const u = 3.2 * d;
    g.globalAlpha = f;
    elmas(g, px, py, u);
    g.fill();
  }
  for (let i = 0; i < 22; i++) {
    const c = (0.7 * sn + srnd(7.3 * i)) % 1;
    const a = 2 * Math.PI * srnd(3.1 * i);
    const u = srnd(5.7 * i) * boy;
    g.globalAlpha = 0.85 * (1 - c) * f;
    g.beginPath();
    g.arc(x + u * Math.cos(a), y + (u / 2) * Math.sin(a) - 1.6 * boy * c, (1.2 + 1.8 * srnd(i)) * d, 0, 7);
    g.fill();
  }
  g.restore();
  return true;
}
function secilenCiz({ g, d, gorus }: Sahne): void {
  if (!yerSec) return;
  const [x, y] = gorus.zeminEkran(yerSec.o);
  const w = 0.62 * kaleEkranBoy(gorus);
  const olur = !yerSec.neden;
  elmas(g, x, y, w, w / 2);
  g.fillStyle = olur ? "rgba(80,220,110,.32)" : "rgba(240,70,60,.32)";
  g.fill();
  g.strokeStyle = "#0b1436";
  g.lineWidth = 4 * d;
  g.stroke();
  g.strokeStyle = olur ? "#9dffb0" : "#ffb0a8";
  g.lineWidth = 2.2 * d;
  g.stroke();
}
export const isinRessami: Ressam = {
  ad: "isinlanma",
  katman: "canli",
  ciz(s) {
    secilenCiz(s);
    for (const liste of [M.DIGER_ISIN, isinlar]) {
      const suren = liste.filter((i) => isinHalka(s, i));
      if (suren.length !== liste.length) liste.splice(0, liste.length, ...suren);
      if (suren.length) canlandir(40);
    }
  },
};

// Teleport

const saldiran = (r: Rota, donus?: boolean) => !donus && !!r.seferId && !r.gozcu;
function savasta(): boolean {
  const k = M.konvoy;
  if (k && (k.kusatma || k.r.toplu || k.r.agac || saldiran(k.r, k.donus))) return true;
  return M.ARKA.some((a) => saldiran(a.r, a.donus)) || !!M.topluBekle || dagiliyor();
}
/** Everybody is home at once: standing armies end as far as they came, roads are given up. */
async function herkesEve(): Promise<void> {
  const simdi = Date.now();
  for (const s of [...M.SEFER])
    await seferBitir(s, Math.min(1, (simdi - s.t0) / 1000 / s.sure) || 0).catch((e) => console.error(e));
  for (const r of [M.konvoy?.r, ...M.ARKA.map((a) => a.r)]) if (r?.tplRez) tplRezSil(r);
  M.konvoy = M.rota = null;
  M.ARKA.length = BEKLEYEN.length = 0;
  seferDegisti();
}
const konumYaz = (o: Nokta) => {
  const [x, y] = koor(o);
  depo.yaz("brenvald_konum", JSON.stringify({ x, y }));
  depo.yaz("brenvald_konumT", String(Date.now()));
};

/** Moves the own castle for one stone. */
async function isinla(o: Nokta): Promise<void> {
  const engel = savasta() ? "Savaş ya da saldırı sürerken ışınlanamazsın" : yerUygun(o);
  if (engel) {
    bilgi(engel);
    return;
  }
  if (!stok()) {
    window.bvHizliAl?.("isin", () => void isinla(o), "Işınlanmak için gerekir.");
    return;
  }
  const eski = depo.oku("brenvald_konum");
  const eskiO = M.benim!.o;
  konumYaz(o);
  durumDegistir((d) => {
    d.canta.isin = sayi(d.canta.isin) - 1;
    d.isinSay = sayi(d.isinSay) + 1;
  });
  yerSec = null;
  panelYaz(ykKart({ baslik: "🌀 Işınlanıyor…" })); // at once: a second tap would cost a second stone
  await herkesEve();
  const t0 = performance.now();
  isinlar.push({ o, t0 }, { o: eskiO, t0 });
  ciz();
  setTimeout(() => {
    isinlar.splice(0, isinlar.length, { o, t0: performance.now() });
    if (!kaleKoy(o)) {
      if (eski) depo.yaz("brenvald_konum", eski);
      return;
    }
    konumYaz(o);
    void BV.sunucuyaYaz(true);
    ustGuncelle();
    panelYaz(ykKart({ baslik: "Işınlandın.", govde: h`<p>Kalen artık <b>${koorYaz(o)}</b> noktasında.</p>` }));
    window.kalemeDon?.(true);
  }, TASIMA_MS);
}

function ciftlikKoy(o: Nokta): void {
  const { i, sonra } = tasinan!;
  const engel = yerUygun(o);
  if (engel) {
    bilgi(engel);
    return;
  }
  if (!stok()) {
    window.bvHizliAl?.("isin", () => ciftlikKoy(o), "Çiftliği taşımak için gerekir.");
    return;
  }
  const [x, y] = koor(o);
  const tasindi = durumDegistir(
    (d) => {
      const f = d.farm?.[i];
      if (!f) return false;
      Object.assign(f, { x, y });
      d.canta.isin = sayi(d.canta.isin) - 1;
      return "";
    },
    `🌾 Çiftlik ${i + 1} taşındı`,
  );
  tasinan = yerSec = null;
  if (tasindi) sonra();
}

function kampKur(o: Nokta): void {
  const bas = M.benim!.o;
  const km = uzaklik(bas, o);
  const r: Rota = {
    p: [bas, o],
    km,
    saniye: yolSuresi(km),
    hedef: { o, ad: "Kamp", kampYer: true },
    denizOran: 0,
    kamp: true,
  };
  M.rota = r;
  orduSec({ baslik: `Kamp › ${koorYaz(o)}`, dugme: "Kamp kur" }, (ordu) => yuruyus({ ...r, ordu }));
}

/** Entries of the islands for a spot at sea. */
export const DENIZ: {
  /** The player's islands can move here. */
  tasi?: (o: Nokta) => void;
  tasinir?: () => boolean;
  kur?: (o: Nokta) => void;
} = {};

function yerGoster(p: Nokta): void {
  if (dagiliyor() || M.gorus.zd < GORUNME || (M.konvoy && !arkayaAl())) return;
  const o = p.map((v) => KARE_KM * Math.round(v / KARE_KM)) as Nokta;
  const neden = yerUygun(o);
  yerSec = { o, neden };
  M.rota = null;
  const suda = denizNokta(o);
  const ittifak = suda ? undefined : ittifakKaleYeri(o);
  const ciftlik = tasinan !== null && !!BV.yukleOku().farm?.[tasinan.i];
  const dugme = (id: string, yazi: string, altin = false) =>
    h`<button id="${id}" class="${altin && "bv-altin"}">${yazi}</button>`;
  panelYaz(
    ykKart({
      resim: suda ? "gorsel/ada/ada.webp" : "gorsel/panel/s-cadir.webp",
      baslik: suda ? "Boş deniz" : "Boş arazi",
      koor: koorYaz(o),
      govde: neden ? h`<p class="kotu">✖ ${neden}</p>` : h`<p>Kalen için 1 Işınlanma Taşı (sende ${stok()})</p>`,
      dugme: h`${suda && DENIZ.tasinir?.() && dugme("adaisinla", "Adayı ışınla")}${!neden && dugme("kampkur", "Kamp kur")}${
        suda && DENIZ.kur && dugme("adakurd", "Ada kur")
      }${!neden && dugme("isinlan", "Işınla", true)}${ciftlik && dugme("farmtasi", "Çiftliği taşı")}${ittifak && dugme("ikkale", "İttifak kalesi kur")}`,
    }),
    {
      isinlan: () => isinla(o),
      kampkur: () => kampKur(o),
      farmtasi: () => ciftlikKoy(o),
      ikkale: () => ittifakKaleKur(ittifak!),
      adaisinla: () => {
        DENIZ.tasi?.(o);
        acigaCek(o);
      },
      adakurd: () => {
        DENIZ.kur?.(o);
        acigaCek(o);
      },
    },
  );
  kareIste();
}

export function yerSecKur(): void {
  OZEL.yerSecSil = () => {
    yerSec = null;
  };
  Object.assign(UST, {
    yerGoster,
    yerSecTasi(o: Nokta) {
      if (!yerSec) return;
      yerSec = { o, neden: yerUygun(o) };
      kareIste();
    },
    yerSecBitir() {
      if (!document.getElementById("panel")?.firstChild) yerSec = null;
      else if (yerSec) acigaCek(yerSec.o); // the card must not lie on the spot
    },
    secimBirak() {
      yerSec = null;
      window.bvPanelKapat?.();
    },
  });
}
