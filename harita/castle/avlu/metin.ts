// What the castle says about its buildings.
import type { BINA_ADI } from "../../core/kural/birlikler";
import type { Bina } from "../../core/tipler";
import type { EkBina } from "./duzen";

/** Emblem pictures: gorsel/panel/amb-<name>.webp */
export const AMBLEM: Record<Bina | "kale" | EkBina, string> = {
  koc: "koc",
  at: "at",
  gergedan: "gergedan",
  ari: "ari",
  depo: "depo",
  karinca: "karinca",
  tamir: "sifa",
  kale: "kale",
  destek: "kalkan",
  kule: "kule",
  arastirma: "sise",
};

export const EK_BILGI: Record<EkBina, readonly [ad: string, yazi: string]> = {
  destek: ["Destek Merkezi", "İttifak arkadaşlarının gönderdiği destek askerlerini barındırır."],
  kule: ["Gözcü Kulesi", "Rakip kaleleri gözetlemeni sağlar, saldırıda savunmana güç katar."],
  arastirma: ["Araştırma Merkezi", "Birliklerini ve kaleni güçlendiren çalışmalar yapılır."],
};

export interface Bilgi {
  ne: string;
  sonraki: string;
  ipucu: string;
}
export const BILGI: Partial<Record<Bina, Bilgi>> & Record<keyof typeof BINA_ADI | "kale", Bilgi> = {
  kale: {
    ne: "Kale krallığının kalbidir. Bütün binaların ve dostunun en yüksek seviyesini kale belirler.",
    sonraki:
      "Bütün binalar bir seviye daha yükselebilir. Yeni çiftlikler ve birlikler açılır; Sv 16 ve Sv 20'de yeni inşaatçı gelir.",
    ipucu: "Önce kaleyi yükselt, sonra kışlaları ve çiftlikleri onun seviyesine getir.",
  },
  koc: {
    ne: "Koç Muharipleri burada eğitilir. Ön safta durur, ilk darbeyi onlar karşılar.",
    sonraki: "Bir seferde daha çok asker eğitirsin, kışla genişler ve Koç Muhariplerin güçlenir.",
    ipucu: "Kaleni savunurken daha güçlüdürler: evde her zaman bir bölük bırak.",
  },
  at: {
    ne: "Fırtına Süvarileri burada eğitilir. Hızlı baskıncıdır, uzak hedeflere ulaşırlar.",
    sonraki: "Bir seferde daha çok asker eğitirsin, ahır genişler ve Fırtına Süvarilerin güçlenir.",
    ipucu: "Ganimet seferine süvariyle çık: iyi taşırlar.",
  },
  gergedan: {
    ne: "Çelik Muhafızlar burada üretilir. Kuşatma birliğidir: tuzakları ve surları kırarlar.",
    sonraki: "Bir seferde daha çok asker üretirsin, atölye genişler ve Çelik Muhafızların güçlenir.",
    ipucu: "Tuzağı çok bir kaleye Çelik Muhafızsız gitme.",
  },
  ari: {
    ne: "Gök Akıncılar burada yetişir. Ön safın arkasından uzaktan vururlar.",
    sonraki: "Bir seferde daha çok asker yetiştirirsin, yuva genişler ve Gök Akıncıların güçlenir.",
    ipucu: "Kayıpları fazladır: önlerine Koç Muharipleri koy.",
  },
  depo: {
    ne: "Depo kaynaklarını saklar. Kalene saldırı olursa kaynaklarının bir kısmını düşmandan korur.",
    sonraki: "Korunan pay artar, yağmada daha az kaynak kaybedersin.",
    ipucu: "Uzun süre oyuna giremeyeceksen önce depoyu yükselt.",
  },
  karinca: {
    ne: "Taşıyıcılar burada eğitilir. Madenlerde kaynak toplar ve eve taşırlar.",
    sonraki: "Bir seferde daha çok Taşıyıcı eğitirsin, kamp genişler ve Taşıyıcıların güçlenir.",
    ipucu: "Savaşmazlar: toplamaya kalabalık gönder, saldırıya az al.",
  },
  tamir: {
    ne: "Hastane savaşta yaralanan askerlerini kabul eder. Hastanede yer varsa askerlerin ölmez, yaralanır ve iyileşir.",
    sonraki: "Yatak sayısı artar, büyük savaşlarda daha az asker ölür.",
    ipucu: "Büyük saldırıdan önce hastaneyi boşalt: boş yatak asker kurtarır.",
  },
};
