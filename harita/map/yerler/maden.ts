// The mines on the map: laid out for the six-hour window, emptied by armies, cleared from under castles.
import type { Toplama } from "../../core/sozlesme";
import { depo } from "../../core/yardimci";
import { type Duranlar, kareNo, komsular } from "../dunya/duranlar";
import { type Konak, type Maden, type Yaratik, yenile } from "../dunya/kayitlar";
import { DUNYA, HS, type Kutu, koor, kutudaMi, type Nokta } from "../dunya/koordinat";
import { type Adaylar, evMadenleri, kaleAltinda, madenSuz, noktaNo } from "../dunya/maden-uret";
import { pencereNo } from "../dunya/tohum";
import { hucrede } from "../dunya/uzam";
import { ciz } from "../engine/kare";
import { M } from "../engine/ortak";
import type { Rota } from "../marches/kayitlar";
import { bak, bakilanKareler, cevresi, dunyaVerisi, kayitlar } from "./bakilan";

/** What of a list stands on a spot. */
const uzerinde = <T extends Maden | Yaratik>(liste: readonly T[], yer: Konak): T | undefined =>
  hucrede(liste, yer.o).find((m) => m.ilce === yer);
export const kaynakVar = (yer: Konak): Maden | undefined => uzerinde(M.KAYNAK, yer);
export const yaratikVar = (yer: Konak): Yaratik | undefined => uzerinde(M.YARATIK, yer);

// Emptied mines

interface Alinan {
  p: number;
  a: string[];
}
const ANAHTAR = "brenvald_maden";
function alinanlar(pencere: number): string[] {
  const kayit = depo.json<Alinan>(ANAHTAR);
  return kayit?.p === pencere && Array.isArray(kayit.a) ? kayit.a.map(String) : [];
}
/** An army has taken all that the mine held: it is gone for this window. */
export function madenAlindi(maden: Maden): void {
  const sira = M.KAYNAK.indexOf(maden);
  if (sira >= 0) M.KAYNAK.splice(sira, 1);
  const p = pencereNo();
  depo.yaz(ANAHTAR, JSON.stringify({ p, a: [...alinanlar(p), maden.o.map(Math.round).join()] } satisfies Alinan));
  ciz();
}

// Who keeps what in place

const seferler = () => [...M.SEFER, ...M.ARKA, ...(M.konvoy ? [M.konvoy] : [])].map((s) => s.r);
/** The mine or creature to which an army goes. */
const hedefi = (r: Rota | null): Maden | Yaratik | undefined =>
  r?.tur === "topla" ? r.kaynak : r?.tur === "canavar" ? r.yaratik : undefined;
const suren = (simdi = Date.now()) => M.TOPLAMALAR.filter((t) => t.bit > simdi && Number.isFinite(t.mx + t.my));
const sunucuNo = (o: Nokta) => noktaNo(koor(o));
/** Real castles, the own one and island bases, as far as they can clear something in this box. */
function kaleNoktalari(kutu: Readonly<Kutu> = DUNYA): { kaleler: Nokta[]; usler: Nokta[] } {
  const burada = ({ o }: { o: Nokta }) => kutudaMi(kutu, ...o);
  return {
    kaleler: [...M.ILCE.filter((y) => y.gercek && y.us), ...(M.benim ? [M.benim] : [])].filter(burada).map((y) => y.o),
    usler: M.DENIZ_US.filter(burada).map((a) => a.o),
  };
}

type Yatak = Pick<Toplama, "mx" | "my" | "tur" | "sv">;
const yeri = ({ mx, my }: Pick<Yatak, "mx" | "my">): Nokta => [Math.round(mx + HS.x0), Math.round(my + HS.y0)];
/** The mine of a gathering that this device has no mine for. */
function korunanMaden({ tur, sv, ...yatak }: Yatak): Maden {
  const o = yeri(yatak);
  const ilce = { o, ad: tur === 2 ? "Açık deniz" : "Maden" };
  return { o, ilce, tur: tur === 1 || tur === 2 ? tur : 0, sv: Math.max(1, Math.floor(sv) || 1), koru: true };
}
export function toplamaMadeni(t: Yatak): Maden {
  const no = noktaNo([t.mx, t.my]);
  bak(cevresi(yeri(t), 0));
  const olan = M.KAYNAK.find((m) => sunucuNo(m.o) === no);
  if (olan) return olan;
  const yeni = korunanMaden(t);
  M.KAYNAK.push(yeni);
  return yeni;
}
/** Adds mines at which the server counts an army although this device has none there; true when there were any. */
export function tplMadenKoru(liste: Maden[] = M.KAYNAK): boolean {
  const bakildi = (o: Nokta) => !dunyaVerisi() || bakilanKareler().has(kareNo(...o));
  const toplamalar = suren().filter((t) => bakildi(yeri(t)));
  if (!toplamalar.length) return false;
  const olan = new Set(liste.map((m) => sunucuNo(m.o)));
  let eklendi = false;
  for (const t of toplamalar) {
    const no = noktaNo([t.mx, t.my]);
    if (olan.has(no)) continue;
    olan.add(no);
    liste.push(korunanMaden(t));
    eklendi = true;
  }
  return eklendi;
}

