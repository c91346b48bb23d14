// The places of the map: the sites of the data file, and the players' castles that stand on them.
import type { HaritaKalesi } from "../../core/sozlesme";
import { type Ulke, type Yer, yenile } from "./kayitlar";
import { type Kutu, koorDunya, type Nokta } from "./koordinat";
import { noktaIzgara } from "./nokta-izgara";

/** `veri/harita.json`: outlines of the home country, and its sites, [corner x, y, point x, y]. Their order is for ever. */
export interface HaritaVerisi {
  kara: number[][];
  bozkir?: number[][];
  hucre: [x: number, y: number, cx: number, cy: number][];
  hucreKm: number;
}

function ulke(ad: string, halkalar: number[][]): Ulke {
  const k: Kutu = { x0: Infinity, y0: Infinity, x1: -Infinity, y1: -Infinity };
  for (const h of halkalar)
    for (let i = 0; i < h.length; i += 2) {
      k.x0 = Math.min(k.x0, h[i]!);
      k.x1 = Math.max(k.x1, h[i]!);
      k.y0 = Math.min(k.y0, h[i + 1]!);
      k.y1 = Math.max(k.y1, h[i + 1]!);
    }
  const o: Nokta = [(k.x0 + k.x1) / 2, (k.y0 + k.y1) / 2];
  return { ad, il: 0, hs: halkalar.map((h) => Float32Array.from(h)), o, ...k };
}
export const ulkeler = ({ kara, bozkir }: HaritaVerisi): Ulke[] => [
  ulke("Türkiye", kara),
  ...(bozkir?.length ? [ulke("Bozkır", bozkir)] : []),
];
export const yerler = ({ hucre, hucreKm: s }: HaritaVerisi): Yer[] =>
  hucre.map(([x, y, cx, cy], i) => ({
    ad: `Bölge ${i + 1}`,
    il: 0,
    hs: [[x, y, x + s, y, x + s, y + s, x, y + s, x, y]],
    o: [cx, cy],
    x0: x,
    y0: y,
    x1: x + s,
    y1: y + s,
    us: false,
    sahip: null,
  }));

/** The place that a castle at this point belongs to, as its own copy at exactly this point. */
export const yerKopya = (yer: Yer, o: Nokta, kale: Partial<Yer>): Yer => ({
  ...yer,
  ...kale,
  o,
  us: true,
  kopya: true,
});

const kaleAlanlari = (k: HaritaKalesi, oyuncuNo: (id: number) => number) => ({
  sahip: k.id % 2 ? ("yesil" as const) : ("kirmizi" as const),
  kaleAd: k.ad || `Oyuncu ${oyuncuNo(k.id)}`,
  seviye: Math.max(1, Math.floor(Number(k.sv)) || 1),
  gercek: true as const,
  hesapId: k.id,
  resim: k.resim,
  ittifakKisa: k.ittifak,
  kalkanli: k.kalkanli,
  ikKorur: k.ikKorur,
  tatil: k.tatil,
  unvan: k.unvan,
  vip: k.vip,
  dt: Number(k.dt) || 0,
});
const ayni = <T extends object>(a: T, b: Partial<T>) =>
  Object.entries(b).every(([alan, deger]) => a[alan as keyof T] === deger);

interface KaleFarki {
  /** Anything to be drawn anew? */
  degisti: boolean;
  /** Castles that stand somewhere else now. */
  tasinan: { eski: Nokta; yeni: Nokta }[];
}
/**
 * Brings the players' castles in the place list up to the server's list. A castle that stays where it was keeps its record,
 * so that panels and marches that point to it stay valid.
 */
export function kaleleriKat(
  ilce: Yer[],
  kaleler: readonly HaritaKalesi[],
  oyuncuNo: (id: number) => number,
): KaleFarki {
  const eski = new Map(ilce.filter((y) => y.gercek).map((y) => [y.hesapId!, y]));
  const fark: KaleFarki = { degisti: eski.size !== kaleler.length, tasinan: [] };
  const izgara = noktaIzgara<Yer>(40);
  for (const y of ilce) if (!y.kopya) izgara.ekle(y.o, y);
  const yeni: Yer[] = [];
  for (const k of kaleler) {
    const o = koorDunya(Number(k.x), Number(k.y));
    const alanlar = kaleAlanlari(k, oyuncuNo);
    const vardi = eski.get(k.id);
    if (vardi?.o[0] === o[0] && vardi.o[1] === o[1]) {
      if (!ayni(vardi, alanlar)) {
        Object.assign(vardi, alanlar);
        fark.degisti = true;
      }
      yeni.push(vardi);
      continue;
    }
    const yer = izgara.enYakin(...o)?.v;
    if (!yer) continue;
    fark.degisti = true;
    if (vardi) fark.tasinan.push({ eski: vardi.o, yeni: o });
    yeni.push(yerKopya(yer, o, alanlar));
  }
  yenile(ilce, [...ilce.filter((y) => !y.gercek), ...yeni]);
  return fark;
}
