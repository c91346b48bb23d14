// The figures of a sprite sheet as separate drawing surfaces: shipped ready cut, kept from an earlier start, or cut here.
import { dosyaIste, hatGelince } from "../core/hat";
import { yayimla } from "../core/kanca";
import { depo } from "../core/yardimci";
import { type HazirListe, hazirSatirlar } from "./kes-hazir";
import type { KesilenFigur, KesmeIsi, KesmeSonucu } from "./kes-isci";
import { figurleriKes, type Kesik, parmakIzi } from "./kes-piksel";
import { resimYukle } from "./taslak";

export interface Figur extends HTMLCanvasElement {
  /** Left and top edge in the sheet. */
  kx: number;
  ky: number;
  /** Pixels of the figure itself. */
  alan: number;
}
interface SakliFigur extends Pick<Kesik, "w" | "h" | "kx" | "ky" | "alan"> {
  blob: Blob;
}

function yuzey(w: number, h: number, okunur = false): [HTMLCanvasElement, CanvasRenderingContext2D] {
  const tuval = document.createElement("canvas");
  tuval.width = w;
  tuval.height = h;
  const c = tuval.getContext("2d", { willReadFrequently: okunur });
  if (!c) throw new Error("no drawing surface");
  return [tuval, c];
}
const figurYap = (tuval: HTMLCanvasElement, { kx, ky, alan }: Pick<Kesik, "kx" | "ky" | "alan">): Figur =>
  Object.assign(tuval, { kx, ky, alan });

const DILIM_MS = 4;
/** The same for each item, with a pause every few milliseconds, in which the page draws and hears fingers. */
async function dilimle<A, S>(liste: readonly A[], is: (a: A) => S): Promise<S[]> {
  const sonuc: S[] = [];
  let basi = performance.now();
  for (const a of liste) {
    if (performance.now() - basi > DILIM_MS) {
      await new Promise((tamam) => setTimeout(tamam));
      basi = performance.now();
    }
    sonuc.push(is(a));
  }
  return sonuc;
}

// Kept results

let taban: Promise<IDBDatabase | null> | undefined;
function ac(): Promise<IDBDatabase | null> {
  taban ??= new Promise((tamam) => {
    try {
      const istek = indexedDB.open("brenvald-kes", 1);
      istek.onupgradeneeded = () => istek.result.createObjectStore("f");
      istek.onsuccess = () => tamam(istek.result);
      istek.onerror = istek.onblocked = () => tamam(null);
    } catch {
      tamam(null);
    }
  });
  return taban;
}
const brenvaldDepo = {
  async oku<T>(anahtar: string): Promise<T | null> {
    const db = await ac();
    if (!db) return null;
    return new Promise((tamam) => {
      try {
        const istek = db.transaction("f").objectStore("f").get(anahtar);
        istek.onsuccess = () => tamam((istek.result as T | undefined) ?? null);
        istek.onerror = () => tamam(null);
      } catch {
        tamam(null);
      }
    });
  },
  async yaz(anahtar: string, deger: unknown): Promise<void> {
    const db = await ac();
    try {
      db?.transaction("f", "readwrite").objectStore("f").put(deger, anahtar);
    } catch {}
  },
};

interface Iz {
  iz: string;
  ab: ArrayBuffer;
}
const izler = new Map<string, Promise<Iz>>();
/** A file's fingerprint and its bytes. */
function brenvaldIz(yol: string): Promise<Iz> {
  let is = izler.get(yol);
  if (!is) {
    is = (async () => {
      const yanit = await fetch(yol);
      if (!yanit.ok) throw new Error("yok");
      const ab = await yanit.arrayBuffer();
      return { iz: parmakIzi(new Uint8Array(ab)), ab };
    })();
    izler.set(yol, is);
    is.catch(() => izler.delete(yol));
  }
  return is;
}

// The three sources

let liste: Promise<HazirListe> | undefined;
async function hazirKesik(yol: string, n: number): Promise<Figur[] | null> {
  liste ??= hatGelince(async () => {
    const yanit = await dosyaIste("gorsel/kesik/liste.json");
    return yanit.ok ? yanit.json() : {};
  }).catch(() => {
    liste = undefined;
    return {};
  });
  const hazir = hazirSatirlar(await liste, yol, n);
  if (!hazir) return null;
  const atlas = await resimYukle(hazir.a);
  await atlas.decode();
  return dilimle(hazir.f, ([sx, sy, w, h, kx, ky, alan]) => {
    const [tuval, c] = yuzey(w, h);
    c.drawImage(atlas, sx, sy, w, h, 0, 0, w, h);
    return figurYap(tuval, { kx, ky, alan });
  });
}