let kuleler: readonly Nokta[] = [];
/** Where the alliances' towers stand now. */
export function kuleAltiTemizle(noktalar: readonly Nokta[]): void {
  kuleler = noktalar;
  kaleAltiTemizle([]);
}
/**
 * Takes mines and creatures away from under castles, creatures from under towers, too; but none to which an army is on its
 * way. `kutu`: around the lists.
 */
export function kaleAltiTemizle(
  madenler: Maden[] = M.KAYNAK,
  yaratiklar: Yaratik[] = M.YARATIK,
  kutu?: Readonly<Kutu>,
): void {
  const hedefler = new Set<unknown>([...seferler(), M.plan].map(hedefi));
  const { kaleler, usler } = kaleNoktalari(kutu);
  const temizle = <T extends Maden | Yaratik>(liste: T[], yapilar: readonly Nokta[]) => {
    const giden = new Set(
      [...kaleler, ...usler, ...yapilar].flatMap((k) => kaleAltinda(liste, k)).filter((m) => !hedefler.has(m)),
    );
    if (giden.size)
      yenile(
        liste,
        liste.filter((m) => !giden.has(m)),
      );
  };
  temizle(madenler, []);
  temizle(yaratiklar, kuleler);
}

// Laying them out

/** The window whose mines stand, and those of the home country that its numbers choose. */
let ev = { pencere: -1, liste: [] as readonly Maden[] };
export const madenPenceresi = (): number => ev.pencere;

const BOS: Adaylar = { kara: [], deniz: [], denizEk: [], maviVatan: [] };
/** What the window's numbers choose in these squares. */
function adaylar(kareler: ReadonlySet<number>): Adaylar {
  const d = dunyaVerisi();
  if (!d) return BOS;
  const denizde = (l: Duranlar, nolar: Iterable<number>) =>
    kayitlar(l, nolar, (o, _, i): Maden => ({ o, ilce: { o, ad: "Açık deniz" }, tur: 2, sv: l.sv[i]! }));
  return {
    kara: kayitlar(d.maden, kareler, (o, ilce, i) => ({ o, ilce, tur: d.maden.tur[i] ? 1 : 0, sv: d.maden.sv[i]! })),
    deniz: denizde(d.deniz, komsular(kareler)), // they keep the second list away also across a border
    denizEk: denizde(d.denizEk, kareler),
    maviVatan: [],
  };
}
function* maviVatan(): Iterable<Maden> {
  const xyz = dunyaVerisi()?.maviVatan ?? [];
  for (let i = 0; i < xyz.length; i += 3) {
    const o: Nokta = [xyz[i]!, xyz[i + 1]!];
    yield { o, ilce: { o, ad: "Mavi Vatan" }, tur: 2, sv: xyz[i + 2]! };
  }
}

/** Who works at a mine or is on his way there finds it as it was. */
function calisilan(): (m: Maden) => boolean {
  const benim = new Set<unknown>(seferler().map(hedefi));
  const sunucuda = new Set(suren().map((t) => noktaNo([t.mx, t.my])));
  return (m) => benim.has(m) || (sunucuda.size > 0 && sunucuda.has(sunucuNo(m.o)));
}
/** Who knows which mines others have emptied: they don't come back before the next window. */
export const MADEN: { bosaldi?: (m: Maden) => boolean } = {};
/** Those of the candidates that stand now, without the kept ones. */
function suz(a: Adaylar, kalan: readonly Maden[], kutu?: Readonly<Kutu>): Maden[] {
  return madenSuz(a, {
    dolu: M.ILCE.filter((y) => (y.us || y === M.benim) && !y.kopya && !y.gercek),
    kalan,
    planli: M.plan?.tur === "topla" ? M.plan.kaynak : undefined,
    alinan: alinanlar(ev.pencere).map((t) => t.split(",").map(Number) as Nokta),
    ...kaleNoktalari(kutu),
  })
    .slice(kalan.length)
    .filter((m) => !MADEN.bosaldi?.(m));
}
const karelerde = (kareler: ReadonlySet<number>, kalan: readonly Maden[], kutu?: Readonly<Kutu>): Maden[] =>
  suz(adaylar(kareler), kalan, kutu).filter((m) => kareler.has(kareNo(...m.o)));

/** All anew: for the first view, when the rest of the world is there, and for a new window. */
export function madenKur(): void {
  const pencere = pencereNo();
  if (ev.pencere !== pencere) {
    const yerler = M.ILCE.filter((y) => !y.kopya && !y.gercek);
    ev = { pencere, liste: evMadenleri(yerler, pencere) };
  }
  const kalan = M.KAYNAK.filter(calisilan());
  const evde = suz({ ...BOS, kara: ev.liste, maviVatan: maviVatan() }, kalan);
  const liste = [...kalan, ...evde, ...karelerde(bakilanKareler(), kalan)];
  tplMadenKoru(liste);
  yenile(M.KAYNAK, liste);
  kaleAltiTemizle([]);
  ciz();
}
/** Those of squares at which somebody looks for the first time. */
export function madenAc(yeni: ReadonlySet<number>, kutu: Readonly<Kutu>): void {
  const vardi = ({ o }: Maden) => hucrede(M.KAYNAK, o).some((m) => m.o[0] === o[0] && m.o[1] === o[1]);
  const gelen = karelerde(yeni, M.KAYNAK.filter(calisilan()), kutu).filter((m) => !vardi(m));
  M.KAYNAK.push(...gelen);
  tplMadenKoru();
}
