// Makes the world of the map from open data: npm run harita
import { createHash } from "node:crypto";
import { mkdirSync, writeFileSync } from "node:fs";
import { dirname, join, resolve } from "node:path";
import sharp from "sharp";
import { DUNYA } from "./dunya.mjs";
import { haritaVerisi } from "./hucre.mjs";
import { katmanlar, sinifResmi } from "./katman.mjs";
import { kaynaklar } from "./kaynak.mjs";
import { MUHURLER } from "./muhur.mjs";
import { sinifla } from "./sinif.mjs";

const PUBLIC = resolve("harita/public");

/** Writes a frozen file, or stops: another world than the one that players live in is a mistake. */
function donuk(ad, veri) {
  const muhur = createHash("sha256").update(veri).digest("hex");
  if (muhur !== MUHURLER[ad])
    throw new Error(`${ad} came out different (${muhur}): this would move the players' world`);
  const yol = join(PUBLIC, ad);
  mkdirSync(dirname(yol), { recursive: true });
  writeFileSync(yol, veri);
}

const kaynak = kaynaklar();
const siniflar = sinifla(kaynak);
donuk("gorsel/zemin/k-sinif.bin", siniflar);
donuk("veri/harita.json", JSON.stringify(haritaVerisi(kaynak, siniflar)));

const yaz = async (ad, resim) => {
  const { size } = await resim.toFile(join(PUBLIC, "gorsel", ad));
  console.log(`${String(Math.round(size / 1024)).padStart(6)} KB ${ad}`);
};
const { en: width, boy: height } = DUNYA;
await yaz(
  "zemin/biyom-dunya.png",
  sharp(sinifResmi(siniflar), { raw: { width, height, channels: 3 } }).png({ compressionLevel: 9 }),
);
for (const [ad, { data, en, boy }] of Object.entries(katmanlar(kaynak, siniflar))) {
  const resim = sharp(data, { raw: { width: en, height: boy, channels: 4 } });
  if (ad === "zemin") await yaz("zemin.webp", resim.removeAlpha().webp({ quality: 50 }));
  else await yaz(`zemin/${ad}.webp`, resim.webp({ quality: 52, alphaQuality: 60 }));
}
