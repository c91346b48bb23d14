// Cuts the figures of a sprite sheet out of its plain ground. Works on flat arrays of pixels; it knows no page, so a
// worker and the tools that prepare the pictures use it too.

export interface Kesik {
  kx: number;
  ky: number;
  w: number;
  h: number;
  /** Pixels of the figure itself. */
  alan: number;
  /** w × h pixels of four bytes: the figure opaque, the rest clear. */
  piksel: Uint8ClampedArray<ArrayBuffer>;
}

/** Neighbouring background pixels differ by no more than this in luminance. */
const ADIM = 5;
/** Furthest distance of each channel from the corners' colour. */
const KOSE_FARKI = 10;
const CEP_PIKSEL = 40;
const CEP_PAY = 0.45;

const BILINMEZ = 0;
const ZEMIN = 1;
const BAKILDI = 2;

/** The n largest figures of a sheet, ordered by their left edge. */
export function figurleriKes(p: Uint8ClampedArray, en: number, boy: number, n: number): Kesik[] {
  const toplam = en * boy;
  const parlaklik = new Uint8Array(toplam);
  for (let i = 0, q = 0; i < toplam; i++, q += 4) parlaklik[i] = (2 * p[q]! + 5 * p[q + 1]! + p[q + 2]!) >> 3;

  const koseler = [0, en - 1, toplam - en, toplam - 1];
  const koseOrtasi = (deger: (i: number) => number) => koseler.reduce((t, i) => t + deger(i), 0) >> 2;
  const lc = koseOrtasi((i) => parlaklik[i]!);
  const [kr, kg, kb] = [0, 1, 2].map((k) => koseOrtasi((i) => p[4 * i + k]!)) as [number, number, number];

  const gri = (i: number): boolean => {
    const l = parlaklik[i]!;
    if (l <= lc - 95 || l >= lc + 14) return false;
    const [r, g, b] = [p[4 * i]!, p[4 * i + 1]!, p[4 * i + 2]!];
    return Math.max(r, g, b) - Math.min(r, g, b) < 16;
  };
  const koseRengi = (i: number): boolean =>
    Math.abs(p[4 * i]! - kr) < KOSE_FARKI &&
    Math.abs(p[4 * i + 1]! - kg) < KOSE_FARKI &&
    Math.abs(p[4 * i + 2]! - kb) < KOSE_FARKI;
  const sizar = (i: number, l: number): boolean => Math.abs(parlaklik[i]! - l) <= ADIM && gri(i);

  const durum = new Uint8Array(toplam);
  const kuyruk = new Int32Array(toplam);
  let son = 0;
  /** Grows what lies in the queue from `bas` on, over the four side neighbours. */
  const buyut = (bas: number, katilir: (komsu: number, l: number) => boolean, isaret: number): void => {
    for (let k = bas; k < son; k++) {
      const i = kuyruk[k]!;
      const x = i % en;
      const l = parlaklik[i]!;
      for (const komsu of [x > 0 ? i - 1 : -1, x < en - 1 ? i + 1 : -1, i - en, i + en]) {
        if (komsu < 0 || komsu >= toplam || durum[komsu] !== BILINMEZ || !katilir(komsu, l)) continue;
        durum[komsu] = isaret;
        kuyruk[son++] = komsu;
      }
    }
  };

  // The ground: from the edge inwards, as long as it stays grey and changes gently.
  const kenar = (i: number): void => {
    if (durum[i]) return;
    durum[i] = ZEMIN;
    kuyruk[son++] = i;
  };
  for (let x = 0; x < en; x++) {
    kenar(x);
    kenar(toplam - en + x);
  }
  for (let y = 0; y < boy; y++) {
    kenar(y * en);
    kenar(y * en + en - 1);
  }
  buyut(0, sizar, ZEMIN);

  // Pockets: ground that a figure encloses, such as the inside of a ring.
  const taban = son;
  for (let i = 0; i < toplam; i++) {
    if (durum[i] !== BILINMEZ || !koseRengi(i)) continue;
    son = taban;
    durum[i] = BAKILDI;
    kuyruk[son++] = i;
    buyut(taban, (komsu, l) => koseRengi(komsu) || sizar(komsu, l), BAKILDI);
    let uyan = 0;
    for (let k = taban; k < son; k++) if (koseRengi(kuyruk[k]!)) uyan++;
    if (uyan >= CEP_PIKSEL && uyan > CEP_PAY * (son - taban))
      for (let k = taban; k < son; k++) durum[kuyruk[k]!] = ZEMIN;
  }

  // What is left falls apart into figures.
  const etiket = new Int32Array(toplam);
  const bulunan: { no: number; x0: number; y0: number; x1: number; y1: number; alan: number }[] = [];
  for (let i = 0; i < toplam; i++) {
    if (durum[i] === ZEMIN || etiket[i]) continue;
    const f = { no: bulunan.length + 1, x0: en, y0: boy, x1: 0, y1: 0, alan: 0 };
    let tepe = 0;
    etiket[i] = f.no;
    kuyruk[tepe++] = i;
    while (tepe) {
      const j = kuyruk[--tepe]!;
      const x = j % en;
      const y = (j - x) / en;
      f.alan++;
      if (x < f.x0) f.x0 = x;
      if (x > f.x1) f.x1 = x;
      if (y < f.y0) f.y0 = y;
      if (y > f.y1) f.y1 = y;
      for (const komsu of [x > 0 ? j - 1 : -1, x < en - 1 ? j + 1 : -1, j - en, j + en]) {
        if (komsu < 0 || komsu >= toplam || durum[komsu] === ZEMIN || etiket[komsu]) continue;
        etiket[komsu] = f.no;
        kuyruk[tepe++] = komsu;
      }
    }
    bulunan.push(f);
  }
  return bulunan
    .sort((a, b) => b.alan - a.alan)
    .slice(0, n)
    .sort((a, b) => a.x0 - b.x0)
    .map(({ no, x0, y0, x1, y1, alan }) => {
      const w = x1 - x0 + 1;
      const h = y1 - y0 + 1;
      const piksel = new Uint8ClampedArray(w * h * 4);
      for (let y = 0; y < h; y++)
        for (let x = 0; x < w; x++) {
          const i = (y0 + y) * en + x0 + x;
          if (etiket[i] !== no) continue;
          const q = 4 * (y * w + x);
          piksel[q] = p[4 * i]!;
          piksel[q + 1] = p[4 * i + 1]!;
          piksel[q + 2] = p[4 * i + 2]!;
          piksel[q + 3] = 255;
        }
      return { kx: x0, ky: y0, w, h, alan, piksel };
    });
}

/** Tells two versions of a file apart: its length and a hash of evenly spread bytes. */
export function parmakIzi(b: Uint8Array): string {
  const adim = Math.max(1, b.length >> 13);
  let h = 2_166_136_261;
  for (let i = 0; i < b.length; i += adim) h = Math.imul(h ^ b[i]!, 16_777_619);
  return `${b.length}:${(h >>> 0).toString(36)}`;
}
