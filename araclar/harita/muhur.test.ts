import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { MUHURLER } from "./muhur.mjs";

test("the world that players live in stays as it is", () => {
  for (const [ad, muhur] of Object.entries(MUHURLER))
    expect(
      createHash("sha256")
        .update(readFileSync(`harita/public/${ad}`))
        .digest("hex"),
      ad,
    ).toBe(muhur);
});
