// Whether the player sees this page, and whether it is the one that he plays on.
import { uyu } from "./yardimci";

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
/** By then what other windows have stored last has come to one that is back. */
const SON_MS = 500;
/** Over plain http there are no locks. */
const KILITSIZ = {
  async request(_: string, __: LockOptions, al: () => Promise<void>): Promise<void> {
    if (!sahip) await uyu(SON_MS);
    return al();
  },
};
const kilitler = (): Pick<LockManager, "request"> => globalThis.navigator?.locks ?? KILITSIZ;

let sahip = true;
/**
 * What this window has asked for last: the lock itself, or (`sirada`) to have it after the window that plays. `birak` gives it
 * back, also when it has not come yet: a slow phone's page can be left before it has its lock.
 */
let istek: { sirada: boolean; alindi: Promise<void>; birak(): void } | undefined;

/**
 * Of several open windows of one account the one that was touched last plays: it alone fetches events and saves by itself,
 * the others show what it stores. Where the browser has no locks every window takes itself for it.
 */
export const sahipMi = (): boolean => sahip;

/** When it had its lock anew, after it was seen again. */
let goruldu = -Infinity;
/**
 * May this window store what time alone has done? Phones stop hidden ones for hours: as such a one wakes, it still reads the castle
 * that it fell asleep with.
 */
export const kendiYazar = (): boolean => sahip && gorunur() && performance.now() - goruldu > SON_MS;

function iste(sirada: boolean): Promise<void> {
  const onceki = istek;
  const vazgec = new AbortController();
  const birakilinca = new Promise<void>((tamam) => {
    vazgec.signal.addEventListener("abort", () => tamam());
  });
  let oldu = () => {};
  const alindi = new Promise<void>((tamam) => {
    oldu = tamam;
  });
  const bu = { sirada, alindi, birak: () => vazgec.abort() };
  istek = bu;
  const al = () => {
    bu.sirada = false;
    if (istek === bu) sahip = true;
    oldu();
    return birakilinca; // else as long as the page lives, or until another one takes it
  };
  const olmadi = (e: Error) => {
    oldu();
    if (istek !== bu) return; // the page has been left since, or has asked anew
    if (!bu.sirada && e.name === "AbortError") return kaybetti();
    if (!sirada) [sahip, istek] = [true, undefined]; // this browser lets nobody have locks
    // Who may not even wait is a page that was left: asking again and again would stop the next one, too.
  };
  kilitler()
    .request(KILIT, sirada ? { signal: vazgec.signal } : { steal: true }, al)
    .catch(olmadi);
  onceki?.birak(); // only now: else the next in the row would have it for a moment
  return alindi;
}
/** Another window plays now. This one is the next when that is closed. */
function kaybetti(): void {
  sahip = false;
  void iste(true);
}
/** Makes this window the one that plays. */
export function sahipOl(): Promise<void> {
  if (istek && !istek.sirada) return istek.alindi;
  if (saklanir) sahip = false; // it is coming back, and another one may play
  return iste(false);
}
/**
 * Resolves when it is known whether this window plays, and what others have stored. A phone that had stopped it can wake it
 * where nobody sees it: whether another one has played since is known when the browser answers.
 */
export async function sahipBelli(): Promise<void> {
  if (document.hidden) {
    let soruldu: number;
    do {
      soruldu = performance.now();
      await globalThis.navigator?.locks?.query().catch(() => {});
    } while (performance.now() - soruldu > SON_MS); // it was stopped over the answer, which is as old
  }
  if (istek && !istek.sirada) {
    await istek.alindi;
    const kalan = goruldu + SON_MS - performance.now();
    if (kalan > 0) await uyu(kalan);
  }
}

export function sahipKur(): void {
  const al = () => {
    if (gorunur()) void sahipOl();
  };
  for (const olay of ["pointerdown", "keydown", "focus"]) addEventListener(olay, al, true);
  document.addEventListener("visibilitychange", () => {
    if (!gorunur()) return;
    // A phone may have stopped it while another one played. A slow one reads what was stored meanwhile for seconds, and the lock
    // comes behind most of that.
    [sahip, goruldu] = [false, Number.POSITIVE_INFINITY];
    void iste(false).then(() => {
      goruldu = performance.now();
    });
  });
  addEventListener("pagehide", (o) => {
    saklanir = o.persisted;
    if (!saklanir) return;
    // The next page takes the lock: to hear of that would be such an answer, too.
    istek?.birak();
    istek = undefined;
  });
  addEventListener("pageshow", () => {
    if (saklanir && !istek) kaybetti(); // it is back where nobody sees it
    saklanir = false;
  });
  if (gorunur()) void sahipOl();
  else kaybetti(); // a browser that opens all windows anew loads some where nobody sees them
}
