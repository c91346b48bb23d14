import { expect, test } from "vitest";
import { kodlar, tabloOku } from "../../araclar/dil/tablo.mjs";
import { haberYazisi } from "./haber-yazilari";

const MIKTARLAR = { "+# Elmas": 5, "+# Demir": 6, "+# Lav": 7, "+# Gümüş": 8 };

test.each(kodlar())("the news promise a gift in %s by the names that it has in the game", (kod) => {
  const tablo = new Map(tabloOku(kod) as [string, string][]);
  const { govde } = haberYazisi(kod, "1.0", { elmas: 5, dem: 6, ate: 7, gum: 8 });
  const verilen = Object.entries(MIKTARLAR).map(([k, n]) => tablo.get(k)!.replace("#", String(n)));
  expect(govde.split("\n")[1]).toMatch(verilen.join(" · "));
  expect(govde).toContain(tablo.get("Hediyen:"));
});
