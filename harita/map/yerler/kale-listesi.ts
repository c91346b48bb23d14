// The other players' castles, as the server lists them every minute.
import { BV } from "../../core/bv";
import type { Nokta } from "../dunya/koordinat";
import { butunu, gorunen } from "../dunya/uzam";
import { kaleleriKat } from "../dunya/yerler";
import { ciz, kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { UST } from "../engine/ust";
import { kaleAltiTemizle } from "./maden";
import { kaleResmiIste } from "./resimler";

/** A castle that moved less than this has not teleported, in km. */
const TASINMA_KM = 1.5;
const EN_COK_ISIN = 12;

/** A fire that has just begun here may be missing in a list that was asked for before. */
const TAZE_MS = 10_000;
/** How long each castle still burns; 0 where the fire is out, or the castle gone. */
export function yananlar(kaleler: readonly { o: Nokta; kalan: number }[]): void {
  const simdi = Date.now();
  for (const { o, kalan } of kaleler) {
    const sira = M.YANANLAR.findIndex((y) => y.o[0] === o[0] && y.o[1] === o[1]);
    const bas = M.YANANLAR[sira]?.bas;
    if (kalan <= 0 && simdi - (bas ?? simdi) < TAZE_MS) continue;
    if (sira >= 0) M.YANANLAR.splice(sira, 1);
    if (kalan > 0) M.YANANLAR.push({ o, bas, bitis: simdi + kalan });
  }
}
/** The own castle as the player's state tells it: level and fire. */
function benimTazele(): void {
  const { benim } = M;
  if (!benim) return;
  const d = BV.yukle();
  const seviye = Math.max(1, Math.floor(d.kale));
  if (seviye !== benim.seviye) {
    benim.seviye = seviye;
    ciz();
  }
  yananlar([{ o: benim.o, kalan: BV.yanginKalan(d) }]);
}

/** Without its first list the world is empty: it is asked for again after seconds, not with the next minute. */
const TEKRAR_MS = 3000;
let tekrar: ReturnType<typeof setTimeout> | undefined;
async function bvGercekYenile(): Promise<void> {
  clearTimeout(tekrar);
  const kaleler = await BV.gercekKaleler().catch(() => null);
  if (!kaleler || !M.benim) {
    clearTimeout(tekrar);
    if (window.BV_GERCEK === undefined) tekrar = setTimeout(() => void window.bvGercekYenile?.(), TEKRAR_MS);
    return;
  }
  const noktalar = () => new Map(M.ILCE.filter((y) => y.gercek).map((y) => [y.o.join(), y.o]));
  const once = noktalar();
  const { degisti, tasinan } = kaleleriKat(M.ILCE, kaleler, BV.oyuncuNo);
  const t0 = performance.now();
  for (const { eski, yeni } of tasinan) {
    if (Math.hypot(eski[0] - yeni[0], eski[1] - yeni[1]) <= TASINMA_KM || M.DIGER_ISIN.length >= EN_COK_ISIN) continue;
    M.DIGER_ISIN.push({ o: eski, t0 }, { o: yeni, t0 });
  }
  const yanan = new Map(kaleler.map((k) => [k.id, Number(k.yanan) || 0]));
  for (const no of noktalar().keys()) once.delete(no);
  yananlar([
    ...[...once.values()].map((o) => ({ o, kalan: 0 })), // nobody lives there any more
    ...M.ILCE.filter((y) => y.gercek).map((y) => ({ o: y.o, kalan: yanan.get(y.hesapId!) ?? 0 })),
  ]);
  benimTazele();
  window.BV_GERCEK = kaleler.length;
  for (const yer of gorunen(M.ILCE, butunu(M.gorus), 0)) if (yer.us) kaleResmiIste(yer);
  const resimler: Record<string, string> = Object.create(null); // names are players' texts
  for (const k of kaleler) if (k.resim) resimler[k.ad || `Oyuncu ${BV.oyuncuNo(k.id)}`] = k.resim;
  window.BV_AD_RESIM = resimler;
  if (!degisti) return kareIste(); // a fire may have begun
  kaleAltiTemizle();
  ciz();
}

declare global {
  interface Window {
    bvGercekYenile?: typeof bvGercekYenile;
    /** How many castles the last list had; absent before the first one. */
    BV_GERCEK?: number;
    /** Pictures by castle name. */
    BV_AD_RESIM?: Record<string, string>;
  }
}
export function kaleListesiKur(): void {
  window.bvGercekYenile = bvGercekYenile;
  UST.benimTazele = benimTazele;
}
