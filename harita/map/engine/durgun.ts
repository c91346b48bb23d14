// The still layer: land and whatever stands on it, painted once. While the view moves, only the strip that comes in is
// painted: a map of hundreds of castles slides as lightly as an empty one. The layer is as large as the surface and wraps
// around at its edges: each pixel of the world keeps its place in it, and what comes in at one side takes the place of what
// left at the other.
import { camF, camS, type Gorus, type Kutu } from "../dunya/koordinat";
import { M } from "./ortak";
import type { Ressam, Sahne } from "./ressam";
import { soldur } from "./solma";

type Dene = (r: Ressam, is: () => void) => void;
type Parca = Pick<Sahne, "x0" | "y0" | "x1" | "y1">;

let resim: CanvasRenderingContext2D | undefined;
let yassi: CanvasRenderingContext2D | undefined;
/** What the layer shows: zoom, and the pixel of the world's zero. Without it all is painted. */
let duran: { z: number; ox: number; oy: number; liste: string } | null = null;
let bozuk: Kutu[] = [];

let no = 0;
/** Another number whenever what stands on the map may have changed: layouts are kept by it. */
export const durgunNo = (): number => no;

/** The layer is out of date: all of it, or what shows one box of the world. */
export function durgunBoz(kutu?: Kutu): void {
  if (!kutu) {
    duran = null;
    no++;
  } else if (duran) bozuk.push(kutu);
}

function tuvalYap(eski: CanvasRenderingContext2D | undefined, { W, H }: Gorus): CanvasRenderingContext2D {
  if (eski?.canvas.width === W && eski.canvas.height === H) return eski;
  const c = document.createElement("canvas");
  c.width = W;
  c.height = H;
  return c.getContext("2d", { alpha: false })!;
}

/** What fades in with the next painting: all of it, or boxes of the world. */
let solacak: Kutu[] | "hepsi" = [];
/** The same as `durgunBoz`, and the new picture fades in. */
export function durgunSoldur(kutular?: readonly Kutu[]): void {
  if (!kutular) durgunBoz();
  for (const k of kutular ?? []) durgunBoz(k);
  solacak = !kutular || solacak === "hepsi" ? "hepsi" : [...solacak, ...kutular];
}
/** What the surface showed last. */
let gorunen: { z: number; ox: number; oy: number } | null = null;

/** The strips of the surface that a move by (dx, dy) uncovers. */
export function seritler(W: number, H: number, dx: number, dy: number): Parca[] {
  const p: Parca[] = [];
  if (dy) p.push(dy > 0 ? { x0: 0, y0: 0, x1: W, y1: dy } : { x0: 0, y0: H + dy, x1: W, y1: H });
  const [y0, y1] = dy > 0 ? [dy, H] : [0, H + dy];
  if (dx) p.push(dx > 0 ? { x0: 0, y0, x1: dx, y1 } : { x0: W + dx, y0, x1: W, y1 });
  return p;
}

/** Where the pieces of the surface lie in the layer: each is shifted by (dx, dy). `ox`, `oy`: the pixel of the world's zero. */
export function sarim(W: number, H: number, ox: number, oy: number): (Parca & { dx: number; dy: number })[] {
  const [sx, sy] = [((ox % W) + W) % W, ((oy % H) + H) % H];
  const yatay = [
    { x0: 0, x1: sx, dx: W - sx },
    { x0: sx, x1: W, dx: -sx },
  ];
  const dikey = [
    { y0: 0, y1: sy, dy: H - sy },
    { y0: sy, y1: H, dy: -sy },
  ];
  return yatay.flatMap((x) => dikey.map((y) => ({ ...x, ...y }))).filter((p) => p.x0 < p.x1 && p.y0 < p.y1);
}
const kesisim = (a: Parca, b: Parca): Parca => ({
  x0: Math.max(a.x0, b.x0),
  y0: Math.max(a.y0, b.y0),
  x1: Math.min(a.x1, b.x1),
  y1: Math.min(a.y1, b.y1),
});

/** The "3B" camera: the flat ground, row by row, narrower and flatter towards the top. */
function egilt(g: CanvasRenderingContext2D, kaynak: HTMLCanvasElement, h: number): void {
  const { width: W, height: H } = kaynak;
  const adim = Math.max(6, Math.round(H / 180));
  g.imageSmoothingQuality = "medium";
  for (let n = 0; n < H; n += adim) {
    const o = Math.min(H, n + adim);
    const ek = o < H ? 1 : 0; // one row over the next strip hides the seam
    const [y0, y1] = [H * camF(n / H, h), H * camF(o / H, h)];
    const en = W * camS((n + o) / 2 / H, h);
    g.drawImage(kaynak, 0, n, W, o - n + ek, (W - en) / 2, y0, en, y1 - y0 + ek);
  }
}

