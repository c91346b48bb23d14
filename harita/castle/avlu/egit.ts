// Training soldiers in their barracks.

import { BV } from "../../core/bv";
import type { Birim, Durum } from "../../core/tipler";
import { adet, arti, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { h } from "../../shell/isaret";
import { bedelHucreleri, gerekenler, miktar, pSim, type Rakam, rakamSatirlari, tanitim } from "../../shell/parca";
import { type Icerik, pencereAc } from "../../shell/pencere";
import { sureY } from "../sure";
import { BINA } from "./duzen";
import { binaSv, egitimSiparisi, enCokEgitim, insBul, KISLALAR, kislaBos, kislaDolu, kislaKap } from "./formul";
import { AMBLEM } from "./metin";
import { durum } from "./sayfa";
import { isKisaldi } from "./tik";
import { bilgiAc, ode, odenemez } from "./yukselt";

export const INSAATTA = "Bu bina yükseltiliyor: inşaat bitince asker eğitebilirsin";

function birimSatirlari(d: Durum, b: Birim): Rakam[] {
  if (b === "karinca")
    return [
      ["Sağlam", tr(adet(d.suru[b])), "s-asker"],
      ["Yaralı", tr(adet(d.yarali[b])), "amb-sifa"],
      ["Bir Seferde Eğitim", tr(binaSv(d, b) * BV.EGITIM_KAP), "s-migfer"],
    ];
  const p = BV.kislaKat(d, b) * (1 + (BV.AR_PUAN / 100) * BV.arSv(d, b));
  return [
    ["Saldırı", arti(100 * (p * BV.ekGuc(d) - 1)), "s-kilic"],
    ["Savunma", arti(100 * (p * BV.ekGuc(d, { tur: "savunma" }) - 1)), "amb-kalkan"],
    ["Can", arti(BV.parsYuzde(d, "can")), "amb-sifa"],
  ];
}

/** Why another unit's window can't be entered now. */
function kapali(d: Durum, b: Birim): string {
  if (d.kuyruk[b]) return "Bu binada eğitim sürüyor";
  return insBul(d, b) ? INSAATTA : "";
}

const dolu = (d: Durum, b: Birim): string =>
  kislaBos(d, b)
    ? ""
    : `Kapasite dolu (${tr(kislaDolu(d, b))} / ${tr(kislaKap(d, b))}): daha fazla ${BV.URETIM[b][0]} için binayı yükselt`;

/** Opens the training window of a unit; a full barracks says so instead. */
export function uretAc(ilk: Birim): void {
  let b = ilk;
  const d = durum();
  const hata = dolu(d, b);
  if (hata) {
    bilgi(hata);
    return;
  }
  let n = enCokEgitim(d, b);
  /** The gems that the button names: they follow the time that stands there. */
  let okunan = 0;

  const icerik = (): Icerik => {
    const d = durum();
    const ad = BV.URETIM[b][0];
    const enCok = enCokEgitim(d, b);
    n = Math.max(1, Math.min(n, enCok));
    const s = egitimSiparisi(d, b, n);
    okunan = s.elmas;
    return {
      ad: `${ad} Eğit`,
      amblem: `gorsel/panel/amb-${AMBLEM[b]}.webp`,
      yan: h`${tanitim(`gorsel/panel/egit-${b}.webp`, { bilgi: true })}
        <div class="birimler">${KISLALAR.map(
          (k) =>
            h`<button data-is="birim" data-u="${k}" class="${k === b ? "secili" : kapali(d, k) || !kislaBos(d, k) ? "kapali" : ""}" aria-label="${BV.URETIM[k][0]}"><img src="gorsel/panel/egit-${k}.webp" alt=""></button>`,
        )}</div>`,
      ic: h`<div class="adet"><span>Eğitilecek Adet:</span><button data-is="az" aria-label="Azalt" ${n === 1 && h`disabled`}>−</button><b>${tr(n)}<small> / ${tr(enCok)}</small></b><button data-is="cok" aria-label="Artır" ${n >= enCok && h`disabled`}>+</button></div>
        <input type="range" min="1" max="${enCok}" value="${n}" data-is="adet" aria-label="Eğitilecek Adet">
        <h4>Gereken Kaynaklar</h4>${gerekenler(bedelHucreleri(s.bedel, d, false))}
        <div class="bilgiler"><span>${pSim("s-saat")}Süre <b>${sureY(s.sn)}</b></span><span>${pSim("s-cadir")}Kapasite <b>${tr(kislaDolu(d, b))} / ${tr(kislaKap(d, b))}</b></span></div>
        ${rakamSatirlari(birimSatirlari(d, b))}<p class="p-yazi">${BINA.find((x) => x.kod === b)!.yazi}</p>`,
      alt: h`<button class="dg" data-is="hemen">Anında Eğit ${miktar("elmas", s.elmas)}</button><button class="bv-altin ue" data-is="egit">Eğit</button>`,
    };
  };

  /** The state may have moved on since the window was drawn. */
  const siparis = (hemen: boolean) => {
    const oldu = durumDegistir((d) => {
      const s = egitimSiparisi(d, b, n);
      const simdi = Date.now();
      const hata = kapali(d, b) || (kislaBos(d, b) < n ? "Kapasite dolu" : "");
      if (hata) return hata;
      if (s.elmas > okunan) return "Kalen bu arada değişti: yeni bedele bak"; // his VIP has ended
      if (hemen && d.elmas < s.elmas) return BV.elmasHarca(d, s.elmas); // what is short of gems says so first
      if (!ode(d, s.bedel)) return odenemez(d, s.bedel);
      d.kuyruk[b] = (
        hemen ? { adet: n, bitis: simdi } : { adet: n, bas: simdi, bitis: simdi + 1000 * s.sn }
      ) as Durum["kuyruk"][Birim];
      if (!hemen) return "";
      const elmasHatasi = BV.elmasHarca(d, s.elmas);
      if (!elmasHatasi) isKisaldi(d);
      return elmasHatasi;
    });
    if (!oldu) return;
    if (!hemen) window.bvEfekt?.("egitim");
    pencere.kapat();
  };
  const pencere = pencereAc(
    "uret",
    icerik,
    {
      az: () => n--,
      cok: () => n++,
      adet: (e) => {
        n = Number((e as HTMLInputElement).value);
      },
      bilgi: () => bilgiAc(b),
      birim(e) {
        const k = e.dataset.u as Birim;
        const d = durum();
        const hata = k === b ? "" : kapali(d, k) || dolu(d, k);
        if (hata) bilgi(hata);
        else if (k !== b) {
          b = k;
          n = enCokEgitim(d, k);
        }
      },
      egit: () => siparis(false),
      hemen: () => siparis(true),
    },
    { sinif: "ypen" },
  );
}
