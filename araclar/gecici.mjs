// The unit tests lay their files into one folder, which goes after the last of them: Windows removes no file that a process still
// holds, and a test's own holds a database for a while after it was closed.
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

export default function klasorAc() {
  const klasor = mkdtempSync(join(tmpdir(), "birim-"));
  process.env.TMPDIR = process.env.TEMP = klasor; // what `tmpdir` goes by, here and there
  return () => rmSync(klasor, { recursive: true, maxRetries: 9 });
}
