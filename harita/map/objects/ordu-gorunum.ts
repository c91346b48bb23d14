// What the army dialog shows: heading and figures on one side, the troops on the other, the decision below.
import { BV } from "../../core/bv";
import { cevir } from "../../core/dil";
import { BIRIMLER } from "../../core/kural/birlikler";
import type { Birim, Durum } from "../../core/tipler";
import { adet, arti, askerToplam, isim, sayi, tekOndalik, tr } from "../../core/yardimci";
import { h, type Isaret, vurgulu } from "../../shell/isaret";
import type { Icerik } from "../../shell/pencere";
import type { Maden } from "../dunya/kayitlar";
import { M } from "../engine/ortak";
import { kmYaz } from "../engine/pus";
import type { OrduIstegi } from "../marches/nesne";
import { sureYaz } from "../marches/yol";
import { AMBLEM, kayitli, kazanmaSansi, kismi, komSalKat, type Secim, secimGucu } from "./ordu-hesap";

/** What stands above the troops, for marches that are about something to be seen. */
interface KaynakKarti {
  tip: "kaynak";
  resim: string;
  arka: string;
  sv: number;
  /** What the mine holds. */
  miktar: string;
  kay: Maden;
}
interface YaratikKarti {
  tip: "yaratik";
  ad: string;
  /** The first frame of its strip, as a picture's markup. */
  resim: Isaret;
  arka: string;
  sv: number;
  guc: number;
  /** Iron, lava, silver, black diamonds. */
  odul: readonly number[];
  hak: number;
  hakMax: number;
  km: number;
}
type Kart = KaynakKarti | YaratikKarti;
export interface Istek extends OrduIstegi {
  kart?: Kart;
  /** Offers the attack with a rally stone; it costs no lava. */
  tasla?: (ordu: Secim) => unknown;
  /** Seconds of that way: it begins at the castle, also while the player is on an island. */
  tasYol?: number;
}

/** The army that is being put together. */
export interface Hazirlik {
  istek: Istek;
  /** The player's state with the troops that can be sent. */
  d: Durum;
  /** The march limit. */
  sinir: number;
  /** The companion is out with another army. */
  disarda: boolean;
  secim: Secim;
  /** A number field that the player has just emptied keeps being empty. */
  bosAlan: Birim | null;
}
export const dostSecilir = ({ istek, disarda }: Hazirlik): boolean => !!istek.dostSecilir && !disarda;
const dostlu = ({ istek, disarda }: Hazirlik) => !disarda && !M.dostsuz && !istek.dostKalir;
export const masraf = ({ istek, secim }: Hazirlik): number => (istek.bedava ? 0 : BV.seferMasraf(askerToplam(secim)));

const ikon = (ad: string): Isaret => h`<img src="gorsel/ps-${ad}.webp" alt="">`;
const rakam = (ad: string, deger: string, alt?: string | false, renk = ""): Isaret =>
  h`<span><small>${ad}</small><b class="${renk}">${deger}</b>${alt && h`<small>${alt}</small>`}</span>`;

function komutanSatiri(): Isaret | false {
  const k = BV.komutanBen();
  if (k)
    return h`<p>🎖️ Komutan: ${k.ad || BV.komutanAd(k.gorunum)} Sv ${Math.floor(sayi(k.sv))} · Saldırı +%${tekOndalik(sayi(k.bonus?.sal))}</p>`;
  return !!BV._kom?.v?.secim && h`<p><button class="bag" data-is="komutan">🎖️ Komutan seç</button></p>`;
}
function dostUyarisi(d: Durum, disarda: boolean, kalir: boolean | undefined): string {
  if (kalir) return disarda ? "" : "Dostun kalede kalıyor ve kaleni savunur.";
  if (M.dostsuz && !disarda)
    return "Dostun kalede kalıyor: kalen dostlu savunur, bu ordu DOSTSUZ gider (gücü yarıdan az).";
  if (BV.kristalKalan(d) > 0) return "💠 Dost Kristali takılı: dostun seferdeyken de kaleni savunur.";
  if (disarda) return "Dostun başka bir orduyla dışarıda: bu ordu DOSTSUZ gider (gücü yarıdan az).";
  return "⚠ Dostun bu orduyla gidiyor: kalen dostsuz kalır, savunması yarıdan aza iner. Dost Kristali tak.";
}

