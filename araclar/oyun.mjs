// A game for a tool to look at, with a world and a browser of its own.
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { chromium as tarayici } from "@playwright/test";
import { createServer } from "vite";
import { chromium, npm } from "./hazirla.mjs";
import { hazirOyuncu } from "./oyuncu.mjs";

/** Runs `is` with the game's address, its data file and the browser, cleans up and ends this process. */
export async function oyunda(is) {
  npm("run", "--silent", "gorsel-yap");
  const klasor = mkdtempSync(join(tmpdir(), "oyun-"));
  const veri = join(klasor, "veri.db");
  process.env.VERI = veri;
  const sunucu = await createServer({
    server: { port: 0, strictPort: false, hmr: false, watch: null },
    logLevel: "error",
  });
  await sunucu.listen();
  const b = await tarayici.launch({ executablePath: chromium() });
  try {
    await is({ adres: `http://localhost:${sunucu.httpServer.address().port}`, veri, b });
  } finally {
    await b.close();
    await sunucu.close();
    try {
      rmSync(klasor, { recursive: true });
    } catch {} // Windows removes nothing that this process still holds: its temporary folder keeps the data
  }
  process.exit();
}

/** Makes a page the device of a new prepared player, who has seen today's login gift. */
export async function girisYap(sayfa, adres, veri, tur) {
  const { id, anahtar, eposta, kale } = await hazirOyuncu(adres, veri, tur);
  await sayfa.addInitScript(
    ([hesap, yoldas]) => {
      localStorage.brenvald_hesap ??= hesap;
      localStorage.brenvald_yoldas ??= yoldas;
      localStorage.brenvald_girisgos ??= new Date(Date.now() + 10_800_000).toISOString().slice(0, 10);
      localStorage.brenvald_rehber_kapat_t ??= String(Date.now());
    },
    [JSON.stringify({ id, anahtar, eposta }), JSON.stringify(kale.durum._yoldas)],
  );
}
