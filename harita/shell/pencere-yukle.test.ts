import { expect, test, vi } from "vitest";
import { oncesinde } from "../core/ardindan";
import { pencereleriYayimla } from "./pencere-yukle";

test("an opener waits for its code, opens one window, and answers at once from then on", async () => {
  const acilan: unknown[] = [];
  const bvBilgi = vi.fn();
  vi.stubGlobal("window", { bvBilgi });
  let agVar = false;
  const modul = { bvProfil: (sekme?: unknown) => void acilan.push(sekme) };
  pencereleriYayimla({
    adlar: ["bvProfil"],
    getir: async () => {
      if (!agVar) throw new Error("offline");
      return modul;
    },
  });
  const once = vi.fn();
  oncesinde(window, "bvProfil", once);

  await window.bvProfil!();
  expect([acilan, bvBilgi.mock.calls]).toEqual([[], [["Bağlantı yok"]]]);

  agVar = true;
  await Promise.all([window.bvProfil!("genel"), window.bvProfil!("ayar")]); // an impatient finger
  expect(acilan).toEqual(["ayar"]);

  window.bvProfil!("ordu");
  expect(acilan).toEqual(["ayar", "ordu"]);
  expect(once).toHaveBeenCalledTimes(4);
});
