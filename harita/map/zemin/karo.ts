// The ground of the map: painted once in tiles of 512 pixels, kept, and copied. Missing tiles are asked for from the middle of
// the view outwards, then those ahead of the way that the view moves; until they come, a smaller picture stands in.

import { uyu } from "../../core/yardimci";
import { gorunumKosulu, gorunumTam } from "../../shell/gorunum";
import { DUNYA, Gorus, type Kutu } from "../dunya/koordinat";
import { tuval } from "../engine/cozunurluk";
import { durgunBoz, durgunNo, durgunSoldur } from "../engine/durgun";
import { perde, perdeKosulu, perdeOrtasi } from "../engine/hazir";
import { resmiKaldir } from "../engine/kaldir";
import { bakisIste, bolgeCiz, ciz, cizimBekliyor, kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { resimBekler } from "../engine/resim-al";
import type { Ressam, ZeminSahnesi } from "../engine/ressam";
import { UST } from "../engine/ust";
import { uykudaBirak, uykuKosulu, uyuyor } from "../engine/uyku";
import { agacEngelleri } from "./agac-bosluk";
import type { Bosluk } from "./bosluk";
import {
  acikYerler,
  genislet,
  type Karo,
  type KaroAlani,
  type KaroYeri,
  karoAl,
  karoAlani,
  karoAnahtar,
  karoAyikla,
  karoBuda,
  karoDegisti,
  karoEskit,
  karoKoy,
  karoKullan,
  karoKutu,
  karolar,
  karoSayisi,
  karoTaze,
  surumArtir,
  zeminSurum,
} from "./karo-bellek";
import {
  ardilGelsin,
  BOYACI,
  bakisiVer,
  boyaciGitsin,
  boyaciKur,
  boyaniyor,
  isciBos,
  isciUzakta,
  isciyeVer,
  kabaIste,
  parcaIste,
  sadeler,
  sadeMi,
  sayfadaBoya,
} from "./karo-boyaci";
import type { KaroIsi } from "./karo-isci";
import { kasaAcik, kasaIstenir, kasaOku } from "./karo-kasa";
import { karoKenari, karolariIzle, yumusakKaro } from "./karo-kenar";
import { type Goz, gozBirak, gozCiz, gozeKoy, KARO_T, paftalarGeldi, paftalariKaldir } from "./pafta";
import type { Sinir } from "./sinir-boya";
import { duzZeminYukle, zeminBoya } from "./zemin-duz";

const AGAC_KM = 3;
/** How far a mountain that gives way to a castle can reach, in km. */
const DAG_KM = 66;
/** How far a wood or a field that gives way to something can reach, in km. */
const KIR_KM = 14;
let sinirlar: readonly Sinir[] = [];

// One tile

const karoGorusu = ({ z, i, j }: KaroYeri, { dpr, mod }: Gorus): Gorus => {
  const k = karoKutu({ z, i, j }, mod.egik);
  return Gorus.karo({ x: (k.x0 + k.x1) / 2, y: (k.y0 + k.y1) / 2, z }, KARO_T, dpr, mod);
};
/**
 * All that can touch a tile of this view. What has gone counts as long as land shows its clearing: woods and streams would end
 * where newer land begins. Whoever asks must find the same for a tile: else it is stale for good.
 */
export function engeller(gorus: Gorus, kenar = 0): Bosluk[] {
  const { z } = gorus.kam;
  const hepsi = [...agacEngelleri(gorus, AGAC_KM * z, kenar, DAG_KM * z), ...acikYerler(z)];
  return [...new Map(hepsi.map((b) => [`${b.kale}|${b.x}|${b.y}`, b])).values()];
}
/** The zones that can touch this tile; others must not make it stale. */
function karoBosluklari(g: Gorus, hepsi: readonly Bosluk[]): Bosluk[] {
  const { z } = g.kam;
  return hepsi.filter((b) => {
    const [x, y] = g.ekran([b.x, b.y]);
    const pay = (b.kale ? DAG_KM : KIR_KM) * z;
    return (
      Math.abs(x - KARO_T / 2) < KARO_T / 2 + b.rx + pay && Math.abs(y + b.asagi - KARO_T / 2) < KARO_T / 2 + b.ry + pay
    );
  });
}
/** A castle moves so far, in km, when a larger picture comes and pushes its neighbours: nobody sees that in the woods around it. */
const YERINDE_KM = 0.75;
const icinde = (b: Bosluk, liste: readonly Bosluk[]): boolean =>
  liste.some((e) => e.kale === b.kale && Math.abs(e.x - b.x) < YERINDE_KM && Math.abs(e.y - b.y) < YERINDE_KM);

function karoIsi(yer: KaroYeri, gorus: Gorus): KaroIsi {
  const g = karoGorusu(yer, gorus);
  const bosluklar = karoBosluklari(g, engeller(g));
  return {
    anahtar: karoAnahtar(yer),
    surum: zeminSurum(),
    yer,
    kam: g.kam,
    boy: KARO_T,
    dpr: g.dpr,
    mod: gorus.mod,
    kaleler: bosluklar.filter((b) => b.kale).map((b) => [b.x, b.y]),
    bosluklar,
    sinirlar: [...sinirlar],
    sakla: BOYACI.ilk && kasaIstenir(),
    gorunur: !!plan && gorunur(yer, karoAlani(plan.gorus)),
  };
}
const gorunur = ({ z, i, j }: KaroYeri, a: KaroAlani) => z === a.z && i >= a.i0 && i <= a.i1 && j >= a.j0 && j <= a.j1;
/** Land that was painted anew shows together: all that stands on it is painted once more each time. At the latest after this long. */
const BIRIKME_MS = 300;
let birikenler: Kutu[] = [];
function birikenleriGoster(): void {
  for (const kutu of birikenler) bolgeCiz(kutu);
  birikenler = [];
}
function biriktir(kutu: Kutu): void {
  birikenler.push(kutu);
  if (!plan?.isler.slice(0, plan.on).some((yer) => !karoTaze(karoAl(yer)))) birikenleriGoster();
  else if (birikenler.length === 1) setTimeout(birikenleriGoster, BIRIKME_MS);
}
type Gelen = Pick<KaroIsi, "yer" | "surum" | "mod" | "bosluklar">;
function yerlestir({ yer, surum, mod, bosluklar }: Gelen, goz: Goz, sade = false): void {
  const eski = karoAl(yer);
  if (sade && eski && !eski.sade) return gozBirak(goz); // an older picture with all that grows there is the better one
  yenilenen.delete(karoAnahtar(yer));
  const onde = !!plan && gorunur(yer, karoAlani(plan.gorus));
  const bekler = eski ? eski.bekler : onde;
  karoKoy(karoAnahtar(yer), { goz, surum, bosluklar, bekler, sade });
  const kutu = karoKutu(yer, mod.egik);
  if (bekler || (onde && eski?.sade))
    bakisIste(); // the next frame sees what it shows now
  else if (onde) biriktir(kutu);
  else durgunBoz(kutu); // nobody sees it: the next frame is early enough
}

/** New tiles show together, as soon as the view misses none; on a slow phone in groups, from the middle of the view outwards. */
const BEKLEME_MS = 350;
/** Behind the curtain nobody sees the groups, and painting each would only keep it there. */
const PERDE_BEKLEME_MS = 1500;
let beklenen = 0;
function bekleyenleriGoster(gorus: Gorus, eksik: number, simdi: number): void {
  const bekleyenler = [...karolar(karoAlani(gorus))].filter((yer) => karoAl(yer)?.bekler);
  if (!bekleyenler.length) {
    beklenen = 0;
    return;
  }
  const bekle = perde() ? PERDE_BEKLEME_MS : BEKLEME_MS;
  if (!beklenen) {
    beklenen = simdi;
    if (eksik) setTimeout(bakisIste, bekle + 20);
  }
  if (eksik && simdi - beklenen < bekle) return;
  beklenen = 0;
  for (const yer of bekleyenler) karoAl(yer)!.bekler = false;
}

// Tiles of earlier visits

const kasada = new Set<string>();
function kasadanIste(yer: KaroYeri, { mod }: Gorus): void {
  const anahtar = karoAnahtar(yer);
  if (!kasaAcik() || kasada.has(anahtar)) return; // asked for once a visit
  kasada.add(anahtar);
  void kasaOku(anahtar, mod.egik).then((resim) => {
    if (!resim) return;
    if (!karoAl(yer)) yerlestir({ yer, surum: 0, mod, bosluklar: [] }, gozeKoy(resim));
    resim.close();
  });
}

// What to paint next

interface Plan {
  gorus: Gorus;
  /** In their order; from `on` on, tiles that nobody sees yet. */
  isler: KaroYeri[];
  on: number;
}
let plan: Plan | null = null;
let sonKam = { x: 0, y: 0, z: 0 };
let yon: [number, number] = [0, 0];

function planla(gorus: Gorus, alan: KaroAlani): Plan {
  const { x, y, z } = gorus.kam;
  if (z === sonKam.z && (x !== sonKam.x || y !== sonKam.y)) {
    const [dx, dy] = [x - sonKam.x, (y - sonKam.y) * gorus.mod.egik];
    const u = Math.hypot(dx, dy);
    yon = [dx / u, dy / u];
  }
  sonKam = { x, y, z };
  const [oi, oj] = [(alan.i0 + alan.i1) / 2, (alan.j0 + alan.j1) / 2];
  const uzaklik = (k: KaroYeri) => Math.hypot(k.i - oi, k.j - oj);
  const onde = (k: KaroYeri) => (k.i - oi) * yon[0] + (k.j - oj) * yon[1] - 0.01 * uzaklik(k);
  const gorunen = [...karolar(alan)].sort((a, b) => uzaklik(a) - uzaklik(b));
  const eksik = gorunen.filter((k) => !karoAl(k));
  const eski = gorunen.filter((k) => karoAl(k) && !karoTaze(karoAl(k)));
  const cevre = [...karolar(genislet(alan, 1))]
    .filter((k) => !karoTaze(karoAl(k)) && !gorunur(k, alan))
    .sort((a, b) => onde(b) - onde(a));
  return { gorus, isler: [...eksik, ...eski, ...cevre], on: eksik.length + eski.length };
}

/** So long the first tile waits for all that the land makes room for. */
const YERLESIM_MS = 2000;
let kuruldu = 0;
let yerlesmis = false;
const yerlesim: (() => boolean)[] = [];
/** Paths lead to castles, and woods give way to them: a tile that is painted before this is true is painted twice. */
export function yerlesimKosulu(kosul: () => boolean): void {
  yerlesim.push(kosul);
}
function yerlesti(): boolean {
  yerlesmis ||= performance.now() > kuruldu + YERLESIM_MS || yerlesim.every((k) => k());
  return yerlesmis;
}

/** Gives the worker as much as it may hold, but only one tile at a time that nobody sees yet. */
function isciyiDoyur(): void {
  if (!plan || !yerlesti()) return;
  for (const [k, yer] of plan.isler.entries()) {
    if (!isciBos(!!perde() && k < plan.on)) return;
    if (k >= plan.on && sadeler()) return; // what nobody sees need not be painted twice
    if (k === plan.on) void gorunumTam().then(kabaIste);
    if (boyaniyor(karoAnahtar(yer)) || karoTaze(karoAl(yer))) {
      if (k >= plan.on && boyaniyor(karoAnahtar(yer))) return;
      continue;
    }
    isciyeVer(karoIsi(yer, plan.gorus));
    if (k >= plan.on) return;
  }
}
/** Without a worker: as much as a frame bears. */
function sayfadaBoyat(enCok: number): void {
  const basi = performance.now();
  let n = 0;
  for (const [k, yer] of plan!.isler.entries()) {
    if (karoTaze(karoAl(yer))) continue;
    if (k >= plan!.on) break;
    if (n >= enCok || (n > 0 && performance.now() - basi > 8)) return kareIste();
    const is = karoIsi(yer, plan!.gorus);
    yerlestir(is, sayfadaBoya(is));
    M.olcu.karoYapildi = true;
    n++;
  }
}
let bostaBekler = false;
/** Without a worker: one more tile around the view whenever the page rests. */
function bostaBoyat(): void {
  if (bostaBekler) return;
  bostaBekler = true;
  setTimeout(() => {
    bostaBekler = false;
    const yer = plan?.isler.find((y) => !karoTaze(karoAl(y)));
    if (!yer || document.hidden || BOYACI.kim !== "sayfa") return;
    const is = karoIsi(yer, plan!.gorus);
    yerlestir(is, sayfadaBoya(is));
    bostaBoyat();
  }, 120);
}

const bakisiSoyle = (yerler: KaroYeri[], gorus: Gorus): void =>
  bakisiVer({
    kamlar: yerler.map((yer) => karoGorusu(yer, gorus).kam),
    ...{ boy: KARO_T, dpr: gorus.dpr, mod: gorus.mod },
  });
/** From there, or with a second finger, the way may lead out to the whole world. */
const uzaklasir = (o: Event): boolean =>
  M.gorus.seviyeNe() < 2 ||
  (o instanceof PointerEvent && !o.isPrimary) ||
  (o.target instanceof Element && !!o.target.closest(".zeksi"));
/** Whoever touches the screen may be about to move the view: by then its painter is back, with his pictures. */
function boyaciyiCagir(o: Event): void {
  BOYACI.dokunus = Date.now();
  if (!plan) return;
  if (isciUzakta()) bakisiSoyle([...karolar(karoAlani(plan.gorus))], plan.gorus);
  if (uzaklasir(o)) parcaIste("dunya");
}

/** The view for which nothing was left to do, with the number of changes to the tiles until then. */
let tamam = "";
/** Sees to the ground of a view, also of one that is only about to show; the number of its tiles that are still missing. */
function zeminHazirla(bakis: Gorus, sayfaKaro = 2): number {
  const gorus = bakis.duzlestir();
  const alan = karoAlani(gorus);
  const no = `${karoAnahtar({ z: alan.z, i: alan.i0, j: alan.j0 })}|${alan.i1}|${alan.j1}|${karoDegisti()}`;
  if (no === tamam) return 0;
  plan = planla(gorus, alan);
  tamam = plan.isler.length ? "" : no;
  if (!BOYACI.hazir) for (const yer of plan.isler.slice(0, plan.on)) kasadanIste(yer, gorus);
  if (BOYACI.kim === "isci" && !yerlesti()) {
    // Until the own castle has its place, the view shows any land.
    if (M.benim?.kopya) bakisiSoyle(plan.isler.slice(0, plan.on), gorus);
  } else if (BOYACI.kim === "isci") isciyiDoyur();
  else if (BOYACI.kim === "sayfa") {
    sayfadaBoyat(sayfaKaro);
    bostaBoyat();
  }
  const [en, boy] = [alan.i1 - alan.i0 + 1, alan.j1 - alan.j0 + 1];
  karoBuda(Math.max(60, (en + 2) * (boy + 2) + 10));
  return [...karolar(alan)].filter((k) => !karoAl(k)).length;
}

const BAKIS_ARA_MS = 1500;
/** Under the curtain nobody waits: the land goes round the castles that have just come before it shows. */
const PERDE_ARA_MS = 100;
/** Tiles of this visit that are painted anew. */
const yenilenen = new Set<string>();
const gorunenYerler = () => [...karolar(karoAlani(M.gorus.duzlestir()))];
const gorunenler = () => gorunenYerler().map(karoAnahtar);
/** On bare land nothing stands that could be cut in two. */
const yenileniyor = (): boolean => gorunenler().some((k) => yenilenen.has(k) && !sadeMi(k));
let bakilan = { t: 0, no: -1 };
/** What stood on the map when the tiles were last held against it. */
let bakildi = -1;
let bakisBekler = false;
/** New things on the map push trees aside; a castle that left gives them back. What else goes away leaves its clearing. */
function agacNesneKontrol(simdi: number): void {
  const gecen = simdi - bakilan.t;
  if (durgunNo() === bakilan.no && gecen < 10_000) return;
  const ara = perde() ? PERDE_ARA_MS : BAKIS_ARA_MS;
  if (gecen >= ara) {
    bakilan = { t: simdi, no: durgunNo() };
    setTimeout(eskileriBul, 50); // between two frames
  } else if (!bakisBekler) {
    bakisBekler = true;
    setTimeout(() => {
      bakisBekler = false;
      bakisIste(); // nothing else may ask for a frame
    }, ara - gecen);
  }
}
/** Also those around the view, which were painted ahead: there a field cut in two would show as soon as the view moves. */
function eskileriBul(): void {
  bakildi = durgunNo();
  const gorus = M.gorus.oturt(1).duzlestir();
  const hepsi = engeller(gorus, 2 * KARO_T);
  for (const yer of karolar(genislet(karoAlani(gorus), 1))) {
    const karo = karoAl(yer);
    if (!karoTaze(karo)) continue;
    const eski = karo!.bosluklar;
    const yeni = karoBosluklari(karoGorusu(yer, gorus), hepsi);
    if (yeni.every((b) => icinde(b, eski)) && eski.every((b) => !b.kale || icinde(b, yeni))) continue;
    karoEskit(karo!);
    yenilenen.add(karoAnahtar(yer));
    kareIste();
  }
}

// Drawing

/** A missing tile's part of the small world. Only this part is scaled: the whole would be a hundred thousand pixels wide. */
function yedekCiz(s: ZeminSahnesi, yer: KaroYeri, x: number, y: number): void {
  const { g, gorus } = s;
  const k = karoKutu(yer, gorus.mod.egik);
  g.fillStyle = "#50b4ed";
  g.fillRect(x, y, KARO_T, KARO_T);
  const { im, k: alan } = BOYACI.kaba ?? { k: DUNYA };
  const [x0, y0, x1, y1] = [
    Math.max(k.x0, alan.x0),
    Math.max(k.y0, alan.y0),
    Math.min(k.x1, alan.x1),
    Math.min(k.y1, alan.y1),
  ];
  if (x0 >= x1 || y0 >= y1) return;
  if (!im) {
    g.save();
    g.beginPath();
    g.rect(x, y, KARO_T, KARO_T);
    g.clip();
    zeminBoya({ ...s, x0: x, y0: y, x1: x + KARO_T, y1: y + KARO_T });
    g.restore();
    return;
  }
  const [kx, ky] = [im.width / (alan.x1 - alan.x0), im.height / (alan.y1 - alan.y0)];
  const [ex, ey] = [KARO_T / (k.x1 - k.x0), KARO_T / (k.y1 - k.y0)];
  const [w, h] = [x1 - x0, y1 - y0];
  g.imageSmoothingQuality = "medium";
  const kaynak = [(x0 - alan.x0) * kx, (y0 - alan.y0) * ky, w * kx, h * ky] as const;
  g.drawImage(im, ...kaynak, x + (x0 - k.x0) * ex, y + (y0 - k.y0) * ey, w * ex, h * ey);
}

/**
 * The flat picture shows: nothing can be painted yet. Tiles of an earlier visit appear when they fill the view; some of them
 * beside the flat picture would look torn.
 */
let duz = false;
function zeminCiz(s: ZeminSahnesi): void {
  const { g, gorus } = s;
  if (duz) return zeminBoya(s);
  const [ox, oy] = gorus.sifir().map(Math.round) as [number, number];
  for (const yer of karolar(karoAlani(gorus, s.x0, s.y0, s.x1, s.y1))) {
    const [x, y] = [ox + yer.i * KARO_T, oy + yer.j * KARO_T];
    const karo: Karo | undefined = karoAl(yer);
    const kenar = karoKenari(yer);
    if (!karo || karo.bekler || kenar) yedekCiz(s, yer, x, y);
    if (!karo || karo.bekler) continue;
    if (kenar) g.drawImage(yumusakKaro(karo.goz, kenar), x, y);
    else gozCiz(g, karo.goz, x, y);
    karoKullan(karoAnahtar(yer), karo);
  }
}

export const zeminRessami: Ressam = {
  ad: "zemin",
  katman: "zemin",
  dunya: "da",
  temizde: true,
  hazirla({ gorus, simdi }) {
    M.olcu.karoYapildi = false;
    agacNesneKontrol(simdi);
    M.olcu.zeminKaro = BOYACI.hazir;
    const eksik = zeminHazirla(gorus);
    M.olcu.zeminTam = eksik === 0;
    bekleyenleriGoster(gorus.duzlestir(), eksik, simdi);
    const gelen = karolariIzle(karoAlani(gorus.duzlestir()), gorus.mod.egik);
    if (gelen.length) durgunSoldur(gelen);
    const simdiDuz = !M.olcu.zeminTam && !BOYACI.kaba && !M.olcu.tam;
    if (simdiDuz !== duz) durgunSoldur();
    duz = simdiDuz;
    if (!soyleniyor) mesgulSoyle();
  },
  ciz: zeminCiz,
};

/** The ground has changed everywhere: old tiles stay until their new pictures come. */
function zeminYenile(): void {
  surumArtir();
  kareIste();
}
/** The alliances' land as it stands now; the ground is painted anew when it differs. */
export function ikSinirKontrol(yeni: readonly Sinir[]): void {
  if (JSON.stringify(yeni) === JSON.stringify(sinirlar)) return;
  sinirlar = yeni;
  zeminYenile();
}

const kalanlar: (() => boolean)[] = [];
/** Until this is true, more will come to stand on the land, and it is not finished. */
export function zeminKosulu(kosul: () => boolean): void {
  kalanlar.push(kosul);
}
/** Is any land of the view still to be painted, shown, or held against what stands on it now? */
function zeminBekler(): boolean {
  if (BOYACI.kim === "yok") return false;
  if (!BOYACI.hazir || !yerlesti() || !kalanlar.every((k) => k())) return true;
  if (resimBekler() || cizimBekliyor() || birikenler.length || bakildi !== durgunNo()) return true;
  return [...karolar(karoAlani(M.gorus.duzlestir()))].some((yer) => {
    const karo = karoAl(yer);
    return !karoTaze(karo) || karo!.bekler || boyaniyor(karoAnahtar(yer));
  });
}
const MESGUL_ARA_MS = 250;
let soyleniyor = false;
/** The page tells whether its land is finished: whoever takes a picture of it waits for that. */
function mesgulSoyle(): void {
  const mesgul = zeminBekler();
  if (tuval().ariaBusy !== String(mesgul)) tuval().ariaBusy = String(mesgul);
  soyleniyor = mesgul;
  if (mesgul) setTimeout(mesgulSoyle, MESGUL_ARA_MS);
}

/** For error reports. */
function zeminTani(): string {
  const isci = BOYACI.kim === "isci" ? `${BOYACI.n}/${Math.round(BOYACI.ms)}ms` : "yok";
  return `karo ${karoSayisi()} · isci ${isci}`;
}
/** The ground of the view stands, with all that grows there. */
const gorunenTam = () => M.olcu.zeminTam && !gorunenler().some(sadeMi);
/** So long after the page's beginning the rest of the world leaves the line to it. */
const ONCE_MS = 7000;
export async function zeminOnce(): Promise<void> {
  while (!gorunenTam() && performance.now() < ONCE_MS) await uyu(50);
}

/** The middle of the view is painted, or never will be. */
function ortaTam(): boolean {
  if (BOYACI.kim === "yok" || !M.IL.length) return true;
  const gorus = M.gorus.duzlestir();
  const [x, y] = [gorus.W / 4, gorus.H / 4];
  return [...karolar(karoAlani(gorus, x, y, 3 * x, 3 * y))].every(karoAl);
}

let duzIstendi = false;
/** The flat picture stands in for the ground where its data never arrives. */
async function duzAl(): Promise<void> {
  if (duzIstendi) return;
  duzIstendi = true;
  await duzZeminYukle();
  yedekDegisti();
}
/** What stands in for missing tiles is another picture now. */
function yedekDegisti(): void {
  if (M.olcu.zeminTam) bakisIste();
  else ciz();
}
export function zeminKur(): void {
  kuruldu = performance.now();
  setTimeout(bakisIste, YERLESIM_MS + 20);
  for (const olay of ["pointerdown", "wheel", "keydown"])
    addEventListener(olay, boyaciyiCagir, { capture: true, passive: true });
  UST.zeminTani = zeminTani;
  perdeKosulu(() => !yenileniyor());
  perdeOrtasi(ortaTam);
  gorunumKosulu(gorunenTam);
  void gorunumTam().then(() => {
    if (!BOYACI.kaba) void duzAl();
  });
  const hazir = () => {
    if (BOYACI.kim === "yok") void duzAl();
    yedekDegisti();
  };
  /** Those in view, and so many around it. */
  const ayikla = (cevre: number) => karoAyikla(genislet(karoAlani(M.gorus.duzlestir()), cevre));
  uykuKosulu(() => {
    zeminHazirla(M.gorus.oturt(1)); // a page that nobody sees gets no frames
    return gorunenYerler().every((yer) => karoTaze(karoAl(yer)) && !sadeMi(karoAnahtar(yer)));
  });
  uykudaBirak(
    () => {
      boyaciGitsin();
      ayikla(0);
      paftalariKaldir();
      const { kaba } = BOYACI;
      if (kaba)
        resmiKaldir(kaba.im, (im) => {
          kaba.im = im;
        });
    },
    () => {
      paftalarGeldi();
      ardilGelsin();
    },
  );
  boyaciKur(
    hazir,
    (is, goz, sade) => {
      yerlestir(is, goz, sade);
      isciyiDoyur();
    },
    () => uyuyor() || ayikla(1),
  );
}
