// Who gathers at which mine, and how much was taken from it: the server's list for all players.
import { BV } from "../../core/bv";
import { bekleyenler } from "../../core/kazanc-kuyrugu";
import type { Toplama } from "../../core/sozlesme";
import { sayi } from "../../core/yardimci";
import { type Maden, yenile } from "../dunya/kayitlar";
import { koor } from "../dunya/koordinat";
import { ciz, kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import { tplMadenKoru } from "../yerler/maden";
import { madeni, tumYollar } from "./kayit";
import type { Rota } from "./kayitlar";

/** What was taken from mines, by their place. */
const alinanlar = new Map<string, number>();
const yeri = (x: number, y: number) => `${Math.round(x)},${Math.round(y)}`;
const madenYeri = (m: Maden) => yeri(...koor(m.o));

/** Asked for each mine in view in every frame: it makes no texts. */
export function tplBul(m: Maden): Toplama | undefined {
  const [x, y] = koor(m.o);
  return M.TOPLAMALAR.find((t) => Math.round(t.mx) === x && Math.round(t.my) === y);
}
export const tplKalan = (m: Maden): number => alinanlar.get(madenYeri(m)) ?? 0;
/** The mine as the next army finds it: without what was dug there, and what armies that are there will take. */
export function kalanYatak(m: Maden): Maden & { kalan: number } {
  const yer = madenYeri(m);
  const alinacak = M.TOPLAMALAR.filter((t) => yeri(t.mx, t.my) === yer).reduce(
    (n, t) => n + sayi(t.miktar),
    tplKalan(m),
  );
  return { ...m, kalan: Math.max(0, Math.round(BV.kaynakMiktar(m.sv) * BV.kaynakKat(m)) - alinacak) };
}
export const tplVar = (): boolean => M.TOPLAMALAR.length + alinanlar.size > 0;

export function tplBosaldi(m: Maden): boolean {
  const alinan = tplKalan(m);
  return alinan > 0 && alinan >= BV.kaynakMiktar(m.sv) * BV.kaynakKat(m) - 1;
}
/** Empty mines go, unless an own army is there or on its way; true when there were any. */
function bosalanlariAl(): boolean {
  const benim = new Set(tumYollar().map(madeni));
  const dolu = M.KAYNAK.filter((m) => benim.has(m) || !tplBosaldi(m));
  if (dolu.length === M.KAYNAK.length) return false;
  yenile(M.KAYNAK, dolu);
  return true;
}

let imza = "";
export async function tplYukle(): Promise<void> {
  const yanit = await BV.toplamalar().catch(() => null);
  if (!yanit) return;
  const yeni = JSON.stringify(yanit);
  if (yeni === imza) return;
  imza = yeni;
  M.TOPLAMALAR = yanit.toplama ?? [];
  alinanlar.clear();
  for (const k of yanit.kalan ?? []) alinanlar.set(yeri(k.mx, k.my), sayi(k.alinan));
  const gelen = tplMadenKoru();
  const giden = bosalanlariAl();
  if (gelen || giden) ciz();
  else kareIste(); // who works at a mine is painted with what lives
}

/** Keys of the mines that the server is just asked for: their army sets out with the answer, not with a list that comes before. */
export const sorulanMadenler = new Set<string>();
/** Gatherings that are over here, by number or key: a list of the server that is older must not bring them back. */
export const bitenToplamalar = new Set<number | string>();
/** Also those that an earlier page has ended. Call it before a list is asked for: they may be settled while it is on its way. */
export function bitenleriOku(): void {
  for (const { tur, id, basla } of bekleyenler())
    if (tur !== "kisalt") for (const ad of [id, basla]) if (ad) bitenToplamalar.add(ad);
}
/** Closes a gathering on the server, or gives a reservation up (with nothing gathered). */
export async function tplKapat(id: number, miktar = 0, odul = false): Promise<void> {
  bitenToplamalar.add(id);
  M.TOPLAMALAR = M.TOPLAMALAR.filter((t) => t.id !== id);
  imza = "";
  await BV.toplamaBitir(id, miktar, odul);
  await tplYukle();
}
/** What an army will bring, in units of iron: others may have dug there before. */
export const kalanMiktar = (m: Maden, plan: number, kalan?: number): number =>
  kalan === undefined ? plan : Math.min(plan, Math.round(kalan / BV.kaynakKat(m)));
/** Claims what the phone counts itself. `basla`: the server may do so too, and must pay only once. */
export function kazancAl({ sv, tur }: Maden, miktar: number, basla?: string): void {
  if (basla) bitenToplamalar.add(basla);
  if (miktar || basla) void BV.kazancIste("topla", { sv, kaynak: tur, miktar, ...(basla && { basla }) });
}
/** An army that doesn't come gives its mine up. */
export function tplRezSil(r: Rota): void {
  if (r.tur !== "topla") return;
  const { tplRez: id, tplIk: basla, kaynak } = r;
  delete r.tplRez;
  delete r.tplIk;
  if (id) void tplKapat(id);
  else if (basla) kazancAl(kaynak, 0, basla);
}
