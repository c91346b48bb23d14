// The twelve sound effects, made of oscillators and noise: no files to load.

import { ardindan } from "../core/ardindan";
import { BV } from "../core/bv";
import { gorunur } from "../core/gorunur";
import { yayimla } from "../core/kanca";
import { depo } from "../core/yardimci";

const AYAR = "brenvald_efekt";
/** The switch of a device whose store fails: it holds until the screen changes. */
let elde: boolean | null = null;
const acikMi = () => elde ?? depo.oku(AYAR) === "1";

let baglam: AudioContext | undefined;
let salon: GainNode | undefined;
let sonSes = Number.NEGATIVE_INFINITY;
const EN_GEC = 400;

/** A gain that goes to the output, and a little of it through a hall. */
function oda(c: AudioContext): GainNode {
  if (salon) return salon;
  salon = c.createGain();
  salon.connect(c.destination);
  try {
    const n = Math.ceil(1.4 * c.sampleRate);
    const yanki = c.createBuffer(2, n, c.sampleRate);
    for (const kanal of [0, 1]) {
      const v = yanki.getChannelData(kanal);
      for (let k = 0; k < n; k++) v[k] = (2 * Math.random() - 1) * (1 - k / n) ** 3.2;
    }
    const evrisim = c.createConvolver();
    evrisim.buffer = yanki;
    const kazanc = c.createGain();
    kazanc.gain.value = 0.2;
    salon.connect(evrisim).connect(kazanc).connect(c.destination);
  } catch {}
  return salon;
}

/** Frequency, delay, length, peak, wave, end frequency. */
type Ton = [f: number, d: number, L: number, tepe: number, dalga?: OscillatorType, son?: number];

const EN_AZ = 0.0001; // exponential ramps can't reach 0

function zarf(g: AudioParam, d: number, yukseldi: number, tepe: number, son: number): void {
  g.setValueAtTime(EN_AZ, d);
  g.exponentialRampToValueAtTime(tepe, yukseldi);
  g.exponentialRampToValueAtTime(EN_AZ, son);
}
function ton(c: AudioContext, hedef: AudioNode, [f, d, L, tepe, dalga = "sine", son]: Ton): void {
  const t = c.currentTime + d;
  const o = c.createOscillator();
  const g = c.createGain();
  o.type = dalga;
  o.frequency.setValueAtTime(f, t);
  if (son) o.frequency.exponentialRampToValueAtTime(son, t + L);
  zarf(g.gain, t, t + 0.008, tepe, t + L);
  o.connect(g).connect(hedef);
  o.start(t);
  o.stop(t + L + 0.02);
}
const tonlar = (c: AudioContext, hedef: AudioNode, liste: readonly Ton[]) => {
  for (const t of liste) ton(c, hedef, t);
};

interface Hisirti {
  d?: number;
  L: number;
  sev: number;
  suzgec: BiquadFilterType;
  f: number;
  /** The filter glides here until the end. */
  son?: number;
  Q?: number;
  /** How loud sample x (0 to 1) is. */
  bicim: (x: number) => number;
}
function hisirti(c: AudioContext, hedef: AudioNode, h: Hisirti): void {
  const t = c.currentTime + (h.d ?? 0);
  const n = Math.ceil(c.sampleRate * h.L);
  const b = c.createBuffer(1, n, c.sampleRate);
  const v = b.getChannelData(0);
  for (let k = 0; k < n; k++) v[k] = (2 * Math.random() - 1) * h.bicim(k / n);
  const kaynak = c.createBufferSource();
  kaynak.buffer = b;
  const s = c.createBiquadFilter();
  s.type = h.suzgec;
  s.frequency.setValueAtTime(h.f, t);
  if (h.son) s.frequency.exponentialRampToValueAtTime(h.son, t + h.L);
  if (h.Q) s.Q.value = h.Q;
  const g = c.createGain();
  g.gain.value = h.sev;
  kaynak.connect(s).connect(g).connect(hedef);
  kaynak.start(t);
}
const sonen = (us: number) => (x: number) => (1 - x) ** us;

function nefesli(c: AudioContext, f: number, d: number, L: number, tepe: number): void {
  const t = c.currentTime + d;
  const s = c.createBiquadFilter();
  s.Q.value = 1.2;
  s.frequency.setValueAtTime(1.2 * f, t);
  s.frequency.linearRampToValueAtTime(4.5 * f, t + 0.12);
  s.frequency.exponentialRampToValueAtTime(2 * f, t + L);
  const g = c.createGain();
  g.gain.setValueAtTime(EN_AZ, t);
  g.gain.exponentialRampToValueAtTime(tepe, t + 0.07);
  g.gain.setValueAtTime(tepe, t + 0.7 * L);
  g.gain.exponentialRampToValueAtTime(EN_AZ, t + L);
  s.connect(g).connect(oda(c));
  for (const frekans of [f, 1.004 * f]) {
    const o = c.createOscillator();
    o.type = "sawtooth";
    o.frequency.value = frekans;
    o.connect(s);
    o.start(t);
    o.stop(t + L + 0.05);
  }
}

