// The shop's tabs: gems for money, bundles, advantage offers and single items for gems.
import { BV } from "../../core/bv";
import { cevir } from "../../core/dil";
import type { Paket } from "../../core/kural/paket-tablo";
import type { Urun } from "../../core/kural/urun";
import type { Durum } from "../../core/tipler";
import { tr, uyu } from "../../core/yardimci";
import { ac } from "../../shell/ac";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { h, type Isaret } from "../../shell/isaret";
import { dugme, esyaSim, kaynakSim, sekmeler } from "../../shell/parca";
import type { Eylem } from "../../shell/pencere";
import { birKez } from "../../shell/tik";
import { fiyatAyni } from "./alis";
import { alDugmesi, hucre, kapak, urunResmi, yariMarki } from "./hucre";
import { CIP_ADLARI, type Cip, cantaSayisi, cipteMi, indirim, kilit, urunBul } from "./kural";

/** What the player chose in the window. */
export interface Secim {
  cip: Cip;
  /** The item that he wants to know about. */
  urun: string;
}

export const cipler = (secili: Cip): Isaret =>
  h`<div class="cipler">${sekmeler(
    CIP_ADLARI.map(([k, ad]) => [k, ad, k === "hepsi" ? h`<i>⊞</i>` : `gorsel/mg/sk-${k}.webp`] as const),
    secili,
    "cip",
  )}</div>`;

// --- Gems for money --------------------------------------------------------------------------------------------------

const UYGULAMADA = "Elmas satın alma yalnız Google Play'den kurulan uygulamada çalışır";
/** The more gems, the bigger the heap; from some on they come in a chest. */
const PAKET_RESMI: Record<string, Isaret> = {
  e1: h`<span class="yigin">${kaynakSim("elmas")}${kaynakSim("elmas")}</span>`,
  e2: h`<span class="yigin">${[1, 2, 3, 4, 5].map(() => kaynakSim("elmas"))}</span>`,
  e3: h`<img src="gorsel/hediye-1.webp" alt="">`,
  e4: h`<img src="gorsel/hediye-2.webp" alt="">`,
  e5: h`<img src="gorsel/hediye-3.webp" alt="">`,
  e6: h`<img class="hazine" src="gorsel/pkt-a2.webp" alt="">`,
};
const dolar = (usd: number): string => `${usd.toFixed(2).replace(".", ",")} $`;

export const elmasSekmesi = (): Isaret =>
  h`<div class="uiz elmaslar">${BV.ELMAS_PAKET.map(
    (p) =>
      h`<div class="hucre"><span class="res">${PAKET_RESMI[p.k]}</span><b>${p.ad}</b><small>${kaynakSim("elmas")} ${tr(p.elmas)}</small>${dugme(dolar(p.usd), { is: "elmasAl", veri: { k: p.k }, tur: "ana" })}${p.ek > 0 && h`<mark class="ek">${`+%${p.ek}`}</mark>`}</div>`,
  )}</div>
  ${!BV.playVar() && h`<p class="p-uyari">${UYGULAMADA}</p>`}
  <p class="p-not">Ödeme Google Play ile yapılır; fiyat ülkene göre Play'de gösterilir. Elmas, ödeme onaylanınca hesabına eklenir.</p>`;

// --- Bundles ---------------------------------------------------------------------------------------------------------

const RESIMLI = ["h1", "a1", "a2", "v1"];

