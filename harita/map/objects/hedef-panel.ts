// What a tapped castle or mine offers. A mine shows its card. A castle's links and buttons stand hidden in the panel: the ring
// around the castle, the player card and other screens press them by their ids.

import { BV } from "../../core/bv";
import { aynen } from "../../core/dil";
import { askerToplam, dilim, sayi, tr } from "../../core/yardimci";
import { yakinda } from "../../shell/ac";
import { bilgi } from "../../shell/bilgi";
import { h, type Isaret } from "../../shell/isaret";
import type { OyuncuKimligi } from "../../shell/oyuncu";
import type { Maden, Yer } from "../dunya/kayitlar";
import { kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { kmYaz } from "../engine/pus";
import { destekToplam } from "../marches/destek";
import { koorYaz } from "../marches/hedef";
import type { Rota, RotaTur } from "../marches/kayitlar";
import { masrafIade } from "../marches/masraf";
import type { OrduIstegi } from "../marches/nesne";
import { yuruyus } from "../marches/on";
import { planla } from "../marches/plan";
import { gercekYola } from "../marches/sonuc";
import { toplamaTahmin } from "../marches/toplama";
import { kalanYatak } from "../marches/toplama-liste";
import { topluAc } from "../marches/toplu";
import { cikisO, dusmanMi, kaleden, sureYaz, uzaklik, yolSuresi } from "../marches/yol";
import { panelYaz, ykHucre, ykKart, ykSat } from "../panel";
import { kaleAdi } from "../yerler/kale-ad";
import { gozcuEngeli, kaleyeSor, madenAdi, saldir, saldiriEngeli, topla, topluEngeli } from "./cikis-denetle";
import { halkaKur } from "./halka";
import { alanYazisi } from "./ittifak-kale";
import { orduSec } from "./ordu-sec";
import { sunucuYuru } from "./sunucu-yuru";

/** Who a castle belongs to, as profile and chat want him. */
function oyuncuKimligi(y: Yer, { km, saniye }: Rota): OyuncuKimligi & { koor: string } {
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
    yol: `${kmYaz(km)} km · ${sureYaz(saniye)}`,
    unvan: BV.unvanAd(y.unvan),
    ...(!id && { guc: BV.kaleGucu(y.seviye || 1) }),
    resim: (y.gercek && y.resim) || "",
  };
}

/** The road to a castle, until it is said what for. */
type SaldiriYolu = RotaTur<"saldiri" | "ziyaret">;
const destekIstegi = (y: Yer, { saniye }: SaldiriYolu, yer: string): OrduIstegi => ({
  baslik: "Destek",
  hedef: aynen(kaleAdi(y)) + yer,
  dugme: "Destek gönder",
  amblem: "destek",
  dostKalir: true,
  yol: saniye,
});

/** Resources for an ally, carried by an army of the player's own. */
function yardim(y: Yer, r: SaldiriYolu): void {
  const { ad, id } = oyuncuKimligi(y, r);
  const devam = (dem: number, ate: number) =>
    orduSec({ ...destekIstegi(y, r, ""), baslik: "Yardım", dugme: "Yardım gönder" }, (ordu) => {
      const d = BV.yukle();
      // The march's own lava is paid by now.
      if (sayi(d.dem) < dem || sayi(d.ate) < ate) {
        masrafIade(ordu);
        return bilgi("Kaynak yetmiyor");
      }
      const yuk = { dem, ate };
      void sunucuYuru({ r: { ...r, tur: "yardim", yuk }, kime: id, ordu, ek: { ...yuk, dilim: dilim() } });
    });
  window.bvKaynakGonder?.({ ad, devam });
}

async function destekGercek(y: Yer, r: SaldiriYolu): Promise<void> {
  const kap = await BV.destekKapAl(y.hesapId!).catch(() => null);
  if (kap && !kap.kap) return bilgi("Bu kalenin Destek Merkezi yok: destek alamaz");
  if (kap && kap.bos <= 0) return bilgi(`Bu kalenin destek kapasitesi dolu (${tr(kap.kap)})`);
  const yer = kap ? ` · boş yer ${tr(kap.bos)} / ${tr(kap.kap)}` : "";
  orduSec(destekIstegi(y, r, yer), (ordu) => {
    if (kap && askerToplam(ordu) > kap.bos) return bilgi(`Bu kale en çok ${tr(kap.bos)} destek askeri daha alır`);
    void sunucuYuru({ r: { ...r, tur: "destek" }, kime: y.hesapId!, ordu });
  });
}
/** A castle of the own side without a player. */
function destekYerel(y: Yer, r: SaldiriYolu): void {
  const kap = sayi(y.seviye, 1) * BV.SEFER_KAT;
  const bos = kap - destekToplam(y);
  if (bos <= 0) return bilgi(`Bu kalenin destek kapasitesi dolu (${kap} / ${kap})`);
  orduSec(destekIstegi(y, r, ` · boş yer ${bos}`), (ordu) => {
    if (askerToplam(ordu) > bos) return bilgi(`Bu kale en çok ${bos} destek askeri daha alır (kapasite ${kap})`);
    yuruyus({ ...r, tur: "destek", ordu });
  });
}

