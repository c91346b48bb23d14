// The staff's console: its sections, one row each. Only those whose row stands here get a tab.
import { type Bolumler, konsolAc } from "./cerceve";
import { mod } from "./moderatorler";

const BOLUMLER: Bolumler = {
  mod,
};

export const bvYonetim = (): void => konsolAc(BOLUMLER);

declare global {
  interface Window {
    bvYonetim?: typeof bvYonetim;
  }
}
