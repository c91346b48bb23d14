import { join } from "node:path";

/** The project's folder, seen from the source as from the built server: both lie one level below it. */
export const KOK = join(import.meta.dirname, "..");