function ozet(z: Hazirlik): Isaret {
  const { istek, d, sinir, disarda, secim } = z;
  const t = askerToplam(secim);
  const lav = sayi(BV.yukleOku().ate);
  const { tas, ar, bs } = BV.seferDetay(d);
  const ekler = [
    tas > 0 && h`<span> · taş +%${tekOndalik(tas)}</span>`,
    ar > 0 && h`<span> · Sefer Ustalığı +%${tekOndalik(ar)}</span>`,
    bs > 0 && h`<span> · 🚩 Büyük Sefer +%${tekOndalik(bs)}</span>`,
  ];
  return h`<div class="ozet"><p><b class="${t >= sinir && "sari"}">Sefer Sınırı ${tr(t)} / ${tr(sinir)}</b>${
    masraf(z) > 0 && h` · <b class="${lav < masraf(z) && "kotu"}">Sefer Masrafı ${tr(masraf(z))} Lav</b>`
  }</p><p>kale Sv ${d.kale} × ${tr(BV.SEFER_KAT)}${ekler}<span> · sende ${tr(Math.floor(lav))} Lav</span></p>${komutanSatiri()}${
    dostSecilir(z) &&
    h`<button class="dostd" data-is="dost">${vurgulu(`🐾 Dost: ${isim(cevir(M.dostsuz ? "Kalede kalsın" : "Orduyla gitsin"))} (değiştir)`)}</button>`
  }<p class="dosty">${istek.yol !== undefined && dostUyarisi(d, disarda, istek.dostKalir)}</p></div>`;
}

function sayilar(z: Hazirlik): Isaret {
  const { istek, d, sinir, secim } = z;
  const { yol, kart } = istek;
  const guc = secimGucu(d, secim, dostlu(z), kart?.tip === "yaratik");
  const varis = rakam("Varış Süresi", yol === undefined ? "—" : sureYaz(yol));
  const gucu = rakam("Saldırı Gücü", tr(guc), !dostlu(z) && "(dostsuz)");
  const tasima = rakam("Taşıma Kapasitesi", tr(BV.tasima(secim, d)));
  if (kart?.tip !== "yaratik")
    return h`<div class="sayi">${varis}${gucu}${tasima}${!kart && rakam("Sefer Sınırı", `${tr(askerToplam(secim))} / ${tr(sinir)}`)}</div>${ozet(z)}`;
  const g = guc * komSalKat();
  const sans = kazanmaSansi(g, kart.guc);
  return h`<div class="sayi">${rakam("Yaratık Gücü", `~${tr(kart.guc)}`, `(ordun ${tr(g)})`)}${rakam(
    "Kazanma Şansı",
    `%${sans}`,
    false,
    sans >= 100 ? "iyi" : sans > 0 ? "sari" : "kotu",
  )}${rakam("Önerilen Güç", tr(Math.ceil(1.1 * kart.guc)))}${rakam("Günlük Yaratık Hakkı", `${kart.hak} / ${kart.hakMax}`)}</div>
    <h4>Sefer Bilgisi</h4><div class="sayi">${rakam("Uzaklık", `${kmYaz(kart.km)} km`)}${varis}${rakam("Saldırı Sayısı", "1")}</div>${ozet(z)}`;
}

function ustu(z: Hazirlik): Isaret {
  const { istek, d, secim } = z;
  const { hedef, kart } = istek;
  if (!kart) return h`${hedef && h`<p class="hedef">${hedef}</p>`}`;
  const resim = kart.tip === "kaynak" ? h`<img src="${kart.resim}" alt="">` : kart.resim;
  const sahne = h`<div class="sahne" style="background-image:url(gorsel/${kart.arka}.webp)">${resim}<b>Sv. ${kart.sv}</b></div>`;
  if (kart.tip === "kaynak") {
    const t = askerToplam(secim);
    return h`${sahne}<div class="sayi">${rakam("Kaynak Miktarı", kart.miktar)}${rakam(
      "Toplama Süresi",
      t ? sureYaz(BV.toplamaHesap(kart.kay, secim, dostlu(z), d).sure) : "—",
    )}</div>`;
  }
  const [dem = 0, ate = 0, , kep = 0] = kart.odul;
  return h`${sahne}<h4>${kart.ad}</h4><div class="sayi odul">${rakam("Demir", tr(dem))}${rakam("Lav", tr(ate))}${
    kep > 0 && rakam("Kara Elmas", tr(kep))
  }</div>${BV.yaratikXpKat(kart.sv) > 1 && h`<p class="xp">2 kat Komutan XP + dost XP</p>`}`;
}

