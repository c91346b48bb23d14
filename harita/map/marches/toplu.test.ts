import { expect, it, vi } from "vitest";
import { sahne } from "../../core/test-ekrani";

it("a rally that left the list has not failed to set off before the server has told what happened", async () => {
  const s = sahne({ "GET /toplu": () => ({ liste: [] }), "GET /olaylar": () => ({ http: 502 }) });
  vi.stubGlobal("navigator", {});
  s.yaz("brenvald_hesap", { id: 2, anahtar: "b", eposta: "b@ornek.com" });
  await s.ac();
  const { M } = await import("../engine/ortak");
  const { topluKoy } = await import("./kayit");
  const { topluBak } = await import("./toplu");
  const t = { id: 7, kisi: 5, sure: 60, bitis: Date.now() - 3_600_000, r0: { ordu: { koc: 5 } }, b: { ad: "Mergen" } };
  topluKoy(t as never);
  await topluBak();
  expect(M.topluBekle).toBe(t); // its battle may have been fought while the phone slept
  s.sunucu["GET /olaylar"] = () => ({ olaylar: [] });
  await topluBak();
  expect(M.topluBekle).toBeNull();
});
