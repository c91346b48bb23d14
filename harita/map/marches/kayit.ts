// The player's armies outside the castle. Each stands in exactly one of these places, and all that is counted follows from
// them: the one in front (`M.konvoy`), those on the road behind it (`M.ARKA`), those standing somewhere (`M.SEFER`), and those
// whose battle, report or next step is being settled (`BEKLEYEN`). Only the operations of this file move them.
import { BV } from "../../core/bv";
import { sahipMi } from "../../core/gorunur";
import { birimleri, orduTopla } from "../../core/kural/birlikler";
import type { GidisTuru } from "../../core/kural/sefer-turleri";
import { ayniKale } from "../../core/nesil";
import { madenSavasiBul, sonucBul } from "../../core/sefer-sonuc";
import type { Durum, Ordu, Rapor } from "../../core/tipler";
import { adet } from "../../core/yardimci";
import type { Maden } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { M, ORDULAR } from "../engine/ortak";
import type { ArkaSefer, DuranSefer, Hizlanan, Rota, RotaTur, TopluBekle, Yuruyen } from "./kayitlar";
import { rotaYer } from "./kirik";
import { donusO } from "./yol";

/** Does this page move the armies? Not beside another window that plays, and not in the name of who has just logged in. */
export const yurutenMi = (): boolean => sahipMi() && ayniKale();

/** An army that has arrived, or one that is about to walk home. */
interface Bekleyen {
  r: Rota;
  /** When it arrived. */
  t: number;
  /** Frame clock: when it sets out. */
  cikis?: number;
}
const bekleyenler: Bekleyen[] = [];
export const BEKLEYEN: readonly Bekleyen[] = bekleyenler;

/** A rally's member, as long as he walks to its founder. */
export const katilanYol = (uye: Rota): ArkaSefer | undefined =>
  uye.tur === "katilim" ? M.ARKA.find(({ r }) => r.tur === "katilim" && r.tgit === uye.tgit) : undefined;

/** Troops outside the castle. The core sends them along with the player's state. */
export const DISARDA: Ordu = {};

const benimMi = (k: Yuruyen | null): k is Yuruyen => !!k && !k.diger;
/** The roads of all armies that don't stand anywhere. */
export function yollar(): Set<Rota> {
  const hepsi = [...M.ARKA, ...BEKLEYEN].map((e) => e.r);
  return new Set(benimMi(M.konvoy) ? [M.konvoy.r, ...hepsi] : hepsi);
}

/** The roads of all armies, wherever they are. */
export const tumYollar = (): Rota[] => [...yollar(), ...M.SEFER.map((s) => s.r)];

/** Marches whose troops were called home: a list of the server that is older must not bring them back. */
export const geriCagrilan = new Set<number>();
/** The server's number of a march, also on its way home. */
const savasNo = (r: Rota): number | undefined => r.seferId ?? (r.tur === "donus" ? r.sonucId : undefined);
/** Is the army of this march of the server here: on its way, at its target, or on its way home? */
export const seferVar = (id: number): boolean => geriCagrilan.has(id) || tumYollar().some((r) => savasNo(r) === id);

export function disardaSay(): void {
  // Who walks to a rally's founder is counted where he stands as its member.
  const ordular = [...yollar()].filter((r) => r.tur !== "katilim").map((r) => r.ordu);
  Object.assign(DISARDA, orduTopla([...ordular, ...M.SEFER.map((s) => s.ordu)]));
}
/** The mine to which an army goes, or where it digs. */
export const madeni = (r: Rota): Maden | undefined => (r.tur === "topla" ? r.kaynak : undefined);

let hazirOldu: () => void;
/** Resolves when it is known who is out. Nobody may be sent before: he could be on the road already. */
export const yolHazir = new Promise<void>((ok) => {
  hazirOldu = ok;
});
export const yollarHazir = (): void => hazirOldu();

/** Armies that the server is just asked about. They still defend the castle, but can't be sent a second time. */
const ayrilanlar = new Set<Ordu>();
/** Keeps an army from being sent elsewhere until the function that it gives is called. */
export function ayir(ordu: Ordu): () => void {
  const ayrilan = { ...ordu };
  ayrilanlar.add(ayrilan);
  return () => void ayrilanlar.delete(ayrilan);
}
/** Leaves only the troops in a state record that can be sent: those of a rally that still gathers are promised. */
export function evdeki(d: Durum, ayrilan: Iterable<Ordu> = ayrilanlar): Durum {
  for (const ordu of [DISARDA, M.topluBekle?.r0.ordu, ...ayrilan])
    for (const [k, n] of birimleri(d.suru)) d.suru[k] = Math.max(0, adet(n) - adet(ordu?.[k]));
  return d;
}
/**
 * As many of an army as are at home by now. It was chosen beside those that the server is asked about: they may be on the road, or have
 * fallen, before their answer comes, and would count twice.
 */
export function evdenOrdu(ordu: Ordu): Ordu {
  return enAz(ordu, evdeki(BV.yukle(), []).suru);
}

