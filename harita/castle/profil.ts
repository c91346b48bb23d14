// The player's own profile: who he is, five tabs of figures, and the way to his other pages.

import { BV } from "../core/bv";
import { cevir } from "../core/dil";
import { BIRIMLER } from "../core/kural/birlikler";
import type { Bina, Durum } from "../core/tipler";
import { adet, askerToplam, istatistik, tr } from "../core/yardimci";
import { yakinda } from "../shell/ac";
import { bilgi } from "../shell/bilgi";
import { h, type Isaret } from "../shell/isaret";
import { panoyaYaz } from "../shell/pano";
import { avatar, type Karo, karolar, sekmeler } from "../shell/parca";
import { type Eylem, type Icerik, type Pencere, pencereAc } from "../shell/pencere";
import { BINA } from "./avlu/duzen";
import "./profil.css";

const SEKMELER = [
  ["ayar", "Ayarlar", "gorsel/pr/sayar.webp"],
  ["savas", "Savaş", "gorsel/pr/ssavas.webp"],
  ["kaynak", "Kaynak", "gorsel/pr/skaynak.webp"],
  ["ordu", "Ordu", "gorsel/pr/sordu.webp"],
  ["bina", "Binalar", "gorsel/pr/sbina.webp"],
] as const;
type Sekme = (typeof SEKMELER)[number][0];

let sekme: Sekme = "ayar";

const sim = (ad: string) => h`<img src="gorsel/pr/${ad}.webp" alt="">`;

const KAROLAR: Record<Exclude<Sekme, "ayar">, (d: Durum) => Karo[]> = {
  savas(d) {
    const i = istatistik({ ...d });
    const n = i.zafer + i.yenilgi;
    return [
      ["ps-defnekalkan", tr(i.zafer), "Zafer", "iyi"],
      ["panel/s-carpi", tr(i.yenilgi), "Yenilgi", "kotu"],
      ["ps-kilic2", n ? `%${Math.round((i.zafer / n) * 100)}` : "—", "Kazanma oranı"],
      ["kp-kale", i.enSv ? `Sv ${i.enSv}` : "—", "Yendiği en büyük kale"],
      ["dost/dk-can", tr(i.yarali), "Yaralanan asker"],
      ["panel/s-migfer", tr(i.olen), "Kaybedilen asker", "kotu"],
    ];
  },
  kaynak(d) {
    return [
      ["panel/s-elmas", tr(d.elmas), "Elmas"],
      ["ps-demir", tr(d.dem), "Demir"],
      ["ps-lavdamla", tr(d.ate), "Lav"],
      ["panel/amb-gumus", tr(d.gum), BV.GUM_AD],
      ["ps-sandik", tr(BV.tasima(d.suru, d)), "Ordu taşıma gücü"],
      ["panel/cf-dem", String(BV.CFT.length), "Çiftlik"],
    ];
  },
  ordu(d) {
    return [
      ...BIRIMLER.map((b): Karo => [`panel/amb-${b}`, tr(adet(d.suru[b])), BV.AD[b]]),
      ["panel/s-asker", tr(askerToplam(d.suru)), "Toplam asker"],
      ["panel/amb-sifa", `${tr(BV.yaraliSay(d))} / ${tr(BV.hastaneKapasite(d))}`, "Hastanede yaralı"],
      ["magaza-bsefer", tr(BV.seferSiniri(d)), "Sefer sınırı"],
      ["ps-kilic2", tr(BV.saldiriGucu(d)), "Saldırı gücü"],
    ];
  },
  bina: (d) => [
    ["kp-kale", `Sv ${d.kale}`, "Kale"],
    ...BINA.map(({ kod, ad }): Karo => [`kale2/${kod}`, `Sv ${d.bina[kod as Bina] ?? 1}`, ad]),
  ],
};

function baslik(d: Durum): Isaret {
  const ulke = window.BV_ULKE?.oku();
  const no = BV.benimNo();
  const vip = Math.ceil(BV.vipKalan(d) / 86_400_000);
  const unvan = d.unvan && BV.unvanAd(d.unvan);
  return h`<header>${avatar(window.bvProfilRes?.(), d.kale)}
    <div class="kim"><div class="ad"><button data-is="ulke" title="${cevir("Ülke")}" data-cevirme>${ulke ? window.BV_ULKE!.resim(ulke, 26) : "🏳️ +"}</button><b data-cevirme>${d.kaleAd || cevir("Kalem")}</b><button data-is="ad" aria-label="Kalene ad ver">${sim("kalem")}</button></div>
    ${unvan && h`<small class="unvan">${unvan}</small>`}
    <div class="no">${no > 0 && h`<button data-is="no">ID ${no} ${sim("kopya")}</button>`}<button data-is="gorev" title="Günlük görev" aria-label="Günlük görev"><img src="gorsel/panel/sg-gorev.webp" alt=""></button></div></div></header>
    <div class="ozet"><span>${sim("kale")}<small>Kale Sv</small><b>${d.kale}</b></span><span>${sim("ssavas")}<small>Güç</small><b>${tr(BV.guc(d))}</b></span><span>${sim("vip")}<b>${vip > 0 ? `VIP ${vip} gün` : "VIP yok"}</b></span><button data-is="diger" aria-label="Diğer Ayarlar">${sim("disli")}</button></div>`;
}

