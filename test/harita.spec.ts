// The map as a player uses it: fingers, wheel, buttons, search, the way home.
import { expect, type Page, test } from "@playwright/test";
import sharp from "sharp";
import { aceleci, bilgi, haritaBekle, oyuncu } from "./ortak";

/** Zoom a pixel ratio, as the map tells it: 19.2 near, 7.7 far, 3.8 very far. */
const yakinlik = (page: Page) => page.evaluate(() => Number(/ z ([\d.]+)/.exec(window.bvTaniEk!())![1]));
/** The flight to another level is over: until then a touch would only stop it. */
const vardi = (page: Page) => expect(page.locator("html.bv-gecis")).toHaveCount(0);
async function haritaAc(page: Page, hash = ""): Promise<void> {
  await page.goto(`/turkiye.html${hash}`);
  await page.waitForFunction(() => !document.getElementById("bvperde") && localStorage.brenvald_konum);
}
/** Fingers on the screen, each from one point to another. */
async function parmak(
  page: Page,
  yollar: [x0: number, y0: number, x1: number, y1: number][],
  adim = 12,
): Promise<void> {
  const cdp = await page.context().newCDPSession(page);
  const yolla = (type: "touchStart" | "touchMove" | "touchEnd", i: number) =>
    cdp.send("Input.dispatchTouchEvent", {
      type,
      touchPoints:
        type === "touchEnd"
          ? []
          : yollar.map(([x0, y0, x1, y1], id) => ({
              id,
              x: x0 + ((x1 - x0) * i) / adim,
              y: y0 + ((y1 - y0) * i) / adim,
            })),
    });
  await yolla("touchStart", 0);
  for (let i = 1; i <= adim; i++) await yolla("touchMove", i);
  await page.waitForTimeout(120); // no flick
  await yolla("touchEnd", adim);
}

test("fingers and wheel move the view by levels; what slid equals what is painted anew", async ({ page }) => {
  await oyuncu(page, "orta");
  await page.addInitScript(() => {
    localStorage.brenvald_hafif = "0"; // it flies from level to level
  });
  await haritaAc(page);
  const { width: W, height: H } = page.viewportSize()!;
  const [x, y] = [W * 0.4, H * 0.5];
  expect(await yakinlik(page)).toBe(7.7);

  await parmak(page, [[x, y, x - 70, y - 90]]);
  await parmak(page, [[x, y, x + 20, y + 60]]);
  const ayni = () =>
    page.evaluate(async () => {
      const c = document.querySelector<HTMLCanvasElement>("#c")!;
      // The part of the surface that the window shows.
      const bak = () => {
        const yer = c.getBoundingClientRect();
        const oran = c.width / yer.width;
        const [x, y, en, boy] = [-yer.x, -yer.y, innerWidth, innerHeight].map((v) => Math.round(v * oran));
        return c.getContext("2d")!.getImageData(x!, y!, en!, boy!).data;
      };
      const kare = () => new Promise((ok) => requestAnimationFrame(() => requestAnimationFrame(ok)));
      // What lives on the map follows the clocks: they stand still between the two pictures.
      const [t, simdi] = [performance.now(), Date.now()];
      const saatler = [performance.now, Date.now] as const;
      performance.now = () => t;
      Date.now = () => simdi;
      await kare();
      const once = bak();
      dispatchEvent(new Event("resize")); // all is painted anew
      await kare();
      const sonra = bak();
      [performance.now, Date.now] = saatler;
      let fark = 0;
      for (let i = 0; i < once.length; i++) if (Math.abs(once[i]! - sonra[i]!) > 2) fark++;
      return fark;
    });
  await expect.poll(ayni, { timeout: 30_000 }).toBe(0);

  await parmak(page, [
    [x - 20, y, x - 60, y],
    [x + 20, y, x + 60, y],
  ]);
  await expect.poll(() => yakinlik(page)).toBe(19.2);
  await page.locator("#c").dispatchEvent("wheel", { deltaY: 100, clientX: x, clientY: y });
  await expect.poll(() => yakinlik(page)).toBe(7.7);
  await page.getByRole("button", { name: "Uzaklaştır" }).click();
  await expect.poll(() => yakinlik(page)).toBe(3.8);
  await page.getByRole("button", { name: "Uzaklaştır" }).click();
  await expect.poll(() => yakinlik(page)).toBeLessThan(0.6);
  await vardi(page);
  await page.touchscreen.tap(x, y);
  await expect.poll(() => yakinlik(page)).toBe(7.7);
});

