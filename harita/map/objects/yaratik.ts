// Creatures: how they stand on the map, what their card says, and the fight when an army reaches them.

import { BV } from "../../core/bv";
import { cevir, terim } from "../../core/dil";
import { dilim, jeton, sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { h } from "../../shell/isaret";
import { kisaSayi } from "../../shell/ustbar";
import type { Yaratik } from "../dunya/kayitlar";
import { GORUNME, type Gorus } from "../dunya/koordinat";
import { butunu, gorunen } from "../dunya/uzam";
import { pencere } from "../engine/cozunurluk";
import { yaziBas } from "../engine/damga";
import { kareBas } from "../engine/film";
import type { Kalem } from "../engine/kalem";
import { CANLI_MS, canlandir } from "../engine/kare";
import { yaratikBoy } from "../engine/nesne-boy";
import { M } from "../engine/ortak";
import { kmYaz, ustGuncelle } from "../engine/pus";
import { gorunur, type Ressam, type Sahne } from "../engine/ressam";
import { yaziEn } from "../engine/yazi-olc";
import { afisGoster } from "../marches/afis";
import { golge } from "../marches/ciz/figur";
import { yaratikDustu } from "../marches/ciz/hediye";
import { eveDon } from "../marches/don";
import { koorYaz } from "../marches/hedef";
import { tumYollar } from "../marches/kayit";
import { NESNE } from "../marches/nesne";
import { yuruyus } from "../marches/on";
import { planla } from "../marches/plan";
import type { VarisIsi } from "../marches/varis";
import { cikisO, sureYaz, uzaklik, yolSuresi } from "../marches/yol";
import { panelBosalt, panelYaz, ykHucre, ykKart, ykSat } from "../panel";
import { yaziYeri } from "../yerler/kale-duzen";
import { enYakin, madenBul, TIK } from "./dagit";
import { komSalKat } from "./ordu-hesap";
import { orduSec } from "./ordu-sec";
import { yakininda, yaratikUzak } from "./vurus";
import { kusak, YARATIK_AD, yaratikKaresi, yaratikKarti } from "./yaratik-resim";
import { type YaratikEtkinligi, yaratikEtkinligi, yaratikEtkYukle, yaratikOldu } from "./yaratik-yer";

/** Without its picture: a horned shape with glowing eyes. */
function karalti(g: Kalem, x: number, y: number, s: number, d: number): void {
  const renk = g.createRadialGradient(x, y - 0.6 * s, 0, x, y - 0.6 * s, 0.9 * s);
  renk.addColorStop(0, "#46638e");
  renk.addColorStop(1, "#121d2e");
  g.fillStyle = renk;
  g.strokeStyle = "#8cb4ef";
  g.lineWidth = 1.2 * d;
  g.beginPath();
  g.moveTo(x - 0.5 * s, y);
  g.quadraticCurveTo(x - 0.6 * s, y - 0.8 * s, x - 0.4 * s, y - 1.3 * s);
  g.lineTo(x - 0.15 * s, y - 0.95 * s);
  g.lineTo(x + 0.15 * s, y - 0.95 * s);
  g.lineTo(x + 0.4 * s, y - 1.3 * s);
  g.quadraticCurveTo(x + 0.6 * s, y - 0.8 * s, x + 0.5 * s, y);
  g.closePath();
  g.fill();
  g.stroke();
  g.fillStyle = "#ff4a3a";
  for (const k of [-1, 1]) {
    g.beginPath();
    g.arc(x + k * 0.17 * s, y - 0.62 * s, 0.075 * s, 0, 7);
    g.fill();
  }
}

/** All of them take their steps together, so that the map is painted no more often than that. */
const ADIM_MS = 168;
/** Its picture is 1.6 times as high. */
const govdeBoyu = (g: Gorus, sv: number): number => (yaratikBoy(g, sv) * 0.95) / 1.52;
const EN_BUYUK = 30;
/** From here on their names stand beside them. */
const ADLI_ZD = 18;
/** How far a creature of this height reaches with its level, its name and its present: to the sides or down, and up. */
const kapladigi = ({ d, zd }: Sahne, boy: number): [yan: number, yukari: number] => [
  Math.max(boy, (zd < ADLI_ZD ? 45 : 135) * d),
  2.2 * boy + 11 * d,
];

/** Its name beside the badge with its level (radius `r`), on the side where there is room. */
function adYaz(s: Sahne, isim: string, x: number, y: number, r: number): void {
  const fs = 1.12 * r;
  const en = yaziEn(isim, fs);
  const yer = (x0: number) => ({ x0, x1: x0 + en, y0: y - fs / 2, y1: y + fs / 2 });
  const bos = yaziYeri(s, [yer(x + 1.25 * r), yer(x - 1.25 * r - en)]);
  if (bos) s.etiket({ t: "a", x: bos.x0, y, fs, etk: "", isim, c: "y" });
}

function yaratikCiz(s: Sahne, { o, sv }: Yaratik): boolean {
  const { g, gorus, d, simdi } = s;
  const [x, y] = gorus.zeminEkran(o);
  const boy = govdeBoyu(gorus, sv);
  if (!gorunur(s, x, y, ...kapladigi(s, boy))) return false;
  const iz = Math.abs(Math.round(131 * o[0] + 71 * o[1]));
  const kare = yaratikKaresi(sv, Math.floor(simdi / ADIM_MS) + iz, 1.6 * boy);
  const en = (kare ? 1.6 : 1.1) * boy;
  golge(g, x, y, 0.42 * en, 0.16 * boy, 0.32);
  if (kare) kareBas(g, kare, 1.6 * boy, [x, y], iz % 2 === 1);
  else karalti(g, x, y, boy, d);
  const r = Math.sqrt(pencere.buyut) * Math.max(8 * d, Math.min(10 * d, 3.4 * gorus.olcek()));
  s.etiket({ t: "r", x, y: y + 1.15 * r, r, n: String(sv), c: "" });
  if (s.zd >= ADLI_ZD) adYaz(s, cevir(YARATIK_AD[kusak(sv)]), x, y + 1.15 * r, r);
  if (yaratikEtkinligi(sv)) {
    const fs = Math.max(11 * d, 0.42 * boy);
    yaziBas(g, "🎁", x, y - 1.7 * boy + 0.12 * fs * Math.sin(simdi / 300 + o[0]), { boy: fs, renk: "#fff" });
  }
  return !!kare;
}
export const yaratikRessami: Ressam = {
  ad: "yaratiklar",
  katman: "canli",
  ciz(s) {
    if (s.zd < GORUNME || s.gorus.canavarGizli()) return;
    let canli = false;
    for (const y of gorunen(M.YARATIK, s, ...kapladigi(s, govdeBoyu(s.gorus, EN_BUYUK))))
      canli = yaratikCiz(s, y) || canli;
    // Never sooner than others who live wish it: steps between theirs would only add paintings.
    if (canli) canlandir(Math.max(CANLI_MS, ADIM_MS - (s.simdi % ADIM_MS)));
  },
};

const ODUL = [
  ["Kara Elmas", "kep"],
  ["", "dtAdet"],
  ["Elmas", "elmas"],
  ["Demir", "dem"],
  ["Lav", "ate"],
  ["Gümüş", "gum"],
] as const;
/** What an event gives: "5 Kara Elmas + 2.000 Demir". */
function odulYaz(odul: Partial<YaratikEtkinligi["odul"]>): string {
  return ODUL.filter(([, k]) => sayi(odul[k]) > 0)
    .map(([ad, k]) => `${tr(odul[k]!)} ${ad || `Mücevher Sv${odul.dtSv || 1}`}`)
    .join(" + ");
}
function etkinlikSatiri(e: YaratikEtkinligi) {
  const hak = e.kisiHak
    ? h`<b class="${e.benAdet >= e.kisiHak ? "kotu" : "iyi"}">${e.benAdet} / ${e.kisiHak}</b>`
    : "günde 20";
  return h`<p>🎁 Yaratık Etkinliği: %${e.oran} şansla ${terim(odulYaz(e.odul))}<br>Hediye hakkın ${hak} · kalan ${Math.max(0, e.sinir - e.verilen)} hediye</p>`;
}

function yaratikSec(y: Yaratik): void {
  const d = BV.yukle();
  const bas = cikisO();
  const km = uzaklik(bas, y.o);
  const ust = BV.yaratikSinir(d);
  const hak = BV.yaratikHak(d);
  const yolda = tumYollar().filter((r) => r.tur === "canavar").length;
  const bugun = Math.min(hak, BV.yaratikBugun(d) + yolda);
  const odul = BV.yaratikOdul(y.sv);
  const guc = BV.saldiriGucu(d);
  const ad = YARATIK_AD[kusak(y.sv)]!;
  const r = planla({
    tur: "canavar",
    p: [bas, y.o],
    km,
    saniye: yolSuresi(km, "yaratik"),
    hedef: { o: y.o, ad: "Yaratık" },
    yaratik: y,
  });
  const engel = bugun >= hak ? "Bugünkü hakkın doldu" : y.sv > ust ? `Önce Sv ${ust} yaratığı yen` : "";
  const etk = yaratikEtkinligi(y.sv);
  const kep = odul[3] > 0 ? `${odul[3]} Kara Elmas + ` : "";
  panelYaz(
    ykKart({
      sinif: "yaratik",
      kare: yaratikKarti(y.sv, 1),
      baslik: `${y.ilce.ad} · ${ad} Sv ${y.sv}`,
      koor: koorYaz(y.o),
      govde: h`<p>🎁 Bu yaratıktan çıkar: <b>${BV.yaratikCikar(y.sv)}</b></p>
        ${ykSat(ykHucre("kilic", "Güç", `~${tr(BV.yaratikGuc(y.sv))}`), ykHucre("migfer", "Ordun", guc < 1e9 ? tr(guc) : kisaSayi(guc)))}
        ${ykSat(ykHucre("sandik", "Ödül", `${kep}${tr(odul[0])} Demir + ${tr(odul[1])} Lav${BV.yaratikXpKat(y.sv) > 1 ? " + 2 kat XP" : ""}`))}
        ${etk && etkinlikSatiri(etk)}
        ${ykSat(ykHucre("konum", "", `${kmYaz(km)} km`), ykHucre("kronometre", "", sureYaz(r.saniye)))}
        ${ykSat(ykHucre("bilet", "Bugünkü yaratık hakkı", `${bugun} / ${hak}${hak > BV.YARATIK_GUN ? " VIP" : ""}`))}`,
      dugme: h`<button class="bv-altin" id="git" ${!!engel && h`disabled`}>${engel || "Saldır"}</button>`,
    }),
    {
      git() {
        orduSec(
          {
            baslik: y.ilce.ad,
            dugme: "Saldır",
            amblem: "yaratik",
            yol: r.saniye,
            bedava: true,
            dostSecilir: true,
            kart: {
              tip: "yaratik",
              ad,
              resim: yaratikKarti(y.sv, 0, 1),
              arka: "os-arka-yaratik",
              sv: y.sv,
              guc: BV.yaratikGuc(y.sv),
              odul,
              hak: hak - bugun,
              hakMax: hak,
              km,
            },
          },
          (ordu) => yuruyus({ ...r, ordu, ik: jeton() }),
        );
      },
    },
  );
}

/** What a beaten creature sometimes carried besides. */
function dostDusur(sv: number, zar: () => number = Math.random): void {
  const d = BV.yukle();
  const ver = (k: string) => {
    d.canta[k] = sayi(d.canta[k]) + 1;
  };
  if (sv >= 10 && zar() < 0.1) ver("druh_1");
  for (const [k, enAz, sans] of [
    ["dk1", 0, 0.1],
    ["dk2", 20, 0.04],
    ["dk3", 30, 0.01],
  ] as const)
    if (sv >= enAz && zar() < sans && BV.dkVer(d, k)) bilgi(`${BV.DK[k].simge} ${BV.DK[k].ad}`);
  if (sv >= 10 && zar() < 0.08) ver(`ky_${BV.KIYAFET[Math.floor(zar() * BV.KIYAFET.length)]![0]}_1`);
  if (zar() < 0.05) ver("hiz60");
  else if (zar() < 0.25) ver("hiz5");
  BV.kaydet(d);
}

/** The device decides the fight; what it brings comes from the server. */
export const yaratikVarisi: VarisIsi<"yaratik"> = (v) => {
  const { r, t, onde } = v;
  const { yaratik: y, ordu, ik = jeton() } = r;
  const d = BV.yukle();
  const savas = BV.yaratikSavas(d, y.sv, ordu, "Yaratık", r.dostlu !== false, komSalKat());
  const { kazandi } = savas;
  const [dem, ate] = savas.ganimet;
  if (kazandi) {
    d.dem = sayi(d.dem) - dem;
    d.ate = sayi(d.ate) - ate;
  }
  BV.kaydet(d);
  r.zafer = !!kazandi;
  if (kazandi) {
    void BV.kazancIste("yaratik", { ik, sv: y.sv, ordu, dilim: dilim(), z: t }).then((yanit) => {
      if (!yanit?.hediye) return;
      window.bvEfekt?.("odul");
      void yaratikEtkYukle();
    });
    window.bvPgs?.(window.BV_PGS?.avIlk ?? "");
    yaratikOldu(y);
    yaratikDustu(y.o, y.sv, [dem, ate]);
  }
  ustGuncelle();
  if (onde) {
    if (!kazandi) afisGoster(false, "YENİLGİ");
    panelBosalt();
  } else bilgi(kazandi ? `🐉 Yaratık Sv ${y.sv} yenildi` : `🐉 Yaratık Sv ${y.sv} dayandı`);
  if (kazandi) dostDusur(y.sv); // a book that it carried is told last
  eveDon(v, {}, kazandi ? 1800 : 900);
};

export function yaratikKur(): void {
  NESNE.yaratikCiz = yaratikCiz;
  TIK.yaratik = (p, g) => {
    const uzak = (y: Yaratik) => yaratikUzak(g, y.o, p, y.sv);
    const y = !g.canavarGizli() && enYakin(gorunen(M.YARATIK, butunu(g), 160 * g.dpr), uzak);
    const maden = y && madenBul(p, g);
    // In a far view a finger covers both: it means the one that it touches.
    return y && !(maden && yakininda(g, maden.o, p, uzak(y))) && (() => yaratikSec(y));
  };
}
