// The player's own profile: who he is, five tabs of figures, and the way to his other pages.
import type { Bina, Birim, Durum, Yoldas } from "../core/tipler";
import { adet, askerToplam, depo, istatistik, tr } from "../core/yardimci";
import { doldur, h, type Isaret } from "../shell/isaret";
import { katman, katmanAcik } from "../shell/katman";
import { yakinda } from "../shell/menu";
import { panoyaYaz } from "../shell/pano";
import { BINA } from "./avlu/duzen";
import "./profil.css";

const SEKMELER = [
  ["ayar", "Ayarlar", "sayar"],
  ["savas", "Savaş", "ssavas"],
  ["kaynak", "Kaynak", "skaynak"],
  ["ordu", "Ordu", "sordu"],
  ["bina", "Binalar", "sbina"],
] as const;
type Sekme = (typeof SEKMELER)[number][0];

let sekme: Sekme = "ayar";
/** Height of the contents in landscape, so that changing the tab does not move the window. */
let enAzBoy = 430;
let resimSaati = 0;
const profilResmi = () => window.bvProfilRes?.(depo.json<Yoldas>("brenvald_yoldas"));

const sim = (ad: string) => h`<img src="gorsel/pr/${ad}.webp" alt="">`;

/** [value, label, colour] */
type Karo = readonly [deger: string, etiket: string, renk?: "iyi" | "kotu"];

const KAROLAR: Record<Exclude<Sekme, "ayar">, (d: Durum) => Karo[]> = {
  savas(d) {
    const i = istatistik({ ...d });
    const n = i.zafer + i.yenilgi;
    return [
      [tr(i.zafer), "Zafer", "iyi"],
      [tr(i.yenilgi), "Yenilgi", "kotu"],
      [n ? `%${Math.round((i.zafer / n) * 100)}` : "—", "Kazanma oranı"],
      [i.enSv ? `Sv ${i.enSv}` : "—", "Yendiği en büyük kale"],
      [tr(i.yarali), "Yaralanan asker"],
      [tr(i.olen), "Kaybedilen asker", "kotu"],
    ];
  },
  kaynak(d) {
    const BV = window.BV!;
    return [
      [tr(d.elmas), "Elmas"],
      [tr(d.dem), "Demir"],
      [tr(d.ate), "Lav"],
      [tr(d.gum), BV.GUM_AD],
      [tr(BV.tasima(d.suru, d)), "Ordu taşıma gücü"],
      [String(BV.CFT.length), "Çiftlik"],
    ];
  },
  ordu(d) {
    const BV = window.BV!;
    const birimler = Object.keys(BV.BIRLIK) as Birim[];
    return [
      ...birimler.map((b): Karo => [tr(adet(d.suru[b])), BV.AD[b]]),
      [tr(askerToplam(d.suru)), "Toplam asker"],
      [`${tr(BV.yaraliSay(d))} / ${tr(BV.hastaneKapasite(d))}`, "Hastanede yaralı"],
      [tr(BV.seferSiniri(d)), "Sefer sınırı"],
      [tr(BV.saldiriGucu(d)), "Saldırı gücü"],
    ];
  },
  bina: (d) => [[`Sv ${d.kale}`, "Kale"], ...BINA.map(({ kod, ad }): Karo => [`Sv ${d.bina[kod as Bina] ?? 1}`, ad])],
};

/** Columns of tiles in landscape, so that the last row is full. */
const SUTUN = { savas: 6, kaynak: 6, ordu: 5, bina: 4 };

function baslik(d: Durum): Isaret {
  const BV = window.BV!;
  const resim = profilResmi();
  const ulke = window.BV_ULKE?.oku();
  const no = BV.benimNo();
  const vip = Math.ceil(BV.vipKalan(d) / 86_400_000);
  const unvan = d.unvan && BV.unvanAd(d.unvan);
  return h`<header><div class="pfr">${resim && h`<img class="pfi" src="${resim}" alt="">`}<img class="pfc" src="gorsel/pr/cerceve.webp" alt=""><b>${d.kale}</b></div>
    <div class="pfa"><div class="pfad"><button data-p="ulke" title="Ülke" data-cevirme>${ulke ? window.BV_ULKE!.resim(ulke, 26) : "🏳️ +"}</button><b data-cevirme>${d.kaleAd || "Kalem"}</b><button data-p="ad" aria-label="Kalene ad ver">${sim("kalem")}</button></div>
    ${unvan && h`<small class="pfu">${unvan}</small>`}
    <div class="pfn">${no > 0 && h`<button data-p="no">ID ${no} ${sim("kopya")}</button>`}<button data-p="gorev" title="Günlük görev" aria-label="Günlük görev"><img src="gorsel/panel/sg-gorev.webp" alt=""></button></div></div></header>
    <div class="pfs3"><span>${sim("kale")}<small>Kale Sv</small><b>${d.kale}</b></span><span>${sim("ssavas")}<small>Güç</small><b>${tr(BV.guc(d))}</b></span><span>${sim("vip")}<b>${vip > 0 ? `VIP ${vip} gün` : "VIP yok"}</b></span><button data-p="diger" aria-label="Diğer Ayarlar">${sim("disli")}</button></div>`;
}

