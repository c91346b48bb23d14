// Draws an army on the road with all that goes with it: dust and trail, commander, banners, torches, and fire ahead of an attack.
import { arasi } from "../../../core/yardimci";
import { durgunNo } from "../../engine/durgun";
import type { Sahne } from "../../engine/ressam";
import { kaleVurus } from "../../yerler/kale-duzen";
import { DIGER_NOKTA } from "../diger";
import { yaratikBul } from "../hedef";
import type { Rota, Yuruyen } from "../kayitlar";
import { NESNE } from "../nesne";
import { atesYoluCiz } from "./ates-yolu";
import { devMi } from "./dizi";
import { birimCiz, DEV_KAT } from "./figur";
import { gozcuMu, type Kolon, kolonKur } from "./kolon";
import { mesaleleriCiz, sancaklariCiz } from "./kolon-ek";
import { komutanBoyu, komutanFigurCiz } from "./komutan";
import { sonYerYaz } from "./kusatma-izi";
import { izCiz, tozCiz, tozVar } from "./toz";

const eksikler = new WeakMap<Rota, { no: number; z: number; eksik: boolean }>();
/** A creature that is no longer on this map, but on somebody's way; none where a castle stands now. */
export function eksikYaratik(s: Sahne, r: Rota): void {
  if (r.tur !== "canavar" || yaratikBul(r.yaratik.o)) return;
  const no = durgunNo();
  const { z } = s.gorus.kam;
  let bakilan = eksikler.get(r);
  if (bakilan?.no !== no || bakilan.z !== z) {
    bakilan = { no, z, eksik: !kaleVurus(...s.gorus.ekran(r.yaratik.o), s.gorus) };
    eksikler.set(r, bakilan);
  }
  if (bakilan.eksik) NESNE.yaratikCiz?.(s, r.yaratik);
}

function dokunmaYaz({ gorus, simdi: t }: Sahne, { y, figurler }: Kolon): void {
  if (!y.diger) return;
  const adim = Math.ceil(figurler.length / 80) || 1;
  const P = figurler.filter((_, i) => i % adim === 0).map((f) => gorus.dunya(f.x, f.y));
  DIGER_NOKTA.set(y.diger.id, { P, t });
}

/** Feet keep pace with the ground: at this many kilometres a second the pictures are played as they were drawn. */
const ADIM_KMS = 1;
const adimHizi = ({ r }: Yuruyen) => arasi(r.km / r.saniye / ADIM_KMS, 0.7, 2.6);

/** From there they go on when a siege begins. */
function onderleriYaz(s: Sahne, { y, kom, figurler, birim }: Kolon): void {
  const lider = figurler.find((f) => !f.no);
  if (kom?.opak) sonYerYaz(s, y, "kom", { ...kom, bh: komutanBoyu(kom) });
  if (lider && devMi(lider.tur)) sonYerYaz(s, y, "dev", { ...lider, bh: lider.boy * DEV_KAT * birim * lider.pay });
}

/** Draws an army on the road with everything that walks with it. */
export function kolonCiz(s: Sahne, y: Yuruyen): boolean {
  const k = kolonKur(s, y);
  k.figurler = k.figurler.filter((x) => x.opak).sort((a, b) => a.y - b.y);
  const T = y.durur ? 0 : s.simdi * adimHizi(y);
  eksikYaratik(s, y.r);
  if (!y.durur) {
    izCiz(s, k);
    tozCiz(s, k);
    if (k.dovus && !y.diger) atesYoluCiz(s, k, k.dovus);
  }
  let { kom } = k;
  const ates = tozVar(s);
  for (const f of k.figurler) {
    if (kom && kom.y < f.y) {
      komutanFigurCiz(s, kom, T);
      kom = undefined;
    }
    birimCiz(s, f, k.birim * f.pay, T, ates);
  }
  if (kom) komutanFigurCiz(s, kom, T);
  onderleriYaz(s, k);
  if (k.figurler.length > 1) mesaleleriCiz(s, k);
  if (!gozcuMu(y)) sancaklariCiz(s, k);
  dokunmaYaz(s, k);
  return true;
}
