// Global operations whose module is still to come, with the arguments that their callers pass. All are optional: callers
// test for them, and a button that would lead there says "Yakında". Whoever builds one declares it beside its function and
// deletes its line here.
import type { Cekirdek } from "../core/bv";
import type { Isaret } from "./isaret";

declare global {
  interface Window {
    /** The core, published last of all its work; absent on the companion choice. */
    BV?: Cekirdek;

    // Shop
    bvMagaza?: (sekme: string) => void;
    bvPaketSayfa?: (k?: string) => void;
    bvGelismeStil?: () => void;
    bvKampanyaStil?: () => void;

    // Alliance, mail, chat, players
    bvIttifak?: () => void;
    bvIttifakAlarm?: (acik: boolean) => void;
    bvIttifakOku?: () => void;
    bvPosta?: () => void;
    postaRozet?: () => void;
    bvMesajYeniSay?: () => number;
    bvSohbet?: (kap?: HTMLElement, once?: HTMLElement) => void;
    bvSiralama?: () => void;
    bvSiraAlttan?: () => void;
    bvDostlar?: () => void;
    /** The player's flag: what is chosen, its picture, the page that changes it. */
    BV_ULKE?: { oku(): string; resim(kod: string, boy: number): Isaret; sayfa(bitince: () => void): void };
    bvDestek?: () => void;
    bvResim?: (bitince: () => void) => void;
    bvYonetim?: () => void;

    /** Rewards for a name and a picture of one's own. */
    bvKaleOdulBak?: (zorla?: boolean) => void;

    // Map and islands
    bvAdaMenu?: () => void;
    bvAdaDugmeleri?: (kap: HTMLElement) => void;
    bvHaritaUzak?: () => void;
    bvMerkezeDon?: () => void;
    kalemeDon?: () => void;
    bvPanelKapat?: () => void;
  }
}
