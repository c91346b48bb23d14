import { expect, it, vi } from "vitest";
import { yoldasTuru } from "./sakli-yoldas";

it.each([
  [null, "aslan"],
  ['{"kod":"kurt","ad":"Gök"}', "kurt"],
  ['{"kod":"ejder","ad":""}', "aslan"],
  ['{"kod":', "aslan"],
])("where %s is stored, everybody sees a companion with pictures: %s", (metin, tur) => {
  vi.stubGlobal("localStorage", { getItem: () => metin });
  expect(yoldasTuru()).toBe(tur);
});
