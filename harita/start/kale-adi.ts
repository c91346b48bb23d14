// The castle's name is asked for in the settings and where it is rewarded.
import { BV } from "../core/bv";
import { yonetimAdiMi } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { durumDegistir } from "../shell/durum-degistir";

export function kaleAdiSor(sonra?: () => void): void {
  window.bvAdSor?.(
    "Kalene ad ver",
    BV.yukle().kaleAd ?? "",
    (ad) => {
      if (yonetimAdiMi(ad) && !BV.yoneticiMi?.()) return bilgi("Bu ad olmaz"); // others would not see it
      durumDegistir((d) => {
        d.kaleAd = ad;
      });
      sonra?.();
      window.bvAdDegisti?.();
      void window.bvKaleOdulBak?.();
    },
    8,
  );
}
