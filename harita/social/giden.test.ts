import { expect, it, vi } from "vitest";
import { sahne } from "../core/test-ekrani";

it("what was written without a line goes out when its player is back, whoever wrote here meanwhile", async () => {
  vi.useFakeTimers();
  const s = sahne({
    "POST /hesap/giris": ({ govde }) => ({
      id: Number(govde!.sifre),
      anahtar: `k${govde!.sifre}`,
      eposta: "x@ornek.com",
    }),
  });
  s.yaz("brenvald_hesap", { id: 1, anahtar: "k1" });
  const yaz = async (m: string) => {
    const BV = await s.ac();
    const { gidecek, gidenKur } = await import("./giden");
    gidenKur("mesaj", { gitti() {}, olmadi: () => true });
    if (m) gidecek(7, m, { z: 1 });
    await vi.advanceTimersByTimeAsync(3000);
    return BV;
  };
  await (await yaz("A")).hesapGiris("b@ornek.com", "2");
  await (await yaz("B")).hesapGiris("a@ornek.com", "1");
  s.istekler.length = 0;
  s.sunucu["POST /mesaj"] = () => ({});
  await yaz("");
  expect(s.gidenler("POST /mesaj").map(({ anahtar, govde }) => [anahtar, govde!.yazi])).toEqual([["k1", "A"]]);
  vi.useRealTimers();
});

it("a line that is taken back is taken back at the server, too: its request can still be on its way", async () => {
  const kopuk = () => Promise.reject(new TypeError("lost"));
  const s = sahne({ "POST /sohbet": ({ govde }) => (govde!.vazgec ? { tamam: false } : kopuk()) });
  s.yaz("brenvald_hesap", { id: 1, anahtar: "k1" });
  await s.ac();
  const { gidecek, gidenler, vazgec } = await import("./giden");
  const ik = gidecek("genel", "A", { z: 1 });
  await vi.waitFor(() => expect(s.gidenler("POST /sohbet")).toHaveLength(1));
  vazgec(ik);
  await new Promise((r) => setTimeout(r, 1000)); // it would have gone once more by now
  expect(s.gidenler("POST /sohbet").at(-1)!.govde).toEqual({ ik, vazgec: 1 });
  expect(gidenler("genel")).toEqual([]);
});
