// What watches for news on castle and map, and what tells the player of it. Nothing here is seen in a screen's first second:
// it comes with the code of the windows, and starts in this order.
import { gunlukKur } from "./castle/gunluk";
import { pgsKur } from "./castle/pgs";
import { adaBaslat } from "./map/objects/ada/slot";
import { SESLER } from "./shell/sesler";
import { sonrakiGetir } from "./shell/sonraki";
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
import { haritaIpucuKur } from "./start/magaza/harita-ipucu";
import { magazaResimKur } from "./start/magaza/resimler";
import { ulkeKur } from "./start/ulke";

export const ARKADAN = [
  ...SESLER,
  kayitKur,
  pgsKur,
  gunlukKur,
  yardimKur,
  tehditKur,
  bagKur,
  sohbetKur,
  mesajKur,
  sesOdaKur,
  paylasKur,
  adaBaslat,
  magazaResimKur,
  haritaIpucuKur,
  ulkeKur,
  kaleOdulKur,
  ilkRehberKur,
  () => !window.bvHaritaUzak && sonrakiGetir("turkiye"),
];
