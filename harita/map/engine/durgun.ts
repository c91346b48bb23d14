// The still layer: land and whatever stands on it, painted once. While the view moves, only what comes in is painted, a little more
// than shows, so that most frames paint nothing: a map of hundreds of castles slides as lightly as an empty one. The layer wraps
// around at its edges: each pixel of the world keeps its place in it, and what comes in at one side takes the place of what left at
// the other. The surface shows all that is painted, and the page's compositor moves it until the view leaves that part.
import { camF, camS, type Gorus, type Kutu } from "../dunya/koordinat";
import { pencere, tuval } from "./cozunurluk";
import type { Kalem } from "./kalem";
import { M } from "./ortak";
import type { Ressam, Sahne } from "./ressam";
import { soldur } from "./solma";

type Dene = (r: Ressam, is: () => void) => void;
interface Ressamlar {
  zemin: readonly Ressam[];
  durgun: readonly Ressam[];
}
type Parca = Pick<Sahne, "x0" | "y0" | "x1" | "y1">;

let resim: CanvasRenderingContext2D | undefined;
let yassi: CanvasRenderingContext2D | undefined;
/**
 * What the layer shows: zoom, drawers, and the painted part, counted in pixels from the world's zero. Without it all is painted.
 */
let duran: { z: number; liste: Ressamlar; alan: Parca; en: number; boy: number } | null = null;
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