function paketSatiri(k: string, n: number): Isaret {
  const [, parca, kademe] = /^ky_(.+)_(\d)$/.exec(k) ?? [];
  const kiyafet = BV.KIYAFET.find(([x]) => x === parca);
  const resim = kiyafet ? h`<img src="gorsel/dost/${k.replaceAll("_", "-")}.webp" alt="">` : urunBul(k) && esyaSim(k);
  const ad = kiyafet ? `${BV.KY_AD[Number(kademe)]} ${kiyafet[1]}` : cevir(urunBul(k)?.ad ?? k).replace(" · ", " ");
  return h`<li>${resim}<span><b>${`${tr(n)}×`}</b> ${ad}</span></li>`;
}
function paketKarti(d: Durum, p: Paket): Isaret {
  const [siklik, alindiYazisi] = BV.PAKET_DONEM[p.donem];
  const alindi = BV.paketAlindi(d, p.k);
  const fiyat = BV.paketFiyat(p);
  const tam = BV.paketTamFiyat(p);
  const yari = !alindi && BV.KAMPANYA;
  const kilitli = alindi ? null : kilit(d, fiyat);
  const simge = p.k === "v1" ? h`<img src="gorsel/mg/vip.webp" alt="">` : p.donem === "bir" ? "👑" : "🎁";
  const fon = RESIMLI.includes(p.k)
    ? h`<img class="fon" src="gorsel/pkt-${p.k}.webp" alt="">`
    : h`<img class="motif" src="gorsel/komutan/ky-zirh-1.webp" alt=""><img class="motif" src="gorsel/mg/dost-tasi.webp" alt="">`;
  return h`<section class="pk pk-${p.donem === "bir" || p.k === "v1" ? "vip" : p.k}">${fon}<h4><i>${simge}</i><span>${p.ad}<small>${siklik}</small></span></h4>
    <ul>${Object.entries(p.gor ?? p.ic).map(([k, n]) => paketSatiri(k, n))}</ul>
    <footer class="${kilitli && "kilitli"}"><s>${kaynakSim("elmas")} ${tr(BV.paketDeger(p))}</s>${
      alindi
        ? h`<button class="bv-altin al" disabled>${alindiYazisi}</button>`
        : alDugmesi({ is: "paketAl", k: p.k, fiyat, eski: BV.KAMPANYA && tam > fiyat && tam, kilit: kilitli })
    }${kapak(kilitli)}</footer>${yari && yariMarki}</section>`;
}
const paketKartlari = (d: Durum, hangi: (p: Paket) => boolean | undefined): Isaret =>
  h`<div class="paketler">${BV.PAKET.filter(hangi).map((p) => paketKarti(d, p))}</div>`;

export function paketSekmesi(d: Durum, secim: Secim): Isaret {
  const vip = BV.vipKalan(d);
  const kart = urunBul("vip");
  const sade = (p: Paket) => !p.avantaj && !p.gelisme && !p.sayfa;
  const kilitli = kart ? kilit(d, kart.fiyat) : null;
  return h`<p class="p-uyari ${vip > 0 && "iyi"} vipdurum">${
    vip > 0 ? `👑 VIP açık: ${Math.ceil(vip / 86_400_000)} gün kaldı` : "👑 VIP kapalı · aldığın anda açılır"
  }</p>
    <h3>👑 VIP</h3>
    ${
      kart &&
      h`<div class="uiz genis">${hucre({
        k: kart.k,
        resim: urunResmi(kart),
        ad: kart.ad,
        yazi: "👑 VIP",
        dugme: alDugmesi({ is: "al", k: kart.k, fiyat: kart.fiyat, kilit: kilitli }),
        secili: secim.urun === kart.k,
        kilit: kilitli,
      })}</div>`
    }
    ${paketKartlari(d, (p) => sade(p) && "vip" in p.ic)}
    <h3>🎁 Diğer paketler (VIP içermez)</h3>
    ${paketKartlari(d, (p) => sade(p) && !("vip" in p.ic))}`;
}

// --- Advantage offers ------------------------------------------------------------------------------------------------

