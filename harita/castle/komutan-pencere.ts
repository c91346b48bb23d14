// The commander: choosing one, its level and skills, and what it wears.
import type { KomutanKaydi } from "../core/sozlesme";
import type { Durum, Parca } from "../core/tipler";
import { adet, arti, bulunmaEki, tr } from "../core/yardimci";
import { durumDegistir } from "../shell/durum-degistir";
import { bizim, h, type Isaret } from "../shell/isaret";
import { katman, katmanAcik } from "../shell/katman";
import { acilir, bvKomutanDinle, kahramanSekme, kartCiz } from "./kahraman";
import {
  donanim,
  kademeYuzde,
  kitapAdedi,
  kitapAlanlariSifirla,
  kitapSatiri,
  mucevherRes,
  mucevherYukselt,
  parcaBilgi,
  parcaResim,
  TUR_AD,
  tecrubeCubugu,
  toplamlar,
} from "./yuva";
import "./kahraman-kart.css";

const KIMLIK = "bvkomutan";
const GORUNUMLER = ["kralice", "kral"] as const;
const SEKMELER = [
  ["guc", "⚔️ Güç"],
  ["kiyafet", "🛡️ Kıyafet"],
  ["bilgi", "ℹ️ Bilgi"],
] as const;
const ALAN_SIM: Record<string, string> = { sal: "⚔", hiz: "👣", sav: "🛡" };

type Hata = Error & { kod?: number };
type Gorunum = { hal: "yukleniyor" } | { hal: "hata" } | { hal: "kayit"; k: KomutanKaydi };

let mesgul = false;
let sekme: (typeof SEKMELER)[number][0] = "guc";
let katAcik = false;

const bilgi = (metin: string) => window.bvBilgi?.(metin);
const kayitli = (): Gorunum => {
  const v = window.BV!._kom?.v;
  return v ? { hal: "kayit", k: v } : { hal: "yukleniyor" };
};

// --- Drawing ---------------------------------------------------------------------------------------------------------

const gecerli = (g: string | undefined): (typeof GORUNUMLER)[number] => GORUNUMLER.find((x) => x === g) ?? "kralice";
const diger = (g: string | undefined) => (gecerli(g) === "kral" ? "kralice" : "kral");

const donanimVar = (d: Durum) => {
  const BV = window.BV!;
  return Object.values(BV.kmKiy(d)).some(Boolean) || BV.kmTas(d).flat().some(Boolean);
};
const geriAl = (d: Durum): Isaret | false =>
  donanimVar(d) && h`<button class="dg" data-is="geri">↩️ Komutandaki kıyafet / mücevherleri çantaya al</button>`;

const figur = (g: string): Isaret => h`<span class="kfig">${bizim(window.BV!.komutanImg(g, "boy"))}</span>`;

function secimEkrani(k: KomutanKaydi, d: Durum): Isaret {
  const BV = window.BV!;
  const secenekler = (k.secenek ?? [...GORUNUMLER]).filter((g) => BV.komutanGorunumVar(g));
  const hediye = adet(k.hosgeldin?.kk1);
  const kitap = BV.KOM_ESYA.kk1!;
  return h`<div class="ksec">${secenekler.map(
    (g) =>
      h`<div>${figur(g)}<b>${BV.komutanAd(g)}</b><button class="bv-altin" data-is="sec" data-g="${g}">Bunu seç</button></div>`,
  )}</div><p>Görünümü istediğin zaman değiştirebilirsin</p>
    ${hediye > 0 && h`<p>🎁 Hoş geldin hediyesi: ${hediye} ${kitap.simge} ${kitap.ad}</p>`}
    <p>Komutanın her ordunla kendiliğinden gider; kale savunmasını seferdeyken de güçlendirir.</p>${geriAl(d)}`;
}

function seviye(k: KomutanKaydi): Isaret {
  const sv = adet(k.sv) || 1;
  const tavan = adet(k.tavan) || sv;
  const gerek = adet(k.gerek);
  const xp = adet(k.xp);
  return h`<div class="ksv"><b>Sv ${sv}</b><span>/ ${tavan}</span>${tecrubeCubugu(gerek ? xp / gerek : 1, gerek ? `${tr(xp)} / ${tr(gerek)} XP` : "En üst seviye")}</div>
    ${gerek > 0 && sv >= tavan && h`<p class="kuy">Tavanda: kaleni yükselt</p>`}`;
}

