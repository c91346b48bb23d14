// The staff's console: its sections, one row each. Only those whose row stands here get a tab.
import { type Bolumler, konsolAc } from "./cerceve";
import { kayit, resim, suphe } from "./guvenlik";
import { mod } from "./moderatorler";

import { ekonomi, liste, ozet, pano } from "./pano";
import "./bolumler.css";

const BOLUMLER: Bolumler = {
  pano,
  ozet,
  liste,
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
