import { expect, it, vi } from "vitest";
import { sahne } from "../../core/test-ekrani";
import type { Yer } from "../dunya/kayitlar";
import type { Rota } from "./kayitlar";

it("tells the others of an army, and after a login no more of those of the player before", async () => {
  vi.useFakeTimers();
  const s = sahne({
    "POST /yuruyus": () => ({ id: 5 }),
    "POST /hesap/giris": () => ({
      id: 2,
      anahtar: "b",
      eposta: "b@ornek.com",
      kale: { durum: { kale: 9 }, x: 5, y: 6 },
    }),
  });
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  s.yaz("brenvald_kale", {});
  const BV = await s.ac();
  const { M } = await import("../engine/ortak");
  const { arkaEkle } = await import("./kayit");
  const { duyuruEsitle, kendiYolDenetle } = await import("./duyuru");
  M.benim = { o: [0, 0], ad: "Yer", us: true } as Yer;
  const yol = () =>
    ({
      tur: "canavar",
      p: [
        [0, 0],
        [9, 9],
      ],
      km: 12,
      saniye: 60,
      hedef: null,
      ordu: { koc: 1 },
    }) as never as Rota;
  const duyurulan = async () => {
    duyuruEsitle();
    await vi.advanceTimersByTimeAsync(5000);
    kendiYolDenetle([], Date.now()); // the server's list lacks them
    await vi.advanceTimersByTimeAsync(1000);
    return s.gidenler("POST /yuruyus").map(({ anahtar }) => anahtar);
  };
  arkaEkle(yol());
  expect(await duyurulan()).toEqual(["a", "a"]);
  await BV.hesapGiris("b@ornek.com", "gizli1");
  arkaEkle(yol());
  expect(await duyurulan()).toEqual(["a", "a"]);
  vi.useRealTimers();
});