function icerik(): Icerik {
  const d = BV.yukle();
  const kisa = (is: string, ad: string, s: string) => h`<button data-is="${is}">${sim(s)}<span>${ad}</span></button>`;
  return {
    ad: "Profil",
    amblem: "gorsel/pr/hprofil.webp",
    yan: h`${baslik(d)}<div class="pada" data-baska></div>
      <div class="kisayol">${kisa("resim", "Profil Resmi", "hprofil")}${kisa("basarim", "Başarımlar", "hbasarim")}${kisa("yaz", "Yönetime Yaz", "hyonetim")}${kisa("dostlar", "Dostlar", "hdost")}</div>`,
    ic: h`${sekmeler(SEKMELER, sekme)}
      ${
        sekme === "ayar"
          ? h`<div id="bvayar" class="gom" data-baska></div>`
          : h`${karolar(KAROLAR[sekme](d))}<button class="hepsi" data-is="asker">Asker istatistikleri ›</button>`
      }`,
  };
}

/** Who the commander is, or that one waits to be chosen. */
function komutanYazisi(): string {
  const k = BV._kom?.v;
  if (!k || k.kapali) return "";
  const benim = BV.komutanBen();
  return benim ? BV.komutanAd(benim.gorunum) : k.secim ? "Komutan seç" : "";
}

function digerAyarlar(profil: Pencere): void {
  const kisa = (is: string, yazi: string | Isaret, resim: string, ek: Isaret | "" = "") =>
    h`<button class="dg" data-is="${is}" ${ek}><img src="gorsel/${resim}.webp" alt=""><span>${yazi}</span></button>`;
  const icerik = () => {
    const komutan = komutanYazisi();
    const yetkili = BV.yoneticiMi() || BV.modYetki();
    return {
      ad: "Diğer Ayarlar",
      amblem: "gorsel/pr/disli.webp",
      ic: h`<div class="yollar">${kisa("ayar", h`<span data-cevirme>${window.BV_DIL?.ad ?? "Türkçe"}</span>`, "panel/sg-dunya", h`data-g="dil"`)}${kisa("ayar", "Dostu değiştir", "pr/hdost", h`data-g="dostdeg"`)}${kisa("ayar", "Güncelle", "panel/s-cift", h`data-g="hgunc"`)}
        ${kisa("dost", "Dost", "dost/dost-dugme")}${komutan && kisa("komutan", komutan, "pr/sordu")}${yetkili && kisa("yonetim", "Yönetim", "pr/hyonetim")}</div>`,
    };
  };
  const p = pencereAc(
    "bvdiger",
    icerik,
    {
      ayar: (e) => ayardaBas(profil, e.dataset.g!),
      dost: () => window.bvDost?.(),
      komutan: () => window.bvKomutan?.(),
      yonetim(_, p) {
        if (!window.bvYonetim) return yakinda();
        p.kapat();
        profil.kapat();
        window.bvYonetim();
      },
    },
    { dar: true },
  );
  BV.komutanAl().then(p.ciz, () => {});
}

/** The embedded settings hold these actions; the profile presses them. */
function ayardaBas(p: Pencere, i: string): void {
  sekme = "ayar";
  p.ciz();
  p.kap.querySelector<HTMLElement>(`#bvayar [data-i="${i}"]`)?.click();
}

const EYLEMLER: Record<string, Eylem> = {
  sekme(e) {
    sekme = e.dataset.k as Sekme;
  },
  ulke: (_, p) => window.BV_ULKE?.sayfa(p.ciz),
  ad: (_, p) => ayardaBas(p, "kale"),
  no() {
    const no = BV.benimNo();
    void panoyaYaz(String(no));
    bilgi(`ID kopyalandı: ${no}`);
  },
  gorev(_, p) {
    p.kapat();
    window.bvGorev?.();
  },
  diger: (_, p) => digerAyarlar(p),
  resim: () => window.bvResim?.(),
  basarim: () => window.bvBasarim?.(),
  yaz: () => window.bvDestek?.(),
  dostlar: () => window.bvDostlar?.(),
  asker: () => window.bvAskerler?.(),
};

/** Settings and islands draw their own part. */
function digerleriCiz({ kap }: Pencere): void {
  const ayar = kap.querySelector<HTMLElement>("#bvayar");
  if (ayar) window.bvAyar?.(ayar);
  window.bvAdaDugmeleri?.(kap.querySelector<HTMLElement>(".pada")!);
}

export function bvProfil(acilan?: unknown): void {
  if (typeof acilan === "string" && SEKMELER.some(([k]) => k === acilan)) sekme = acilan as Sekme;
  pencereAc("bvprofil", icerik, EYLEMLER, { tam: true, cizince: digerleriCiz });
}

declare global {
  interface Window {
    bvProfil?: typeof bvProfil;
  }
}
