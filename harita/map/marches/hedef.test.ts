// What a target is called in another language: what players named stays, the game's own words are read in the reader's.
import { expect, it, vi } from "vitest";
import { sahne } from "../../core/test-ekrani";

const SOZLUK: Record<string, string> = {
  "2. Ada": "Island 2",
  "İttifak Kulesi": "Alliance Tower",
  Kalen: "Your castle",
};

it.each([
  ["a tower", { kaleAd: "[KRT] İttifak Kulesi" }, "[KRT] Alliance Tower"],
  ["an island without a name", { kaleAd: "Ece · 2. Ada" }, "Ece · Island 2"],
  ["a castle that is called like a building", { kaleAd: "Kale" }, "Kale"],
  ["the own castle before it has a name", null, "Your castle"],
])("%s", async (_, hedef, ad) => {
  const s = sahne({});
  await s.ac();
  vi.stubGlobal("BV_DIL", { kod: "en", cevir: (m: string) => SOZLUK[m] ?? m });
  const { M } = await import("../engine/ortak");
  M.benim = { o: [0, 0], ad: "Ev", us: true, sahip: "mavi" } as never;
  const { hedefAdi } = await import("./hedef");
  const adi = hedefAdi(hedef ? ({ o: [9, 9], ad: "Yer", gercek: true, ...hedef } as never) : M.benim);
  expect(adi).toBe(`\u2068${ad}\u2069`); // one name in a sentence, whatever it is made of
});
