import { beforeEach, expect, it, vi } from "vitest";

/** The button of a row, on a list whose rows are 40 px high. */
const dugme = (id: number, sira: number) =>
  ({
    dataset: { is: "sil", id: String(id) },
    getBoundingClientRect: () => ({ left: 200, right: 260, top: 40 * sira, bottom: 40 * sira + 30 }),
  }) as unknown as HTMLElement;

type Tik = [ms: number, id: number, sira: number];
beforeEach(() => {
  vi.resetModules();
  vi.useFakeTimers({ now: 1e12 });
  return () => void vi.useRealTimers();
});
/** What the taps did, each so many milliseconds after the one before. */
async function dokun(ad: keyof typeof import("./tik"), tikler: Tik[], surer = 0): Promise<number[]> {
  const olan: number[] = [];
  const eylem = (await import("./tik"))[ad]((e) => {
    olan.push(Number(e.dataset.id));
    return surer ? new Promise((bitti) => setTimeout(bitti, surer)) : undefined;
  });
  for (const [ms, id, sira] of tikler) {
    await vi.advanceTimersByTimeAsync(ms);
    eylem(dugme(id, sira));
  }
  return olan;
}

it.each(["kaymadiysa", "birKezKaymadiysa"] as const)(
  "whoever taps on where a row has vanished does not touch the next one, until he pauses: %s",
  async (ad) => {
    const tikler: Tik[] = [
      [0, 1, 0],
      [400, 2, 0],
      [400, 2, 0],
      [800, 2, 0],
    ];
    expect(await dokun(ad, tikler)).toEqual([1, 2]);
  },
);

it("the pause counts from the answer, which moves the rows", async () => {
  const tikler: Tik[] = [
    [0, 1, 0],
    [3100, 2, 0],
  ];
  expect(await dokun("kaymadiysa", tikler, 3000)).toEqual([1]);
});

it.each([
  ["kaymadiysa", [1, 1, 3]],
  ["birKez", [1, 3]],
  ["birKezKaymadiysa", [1, 3]],
] as const)("another row may be tapped at once; of the same one %s does %j", async (ad, olan) => {
  const tikler: Tik[] = [
    [0, 1, 0],
    [200, 1, 0],
    [50, 3, 2],
  ];
  expect(await dokun(ad, tikler)).toEqual(olan);
});

it.each([
  ["rows that stay", 120, 100, [0, 1, 2, 3]],
  ["rows of which the next one takes the place of the last", 500, 100, [0, 0, 0, 0]],
])("whoever goes through a list quickly reaches every row: %s", async (_, ara, surer, yerler) => {
  const tikler = yerler.map((sira, i): Tik => [i && ara, i, sira]);
  expect(await dokun("birKez", tikler, surer)).toEqual([0, 1, 2, 3]);
});
