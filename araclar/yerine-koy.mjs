// Puts the game just built in the place of the one before, in one step: a server that runs meanwhile always has the whole of it.
import { copyFileSync, existsSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";

const GUN = 86_400_000;
/** Files of earlier builds, and since when the builds are without them. */
const ESKILER = "eskiler.json";

/** Pages that are open meanwhile ask for their own code later: for a day it stays beside the new. */
function eskileriKat(yeni, eski) {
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

export function yerineKoy(yeni, yer) {
  eskileriKat(join(yeni, "assets"), join(yer, "assets"));
  const eski = `${yeni}-eski`;
  rmSync(eski, { recursive: true, force: true });
  if (existsSync(yer)) renameSync(yer, eski);
  renameSync(yeni, yer);
  rmSync(eski, { recursive: true, force: true });
}
