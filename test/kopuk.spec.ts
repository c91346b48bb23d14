// The line is cut while a page opens, and comes back: nobody has to load it again himself.
import { expect, type Page, test } from "@playwright/test";
import type { Gelen } from "../harita/core/sozlesme";
import { bilgi, haritaBekle, kaleBekle, oyuncu } from "./ortak";

test.skip(({ viewport }) => viewport?.width !== 390, "the same in both orientations");

/** Lets nothing through that fits, until it is called again; tells how many pages came. */
async function kes(page: Page, ne: RegExp): Promise<{ hat: boolean; sayfa: number }> {
  const durum = { hat: false, sayfa: 0 };
  await page.route(/./, (yol) => {
    const istek = yol.request();
    if (istek.isNavigationRequest()) durum.sayfa++;
    const ilk = istek.isNavigationRequest() && durum.sayfa === 1; // then the phone went into the tunnel
    return durum.hat || ilk || !ne.test(istek.url()) ? yol.fallback() : yol.abort("internetdisconnected");
  });
  return durum;
}

const SAYFALAR: [ad: string, geldi: (page: Page) => Promise<void>][] = [
  ["acilis", (page) => expect(page.locator("#oyna")).toHaveText(/./)],
  ["yoldas", (page) => expect(page.locator("#kartlar [data-i]").first()).toBeVisible()],
  ["kale", kaleBekle],
  ["turkiye", haritaBekle],
];
for (const [ad, geldi] of SAYFALAR)
  test(`${ad}: a page whose code does not come says so, and loads itself when there is a line`, async ({ page }) => {
    await oyuncu(page, "orta");
    await page.evaluate(() => {
      localStorage.brenvald_dil = "en";
    });
    const hat = await kes(page, /./);
    await page.goto(`/${ad}.html`, { waitUntil: "commit" });
    const soz = page.getByRole("alert").filter({ hasText: "No connection" });
    await expect(soz).toBeVisible();
    await page.waitForTimeout(2000);
    expect(hat.sayfa, "no loop without a line").toBe(1);
    hat.hat = true;
    await geldi(page);
    await expect(soz).toHaveCount(0);
    expect(hat.sayfa).toBe(2);
  });

test("what a castle still lacks when the line is cut comes later: buttons' pictures, the statue, the windows' code", async ({
  page,
}) => {
  await oyuncu(page, "zengin");
  const hat = await kes(page, /gorsel|pencereler|kale\.html/);
  await page.reload();
  await kaleBekle(page);
  const resimsiz = () =>
    page.evaluate(() =>
      ["#bvmenu img", "#bvsag img", "#tuzaklar img", "#minikale img"].filter(
        (s) => ![...document.querySelectorAll<HTMLImageElement>(s)].some((r) => r.naturalWidth),
      ),
    );
  expect(await resimsiz()).not.toEqual([]);
  hat.hat = true;
  // The page may load itself in the middle of either.
  await expect(async () => expect(await resimsiz()).toEqual([])).toPass();
  const magaza = page.locator("#bvmagaza");
  await expect(async () => {
    if (await magaza.isHidden()) await page.getByRole("button", { name: "Mağaza" }).tap();
    await expect(magaza).toBeVisible({ timeout: 2000 });
  }).toPass();
});

test("a castle that lacks the windows' code loads itself neither under an open window nor without a line", async ({
  page,
  context,
}) => {
  await oyuncu(page, "orta");
  const hat = await kes(page, /pencereler|kale\.html/);
  await page.reload();
  await kaleBekle(page);
  await page.locator("#minikale").dispatchEvent("click");
  await page.locator("#panel .yy").tap();
  const soruldu = page.waitForResponse(/kale\.html/);
  hat.hat = true; // for a moment
  await soruldu;
  await context.setOffline(true);
  await page.locator("#ypen .kx").tap();
  await page.waitForTimeout(2000);
  await expect(page.locator("#bvmenu")).toBeVisible();
  expect(hat.sayfa).toBe(1);
  await context.setOffline(false);
  await expect.poll(() => hat.sayfa).toBe(2);
  await kaleBekle(page);
});

