// The mines on the map: laid out for the six-hour window, emptied by armies, cleared from under castles.
import type { Toplama } from "../../core/sozlesme";
import { depo } from "../../core/yardimci";
import { type Adimlar, type Konak, type Maden, type Yaratik, yenile } from "../dunya/kayitlar";
import { HS, type Kutu, koor, type Nokta } from "../dunya/koordinat";
import { type Adaylar, kaleAltinda, type MadenDunyasi, madenAdaylari, madenSuz, noktaNo } from "../dunya/maden-uret";
import { MV_KUTU, mvIcinde } from "../dunya/mavi-vatan";
import type { Dolgu } from "../dunya/noktalar";
import { birden } from "../dunya/parca-kos";
import { pencereNo } from "../dunya/tohum";
import { hucrede, izgara } from "../dunya/uzam";
import { ciz } from "../engine/kare";
import { M } from "../engine/ortak";
import { parcala } from "../engine/parca";
import type { Rota } from "../marches/kayitlar";

/**
 * The world beyond the home country, as far as it has been laid out. Mines and creatures stand only in `kutu`: further away they
 * stay numbers until somebody looks there.
 */
export const UZAK: { denizNokta: Nokta[]; denizEk: Nokta[]; dolgu?: Dolgu; kutu?: Kutu } = {
  denizNokta: [],
  denizEk: [],
};

/** The window whose mines stand; -1 before the first. */
let madenPen = -1;
let madenNesil = 0;
let madenSuruyor = 0;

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
const kaleNoktalari = (): Nokta[] => [
  ...M.ILCE.filter((y) => y.gercek && y.us).map((y) => y.o),
  ...(M.benim ? [M.benim.o] : []),
];
const usNoktalari = (): Nokta[] => M.DENIZ_US.map((a) => a.o);

type Yatak = Pick<Toplama, "mx" | "my" | "tur" | "sv">;
/** The mine of a gathering that this device has no mine for. */
function korunanMaden({ mx, my, tur, sv }: Yatak): Maden {
  const o: Nokta = [Math.round(mx + HS.x0), Math.round(my + HS.y0)];
  const ilce: Konak = tur === 2 ? { o, ad: "Açık deniz", denizMaden: true } : { o, ad: "Maden", alt: true };
  return { o, ilce, tur: tur === 1 || tur === 2 ? tur : 0, sv: Math.max(1, Math.floor(sv) || 1), koru: true };
}
export function toplamaMadeni(t: Yatak): Maden {
  const no = noktaNo([t.mx, t.my]);
  const olan = M.KAYNAK.find((m) => sunucuNo(m.o) === no);
  if (olan) return olan;
  const yeni = korunanMaden(t);
  M.KAYNAK.push(yeni);
  return yeni;
}
/** Adds mines at which the server counts an army although this device has none there; true when there were any. */
export function tplMadenKoru(liste: Maden[] = M.KAYNAK): boolean {
  const toplamalar = suren();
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

/** Takes mines and creatures away from under castles, but not those to which an army is on its way. */
export function kaleAltiTemizle(madenler: Maden[] = M.KAYNAK, yaratiklar: Yaratik[] = M.YARATIK): void {
  const hedefler = new Set<unknown>([...seferler(), M.plan].map(hedefi));
  const kaleler = [...kaleNoktalari(), ...usNoktalari()];
  const temizle = <T extends Maden | Yaratik>(liste: T[]) => {
    const giden = new Set(kaleler.flatMap((k) => kaleAltinda(liste, k)).filter((m) => !hedefler.has(m)));
    if (giden.size)
      yenile(
        liste,
        liste.filter((m) => !giden.has(m)),
      );
  };
  temizle(madenler);
  temizle(yaratiklar);
}

// Laying them out

/** The spots that a window's numbers choose depend on nothing but the world: kept for every later look at this window. */
let adaylar: { a: Adaylar; dolgu?: Dolgu; kutu?: Kutu; yerler: number; mv: boolean } | undefined;

/** `mv`: with the home seas. */
function* madenUret(mv: boolean): Adimlar<[Maden[], number]> {
  const pencere = pencereNo();
  const yerler = M.ILCE.filter((y) => !y.kopya && !y.gercek).length;
  const { dolgu, kutu } = UZAK;
  const ayni = { dolgu, kutu, yerler, mv };
  if (adaylar?.a.pencere !== pencere || Object.entries(ayni).some(([k, v]) => adaylar![k as keyof typeof ayni] !== v)) {
    const dunya: MadenDunyasi = {
      ilce: M.ILCE,
      ...UZAK,
      maviVatan: mv ? { ...MV_KUTU, icinde: (p) => mvIcinde(p, M.IL) } : undefined,
    };
    adaylar = { a: yield* madenAdaylari(dunya, pencere), ...ayni };
  }
  yield;
  izgara(adaylar.a.kara);
  // From here on in one step: armies, castles and gatherings can't change between the look at them and the new list.
  yield;
  const calisilan = new Set<unknown>(seferler().map(hedefi));
  const sunucuda = new Set(suren().map((t) => noktaNo([t.mx, t.my])));
  const liste = madenSuz(adaylar.a, {
    dolu: M.ILCE.filter((y) => (y.us || y === M.benim) && !y.kopya && !y.gercek),
    kalan: M.KAYNAK.filter((m) => calisilan.has(m) || (sunucuda.size > 0 && sunucuda.has(sunucuNo(m.o)))),
    planli: M.plan?.tur === "topla" ? M.plan.kaynak : undefined,
    alinan: alinanlar(pencere).map((t) => t.split(",").map(Number) as Nokta),
    kaleler: kaleNoktalari(),
    usler: usNoktalari(),
  });
  tplMadenKoru(liste);
  return [liste, pencere];
}
function madenYerles([liste, pencere]: [Maden[], number]): void {
  yenile(M.KAYNAK, liste);
  madenPen = pencere;
  kaleAltiTemizle([]);
  ciz();
}
/** At once, for the first view; the mines at sea come with the rest of the world. */
export function madenKur(): void {
  madenNesil++;
  madenYerles(birden(madenUret(false)));
}
/** The steps of a run until a newer one begins. */
function* sonKosu<T>(adimlar: Adimlar<T>): Adimlar<T | null> {
  const nesil = ++madenNesil;
  while (nesil === madenNesil) {
    const adim = adimlar.next();
    if (adim.done) return adim.value;
    yield;
  }
  return null;
}
/** The same between the frames. A later run makes an earlier one stop. */
export async function madenKurParca(): Promise<void> {
  madenSuruyor++;
  try {
    const sonuc = await parcala(sonKosu(madenUret(true)));
    if (sonuc) madenYerles(sonuc);
  } finally {
    madenSuruyor--;
  }
}
/** Every minute: has the next window begun? */
export function madenPencereBak(): void {
  if (madenPen >= 0 && madenPen !== pencereNo() && M.benim && !madenSuruyor) void madenKurParca();
}
