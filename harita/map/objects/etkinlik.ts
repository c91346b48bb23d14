// Timed events: a monster that all players hit together, each for his own reward.

import { BV } from "../../core/bv";
import { aynen, cevir, disariCevir, terim } from "../../core/dil";
import { sonucaDek } from "../../core/israr";
import { birimMi } from "../../core/kural/birlikler";
import { ETKINLIK_TOPLU_DK } from "../../core/kural/sinirlar";
import type { HaritaEtkinligi } from "../../core/sozlesme";
import type { Ordu } from "../../core/tipler";
import { isim, jeton, saatYaz, sayi, tr } from "../../core/yardimci";
import { bilgi, sirayaBilgi } from "../../shell/bilgi";
import { h, type Isaret, vurgulu } from "../../shell/isaret";
import type { Nokta } from "../dunya/koordinat";
import { GORUNME, koorDunya } from "../dunya/koordinat";
import { damgala } from "../engine/damga";
import { kareBas } from "../engine/film";
import { CANLI_MS, canlandir, kareIste } from "../engine/kare";
import { etkBoy } from "../engine/nesne-boy";
import { M } from "../engine/ortak";
import { kmYaz, ustGuncelle } from "../engine/pus";
import { gorunur, type Ressam, type Sahne } from "../engine/ressam";
import { gizliyseBekle } from "../engine/sayfa";
import { UST } from "../engine/ust";
import { yaziTipi } from "../engine/yazi";
import { yaziEn } from "../engine/yazi-olc";
import { golge } from "../marches/ciz/figur";
import { yaratikDustu } from "../marches/ciz/hediye";
import { eveDon } from "../marches/don";
import { hataYazi } from "../marches/hata";
import { koorYaz } from "../marches/hedef";
import { tumYollar } from "../marches/kayit";
import { yuruyus } from "../marches/on";
import { planla } from "../marches/plan";
import type { VarisIsi } from "../marches/varis";
import { sureYaz, uzaklik, yolSuresi } from "../marches/yol";
import { bvPanelKapat, panelSefer, panelTazele, panelYaz, ykHucre, ykKart, ykSat } from "../panel";
import { CANAVAR } from "../yerler/kale-koy";
import { yerlesimKosulu } from "../zemin/karo";
import { TIK } from "./dagit";
import { orduSec } from "./ordu-sec";
import { etkVurus } from "./vurus";
import { etkinlikKaresi, ilkKare, yaratikKaresi } from "./yaratik-resim";

interface Etkinlik extends HaritaEtkinligi {
  o: Nokta;
  bitis: number;
  yuklendi: number;
}
let ETKINLIK: Etkinlik[] = [];
let geldi = false;
const EN_COK_SN = 330;
/** The greatest creatures: an event without a picture looks like them, and its end is seen from as far. */
const DEV_SV = 30;

export const suren = (simdi = Date.now()) => ETKINLIK.filter((e) => e.bitis > simdi);
const resmi = ({ gorsel = "" }: Etkinlik) => /^[a-z-]+$/.test(gorsel) && `etk-${gorsel}`;

async function etkYukle(): Promise<void> {
  if (!M.benim) return;
  const liste = await BV.etkinlikler().catch(() => null);
  if (!liste) return;
  const simdi = Date.now();
  geldi = true;
  ETKINLIK = liste.map((e) => ({ ...e, o: koorDunya(e.x, e.y), bitis: simdi + e.kalanMs, yuklendi: simdi }));
  kartTazele();
  kareIste();
}

// On the map