test("without a line the player stays on his screen", async ({ page, context }) => {
  await oyuncu(page, "orta");
  await page.waitForLoadState("networkidle"); // a screen that lacks something loads itself when the line is back
  await context.setOffline(true);
  const harita = page.getByRole("button", { name: "Harita", exact: true });
  await harita.tap();
  await expect(bilgi(page)).toHaveText("Bağlantı yok");
  await context.setOffline(false);
  await harita.tap();
  await haritaBekle(page);
  await context.setOffline(true);
  await page.evaluate(() => window.bvEgitimGoster!(2)); // the guide leads him home
  await expect(bilgi(page)).toHaveText("Bağlantı yok");
});

test("without a line a new language waits for one", async ({ page, context }) => {
  await oyuncu(page, "orta");
  await page.waitForLoadState("networkidle");
  await context.setOffline(true);
  await page.evaluate(() => {
    window.BrenvaldApp = {}; // it keeps other screens, but none that begins anew
    window.BV_DIL!.pencere();
  });
  await page.getByRole("button", { name: "Deutsch" }).tap();
  await expect(bilgi(page)).toHaveText("Bağlantı yok");
  const gizli = await page.evaluate(() => {
    window.BV_GIZLI = true;
    window.bvSayfaGeldi!(); // back from the map
    return window.BV_GIZLI;
  });
  expect(gizli, "he plays on at once").toBe(false);
  await page.evaluate(() => {
    window.BV_GIZLI = true; // and to the map again
  });
  await context.setOffline(false);
  await page.waitForTimeout(3000);
  await expect(page.locator("html"), "a new page would not know that it is hidden").toHaveAttribute("lang", "tr");
  await page.evaluate(() => window.bvSayfaGeldi!());
  await expect(page.locator("html")).toHaveAttribute("lang", "de");
  await kaleBekle(page);

  await page.goto("/acilis.html"); // no window of the game can say so there
  await context.setOffline(true);
  await page.evaluate(() => window.BV_DIL!.pencere());
  await page.getByRole("button", { name: "English" }).tap();
  await expect(page.getByRole("alert").filter({ hasText: "No connection" })).toBeVisible();
  await context.setOffline(false);
  await expect(page.locator("html")).toHaveAttribute("lang", "en");
});

test("a map whose painters did not come has its castles when there is a line", async ({ page }) => {
  await oyuncu(page, "orta");
  const hat = await kes(page, /sprite-isci|iscisiz|turkiye\.html/);
  await page.goto("/turkiye.html");
  await haritaBekle(page);
  hat.hat = true;
  await expect.poll(() => hat.sayfa).toBe(2);
  await haritaBekle(page);
});

test("a map whose code is lost on a line that fell silent loads itself", async ({ page }) => {
  await oyuncu(page, "orta");
  await page.clock.install();
  let sayfa = 0;
  await page.route(/turkiye\.html|\/harita-[\w-]+\.js/, (yol) => {
    if (yol.request().isNavigationRequest()) sayfa++;
    return sayfa === 1 && yol.request().url().endsWith(".js") ? undefined : yol.fallback(); // never answered
  });
  await page.goto("/turkiye.html", { waitUntil: "domcontentloaded" });
  await page.clock.fastForward(150_000);
  await expect.poll(() => sayfa).toBe(2);
  await haritaBekle(page);
});

test("companions whose list a proxy refuses while the server starts anew come ready cut", async ({ page }) => {
  await page.route(/\/liste-\w+\.json/, (yol) => yol.fulfill({ status: 502 }), { times: 1 });
  const kesik = page.waitForRequest(/\/hayvan-aslan-3-/);
  await page.goto("/yoldas.html");
  await kesik;
});

