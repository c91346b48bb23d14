// Contact sheets of all pictures, for the eye: npm run gorsel -- bak [folder …] writes them to ekran/.
import { mkdirSync, readdirSync, statSync } from "node:fs";
import { basename, join, sep } from "node:path";
import sharp from "sharp";
import { OUT, URETILEN } from "./ortam.mjs";

const [W, H, SUTUN] = [150, 172, 10];
const istenen = process.argv.slice(3);
const dosyalar = {};
for (const kok of [OUT, URETILEN])
  for (const f of readdirSync(kok, { recursive: true })) {
    if (!f.endsWith(".webp")) continue;
    const klasor = f.includes(sep) ? f.slice(0, f.indexOf(sep)) : "kok";
    if (!istenen.length || istenen.includes(klasor)) (dosyalar[klasor] ??= []).push([f, join(kok, f)]);
  }
mkdirSync("ekran", { recursive: true });
for (const [klasor, liste] of Object.entries(dosyalar)) {
  liste.sort(([a], [b]) => a.localeCompare(b));
  const parcalar = await Promise.all(
    liste.map(async ([ad, yol], i) => {
      const { data, info } = await sharp(yol).resize(W - 10, H - 34, { fit: "inside" }).png().toBuffer({ resolveWithObject: true });
      const [x, y] = [(i % SUTUN) * W, Math.floor(i / SUTUN) * H];
      const yazi = `<svg width="${W}" height="30"><text x="${W / 2}" y="11" font-size="9.5" text-anchor="middle" fill="#fff">${basename(ad, ".webp")}</text><text x="${W / 2}" y="23" font-size="9" text-anchor="middle" fill="#bcd">${Math.round(statSync(yol).size / 1024)} KB</text></svg>`;
      return [
        { input: data, left: x + Math.round((W - info.width) / 2), top: y + Math.round((H - 34 - info.height) / 2) },
        { input: Buffer.from(yazi), left: x, top: y + H - 32 },
      ];
    }),
  );
  const dosya = `ekran/bak-${klasor}.png`;
  await sharp({ create: { width: W * SUTUN, height: H * Math.ceil(liste.length / SUTUN), channels: 3, background: "#4a6486" } })
    .composite(parcalar.flat())
    .png()
    .toFile(dosya);
  console.log(dosya);
}
