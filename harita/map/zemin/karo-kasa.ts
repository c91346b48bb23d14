// Ground tiles of earlier visits, so that the map shows its land before the ground's data has arrived.
import { okunur } from "../../core/okunur";
import { depo } from "../../core/yardimci";

const TABAN = "bv-karo";
const KAP = "k";
const SURUM = "1|";
/** Raised when the land is painted in another way: older pictures count as none. */
const BOYA = 4;
const YAZ_EN = 24;
/** After the last write of a visit: above the first number, the oldest go until the second is left. */
const [COK, KALSIN] = [160, 140];

interface Kayit {
  b: Blob;
  /** Written, epoch ms. */
  t: number;
  /** How the land was painted. */
  v: number;
  /** The camera's tilt: another one shows another part of the world under the same numbers. */
  e: number;
}

const istek = <T>(r: IDBRequest<T>) =>
  new Promise<T>((tamam, hata) => {
    r.onsuccess = () => tamam(r.result);
    r.onerror = () => hata(r.error);
  });

function ac(surum?: number): Promise<IDBDatabase> {
  return new Promise((tamam, hata) => {
    const r = indexedDB.open(TABAN, surum);
    r.onupgradeneeded = () => {
      if (!r.result.objectStoreNames.contains(KAP)) r.result.createObjectStore(KAP);
    };
    r.onsuccess = () => tamam(r.result);
    r.onerror = r.onblocked = () => hata(r.error ?? new Error("blocked"));
  });
}
async function tabanAc(): Promise<IDBDatabase | null> {
  if (!kasaIstenir()) return null;
  try {
    let db = await ac();
    for (let i = 0; i < 2 && !db.objectStoreNames.contains(KAP); i++) {
      const surum = db.version + 1;
      db.close();
      db = await ac(surum);
    }
    if (db.objectStoreNames.contains(KAP)) return db;
    db.close();
  } catch {}
  return null;
}
/** Players can do without; a worker is told with each tile. */
export const kasaIstenir = (): boolean => depo.oku("brenvald_karo_kasa") !== "0";

let taban: Promise<IDBDatabase | null> | undefined;
let kapali = false;
/** Is it worth asking? */
export const kasaAcik = (): boolean => !kapali;
async function kap(mod: IDBTransactionMode): Promise<IDBObjectStore | null> {
  taban ??= tabanAc();
  const db = await taban;
  kapali = !db;
  return db?.transaction(KAP, mod).objectStore(KAP) ?? null;
}

export async function kasaOku(anahtar: string, egik: number): Promise<ImageBitmap | null> {
  if (!okunur()) return null; // older versions kept noise here
  try {
    const kayit = await istek<Kayit | undefined>((await kap("readonly"))!.get(SURUM + anahtar));
    return kayit?.v === BOYA && kayit.e === egik ? await createImageBitmap(kayit.b) : null;
  } catch {
    return null;
  }
}

let yazilan = 0;
/** A visit stores only its first tiles. */
export const kasaYazar = (): boolean => !kapali && yazilan < YAZ_EN;
/** Called where the tile was painted: only there its pixels can be had without waiting. Takes them before it returns. */
export async function kasaYaz(anahtar: string, tuval: OffscreenCanvas, egik: number): Promise<void> {
  if (!kasaYazar()) return;
  const son = ++yazilan === YAZ_EN;
  try {
    const b = await tuval.convertToBlob({ type: "image/webp", quality: 0.9 });
    await istek((await kap("readwrite"))!.put({ b, t: Date.now(), v: BOYA, e: egik } satisfies Kayit, SURUM + anahtar));
    if (son) await buda();
  } catch {}
}
async function buda(): Promise<void> {
  const k = (await kap("readwrite"))!;
  const [anahtarlar, kayitlar] = await Promise.all([istek(k.getAllKeys()), istek<Kayit[]>(k.getAll())]);
  const hepsi = anahtarlar.map((a, i) => ({ a: String(a), t: kayitlar[i]!.t }));
  for (const a of fazlalar(hepsi)) k.delete(a);
}
/** The keys that go when a visit has written its tiles. */
export function fazlalar(hepsi: { a: string; t: number }[]): string[] {
  const bizim = hepsi.filter((k) => k.a.startsWith(SURUM)).sort((x, y) => x.t - y.t);
  const eski = bizim.length > COK ? bizim.slice(0, bizim.length - KALSIN) : [];
  return [...hepsi.filter((k) => !k.a.startsWith(SURUM)), ...eski].map((k) => k.a);
}
