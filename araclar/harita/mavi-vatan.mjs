// The home seas, from the game's own table.
import { readFileSync } from "node:fs";
import { transformWithOxc } from "vite";

const TABLO = "harita/map/dunya/mavi-vatan-tablo.ts";
const { code } = await transformWithOxc(readFileSync(TABLO, "utf8"), TABLO);
const { MV_COKGEN } = await import(`data:text/javascript,${encodeURIComponent(code)}`);

/** Rings of [longitude, latitude]. */
export const MAVI_VATAN = MV_COKGEN.map((h) => h.flatMap((boylam, i) => (i % 2 ? [] : [[boylam, h[i + 1]]])));
