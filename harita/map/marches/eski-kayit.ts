// Marches that were stored before they carried their kind: it followed from some fifteen marks.
import { type GidisTuru, gidisMi } from "../../core/kural/sefer-turleri";
import { M } from "../engine/ortak";
import type { Hedef, Rota } from "./kayitlar";
import { dusmanMi } from "./yol";

type Izler = Record<string, unknown>;
/** The first whose marks are there. */
const TURLER: readonly (readonly [tur: GidisTuru, iz: (r: Izler, hedef: Partial<Hedef>) => unknown])[] = [
  ["katilim", (r) => r.tgit],
  ["ada", (r, h) => (r.kuleSal || r.kusatma) && h.ada],
  ["kule", (r) => r.kuleSal || r.kusatma],
  ["gozcu", (r) => r.gozcu],
  ["etkinlik", (r) => r.etk],
  ["canavar", (r) => r.yaratik || r.yrtDon],
  ["agac", (r) => r.agac],
  ["ciftlik", (r) => r.farm !== undefined],
  ["kamp", (r) => r.kamp || r.tip === "kamp"],
  ["yardim", (r) => r.yardim || r.tip === "yardim"],
  ["kgar", (r, h) => r.destek && h.kule],
  ["agar", (r, h) => r.destek && h.ada],
  ["destek", (r) => r.destek || r.tip === "destek"],
  ["topla", (r) => r.kaynak || r.tip === "topla"],
  ["brenvald", (r) => r.toplu],
  ["maden", (_, h) => h.madenTid],
  ["saldiri", (r, h) => r.kirmizi || dusmanMi(h as Hedef)],
];
/** `iz`: the marks that stood beside the road. */
export function turVer(r: Rota, iz: Izler): Rota {
  if (r.tur === "donus" || gidisMi(r.tur)) return r;
  const eski: Izler = { ...(r as object), ...iz };
  const tur = TURLER.find(([, izli]) => izli(eski, r.hedef ?? {}))?.[0] ?? "ziyaret";
  const ev = M.benim!.o;
  // Of a rally's member only the target was known.
  const yol = { p: [ev, r.hedef?.o ?? ev], km: 0, saniye: 0, hedef: null, ...(r as object) };
  return { ...yol, ...(iz.donus ? { tur: "donus", nereden: tur } : { tur, tgit: eski.tgit }) } as Rota;
}
