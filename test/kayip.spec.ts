// Nothing is ever lost: accounts change, stores vanish and servers stop in the worst moment, and the right castle is there
// afterwards.
import { spawn } from "node:child_process";
import { once } from "node:events";
import { cpSync, mkdirSync, symlinkSync, utimesSync, writeFileSync } from "node:fs";
import { expect, type Page, type Route } from "@playwright/test";
import { durum, girisYap, haritaBekle, kaleAc, kaleBekle } from "./ortak";
import { test } from "./sunucu";

test.skip(({ viewport }) => viewport?.width !== 390, "the same in both orientations");

/** The castle page saves its own copy while a job runs, twice a second. */
const birkacTik = (page: Page) => page.waitForTimeout(1300);

test("a login to another account while a construction runs", async ({ page, sunucu }) => {
  const [eski, yeni] = [await sunucu.oyuncu("orta"), await sunucu.oyuncu("zengin")];
  await kaleAc(page, eski);
  const giris = await page.evaluate(([e, s]) => window.BV!.hesapGiris(e, s), [yeni.eposta, yeni.sifre] as const);
  await birkacTik(page);
  await page.reload();
  await kaleBekle(page);
  expect((await durum(page)).kaleAd).toBe("Kartal Yuvası");
  await page.evaluate(() => window.BV!.sunucuyaYaz(true));
  expect((await sunucu.sor(giris, "/ben")).kale.durum.kaleAd).toBe("Kartal Yuvası");
  expect((await sunucu.sor(eski, "/ben")).kale.durum.kaleAd).toBe("Bozkır");
});

test("a reply of the old account comes after the login to the new one", async ({ page, sunucu }) => {
  const [eski, yeni] = [await sunucu.oyuncu("orta"), await sunucu.oyuncu("yeni")];
  await kaleAc(page, eski);
  let birak = () => {};
  const soruldu = new Promise<void>((geldi) =>
    page.route("**/api/olaylar*", async (yol) => {
      geldi();
      await new Promise<void>((tamam) => {
        birak = tamam;
      });
      const olaylar = [{ id: 900, tip: "odul", t: Date.now(), delta: { elmas: 5_000_000 } }];
      await yol.fulfill({ json: { olaylar, son: 900 } });
    }),
  );
  void page.evaluate(() => void window.BV!.olayCek());
  await soruldu;
  await page.evaluate(([e, s]) => window.BV!.hesapGiris(e, s), [yeni.eposta, yeni.sifre] as const);
  const cevap = page.waitForResponse("**/api/olaylar*");
  birak();
  await cevap;
  await birkacTik(page);
  const d = await durum(page);
  expect([d.kale, d.elmas]).toEqual([1, yeni.kale.durum!.elmas]);
  expect(await page.evaluate(() => localStorage.brenvald_olay)).toBe("0");
});

test("a phone whose store was wiped waits for its castle", async ({ page, browser, sunucu }) => {
  const o = await sunucu.oyuncu("orta");
  const verilen: string[] = [];
  page.on("response", async (y) => verilen.push((await y.headerValue("set-cookie")) ?? ""));
  await kaleAc(page, o);
  await page.evaluate(() => window.BV!.sunucuyaYaz(true));
  await expect.poll(() => verilen.join(""), "a browser spares this").toContain("brenvald_hesap");
  verilen.length = 0;
  await page.evaluate(() => window.BV!.sunucuyaYaz(true));
  await page.evaluate(() => window.BV!.yasakBak());
  expect(verilen.join(""), "the next answer may come after a logout").toBe("");
  const gonderilen: string[] = [];
  page.on("request", (i) => void (i.method() === "PUT" && gonderilen.push(i.url())));
  await page.route("**/api/**", (yol) => yol.abort());
  await page.goto("/lisanslar.txt"); // no page of the game is open
  await page.evaluate(() => localStorage.clear());
  gonderilen.length = 0;
  await page.goto("/acilis.html");
  await page.getByRole("button", { name: "BAŞLA" }).tap();
  await expect(page.locator("#bvyukle")).toContainText("Bağlantı yok");
  expect(gonderilen).toEqual([]);
  await page.unroute("**/api/**");
  await page.getByRole("button", { name: "Tekrar dene" }).tap();
  await kaleBekle(page);
  expect((await durum(page)).kaleAd).toBe("Bozkır");

  // Next time another one has the castle.
  await page.goto("/lisanslar.txt");
  const ikinci = await browser.newPage({ baseURL: sunucu.adres });
  await girisYap(ikinci, o);
  await kaleBekle(ikinci);
  await ikinci.close();
  await page.evaluate(() => localStorage.clear());
  await page.goto("/acilis.html");
  await page.getByRole("button", { name: "BAŞLA" }).tap();
  await expect(page.locator("#bvonay")).toContainText("başka bir cihazdan giriş yapılmış");
});

