import { expect, type Page, test } from "@playwright/test";
import sharp from "sharp";
import { oyuncu } from "./ortak";

/** The bare land around the castle, when nothing of it is left to be painted. */
async function zemin(page: Page): Promise<{ resim: string; isci: string }> {
  await page.goto("/turkiye.html?temiz=2");
  await expect(page.locator("#c")).toHaveAttribute("aria-busy", "false", { timeout: 60_000 });
  return page.evaluate(() => {
    const c = document.querySelector<HTMLCanvasElement>("#c")!;
    const yer = c.getBoundingClientRect(); // it reaches beyond the window
    const oran = c.width / yer.width;
    const gorunen = document.createElement("canvas");
    gorunen.width = Math.floor(innerWidth * oran);
    gorunen.height = Math.floor(innerHeight * oran);
    gorunen.getContext("2d")!.drawImage(c, Math.round(yer.x * oran), Math.round(yer.y * oran));
    return {
      resim: gorunen.toDataURL(),
      isci: /isci ([^)]*)/.exec(window.bvTaniEk?.() ?? "")?.[1] ?? "",
    };
  });
}

/** Its mean red, green and blue. */
async function renkler(resim: string): Promise<number[]> {
  const { channels } = await sharp(Buffer.from(resim.slice(resim.indexOf(",") + 1), "base64"))
    .removeAlpha()
    .stats();
  return channels.map((k) => k.mean);
}

test("the land is the same to the pixel when the page must paint it itself", async ({ page }, { project }) => {
  test.skip(project.name !== "dik", "the same ground");
  await oyuncu(page, "orta");
  // Trees make room for castles and events, and other tests' players settle near by.
  await page.route(/\/api\/(harita|yaratik-etk)/, (r) => r.abort());
  await page.evaluate(() => localStorage.setItem("brenvald_karo_kasa", "0")); // kept tiles are compressed
  const iscide = await zemin(page);
  expect(iscide.isci).toMatch(/^[1-9]/);

  await page.route(/karo-isci/, (r) => r.abort());
  const sayfada = await zemin(page);
  expect(sayfada.isci).not.toMatch(/^[1-9]/);
  expect(sayfada.resim === iscide.resim).toBe(true);

  // Some browsers let nobody read a canvas, and hand out noise: there the land has only simpler shores.
  await page.unroute(/karo-isci/);
  await page.route(/karo-isci/, async (r) => {
    const gurultu =
      "OffscreenCanvasRenderingContext2D.prototype.getImageData = (x, y, en, boy) => new ImageData(en, boy);";
    const yanit = await r.fetch();
    await r.fulfill({ contentType: "text/javascript", body: gurultu + (await yanit.text()) });
  });
  const okunmadan = await zemin(page);
  expect(okunmadan.isci).toMatch(/^[1-9]/);
  const [renk, asil] = [await renkler(okunmadan.resim), await renkler(iscide.resim)];
  for (const [i, v] of renk.entries()) expect(Math.abs(v - asil[i]!)).toBeLessThan(10);
});

test("a browser that can't read the newest pictures gets its land, too", async ({ page }, { project }) => {
  test.skip(project.name !== "dik", "the same ground");
  await oyuncu(page, "orta");
  await page.evaluate(() => localStorage.setItem("brenvald_karo_kasa", "0"));
  await page.route(/\/api\/(harita|yaratik-etk)|karo-isci/, (r) => r.abort()); // a worker's requests can't be changed here
  const eskiler: string[] = [];
  page.on("request", (r) => r.url().includes("-webp.paket") && eskiler.push(r.url()));
  await page.route(/\/(yuz|ev)\.paket/, async (r) => {
    const yanit = await r.fetch();
    const body = Buffer.from((await yanit.body()).toString("latin1").replaceAll("ftyp", "????"), "latin1");
    await r.fulfill({ response: yanit, body });
  });
  await zemin(page);
  expect(eskiler).toHaveLength(2);
});

test("a map that slept behind another app shows its land as it was, and then paints again", async ({ page }, {
  project,
}) => {
  test.skip(project.name !== "dik", "the same ground");
  await oyuncu(page, "orta");
  await page.goto("/turkiye.html");
  const yuzey = page.locator("#c");
  await expect(yuzey).toHaveAttribute("aria-busy", "false", { timeout: 60_000 });
  // Behind another app a page gets no frames: those that it had asked for come when it is seen again.
  const bekleyenler = await page.evaluateHandle(() => {
    const bekleyenler: FrameRequestCallback[] = [];
    Object.assign(window, { kareler: window.requestAnimationFrame });
    window.requestAnimationFrame = (kare) => bekleyenler.push(kare);
    window.BV_GIZLI = true;
    const [x, y] = (window as unknown as { bvBenimKoor: () => [number, number] }).bvBenimKoor();
    window.bvKoorGit!(x + 1, y);
    return bekleyenler;
  });
  await page.waitForTimeout(9000); // asleep, and its pictures put away
  const isiklar = await page.evaluate(async (bekleyenler) => {
    const ac = window.createImageBitmap;
    const yavas = async (...n: unknown[]) => {
      await new Promise((tamam) => setTimeout(tamam, 700)); // a slow phone
      return (ac as (...n: unknown[]) => Promise<ImageBitmap>)(...n);
    };
    Object.assign(window, { createImageBitmap: yavas });
    const g = new OffscreenCanvas(8, 8).getContext("2d", { willReadFrequently: true })!;
    const isik = () => {
      g.drawImage(document.querySelector<HTMLCanvasElement>("#c")!, 0, 0, 8, 8);
      const { data } = g.getImageData(0, 2, 8, 4);
      return Math.round(data.reduce((t, b) => t + b, 0) / data.length);
    };
    const isiklar = [isik()];
    Object.assign(window, {
      requestAnimationFrame: (window as unknown as { kareler: unknown }).kareler,
      BV_GIZLI: false,
    });
    document.dispatchEvent(new Event("visibilitychange"));
    for (const kare of bekleyenler) kare(performance.now());
    for (let i = 0; i < 60; i++) {
      await new Promise((tamam) => setTimeout(tamam, 40));
      isiklar.push(isik());
    }
    return isiklar;
  }, bekleyenler);
  for (const isik of isiklar) expect(isik).toBeGreaterThan(0.9 * isiklar[0]!);
  await expect(yuzey).toHaveAttribute("aria-busy", "false");
});
