// Once a second, also while nobody looks: armies arrive, stays end, the companion's whereabouts are noted.
import { BV } from "../../core/bv";
import { M } from "../engine/ortak";
import { arkayaAl } from "./arka";
import { seferBitir } from "./bitir";
import { ESIT_MS } from "./depo";
import { seferGidenEsitle } from "./esitle";
import { arkaSure, BEKLEYEN, dostGercekDisarda, seferDegisti, yerindenAl } from "./kayit";
import type { ArkaSefer } from "./kayitlar";
import { GEC_SN, onAdim } from "./on";
import { eveVardi, savasSn, savasVarMi, varis } from "./varis";

function arkaAdim(e: ArkaSefer, simdi: number): void {
  if (e.iptalBekle || (e.esitBekle ?? 0) > simdi) return;
  const sure = arkaSure(e, simdi);
  if (sure > 0) return;
  const gecikme = (e.gec ?? 0) - sure;
  const { r } = e;
  // Who arrives while the map is open fights first; what happened long ago is only settled.
  if (e.savasT === undefined && gecikme <= GEC_SN && savasSn(r)) {
    e.savasT = r.varT = performance.now();
    savasVarMi(r);
    seferDegisti();
  }
  if (e.savasT !== undefined && performance.now() - e.savasT < 1000 * savasSn(r)) return;
  yerindenAl(e);
  if (r.tur === "donus") eveVardi();
  else void varis({ r, t: simdi - 1000 * gecikme, onde: false, gec: e.savasT === undefined && gecikme > GEC_SN });
}

let dostDis: boolean | undefined;
/** The core must know whether the companion defends the castle. */
function dostYaz(): void {
  const dis = dostGercekDisarda();
  if (dis === dostDis) return;
  dostDis = dis;
  const d = BV.yukle();
  if (!!d.dostDisarda === dis) return;
  d.dostDisarda = dis ? 1 : 0;
  BV.kaydet(d);
}

let saat = { duvar: 0, kare: 0 };
/**
 * Marches go by the clock on the wall. When the player turns it back they must not take longer; when it jumps ahead the phone
 * may have slept, or he has set it: what the server runs then waits for the server's own time.
 */
function saatDenetle(simdi: number): void {
  const kare = performance.now();
  const fark = simdi - saat.duvar - (kare - saat.kare);
  const ilk = !saat.duvar;
  saat = { duvar: simdi, kare };
  if (ilk || Math.abs(fark) < 3000) return;
  if (fark < 0) {
    for (const e of [...M.ARKA, ...M.SEFER]) e.t0 += fark;
    for (const s of M.SEFER) if (s.topluCikis) s.topluCikis += fark;
    for (const b of BEKLEYEN) b.t += fark;
    if (M.konvoy?.t0d) M.konvoy.t0d += fark;
    if (M.topluBekle) M.topluBekle.bitis += fark;
  }
  if (M.konvoy?.r.seferId && !M.konvoy.kusatma) arkayaAl();
  for (const e of M.ARKA) if (e.r.seferId && e.r.tur !== "donus") e.esitBekle = simdi + ESIT_MS;
  for (const s of M.SEFER) if (s.tid) s.esitBekle = simdi + ESIT_MS;
  void seferGidenEsitle();
}

export function tik(simdi: number = Date.now()): void {
  if (!M.benim) return;
  saatDenetle(simdi);
  if ((document.hidden || window.BV_GIZLI) && M.konvoy && !M.konvoy.kusatma) arkayaAl();
  onAdim(simdi);
  for (const s of [...M.SEFER]) {
    const gecikme = (simdi - s.t0) / 1000 - s.sure;
    if (gecikme >= 0 && (s.esitBekle ?? 0) <= simdi) void seferBitir(s, 1, gecikme);
  }
  for (const e of [...M.ARKA]) arkaAdim(e, simdi);
  dostYaz();
}
