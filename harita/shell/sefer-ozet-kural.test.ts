import { expect, test } from "vitest";
import { ozetSatiri, type SeferSatiri } from "./sefer-ozet-kural";

const saldiri = (meta: SeferSatiri[3], sure = "0:30"): SeferSatiri => ["⚔", "Hedef", sure, meta, 1];
test.each<[string, SeferSatiri, number, [string, string, boolean] | null]>([
  ["on its way", saldiri({ top: 60, d: 60, t: "Saldırı" }), 10, ["Hedef", "0:20", true]],
  ["coming home", saldiri({ top: 60, d: 60, t: "Saldırı" }), 40, ["Saldırı · dönüyor", "0:50", false]],
  ["home", saldiri({ top: 60, d: 60, t: "Saldırı" }), 95, null],
  ["without times", saldiri(null), 31, ["Hedef", "vardı · haritaya gir", true]],
  ["standing there", saldiri({ top: 60, d: -1 }), 31, ["Hedef", "yerinde", false]],
  ["gathering", saldiri({ top: 60, d: -2 }), 31, ["Hedef", "toplanıyor", false]],
  ["no countdown", saldiri(null, "1.250 asker"), 9999, ["Hedef", "1.250 asker", true]],
  ["hours", saldiri(null, "1:00:05"), 4, ["Hedef", "1:00:01", true]],
])("%s", (_, satir, gecen, bekle) => {
  const s = ozetSatiri(satir, gecen);
  expect(s && [s.baslik, s.yazi, s.kirmizi]).toEqual(bekle);
});