function cekic(c: AudioContext, d: number, f: number, v: number): void {
  tonlar(c, oda(c), [
    [0.5 * f, d, 0.13, 0.9 * v, "sine", 0.3 * f],
    [f, d, 0.32, 0.45 * v],
    [2.76 * f, d, 0.2, 0.22 * v],
    [5.4 * f, d, 0.12, 0.1 * v],
    [8.93 * f, d, 0.08, 0.04 * v],
  ]);
  hisirti(c, oda(c), { d, L: 0.025, sev: 1.1 * v, suzgec: "highpass", f: 2500, bicim: sonen(3) });
}
function davul(c: AudioContext, d: number, v: number): void {
  tonlar(c, oda(c), [
    [150, d, 0.45, v, "sine", 55],
    [92, d, 0.5, 0.55 * v, "triangle", 50],
  ]);
  hisirti(c, oda(c), { d, L: 0.16, sev: 0.55 * v, suzgec: "lowpass", f: 900, bicim: sonen(3) });
}

function kukre(c: AudioContext): void {
  const t = c.currentTime;
  const ana = c.createGain();
  ana.gain.setValueAtTime(EN_AZ, t);
  ana.gain.exponentialRampToValueAtTime(0.32, t + 0.12);
  ana.gain.setValueAtTime(0.32, t + 0.55);
  ana.gain.exponentialRampToValueAtTime(EN_AZ, t + 1.3);
  ana.connect(c.destination);
  const s = c.createBiquadFilter();
  s.frequency.setValueAtTime(1400, t);
  s.frequency.exponentialRampToValueAtTime(380, t + 1.3);
  s.connect(ana);
  const ses = c.createOscillator();
  ses.type = "sawtooth";
  ses.frequency.setValueAtTime(115, t);
  ses.frequency.exponentialRampToValueAtTime(62, t + 1.3);
  const sesG = c.createGain();
  sesG.gain.value = 0.55;
  ses.connect(sesG).connect(s);
  const titresim = c.createOscillator();
  titresim.frequency.value = 23;
  const derin = c.createGain();
  derin.gain.value = 0.45;
  titresim.connect(derin).connect(sesG.gain);
  const b = c.createBuffer(1, Math.ceil(1.3 * c.sampleRate), c.sampleRate);
  const v = b.getChannelData(0);
  for (let k = 0; k < v.length; k++) v[k] = 2 * Math.random() - 1;
  const gurultu = c.createBufferSource();
  gurultu.buffer = b;
  const gurultuG = c.createGain();
  gurultuG.gain.value = 0.5;
  gurultu.connect(gurultuG).connect(s);
  for (const k of [ses, titresim, gurultu]) {
    k.start(t);
    k.stop(t + 1.35);
  }
}