/** Armies in use, to be compared with `BV.orduHakki`. Who walks to a rally's founder stands there already as its member. */
export function seferSayisi(): number {
  const yoldakiler = [...yollar()].filter((r) => r.tur !== "katilim").length;
  return M.SEFER.length + yoldakiler + (M.topluBekle ? 1 : 0);
}

/** Is the companion with an army, leaving one road out of account? */
export function dostGercekDisarda(haric?: Rota | null): boolean {
  if (M.topluBekle && M.topluBekle.r0.dostlu !== false) return true;
  return [...yollar()].some((r) => r !== haric && r.dostlu) || M.SEFER.some((s) => s.dostlu);
}
/** With a crystal the companion counts as being home. */
export function dostDisardaMi(haric?: Rota | null): boolean {
  return dostGercekDisarda(haric) && !BV.kristalKalan(BV.yukleOku());
}

// Time. Marches go by the clock on the wall, speed-ups set in over 2.5 s of the frame clock.

const HIZLANMA_MS = 2500;
const yerlesen = (t: number, an: number) => Math.min(1, Math.max(0, (an - t) / HIZLANMA_MS));
/** Seconds that speed-ups have saved so far, and those still to come. */
export function ekSu(x: Hizlanan, an: number = performance.now()): number {
  return (x.ekQ ?? []).reduce((s, { m, t }) => s + m * yerlesen(t, an), 0);
}
export function ekKalan(x: Hizlanan, an: number = performance.now()): number {
  return (x.ekQ ?? []).reduce((s, { m, t }) => s + m * (1 - yerlesen(t, an)), 0);
}
export function ekEkle(x: Hizlanan, saniye: number): void {
  x.ekQ = [...(x.ekQ ?? []), { m: saniye, t: performance.now() }];
}

/** This one and the next are negative once the army is overdue. */
export function konvoySure(k: Yuruyen, simdi: number = Date.now()): number {
  return k.r.saniye - (simdi - (k.t0d ?? simdi)) / 1000 - ekSu(k);
}
export function arkaSure(e: ArkaSefer, simdi: number = Date.now()): number {
  return e.kalan0 - (simdi - e.t0) / 1000 - ekSu(e);
}
export function konvoyKalan(k: Yuruyen, simdi: number = Date.now()): number {
  return Math.max(0, konvoySure(k, simdi));
}
export function arkaKalan(e: ArkaSefer, simdi: number = Date.now()): number {
  return Math.max(0, arkaSure(e, simdi));
}
export function arkaNokta(e: ArkaSefer, simdi: number = Date.now()): Nokta {
  return rotaYer(e.r, 1 - arkaKalan(e, simdi) / e.r.saniye).n;
}
/** An army behind the one in front, as the drawers take it. */
export function arkaYuruyen(e: ArkaSefer, simdi: number = Date.now()): Yuruyen {
  const { r } = e;
  e.ciz ??= {};
  const ortak = { r, dostsuz: r.dostlu === false, ciz: e.ciz };
  if (e.savasT !== undefined) return { ...ortak, kusatma: true, t0: e.savasT };
  const kalan = arkaKalan(e, simdi);
  const gecen = Math.max(0, r.saniye - kalan);
  return { ...ortak, gidilen: (gecen / r.saniye) * r.km, kalan, t0d: simdi - gecen * 1000 };
}

/** Where a march is in its time; null while it fights, is being called back, or waits for the server's word. */
export function yolSimdi(r: Rota): { kalan: number; son: number } | null {
  const k = M.konvoy;
  const e = M.ARKA.find((x) => x.r === r);
  const x = k?.r === r && !k.kusatma ? k : e;
  if (!x || e?.iptalBekle || (e?.esitBekle ?? 0) > Date.now()) return null;
  const kalan = x === k ? konvoyKalan(k!) : arkaKalan(e!);
  return { kalan, son: Math.max(0, kalan - ekKalan(x)) };
}

/** Who is left of an army after the battle of this report. */
export function savastanKalan(ordu: Ordu, rapor: Rapor | undefined): Ordu {
  const satirlar: { k: string; yarali?: number; olen?: number }[] = (rapor?.tip !== "gozcu" && rapor?.satir) || [];
  const kalan = (k: string, n: number) => {
    const s = satirlar.find((x) => x.k === k);
    return Math.max(0, adet(n) - adet(s?.yarali) - adet(s?.olen));
  };
  return Object.fromEntries(Object.entries(ordu).map(([k, n]) => [k, kalan(k, n)]));
}
/** Who fell or was wounded no longer marches. Counted once, by whoever learns of the battle first. */
export function kayipDus(r: Rota, rapor: Rapor | undefined): void {
  if (r.dustu || !r.ordu || rapor?.tip === "gozcu" || !Array.isArray(rapor?.satir)) return;
  r.dustu = true;
  r.ordu = savastanKalan(r.ordu, rapor);
}
/** Of every kind as many as are left. */
export const enAz = (ordu: Ordu | undefined, kalan: Ordu | undefined): Ordu =>
  kalan ? Object.fromEntries(birimleri(ordu).map(([b, n]) => [b, Math.min(adet(n), adet(kalan[b]))])) : { ...ordu };
