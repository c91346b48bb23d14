// Many requests on a slow line: how long each is waited for, and the order in which questions leave.
import { yavasHat } from "./hat";

export const SURE_MS = 8000;
/** No request takes longer, whatever earlier ones bring. */
export const EN_COK_MS = 25_000;
/** Those that are waited for, in the order in which they were asked: each begins its wait anew. */
const beklenenler = new Set<() => void>();
/**
 * Gives a request up after eight seconds, and as long again after each answer to an earlier one: the line is slow, not cut. What only
 * later ones overtake is lost.
 */
async function sabirla<T>(sor: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const iptal = new AbortController();
  const son = performance.now() + EN_COK_MS;
  let saat: ReturnType<typeof setTimeout> | undefined;
  const bekle = () => {
    clearTimeout(saat);
    saat = setTimeout(() => iptal.abort(), Math.min(SURE_MS, son - performance.now()));
  };
  bekle();
  beklenenler.add(bekle);
  try {
    const cevap = await sor(iptal.signal);
    const hepsi = [...beklenenler];
    for (const yenile of hepsi.slice(hepsi.indexOf(bekle))) yenile();
    return cevap;
  } finally {
    clearTimeout(saat);
    beklenenler.delete(bekle);
  }
}

/** So many connections a browser opens to a server over HTTP/1.1; newer protocols carry any number of requests on one. */
const BAGLANTI = 6;
const azMi = (): boolean =>
  (performance.getEntriesByType("resource") as PerformanceResourceTiming[]).some(
    ({ nextHopProtocol }) => nextHopProtocol === "http/1.1",
  );
let sorulan = 0;
/** Who waits for one; a screen's first lists stand in the second row. */
const siralar: [(() => void)[], (() => void)[]] = [[], []];
async function sirasinda<T>(sor: () => Promise<T>, sonra: boolean): Promise<T> {
  if (!yavasHat() || !azMi()) return sor();
  if (sorulan < BAGLANTI) sorulan++;
  else await new Promise<void>((basla) => siralar[sonra ? 1 : 0].push(basla));
  try {
    return await sor();
  } finally {
    const basla = siralar[0].shift() ?? siralar[1].shift();
    if (basla) basla();
    else sorulan--;
  }
}

/**
 * Sends a request. On a slow line questions leave when a connection is free, a screen's first lists (`sonra`) behind all others. What
 * the player does takes the next one: behind these lists it would wait for many seconds. On a good line they would wait for the page,
 * which is busy as it begins.
 */
export const yolla = <T>(method: string, sor: (signal: AbortSignal) => Promise<T>, sonra = false): Promise<T> =>
  sabirla((signal) => (method === "GET" ? sirasinda(() => sor(signal), sonra) : sor(signal)));
