// Makes the game's music: `npm run ses` renders every piece, `npm run ses -- kale gece` only these,
// `npm run ses -- denetle` none: it only reads the notes and tells where two of them rub against each other.
// The pieces are data (parca/*.mjs); the MP3 files in harita/public/ses are committed, so only a change needs this tool.
import { execFile, spawnSync } from "node:child_process";
import { mkdirSync, readdirSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { promisify } from "node:util";
import { CALGI } from "./calgi.mjs";
import { cozumle, surtunme, zar } from "./nota.mjs";
import { gurluk, HIZ, oda, sinirla, suz } from "./oda.mjs";

const HEDEF = fileURLToPath(new URL("../../harita/public/ses/", import.meta.url));
const PARCALAR = readdirSync(new URL("parca/", import.meta.url)).map((f) => f.replace(".mjs", ""));
const GURLUK = -17; // LUFS, the same for every piece
const AYNI_ANDA = 3;

/** The notes of a piece, played, mixed and put into the hall. */
function cal(ad, parca, nota) {
  const kuyruk = parca.dongu ? 5 : (parca.kuyruk ?? 3.5);
  const n = Math.round((nota.sure + kuyruk) * HIZ);
  const kuru = [new Float32Array(n), new Float32Array(n)];
  const odaya = [new Float32Array(n), new Float32Array(n)];
  for (const [calgi, notalar] of Object.entries(nota.sesler)) {
    const { ses = 0, yer = 0, oda: pay = 0.3, tur = calgi } = parca.calgi[calgi];
    const o = { ...CALGI[tur], konum: yer };
    const kanal = [new Float32Array(n), new Float32Array(n)];
    o.cal(notalar, o, zar(`${ad} ${calgi}`), kanal);
    for (const k of kanal) for (const s of o.suzgec) suz(k, s);
    const guc = (0.1 * 10 ** (ses / 20)) / gurluk(kanal);
    kanal.forEach((k, i) => {
      for (let j = 0; j < n; j++) {
        kuru[i][j] += k[j] * guc;
        odaya[i][j] += k[j] * guc * pay;
      }
    });
  }
  const yanki = oda(odaya, parca.oda);
  kuru.forEach((k, i) => {
    for (let j = 0; j < n; j++) k[j] += yanki[i][j];
  });
  if (!parca.dongu) {
    const sus = Math.round(1.5 * HIZ);
    for (const k of kuru) for (let i = 1; i <= sus; i++) k[n - i] *= Math.sin(((i / sus) * Math.PI) / 2) ** 2;
    return kuru;
  }
  // What still sounds after the end of a loop sounds over its beginning.
  const boy = Math.round(nota.sure * HIZ);
  return kuru.map((k) => {
    const x = k.slice(0, boy);
    for (let i = boy; i < n; i++) x[i - boy] += k[i];
    return x;
  });
}

function ffmpeg(kanallar, ...ek) {
  const x = new Float32Array(kanallar[0].length * 2);
  for (const [i, k] of kanallar.entries()) for (let j = 0; j < k.length; j++) x[2 * j + i] = k[j];
  const { error, status, stderr } = spawnSync(
    "ffmpeg",
    ["-hide_banner", "-y", "-f", "f32le", "-ar", `${HIZ}`, "-ac", "2", "-i", "-", ...ek],
    {
      input: Buffer.from(x.buffer),
      encoding: "utf8",
      maxBuffer: 1 << 26,
    },
  );
  if (error?.code === "ENOENT") throw new Error("The music needs ffmpeg: install it and run this again.");
  if (error || status) throw error ?? new Error(stderr);
  return stderr;
}

const olc = (kanallar) =>
  Number(/I:\s+(-?[\d.]+) LUFS/.exec(ffmpeg(kanallar, "-af", "ebur128", "-f", "null", "-").split("Summary:")[1])[1]);

/** Gain and limiter until the piece is as loud as the others. A loop is worked on twice in a row, so that its end fits its start. */
function esitle(ham, dongu) {
  const boy = ham[0].length;
  let kazanc = GURLUK - olc(ham);
  for (let tur = 0; ; tur++) {
    const guc = 10 ** (kazanc / 20);
    const x = ham.map((k) => {
      const y = new Float32Array(dongu ? 2 * boy : boy);
      for (let i = 0; i < y.length; i++) y[i] = k[i % boy] * guc;
      return y;
    });
    const kesme = sinirla(x);
    const son = dongu ? x.map((k) => k.slice(boy)) : x;
    const fark = GURLUK - olc(son);
    if (Math.abs(fark) < 0.15 || tur === 3) return { son, kesme };
    kazanc += fark;
  }
}

const oku = async (ad) => (await import(`./parca/${ad}.mjs`)).default;

async function yap(ad) {
  const parca = await oku(ad);
  const nota = cozumle(parca);
  const ham = cal(ad, parca, nota);
  for (const k of ham) suz(k, ["ust", 32]);
  const { son, kesme } = esitle(ham, parca.dongu);
  mkdirSync(HEDEF, { recursive: true });
  ffmpeg(son, "-c:a", "libmp3lame", "-b:a", "128k", "-map_metadata", "-1", "-id3v2_version", "0", `${HEDEF}${ad}.mp3`);
  console.log(`${ad}.mp3: ${(son[0].length / HIZ).toFixed(1)} s, limiter at most ${kesme.toFixed(1)} dB`);
}

const istenen = process.argv.slice(2);
const bilinmeyen = istenen.find((ad) => !PARCALAR.includes(ad));
try {
  if (istenen[0] === "denetle") {
    for (const ad of PARCALAR) {
      const nota = cozumle(await oku(ad));
      console.log(`${ad}: ${nota.sure.toFixed(1)} s`);
      for (const [t, ne] of surtunme(nota)) console.log(`  ${t.toFixed(1)} s: ${ne}`);
    }
  } else if (bilinmeyen) throw new Error(`No piece "${bilinmeyen}". There are: ${PARCALAR.join(", ")}`);
  else if (istenen.length === 1) await yap(istenen[0]);
  else {
    const sira = istenen.length ? istenen : [...PARCALAR];
    const isci = async () => {
      for (let ad = sira.shift(); ad; ad = sira.shift()) {
        const { stdout } = await promisify(execFile)(process.execPath, [fileURLToPath(import.meta.url), ad]);
        process.stdout.write(stdout);
      }
    };
    await Promise.all(Array.from({ length: AYNI_ANDA }, isci));
  }
} catch (e) {
  console.error(e.stderr || e.message);
  process.exitCode = 1;
}
