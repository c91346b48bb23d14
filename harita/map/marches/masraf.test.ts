import { expect, it, vi } from "vitest";
import { sahne } from "../../core/test-ekrani";
import type { Yer } from "../dunya/kayitlar";

const RET = Object.assign(new Error("Kalkanı açık"), { kod: 400 });
const HAT = Object.assign(new Error("Bağlantı yok"), { ag: true });

it.each([
  ["comes back when the server refuses an attack", "saldiri", RET, false, 0],
  ["stays spent when it refuses support to a castle", "destek", RET, false, 135],
  ["comes back when nothing reached the server", "saldiri", HAT, false, 0],
  ["stays spent when only the answers got lost", "saldiri", HAT, true, 135],
] as const)("the lava for a road %s", async (_, tur, hata, yolda, giden) => {
  const BV = await sahne().ac();
  const { M } = await import("../engine/ortak");
  const { masrafIade, masrafOde } = await import("./masraf");
  const { seferBaslat } = await import("./esitle");
  M.benim = { o: [0, 0], ad: "", us: true } as Yer;
  const d = BV.yukle();
  BV.kaydet({ ...d, ate: 1000 });
  const seferler = yolda
    ? [{ id: 5, tur, x: 1, y: 1, ad: "", sv: 9, hedefId: 7, kalanMs: 9000, ordu: { koc: 1000 } }]
    : [];
  Object.assign(BV, {
    sunucuSefer: () => Promise.reject(hata),
    seferGiden: async () => ({ seferler, toplamalar: [] }),
    destekListe: async () => ({ giden: [] }),
  });
  const ordu = { koc: 1000 };
  expect(masrafOde(ordu)).toBe(true);
  expect(BV.yukle().ate).toBe(865);
  await expect(seferBaslat(7, tur, ordu, false, "")).rejects.toBe(hata);
  await vi.waitFor(() => expect(1000 - BV.yukle().ate).toBe(giden));
  if (!giden) masrafIade(ordu); // never twice
  expect(BV.yukle().ate).toBe(1000 - giden);
});