function tuvalYap(eski: CanvasRenderingContext2D | undefined, W: number, H: number): CanvasRenderingContext2D {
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
let gorunen: { z: number; x: number; y: number } | null = null;
/** Where its corner lies, in pixels: the window shows a part of it. */
let kose: readonly [x: number, y: number] = [0, 0];

/** Pixels of the window for each of its own. */
let oran: readonly [x: number, y: number] = [0, 0];

function yuzeyBoyutla(en: number, boy: number, { W, H }: Gorus): void {
  const c = tuval();
  const yeni = [pencere.en / W, pencere.boy / H] as const;
  if (c.width === en && c.height === boy && yeni[0] === oran[0] && yeni[1] === oran[1]) return;
  oran = yeni;
  c.width = en;
  c.height = boy;
  c.style.width = `${en * oran[0]}px`;
  c.style.height = `${boy * oran[1]}px`;
}
function tasi([x, y]: readonly [x: number, y: number]): void {
  if (x === kose[0] && y === kose[1]) return;
  kose = [x, y];
  tuval().style.transform = x || y ? `translate(${x * oran[0]}px,${y * oran[1]}px)` : "";
}
/** Shows that part of the layer, with its corner in the surface's. */
function yuzeyeCiz(g: Kalem, alan: Parca): void {
  const { canvas } = resim!;
  for (const p of sarim(alan, canvas.width, canvas.height)) {
    const [w, h] = [p.x1 - p.x0, p.y1 - p.y0];
    g.drawImage(canvas, p.x0 + p.dx, p.y0 + p.dy, w, h, p.x0 - alan.x0, p.y0 - alan.y0, w, h);
  }
}
/** The other way round: the layer as the surface shows it. */
function yuzeydenAl(g: Kalem, alan: Parca, en: number, boy: number): void {
  for (const p of sarim(alan, en, boy)) {
    const [w, h] = [p.x1 - p.x0, p.y1 - p.y0];
    g.drawImage(tuval(), p.x0 - alan.x0, p.y0 - alan.y0, w, h, p.x0 + p.dx, p.y0 + p.dy, w, h);
  }
}

/**
 * A map at rest shows its surface alone: the layer comes back from there. And a canvas that is painted again and again keeps its
 * last pictures, each as large as itself, until it is made anew.
 */
const DINLENME_MS = 2000;
let dinlenme: ReturnType<typeof setTimeout> | undefined;
function dinlendir(g: Kalem, alan: Parca): void {
  clearTimeout(dinlenme);
  dinlenme = setTimeout(() => {
    if (document.hidden) return; // whoever comes back would see a black surface first
    const { width } = tuval();
    tuval().width = 1; // the same size again would only empty it
    tuval().width = width;
    yuzeyeCiz(g, alan);
    katmanBirak();
  }, DINLENME_MS);
}
function katmanBirak(): void {
  for (const g of [resim, yassi]) if (g) g.canvas.width = 0;
  resim = yassi = undefined;
}

/** The layer goes, and is painted anew when it is next needed; the surface goes on showing what it shows. */
export function durgunBirak(): void {
  clearTimeout(dinlenme);
  durgunBoz();
  katmanBirak();
}

/** The land as the window shows it, for a copy of the map's picture. */
export function durgunKopyala(hedef: CanvasRenderingContext2D): void {
  hedef.drawImage(tuval(), ...kose);
}

/** The layer is so much larger than the surface: as far, in pixels, it is painted ahead of a moving view. */
const PAY = 96;

/** Grows a painted part until it holds `gerek`, and `pay` more in that direction; what the layer can't hold leaves at the other side. */
function uzat(bas: number, son: number, gBas: number, gSon: number, pay: number): [bas: number, son: number] {
  const boy = gSon - gBas + pay;
  if (gSon > son) return [Math.max(bas, gSon + pay - boy), gSon + pay];
  if (gBas < bas) return [gBas - pay, Math.min(son, gBas - pay + boy)];
  return [bas, son];
}
/** The painted part after a move to where `gerek` shows, and the strips that must be painted for it. */
export function ilerlet(alan: Parca, gerek: Parca, pay: number): { alan: Parca; seritler: Parca[] } {
  const [x0, x1] = uzat(alan.x0, alan.x1, gerek.x0, gerek.x1, pay);
  const [y0, y1] = uzat(alan.y0, alan.y1, gerek.y0, gerek.y1, pay);
  const eski = kesisim(alan, { x0, y0, x1, y1 });
  if (eski.x0 >= eski.x1 || eski.y0 >= eski.y1) return { alan: gerek, seritler: [gerek] };
  const seritler = [
    { x0, y0, x1: eski.x0, y1 },
    { x0: eski.x1, y0, x1, y1 },
    { x0: eski.x0, y0, x1: eski.x1, y1: eski.y0 },
    { x0: eski.x0, y0: eski.y1, x1: eski.x1, y1 },
  ];
  return { alan: { x0, y0, x1, y1 }, seritler: seritler.filter((p) => p.x0 < p.x1 && p.y0 < p.y1) };
}

/** Where a part of the world lies in a layer of W × H pixels: each piece is shifted by (dx, dy). */
export function sarim(p: Parca, W: number, H: number): (Parca & { dx: number; dy: number })[] {
  const bol = (bas: number, son: number, boy: number) => {
    const parcalar: [bas: number, son: number, kay: number][] = [];
    for (let k = Math.floor(bas / boy); k * boy < son; k++)
      parcalar.push([Math.max(bas, k * boy), Math.min(son, (k + 1) * boy), -k * boy]);
    return parcalar;
  };
  return bol(p.x0, p.x1, W).flatMap(([x0, x1, dx]) =>
    bol(p.y0, p.y1, H).map(([y0, y1, dy]) => ({ x0, x1, dx, y0, y1, dy })),
  );
}
const kesisim = (a: Parca, b: Parca): Parca => ({
  x0: Math.max(a.x0, b.x0),
  y0: Math.max(a.y0, b.y0),
  x1: Math.min(a.x1, b.x1),
  y1: Math.min(a.y1, b.y1),
});
const kaydir = (p: Parca, x: number, y: number): Parca => ({ x0: p.x0 + x, y0: p.y0 + y, x1: p.x1 + x, y1: p.y1 + y });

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

/** Brings the layer up to date and copies it to the surface; tells how much of it was painted. */
export function durgunBoya(s: Sahne, liste: Ressamlar, dene: Dene): "yok" | "parca" | "hepsi" {
  const { zemin, durgun } = liste;
  const { gorus } = s;
  const { W, H, kam, mod } = gorus;
  const hepsi: Parca = { x0: 0, y0: 0, x1: W, y1: H };
  // With perspective nothing keeps its form while it moves: the layer is painted whole, and lies as it is shown.
  const pay = gorus.duz ? PAY : 0;
  const [en, boy] = [W + pay, H + pay];
  if (duran?.en !== en || duran.boy !== boy) duran = null;

  const [x, y] = gorus.sifir();
  const [ox, oy] = gorus.duz ? [Math.round(x), Math.round(y)] : [0, 0];

  const boya = (
    g: CanvasRenderingContext2D,
    p: Parca,
    kay: [number, number],
    ressamlar: readonly Ressam[],
    bakis: Gorus,
  ) => {
    const parca = { ...s, ...p, g, gorus: bakis };
    for (const r of ressamlar) {
      g.save();
      g.translate(...kay);
      g.beginPath();
      g.rect(p.x0, p.y0, p.x1 - p.x0, p.y1 - p.y0);
      g.clip();
      g.lineJoin = g.lineCap = "round";
      dene(r, () => r.ciz?.(parca));
      g.restore();
    }
  };
  /** A part of the world, counted from its zero. */
  const parcaBoya = (istenen: Parca) => {
    for (const yer of sarim(istenen, en, boy)) {
      const p = kaydir(yer, ox, oy);
      const kay: [number, number] = [yer.dx - ox, yer.dy - oy];
      const basi = performance.now();
      if (gorus.duz) boya(resim!, p, kay, zemin, gorus);
      else {
        yassi = tuvalYap(yassi, W, H);
        boya(yassi, p, [0, 0], zemin, gorus.duzlestir());
        egilt(resim!, yassi.canvas, mod.h);
      }
      M.olcu.zemin = performance.now() - basi;
      boya(resim!, p, kay, durgun, gorus);
    }
  };

  const ekrana = (k: Kutu): Parca => {
    const [x0, y0] = gorus.ekran([k.x0, k.y0]);
    const [x1, y1] = gorus.ekran([k.x1, k.y1]);
    return { x0: Math.floor(x0), y0: Math.floor(y0), x1: Math.ceil(x1), y1: Math.ceil(y1) };
  };
  const [kx, ky] = gorunen ? ([x - gorunen.x, y - gorunen.y].map(Math.round) as [number, number]) : [0, 0];
  if (solacak.length && gorus.duz && gorunen?.z === kam.z && !M.gecis) {
    const vardi = kesisim(hepsi, kaydir(hepsi, kx, ky));
    const parcalar = (solacak === "hepsi" ? [hepsi] : solacak.map(ekrana))
      .map((p) => kesisim(p, vardi))
      .filter((p) => p.x0 < p.x1 && p.y0 < p.y1);
    if (parcalar.length) soldur(parcalar, [kx + kose[0], ky + kose[1]], gorus, [x, y]);
  }
  solacak = [];
  const durur = gorunen?.z === kam.z && gorunen.x === x && gorunen.y === y;
  gorunen = { z: kam.z, x, y };

  const gerek = kaydir(hepsi, -ox, -oy);
  // A flight moves the surface itself: its picture then begins at the window's corner.
  const kayar = gorus.duz && (durur || !M.gecis);
  const ayni = duran?.z === kam.z && duran.liste === liste && (kayar || (durur && !bozuk.length));
  const eski = ayni ? duran!.alan : undefined;
  const { alan, seritler } = eski ? ilerlet(eski, gerek, pay) : { alan: gerek, seritler: [gerek] };
  const butun = seritler[0] === gerek;
  const bozulan = butun ? [] : bozuk.map((k) => kesisim(kaydir(ekrana(k), -ox, -oy), alan));
  // Set before painting: a drawer that finds its picture still changing may call the layer out of date again.
  duran = { z: kam.z, liste, alan, en, boy };
  bozuk = [];
  const parcalar = [...seritler, ...bozulan.filter((p) => p.x0 < p.x1 && p.y0 < p.y1)];
  if (durur && !parcalar.length) return "yok"; // the surface shows it already
  if (parcalar.length) {
    const durmustu = !resim;
    resim = tuvalYap(resim, en, boy);
    if (durmustu && eski) yuzeydenAl(resim, eski, en, boy);
    for (const p of parcalar) parcaBoya(p);
    yuzeyBoyutla(en, boy, gorus);
    yuzeyeCiz(s.g, alan);
    dinlendir(s.g, alan);
  }
  tasi([alan.x0 + ox, alan.y0 + oy]);
  return butun ? "hepsi" : parcalar.length ? "parca" : "yok";
}
