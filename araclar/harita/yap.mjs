// Makes the world of the map from open data: npm run harita
import { createHash } from "node:crypto";
import { mkdirSync, writeFileSync } from "node:fs";
import { dirname, join, resolve } from "node:path";
import { haritaVerisi } from "./hucre.mjs";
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
