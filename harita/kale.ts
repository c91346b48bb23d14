// The castle screen: its table of contents. What stands here runs in this order.
import "./shell/temel.css";
import { canliKur } from "./castle/avlu/canli";
import { ciftlikKur } from "./castle/avlu/ciftlik";
import { yoldasFigurKur, yoldasOku } from "./castle/avlu/dost";
import { kancaKur } from "./castle/avlu/kancalar";
import { kartKur } from "./castle/avlu/kart";
import { arkaPlanKur, kaleBasla, kaleYerlesim, kameraKur, kameraSifirla, sahneKur } from "./castle/avlu/sahne";
import { goster } from "./castle/avlu/sayfa";
import { surRozetKur, tuzakCiz, tuzakKur, tuzakUnut } from "./castle/avlu/taht";
import { tikKur } from "./castle/avlu/tik";
import { tuvalKur } from "./castle/avlu/tuval";
import { bvKomutanDinle } from "./castle/komutan-haber";
import { perdeHata, perdeKur } from "./castle/perde";
import { HABERLER, KABUK, SON } from "./cerceve";
import { cekirdekKur } from "./core/durum";
import { kaleHazir } from "./core/sakli-kale";
import { baslat } from "./shell/baslat";
import { cerceveIste } from "./shell/cerceve-resim";
import { yarimOdenenler } from "./shell/odenen";
import { resimCozKur } from "./shell/resim-coz";
import { seferOzetKur } from "./shell/sefer-ozet";
import { taslaklar } from "./shell/taslak";
import { ayarEkKur, pencereYonKur, yonKur } from "./shell/yon";

/** The courtyard after the phone was turned. */
function donunce(): void {
  kameraSifirla();
  tuzakUnut();
  kaleYerlesim();
  tuzakCiz();
  goster();
  window.bvSagKur?.();
  setTimeout(() => {
    kaleBasla();
    dispatchEvent(new Event("resize"));
  }, 450);
}
const SAYFA = [
  seferOzetKur,
  yoldasOku,
  yonKur,
  arkaPlanKur,
  ayarEkKur,
  sahneKur,
  surRozetKur,
  ciftlikKur,
  kameraKur,
  () => pencereYonKur(donunce, kaleBasla),
  kartKur,
  tikKur,
  canliKur,
  tuvalKur,
  kancaKur,
  tuzakKur,
  () => bvKomutanDinle(tuzakCiz),
  yoldasFigurKur,
  () => window.bvUst?.(document.getElementById("sayfa")!),
  goster,
  yarimOdenenler,
  () => window.bvMenu?.("kale", document.getElementById("sayfa")!),
];

/** The castle must be on the device before anything shows it, or a new game would stand, and be saved, in its place. */
async function basla(): Promise<void> {
  try {
    await kaleHazir();
  } catch {
    await perdeHata("Bağlantı yok");
    return basla();
  }
  baslat([perdeKur, ...KABUK, ...HABERLER, ...SAYFA, ...SON]);
}
baslat([resimCozKur, cerceveIste, () => taslaklar("avlu"), cekirdekKur, basla]);
