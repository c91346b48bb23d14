import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { yolla } from "./sira";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** A request that is answered after `sn` seconds, and what became of it. */
function iste(sn: number) {
  const istek = { olan: "" };
  const cevap = (signal: AbortSignal) =>
    new Promise((geldi, hata) => {
      setTimeout(geldi, sn * 1000);
      signal.addEventListener("abort", hata);
    });
  void yolla("POST", cevap).then(
    () => (istek.olan = "geldi"),
    () => (istek.olan = "gelmedi"),
  );
  return istek;
}

it("waits as long as earlier requests are answered: a slow line has them all, for 25 seconds; one that is cut is told of in eight seconds", async () => {
  const yavas = [7, 14, 21, 28].map(iste);
  await vi.advanceTimersByTimeAsync(29_000);
  expect(yavas.map((i) => i.olan)).toEqual(["geldi", "geldi", "geldi", "gelmedi"]);

  const kayip = iste(60);
  const sonrakiler = [4, 7].map(iste);
  await vi.advanceTimersByTimeAsync(8100);
  expect([kayip, ...sonrakiler].map((i) => i.olan)).toEqual(["gelmedi", "geldi", "geldi"]);
});

it.each([
  ["http/1.1", 900, "012345tu678"],
  ["h2", 900, "012345678tu"],
  ["http/1.1", 20, "012345678tu"],
])(
  "over %s, whose page has come in %i ms, a screen's first lists leave in the order %s when taps ask something, too",
  async (nextHopProtocol, responseEnd, sira) => {
    const girdi = { nextHopProtocol, requestStart: 0, responseEnd };
    vi.spyOn(performance, "getEntriesByType").mockReturnValue([girdi as never]);
    let giden = "";
    const sor = (ad: string) => () => {
      giden += ad;
      return new Promise((geldi) => setTimeout(geldi, 100));
    };
    const hepsi = [..."012345678"].map((ad) => yolla("GET", sor(ad), true));
    for (const ad of "tu") hepsi.push(yolla("GET", sor(ad)));
    await vi.advanceTimersByTimeAsync(300);
    await Promise.all(hepsi);
    expect(giden).toBe(sira);
  },
);
