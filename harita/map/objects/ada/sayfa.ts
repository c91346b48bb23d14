// An island from inside: its farms, store, support and watchtower. Who looks at an island is on it: armies set out from there.

import { BV } from "../../../core/bv";
import { cevir } from "../../../core/dil";
import { tr } from "../../../core/yardimci";
import { bilgi } from "../../../shell/bilgi";
import { noktayaGit } from "../../../shell/haritaya-git";
import { h, type Isaret } from "../../../shell/isaret";
import { koorKopyala } from "../../../shell/pano";
import { kaynakSim } from "../../../shell/parca";
import { type Eylem, type Icerik, type Pencere, pencereAc, pencereBul } from "../../../shell/pencere";
import { yatay } from "../../../shell/yon";
import { adaDurumAl, adaDurumu, adadaMi, adayaGec, type BenimAda, benimAda, benimAdalar } from "./durum";
import { adaIslem } from "./islem";
import {
  adaAktar,
  adaCftKart,
  adaDepoPen,
  adaDestekPen,
  adaTopla,
  birikenler,
  garnizonSay,
  KAYNAKLAR,
  topla,
} from "./kartlar";
import { SAHNE, type Yer } from "./sahne";
import { adaCipi } from "./slot";
import "../../../shell/kare.css";
import "./sayfa.css";

const YAKIN = [1, 1.5, 2, 2.6];
/** Effects by resource: row of the sheet, seconds a cycle. */
const EFEKT = { dem: [0, 1.4], ate: [1, 1.4], gum: [2, 1.4] } as const;

/** The island that the window shows, and how near. */
let no = 0;
let adim = 0;
const haritadaMi = () => !!window.bvAdaOdak;

// The scene

const yerStili = ([sol, ust, en]: Yer) => `left:${sol}%;top:${ust}%;--en:${en}cqw;z-index:${10 + Math.round(ust)}`;

function ciftlik(a: BenimAda, i: number, yer: Yer): Isaret | false {
  const c = a.cft.find((x) => x.i === i);
  if (!c) return false;
  const tur = BV.adaCftTur(i);
  const doluluk = Math.min(1, c.birikmis / Math.max(1, c.saatlik * BV.CFT_DEPO_SAAT));
  const [satir, sure] = EFEKT[tur];
  const gecikme = ((0.37 * i) % sure).toFixed(2);
  return h`<button class="acf" data-is="cift" data-i="${i}" style="${yerStili(yer)}" aria-label="${`${BV.CFT_AD[tur]} çiftliği Sv ${c.sv}`}"><img src="gorsel/ada/cf-${tur}.webp" alt=""><i class="kare" style="--satir:${satir};animation-duration:${sure}s;animation-delay:-${gecikme}s"></i><b>${c.sv}</b><u><i class="${doluluk === 1 && "tam"}" style="width:${Math.round(100 * doluluk)}%"></i></u></button>`;
}
const bina = (is: string, resim: string, ad: string, yer: Yer): Isaret =>
  h`<button class="abn" data-is="${is}" style="${yerStili(yer)}"><img src="gorsel/kale2/${resim}.webp" alt=""><span>${ad}</span></button>`;

function sahne(a: BenimAda): Isaret {
  const s = SAHNE[yatay() ? "yan" : "dik"];
  const garnizon = garnizonSay(a);
  const nokta = (x: number, y: number) => `${x}cqw ${((y * s.H) / s.W).toFixed(2)}cqw`;
  return h`<div class="asah" style="--yakin:${YAKIN[adim]!};--oran:${(s.W / s.H).toFixed(4)};background-image:url(${s.res})">
    ${s.yuru.map(
      ([satir, x0, y0, x1, y1, sure, en], i) =>
        h`<div class="ayur" style="--a:${nokta(x0, y0)};--b:${nokta(x1, y1)};width:${en}%;z-index:${10 + Math.round(Math.max(y0, y1))};animation-duration:${sure}s;animation-delay:-${((7.3 * i) % sure).toFixed(1)}s"><i class="kare yuruyen" style="--satir:${satir}"></i></div>`,
    )}
    ${s.et.map(([x, y], i) => h`<span class="aet" style="left:${x}%;top:${y}%">${kaynakSim(KAYNAKLAR[i]!)}${BV.CFT_AD[KAYNAKLAR[i]!]}</span>`)}
    ${bina("destek", "destek", garnizon ? `Destek · ${tr(garnizon)}` : "Destek", s.destek)}${bina("depo", "depo", "Depo", s.depo)}${bina("gozcu", "kule", "Gözcü", s.kule)}
    ${s.yer.map((yer, i) => ciftlik(a, i, yer))}</div>`;
}

