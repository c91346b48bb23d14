// The companion: outfit, gems, spirit, level, and what it protects the castle with.

import { BV } from "../core/bv";
import { cevir, terim } from "../core/dil";
import { sakliYoldas, yoldasTuru } from "../core/sakli-yoldas";
import type { Durum, Yoldas } from "../core/tipler";
import { adet, arti, kalanMs, tr } from "../core/yardimci";
import { ac } from "../shell/ac";
import { bilgi } from "../shell/bilgi";
import { durumDegistir } from "../shell/durum-degistir";
import { h, type Isaret } from "../shell/isaret";
import { dugme, kademeAdi, satir } from "../shell/parca";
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
  tecrubeCubugu,
  toplamlar,
} from "./yuva";
import "./kahraman-kart.css";

const KIMLIK = "bvdost";
const SAAT = 3_600_000;
const SEVIYELER = [5, 4, 3, 2, 1];
const ruhSim = (t: number) => (t === 4 ? "🦅" : "👻");

function yoldas(): Yoldas {
  return { kod: yoldasTuru(), ad: (sakliYoldas()?.ad ?? "").replace(/[<>&]/g, "") || cevir("Dost") };
}
const enIyiTas = (d: Durum): number => SEVIYELER.find((n) => BV.cantaAdet(d, `dt${n}`) > 0) ?? 0;

// --- Drawing ---------------------------------------------------------------------------------------------------------

function seviye(d: Durum): Isaret {
  const sv = d.yoldasSv || 1;
  const gerek = Math.max(1, BV.xpGerek(sv));
  const xp = Math.max(0, d.xp || 0);
  const tavan = sv >= d.kale;
  return h`<div class="seviye"><b>Sv ${sv}</b><span>/ ${d.kale}</span>${tecrubeCubugu(tavan ? 1 : xp / gerek, tavan ? "Tavanda: kaleni yükselt" : `${tr(xp)} / ${tr(gerek)} XP`)}</div>`;
}

interface Karo {
  is: string;
  resim: Isaret;
  ad: string;
  yazi: string;
  renk: string;
  sonuk?: boolean;
}
const karo = (k: Karo): Isaret =>
  h`<button class="karo${k.sonuk && " sonuk"}" data-is="${k.is}" style="--renk:${k.renk}">${k.resim}<span><b>${k.ad}</b><small>${k.yazi}</small></span></button>`;

function karolar(d: Durum): Isaret {
  const n = (k: string) => BV.cantaAdet(d, k);
  const ek = (x: number) => (x > 0 ? ` · +${tr(x)}` : "");
  const taslar = SEVIYELER.reduce((t, sv) => t + n(`dt${sv}`), 0);
  const engel = kalanMs(d.gozEngel);
  const engelN = n("gozengel");
  const kristal = BV.kristalKalan(d);
  const kristalN = n("kristal24") + n("kristal2");
  const kristalSure =
    kristal >= 24 * SAAT ? `${Math.ceil(kristal / (24 * SAAT))} gün` : `${Math.max(1, Math.ceil(kristal / SAAT))} sa`;
  const t = BV.dostR(d);
  const ruhN = [1, 2, 3, 4].reduce((a, k) => a + n(BV.drKod(k)), 0);
  const ruhYazi = [t > 0 && `+%${BV.DR_YUZDE[t]} sal/sav/can`, ruhN > 0 && `${tr(ruhN)} ruh`]
    .filter(Boolean)
    .join(" · ");
  return h`<div class="karolar">${karo({
    is: "tas",
    resim: h`<img src="gorsel/mg/dost-tasi.webp" alt="">`,
    ad: "Mücevher",
    yazi: taslar ? `${tr(taslar)} adet · Tak` : "çantada yok",
    renk: "#7fd4ff",
  })}${karo({
    is: "engel",
    resim: h`<img src="gorsel/mg/gozcu-engel.webp" alt="">`,
    ad: "Gözcü Engeli",
    yazi: engel
      ? `${Math.ceil(engel / SAAT)} sa kaldı${ek(engelN)}`
      : engelN
        ? `${tr(engelN)} adet · Tak`
        : `mağazada ${tr(BV.URUN.find(({ k }) => k === "gozengel")!.fiyat)} 💎`,
    renk: engel ? "#5ed24f" : "#a77bff",
    sonuk: !engel,
  })}${karo({
    is: "kristal",
    resim: h`<img src="gorsel/magaza-kristal.webp" alt="">`,
    ad: "Dost Kristali",
    yazi: kristal
      ? `${kristalSure} kaldı · dost dışarıdayken de savunur${ek(kristalN)}`
      : kristalN
        ? `${tr(kristalN)} adet · Tak`
        : "dost seferdeyken de savunsun",
    renk: kristal ? "#5ed24f" : "#7fd4ff",
    sonuk: !kristal,
  })}${karo({
    is: "ruh",
    resim: h`<i class="${t > 0 && "parlak"}">${ruhSim(t)}</i>`,
    ad: t ? BV.DR_AD[t]! : "Dost Ruhu",
    yazi: ruhYazi || "Dostu evrimleştirir, güçlendirir",
    renk: BV.KY_RENK[t] || "#8a7bd8",
  })}</div>`;
}