const canOrani = (e: Etkinlik) => Math.max(0, Math.min(1, 1 - sayi(e.hasar) / e.can));
function tabela({ g, d }: Sahne, e: Etkinlik, x: number, y: number, boy: number): void {
  const f = Math.min(15 * d, Math.max(11 * d, 0.085 * boy));
  const w = yaziEn(e.ad, f) + 2.4 * f;
  const kutu = () => ({ yan: w / 2 + 2 * d, ust: 1.25 * f + 2 * d, alt: 1.05 * f + 2 * d });
  damgala(g, x, y, `tabela|${e.ad}|${f}|${!!e.can}`, kutu, (c) => {
    c.fillStyle = "#15263feb";
    c.strokeStyle = "#ffd166";
    c.lineWidth = 1.4 * d;
    c.beginPath();
    c.roundRect(-w / 2, -1.25 * f, w, e.can ? 2.3 * f : 1.8 * f, 0.6 * f);
    c.fill();
    c.stroke();
    c.font = yaziTipi(f, 800);
    c.textAlign = "center";
    c.fillStyle = "#ffe39a";
    c.fillText(e.ad, 0, 0);
  });
  if (!e.can) return;
  const [bx, by, bw, bh] = [x - w / 2 + 0.6 * f, y + 0.35 * f, w - 1.2 * f, Math.max(4 * d, 0.36 * f)];
  const p = canOrani(e);
  g.fillStyle = "#000a";
  g.fillRect(bx, by, bw, bh);
  g.fillStyle = p > 0.5 ? "#7CFFB2" : p > 0.2 ? "#ffd166" : "#ff5a3a";
  g.fillRect(bx, by, bw * p, bh);
}
function etkCiz(s: Sahne, e: Etkinlik): void {
  const { g, d, gorus, zd, simdi } = s;
  const [x, y] = gorus.zeminEkran(e.o);
  const boy = etkBoy(gorus, !!e.gorsel) / 1.5;
  const pay = Math.max(120, 1.6 * boy);
  if (!gorunur(s, x, y, pay, 2 * pay)) return;
  if (zd < GORUNME) {
    g.fillStyle = "#ffd166";
    g.strokeStyle = "#7a1a14";
    g.lineWidth = 1.5 * d;
    g.beginPath();
    g.arc(x, y, 5 * d, 0, 7);
    g.fill();
    g.stroke();
    return;
  }
  golge(g, x, y + 0.03 * boy, 0.55 * boy, 0.16 * boy, 0.33);
  const ad = resmi(e);
  const no = Math.floor(simdi / (78 + (e.id % 17)) + 5 * e.id);
  const kare = ad ? etkinlikKaresi(ad, no, 1.5 * boy) : yaratikKaresi(DEV_SV, no, 1.5 * boy);
  if (kare) {
    kareBas(g, kare, 1.5 * boy, [x, y + 0.15 * boy]);
    canlandir(CANLI_MS);
  } else {
    g.fillStyle = "#7a1a14";
    g.strokeStyle = "#ffd166";
    g.lineWidth = 2 * d;
    g.beginPath();
    g.arc(x, y - 0.5 * boy, 0.45 * boy, 0, 7);
    g.fill();
    g.stroke();
  }
  tabela(s, e, x, y - 1.5 * boy, boy);
}
export const etkinlikRessami: Ressam = {
  ad: "etkinlikler",
  katman: "canli",
  ciz(s) {
    if (!s.gorus.canavarGizli()) for (const e of suren()) etkCiz(s, e);
  },
};

// Its card

const KART = "yk-etk";
/** An older list is asked for again when a card opens. */
const TAZE_MS = 3000;

const ODUL = [
  ["Demir", "dem"],
  ["Lav", "ate"],
  ["Gümüş", "gum"],
  ["Elmas", "elmas"],
  ["Kara Elmas", "kep"],
] as const;

function canHtml(e: Etkinlik): Isaret {
  const kalan = Math.max(0, e.can - sayi(e.hasar));
  return h`<p>❤ Can <b>${tr(kalan)}</b> / ${tr(e.can)}</p><div class="etkcan"><i style="width:${100 * canOrani(e)}%"></i></div>
    <p>${vurgulu(`⚠ Zayıf yanı: ${isim(cevir(birimMi(e.zayif) ? BV.AD[e.zayif] : e.zayif))} (x1,5 hasar)`)} · ödül verdiğin hasara göre (0,5-2 kat)${
      !!e.benHasar && ` · senin hasarın ${tr(e.benHasar)}`
    }</p>`;
}
/** Attacks that are left for armies which are still at home. */
const hakki = (e: Etkinlik): number =>
  Math.max(0, e.kalan - tumYollar().filter((r) => r.tur === "etkinlik" && r.etk.id === e.id).length);