test("a tap on the own castle opens its window and presses nothing in it", async ({ page }) => {
  await oyuncu(page, "orta");
  await page.route("**/harita/yuruyusler", (r) => r.fulfill({ json: { liste: [] } })); // an army would be tapped first
  await page.route("**/harita/kaleler*", (r) => r.fulfill({ json: { kaleler: [] } })); // and neighbours push it aside
  await haritaAc(page);
  await page.evaluate(() => window.kalemeDon!());
  await expect.poll(() => yakinlik(page)).toBe(19.2);
  await vardi(page);
  const { width: W, height: H } = page.viewportSize()!;
  const yer: [number, number] = [W / 2 - 20, H / 2];
  const dokun = await aceleci(page);
  await dokun(yer);
  await expect(page.locator(".kkart").first()).toBeVisible();
  // One of its buttons lies where the finger was.
  expect(await page.evaluate(([x, y]) => !!document.elementFromPoint(x, y)?.closest(".kkart"), yer)).toBe(true);
  for (let i = 0; i < 3; i++) await dokun(yer);
  await page.waitForTimeout(300);
  await expect(page.getByText("Kalkan yok")).toBeVisible();

  // A price is asked about first: both halves of a double tap together ask only once.
  const once = await page.evaluate(() => {
    const d = window.BV!.yukle();
    for (const detail of [1, 2])
      document
        .querySelector("#benimmenu [data-k=kalkan24]")!
        .dispatchEvent(new MouseEvent("click", { bubbles: true, detail }));
    return d.elmas;
  });
  await expect(page.locator("#benimmenu .onay")).toContainText("Onayla");
  expect(await page.evaluate(() => window.BV!.yukle().elmas)).toBe(once);
});

test("a coordinate is found, the pill leads home, and home is the same on another device", async ({
  page,
  browser,
}) => {
  // A castle that is saved before the map opens has its place already.
  await page.route("**/api/kale", (r) => (page.url().endsWith("/kale.html") ? r.abort() : r.fallback()));
  const o = await oyuncu(page, "yeni");
  await haritaAc(page);
  await expect.poll(() => yakinlik(page)).toBe(19.2); // a new player is led home when his place is certain
  await vardi(page);
  const pus = page.locator("#bvpus");
  await expect(pus).toBeHidden();

  for (const ad of ["Yaratık bul", "Ara"]) {
    await page.getByRole("button", { name: ad, exact: true }).click();
    expect(await page.evaluate(() => [window.bvGeri!(), window.bvGeri!()]), ad).toEqual([true, false]);
  }
  await page.evaluate(() => window.bvGuncelSerit!(1)); // the reminder of a newer version leaves the search free
  await page.getByRole("button", { name: "Ara", exact: true }).click();
  const alan = page.getByPlaceholder("7965-4668 / ID");
  await alan.tap();
  await alan.fill("12");
  await alan.press("Enter");
  await expect(bilgi(page)).toHaveText("Koordinatı yaz ya da yapıştır (7965-4668) ya da oyuncu ID");
  await alan.fill("-1481-3953");
  await alan.press("Enter");
  await expect(pus).toContainText(/Kalen · \d+\.\d{3} km/);
  await pus.click();
  await expect(pus).toBeHidden();

  const ev = await page.evaluate(() => window.bvBenimKoor!());
  const baska = await browser.newPage();
  await baska.addInitScript(
    (hesap) => {
      localStorage.brenvald_hesap ??= hesap;
      localStorage.brenvald_konum ??= '{"x":0,"y":0}'; // what first versions left behind
    },
    JSON.stringify({ id: o.id, anahtar: o.anahtar }),
  );
  await haritaAc(baska);
  await expect.poll(() => baska.evaluate(() => window.bvBenimKoor!())).toEqual(ev);
  await baska.close();
});

test("a change of the player's state reaches everybody on the map", async ({ page }) => {
  await oyuncu(page, "orta");
  await page.route(/\/(?:kale-sv15|us)\.webp/, () => {}); // the castle keeps its picture until the new one has come
  await haritaAc(page);
  await page.evaluate(() => {
    window.BV!.kaydet({ ...window.BV!.yukle(), kale: 15 });
    window.bvDurumDegisti!();
  });
  await expect(page.locator("#etiketler .k.ben")).toHaveText("15");
});

test("a siege has a scene of its own; when the phone takes its drawing away, the map shows a simpler one", async ({
  page,
}) => {
  test.skip(page.viewportSize()?.width !== 390, "the same scene in both orientations");
  await oyuncu(page, "orta");
  await haritaAc(page);
  const izle = () =>
    page.evaluate(async () => {
      const [kale] = await window.BV!.gercekKaleler();
      const [ox, oy] = window.BV!.KOOR_OFS;
      window.bvSavasIzle!(kale!.x + ox, kale!.y + oy, { sv: kale!.sv });
    });
  await izle();
  await page.waitForFunction(() => window.BVS?.hazir); // who has to wait for it long sees the simpler one
  await izle();
  const sahne = page.locator("#bvsahne");
  await expect(sahne).toBeVisible();
  await expect.poll(() => page.evaluate(() => window.BVS!.kom?.yuru)).toBe(true);
  await sahne.evaluate((c: HTMLCanvasElement) => c.dispatchEvent(new Event("webglcontextlost")));
  await expect(sahne).toBeHidden();
  expect(await page.evaluate(() => window.BVS!.hazir)).toBe(false);
});

