// The instruments. Three kinds of sound make all of them: a plucked string, a line (wind, bow, voices: one breath from
// note to note) and a struck skin or bell. Each entry of CALGI is a set of numbers for one of these kinds.
import { HIZ, suz } from "./oda.mjs";

const hz = (p) => 440 * 2 ** ((p - 69) / 12);
const TAU = 2 * Math.PI;

/** Adds a mono sound at a time and a place between left (-1) and right (1). */
function koy([sol, sag], ses, t, yer, guc = 1) {
  const bas = Math.max(0, Math.round(t * HIZ));
  const aci = ((yer + 1) * Math.PI) / 4;
  const [l, r] = [Math.cos(aci) * guc, Math.sin(aci) * guc];
  const son = Math.min(ses.length, sol.length - bas);
  for (let i = 0; i < son; i++) {
    sol[bas + i] += ses[i] * l;
    sag[bas + i] += ses[i] * r;
  }
}

// ---- plucked strings

/** One string: a period of a plucked shape runs round a delay that takes a little of its highs each time. */
function tel(f, uzun, v, o, rng) {
  const n = Math.round(uzun * HIZ);
  const cikis = new Float32Array(n);
  const s = o.sonuk * Math.min(1, (330 / f) ** 0.6); // high strings would lose their tone too soon
  const tam = HIZ / f - s;
  const N = Math.floor(tam - 0.3);
  const kesir = tam - N;
  const c = (1 - kesir) / (1 + kesir);
  const kayip = 10 ** (-3 / (f * o.sure * (220 / f) ** 0.3));
  const hat = new Float32Array(N);
  // A hard pluck is a bright one.
  const parlak = o.parlak * (0.45 + 0.75 * v);
  const harmonik = [];
  for (let h = 1; h * f < 13000 && h < 80; h++)
    harmonik.push((Math.sin(h * Math.PI * o.yer) / h ** 0.8) * Math.exp(-(h * f) / parlak));
  const esit = 0.5 / Math.hypot(...harmonik);
  harmonik.forEach((g, sira) => {
    const h = sira + 1;
    const faz = rng() * 0.5 + h * h * 0.35;
    for (let i = 0; i < N; i++) hat[i] += g * esit * Math.sin((TAU * h * i) / N + faz);
  });
  let [k, eski, ax, ay] = [0, hat[N - 1], 0, 0];
  for (let i = 0; i < n; i++) {
    const y = hat[k];
    cikis[i] = y;
    const lp = (1 - s) * y + s * eski;
    eski = y;
    const ap = c * lp + ax - c * ay;
    ax = lp;
    ay = ap;
    hat[k] = ap * kayip;
    if (++k === N) k = 0;
  }
  return cikis;
}

// Strings of one course are never equally strong, so their beating doesn't cancel the tone.
const PAY = [0.6, 0.35, 0.2];

function telli(notalar, o, rng, cikis) {
  const sira = [...notalar].sort((a, b) => a.t - b.t);
  sira.forEach((nota, no) => {
    // A melody string is stopped by its next note; open strings ring on a while.
    const uzun = nota.d + o.kuyruk;
    const ses = new Float32Array(Math.round(uzun * HIZ));
    for (let i = 0; i < o.tel; i++) {
      const cent = (i - (o.tel - 1) / 2) * o.akort + (rng() - 0.5) * 1.5;
      const bir = tel(hz(nota.p + cent / 100), uzun, nota.v, o, rng);
      const kay = Math.round((i * 0.0018 + rng() * 0.0008) * HIZ);
      for (let j = kay; j < ses.length; j++) ses[j] += bir[j - kay] * PAY[i];
    }
    // The plectrum itself: a short, soft tick.
    const tik = new Float32Array(500).map((_, i) => (rng() - 0.5) * Math.exp(-i / 70));
    suz(suz(tik, ["alt", 4500]), ["ust", 600]);
    for (let i = 0; i < Math.min(500, ses.length); i++) ses[i] += tik[i] * o.mizrap * nota.v;
    const sonme = Math.round(o.kuyruk * HIZ);
    const giris = 0.0015 * HIZ;
    for (let i = 0; i < giris; i++) ses[i] *= i / giris;
    for (let i = 1; i <= sonme; i++) ses[ses.length - i] *= (i / sonme) ** 1.6;
    const yer = o.konum + ((nota.p - 62) / 30) * o.genis;
    const sarkma = nota.sus || no === 0 ? 0 : (rng() - 0.5) * 0.012 + nota.ses * 0.014;
    koy(cikis, ses, nota.t + sarkma, Math.max(-0.9, Math.min(0.9, yer)), nota.v ** 1.3);
  });
}