function gucSekmesi(k: KomutanKaydi): Isaret {
  const b = k.bonus;
  const hucre = (alan: "sal" | "hiz" | "sav") =>
    h`<div><i>${ALAN_SIM[alan]}</i><span>${TUR_AD[alan]}</span><b>${arti(b?.[alan] ?? 0)}</b></div>`;
  return h`<div class="kbo">${hucre("sal")}${hucre("hiz")}${hucre("sav")}</div>`;
}
const yetenekler = (k: KomutanKaydi): Isaret =>
  h`${(k.yetenek ?? []).map(
    (y) =>
      h`<div class="kyet${!y.acik && " kapali"}"><i>${ALAN_SIM[y.alan] ?? "✦"}</i><span><b>${y.ad}</b><small>${TUR_AD[y.alan] ?? ""} ${arti(y.deger)}${!y.acik && ` 🔒 Sv ${y.esik}${bulunmaEki(y.esik)} açılır`}</small></span></div>`,
  )}`;

function bilgiSekmesi(): Isaret {
  const { kk1, kk2, kk3 } = window.BV!.KOM_AYAR.kitap;
  return h`<ul class="kbi"><li>🎖️ Komutanın her ordunla kendiliğinden gider; savaşlarda ve canavarlarda XP kazanır.</li>
    <li>🛡️ Savunma yeteneği komutan seferdeyken de kaleni korur.</li><li>📈 Komutanın seviyesi kale seviyeni geçemez; tavana gelince kaleni yükselt.</li>
    <li>${`📘 Kitaplar XP verir: Küçük ${tr(kk1)}, Orta ${tr(kk2)}, Büyük ${tr(kk3)}.`}</li><li>🔁 Görünümü (Kral / Kraliçe) istediğin zaman değiştirebilirsin; seviye aynen kalır.</li></ul>`;
}

function yukseltKati(k: KomutanKaydi): Isaret {
  const BV = window.BV!;
  const g = k.gun;
  return h`<div class="kkat" data-ic><div><button class="kx" data-is="katkapat" aria-label="Kapat">✕</button><h3>Komutanı Yükselt</h3>${seviye(k)}
    ${(["kk1", "kk2", "kk3"] as const).map((kod, i) => {
      const elde = adet(k.esya?.[kod]);
      const { simge, ad } = BV.KOM_ESYA[kod]!;
      const enCok = Math.max(1, Math.min(elde, BV.KOM_AYAR.kitapAdet));
      return kitapSatiri({ no: String(i + 1), simge, ad, xp: tr(BV.KOM_AYAR.kitap[kod]), elde, enCok });
    })}
    ${g && h`<p>${`Bugün · savaş XP ${tr(g.xpSavas)} / ${tr(g.xpSavasTavan)} · canavar XP ${tr(g.xpYaratik)} / ${tr(g.xpYaratikTavan)} · kitap ${g.kitap} / ${g.kitapTavan}`}</p>`}
    <p>Kitaplar canavar zaferlerinden düşer.</p></div></div>`;
}

function anaEkran(k: KomutanKaydi, d: Durum): Isaret {
  const BV = window.BV!;
  const g = gecerli(k.gorunum);
  const ozet = h`${toplamlar((tur) => BV.kmYuzde(d, tur))}<p>Parçaya ya da mücevher yuvasına dokun: tak / çıkar (dostla aynı çanta)</p>`;
  const ic =
    sekme === "guc"
      ? h`${gucSekmesi(k)}${ozet}<div class="kyz">${yetenekler(k)}</div>`
      : sekme === "kiyafet"
        ? ozet
        : bilgiSekmesi();
  return h`<div class="kiki"><div class="ksol">${donanim("komutan", BV.kmKiy(d), BV.kmTas(d), figur(g))}
      <div class="kad"><b data-cevirme>${k.ad || BV.komutanAd(g)}</b><button class="bv-altin" data-is="kat">⬆ Yükselt</button><button class="dg" data-is="gorunum">🔁 ${BV.komutanAd(diger(g))}</button></div>${seviye(k)}</div>
    <div class="ksag"><nav class="ksk">${SEKMELER.map(([s, ad]) => h`<button data-sk="${s}" class="${s === sekme && "ac"}">${ad}</button>`)}</nav>${ic}</div></div>${katAcik && yukseltKati(k)}`;
}

