// The rows of the settings: the modules' switches and the preferences of this device.

import { kopru, kopruVar } from "../core/kopru";
import { retMi } from "../core/retler";
import type { DepoAdi } from "../core/saklanan";
import { depo } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { ekranYenile } from "../shell/haritaya-git";
import { pencereleriCiz } from "../shell/pencere";

/** [label, action, on]: a switch; without the third item a button. An action that returns "kapat" closes the window. */
export type AyarSatiri = (
  | [etiket: string, islem: () => unknown, acik: boolean]
  | [etiket: string, islem: () => unknown]
) & {
  res?: string;
  resRenk?: string;
};

const KAMERA = ["normal", "egik", "3b"] as const;
const KAMERA_AD = { normal: "Normal", egik: "Eğik", "3b": "3B" };

/** A preference that is on unless the player switched it off. */
const acikMi = (anahtar: DepoAdi) => depo.oku(anahtar) !== "0";
const cevir = (anahtar: DepoAdi, acik: boolean) => depo.yaz(anahtar, acik ? "0" : "1");
const yenile = () => {
  ekranYenile();
  return "kapat";
};

function cinsiyetSatiri(): AyarSatiri[] {
  const BV = window.BV;
  const k = BV?._kom?.v;
  if (!BV || !k || k.kapali) return [];
  const cins = k.gorunum === "kralice" ? "k" : k.gorunum === "kral" ? "e" : depo.oku("bv_cins");
  const yeni = cins === "k" ? "kral" : "kralice";
  const satir: AyarSatiri = [
    cins === "k" ? "Cinsiyet: Kadın (değiştir)" : cins === "e" ? "Cinsiyet: Erkek (değiştir)" : "Cinsiyet seç",
    () => {
      BV.komutanIslem(k.secim ? "sec" : "gorunum", { gorunum: yeni }).then(
        () => {
          bilgi(yeni === "kralice" ? "Cinsiyet: Kadın (Kraliçe)" : "Cinsiyet: Erkek (Kral)");
          depo.yaz("bv_cins", yeni === "kralice" ? "k" : "e");
        },
        (e: Error) => bilgi((!retMi("koptu", e) && e.message) || "Bağlantı yok"),
      );
      return "kapat";
    },
  ];
  if (cins === "k" || cins === "e") {
    satir.res = `gorsel/komutan/${cins === "k" ? "k1" : "k7"}-portre.webp`;
    satir.resRenk = cins === "k" ? "#ff6fb5" : "#4aa3ff";
  }
  return [satir];
}

function telefonSatiri(): AyarSatiri[] {
  if (!kopruVar("telBildirimAcik")) return [];
  const ac = () => {
    const acik = !kopru("telBildirimAcik");
    kopru("telBildirim", acik);
    // Some phones need a moment, others ask him first.
    setTimeout(() => {
      if (!!kopru("telBildirimAcik") === acik)
        bilgi(acik ? "📱 Telefon bildirimleri açıldı" : "📱 Telefon bildirimleri kapandı");
      pencereleriCiz();
    }, 300);
    addEventListener("focus", () => pencereleriCiz(), { once: true });
  };
  return [["📱 Telefon bildirimleri", ac, !!kopru("telBildirimAcik")]];
}

function gosterSatirlari(): AyarSatiri[] {
  const BV = window.BV;
  if (!BV) return [];
  const simdiki = () => {
    const g = BV.gosterOku() ?? BV.yukleOku().goster;
    return { dost: !!g?.dost, kom: !!g?.kom };
  };
  const satir = (etiket: string, alan: "dost" | "kom"): AyarSatiri => [
    etiket,
    () => {
      const d = BV.yukle();
      const secim = simdiki();
      secim[alan] = !secim[alan];
      BV.gosterYaz(secim);
      d.goster = secim;
      BV.kaydet(d);
      window.bvDurumDegisti?.();
      void BV.sunucuyaYaz(true);
    },
    simdiki()[alan],
  ];
  return [satir("Dostumu herkese göster", "dost"), satir("Komutanımı herkese göster", "kom")];
}

/** All rows, built afresh for every drawing. */
export function ayarListesi(): AyarSatiri[] {
  const sakli = depo.oku("brenvald_kamera");
  const kamera = KAMERA.find((k) => k === sakli) ?? "egik";
  const hafif = depo.oku("brenvald_hafif") === "1";
  const uyari = (etiket: string, anahtar: DepoAdi, kapaninca?: () => void): AyarSatiri => [
    etiket,
    () => {
      cevir(anahtar, acikMi(anahtar));
      if (!acikMi(anahtar)) kapaninca?.();
    },
    acikMi(anahtar),
  ];
  return [
    ...cinsiyetSatiri(),
    ...[window.bvMuzikAyar, window.bvEfektAyar, window.bvTitreAyar, window.bvKaleCanliAyar].flatMap((f) =>
      f ? [f() as AyarSatiri] : [],
    ),
    [
      "Net harita (güçlü telefon)",
      () => {
        cevir("brenvald_net2", acikMi("brenvald_net2"));
        return yenile();
      },
      acikMi("brenvald_net2"),
    ],
    [
      `Kamera açısı: ${KAMERA_AD[kamera]}`,
      () => {
        depo.yaz("brenvald_kamera", KAMERA[(KAMERA.indexOf(kamera) + 1) % 3]!);
        return yenile();
      },
      kamera !== "normal",
    ],
    [
      "Hafif mod (eski telefon)",
      () => {
        cevir("brenvald_hafif", hafif);
        return yenile();
      },
      hafif,
    ],
    uyari("Gözcü uyarısı (ses)", "brenvald_gozuyari"),
    uyari("İttifak saldırı uyarısı", "brenvald_ialarm", () => window.bvIttifakAlarm?.(false)),
    uyari("Kaleme saldırı uyarısı", "brenvald_alarm", () => window.bvAlarm?.(false)),
    ...telefonSatiri(),
    ...gosterSatirlari(),
  ];
}