// ---- lines

const BOY = 2048;
const tablolar = new Map();

/** One period of the instrument's tone at a pitch, in five steps from dull to bright. */
function tablo(o, p) {
  const anahtar = `${o.ad} ${p}`;
  if (tablolar.has(anahtar)) return tablolar.get(anahtar);
  const f = hz(p);
  const dizi = [0, 0.25, 0.5, 0.75, 1].map((b) => {
    const x = new Float32Array(BOY + 1);
    let guc = 0;
    for (let h = 1; h * f < 13000 && h < 100; h++) {
      const g = o.tayf(h, h * f, b);
      if (g < 1e-4) continue;
      guc += g * g;
      for (let i = 0; i <= BOY; i++) x[i] += g * Math.sin((TAU * h * i) / BOY + h * h * 0.7);
    }
    const olcek = 1 / Math.sqrt(guc);
    return x.map((y) => y * olcek);
  });
  tablolar.set(anahtar, dizi);
  return dizi;
}

// Pitch, strength and colour are steered once for so many samples.
const BLOK = 32;

/** One player of a line, from the first note to the last. */
function calan(notalar, o, rng, [sol, sag], kisi) {
  // The first player leads from the middle; equal players would cancel each other now and then.
  const yan = kisi ? ((kisi - 1) / Math.max(1, o.kisi - 2) - 0.5) * o.genis : 0;
  const yer = Math.max(-0.95, Math.min(0.95, o.konum + yan));
  const pay = kisi ? 0.55 : 1;
  const aci = ((yer + 1) * Math.PI) / 4;
  const [gl, gr] = [Math.cos(aci) * pay, Math.sin(aci) * pay];
  const akort = o.kisi > 1 ? (rng() - 0.5) * 2 * o.akort : 0;
  // Slow instruments begin before the beat, so that they are heard on it.
  const gec = (o.kisi > 1 ? rng() * 0.03 : 0.004) - Math.min(0.08, o.atak * 0.5);
  const titrek = o.titrek[0] * (0.93 + rng() * 0.14);
  const dt = BLOK / HIZ;
  const yumusak = (sn) => 1 - Math.exp(-dt / sn);
  let faz = rng();
  let vFaz = rng() * TAU;
  const dalga = rng() * TAU;
  let [no, p, g, gez, b0, b1, b2, b3] = [0, notalar[0].p, 0, 0, 0, 0, 0, 0];
  let basla = notalar[0].t;
  let bagli = false;
  const bitis = notalar.at(-1).t + notalar.at(-1).d + 6 * o.birak + 0.1;
  const ilk = Math.floor((Math.max(0, notalar[0].t - 0.1) * HIZ) / BLOK) * BLOK;
  const son = Math.min(sol.length - BLOK, bitis * HIZ);
  for (let i = ilk; i <= son; i += BLOK) {
    const t = i / HIZ - gec;
    while (no + 1 < notalar.length && t >= notalar[no + 1].t) {
      const eski = notalar[no++];
      basla = notalar[no].t;
      bagli = basla - (eski.t + eski.d) < 0.03;
      if (!bagli) p = notalar[no].p - o.kayma;
    }
    const nota = notalar[no];
    const gecen = t - basla;
    const calar = gecen >= 0 && gecen < nota.d;
    p += (nota.p - p) * yumusak(bagli ? o.bag : 0.03);
    // Long notes swell and die away a little, and each new note of a slur gives way for a moment.
    const x = Math.min(1, Math.max(0, gecen / nota.d));
    const nefes = o.surer
      ? 0.82 + 0.18 * Math.sin(0.9 * t + dalga)
      : nota.d > 0.7
        ? 0.82 + 0.25 * Math.sin(Math.PI * Math.min(1, x * 1.15))
        : 1;
    const hedef = calar ? nota.v * nefes * (bagli ? 1 - o.dil * Math.exp(-gecen / 0.035) : 1) : 0;
    const onceki = g;
    g += (hedef - g) * yumusak(hedef > g ? o.atak : o.birak);
    vFaz += TAU * titrek * dt;
    const acik = Math.min(1, Math.max(0, (gecen - 0.22) / 0.5));
    gez += (rng() - 0.5) * 0.012 - gez * 0.004;
    const f = hz(p + akort / 100 + gez * 0.5 + (Math.sin(vFaz) * o.titrek[1] * acik) / 100);
    const artis = f / HIZ;
    const b = Math.min(3.999, Math.max(0, (o.parlak[0] + o.parlak[1] * g + 0.05 * Math.sin(vFaz) * acik) * 4));
    const tab = tablo(o, Math.round(p / 2) * 2);
    const [A, B, k] = [tab[b | 0], tab[(b | 0) + 1], b % 1];
    // Breath is noise through a narrow band around the tone, strongest as the note starts.
    const uflek = o.nefes * (1 + 2.2 * Math.exp(-Math.max(0, gecen) / 0.05) * (bagli ? 0.25 : 1));
    const F = 2 * Math.sin((Math.PI * Math.min(f * 1.01, 5000)) / HIZ);
    for (let j = 0; j < BLOK; j++) {
      const yerel = faz * BOY;
      const n = yerel | 0;
      const r = yerel - n;
      let y = (A[n] + (A[n + 1] - A[n]) * r) * (1 - k) + (B[n] + (B[n + 1] - B[n]) * r) * k;
      if (o.nefes) {
        const gur = rng() - 0.5;
        b0 += F * b1;
        b1 += F * (gur - b0 - 0.22 * b1);
        b2 += 0.5 * (gur - b2);
        b3 += 0.05 * (b2 - b3);
        y += uflek * (b1 * 0.9 + (b2 - b3) * 0.4);
      }
      y *= onceki + ((g - onceki) * j) / BLOK;
      sol[i + j] += y * gl;
      sag[i + j] += y * gr;
      faz += artis;
      if (faz >= 1) faz -= 1;
    }
  }
}

