// The castle's name is asked for in the settings and where it is rewarded.
import { BV } from "../core/bv";
import { durumDegistir } from "../shell/durum-degistir";

export function kaleAdiSor(sonra?: () => void): void {
  window.bvAdSor?.(
    "Kalene ad ver",
    BV.yukle().kaleAd ?? "",
    (ad) => {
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
