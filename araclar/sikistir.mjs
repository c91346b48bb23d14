// Lays a smaller copy beside each file of a built folder: texts and data compressed, pictures in a newer format. The server
// sends it to browsers that take it.
import { createHash } from "node:crypto";
import { mkdir, readdir, readFile, rename, writeFile } from "node:fs/promises";
import { availableParallelism } from "node:os";
import { extname, join, sep } from "node:path";
import { fileURLToPath } from "node:url";
import { promisify } from "node:util";
import { brotliCompress, constants } from "node:zlib";
import sharp from "sharp";

const sik = promisify(brotliCompress);
const TURLER = new Set([".js", ".css", ".html", ".json", ".svg", ".txt", ".bin"]);
/** Smaller ones fit into one packet anyway; the best compression of a large one would hold up every build. */
const EN_AZ = 1000;
const BUYUK = 500_000;

/** At this quality no difference can be seen at twice the size; more effort saves 4 % and takes seven times as long. */
const AVIF = { quality: 50, effort: 2 };
/** What a slow line must bring first: soft grounds, and what others soon replace. */
const ILK = /^gorsel\/(ilk\/|acilis-perde|dost-zemin)/;
const ILK_AVIF = { quality: 38, effort: 4 };
const ONBELLEK = fileURLToPath(new URL("../node_modules/.cache/avif/", import.meta.url));

/** The same picture in the newer format, from an earlier build where it has not changed. */
async function avif(resim, secenek) {
  const iz = createHash("sha256").update(JSON.stringify(secenek)).update(resim).digest("hex");
  const yol = join(ONBELLEK, iz);
  const sakli = await readFile(yol).catch(() => null);
  if (sakli?.length) return sakli; // a power cut may have emptied it
  const yeni = await sharp(resim).avif(secenek).toBuffer();
  await writeFile(`${yol}.${process.pid}`, yeni); // a second build must not read half of it
  await rename(`${yol}.${process.pid}`, yol);
  return yeni;
}

async function resimler(klasor, adlar) {
  const ilk = await mkdir(ONBELLEK, { recursive: true });
  if (ilk)
    console.log(
      "Making smaller copies of the pictures for newer browsers: a minute or two, and then only for new ones.",
    );
  const sira = adlar.values();
  const isle = async () => {
    for (const ad of sira) {
      const yol = join(klasor, ad);
      const veri = await readFile(yol);
      if (veri.length < EN_AZ) continue;
      const yeni = await avif(veri, ILK.test(ad) ? ILK_AVIF : AVIF);
      if (yeni.length < 0.9 * veri.length) await writeFile(`${yol}.avif`, yeni);
    }
  };
  await Promise.all(Array.from({ length: availableParallelism() }, isle));
}

export async function sikistir(klasor) {
  const adlar = (await readdir(klasor, { recursive: true })).map((ad) => ad.replaceAll(sep, "/"));
  const resimlerde = resimler(
    klasor,
    adlar.filter((ad) => ad.endsWith(".webp") && !adlar.includes(`${ad}.avif`)),
  );
  await Promise.all(
    adlar
      .filter((ad) => TURLER.has(extname(ad)))
      .map(async (ad) => {
        const yol = join(klasor, ad);
        const veri = await readFile(yol);
        if (veri.length < EN_AZ) return;
        const params = { [constants.BROTLI_PARAM_QUALITY]: veri.length > BUYUK ? 5 : 11 };
        await writeFile(`${yol}.br`, await sik(veri, { params }));
      }),
  );
  await resimlerde;
}
