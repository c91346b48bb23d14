// The first half hour in the castle, played with taps.
import { expect, type Page, test } from "@playwright/test";
import { bilgi, durum, kaleBekle, oyuncu } from "./ortak";

/** Lets the player's clock run ahead: jobs end as if he had been away. */
async function birSaatSonra(page: Page): Promise<void> {
  await page.clock.fastForward(3_600_000);
  await page.clock.runFor(1500);
  await page.waitForTimeout(600); // all that the page asks for in an hour comes at once, and the server bears only so much
}
/** A tap on an item of the courtyard, wherever it lies. */
async function dokun(page: Page, secici: string): Promise<void> {
  await page.locator(secici).dispatchEvent("click");
}

test("a new player builds, trains, collects and sets traps", async ({ page }) => {
  await page.clock.install();
  await oyuncu(page, "yeni");
  await page.clock.runFor(1500);

  // The castle grows, and is there after a reload.
  const once = await durum(page);
  await page.getByText("▲ Yükselt").tap();
  await page.locator("#panel .yy").tap();
  await expect(page.locator("#ypen")).toContainText("Yükseltme Gereksinimleri");
  await page.locator("#ypen .yy").tap();
  await expect(page.locator("#ypen")).toHaveCount(0);
  const sonra = await durum(page);
  expect(sonra.insaat).toHaveLength(1);
  expect(sonra.dem).toBeLessThan(once.dem);
  await page.reload();
  await birSaatSonra(page);
  expect((await durum(page)).kale).toBe(2);

  // Soldiers
  await dokun(page, '.b[data-k="koc"]');
  await page.locator("#d1").tap();
  await page.locator("#uret [type=range]").fill("20");
  await page.locator("#uret .bv-altin").tap();
  await expect(page.locator("#uret")).toHaveCount(0);
  expect((await durum(page)).kuyruk.koc?.adet).toBe(20);
  await birSaatSonra(page);
  expect((await durum(page)).suru.koc).toBe(once.suru.koc + 20);

  // The farms were left alone for two hours: the stock comes to the castle once.
  const tarladan = (await durum(page)).dem;
  await dokun(page, '.cfb[data-i="0"]');
  await page.locator("#cfpen [data-t='-1']").tap();
  await expect(page.locator("#bvbilgi.acik")).toContainText("Demir"); // what is told in passing does show
  await expect.poll(async () => (await durum(page)).dem).toBeGreaterThan(tarladan);

  // Traps need no resources, only time.
  await dokun(page, "#bvsurdg");
  await page.locator('#bvsur [data-is="kur"][data-k="ok"]').first().tap();
  await page.locator("#bvsur .kx").tap();
  await birSaatSonra(page);
  expect((await durum(page)).tuzak?.ok).toBe(100);
});

test("a grown castle researches, heals and hurries", async ({ page }) => {
  await oyuncu(page, "orta");
  const once = await durum(page);

  await dokun(page, '.bx[data-k="arastirma"]');
  await page.locator("#d1").tap();
  await page.locator("#bvsira .p-satir button").nth(1).tap();
  await expect.poll(async () => Object.keys((await durum(page)).arQ ?? {}).length).toBe(1);
  await page.locator("#bvsira .kx").tap();

  await dokun(page, '.b[data-k="tamir"]');
  await page.locator("#d1").tap();
  await page.locator('#hastane [data-is="iyi"]').tap();
  await expect(page.locator("#hastane")).toContainText("İyileşiyor");
  await page.locator("#hastane .yx").tap();

  // An hour's speed-up ends the construction that has 47 minutes to go. The guide may open its card over another one.
  await dokun(page, '.b[data-k="tamir"]');
  await page.locator('.b[data-k="koc"]').dispatchEvent("click");
  await page.evaluate(() => {
    const d = window.BV!.yukle();
    d.canta.hiz5 = 1;
    window.BV!.kaydet(d);
  });
  await page.locator("#d2").tap();
  // After the last short one the next tap must not fall on a longer one, which may be tapped at once where it stands.
  const kisa = page.locator('#hizpen [data-sn="300"]');
  const yeri = await kisa.boundingBox();
  await kisa.tap();
  await expect(kisa).toBeDisabled();
  expect(await kisa.boundingBox()).toEqual(yeri);
  await page.locator('#hizpen [data-sn="3600"]').tap();
  await expect.poll(async () => (await durum(page)).bina.koc).toBe((once.bina.koc ?? 0) + 1);
  expect((await durum(page)).canta.hiz60).toBe(once.canta.hiz60! - 1);
});