const ittifaktan = (y: Yer): boolean => !!y.gercek && !!M.ikBen && y.ittifakKisa === M.ikBen;
const dugme = (id: string, yazi: string) => h`<button id="${id}">${yazi}</button>`;
function kalePaneli(y: Yer, r: SaldiriYolu): void {
  const kardes = ittifaktan(y);
  const bizden = y.sahip === M.benim?.sahip && !y.gercek;
  const sv = BV.yukleOku().kale;
  const engeller =
    kardes || bizden ? {} : { git: saldiriEngeli(y, sv), toplu: topluEngeli(y, sv), gozcu: gozcuEngeli(y) };
  const dugmeler: Isaret =
    kardes || (bizden && M.ikBen)
      ? h`${dugme("destek", "🛡 Destek Gönder")}${y.gercek && dugme("yardim", "📦 Yardım")}`
      : bizden
        ? dugme("git", "Ziyaret et")
        : h`${dugme("toplu", "Toplu sefer")}${dugme("gozcu", "Gözcü gönder")}${dugme("git", "Saldır")}`;
  const kim = oyuncuKimligi(y, r);
  const engelli = (neden: string): boolean => {
    if (neden) bilgi(neden);
    return !!neden;
  };
  panelYaz(
    h`<div class="mks"><a id="pprofil">👤</a><a id="pmesaj">✉</a><a id="paylas">${kim.koor}</a></div>${dugmeler}`,
    {
      pprofil: () => window.bvOyuncuProfil?.(kim),
      pmesaj: () => (window.bvMesaj ? window.bvMesaj(kim.ad, kim.id, kim.resim) : yakinda()),
      git: () => (r.tur === "saldiri" ? saldir(r, y) : yuruyus(r)),
      yardim: () => yardim(y, r),
      destek: () => (y.gercek ? destekGercek(y, r) : destekYerel(y, r)),
      gozcu() {
        if (engelli(gozcuEngeli(y))) return;
        kaleyeSor(() => void gercekYola({ ...r, tur: "gozcu", saniye: yolSuresi(r.km, "gozcu") }));
      },
      toplu() {
        if (engelli(topluEngeli(y, BV.yukle().kale))) return;
        kaleyeSor(() =>
          orduSec(
            {
              baslik: "Brenvald",
              hedef: aynen(kaleAdi(y)),
              dugme: "Devam",
              amblem: "toplu",
              yol: kaleden(r).saniye,
            },
            (ordu) => {
              masrafIade(ordu); // paid when the rally opens
              topluAc({ ...r, ordu }, y);
            },
          ),
        );
      },
    },
  );
  document.getElementById("panel")!.classList.add("tasiyici");
  halkaKur(y, engeller);
}

function madenKarti({ kaynak: m, km, saniye }: RotaTur<"topla">): Isaret {
  const lav = m.tur === 1;
  const { kalan } = kalanYatak(m); // nothing where the player's own armies take all of it
  return ykKart({
    ikon: lav ? "lavdamla" : "kulce",
    baslik: `${madenAdi(m)} · Sv ${m.sv}`,
    koor: koorYaz(m.o),
    govde: h`${ykSat(ykHucre(lav ? "lav" : "demir", "", tr(kalan)), ykHucre("kumsaati", "", kalan ? `~${toplamaTahmin(m)}` : "—"))}
      ${ykSat(ykHucre("konum", "", `${kmYaz(km)} km`), ykHucre("kronometre", "", sureYaz(saniye)))}${alanYazisi(m.o)}`,
    dugme: h`<button class="bv-altin" id="git" ${!kalan && h`disabled`}>Toplamaya Git</button>`,
  });
}

/** Plans the road to a castle, or to the mine of a place, and shows what can be done there. */
export function hedefPanel(hedef: Yer, maden?: Maden): void {
  const o = maden && !hedef.us ? maden.o : hedef.o;
  const bas = ittifaktan(hedef) ? M.benim!.o : cikisO(); // help and support leave from the castle, wherever the player is
  const km = uzaklik(bas, o);
  const kaynak = hedef.us ? undefined : maden;
  const yol = { p: [bas, o] as Rota["p"], km, hedef };
  if (kaynak) {
    const r = planla({ ...yol, tur: "topla", saniye: yolSuresi(km, "toplama"), kaynak });
    panelYaz(madenKarti(r), { git: () => topla(r) });
  } else kalePaneli(hedef, planla({ ...yol, tur: dusmanMi(hedef) ? "saldiri" : "ziyaret", saniye: yolSuresi(km) }));
  kareIste();
}