const sakliFigur = ({ piksel: _, ...f }: KesilenFigur): SakliFigur => f;
async function sakliKesik(anahtar: string): Promise<Figur[] | null> {
  const sakli = await brenvaldDepo.oku<SakliFigur[]>(anahtar);
  if (!sakli?.length) return null;
  return Promise.all(
    sakli.map(async (f) => {
      const resim = await createImageBitmap(f.blob);
      const [tuval, c] = yuzey(f.w, f.h);
      c.drawImage(resim, 0, 0);
      resim.close();
      return figurYap(tuval, f);
    }),
  );
}
/** Null once it has failed: a broken worker stays silent, and whoever asked it again would wait for ever. */
let isci: Worker | null | undefined;
let isNo = 0;
function iscide(is: Omit<KesmeIsi, "no">): Promise<KesmeSonucu> {
  return new Promise((tamam, hata) => {
    if (isci === null) throw new Error("no worker");
    isci ??= new Worker(new URL("./kes-isci.ts", import.meta.url), { type: "module" });
    const w = isci;
    const no = ++isNo;
    const bitir = new AbortController();
    const geldi = ({ data }: MessageEvent<KesmeSonucu>) => {
      if (data.no !== no) return;
      bitir.abort();
      tamam(data);
    };
    const olmadi = () => {
      bitir.abort();
      isci = null;
      hata(new Error("no worker"));
    };
    w.addEventListener("message", geldi, { signal: bitir.signal });
    w.addEventListener("error", olmadi, { signal: bitir.signal });
    w.postMessage({ ...is, no } satisfies KesmeIsi);
  });
}
async function sayfada(yol: string, dosya: Blob | null, n: number): Promise<Kesik[]> {
  const adres = dosya ? URL.createObjectURL(dosya) : yol;
  try {
    const img = await resimYukle(adres);
    const [tuval, c] = yuzey(img.naturalWidth, img.naturalHeight, true);
    c.drawImage(img, 0, 0);
    const { data, width, height } = c.getImageData(0, 0, tuval.width, tuval.height);
    return figurleriKes(data, width, height, n);
  } catch {
    throw new Error(`resim yuklenemedi: ${yol}`);
  } finally {
    if (dosya) URL.revokeObjectURL(adres);
  }
}
async function sayfadanKes(yol: string, n: number, anahtar: string | null, ab?: ArrayBuffer): Promise<Figur[]> {
  const dosya = ab ? new Blob([ab]) : null;
  const kesilen = dosya && (await iscide({ dosya, n }).catch(() => null))?.figurler;
  if (kesilen && anahtar) void brenvaldDepo.yaz(anahtar, kesilen.map(sakliFigur));
  return dilimle(kesilen ?? (await sayfada(yol, dosya, n)), (f) => {
    const [tuval, c] = yuzey(f.w, f.h, true);
    c.putImageData(new ImageData(f.piksel, f.w, f.h), 0, 0);
    return figurYap(tuval, f);
  });
}

/** For those who prepare the pictures: notes which sheets deserve to be shipped ready cut. */
function kaydaGec(anahtar: string): void {
  if (!depo.oku("brenvald_keskayit")) return;
  const sayfalar = depo.json<Record<string, 1>>("brenvald_kesliste") ?? {};
  if (!sayfalar[anahtar]) depo.yaz("brenvald_kesliste", JSON.stringify({ ...sayfalar, [anahtar]: 1 }));
}

async function figurleriBul(yol: string, n: number): Promise<Figur[]> {
  const hazir = !window.BV_KESIK_KAPALI && (await hazirKesik(yol, n).catch(() => null));
  if (hazir) return hazir;
  const dosya = await brenvaldIz(yol).catch(() => null);
  const anahtar = dosya && `v2|${yol}|${n}|${dosya.iz}`;
  const sakli = anahtar && (await sakliKesik(anahtar).catch(() => null));
  if (sakli) return sakli;
  return sayfadanKes(yol, n, anahtar, dosya?.ab);
}

/** The sheets asked for last: several windows want the same ones within seconds. */
const sonlar = new Map<string, Promise<Figur[]>>();
const EN_COK_SON = 8;
/** The n largest figures of a sheet, from left to right. Callers share the surfaces: they draw from them, never on them. */
async function brenvaldFigurler(yol: string, n: number): Promise<Figur[]> {
  const anahtar = `${yol}|${n}`;
  kaydaGec(anahtar);
  const is = sonlar.get(anahtar) ?? figurleriBul(yol, n);
  sonlar.delete(anahtar);
  sonlar.set(anahtar, is);
  if (sonlar.size > EN_COK_SON) sonlar.delete(sonlar.keys().next().value!);
  try {
    return [...(await is)];
  } catch (e) {
    sonlar.delete(anahtar);
    throw e;
  }
}

/** A copy scaled to a height. */
function brenvaldKucult(resim: HTMLCanvasElement, boy: number, okunur = false): HTMLCanvasElement {
  const [tuval, c] = yuzey(Math.max(1, Math.round((resim.width * boy) / resim.height)), Math.round(boy), okunur);
  c.imageSmoothingQuality = "high";
  c.drawImage(resim, 0, 0, tuval.width, tuval.height);
  return tuval;
}

declare global {
  interface Window {
    brenvaldFigurler?: typeof brenvaldFigurler;
    brenvaldKucult?: typeof brenvaldKucult;
    brenvaldIz?: typeof brenvaldIz;
    brenvaldDepo?: typeof brenvaldDepo;
    /** Leaves the ready cuts aside. */
    BV_KESIK_KAPALI?: boolean;
  }
}
export function kesKur(): void {
  yayimla({ brenvaldFigurler, brenvaldKucult, brenvaldIz, brenvaldDepo });
}
