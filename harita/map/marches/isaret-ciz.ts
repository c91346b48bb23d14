// Armies as signs on the map: their road, a disc with what they are about, their name. The own front army is a column of
// figures instead (`KOLON`), and in the near view so are the other own ones and the nearest of the others.

import { isi, KUSATMA_SN, LISTE } from "../../core/kural/sefer-turleri";
import type { Nokta } from "../dunya/koordinat";
import { GORUNME } from "../dunya/koordinat";
import { pencere } from "../engine/cozunurluk";
import { damgala, yaziBas } from "../engine/damga";
import { CANLI_MS, canlandir } from "../engine/kare";
import { M } from "../engine/ortak";
import { gorunur, type Ressam, type Sahne } from "../engine/ressam";
import { yaziTipi } from "../engine/yazi";
import { yaziEn } from "../engine/yazi-olc";
import { kaleEkranBoy, yaziYeri } from "../yerler/kale-duzen";
import { ekranYolu } from "./ciz/ekran-yolu";
import { tersYol } from "./ciz/kose-yol";
import { type Ray, rayBul, yolCiz, yolDelik } from "./ciz/yol-cizgi";
import { dagilanYuruyenler } from "./dagil";
import { DIGER_YOL, digerAd, digerYolHal, digerYuruyen } from "./diger";
import { arkaYuruyen, BEKLEYEN, konvoyKalan } from "./kayit";
import type { Yuruyen } from "./kayitlar";
import { rotaKirik, rotaYer } from "./kirik";
import { izlenenSavas } from "./savas-izle";
import { sunucuSimdi } from "./sunucu-saati";
import { kendiIsi, uzaklik } from "./yol";

/** The drawer of columns and sieges enters itself here; true when it has drawn the army. */
export const KOLON: { ciz?: (s: Sahne, y: Yuruyen) => boolean } = {};

const EN_COK = 80;
/** Others' armies that are drawn as columns. */
const DIGER_FIGUR = 3;
const PAY = 60;

interface Isaret {
  y: Yuruyen;
  renk: string;
  simge: string;
  ad?: string;
  /** Pixels: the road from where the army is, and the army. */
  yol: Nokta[];
  p: Nokta;
}

const disarida = (a: Nokta, b: Nokta, { x0, y0, x1, y1, d }: Sahne) =>
  Math.max(a[0], b[0]) < x0 - PAY * d ||
  Math.max(a[1], b[1]) < y0 - PAY * d ||
  Math.min(a[0], b[0]) > x1 + PAY * d ||
  Math.min(a[1], b[1]) > y1 + PAY * d;

/** Who has arrived and waits for what comes next stands where he fought, or at the end of his road. */
function bekleyenler(): Yuruyen[] {
  return BEKLEYEN.flatMap(({ r: yol, cikis }): Yuruyen[] => {
    const doner = yol.tur === "donus";
    const r = doner ? yol.geldi : yol;
    if (!r) return [];
    const ortak = { r, dostsuz: r.dostlu === false };
    if (r.varT === undefined || !r.hedef) return [{ ...ortak, gidilen: r.km, kalan: 0, durur: true }];
    const bitti = { t: r.bitT ?? 0, ...(doner && { yol, cikis }) };
    return [{ ...ortak, kusatma: true, t0: r.varT, bitti }];
  });
}

/** Pixels from one column of a rally that goes home to the next. */
const ARDI_PX = 130;

function kendi(s: Sahne): Isaret[] {
  const { gorus } = s;
  const k = M.konvoy;
  const savas = izlenenSavas();
  const yuruyenler = [
    ...(k ? [k] : []),
    ...(savas ? [savas] : []),
    ...M.ARKA.map((e) => arkaYuruyen(e)),
    ...bekleyenler(),
    ...dagilanYuruyenler(s.simdi, (r) => (ARDI_PX * s.d * r.km) / Math.max(1, ekranYolu(s, r).boy)),
  ];
  return yuruyenler.map((y) => {
    const kalan = y === k && !k.kusatma ? konvoyKalan(k) : (y.kalan ?? 0);
    const yer = rotaYer(y.r, 1 - kalan / y.r.saniye);
    const kirik = rotaKirik(y.r);
    const koseler = kirik && yer.b === kirik ? [yer.n, kirik, y.r.p[1]] : [yer.n, y.r.p[1]];
    const { renk, simge } = kendiIsi(y.r);
    const doner = y.r.tur === "donus";
    if (!doner && isi(y.r).dusman === "saldiri" && !y.bitti && !y.diger && !gorus.dunyaMi()) window.bvSavasAn = s.simdi;
    return {
      y,
      renk,
      simge: doner ? LISTE.donus.simge : simge,
      yol: koseler.map((n) => gorus.ekran(n)),
      p: gorus.ekran(yer.n),
    };
  });
}
/** Others' armies that were columns in the last frame: they stay it until another one is clearly nearer. */
let kolonlar = new Set<number | undefined>();
const KALIR = 0.7;

