import { rmSync } from "node:fs";

/**
 * A folder that is gone when this process ends, unless it has been moved to its place by then: what a failed build leaves would
 * keep a full disk full, for the game that runs there.
 */
export function artikBirakma(klasor) {
  process.once("exit", () => rmSync(klasor, { recursive: true, force: true }));
  for (const k of ["SIGINT", "SIGTERM"]) process.once(k, () => process.exit(1));
}
