// The commander: choosing one, its level and skills, and what it wears.

import { BV } from "../core/bv";
import { terim } from "../core/dil";
import type { Istek, KomutanKaydi } from "../core/sozlesme";
import type { Durum, Parca } from "../core/tipler";
import { adet, arti, bulunmaEki, tr } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { durumDegistir } from "../shell/durum-degistir";
import { bizim, h, type Isaret } from "../shell/isaret";
import { bos, dugme, liste, satir, secenekler } from "../shell/parca";
import { type Eylem, type Icerik, pencereAc, pencereBul } from "../shell/pencere";
import { acilir, kahramanAc, kahramanSekmeleri } from "./kahraman";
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
const YUKSELT = "bvkomyuk";
const GORUNUMLER = ["kralice", "kral"] as const;
const SEKMELER = [
  ["guc", "⚔️ Güç"],
  ["kiyafet", "🛡️ Kıyafet"],
  ["bilgi", "ℹ️ Bilgi"],
] as const;
const ALAN_SIM: Record<string, string> = { sal: "⚔", hiz: "👣", sav: "🛡" };

type Hata = Error & { kod?: number };

let sekme: (typeof SEKMELER)[number][0] = "guc";
/** The server could not be asked, or has no commanders. */
let hata: "" | "yok" | "kapali" = "";

const kayit = (): KomutanKaydi | undefined => BV._kom?.v;

// --- Drawing ---------------------------------------------------------------------------------------------------------

const gecerli = (g: string | undefined): (typeof GORUNUMLER)[number] => GORUNUMLER.find((x) => x === g) ?? "kralice";
const diger = (g: string | undefined) => (gecerli(g) === "kral" ? "kralice" : "kral");

const donanimVar = (d: Durum) => {
  return Object.values(BV.kmKiy(d)).some(Boolean) || BV.kmTas(d).flat().some(Boolean);
};
const geriAl = (d: Durum): Isaret | false =>
  donanimVar(d) && h`<button class="dg" data-is="geri">↩️ Komutandaki kıyafet / mücevherleri çantaya al</button>`;

const figur = (g: string): Isaret => h`<span class="figur">${bizim(BV.komutanImg(g, "boy"))}</span>`;

