// Fields of numbers over a box of the world, and how they are smoothed, measured and read between their cells.

/** { x0, y0, adim, adimY, en, boy } for a picture of en × boy pixels over the box [x0, y0, x1, y1]. */
export const kutu = ([x0, y0, x1, y1], en, boy) => ({ x0, y0, adim: (x1 - x0) / en, adimY: (y1 - y0) / boy, en, boy });

/** Reads a field at any point, bilinear between cell centres; beyond its edge the last cell goes on. */
export function okur(alan, { x0, y0, adim, adimY = adim, en, boy }) {
  return (x, y) => {
    const u = Math.max(0, Math.min(en - 1.001, (x - x0) / adim - 0.5));
    const v = Math.max(0, Math.min(boy - 1.001, (y - y0) / adimY - 0.5));
    const [i, j] = [u | 0, v | 0];
    const [a, b, k] = [u - i, v - j, j * en + i];
    return (alan[k] * (1 - a) + alan[k + 1] * a) * (1 - b) + (alan[k + en] * (1 - a) + alan[k + en + 1] * a) * b;
  };
}

function kutuBulanik(kaynak, hedef, en, boy, r, adim, satir) {
  for (let j = 0; j < boy; j++) {
    const bas = j * satir;
    const al = (i) => kaynak[bas + Math.max(0, Math.min(en - 1, i)) * adim];
    let toplam = 0;
    for (let i = -r; i <= r; i++) toplam += al(i);
    for (let i = 0; i < en; i++) {
      hedef[bas + i * adim] = toplam / (2 * r + 1);
      toplam += al(i + r + 1) - al(i - r);
    }
  }
}
/** Two box passes each way: near enough to a Gaussian of r cells. */
export function bulanik(alan, en, boy, r) {
  const [a, b] = [Float32Array.from(alan), new Float32Array(alan.length)];
  for (let tur = 0; tur < 2; tur++) {
    kutuBulanik(a, b, en, boy, r, 1, en);
    kutuBulanik(b, a, boy, en, r, en, 1);
  }
  return a;
}

/** One line of squared distances: the lower envelope of a parabola over every cell. */
function zarf(f, n, adim, bas, d, v, z) {
  let k = 0;
  v[0] = 0;
  z[0] = -Infinity;
  z[1] = Infinity;
  const deger = (q) => f[bas + q * adim] + q * q;
  for (let q = 1; q < n; q++) {
    let s = (deger(q) - deger(v[k])) / (2 * q - 2 * v[k]);
    while (s <= z[k]) {
      k--;
      s = (deger(q) - deger(v[k])) / (2 * q - 2 * v[k]);
    }
    v[++k] = q;
    z[k] = s;
    z[k + 1] = Infinity;
  }
  k = 0;
  for (let q = 0; q < n; q++) {
    while (z[k + 1] < q) k++;
    d[q] = (q - v[k]) ** 2 + f[bas + v[k] * adim];
  }
  for (let q = 0; q < n; q++) f[bas + q * adim] = d[q];
}
/** Distance in cells from every cell to the nearest one that `dolu` accepts. */
export function uzaklik(alan, en, boy, dolu) {
  const f = Float64Array.from(alan, (a) => (dolu(a) ? 0 : 1e9));
  const n = Math.max(en, boy);
  const [d, v, z] = [new Float64Array(n), new Int32Array(n), new Float64Array(n + 1)];
  for (let x = 0; x < en; x++) zarf(f, boy, en, x, d, v, z);
  for (let y = 0; y < boy; y++) zarf(f, en, 1, y * en, d, v, z);
  return Float32Array.from(f, Math.sqrt);
}
