// Touches, mouse and wheel on the map's surface, brought to what they mean for the view.

import { altinaGeldi } from "../../shell/cift-dokunus";
import type { Nokta } from "../dunya/koordinat";
import { sinirla } from "../dunya/koordinat";
import { tuval } from "./cozunurluk";
import { Dokunus, type Emir, type Konum, Teker, UZUN_MS } from "./dokunus";
import { dokunusDene, dokunusSayilmadi, dokunusYaz } from "./dokunus-tani";
import { gezinmeDur, seviyeGit, tutuldu } from "./gezinme";
import { bakisIste, ciz } from "./kare";
import { M } from "./ortak";
import { UST } from "./ust";

/** The view follows the finger at this share of its way. */
const TUTUNMA = 0.8;
const SURTUNME = 0.91;
const DURMA = 0.03;

const dokunus = new Dokunus(() => M.gorus.dpr);
let uzunZaman = 0;
let dokunusNo = 0;
let atalet = 0;
/** The touch stopped a flight of the view, or was meant for what lay over the map: its end is no tap. */
let ucustu = false;
let kamBas = { x: 0, y: 0 };

const yerOf = (o: PointerEvent | WheelEvent): Konum => ({ x: o.clientX, y: o.clientY });
const dunya = ({ x, y }: Konum): Nokta => M.gorus.dunya(x * M.gorus.dpr, y * M.gorus.dpr);

function kamTasi(x: number, y: number): void {
  M.kam.x = x;
  M.kam.y = y;
  sinirla(M.gorus);
  M.etkilesim = Date.now();
  bakisIste();
}
function kaydir(bas: Konum, son: Konum, ilk: boolean): void {
  const { gorus, kam } = M;
  if (ilk) kamBas = { x: kam.x, y: kam.y };
  const s = gorus.ekranDuz(bas.x * gorus.dpr, bas.y * gorus.dpr);
  const p = gorus.ekranDuz(son.x * gorus.dpr, son.y * gorus.dpr);
  kamTasi(
    kamBas.x + (TUTUNMA * (s[0] - p[0])) / kam.z,
    kamBas.y + (TUTUNMA * (s[1] - p[1])) / (kam.z * gorus.mod.egik),
  );
}
/** The view glides on after a flick. */
function savur(vx: number, vy: number): void {
  let once = performance.now();
  const adim = () => {
    const simdi = performance.now();
    const dt = Math.min(40, simdi - once);
    once = simdi;
    const k = SURTUNME ** (dt / 16);
    vx *= k;
    vy *= k;
    const { kam, gorus } = M;
    kamTasi(kam.x - (vx * dt * gorus.dpr) / kam.z, kam.y - (vy * dt * gorus.dpr) / (kam.z * gorus.mod.egik));
    if (Math.hypot(vx, vy) > DURMA) atalet = requestAnimationFrame(adim);
  };
  atalet = requestAnimationFrame(adim);
}

/** A tap: out of the world view to the place that was touched, else to whatever stands there. */
function dokun(yer: Konum): void {
  const p = dunya(yer);
  if (M.gorus.dunyaMi()) return seviyeGit(2, p);
  if (UST.digerYolTik?.(yer.x * M.gorus.dpr, yer.y * M.gorus.dpr)) return;
  UST.hedefSec?.(p);
}
/** The chosen spot moves by whole steps of 4 km, drawn at most once a frame. */
let secilecek: Konum | null = null;
function uzunOynat(yer: Konum): void {
  if (!secilecek)
    requestAnimationFrame(() => {
      if (secilecek) UST.yerSecTasi?.(dunya(secilecek).map((v) => 4 * Math.round(v / 4)) as Nokta);
      secilecek = null;
    });
  secilecek = yer;
}

function yap(e: Emir | null): void {
  if (!e) return;
  if (e.is === "kaydir") kaydir(e.bas, e.son, e.ilk);
  else if (e.is === "savur") savur(e.vx, e.vy);
  else if (e.is === "seviye") seviyeGit(M.gorus.seviyeNe() + e.yon, dunya(e.orta));
  else if (e.is === "dokun") {
    if (!ucustu) dokun(e.yer);
  } else if (e.is === "uzunOynat") uzunOynat(e.yer);
  else {
    secilecek = null;
    UST.yerGoster?.(dunya(e.yer));
    if (e.is === "uzunBirak") UST.yerSecBitir?.();
    ciz();
  }
}

/** Forgets all fingers: their end may have gone to another page. */
export function girdiBirak(): void {
  clearTimeout(uzunZaman);
  cancelAnimationFrame(atalet);
  dokunus.temizle();
}

export function girdiKur(): void {
  const c = tuval();
  const teker = new Teker();
  c.addEventListener("pointerdown", (o) => {
    if (o.button > 0) return;
    cancelAnimationFrame(atalet);
    clearTimeout(uzunZaman);
    ucustu = tutuldu() || altinaGeldi(o);
    dokunus.bas(o.pointerId, yerOf(o), o.isPrimary);
    c.setPointerCapture(o.pointerId);
    const no = ++dokunusNo;
    // A busy page hears of a finger's moves late, before its next frame: only then is it certain that the finger rests.
    const uzun = () => requestAnimationFrame(() => no === dokunusNo && yap(dokunus.uzunBasildi()));
    if (dokunus.bekliyor) uzunZaman = window.setTimeout(uzun, UZUN_MS);
  });
  c.addEventListener("pointermove", (o) => {
    if (!dokunus.var(o.pointerId)) return;
    yap(dokunus.oynat(o.pointerId, yerOf(o), o.timeStamp));
    if (!dokunus.bekliyor) clearTimeout(uzunZaman);
  });
  const birak = (o: PointerEvent) => {
    if (!dokunus.var(o.pointerId)) return;
    clearTimeout(uzunZaman);
    const { tek, kaydi } = dokunus;
    const yer = yerOf(o);
    const emir = dokunus.birak(o.pointerId, yer, o.timeStamp, o.type === "pointerup");
    const kayit = { t: o.type, tek, kaydi, x: Math.round(yer.x), y: Math.round(yer.y), parmak: dokunus.sayi };
    dokunusYaz(kayit);
    if (emir?.is === "dokun" && !ucustu && !M.gorus.dunyaMi()) dokunusDene(kayit, () => yap(emir));
    else yap(emir);
    if (tek && o.type !== "pointerup") dokunusSayilmadi();
  };
  for (const olay of ["pointerup", "pointercancel", "lostpointercapture"] as const) c.addEventListener(olay, birak);
  c.addEventListener(
    "wheel",
    (o) => {
      o.preventDefault();
      const yon = teker.cevir(o.deltaY, o.timeStamp);
      if (!yon) return;
      gezinmeDur();
      seviyeGit(M.gorus.seviyeNe() + yon, dunya(yerOf(o)));
    },
    { passive: false },
  );
  // The click that follows a tap would press whatever the tap has just opened under the finger.
  c.addEventListener("touchend", (o) => o.preventDefault());
  c.addEventListener("contextmenu", (o) => o.preventDefault());
}
