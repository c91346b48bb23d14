// Farms that older castles still have on the map, until the server moves them beside the castle.

import { BV } from "../../core/bv";
import { sayi, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { h } from "../../shell/isaret";
import { GORUNME, koorDunya } from "../dunya/koordinat";
import { resimCiz } from "../engine/boylar";
import { pencere } from "../engine/cozunurluk";
import { kareIste } from "../engine/kare";
import { kmYaz, ustGuncelle } from "../engine/pus";
import { gorunur, type Ressam } from "../engine/ressam";
import { eveDon } from "../marches/don";
import { koorYaz } from "../marches/hedef";
import { yuruyus } from "../marches/on";
import { planBirak, planla } from "../marches/plan";
import type { VarisIsi } from "../marches/varis";
import { cikisO, sureYaz, uzaklik, yolSuresi } from "../marches/yol";
import { panelBosalt, panelYaz, ykHucre, ykKart, ykSat } from "../panel";
import { kaleEkranBoy } from "../yerler/kale-duzen";
import { kaleBina, spriteKutu } from "../yerler/resimler";
import { ciftlikTasi } from "./ciftlik-tasi";
import { TIK } from "./dagit";
import { orduSec } from "./ordu-sec";
import { ciftlikVurus } from "./vurus";

function ciftlikAc(i: number): void {
  const d = BV.yukle();
  const f = d.farm?.[i];
  if (!f) return;
  BV.farmGuncelle(f);
  BV.kaydet(d);
  const o = koorDunya(f.x, f.y);
  const bas = cikisO();
  const km = uzaklik(bas, o);
  const ad = `Çiftlik ${i + 1}`;
  const r = planla({
    tur: "ciftlik",
    p: [bas, o],
    km,
    saniye: yolSuresi(km, "toplama"),
    hedef: { o, ad },
    farm: i,
  });
  const depo = BV.farmDepo(f.sv);
  const saatte = BV.farmUretim(f.sv);
  const [dem, ate] = BV.farmBedel(f.sv);
  const enUst = f.sv >= d.kale;
  panelYaz(
    ykKart({
      resim: "gorsel/kale-sv1.webp",
      baslik: `🌾 ${ad} · Sv ${f.sv}`,
      koor: koorYaz(o),
      govde: h`<p>Dem <b>${tr(f.dem)}</b>/${tr(depo[0])} · Ate <b>${tr(f.ate)}</b>/${tr(depo[1])} · Güm <b>${tr(f.gum)}</b>/${tr(depo[2])}</p>
        <p>Saatte +${tr(saatte[0])} · +${tr(saatte[1])} · +${tr(saatte[2])}</p>
        ${ykSat(ykHucre("konum", "", `${kmYaz(km)} km`), ykHucre("kronometre", "", sureYaz(r.saniye)))}`,
      dugme: h`<button id="farmtasi" title="Çiftliği taşı">🌀</button><button id="farmyuk" ${enUst && h`disabled`}>${
        enUst ? `En üst (kale Sv ${d.kale})` : `Yükselt · ${tr(dem)} / ${tr(ate)}`
      }</button><button class="bv-altin" id="git">Kaynak al</button>`,
    }),
    {
      git() {
        const istek = { baslik: ad, hedef: "kaynak al", dugme: "Gönder", amblem: "kaynak", yol: r.saniye } as const;
        orduSec(istek, (ordu) => yuruyus({ ...r, ordu }));
      },
      farmtasi() {
        ciftlikTasi(i, () => ciftlikAc(i));
        panelBosalt();
        planBirak();
        bilgi("Çiftliği taşımak için haritada boş bir yere basılı tut, sonra 🌾 Taşı'ya bas");
        kareIste();
      },
      farmyuk() {
        const oldu = durumDegistir(
          (k) => {
            const x = k.farm?.[i];
            if (!x || x.sv >= k.kale) return false;
            const [bDem, bAte] = BV.farmBedel(x.sv);
            if (sayi(k.dem) < bDem || sayi(k.ate) < bAte) return "Kaynak yetmiyor";
            k.dem -= bDem;
            k.ate -= bAte;
            BV.farmGuncelle(x).sv++;
            return "";
          },
          `${ad} Sv ${f.sv + 1} oldu`,
        );
        if (oldu) ciftlikAc(i);
      },
    },
  );
  kareIste();
}

export const ciftlikVarisi: VarisIsi<"ciftlik"> = (v) => {
  const i = v.r.farm;
  const d = BV.yukle();
  const f = d.farm?.[i];
  if (f) {
    BV.farmGuncelle(f);
    const toplam = f.dem + f.ate + f.gum;
    const oran = toplam > 0 ? Math.min(1, BV.tasima(v.r.ordu ?? {}, d) / toplam) : 0;
    const al = (k: "dem" | "ate" | "gum") => {
      const n = Math.floor(f[k] * oran);
      f[k] -= n;
      d[k] = sayi(d[k]) + n;
      return n;
    };
    const [dem, ate, gum] = [al("dem"), al("ate"), al("gum")];
    const eksik = oran < 1 ? "\nTaşıma yetmedi: depoda kaynak kaldı (daha çok Taşıyıcı gönder)." : "";
    const govde = `+${tr(dem)} Demir, +${tr(ate)} Lav, +${tr(gum)} ${BV.GUM_AD} ana kaleye taşındı.${eksik}`;
    BV.postaEkle(d, `Çiftlik ${i + 1} · kaynak alındı`, govde, "topla");
    BV.kaydet(d);
    ustGuncelle();
    bilgi(`🌾 Çiftlik ${i + 1}: +${tr(dem)} Demir, +${tr(ate)} Lav`);
  }
  eveDon(v, {}, 700);
};

/** A farm is a homestead on its field: the picture of the smallest castle. */
export const ciftlikRessami: Ressam = {
  ad: "ciftlikler",
  katman: "canli",
  ciz(s) {
    const { g, d, zd, gorus } = s;
    const farm = BV.yukleOku().farm;
    if (zd < GORUNME || !farm?.length) return;
    const olcek = gorus.olcek();
    const boy = 0.35 * kaleEkranBoy(gorus);
    const ev = kaleBina({ sahip: "mavi" }, 1);
    const en = ev ? (boy * ev.en) / ev.boy : boy;
    const oval = (renk: string, x: number, y: number, rx: number, ry: number) => {
      g.fillStyle = renk;
      g.beginPath();
      g.ellipse(x, y, rx * en, ry * boy, 0, 0, 7);
      g.fill();
    };
    for (const f of farm) {
      const [x, y] = gorus.zeminEkran(koorDunya(f.x, f.y));
      if (!gorunur(s, x, y, 120)) continue;
      oval("rgba(0,0,0,0.28)", x, y + 0.2 * boy, 0.6, 0.24);
      oval("rgba(96,190,60,0.35)", x, y + 0.12 * boy, 0.56, 0.3);
      if (ev) resimCiz(g, ev.resim, spriteKutu(ev, x, y + 0.38 * boy, en, boy));
      const r = Math.sqrt(pencere.buyut) * Math.max(8 * d, 2.4 * olcek);
      s.etiket({ t: "r", x: x + 0.38 * en, y: y + 0.3 * boy, r, n: String(f.sv), c: "m" });
    }
  },
};
export function ciftlikKur(): void {
  TIK.ciftlik = (p, g) => {
    const i = (BV.yukleOku().farm ?? []).findIndex((f) => ciftlikVurus(g, koorDunya(f.x, f.y), p));
    return i >= 0 && (() => ciftlikAc(i));
  };
}