function satir({ d, secim, bosAlan }: Hazirlik, b: Birim): Isaret {
  const sv = adet(d.bina[b] ?? 1);
  const n = adet(d.suru[b]);
  return h`<div class="bir"><img src="gorsel/os-${b}.webp" alt=""><div><p><b>${BV.AD[b]}</b> <small>Sv ${sv}</small></p>
    <small>${arti(sv * BV.KISLA_PUAN)} · ${tr(BV.yuk(b, d))} yük</small>
    <input type="range" min="0" max="${n}" value="${secim[b]}" data-is="sec" data-k="${b}" aria-label="${BV.AD[b]}" style="--dolu:${n ? (100 * secim[b]) / n : 0}%" ${!n && h`disabled`}></div>
    <label><input type="number" inputmode="numeric" min="0" max="${n}" value="${b === bosAlan ? "" : secim[b]}" data-is="yaz" data-k="${b}" aria-label="${BV.AD[b]} sayısı" ${!n && h`disabled`}><small>/ ${tr(n)}</small></label></div>`;
}

/** Whether this army is the one that is chosen now. */
const basili = ({ secim }: Hazirlik, ordu: Secim | null): Isaret | false =>
  !!ordu && BIRIMLER.every((b) => secim[b] === ordu[b]) && h`aria-pressed="true"`;
const hazirOrdu = ({ d, sinir }: Hazirlik, i: number): Secim | null => {
  const ordu = d.hazir[i];
  return ordu ? kayitli(d.suru, ordu, sinir) : null;
};
const PAYLAR = [
  ["Hepsi", 1],
  ["Yarısı", 0.5],
  ["Sıfırla", 0],
] as const;
const kisayollar = (z: Hazirlik): Isaret =>
  h`<div class="kisa">${PAYLAR.map(
    ([ad, n]) => h`<button data-is="oran" data-n="${n}" ${basili(z, kismi(z.d.suru, n, z.sinir))}>${ad}</button>`,
  )}</div>
  <div class="hazir">${[0, 1].map(
    (i) =>
      h`<span><button data-is="ordu" data-n="${i}" ${!z.d.hazir[i] && h`disabled`} ${basili(z, hazirOrdu(z, i))}>${i + 1}. ordu${z.d.hazir[i]?._dostsuz && h`<small>dostsuz</small>`}</button><button data-is="kaydet" data-n="${i}">Kaydet</button></span>`,
  )}</div>`;

/** What decides, beside the button: sideways the figures above may lie below the fold. */
function karar(z: Hazirlik): Isaret {
  const { istek, d, secim } = z;
  const { kart, yol } = istek;
  const guc = secimGucu(d, secim, dostlu(z), true) * komSalKat();
  return h`<p class="karar">${kart?.tip === "yaratik" && h`<span>Kazanma Şansı <b>%${kazanmaSansi(guc, kart.guc)}</b></span>`}${
    yol !== undefined && h`<span>Varış Süresi <b>${sureYaz(yol)}</b></span>`
  }</p>`;
}

export function orduIcerigi(z: Hazirlik): Icerik {
  const { baslik, amblem, dugme, kart, yol, tasla, tasYol = yol } = z.istek;
  const [amb, dugIk] = AMBLEM[amblem];
  return {
    ad: baslik,
    amblem: `gorsel/ps-${amb}.webp`,
    yan: h`<div class="ord">${ustu(z)}${sayilar(z)}</div>`,
    ic: h`<div class="ord"><h4>${kart?.tip === "kaynak" ? "Toplayacak Birlikleri Seç" : "Birlikleri seç"}</h4>${BIRIMLER.map((b) => satir(z, b))}${kisayollar(z)}${
      tasla &&
      h`<button class="tasla" data-is="tas"><img src="gorsel/magaza-ttas.webp" alt=""><span>Brenvald Taşı ile saldır · güç +%20 · 1 dk toplanır (sende ${BV.cantaAdet(BV.yukleOku(), "ttas")})${tasYol !== undefined && tasYol !== yol && h`<small>Varış Süresi <b>${sureYaz(tasYol)}</b></small>`}</span></button>`
    }</div>`,
    alt: h`<button class="kp" id="ov">Vazgeç</button><button class="bv-altin" id="og" data-is="gonder">${ikon(dugIk)} ${dugme}</button>${karar(z)}`,
  };
}