function yukseltKati(d: Durum): Isaret {
  return h`${seviye(d)}
    ${(["dk1", "dk2", "dk3"] as const).map((k) => {
      const { simge, ad, xp } = BV.DK[k];
      const elde = BV.cantaAdet(d, k);
      const enCok = Math.max(1, Math.min(elde, BV.DK.adet, BV.dkGerek(d, k) || 1));
      return kitapSatiri({ no: k, simge, ad, xp: tr(xp), elde, enCok });
    })}
    <p>Kitaplar canavar, savaş ve etkinlik zaferlerinden düşer.</p><p>Savaş, canavar, etkinlik, üretim ve toplama XP verir.</p><p>Dostun seviyesi kale seviyeni geçemez.</p>`;
}

function icerik(): Icerik {
  const d = BV.yukle();
  const y = yoldas();
  const taslar = [1, 2, 3, 4, 5].filter((n) => BV.cantaAdet(d, `dt${n}`) > 0);
  return {
    ad: kahramanSekmeleri("dost"),
    yan: h`${donanim("dost", BV.dostK(d), BV.dostP(d).t, h`<img src="gorsel/dost/heykel-${y.kod}.webp" alt="">`)}
      <div class="kim"><b data-cevirme>${y.ad}</b>${seviye(d)}</div>`,
    ic: h`${toplamlar((tur) => BV.dostYuzde(d, tur))}${karolar(d)}
      <div class="canta"><span><img src="gorsel/dost/kara-elmas.webp" alt=""> Kara Elmas ${tr(BV.cantaAdet(d, "kep"))} <small>(bugün ${BV.kepBugun(d)}/${BV.KEP_GUN})</small></span>${taslar.map(
        (n) => h`<span><img src="${mucevherRes(n)}" alt=""> Sv ${n}: ${tr(BV.cantaAdet(d, `dt${n}`))}</span>`,
      )}</div>
      <p>Kıyafete ya da takılı mücevhere dokun: yükseltince yüzde kaç olacağını görürsün.</p>`,
    alt: h`<button class="dg" data-is="magaza">🛒 Mağaza</button><button class="bv-altin" data-is="kat">⬆ Yükselt</button>`,
  };
}

/** Gifts of older versions find their new form when the window opens; the open screen must hear of it. */
function eskileriCevir(): void {
  for (const [cevir, yazi] of [
    [BV.kepDonustur, "📜 Parşömen sayfaların Kara Elmasa çevrildi"],
    [BV.dostTasDon, "💠 Parşömenler kalktı: mücevherlerin çantana döndü, kıyafetlerin yanına tak"],
  ] as const)
    durumDegistir((d) => cevir(d), yazi);
}

const ciz = () => pencereBul(KIMLIK)?.ciz();
const kuralUygula = (kural: (d: Durum) => string, yazi: string): boolean => {
  const oldu = durumDegistir(kural, yazi);
  if (oldu) ciz();
  return oldu;
};
const magaza = () => {
  pencereBul(KIMLIK)?.kapat();
  ac("bvMagaza", "magaza");
};

// --- What a tap does -------------------------------------------------------------------------------------------------

