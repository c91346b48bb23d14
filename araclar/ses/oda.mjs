// Filters, the hall, and the last stage before the file. Everything works on Float32Array at HIZ samples a second.
export const HIZ = 44100;

const dB = (x) => 10 ** (x / 20);

/** One filter of second order, in place. Kinds: "alt" low-pass, "ust" high-pass, "tepe" bell, "raf" high shelf. */
export function suz(x, [tur, frekans, q = 0.7, kazanc = 0]) {
  const w = (2 * Math.PI * frekans) / HIZ;
  const c = Math.cos(w);
  const al = Math.sin(w) / (2 * q);
  const A = 10 ** (kazanc / 40);
  const k = 2 * Math.sqrt(A) * al;
  // biome-ignore format: a table
  const [b0, b1, b2, a0, a1, a2] = {
    alt: () => [(1 - c) / 2, 1 - c, (1 - c) / 2, 1 + al, -2 * c, 1 - al],
    ust: () => [(1 + c) / 2, -1 - c, (1 + c) / 2, 1 + al, -2 * c, 1 - al],
    tepe: () => [1 + al * A, -2 * c, 1 - al * A, 1 + al / A, -2 * c, 1 - al / A],
    raf: () => [A * (A + 1 + (A - 1) * c + k), -2 * A * (A - 1 + (A + 1) * c), A * (A + 1 + (A - 1) * c - k),
      A + 1 - (A - 1) * c + k, 2 * (A - 1 - (A + 1) * c), A + 1 - (A - 1) * c - k],
  }[tur]();
  let [x1, x2, y1, y2] = [0, 0, 0, 0];
  for (let i = 0; i < x.length; i++) {
    const v = x[i];
    const y = (b0 * v + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2) / a0;
    x2 = x1;
    x1 = v;
    y2 = y1;
    y1 = y;
    x[i] = y;
  }
  return x;
}

/** How loud a channel is where it plays at its strongest: lets the pieces give levels in dB that the ear would agree to. */
export function gurluk(kanallar) {
  const pencere = Math.round(0.4 * HIZ);
  const guc = new Float64Array(Math.ceil(kanallar[0].length / pencere));
  for (const k of kanallar) {
    const x = suz(suz(k.slice(), ["raf", 1700, 0.7, 4]), ["ust", 60, 0.5]);
    for (let i = 0; i < x.length; i++) guc[(i / pencere) | 0] += x[i] * x[i];
  }
  const enCok = guc.reduce((a, b) => Math.max(a, b), 0);
  const calan = guc.filter((g) => g > enCok * 1e-3).sort();
  return Math.sqrt((calan[Math.floor(calan.length * 0.75)] ?? 0) / pencere);
}

/** A hall: input smeared by four all-passes, then eight delays that feed each other and lose their highs on the way. */
export function oda([sol, sag], { sure = 2.4, koyu = 4200 } = {}) {
  const n = sol.length;
  const cikis = [new Float32Array(n), new Float32Array(n)];
  const GECIKME = [1531, 1777, 2053, 2311, 2647, 2957, 3313, 3671];
  const hat = GECIKME.map((g) => new Float32Array(g));
  const kayip = GECIKME.map((g) => 10 ** ((-3 * g) / (sure * HIZ)));
  const a = 1 - Math.exp((-2 * Math.PI * koyu) / HIZ);
  const alcak = new Float64Array(8);
  const dip = new Float64Array(8);
  const y = new Float64Array(8);
  const yer = new Int32Array(8);
  const yay = [142, 379, 107, 277, 151, 367, 113, 263].map((g) => ({ b: new Float32Array(g), i: 0 }));
  const gec = (h, x) => {
    const eski = h.b[h.i];
    const v = x + 0.62 * eski;
    h.b[h.i] = v;
    if (++h.i === h.b.length) h.i = 0;
    return eski - 0.62 * v;
  };
  const on = Math.round(0.018 * HIZ);
  for (let i = 0; i < n; i++) {
    let l = i >= on ? sol[i - on] : 0;
    let r = i >= on ? sag[i - on] : 0;
    for (let k = 0; k < 4; k++) {
      l = gec(yay[k], l);
      r = gec(yay[k + 4], r);
    }
    let toplam = 0;
    for (let k = 0; k < 8; k++) {
      alcak[k] += a * (hat[k][yer[k]] - alcak[k]);
      dip[k] += 0.004 * (alcak[k] - dip[k]);
      y[k] = (alcak[k] - 0.25 * dip[k]) * kayip[k];
      toplam += y[k];
    }
    toplam *= 0.25;
    for (let k = 0; k < 8; k++) {
      hat[k][yer[k]] = y[k] - toplam + (k % 2 ? r : l) * 0.5;
      if (++yer[k] === GECIKME[k]) yer[k] = 0;
    }
    // The smeared input itself stands for the first walls.
    cikis[0][i] = 0.35 * l + y[0] - y[2] + y[4] - y[6] + 0.3 * (y[1] - y[5]);
    cikis[1][i] = 0.35 * r + y[1] - y[3] + y[5] - y[7] + 0.3 * (y[2] - y[6]);
  }
  return cikis;
}

/** Holds the peaks under a ceiling: looks 5 ms ahead, lets go slowly. Returns the deepest cut in dB. */
export function sinirla(kanallar, tavan = dB(-2)) {
  const n = kanallar[0].length;
  const ileri = Math.round(0.005 * HIZ);
  const geri = Math.exp(-1 / (0.18 * HIZ));
  const gerek = new Float32Array(n).fill(1);
  for (let i = 0; i < n; i++) {
    let tepe = 0;
    for (const k of kanallar) tepe = Math.max(tepe, Math.abs(k[i]));
    if (tepe > tavan) gerek[i] = tavan / tepe;
  }
  // The smallest gain of the next 5 ms, released slowly, then averaged over the same 5 ms: smooth, and never late.
  const kuyruk = new Int32Array(n + 1);
  let [b, s] = [0, 0];
  const zarf = new Float32Array(n);
  let g = 1;
  for (let i = 0; i < n + ileri; i++) {
    if (i < n) {
      while (s > b && gerek[kuyruk[s - 1]] >= gerek[i]) s--;
      kuyruk[s++] = i;
    }
    const simdi = i - ileri;
    if (simdi < 0) continue;
    while (kuyruk[b] < simdi) b++;
    const hedef = gerek[kuyruk[b]];
    g = Math.min(hedef, 1 - (1 - g) * geri);
    zarf[simdi] = g;
  }
  let toplam = ileri * zarf[0];
  let enAz = 1;
  for (let i = 0; i < n; i++) {
    toplam += zarf[i] - (i >= ileri ? zarf[i - ileri] : zarf[0]);
    const o = toplam / ileri;
    enAz = Math.min(enAz, o);
    for (const k of kanallar) k[i] *= o;
  }
  return 20 * Math.log10(enAz);
}
