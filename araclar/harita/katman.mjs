// What the painter of the ground lays over one another: land masks, coast, tone and the masks of sand, snow and tundra.
import { DUNYA, izdusum, SINIF } from "./dunya.mjs";
import { gurultu } from "./gurultu.mjs";
import { bulanik, kutu, okur, uzaklik } from "./olcek.mjs";
import { buyukGoller, kenaraPay, parcaUzakligi, sirt } from "./sinif.mjs";
import { ortu } from "./tarama.mjs";

const DUNYA_KUTUSU = [-9591, -8307, 12849, 3405];
/** Turkey and its neighbours, in finer layers. */
const YAKIN_KUTUSU = [1475, -5260, 4496, -3227.5];

const YURT_KUTUSU = [2079.3787351661995, -4876.27036734694, 3933.197510676405, -3717.6336326530613];

const sikistir = (v, a = 0, b = 1) => Math.max(a, Math.min(b, v));
const yumusak = (v) => v * v * (3 - 2 * v);
/** 0 where v is a, 1 where it is b, smooth between. */
const gecis = (v, a, b) => yumusak(sikistir((v - a) / (b - a)));

/** Share of land in every cell. */
function karaPayi({ kara, goller }, k) {
  const pay = ortu(kara.flat(), k);
  ortu(buyukGoller(goller).flat(), k).forEach((su, i) => {
    pay[i] *= 1 - su;
  });
  return pay;
}

/** The camera looks along the ground and squashes it to a third: what is stretched as much looks round. */
const YATIK = 0.4;
/** Turned against the axes, along which noise of a grid runs visibly. */
const desen = (x, y, km) => gurultu((0.8 * x - 0.6 * y * YATIK) / km + 5, (0.6 * x + 0.8 * y * YATIK) / km);

/** Straits narrower than the finest layer can hold, as [longitude, latitude]: a ship passes there, so water shows. */
const BOGAZLAR = [
  [29.15, 41.25],
  [29.06, 41.12],
  [29.05, 41.06],
  [28.99, 40.98],
].map(izdusum);
const BOGAZ_EN = 1.6;
function bogaz(x, y) {
  if (Math.abs(x - BOGAZLAR[1][0]) > 40 || Math.abs(y - BOGAZLAR[1][1]) > 40) return Infinity;
  return Math.min(...BOGAZLAR.slice(1).map((b, i) => parcaUzakligi(x, y, BOGAZLAR[i], b))) - BOGAZ_EN;
}

/** Distance to the coast in km, below zero at sea. Coasts of open data are straight between their points: here they wind a little. */
function kiyiUzakligi(pay, k) {
  const { en, boy, adim } = k;
  const [ice, disa] = [uzaklik(pay, en, boy, (p) => p < 0.5), uzaklik(pay, en, boy, (p) => p >= 0.5)];
  // Half a cell more where the coast cuts a cell: the line does not run in steps.
  const duz = okur(
    bulanik(
      ice.map((d, i) => (d - disa[i]) * adim),
      en,
      boy,
      1,
    ),
    k,
  );
  return (x, y) => {
    const d = duz(x + 4 * (desen(x, y, 9) - 0.5), y + 8 * (desen(y, x, 9) - 0.5));
    return Math.min(d, kenaraPay(x, y) * DUNYA.adim, bogaz(x, y));
  };
}

