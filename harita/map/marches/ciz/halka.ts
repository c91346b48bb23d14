// An army around the creature or castle that it fights: it walks out of its column into a ring, lunges in turns, breathes fire,
// waits there for the outcome, and forms the column in which it leaves.
import { arasi } from "../../../core/yardimci";
import type { Nokta } from "../../dunya/koordinat";
import { herKareCiz } from "../../engine/canli";
import { damgala } from "../../engine/damga";
import type { Sahne } from "../../engine/ressam";
import { atesCiz, efektCiz } from "../../yerler/efekt";
import type { Yuruyen } from "../kayitlar";
import { alevPuskur } from "./alev";
import { ACILMA_SN, acilma, devMi, halkadakiler, halkaYeri, LIDER_PAY, type Satir, ucanMi } from "./dizi";
import { birimCiz, type Figur } from "./figur";
import { kaleSahnesi, kaleYangini, kaleZemini } from "./kale-savas";
import { kavgaliMi, kavgaYeri, YATIK, YRT_BOY } from "./kavga-yeri";
import { dizisi, type Kolon, type KolonFiguru, kolonKur } from "./kolon";
import { eksikYaratik } from "./kolon-ciz";
import { orduSancakIcerik, sancaklariCiz } from "./kolon-ek";
import { komutanBoyu, komutanFigurCiz } from "./komutan";
import { sancakCiz } from "./sancak";
import { gorunen, type Kavga, yaratikSahnesi, yrtDost, yrtKomutan } from "./yaratik-savas";

const SONME_MS = 600;

