// The staff's console: its sections, one row each. Only those whose row stands here get a tab.
import { type Bolumler, konsolAc } from "./cerceve";
import { kayit, resim, suphe } from "./guvenlik";
import { ittifak } from "./ittifaklar";
import { mod } from "./moderatorler";
import { detay } from "./oyuncu-detay";
import { oyuncu } from "./oyuncular";
import { ekonomi, liste, ozet, pano } from "./pano";
import "./bolumler.css";

const BOLUMLER: Bolumler = {
  pano,
  ozet,
  liste,
  oyuncu,
  detay,
  ittifak,
  ekonomi,
  suphe,
  kayit,
  resim,
  mod,
};

export const bvYonetim = (): void => konsolAc(BOLUMLER);

declare global {
  interface Window {
    bvYonetim?: typeof bvYonetim;
  }
}
