import { afterEach, expect, it, vi } from "vitest";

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

it("a page that was kept for the back key has given the lock back, and plays again only when it has it", async () => {
  const pencere = new EventTarget();
  const belge = Object.assign(new EventTarget(), { hidden: false });
  let tutan = 0;
  let bosalt = () => {};
  const request = async (_: string, { steal }: LockOptions, al: () => Promise<void>) => {
    if (!steal && tutan) await new Promise<void>((ok) => (bosalt = ok));
    tutan++;
    await al();
    tutan--;
  };
  vi.stubGlobal("navigator", { locks: { request } });
  vi.stubGlobal("window", {});
  vi.stubGlobal("document", belge);
  vi.stubGlobal("addEventListener", pencere.addEventListener.bind(pencere));
  const { sahipKur, sahipMi } = await import("./gorunur");
  const olay = (ad: string) => pencere.dispatchEvent(Object.assign(new Event(ad), { persisted: true }));

  sahipKur();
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