function icerik(d: Durum): Isaret {
  const BV = window.BV!;
  const kisa = (p: string, ad: string, s: string) => h`<button data-p="${p}">${sim(s)}<span>${ad}</span></button>`;
  const yetkili = BV.yoneticiMi() || BV.modYetki();
  return h`<div class="kutu uzun" role="dialog" aria-label="Profil"><button class="kx" aria-label="Kapat">✕</button><div class="pfb1">${baslik(d)}</div>
    <div class="pada"></div>
    <div class="pfk">${kisa("resim", "Profil Resmi", "hprofil")}${kisa("basarim", "Başarımlar", "hbasarim")}${kisa("yaz", "Yönetime Yaz", "hyonetim")}${kisa("dostlar", "Dostlar", "hdost")}</div>
    <nav class="pfsk">${SEKMELER.map(([k, ad, s]) => h`<button data-s="${k}" class="${k === sekme && "ac"}">${sim(s)}<span>${ad}</span></button>`)}</nav>
    <div class="pfic">${
      sekme === "ayar"
        ? h`<div id="bvayar" class="gom"></div>`
        : h`<div class="pfg" style="--n:${SUTUN[sekme]}">${KAROLAR[sekme](d).map(([deger, etiket, renk]) => h`<div class="${renk ?? ""}"><b>${deger}</b><small>${etiket}</small></div>`)}</div><button class="pfb" data-p="asker">Asker istatistikleri ›</button>`
    }</div>
    <div class="pfd" hidden><div><h3>Diğer Ayarlar</h3>
      <button class="dg" data-g="dil" data-cevirme>${window.BV_DIL?.ad ?? "Türkçe"}</button><button class="dg" data-g="dostdeg">Dostu değiştir</button><button class="dg" data-g="hgunc">Güncelle</button>
      <button class="dg" data-p="dost">Dost</button><button class="dg kmd" data-p="komutan" hidden></button>${yetkili && h`<button class="dg" data-p="yonetim">Yönetim</button>`}<button class="bv-altin" data-p="digerk">Kapat</button></div></div></div>`;
}

/** Names the commander's button: who he is, or that one waits to be chosen. */
function komutanDugmesi(pen: HTMLElement): void {
  const BV = window.BV!;
  const dugme = pen.querySelector<HTMLElement>(".kmd")!;
  const yaz = () => {
    const k = BV._kom?.v;
    if (!dugme.isConnected || !k || k.kapali) return;
    const benim = BV.komutanBen();
    dugme.textContent = benim ? BV.komutanAd(benim.gorunum) : k.secim ? "Komutan seç" : "";
    dugme.hidden = !dugme.textContent;
  };
  yaz();
  BV.komutanAl().then(yaz, () => {});
}

function bvProfil(acilan?: unknown): void {
  const BV = window.BV!;
  if (typeof acilan === "string" && SEKMELER.some(([k]) => k === acilan)) sekme = acilan as Sekme;
  const pen = katman("bvprofil");

  const ciz = () => {
    if (!katmanAcik("bvprofil")) return;
    doldur(pen, icerik(BV.yukle()));
    const gomulu = pen.querySelector<HTMLElement>("#bvayar");
    if (gomulu) window.bvAyar?.(gomulu);
    window.bvAdaDugmeleri?.(pen.querySelector<HTMLElement>(".pada")!);
    komutanDugmesi(pen);
    const yan = innerWidth > innerHeight;
    if (yan && gomulu?.offsetHeight) enAzBoy = Math.ceil(gomulu.offsetHeight) + 4;
    pen.querySelector<HTMLElement>(".pfic")!.style.minHeight = yan ? `${enAzBoy}px` : "";
  };
  /** The portraits are cut while the first windows open. */
  const resimBekle = () => {
    clearTimeout(resimSaati);
    if (!katmanAcik("bvprofil") || pen.querySelector(".pfi")) return;
    if (profilResmi()) ciz();
    else resimSaati = window.setTimeout(resimBekle, 500);
  };
  /** The embedded settings hold these actions; the profile presses them. */
  const ayardaBas = (i: string) => {
    if (sekme !== "ayar") {
      sekme = "ayar";
      ciz();
    }
    pen.querySelector<HTMLElement>(`#bvayar [data-i="${i}"]`)?.click();
  };
  const diger = (acik: boolean) => {
    pen.querySelector<HTMLElement>(".pfd")!.hidden = !acik;
  };
  const kapat = () => pen.classList.remove("acik");
  const bas: Record<string, () => void> = {
    ulke: () => (window.BV_ULKE ? window.BV_ULKE.sayfa(ciz) : yakinda()),
    ad: () => ayardaBas("kale"),
    no() {
      const no = BV.benimNo();
      void panoyaYaz(String(no));
      window.bvBilgi?.(`ID kopyalandı: ${no}`);
    },
    gorev() {
      kapat();
      window.bvGorev?.();
    },
    diger: () => diger(true),
    digerk: () => diger(false),
    resim: () => (window.bvResim ? window.bvResim(ciz) : yakinda()),
    basarim: () => window.bvBasarim?.(),
    yaz: () => (window.bvDestek ? window.bvDestek() : yakinda()),
    dostlar: () => (window.bvDostlar ? window.bvDostlar() : yakinda()),
    asker: () => window.bvAskerler?.(),
    dost: () => window.bvDost?.(),
    komutan: () => window.bvKomutan?.(),
    yonetim() {
      if (!window.bvYonetim) return yakinda();
      kapat();
      window.bvYonetim();
    },
  };
  pen.onclick = (o) => {
    const t = o.target as Element;
    if (t.matches(".pfd")) diger(false);
    const e = t.closest<HTMLElement>("[data-p],[data-s],[data-g]");
    // A settings switch has redrawn itself by now and stands outside the page.
    if (!e?.isConnected || e.closest("#bvayar")) return;
    const { p, s, g } = e.dataset;
    if (p) bas[p]!();
    if (g) ayardaBas(g);
    if (s) {
      sekme = s as Sekme;
      ciz();
    }
  };
  pen.classList.add("acik");
  ciz();
  resimBekle();
}

declare global {
  interface Window {
    bvProfil?: typeof bvProfil;
  }
}
export function profilKur(): void {
  window.bvProfil = bvProfil;
}
