// The map screen: its table of contents. What stands here runs in this order.
import "./shell/temel.css";
import "./map/engine/harita.css";
import "./map/engine/perde.css";
import { HABERLER, KABUK, SON } from "./cerceve";
import { onceSor } from "./core/baglanti";
import { cekirdekKur } from "./core/durum";
import { hatVar } from "./core/hat";
import { kaleEksik, kaleHazir } from "./core/sakli-kale";
import { uyu } from "./core/yardimci";
import { canliBaslat } from "./map/engine/canli-basla";
import { spriteBaslat } from "./map/yerler/sprite-basla";
import { boyaciBaslat } from "./map/zemin/karo-boyaci";
import { baslat, kodlaGelenler } from "./shell/baslat";
import { gorunumKosulu } from "./shell/gorunum";
import { resimCozKur } from "./shell/resim-coz";
import { ayarEkKur, pencereYonKur, yonKur } from "./shell/yon";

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

/** The map's own code comes while the server answers and the frame gets ready: nothing of the view is there before it. */
let haritaKodu: Promise<typeof import("./map/kur")>;
let haritada = false;
function haritaIste(): void {
  gorunumKosulu(() => haritada);
  haritaKodu = import("./map/kur");
  haritaKodu.catch(() => {}); // `basla` hears of it, too
  window.bvKodBekle?.(haritaKodu);
}

async function basla(): Promise<void> {
  try {
    await kaleHazir();
    baslat([...KABUK, ...HABERLER]);
    const kod = await haritaKodu.catch(() => window.bvKopuk?.(true));
    if (!kod) return;
    const { DUNYA, HARITA, yerleriKur } = kod;
    baslat([...HARITA, ...CERCEVE, ...SON]);
    haritada = true;
    await yerleriKur();
    baslat(DUNYA);
  } catch {
    if (await Promise.race([hatVar().then(() => true), uyu(1000)]))
      location.replace("kale.html"); // there the player is told, and can try again
    else window.bvKopuk?.(true);
  }
}
baslat([
  haritaIste,
  kodlaGelenler,
  boyaciBaslat,
  spriteBaslat,
  canliBaslat,
  resimCozKur,
  cekirdekKur,
  ilkSorular,
  basla,
]);