function cizgi(notalar, o, rng, cikis) {
  for (const ses of new Set(notalar.map((n) => n.ses))) {
    const hat = [];
    for (const n of notalar.filter((x) => x.ses === ses).sort((a, b) => a.t - b.t)) {
      const son = hat.at(-1);
      // A pad keeps a note that two chords share.
      if (o.surer && son && son.p === n.p && n.t - son.t - son.d < 0.01) son.d += n.d;
      else hat.push({ ...n });
    }
    for (let k = 0; k < o.kisi; k++) calan(hat, o, rng, cikis, k);
  }
}

// ---- skins and bells

/** Partials that die away, a skin that relaxes after the blow, and a puff of noise. */
function vur(o, v, rng) {
  const n = Math.round(o.uzun * HIZ);
  const x = new Float32Array(n);
  const oran = 0.985 + rng() * 0.03;
  for (const [kat, guc, sure] of o.mod) {
    let faz = rng() * 0.6;
    const g = guc * (kat > 1.2 ? 0.45 + 0.6 * v : 1);
    for (let i = 0; i < n; i++) {
      const t = i / HIZ;
      if (t > sure * 1.3) break;
      faz += (TAU * o.f * kat * oran * (1 + o.duser * v * Math.exp(-t / 0.035))) / HIZ;
      x[i] += g * Math.sin(faz) * Math.exp((-6.9 * t) / sure);
    }
  }
  if (o.gurultu) {
    const [guc, alt, ust, sure] = o.gurultu;
    const g = new Float32Array(Math.round(sure * HIZ)).map(
      (_, i) => (rng() * 2 - 1) * Math.exp((-6.9 * i) / (sure * HIZ)),
    );
    suz(suz(g, ["ust", alt]), ["alt", ust]);
    for (let i = 0; i < Math.min(n, g.length); i++) x[i] += g[i] * guc * (0.4 + 0.8 * v);
  }
  const giris = (o.giris ?? 0.001) * HIZ;
  for (let i = 0; i < giris; i++) x[i] *= i / giris;
  for (let i = 1; i <= 400; i++) x[n - i] *= i / 400;
  return x;
}

