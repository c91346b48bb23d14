// How the core, the phone app and other windows reach the castle screen.
import { BV } from "../../core/bv";
import { yineGorunur } from "../../core/gorunur";
import { yayimla } from "../../core/kanca";
import { ayarBekcisi } from "../../shell/ayar-bekcisi";
import { ekranYenile } from "../../shell/haritaya-git";
import { pencereleriCiz } from "../../shell/pencere";
import { yonOku } from "../../shell/yon";
import { yoldasOku } from "./dost";
import { durum, goster } from "./sayfa";

function bvDurumDegisti(): void {
  durum(); // takes the stored record over
  goster();
}
function bvAdDegisti(): void {
  yoldasOku();
  goster();
}

let ayarDegisti = () => false;
/** The phone app shows this screen again, after it was kept loaded behind another one. */
function bvSayfaGeldi(): void {
  if (BV.hesapDegisti()) return location.reload();
  if (ayarDegisti() && ekranYenile()) return;
  try {
    durum(); // first of all: whatever redraws from here on must show, and save, the newer record
    yineGorunur();
    yonOku();
    yoldasOku(); // the player may have chosen another one meanwhile
    document.getElementById("bvada")?.remove();
    document.getElementById("bvacf")?.remove();
    setTimeout(() => BV.siteBak?.(), 800);
    window.bvKayitSerit?.(true);
    goster();
    window.bvUstGuncelle?.();
    window.bvSeferOzet?.();
    pencereleriCiz();
  } catch (e) {
    BV.taniGonder(`SAYFAGELDI kale ${e}`);
  }
}

declare global {
  interface Window {
    bvSayfaGeldi?: typeof bvSayfaGeldi;
  }
}

export function kancaKur(): void {
  ayarDegisti = ayarBekcisi();
  yayimla({ bvDurumDegisti, bvAdDegisti, bvSayfaGeldi });
  addEventListener("pageshow", (o) => o.persisted && bvSayfaGeldi()); // the browser's back key
  // Another tab of the same castle saved.
  addEventListener("storage", (o) => {
    if (o.key !== "brenvald_kale" || !o.newValue || window.BV_GIZLI) return;
    bvDurumDegisti();
    window.bvUstGuncelle?.();
  });
}