/** Brings the layer up to date and copies it to the surface; true when all of it was painted. */
export function durgunBoya(s: Sahne, zemin: Ressam[], durgun: Ressam[], dene: Dene): boolean {
  const { gorus } = s;
  const { W, H, kam, mod } = gorus;
  const hepsi: Parca = { x0: 0, y0: 0, x1: W, y1: H };
  const eski = resim;
  resim = tuvalYap(resim, gorus);
  if (resim !== eski) duran = null;

  const [x, y] = gorus.sifir();
  // With perspective nothing keeps its form while it moves: the layer is painted whole, and lies as it is shown.
  const [ox, oy] = gorus.duz ? [Math.round(x), Math.round(y)] : [x, y];
  const yerler = gorus.duz ? sarim(W, H, ox, oy) : sarim(W, H, 0, 0);

  const boya = (g: CanvasRenderingContext2D, p: Parca, kaydir: [number, number], ressamlar: Ressam[], bakis: Gorus) => {
    const parca = { ...s, ...p, g, gorus: bakis };
    for (const r of ressamlar) {
      g.save();
      g.translate(...kaydir);
      g.beginPath();
      g.rect(p.x0, p.y0, p.x1 - p.x0, p.y1 - p.y0);
      g.clip();
      g.lineJoin = g.lineCap = "round";
      dene(r, () => r.ciz?.(parca));
      g.restore();
    }
  };
  const parcaBoya = (istenen: Parca) => {
    for (const yer of yerler) {
      const p = kesisim(istenen, yer);
      if (p.x0 >= p.x1 || p.y0 >= p.y1) continue;
      const basi = performance.now();
      if (gorus.duz) boya(resim!, p, [yer.dx, yer.dy], zemin, gorus);
      else {
        yassi = tuvalYap(yassi, gorus);
        boya(yassi, p, [0, 0], zemin, gorus.duzlestir());
        egilt(resim!, yassi.canvas, mod.h);
      }
      M.olcu.zemin = performance.now() - basi;
      boya(resim!, p, [yer.dx, yer.dy], durgun, gorus);
    }
  };

  const ekrana = (k: Kutu): Parca => {
    const [x0, y0] = gorus.ekran([k.x0, k.y0]);
    const [x1, y1] = gorus.ekran([k.x1, k.y1]);
    return kesisim({ x0: Math.floor(x0), y0: Math.floor(y0), x1: Math.ceil(x1), y1: Math.ceil(y1) }, hepsi);
  };
  if (solacak.length && gorus.duz && gorunen?.z === kam.z && !M.gecis) {
    const [kx, ky] = [ox - gorunen.ox, oy - gorunen.oy];
    const vardi = kesisim(hepsi, { x0: kx, y0: ky, x1: W + kx, y1: H + ky });
    const parcalar = (solacak === "hepsi" ? [hepsi] : solacak.map(ekrana)).map((p) => kesisim(p, vardi));
    soldur(parcalar, [kx, ky], kam.z, [x, y]);
  }
  solacak = [];
  gorunen = { z: kam.z, ox, oy };

  const liste = [...zemin, ...durgun].map((r) => r.ad).join();
  const [dx, dy] = duran ? [ox - duran.ox, oy - duran.oy] : [0, 0];
  const butun =
    duran?.z !== kam.z ||
    duran.liste !== liste ||
    Math.abs(dx) > W / 2 ||
    Math.abs(dy) > H / 2 ||
    (!gorus.duz && (dx !== 0 || dy !== 0 || bozuk.length > 0));
  const parcalar = butun ? [hepsi] : [...seritler(W, H, dx, dy), ...bozuk.map(ekrana)];
  // Set before painting: a drawer that finds its picture still changing may call the layer out of date again.
  duran = { z: kam.z, ox, oy, liste };
  bozuk = [];
  if (!parcalar.length) return false; // the surface shows it already
  for (const p of parcalar) parcaBoya(p);
  for (const p of yerler) {
    const [en, boy] = [p.x1 - p.x0, p.y1 - p.y0];
    s.g.drawImage(resim.canvas, p.x0 + p.dx, p.y0 + p.dy, en, boy, p.x0, p.y0, en, boy);
  }
  return butun;
}
