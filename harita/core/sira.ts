// Many requests on a slow line: how long each is waited for, and the order in which questions leave.

/** Those that are waited for, in the order in which they were asked: each begins its wait anew. */
const beklenenler = new Set<() => void>();
/**
 * Waits `ms` for an answer, and as long again after each answer to an earlier request: the line is slow, not cut. One that only
 * later ones overtake is lost.
 */
export async function sabirla<T>(ms: number, sor: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const iptal = new AbortController();
  let saat: ReturnType<typeof setTimeout> | undefined;
  const bekle = () => {
    clearTimeout(saat);
    saat = setTimeout(() => iptal.abort(), ms);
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
const siradakiler: (() => void)[] = [];
/**
 * Asks when a connection is free. What the player does is no question, and takes the next one: behind a screen's lists it would wait
 * for seconds. These (`sonra`) come behind whatever is asked meanwhile, too.
 */
export async function sirasinda<T>(sor: () => Promise<T>, sonra: boolean): Promise<T> {
  if (!azMi()) return sor();
  if (sorulan < BAGLANTI) sorulan++;
  else await new Promise<void>((basla) => (sonra ? siradakiler.push(basla) : siradakiler.unshift(basla)));
  try {
    return await sor();
  } finally {
    const basla = siradakiler.shift();
    if (basla) basla();
    else sorulan--;
  }
}
