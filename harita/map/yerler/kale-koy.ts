// Where the own castle may stand, and putting it there.
import { BV } from "../../core/bv";
import { type Yer, yenile } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { DUNYA, kaleYakin, koorDunya, kuleYakin } from "../dunya/koordinat";
import { icinde } from "../dunya/uzam";
import { yerKopya } from "../dunya/yerler";
import { ciz } from "../engine/kare";
import { M } from "../engine/ortak";
import { surumArtir } from "../zemin/karo-bellek";
import { dagUstunde } from "../zemin/zemin-veri";
import { bak, cevresi } from "./bakilan";
import { kaleAltiTemizle } from "./maden";

/** Half height of the diamond around a mine; it is twice as wide. */
const YER_A = 13 / 12;
/** Around the own castle no creature stays, and no mine but one at which an army works. */
const CEVRE_KM = 15;

/** Who knows where the monsters of events stand now. */
export const CANAVAR: { yerleri?: () => readonly Nokta[] } = {};
/** Why the own castle can't stand at this point; empty when it can. */
export function yerUygun(p: Nokta): string {
  const [x, y] = p;
  if (x < DUNYA.x0 || x > DUNYA.x1 || y < DUNYA.y0 || y > DUNYA.y1) return "Burası harita dışı";
  if (M.ILCE.some((yer) => yer.us && yer !== M.benim && kaleYakin(p, yer.o))) return "Başka bir kaleye çok yakın";
  const kuleler = (window.BV_KULE ?? []).map((kule) => ({ kule, o: koorDunya(kule.x, kule.y) }));
  if (kuleler.some(({ o }) => kuleYakin(p, o))) return "İttifak kulesine çok yakın";
  if (M.DENIZ_US.some(({ o }) => kaleYakin(p, o))) return "Başka bir adaya çok yakın";
  if (CANAVAR.yerleri?.().some((o) => kaleYakin(p, o))) return "Burası dolu, başka bir yer seç";
  bak(cevresi(p, 2 * YER_A));
  if (M.KAYNAK.some(({ o }) => Math.abs(x - o[0]) / (2 * YER_A) + Math.abs(y - o[1]) / YER_A < 1))
    return "Madenin üstüne ışınlanılamaz";
  if (dagUstunde(p)) return "Dağın üstüne ışınlanılamaz";
  const yabanci = kuleler.some(
    ({ kule, o }) => kule.etiket !== M.ikBen && BV.ikIcinde(x - o[0], y - o[1], kule.r ?? BV.ikR(kule.sv)),
  );
  return yabanci ? "Başka ittifakın alanına ışınlanılamaz" : "";
}

function cevreTemizle([x, y]: Nokta): void {
  const uzakta = ({ o }: { o: Nokta }) => Math.hypot(o[0] - x, o[1] - y) >= CEVRE_KM;
  const birak = <T>(liste: T[], kalir: (t: T) => boolean) => {
    const kalan = liste.filter(kalir);
    if (kalan.length < liste.length) yenile(liste, kalan);
  };
  birak(M.KAYNAK, (m) => uzakta(m) || M.SEFER.some(({ r }) => r.tur === "topla" && r.kaynak === m));
  birak(M.YARATIK, uzakta);
}

const uzaklik = (a: Nokta, b: Nokta) => Math.hypot(a[0] - b[0], a[1] - b[1]);
/** The place around a point, else the nearest one. */
function yerBul(p: Nokta): Yer | undefined {
  let en: Yer | undefined;
  for (const yer of M.ILCE) {
    if (yer.kopya) continue;
    if (icinde(p, yer)) return yer;
    if (!en || uzaklik(yer.o, p) < uzaklik(en.o, p)) en = yer;
  }
  return en;
}
/** A burning castle takes its fire along. */
function yanginTasi(eski: Yer | null, yeni: Yer): void {
  for (const y of M.YANANLAR) if (y.o[0] === eski?.o[0] && y.o[1] === eski.o[1]) y.o = yeni.o;
}
/** Puts the own castle at a point of the world; false when there is no place for it. */
export function kaleKoy(p: Nokta): boolean {
  const yer = yerBul(p);
  if (!yer) return false;
  const eski = M.benim;
  const { sahip, seviye, kaleAd } = eski ?? { sahip: "mavi", seviye: 1 };
  if (eski?.kopya) M.ILCE.splice(M.ILCE.indexOf(eski), 1);
  else if (eski) Object.assign(eski, { us: false, sahip: null });
  M.benim = yerKopya(yer, p, { sahip, seviye, kaleAd });
  M.ILCE.push(M.benim);
  yanginTasi(eski, M.benim);
  cevreTemizle(p);
  kaleAltiTemizle();
  surumArtir(); // else land that shows the clearings of what has just left hands them on
  ciz();
  return true;
}
/** Moves the own castle onto a free place. */
export function kaleTasi(yer: Yer | undefined): void {
  if (!yer || yer === M.benim) return;
  const { sahip, seviye, kaleAd } = M.benim!;
  if (M.benim!.kopya) M.ILCE.splice(M.ILCE.indexOf(M.benim!), 1);
  else Object.assign(M.benim!, { us: false, sahip: null });
  yanginTasi(M.benim!, yer);
  M.benim = Object.assign(yer, { us: true, sahip, seviye, kaleAd });
  const maden = M.KAYNAK.findIndex((m) => m.ilce === yer);
  if (maden >= 0) M.KAYNAK.splice(maden, 1);
  ciz();
}
