// What castle and map have in common, in the order in which it runs: the frame, then the windows and what watches for news,
// then (after the screen's own modules) what stands around them all.
import { YONETIM_PENCERELERI } from "./admin/pencereler";
import { komutanHaberKur } from "./castle/komutan-haber";
import { PENCERELER } from "./pencereler";
import { birlikResimKur } from "./shell/birlik-resim";
import { cerceveKur } from "./shell/cerceve";
import { cerceveResimKur } from "./shell/cerceve-resim";
import { ciftDokunusKur } from "./shell/cift-dokunus";
import { diyalogKur } from "./shell/diyalog";
import { paketKur } from "./shell/dugmeler";
import { geriKur } from "./shell/geri";
import { geribildirimKur } from "./shell/geribildirim";
import { guncelSeritKur } from "./shell/guncel-serit";
import { kesKur } from "./shell/kes";
import { menuKur } from "./shell/menu";
import { pencereTusKur } from "./shell/pencere";
import { arkadanKur, pencereleriYayimla, pencereleriYukle } from "./shell/pencere-yukle";
import { rakamKur } from "./shell/rakam";
import { simgeKur } from "./shell/simge";
import { simgeYaziKur } from "./shell/simge-yazi";
import { temaKur } from "./shell/tema";
import { ustbarKur } from "./shell/ustbar";
import { engelKur } from "./social/engel";
import { gelenKur } from "./social/gelen";
import { ittifakKayitKur } from "./social/ittifak-kayit";

export const KABUK = [
  ciftDokunusKur,
  cerceveResimKur,
  cerceveKur,
  pencereTusKur,
  rakamKur,
  kesKur,
  diyalogKur,
  simgeKur,
  simgeYaziKur,
  menuKur,
  paketKur,
  ustbarKur,
  guncelSeritKur,
  geribildirimKur,
  birlikResimKur,
];
export const HABERLER = [
  () => pencereleriYayimla(PENCERELER),
  () => pencereleriYayimla(YONETIM_PENCERELERI, true),
  komutanHaberKur,
  ittifakKayitKur,
  engelKur,
  gelenKur,
  () => arkadanKur(() => import("./arkadan")),
];

/** What wraps the openers of other modules, or restyles what they built. */
export const SON = [geriKur, temaKur, pencereleriYukle];
