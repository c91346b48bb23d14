// Mountains and trees of the ground. Each stands where a number of its grid square and the land's class put it, so every
// painting of a place shows the same ones.
import type { Gorus, Nokta } from "../dunya/koordinat";
import { DAG_ARALIK, dagHucre, KAR, SIK_ORMAN, type SinifIzgara, sinifBul } from "../dunya/sinif";
import { sinPay } from "../dunya/tohum";
import { type Firca, type Resim, yuzeyAc } from "../engine/yuzey";

/** An ellipse on the screen in which no tree grows: the world point in it, its half axes, how far below the point it lies. */
export interface Bosluk {
  x: number;
  y: number;
  rx: number;
  ry: number;
  asagi: number;
  /** Castles give their trees back when they leave. */
  kale?: boolean;
}
interface Bitkiler {
  sinif: SinifIzgara;
  dag: Resim[];
  agac: Resim[];
  colAgac: Resim[];
  karAgac: Resim[];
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
      if (!kaleli) sonuc.push([d.wy, () => c.drawImage(im, x, y, en, boy)]);
    }
  return sonuc.sort((a, b) => a[0] - b[0]);
}

const AGAC_KM = 3;
const AGAC_EN_COK = 6000;
/** Share of the spots with trees: everywhere in dense forest, in forest, here and there on open land. */
const AGACLI: Record<number, number> = { [SIK_ORMAN]: 2, 3: 0.9, 4: 0.024, 5: 0.008 };
const [COL, TUNDRA] = [7, 8];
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
): void {
  c.imageSmoothingQuality = "high";
  const sira = daglar(c, gorus, b, kaleler);
  let k = 0;
  agaclariCiz(c, gorus, b, bosluklar, (y) => {
    while (k < sira.length && sira[k]![0] <= y) sira[k++]![1]();
  });
  while (k < sira.length) sira[k++]![1]();
}

function agaclariCiz(
  c: Firca,
  gorus: Gorus,
  b: Bitkiler,
  bosluklar: readonly Bosluk[],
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

  const ze = kam.z * mod.egik;
  const yakin = bosluklar.filter((k) => {
    const [x, y] = gorus.ekran([k.x, k.y]);
    return (
      x + k.rx > -2 * boy0 &&
      x - k.rx < W + 2 * boy0 &&
      y + k.asagi + k.ry > -2 * boy0 &&
      y + k.asagi - k.ry < H + 2.5 * boy0
    );
  });
  const bosta = ([x, y]: Nokta) =>
    yakin.some((k) => (((x - k.x) * kam.z) / k.rx) ** 2 + (((y - k.y) * ze - k.asagi) / k.ry) ** 2 < 1);
  const dik = (im: Resim, p: Nokta, boy: number, golgeli: boolean) => {
    const en = (im.width / im.height) * boy;
    const [x, y] = gorus.ekran(p);
    if (golgeli) c.drawImage(golge(), x + 0.1 * en - 0.36 * en, y - 0.02 * boy - 0.07 * boy, 0.72 * en, 0.14 * boy);
    c.drawImage(im, x - en / 2, y - boy, en, boy);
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
      const boy = boy0 * (0.75 + 0.45 * (ozel ? s : o));
      if (!bosta(p)) dik(liste[Math.floor(997 * s) % liste.length]!, p, boy, true);
      if (sinif === SIK_ORMAN) {
        const p2: Nokta = [p[0] + 0.5 * aralik, p[1] + 0.5 * aralik];
        if (!bosta(p2)) dik(b.agac[Math.floor(991 * o) % b.agac.length]!, p2, boy, false);
      }
      if (++sayi >= AGAC_EN_COK) return;
    }
  }
}
