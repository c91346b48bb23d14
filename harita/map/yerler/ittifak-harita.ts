// What the map knows of the alliances: towers, emblems, markers, and who stands how with whom.
import { BV } from "../../core/bv";
import type { HaritaKulesi } from "../../core/sozlesme";
import { sayi } from "../../core/yardimci";
import type { Yer } from "../dunya/kayitlar";
import { koorDunya } from "../dunya/koordinat";
import { ciz, kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { kuleAltiTemizle } from "./maden";

const doldur = (harita: Map<string, string>, kayit: object | undefined) => {
  harita.clear();
  for (const [etiket, deger] of Object.entries(kayit ?? {})) harita.set(etiket, String(deger));
};

const kayitliEtiket = (): string => window.bvIttifakOku?.()?.kisa ?? "";

/** Only towers themselves show these, and they are painted with what lives. */
const KULEDE = new Set(["can", "yikimMs", "isgal", "kus"]);
const duran = (ad: string, deger: unknown) =>
  ad === "kalkanMs" ? Number(deger) > 0 : KULEDE.has(ad) ? undefined : deger;
let imza = "";
async function bvKuleYenile(): Promise<void> {
  const hic = () => null;
  const [kuleler, amblem, isaret, iliski] = await Promise.all([
    BV.kuleler().catch(hic),
    BV.amblemlerAl().catch(hic),
    BV.isaretlerAl().catch(hic),
    BV.ikOku("isaretler").catch(hic),
  ]);
  if (kuleler) {
    window.BV_KULE = kuleler;
    window.BV_KULE_T = Date.now();
  }
  const yeni = JSON.stringify([kuleler, amblem, isaret, iliski, kayitliEtiket()], duran); // who was thrown out hears of it later
  if (yeni === imza) return kareIste(); // the still layer need not be painted again
  imza = yeni;
  if (kuleler) kuleAltiTemizle(kuleler.map((k) => koorDunya(k.x, k.y)));
  // What did not come stays as it was.
  if (amblem) doldur(M.ikAmblem, amblem.amblem);
  if (isaret) M.isaretler = isaret.liste ?? [];
  if (iliski) {
    doldur(M.ikIliski, iliski.iliski);
    M.ikBen = iliski.etiket || kayitliEtiket();
  }
  ciz();
}

/** Is an alliance's shield up? The towers' list says how long it was when it came. */
export function ikKalkanAcik(etiket: string | undefined): boolean {
  if (!etiket) return false;
  const gecen = Date.now() - (window.BV_KULE_T ?? 0);
  return (window.BV_KULE ?? []).some((k) => k.etiket === etiket && sayi(k.kalkanMs) > gecen);
}
/** Does it cover this castle? Who attacks gives up his share. */
export const ikKorunan = ({ ittifakKisa, ikKorur }: Pick<Yer, "ittifakKisa" | "ikKorur">): boolean =>
  ikKorur !== false && ikKalkanAcik(ittifakKisa);

declare global {
  interface Window {
    bvKuleYenile?: typeof bvKuleYenile;
    BV_KULE?: HaritaKulesi[];
    /** When the towers were told: their times count from then. */
    BV_KULE_T?: number;
  }
}
export function ittifakHaritaKur(): void {
  window.bvKuleYenile = bvKuleYenile;
  M.ikBen = kayitliEtiket(); // no ally may look like an enemy until the server has answered
}