// The window

const koorYaz = ({ x, y }: BenimAda) => BV.koorGos(x, y);
function baslik(a: BenimAda): Isaret {
  const [dx, dy] = BV.KOOR_OFS;
  return h`<button class="abad" data-is="isim"><b>${BV.adaIsim(a)}</b><img src="gorsel/pr/kalem.webp" alt="${cevir("Ad ver")}"></button><button class="abk" data-is="koor">${`X ${Math.round(a.x) + dx}\u00a0 Y ${Math.round(a.y) + dy}`}<img src="gorsel/pr/kopya.webp" alt="${cevir("Kopyala")}"></button><button class="abb" data-is="bilgi" aria-label="Adalar hakkında">?</button>`;
}
function icerik(): Icerik {
  const durum = adaDurumu();
  const a = benimAda(no);
  const amblem = "gorsel/ada/ada.webp";
  if (!a)
    return {
      ad: BV.adaAd(no),
      amblem,
      ic: h`<p class="p-not">${durum ? "Bu ada henüz kurulmadı." : "Yükleniyor…"}</p>`,
    };
  const burada = durum!.us === no;
  const dugme = (is: string, yazi: string, parlak: boolean) =>
    h`<button class="${parlak ? "bv-altin" : "dg"}" data-is="${is}">${yazi}</button>`;
  const yon = document.getElementById("bvyon")?.textContent;
  return {
    ad: baslik(a),
    amblem,
    yan: h`<nav class="ased"><button class="padd ${!durum!.us && "us"}" data-is="kale"><img src="gorsel/ada/ik-kale.webp" alt=""><span>Ana kale</span></button>${benimAdalar().map((x) => adaCipi(x.no, BV.adaIsim(x), x.no === no ? "bu" : "", "ada"))}</nav>
      <div class="adep">${KAYNAKLAR.map((k) => h`<span title="${`Depoda ${BV.CFT_AD[k]}`}">${kaynakSim(k)}<b>${tr(Math.floor(a.depo[k]))}</b><small>${`Depoda ${BV.CFT_AD[k]}`}</small></span>`)}</div>
      <div class="aisl">${dugme("topla", `Topla (+${tr(Math.floor(topla(birikenler(a))))})`, true)}${dugme("aktar", "Ana kaleye aktar", true)}${dugme("gec", burada ? "Ana kaleye geç" : "Adaya geç", !burada)}${dugme("harita", "Haritaya git", burada)}</div>`,
    ic: h`<div class="akay">${sahne(a)}</div><div class="azum"><button data-is="uzak" aria-label="Uzaklaştır" ${!adim && h`disabled`}>−</button><button data-is="yakin" aria-label="Yakınlaştır" ${adim === YAKIN.length - 1 && h`disabled`}>+</button>${yon && h`<button data-is="yon">${yon}</button>`}</div>`,
  };
}

// Where the player goes from here

/** Closed without a word to the server: the player stays on the island. */
let kalir = false;
function kapat(): void {
  kalir = true;
  pencereBul("bvada")?.kapat();
  pencereBul("bvprofil")?.kapat();
  kalir = false;
}
function adaHaritayaGit(): void {
  const a = benimAda(no);
  if (window.bvAdaOdak) {
    kapat();
    void window.bvAdaOdak(no);
  } else if (a) {
    noktayaGit(a.x, a.y);
    setTimeout(kapat, 1200); // the phone app keeps this screen loaded
  }
}
async function kaleyeGec(): Promise<void> {
  await adaIslem(
    async () => {
      await adayaGec(0);
      return adaDurumu()!;
    },
    () => {
      bilgi("Ana kaleye geçtin");
      kapat();
      if (haritadaMi()) location.href = "kale.html";
    },
  );
}
const buradaOl = (olunca: () => unknown) =>
  adaIslem(async () => {
    await adayaGec(no);
    return adaDurumu()!;
  }, olunca);

