import { mkdtempSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, test, vi } from "vitest";
import { karisik } from "../../harita/map/dunya/tohum";
import { demoKur } from "../demo/demo";
import { Dunya } from "../dunya";
import { OrtakYanit } from "../ortak-yanit";
import { DK } from "../yol";
import { KaleListesi } from "./kale-listesi";

const klasor = mkdtempSync(join(tmpdir(), "liste-"));
const dunya = new Dunya(join(klasor, "veri.db"));
vi.useFakeTimers({ toFake: ["Date"] });
afterAll(() => dunya.kapat());

test("the list that follows the changes equals one made anew", () => {
  dunya.islem(() => demoKur(dunya, 1));
  const rastgele = karisik(5);
  const sec = <T>(liste: Iterable<T>) => [...liste].at(Math.floor(40 * rastgele()) % 7)!;
  const oyuncu = (is: (h: NonNullable<ReturnType<typeof dunya.oyuncular.get>>) => object) => () => {
    const h = sec(dunya.oyuncular.values());
    dunya.oyuncular.set(h.id, Object.assign(h, is(h)));
  };
  const sure = () => Date.now() + 20 * DK * rastgele();
  const isler: (() => unknown)[] = [
    oyuncu((h) => ({ x: h.x! + 1 })),
    oyuncu((h) => ({ ozet: { ...h.ozet!, kalkan: sure() } })),
    oyuncu((h) => ({ ozet: { ...h.ozet!, yangin: sure() } })),
    oyuncu((h) => ({ ozet: { ...h.ozet!, yukselis: sure() } })),
    oyuncu(() => ({ tatil: { bitis: sure() } })),
    oyuncu(() => ({ ittifak: sec(dunya.ittifaklar.keys()) })),
    () => {
      const i = sec(dunya.ittifaklar.values());
      dunya.ittifaklar.set(i.id, { ...i, kisa: `K${Math.floor(99 * rastgele())}` });
    },
    () => {
      const i = sec([...dunya.ittifaklar.values()].filter((x) => x.kule));
      dunya.ittifaklar.set(i.id, { ...i, kule: { ...i.kule!, kalkan: sure() } });
    },
    oyuncu((h) => ({ korumasiz: dunya.ittifaki(h)?.kule?.kalkan })),
    () => dunya.oyuncular.delete(sec(dunya.oyuncular.keys())),
    () => {
      isler[0]!();
      throw new Error("taken back");
    },
  ];
  const liste = new KaleListesi(dunya);
  const satirlar = (l: KaleListesi) => (JSON.parse(l.metin()) as { id: number }[]).sort((a, b) => a.id - b.id);
  for (let i = 0; i < 150; i++) {
    try {
      dunya.islem(isler[Math.floor(isler.length * rastgele())]!);
    } catch {}
    vi.setSystemTime(Date.now() + 3 * DK * rastgele());
    const yeni = new KaleListesi(dunya);
    expect(satirlar(liste)).toEqual(satirlar(yeni));
    if (i % 10 === 0) expect(liste.surum()).toBe(yeni.surum());
  }
  expect(liste.metin()).toBe(liste.metin());
});

test("whoever fetches the list for a new mark gets what the mark stands for, however old lists may be", async () => {
  const liste = new KaleListesi(dunya);
  const yanit = new OrtakYanit(
    () => `{"kaleler":${liste.metin()}}`,
    async () => {},
    undefined,
    () => liste.soylendi(),
    () => DK,
  );
  const ilk = liste.surum();
  await yanit.al(false);
  const [h] = dunya.oyuncular.values();
  dunya.islem(() => dunya.oyuncular.set(h!.id, Object.assign(h!, { x: 4321 })));
  vi.setSystemTime(Date.now() + 5000);
  expect(liste.surum()).not.toBe(ilk);
  expect(String(await yanit.al(false))).toContain('"x":4321');
});
