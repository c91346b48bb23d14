// The armies in the device's store: they go on while the map is closed, and come back with it. Records that the map builds
// anew at every start are stored as tags that lead to them.
import { arasi, depo, nesneMi, sayi } from "../../core/yardimci";
import type { Nokta } from "../dunya/koordinat";
import { koor } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { turVer } from "./eski-kayit";
import { esitMi, gercekHedef, kuleHedef } from "./hedef";
import { arkaSure, arkayaKoy, BEKLEYEN, durdur, ekKalan, konvoySure, yurutenMi } from "./kayit";
import type { ArkaSefer, DuranSefer, Hedef, Rota, TopluBekle } from "./kayitlar";

export const YOL_AN = "brenvald_yolda";
/** How long a server march waits for the server's own time before it may arrive. */
export const ESIT_MS = 12_000;
/** How long a rally gathers of which the store does not say it. */
const EN_KISA_DK = 2;

type Etiketli = Record<string, unknown>;
interface Kayitli {
  /** Arrival, epoch milliseconds. */
  bitis: number;
  r: Etiketli;
}
interface Kayit {
  arka: Kayitli[];
  sefer: (Omit<DuranSefer, "r" | "no"> & { r: Etiketli })[];
  /** A rally that only this device knows. */
  bekle: (Pick<TopluBekle, "kisi" | "bitis"> & { dk: number; r0: Etiketli; b: Nokta }) | null;
}

function hedefEtiket(h: Hedef | null): unknown {
  if (!h) return null;
  if (h === M.benim) return { __b: 1 };
  const { o, ad, kaleAd, seviye } = h;
  if (h.kule) return { __kule: h.kule, o, seviye };
  const { us, sahip, madenTid, hesapId, kampYer, gercek, ada } = h;
  if (gercek && hesapId) return { __g: hesapId, o, ad, kaleAd, seviye, us: !!us, sahip, madenTid };
  if (M.ILCE.includes(h as never)) return { __i: o };
  return { o, ad, kampYer, gercek, ada, kaleAd, seviye, sahip };
}
function hedefBul(e: unknown): Hedef | null | undefined {
  if (!nesneMi(e)) return null;
  const h = e as unknown as Hedef & { __b?: 1; __kule?: string; __g?: number; __i?: Nokta };
  if (h.__b) return M.benim;
  if (h.__kule) {
    const [x, y] = koor(h.o);
    return { ...kuleHedef({ etiket: h.__kule, x, y, sv: sayi(h.seviye, 1) }), o: h.o };
  }
  if (h.__g) {
    const { __g, ...alanlar } = h;
    return gercekHedef({ ...alanlar, hesapId: __g });
  }
  return h.__i ? M.ILCE.find((y) => esitMi(y.o, h.__i)) : h;
}

/** What was only of use to the page: the bend that it computed, its frame clock. */
const SAKLANMAZ = new Set(["_kM", "_kP0", "_kP1", "_kS", "varT", "bitT", "geldi", "kayip"]);

function rSakla(r: Rota): Etiketli {
  const e: Etiketli = {};
  for (const [k, v] of Object.entries(r)) if (v != null && !SAKLANMAZ.has(k)) e[k] = v;
  e.hedef = hedefEtiket(r.hedef);
  if (r.tur === "topla") e.kaynak = { __k: r.kaynak.o, tur: r.kaynak.tur, sv: r.kaynak.sv };
  if (r.tur === "canavar") e.yaratik = { __y: r.yaratik.o, sv: r.yaratik.sv };
  if (r.tur === "agac") e.agac = { __e: r.agac.o };
  if (r.tur === "donus" && r.dondu) e.dondu = rSakla(r.dondu);
  return e;
}

function madenBul({ __k: o, tur, sv }: { __k: Nokta; tur: 0 | 1 | 2; sv: number }) {
  const olan = M.KAYNAK.find((m) => esitMi(m.o, o));
  if (olan) return olan;
  // Not of this window's mines: the army on its way keeps its own.
  const yer = M.ILCE.find((y) => esitMi(y.o, o));
  const ilce = yer ?? { o, ad: tur === 2 ? "Mavi Vatan" : "Maden" };
  const maden = { o, ilce, tur, sv };
  M.KAYNAK.push(maden);
  return maden;
}
/** The live route of a stored one; null when its target is gone. `iz`: what older versions stored beside it. */
function rYukle(e: Etiketli, iz: Etiketli = {}): Rota | null {
  const r: Etiketli = { ...e };
  if ("hedef" in e) {
    const h = hedefBul(e.hedef);
    if (h === undefined) return null;
    r.hedef = h;
  }
  if (nesneMi(e.kaynak)) r.kaynak = madenBul(e.kaynak as never);
  if (nesneMi(e.yaratik)) {
    const { __y: o, sv } = e.yaratik as { __y: Nokta; sv: number };
    const ilce = M.ILCE.find((y) => esitMi(y.o, o)) ?? { o, ad: "Yaratık" };
    r.yaratik = M.YARATIK.find((y) => esitMi(y.o, o)) ?? { o, sv, ilce };
  }
  if (nesneMi(e.agac)) {
    const { __e: o } = e.agac as { __e: Nokta };
    const engel = M.ENGEL.find((x) => esitMi(x.o, o));
    if (!engel) return null;
    r.agac = engel;
  }
  if (e.dondu) r.dondu = nesneMi(e.dondu) ? rYukle(e.dondu) : undefined;
  return turVer(r as unknown as Rota, iz);
}

