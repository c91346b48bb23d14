import { expect, type Page, test } from "@playwright/test";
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
