// Stand-ins: lighter pictures of what a screen shows first. Each stands until its own picture is there.
import { dosyaIste, hatVar } from "../core/hat";
import { gorunumTam } from "./gorunum";

const dosyalar = new Map<string, Promise<Record<string, unknown>>>();
/** Addresses of stand-ins by what they stand for; none where the file is missing. */
export function taslaklar<T>(ad: "avlu" | "dost"): Promise<Record<string, T | undefined>> {
  let is = dosyalar.get(ad);
  if (!is) {
    is = dosyaIste(`gorsel/kesik/taslak-${ad}.json`)
      .then((y) => (y.ok ? y.json() : {}))
      .catch(() => {
        dosyalar.delete(ad); // whoever asks next may have a line
        return {};
      });
    dosyalar.set(ad, is);
  }
  return is as Promise<Record<string, T | undefined>>;
}

function yukle(src: string, fetchPriority: "auto" | "high"): Promise<HTMLImageElement> {
  const img = document.createElement("img"); // an `Image` would be decoded at once, at its full size
  img.fetchPriority = fetchPriority;
  return new Promise((tamam, hata) => {
    img.onload = () => tamam(img);
    img.onerror = hata;
    img.src = src;
  });
}
/**
 * Resolves when a picture has arrived, which is long before it is decoded. One that failed is asked for once more when there
 * is a line: the browser does not tell whether that was missing, or the picture.
 */
export function resimYukle(src: string, fetchPriority: "auto" | "high" = "auto"): Promise<HTMLImageElement> {
  return yukle(src, fetchPriority).catch(async (e) => {
    if (src.startsWith("blob:")) throw e; // it is here, and broken
    await hatVar();
    return yukle(src, fetchPriority);
  });
}

/** Pictures that are still to show anything. */
let yolda = 0;
export const taslaklarGeldi = (): boolean => !yolda;

interface Bekleyen {
  el: Element;
  basla: () => void;
}
const bekleyenler: Bekleyen[] = [];
let calisiyor = false;
/** Whose elements are in view. To measure them would have the page laid out for each picture. */
const gorunenler = new Set<Element>();
let gozcu: IntersectionObserver | undefined;
function gozle(el: Element): void {
  gozcu ??= new IntersectionObserver((liste) => {
    for (const { target, isIntersecting } of liste) gorunenler[isIntersecting ? "add" : "delete"](target);
  });
  gozcu.observe(el);
}
/** One full picture after the other, those in view first, when all that is in view has something to show. */
async function sirayla(src: string, el: Element): Promise<void> {
  const sira = new Promise<void>((basla) => bekleyenler.push({ el, basla }));
  gozle(el);
  if (!calisiyor) {
    calisiyor = true;
    void gorunumTam().then(siradaki);
  }
  await sira;
  try {
    await (await resimYukle(src)).decode();
  } finally {
    siradaki();
  }
}
function siradaki(): void {
  const i = bekleyenler.findIndex(({ el }) => gorunenler.has(el));
  const [b] = bekleyenler.splice(Math.max(0, i), 1);
  calisiyor = !!b;
  if (b) return b.basla();
  gozcu?.disconnect();
  gorunenler.clear();
}

/** Stand-ins that differ from player to player, or with the way the phone is held, are files of their own. */
const AYRI = /.*\/((dik|yan|maket-\d|heykel-\w+|taht)\.webp)$/;
async function taslagi(src: string): Promise<string | undefined> {
  const adres = AYRI.test(src) ? src.replace(AYRI, "gorsel/ilk/$1") : (await taslaklar<string>("avlu"))[src];
  if (!adres) return undefined;
  return resimYukle(adres, "high").then(
    () => adres,
    () => undefined,
  );
}
/**
 * Hands over a picture's address twice: first that of its stand-in, then its own, which is decoded by then, so that it takes
 * the other's place within a frame. Rejects when the picture does not come.
 */
export async function asamali(src: string, el: Element, koy: (adres: string) => void): Promise<void> {
  yolda++;
  try {
    const taslak = await taslagi(src);
    if (!taslak) await resimYukle(src, "high");
    koy(taslak ?? src);
    if (!taslak) return;
  } finally {
    yolda--;
  }
  await sirayla(src, el);
  koy(src);
}
/** The same for the picture of an element. */
export function resimKoy(img: HTMLImageElement, src: string): void {
  if (img.dataset.src === src) return;
  img.dataset.src = src;
  asamali(src, img, (adres) => {
    if (img.dataset.src === src) img.src = adres;
  }).catch(() => {});
}
