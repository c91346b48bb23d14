// What castle and map have in common, in the order in which it runs: the frame, then the windows and what watches for news,
// then (after the screen's own modules) what stands around them all.
import { YONETIM_PENCERELERI } from "./admin/pencereler";
import { gunlukKur } from "./castle/gunluk";
import { komutanHaberKur } from "./castle/komutan-haber";
import { pgsKur } from "./castle/pgs";
import { adaBaslat } from "./map/objects/ada/slot";
import { PENCERELER } from "./pencereler";
import { cerceveKur } from "./shell/cerceve";
import { cerceveResimKur } from "./shell/cerceve-resim";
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
import { pencereleriYayimla, pencereleriYukle } from "./shell/pencere-yukle";
import { simgeKur } from "./shell/simge";
import { simgeYaziKur } from "./shell/simge-yazi";
import { temaKur } from "./shell/tema";
import { ustbarKur } from "./shell/ustbar";
import { engelKur } from "./social/engel";
import { gelenKur } from "./social/gelen";
import { ittifakKayitKur } from "./social/ittifak-kayit";
import { mesajKur } from "./social/mesaj/depo";
import { paylasKur } from "./social/rapor/paylas";
import { sesOdaKur } from "./social/ses-oda/kur";
import { bagKur } from "./social/sohbet/bag";
import { sohbetKur } from "./social/sohbet/depo";
import { tehditKur } from "./social/tehdit";
import { yardimKur } from "./social/yardim";
import { ilkRehberKur } from "./start/ilk-rehber";
import { kaleOdulKur } from "./start/kale-odul";
import { kayitKur } from "./start/kayit";
import { magazaResimKur } from "./start/magaza/resimler";
import { ulkeKur } from "./start/ulke";

export const KABUK = [
  cerceveResimKur,
  cerceveKur,
  pencereTusKur,
  kesKur,
  diyalogKur,
  simgeKur,
  simgeYaziKur,
  menuKur,
  paketKur,
  ustbarKur,
  guncelSeritKur,
  geribildirimKur,
];
export const HABERLER = [
  () => pencereleriYayimla(PENCERELER),
  () => pencereleriYayimla(YONETIM_PENCERELERI, true),
  kayitKur,
  komutanHaberKur,
  pgsKur,
  gunlukKur,
  ittifakKayitKur,
  engelKur,
  gelenKur,
  yardimKur,
  tehditKur,
  bagKur,
  sohbetKur,
  mesajKur,
  sesOdaKur,
  paylasKur,
  adaBaslat,
  magazaResimKur,
  ulkeKur,
  kaleOdulKur,
  ilkRehberKur,
];

/** What wraps the openers of other modules, or restyles what they built. */
export const SON = [muzikKur, efektKur, kuralSesKur, geriKur, temaKur, pencereleriYukle];
