// A button names what its window does for it. One that nobody knows does nothing, also in windows that no browser test opens.
import { expect, test } from "vitest";

const dosyalar = Object.entries(
  import.meta.glob<string>(["../**/*.ts", "!../**/*.test.ts", "!../{public,dil}/**"], {
    query: "?raw",
    import: "default",
    eager: true,
  }),
);
const klasoru = (ad: string): string => ad.slice(0, ad.lastIndexOf("/"));

test("every button's action stands in its folder", () => {
  const eylemsiz: string[] = [];
  let dugme = 0;
  for (const [ad, metin] of dosyalar)
    for (const [, is = ""] of metin.matchAll(/(?:data-is=|\bdugme\(.*?\bis: )"([\w-]+)"/g)) {
      dugme++;
      const eylem = new RegExp(`(^|[{,\\s])"?${is}"?\\s*([:(,}])`, "m");
      const bilen = dosyalar.find(
        ([baska, m]) =>
          klasoru(baska) === klasoru(ad) && eylem.test(m.replaceAll(new RegExp(`[=:] ?"${is}"`, "g"), "")),
      );
      if (!bilen) eylemsiz.push(`${ad}: ${is}`);
    }
  expect(dugme).toBeGreaterThan(200);
  expect(eylemsiz).toEqual([]);
});
