// Around what the trees make room: everything that stands on the land, with the size in which it is drawn.
import { BV } from "../core/bv";
import { type Gorus, koorDunya, kutudaMi } from "./dunya/koordinat";
import { butunu, gorunen } from "./dunya/uzam";
import { etkBoy, yaratikBoy } from "./engine/nesne-boy";
import { M } from "./engine/ortak";
import { adaEkranBoy } from "./objects/ada/ciz";
import { suren } from "./objects/etkinlik";
import { isinHedefi } from "./objects/isinlan";
import { kuleBoyu } from "./objects/kule-ciz";
import { kaleDuzeni, kaleEkranBoy, kaleKaymasi } from "./yerler/kale-duzen";
import { madenBoy } from "./yerler/maden-ciz";
import type { Duran, Duranlar, DuranVeren } from "./zemin/agac-bosluk";

/** A thing of this width and height, the share `alt` of it below its point. */
const duran = (o: Duran["o"], en: number, boy: number, alt: number): Duran => ({
  o,
  en,
  ust: (1 - alt) * boy,
  alt: alt * boy,
});

const yakin: readonly DuranVeren[] = [
  function* kaleler(gorus, _, pay) {
    const n = kaleEkranBoy(gorus);
    const yakin = gorus.kutu(-pay, -pay, gorus.W + pay, gorus.H + pay);
    for (const { yer } of kaleDuzeni(gorus)) {
      if (!kutudaMi(yakin, ...yer.o)) continue; // asked for each tile, and there are hundreds
      const [dx, dy] = kaleKaymasi(yer, gorus);
      // Wider than the castle: its name stands in front of it.
      yield { o: [yer.o[0] + dx, yer.o[1] + dy], en: 1.25 * n, ust: 0.62 * n, alt: 0.55 * n, kale: true };
    }
  },
  /** The own castle is about to come down here. */
  function* isin(gorus) {
    const o = isinHedefi();
    const n = kaleEkranBoy(gorus);
    if (o) yield { o, en: 1.6 * n, ust: 0.85 * n, alt: 0.55 * n };
  },
  function* madenler(gorus, pay) {
    for (const m of gorunen(M.KAYNAK, butunu(gorus), pay)) {
      const { boy } = madenBoy(gorus, m);
      yield duran(m.o, 1.1 * boy, boy, 0.38); // its picture's width, which is not known before it has loaded
    }
  },
  function* ciftliklerVeKamplar(gorus) {
    const boy = 30 * gorus.olcek();
    for (const f of BV.yukleOku().farm ?? []) yield duran(koorDunya(f.x, f.y), boy, boy, 0.38);
    for (const s of M.SEFER) if (s.r.tur === "kamp") yield duran(s.r.p[1], boy, boy, 0.5);
  },
  function* kuleler(gorus) {
    const boy = kuleBoyu(gorus);
    for (const k of window.BV_KULE ?? []) yield duran(koorDunya(k.x, k.y), boy, boy, 0.08);
  },
  function* adalar(gorus) {
    const boy = adaEkranBoy(gorus);
    for (const { o } of M.DENIZ_US) yield duran(o, boy, boy, 0.38);
  },
  function* yaratiklarVeEtkinlikler(gorus, pay) {
    if (gorus.canavarGizli()) return;
    for (const { o, sv } of gorunen(M.YARATIK, butunu(gorus), pay)) {
      const boy = yaratikBoy(gorus, sv);
      yield duran(o, boy, boy, 0);
    }
    for (const e of suren()) {
      const boy = etkBoy(gorus, !!e.gorsel);
      yield duran(e.o, 0.7 * boy, boy, 0.1);
    }
  },
];
/** Small castles have no fixed size: woods keep a little away, but mountains stay. */
function* uzakKaleler(gorus: Gorus, pay: number): Iterable<Duran> {
  for (const { us, o } of gorunen(M.ILCE, butunu(gorus), pay))
    if (us) yield duran(o, 22 * gorus.dpr, 16 * gorus.dpr, 0.5);
}
export const BOSLUKLAR: Duranlar = { yakin, uzak: [uzakKaleler] };
