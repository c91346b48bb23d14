// Takes the handbook's pictures from the game itself: node araclar/rehber.mjs [numbers]
// Run it again after the windows have changed. A section whose picture is missing shows its text alone.
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { chromium as tarayici } from "@playwright/test";
import { createServer } from "vite";
import { chromium } from "./hazirla.mjs";
import { hazirOyuncu } from "./oyuncu.mjs";

const dokun = (secici) => `document.querySelector('${secici}').click()`;
/** [number, player, what is on screen, page] */
const RESIMLER = [
  [1, "yeni", ""],
  [4, "yeni", "", "yoldas"],
  [5, "orta", "bvProfil('kaynak')"],
  [3, "orta", dokun("[data-k=depo]")],
  [2, "orta", dokun("[data-k=ari]")],
  [6, "orta", dokun(".cfb")],
  [7, "zengin", "bvOrdu()"],
  [8, "zengin", "bvAskerler()"],
  [11, "zengin", "bvSur()"],
  [13, "zengin", "bvKomutan()"],
  [14, "zengin", "bvDost()"],
  [15, "orta", "bvGirisOdul()"],
  [9, "orta", "bvGorev()"],
  [16, "orta", "bvBasarim()"],
  [18, "orta", "bvProfil('ayar')"],
];
const secilen = process.argv.slice(2).map(Number);

const klasor = mkdtempSync(join(tmpdir(), "rehber-"));
process.env.VERI = join(klasor, "veri.json");
const sunucu = await createServer({
  server: { port: 0, strictPort: false, hmr: false, watch: null },
  logLevel: "error",
});
await sunucu.listen();
const adres = `http://localhost:${sunucu.httpServer.address().port}`;
const b = await tarayici.launch({ executablePath: chromium() });
try {
  for (const tur of new Set(RESIMLER.map((r) => r[1]))) {
    const resimler = RESIMLER.filter(([n, t]) => t === tur && (!secilen.length || secilen.includes(n)));
    if (!resimler.length) continue;
    const { id, anahtar, eposta, kale } = await hazirOyuncu(adres, process.env.VERI, tur);
    const ortam = await b.newContext({
      viewport: { width: 704, height: 396 },
      deviceScaleFactor: 1.25,
      locale: "tr-TR",
      timezoneId: "Europe/Istanbul",
    });
    const s = await ortam.newPage();
    await s.addInitScript(
      ([hesap, yoldas]) => {
        localStorage.brenvald_hesap ??= hesap;
        localStorage.brenvald_yoldas ??= yoldas;
        localStorage.brenvald_girisgos = new Date(Date.now() + 10_800_000).toISOString().slice(0, 10);
      },
      [JSON.stringify({ id, anahtar, eposta }), JSON.stringify(kale.durum._yoldas)],
    );
    for (const [n, , satir, sayfa = "kale"] of resimler) {
      await s.goto(`${adres}/${sayfa}.html`);
      await s.waitForFunction(() => !document.querySelector("#bvyukle,#yukleniyor"));
      await s.waitForTimeout(3500);
      await s.evaluate(satir);
      await s.waitForTimeout(1200);
      await s.evaluate(() => document.getElementById("bvbilgi")?.remove()); // a toast that happens to be there
      await s.screenshot({ path: `harita/public/gorsel/rehber-${n}.jpg`, type: "jpeg", quality: 80 });
    }
    await ortam.close();
  }
} finally {
  await b.close();
  await sunucu.close();
  rmSync(klasor, { recursive: true });
}
process.exit();
