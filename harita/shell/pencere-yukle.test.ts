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

test("of several windows tapped while they load the last one opens, and what opens by itself", async () => {
  const acilan: string[] = [];
  const pencere = (ad: string) => () => void acilan.push(ad);
  vi.stubGlobal("window", { bvBilgi: vi.fn() });
  pencereleriYayimla({
    adlar: ["bvProfil", "bvOrdu", "bvBaskaCihaz"],
    getir: async () => ({ bvProfil: pencere("profil"), bvOrdu: pencere("ordu"), bvBaskaCihaz: pencere("cihaz") }),
  });
  const dokun = (ac: () => unknown) => {
    Object.assign(window, { event: { type: "click" } });
    const kod = ac();
    Object.assign(window, { event: undefined });
    return kod;
  };
  await Promise.all([dokun(window.bvProfil!), dokun(window.bvOrdu!), window.bvBaskaCihaz!("")]);
  expect(acilan).toEqual(["ordu", "cihaz"]);
});
