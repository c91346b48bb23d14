// What a tap on the map does: things lie over each other, and this is the order in which they answer.

import { BV } from "../../core/bv";
import type { Maden, Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { GORUNME, type Gorus, koor } from "../dunya/koordinat";
import { butunu, gorunen } from "../dunya/uzam";
import { kamGecis } from "../engine/gezinme";
import { kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { UST } from "../engine/ust";
import { arkayaAl } from "../marches/arka";
import { dagiliyor } from "../marches/dagil";
import { kusatmaBirak } from "../marches/on";
import { planBirak } from "../marches/plan";
import { tplPanel } from "../marches/toplama-ciz";
import { tplBul } from "../marches/toplama-liste";
import { topluGoster } from "../marches/toplu";
import { panelBosalt } from "../panel";
import { bak } from "../yerler/bakilan";
import { kaleVurus } from "../yerler/kale-duzen";
import { kaynakVar } from "../yerler/maden";
import { acigaCek } from "./acikta";
import { hedefPanel } from "./hedef-panel";
import { madenUzak, yakininda } from "./vurus";

/** Something that can be tapped: gives what a tap there does, or nothing when it is not hit. */
type Bulucu = (p: Nokta, g: Gorus) => (() => unknown) | undefined | false;
/** Things that stand on the land, the upper ones first. Each enters its finder in its own `kur…()`. */
const SIRA = ["adaKur", "ada", "ciftlik", "kule", "etkinlik", "yaratik"] as const;
export const TIK: Partial<Record<(typeof SIRA)[number], Bulucu>> = {};
/** What a tap on the own castle opens, and whether a rally keeps everything else closed. */
export const OZEL: { benimMenu?: () => void; yerSecSil?: () => void } = {};

/** The nearest to a tap; none where all are at Infinity. */
export function enYakin<T>(liste: readonly T[], uzak: (x: T) => number): T | undefined {
  let en: T | undefined;
  let u = Number.POSITIVE_INFINITY;
  for (const x of liste) {
    const y = uzak(x);
    if (y < u) [en, u] = [x, y];
  }
  return en;
}
export function madenBul(p: Nokta, g: Gorus): Maden | undefined {
  const uzak = madenUzak(g);
  const m = enYakin(gorunen(M.KAYNAK, butunu(g), uzak + 20 * g.dpr), ({ o }) => g.ekranUzak(o[0] - p[0], o[1] - p[1]));
  return m && yakininda(g, m.o, p, uzak) ? m : undefined;
}

/** `yeri`: no finger, but the place of something to which the player was sent. */
function sec(p: Nokta, yeri = false): void {
  const g = M.gorus;
  document.getElementById("panel")?.classList.toggle("osgizli", !!document.querySelector("#rapor.acik"));
  kusatmaBirak();
  const no = koor(p).join();
  const burada = ({ o }: { o: Nokta }) => koor(o).join() === no;
  // Where castles stand close together a neighbour's picture can cover the place of the one that is meant.
  const aranan = yeri ? M.ILCE.findLast((y) => y.us && burada(y)) : undefined;
  const kale = g.zd >= GORUNME ? (aranan ?? kaleVurus(...g.ekran(p))) : undefined;
  if (kale && kale === M.benim) return OZEL.benimMenu?.();
  if (dagiliyor()) return;
  const k = M.konvoy;
  if (M.topluBekle) return topluGoster(); // why nothing else can be chosen now
  if (k && (k.kusatma || k.r.toplu || k.r.tur === "agac")) return;
  OZEL.yerSecSil?.();
  if (g.zd < GORUNME) return kamGecis(g.seviyeZ()[3], p);
  bak(g.kutu()); // after a jump no frame has looked here yet

  /** The running army makes room for what is selected; in a siege it can't. */
  const ac = (is: () => unknown) => {
    if (M.konvoy && !arkayaAl()) return;
    is();
    if (document.querySelector("#panel > .ykart") && !document.getElementById("bvhalka")) acigaCek(p);
  };
  // Whoever wants a castle or a mine gets it, also when a creature stands before it.
  if (!aranan && !(yeri && M.KAYNAK.some(burada)))
    for (const tur of SIRA) {
      const is = TIK[tur]?.(p, g);
      if (is) return ac(is);
    }

  let hedef = kale;
  let maden: Maden | undefined;
  if (!hedef?.us) {
    maden = madenBul(p, g);
    if (maden) {
      hedef = maden.ilce as Yer;
      p = maden.o;
      const toplama = tplBul(maden);
      if (toplama && BV.oyuncuNo(toplama.hid) !== BV.benimNo()) return ac(() => tplPanel(toplama, maden!));
    }
  }
  if (hedef && hedef === M.benim) return OZEL.benimMenu?.();
  if (!hedef || !(hedef.us || maden)) {
    if (M.konvoy) return;
    planBirak();
    panelBosalt();
    kareIste();
    return;
  }
  ac(() => hedefPanel(hedef, maden ?? kaynakVar(hedef)));
}

export function dagitKur(): void {
  UST.hedefSec = sec;
}
