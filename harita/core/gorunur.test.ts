import { afterEach, expect, it, vi } from "vitest";

afterEach(() => vi.unstubAllGlobals());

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
  const sonra = () => new Promise((ok) => setTimeout(ok, 5));

  await sahipOl();
  birakilmis = true;
  calan(hata("AbortError"));
  await sonra();
  expect([sahipMi(), istenen]).toEqual([false, 2]);

  birakilmis = false;
  await sahipOl();
  expect(sahipMi()).toBe(true);
});
