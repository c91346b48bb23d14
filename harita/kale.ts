// The castle screen: its table of contents. What stands here runs in this order.
import "./shell/temel.css";
import { birlikResimKur } from "./castle/birlik-resim";
import { canliKur } from "./castle/canli";
import { ciftlikKur } from "./castle/ciftlik";
import { ayarEkKur, kancaKur } from "./castle/kancalar";
import { kartKur, yoldasFigurKur, yoldasOku } from "./castle/kart";
import { pencereSigdirKur } from "./castle/pencere";
import { perdeKur } from "./castle/perde";
import { arkaPlanKur, kaleBasla, kaleYerlesim, kameraKur, kameraSifirla, sahneKur } from "./castle/sahne";
import { durum, goster } from "./castle/sayfa";
import { surRozetKur, tuzakKur } from "./castle/taht";
import { tikKur } from "./castle/tik";
import { tuvalKur } from "./castle/tuval";
import { pencereYonKur, yanMi, yonKur } from "./castle/yon";
import { baslat } from "./shell/baslat";

baslat([perdeKur]);
void [kaleYerlesim, kameraSifirla, kaleBasla, durum, goster, pencereYonKur, yonKur];
baslat([
  yoldasOku,
  yonKur,
  arkaPlanKur,
  ayarEkKur,
  sahneKur,
  surRozetKur,
  ciftlikKur,
  kameraKur,
  () => pencereSigdirKur(yanMi),
  kartKur,
  tikKur,
  canliKur,
  tuvalKur,
  birlikResimKur,
  kancaKur,
  goster,
  tuzakKur,
  yoldasFigurKur,
]);
