// The castle screen: its table of contents. What stands here runs in this order.
import "./shell/temel.css";
import { askerKur } from "./castle/asker";
import { canliKur } from "./castle/avlu/canli";
import { ciftlikKur } from "./castle/avlu/ciftlik";
import { ayarEkKur, kancaKur } from "./castle/avlu/kancalar";
import { kartKur, yoldasFigurKur, yoldasOku } from "./castle/avlu/kart";
import { arkaPlanKur, kaleBasla, kaleYerlesim, kameraKur, kameraSifirla, sahneKur } from "./castle/avlu/sahne";
import { goster } from "./castle/avlu/sayfa";
import { surRozetKur, tuzakCiz, tuzakKur, tuzakUnut } from "./castle/avlu/taht";
import { tikKur } from "./castle/avlu/tik";
import { tuvalKur } from "./castle/avlu/tuval";
import { pencereYonKur, yanMi, yonKur } from "./castle/avlu/yon";
import { basarimKur, pgsKur } from "./castle/basarim";
import { bilimKur } from "./castle/bilim";
import { birlikResimKur } from "./castle/birlik-resim";
import { demirciKur } from "./castle/demirci";
import { dostPencereKur } from "./castle/dost-pencere";
import { ciftlikTasiKur, girisOdulKur, vipKur } from "./castle/giris-odul";
import { gorevKur } from "./castle/gorev";
import { bvKomutanDinle, kahramanKur } from "./castle/kahraman";
import { komutanPencereKur } from "./castle/komutan-pencere";
import { orduKur } from "./castle/ordu";
import { pencereSigdirKur } from "./castle/pencere";
import { perdeHata, perdeKur } from "./castle/perde";
import { profilKur } from "./castle/profil";
import { surKur } from "./castle/sur";
import { cekirdekKur } from "./core/durum";
import { kaleHazir } from "./core/sakli-kale";
import { baslat } from "./shell/baslat";
import { cerceveKur } from "./shell/cerceve";
import { diyalogKur } from "./shell/diyalog";
import { efektKur, kuralSesKur } from "./shell/efekt";
import { geriKur } from "./shell/geri";
import { geribildirimKur } from "./shell/geribildirim";
import { guncelSeritKur } from "./shell/guncel-serit";
import { kesKur } from "./shell/kes";
import { menuKur } from "./shell/menu";
import { muzikKur } from "./shell/muzik";
import { rehberKur } from "./shell/rehber";
import { resimCozKur } from "./shell/resim-coz";
import { sagKur } from "./shell/sag";
import { seferOzetKur } from "./shell/sefer-ozet";
import { simgeKur } from "./shell/simge";
import { temaKur } from "./shell/tema";
import { ustbarKur } from "./shell/ustbar";
import { ayarKur } from "./start/ayar";
import { kayitKur } from "./start/kayit";

const KABUK = [
  cerceveKur,
  kesKur,
  diyalogKur,
  simgeKur,
  menuKur,
  ustbarKur,
  rehberKur,
  guncelSeritKur,
  geribildirimKur,
  sagKur,
  seferOzetKur,
];
const PENCERELER = [
  kayitKur,
  ayarKur,
  profilKur,
  kahramanKur,
  komutanPencereKur,
  dostPencereKur,
  askerKur,
  orduKur,
  gorevKur,
  bilimKur,
  surKur,
  basarimKur,
  pgsKur,
  demirciKur,
  vipKur,
  girisOdulKur,
  ciftlikTasiKur,
];

/** The courtyard after the phone was turned. */
function donunce(): void {
  kameraSifirla();
  tuzakUnut();
  kaleYerlesim();
  tuzakCiz();
  goster();
  window.bvYonKur?.();
  setTimeout(() => {
    kaleBasla();
    dispatchEvent(new Event("resize"));
  }, 450);
}
const SAYFA = [
  yoldasOku,
  yonKur,
  arkaPlanKur,
  ayarEkKur,
  sahneKur,
  surRozetKur,
  ciftlikKur,
  kameraKur,
  () => pencereYonKur(donunce, kaleBasla),
  () => pencereSigdirKur(yanMi),
  kartKur,
  tikKur,
  canliKur,
  tuvalKur,
  birlikResimKur,
  kancaKur,
  tuzakKur,
  () => bvKomutanDinle(tuzakCiz),
  yoldasFigurKur,
  () => window.bvUst?.(document.getElementById("sayfa")!),
  goster,
  () => window.bvMenu?.("kale", document.getElementById("sayfa")!),
];

/** The castle must be on the device before anything shows it, or a new game would stand, and be saved, in its place. */
async function basla(): Promise<void> {
  try {
    await kaleHazir();
  } catch {
    perdeHata("Bağlantı yok", basla);
    return;
  }
  baslat([perdeKur, ...KABUK, ...PENCERELER, ...SAYFA, muzikKur, efektKur, kuralSesKur, geriKur, temaKur]);
}
baslat([resimCozKur, cekirdekKur, basla]);