function topluHtml(e: Etkinlik, simdi: number): Isaret {
  const liste = e.toplu ?? [];
  const hak = hakki(e);
  const acilir = hak > 0 && !liste.some((t) => t.ben);
  return h`<div class="etktop"><b>🏴 Brenvald ile saldır · ödül 2 KAT</b><small>Her katılım 1 saldırı hakkından düşer.</small>${liste.map(
    (t) => {
      const kalan = saatYaz((t.kalanMs - (simdi - e.yuklendi)) / 1000);
      return h`<p><span>${aynen(t.ad)} · ${t.kisi} kişi · ${kalan}</span>${
        t.ben ? "✓ katıldın" : hak > 0 && h`<button id="katil${t.tid}">Katıl</button>`
      }</p>`;
    },
  )}${acilir && h`<div class="yk-dug">${ETKINLIK_TOPLU_DK.map((dk) => h`<button id="ac${dk}">Brenvald aç ${dk} dk</button>`)}</div>`}</div>`;
}

async function topluya(e: Etkinlik, dk: number, tid: number, ordu: Ordu): Promise<void> {
  try {
    const { kalan } = await sonucaDek("/etkinlik/toplu", { id: e.id, dk, tid, ordu }, () =>
      BV.etkinlikToplu(e.id, dk, tid, ordu),
    );
    e.kalan = kalan;
    bilgi(
      tid
        ? "🏴 Brenvald’ya katıldın · süre bitince 2 kat ödül postana gelir"
        : "🏴 Brenvald açıldı · etkinliğe dokunan herkes katılabilir",
    );
    if (!tid) {
      const ne = `🏴 ${terim(e.ad)} için Brenvald açtım (${dk} dk) · ${koorYaz(e.o)} · katılan 2 kat ödül alır!`;
      window.bvSohbetEkle?.("ittifak", "Sen", disariCevir(ne), { ben: 1 });
    }
    await etkYukle();
    setTimeout(() => {
      const taze = ETKINLIK.find((x) => x.id === e.id);
      if (taze && M.plan?.tur === "etkinlik" && M.plan.etk.id === e.id) etkSec(taze);
    }, 900);
  } catch (hata) {
    bilgi((hata as Error).message || "Brenvald açılamadı");
  }
}