function vurmali(notalar, o, rng, cikis) {
  for (const n of notalar) {
    const vurus = o.vurus[n.p];
    if (!vurus) throw new Error(`The drum "${o.ad}" has no stroke "${n.p}"`);
    const v = n.v * (0.93 + rng() * 0.12);
    koy(cikis, vur(vurus, v, rng), n.t + rng() * 0.007, o.konum + (vurus.yan ?? 0), v ** 1.4);
  }
}

function cinlayan(notalar, o, rng, cikis) {
  for (const n of notalar) {
    const ses = vur(
      { ...o, f: hz(n.p), uzun: o.sure + 0.1, duser: 0, mod: o.mod.map(([k, g, s]) => [k, g, s * o.sure]) },
      n.v,
      rng,
    );
    koy(cikis, ses, n.t + rng() * 0.008 + n.ses * 0.02, o.konum + (rng() - 0.5) * 0.35, n.v ** 1.3);
  }
}

// ---- the table

const can = (x, m, g) => Math.exp(-(((x - m) / g) ** 2));
// Partials: times the lowest, strength, how long they last.
// biome-ignore format: a table
const DERI = [
  [1, 1, 1], [1.59, 0.45, 0.6], [2.14, 0.25, 0.45], [2.3, 0.18, 0.4],
  [2.65, 0.12, 0.3], [2.92, 0.12, 0.25], [3.6, 0.14, 0.2], [4.9, 0.1, 0.13],
];
// A kettle rings nearly in tune: fifth, octave, tenth.
// biome-ignore format: a table
const KAZAN = [
  [1, 0.9, 1.6], [1.5, 0.65, 1.3], [1.99, 0.5, 1], [2.44, 0.3, 0.8],
  [2.9, 0.25, 0.6], [4.1, 0.18, 0.3], [5.3, 0.12, 0.2],
];
const deri = (sure, ust = 1) => DERI.map(([k, g, s]) => [k, k > 1 ? g * ust : g, s * sure]);

const TELLI = { cal: telli, kuyruk: 0.09, tel: 2, akort: 4, genis: 0, mizrap: 0.25, yer: 0.17 };
const YAYLI = {
  cal: cizgi,
  kisi: 5,
  akort: 8,
  genis: 1.3,
  titrek: [5.1, 13],
  atak: 0.11,
  birak: 0.16,
  bag: 0.016,
  dil: 0.22,
  kayma: 0.15,
  nefes: 0.04,
  parlak: [0.1, 0.6],
  tayf: (h, f, b) =>
    (1 / h ** 0.9) *
    Math.exp(-f / (1500 + 3600 * b)) *
    (0.55 + can(f, 480, 260) + 0.6 * can(f, 1100, 400) + 0.25 * can(f, 2600, 900)),
};