function icerik(g: Gorunum): Isaret {
  if (g.hal === "yukleniyor") return h`<p class="kbos">Yükleniyor…</p>`;
  if (g.hal === "hata")
    return h`<p class="kbos">Komutan bilgisi alınamadı</p><button class="bv-altin" data-is="yeniden">Yeniden dene</button>`;
  const d = window.BV!.yukle();
  if (g.k.kapali) return h`<p class="kbos">Komutan şu an kapalı</p>${geriAl(d)}`;
  return g.k.secim ? secimEkrani(g.k, d) : anaEkran(g.k, d);
}

function ciz(g: Gorunum): void {
  kartCiz(katman(KIMLIK), "kom", icerik(g)).classList.toggle("mesgul", mesgul);
}
/** Redraws with what is known now; not while an operation runs: its own result will. */
function tazele(): void {
  if (katmanAcik(KIMLIK) && !mesgul) ciz(kayitli());
}

// --- Server operations -----------------------------------------------------------------------------------------------

async function islem(
  ad: "sec" | "gorunum" | "kitap",
  govde: object,
  tamam: (k: KomutanKaydi) => string,
): Promise<void> {
  if (mesgul) return;
  mesgul = true;
  katman(KIMLIK).querySelector(".kkart")?.classList.add("mesgul");
  let sonra: Gorunum;
  let yazi: string;
  try {
    const k = await window.BV!.komutanIslem(ad, govde);
    sonra = { hal: "kayit", k };
    yazi = tamam(k);
    kitapAlanlariSifirla(katman(KIMLIK));
  } catch (e) {
    const hata = e as Hata;
    sonra = hata.kod === 404 ? { hal: "kayit", k: { surum: 1, kapali: true } as KomutanKaydi } : kayitli();
    // Without a status the server never answered: the transport's own words are not for players.
    yazi = hata.kod === 404 ? "" : (hata.kod && hata.message) || "Bağlantı yok";
  }
  mesgul = false;
  if (katmanAcik(KIMLIK)) ciz(sonra);
  if (yazi) bilgi(yazi);
}

async function yukle(): Promise<void> {
  const BV = window.BV!;
  let g: Gorunum;
  try {
    g = { hal: "kayit", k: await BV.komutanAl(true) };
  } catch (e) {
    if ((e as Hata).kod === 404) g = { hal: "kayit", k: { surum: 1, kapali: true } as KomutanKaydi };
    else g = BV._kom?.v ? kayitli() : { hal: "hata" };
  }
  if (katmanAcik(KIMLIK) && !mesgul) ciz(g);
}

function kitapOku(no: string): void {
  const k = window.BV!._kom?.v;
  if (!k) return;
  const sv = adet(k.sv) || 1;
  if (!adet(k.gerek)) return bilgi("🎖️ Komutanın en üst seviyede");
  if (sv >= (adet(k.tavan) || sv)) return bilgi(`🏰 Komutanın Sv ${sv}: kale seviyeni geçemez. Önce kaleni yükselt`);
  const n = kitapAdedi(katman(KIMLIK), no);
  void islem("kitap", { tur: Number(no), adet: n }, (y) => {
    const s = y.sonuc;
    const atladi = adet(s?.atladi) > 0 ? ` · 🎖️ Sv ${y.sv}` : "";
    return `📘 ${adet(s?.harcanan)} kitap · +${tr(adet(s?.eklenen))} XP${atladi}`;
  });
}

// --- Outfit and gems: changes of the player's own state --------------------------------------------------------------

const kuralUygula = (kural: (d: Durum) => string, yazi: string): void => {
  if (durumDegistir(kural, yazi)) tazele();
};

