// The army dialog: every march that takes troops out of the castle is put together here. It takes the march's lava and hands
// the army to whoever asked; what becomes of it is theirs.

import { BV } from "../../core/bv";
import { cevir } from "../../core/dil";
import type { Birim, Durum } from "../../core/tipler";
import { adet, arti, askerToplam, cantaAl, isim, sayi, tekOndalik, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { h, type Isaret, vurgulu } from "../../shell/isaret";
import { type Eylem, type Pencere, pencereAc } from "../../shell/pencere";
import type { Maden } from "../dunya/kayitlar";
import { M } from "../engine/ortak";
import { orduHazirla } from "../marches/ciz/komutan";
import { dostDisardaMi, evdeki, seferSayisi, yolHazir } from "../marches/kayit";
import { masrafOde } from "../marches/masraf";
import type { OrduIstegi } from "../marches/nesne";
import { sureYaz } from "../marches/yol";
import { bvPanelKapat, kmYaz, panelBosalt } from "../panel";
import { AMBLEM, birimler, birimSec, kayitli, kazanmaSansi, kismi, type Secim, secimGucu, sigdir } from "./ordu-hesap";
import "./ordu-sec.css";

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
interface Istek extends OrduIstegi {
  kart?: Kart;
  /** Offers the attack with a rally stone; it costs no lava. */
  tasla?: (ordu: Secim) => unknown;
}

const ikon = (ad: string): Isaret => h`<img src="gorsel/ps-${ad}.webp" alt="">`;
const rakam = (ad: string, deger: string, alt?: string | false, renk = ""): Isaret =>
  h`<span><small>${ad}</small><b class="${renk}">${deger}</b>${alt && h`<small>${alt}</small>`}</span>`;

/** What the commander adds in a hunt, by the bonus that the server has told. */
export const komSalKat = (): number => 1 + Math.max(0, sayi(BV.komutanBen()?.bonus?.sal)) / 100;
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

/** Opens as soon as it is known who is out: right after the map's start the armies on the road are still to come. */
export function orduSec(istek: Istek, onay: (ordu: Secim) => unknown): void {
  void yolHazir.then(() => ac(istek, onay));
}
function ac(istek: Istek, onay: (ordu: Secim) => unknown): void {
  const { baslik, hedef, dugme, amblem, yol, bedava, kart, tasla } = istek;
  const hak = BV.orduHakki(BV.yukleOku());
  if (!istek.hakli && seferSayisi() >= hak) {
    bilgi(`Ordu hakkın dolu (${seferSayisi()}/${hak}). Kale 15 ve 20. seviyede artar.`);
    return;
  }
  orduHazirla();
  const d = evdeki(BV.yukle());
  const evde = d.suru;
  const sinir = BV.seferSiniri(d);
  const disarda = dostDisardaMi();
  const dostSecilir = !!istek.dostSecilir && !disarda;
  let secim = sigdir({ ...evde }, sinir);
  /** A number field that the player has just emptied keeps being empty. */
  let bosAlan: Birim | null = null;
  M.dostsuz = false;

  const dostlu = () => !disarda && !M.dostsuz && !istek.dostKalir;
  const masraf = () => (bedava ? 0 : BV.seferMasraf(askerToplam(secim)));

  const ozet = (): Isaret => {
    const t = askerToplam(secim);
    const lav = sayi(BV.yukleOku().ate);
    const { tas, ar, bs } = BV.seferDetay(d);
    const ekler = [
      tas > 0 && h`<span> · taş +%${tekOndalik(tas)}</span>`,
      ar > 0 && h`<span> · Sefer Ustalığı +%${tekOndalik(ar)}</span>`,
      bs > 0 && h`<span> · 🚩 Büyük Sefer +%${tekOndalik(bs)}</span>`,
    ];
    return h`<div class="ozet"><p><b class="${t >= sinir && "sari"}">Sefer Sınırı ${tr(t)} / ${tr(sinir)}</b>${
      masraf() > 0 && h` · <b class="${lav < masraf() && "kotu"}">Sefer Masrafı ${tr(masraf())} Lav</b>`
    }</p><p>kale Sv ${d.kale} × ${tr(BV.SEFER_KAT)}${ekler}<span> · sende ${tr(Math.floor(lav))} Lav</span></p>${komutanSatiri()}${
      dostSecilir &&
      h`<button class="dostd" data-is="dost">${vurgulu(`🐾 Dost: ${isim(cevir(M.dostsuz ? "Kalede kalsın" : "Orduyla gitsin"))} (değiştir)`)}</button>`
    }<p class="dosty">${dostUyarisi(d, disarda, istek.dostKalir)}</p></div>`;
  };
  const sayilar = (): Isaret => {
    const guc = secimGucu(d, secim, dostlu(), kart?.tip === "yaratik");
    const varis = rakam("Varış Süresi", yol === undefined ? "—" : sureYaz(yol));
    const gucu = rakam("Saldırı Gücü", tr(guc), !dostlu() && "(dostsuz)");
    const tasima = rakam("Taşıma Kapasitesi", tr(BV.tasima(secim, d)));
    if (kart?.tip !== "yaratik")
      return h`<div class="sayi">${varis}${gucu}${tasima}${!kart && rakam("Sefer Sınırı", `${tr(askerToplam(secim))} / ${tr(sinir)}`)}</div>${ozet()}`;
    const g = guc * komSalKat();
    const sans = kazanmaSansi(g, kart.guc);
    return h`<div class="sayi">${rakam("Yaratık Gücü", `~${tr(kart.guc)}`, `(ordun ${tr(g)})`)}${rakam(
      "Kazanma Şansı",
      `%${sans}`,
      false,
      sans >= 100 ? "iyi" : sans > 0 ? "sari" : "kotu",
    )}${rakam("Önerilen Güç", tr(Math.ceil(1.1 * kart.guc)))}${rakam("Günlük Yaratık Hakkı", `${kart.hak} / ${kart.hakMax}`)}</div>
      <h4>Sefer Bilgisi</h4><div class="sayi">${rakam("Uzaklık", `${kmYaz(kart.km)} km`)}${varis}${rakam("Saldırı Sayısı", "1")}</div>${ozet()}`;
  };
  const ustu = (): Isaret => {
    if (!kart) return h`${hedef && h`<p class="hedef">${hedef}</p>`}`;
    const resim = kart.tip === "kaynak" ? h`<img src="${kart.resim}" alt="">` : kart.resim;
    const sahne = h`<div class="sahne" style="background-image:url(gorsel/${kart.arka}.webp)">${resim}<b>Sv. ${kart.sv}</b></div>`;
    if (kart.tip === "kaynak") {
      const t = askerToplam(secim);
      return h`${sahne}<div class="sayi">${rakam("Kaynak Miktarı", kart.miktar)}${rakam(
        "Toplama Süresi",
        t ? sureYaz(BV.toplamaHesap(kart.kay, secim, dostlu(), d).sure) : "—",
      )}</div>`;
    }
    const [dem = 0, ate = 0, , kep = 0] = kart.odul;
    return h`${sahne}<h4>${kart.ad}</h4><div class="sayi odul">${rakam("Demir", tr(dem))}${rakam("Lav", tr(ate))}${
      kep > 0 && rakam("Kara Elmas", tr(kep))
    }</div>${BV.yaratikXpKat(kart.sv) > 1 && h`<p class="xp">2 kat Komutan XP + dost XP</p>`}`;
  };

  const satir = (b: Birim): Isaret => {
    const sv = adet(d.bina[b] ?? 1);
    const n = adet(evde[b]);
    return h`<div class="bir"><img src="gorsel/os-${b}.webp" alt=""><div><p><b>${BV.AD[b]}</b> <small>Sv ${sv}</small></p>
      <small>${arti(sv * BV.KISLA_PUAN)} · ${tr(BV.yuk(b, d))} yük</small>
      <input type="range" min="0" max="${n}" value="${secim[b]}" data-is="sec" data-k="${b}" aria-label="${BV.AD[b]}" style="--dolu:${n ? (100 * secim[b]) / n : 0}%" ${!n && h`disabled`}></div>
      <label><input type="number" inputmode="numeric" min="0" max="${n}" value="${b === bosAlan ? "" : secim[b]}" data-is="yaz" data-k="${b}" aria-label="${BV.AD[b]} sayısı" ${!n && h`disabled`}><small>/ ${tr(n)}</small></label></div>`;
  };
  const kayitliOrdu = (i: number) => d.hazir[i];
  const kisayollar = (): Isaret =>
    h`<div class="kisa"><button data-is="oran" data-n="1">Hepsi</button><button data-is="oran" data-n="0.5">Yarısı</button><button data-is="oran" data-n="0">Sıfırla</button></div>
    <div class="hazir">${[0, 1].map(
      (i) =>
        h`<span><button data-is="ordu" data-n="${i}" ${!kayitliOrdu(i) && h`disabled`}>${i + 1}. ordu${kayitliOrdu(i)?._dostsuz && h`<small>dostsuz</small>`}</button><button data-is="kaydet" data-n="${i}">Kaydet</button></span>`,
    )}</div>`;

  /** What decides, beside the button: sideways the figures above may lie below the fold. */
  const karar = (): Isaret => {
    const guc = secimGucu(d, secim, dostlu(), true) * komSalKat();
    return h`<p class="karar">${kart?.tip === "yaratik" && h`<span>Kazanma Şansı <b>%${kazanmaSansi(guc, kart.guc)}</b></span>`}${
      yol !== undefined && h`<span>Varış Süresi <b>${sureYaz(yol)}</b></span>`
    }</p>`;
  };
  const [amb, dugIk] = AMBLEM[amblem];
  const icerik = () => ({
    ad: baslik,
    amblem: `gorsel/ps-${amb}.webp`,
    yan: h`<div class="ord">${ustu()}${sayilar()}</div>`,
    ic: h`<div class="ord"><h4>${kart?.tip === "kaynak" ? "Toplayacak Birlikleri Seç" : "Birlikleri seç"}</h4>${birimler().map(satir)}${kisayollar()}${
      tasla &&
      h`<button class="tasla" data-is="tas"><img src="gorsel/magaza-ttas.webp" alt=""><span>Brenvald Taşı ile saldır · güç +%20 · 1 dk toplanır (sende ${BV.cantaAdet(BV.yukleOku(), "ttas")})</span></button>`
    }</div>`,
    alt: h`<button class="kp" id="ov">Vazgeç</button><button class="bv-altin" id="og" data-is="gonder">${ikon(dugIk)} ${dugme}</button>${karar()}`,
  });

  /** The dialog goes, and what stood in the panel behind it. */
  let gonderildi = false;
  const bitir = (p: Pencere) => {
    gonderildi = true;
    p.kapat();
    panelBosalt();
  };
  const bos = (): boolean => {
    if (askerToplam(secim)) return false;
    bilgi("En az bir birlik seç");
    return true;
  };
  const tasKullan = (p: Pencere) => {
    if (!durumDegistir((k) => cantaAl(k, "ttas") || "Çantanda Brenvald Taşı yok")) return;
    bitir(p);
    tasla!({ ...secim });
  };
  const eylemler: Record<string, Eylem> = {
    sec(e) {
      bosAlan = null;
      secim = birimSec(secim, e.dataset.k as Birim, Number((e as HTMLInputElement).value), evde, sinir);
    },
    yaz(e) {
      const { value } = e as HTMLInputElement;
      const b = e.dataset.k as Birim;
      bosAlan = value === "" ? b : null;
      secim = birimSec(secim, b, Number(value), evde, sinir);
    },
    oran(e) {
      secim = kismi(evde, Number(e.dataset.n), sinir);
    },
    ordu(e) {
      const ordu = kayitliOrdu(Number(e.dataset.n));
      if (!ordu) return;
      secim = kayitli(evde, ordu, sinir);
      if (dostSecilir) M.dostsuz = !!ordu._dostsuz;
    },
    kaydet(e) {
      const i = Number(e.dataset.n);
      const ordu = { ...secim, ...(M.dostsuz && { _dostsuz: 1 as const }) };
      durumDegistir(
        (k) => {
          k.hazir = [k.hazir?.[0] ?? null, k.hazir?.[1] ?? null, ...(k.hazir ?? []).slice(2)];
          k.hazir[i] = ordu;
          d.hazir = k.hazir;
        },
        `Ordu ${i + 1} kaydedildi · ${M.dostsuz ? "dostsuz" : "dostlu"}`,
      );
    },
    dost() {
      M.dostsuz = !M.dostsuz;
    },
    komutan: () => window.bvKomutan?.(),
    gonder(_, p) {
      if (bos()) return;
      const ordu = { ...secim };
      bitir(p);
      if (!masrafOde(ordu, masraf())) return;
      onay(ordu);
      M.dostsuz = false;
    },
    tas(_, p) {
      if (bos()) return;
      if (BV.cantaAdet(BV.yukleOku(), "ttas")) return tasKullan(p);
      const fiyat = BV.URUN.find((u) => u.k === "ttas")?.fiyat ?? 3000;
      window.bvOnay?.(
        `Çantanda Brenvald Taşı yok. ${tr(fiyat)} 💎 kristalle kullanılsın mı?`,
        async () => {
          const hata = await BV.ttasElmasla();
          if (hata) bilgi(hata);
          else if (p.acik()) tasKullan(p);
        },
        "Kristalle kullan",
      );
    },
  };

  const p = pencereAc("rapor", icerik, eylemler, {
    tam: true,
    sinif: `ordusec ${amblem}`,
    kapaninca() {
      document.getElementById("panel")?.classList.remove("osgizli");
      if (!gonderildi) bvPanelKapat();
    },
  });
  document.getElementById("panel")?.classList.add("osgizli");
  BV.komutanAl().then(
    () => p.ciz(),
    () => {},
  );
}