function parcaSec(i: number): void {
  const d = BV.yukle();
  const p = parcaBilgi(i);
  const kademe = adet(BV.dostK(d)[p.k]);
  if (!kademe) {
    kuralUygula((d) => BV.kyGiyEnIyi(d, p.k), `🛡️ ${terim(p.ad)} giyildi`);
    return;
  }
  const alt = kademe < 4;
  const sonraki = BV.KY_AD[kademe + 1];
  const oldu = `⬆️ ${terim(p.ad)} ${sonraki} oldu`;
  acilir(
    "bvdpsec",
    {
      ad: p.ad,
      renk: BV.KY_RENK[kademe]!,
      bas: h`${parcaResim("dost", p.k, kademe)}<b>${p.ad} · ${kademeAdi(BV.KY_AD[kademe]!)}</b><span>${p.turAd} ${arti(kademeYuzde(i, kademe))}${alt && ` → ${arti(kademeYuzde(i, kademe + 1))}`}</span>`,
      liste: h`<p>${alt ? `Yükseltme: ${sonraki} için ${BV.KEP_BEDEL[kademe - 1]} 🖤 (sende ${tr(BV.cantaAdet(d, "kep"))})` : `En üst kademede (${BV.KY_AD[kademe]})`}</p>
      ${alt && h`<button class="bv-altin" data-is="yukselt">⬆️ Yükselt</button>`}
      ${alt && BV.cantaAdet(d, BV.kyKod(p.k, kademe)) >= BV.KY_BIR_YEDEK && h`<button class="dg" data-is="birles">⬆️ Yükselt · çantadaki 2 parçayla</button>`}
      <button class="dg" data-is="cikar">↩️ Çıkart (çantaya)</button>`,
    },
    {
      yukselt: () => kuralUygula((d) => BV.kyYukselt(d, p.k), oldu),
      birles: () => kuralUygula((d) => BV.kyGiyiliBirlestir(d, p.k, "dost"), oldu),
      cikar: () => kuralUygula((d) => BV.kyCikar(d, p.k), `↩️ ${terim(p.ad)} çantana döndü`),
    },
  );
}

function tasSec(i: number, j: number): void {
  const d = BV.yukle();
  const sv = adet(BV.dostP(d).t[i]?.[j]);
  if (!sv) {
    const n = enIyiTas(d);
    if (n) kuralUygula((d) => BV.dtasTak(d, i, j, n), `💠 Sv ${n} kristal takıldı`);
    else window.bvOnay?.("Çantanda kristal yok. Mağaza açılsın mı? (Sv 10+ canavarlardan da düşer)", magaza, "Mağaza");
    return;
  }
  const alt = sv < BV.DTAS_SV;
  const oldu = `⬆️ Mücevher Sv ${sv + 1} oldu`;
  acilir(
    "bvdpsec",
    {
      ad: "Mücevher",
      renk: "#7fd4ff",
      bas: h`<img src="${mucevherRes(sv)}" alt=""><b>Mücevher Sv ${sv}</b><span>Mücevher bonusu ${arti(BV.dtY(sv))}${alt && ` → ${arti(BV.dtY(sv + 1))}`}</span>`,
      liste: h`<p>${alt ? `Sv ${sv + 1} yapmak için bir yol seç` : `En üst seviyede (Sv ${BV.DTAS_SV})`}</p>${alt && mucevherYukselt(d, sv)}
      <button class="dg" data-is="cikar">↩️ Çıkart (çantaya)</button>`,
    },
    {
      cikar: () => kuralUygula((d) => BV.dtasCikar(d, i, j), `↩️ Sv ${sv} mücevher çantana döndü`),
      kep: () => kuralUygula((d) => BV.dtYukselt(d, i, j, "kep"), oldu),
      tas: () => kuralUygula((d) => BV.dtYukselt(d, i, j, "tas"), oldu),
    },
  );
}

function tasTak(): void {
  const d = BV.yukle();
  const n = enIyiTas(d);
  if (!n) return bilgi("Çantanda Mücevher yok: Mağazadan alabilirsin");
  const { t } = BV.dostP(d);
  const i = t.findIndex((yuvalar) => yuvalar.includes(0));
  if (i < 0) return bilgi("Bütün mücevher yuvaları dolu");
  const yazi = `💠 Sv ${n} mücevher ${terim(parcaBilgi(i).ad)} yuvasına takıldı`;
  kuralUygula((d) => BV.dtasTak(d, i, t[i]!.indexOf(0), n), yazi);
}

/** Uses an item from the bag; without one it can be bought, and is then used at once. */
function esyaTak(anahtarlar: readonly [string, ...string[]], yazi: string, neden: string): void {
  const var_ = anahtarlar.find((k) => BV.cantaAdet(BV.yukle(), k) > 0);
  const kullan = (k: string) => kuralUygula((d) => BV.kullan(d, k), yazi);
  if (var_) kullan(var_);
  else window.bvHizliAl?.(anahtarlar[0], () => kullan(anahtarlar[0]), neden);
}

