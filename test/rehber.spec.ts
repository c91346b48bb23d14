// A newcomer who has read nothing and presses only what the guide points at.
import { expect, type Page } from "@playwright/test";
import { durum, haritaBekle, kaleAc, kaleBekle } from "./ortak";
import { test } from "./sunucu";

test.use({ ortam: { TOHUM: "1" } }); // alliances to join

/** Where the finger, the arrow or the balloon's hand asks for a tap; null while there is nothing to press. */
const gosterilen = (page: Page) =>
  page.evaluate(() => {
    const orta = (e: Element) => {
      const { left, top, width, height } = e.getBoundingClientRect();
      return [left + width / 2, top + height / 2] as const;
    };
    const uste = ([x, y]: readonly [number, number], e: Element) => e.contains(document.elementFromPoint(x, y));
    if (document.querySelector("#bvyukle,#bvperde")) return null;
    const parmak = document.getElementById("bvparmak");
    if (parmak) {
      const { top, bottom } = parmak.getBoundingClientRect();
      return [orta(parmak)[0], parmak.matches(".alttan") ? top - 10 : bottom + 10] as const;
    }
    const yerler = [document.getElementById("bvrok")?.parentElement, document.querySelector("#bvyol.bas .balon")];
    const e = yerler.find((e) => e && uste(orta(e), e));
    return e ? orta(e) : null;
  });
const adim = (page: Page) => page.evaluate(() => JSON.parse(localStorage.brenvald_rehber ?? "{}").adim as number);

test("leads through all steps into an alliance, and gives each reward once, with the first day's gift on the way", async ({
  page,
  sunucu,
}) => {
  await page.addInitScript(() => {
    localStorage.brenvald_hafif = "1";
    localStorage.brenvald_dil_soruldu = "1";
  });
  await page.goto("/");
  await page.getByRole("button", { name: "BAŞLA" }).tap();
  await page.locator("#kartlar").getByText("Aslan").tap();
  await page.getByLabel("Dostunun adı").fill("Poyraz");
  await page.getByRole("button", { name: "Bu benim dostum" }).tap();
  await kaleBekle(page);
  const { elmas } = await durum(page);

  const eposta = `acemi${Date.now()}@ornek.test`;
  let yenilendi = false;
  const ittifakta = () => page.evaluate(() => !!window.bvIttifakOku?.());
  const bas = async () => {
    if (await page.locator("#bvad").isVisible()) {
      const kodu = await page.locator("#bvad h2").innerText();
      await page.locator("#bvad input").fill(kodu.includes("kod") ? sunucu.kod(eposta) : "Yuva");
      return page.locator("#bvad .bv-altin").tap();
    }
    if (await page.locator("#bvhesap:not(:has(.mesgul))").isVisible()) {
      await page.locator("#bvhesap [name=eposta]").fill(eposta);
      await page.locator("#bvhesap [name=sifre]").fill("gizli söz");
      return page.locator("#bvhesap .bv-altin").tap();
    }
    if (!yenilendi && (await adim(page)) >= 2) {
      yenilendi = true;
      return page.reload();
    }
    const yer = await gosterilen(page);
    if (yer) await page.touchscreen.tap(...yer);
  };
  await expect
    .poll(
      async () => {
        await bas().catch(() => {}); // the page may just be leaving
        return ittifakta().catch(() => false);
      },
      { timeout: 150_000, intervals: [400] },
    )
    .toBe(true);
  expect(yenilendi).toBe(true);
  expect(await adim(page)).toBe(9);
  await expect(page.locator("#bvyol")).toHaveCount(0);

  // Nine steps bring 310, the registration and the castle's name 500 each. Asking again brings nothing.
  expect(await page.evaluate(() => window.BV!.api("/odul/rehber", {}))).toMatchObject({ adim: 9, verilen: 0 });
  await page.evaluate(async () => {
    await window.bvKaleOdulBak!(); // the name's 500 wait for the next screen when the game asked just before it was given
    await window.BV!.olayCek();
  });
  expect((await durum(page)).elmas).toBe(elmas + 1310);
  await expect(page.locator("#bvbilgi.acik")).toHaveCount(0);

  // He began as a guest, who has no daily gifts. The first one has come since, or waits until nothing else stands open.
  const alindi = () => page.evaluate(() => !!localStorage.brenvald_girisgun);
  if (!(await alindi())) await page.reload();
  const al = page.getByRole("button", { name: "1. gün ödülünü al" });
  await expect(async () => {
    if (!(await alindi())) await al.tap({ timeout: 10_000 });
    expect(await alindi()).toBe(true);
  }).toPass({ timeout: 30_000 });
});

test("covers no button around a castle, and stays", async ({ page, sunucu }) => {
  await kaleAc(page, await sunucu.oyuncu("yeni"));
  await page.addInitScript(() => localStorage.removeItem("brenvald_rehber"));
  await page.goto("/turkiye.html");
  await haritaBekle(page);
  await expect(page.locator("#bvyol")).toBeVisible();
  const komsular = await page.evaluate(() => window.BV!.gercekKaleler());
  const { width, height } = page.viewportSize()!;
  const dugmeler = page.locator("#bvhalka > button");
  const dokun = async (x: number, y: number) => {
    await page.touchscreen.tap(x, y);
    await expect(dugmeler.first()).toBeVisible({ timeout: 3000 });
  };
  let sira = 0;
  await expect(async () => {
    const komsu = komsular[sira++ % komsular.length]!;
    await page.evaluate(({ x, y }) => {
      while (window.bvGeri!()); // the owner of an army that passed by
      window.bvKoorGit!(x, y);
    }, komsu);
    await page.waitForTimeout(300); // the view glides there
    await dokun(width / 2, height / 2);
    const yeri = await page.evaluate(async ({ x, y }) => {
      const kutu = (id: string) => document.getElementById(id)!.getBoundingClientRect();
      for (let n = 1; kutu("bvhalka").y > kutu("bvyol").bottom + 50; n++) {
        window.bvKoorGit!(x, y + n);
        await new Promise(requestAnimationFrame);
      }
      return kutu("bvhalka").toJSON() as DOMRect;
    }, komsu);
    await dokun(yeri.x, yeri.y); // right under the guide
  }).toPass({ timeout: 60_000 });
  for (const dugme of await dugmeler.all()) await dugme.tap({ trial: true });
  await expect(page.locator("#bvyol")).toBeVisible();

  // Nor does it press a creature under its own card.
  await expect(async () => {
    await page.evaluate(() => {
      while (window.bvGeri!());
      window.bvRehberCanavar!();
    });
    await page.waitForTimeout(300);
    await page.touchscreen.tap(width / 2, height / 2);
    await expect(page.locator("#panel > .ykart")).toContainText("Gölge Kurt", { timeout: 3000 });
  }).toPass({ timeout: 60_000 });
  const ustunde = () =>
    page.evaluate(
      () => document.elementFromPoint(...window.bvRehberCanavarYer!()!)?.closest("#panel, canvas")?.tagName,
    );
  await expect.poll(ustunde).toBe("CANVAS");
});