/** The stored armies as this page knows them. Nothing is written before they have been read, or they would be lost. */
let bilinen: string | null | undefined;
/** Has another window moved them since? */
export const baskasiTasidi = (): boolean => depo.oku(YOL_AN) !== bilinen;

function yoldakiler(simdi: number): Kayitli[] {
  const kayit = (r: Rota, bitis: number): Kayitli => ({ bitis: Math.round(bitis), r: rSakla(r) });
  const sonra = (saniye: number) => simdi + 1000 * saniye;
  const liste = M.ARKA.map((e) => kayit(e.r, sonra(arkaSure(e, simdi) - ekKalan(e) - sayi(e.gec))));
  for (const { r, t } of BEKLEYEN) liste.push(kayit(r, r.tur === "donus" ? sonra(r.saniye) : t));
  const k = M.konvoy;
  if (k) liste.push(kayit(k.r, k.kusatma ? sayi(k.t0d, simdi) : sonra(konvoySure(k, simdi) - ekKalan(k))));
  return liste;
}
export function yolSakla(simdi: number = Date.now()): void {
  if (bilinen === undefined || !yurutenMi()) return;
  const { topluBekle: b } = M;
  const kayit: Kayit = {
    arka: yoldakiler(simdi),
    // What nobody has moved keeps its text, which tells that to the core: the page's number stays out.
    sefer: M.SEFER.map(({ no: _, ...s }) => ({
      ...s,
      geriBekle: undefined,
      esitBekle: undefined,
      sure: s.sure === Infinity ? -1 : s.sure,
      r: rSakla(s.r),
    })),
    bekle: b && !b.id ? { kisi: b.kisi, dk: b.sure / 60, bitis: b.bitis, r0: rSakla(b.r0), b: b.b.o } : null,
  };
  bilinen = JSON.stringify(kayit);
  depo.yaz(YOL_AN, bilinen);
}

function dene<T>(liste: unknown, yukle: (x: T) => void): void {
  for (const x of Array.isArray(liste) ? liste : [])
    try {
      yukle(x as T);
    } catch (e) {
      console.error(e); // one damaged army must not cost the others
    }
}
/** Brings the stored armies back, all of them behind. Gives the rally that was gathering. */
export function yolYukle(simdi: number = Date.now()): TopluBekle | null {
  const kayit = depo.json<Partial<Kayit>>(YOL_AN) ?? {};
  bilinen = depo.oku(YOL_AN);
  dene<Kayit["sefer"][number]>(kayit.sefer, (s) => {
    const { destek, kamp, topluId } = s as Etiketli;
    const r = rYukle(s.r, { destek, kamp, tgit: topluId });
    if (!r) return;
    const sure = s.sure < 0 ? Infinity : s.sure;
    durdur({
      ...s,
      r,
      t0: Math.min(s.t0, simdi),
      sure,
      ...(s.tid && { esitBekle: simdi + ESIT_MS }),
    });
  });
  dene<Kayitli>(kayit.arka, ({ bitis, r: e, ...iz }) => {
    const r = rYukle(e, iz);
    if (!r || (r.seferId && M.ARKA.some((a) => a.r.seferId === r.seferId))) return;
    const giden: Omit<ArkaSefer, "no"> = {
      r,
      kalan0: arasi((bitis - simdi) / 1000, 0, r.saniye),
      t0: simdi,
      gec: Math.max(0, (simdi - bitis) / 1000),
    };
    if (r.tur !== "donus" && r.seferId) giden.esitBekle = simdi + ESIT_MS;
    arkayaKoy(giden);
  });
  const b = kayit.bekle;
  const yer = b && M.ILCE.find((y) => esitMi(y.o, b.b));
  const r0 = b && rYukle(b.r0);
  return yer && r0 ? { kisi: b.kisi, sure: 60 * sayi(b.dk, EN_KISA_DK), bitis: b.bitis, r0, b: yer } : null;
}
