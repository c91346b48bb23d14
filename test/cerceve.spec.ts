// The frame around the castle and the companion choice: nothing lies over anything else, everything can be reached.
import { expect, type Page, test } from "@playwright/test";
import { oyuncu } from "./ortak";

test.skip(({ viewport }) => viewport?.width !== 390, "walks over the sizes itself");

const BOYUTLAR = [
  [320, 568],
  [360, 640],
  [390, 844],
  [412, 915],
  [568, 320],
  [844, 390],
  [768, 1024],
  [1280, 800],
] as const;

/** What of the frame is wrong as it stands: overlaps, buttons that something covers, cut texts. */
function kusurlar(secici: string): string[] {
  const ad = (e: Element) => e.id || e.getAttribute("title") || e.getAttribute("data-y") || e.className || e.tagName;
  const parcalar = [...document.querySelectorAll<HTMLElement>(secici)].filter((e) => {
    const k = e.getBoundingClientRect();
    return k.width > 0 && k.height > 0 && getComputedStyle(e).visibility !== "hidden";
  });
  const sonuc: string[] = parcalar.length < 6 ? ["hardly anything is there"] : [];
  const kutu = new Map(parcalar.map((e) => [e, e.getBoundingClientRect()]));
  parcalar.forEach((a, i) => {
    const x = kutu.get(a)!;
    if (x.left < -1 || x.top < -1 || x.right > innerWidth + 1 || x.bottom > innerHeight + 1)
      sonuc.push(`${ad(a)} leaves the screen`);
    for (const b of parcalar.slice(i + 1)) {
      if (a.contains(b) || b.contains(a)) continue;
      const y = kutu.get(b)!;
      const [w, h] = [
        Math.min(x.right, y.right) - Math.max(x.left, y.left),
        Math.min(x.bottom, y.bottom) - Math.max(x.top, y.top),
      ];
      if (w > 1.5 && h > 1.5) sonuc.push(`${ad(a)} × ${ad(b)} (${Math.round(w)}×${Math.round(h)})`);
    }
    if (getComputedStyle(a).pointerEvents === "none") return;
    const ustte = document.elementFromPoint((x.left + x.right) / 2, (x.top + x.bottom) / 2);
    if (!ustte || !(a.contains(ustte) || ustte.contains(a)))
      sonuc.push(`${ad(a)} is covered by ${ustte ? ad(ustte) : "nothing"}`);
  });
  for (const e of parcalar.flatMap((p) => [p, ...p.querySelectorAll<HTMLElement>("*")]))
    if (
      e.childElementCount === 0 &&
      e.textContent &&
      getComputedStyle(e).fontSize !== "0px" &&
      e.scrollWidth > e.clientWidth + 1 &&
      e.clientWidth > 0 &&
      !e.matches(".a2 > b, #bvsfk b")
    )
      sonuc.push(`cut: ${e.textContent}`);
  return sonuc;
}
async function gez(page: Page, secici: string): Promise<void> {
  const bulunan: Record<string, string[]> = {};
  for (const [width, height] of BOYUTLAR) {
    await page.setViewportSize({ width, height });
    await page.evaluate(() => new Promise((kare) => requestAnimationFrame(() => requestAnimationFrame(kare))));
    await expect(page.locator("html")).not.toHaveClass(/bv-donus/); // the pieces come back after a turn
    const k = await page.evaluate(kusurlar, secici);
    if (k.length) bulunan[`${width}×${height}`] = k;
  }
  expect(bulunan).toEqual({});
}

/** Armies on their way, as the map leaves them for the castle. */
const SEFERLER = [
  ["⚔", "Kızılkaya Kalesi", "4:20", { top: 400, d: 300, t: "Saldırı" }, 1],
  ["⛏", "Demir madeni", "1:02:10", { top: 4000, d: -1, t: "Toplama" }, 0],
  ["🚩", "Brenvald", "0:40", { top: 60, d: -2 }, 0],
  ["🛡", "Destek", "1.250 asker", null, 1],
];