/** A bundle with a page of its own: the card leads there. */
function sayfaKarti(p: Paket): Isaret {
  const [fiyat, deger] = [BV.paketFiyat(p), BV.paketDeger(p)];
  return h`<button class="spk" data-is="sayfa" data-k="${p.k}"><img src="gorsel/ada/gp-fon-${p.sayfa}.webp" alt=""><mark>${`%${indirim(fiyat, deger)}`}</mark><span><b>${p.ad}</b><s>${tr(deger)}</s><em>${kaynakSim("elmas")} ${tr(fiyat)}</em></span></button>`;
}
export function avantajSekmesi(d: Durum, secim: Secim): Isaret {
  const sayfalar = BV.PAKET.filter((p) => p.sayfa && !BV.paketAlindi(d, p.k));
  return h`${sayfalar.length > 0 && h`<div class="sayfalar">${sayfalar.map(sayfaKarti)}</div>`}
    ${paketKartlari(d, (p) => p.avantaj)}
    <h3>🔥 Avantajlı Toplu Paketler · 3 kaynak bir arada, YARI fiyat</h3>
    <div class="uiz">${BV.URUN.filter((u) => u.avantaj).map((u) => {
      const kilitli = kilit(d, u.fiyat);
      return hucre({
        k: u.k,
        resim: urunResmi(u),
        ad: u.ad,
        yazi: "%50 indirim",
        dugme: alDugmesi({ is: "al", k: u.k, fiyat: u.fiyat, eski: u.eskiFiyat ?? false, kilit: kilitli }),
        secili: secim.urun === u.k,
        kilit: kilitli,
      });
    })}</div>`;
}

// --- Single items ----------------------------------------------------------------------------------------------------

function urunHucresi(d: Durum, u: Urun, secim: Secim): Isaret {
  const yari = BV.KAMPANYA && (u.tamFiyat ?? 0) > u.fiyat;
  const kilitli = kilit(d, u.fiyat);
  const sende = `Sende: ${tr(cantaSayisi(d, u.k))}`;
  return hucre({
    k: u.k,
    resim: urunResmi(u),
    ad: u.ad,
    yazi: yari ? h`${sende}<span class="kmk"> · %50 kârlı</span>` : sende,
    dugme: alDugmesi({ is: "al", k: u.k, fiyat: u.fiyat, eski: yari && u.tamFiyat!, kilit: kilitli }),
    mark: yari && yariMarki,
    secili: secim.urun === u.k,
    kilit: kilitli,
  });
}
export const urunSekmesi = (d: Durum, secim: Secim): Isaret =>
  h`${cipler(secim.cip)}<div class="uiz">${BV.URUN.filter(
    (u) => !u.satilmaz && !u.avantaj && cipteMi(secim.cip, u.k),
  ).map((u) => urunHucresi(d, u, secim))}</div>`;

// --- Buying ----------------------------------------------------------------------------------------------------------

function urunAl(k: string): void {
  const u = urunBul(k);
  if (!u || !fiyatAyni(`al ${k}`, u.fiyat)) return;
  durumDegistir((d) => {
    if (Object.hasOwn(BV.TAS, k) && BV.tasSayi(d, k) >= 3) return "Bu taş sende var";
    if (BV.satinAl(d, k)) return "";
    if (d.elmas < u.fiyat) return "Elmas yetmiyor";
    return `Aylık elmas sınırı: bu ay en çok ${tr(BV.harcamaKalan(d))} elmas daha harcayabilirsin`;
  }, "Çantana eklendi");
}
function paketAl(k: string): void {
  const p = BV.PAKET.find((x) => x.k === k);
  if (p && !BV.paketAlindi(BV.yukle(), k) && !fiyatAyni(`paketAl ${k}`, BV.paketFiyat(p))) return;
  durumDegistir((d) => BV.paketAl(d, k), "Paket alındı: eşyalar çantana kondu");
}

/** The store's payment sheet takes a moment to come up: until then no second one is asked for. */
const ODEME_MS = 1500;
function elmasAl(k: string): unknown {
  const sonuc = BV.elmasAl(k);
  if (sonuc) return bilgi(sonuc === "yok" ? UYGULAMADA : "Önce hesabını kaydet");
  return uyu(ODEME_MS);
}

export const MAGAZA_EYLEMLERI: Record<string, Eylem> = {
  elmasAl: birKez((e) => elmasAl(e.dataset.k!)),
  al: birKez((e) => urunAl(e.dataset.k!)),
  paketAl: birKez((e) => paketAl(e.dataset.k!)),
  sayfa: (e) => ac("bvPaketSayfa", e.dataset.k!),
};