function alevHalkasi({ g, d, simdi }: Sahne, { cx, cy, R, n, ates }: Kavga): void {
  const i = acilma(n) * ates;
  if (!i) return;
  const rx = 1.18 * R;
  const pay = 35 * d;
  const kutu = () => ({ yan: rx + pay, ust: rx * YATIK + pay, alt: rx * YATIK + pay });
  g.save();
  g.globalAlpha = i;
  damgala(g, cx, cy, `alev|${rx}|${d}`, kutu, (c) => {
    c.globalAlpha = 0.55;
    c.strokeStyle = "#ff6a10";
    c.lineWidth = 5 * d;
    c.shadowColor = "#ff3a00";
    c.shadowBlur = 14 * d;
    c.beginPath();
    c.ellipse(0, 0, rx, rx * YATIK, 0, 0, 7);
    c.stroke();
  });
  g.restore();
  for (let j = 0; j < 16; j++) {
    const a = (j / 16) * 2 * Math.PI;
    const boy = R * (0.34 + 0.06 * Math.sin(2.3 * j));
    atesCiz(g, cx + Math.cos(a) * rx, cy + Math.sin(a) * rx * YATIK, boy, simdi + 173 * j, 0.9 * i);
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

// Between column and ring

interface HalkaYeri {
  aci: number;
  uzak: number;
  /** Lunging, so his feet move. */
  atilir: boolean;
}
/** On the way from a column (`w` 0) round the middle into the ring (1), always on his own side. */
function arada({ cx, cy, f }: Kavga, { x, y }: { x: number; y: number }, h: HalkaYeri, w: number): Nokta {
  const [dx, dy] = [x - cx, (y - cy) / YATIK];
  const fark = Math.atan2(dy, dx) - f;
  const aci = h.aci * w + (f + Math.atan2(Math.sin(fark), Math.cos(fark))) * (1 - w);
  const uzak = h.uzak * w + Math.hypot(dx, dy) * (1 - w);
  return [cx + Math.cos(aci) * uzak, cy + Math.sin(aci) * uzak * YATIK];
}

/** A name for each figure that it keeps when others fall: the third of the rams, the leader. */
function adlar(figurler: readonly KolonFiguru[]): Map<string, KolonFiguru> {
  const say = new Map<string, number>();
  return new Map(
    figurler
      .toSorted((a, b) => a.no - b.no)
      .map((f) => {
        const ne = f.sancak ? "sancak" : f.tur;
        const no = say.get(ne) ?? 0;
        say.set(ne, no + 1);
        return [`${ne}${no}`, f];
      }),
  );
}

interface HalkaFiguru extends Figur {
  yurur: boolean;
}
/** Those of the column that have a place in the ring, on their way there or back; the others fade. */
function figurleri(gelen: Kolon, giden: Kolon | undefined, k: Kavga): HalkaFiguru[] {
  const hepsi = adlar(gelen.figurler);
  const secilen = halkadakiler([...hepsi].flatMap(([ad, f]) => (f.sancak ? [] : [ad])));
  const yerler = new Map(
    secilen.map((ad, j): [string, HalkaYeri] => {
      const [aci, pay] = halkaYeri(j, secilen.length, k.bitti ? ACILMA_SN : k.n, k.f);
      return [ad, { aci, uzak: k.R * pay, atilir: !!j && pay < 1 }];
    }),
  );
  const { w, opak } = k;
  const kolon = giden ? adlar(giden.figurler) : hepsi;
  const adim = giden ? -0.04 : 0.04;
  return [...new Set([...kolon.keys(), ...secilen])].flatMap((ad, no): HalkaFiguru[] => {
    const [f, h] = [kolon.get(ad), yerler.get(ad)];
    if (!f) {
      const eski = hepsi.get(ad)!;
      const [x, y] = arada(k, eski, h!, 1); // he fell
      return w ? [{ ...eski, no, x, y, opak: w * opak, yurur: false }] : [];
    }
    if (!h) return w < 1 ? [{ ...f, no, opak: (1 - w) * (f.opak ?? 1) * opak, yurur: true }] : [];
    const [x, y] = arada(k, f, h, w);
    const yurur = w > 0 && w < 1;
    const [sx, sy] = yurur ? arada(k, f, h, arasi(w + adim, 0, 1)) : [k.cx, k.cy];
    const acik = Math.max(w, f.opak ?? 1) * opak;
    return [{ ...f, no, x, y, opak: acik, aci: w ? Math.atan2(sy - y, sx - x) : f.aci, yurur: yurur || h.atilir }];
  });
}

// The two kinds of fight

function figurCiz(s: Sahne, f: HalkaFiguru, px: number): void {
  birimCiz(s, f, px, f.yurur || ucanMi(f.tur) ? s.simdi : 0, false);
}

function yaratikCevresi(s: Sahne, y: Yuruyen, gelen: Kolon, giden: Kolon | undefined, k: Kavga, px: number): void {
  const figurler = figurleri(gelen, giden, k);
  const dost = figurler.find((f) => f.tur === "yoldas");
  const yeri = (kolon?: Kolon) => kolon?.figurler.find((f) => f.tur === "yoldas");
  alevHalkasi(s, k);
  if (!y.bitti) eksikYaratik(s, y.r);
  for (const f of figurler.sort((p, q) => p.y - q.y)) if (f !== dost) figurCiz(s, f, px);
  if (dost) yrtDost(s, { ...dost, benim: !y.diger }, yeri(gelen) ?? dost, yeri(giden), k, px);
  if (gelen.kom) yrtKomutan(s, gelen.kom, giden?.kom, k);
  if (k.bitti) return;
  for (const f of figurler) if (f.tur === "ari") ariAtesi(s, f, k, px);
  yaratikSahnesi(s, k);
}

function sancaklar({ g, d, simdi }: Sahne, y: Yuruyen, { cx, cy, R, w, f, opak }: Kavga, px: number): void {
  g.save();
  g.globalAlpha = w * opak;
  for (const [i, icerik] of orduSancakIcerik({ y }).entries()) {
    const aci = f + (i ? 0.55 : -0.55) * w;
    const [x, yy] = [cx + Math.cos(aci) * 1.22 * R, cy + Math.sin(aci) * 0.76 * R];
    sancakCiz(g, x, yy, 60 * px, { renk: y.diger?.renk ?? "#ff4d5e", t: simdi / 1000 + i, icerik, d });
  }
  g.restore();
}
const HOP_SN = 2.4;
/** The commander stays beside the leader, and jumps for joy of battle. */
function komutani(gelen: Kolon, giden: Kolon | undefined, k: Kavga, px: number) {
  const kom = giden?.kom ?? gelen.kom;
  const [lider] = gelen.figurler;
  if (!kom || !lider) return undefined;
  const b = 0.5 * lider.boy * px * (devMi(lider.tur) ? 0.62 : 1);
  const [dx, dy] = [Math.cos(k.f) * LIDER_PAY * k.R, Math.sin(k.f) * LIDER_PAY * k.R * YATIK];
  const pay = 1 - b / Math.hypot(dx, dy); // between him and the castle
  const [x, y] = [k.cx + dx * pay, k.cy + dy * pay + 0.4 * b];
  const t = k.n % HOP_SN;
  const hop = k.w === 1 && !k.bitti && t < 0.45 ? 0.22 * 2 * b * Math.sin((Math.PI * t) / 0.45) : 0;
  const ara = (a: number, c: number) => a + (c - a) * k.w;
  const aci = k.w === 1 ? Math.atan2(k.cy - y, k.cx - x) : kom.aci;
  const boy = kom.boy * ara(1, komutanBoyu(gelen.kom ?? kom) / komutanBoyu(kom)); // the giants don't walk home with him
  return { ...kom, boy, x: ara(kom.x, x), y: ara(kom.y, y), aci, hop, opak: gorunen(k, kom) };
}
function kaleCevresi(s: Sahne, y: Yuruyen, gelen: Kolon, giden: Kolon | undefined, k: Kavga, px: number): void {
  // The castle is painted already: who stands behind its walls can't be seen.
  const ust = k.kale!.govde.y0;
  const arkada = (f: Figur) => ust < f.y && f.y < k.cy && Math.abs(f.x - k.cx) < 0.55 * k.c;
  const figurler = figurleri(gelen, giden, k).filter((f) => !arkada(f));
  kaleZemini(s, k);
  if (!k.bitti || !y.r.zafer) kaleYangini(s, k); // a castle that has fallen burns on by itself
  let kom = komutani(gelen, giden, k, px);
  const T = k.w < 1 ? s.simdi : 0;
  for (const f of figurler.sort((p, q) => p.y - q.y)) {
    if (kom && kom.y < f.y) {
      komutanFigurCiz(s, kom, T);
      kom = undefined;
    }
    figurCiz(s, f, px);
  }
  if (kom) komutanFigurCiz(s, kom, T);
  if (!k.bitti) efektCiz(s.g, "savas", [k.cx, k.cy + 0.45 * k.R, 2.3 * k.R], s.simdi / 2, Math.min(0.35, k.n / 2));
  sancaklar(s, y, k, px);
  if (k.bitti) return;
  for (const f of figurler) if (f.tur === "ari") ariAtesi(s, f, k, px);
  kaleSahnesi(s, k);
}

/** The formation with which a fight began: losses show when it is over. */
const saflar = new WeakMap<Yuruyen["r"], readonly Satir[]>();
function safi(y: Yuruyen): readonly Satir[] {
  let dizi = saflar.get(y.r);
  if (!dizi) {
    dizi = dizisi(y);
    saflar.set(y.r, dizi);
  }
  return dizi;
}
const ZAMAN = { kusatma: undefined, ciz: undefined };

/** False when the map shows nothing at the place of this fight. */
export function kusatmaCiz(s: Sahne, y: Yuruyen): boolean {
  const { r, t0 = s.simdi, sonT = Number.POSITIVE_INFINITY } = y;
  const bitti = y.bitti ?? (s.simdi > sonT - SONME_MS ? { t: sonT - SONME_MS } : undefined);
  const gelen = kolonKur(s, { ...y, ...ZAMAN, gidilen: r.km, kalan: 0, t0d: 0 }, safi(y));
  const yer = kavgaYeri(s, r, gelen.birim);
  if (!yer) return false;
  herKareCiz();
  const n = Math.max(0, (s.simdi - t0) / 1000);
  const { yol, cikis = 0 } = y.bitti ?? {};
  const toplanir = !!yol && cikis - s.simdi < 1000 * ACILMA_SN;
  const giden = toplanir
    ? kolonKur(s, { r: yol, dostsuz: y.dostsuz, gidilen: 0, kalan: yol.saniye, t0d: Date.now() })
    : undefined;
  const k: Kavga = {
    ...yer,
    n,
    w: toplanir ? acilma((cikis - s.simdi) / 1000) : acilma(n),
    bitti: !!bitti,
    ates: bitti ? arasi(1 - (s.simdi - bitti.t) / SONME_MS, 0, 1) : 1,
    opak: arasi(Math.min((sonT - s.simdi) / SONME_MS, y.belirir ? (s.simdi - t0) / SONME_MS : 1), 0, 1),
  };
  const px = (kavgaliMi(r) ? YRT_BOY : 1) * gelen.birim;
  (kavgaliMi(r) ? yaratikCevresi : kaleCevresi)(s, y, gelen, giden, k, px);
  s.g.globalAlpha = (1 - k.w) * k.opak;
  if (k.w < 1) sancaklariCiz(s, giden ?? gelen);
  s.g.globalAlpha = 1;
  return true;
}