test("a double tap sends one ally's soldiers home, not those of the next one, too", async ({ page }) => {
  await oyuncu(page, "orta");
  const gonderilen: number[] = [];
  await page.exposeFunction("gonderildi", (id: number) => gonderilen.push(id));
  await page.evaluate(() => {
    let gelen = [1, 2].map((id) => ({ id, ad: `Kızılcık ${id}`, n: 9000, ordu: { koc: 9000 } }));
    Object.assign(window.BV!, {
      destekListe: async () => ({ gelen, giden: [] }),
      destekGeri: async ({ id }: { id: number }) => {
        gelen = gelen.filter((g) => g.id !== id);
        await (window as unknown as { gonderildi(id: number): Promise<void> }).gonderildi(id);
      },
    });
    window.bvDestekMerkezi!();
  });
  const geri = page.locator("#bvsira [data-is=geri]");
  await expect(geri).toHaveCount(2);
  await geri.first().evaluate(async (e) => {
    const { left, top } = e.getBoundingClientRect();
    const t = performance.now();
    const bas = (ms: number) => {
      const tik = new MouseEvent("click", { bubbles: true });
      Object.defineProperty(tik, "timeStamp", { value: t + ms });
      document.elementFromPoint(left + 9, top + 9)?.dispatchEvent(tik);
    };
    const bekle = (ms: number) => new Promise((gec) => setTimeout(gec, ms));
    bas(0);
    while (document.querySelectorAll("#bvsira [data-is=geri]").length > 1) await bekle(5);
    await bekle(500); // a busy phone tells late of the finger's second tap
    bas(200);
  });
  await expect(geri).toHaveCount(1);
  expect(gonderilen).toEqual([1]);
});

test("two tabs of one castle never write an older state over a newer one", async ({ page, context }) => {
  await oyuncu(page, "orta");
  const ikinci = await context.newPage();
  await ikinci.goto("/kale.html");
  await kaleBekle(ikinci);
  await ikinci.evaluate(() => {
    const d = window.BV!.yukle();
    d.elmas = 77_777;
    window.BV!.kaydet(d);
  });
  // The first tab starts a construction from what it drew before.
  await dokun(page, "#minikale");
  await page.locator("#panel .yy").tap();
  await page.locator("#ypen .yy").tap();
  await expect(page.locator("#ypen")).toHaveCount(0);
  // What one tab stores reaches the other a moment later.
  await expect
    .poll(async () => {
      const { elmas, insaat } = await durum(ikinci);
      return [elmas, insaat?.length];
    })
    .toEqual([77_777, 2]);
});

test("an upgrade window that stood open while the castle rose elsewhere sells nothing at the old price", async ({
  page,
}) => {
  await oyuncu(page, "orta");
  await page.locator("#minikale").dispatchEvent("click");
  await page.locator("#panel .yy").tap();
  const dem = await page.evaluate(() => {
    const d = window.BV!.yukle();
    d.kale++;
    window.BV!.kaydet(d);
    document.querySelector<HTMLElement>("#ypen .yy")!.click(); // before any news draws the window again
    return d.dem;
  });
  await expect(bilgi(page)).toContainText("yeni bedele bak");
  await expect(page.locator("#ypen .svr")).toHaveText("1314");
  expect((await durum(page)).dem).toBe(dem);

  // Nor does a step begin that takes longer than the player read: his VIP has ended.
  await page.locator("#ypen .kx").tap();
  await page.evaluate(() => {
    window.BV!.vipKat = () => 0.75;
  });
  await page.locator("#minikale").dispatchEvent("click");
  await page.locator("#panel .yy").tap();
  const sure = page.locator("#ypen .sure");
  const okunan = await sure.innerText();
  await page.evaluate(() => {
    window.BV!.vipKat = () => 1;
    document.querySelector<HTMLElement>("#ypen .yy")!.click(); // here, too
  });
  await expect(sure).not.toHaveText(okunan);
  expect((await durum(page)).insaat).toHaveLength(1);
});

