// The map screen: its table of contents. What stands here runs in this order.
import "./shell/temel.css";
import "./map/engine/harita.css";
import { HABERLER, KABUK, SON } from "./cerceve";
import { onceSor } from "./core/baglanti";
import { cekirdekKur } from "./core/durum";
import { kaleEksik, kaleHazir } from "./core/sakli-kale";
import { BOSLUKLAR } from "./map/bosluklar";
import { ilkGorunum, yerleriKur, zamanlaKur } from "./map/engine/acilis";
import { aramaKur } from "./map/engine/arama";
import { cozunurlukKur } from "./map/engine/cozunurluk";
import { dokunusTaniKur } from "./map/engine/dokunus-tani";
import { etiketKur } from "./map/engine/etiket";
import { gezinmeKur } from "./map/engine/gezinme";
import { girdiKur } from "./map/engine/girdi";
import { perdeKur } from "./map/engine/hazir";
import { kareKur } from "./map/engine/kare";
import { pusKur } from "./map/engine/pus";
import { sayfaKur, secenekKur } from "./map/engine/sayfa";
import { seferBasla, seferKur } from "./map/marches/kur";
import { engelKur } from "./map/objects/engel";
import { nesneKur } from "./map/objects/kur";
import { yaratikYerKur } from "./map/objects/yaratik-yer";
import { RESSAMLAR } from "./map/ressamlar";
import { dunyaKur } from "./map/yerler/dunya";
import { ittifakHaritaKur } from "./map/yerler/ittifak-harita";
import { kaleListesiKur } from "./map/yerler/kale-listesi";
import { konumBasla, konumKur } from "./map/yerler/konum";
import { resimlerKur, spriteBaslat } from "./map/yerler/resimler";
import { boslukKur } from "./map/zemin/agac-bosluk";
import { zeminKur } from "./map/zemin/karo";
import { boyaciBaslat } from "./map/zemin/karo-boyaci";
import { baslat } from "./shell/baslat";
import { resimCozKur } from "./shell/resim-coz";
import { ayarEkKur, pencereYonKur, yonKur } from "./shell/yon";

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
const KANCALAR = [konumKur, kaleListesiKur, ittifakHaritaKur, sayfaKur, seferKur, nesneKur];
/** The world, from the first place to the first view. */
const DUNYA = [dunyaKur, yaratikYerKur, engelKur, konumBasla, ilkGorunum, zamanlaKur, seferBasla];
const CERCEVE = [
  yonKur,
  ayarEkKur,
  () =>
    pencereYonKur(
      () => window.bvSagKur?.(),
      () => {},
    ),
  () => window.bvUst?.(),
  () => window.bvMenu?.("harita"),
];

/** The own castle where the device lacks it, and what the first view shows of others: there when the lists below ask for it. */
const ilkSorular = () =>
  onceSor([
    ...(kaleEksik() ? (["/ben"] as const) : []),
    ...(["/harita/kaleler", "/sefer/giden", "/harita/kuleler", "/harita/amblemler", "/harita/isaretler"] as const),
    ...(["/ittifak/isaretler", "/harita/adalar", "/ada", "/destek", "/harita/toplamalar", "/toplu"] as const),
    ...(["/harita/etkinlik", "/yaratik-etk", "/ayar", "/ittifak"] as const),
  ]);

async function basla(): Promise<void> {
  try {
    await kaleHazir();
  } catch {
    location.replace("kale.html"); // there the player is told, and can try again
    return;
  }
  baslat([perdeKur, ...KABUK, ...HABERLER, ...YUZEY, ...TOPRAK, ...KANCALAR, ...CERCEVE, ...SON]);
  await yerleriKur();
  baslat(DUNYA);
}
baslat([boyaciBaslat, spriteBaslat, resimCozKur, cekirdekKur, ilkSorular, basla]);
