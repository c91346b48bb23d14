// An army around the creature that it fights: it fans out into a ring, lunges in turns and breathes fire.
import { efektCiz } from "../../engine/efekt";
import { etkBoy, yaratikBoy } from "../../engine/nesne-boy";
import type { Nokta, Yuruyen } from "../../engine/ortak";
import type { Sahne } from "../../engine/ressam";
import { alevPuskur } from "./alev";
import { ACILMA_SN, acilma, devMi, duzen, halkadakiler, halkaYeri, type Satir, ucanMi } from "./dizi";
import { ekranYolu } from "./ekran-yolu";
import { birimCiz, type Figur } from "./figur";
import { bvKareBasla, KARE } from "./kare";
import { orduBoyu, YRT_BOY } from "./kolon";
import { konvoyKomutan } from "./komutan";
import { type Kavga, yaratikSahnesi, yrtDost, yrtDostVar, yrtKomutan } from "./yaratik-savas";

/** The ground lies flat: circles on it are ellipses. */
const YATIK = 0.62;
/** A creature that the map does not know is fought as one of this level. */
const SEVIYE = 10;

function alevHalkasi({ g, d, simdi }: Sahne, { cx, cy, R, n }: Kavga): void {
  const i = acilma(n);
  const rx = 1.18 * R;
  g.save();
  g.globalAlpha = 0.55 * i;
  g.strokeStyle = "#ff6a10";
  g.lineWidth = 5 * d;
  g.shadowColor = "#ff3a00";
  g.shadowBlur = 14 * d;
  g.beginPath();
  g.ellipse(cx, cy, rx, rx * YATIK, 0, 0, 7);
  g.stroke();
  g.restore();
  for (let j = 0; j < 16; j++) {
    const a = (j / 16) * 2 * Math.PI;
    const boy = R * (0.34 + 0.06 * Math.sin(2.3 * j));
    efektCiz(g, "ates", cx + Math.cos(a) * rx, cy + Math.sin(a) * rx * YATIK, boy, simdi + 173 * j, "lighter", 0.9 * i);
  }
}

const ARI_SN = 1.7;
function ariAtesi({ g, simdi }: Sahne, f: Figur, { cx, cy, R, n }: Kavga, px: number): void {
  const j = f.no;
  const t = (n - ACILMA_SN + 0.53 * j) / ARI_SN;
  const [kez, pay] = [Math.floor(t), t - Math.floor(t)];
  if (n < ACILMA_SN || pay > 0.55) return;
  const boy = f.boy * px;
  const agiz: Nokta = [f.x + Math.sign(Math.cos(f.aci)) * 0.4 * boy, f.y - 9 * px - 0.62 * boy];
  const hedef: Nokta = [cx + 0.15 * R * Math.sin(7.1 * kez + j), cy - 0.12 * R];
  alevPuskur(g, agiz, hedef, { t: pay / 0.55, boy: 0.14 * boy, simdi, tohum: 31 * j + kez });
}

function kavgaKur(s: Sahne, y: Yuruyen, px: number): Kavga | null {
  const { gorus, simdi } = s;
  const { r, h, t0 = simdi, a = 0 } = y;
  const hedef = r.yaratik ?? r.etk;
  if (!hedef) return null;
  const sv = r.yaratik?.sv || h?.seviye || SEVIYE;
  const c = r.etk ? etkBoy(gorus, !!r.etk.resimli) : yaratikBoy(gorus, sv);
  const [cx, cy] = gorus.zeminEkran(hedef.o);
  const R = 1.3 * Math.max(78 * px, 44 * gorus.olcek(), (r.etk ? 0.7 : 0.85) * c);
  return { cx, cy, R, n: Math.max(0, (simdi - t0) / 1000), f: a + Math.PI, o: hedef.o, sv, c };
}

/** False when this is no fight against a creature. */
export function kavgaCiz(s: Sahne, y: Yuruyen): boolean {
  const dizi = duzen(y).filter(([t]) => t !== "yoldas" || !y.dostsuz);
  const px = YRT_BOY * orduBoyu(s, dizi, ekranYolu(s, y.r).boy).n;
  const k = kavgaKur(s, y, px);
  if (!k) return false;
  bvKareBasla();
  if (!y.diger) window.bvSavasAn = s.simdi;
  alevHalkasi(s, k);

  const { cx, cy, R, n, f } = k;
  const secilen = halkadakiler<Satir>(dizi);
  const figurler = secilen.map(([tur, , , boy], no): Figur => {
    const [aci, pay] = halkaYeri(no, secilen.length, n, f);
    const [x, yy] = [cx + Math.cos(aci) * R * pay, cy + Math.sin(aci) * R * pay * YATIK];
    return { tur, x, y: yy, boy, no, aci: Math.atan2(cy - yy, cx - x), renk: y.diger?.renk, benim: !y.diger };
  });
  const lider = figurler[0]!;
  const dost = lider.tur === "yoldas" && yrtDostVar("yoldas") ? lider : undefined;
  for (const x of [...figurler].sort((p, q) => p.y - q.y)) {
    if (x === dost) continue; // he steps out
    const durur = n >= ACILMA_SN && !ucanMi(x.tur);
    birimCiz(s, x, px, durur ? 0 : s.simdi, false);
  }
  for (const x of figurler) if (x.tur === "ari") ariAtesi(s, x, k, px);
  if (dost) yrtDost(s, { ...dost, benim: !y.diger }, k, px);
  const buyuk = devMi(lider.tur) && KARE.has(lider.tur);
  const b = lider.boy * px * (buyuk ? 0.62 : 1);
  yrtKomutan(s, konvoyKomutan(y), { ...lider, b, buyuk, dx: Math.cos(lider.aci), dy: Math.sin(lider.aci) }, k);
  yaratikSahnesi(s, k);
  return true;
}
