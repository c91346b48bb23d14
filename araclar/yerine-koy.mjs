// Puts the game just built in the place of the one before, in one step: a server that runs meanwhile always has the whole of it.
import {
  copyFileSync,
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  realpathSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from "node:fs";
import { join } from "node:path";

const GUN = 86_400_000;
/** Files of earlier builds, and since when the builds are without them. */
const ESKILER = "eskiler.json";

/** Pages that are open meanwhile ask for their own code later: for a day it stays beside the new. */
function eskileriKat(yeni, eski) {
  if (!existsSync(yeni)) return; // the server has none
  const yol = join(eski, ESKILER);
  const bitenler = existsSync(yol) ? JSON.parse(readFileSync(yol, "utf8")) : {};
  const kalanlar = {};
  for (const ad of existsSync(eski) ? readdirSync(eski) : []) {
    const bitis = bitenler[ad] ?? Date.now();
    if (ad === ESKILER || Date.now() - bitis > GUN || existsSync(join(yeni, ad))) continue;
    copyFileSync(join(eski, ad), join(yeni, ad));
    kalanlar[ad] = bitis;
  }
  writeFileSync(join(yeni, ESKILER), JSON.stringify(kalanlar));
}

/**
 * A mounted folder, and one of a container's image, can't be moved: what lies in it is exchanged file by file, first the code that
 * pages name. Before that it all lies there, so that a full disk changes nothing.
 */
function icineKoy(yeni, yer) {
  const ara = join(yer, "yeni");
  const kodMu = (ad) => Number(ad.startsWith("assets"));
  try {
    cpSync(yeni, ara, { recursive: true });
    const adlar = readdirSync(yeni, { recursive: true }).sort((a, b) => kodMu(b) - kodMu(a));
    for (const ad of adlar)
      if (statSync(join(ara, ad)).isDirectory()) mkdirSync(join(yer, ad), { recursive: true });
      else renameSync(join(ara, ad), join(yer, ad));
    for (const ad of readdirSync(yer, { recursive: true }))
      if (!existsSync(join(yeni, ad))) rmSync(join(yer, ad), { recursive: true, force: true });
  } finally {
    rmSync(ara, { recursive: true, force: true });
  }
  rmSync(yeni, { recursive: true });
}

export function yerineKoy(yeni, dist) {
  const yer = existsSync(dist) ? realpathSync(dist) : dist; // a link stays one
  eskileriKat(join(yeni, "assets"), join(yer, "assets"));
  const eski = `${yeni}-eski`;
  rmSync(eski, { recursive: true, force: true });
  try {
    if (existsSync(yer)) renameSync(yer, eski);
    renameSync(yeni, yer);
  } catch {
    icineKoy(yeni, yer);
  }
  rmSync(eski, { recursive: true, force: true });
}
