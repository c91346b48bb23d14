// What is heard: one piece at a time, the one that fits, and nothing when nobody wants to hear it.
import { expect, type Page, test } from "@playwright/test";
import { chromium } from "../araclar/hazirla.mjs";
import { kaleBekle, oyuncu } from "./ortak";

test.skip(({ viewport }) => viewport?.width !== 390, "sound has no orientation");
test.use({
  launchOptions: { executablePath: chromium(), args: ["--autoplay-policy=document-user-activation-required"] },
});

declare global {
  interface Window {
    calanlar: () => string[];
    calar: (ad: string) => HTMLMediaElement;
    arka: boolean[];
  }
}
/** Notes every player that the page makes. */
function dinle(): void {
  performance.getEntriesByType = () => []; // a busy machine answers as late as a slow line does, where music comes last
  const hepsi = new Set<HTMLMediaElement>();
  const cal = HTMLMediaElement.prototype.play;
  HTMLMediaElement.prototype.play = function () {
    hepsi.add(this);
    return cal.call(this);
  };
  const ad = (e: HTMLMediaElement) => e.src.replace(/.*\/|\.mp3/g, "");
  window.calanlar = () => [...hepsi].filter((e) => !e.paused).map(ad);
  window.calar = (aranan) => [...hepsi].findLast((e) => ad(e) === aranan)!;
}
const duyulan = (page: Page) => expect.poll(() => page.evaluate(() => window.calanlar().join()));
const git = (page: Page, ad: string, sn: number) =>
  page.evaluate(([a, t]) => Object.assign(window.calar(a), { currentTime: t }).currentTime, [ad, sn] as const);
const muzikDugmesi = (page: Page) => page.evaluate(() => window.bvMuzikAyar!()[1]());

test("music begins with the first touch and goes on from screen to screen", async ({ page }) => {
  await page.addInitScript(dinle);
  await page.route("**/harita.mp3", (yol) => yol.fulfill({ status: 502 }), { times: 1 }); // the server starts anew
  const gelmedi = page.waitForResponse("**/harita.mp3");
  await page.goto("/acilis.html"); // from here to the tap nothing may look into the page: that would count as a touch
  await gelmedi;
  await page.waitForTimeout(500);
  await page.touchscreen.tap(4, 4);
  await duyulan(page).toBe("harita");
  await git(page, "harita", 30);
  await page.waitForTimeout(700);
  await oyuncu(page, "orta");
  await page.keyboard.press("Shift");
  await duyulan(page).toBe("harita");
  await expect.poll(() => page.evaluate(() => window.calar("harita").currentTime)).toBeGreaterThan(29);
});

test("what happens on screen has its own music", async ({ page }) => {
  await page.addInitScript(dinle);
  await oyuncu(page, "orta");
  await page.keyboard.press("Shift");
  await duyulan(page).toBe("harita");

  await page.evaluate(() => window.bvAlarm!(true));
  await duyulan(page).toBe("alarm");
  await git(page, "alarm", 14);
  await duyulan(page).toBe("kusatma");
  await page.evaluate(() => window.bvAlarm!(false));
  await duyulan(page).toBe("harita");
  await page.evaluate(() => window.bvAlarm!(true)); // the next attack sounds its alarm again, from the start
  await duyulan(page).toBe("alarm");
  expect(await page.evaluate(() => [window.calar("alarm").volume, window.calar("alarm").currentTime < 5])).toEqual([
    0.2,
    true,
  ]);
  await page.evaluate(() => window.bvAlarm!(false));
  await duyulan(page).toBe("harita");

  await page.evaluate(() => window.bvSesCal!("seviye"));
  await duyulan(page).toBe("seviye");
  await git(page, "seviye", 11.5);
  await duyulan(page).toBe("harita");

  await page.evaluate(() => window.bvRehber!());
  await duyulan(page).toBe("");
  await page.evaluate(() => window.bvRehber!());
  await duyulan(page).toBe("harita");

  await page.evaluate(() => window.bvSesCal!("seviye"));
  await muzikDugmesi(page);
  await page.waitForTimeout(1500);
  expect(await page.evaluate(() => window.calanlar())).toEqual([]);
  await muzikDugmesi(page);
  await duyulan(page).toBe("harita");

  await page.touchscreen.tap(4, 4);
  await page.evaluate(() => {
    Object.defineProperty(document, "hidden", { value: true, configurable: true });
    document.dispatchEvent(new Event("visibilitychange"));
  });
  await duyulan(page).toBe("");

  // After a call a phone may want to be touched first.
  await page.evaluate(() => {
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = async () => {
      HTMLMediaElement.prototype.play = play;
      document.title = "refused";
      throw new DOMException("", "NotAllowedError");
    };
    Object.defineProperty(document, "hidden", { value: false, configurable: true });
    document.dispatchEvent(new Event("visibilitychange"));
  });
  await expect(page).toHaveTitle("refused");
  expect(await page.evaluate(() => window.calanlar())).toEqual([]);
  await page.touchscreen.tap(4, 4);
  await duyulan(page).toBe("harita");
});

test("of two screens that the phone app keeps loaded one is heard", async ({ page, context }) => {
  await context.addInitScript(dinle);
  await page.clock.install();
  await oyuncu(page, "orta");
  await page.keyboard.press("Shift");
  await duyulan(page).toBe("harita");
  const diger = await context.newPage();
  await diger.goto("/kale.html");
  await kaleBekle(diger);
  await diger.keyboard.press("Shift");
  await duyulan(diger).toBe("harita");
  await diger.evaluate(() => {
    window.BV_GIZLI = true;
  });
  await duyulan(diger).toBe("");

  // There and back: whichever of them notices later, it is never too late.
  await page.clock.pauseAt(Date.now() + 60_000);
  const calanlar = () => Promise.all([page, diger].map((p) => p.evaluate(() => window.calanlar().join())));
  for (const [eski, yeni, sonunda] of [
    [page, diger, ["", "harita"]],
    [diger, page, ["harita", ""]],
  ] as const) {
    await eski.evaluate(() => {
      window.BV_GIZLI = true;
    });
    await yeni.evaluate(() => window.bvSayfaGeldi!());
    for (let ms = 0; ms < 1200; ms += 60) {
      await page.clock.runFor(60);
      expect(await calanlar()).not.toEqual(["harita", "harita"]);
    }
    expect(await calanlar()).toEqual(sonunda);
  }
});

test("the phone app plays the playlist where it can", async ({ page }) => {
  await page.addInitScript(dinle);
  await page.addInitScript(() => {
    window.arka = [];
    window.BrenvaldApp = { muzikArka: (cal) => void (window.arka.at(-1) !== cal && window.arka.push(cal)) };
  });
  await oyuncu(page, "orta");
  await page.keyboard.press("Shift");
  await page.evaluate(() => window.bvAlarm!(true));
  await duyulan(page).toBe("alarm");
  await page.evaluate(() => window.bvAlarm!(false));
  await duyulan(page).toBe("");
  await muzikDugmesi(page);
  expect(await page.evaluate(() => window.arka)).toEqual([true, false, true, false]);
  expect(await page.evaluate(() => window.calar("harita"))).toBeUndefined();
});