test("farm replies that come late or never leave the right stock", async ({ page }) => {
  await page.clock.install();
  await oyuncu(page, "orta");
  await page.clock.runFor(1500);
  const doluluk = (i: number) =>
    page.locator(`.cfb[data-i="${i}"] .dol u`).evaluate((u) => Number.parseFloat((u as HTMLElement).style.width));
  await expect.poll(() => doluluk(0)).toBeGreaterThan(50);

  // A list that was made before the harvest arrives after it.
  let birak = () => {};
  const hasattanSonra = new Promise<void>((tamam) => {
    birak = tamam;
  });
  const listeHazir = new Promise<void>((hazir) =>
    page.route(
      "**/api/ciftlik",
      async (yol) => {
        const yanit = await yol.fetch();
        hazir();
        await hasattanSonra;
        await yol.fulfill({ response: yanit });
      },
      { times: 1 },
    ),
  );
  await page.clock.fastForward(60_000);
  await listeHazir;
  const once = await durum(page);
  await dokun(page, '.cfb[data-i="0"]');
  await page.locator('#cfpen [data-t="0"]').tap();
  await expect.poll(async () => (await durum(page)).dem).toBeGreaterThan(once.dem);
  const gecikmis = page.waitForResponse("**/api/ciftlik");
  birak();
  await gecikmis;
  await page.clock.runFor(6000); // the plots are drawn again
  expect(await doluluk(0)).toBeLessThan(5);

  // The harvest succeeds, but its reply is lost.
  await page.route("**/api/ciftlik/topla", async (yol) => {
    await yol.fetch();
    await yol.abort();
  });
  await dokun(page, '.cfb[data-i="4"]');
  await page.locator('#cfpen [data-t="4"]').tap();
  await expect.poll(async () => (await durum(page)).ate).toBeGreaterThan(once.ate);
  await expect.poll(() => doluluk(4)).toBeLessThan(5);
  await expect(page.locator('#cfpen [data-t="4"]')).toBeEnabled();
});

test("a castle kept loaded behind the map takes over what happened there", async ({ page }) => {
  await page.clock.install();
  await oyuncu(page, "orta");
  const once = await durum(page);
  await page.evaluate(() => {
    window.BV_GIZLI = true;
    const d = JSON.parse(localStorage.brenvald_kale); // as the map's own page does it
    d.suru.ari = 7;
    localStorage.brenvald_kale = JSON.stringify(d);
    localStorage.brenvald_yoldas = '{"kod":"kurt","ad":""}';
  });
  // An hour passes: a construction and a training end; the phone is turned.
  await page.clock.fastForward(3_600_000);
  const { width, height } = page.viewportSize()!;
  await page.setViewportSize({ width: height, height: width });
  await page.clock.runFor(1000);
  await page.evaluate(() => window.bvSayfaGeldi!());
  await page.clock.runFor(1500);
  const d = await durum(page);
  expect(d.suru.ari).toBe(7);
  expect(d.bina.koc).toBe(once.bina.koc! + 1);
  expect(d.suru.at).toBe(once.suru.at + once.kuyruk.at!.adet);
  expect(d.insaat ?? []).toHaveLength(0);
  await expect(page.locator("#yoldas .hk")).toHaveAttribute("data-src", /kurt/);
});

test("an idle courtyard rests", async ({ page, viewport }) => {
  test.skip(viewport?.width !== 390, "the same in both orientations");
  await page.addInitScript(() => {
    const iste = window.requestAnimationFrame;
    window.requestAnimationFrame = (f) => {
      document.documentElement.dataset.kare = String(Number(document.documentElement.dataset.kare ?? 0) + 1);
      return iste.call(window, f);
    };
  });
  await oyuncu(page, "yeni");
  await page.waitForTimeout(3500);
  const kareler = () => page.evaluate(() => Number(document.documentElement.dataset.kare));
  const once = await kareler();
  await page.waitForTimeout(2000);
  expect((await kareler()) - once).toBeLessThan(20);
});

test("the castle stands in light pictures until its full ones come", async ({ page }) => {
  let ac = () => {};
  const acik = new Promise<void>((tamam) => {
    ac = tamam;
  });
  await page.route("**/gorsel/kale2/**", async (yol) => {
    await acik;
    await yol.continue();
  });
  await oyuncu(page, "yeni");
  const gorunen = () =>
    page.evaluate(() => {
      const evler = [...document.querySelectorAll<HTMLImageElement>("#sahne .bres, #minikale > img")];
      const zemin = document.getElementById("avlu")!.style.getPropertyValue("--avlu");
      return {
        bos: evler.filter((r) => !r.naturalWidth).length,
        tam: [zemin, ...evler.map((r) => r.src)].every((a) => a.includes("/kale2/")),
      };
    });
  expect(await gorunen()).toEqual({ bos: 0, tam: false });
  ac();
  await expect.poll(gorunen).toEqual({ bos: 0, tam: true });
});
