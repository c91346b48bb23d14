// Everything that moves on the map, as sheets of equal frames: cut, measured and scaled here, so that a phone loads one file for a
// figure, in the size in which it draws it, and does nothing but copy.
import { createHash } from "node:crypto";
import { cpSync, existsSync, readFileSync, renameSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import sharp from "sharp";
import { yeniKlasor } from "../yerine-koy.mjs";
import { KABUK, kabuktan, OUT } from "./ortam.mjs";

const { figurleriKes } = await kabuktan("kes-piksel");

/** Frames side by side in a sheet, and how many sizes there are, each half as large as the one before. */
const SUTUN = 8;
const KADEME = 4;

/** A walker's frame is 4:3, that of broad wings 2:1; he fills its height to one in 21, stands on that line, and turns round this share of its width. */
const [ZEMIN, EKSEN] = [20 / 21, 4 / 7];

const YONLER = ["", "-yukari", "-asagi", "-capraz-yukari", "-capraz-asagi"];
/** Those that lift all feet from the ground in a step; the others are set back onto it. */
const SICRAYAN = new Set(["aslan", "kartal", "ayi", "brenvald6"]);
/** Walkers by their name and frame height. */
const YURUYEN = { aslan: 336, ayi: 336, boga: 336, kartal: 336, kurt: 336, brenvald6: 336, gozcu: 336, gergedan2: 168, at: 168, koc: 168 };

const ADIMLAR = Array.from({ length: 12 }, (_, i) => i + 1);
/** Frames that are ready: strips with so many of them, or one file for each. */
const SERIT = {
  ...Object.fromEntries([1, 2, 3, 4, 5, 6].map((n) => [`yaratik-${n}`, { boy: 256, kare: 30, dosyalar: [`video-yaratik-${n}`] }])),
  ...Object.fromEntries(["hidra-mavi", "hidra-kizil", "cerber"].map((ad) => [`etk-${ad}`, { boy: 384, kare: 12, dosyalar: [`video-etk-${ad}`] }])),
  araba: { boy: 256, kare: 12, dosyalar: ["", "-arka", "-on", "-capraz-arka", "-capraz-on"].map((ek) => `video-araba${ek}`) },
  ...Object.fromEntries(
    ["k1", "k7"].map((ad) => [ad, { boy: 224, kare: 1, dosyalar: ["yuru", "arka", "on", "caparka", "capon"].flatMap((yon) => ADIMLAR.map((i) => `komutan/${ad}-${yon}${i}`)) }]),
  ),
};
const ARI = "yuru-ari-hepsi";
const dosya = (ad) => `${OUT}${ad}.webp`;
/** All pictures that go into the films. */
export const FILM_KAYNAK = [...Object.keys(YURUYEN).flatMap((ad) => YONLER.map((ek) => `video-${ad}${ek}`)), ...Object.values(SERIT).flatMap((s) => s.dosyalar), ARI];

const orta = (l) => l.toSorted((a, b) => a - b)[Math.floor(l.length / 2)];

async function kes(ad, enAz = 0.3) {
  const { data, info } = await sharp(dosya(ad)).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  const figurler = figurleriKes(new Uint8ClampedArray(data.buffer, data.byteOffset, data.length), info.width, info.height, 40);
  const enBuyuk = Math.max(...figurler.map((f) => f.alan));
  return figurler.filter((f) => f.alan >= enAz * enBuyuk).sort((a, b) => a.kx - b.kx);
}
/** The middle of the part that doesn't swing: a figure turned by its outline would stagger. */
function govde({ piksel, w, h }, [ust, alt]) {
  let [toplam, say] = [0, 0];
  for (let y = Math.floor(ust * h); y < Math.round(alt * h); y++)
    for (let x = 0; x < w; x++)
      if (piksel[4 * (y * w + x) + 3] > 60) {
        toplam += x + 0.5;
        say++;
      }
  return say ? toplam / say : w / 2;
}
/** One view of a walk: frames in one scale, each on the same ground and round the same axis. */
async function yuruyus(ad, figurler, boy, en = (4 * boy) / 3) {
  const kat = (ZEMIN * boy) / Math.max(...figurler.map((f) => f.h));
  const zemin = orta(figurler.map((f) => f.ky + f.h));
  const bant = ad === "brenvald6" ? [0.06, 0.36] : ad === "kartal" || ad === "ari" ? [0.5, 1] : [0, 0.5];
  return Promise.all(
    figurler.map(async (f) => {
      const [w, h] = [Math.round(f.w * kat), Math.round(f.h * kat)];
      const asagi = SICRAYAN.has(ad) ? f.ky + f.h - zemin : 0;
      const left = Math.round(EKSEN * en - govde(f, bant) * kat);
      const top = Math.min(boy - h, Math.max(0, Math.round(ZEMIN * boy + asagi * kat) - h));
      if (left < 0 || left + w > en) throw new Error(`${ad}: a frame is too wide`);
      const resim = sharp(Buffer.from(f.piksel.buffer), { raw: { width: f.w, height: f.h, channels: 4 } }).resize(w, h, { fit: "fill" });
      return { input: await resim.png({ compressionLevel: 1 }).toBuffer(), left, top };
    }),
  );
}
async function yuruyen(ad, boy) {
  const yonler = [];
  for (const ek of YONLER) yonler.push(await yuruyus(ad, await kes(`video-${ad}${ek}`), boy));
  return { en: (4 * boy) / 3, boy, kareler: yonler.flat() };
}
/** Side views in the upper row of their sheet; below them six from the front, then six from behind. */
async function ari(boy) {
  const f = await kes(ARI, 0.15);
  const sinir = orta(f.map((x) => x.ky));
  const [ust, alt] = [f.filter((x) => x.ky < sinir), f.filter((x) => x.ky >= sinir)];
  if (ust.length !== 6 || alt.length !== 12) throw new Error(`${ARI}: ${ust.length} and ${alt.length} frames`);
  const yonler = await Promise.all([ust, alt.slice(6), alt.slice(0, 6)].map((l) => yuruyus("ari", l, boy, 2 * boy)));
  return { en: 2 * boy, boy, kareler: yonler.flat() };
}
async function serit({ boy, kare, dosyalar }) {
  let en = 0;
  const parcalar = await Promise.all(
    dosyalar.map(async (ad) => {
      const { width, height } = await sharp(dosya(ad)).metadata();
      en = width / kare;
      return Promise.all(
        Array.from({ length: kare }, async (_, k) => ({
          input: await sharp(dosya(ad)).extract({ left: k * en, top: 0, width: en, height }).png({ compressionLevel: 1 }).toBuffer(),
          left: 0,
          top: boy - height,
        })),
      );
    }),
  );
  return { en, boy, kareler: parcalar.flat() };
}

async function yaz(klasor, ad, { en, boy, kareler }) {
  const satir = Math.ceil(kareler.length / SUTUN);
  const [W, H] = [SUTUN * en, satir * boy];
  const sayfa = await sharp({ create: { width: W, height: H, channels: 4, background: { r: 0, g: 0, b: 0, alpha: 0 } } })
    .composite(kareler.map(({ input, left, top }, k) => ({ input, left: (k % SUTUN) * en + left, top: Math.floor(k / SUTUN) * boy + top })))
    .raw()
    .toBuffer();
  await Promise.all(
    Array.from({ length: KADEME }, (_, k) =>
      sharp(sayfa, { raw: { width: W, height: H, channels: 4 } })
        .resize(W >> k, H >> k)
        .webp({ quality: 86, alphaQuality: 90, effort: 4 })
        .toFile(join(klasor, `${ad}-${k}.webp`)),
    ),
  );
}

/** Writes all films into a folder. They take a while: kept as long as nothing of theirs has changed. */
export async function filmler(klasor, onbellek) {
  const h = createHash("sha256");
  for (const f of [fileURLToPath(import.meta.url), ...KABUK, ...FILM_KAYNAK.map(dosya)]) h.update(readFileSync(f));
  const hazir = join(onbellek, `film-${h.digest("hex").slice(0, 16)}`);
  if (!existsSync(hazir)) {
    const yeni = yeniKlasor(onbellek);
    await Promise.all([
      ...Object.entries(YURUYEN).map(async ([ad, boy]) => yaz(yeni, ad, await yuruyen(ad, boy))),
      ...Object.entries(SERIT).map(async ([ad, s]) => yaz(yeni, ad, await serit(s))),
      ari(168).then((f) => yaz(yeni, "ari", f)),
    ]);
    if (!existsSync(hazir)) renameSync(yeni, hazir);
  }
  cpSync(hazir, klasor, { recursive: true });
}