/** Puts the player on the island that he looks at; when he has left meanwhile, back into his castle. */
async function gir(p: Pencere): Promise<void> {
  const bakilan = no;
  try {
    await adaDurumAl();
    const halaBurada = () => p.acik() && no === bakilan;
    if (!halaBurada() || adaDurumu()!.us === no || !benimAda(no)) return;
    await adayaGec(no);
  } catch (e) {
    bilgi((e as Error).message || "Bağlantı yok");
  }
}

/** The same point of the scene stays in the middle. */
function yakinlas(p: Pencere, fark: number): void {
  const kay = p.kap.querySelector(".akay")!;
  const orta = [
    (kay.scrollLeft + kay.clientWidth / 2) / kay.scrollWidth,
    (kay.scrollTop + kay.clientHeight / 2) / kay.scrollHeight,
  ] as const;
  adim = Math.max(0, Math.min(YAKIN.length - 1, adim + fark));
  p.ciz();
  ortala(kay, ...orta);
}
function ortala(kay: Element, x = 0.5, y = 0.5): void {
  kay.scrollLeft = x * kay.scrollWidth - kay.clientWidth / 2;
  kay.scrollTop = y * kay.scrollHeight - kay.clientHeight / 2;
}

const EYLEMLER: Record<string, Eylem> = {
  isim: () =>
    window.bvAdSor?.(
      "Adana ad ver",
      benimAda(no)?.isim,
      (isim) =>
        void adaIslem(
          () => BV.adaIsimYaz(no, isim),
          () => {
            bilgi("Ada adı kaydedildi");
            void window.bvAdaYenile?.();
          },
        ),
      BV.ADA_ISIM_N,
    ),
  koor: () => void koorKopyala(koorYaz(benimAda(no)!)),
  bilgi: () => window.bvAdaBilgi?.(),
  kale: kaleyeGec,
  ada(e, p) {
    const yeni = Number(e.dataset.no);
    if (yeni === no) return;
    no = yeni;
    return gir(p);
  },
  topla: () => adaTopla(no),
  aktar: () => adaAktar(no),
  gec: () =>
    adaDurumu()?.us === no
      ? kaleyeGec()
      : buradaOl(() => {
          bilgi(`${no}. Adaya geçtin`);
          if (haritadaMi()) adaHaritayaGit();
        }),
  harita: () => (adaDurumu()?.us === no ? adaHaritayaGit() : buradaOl(adaHaritayaGit)),
  cift: (e) => adaCftKart(no, Number(e.dataset.i)),
  destek: () => adaDestekPen(no),
  depo: () => adaDepoPen(no),
  gozcu: () => bilgi("Gözcü Kulesi: adana gelen saldırı ve gözcü haberleri postana düşer"),
  yakin: (_, p) => yakinlas(p, 1),
  uzak: (_, p) => yakinlas(p, -1),
  yon: () => document.getElementById("bvyon")?.click(),
};

export function bvAdaSayfa(acilan: number): void {
  no = acilan;
  const acik = pencereBul("bvada");
  if (acik?.acik()) {
    acik.ciz();
    void gir(acik);
    return;
  }
  pencereBul("bvprofil")?.kapat();
  adim = 0;
  let tutus: boolean | undefined;
  const p = pencereAc("bvada", icerik, EYLEMLER, {
    tam: true,
    cizince({ kap }) {
      const kay = kap.querySelector(".akay");
      if (!kay || tutus === yatay()) return;
      tutus = yatay();
      ortala(kay);
    },
    kapaninca() {
      removeEventListener("resize", donunce);
      pencereBul("bvacf")?.kapat();
      pencereBul("bvadapen")?.kapat();
      // Who leaves the island for the castle screen is in his castle again; on the map armies go on setting out from it.
      if (!kalir && !haritadaMi() && adadaMi()) adayaGec(0).catch(() => {});
    },
  });
  const donunce = () => setTimeout(p.ciz, 300);
  addEventListener("resize", donunce);
  void gir(p);
}

declare global {
  interface Window {
    bvAdaSayfa?: typeof bvAdaSayfa;
  }
}