const EFEKT: Record<string, (c: AudioContext) => void> = {
  tik: (c) => ton(c, c.destination, [1500, 0, 0.05, 0.05, "triangle", 900]),
  para: (c) =>
    tonlar(c, c.destination, [
      [1318, 0, 0.16, 0.11],
      [1976, 0.07, 0.3, 0.11],
      [2637, 0.07, 0.22, 0.04],
    ]),
  bitti: (c) =>
    tonlar(c, c.destination, [
      [523, 0, 0.16, 0.12, "triangle"],
      [659, 0.13, 0.16, 0.12, "triangle"],
      [784, 0.26, 0.4, 0.13, "triangle"],
    ]),
  odul: (c) =>
    tonlar(c, c.destination, [
      ...[1047, 1319, 1568, 2093].map((f, i): Ton => [f, 0.07 * i, 0.3, 0.1]),
      [3136, 0.3, 0.5, 0.04],
    ]),
  kukreme: kukre,
  yumruk(c) {
    tonlar(c, c.destination, [
      [85, 0, 0.55, 0.6, "sine", 32],
      [160, 0, 0.16, 0.22, "square", 55],
    ]);
    const bicim = (x: number) => (1 - x) ** 1.8 * (Math.random() < 0.003 ? 3.5 : 1);
    hisirti(c, c.destination, { L: 0.9, sev: 0.4, suzgec: "lowpass", f: 2600, son: 500, bicim });
  },
  insaat(c) {
    cekic(c, 0, 640, 0.075);
    cekic(c, 0.3, 610, 0.065);
    cekic(c, 0.58, 660, 0.08);
  },
  insaatBitti(c) {
    cekic(c, 0, 700, 0.05);
    [523, 659, 784].forEach((f, n) => {
      tonlar(c, oda(c), [
        [f, 0.14 + 0.09 * n, 0.9, 0.045, "triangle"],
        [2 * f, 0.14 + 0.09 * n, 0.6, 0.012],
      ]);
    });
    tonlar(c, oda(c), [
      [1568, 0.45, 1, 0.018],
      [2093, 0.52, 0.9, 0.01],
    ]);
  },
  egitim(c) {
    davul(c, 0, 0.12);
    davul(c, 0.26, 0.095);
    const bicim = (x: number) => Math.sin(Math.PI * x) * (1 - 0.5 * x);
    hisirti(c, oda(c), { d: 0.5, L: 0.38, sev: 0.05, suzgec: "bandpass", f: 1600, son: 4800, Q: 5, bicim });
    tonlar(c, oda(c), [
      [3100, 0.823, 0.7, 0.015, "sine", 3020],
      [4650, 0.823, 0.45, 0.006],
    ]);
  },
  egitimBitti(c) {
    nefesli(c, 196, 0, 0.26, 0.045);
    nefesli(c, 262, 0.23, 0.65, 0.05);
    nefesli(c, 392, 0.23, 0.65, 0.018);
  },
  rehber: (c) =>
    tonlar(c, oda(c), [
      ...[1047, 1319, 1568, 2093].map((f, i): Ton => [f, 0.065 * i, 0.45, 0.06]),
      [3136, 0.28, 0.7, 0.02],
    ]),
  yarik(c) {
    tonlar(c, c.destination, [
      [95, 0, 0.45, 0.35, "sine", 38],
      [180, 0, 0.18, 0.12, "square", 60],
    ]);
    hisirti(c, c.destination, { L: 0.35, sev: 0.35, suzgec: "bandpass", f: 900, bicim: sonen(2) });
  },
};

function bvEfekt(ad: string): void {
  const efekt = Object.hasOwn(EFEKT, ad) ? EFEKT[ad] : undefined;
  if (!efekt || !acikMi() || !gorunur()) return;
  const simdi = performance.now();
  if (ad === "tik" && simdi - sonSes < 60) return;
  sonSes = simdi;
  try {
    baglam ??= new AudioContext();
    cal(baglam, efekt);
  } catch {}
}
/** Platforms hold sounds back before the first touch: what had to wait by then is silent, or all of it would sound at once. */
function cal(c: AudioContext, efekt: (c: AudioContext) => void): void {
  if (c.state === "running") {
    efekt(c);
    return;
  }
  const basi = performance.now();
  c.resume().then(
    () => {
      if (performance.now() - basi < EN_GEC) efekt(c);
    },
    () => {},
  );
}

function bvEfektAyar(): [string, () => void, boolean] {
  return [
    "Ses efektleri",
    () => {
      const ac = !acikMi();
      elde = depo.yaz(AYAR, ac ? "1" : "0") ? null : ac;
      bvEfekt("bitti"); // silent when they were just switched off
    },
    acikMi(),
  ];
}

declare global {
  interface Window {
    bvEfekt?: typeof bvEfekt;
    bvEfektAyar?: typeof bvEfektAyar;
  }
}

export function efektKur(): void {
  yayimla({ bvEfekt, bvEfektAyar });
  addEventListener(
    "pointerdown",
    (o) => {
      if ((o.target as Element).closest?.("button,a,.b,.sw,.bx,#yoldas,#minikale")) bvEfekt("tik");
    },
    true,
  );
  // An open sound device costs power, even when it is silent.
  document.addEventListener("visibilitychange", () => {
    if (!gorunur()) baglam?.suspend().catch(() => {});
  });
}

/** Sounds behind the rules that spend and reward; every caller of a rule gets them, also another rule. */
export function kuralSesKur(): void {
  ardindan(BV, "elmasHarca", (hata) => {
    if (hata === "") bvEfekt("para");
  });
  ardindan(BV, "gorevAl", (oldu) => {
    if (oldu) bvEfekt("odul");
  });
  ardindan(BV, "paketAl", (sonuc: unknown) => {
    if (sonuc === "" || sonuc === true) setTimeout(() => bvEfekt("odul"), 250);
  });
}
