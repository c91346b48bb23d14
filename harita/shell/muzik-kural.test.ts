import { expect, test } from "vitest";
import { muzikSec, solma } from "./muzik-kural";

const ALARM = "#bvalarm.acik";
const ZAFER = "#bvrapor.acik h2.zf";
test.each<[string, string[], string | null, number | null, string, string | null]>([
  ["nothing happens", [], null, null, "kale", null],
  ["alarm", [ALARM], null, null, "alarm", null],
  ["alarm jingle over", [ALARM], "alarm", null, "kusatma", "alarm"],
  ["alarm closed", [], "alarm", null, "kale", null],
  ["report under an alarm", [ALARM, ZAFER], null, 100, "alarm", null],
  ["victory played, report still open", [ZAFER], "zafer", null, "kale", "zafer"],
  ["a battle just now", [], null, 5900, "savas", null],
  ["a battle some time ago", [], null, 6000, "kale", null],
])("%s", (_, acik, biten, savas, parca, kalanBiten) =>
  expect(muzikSec((s) => acik.includes(s), "kale", biten, savas)).toEqual({ parca, biten: kalanBiten }),
);

test("the last two seconds fade", () => {
  expect([5, 2, 1, 0, -1].map((k) => solma(0.2, k))).toEqual([0.2, 0.2, 0.1, 0, 0]);
});
