// Whether the player sees this page, and whether it is the one that he plays on.

declare global {
  interface Window {
    /** The phone app sets it while it keeps this screen loaded behind another one. */
    BV_GIZLI?: boolean;
  }
}

export const gorunur = (): boolean => !document.hidden && !window.BV_GIZLI;

/**
 * The phone app shows this screen again, perhaps to lead somewhere. Whatever follows the page's visibility hears of it as in a
 * browser; "bv-sayfa-geldi" tells that another screen was played on meanwhile.
 */
export function yineGorunur(adres = ""): void {
  window.BV_GIZLI = false;
  document.dispatchEvent(new Event("visibilitychange"));
  document.dispatchEvent(new CustomEvent("bv-sayfa-geldi", { detail: adres }));
}

let saklanir = false;
/**
 * The page is being left, and the browser keeps it for the back key. Whatever answer it still waits for can't reach it, and Chrome
 * holds on to the whole page for that answer, for as long as anything of the game is open.
 */
export const saklaniyor = (): boolean => saklanir;
export const donunce = (): Promise<void> =>
  new Promise((tamam) => {
    addEventListener("pageshow", () => tamam(), { once: true });
  });

const KILIT = "brenvald_oyun";
const kilitler = () => globalThis.navigator?.locks as LockManager | undefined;

let sahip = true;
/** It plays from its start on, before it has the lock; later only with it. */
let yeni = true;
/** Gives the lock back. */
let birak = () => {};
/** Set from the moment at which this window asks for the lock until it loses it. */
let tutulan: Promise<void> | undefined;
let sirada: AbortController | undefined;

/**
 * Of several open windows of one account the one that was touched last plays: it alone fetches events and saves by itself,
 * the others show what it stores. Where the browser has no locks every window takes itself for it.
 */
export const sahipMi = (): boolean => sahip;

function tut(secenek: LockOptions, oldu: () => void): Promise<void> {
  return kilitler()!.request(KILIT, secenek, () => {
    sahip = true;
    oldu();
    return new Promise<void>((tamam) => {
      birak = tamam; // else as long as the page lives, or until another one takes it
    });
  });
}
/** Another window plays now. This one is the next when that is closed. */
function kaybetti(): void {
  sahip = false;
  tutulan = undefined;
  const bekleyen = new AbortController();
  sirada = bekleyen;
  let aldi = false;
  const oldu = () => {
    aldi = true;
    tutulan = Promise.resolve();
  };
  // A page that was left, and is kept for the back key, is refused at once: asking again and again would stop the next page, too.
  tut({ signal: bekleyen.signal }, oldu).catch(() => aldi && !bekleyen.signal.aborted && kaybetti());
}
/** Makes this window the one that plays. */
export function sahipOl(): Promise<void> {
  if (!kilitler()) return Promise.resolve();
  tutulan ??= new Promise((oldu) => {
    sahip = yeni;
    yeni = false;
    sirada?.abort();
    tut({ steal: true }, oldu).catch((e: Error) => {
      oldu();
      if (e.name === "AbortError") kaybetti(); // any other: this page may use no locks
    });
  });
  return tutulan;
}

export function sahipKur(): void {
  const al = () => {
    if (gorunur()) void sahipOl();
  };
  for (const olay of ["pointerdown", "keydown", "focus"]) addEventListener(olay, al, true);
  document.addEventListener("visibilitychange", al);
  addEventListener("pagehide", (o) => {
    saklanir = o.persisted;
    if (!saklanir) return;
    // The next page takes the lock: to hear of that would be such an answer, too.
    sirada?.abort();
    tutulan = undefined;
    birak();
  });
  addEventListener("pageshow", () => {
    if (saklanir && !tutulan && kilitler()) kaybetti(); // it is back where nobody sees it
    saklanir = false;
  });
  al();
}