test("what lives is painted beside the page, and by the page when that breaks", async ({ page }) => {
  test.skip(page.viewportSize()?.width !== 390, "the same layer in both orientations");
  await oyuncu(page, "orta");
  await page.evaluate(() => window.BV!.kaydet({ ...window.BV!.yukle(), kalkan: Date.now() + 3_600_000 }));
  /** How many pixels show something of it, where it lies in the window: the dome over the own castle at least. */
  const boyali = () =>
    page.evaluate(() => {
      const g = new OffscreenCanvas(innerWidth, innerHeight).getContext("2d")!;
      for (const c of document.querySelectorAll<HTMLCanvasElement>("#canli canvas")) {
        const { x, y, width, height } = c.getBoundingClientRect();
        g.drawImage(c, x, y, width, height);
      }
      const { data } = g.getImageData(0, 0, innerWidth, innerHeight);
      return data.filter((v, i) => i % 4 === 3 && v > 0).length;
    });
  const beklenen = 500;
  await haritaAc(page);
  await expect.poll(boyali).toBeGreaterThan(beklenen);

  await page.route(/canli-isci/, (r) => r.abort());
  await haritaAc(page);
  await expect.poll(boyali).toBeGreaterThan(beklenen);

  // What a dead graphics process has taken along comes back with a new page.
  const yeniden = page.waitForEvent("framenavigated");
  await page.evaluate(() => document.getElementById("c")!.dispatchEvent(new Event("contextrestored")));
  await yeniden;
  await haritaBekle(page);
  await expect.poll(boyali).toBeGreaterThan(beklenen);
});

test("figures are there again when their painter has broken, and when the map was behind another app", async ({
  page,
}) => {
  test.skip(page.viewportSize()?.width !== 390, "the same layer in both orientations");
  const renk = { width: 512, height: 2688, channels: 3, background: "#f0f" } as const;
  const body = await sharp({ create: renk }).png().toBuffer();
  let istenen = 0;
  await page.route(/gorsel\/film\//, (r) => {
    istenen++;
    return r.fulfill({ body, contentType: "image/png" });
  });
  await page.addInitScript(() => {
    const Asil = Worker;
    window.Worker = class extends Asil {
      constructor(...[adres, secenek]: ConstructorParameters<typeof Worker>) {
        super(adres, secenek);
        if (String(adres).includes("canli-isci")) Object.assign(window, { canliIsci: this });
      }
    };
  });
  await oyuncu(page, "orta");
  await haritaAc(page);
  /** Pixels of figures, as the window shows them. */
  const figurler = () =>
    page.evaluate(() => {
      const g = new OffscreenCanvas(innerWidth, innerHeight).getContext("2d")!;
      for (const c of document.querySelectorAll<HTMLCanvasElement>("#canli canvas")) {
        const { x, y, width, height } = c.getBoundingClientRect();
        g.drawImage(c, x, y, width, height);
      }
      const { data } = g.getImageData(0, 0, innerWidth, innerHeight);
      return data.filter((v, i) => i % 4 === 0 && v > 240 && data[i + 1]! < 15 && data[i + 2]! > 240).length;
    });
  // A creature stands somewhere near; an army does not pass every castle.
  await expect.poll(() => page.evaluate(() => window.bvRehberCanavar!())).toBe(true);
  await expect.poll(figurler).toBeGreaterThan(100);

  const gorun = (hidden: boolean) =>
    page.evaluate((value) => {
      Object.defineProperty(document, "hidden", { configurable: true, value });
      document.dispatchEvent(new Event("visibilitychange"));
    }, hidden);
  // An unfinished map stays awake for up to half a minute; its painter goes when it falls asleep.
  const boyaci = page.workers().find((w) => w.url().includes("canli-isci"))!;
  const uyudu = boyaci.waitForEvent("close", { timeout: 60_000 });
  await gorun(true);
  await uyudu;
  expect(await figurler()).toBeGreaterThan(100);
  istenen = 0;
  const basi = Date.now();
  await gorun(false);
  for (let i = 0; i < 30; i++) {
    const gorulen = await figurler();
    if (Date.now() - basi > 8000) break; // so long the map waits for their pictures, and then it goes on without
    expect(gorulen).toBeGreaterThan(100);
  }
  await expect.poll(figurler).toBeGreaterThan(100);
  expect(istenen).toBeGreaterThan(0); // they had been given back

  await page.evaluate(() => {
    document.querySelector("#canli canvas")!.id = "eski";
    (window as unknown as { canliIsci: Worker }).canliIsci.dispatchEvent(new ErrorEvent("error"));
  });
  await expect(page.locator("#eski")).toHaveCount(0);
  await expect.poll(figurler).toBeGreaterThan(100);
});
