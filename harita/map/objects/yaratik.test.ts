import { expect, it } from "vitest";
import { sahne } from "../../core/test-ekrani";
import type { Yer } from "../dunya/kayitlar";
import type { RotaTur } from "../marches/kayitlar";

const av = { tur: "canavar", ik: "av-1", ordu: { koc: 9000 }, p: [[0, 0]], km: 1, saniye: 1 };
const r = { ...av, yaratik: { o: [9, 9], sv: 1, ilce: {} as Yer } } as unknown as RotaTur<"canavar">;
const v = { r, t: Date.now(), onde: false };

it("a hunt that its castle knows is not fought again: a phone that was killed has forgotten that it was won", async () => {
  const s = sahne();
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  s.yaz("brenvald_kale", { suru: { koc: 9000 } });
  await s.ac();
  const { yaratikVarisi } = await import("./yaratik");
  for (let i = 0; i < 2; i++) void yaratikVarisi({ ...v, gec: false });
  expect(s.oku("brenvald_kale").yrtGun.n).toBe(1);
});

it("a page that begins anew with a newer castle leaves the hunt to the next one", async () => {
  const sira = Date.now() + 60_000;
  const kale = { durum: { suru: { koc: 9000 } }, x: 1, y: 1, sira };
  const s = sahne({ "PUT /kale": () => ({ eski: true, sira }), "GET /ben": () => ({ kale }) });
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  s.yaz("brenvald_kale", { suru: { koc: 9000 } });
  await s.ac();
  const { beklet } = await import("../marches/kayit");
  beklet(v);
  await (await import("./yaratik")).yaratikVarisi({ ...v, gec: true });
  expect(s.konum.reload).toHaveBeenCalled();
  expect(s.oku("brenvald_kazanc_bekleyen")).toBeNull();
});