/** What a class looks like from afar, and how much of it lies over the painted ground. */
const TON = {
  [SINIF.kar]: [232, 242, 252, 0.34],
  [SINIF.kaya]: [150, 134, 92, 0.44],
  [SINIF.orman]: [52, 134, 52, 0.42],
  [SINIF.cayir]: [132, 192, 72, 0.36],
  [SINIF.kurak]: [226, 192, 92, 0.46],
  [SINIF.sikOrman]: [24, 100, 54, 0.5],
  [SINIF.kum]: [244, 206, 128, 0.32],
  [SINIF.tundra]: [158, 176, 136, 0.34],
};
/** The classes melt into one another over some 20 km; weights keep the sea from thinning them. */
function tonlar(siniflar) {
  const { en, boy } = DUNYA;
  const duzlem = (i) =>
    okur(
      bulanik(
        Float32Array.from(siniflar, (s) => (s ? (TON[s][i] ?? 1) : 0)),
        en,
        boy,
        2,
      ),
      DUNYA,
    );
  const [r, g, b, opak, agirlik] = [0, 1, 2, 3, 4].map(duzlem);
  return (x, y) => {
    const w = agirlik(x, y);
    return w ? [r(x, y) / w, g(x, y) / w, b(x, y) / w, opak(x, y) / w] : [132, 192, 72, 0.36]; // islands smaller than a cell
  };
}

/** Soft hills everywhere, ridges in the mountain ranges. */
function yukseklik(x, y) {
  const s = yumusak(sikistir(sirt(x + 40 * (desen(x, y, 50) - 0.5), y + 80 * (desen(y, x, 50) - 0.5))));
  const kirik = 1 - Math.abs(2 * desen(x, y, 30) - 1);
  return 0.35 * desen(x, y, 44) + s * 1.5 * kirik * kirik;
}

const karistir = (a, b, t) => a.map((v, i) => v + (b[i] - v) * t);

/** Over the finished land: what grows there, light from the upper left on the hills, sand along the coast. */
function ton(siniftan, k, kiyi, kumsal) {
  const { x0, y0, adim, adimY, en, boy } = k;
  const h = new Float32Array(en * boy);
  for (let j = 0; j < boy; j++)
    for (let i = 0; i < en; i++) h[j * en + i] = yukseklik(x0 + (i + 0.5) * adim, y0 + (j + 0.5) * adimY);
  const isik = (i, j) => {
    const al = (u, v) => h[sikistir(v, 0, boy - 1) * en + sikistir(u, 0, en - 1)];
    return (al(i + 1, j) - al(i - 1, j) + (al(i, j + 1) - al(i, j - 1)) / YATIK / 2) / adim;
  };
  return (x, y, i, j) => {
    const d = kiyi(x, y);
    const kara = gecis(d, -0.5 * adim, 0.3 * adim);
    if (!kara) return [0, 0, 0, 0];
    const kayma = 14 * (desen(x, y, 20) - 0.5);
    const [r, g, b, opak] = siniftan(x + kayma, y + 2 * kayma);
    const e = isik(i, j) * 3.6 + 0.7 * (desen(x, y, 16) - 0.5);
    const renk = karistir([r, g, b], e > 0 ? [238, 238, 150] : [20, 74, 44], Math.min(0.6, Math.abs(e)));
    const kum = gecis(d, 2.2 * adim, 0);
    return [...karistir(renk, [250, 226, 160], kum), kara * (opak + (kumsal - opak) * kum)];
  };
}

/** Under the land: a band of shallow water, lightest at the beach. */
function sigSu(x, y, kiyi) {
  const d = -kiyi(x, y) + 5 * (desen(x, y, 22) - 0.5);
  if (d > 22) return [0, 0, 0, 0];
  return [...karistir([104, 208, 246], [146, 234, 242], gecis(d, 8, 0)), 0.9 * gecis(d, 22, 1)];
}

function boyali({ x0, y0, adim, adimY, en, boy }, renk) {
  const data = Buffer.alloc(en * boy * 4);
  for (let j = 0, o = 0; j < boy; j++)
    for (let i = 0; i < en; i++, o += 4) {
      const [r, g, b, a] = renk(x0 + (i + 0.5) * adim, y0 + (j + 0.5) * adimY, i, j);
      data[o] = r;
      data[o + 1] = g;
      data[o + 2] = b;
      data[o + 3] = Math.round(a * 255);
    }
  return { data, en, boy };
}
/** Only the opacity of a mask counts. */
const maske = (k, pay) => boyali(k, (x, y) => [0, 0, 0, pay(x, y)]);

