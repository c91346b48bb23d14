// The built game server with a world of its own, for measurements.
import { spawn } from "node:child_process";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

export async function sunucuAc(ek) {
  const klasor = mkdtempSync(join(tmpdir(), "olcum-"));
  const veri = join(klasor, "veri.db");
  const env = { ...process.env, PORT: "0", VERI: veri, ...ek };
  const sunucu = spawn(process.execPath, ["dist-sunucu/ana.js"], { env, stdio: ["ignore", "pipe", "inherit"] });
  const kapat = () => {
    sunucu.kill();
    rmSync(klasor, { recursive: true, force: true });
  };
  process.once("exit", kapat); // also when the measurement fails
  const adres = await new Promise((ok) => sunucu.stdout.once("data", (d) => ok(String(d).trim())));
  return { adres, veri, kapat };
}