// biome-ignore format: a table
export const CALGI = {
  // Long-necked lute, pairs of steel strings, small pear-shaped body.
  saz: {
    ...TELLI, sure: 2.2, sonuk: 0.16, parlak: 4600, mizrap: 0.35,
    suzgec: [["tepe", 330, 1.2, 4], ["tepe", 720, 1.4, 2.5], ["raf", 6000, 0.7, -3], ["ust", 110]],
  },
  // Zither on the knees, three strings a note, open and ringing.
  kanun: {
    ...TELLI, tel: 3, akort: 3, sure: 2.8, sonuk: 0.18, parlak: 4600, kuyruk: 0.9, yer: 0.11, genis: 0.7,
    suzgec: [["tepe", 420, 1, 3], ["raf", 6000, 0.7, -3], ["ust", 140]],
  },
  // Short-necked lute with gut strings: the bass of the small band.
  ud: {
    ...TELLI, akort: 2, sure: 2.4, sonuk: 0.42, parlak: 1700, mizrap: 0.18, yer: 0.24, kuyruk: 0.25,
    suzgec: [["tepe", 120, 1, 3], ["tepe", 260, 1.2, 2], ["alt", 5500]],
  },
  arp: {
    ...TELLI, tel: 1, sure: 3.4, sonuk: 0.34, parlak: 2400, mizrap: 0.08, yer: 0.33, kuyruk: 1.3, genis: 0.6,
    suzgec: [["tepe", 240, 0.8, 2], ["alt", 8000], ["ust", 70]],
  },

  ney: {
    cal: cizgi, kisi: 1, akort: 0, genis: 0, titrek: [4.7, 20], atak: 0.07, birak: 0.11, bag: 0.025, dil: 0.18,
    kayma: 0.7, nefes: 0.42, parlak: [0.1, 0.65],
    tayf: (h, _f, b) => [0, 1, 0.3 + 0.25 * b, 0.16 + 0.26 * b, 0.04 + 0.12 * b, 0.03 + 0.08 * b, 0.01 + 0.04 * b, 0.02 * b][h] ?? 0,
    suzgec: [["ust", 180], ["alt", 6500]],
  },
  // Three-stringed fiddle, played alone.
  kemence: {
    ...YAYLI, kisi: 1, akort: 0, titrek: [5.4, 19], atak: 0.06, birak: 0.12, bag: 0.035, kayma: 0.35, nefes: 0.1,
    tayf: (h, f, b) => (1 / h ** 0.8) * Math.exp(-f / (1600 + 3000 * b)) * (0.4 + can(f, 520, 220) + 0.8 * can(f, 1250, 420)),
    suzgec: [["ust", 160], ["raf", 5000, 0.7, -3]],
  },
  yayli: { ...YAYLI, suzgec: [["ust", 90], ["raf", 6000, 0.7, -3]] },
  zemin: {
    ...YAYLI, surer: true, atak: 0.45, birak: 0.5, titrek: [4.6, 8], dil: 0, parlak: [0, 0.35],
    suzgec: [["ust", 110], ["alt", 7000]],
  },
  // Low strings, short and firm.
  cello: {
    ...YAYLI, kisi: 3, genis: 0.6, atak: 0.02, birak: 0.07, bag: 0.006, dil: 0.6, kayma: 0.05,
    suzgec: [["ust", 55], ["tepe", 240, 1, 3], ["alt", 6000]],
  },
  korno: {
    cal: cizgi, kisi: 3, akort: 5, genis: 0.6, titrek: [4.8, 5], atak: 0.055, birak: 0.12, bag: 0.012, dil: 0.35,
    kayma: 0.5, nefes: 0.015, parlak: [0, 0.85],
    tayf: (h, f, b) => h ** -0.45 * Math.exp(-f / (450 + 1900 * b)) * (0.5 + can(f, 420, 260)),
    suzgec: [["ust", 70], ["raf", 5000, 0.7, -3]],
  },
  // Voices on a dark "o".
  koro: {
    ...YAYLI, surer: true, kisi: 5, akort: 11, atak: 0.28, birak: 0.35, titrek: [5, 18], nefes: 0.1, dil: 0.1, parlak: [0.2, 0.4],
    tayf: (h, f, b) => (1 / h ** 0.7) * (can(f, 430, 190) + 0.5 * can(f, 820, 190) + (0.06 + 0.1 * b) * can(f, 2500, 500) + 0.05),
    suzgec: [["ust", 90], ["alt", 7000]],
  },

  can: {
    cal: cinlayan, sure: 2.6, mod: [[1, 1, 1], [2, 0.35, 0.7], [3.01, 0.22, 0.45], [4.17, 0.1, 0.25], [5.43, 0.05, 0.15]],
    giris: 0.002,
    suzgec: [["raf", 7000, 0.7, -4]],
  },

  // The big two-headed drum: mallet on one side, thin stick on the other.
  davul: {
    cal: vurmali,
    vurus: {
      D: { f: 74, duser: 0.3, uzun: 0.9, mod: deri(0.7, 1.5), gurultu: [0.8, 120, 1800, 0.08] },
      t: { f: 300, duser: 0.05, uzun: 0.2, yan: 0.25, mod: deri(0.12, 1.2), gurultu: [0.6, 800, 6000, 0.06] },
    },
    suzgec: [["ust", 45], ["alt", 9000]],
  },
  // Frame drum.
  bendir: {
    cal: vurmali,
    vurus: {
      D: { f: 98, duser: 0.2, uzun: 0.8, mod: deri(0.55, 1.1), gurultu: [0.35, 150, 2000, 0.1] },
      t: { f: 330, duser: 0.05, uzun: 0.3, yan: 0.15, mod: deri(0.16, 1.3), gurultu: [0.45, 800, 7000, 0.07] },
      k: { f: 380, duser: 0.05, uzun: 0.25, yan: -0.15, mod: deri(0.12, 1.3), gurultu: [0.35, 900, 7000, 0.05] },
    },
    suzgec: [["ust", 55], ["alt", 9000]],
  },
  // Goblet drum: dry and quick.
  darbuka: {
    cal: vurmali,
    vurus: {
      D: { f: 118, duser: 0.25, uzun: 0.45, mod: deri(0.32, 0.7), gurultu: [0.3, 150, 2500, 0.05] },
      t: { f: 520, duser: 0.03, uzun: 0.22, yan: 0.1, mod: deri(0.14, 1.1), gurultu: [0.45, 1000, 8000, 0.05] },
      k: { f: 450, duser: 0.03, uzun: 0.18, yan: -0.1, mod: deri(0.1, 1), gurultu: [0.35, 1000, 8000, 0.04] },
    },
    suzgec: [["ust", 60], ["raf", 6000, 0.7, -3]],
  },
  // Jingles of a tambourine: a breath of metal, kept far back.
  zil: {
    cal: vurmali,
    vurus: {
      z: {
        f: 3100, duser: 0, uzun: 0.25, giris: 0.004,
        mod: [[1, 0.3, 0.2], [1.37, 0.25, 0.17], [1.83, 0.2, 0.14]], gurultu: [0.8, 3500, 10000, 0.12],
      },
    },
    suzgec: [["alt", 10000]],
  },
  // Three kettledrums, on D, A and G.
  kos: {
    cal: vurmali,
    vurus: {
      D: { f: 73.4, duser: 0.06, uzun: 2, mod: KAZAN, gurultu: [0.6, 80, 1600, 0.07] },
      A: { f: 55, duser: 0.06, uzun: 2, mod: KAZAN, gurultu: [0.6, 80, 1600, 0.07] },
      G: { f: 49, duser: 0.06, uzun: 2, mod: KAZAN, gurultu: [0.6, 80, 1600, 0.07] },
    },
    suzgec: [["ust", 45], ["alt", 7000]],
  },
};
for (const [ad, c] of Object.entries(CALGI)) c.ad = ad;
