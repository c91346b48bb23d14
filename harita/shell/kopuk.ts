// Stands inside every page, before anything else: when the page's own code does not arrive, nobody else can say so. Pictures
// that did not arrive it asks for again.
import { hatGelince, hatVar } from "../core/hat";
import { depo, oturumDepo, uyu } from "../core/yardimci";
import { BELGE_DILI, dilSec } from "../dil/diller";

/** What it says, by language: the tables may be missing, too. */
declare const KOPUK_YAZILARI: Readonly<Record<string, readonly [ne: string, sonra: string]>>;

declare global {
  interface Window {
    /**
     * Loads the page again when there is a line. `perdede`: nothing of it can be played, and it says why; else it waits until
     * no window is open.
     */
    bvKopuk?: (perdede?: boolean) => void;
    /** Nothing can be played before this code has come: a line that falls silent meanwhile is noticed. */
    bvKodBekle?: (kod: Promise<unknown>) => void;
  }
}

/** Where the page's own code lies: what services on the way, or a browser, put into it may fail without harm. */
const YERI = new URL("assets/", document.baseURI).href;
const KODU = "script[src],link[rel=stylesheet]";
const adresi = (e: Element): string => (e as HTMLScriptElement).src || (e as HTMLLinkElement).href;
const benimMi = (e: Element): boolean => adresi(e).startsWith(YERI);

const SON = "brenvald_kopuk";
const yeniAl = (adres: string) => fetch(adres, { cache: "reload" }).then((y) => y.arrayBuffer());
/** WebKit keeps what a cut line has left of a file, and takes it for the whole. */
async function hepsiniAl(): Promise<void> {
  const dosyalar = [...document.querySelectorAll(`${KODU},link[rel=modulepreload]`)].filter(benimMi);
  await Promise.allSettled(dosyalar.map((e) => yeniAl(adresi(e))));
}
/** A weak line needs minutes to fail once more. */
const UNUTMA_MS = 300_000;
/**
 * A server that has the page but not its code would be asked for ever: from one time to the next it gets twice as long. False
 * when a page that can be played has loaded itself in vain: what it lacks is missing, or the line too weak for it.
 */
async function nefes(): Promise<boolean> {
  const [kac, an] = oturumDepo.json<[number, number]>(SON) ?? [0, 0];
  const gecen = Date.now() - an;
  if (!soz && kac > 1 && gecen < UNUTMA_MS) return false;
  await uyu(Math.max(0, 500 * 2 ** Math.min(kac, 7) - gecen));
  if (kac && gecen < 10_000) await hepsiniAl();
  if (oturumDepo.yaz(SON, JSON.stringify([gecen > UNUTMA_MS ? 1 : kac + 1, Date.now()]))) return true;
  await uyu(SESSIZ_MS); // without a store the next page knows nothing of this one
  return !!soz;
}

let soz: HTMLElement | undefined;
function soyle(): void {
  if (soz) return;
  const kod = dilSec(depo.oku, navigator.languages);
  const kap = document.createElement("div");
  kap.role = "alert";
  kap.lang = BELGE_DILI[kod] ?? kod;
  kap.dir = "auto";
  kap.dataset.cevirme = "";
  // No style sheet is sure to be there.
  kap.style.cssText =
    "position:fixed;inset:0;z-index:2147483647;display:grid;place-content:center;gap:6px;padding:24px;background:#040a22;color:#fff;font:16px/1.4 system-ui,sans-serif;text-align:center";
  const [ne, sonra] = KOPUK_YAZILARI[kod]!;
  const baslik = document.createElement("b");
  baslik.style.fontSize = "20px";
  baslik.append(ne);
  kap.append(baslik, sonra);
  document.documentElement.append(kap);
  kap.animate({ opacity: [0, 0, 1] }, 1000); // most pages have loaded themselves by then, and are whole
  soz = kap;
}

/** Something is open in a page that can be played; or the phone app keeps it, and the next one would not know that it is hidden. */
const mesgul = (): boolean => !soz && (!!window.BV_GIZLI || !!document.querySelector("[role=dialog]:not([hidden])"));
let bekliyor = false;
async function kopuk(perdede = false): Promise<void> {
  if (perdede) soyle();
  if (bekliyor) return;
  bekliyor = true;
  await hatVar();
  bekliyor = await nefes();
  if (!bekliyor) return;
  do {
    while (mesgul()) await uyu(1000);
    await hatVar(); // it may be cut again, and then the page would be gone
  } while (mesgul());
  location.reload();
}
window.bvKopuk = (perdede) => void kopuk(perdede);

const SESSIZ_MS = 10_000;
/**
 * Does the server answer anything at all? On a slow line the page's files keep all connections busy: without credentials this
 * has one of its own.
 */
async function cevapVar(): Promise<boolean> {
  const son = AbortSignal.timeout(3 * SESSIZ_MS);
  while (!son.aborted)
    try {
      await fetch(".", { credentials: "omit", cache: "no-store", signal: son });
      return true;
    } catch {
      await uyu(1000);
    }
  return false;
}
/** When nothing of the page has come for so long, the connections over which it came are lost, whatever new ones do. */
const EN_COK_MS = 120_000;
/** When the last of the page's files came; what was asked above is none. */
function sonGelen(): number {
  const gelenler = performance.getEntriesByType("resource") as PerformanceResourceTiming[];
  return Math.max(0, ...gelenler.map((g) => (g.initiatorType === "fetch" ? 0 : g.responseEnd)));
}
/** A line can also fall silent: then no request fails, for minutes. */
async function sessizlik(kod: Promise<unknown>): Promise<void> {
  let geldi = false;
  const bitti = () => {
    geldi = true;
  };
  kod.then(bitti, bitti);
  do await uyu(SESSIZ_MS);
  while (!geldi && performance.now() - sonGelen() < EN_COK_MS && (await cevapVar()));
  if (geldi) return;
  stop(); // what is under way would keep the next requests waiting
  void kopuk(true);
}
window.bvKodBekle = (kod) => void sessizlik(kod);
window.bvKodBekle(new Promise((geldi) => addEventListener("DOMContentLoaded", geldi)));

/** The last address that each picture failed with: what fails with a line, too, is missing. */
const istenen = new WeakMap<HTMLImageElement, string>();
async function resimGeri(img: HTMLImageElement): Promise<void> {
  const src = img.getAttribute("src");
  if (!src || src.startsWith("blob:") || istenen.get(img) === src) return;
  istenen.set(img, src);
  const { hidden } = img;
  await hatVar();
  const yeni = document.createElement("img");
  yeni.onload = () => {
    // Meanwhile it may have been hidden, or another have taken its place: for good, or for want of a better one.
    if (![src, img.dataset.yedek].includes(img.getAttribute("src")!)) return;
    img.src = src;
    img.hidden = hidden;
  };
  yeni.src = src;
}

addEventListener(
  "error",
  ({ target: e, error, filename }) => {
    if (e instanceof HTMLImageElement) return void resimGeri(e);
    // What the page names holds up its `load`; what comes later has its own ways to fail. Without its language a page is
    // Turkish, and can be played.
    if (document.readyState === "complete") return;
    // It came, but can't be read: the browser would go on with what it has kept.
    if (error instanceof SyntaxError && filename.startsWith(YERI))
      return void hatGelince(() => yeniAl(filename)).then(() => kopuk(!filename.startsWith(`${YERI}dil-`)));
    if (e instanceof Element && e.matches(KODU) && benimMi(e)) void kopuk(!e.matches("[data-dil]"));
  },
  true,
);