function parcaSec(i: number): void {
  const BV = window.BV!;
  const d = BV.yukle();
  const p = parcaBilgi(i);
  const kademe = adet(BV.kmKiy(d)[p.k]);
  const elde = (t: number) => BV.cantaAdet(d, BV.kyKod(p.k, t));
  const kademeler = [4, 3, 2, 1];
  const cantada = kademeler.filter((t) => t !== kademe && elde(t) > 0);
  if (!kademe && !cantada.length)
    return bilgi("Çantanda bu kıyafet yok: mağazadaki Kıyafet Takımı ya da Sv 10+ canavarlar");
  const bonus = (t: number) => `${p.turAd} ${arti(kademeYuzde(i, t))}`;
  const sonraki = BV.KY_AD[kademe + 1];
  const yukselir = kademe > 0 && kademe < 4;
  const satir = (t: number, is: string, yazi: string, ek: string) =>
    h`<button class="kls" data-is="${is}" data-n="${t}">${parcaResim("komutan", p.k, t)}<span><b style="color:${BV.KY_RENK[t]}">${BV.KY_AD[t]}</b><small>${yazi}</small></span><i>× ${elde(t)}</i><em>${ek}</em></button>`;
  const fazla = kademeler.filter((t) => elde(t) > 0);
  acilir(
    "bvkmsec",
    BV.KY_RENK[kademe] || "#c9962e",
    h`${parcaResim("komutan", p.k, kademe)}<b>${p.ad}</b>${kademe ? h`<span><em style="color:${BV.KY_RENK[kademe]}">${BV.KY_AD[kademe]}</em> ${bonus(kademe)}</span>` : h`<span>Giyili değil</span>`}`,
    h`${cantada.length > 0 && h`<h4>Çantadaki parçalar</h4>${cantada.map((t) => satir(t, "tak", bonus(t), kademe ? "Değiştir" : "Tak"))}`}
      ${yukselir && elde(kademe) >= BV.KY_BIR_YEDEK && h`<button class="dg" data-is="birles">⬆️ Yükselt · çantadaki 2 parçayla</button>`}
      ${yukselir && h`<button class="dg" data-is="yukselt">⬆️ ${sonraki} yap · Kara Elmas ${BV.KEP_BEDEL[kademe - 1]} (sende ${BV.cantaAdet(d, "kep")})</button>`}
      ${kademe > 0 && h`<button class="dg" data-is="cikar">↩️ Çıkart (çantaya)</button>`}
      ${fazla.length > 0 && h`<h4>Fazla parçayı bozdur</h4>${fazla.map((t) => satir(t, "boz", `+${BV.KY_BOZ[t]} Mücevher Sv 1`, "Bozdur"))}`}`,
    (is, e) => {
      const t = Number(e.dataset.n);
      const oldu = `⬆️ ${p.ad} ${sonraki} oldu`;
      if (is === "tak") kuralUygula((d) => BV.kmKyTak(d, p.k, t), "🎖️ Kıyafet komutana giyildi");
      if (is === "birles") kuralUygula((d) => BV.kyGiyiliBirlestir(d, p.k, "km"), oldu);
      if (is === "yukselt") kuralUygula((d) => BV.kmKyYukselt(d, p.k), oldu);
      if (is === "cikar") kuralUygula((d) => BV.kmKyCikar(d, p.k), "↩️ Kıyafet çantana döndü");
      if (is === "boz") window.bvKyBoz?.(p.k, t, tazele);
    },
  );
}

