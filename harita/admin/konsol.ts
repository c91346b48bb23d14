// The staff's console: its sections, one row each. Only those whose row stands here get a tab.
import { ayar } from "./ayarlar";
import { type Bolumler, konsolAc } from "./cerceve";
import { donma } from "./donma";
import { etkinlik } from "./etkinlik";
import { magaza } from "./fiyatlar";
import { kayit, resim, suphe } from "./guvenlik";
import { hediye } from "./hediye";
import { ittifak } from "./ittifaklar";
import { kale } from "./kaleler";
import { mod } from "./moderatorler";
import { odeme } from "./odemeler";
import { detay } from "./oyuncu-detay";
import { oyuncu } from "./oyuncular";
import { ekonomi, liste, ozet, pano } from "./pano";
import { duyuru, mesaj } from "./posta";
import { sohbet } from "./sohbet";
import "./bolumler.css";

const BOLUMLER: Bolumler = {
  pano,
  ozet,
  liste,
  oyuncu,
  detay,
  ittifak,
  donma,
  kale,
  mesaj,
  duyuru,
  sohbet,
  etkinlik,
  hediye,
  ekonomi,
  odeme,
  magaza,
  suphe,
  kayit,
  resim,
  mod,
  ayar,
};

export const bvYonetim = (): void => konsolAc(BOLUMLER);

declare global {
  interface Window {
    bvYonetim?: typeof bvYonetim;
  }
}