test("a script that somebody on the way put into a page keeps nobody from playing", async ({ page }) => {
  let sayfa = 0;
  await page.route("**/acilis.html", async (yol) => {
    if (yol.request().isNavigationRequest()) sayfa++;
    const response = await yol.fetch();
    const body = (await response.text()).replace(
      "</body>",
      '<script src="https://sayac.invalid/assets/s.js"></script>$&',
    );
    await yol.fulfill({ response, body });
  });
  await page.goto("/acilis.html");
  await expect(page.locator("#oyna")).toHaveText(/./);
  await page.waitForTimeout(1000);
  expect(sayfa, "loads itself").toBe(1);
});

test("a proxy may show the game below a path", async ({ page }) => {
  await oyuncu(page, "orta");
  await page.route(/^http/, (yol) => {
    const adres = yol.request().url();
    return adres.includes("/oyun/") ? yol.continue({ url: adres.replace("/oyun/", "/") }) : yol.abort();
  });
  await page.goto("/oyun/kale.html");
  await kaleBekle(page);
  expect(await page.evaluate(() => window.BV!.sunucuyaYaz(true)), "the server has the castle").toBe(true);
});

test("the castle is saved while music and pictures hold all the browser's connections", async ({ page, context }) => {
  await oyuncu(page, "orta");
  await page.evaluate(() => window.BV!.sunucuyaYaz(true));
  const cdp = await context.newCDPSession(page);
  let gelen = 0;
  cdp.on("Fetch.requestPaused", () => gelen++); // and goes no further
  await cdp.send("Fetch.enable", { patterns: [{ urlPattern: "*/ses/*", requestStage: "Response" }] });
  await page.evaluate(() => {
    for (let i = 0; i < 6; i++) void fetch(`ses/harita.mp3?${i}`);
  });
  await expect.poll(() => gelen).toBeGreaterThan(5);
  const kaydet = () => page.evaluate(() => window.BV!.sunucuyaYaz(true));
  expect(await kaydet()).toBe(true);
  await context.clearCookies(); // a new player has no cookie yet, which only these connections bring
  await expect.poll(() => page.evaluate(() => document.cookie)).toBe("");
  expect([await kaydet(), await kaydet()]).toEqual([true, true]);
});

test("a slow line brings what a tap needs first, then the next screen, and music last", async ({ page, context }) => {
  const cdp = await context.newCDPSession(page);
  const hat = { offline: false, latency: 120, downloadThroughput: -1, uploadThroughput: -1 };
  await cdp.send("Network.emulateNetworkConditions", hat);
  const sira = ["/pencereler-", "/turkiye.html", "/zemin/yuz.paket", "/harita.mp3"];
  const istenen = new Set<string>();
  page.on("request", (istek) => {
    for (const ne of sira) if (istek.url().includes(ne)) istenen.add(ne);
  });
  await oyuncu(page, "orta");
  await expect.poll(() => [...istenen]).toEqual(sira);
});

test("on a slow line music waits for the next screen, but neither for ever nor for who switches it on", async ({
  page,
}) => {
  await page.clock.install();
  await page.addInitScript(() => {
    const sayfa = [{ requestStart: 0, responseEnd: 500 }] as PerformanceNavigationTiming[];
    performance.getEntriesByType = () => sayfa;
  });
  await page.route("**/turkiye.html", () => {}); // never answered
  for (const isteyen of [
    () => page.clock.fastForward(100_000),
    () => page.evaluate(() => [0, 1].map(() => window.bvMuzikAyar!()[1]())), // off and on
  ]) {
    const sonraki = page.waitForRequest("**/turkiye.html");
    await oyuncu(page, "orta");
    await sonraki;
    const muzik = page.waitForRequest("**/harita.mp3");
    expect(await Promise.race([muzik, page.waitForTimeout(1000)])).toBeUndefined();
    await isteyen();
    await muzik;
  }
});