test("who comes back to a game that his phone has killed cannot tap before his newest castle is there", async ({
  page,
  sunucu,
}) => {
  await kaleAc(page, await sunucu.oyuncu("orta"));
  const adla = (kaleAd: string) =>
    page.evaluate(async (kaleAd) => {
      window.BV!.kaydet({ ...window.BV!.yukle(), kaleAd });
      await window.BV!.sunucuyaYaz(true);
      return { ...localStorage };
    }, kaleAd);
  const eski = await adla("Eski");
  await page.waitForTimeout(600);
  await adla("Yeni");
  await page.goto("/lisanslar.txt");
  await page.waitForTimeout(600); // what the castle has sent last is answered
  await page.evaluate((d) => void Object.assign(localStorage, d), eski);
  let soruldu = 0;
  await page.route("**/api/ben", async (yol) => {
    soruldu++;
    await page.waitForTimeout(2500); // by then the old castle stands
    await yol.continue();
  });
  await page.goto("/kale.html", { waitUntil: "commit" });
  await kaleBekle(page);
  expect([(await durum(page)).kaleAd, soruldu]).toEqual(["Yeni", 1]);
});

test("an army that has fought before its phone was killed does not fight once more", async ({ page, sunucu }) => {
  await kaleAc(page, await sunucu.oyuncu("orta"));
  const sakla = (arka: object[]) =>
    page.evaluate(async (arka) => {
      localStorage.brenvald_yolda = JSON.stringify({ arka, sefer: [] });
      await window.BV!.sunucuyaYaz(true);
      return { ...localStorage };
    }, arka);
  const yol = { p: [0, 9].map((n) => [n, n]), km: 9, saniye: 90, hedef: { o: [9, 9], ad: "" } };
  const av = { ...yol, tur: "canavar", ordu: { koc: 900 }, yaratik: { __y: [9, 9], sv: 1 } };
  const eski = await sakla([{ bitis: Date.now() - 60_000, r: av }]);
  await page.waitForTimeout(600);
  await sakla([]);
  await page.goto("/lisanslar.txt");
  await page.waitForTimeout(600);
  await page.evaluate((d) => void Object.assign(localStorage, d), eski);
  let bilir: Promise<void> | undefined;
  await page.route(/api\/(hesap\/durum|ben)$/, async (yol) => {
    bilir ??= page.waitForTimeout(3000); // the map knows by then of all other armies
    await bilir;
    await yol.continue();
  });
  await page.goto("/turkiye.html", { waitUntil: "commit" });
  await page.waitForEvent("framenavigated"); // it begins anew with the newest castle
  await haritaBekle(page);
  await page.waitForTimeout(3000);
  expect((await durum(page)).yrtGun?.n ?? 0).toBe(0);
});

test("everything deleted, then a login on the start page", async ({ page, sunucu }) => {
  const o = await sunucu.oyuncu("orta");
  await girisYap(page, { eposta: o.eposta, sifre: `${o.sifre} ` }); // some keyboards add a blank
  await kaleBekle(page);
  const d = await durum(page);
  expect([d.kaleAd, d.insaat?.length]).toEqual(["Bozkır", 1]);
});

test("the server stops in the middle and starts again", async ({ page, browser, sunucu }) => {
  const o = await sunucu.oyuncu("orta");
  await kaleAc(page, o);
  await sunucu.durdur();
  await page.locator("#minikale").dispatchEvent("click");
  await page.locator("#panel .yy").tap();
  await page.locator("#ypen .yy").tap();
  await expect(page.locator("#ypen")).toHaveCount(0);
  await sunucu.baslat();
  await page.evaluate(() => window.BV!.sunucuyaYaz(true));

  const ikinci = await browser.newPage({ baseURL: sunucu.adres });
  await girisYap(ikinci, o);
  await kaleBekle(ikinci);
  expect((await durum(ikinci)).insaat?.map((i) => i.kod).sort()).toEqual(["kale", "koc"]);
  await ikinci.close();
});

