import { readFileSync } from "node:fs";
import { expect, test, vi } from "vitest";
import { BV } from "../../harita/core/bv";
import type { Maden } from "../../harita/map/dunya/kayitlar";
import { DUNYA, type Nokta } from "../../harita/map/dunya/koordinat";
import { birden } from "../../harita/map/dunya/parca-kos";
import { pencereUret } from "../../harita/map/dunya/pencere-uret";
import { sinifBul } from "../../harita/map/dunya/sinif";
import { PENCERE_MS } from "../../harita/map/dunya/tohum";
import { ulkeler, yerler } from "../../harita/map/dunya/yerler";
import { M, ORDULAR } from "../../harita/map/engine/ortak";
import { yaratikYerKur } from "../../harita/map/objects/yaratik-yer";
import { bak, bakilinca, dunyaYaz } from "../../harita/map/yerler/bakilan";
import { evVerisi } from "../../harita/map/yerler/dunya";
import { madenAc, madenAlindi, madenKur } from "../../harita/map/yerler/maden";

vi.mock("../../harita/map/engine/kare", () => ({ ciz() {}, kareIste() {} }));

/** One number for what stands, in any order. */
const ozet = (liste: readonly { o: Nokta; tur?: number; sv: number }[]) =>
  liste.reduce((t, { o, tur = 0, sv }) => (t + [...o, tur, sv].reduce((h, v) => (Math.imul(h, 31) + v) | 0, 7)) | 0, 0);

test("every device lays out the same world, wherever its player looks first", { timeout: 120_000 }, () => {
  const kayit = new Map<string, string>();
  vi.stubGlobal("localStorage", {
    getItem: (k: string) => kayit.get(k) ?? null,
    setItem: (k: string, v: string) => kayit.set(k, v),
  });
  Object.assign(BV, { yaratikEtk: async () => [] });
  vi.useFakeTimers({ now: 82_870 * PENCERE_MS + 1000 });
  const sinif = new Uint8Array(readFileSync("harita/public/gorsel/zemin/k-sinif.bin"));
  const veri = JSON.parse(readFileSync("harita/public/veri/harita.json", "utf8"));
  M.IL.push(...ulkeler(veri));
  M.ILCE.push(...yerler(veri));
  madenKur();
  bakilinca(madenAc);
  yaratikYerKur();
  const evde = M.YARATIK.length;
  expect([M.KAYNAK.length, evde]).toEqual([673, 45]);

  dunyaYaz(birden(pencereUret(sinif, { ev: evVerisi(M.ILCE), kara: M.IL, pencere: 82_870 })));
  madenKur();
  expect(M.KAYNAK).toHaveLength(673 + 25); // and the home seas'
  for (const kutu of [
    { x0: 2000, y0: -4700, x1: 2700, y1: -4100 },
    { x0: 2600, y0: -6000, x1: 9000, y1: -4200 },
    DUNYA,
  ])
    bak(kutu);
  expect([M.KAYNAK.length, ozet(M.KAYNAK)]).toEqual([93_259, -251_741_898]);
  const uzaktakiler = M.YARATIK.slice(evde);
  expect([uzaktakiler.length, ozet(uzaktakiler)]).toEqual([117_393, 1_444_706_154]);
  for (const m of M.KAYNAK) if (m.tur === 2) expect(sinifBul(sinif, ...m.o), m.ilce.ad).toBe(0);

  // What an army works at stays, what was emptied is gone, and the rest does not move.
  const once = M.KAYNAK.map((m) => m.o.join());
  const [kalan, alinan, ortulen] = [100, 50_000, 300].map((i) => M.KAYNAK[i]!) as [Maden, Maden, Maden];
  ORDULAR.SEFER.push({ r: { tur: "topla", kaynak: kalan } } as (typeof M.SEFER)[0]);
  for (const { o } of [kalan, ortulen]) M.ILCE.push({ ...M.ILCE[0]!, o, us: true, kopya: true, gercek: true });
  madenAlindi(alinan);
  madenKur();
  expect(M.KAYNAK[0]).toBe(kalan);
  const sonra = new Set(M.KAYNAK.map((m) => m.o.join()));
  expect([alinan, ortulen].map((m) => sonra.has(m.o.join()))).toEqual([false, false]);
  const vardi = new Set(once);
  expect([...sonra].filter((o) => !vardi.has(o))).toEqual([]);
  expect(sonra.size).toBeGreaterThan(once.length - 40);
});
