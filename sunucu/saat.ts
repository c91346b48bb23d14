// What happens by itself. All ends are stored times, so that a restart just catches up.
import type { Dunya } from "./dunya";
import { kuleDustu } from "./kule-savasi";
import { seferBitmedi, seferVardi } from "./varis";

/** Something whose time has come. It is a step of its own; when it fails, `birak` ends it another way. */
interface Vade {
  zaman: number;
  yap: () => void;
  birak: () => void;
}
/** Each line finds what is due in one table. */
const VADELER: ((dunya: Dunya, simdi: number) => Vade[])[] = [
  (dunya, simdi) =>
    [...dunya.seferler.values()]
      .filter((s) => s.varis <= simdi)
      .map((s) => ({
        zaman: s.varis,
        yap: () => {
          const simdiki = dunya.seferler.get(s.id); // a step before this one may have ended or changed it
          if (simdiki && simdiki.varis <= simdi) seferVardi(dunya, simdiki);
        },
        birak: () => {
          dunya.seferler.delete(s.id);
          const h = dunya.oyuncular.get(s.hesap);
          if (h) seferBitmedi(dunya, s, h, "Ordu yolunu kaybetti");
        },
      })),
  (dunya, simdi) =>
    [...dunya.ittifaklar.values()].flatMap((i) => {
      const yikim = i.kule?.yikim;
      if (!yikim || yikim > simdi) return [];
      const simdiki = () => dunya.ittifaklar.get(i.id)!;
      const birak = () => dunya.ittifaklar.set(i.id, { ...simdiki(), kule: undefined });
      return { zaman: yikim, yap: () => kuleDustu(dunya, simdiki()), birak };
    }),
];

const ADIM_MS = 250;
const TEMIZLIK_MS = 3_600_000;

/** Does everything that is due by now, the oldest first. */
export function vadeler(dunya: Dunya, simdi = Date.now()): void {
  const hepsi = VADELER.flatMap((bul) => bul(dunya, simdi)).sort((a, b) => a.zaman - b.zaman);
  for (const { yap, birak } of hepsi)
    try {
      dunya.islem(yap);
    } catch (e) {
      console.error("Timer:", e);
      dunya.islem(birak);
    }
}

/** Starts the clock; the function that comes back stops it. */
export function saatKur(dunya: Dunya): () => void {
  const saatler = [setInterval(() => vadeler(dunya), ADIM_MS), setInterval(() => dunya.eskileriSil(), TEMIZLIK_MS)];
  return () => {
    for (const s of saatler) clearInterval(s);
  };
}
