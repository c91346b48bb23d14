// The key that opens the door to prepared players, for those who can read the data folder. It stays the same, or a second
// start that fails for its port would lock out the server that runs.
import { randomBytes } from "node:crypto";
import { existsSync, readFileSync, renameSync, statSync, writeFileSync } from "node:fs";
import { DepoHatasi } from "../depo";

const yolu = (dosya: string) => `${dosya}.anahtar`;

function oku(yol: string): string {
  try {
    return readFileSync(yol, "utf8");
  } catch {
    // Most often somebody has tried the server as root before.
    throw new DepoHatasi(`The key file ${yol} cannot be read: it and the files beside it must be the server's own.`);
  }
}
/** The key, or undefined for a world that is still to begin. */
export function hazirAnahtariOku(dosya: string): string | undefined {
  const yol = yolu(dosya);
  if (!existsSync(yol)) return undefined;
  const anahtar = oku(yol);
  // An empty one would let everybody in, and one without its world tells of a data file that got lost.
  if (!/^[0-9a-f]{48}$/.test(anahtar))
    throw new DepoHatasi(`The key file ${yol} is damaged: delete it, then start again.`);
  if (!statSync(dosya, { throwIfNoEntry: false })?.size)
    throw new DepoHatasi(
      `The data file ${dosya} is missing or empty: put it back, or delete ${yol} to begin a new world.`,
    );
  return anahtar;
}
export function hazirAnahtariYaz(dosya: string): string {
  const anahtar = randomBytes(24).toString("hex");
  writeFileSync(`${yolu(dosya)}.yeni`, anahtar, { mode: 0o600 });
  renameSync(`${yolu(dosya)}.yeni`, yolu(dosya));
  return anahtar;
}