function ruhPenceresi(): void {
  const icerik = (): Icerik => {
    const d = BV.yukle();
    const simdi = BV.dostR(d);
    return {
      ad: `👻 ${simdi ? BV.DR_AD[simdi] : "Dost Ruhu"}`,
      yan: h`<div class="konu"><p>${"Aynı kademeden 3 Dost Ruhu birleşince 1 üst kademe ruh olur. Ruhu dostuna verince dostun o kademeye evrilir: saldırı, savunma ve can artar. Altın kademe Titandır. Ruh: Sv 10+ yaratıklar."}</p>
      <div class="ruhlar">${[1, 2, 3, 4].map((t) => h`<span class="${t <= simdi && "ac"}" style="--renk:${BV.KY_RENK[t]}"><i>${ruhSim(t)}</i>${kademeAdi(BV.KY_AD[t]!)}<small>+%${BV.DR_YUZDE[t]}</small></span>`)}</div></div>`,
      ic: h`<div class="secenekler">${[1, 2, 3, 4].map((t) => {
        const n = BV.cantaAdet(d, BV.drKod(t));
        return satir({
          resim: h`<i>${ruhSim(t)}</i>`,
          ad: h`<span style="color:${BV.KY_RENK[t]}">${BV.DR_AD[t]}</span>`,
          yazi: `Çantada ${tr(n)}`,
          son: h`${t < 4 && dugme("⚒️ 3 → 1", { is: "birles", veri: { n: t }, kapali: n < 3 })}${dugme("✨ Dosta ver", { is: "ver", veri: { n: t }, tur: "ana", kapali: n < 1 || t <= simdi })}`,
        });
      })}</div>`,
      alt: h`<button class="dg kp">Kapat</button>`,
    };
  };
  pencereAc(
    "bvdrsec",
    icerik,
    {
      ver(e, p) {
        const t = Number(e.dataset.n);
        if (kuralUygula((d) => BV.drVer(d, t), `✨ Dostun evrildi: ${BV.DR_AD[t]}`)) p.kapat();
      },
      birles(e) {
        const t = Number(e.dataset.n);
        kuralUygula((d) => BV.drBirlestir(d, t), `⚒️ 3 ruh birleşti: ${BV.DR_AD[t + 1]}`);
      },
    },
    { sinif: "kacl" },
  );
}

function yukseltPenceresi(): void {
  pencereAc(
    "bvdostyuk",
    () => ({ ad: "Dostu Yükselt", ic: yukseltKati(BV.yukle()) }),
    { kitap: (e, p) => kitapOku(p.kap, e.dataset.kitap!) },
    { dar: true, sinif: "kacl" },
  );
}

function kitapOku(kap: HTMLElement, k: string): void {
  const n = kitapAdedi(kap, k);
  const d = BV.yukle();
  if (d.yoldasSv >= d.kale)
    return bilgi(`🏰 Dostun Sv ${d.yoldasSv}: kale seviyeni (Sv ${d.kale}) geçemez. Önce kaleni yükselt`);
  let yazi = "";
  const oldu = durumDegistir((d) => {
    const s = BV.dkKullan(d, k as "dk1", n);
    if (!("hata" in s)) {
      const atladi = s.atla ? ` · Sv ${d.yoldasSv}` : "";
      yazi = `${BV.DK[k as "dk1"].simge} ${s.harcanan} kitap · +${tr(s.xp)} XP${atladi}`;
    }
    return s;
  });
  if (!oldu) return;
  kitapAlanlariSifirla(kap);
  bilgi(yazi);
  ciz();
}

const BAS: Record<string, Eylem> = {
  tas: tasTak,
  engel: () =>
    esyaTak(
      ["gozengel"],
      "🚫 Gözcü engeli 24 saat açık",
      "Gözcü Engelleme Taşı 24 saat boyunca kalene gelen gözcüleri kör eder.",
    ),
  kristal: () =>
    esyaTak(
      ["kristal24", "kristal2"],
      "💎 Dost Kristali takıldı: dostun seferdeyken de kaleni savunur",
      "Dost Kristali takılıyken dostun seferdeyken de kaleni savunur.",
    ),
  ruh: ruhPenceresi,
  magaza,
  kat: yukseltPenceresi,
  parca: (e) => parcaSec(Number(e.dataset.p)),
  yuva: (e) => tasSec(Number(e.dataset.p), Number(e.dataset.t)),
  kahraman: kahramanAc("dost"),
};

export function bvDost(): void {
  eskileriCevir();
  pencereAc(KIMLIK, icerik, BAS, { tam: true, sinif: "kahraman" });
}

declare global {
  interface Window {
    bvDost?: typeof bvDost;
  }
}