function secimEkrani(k: KomutanKaydi, d: Durum): Isaret {
  const secenekler = (k.secenek ?? [...GORUNUMLER]).filter((g) => BV.komutanGorunumVar(g));
  const hediye = adet(k.hosgeldin?.kk1);
  const kitap = BV.KOM_ESYA.kk1!;
  return h`<div class="secim">${secenekler.map(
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
  return h`<div class="seviye"><b>Sv ${sv}</b><span>/ ${tavan}</span>${tecrubeCubugu(gerek ? xp / gerek : 1, gerek ? `${tr(xp)} / ${tr(gerek)} XP` : "En üst seviye")}</div>
    ${gerek > 0 && sv >= tavan && h`<p class="tavan">Tavanda: kaleni yükselt</p>`}`;
}

function gucSekmesi(k: KomutanKaydi): Isaret {
  const b = k.bonus;
  const hucre = (alan: "sal" | "hiz" | "sav") =>
    h`<div><i>${ALAN_SIM[alan]}</i><span>${TUR_AD[alan]}</span><b>${arti(b?.[alan] ?? 0)}</b></div>`;
  return h`<div class="bonus">${hucre("sal")}${hucre("hiz")}${hucre("sav")}</div>`;
}
const yetenekler = (k: KomutanKaydi): Isaret[] =>
  (k.yetenek ?? []).map((y) =>
    satir({
      resim: h`<i>${ALAN_SIM[y.alan] ?? "✦"}</i>`,
      ad: y.ad,
      yazi: h`<span>${`${TUR_AD[y.alan] ?? ""} ${arti(y.deger)}`}</span>${!y.acik && h`<span> 🔒 Sv ${y.esik}${bulunmaEki(y.esik)} açılır</span>`}`,
      hal: !y.acik && "sonuk",
    }),
  );

function bilgiSekmesi(): Isaret {
  const { kk1, kk2, kk3 } = BV.KOM_AYAR.kitap;
  return h`<ul class="bilgiler"><li>🎖️ Komutanın her ordunla kendiliğinden gider; savaşlarda ve canavarlarda XP kazanır.</li>
    <li>🛡️ Savunma yeteneği komutan seferdeyken de kaleni korur.</li><li>📈 Komutanın seviyesi kale seviyeni geçemez; tavana gelince kaleni yükselt.</li>
    <li>${`📘 Kitaplar XP verir: Küçük ${tr(kk1)}, Orta ${tr(kk2)}, Büyük ${tr(kk3)}.`}</li><li>🔁 Görünümü (Kral / Kraliçe) istediğin zaman değiştirebilirsin; seviye aynen kalır.</li></ul>`;
}

function yukseltKati(k: KomutanKaydi): Isaret {
  const g = k.gun;
  return h`${seviye(k)}
    ${(["kk1", "kk2", "kk3"] as const).map((kod, i) => {
      const elde = adet(k.esya?.[kod]);
      const { simge, ad } = BV.KOM_ESYA[kod]!;
      const enCok = Math.max(1, Math.min(elde, BV.KOM_AYAR.kitapAdet));
      return kitapSatiri({ no: String(i + 1), simge, ad, xp: tr(BV.KOM_AYAR.kitap[kod]), elde, enCok });
    })}
    ${g && h`<p>${`Bugün · savaş XP ${tr(g.xpSavas)} / ${tr(g.xpSavasTavan)} · canavar XP ${tr(g.xpYaratik)} / ${tr(g.xpYaratikTavan)} · kitap ${g.kitap} / ${g.kitapTavan}`}</p>`}
    <p>Kitaplar canavar zaferlerinden düşer.</p>`;
}

function anaEkran(k: KomutanKaydi, d: Durum): Omit<Icerik, "ad"> {
  const g = gecerli(k.gorunum);
  const ozet = h`${toplamlar((tur) => BV.kmYuzde(d, tur))}<p>Parçaya ya da mücevher yuvasına dokun: tak / çıkar (dostla aynı çanta)</p>`;
  const ic =
    sekme === "guc" ? h`${gucSekmesi(k)}${ozet}${liste(yetenekler(k))}` : sekme === "kiyafet" ? ozet : bilgiSekmesi();
  return {
    yan: h`${donanim("komutan", BV.kmKiy(d), BV.kmTas(d), figur(g))}
      <div class="kim"><b>${k.ad || BV.komutanAd(g)}</b>${seviye(k)}</div>`,
    ic: h`${secenekler(SEKMELER, sekme, "sekme")}${ic}`,
    alt: h`<button class="dg" data-is="gorunum">🔁 ${BV.komutanAd(diger(g))}</button><button class="bv-altin" data-is="kat">⬆ Yükselt</button>`,
  };
}

function icerik(): Icerik {
  const ad = kahramanSekmeleri("kom");
  const k = kayit();
  const d = BV.yukle();
  if (hata === "kapali" || k?.kapali) return { ad, ic: bos("Komutan şu an kapalı", { son: geriAl(d) }) };
  if (k) return k.secim ? { ad, ic: secimEkrani(k, d) } : { ad, ...anaEkran(k, d) };
  if (!hata) return { ad, ic: bos("Yükleniyor…") };
  return {
    ad,
    ic: bos("Komutan bilgisi alınamadı", { son: dugme("Yeniden dene", { is: "yeniden", tur: "ana" }) }),
  };
}

/** Draws the window, and the one over it in which books are read, with what is known now. */
function tazele(): void {
  pencereBul(KIMLIK)?.ciz();
  pencereBul(YUKSELT)?.ciz();
}

// --- Server operations -----------------------------------------------------------------------------------------------

async function islem<I extends "sec" | "gorunum" | "kitap">(
  ad: I,
  govde: Istek<`POST /komutan/${I}`>,
  tamam: (k: KomutanKaydi) => string,
): Promise<boolean> {
  try {
    bilgi(tamam(await BV.komutanIslem(ad, govde)));
    return true;
  } catch (e) {
    const { kod, message } = e as Hata;
    if (kod === 404) hata = "kapali";
    // Without a status the server never answered: the transport's own words are not for players.
    else bilgi((kod && message) || "Bağlantı yok");
    return false;
  } finally {
    tazele();
  }
}

async function yukle(): Promise<void> {
  hata = "";
  tazele();
  try {
    await BV.komutanAl(true);
  } catch (e) {
    hata = (e as Hata).kod === 404 ? "kapali" : "yok";
  }
  tazele();
}

async function kitapOku(kap: HTMLElement, no: string): Promise<void> {
  const k = kayit();
  if (!k) return;
  const sv = adet(k.sv) || 1;
  if (!adet(k.gerek)) return bilgi("🎖️ Komutanın en üst seviyede");
  if (sv >= (adet(k.tavan) || sv)) return bilgi(`🏰 Komutanın Sv ${sv}: kale seviyeni geçemez. Önce kaleni yükselt`);
  const n = kitapAdedi(kap, no);
  const oldu = await islem("kitap", { tur: Number(no), adet: n }, (y) => {
    const s = y.sonuc;
    const atladi = adet(s?.atladi) > 0 ? ` · 🎖️ Sv ${y.sv}` : "";
    return `📘 ${adet(s?.harcanan)} kitap · +${tr(adet(s?.eklenen))} XP${atladi}`;
  });
  if (oldu) kitapAlanlariSifirla(kap);
}

// --- Outfit and gems: changes of the player's own state --------------------------------------------------------------

const kuralUygula = (kural: (d: Durum) => string, yazi: string): void => {
  if (durumDegistir(kural, yazi)) tazele();
};

function parcaSec(i: number): void {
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
  const parca = (t: number, is: string, yazi: string, ek: string) =>
    satir({
      resim: parcaResim("komutan", p.k, t),
      ad: h`<em style="color:${BV.KY_RENK[t]}">${BV.KY_AD[t]}</em>`,
      yazi,
      son: h`× ${tr(elde(t))} <u>${ek}</u>`,
      is,
      veri: { n: t },
    });
  const fazla = kademeler.filter((t) => elde(t) > 0);
  const oldu = `⬆️ ${terim(p.ad)} ${sonraki} oldu`;
  acilir(
    "bvkmsec",
    {
      ad: p.ad,
      renk: BV.KY_RENK[kademe] || "#c9962e",
      bas: h`${parcaResim("komutan", p.k, kademe)}<b>${p.ad}</b>${kademe ? h`<span><em style="color:${BV.KY_RENK[kademe]}">${BV.KY_AD[kademe]}</em> ${bonus(kademe)}</span>` : h`<span>Giyili değil</span>`}`,
      liste: h`${cantada.length > 0 && h`<h4>Çantadaki parçalar</h4>${cantada.map((t) => parca(t, "tak", bonus(t), kademe ? "Değiştir" : "Tak"))}`}
      ${yukselir && elde(kademe) >= BV.KY_BIR_YEDEK && h`<button class="dg" data-is="birles">⬆️ Yükselt · çantadaki 2 parçayla</button>`}
      ${yukselir && h`<button class="dg" data-is="yukselt">⬆️ ${sonraki} yap · Kara Elmas ${BV.KEP_BEDEL[kademe - 1]} (sende ${tr(BV.cantaAdet(d, "kep"))})</button>`}
      ${kademe > 0 && h`<button class="dg" data-is="cikar">↩️ Çıkart (çantaya)</button>`}
      ${fazla.length > 0 && h`<h4>Fazla parçayı bozdur</h4>${fazla.map((t) => parca(t, "boz", `+${BV.KY_BOZ[t]} Mücevher Sv 1`, "Bozdur"))}`}`,
    },
    {
      tak: (e) => kuralUygula((d) => BV.kmKyTak(d, p.k, Number(e.dataset.n)), "🎖️ Kıyafet komutana giyildi"),
      birles: () => kuralUygula((d) => BV.kyGiyiliBirlestir(d, p.k, "km"), oldu),
      yukselt: () => kuralUygula((d) => BV.kmKyYukselt(d, p.k), oldu),
      cikar: () => kuralUygula((d) => BV.kmKyCikar(d, p.k), "↩️ Kıyafet çantana döndü"),
      boz: (e) => window.bvKyBoz?.(p.k, Number(e.dataset.n), tazele),
    },
  );
}

function tasSec(i: number, j: number): void {
  const d = BV.yukle();
  const p = parcaBilgi(i);
  const sv = adet(BV.kmTas(d)[i]?.[j]);
  const elde = (n: number) => BV.cantaAdet(d, `dt${n}`);
  const cantada = [5, 4, 3, 2, 1].filter((n) => n !== sv && elde(n) > 0);
  if (!sv && !cantada.length) return bilgi("Çantanda Mücevher yok: Mağazadan alabilirsin");
  const bonus = (n: number) => `${p.turAd} ${arti(BV.dtY(n))}`;
  const oldu = `⬆️ Komutan mücevheri Sv ${sv + 1} oldu`;
  acilir(
    "bvkmsec",
    {
      ad: "Mücevher",
      renk: "#7fd4ff",
      bas: h`${sv ? h`<img src="${mucevherRes(sv)}" alt="">` : h`<i class="kart">+</i>`}<b>${p.ad}</b><span>${sv ? `Mücevher Sv ${sv} · ${bonus(sv)}` : "Bu yuva boş"}</span>`,
      liste: h`${sv > 0 && sv < BV.DTAS_SV && h`<h4>⬆️ Sv ${sv + 1} yap: ${bonus(sv)} → ${arti(BV.dtY(sv + 1))}</h4>${mucevherYukselt(d, sv)}`}
      ${
        cantada.length > 0 &&
        h`<h4>Çantadaki mücevherler</h4>${cantada.map((n) =>
          satir({
            resim: mucevherRes(n),
            ad: `Mücevher Sv ${n}`,
            yazi: bonus(n),
            son: h`× ${tr(elde(n))} <u>${sv ? "Değiştir" : "Tak"}</u>`,
            is: "tak",
            veri: { n },
          }),
        )}`
      }
      ${sv > 0 && h`<button class="dg" data-is="cikar">↩️ Çıkart (çantaya)</button>`}`,
    },
    {
      kep: () => kuralUygula((d) => BV.kmTasYukselt(d, i, j, "kep"), oldu),
      tas: () => kuralUygula((d) => BV.kmTasYukselt(d, i, j, "tas"), oldu),
      tak: (e) =>
        kuralUygula(
          (d) => (sv ? BV.kmTasCikar(d, i, j) : "") || BV.kmTasTak(d, i, j, Number(e.dataset.n)),
          "🎖️ Mücevher komutana takıldı",
        ),
      cikar: () => kuralUygula((d) => BV.kmTasCikar(d, i, j), "↩️ Mücevher çantana döndü"),
    },
  );
}

function hepsiniGeriAl(): void {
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

function yukseltPenceresi(): void {
  pencereAc(
    YUKSELT,
    () => ({ ad: "Komutanı Yükselt", ic: yukseltKati(kayit()!) }),
    { kitap: (e, p) => kitapOku(p.kap, e.dataset.kitap!) },
    { dar: true, sinif: "kacl" },
  );
}

const ad = (k: KomutanKaydi) => BV.komutanAd(k.gorunum ?? "");
const EYLEMLER: Record<string, Eylem> = {
  kahraman: kahramanAc("kom"),
  sekme(e) {
    sekme = e.dataset.k as typeof sekme;
  },
  parca: (e) => parcaSec(Number(e.dataset.p)),
  yuva: (e) => tasSec(Number(e.dataset.p), Number(e.dataset.t)),
  kat: yukseltPenceresi,
  geri: hepsiniGeriAl,
  yeniden: yukle,
  sec: (e) =>
    islem("sec", { gorunum: e.dataset.g! }, (k) => {
      const n = adet(k.sonuc?.hosgeldin?.kk1);
      return `🎖️ ${terim(ad(k))} seçildi${n ? ` · 📗 +${n} Küçük Komutan Kitabı` : ""}`;
    }),
  gorunum: () => islem("gorunum", { gorunum: diger(kayit()?.gorunum) }, (k) => `🔁 Görünüm: ${ad(k)}`),
};

export function bvKomutan(): void {
  sekme = "guc";
  void yukle(); // first: the window opens without what went wrong last time
  pencereAc(KIMLIK, icerik, EYLEMLER, { tam: true, sinif: "kahraman" });
}

declare global {
  interface Window {
    bvKomutan?: typeof bvKomutan;
  }
}