test("who guards the server with a cookie of his own lets the game through, whatever he says without it", async ({
  page,
  context,
  baseURL,
}) => {
  await oyuncu(page, "orta");
  await context.addCookies([{ name: "bekci", value: "1", url: baseURL! }]);
  const GIRIS = { status: 302, headers: { location: "https://giris.invalid/" } };
  for (const bekci of [{ status: 401, json: { error: "unauthorized" } }, { status: 202 }, GIRIS]) {
    let kale = false;
    await page.route("**/api/**", async (yol) => {
      const { cookie } = await yol.request().allHeaders();
      if (!cookie?.includes("bekci")) return yol.fulfill(bekci);
      kale ||= yol.request().method() === "PUT";
      return yol.fallback();
    });
    await page.reload();
    await kaleBekle(page);
    await page.evaluate(() => window.BV!.sunucuyaYaz(true));
    expect(kale, JSON.stringify(bekci)).toBe(true);
    await page.unroute("**/api/**");
  }
});

test("a castle whose language is missing is played in Turkish", async ({ page }) => {
  await oyuncu(page, "orta");
  await page.evaluate(() => {
    localStorage.brenvald_dil = "de";
  });
  let sayfa = 0;
  page.on("request", (istek) => {
    if (istek.isNavigationRequest()) sayfa++;
  });
  await page.route("**/dil-de-*", (yol) => yol.fulfill({ status: 404 }));
  await page.reload();
  await expect.poll(() => sayfa, "it may have been the line").toBe(3);
  await kaleBekle(page);
  await page.getByRole("button", { name: "Mağaza" }).tap();
  await expect(page.locator("#bvmagaza")).toBeVisible();
  await page.waitForTimeout(2000);
  expect(sayfa).toBe(3);
});

test("what arrives damaged is asked for again: browsers keep it", async ({ page }) => {
  await oyuncu(page, "orta");
  await page.evaluate(() => {
    localStorage.brenvald_dil = "de";
  });
  for (const dosya of [/\/dil-de-/, /\/dil-\w{8}\.js/, /\/kale-[\w-]+\.js/, /\/oyun-[\w-]+\.js/]) {
    let saklanan = true;
    await page.route(dosya, async (yol) => {
      if (yol.request().resourceType() === "fetch") saklanan = false;
      else if (saklanan) return yol.fulfill({ contentType: "text/javascript", body: 'BV_DIL_KUR({"' });
      return yol.fallback();
    });
    await page.evaluate(() => sessionStorage.clear()); // no page loads itself again and again
    await page.reload();
    await expect(page).toHaveTitle("Brenvald — Burg");
    await kaleBekle(page);
  }
});

test("a castle whose code stays damaged says so, and opens when it comes whole", async ({ page }) => {
  await oyuncu(page, "orta");
  let yarim = true;
  await page.route(/\/kale-[\w-]+\.js/, (yol) =>
    yarim ? yol.fulfill({ contentType: "text/javascript", body: "(" }) : yol.fallback(),
  );
  await page.reload({ waitUntil: "commit" });
  await expect(page.getByRole("alert").filter({ hasText: "Bağlantı yok" })).toBeVisible();
  yarim = false;
  await kaleBekle(page);
});

test("the alarm of an attack ends with the phone's own clock", async ({ page }) => {
  await page.clock.install();
  await oyuncu(page, "orta");
  await kes(page, /./);
  await page.clock.pauseAt(Date.now() + 10_000);
  await page.evaluate(() => {
    const saldiri = { id: 1, tur: "saldiri", ad: "Yaban", sv: 9, toplamMs: 60_000, kalanMs: 2500 } as Gelen;
    window.bvGelenGercek!([saldiri, { ...saldiri, id: 2, kalanMs: 4000 }]);
  });
  const alarm = page.locator("#bvalarm.acik");
  await page.clock.runFor(3500);
  await expect(alarm, "the second is still to come").toBeVisible();
  await page.clock.runFor(1500);
  await expect(alarm).toHaveCount(0);
});