/**
 * Takes the losses of every battle that the player's state already knows of from the armies: one may still stand before the
 * walls, another may be halfway home.
 */
function kayiplariIsle(): void {
  for (const r of yollar()) {
    const id = !r.dustu && r.ordu && savasNo(r);
    if (id) kayipDus(r, sonucBul(id)?.posta?.veri);
    const maden = r.tur === "donus" ? r.toplamaId : r.tur === "topla" && r.tplRez;
    if (maden) r.ordu = enAz(r.ordu, madenSavasiBul(maden)?.kalan);
  }
}
/** The road home from where a march went. */
export function donusRota(r: Rota, nereden: GidisTuru, ek: Partial<RotaTur<"donus">> = {}): RotaTur<"donus"> {
  return {
    tur: "donus",
    nereden,
    p: [r.p[1], donusO(r)],
    km: r.km,
    saniye: r.saniye,
    hedef: M.benim,
    ordu: r.ordu && { ...r.ordu },
    dostlu: r.dostlu,
    dustu: r.dustu,
    sonucId: r.seferId,
    ...ek,
  };
}
/** From where an army is on its way it walks back as far as it had come, and as it came. */
export function geriYol(e: ArkaSefer): Pick<RotaTur<"donus">, "p" | "M" | "_duz" | "km" | "saniye" | "dondu"> {
  const { r } = e;
  const oran = 1 - arkaKalan(e) / r.saniye;
  const { n, a: kose } = rotaYer(r, oran);
  return {
    p: [n, donusO(r)],
    ...(kose === r.p[0] ? { _duz: true } : { M: kose }),
    km: r.km * oran,
    saniye: r.saniye * oran,
    dondu: r,
  };
}

// Changes. Whoever puts an army somewhere else says so once, behind the change.

const dinleyenler: (() => void)[] = [];
/** `is` runs behind every change of the armies: their list, their store and the map follow. */
export function seferDinle(is: () => void): void {
  dinleyenler.push(is);
}
export function seferDegisti(): void {
  kayiplariIsle();
  disardaSay();
  for (const is of dinleyenler) is();
}

// Places

/** Numbers name an army for as long as the page lives. */
let sonNo = 0;

/** An army goes in front, where the player watches it. Whoever walked there has left the place. */
export function oneKoy(k: Yuruyen): Yuruyen {
  ORDULAR.konvoy = k;
  return k;
}
/** An army is on the road behind the one in front. */
export function arkayaKoy(e: Omit<ArkaSefer, "no">): void {
  ORDULAR.ARKA.push({ ...e, no: ++sonNo });
}
/** An army stays where it is: it gathers, supports, camps or waits for a rally. */
export function durdur(s: Omit<DuranSefer, "no">): DuranSefer {
  const duran = { ...s, no: ++sonNo };
  ORDULAR.SEFER.push(duran);
  return duran;
}
/** It is being settled what becomes of an army. */
export function beklet(b: Bekleyen): Bekleyen {
  bekleyenler.push(b);
  return b;
}
/** An army leaves its place: it is home, or about to be put elsewhere. False when somebody else was quicker. */
export function yerindenAl(x: Yuruyen | ArkaSefer | DuranSefer | Bekleyen): boolean {
  if (ORDULAR.konvoy === x) {
    ORDULAR.konvoy = null;
    return true;
  }
  for (const liste of [ORDULAR.ARKA, ORDULAR.SEFER, bekleyenler] as unknown[][]) {
    const i = liste.indexOf(x);
    if (i >= 0) return liste.splice(i, 1).length > 0;
  }
  return false;
}
/** All that don't stand somewhere are home. */
export function yoldakilerEve(): void {
  ORDULAR.konvoy = null;
  ORDULAR.ARKA.length = bekleyenler.length = 0;
}
/** The own rally gathers; null when it has left, or is given up. */
export function topluKoy(t: TopluBekle | null): void {
  ORDULAR.topluBekle = t;
}

/** Is the army with this road still being settled? Another window may have taken over while the server was asked. */
export const bekliyor = (r: Rota): boolean => BEKLEYEN.some((b) => b.r === r);
/** It no longer is: whoever calls this puts it into its next place. */
export function yerlesti(r: Rota): void {
  const b = BEKLEYEN.find((x) => x.r === r);
  if (b) yerindenAl(b);
}
/** `durdur` for an army that has just arrived. */
export function duranEkle(s: Omit<DuranSefer, "no">): DuranSefer {
  yerlesti(s.r);
  const duran = durdur(s);
  seferDegisti();
  return duran;
}
/** `arkayaKoy` for one that sets out now, or walks on from where it is. */
export function arkaEkle(r: Rota, kalan: number = r.saniye): void {
  arkayaKoy({ r, kalan0: kalan, t0: Date.now() });
  seferDegisti();
}
