import { afterEach, expect, it, onTestFinished, vi } from "vitest";

afterEach(() => {
  vi.unstubAllGlobals();
  vi.resetModules();
});
const sonra = () => new Promise((ok) => setTimeout(ok, 5));

it("a page that was left asks for the lock once, and takes it when it is seen again", async () => {
  let birakilmis = false;
  let istenen = 0;
  let calan: (neden: Error) => void = () => {};
  const hata = (name: string) => Object.assign(new Error(name), { name });
  const request = (_: string, { steal }: LockOptions, al: () => unknown) => {
    if (++istenen > 20) return new Promise(() => {}); // it would go on for ever
    if (birakilmis) return Promise.reject(hata("InvalidStateError"));
    if (!steal) return new Promise(() => {});
    al();
    return new Promise((_, olmadi) => {
      calan = olmadi;
    });
  };
  vi.stubGlobal("navigator", { locks: { request } });
  vi.stubGlobal("window", {});
  const { sahipMi, sahipOl } = await import("./gorunur");

  await sahipOl();
  birakilmis = true;
  calan(hata("AbortError"));
  await sonra();
  expect([sahipMi(), istenen]).toEqual([false, 2]);

  birakilmis = false;
  await sahipOl();
  expect(sahipMi()).toBe(true);
});

/** A page that its browser keeps for the back key, beside other windows that want the lock. */
async function sayfa(
  request?: (ad: string, secenek: LockOptions, al: () => Promise<void>) => Promise<void>,
  hidden = false,
) {
  const pencere = new EventTarget();
  const belge = Object.assign(new EventTarget(), { hidden });
  vi.stubGlobal("navigator", { locks: request && { request } });
  vi.stubGlobal("window", {});
  vi.stubGlobal("document", belge);
  vi.stubGlobal("addEventListener", pencere.addEventListener.bind(pencere));
  const { sahipKur, sahipMi } = await import("./gorunur");
  sahipKur();
  const olay = (ad: string) => pencere.dispatchEvent(Object.assign(new Event(ad), { persisted: true }));
  const gorun = (hidden: boolean) => {
    belge.hidden = hidden;
    belge.dispatchEvent(new Event("visibilitychange"));
  };
  return { belge, olay, gorun, sahipMi };
}

it("a page that was kept for the back key has given the lock back, and plays again only when it has it", async () => {
  let tutan = 0;
  let bosalt = () => {};
  const { belge, olay, sahipMi } = await sayfa(async (_, { steal }, al) => {
    if (!steal && tutan) await new Promise<void>((ok) => (bosalt = ok));
    tutan++;
    await al();
    tutan--;
  });
  await sonra();
  expect([sahipMi(), tutan]).toEqual([true, 1]);
  olay("pagehide");
  await sonra();
  expect([sahipMi(), tutan]).toEqual([true, 0]); // what it saves while it is being left still counts

  tutan = 1; // another window plays meanwhile
  belge.hidden = true;
  olay("pageshow");
  await sonra();
  expect(sahipMi()).toBe(false);
  tutan = 0;
  bosalt();
  await sonra();
  expect(sahipMi()).toBe(true);
});

it("a page that is left before it has the lock does not take it from itself when it is back", async () => {
  const verilecek: (() => void)[] = [];
  let calan = (_: Error) => {};
  const { olay, gorun, sahipMi } = await sayfa((_, { steal, signal }, al) => {
    return new Promise<void>((tamam, olmadi) => {
      signal?.addEventListener("abort", () => olmadi(signal.reason));
      if (!steal) return; // it waits behind the one that is held
      calan(new DOMException("stolen", "AbortError"));
      calan = olmadi;
      verilecek.push(() => void al().then(tamam)); // a slow phone hears of it later
    });
  });
  for (const _ of [1, 2]) {
    olay("pagehide");
    gorun(true);
    gorun(false);
    olay("pageshow");
  }
  for (const ver of verilecek) ver();
  await sonra();
  olay("pointerdown");
  expect([sahipMi(), verilecek.length]).toEqual([true, 3]);
});

it("a window that is loaded where nobody sees it leaves the game to the one that plays", async () => {
  let bosalt = () => {};
  const { gorun, sahipMi } = await sayfa(async (_, { steal }, al) => {
    if (!steal) await new Promise<void>((ok) => (bosalt = ok));
    await al();
  }, true);
  await sonra();
  expect(sahipMi()).toBe(false);
  bosalt(); // the other one is closed
  await sonra();
  expect(sahipMi()).toBe(true);
  gorun(false);
  expect(sahipMi()).toBe(true);
});

it("without locks a page that is back plays when what the other one stored last has come", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { olay, gorun, sahipMi } = await sayfa();
  olay("pagehide");
  gorun(true);
  expect(sahipMi()).toBe(true);
  await vi.advanceTimersByTimeAsync(60_000);
  gorun(false); // comes first, and nothing may be saved then
  const once = sahipMi();
  olay("pageshow");
  await vi.advanceTimersByTimeAsync(100);
  olay("pointerdown");
  expect([once, sahipMi()]).toEqual([false, false]);
  await vi.advanceTimersByTimeAsync(500);
  expect(sahipMi()).toBe(true);
});

it("a window that is seen again plays only when it has its lock anew: its phone may have stopped it while another one played", async () => {
  const verilecek: (() => void)[] = [];
  const { gorun, sahipMi } = await sayfa((_, { steal }, al) => {
    if (steal) verilecek.push(() => void al());
    return new Promise(() => {});
  });
  verilecek[0]!();
  gorun(true);
  expect(sahipMi(), "armies arrive where nobody looks").toBe(true);
  gorun(false);
  expect(sahipMi()).toBe(false);
  verilecek[1]!();
  expect(sahipMi()).toBe(true);
});

it("a window that is seen again while it asks who plays waits for what the others have stored", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { belge, gorun } = await sayfa((_, { steal }, al) => (steal ? al() : new Promise(() => {})));
  let cevapla = () => {};
  Object.assign(navigator.locks, { query: () => new Promise<void>((ok) => (cevapla = ok)) });
  belge.hidden = true;
  const { sahipBelli } = await import("./gorunur");
  const belli = vi.fn();
  void sahipBelli().then(belli);
  gorun(false);
  cevapla();
  await vi.advanceTimersByTimeAsync(400);
  expect(belli).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  expect(belli).toHaveBeenCalled();
});

it("a hidden window that its phone stops before it knows who plays asks again: another one may have played since", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  let calan = (_: Error) => {};
  const { belge, sahipMi } = await sayfa((_, { steal }, al) => {
    if (steal) void al();
    return new Promise((_, olmadi) => {
      calan = olmadi;
    });
  });
  const cevaplar: (() => void)[] = [];
  const query = () => new Promise<void>((ok) => cevaplar.push(ok));
  Object.assign(navigator.locks, { query });
  belge.hidden = true;
  const { sahipBelli } = await import("./gorunur");
  const oynar = sahipBelli().then(sahipMi);
  vi.advanceTimersByTime(3_600_000);
  cevaplar[0]!(); // from before
  await vi.advanceTimersByTimeAsync(0);
  calan(new DOMException("stolen", "AbortError"));
  cevaplar[1]?.();
  expect(await oynar).toBe(false);
});
