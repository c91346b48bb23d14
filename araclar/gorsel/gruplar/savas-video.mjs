// The battle films: every frame drawn by the studio, sound from our own music, both put together by ffmpeg.
import { spawn, spawnSync } from "node:child_process";
import { mkdirSync, mkdtempSync, rmSync, statSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { FILMS } from "../model/battle/battle.js";
import { OUT } from "../ortam.mjs";

/** Each film twice: square, and as high as a phone that is held upright. */
const BICIM = { "": [720, 720], "-dik": [576, 1152] };
const HIZ = 30;
const SES = join(OUT, "../ses");
const BIT = 1120; // kbit a second for the picture: six seconds stay under a megabyte

function ffmpeg(...ek) {
  const { error, status, stderr } = spawnSync("ffmpeg", ["-hide_banner", "-loglevel", "error", "-y", ...ek], { encoding: "utf8" });
  if (error || status) throw new Error(error?.code === "ENOENT" ? "The battle films need ffmpeg: install it and run this again." : stderr);
}
/** All frames in their order, without loss, in one file. */
async function cek(a, ad, [w, h], dosya) {
  const kayit = spawn("ffmpeg", ["-loglevel", "error", "-y", "-f", "rawvideo", "-pix_fmt", "rgba", "-s", `${w}x${h}`, "-r", `${HIZ}`, "-i", "-", "-c:v", "ffv1", "-pix_fmt", "bgr0", dosya], { stdio: ["pipe", "inherit", "inherit"] });
  const bitti = new Promise((ok, hata) => kayit.on("error", hata).on("close", ok));
  const kareler = Array.from({ length: Math.round(FILMS[ad].seconds * HIZ) }, (_, i) => a.draw({ film: ad, t: i / HIZ, w, h, sm: 2048 }));
  for (const kare of kareler) {
    const { data } = await kare;
    if (!kayit.stdin.write(data)) await new Promise((ok) => kayit.stdin.once("drain", ok));
  }
  kayit.stdin.end();
  await bitti;
}
/** Battle music, a thud for every blow, and the first bars of victory or defeat under the last picture. */
function ses({ seconds, shakes, shots }, sonuc) {
  const son = shots.at(-2).until;
  const vurus = shakes.filter(([, guc]) => guc > 0.035);
  return [
    ...["-ss", "8", "-i", join(SES, "savas.mp3"), "-i", join(SES, `${sonuc}.mp3`)],
    "-filter_complex",
    [
      `[1:a]atrim=0:${son + 0.4},volume=1.2,afade=out:st=${son - 0.3}:d=0.7[m]`,
      `[2:a]atrim=0:${seconds - son + 0.2},adelay=${Math.round((son - 0.2) * 1000)}:all=1,volume=1.3,afade=out:st=${seconds - 0.7}:d=0.7[s]`,
      ...vurus.map(([an, guc], i) => `anoisesrc=color=brown:d=1.3:a=1:seed=${i + 1}:r=44100,lowpass=f=240,afade=in:d=0.01,afade=out:st=0.05:d=1.2:curve=exp,volume=${(1.2 + guc * 12).toFixed(2)},aformat=channel_layouts=stereo,adelay=${Math.round(an * 1000)}:all=1[v${i}]`),
      `[m][s]${vurus.map((_, i) => `[v${i}]`).join("")}amix=inputs=${vurus.length + 2}:normalize=0:duration=longest,alimiter=limit=0.85,apad,atrim=0:${seconds}[ses]`,
    ].join(";"),
  ];
}
async function film(a, ad, bicim) {
  ffmpeg("-version"); // before minutes of drawing
  const klasor = mkdtempSync(join(tmpdir(), "film-"));
  const [ham, hedef] = [join(klasor, "ham.mkv"), join(OUT, `video/savas-${ad}${bicim}.mp4`)];
  mkdirSync(join(OUT, "video"), { recursive: true });
  await cek(a, ad, BICIM[bicim], ham);
  const resim = ["-vf", "scale=out_color_matrix=bt709:out_range=tv,format=yuv420p", "-c:v", "libx264", "-preset", "veryslow", "-profile:v", "high", "-b:v", `${BIT}k`, "-passlogfile", join(klasor, "gecis")];
  const renk = ["-colorspace", "bt709", "-color_primaries", "bt709", "-color_trc", "bt709"];
  ffmpeg("-i", ham, ...resim, "-pass", "1", "-an", "-f", "null", "-");
  ffmpeg("-i", ham, ...ses(FILMS[ad], ad.split("-")[1]), "-map", "0:v", "-map", "[ses]", ...resim, ...renk, "-pass", "2", "-c:a", "aac", "-b:a", "72k", "-movflags", "+faststart", hedef);
  rmSync(klasor, { recursive: true });
  console.log(`${String(Math.round(statSync(hedef).size / 1024)).padStart(6)} KB video/savas-${ad}${bicim}.mp4`);
}

export default Object.fromEntries(Object.keys(BICIM).flatMap((bicim) => Object.keys(FILMS).map((ad) => [`savas-${ad}${bicim}`, (a) => film(a, ad, bicim)])));