test("the castle's frame", async ({ page }) => {
  await oyuncu(page, "zengin");
  await page.evaluate((a) => {
    localStorage.brenvald_seferoz = JSON.stringify({ t: Date.now(), a });
    window.BV!._siteGuncel = "1.21.70";
    window.bvGuncelSerit!(1);
  }, SEFERLER);
  await page.waitForTimeout(3500); // the last buttons arrive late
  const cerceve = [
    "#bvbar > :is(.p2,.a2,.ad2)",
    "#bvkyn > span",
    "#bvkupa",
    "#bvadasira > *",
    "#bvmenu > a",
    "#bvsag > a",
    "#bvyon",
    "#kzum > *",
    "#bvrehberdug",
    "#bvsfk > div > div",
    "#bvsfk > button",
    "#bvgunc",
  ].join();
  await gez(page, cerceve);
  await page.locator("#bvsag > .mn").tap();
  await page.locator("#bvsfk > button").tap();
  await expect(page.locator("#bvsag > a:visible")).toHaveCount(1);
  await expect(page.locator("#bvsfk")).toHaveText("Ordular 4 ▼");
  await gez(page, cerceve);

  // The signs in texts are the game's own pictures.
  const yazi = () => page.evaluate(async () => (await document.fonts.load("16px Simge", "💎")).map((f) => f.status));
  expect(await yazi()).toEqual(["loaded"]);
});

test("the warning of an attack is covered by nothing that can wait", async ({ page }) => {
  await oyuncu(page, "orta");
  await page.evaluate(() => {
    const BV = window.BV!;
    BV.hesapEposta = () => ""; // an unregistered player is reminded
    BV.olayCek = async () => [];
    const ordu = { tur: "ordu", ad: "Oyuncu 910031", sv: 34, asker: 1_105_388, toplamMs: 9e6, kalanMs: 5e6 };
    window.bvGelenGercek!([1, 2].map((id) => ({ ...ordu, id }) as never));
  });
  await expect(page.locator("#bvkayitserit")).toBeVisible();
  const parcalar = "#bvgelen > button, #bvkayitserit, #bvgunc, #bvmenu > a";
  await gez(page, parcalar);
  await page.evaluate(() => window.bvGuncelSerit!(1));
  await gez(page, parcalar);
});

test("the frame's pictures come in one file, and one by one where that is missing", async ({ page }) => {
  const resimler = () =>
    page.evaluate(() =>
      [...document.querySelectorAll<HTMLImageElement>("#bvmenu img, #bvkyn img, #bvbar .a2 img")].map(
        (r) => `${r.src.replace(/:.*/, "")} ${r.naturalWidth > 0}`,
      ),
    );
  await oyuncu(page, "zengin");
  await expect.poll(resimler).toEqual(Array(11).fill("blob true"));
  await page.route("**/cerceve.bin", (yol) => yol.abort());
  await page.route("**/api/komutan", () => {});
  await page.evaluate(() => localStorage.removeItem("bv_komdug"));
  await page.reload({ waitUntil: "commit" });
  await expect(page.locator("#bvsag .bvkomdg b")).toBeEmpty(); // a medal would flash up before the commander's face
  await expect.poll(resimler).toEqual(Array(11).fill("http true"));
  await page.route("**/cerceve.bin", () => {}); // never answered
  await page.reload({ waitUntil: "commit" });
  await expect.poll(resimler).toEqual(Array(11).fill("http true"));
});

test("the companion choice", async ({ page }) => {
  await page.goto("/yoldas.html");
  await expect(page.locator("#yukleniyor")).toHaveCount(0);
  await gez(page, "#kartlar > *, #asamalar > *, #ozellikler > *, #isimKutu, #sec, #ad");
  await page.setViewportSize({ width: 360, height: 456 }); // a tall phone's keyboard is open
  for (const e of ["#isim", "#kartlar"]) await expect(page.locator(e)).toBeInViewport({ ratio: 1 });
});
