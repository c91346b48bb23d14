// Where the pictures come from and where they go.
import { createRequire } from "node:module";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";

export const HERE = dirname(fileURLToPath(import.meta.url));
const kok = join(HERE, "../..");
/** Our own renders, kept with the source. */
export const OUT = `${join(kok, "harita/public/gorsel")}/`;
/** Composed from the emoji package at every build. */
export const URETILEN = `${join(kok, "harita/uretilen/gorsel")}/`;
/** Layers of ours that composed pictures use. */
export const PARCA = `${join(HERE, "parca")}/`;
export const EMOJI = `${dirname(createRequire(import.meta.url).resolve("@lobehub/fluent-emoji-3d/package.json"))}/assets/`;
