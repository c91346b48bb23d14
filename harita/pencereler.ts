// The windows, by the names under which they are published. A new one is a row: its module exports the opener by its name.
import type { PencereListesi } from "./shell/pencere-yukle";

export const PENCERELER: PencereListesi = {
  bvProfil: () => import("./castle/profil"),
  bvAyar: () => import("./start/ayar"),
  bvKayitKart: () => import("./start/kayit-kart"),
  bvHesapKayit: () => import("./start/kayit-kart"),
  bvBaskaCihaz: () => import("./start/kayit-kart"),
  bvOrdu: () => import("./castle/ordu"),
  bvAskerler: () => import("./castle/asker"),
  bvKomutan: () => import("./castle/komutan-pencere"),
  bvDost: () => import("./castle/dost-pencere"),
  bvDemirci: () => import("./castle/demirci"),
  bvKyBoz: () => import("./castle/demirci"),
  bvBirlestir: () => import("./castle/demirci"),
  bvGorev: () => import("./castle/gorev"),
  bvBasarim: () => import("./castle/basarim"),
  bvGirisOdul: () => import("./castle/giris-odul"),
  bvBilim: () => import("./castle/bilim"),
  bvDestekMerkezi: () => import("./castle/bilim"),
  bvSur: () => import("./castle/sur"),
  bvPosta: () => import("./social/posta"),
  bvRaporAc: () => import("./social/rapor/pencere"),
  bvAdaSayfa: () => import("./map/objects/ada/sayfa"),
  bvAdaBilgi: () => import("./map/objects/ada/bilgi"),
  bvRehber: () => import("./shell/rehber"),
};
