// The map itself, in the order in which it starts. Its code comes while the server answers and the frame gets ready.
import { BOSLUKLAR } from "./bosluklar";
import { ilkGorunum, zamanlaKur } from "./engine/acilis";
import { aramaKur } from "./engine/arama";
import { cozunurlukKur } from "./engine/cozunurluk";
import { dokunusTaniKur } from "./engine/dokunus-tani";
import { etiketKur } from "./engine/etiket";
import { gezinmeKur } from "./engine/gezinme";
import { girdiKur } from "./engine/girdi";
import { perdeKur } from "./engine/hazir";
import { kareKur } from "./engine/kare";
import { pusKur } from "./engine/pus";
import { sayfaKur, secenekKur } from "./engine/sayfa";
import { seferBasla, seferKur } from "./marches/kur";
import { varisKur } from "./marches/varis";
import { engelKur } from "./objects/engel";
import { nesneKur } from "./objects/kur";
import { yaratikYerKur } from "./objects/yaratik-yer";
import { RESSAMLAR } from "./ressamlar";
import { VARISLAR } from "./varislar";
import { dunyaKur } from "./yerler/dunya";
import { ittifakHaritaKur } from "./yerler/ittifak-harita";
import { kaleListesiKur } from "./yerler/kale-listesi";
import { konumBasla, konumKur } from "./yerler/konum";
import { resimlerKur } from "./yerler/resimler";
import { boslukKur } from "./zemin/agac-bosluk";
import { zeminKur } from "./zemin/karo";

export { yerleriKur } from "./engine/acilis";

/** The surface and what lies over it. */
const YUZEY = [
  secenekKur,
  cozunurlukKur,
  () => kareKur(RESSAMLAR),
  () => boslukKur(BOSLUKLAR),
  etiketKur,
  pusKur,
  gezinmeKur,
  girdiKur,
  aramaKur,
  dokunusTaniKur,
];
/** The land, and the pictures of what stands on it. */
const TOPRAK = [zeminKur, resimlerKur];
/** What others ask of the map. */
const KANCALAR = [konumKur, kaleListesiKur, ittifakHaritaKur, sayfaKur, () => varisKur(VARISLAR), seferKur, nesneKur];
export const HARITA = [perdeKur, ...YUZEY, ...TOPRAK, ...KANCALAR];
/** The world, from the first place to the first view. */
export const DUNYA = [dunyaKur, yaratikYerKur, engelKur, konumBasla, ilkGorunum, zamanlaKur, seferBasla];