function tasSec(i: number, j: number): void {
  const BV = window.BV!;
  const d = BV.yukle();
  const p = parcaBilgi(i);
  const sv = adet(BV.kmTas(d)[i]?.[j]);
  const elde = (n: number) => BV.cantaAdet(d, `dt${n}`);
  const cantada = [5, 4, 3, 2, 1].filter((n) => n !== sv && elde(n) > 0);
  if (!sv && !cantada.length) return bilgi("Çantanda Mücevher yok: Mağazadan alabilirsin");
  const bonus = (n: number) => `${p.turAd} ${arti(BV.dtY(n))}`;
  acilir(
    "bvkmsec",
    "#7fd4ff",
    h`${sv ? h`<img src="${mucevherRes(sv)}" alt="">` : h`<i class="kart">+</i>`}<b>${p.ad}</b><span>${sv ? `Mücevher Sv ${sv} · ${bonus(sv)}` : "Bu yuva boş"}</span>`,
    h`${sv > 0 && sv < BV.DTAS_SV && h`<h4>⬆️ Sv ${sv + 1} yap: ${bonus(sv)} → ${arti(BV.dtY(sv + 1))}</h4>${mucevherYukselt(d, sv)}`}
      ${cantada.length > 0 && h`<h4>Çantadaki mücevherler</h4>${cantada.map((n) => h`<button class="kls" data-is="tak" data-n="${n}"><img src="${mucevherRes(n)}" alt=""><span><b>Mücevher Sv ${n}</b><small>${bonus(n)}</small></span><i>× ${elde(n)}</i><em>${sv ? "Değiştir" : "Tak"}</em></button>`)}`}
      ${sv > 0 && h`<button class="dg" data-is="cikar">↩️ Çıkart (çantaya)</button>`}`,
    (is, e) => {
      const oldu = `⬆️ Komutan mücevheri Sv ${sv + 1} oldu`;
      if (is === "kep" || is === "tas") kuralUygula((d) => BV.kmTasYukselt(d, i, j, is), oldu);
      if (is === "tak")
        kuralUygula(
          (d) => (sv ? BV.kmTasCikar(d, i, j) : "") || BV.kmTasTak(d, i, j, Number(e.dataset.n)),
          "🎖️ Mücevher komutana takıldı",
        );
      if (is === "cikar") kuralUygula((d) => BV.kmTasCikar(d, i, j), "↩️ Mücevher çantana döndü");
    },
  );
}

function hepsiniGeriAl(): void {
  const BV = window.BV!;
  kuralUygula((d) => {
    for (const [parca, kademe] of Object.entries(BV.kmKiy(d))) if (kademe) BV.kmKyCikar(d, parca as Parca);
    BV.kmTas(d).forEach((yuvalar, i) => {
      yuvalar.forEach((sv, j) => {
        if (sv) BV.kmTasCikar(d, i, j);
      });
    });
    return "";
  }, "↩️ Komutandaki kıyafet / mücevherler çantana döndü");
}

// --- Window ----------------------------------------------------------------------------------------------------------

function dokun(o: MouseEvent): void {
  const BV = window.BV!;
  const t = o.target as Element;
  const pen = katman(KIMLIK);
  if (kahramanSekme(pen, "kom", t)) return;
  if (t.matches(".kkat")) {
    katAcik = false;
    return tazele();
  }
  const e = t.closest<HTMLElement>("[data-is],[data-sk],[data-kitap],[data-p]");
  if (!e) return;
  const { is, sk, kitap, p, t: tas } = e.dataset;
  const ad = (k: KomutanKaydi) => BV.komutanAd(k.gorunum ?? "");
  if (sk) {
    sekme = sk as typeof sekme;
    tazele();
  } else if (kitap) kitapOku(kitap);
  else if (p && tas) tasSec(Number(p), Number(tas));
  else if (p) parcaSec(Number(p));
  else if (is === "kat" || is === "katkapat") {
    katAcik = is === "kat";
    tazele();
  } else if (is === "geri") hepsiniGeriAl();
  else if (is === "yeniden") {
    ciz({ hal: "yukleniyor" });
    void yukle();
  } else if (is === "sec")
    void islem("sec", { gorunum: e.dataset.g }, (k) => {
      const n = adet(k.sonuc?.hosgeldin?.kk1);
      return `🎖️ ${ad(k)} seçildi${n ? ` · 📗 +${n} Küçük Komutan Kitabı` : ""}`;
    });
  else if (is === "gorunum")
    void islem("gorunum", { gorunum: diger(BV._kom?.v?.gorunum) }, (k) => `🔁 Görünüm: ${ad(k)}`);
}

function bvKomutan(): void {
  const pen = katman(KIMLIK);
  pen.onclick = dokun;
  sekme = "guc";
  katAcik = false;
  pen.classList.add("acik");
  ciz(kayitli());
  void yukle();
}

declare global {
  interface Window {
    bvKomutan?: typeof bvKomutan;
  }
}
export function komutanPencereKur(): void {
  window.bvKomutan = bvKomutan;
  bvKomutanDinle(tazele);
}
