import { describe, expect, test } from "vitest";
import { bizim, h } from "./isaret";

describe("h", () => {
  test.each([
    [h`<b title="${'a"b'}">${"<i>&'"}</b>`, '<b title="a&quot;b">&lt;i&gt;&amp;&#39;</b>'],
    [h`<ul>${["a", "<b>"].map((x) => h`<li>${x}</li>`)}</ul>`, "<ul><li>a</li><li>&lt;b&gt;</li></ul>"],
    [h`${false}${null}${undefined}${true}${0}${bizim("<br>")}`, "0<br>"],
  ])("%s", (isaret, metin) => expect(String(isaret)).toBe(metin));

  test("a record that only looks like markup is escaped", () => {
    const sahte = JSON.parse('{"toString":"x"}');
    expect(() => String(h`${sahte}`)).toThrow();
  });
});
