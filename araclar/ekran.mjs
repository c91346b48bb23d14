// Pictures of a page as a prepared player sees it: npm run ekran -- kale orta "bvProfil()"
// Saves one in portrait and one in landscape to ekran/. Without a player: yok. Other sizes: BOYUT=320x568,768x1024.
// Another name: AD=deneme. Another language: DIL=en. Longer to wait for what moves: BEKLE=3000.
// What moves: SERI=12 takes as many pictures, ARA=300 milliseconds apart, onto one sheet; KES=300x200 keeps their middle.
import { mkdirSync } from "node:fs";
import { girisYap, oyunda } from "./oyun.mjs";
import { seriCek } from "./seri.mjs";

const [sayfa = "kale", tur = "yeni", satir = ""] = process.argv.slice(2);
const { BOYUT = "390x844,844x390", BEKLE = 1200, DIL = "tr", SERI, ARA = 300, KES } = process.env;
const ad =
  process.env.AD ??
  [DIL !== "tr" && DIL, sayfa, tur, satir.replace(/\W+/g, "-").replace(/^-|-$/g, "").slice(0, 40)]
    .filter(Boolean)
    .join("-");

await oyunda(async ({ adres, veri, b }) => {
  mkdirSync("ekran", { recursive: true });
  for (const boyut of BOYUT.split(",")) {
    const [width, height] = boyut.split("x").map(Number);
    const s = await b.newPage({
      viewport: { width, height },
      deviceScaleFactor: 2,
      isMobile: true,
      hasTouch: true,
      locale: "tr-TR",
      timezoneId: "Europe/Istanbul",
    });
    s.on("pageerror", (e) => console.log("page error:", e.message));
    s.on("console", (m) => m.type() === "error" && console.log("console:", m.text()));
    await s.addInitScript((dil) => {
      localStorage.brenvald_dil = dil;
    }, DIL);
    if (tur !== "yok") await girisYap(s, adres, veri, tur);
    if (SERI) await s.clock.install();
    await s.goto(`${adres}/${sayfa}.html`);
    await s.waitForFunction(() => !document.querySelector("#bvyukle,#bvperde"), null, { timeout: 20_000 });
    await s.waitForTimeout(Number(BEKLE));
    if (satir) {
      await s.evaluate(satir);
      if (!SERI) await s.waitForTimeout(900);
    }
    const dosya = `ekran/${ad}-${boyut}.png`;
    if (SERI) await seriCek(s, { sayi: Number(SERI), ara: Number(ARA), dosya, kes: KES?.split("x").map(Number) });
    else await s.screenshot({ path: dosya });
    console.log(dosya);
    await s.close();
  }
});
