// Numbers that fly over a battle: everybody who looks at one moment sees the same.
import { expect, test, vi } from "vitest";
import type { Sahne } from "../../engine/ressam";
import { kaleSahnesi } from "./kale-savas";
import { type Kavga, yaratikSahnesi } from "./yaratik-savas";

// Stamps need a page.
vi.mock("../../engine/damga", () => ({
  yaziBas: (g: CanvasRenderingContext2D, yazi: string, x: number, y: number) => g.fillText(yazi, x, y),
}));

test("the numbers over a battle follow from its time alone", () => {
  const yazilar = (ciz: (s: Sahne, k: Kavga) => void, n: number, simdi: number) => {
    const yazilan: unknown[][] = [];
    let yeri: unknown[] = [];
    const g = new Proxy({} as Record<string, unknown>, {
      get: (o, ne) =>
        o[ne as string] ??
        ((...a: unknown[]) => {
          if (ne === "translate") yeri = a;
          if (ne === "fillText") yazilan.push([...yeri, ...a]);
          return { addColorStop() {}, width: 10 };
        }),
    });
    const yer = { cx: 200, cy: 300, R: 90, f: 1, durak: 0, o: [40, 7] as [number, number], sv: 12, c: 60 };
    ciz({ g, d: 2, simdi } as never, { ...yer, n, w: 1, bitti: false, ates: 1, opak: 1 });
    return yazilan;
  };
  for (const ciz of [kaleSahnesi, yaratikSahnesi])
    for (const n of [1.5, 3.3, 7.25]) {
      const bir = yazilar(ciz, n, 1000);
      expect(bir.length).toBeGreaterThan(2);
      expect(yazilar(ciz, n, 98_765)).toEqual(bir);
    }
});
