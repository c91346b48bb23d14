// Lays a compressed copy beside each text and data file of a built folder. The server sends it to browsers that take it.
import { readdir, readFile, writeFile } from "node:fs/promises";
import { extname, join } from "node:path";
import { promisify } from "node:util";
import { brotliCompress, constants } from "node:zlib";

const sik = promisify(brotliCompress);
const TURLER = new Set([".js", ".css", ".html", ".json", ".svg", ".txt", ".bin"]);
/** Smaller ones fit into one packet anyway; the best compression of a large one would hold up every build. */
const EN_AZ = 1000;
const BUYUK = 500_000;

export async function sikistir(klasor) {
  const adlar = await readdir(klasor, { recursive: true });
  await Promise.all(
    adlar
      .filter((ad) => TURLER.has(extname(ad)))
      .map(async (ad) => {
        const yol = join(klasor, ad);
        const veri = await readFile(yol);
        if (veri.length < EN_AZ) return;
        const params = { [constants.BROTLI_PARAM_QUALITY]: veri.length > BUYUK ? 5 : 10 };
        await writeFile(`${yol}.br`, await sik(veri, { params }));
      }),
  );
}