test("a copy of the data is put back, then the newer data again: who has begun or changed phones since goes on with his castle", async ({
  page,
  browser,
  sunucu,
}) => {
  test.skip(process.platform === "win32", "nothing stops a server gently there: it notes no time at its end");
  const tasinan = await sunucu.oyuncu("orta");
  sunucu.kopyala();
  const baslayan = await sunucu.oyuncu("orta");
  await kaleAc(page, baslayan);
  const ikinci = await browser.newPage({ baseURL: sunucu.adres });
  await girisYap(ikinci, tasinan);
  await kaleBekle(ikinci);
  const benimId = () => page.evaluate(() => window.BV!.benimId());
  const kazan = (sayfa: Page) =>
    sayfa.evaluate(() => {
      const d = window.BV!.yukle();
      d.gum += 321;
      window.BV!.kaydet(d);
      return window.BV!.sunucuyaYaz(true);
    });
  for (const kazanilan of [321, 642]) {
    await kazan(page);
    await kazan(ikinci);
    await sunucu.kopyayaDon();

    const yenilendi = page.waitForEvent("load");
    await page.evaluate(() => void window.BV!.olayCek());
    await yenilendi;
    await kaleBekle(page);
    expect((await benimId()) === baslayan.id).toBe(kazanilan > 321);
    await ikinci.evaluate(() => void window.BV!.olayCek());
    await ikinci.locator("#bvonay").getByRole("button", { name: "Hesap Girişi" }).tap();
    const form = ikinci.locator("#bvhesap");
    await form.getByLabel("E-posta").fill(tasinan.eposta);
    await form.getByLabel("Şifre", { exact: true }).fill(tasinan.sifre);
    const girildi = ikinci.waitForEvent("load");
    await form.getByRole("button", { name: "Giriş yap" }).tap();
    await girildi;
    await kaleBekle(ikinci);

    for (const sayfa of [page, ikinci]) {
      await sayfa.evaluate(() => window.BV!.sunucuyaYaz(true));
      const { kale } = await sayfa.evaluate(() => window.BV!.ben());
      expect(kale?.durum?.gum).toBe(tasinan.kale.durum!.gum! + kazanilan);
    }
  }
  await ikinci.close();
});

for (const [ne, cevap] of [
  ["no server", (yol: Route) => yol.abort()],
  [
    "a hotel's login page in its place",
    (yol: Route) => yol.fulfill({ contentType: "text/html", body: "<h1>Wi-Fi</h1>" }),
  ],
] as const)
  test(`every page runs with ${ne}`, async ({ page, sunucu }) => {
    const o = await sunucu.oyuncu("orta");
    await kaleAc(page, o);
    const hatalar: string[] = [];
    page.on("pageerror", (e) => hatalar.push(e.message));
    await page.route("**/api/**", cevap);
    for (const sayfa of ["acilis", "yoldas", "turkiye", "kale"]) {
      await page.goto(`/${sayfa}.html`);
      await page.waitForTimeout(500);
    }
    await kaleBekle(page);
    // What the background timers do in their first minute
    await page.evaluate(async () => {
      const BV = window.BV!;
      await Promise.allSettled([
        BV.olayCek(),
        BV.sunucuyaYaz(true),
        BV.ayarYenile(),
        BV.yasakBak(),
        BV.kazancBekleyen(),
      ]);
    });
    expect(hatalar).toEqual([]);
    expect((await durum(page)).kaleAd).toBe("Bozkır");
    expect(await page.evaluate(() => JSON.parse(localStorage.brenvald_hesap).anahtar)).toBe(o.anahtar);
  });

test("a castle with a full mailbox is saved on a line of four kilobytes a second", async ({ page, sunucu }) => {
  const o = await sunucu.oyuncu("orta");
  await kaleAc(page, o);
  const hat = await page.context().newCDPSession(page);
  await hat.send("Network.emulateNetworkConditions", {
    ...{ offline: false, latency: 100, downloadThroughput: 100_000, uploadThroughput: 4000 },
  });
  const kaydedildi = await page.evaluate(() => {
    const BV = window.BV!;
    const d = BV.yukle();
    for (let i = 0; i < 60; i++) BV.yaratikSavas(d, 1 + (i % 9), { at: 50 + i, koc: 20 }, `Canavar ${i}`);
    BV.kaydet(d);
    return BV.sunucuyaYaz(true);
  });
  expect(kaydedildi).toBe(true);
  expect((await sunucu.sor(o, "/ben")).kale.durum.posta).toEqual((await durum(page)).posta);

  // Some firewalls let no compressed body through.
  await hat.send("Network.disable");
  await page.route("**/api/kale", (yol) =>
    yol.request().headers()["content-encoding"] ? yol.fulfill({ status: 403, json: {} }) : yol.continue(),
  );
  expect(await page.evaluate(() => window.BV!.sunucuyaYaz(true))).toBe(true);
});

