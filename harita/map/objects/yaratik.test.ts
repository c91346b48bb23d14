import { expect, it } from "vitest";
import { sahne } from "../../core/test-ekrani";
import type { Yer } from "../dunya/kayitlar";
import type { RotaTur } from "../marches/kayitlar";

it("a hunt that a killed phone has forgotten is claimed with the same key when it is fought again", async () => {
  const av = { tur: "canavar", ik: "av-1", ordu: { koc: 9000 }, p: [[0, 0]], km: 1, saniye: 1 };
  const r = { ...av, yaratik: { o: [9, 9], sv: 1, ilce: {} as Yer } } as unknown as RotaTur<"canavar">;
  const s = sahne();
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  s.yaz("brenvald_kale", { suru: { koc: 9000 } });
  await s.ac();
  (await import("./yaratik")).yaratikVarisi({ r, t: Date.now(), onde: false, gec: true });
  expect(s.oku("brenvald_kazanc_bekleyen")).toMatchObject([{ ik: "av-1" }]);
});
