// What a tap on an island offers: the own one is entered and supported, an ally's supported, another's attacked and scouted.

import { BV } from "../../../core/bv";
import { aynen, terim } from "../../../core/dil";
import type { Ordu } from "../../../core/tipler";
import { tr } from "../../../core/yardimci";
import { yakinda } from "../../../shell/ac";
import { h, type Isaret } from "../../../shell/isaret";
import type { OyuncuKimligi } from "../../../shell/oyuncu";
import type { Gorus, Nokta } from "../../dunya/koordinat";
import { kareIste } from "../../engine/kare";
import { type Ada, M } from "../../engine/ortak";
import { koorYaz, TATIL, tatilde } from "../../marches/hedef";
import { dostDisardaMi } from "../../marches/kayit";
import type { Hedef, RotaTur } from "../../marches/kayitlar";
import { planla } from "../../marches/plan";
import { cikisO, sureYaz, uzaklik, yolSuresi } from "../../marches/yol";
import { panelYaz, ykHucre, ykKart, ykSat } from "../../panel";
import { ittifakKim } from "../../yerler/kale-ad";
import { ittifakaSaldir, saldiriEngeli } from "../cikis-denetle";
import { TIK } from "../dagit";
import { seferHakki } from "../kule-kart";
import { orduSec } from "../ordu-sec";
import { sunucuYuru } from "../sunucu-yuru";
import { adaUzak } from "../vurus";
import { adaEkranBoy, dostAda } from "./ciz";
import "./kart.css";

const sahibi = (a: Ada) => a.ad || "Oyuncu";
const adaHedef = (a: Ada): Hedef => {
  const ad = `${aynen(a.ad) || "Oyuncu"} · ${terim(BV.adaIsim(a))}`;
  return { o: a.o, ad, kaleAd: ad, gercek: true, ada: a.id, seviye: a.sv };
};
const kimlik = (a: Ada): OyuncuKimligi => ({
  id: a.sahip,
  ad: sahibi(a),
  sv: a.sv,
  resim: a.resim,
  ittifak: a.ittifak,
  koor: koorYaz(a.o),
});

function yolla(r: RotaTur<"ada" | "agar" | "agoz">, ordu: Ordu = {}): void {
  const dostlu = r.tur === "ada" && !dostDisardaMi() && !M.dostsuz;
  void sunucuYuru({ r, kime: 0, ordu, dostlu, ek: { ada: r.hedef!.ada } });
}

const dugme = (id: string, yazi: string, altin = false): Isaret =>
  h`<button id="${id}" class="${altin && "bv-altin"}">${yazi}</button>`;

function adaSec(a: Ada): void {
  const hedef = adaHedef(a);
  const dost = dostAda(a);
  // Support comes from the castle, wherever the player is.
  const bas = a.benim || dost ? M.benim!.o : cikisO();
  const km = uzaklik(bas, a.o);
  const r = planla({ tur: "ada", p: [bas, a.o], km, saniye: yolSuresi(km), hedef });
  const korunan = 100 * BV.ADA_KORU;
  const korumada = saldiriEngeli({ seviye: a.sv }, BV.yukleOku().kale);
  const kisi = h`${dugme("pmesaj", "Mesaj")}${dugme("pprofil", "Profil")}`;
  const [dugmeler, yazi] = a.benim
    ? [
        h`${dugme("aac", "Adaya git")}${dugme("destek", "Destek gönder", true)}`,
        "Adanı savunan yalnız destek askerleridir (kapasite Destek Merkezin kadar). Destek ana kaleden gider.",
      ]
    : dost
      ? [
          h`${kisi}${dugme("destek", "Destek gönder", true)}`,
          "İttifak arkadaşının adasına destek gönderebilirsin; askerlerin adayı savunur.",
        ]
      : ittifakKim(a.ittifak) === "dost"
        ? [kisi, "Dost ittifaktan bir oyuncunun adası: saldırılamaz."]
        : tatilde(a.sahip)
          ? [kisi, TATIL]
          : [
              h`${kisi}${dugme("gozcu", "Gözcü")}${!a.kalkanli && !korumada && dugme("git", "Saldır", true)}`,
              korumada ||
                `Kazanırsan ada deposunun %${100 - korunan}'ini (taşıyabildiğin kadar) alırsın; %${korunan}'si korunur.`,
            ];
  const istek = { hedef: hedef.ad, yol: r.saniye };
  const destekle = () =>
    orduSec({ ...istek, baslik: "Ada desteği", dugme: "Gönder", amblem: "destek", dostKalir: true }, (ordu) =>
      yolla({ ...r, tur: "agar" }, ordu),
    );
  const saldir = () =>
    orduSec({ ...istek, baslik: "Adaya saldırı", dugme: "Saldır", amblem: "saldiri", dostSecilir: true }, (ordu) =>
      yolla(r, ordu),
    );
  const hakla = (is: () => unknown) => () => seferHakki() && is();
  const isler: Record<string, () => unknown> = {
    aac: () => window.bvAdaSayfa?.(a.no),
    pprofil: () => window.bvOyuncuProfil?.(kimlik(a)),
    pmesaj: () => (window.bvMesaj ? window.bvMesaj(sahibi(a), a.sahip, a.resim) : yakinda()),
    destek: hakla(destekle),
    gozcu: hakla(() => ittifakaSaldir(a.ittifak, () => yolla({ ...r, tur: "agoz" }))),
    git: hakla(() => ittifakaSaldir(a.ittifak, saldir)),
  };
  panelYaz(
    ykKart({
      resim: "gorsel/ada/ada.webp",
      baslik: h`${hedef.ad} <small>Sv ${a.sv}</small>`,
      koor: koorYaz(a.o),
      govde: h`${ykSat(ykHucre("konum", "Uzaklık", `${tr(Math.round(km))} km · varış ~${sureYaz(r.saniye)}`))}
        ${a.ittifak && h`<p>İttifak <b data-cevirme>[${a.ittifak}]</b></p>`}${a.kalkanli && h`<p>🛡️ Sahibinin kalkanı açık: ada korunuyor</p>`}<small>${yazi}</small>`,
      dugme: dugmeler,
      sinif: "yk-ada",
    }),
    isler,
  );
  kareIste();
}

/** The island under a tap; of several the nearest. */
function adaBul(p: Nokta, g: Gorus): Ada | undefined {
  const boy = adaEkranBoy(g);
  let en = Number.POSITIVE_INFINITY;
  let bulunan: Ada | undefined;
  for (const a of M.DENIZ_US) {
    const uzak = adaUzak(g, a.o, p, boy);
    if (uzak < en) [en, bulunan] = [uzak, a];
  }
  return bulunan;
}

export function adaKartKur(): void {
  TIK.ada = (p, g) => {
    const a = adaBul(p, g);
    return a && (() => adaSec(a));
  };
}
