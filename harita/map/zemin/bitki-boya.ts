// What grows and rises on the ground: mountains, the groups of the open country, single trees. Each stands where a number of its
// grid square and the land's class put it, so every painting of a place shows the same ones.
import type { Gorus, Nokta } from "../dunya/koordinat";
import { COL, DAG_ARALIK, dagHucre, KAR, SIK_ORMAN, type SinifIzgara, sinifBul, TUNDRA } from "../dunya/sinif";
import { sinPay } from "../dunya/tohum";
import { mipKare, resimCiz } from "../engine/boylar";
import { type Firca, type Resim, yuzeyAc } from "../engine/yuzey";
import { type Bosluk, doluMu, type Elips, ekrandakiler } from "./bosluk";
import { dunyaSimgeleri } from "./dunya-boya";
import type { Akis, Izler } from "./irmak-boya";
import { denizeYakin, type KirResimleri, kirGorunur, kirNesneleri } from "./kir-boya";

interface Bitkiler {
  sinif: SinifIzgara;
  dag: Resim[];
  agac: Resim[];
  colAgac: Resim[];
  karAgac: Resim[];
  kir: KirResimleri;
}

const DAG_KM = 22;
/** The share of a mountain's picture below its point. */
const DAG_ALT = 0.15;
/** How near to a mountain's picture no castle may stand, in km: else the mountain is left out. */
const DAG_KALE = 4;

/** Mountains of the view, the farthest first: their row in the world, and how to draw them. */
function daglar(c: Firca, gorus: Gorus, { dag, sinif }: Bitkiler, kaleler: readonly Nokta[]): [number, () => void][] {
  const { W, H, dpr, kam } = gorus;
  const n = DAG_KM * kam.z;
  if (n < 14 * dpr || !dag.length) return [];
  const [x0, y0] = gorus.dunya(-n, -0.3 * n);
  const [x1, y1] = gorus.dunya(W + n, H + 1.4 * n);
  const [i0, j0] = [Math.floor(x0 / DAG_ARALIK), Math.floor(y0 / DAG_ARALIK)];
  const [i1, j1] = [Math.ceil(x1 / DAG_ARALIK), Math.ceil(y1 / DAG_ARALIK)];
  if ((i1 - i0 + 1) * (j1 - j0 + 1) > 20_000) return [];
  const sonuc: [number, () => void][] = [];
  for (let j = j0; j <= j1; j++)
    for (let i = i0; i <= i1; i++) {
      const d = dagHucre(sinif, i, j);
      if (!d) continue;
      const im = dag[Math.floor(991 * d.r2) % dag.length]!;
      const boy = n * (0.85 + 0.7 * d.r);
      const en = (im.width / im.height) * boy;
      const [dx, dy] = gorus.ekran([d.wx, d.wy]);
      const [x, y] = [dx - en / 2, dy - (1 - DAG_ALT) * boy];
      const pay = DAG_KALE * kam.z;
      const kaleli = kaleler.some((k) => {
        const [kx, ky] = gorus.ekran(k);
        return kx > x - pay && kx < x + en + pay && ky > y && ky < y + boy + pay;
      });
      if (!kaleli) sonuc.push([d.wy, () => c.drawImage(mipKare(im, boy), x, y, en, boy)]);
    }
  return sonuc.sort((a, b) => a[0] - b[0]);
}

const AGAC_KM = 3;
const AGAC_EN_COK = 6000;
/** Share of the spots with trees: everywhere in dense forest, in forest, here and there on open land. */
const AGACLI: Record<number, number> = { [SIK_ORMAN]: 2, 3: 0.9, 4: 0.024, 5: 0.008 };
/** Woods end in patches; dense forest fills more of the land than forest. */
const KORU: Record<number, number> = { 3: -0.2, [SIK_ORMAN]: -0.107 };

let golgeResmi: Resim | undefined;
function golge(): Resim {
  if (golgeResmi) return golgeResmi;
  const c = yuzeyAc(64, 16);
  c.fillStyle = "rgba(8,22,10,.28)";
  c.ellipse(32, 8, 32, 8, 0, 0, 2 * Math.PI);
  c.fill();
  golgeResmi = c.canvas;
  return golgeResmi;
}