test("a page is asked for each time, because an update takes its scripts away", async ({ request }) => {
  const sor = (adres: string, iz = "") => request.get(adres, { headers: { "if-none-match": iz } });
  const sayfa = await sor("/kale.html");
  const { etag = "", "cache-control": omur } = sayfa.headers();
  const betik = /assets\/kale-[^"]+\.js/.exec(await sayfa.text())![0];
  expect([omur, (await sor("/kale.html", etag)).status()]).toEqual(["no-cache", 304]);
  expect((await sor(`/${betik}`)).headers()["cache-control"]).toContain("immutable");
});

test("a new version's page runs whole before its server is started again", async ({ page }) => {
  const yer = `test-results/yeni-surum-${Date.now()}`;
  cpSync("dist-sunucu", `${yer}/dist-sunucu`, { recursive: true });
  mkdirSync(`${yer}/dist`);
  const koy = (surum: number) => writeFileSync(`${yer}/dist/kale.html`, `<script>window.name = ${surum}</script>`);
  koy(1);
  const env = { ...process.env, PORT: "0", VERI: "veri.db", TOHUM: "0" };
  const sunucu = spawn(process.execPath, ["dist-sunucu/ana.js"], { cwd: yer, env });
  const [adres] = await once(sunucu.stdout, "data");
  koy(2);
  await page.goto(`${String(adres).trim()}/kale.html`);
  const surum = await page.evaluate(() => window.name);
  sunucu.kill();
  expect(surum).toBe("2");
});

test("nobody fetches the players' data from a server that was started in the game's folder", async ({ request }) => {
  const yer = `test-results/icinde-${Date.now()}`;
  cpSync("dist-sunucu", `${yer}/dist-sunucu`, { recursive: true });
  mkdirSync(`${yer}/dist`);
  for (const ad of ["kale.html", "kopya.db"]) writeFileSync(`${yer}/dist/${ad}`, "");
  if (process.platform !== "win32") symlinkSync("../oyuncular", `${yer}/dist/kale`); // not everybody may make one there
  const env = { ...process.env, PORT: "0", VERI: "kale", TOHUM: "0" };
  const sunucu = spawn(process.execPath, ["../dist-sunucu/ana.js"], { cwd: `${yer}/dist`, env });
  const [adres] = await once(sunucu.stdout, "data");
  const kodlar = ["kale.html", "kale", "kale.anahtar", "kopya.db"].map(async (ad) =>
    (await request.get(`${String(adres).trim()}/${ad}`)).status(),
  );
  expect(await Promise.all(kodlar).finally(() => sunucu.kill())).toEqual([200, 404, 404, 404]);
});

test("an update sends no picture again that it has not changed", async ({ request }) => {
  const resim = "gorsel/rozetler.webp";
  const sor = (iz = "") => request.get(`/${resim}`, { headers: { "if-none-match": iz } });
  const { etag } = (await sor()).headers();
  utimesSync(`dist/${resim}`, new Date(), new Date()); // a build writes all of them anew
  expect((await sor(etag)).status()).toBe(304);
});

test("a castle that cannot be read comes back from the server", async ({ page, sunucu }) => {
  await kaleAc(page, await sunucu.oyuncu("orta"));
  await page.evaluate(() => {
    localStorage.brenvald_kale = '{"kale":12,"dem":24';
    localStorage.brenvald_yoldas = "<b>";
  });
  await page.reload();
  await kaleBekle(page);
  expect((await durum(page)).kaleAd).toBe("Bozkır");
});

test("a companion keeps its name when its pictures do not come", async ({ page, sunucu }) => {
  await kaleAc(page, await sunucu.oyuncu("zengin"));
  await page.route("**/hayvan-*", (yol) => yol.abort());
  await page.route("**/kesik/**", (yol) => yol.abort());
  await page.goto("/yoldas.html?degistir=1");
  await expect(page.locator("#yukleniyor")).toHaveText("Resimler yüklenemedi.");
  await page.getByRole("button", { name: "Dostumu Değiştir" }).tap();
  await kaleBekle(page);
  expect(await page.evaluate(() => JSON.parse(localStorage.brenvald_yoldas))).toEqual({ kod: "kartal", ad: "Rüzgâr" });
});
