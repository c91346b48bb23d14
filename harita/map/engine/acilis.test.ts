import { expect, it, onTestFinished, vi } from "vitest";
import { sahne } from "../../core/test-ekrani";

it("a map that is seen again stores nothing by itself at once: it can still read the castle that it fell asleep with", async () => {
  vi.useFakeTimers({ now: 1e12 });
  onTestFinished(() => void vi.useRealTimers());
  const s = sahne();
  const belge = Object.assign(new EventTarget(), { hidden: false, getElementById: () => null });
  vi.stubGlobal("document", belge);
  s.yaz("brenvald_kale", { bakimT: 1e12, suru: { koc: 100 }, yarali: { koc: 30 } });
  const BV = await s.ac();
  const { zamanlaKur } = await import("./acilis");
  zamanlaKur();
  const gorun = async (hidden: boolean, sonra: number) => {
    belge.hidden = hidden;
    belge.dispatchEvent(new Event("visibilitychange"));
    await vi.advanceTimersByTimeAsync(sonra);
    return s.oku("brenvald_kale").bakimT - 1e12;
  };
  expect(await gorun(false, 60_000)).toBe(60_000);
  BV.kaydet({ ...BV.yukle(), iyilesme: { sure: 5, bitis: 1e12 + 90_000, birlik: { koc: 30 } } });
  const uyurken = localStorage.getItem("brenvald_kale");
  await gorun(true, 600_000);
  await gorun(false, 400);
  expect([BV.yukle().suru.koc, localStorage.getItem("brenvald_kale")]).toEqual([130, uyurken]);
  expect(await gorun(false, 120_000)).toBeGreaterThan(660_000);
});