/** From the back to the front, so that a mountain hides the woods behind it and not those before it. */
export function bitkileriCiz(
  c: Firca,
  gorus: Gorus,
  b: Bitkiler,
  kaleler: readonly Nokta[],
  bosluklar: readonly Bosluk[],
  izler: Izler,
): void {
  c.imageSmoothingQuality = "high";
  if (!kirGorunur(gorus)) return dunyayiSusle(c, gorus, b);
  const kir = kirNesneleri(c, gorus, b.kir, b.sinif, bosluklar, izler);
  for (const k of kir) if (k.yassi) k.ciz();
  const sira = daglar(c, gorus, b, kaleler);
  for (const k of kir) if (!k.yassi) sira.push([k.y, k.ciz]);
  sira.sort((p, q) => p[0] - q[0]);
  let k = 0;
  const dolu = [...ekrandakiler(gorus, bosluklar, 4 * AGAC_KM * gorus.kam.z), ...kir.map((n) => n.yer)];
  for (const [x, y] of izler.yollar.flat()) dolu.push({ x, y, rx: 1.2 * gorus.kam.z, ry: 0.8 * gorus.kam.z });
  agaclariCiz(c, gorus, b, dolu, izler.dalgasi, (y) => {
    while (k < sira.length && sira[k]![0] <= y) sira[k++]![1]();
  });
  while (k < sira.length) sira[k++]![1]();
}

function dunyayiSusle(c: Firca, gorus: Gorus, { sinif, dag, kir, colAgac, karAgac }: Bitkiler): void {
  const orman = kir.koru.slice(0, 3);
  dunyaSimgeleri(c, gorus, sinif, [
    null,
    [karAgac, 7, 0.1],
    [dag, 34, 0.6],
    [orman, 21, 0.5],
    [orman, 17, 0.12],
    [kir.cali, 13, 0.15],
    [orman, 23, 0.8],
    [colAgac, 9, 0.16],
    [karAgac, 9, 0.5],
  ]);
}

function agaclariCiz(
  c: Firca,
  gorus: Gorus,
  b: Bitkiler,
  /** Where none stands. */
  dolu: readonly Elips[],
  dalgasi: Akis,
  /** Called with each row of the world that the trees reach. */
  satirda: (y: number) => void,
): void {
  const { W, H, dpr, kam, mod } = gorus;
  const boy0 = AGAC_KM * kam.z;
  if (boy0 < 9 * dpr || !b.agac.length) return;
  const aralik = Math.max(1.2, Math.sqrt((W * H) / (kam.z ** 2 * mod.egik) / 1400));
  const [x0, y0] = gorus.dunya(-boy0, -boy0);
  const [x1, y1] = gorus.dunya(W + boy0, H + 1.5 * boy0);
  const [i0, j0] = [Math.floor(x0 / aralik), Math.floor(y0 / aralik)];
  const [i1, j1] = [Math.ceil(x1 / aralik), Math.ceil(y1 / aralik)];
  if ((i1 - i0 + 1) * (j1 - j0 + 1) > 90_000) return;

  const dik = (im: Resim, [x, y]: Nokta, boy: number, golgeli: boolean) => {
    if (doluMu(dolu, x, y)) return;
    const en = (im.width / im.height) * boy;
    if (golgeli) resimCiz(c, golge(), { x: x - 0.26 * en, y: y - 0.09 * boy, w: 0.72 * en, h: 0.14 * boy });
    resimCiz(c, im, { x: x - en / 2, y: y - boy, w: en, h: boy });
  };

  let sayi = 0;
  for (let j = j0; j <= j1; j++) {
    satirda(j * aralik);
    for (let i = i0; i <= i1; i++) {
      if (sinPay(12.9898 * i + 78.233 * j) > 1 / 7) continue;
      const o = sinPay(127.1 * i + 311.7 * j);
      const s = sinPay(269.5 * i + 183.3 * j);
      const p: Nokta = [(i + 0.8 * o) * aralik, (j + 0.8 * s) * aralik];
      const sinif = sinifBul(b.sinif, ...p);
      const ozel =
        sinif === COL && o < 0.012
          ? b.colAgac
          : (sinif === TUNDRA && o < 0.05) || (sinif === KAR && o < 0.01)
            ? b.karAgac
            : null;
      if (ozel ? !ozel.length : o >= (AGACLI[sinif] ?? 0)) continue;
      const koru = KORU[sinif];
      if (koru !== undefined) {
        const f = Math.sin(0.031 * p[0] + 2 * Math.sin(0.023 * p[1])) * Math.sin(0.029 * p[1] - 0.011 * p[0]);
        if (f > koru) continue;
      }
      const liste = ozel ?? b.agac;
      const [x, y] = gorus.ekran(p);
      if (Math.abs(dalgasi(x, y)) < 0.03 || denizeYakin(b.sinif, ...p, 3, 3)) continue;
      const boy = boy0 * (0.75 + 0.09 * Math.round(5 * (ozel ? s : o))); // few sizes: their copies are kept
      dik(liste[Math.floor(997 * s) % liste.length]!, [x, y], boy, true);
      if (sinif === SIK_ORMAN) {
        const p2: Nokta = [p[0] + 0.5 * aralik, p[1] + 0.5 * aralik];
        dik(b.agac[Math.floor(991 * o) % b.agac.length]!, gorus.ekran(p2), boy, false);
      }
      if (++sayi >= AGAC_EN_COK) return;
    }
  }
}
