// Pictures of a page as a prepared player sees it: npm run ekran -- kale orta "bvProfil()"
// Saves one in portrait and one in landscape to ekran/. Other sizes: BOYUT=320x568,768x1024. Another name: AD=deneme.
import { mkdirSync, mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { chromium as tarayici } from "@playwright/test";
import { createServer } from "vite";
import { chromium } from "./hazirla.mjs";
import { hazirOyuncu } from "./oyuncu.mjs";

const [sayfa = "kale", tur = "yeni", satir = ""] = process.argv.slice(2);
const boyutlar = (process.env.BOYUT ?? "390x844,844x390").split(",");
const ad =
  process.env.AD ??
  [sayfa, tur, satir.replace(/\W+/g, "-").replace(/^-|-$/g, "").slice(0, 40)].filter(Boolean).join("-");

const klasor = mkdtempSync(join(tmpdir(), "ekran-"));
process.env.VERI = join(klasor, "veri.json");
const sunucu = await createServer({
  server: { port: 0, strictPort: false, hmr: false, watch: null },
  logLevel: "error",
});
await sunucu.listen();
const adres = `http://localhost:${sunucu.httpServer.address().port}`;
await fetch(`${adres}/api/surum`); // the game server starts with its first request

const b = await tarayici.launch({ executablePath: chromium() });
try {
  mkdirSync("ekran", { recursive: true });
  for (const boyut of boyutlar) {
    const [width, height] = boyut.split("x").map(Number);
    const ortam = await b.newContext({
      viewport: { width, height },
      deviceScaleFactor: 2,
      isMobile: true,
      hasTouch: true,
      locale: "tr-TR",
      timezoneId: "Europe/Istanbul",
    });
    const s = await ortam.newPage();
    s.on("pageerror", (e) => console.log("page error:", e.message));
    s.on("console", (m) => m.type() === "error" && console.log("console:", m.text()));
    if (tur !== "yok") {
      const { id, anahtar, eposta, kale } = await hazirOyuncu(adres, process.env.VERI, tur);
      await s.addInitScript(
        ([hesap, yoldas]) => {
          localStorage.brenvald_hesap ??= hesap;
          localStorage.brenvald_yoldas ??= yoldas;
          localStorage.brenvald_girisgos ??= new Date(Date.now() + 10_800_000).toISOString().slice(0, 10);
        },
        [JSON.stringify({ id, anahtar, eposta }), JSON.stringify(kale.durum._yoldas)],
      );
    }
    await s.goto(`${adres}/${sayfa}.html`);
    await s.waitForFunction(() => !document.getElementById("bvyukle"), null, { timeout: 20_000 });
    await s.waitForTimeout(Number(process.env.BEKLE ?? 1200));
    if (satir) {
      await s.evaluate(satir);
      await s.waitForTimeout(900);
    }
    const dosya = `ekran/${ad}-${boyut}.png`;
    await s.screenshot({ path: dosya });
    console.log(dosya);
    await ortam.close();
  }
} finally {
  await b.close();
  await sunucu.close();
  rmSync(klasor, { recursive: true });
}
process.exit();
