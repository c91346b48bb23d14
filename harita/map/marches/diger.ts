// Other players' marches: the shared list, where each army is by the server's clock, and what a tap on one says.

import { hesapOku } from "../../core/baglanti";
import { susar } from "../../core/baska-telefon";
import { BV } from "../../core/bv";
import { sunucuyaSor } from "../../core/cerezsiz";
import { aynen } from "../../core/dil";
import { LISTE } from "../../core/kural/sefer-turleri";
import { yolla } from "../../core/sira";
import type { Yuruyus } from "../../core/sozlesme";
import { arasi, nesneMi } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import type { Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { GORUNME, koorDunya } from "../dunya/koordinat";
import { durgunNo } from "../engine/durgun";
import { canlandir, kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { kendiYolDenetle } from "./duyuru";
import { gercekKale, yaratikBul } from "./hedef";
import type { DigerKimlik, DuranSefer, Is, Rota, Yuruyen } from "./kayitlar";
import { saatOrnek, saatSinirla, sunucuSimdi } from "./sunucu-saati";
import { tehditBak } from "./tehdit-bak";
import { sureYaz, uzaklik } from "./yol";

export let DIGER_YOL: Yuruyus[] = [];
/** Where in the world the figures of an army were last drawn: a tap on any of them counts. */
export const DIGER_NOKTA = new Map<number, { P: Nokta[]; t: number }>();

export const digerAd = (y: Yuruyus): string => (y.itt ? `${aynen(`[${y.itt}]`)} ` : "") + (aynen(y.ad) || "Oyuncu");

interface YolHali {
  p0: Nokta;
  p1: Nokta;
  /** Where the army is. */
  pm: Nokta;
  f: number;
  kus: boolean;
}
/** Milliseconds for which a fight is shown. Who has beaten a creature soon walks home, and says so in a march of its own. */
const savasMs = ({ tur }: Yuruyus) => 1000 * (LISTE[tur].savasSn ?? 0) + (tur === "canavar" ? 2000 : 400);
/** Who walks to a rally's founder is his guest. */
const savasirMi = ({ tur, topluYol }: Yuruyus) => !!LISTE[tur].savasSn && !topluYol;
/** Null once the march is over. */
export function digerYolHal(y: Yuruyus, T: number): YolHali | null {
  const { p, bas, bit } = y;
  const kus = T >= bit && savasirMi(y) && T < bit + savasMs(y);
  if (T >= bit && !kus) return null;
  const [p0, p1] = [koorDunya(p[0], p[1]), koorDunya(p[2], p[3])];
  const f = arasi((T - bas) / Math.max(1, bit - bas), 0, 1);
  return { p0, p1, f, kus, pm: [p0[0] + (p1[0] - p0[0]) * f, p0[1] + (p1[1] - p0[1]) * f] };
}

/** Who has fought walks home later than this. */
const HEMEN_MS = 2000;
/** An army comes no further than this while a request is on its way. */
const YAKIN_KM = 5;
/** Was an army that has left the list called back? Then its player has announced a way home, from as near as it had come. */
function geriDondu({ hid, bas, bit, p }: Yuruyus, liste: readonly Yuruyus[]): boolean {
  const hedefe = (x: number, z: number) => uzaklik([x, z], [p[2], p[3]]);
  return liste.some((d) => {
    if (d.tur !== "donus" || d.hid !== hid || d.bas < bas || d.bas > bit + HEMEN_MS) return false;
    const kalan = (hedefe(p[0], p[1]) * Math.max(0, bit - d.bas)) / (bit - bas);
    return Math.abs(hedefe(d.p[0], d.p[1]) - kalan) < YAKIN_KM;
  });
}

/** The server's clock and the phone's differ by less. */
export const HABER_MS = 3000;
/**
 * The battle of a rally that the player has joined, from its beginning until its founder, too, hears how it went: the march,
 * and how long that still takes.
 */
export function topluSavasi({ r }: DuranSefer): { yol: Yuruyus; kalanMs: number } | undefined {
  const kurucu = r.tur === "katilim" && r.hedef?.hesapId;
  const T = sunucuSimdi();
  const yol = DIGER_YOL.find((y) => y.hid === kurucu && y.tur === "brenvald" && !y.topluYol && y.bit < T + HABER_MS);
  const kalanMs = yol ? yol.bit + savasMs(yol) - T : 0;
  return kalanMs > 0 ? { yol: yol!, kalanMs } : undefined;
}

const kimlikler = new WeakMap<Yuruyus, DigerKimlik>();
function kimligi(y: Yuruyus): DigerKimlik {
  let k = kimlikler.get(y);
  if (!k) {
    let kale: Yer | undefined;
    let no = -1;
    k = {
      id: y.id,
      renk: LISTE[y.tur].renk,
      ad: `${LISTE[y.tur].simge} ${digerAd(y)}`,
      saldiri: savasirMi(y),
      kom: y.kom,
      itt: y.itt,
      // Looked up only for the few armies whose banner shows it, and again when the castles may have changed.
      get resim() {
        if (!y.resim && no !== durgunNo()) {
          no = durgunNo();
          kale = gercekKale(y.hid);
        }
        return y.resim || kale?.resim;
      },
    };
    kimlikler.set(y, k);
  }
  return k;
}

/** What no longer stands on this map may still be visited on another. */
const eksik = (o: Nokta) => ({ o, sv: 10, ilce: { o, ad: "" } });
/** What another player's army is about, as far as it shows. */
function isiBul({ tur, topluYol }: Yuruyus, o: Nokta): Is {
  if (tur === "donus") return { tur, nereden: "ziyaret" };
  if (topluYol) return { tur: "katilim", tgit: 0 };
  if (tur === "savas") return { tur: "saldiri" };
  if (tur === "canavar") return { tur, yaratik: yaratikBul(o) ?? eksik(o) };
  if (tur === "topla" || tur === "ciftlik" || tur === "agac") return { tur: "topla", kaynak: { ...eksik(o), tur: 0 } };
  return { tur };
}

/** Another player's army as the drawers take it. */
export function digerYuruyen(y: Yuruyus, { p0, p1, f, kus }: YolHali): Yuruyen {
  const km = uzaklik(p0, p1);
  const { bas, bit } = y;
  const r: Rota = {
    ...isiBul(y, p1),
    _duz: true,
    p: [p0, p1],
    km,
    saniye: Math.max(1, (bit - bas) / 1000),
    hedef: { o: p1, ad: "" },
    toplu: y.tur === "brenvald" && !y.topluYol ? 5 : undefined,
  };
  const diger = kimligi(y);
  const T = sunucuSimdi();
  if (kus) {
    const t0 = performance.now() - Math.max(0, T - bit);
    const sonT = t0 + savasMs(y);
    return { r, diger, dostsuz: true, kusatma: true, t0, sonT };
  }
  const zaman = { t0d: Date.now() - Math.max(0, T - bas), kalan: Math.max(0, (bit - T) / 1000) };
  return { r, diger, gidilen: f * km, dostsuz: true, ...zaman };
}

// The list

const sayilar = (liste: unknown): liste is number[] => Array.isArray(liste) && liste.slice(0, 4).every(Number.isFinite);
const gecerli = (y: Yuruyus) =>
  nesneMi(y) && y.tur in LISTE && sayilar(y.p) && y.p.length >= 4 && Number.isFinite(y.bas + y.bit);

/** Anybody may read this list: it is asked for without the account's key, so that it can be answered from a cache. */
async function digerYolAl(): Promise<{ liste: Yuruyus[]; simdi?: number; ks?: number | string } | null> {
  try {
    const veri: unknown = await yolla("GET", async (signal) => {
      const yanit = await sunucuyaSor(`${BV.API}/harita/yuruyusler`, { cache: "no-store", signal });
      return yanit.ok ? yanit.json() : null;
    });
    return nesneMi(veri) && Array.isArray(veri.liste) ? (veri as unknown as { liste: Yuruyus[] }) : null;
  } catch {
    return null;
  }
}

let kaleSurumu: number | string | undefined;
let kaleYenileme = 0;
/** The server says that castles came, went or moved. */
function kaleleriYenile(ks: number | string | undefined): void {
  if (ks === undefined || ks === kaleSurumu) return;
  const ilk = kaleSurumu === undefined;
  kaleSurumu = ks;
  const simdi = Date.now();
  if (ilk || kaleYenileme > simdi) return;
  kaleYenileme = Math.max(simdi, kaleYenileme + 8000);
  setTimeout(() => window.bvGercekYenile?.(), kaleYenileme - simdi);
}

let sonIstek = 0;
let isteniyor = false;
let imza = "[]";
const ARA_MS = 2800;
const DUNYA_ARA_MS = 7000;
const ASILI_MS = 15_000;
export async function digerYolYukle(zorla = false): Promise<void> {
  const t1 = Date.now();
  if (document.hidden || window.BV_GIZLI || (isteniyor && t1 - sonIstek < ASILI_MS)) return;
  if (!zorla && t1 - sonIstek < (M.gorus.dunyaMi() ? DUNYA_ARA_MS : ARA_MS)) return;
  if (susar(hesapOku()?.anahtar, "GET /harita/yuruyusler")) return;
  sonIstek = t1;
  isteniyor = true;
  const yanit = await digerYolAl();
  isteniyor = false;
  if (!yanit) return;
  const t2 = Date.now();
  kaleleriYenile(yanit.ks);
  const liste = yanit.liste.filter(gecerli);
  if (yanit.simdi) saatOrnek(yanit.simdi - (t1 + t2) / 2, (t2 - t1) / 2);
  else if (liste.length)
    saatSinirla(Math.max(...liste.map((y) => y.bas)) - t2, Math.min(...liste.map((y) => y.bit)) - t1);
  const benim = BV.benimId();
  const benimMi = (y: Yuruyus) => !!benim && String(y.hid) === String(benim);
  const kendi = (y: Yuruyus) => benimMi(y) && !y.topluYol;
  // The phone that sent an army to a rally draws it itself; the player's other phones see it here.
  const katiliyor = M.ARKA.some(({ r }) => r.tur === "katilim");
  const digerleri = liste.filter((y) => !(katiliyor ? benimMi(y) : kendi(y)));
  tehditBak(digerleri, sunucuSimdi());
  // The server drops who has arrived; the map shows the arrival and the siege a little longer.
  const T = sunucuSimdi();
  const idler = new Set(liste.map((y) => y.id));
  const varanlar = DIGER_YOL.filter(
    (y) => !idler.has(y.id) && y.bit > T - 7000 && y.bit < T + 2500 && !geriDondu(y, digerleri),
  );
  DIGER_YOL = [...digerleri, ...varanlar];
  for (const id of DIGER_NOKTA.keys()) if (!idler.has(id)) DIGER_NOKTA.delete(id);
  if (benim) kendiYolDenetle(liste.filter(kendi), t1);
  const yeni = JSON.stringify(DIGER_YOL);
  if (yeni !== imza) kareIste();
  else if (DIGER_YOL.length) canlandir(0); // somebody may have walked into the view
  imza = yeni;
}

// A tap

const TIK = { yakin: 42, uzak: 28, figur: 24 };
function vurulan(x: number, y: number): Yuruyus | undefined {
  const T = sunucuSimdi();
  const { gorus } = M;
  const d = gorus.dpr;
  const enYakin = (adaylar: [Yuruyus, number][], sinir: number) =>
    adaylar.filter((a) => a[1] < sinir * d).sort((a, b) => a[1] - b[1])[0]?.[0];
  const yuruyen = DIGER_YOL.flatMap((yol): [Yuruyus, number][] => {
    const hal = digerYolHal(yol, T);
    return hal && !hal.kus ? [[yol, uzaklik(gorus.ekran(hal.pm), [x, y])]] : [];
  });
  const figurler = DIGER_YOL.flatMap((yol): [Yuruyus, number][] => {
    const n = DIGER_NOKTA.get(yol.id);
    if (!n || performance.now() - n.t > 1500) return [];
    return n.P.map((p) => {
      const [px, py] = gorus.ekran(p);
      return [yol, uzaklik([px, py - 14 * d], [x, y])];
    });
  });
  return enYakin(yuruyen, gorus.zd >= GORUNME ? TIK.yakin : TIK.uzak) ?? enYakin(figurler, TIK.figur);
}
/** Tells whose army stands under a point of the surface; false when none does. */
export function digerYolTik(x: number, y: number): boolean {
  const yol = vurulan(x, y);
  if (!yol) return false;
  const ne = yol.topluYol ? (yol.tur === "donus" ? "Brenvald’dan dönüyor" : "Brenvald’ya gidiyor") : LISTE[yol.tur].ad;
  const kalan = sureYaz(Math.max(0, (yol.bit - sunucuSimdi()) / 1000));
  bilgi([`${LISTE[yol.tur].simge} ${digerAd(yol)}`, ne, kalan].join(" · "));
  const { hid, ad, itt, resim } = yol;
  if (hid) window.bvOyuncuProfil?.({ id: hid, ad: ad || "Oyuncu", ittifak: itt, resim });
  return true;
}
