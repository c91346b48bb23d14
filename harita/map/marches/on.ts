// The army in front: the one that the player watches.

import { sahipBelli } from "../../core/gorunur";
import { KUSATMA_SN } from "../../core/kural/sefer-turleri";
import type { Ordu } from "../../core/tipler";
import { bilgi } from "../../shell/bilgi";
import type { Nokta } from "../dunya/koordinat";
import { noktayaGit } from "../engine/gezinme";
import { kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { panelBosalt, panelSefer, seferSuresi } from "../panel";
import { arkayaAl } from "./arka";
import { kare } from "./bekle";
import { baskasiTasidi } from "./depo";
import { izleBasla } from "./izle";
import {
  arkaEkle,
  arkaKalan,
  dostDisardaMi,
  ekSu,
  evdenOrdu,
  konvoyKalan,
  oneKoy,
  seferDegisti,
  seferVar,
  yerindenAl,
  yurutenMi,
} from "./kayit";
import type { Rota, Yuruyen } from "./kayitlar";
import { masrafIade } from "./masraf";
import { planBirak } from "./plan";
import { tplRezSil } from "./toplama-liste";
import { eveVardi, savasSn, savasVarMi, varis } from "./varis";
import { ilkCanavar, sureYaz } from "./yol";

/** A siege without the scene that shows it. */
const KUSATMA_ESKI_SN = 10;
const KUSATMA_BEKLE_MS = 45_000;
/** Later than this, nobody watched the arrival. */
export const GEC_SN = 5;

/** Does the companion go along? */
export function dostKarari(r: Rota): boolean {
  return r.dostlu ?? !(!r.ordu || M.dostsuz || dostDisardaMi(r));
}

/** An army that may not leave gets back what it cost, and gives up its mine. */
function vazgec(r: Rota, secilen: Ordu | undefined): false {
  tplRezSil(r);
  bilgi("Ordun şu an savaşta: savaş bitince yeniden gönder");
  masrafIade(secilen);
  return false;
}

/** Is this point of the world on the screen, and does the view stand over it? */
function bakis(o: Nokta): { gorunur: boolean; ortada: boolean } {
  const { gorus: g, kam } = M;
  const [x, y] = g.ekran(o);
  const ortada = g.ekranUzak(o[0] - kam.x, o[1] - kam.y) < 4 * g.dpr;
  return { gorunur: x > 0 && y > 0 && x < g.W && y < g.H, ortada };
}
/**
 * The view had made room for the target's card: with the army it goes back over the target, clear of the list of armies. One
 * that has moved is followed.
 */
function hedefeDon({ p }: Rota, goruldu: Nokta): void {
  if (bakis(goruldu).gorunur) window.kalemeDon?.(true, p[1]);
}
/** Upright a siege stands so much of the height below the middle: its numbers rise to the list of armies. */
const KUSATMA_ALTTA = 0.09;
/** Whoever has left the view over target or castle since then sees the siege from near. */
function kusatmayaYaklas(r: Rota): void {
  const { gorunur, ortada } = bakis(r.p[1]);
  if (savasSn(r) !== KUSATMA_SN || !gorunur || !(ortada || bakis(r.p[0]).ortada)) return;
  const { W, H, mod, kam } = M.gorus;
  const [x, y] = r.p[1];
  const z = Math.max(kam.z, M.gorus.seviyeZ()[3]);
  noktayaGit([x, W < H ? y - (KUSATMA_ALTTA * H) / (z * mod.egik) : y]);
}

/** Says that an army leaves. The panel counts the time of the one in front: beside that one a passing line must do. */
export function yolaCikti(ad: string, yazi: string): void {
  if (M.konvoy) bilgi(ad + yazi);
  else panelSefer(ad, yazi);
}

/**
 * Sends an army out, or home. It walks in front when nobody else does; false when it may not leave now. `goruldu` is where the
 * player saw its target.
 */
export function yuruyus(r: Rota, goruldu: Nokta = r.p[1]): boolean {
  const k = M.konvoy;
  const donus = r.tur === "donus";
  const secilen = r.ordu;
  const sunucuda = r.seferId || (r.tur === "topla" && r.tplRez); // it has said who goes
  if (!donus && !sunucuda && r.ordu) r.ordu = evdenOrdu(r.ordu);
  if (!donus) r.dostlu = dostKarari(r);
  // The server's list may have told of it before its own answer came, or so long before that it has arrived.
  const bilinen = r.seferId && M.ARKA.find((e) => e.r.seferId === r.seferId);
  if (bilinen && arkaKalan(bilinen) < r.saniye - GEC_SN) {
    panelBosalt(); // it has been on the road for a while, and goes on behind
    return true;
  }
  if (bilinen) yerindenAl(bilinen);
  else if (r.seferId && seferVar(r.seferId)) return true;
  if (k && k.r !== r) {
    if (donus || r.seferId) {
      arkaEkle(r);
      return true;
    }
    if (!arkayaAl()) return vazgec(r, secilen);
  }
  planBirak();
  const yeni = oneKoy({ r, dostsuz: r.dostlu === false, gidilen: 0, kalan: r.saniye, t0d: Date.now() });
  seferDegisti();
  if (!donus) hedefeDon(r, goruldu);
  void yuru(yeni);
  if (r.tur === "canavar" && ilkCanavar()) izleBasla(r); // a new player sees where his first army goes
  return true;
}

/**
 * One frame of the army in front. Before its fight is won it is asked who plays: a phone may have stopped this window in the middle of
 * it, and another one have ended it since. `tik` then goes on with what that one has stored.
 */
async function kareAdimi(k: Yuruyen): Promise<void> {
  if (!yurutenMi() || ilerle(k, Date.now()) < 0) return;
  await sahipBelli();
  if (!baskasiTasidi()) onAdim();
}
async function yuru(k: Yuruyen): Promise<void> {
  while (M.konvoy === k && !k.kusatma) {
    await kareAdimi(k);
    if (M.konvoy !== k) return;
    seferSuresi(`${k.r.tur === "donus" ? "Dönüyor" : "Yolda"} · ${sureYaz(Math.ceil(k.kalan!))}`);
    await kare();
  }
}

/** Shows the army in front where it is by now; gives for how many seconds its march or its fight has been over. */
function ilerle(k: Yuruyen, simdi: number): number {
  if (k.kusatma) {
    kareIste();
    return (performance.now() - k.t0!) / 1000 - kusatmaSn(k.r);
  }
  const gecen = (simdi - k.t0d!) / 1000 + ekSu(k);
  k.kalan = konvoyKalan(k, simdi);
  k.gidilen = Math.min(k.r.km, (k.r.km * Math.max(0, gecen)) / k.r.saniye);
  return gecen - k.r.saniye;
}
/** Brings the army in front up to the present. */
export function onAdim(simdi: number = Date.now()): void {
  const k = M.konvoy;
  if (!k || k.diger || !yurutenMi()) return;
  const gecikme = ilerle(k, simdi);
  if (gecikme < 0) return;
  if (!k.kusatma) return vardi(k, simdi, gecikme);
  yerindenAl(k);
  void varis({ r: k.r, t: k.t0d!, onde: true, gec: false });
}
/** How long a fight in front lasts; the scene may become ready in the middle of it. */
function kusatmaSn(r: Rota): number {
  const sn = savasSn(r);
  return sn === KUSATMA_SN && !window.BVS?.hazir ? KUSATMA_ESKI_SN : sn;
}

function vardi(k: Yuruyen, simdi: number, gecikme: number): void {
  const { r } = k;
  const t = simdi - gecikme * 1000;
  yerindenAl(k);
  if (r.tur === "donus") {
    eveVardi();
    return;
  }
  const gec = gecikme > GEC_SN;
  if (!gec && savasSn(r)) {
    r.varT = performance.now();
    panelBosalt();
    const kusatan = oneKoy({ r, dostsuz: k.dostsuz, kusatma: true, t0: r.varT, t0d: t });
    seferDegisti();
    kusatmayaYaklas(r);
    savasVarMi(r);
    void kus(kusatan);
    return;
  }
  void varis({ r, t, onde: !gec, gec });
}
/** A siege whose result never came: the army counts as home again. */
export function kusatmaBirak(): void {
  const k = M.konvoy;
  if (!k?.kusatma || k.diger || performance.now() - k.t0! <= KUSATMA_BEKLE_MS) return;
  yerindenAl(k);
  seferDegisti();
  panelBosalt();
  bilgi("Savaş sonucu alınamadı: ordu kaleye döndü");
  kareIste();
}
async function kus(k: Yuruyen): Promise<void> {
  while (M.konvoy === k) {
    await kareAdimi(k);
    await kare();
  }
}