function digerleri(s: Sahne): Isaret[] {
  const T = sunucuSimdi();
  const orta: Nokta = [s.gorus.W / 2, s.gorus.H / 2];
  const gorunenler = DIGER_YOL.flatMap((yol): Isaret[] => {
    const hal = digerYolHal(yol, T);
    if (!hal) return [];
    const [p, son] = [s.gorus.ekran(hal.pm), s.gorus.ekran(hal.p1)];
    if (disarida(s.gorus.ekran(hal.p0), son, s)) return [];
    const { renk, simge } = LISTE[yol.tur];
    return [{ y: digerYuruyen(yol, hal), renk, simge, ad: digerAd(yol), yol: [p, son], p }];
  });
  const uzak = ({ p, y }: Isaret) => uzaklik(p, orta) * (kolonlar.has(y.diger?.id) ? KALIR : 1);
  return gorunenler.sort((a, b) => uzak(a) - uzak(b)).slice(0, EN_COK);
}

/** So long into a siege that has a scene, its army's road leads home. */
const DONUS_MS = 1000 * (KUSATMA_SN - 15);
function yoluBul(s: Sahne, { y, yol, renk }: Isaret): Ray | undefined {
  const { g, d, gorus } = s;
  if (!gorus.dunyaMi()) {
    const eve = y.kusatma && window.BVS?.hazir && s.simdi - (y.t0 ?? s.simdi) >= DONUS_MS;
    const r = ekranYolu(s, y.r);
    return rayBul(s, eve ? tersYol(r) : r, renk, yolDelik(s, y), !!y.diger);
  }
  g.beginPath();
  for (const [x, y] of yol) g.lineTo(x, y);
  g.strokeStyle = renk;
  g.globalAlpha = 0.75;
  g.lineWidth = 1.5 * d;
  g.stroke();
  g.globalAlpha = 1;
  return undefined;
}
function halka({ g, d, simdi }: Sahne, [x, y]: Nokta, r: number): void {
  const f = (simdi % 900) / 900;
  g.beginPath();
  g.arc(x, y, r * (1 + 1.6 * f), 0, 7);
  g.strokeStyle = "#ff4636";
  g.globalAlpha = 1 - f;
  g.lineWidth = 3 * d;
  g.stroke();
  g.globalAlpha = 1;
}
/** A long name reaches so far to both sides of its disc. */
const DISK_YAN = 150;
/** So far above or below its army a disc may lie, in window pixels: names and castles stay free. */
const DISK_KAY = [0, -8, 8, -16, 16, -24, 24];
function diskYeri(s: Sahne, [x, y]: Nokta, r: number): Nokta {
  const yer = { x0: x - r, x1: x + r };
  const bos = yaziYeri(
    s,
    DISK_KAY.map((kay) => ({ ...yer, y0: y + kay * s.d - r, y1: y + kay * s.d + r })),
  );
  return [x, bos ? bos.y0 + r : y];
}
function diskCiz(s: Sahne, { y, renk, simge, ad, p: ordu }: Isaret): void {
  const { g, d, zd } = s;
  if (!gorunur(s, ...ordu, DISK_YAN * d)) return;
  const dunya = s.gorus.dunyaMi();
  const r = dunya ? 4 * d : Math.max(9 * d, Math.min(14 * d, 3.2 * zd * d));
  const p = dunya || y.kusatma ? ordu : diskYeri(s, ordu, r);
  if (y.kusatma && !y.bitti) halka(s, p, r);
  const ne = y.kusatma ? "⚔️" : simge;
  const kenar = dunya ? "#0b1020" : y.kusatma ? "#ff4636" : renk;
  const kutu = () => ({ yan: r + 2 * d, ust: r + 2 * d, alt: r + 2 * d });
  damgala(g, ...p, `disk|${r}|${dunya || ne}|${renk}|${kenar}`, kutu, (c) => {
    c.arc(0, 0, r, 0, 7);
    c.fillStyle = dunya ? renk : "#0b1436";
    c.fill();
    c.strokeStyle = kenar;
    c.lineWidth = (dunya ? 1.2 : 2.5) * d;
    c.stroke();
    if (dunya) return;
    c.textAlign = "center";
    c.textBaseline = "middle";
    c.fillStyle = "#fff";
    c.font = yaziTipi(1.15 * r);
    c.fillText(ne, 0, d);
  });
  if (!ad || dunya || zd < 0.6 * GORUNME) return;
  // Its name above or below it, where there is room.
  const boy = 11 * d * pencere.buyut;
  const yari = yaziEn(ad, boy) / 2 + 2 * d;
  const yer = (ay: number) => ({ y: ay, x0: p[0] - yari, x1: p[0] + yari, y0: ay - 0.7 * boy, y1: ay + 0.7 * boy });
  const bos = yaziYeri(s, [yer(p[1] - r - boy), yer(p[1] + r + boy)]);
  if (bos) yaziBas(g, ad, p[0], bos.y, { boy, kalin: 700, renk: "#fff", kenar: "#0b1020", kenarEn: 3 * d, orta: true });
}

