// Jobs that end while the castle is open: what the tick finishes, and what the player sees and hears of it.

import { BV } from "../../core/bv";
import { gorunur } from "../../core/gorunur";
import type { Durum } from "../../core/tipler";
import { adet, askerToplam, tr } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { pencereleriCiz } from "../../shell/pencere";
import { KISLALAR } from "./formul";
import { durum, goster, sakla } from "./sayfa";

interface Is {
  tur: "egitim" | "insaat" | "kale" | "calisma" | "iyilesme";
  bitis: number;
  /** Soldiers that came home from the hospital. */
  n?: number;
}
type Isler = ReadonlyMap<string, Is>;

/** The running jobs of a record, by what they work on. Of those that end together the last one's message stays. */
export function surenler(d: Durum): Isler {
  const m = new Map<string, Is>();
  for (const b of KISLALAR) {
    const k = d.kuyruk[b];
    if (k) m.set(`e-${b}`, { tur: "egitim", bitis: k.bitis });
  }
  for (const [kod, q] of Object.entries(d.arQ ?? {})) if (q) m.set(`a-${kod}`, { tur: "calisma", bitis: q.bitis });
  if (d.bilQ) m.set("bil", { tur: "calisma", bitis: d.bilQ.bitis });
  if (d.dstQ) m.set("dst", { tur: "calisma", bitis: d.dstQ.bitis });
  for (const i of BV.insaatlar(d)) m.set(`i-${i.kod}`, { tur: i.kod === "kale" ? "kale" : "insaat", bitis: i.bitis });
  if (d.iyilesme) m.set("iyi", { tur: "iyilesme", bitis: d.iyilesme.bitis, n: askerToplam(d.iyilesme.birlik) });
  return m;
}

/** Sends home whom the ended hospital stay healed: never more than are still wounded. */
function iyilesenler(d: Durum, simdi: number): number | null {
  const is = d.iyilesme;
  if (!is || is.bitis > simdi) return null;
  let n = 0;
  for (const b of KISLALAR) {
    const k = Math.min(adet(is.birlik?.[b]), adet(d.yarali[b]));
    d.yarali[b] = adet(d.yarali[b]) - k;
    d.suru[b] = adet(d.suru[b]) + k;
    n += k;
  }
  d.iyilesme = null;
  return n;
}

interface Tik {
  degisti: boolean;
  bitenler: Is[];
  surenler: Isler;
}

/**
 * Finishes every job whose time has come. The core finishes due jobs too, whenever anybody loads the record: jobs that
 * ran at the last tick and are done now are told as well, so that no fanfare is lost to who came first.
 */
export function tikIsle(d: Durum, simdi: number, onceki: Isler): Tik {
  const once = new Map([...onceki, ...surenler(d)]);
  const surDegisti = BV.surIsle(d);
  const bakimDegisti = BV.bakimIsle(d);
  const isBitti = BV.islerBitir(d);
  const calismaBitti = BV.bilIsle(d);
  const iyilesen = iyilesenler(d, simdi);

  const simdiki = surenler(d);
  const bitenler = [...once].filter(([ad, is]) => is.bitis <= simdi && !simdiki.has(ad)).map(([, is]) => is);
  for (const is of bitenler) if (is.tur === "iyilesme" && iyilesen !== null) is.n = iyilesen;
  const degisti = !!(surDegisti || bakimDegisti || isBitti || calismaBitti || iyilesen !== null);
  return { degisti, bitenler, surenler: simdiki };
}

const bildir: Record<Is["tur"], (is: Is, d: Durum) => void> = {
  egitim: () => window.bvEfekt?.("egitimBitti"),
  calisma() {
    bilgi("Çalışma tamamlandı");
    window.bvEfekt?.("bitti");
  },
  insaat() {
    bilgi("İnşaat tamamlandı");
    window.bvEfekt?.("insaatBitti");
  },
  kale() {
    bilgi("İnşaat tamamlandı");
    window.bvSesCal?.("seviye");
  },
  iyilesme(is, d) {
    if (is.n) bilgi(`${tr(is.n)} asker iyileşti · güç ${tr(BV.guc(d))}`);
  },
};

let onceki: Isler = new Map();
/** A job was shortened: whoever finishes it now, the next tick tells of it as of any other. */
export function isKisaldi(d: Durum): void {
  onceki = new Map([...onceki, ...surenler(d)]);
}

/** What has been told. As long as this page may not store an end, each castle that others store has it end again. */
const soylenen = new Set<string>();
/** Has an end been seen here that is not stored yet? */
let yazilacak = false;

/** The half-second heartbeat of the castle. */
export function tikKur(): void {
  setInterval(() => {
    if (!gorunur()) return;
    const d = durum();
    const tik = tikIsle(d, Date.now(), onceki);
    onceki = tik.surenler;
    yazilacak = (yazilacak || tik.degisti) && !sakla();
    if (tik.degisti || tik.bitenler.length || tik.surenler.size) goster();
    if (tik.bitenler.length) pencereleriCiz(); // what waited for them can be done now
    for (const is of tik.bitenler) {
      const ad = is.tur + is.bitis;
      if (!soylenen.has(ad)) bildir[is.tur](is, d);
      soylenen.add(ad);
    }
  }, 500);
}
