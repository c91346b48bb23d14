import { expect, it } from "vitest";
import { sahne } from "../../core/test-ekrani";

it.each([0, 900_000])("a gift is paid by its giver, whoever plays when the answer comes, %i ms later", async (ms) => {
  const s = sahne({ "PUT /kale": () => ({}) });
  const oyuncu = (id: number) => {
    s.yaz("brenvald_hesap", { id, anahtar: `k${id}` });
    s.yaz("brenvald_kale", { dem: 1000 });
  };
  const oyna = async () => {
    await s.ac();
    void (await import("./odeme")).odemeleriBitir();
    await new Promise((gec) => setTimeout(gec, 20));
    return [s.oku("brenvald_kale").dem, s.gidenler("POST /ittifak/bagis").map(({ govde }) => govde!.ik)];
  };
  s.yaz("brenvald_ittifak_odeme", [{ is: "bagis", dem: 300, ate: 0, ik: "hediye", hesap: 1, t: Date.now() - ms }]);
  s.sunucu["POST /ittifak/bagis"] = () => {
    oyuncu(2); // logs in while the gift is on its way
    return { puan: 1 };
  };
  oyuncu(1);
  expect(await oyna()).toEqual([1000, ["hediye"]]);
  s.sunucu["POST /ittifak/bagis"] = () => ({ puan: 1 });
  expect(await oyna()).toEqual([1000, ["hediye"]]);
  oyuncu(1);
  expect(await oyna()).toEqual([700, ["hediye", "hediye"]]);
});