/** No column is longer. */
const KOLON_PX = 600;
/** Figures, banners and dust reach so far to the sides. */
const KOLON_YAN = 120;
function ekranda({ p: [x, y], y: ordu }: Isaret, { gorus, x0, y0, x1, y1, d }: Sahne): boolean {
  if (Math.max(x0 - x, x - x1, y0 - y, y - y1) >= KOLON_PX * d) return false;
  if (!ordu.diger || ordu.kusatma) return true;
  // On a straight road the column lies between its head and its beginning.
  const [bx, by] = gorus.ekran(ordu.r.p[0]);
  const t = Math.min(1, (KOLON_PX * d) / (Math.hypot(bx - x, by - y) || 1));
  const [kx, ky] = [x + (bx - x) * t, y + (by - y) * t];
  const yan = KOLON_YAN * d;
  return (
    Math.max(x, kx) > x0 - yan && Math.min(x, kx) < x1 + yan && Math.max(y, ky) > y0 - yan && Math.min(y, ky) < y1 + yan
  );
}

/** Pixels that a column may walk between two frames. */
const ADIM_PX = 1.5;
/** Fast columns and fights need more frames than others. */
function kareMs({ gorus, d }: Sahne, { y }: Isaret): number {
  if (y.kusatma) return y.diger ? 60 : 33;
  const hiz = (y.r.km * gorus.kam.z) / (y.r.saniye * d);
  return Math.max(16, Math.min(CANLI_MS, (1000 * ADIM_PX) / hiz));
}

/** Whose siege it is, above the castle. */
function kusatanYaz({ g, d, gorus }: Sahne, { ad, p }: Isaret): void {
  const y = p[1] - Math.max(64 * d, 0.85 * kaleEkranBoy(gorus));
  const bicim = {
    boy: 11 * d * pencere.buyut,
    kalin: 700,
    renk: "#ffd0c8",
    kenar: "#0b1020",
    kenarEn: 3 * d,
    orta: true,
  } as const;
  yaziBas(g, `⚔️ ${ad}`, p[0], y, bicim);
}

/** The armies of this painting. */
let ordular: { simdi: number; benim: Isaret[]; diger: Isaret[] } = { simdi: Number.NaN, benim: [], diger: [] };
function bak(s: Sahne): typeof ordular {
  if (ordular.simdi !== s.simdi) ordular = { simdi: s.simdi, benim: kendi(s), diger: digerleri(s) };
  return ordular;
}
/** The roads as they were last found. */
let raylar: readonly Ray[] = [];
/** Finds them, between all castles and names: that takes longer than to draw them. In the world view they are lines. */
export const yolRessami: Ressam = {
  ad: "yollar",
  katman: "canli",
  yavas: true,
  dunya: "da",
  ciz(s) {
    const { benim, diger } = bak(s);
    raylar = [...diger, ...benim].flatMap((i) => (!i.y.kusatma || i.y === M.konvoy ? (yoluBul(s, i) ?? []) : []));
  },
};
/** They lie on the ground, below everything that lives. */
export const yolSeritRessami: Ressam = {
  ad: "yol-seritleri",
  katman: "canli",
  ciz(s) {
    s.g.translate(...s.kay!);
    for (const ray of raylar) yolCiz(s, ray);
  },
};

export const yuruyusRessami: Ressam = {
  ad: "yuruyusler",
  katman: "canli",
  dunya: "da",
  ciz(s) {
    const { benim, diger } = bak(s);
    const hepsi = [...diger, ...benim];
    const dunya = s.gorus.dunyaMi();
    const onde = benim.filter((i) => i.y === M.konvoy);
    const kolonlu = dunya ? [] : s.zd >= GORUNME ? [...benim, ...diger.slice(0, DIGER_FIGUR)] : onde;
    const figurlu = new Set(kolonlu.filter((i) => ekranda(i, s)));
    if (![...figurlu].some((i) => i.y.kusatma)) window.BVS?.dur();
    if (!hepsi.length) return;
    kolonlar = new Set(diger.filter((i) => figurlu.has(i)).map((i) => i.y.diger?.id));
    // From the top of the screen down: who stands nearer covers who stands behind.
    for (const i of hepsi.sort((a, b) => a.p[1] - b.p[1])) if (!figurlu.has(i) || !KOLON.ciz?.(s, i.y)) diskCiz(s, i);
    for (const i of figurlu) if (i.ad && i.y.kusatma) kusatanYaz(s, i);
    const ara = Math.min(...[...figurlu].map((i) => kareMs(s, i)), hepsi.some((i) => i.y.kusatma) ? CANLI_MS : 300);
    canlandir(dunya ? 1500 : ara);
  },
};
