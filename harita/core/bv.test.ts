import { expect, it } from "vitest";
import kaynak from "./bv.ts?raw";
import { sahne } from "./test-ekrani";

const moduller = import.meta.glob<object>(["./*.ts", "./kural/*.ts"]);

it("has every export of its modules as a member, and none under two roofs", async () => {
  const BV: object = await sahne().ac();
  const yeri = new Map<string, string>();
  for (const [, modul] of kaynak.matchAll(/^import type \* as \w+ from "\.\/(.+)";/gm))
    for (const ad of Object.keys(await moduller[`./${modul}.ts`]!())) {
      expect(yeri.get(ad), `${ad} in ${modul}`).toBeUndefined();
      expect(BV).toHaveProperty([ad]);
      yeri.set(ad, modul!);
    }
  expect(yeri.size).toBeGreaterThan(100);
});
