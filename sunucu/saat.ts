// What happens by itself. All ends are stored times, so that a restart just catches up.
import { DEMO_MS, demoSirasi } from "./demo/demo-tur";
import type { Dunya } from "./dunya";
import { yasiyor } from "./hesap/geri-konan";
import { misafirleriUnut } from "./hesap/misafir";
import { eskiSandiklar } from "./ittifak/sandik";
import { kuleDustu } from "./savas/kule-savasi";
import { topluKalksin } from "./savas/toplu";
import { seferBitmedi, seferVardi } from "./savas/varis";
import { etkinlikToplusu } from "./yeryuzu/etkinlik";
import { kaleListesi } from "./yeryuzu/harita";
import { eskiYataklar, toplamaDoldu } from "./yeryuzu/toplama";
import { DK, GUN, SAAT } from "./yol";
import { dagit } from "./yonetim/dagitim";
import { yaratikRaporu, yaratikVadesi } from "./yonetim/etkinlikler";
import { ANLIK_MS, anlikKur } from "./yonetim/geri-yukle";
import { haberPostala } from "./yonetim/haber";
import { ZIYARET_MS, ziyaretKur } from "./yonetim/izler";

/** Something whose time has come. It is a step of its own; when it fails, `birak` ends it another way. */
interface Vade {
  zaman: number;
  yap: () => void;
  birak: () => void;
}

/** The due records of a table. Each is read again for its turn: a step before it may have ended or changed it. */
function vadesi<V extends { id: number }>(
  tablo: Map<number, V>,
  zamani: (v: V) => number | undefined,
  yap: (v: V) => void,
  birak: (v: V) => void = (v) => tablo.delete(v.id),
): (simdi: number) => Vade[] {
  return (simdi) => {
    const liste: Vade[] = [];
    for (const v of tablo.values()) {
      const zaman = zamani(v);
      if (zaman === undefined || zaman > simdi) continue;
      const simdiki = (is: (v: V) => void) => () => {
        const son = tablo.get(v.id);
        if (son && (zamani(son) ?? simdi + 1) <= simdi) is(son);
      };
      liste.push({ zaman, yap: simdiki(yap), birak: simdiki(birak) });
    }
    return liste;
  };
}

function vadeListesi(dunya: Dunya): ((simdi: number) => Vade[])[] {
  const { seferler, toplular, toplamalar, ittifaklar, etkinlikler, yaratikEtkler } = dunya;
  return [
    vadesi(
      seferler,
      (s) => s.varis,
      (s) => seferVardi(dunya, s),
      (s) => {
        seferler.delete(s.id);
        const h = dunya.oyuncular.get(s.hesap);
        if (h) seferBitmedi(dunya, s, h, "Ordu yolunu kaybetti");
      },
    ),
    vadesi(
      toplular,
      (t) => (t.sefer === undefined ? t.kalkis : undefined),
      (t) => topluKalksin(dunya, t),
    ),
    vadesi(
      toplamalar,
      (t) => (t.oto ? t.bit : t.bit + GUN), // one that its phone pays for waits for the phone, but not for ever
      (t) => (t.oto ? toplamaDoldu(dunya, t) : toplamalar.delete(t.id)),
    ),
    vadesi(
      ittifaklar,
      (i) => i.kule?.yikim,
      (i) => kuleDustu(dunya, i),
      (i) => ittifaklar.set(i.id, { ...i, kule: undefined }),
    ),
    vadesi(
      etkinlikler,
      (e) => e.toplular[0]?.bitis,
      (e) => etkinlikToplusu(dunya, e, e.toplular[0]!.tid),
      (e) => etkinlikler.set(e.id, { ...e, toplular: [] }),
    ),
    vadesi(
      yaratikEtkler,
      yaratikVadesi,
      (y) => yaratikRaporu(dunya, y),
      (y) => yaratikEtkler.set(y.id, { ...y, raporlu: true }),
    ),
  ];
}

const ADIM_MS = 250;

/** What comes back does everything that is due by now, the oldest first. */
export function vadeKur(dunya: Dunya): () => void {
  const liste = vadeListesi(dunya);
  return () => {
    const simdi = Date.now();
    for (const { yap, birak } of liste.flatMap((bul) => bul(simdi)).sort((a, b) => a.zaman - b.zaman))
      try {
        dunya.islem(yap);
      } catch (e) {
        console.error("Timer:", e);
        guvenle(() => dunya.islem(birak))();
      }
  };
}

/** A turn that fails is told; the next one comes anyway. */
const guvenle = (is: () => void) => () => {
  try {
    is();
  } catch (e) {
    console.error("Timer:", e);
  }
};

/** Starts the clock; the function that comes back stops it. */
export function saatKur(dunya: Dunya): () => void {
  const temizle = () => {
    dunya.islem(() => eskiYataklar(dunya));
    dunya.islem(() => eskiSandiklar(dunya));
    dunya.islem(() => misafirleriUnut(dunya));
  };
  const isler: [() => void, number][] = [
    [vadeKur(dunya), ADIM_MS],
    [() => dunya.dagitimlar.size && dunya.islem(() => dagit(dunya)), ADIM_MS],
    [() => kaleListesi(dunya).hazirla(), ADIM_MS / 5],
    [demoSirasi(dunya), DEMO_MS],
    [() => void haberPostala(dunya).catch((e) => console.error("Timer:", e)), DK],
    [() => dunya.islem(() => yasiyor(dunya)), DK],
    [() => dunya.eskileriSil(), DK], // an hour's records at once would keep thousands of players waiting
    [temizle, SAAT],
    [ziyaretKur(dunya), ZIYARET_MS],
    [anlikKur(dunya), ANLIK_MS],
  ];
  const saatler = isler.map(([is, ms]) => setInterval(guvenle(is), ms));
  return () => {
    for (const s of saatler) clearInterval(s);
  };
}