/** The flat map of Turkey that stands there until the painted ground is ready; it runs out into the page's colour. */
function duzHarita(siniftan, kiyi) {
  const k = kutu(YURT_KUTUSU, 2400, 1500);
  const tonu = ton(siniftan, k, kiyi, 0.8);
  return boyali(k, (x, y, i, j) => {
    let renk = [80, 184, 238];
    const [r, g, b, a] = sigSu(x, y, kiyi);
    renk = karistir(renk, [r, g, b], a);
    renk = karistir(renk, [118, 190, 58], gecis(kiyi(x, y), -0.7, 0.7));
    const [tr, tg, tb, ta] = tonu(x, y, i, j);
    renk = karistir(renk, [tr, tg, tb], ta);
    const kenar = Math.min(i, j, k.en - 1 - i, k.boy - 1 - j);
    return [...karistir([11, 44, 82], renk, gecis(kenar, 0, 160)), 1];
  });
}

/** The classes as a picture, for a browser that cannot read the grid itself: the red of a class tells it. */
const KIRMIZI = [40, 245, 130, 20, 90, 200, 8, 230, 165];
const RENK = [
  [90, 200],
  [245, 250],
  [120, 110],
  [90, 30],
  [170, 60],
  [170, 90],
  [50, 16],
  [205, 140],
  [175, 150],
];
export function sinifResmi(siniflar) {
  const data = Buffer.alloc(siniflar.length * 3);
  for (const [i, s] of siniflar.entries()) data.set([KIRMIZI[s], ...RENK[s]], 3 * i);
  return data;
}

/** All layers by file name, as RGBA. */
export function katmanlar(kaynak, siniflar) {
  const siniftan = tonlar(siniflar);
  const dunya = kutu(DUNYA_KUTUSU, DUNYA.en, DUNYA.boy);
  const dunyaKiyi = kiyiUzakligi(karaPayi(kaynak, dunya), dunya);
  const yakin = kutu(YAKIN_KUTUSU, 3021, 2033);
  const PAY = 48; // the shallows of a coast just outside reach into the box
  const { x0, y0, adim, adimY, en, boy } = yakin;
  const genis = { x0: x0 - PAY * adim, y0: y0 - PAY * adimY, adim, adimY, en: en + 2 * PAY, boy: boy + 2 * PAY };
  const yakinKiyi = kiyiUzakligi(karaPayi(kaynak, genis), genis);

  const dunyaTon = kutu(DUNYA_KUTUSU, 1870, 976);
  const yakinTon = kutu(YAKIN_KUTUSU, 1511, 1017);
  const doku = kutu(DUNYA_KUTUSU, 1247, 651);
  const dokular = [SINIF.kum, SINIF.kar, SINIF.tundra].map((sinif) => {
    const pay = okur(
      bulanik(
        Float32Array.from(siniflar, (s) => +(s === sinif)),
        DUNYA.en,
        DUNYA.boy,
        2,
      ),
      DUNYA,
    );
    return [`k-doku-${sinif}`, maske(doku, (x, y) => gecis(pay(x, y), 0.15, 0.8))];
  });
  return {
    zemin: duzHarita(siniftan, yakinKiyi),
    "k-kara": maske(dunya, (x, y) => gecis(dunyaKiyi(x, y), -4, 4)),
    "k-kiyi": boyali(dunyaTon, (x, y) => sigSu(x, y, dunyaKiyi)),
    "k-ton": boyali(dunyaTon, ton(siniftan, dunyaTon, dunyaKiyi, 0.45)),
    ...Object.fromEntries(dokular),
    "k-tr-kara": maske(yakin, (x, y) => gecis(yakinKiyi(x, y), -0.7, 0.7)),
    "k-tr-kiyi": boyali(yakinTon, (x, y) => sigSu(x, y, yakinKiyi)),
    "k-tr-ton": boyali(yakinTon, ton(siniftan, yakinTon, yakinKiyi, 0.8)),
  };
}
