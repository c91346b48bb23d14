// Armies as everybody sees them on their way: those that the server runs, and those that phones announce.
import { KUSATMA_SN, LISTE, SEFER_TURLERI } from "../../harita/core/kural/sefer-turleri";
import type { ListeTuru, Yuruyus } from "../../harita/core/sozlesme";
import { adet, arasi } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import type { Oyuncu, SeferK, TopluK } from "../tipler";
import { hesapli, Ret } from "../yol";
import { canavaraGider } from "./etkinlik";

/** Fights stay for others to watch. */
const SAVAS_MS = 1000 * KUSATMA_SN;
const EN_UZUN_SN = 2 * 3600;
const EN_COK_DUYURU = 12;

const gidecek = (y: Yuruyus) => y.bit + (LISTE[y.tur].savasSn ? SAVAS_MS : 0);

function kimin(dunya: Dunya, h: Oyuncu): Pick<Yuruyus, "hid" | "ad" | "itt" | "kom" | "resim"> {
  const { gorunum, sv } = h.komutan;
  const kom = gorunum && dunya.kaleler.get(h.id)?.goster?.kom ? { gorunum, sv } : undefined;
  return { hid: h.id, ad: dunya.adi(h), itt: dunya.etiket(h), ...(kom && { kom }), ...(h.resim && { resim: h.resim }) };
}
function seferden(dunya: Dunya, s: SeferK): Yuruyus[] {
  const h = dunya.oyuncular.get(s.hesap);
  const tur = s.toplu ? "brenvald" : SEFER_TURLERI[s.tur].liste;
  return h ? [{ id: s.id, sid: s.id, p: s.p, bas: s.cikis, bit: s.varis, tur, ...kimin(dunya, h) }] : [];
}

/** Members of a rally walk to its founder first. */
function kurucuya(dunya: Dunya, t: TopluK, simdi: number): Yuruyus[] {
  const kurucu = dunya.oyuncular.get(t.hesap);
  return t.uyeler.flatMap(({ hesap, varis, yol }) => {
    const h = dunya.oyuncular.get(hesap);
    if (!yol || varis <= simdi || !h || !kurucu || t.sefer !== undefined) return [];
    const p = [h.x, h.y, kurucu.x, kurucu.y] as Yuruyus["p"];
    return { id: yol.id, p, bas: yol.cikis, bit: varis, tur: "brenvald", topluYol: true as const, ...kimin(dunya, h) };
  });
}

export function yuruyusler(dunya: Dunya): Yuruyus[] {
  const simdi = Date.now();
  for (const [id, y] of dunya.duyurulanlar) if (gidecek(y) <= simdi) dunya.duyurulanlar.delete(id);
  const yuruyenler = [...dunya.toplular.values()].flatMap((t) => kurucuya(dunya, t, simdi));
  const seferler = [...dunya.seferler.values()].flatMap((s) => seferden(dunya, s)).concat(yuruyenler);
  // A phone also announces the march that the server runs for it: one army, one entry.
  const onun = new Map<number, Yuruyus[]>();
  for (const s of seferler) onun.set(s.hid, [...(onun.get(s.hid) ?? []), s]);
  const ayni = (y: Yuruyus) => onun.get(y.hid)?.some((s) => Math.hypot(s.p[2] - y.p[2], s.p[3] - y.p[3]) <= 3);
  return [...seferler, ...[...dunya.duyurulanlar.values()].filter((y) => y.sid || !ayni(y))];
}
/** A march of the server has arrived: what happens there can still be watched. */
export function yuruyusKalsin(dunya: Dunya, s: SeferK): void {
  for (const y of seferden(dunya, s)) if (gidecek(y) > Date.now()) dunya.duyurulanlar.set(y.id, y);
}

export function duyur(dunya: Dunya, h: Oyuncu, p: Yuruyus["p"], tur: ListeTuru, sure: number): number {
  const bas = Date.now();
  const id = dunya.no("sefer");
  dunya.duyurulanlar.set(id, {
    id,
    p,
    bas,
    bit: bas + 1000 * Math.round(arasi(sure, 1, EN_UZUN_SN)),
    tur,
    ...kimin(dunya, h),
  });
  return id;
}

/** A point is told in whole kilometres. */
const YAKIN_KM = 3;
/** Does this way lead home to one of his places, or on from there? An army is announced anew from where it has come to. */
function kendiYolu(dunya: Dunya, h: Oyuncu, [x0, y0, x1, y1]: Yuruyus["p"]): boolean {
  return [h, ...[...dunya.adalar.values()].filter((a) => a.sahip === h.id)].some(({ x, y }) => {
    if (x === null || y === null) return false;
    const kalan = Math.hypot(x1 - x, y1 - y);
    const sapma = Math.hypot(x0 - x, y0 - y) + Math.hypot(x1 - x0, y1 - y0) - kalan;
    return kalan <= YAKIN_KM || sapma <= YAKIN_KM;
  });
}

export const YURUYUS = {
  ...hesapli("POST /yuruyus", (h, g, { dunya }) => {
    const p = [g.x0, g.y0, g.x1, g.y1].map(Number) as Yuruyus["p"];
    const tur = String(g.tur) as ListeTuru;
    if (!p.every(Number.isFinite) || !Object.hasOwn(LISTE, tur)) throw new Ret(400, "Geçersiz");
    if (!kendiYolu(dunya, h, p)) throw new Ret(409, "Ordun buradan yola çıkmadı");
    const benim = [...dunya.duyurulanlar.values()].filter((y) => y.hid === h.id && !y.sid);
    if (benim.length >= EN_COK_DUYURU) dunya.duyurulanlar.delete(benim[0]!.id);
    const id = duyur(dunya, h, p, tur, adet(g.sure));
    if (tur === "canavar") canavaraGider(dunya, h, dunya.duyurulanlar.get(id)!);
    return { id };
  }),
  ...hesapli("POST /yuruyus/bitir", (h, g, { dunya }) => {
    const y = dunya.duyurulanlar.get(Number(g.id));
    if (y?.hid === h.id && !y.sid) dunya.duyurulanlar.delete(y.id);
    return {};
  }),
};
