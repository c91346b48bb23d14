// Hostile marches that end where the player has something to lose. The shared list tells of them within seconds, the event feed
// only at its next turn: whenever one sets out, arrives or is called back, the feed is asked at once.
import { BV } from "../../core/bv";
import { sahipMi } from "../../core/gorunur";
import { SEFER_TURLERI } from "../../core/kural/sefer-turleri";
import type { Yuruyus } from "../../core/sozlesme";
import type { Nokta } from "../dunya/koordinat";
import { koorDunya } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { uzaklik } from "./yol";

const DUSMAN = new Set<string>(Object.values(SEFER_TURLERI).flatMap((s) => ("dusman" in s ? s.liste : [])));
/** The server's places are whole kilometres. */
const AYNI_YER = 2;

/** The own castle and islands, and wherever own soldiers stand: at mines, with friends, at towers. */
const yerlerim = (): Nokta[] => [
  ...(M.benim ? [M.benim.o] : []),
  ...M.DENIZ_US.filter((a) => a.benim).map((a) => a.o),
  ...M.SEFER.map((s) => s.r.p[1]),
];
const kulem = (): Nokta[] =>
  (window.BV_KULE ?? []).filter((k) => !!M.ikBen && k.etiket === M.ikBen).map((k) => koorDunya(k.x, k.y));

/** Those that end at one of these places, and which of them have arrived. */
const gelenler = (dusmanlar: readonly Yuruyus[], yerler: readonly Nokta[], simdi: number): string =>
  dusmanlar
    .filter(({ p: [, , x, y] }) => yerler.some((o) => uzaklik(o, koorDunya(x, y)) < AYNI_YER))
    .map((y) => `${y.id}${y.bit <= simdi ? "!" : ""}`)
    .sort()
    .join();

let bilinen = "";
let kuledeki = "";
/** Looks through the other players' marches; `simdi` on the server's clock. */
export function tehditBak(liste: readonly Yuruyus[], simdi: number): void {
  const dusmanlar = liste.filter((y) => DUSMAN.has(y.tur) && !y.topluYol);
  const yeni = gelenler(dusmanlar, yerlerim(), simdi);
  if (yeni !== bilinen && sahipMi()) void BV.olayCek();
  bilinen = yeni;
  const kulede = gelenler(dusmanlar, kulem(), simdi);
  if (kulede !== kuledeki) void window.bvKuleYenile?.();
  kuledeki = kulede;
}
