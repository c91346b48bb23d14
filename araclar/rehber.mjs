// Takes the handbook's pictures from the game itself: npm run rehber [-- number …]
// Run it again after the windows have changed. A section whose picture is missing shows its text alone.
import { girisYap, oyunda } from "./oyun.mjs";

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
  [10, "zengin", "", "turkiye"],
  [12, "orta", "bvIttifak()"],
  [17, "orta", "BV.etkinlikler().then(([e]) => bvKoordinatGit(e.x + BV.KOOR_OFS[0], e.y + BV.KOOR_OFS[1]))", "turkiye"],
];
const secilen = process.argv.slice(2).map(Number);

await oyunda(async ({ adres, veri, b }) => {
  for (const tur of new Set(RESIMLER.map((r) => r[1]))) {
    const resimler = RESIMLER.filter(([n, t]) => t === tur && (!secilen.length || secilen.includes(n)));
    if (!resimler.length) continue;
    const s = await b.newPage({
      viewport: { width: 704, height: 396 },
      deviceScaleFactor: 1.25,
      locale: "tr-TR",
      timezoneId: "Europe/Istanbul",
    });
    await girisYap(s, adres, veri, tur);
    for (const [n, , satir, sayfa = "kale"] of resimler) {
      await s.goto(`${adres}/${sayfa}.html`);
      await s.waitForFunction(() => !document.querySelector("#bvyukle,#yukleniyor,#bvperde"));
      await s.waitForTimeout(3500);
      await s.evaluate(satir);
      await s.waitForTimeout(1200);
      await s.waitForFunction(() => !document.querySelector("[aria-busy=true]")); // the map's land
      await s.evaluate(() => document.getElementById("bvbilgi")?.remove()); // a toast that happens to be there
      await s.screenshot({ path: `harita/public/gorsel/rehber-${n}.jpg`, type: "jpeg", quality: 80 });
    }
    await s.close();
  }
});
