import { mkdtempSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, test } from "vitest";
import { DUNYA, HS } from "../../harita/map/dunya/koordinat";
import { demoKur } from "../demo/demo";
import { demoTuru } from "../demo/demo-tur";
import { Dunya } from "../dunya";
import { dagMi, denizMi } from "./arazi";
import { tasinabilir } from "./yer";

const klasor = mkdtempSync(join(tmpdir(), "yer-"));
const dunya = new Dunya(join(klasor, "veri.db"));
afterAll(() => dunya.kapat());

test("a castle moves to sea, never onto a mountain, a tower, an island, a monster or out of the world; a new one begins on land", () => {
  dunya.islem(() => {
    demoKur(dunya, 1);
    demoTuru(dunya);
  });
  const [h, yeni] = dunya.islem(() => [dunya.oyuncuAc(), dunya.oyuncuAc()]);
  const ittifak = [...dunya.ittifaklar.values()].find((i) => i.kule)!;
  const kule = ittifak.kule!;
  dunya.islem(() => dunya.oyuncular.set(h.id, Object.assign(h, { x: 700, y: 400, ittifak: ittifak.id })));
  const bul = (neresi: (x: number, y: number) => boolean) => {
    for (let x = 100; x < 1500; x += 4) for (let y = 50; y < 900; y += 4) if (neresi(x, y)) return [x, y] as const;
    throw new Error("no such place");
  };
  const hepsi = (is: (x: number, y: number) => boolean) => (x: number, y: number) =>
    [-2, 0, 2].every((i) => [-2, 0, 2].every((j) => is(x + i, y + j)));
  const [[ada], [canavar]] = [dunya.adalar.values(), dunya.etkinlikler.values()];
  const yerler = {
    deniz: bul(hepsi(denizMi)),
    dağ: bul(hepsi(dagMi)),
    kule: [kule.x, kule.y + 3],
    "kulenin arkası": [kule.x, kule.y - 26],
    ada: [ada!.x, ada!.y + 3],
    canavar: [canavar!.x, canavar!.y + 3],
    "dünyanın dışı": [DUNYA.x1 - HS.x0 + 5, 400],
  } as const;
  const uygun = (kim: typeof h) =>
    Object.entries(yerler).flatMap(([ad, [x, y]]) => (tasinabilir(dunya, kim, x, y) ? ad : []));
  expect([uygun(h), uygun(yeni)]).toEqual([["deniz"], []]);
});
