import { expect, it } from "vitest";
import type { Cekirdek } from "./bv";
import { sahne } from "./test-ekrani";
import type { Durum } from "./tipler";

const KALE = "brenvald_kale";

it("two windows that save in the same instant keep both steps", async () => {
  const s = sahne();
  const bitis = Date.now() + 60_000;
  const dostP = { sv: [3, 3, 0, 0, 0, 0], t: [[1], [], [], [], [], []], v2: 1 };
  const kale = { dem: 1000, ate: 500, elmas: 50, canta: { hiz: 3, geri: 1 }, dostP };
  s.yaz(KALE, { ...kale, insaat: [{ kod: "koc", bitis: 5 }] });
  const pencereler: [Cekirdek, typeof dispatchEvent][] = [];
  for (let i = 0; i < 2; i++) pencereler.push([await s.ac(), dispatchEvent]);
  const [[a, aHaber], [b, bHaber]] = pencereler as [(typeof pencereler)[0], (typeof pencereler)[0]];
  a.kaydet(a.yukle());
  const ilk = localStorage.getItem(KALE)!;
  const yap = (BV: Cekirdek, is: (d: Durum) => void) => {
    localStorage.setItem(KALE, ilk); // so long a window reads what it knows
    const d = BV.yukle();
    is(d);
    BV.kaydet(d);
    return localStorage.getItem(KALE)!;
  };
  const benim = yap(a, (d) => {
    d.dem -= 700;
    d.canta.hiz! -= 1;
    delete d.canta.geri;
    d.insaat = [{ kod: "kale", bitis } as never];
    d.kalkan = bitis;
    d.dostP!.sv[0]! += 1;
    d.dostP!.t[0]![1] = 2;
  });
  const onun = yap(b, (d) => {
    d.dem -= 600;
    d.elmas += 6000;
    d.canta.hiz! -= 1;
    d.kaleAd = "Kartal";
    d.dostP!.sv[1]! += 2;
    d.dostP!.t[0]![0] = 3;
  });
  const haber = (newValue: string) => Object.assign(new Event("storage"), { key: KALE, newValue });
  bHaber(haber(benim));
  expect(localStorage.getItem(KALE)).toBe(onun);
  aHaber(haber(onun));
  bHaber(haber(localStorage.getItem(KALE)!));
  expect(s.oku(KALE)).toMatchObject({
    ...{ dem: 0, borc: { dem: 300 }, elmas: 6050, canta: { hiz: 1 } },
    ...{ kaleAd: "Kartal", kalkan: bitis, insaat: [{ kod: "kale" }] },
  });
  expect(s.oku(KALE).canta).toEqual({ hiz: 1 });
  expect(s.oku(KALE).dostP).toMatchObject({ sv: [4, 5, 0, 0, 0, 0], t: [[3, 2], [], [], [], [], []] });
});
