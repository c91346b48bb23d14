// What a tapped castle or mine offers. A mine shows its card. A castle's links and buttons stand hidden in the panel: the ring
// around the castle, the player card and other screens press them by their ids.

import { BV } from "../../core/bv";
import type { Ordu } from "../../core/tipler";
import { askerToplam, sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { h, type Isaret } from "../../shell/isaret";
import { yakinda } from "../../shell/menu";
import type { OyuncuKimligi } from "../../shell/sonra";
import type { Maden, Yer } from "../dunya/kayitlar";
import { kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { destekToplam } from "../marches/destek";
import { koorYaz } from "../marches/hedef";
import type { Rota } from "../marches/kayitlar";
import { masrafIade } from "../marches/masraf";
import { yuruyus } from "../marches/on";
import { gercekYola } from "../marches/sonuc";
import { toplamaTahmin } from "../marches/toplama";
import { topluAc } from "../marches/toplu";
import { cikisO, sureYaz, uzaklik, yolSuresi } from "../marches/yol";
import { kmYaz, panelYaz, ykHucre, ykKart, ykSat } from "../panel";
import { kaleAdi } from "../yerler/kale-ad";
import { gozcuEngeli, kalkanSor, topluEngeli, yolaCik } from "./cikis-denetle";
import { halkaKur } from "./halka";
import { alanYazisi } from "./ittifak-kale";
import { orduSec } from "./ordu-sec";
import { sunucuYuru } from "./sunucu-yuru";

/** Who a castle belongs to, as profile and chat want him. */
function oyuncuKimligi(y: Yer): OyuncuKimligi & { koor: string } {
  const ad =
    y.kaleAd ||
    kaleAdi(y)
      .replace(/^\[[^\]]*\] /, "")
      .replace(/['’]\S+ Kalesi$/, "");
  const id = y.gercek ? sayi(y.hesapId) : 0;
  return {
    id,
    ad: ad || "Oyuncu",
    sv: y.seviye || 1,
    ittifak: y.ittifakKisa ?? "",
    koor: koorYaz(y.o),
    no: id && BV.oyuncuNo(id),
    resim: (y.gercek && y.resim) || "",
  };
}

/** Resources for an ally, carried by an army of the player's own. */
function yardim(y: Yer, r: Rota): void {
  const { ad, id } = oyuncuKimligi(y);
  if (!window.bvKaynakGonder) return yakinda();
  const devam = (dem: number, ate: number) =>
    orduSec({ baslik: `Yardım › ${kaleAdi(y)}`, dugme: "Yardım gönder" }, async (ordu) => {
      const d = BV.yukle();
      // The march's own lava is paid by now.
      if (sayi(d.dem) < dem || sayi(d.ate) < ate) {
        masrafIade(ordu);
        return bilgi("Kaynak yetmiyor");
      }
      const yuk = { dem, ate };
      const gitti = await sunucuYuru({
        kime: id,
        tur: "yardim",
        ordu,
        ek: yuk,
        r: { ...r, destek: true, yardim: true, yuk },
        isim: kaleAdi(y),
        ne: "yardım",
        hata: "Yardım gönderilemedi",
      });
      if (!gitti) return;
      durumDegistir((k) => {
        k.dem = Math.max(0, sayi(k.dem) - dem);
        k.ate = Math.max(0, sayi(k.ate) - ate);
        BV.gonderYaz(k, dem + ate);
      });
    });
  window.bvKaynakGonder({ ad, id, devam });
}

async function destekGercek(y: Yer, r: Rota): Promise<void> {
  const kap = await BV.destekKapAl(y.hesapId!).catch(() => null);
  if (kap && !kap.kap) return bilgi("Bu kalenin Destek Merkezi yok: destek alamaz");
  if (kap && kap.bos <= 0) return bilgi(`Bu kalenin destek kapasitesi dolu (${tr(kap.kap)})`);
  const yer = kap ? ` · boş yer ${tr(kap.bos)} / ${tr(kap.kap)}` : "";
  orduSec({ baslik: `Destek › ${kaleAdi(y)}${yer}`, dugme: "Destek gönder" }, (ordu) => {
    if (kap && askerToplam(ordu) > kap.bos) return bilgi(`Bu kale en çok ${tr(kap.bos)} destek askeri daha alır`);
    void sunucuYuru({
      kime: y.hesapId!,
      tur: "destek",
      ordu,
      r: { ...r, destek: true },
      isim: kaleAdi(y),
      ne: "destek",
      hata: "Destek gönderilemedi",
    });
  });
}
/** A castle of the own side without a player. */
function destekYerel(y: Yer, r: Rota): void {
  const kap = sayi(y.seviye, 1) * BV.SEFER_KAT;
  const bos = kap - destekToplam(y);
  if (bos <= 0) return bilgi(`Bu kalenin destek kapasitesi dolu (${kap} / ${kap})`);
  orduSec({ baslik: `Destek › ${kaleAdi(y)} · boş yer ${bos}`, dugme: "Destek gönder" }, (ordu: Ordu) => {
    if (askerToplam(ordu) > bos) return bilgi(`Bu kale en çok ${bos} destek askeri daha alır (kapasite ${kap})`);
    yuruyus({ ...r, ordu, destek: true });
  });
}

const dugme = (id: string, yazi: string) => h`<button id="${id}">${yazi}</button>`;
function kalePaneli(y: Yer): void {
  const r = M.rota!;
  const kardes = !!y.gercek && !!M.ikBen && y.ittifakKisa === M.ikBen;
  const bizden = y.sahip === M.benim?.sahip && !y.gercek;
  const dugmeler: Isaret =
    kardes || (bizden && M.ikBen)
      ? h`${dugme("destek", "🛡 Destek Gönder")}${y.gercek && dugme("yardim", "📦 Yardım")}`
      : bizden
        ? dugme("git", "Ziyaret et")
        : h`${dugme("toplu", "Toplu sefer")}${dugme("gozcu", "Gözcü gönder")}${dugme("git", "Saldır")}`;
  const kim = oyuncuKimligi(y);
  const engelli = (neden: string): boolean => {
    if (neden) bilgi(neden);
    return !!neden;
  };
  panelYaz(
    h`<div class="mks"><a id="pprofil">👤</a><a id="pmesaj">✉</a><a id="paylas">${kim.koor}</a></div>${dugmeler}`,
    {
      pprofil: () => (window.bvOyuncuProfil ? window.bvOyuncuProfil(kim) : yakinda()),
      pmesaj: () => (window.bvMesaj ? window.bvMesaj(kim.ad, kim.id, kim.resim) : yakinda()),
      git: yolaCik,
      yardim: () => yardim(y, { ...r }),
      destek: () => (M.konvoy ? undefined : y.gercek ? destekGercek(y, { ...r }) : destekYerel(y, { ...r })),
      gozcu() {
        if (engelli(gozcuEngeli(y))) return;
        kalkanSor(() => void gercekYola({ ...r, saniye: yolSuresi(r.km, "gozcu", r.denizOran), gozcu: true }));
      },
      toplu() {
        if (engelli(topluEngeli(y, BV.yukle().kale))) return;
        kalkanSor(() =>
          orduSec({ baslik: `Brenvald › ${kaleAdi(y)}`, dugme: "Devam" }, (ordu) => {
            masrafIade(ordu); // paid when the rally opens
            topluAc({ ...r, ordu }, y);
          }),
        );
      },
    },
  );
  document.getElementById("panel")!.classList.add("tasiyici");
  halkaKur(y);
}

const basHarf = (metin: string) => metin.replace(/(^|\s)\S/g, (c) => c.toLocaleUpperCase("tr"));
function madenKarti(m: Maden): Isaret {
  const r = M.rota!;
  const lav = m.tur === 1;
  const miktar = Math.round(BV.kaynakMiktar(m.sv) * BV.kaynakKat(m));
  return ykKart({
    ikon: lav ? "lavdamla" : "kulce",
    baslik: `${basHarf(BV.KAYNAK_AD[m.tur])} · Sv ${m.sv}`,
    koor: koorYaz(m.o),
    govde: h`${ykSat(ykHucre(lav ? "lav" : "demir", "", tr(miktar)), ykHucre("kumsaati", "", `~${toplamaTahmin(m)}`))}
      ${ykSat(ykHucre("konum", "", `${kmYaz(r.km)} km`), ykHucre("kronometre", "", sureYaz(r.saniye)))}${alanYazisi(m.o)}`,
    dugme: h`<button class="bv-altin" id="git">Toplamaya Git</button>`,
  });
}

/** Plans the road to a castle, or to the mine of a place, and shows what can be done there. */
export function hedefPanel(hedef: Yer, maden?: Maden): void {
  const o = maden && !hedef.us ? maden.o : hedef.o;
  const bas = cikisO();
  const km = uzaklik(bas, o);
  const kaynak = hedef.us ? undefined : maden;
  M.rota = { p: [bas, o], km, saniye: yolSuresi(km, kaynak ? "toplama" : "saldiri"), hedef, denizOran: 0, kaynak };
  if (kaynak) panelYaz(madenKarti(kaynak), { git: yolaCik });
  else kalePaneli(hedef);
  kareIste();
}
