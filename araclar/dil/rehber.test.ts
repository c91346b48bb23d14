// The Chinese handbooks are files of their own: their figures must be the rules', and both must say the same.
import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { BV } from "../../harita/core/kurallar";
import { type RehberSatiri, rehberTr } from "../../harita/shell/rehber-tr";

const oku = (kod: string): RehberSatiri[] =>
  JSON.parse(readFileSync(`harita/public/dil/rehber-${kod}.js`, "utf8").replace("BV_REHBER=", "").replace(/;\s*$/, ""));
const iz = (s: RehberSatiri) => s.map((m) => m.match(/<\/?\w+>|[\w.,+%]+|\p{Extended_Pictographic}/gu) ?? []);

test("both Chinese handbooks have the game's chapters, agree row by row and state its figures", () => {
  const [zh, zt] = [oku("zh"), oku("zt")];
  expect(zh.map(([emoji]) => emoji)).toEqual(rehberTr(BV as never).map(([emoji]) => emoji));
  expect(zt.map(iz)).toEqual(zh.map(iz));

  const bin = (n: number) => n.toLocaleString("en");
  const saatlik = [BV.cftSaatlik(1, "dem"), BV.cftSaatlik(2, "dem") - BV.cftSaatlik(1, "dem")].map(bin);
  const kurallar: [satir: number, sayilar: (string | number)[]][] = [
    [0, [bin(BV.AYLIK_ELMAS), BV.YENI_KORUMA]],
    [3, [BV.YARATIK_GUN * BV.yaratikKep(10)]],
    [5, [...saatlik, BV.CFT_DEPO_SAAT, BV.orduHakki({ kale: 15 }), BV.orduHakki({ kale: 20 })]],
    [6, [BV.GOZ_TAM, BV.GOZ_FARK, BV.KALKAN_YASAK_DK, BV.USTUN_KAT]],
  ];
  for (const [satir, sayilar] of kurallar)
    for (const n of sayilar) expect(zh[satir]![2]).toMatch(new RegExp(`(?<![\\d.,])${n}(?![\\d.]|,\\d)`));
});