/** An event's card and what its buttons do; the way there is planned with it. */
function etkKarti(e: Etkinlik): Parameters<typeof panelYaz> {
  const simdi = Date.now();
  const bas = M.benim!.o;
  const km = uzaklik(bas, e.o);
  const r = planla({
    tur: "etkinlik",
    p: [bas, e.o],
    km,
    saniye: Math.min(EN_COK_SN, yolSuresi(km, "yaratik")),
    hedef: { o: e.o, ad: e.ad },
    etk: { id: e.id, o: e.o, resimli: !!e.gorsel },
  });
  const hak = hakki(e);
  const sure = BV.dkYaz(Math.floor(Math.max(0, e.bitis - simdi) / 60_000));
  const resim = resmi(e);
  const odul = ODUL.filter(([, k]) => e[k]).map(([ad, k]) => `${tr(e[k])} ${ad}`);
  const topluSec = (dugme: string, baslik: string, dakika: number, tid: number) => () =>
    orduSec(
      { baslik, hedef: e.ad, dugme, amblem: "toplu", bedava: true }, // nobody leaves the castle for it
      (ordu) => void topluya(e, dakika, tid, ordu),
    );
  return [
    ykKart({
      sinif: KART,
      kare: resim ? ilkKare(resim, 1) : h`🐉`,
      baslik: e.ad,
      koor: koorYaz(e.o),
      govde: h`<p>Her saldırıda: <b>${odul.join(" + ") || "yok"}</b></p>${!!e.can && canHtml(e)}
        <p>Kalan hakkın <b>${hak}/${e.hak}</b> · bitmesine <b>${sure}</b></p>
        ${ykSat(ykHucre("konum", "", `${kmYaz(km)} km`), ykHucre("kronometre", "", sureYaz(r.saniye)))}${topluHtml(e, simdi)}`,
      dugme: h`<button class="bv-altin" id="git" ${!hak && h`disabled`}>${hak ? "Saldır" : "Hakkın bitti"}</button>`,
    }),
    {
      git() {
        const istek = { baslik: "Etkinlik", hedef: e.ad, dugme: "Saldır", amblem: "saldiri", yol: r.saniye } as const;
        orduSec({ ...istek, bedava: true, dostSecilir: true }, (ordu) => {
          if (suren().some(({ id }) => id === e.id)) yuruyus({ ...r, etk: { ...r.etk, ik: jeton() }, ordu });
          else bilgi("Etkinlik bitti"); // while he chose
        });
      },
      ...Object.fromEntries(ETKINLIK_TOPLU_DK.map((d) => [`ac${d}`, topluSec("Brenvald aç", "Brenvald", d, 0)])),
      ...Object.fromEntries(
        (e.toplu ?? []).map((t) => [`katil${t.tid}`, topluSec("Katıl", "Brenvald’ya katıl", 0, t.tid)]),
      ),
    },
  ];
}
function etkSec(e: Etkinlik): void {
  panelYaz(...etkKarti(e));
  kareIste();
  if (Date.now() - e.yuklendi > TAZE_MS) void etkYukle();
}
/** Who was called to a rally finds it on the card: the list with it may come after the card has opened. What is over closes it. */
function kartTazele(): void {
  const plan = M.plan;
  if (plan?.tur !== "etkinlik" || !document.querySelector(`#panel > .${KART}`)) return;
  const e = suren().find((x) => x.id === plan.etk.id);
  if (e) panelTazele(...etkKarti(e));
  else bvPanelKapat();
}

export const etkinlikVarisi: VarisIsi<"etkinlik"> = async (v) => {
  const { r, onde } = v;
  const e = ETKINLIK.find((x) => x.id === r.etk.id);
  let sonuc: Awaited<ReturnType<typeof BV.etkinlikSaldir>> | null = null;
  try {
    const { id, ik } = r.etk;
    const { ordu = {} } = r;
    sonuc = await sonucaDek("/etkinlik/saldir", { id, ordu }, () => BV.etkinlikSaldir(id, ordu), { ik });
    if (e) {
      e.kalan = sonuc.kalan;
      if (sonuc.can) e.hasar = sonuc.can - sayi(sonuc.canKalan);
    }
    if (sonuc.olu) {
      yaratikDustu(r.etk.o, DEV_SV, null);
      void etkYukle();
    }
    window.bvEfekt?.("odul");
    void BV.olayCek().then(() => {
      ustGuncelle();
      window.bvUstGuncelle?.();
    });
  } catch (hata) {
    bilgi(`🐉 ${r.hedef?.ad}: ${hataYazi(hata)}`);
    void etkYukle();
  }
  const ne = sonuc && [sonuc.yazi, `Kalan hakkın ${sonuc.kalan}.`].filter(Boolean).join(" · ");
  if (onde) panelSefer(ne ? "🐉 Saldırı tamam!" : "Saldırı sayılmadı.", ne ? ` ${ne}` : "");
  else if (ne) sirayaBilgi(`🐉 ${r.hedef?.ad}: ${ne}`);
  eveDon(v, {}, 1800);
};

export function etkinlikKur(): void {
  yerlesimKosulu(() => geldi);
  TIK.etkinlik = (p, g) => {
    const e = !g.canavarGizli() && suren().find((x) => etkVurus(g, x.o, p, !!x.gorsel));
    return e && (() => etkSec(e));
  };
  CANAVAR.yerleri = () => suren().map((e) => e.o);
  UST.etkYenile = () => void etkYukle();
  const ilk = () => (M.benim ? void etkYukle() : void setTimeout(ilk, 50)); // the places are still on their way
  setTimeout(ilk);
  setInterval(gizliyseBekle(etkYukle), 30_000);
}
