// The live canvas: scaffolding, sparks, dust, glow and steam over buildings at work. It draws at most some 15 times a
// second while a job runs, and nothing otherwise.

import { gorunur } from "../../core/gorunur";
import type { Durum } from "../../core/tipler";
import { ortulu } from "./canli";
import { av, BINA } from "./duzen";
import { insBul } from "./formul";
import { kaymaZamani } from "./sahne";
import { durum } from "./sayfa";

type C = CanvasRenderingContext2D;

function isik(c: C, x: number, y: number, r: number, ic: string, dis: string): void {
  const g = c.createRadialGradient(x, y, 0, x, y, r);
  g.addColorStop(0, ic);
  g.addColorStop(1, dis);
  c.fillStyle = g;
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  c.fill();
}

function iskele(c: C, X: number, Y: number, r: number): void {
  const o = Y - 0.82 * r;
  c.lineCap = "round";
  for (const [renk, kalin] of [
    ["#4a2f16", 4.5],
    ["#c79a5b", 2.2],
  ] as const) {
    c.strokeStyle = renk;
    c.lineWidth = kalin;
    c.beginPath();
    for (const k of [-0.42, 0, 0.42]) {
      c.moveTo(X + k * r, Y + 2);
      c.lineTo(X + k * r, o);
    }
    for (const k of [0.34, 0.68]) {
      c.moveTo(X - 0.46 * r, Y - k * r);
      c.lineTo(X + 0.46 * r, Y - k * r);
    }
    for (const k of [-0.42, 0.42]) {
      c.moveTo(X + k * r, Y - 0.34 * r);
      c.lineTo(X, Y - 0.68 * r);
    }
    c.stroke();
  }
}

function insaatCiz(c: C, X: number, Y: number, r: number, n: number, t: number): void {
  iskele(c, X, Y, r);
  c.globalCompositeOperation = "lighter";
  for (let a = 0; a < 3; a++) {
    const z = t / 420 + 0.37 * a;
    const q = Math.floor(z);
    const f = z - q;
    const x = X + Math.sin(12.9 * q + a) * 0.34 * r;
    const y = Y - r * (0.2 + 0.5 * (0.5 * Math.sin(7.3 * q + 2 * a) + 0.5));
    isik(c, x, y, (2 + 9 * f) * n * 2.2, `rgba(255,242,176,${0.95 * (1 - f)})`, "rgba(255,154,46,0)");
  }
  c.globalCompositeOperation = "source-over";
  for (let a = 0; a < 4; a++) {
    const f = (t / 1300 + 0.25 * a) % 1;
    const renk = `rgba(205,181,138,${0.32 * (1 - f)})`;
    isik(c, X + (a - 1.5) * 0.22 * r, Y - f * 0.22 * r, (5 + 9 * f) * n * 2, renk, "rgba(205,181,138,0)");
  }
}

function egitimCiz(c: C, X: number, Y: number, r: number, n: number, t: number): void {
  const parlak = 0.16 + 0.14 * (0.5 + 0.5 * Math.sin(t / 380));
  isik(c, X, Y - 0.3 * r, 0.5 * r, `rgba(255,179,71,${parlak})`, "rgba(255,179,71,0)");
  const o = Y - 0.82 * r;
  for (let a = 0; a < 4; a++) {
    const f = (t / 2200 + 0.25 * a) % 1;
    const x = X + 0.12 * r + 5 * Math.sin(5 * f + a) * n;
    isik(
      c,
      x,
      o + 0.12 * r - f * 0.4 * r,
      (5 + 11 * f) * n * 2,
      `rgba(238,241,244,${0.4 * (1 - f)})`,
      "rgba(238,241,244,0)",
    );
  }
}

const mesgulMu = (d: Durum) => !!d.insaat?.length || Object.values(d.kuyruk).some(Boolean);

/** Between two drawings; the next frame after it makes some 15 a second. */
const ARA_MS = 58;
const EN_AZ_MS = 66;
const KAYMA_MS = 250;
/** Nothing moves here: a look now and then is enough. */
const DURGUN_MS = 400;

export function tuvalKur(): void {
  const s = document.getElementById("sahne")!;
  const tuval = document.createElement("canvas");
  tuval.id = "canlitv";
  s.prepend(tuval);
  const c = tuval.getContext("2d")!;
  let son = 0;
  /** What was drawn last time: only this is wiped, not the whole courtyard. */
  let cizilen: [x: number, y: number, en: number, boy: number][] = [];
  // Asking the page for the size while things move on it would cost a layout each time.
  let en = s.clientWidth;
  let boy = s.clientHeight;
  new ResizeObserver(([o]) => {
    en = Math.round(o!.contentRect.width);
    boy = Math.round(o!.contentRect.height);
  }).observe(s);
  const bekle = (ms: number) => setTimeout(bak, ms);
  /** Each display frame has the styles of all that moves here looked at: only who has something to draw asks for one. */
  const bak = () => {
    if (gorunur() && !ortulu() && (cizilen.length || mesgulMu(durum()))) requestAnimationFrame(canliCiz);
    else bekle(DURGUN_MS);
  };

  const canliCiz = (t: number) => {
    const kayma = t - kaymaZamani();
    if (kayma < KAYMA_MS || t - son < EN_AZ_MS) {
      bekle(kayma < KAYMA_MS ? KAYMA_MS - kayma : 0);
      return;
    }
    const d = durum();
    bekle(mesgulMu(d) ? ARA_MS : DURGUN_MS);
    son = t;
    if (tuval.width !== en || tuval.height !== boy) {
      tuval.width = en;
      tuval.height = boy;
    } else for (const kutu of cizilen) c.clearRect(...kutu);
    cizilen = [];
    const a = av();
    const n = en / a.W;
    const r = 0.25 * en * a.kat;
    for (const { kod } of BINA) {
      const [x, y] = a.yer[kod];
      const insaat = insBul(d, kod);
      if (!insaat && !d.kuyruk[kod as keyof Durum["kuyruk"]]) continue;
      (insaat ? insaatCiz : egitimCiz)(c, x * n, y * n, r, n, t);
      cizilen.push([x * n - r, y * n - 1.7 * r, 2 * r, 2.2 * r]);
    }
  };
  requestAnimationFrame(canliCiz);
}
