// The siege scene: who attacks the wall. The code plays these frames at fixed moments: blows and shots must fall on theirs.
import { hucrede, serit } from "../serit.mjs";

const soft = (u) => (u <= 0 ? 0 : u >= 1 ? 1 : u * u * (3 - 2 * u));
/** 0 before a, 1 between b and c, 0 after d. */
const dalga = (k, a, b, c, d) => soft((k - a) / (b - a)) * (1 - soft((k - c) / (d - c)));
/** Flies on the spot while it spits fire. */
const ari = (t) => ({ model: "troop", args: { code: "ari", t, steady: 1, look: 0.1 }, yaw: -18, elev: 18 });
const hucre = { n: 24, en: 128, boy: 128, sutun: 8, ayak: 0.96, gecis: 16, quality: 88 };

/** Walks through frames 0-11, rams with frames 12 and 13, then steps back to where it began. */
const gergedan = (_, k) => {
  const vurus = dalga(k, 10.5, 12, 13, 17);
  return { model: "charge", args: { t: k < 13 ? (k % 12) / 12 : (24 - k) / 12, hit: vurus, toss: dalga(k, 12, 13.2, 13.6, 18) }, yaw: -18, elev: 18 };
};
/** Stands at frame 0, looses its arrow at frame 12. */
const okcu = (_, k) => ({
  model: "troop",
  args: { code: "okcu", raise: dalga(k, 0, 5, 16, 23), draw: k < 12 ? soft((k - 3) / 5) : 0, arrow: k > 6 && k < 12 ? 1 : 0 },
  yaw: -18,
  elev: 18,
});
/** From behind, from the front, and in between; those who kneel also from the side. */
const YONLER = [90, -90, 45, -54];
/** Moments of the shot that tell it: bow lowered, raised, drawn twice, loosed, and sinking again. */
const ANLAR = [0, 4, 8, 11, 14, 20];
/** Troopers who are not seen from the side, archers on one knee and their standard, all three quarters as large. A row holds two views. */
async function yonler(a) {
  const olcek = async (kare, orta) => 0.75 * (await hucrede(a, { ...hucre, kare, orta })).olcek;
  const [ppu, ram, kanat] = [await olcek(okcu, 1), await olcek(gergedan), await olcek(ari)];
  const diz = (yaw) => ANLAR.map((k) => ({ ...okcu(0, k), yaw, ppu }));
  const cokuk = (yaw) => diz(yaw).map(({ args, ...is }) => ({ ...is, args: { ...args, kneel: 1, raise: 0.4 + 0.6 * args.raise } }));
  const isler = [
    ...YONLER.map(diz),
    ...[-18, ...YONLER].map(cokuk),
    ANLAR.map((_, k) => ({ model: "colours", args: { t: k / 6 }, elev: 18, ppu })),
    ...YONLER.map((yaw) => ANLAR.map((_, k) => ({ ...gergedan(0, 2 * k), yaw, ppu: ram }))),
    ...YONLER.map((yaw) => ANLAR.map((_, k) => ({ ...ari(k / 6), yaw, ppu: kanat }))),
  ].flat();
  const [w, h, sutun] = [104, 112, 12];
  const hucreler = await a.all(isler, async (is, i) => [await a.png(await a.draw({ ...is, w, h, foot: [w / 2, 0.9 * h], n: 12 })), i % sutun, Math.floor(i / sutun)]);
  await a.save(a.grid(hucreler, w, h, sutun, isler.length / sutun), "saldiri-yonler.webp", { quality: 84, alphaQuality: 90, effort: 6 });
}
/** Two blows with both fists: at frame 11, and harder at frame 26. */
const brenvald = (_, k) => {
  const [bir, iki] = [dalga(k, 8, 11, 13, 19), dalga(k, 22, 26, 30, 38)];
  const up = Math.max(dalga(k, 0, 7, 12, 14), dalga(k, 14, 20, 27, 30));
  return { model: "troop", args: { code: "brenvald", t: 0.1, blow: { up, down: Math.max(bir, iki), lean: Math.max(bir * 0.42, iki * 0.52) - up * 0.16 * (1 - Math.max(bir, iki)) } }, yaw: -18, elev: 18 };
};

export default {
  "saldiri-gergedan": (a) => serit(a, "saldiri-gergedan.webp", { ...hucre, kare: gergedan }),
  "saldiri-okcu": (a) => serit(a, "saldiri-okcu.webp", { ...hucre, kare: okcu, orta: 1 }),
  "saldiri-yonler": yonler,
  "saldiri-ari": (a) => serit(a, "saldiri-ari.webp", { ...hucre, kare: ari }),
  "saldiri-brenvald": (a) => serit(a, "saldiri-brenvald.webp", { ...hucre, kare: brenvald, n: 40, en: 256, boy: 256, orta: 1, gecis: 10, quality: 84 }),
};
