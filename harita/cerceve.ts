// What the castle and the map have in common, in the order in which it runs: the frame, then the windows, then (after the
// screen's own modules) what stands around them all.
import { askerKur } from "./castle/asker";
import { basarimKur, pgsKur } from "./castle/basarim";
import { bilimKur } from "./castle/bilim";
import { birlikResimKur } from "./castle/birlik-resim";
import { demirciKur } from "./castle/demirci";
import { dostPencereKur } from "./castle/dost-pencere";
import { ciftlikTasiKur, girisOdulKur, vipKur } from "./castle/giris-odul";
import { gorevKur } from "./castle/gorev";
import { komutanHaberKur } from "./castle/komutan-haber";
import { komutanPencereKur } from "./castle/komutan-pencere";
import { orduKur } from "./castle/ordu";
import { profilKur } from "./castle/profil";
import { surKur } from "./castle/sur";
import { adaBilgiKur } from "./map/objects/ada/bilgi";
import { adaSayfaKur } from "./map/objects/ada/sayfa";
import { adaBaslat } from "./map/objects/ada/slot";
import { cerceveKur } from "./shell/cerceve";
import { diyalogKur } from "./shell/diyalog";
import { paketKur } from "./shell/dugmeler";
import { efektKur, kuralSesKur } from "./shell/efekt";
import { geriKur } from "./shell/geri";
import { geribildirimKur } from "./shell/geribildirim";
import { guncelSeritKur } from "./shell/guncel-serit";
import { kesKur } from "./shell/kes";
import { menuKur } from "./shell/menu";
import { muzikKur } from "./shell/muzik";
import { pencereTusKur } from "./shell/pencere";
import { rehberKur } from "./shell/rehber";
import { simgeKur } from "./shell/simge";
import { simgeYaziKur } from "./shell/simge-yazi";
import { temaKur } from "./shell/tema";
import { ustbarKur } from "./shell/ustbar";
import { engelKur } from "./social/engel";
import { gelenKur } from "./social/gelen";
import { ittifakKayitKur } from "./social/ittifak-kayit";
import { postaKur } from "./social/posta";
import { raporKur } from "./social/rapor/pencere";
import { ayarKur } from "./start/ayar";
import { kayitKur } from "./start/kayit";

export const KABUK = [
  cerceveKur,
  pencereTusKur,
  kesKur,
  diyalogKur,
  simgeKur,
  simgeYaziKur,
  menuKur,
  paketKur,
  ustbarKur,
  rehberKur,
  guncelSeritKur,
  geribildirimKur,
];
export const PENCERELER = [
  birlikResimKur,
  kayitKur,
  ayarKur,
  profilKur,
  komutanHaberKur,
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
  ittifakKayitKur,
  engelKur,
  gelenKur,
  raporKur,
  postaKur,
  adaBilgiKur,
  adaSayfaKur,
  adaBaslat,
];

/** What wraps the openers of other modules, or restyles what they built. */
export const SON = [muzikKur, efektKur, kuralSesKur, geriKur, temaKur];
