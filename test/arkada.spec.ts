// Castle and map as the phone app keeps them: both loaded, one behind the other.
import { expect, type Page, type Route } from "@playwright/test";
import { sekmeliChromium } from "../araclar/hazirla.mjs";
import { telefonKur } from "../araclar/telefon/telefon";
import type { Ittifak } from "../harita/core/sozlesme";
import { bilgi, haritaBekle, kaleAc } from "./ortak";
import { test } from "./sunucu";

test.skip(({ viewport }) => viewport?.width !== 390, "the same in both orientations");

const gizle = (page: Page) =>
  page.evaluate(() => {
    window.BV_GIZLI = true;
  });
/** The map, over a castle that stays loaded. */
async function haritaAc(kale: Page): Promise<Page> {
  await gizle(kale);
  const harita = await kale.context().newPage();
  await harita.goto("/turkiye.html");
  await haritaBekle(harita);
  return harita;
}
async function degis(gorunen: Page, yeni: Page): Promise<void> {
  await gizle(gorunen);
  await yeni.evaluate(() => window.bvSayfaGeldi!());
}

test("a screen shows at once what happened on the other", async ({ page, sunucu }) => {
  const [o, komsu] = [await sunucu.oyuncu("orta"), await sunucu.oyuncu("orta")];
  const durum = { ...komsu.kale.durum, kaleAd: "Yaban" };
  const paket = { durum, ...(await sunucu.kaleKoy(komsu, o, 150, durum)), ittifak: "", disarda: null, olayTamam: 0 };
  await page.clock.install();
  await kaleAc(page, o);
  await page.locator("#bvmenu [data-y=birlik]").tap();
  await expect(page.locator("#bvordu")).toContainText("14.200");

  const harita = await haritaAc(page);
  await harita.evaluate(async () => {
    const BV = window.BV!;
    const d = BV.yukle();
    d.suru.koc = 15_300;
    BV.kaydet(d);
    await BV.komutanIslem("gorunum", { gorunum: "kral" });
  });
  const ordu = { koc: 900, at: 400 };
  await sunucu.sor(komsu, "/sefer", { ...paket, hedefId: o.id, tur: "saldiri", ordu, dostlu: true, koor: "" });

  await page.clock.pauseAt(Date.now() + 60_000); // no regular question is due: the castle asks at once
  await page.waitForTimeout(2500); // the jump has made both ask for everything, more than the server answers within two seconds
  await degis(harita, page);
  await expect(page.locator("#bvgelen")).toContainText("Saldırı geliyor · Yaban");
  await page.clock.resume();
  await expect(page.locator("#bvordu")).toContainText("15.300");
  await expect(page.locator("#tuzaklar [data-ad]")).toHaveAttribute("data-ad", "komutan/heykel-kral");

  // What a screen reads only once has it loaded anew.
  await page.evaluate(() => {
    localStorage.brenvald_dil = "en";
  });
  await harita.waitForFunction(() => localStorage.brenvald_dil === "en"); // each page has a process of its own
  await degis(page, harita);
  await expect(harita.locator("html")).toHaveAttribute("lang", "en");
});

test("a castle that is seen again tells once what has ended, whatever arrives just then", async ({ page, sunucu }) => {
  await kaleAc(page, await sunucu.oyuncu("orta"));
  await page.waitForFunction(() => window.bvEfekt);
  const calinan = await page.evaluate(async () => {
    const BV = window.BV!;
    const uyu = (ms: number) => new Promise((ok) => setTimeout(ok, ms));
    const gorun = (value: boolean) => {
      Object.defineProperty(document, "hidden", { configurable: true, value });
      document.dispatchEvent(new Event("visibilitychange"));
    };
    const sesler: string[] = [];
    window.bvEfekt = (ses) => void sesler.push(ses);
    BV.kaydet({ ...BV.yukle(), bilQ: { tur: "ar", kod: "koc", bitis: Date.now() + 1500 } });
    await uyu(1000);
    gorun(true);
    await uyu(1000);
    const { locks } = navigator;
    const iste = locks.request.bind(locks) as (...a: unknown[]) => Promise<never>;
    locks.request = (...a: unknown[]) => uyu(1000).then(() => iste(...a)); // a slow phone has its lock late
    gorun(false);
    for (let i = 0; i < 20; i++) {
      BV.kaydet(BV.yukle());
      await uyu(50);
    }
    while (JSON.parse(localStorage.brenvald_kale).bilQ) await uyu(50);
    return sesler;
  });
  expect(calinan).toEqual(["bitti"]);
});

test("an army that is sent as its player leaves the map is on its way when he is back", async ({ page, sunucu }) => {
  await kaleAc(page, await sunucu.oyuncu("orta"));
  const harita = await haritaAc(page);
  await harita.evaluate(() => window.bvEgitimGoster!(1));
  await harita.getByRole("button", { name: "Toplamaya Git" }).tap();
  let cevapla = () => {};
  const cevap = new Promise<void>((tamam) => {
    cevapla = tamam;
  });
  await harita.route("**/toplama/basla", async (yol) => {
    const response = await yol.fetch();
    await cevap;
    await yol.fulfill({ response });
  });
  const [soruldu, cevaplandi] = [harita.waitForRequest("**/toplama/basla"), harita.waitForResponse("**/toplama/basla")];
  await harita.getByRole("button", { name: "Topla", exact: true }).tap();
  await soruldu;
  await degis(harita, page);
  cevapla();
  await cevaplandi;
  await page.waitForTimeout(1500); // the map has seen by then that he plays elsewhere
  await degis(page, harita);
  await expect.poll(() => harita.evaluate(() => localStorage.brenvald_yolda)).toContain('"tur":"topla"');
});

/** The process that shows a page, as a phone would stop it. */
async function islemi(page: Page): Promise<number> {
  const cdp = await page.context().browser()!.newBrowserCDPSession();
  const sureler = async () => {
    const { processInfo } = await cdp.send("SystemInfo.getProcessInfo");
    return new Map(processInfo.map((i) => [i.id, i.cpuTime]));
  };
  const once = await sureler();
  await page.evaluate(() => {
    for (const t = performance.now(); performance.now() - t < 800; );
  });
  const calisti = [...(await sureler())].map(([id, sure]) => [sure - (once.get(id) ?? 0), id] as const);
  return calisti.sort(([a], [b]) => b - a)[0]![1];
}

test("a map that its phone had stopped takes nothing back of what was played in another window since", async ({
  page,
  sunucu,
}) => {
  test.skip(process.platform === "win32", "there no process can be stopped");
  await kaleAc(page, await sunucu.oyuncu("orta"));
  await page.goto("/turkiye.html");
  await haritaBekle(page);
  const gorun = (hidden: boolean) =>
    page.evaluate((value) => {
      Object.defineProperty(document, "hidden", { configurable: true, value });
      document.dispatchEvent(new Event("visibilitychange"));
    }, hidden);
  /** An army walks home, as if the page had found it in the store. */
  const yola = (harita: Page, ms: number) =>
    harita.evaluate((bitis) => {
      dispatchEvent(new PageTransitionEvent("pagehide", { persisted: true }));
      const [a, b] = [0, 9].map((yer) => [yer, yer]);
      const ortak = { p: [a, b], km: 9, saniye: 900, hedef: { __b: 1 } };
      const r = { tur: "donus", nereden: "canavar", ...ortak, ordu: { koc: 7 }, dostlu: true };
      localStorage.brenvald_yolda = JSON.stringify({ arka: [{ bitis, r }], sefer: [] });
      dispatchEvent(new PageTransitionEvent("pageshow", { persisted: true }));
    }, Date.now() + ms);
  await yola(page, 8000);
  await expect.poll(() => page.evaluate(() => window.BV!.yukle().dostDisarda)).toBe(1);
  await gorun(true);
  const islem = await islemi(page);
  await page.waitForTimeout(150); // what was due meanwhile is done: nobody can help a page that is stopped as it stores something
  process.kill(islem, "SIGSTOP");
  const diger = await page.context().newPage();
  const elmas = (n: number) =>
    diger.evaluate((n) => {
      const BV = window.BV!;
      BV.kaydet({ ...BV.yukle(), elmas: n });
    }, n);
  try {
    await diger.goto("/turkiye.html");
    await haritaBekle(diger);
    await elmas(70);
    await diger.waitForTimeout(6000); // longer than windows look for steps that got lost between them
    await elmas(71);
    await yola(diger, 900_000);
  } finally {
    process.kill(islem, "SIGCONT");
  }
  await page.waitForTimeout(1500); // awake, but not seen yet: its army would be home
  await gorun(false);
  await expect(page.locator("#seferler")).toContainText("Saldırı · dönüyor");
  await page.waitForTimeout(1500);
  const { elmas: n, dostDisarda } = await diger.evaluate(() => window.BV!.yukle());
  expect([n, dostDisarda]).toEqual([71, 1]);
});

test("who talks in a voice room is found there on every screen, and on none when he has gone", async ({
  page,
  context,
  sunucu,
}) => {
  await context.addInitScript(telefonKur);
  await page.clock.install();
  const o = await sunucu.oyuncu("orta");
  await kaleAc(page, o);
  const harita = await haritaAc(page);
  await degis(harita, page);

  await page.locator("#bvserit").tap();
  await page.getByRole("button", { name: "Anladım, gir" }).tap();
  await expect(page.locator("#bvsesp .hal")).toContainText("Canlı");
  await page.locator('#bvsesp .koltuk[data-no="2"]').tap();
  await expect(page.locator("#bvsesp .koltuk.ben")).toBeVisible();
  await page.getByRole("button", { name: "Mikrofon" }).tap();

  // Meanwhile he has joined an alliance, which has a room of its own.
  await page.evaluate(() => window.bvIttifakYaz!({ id: 1, kisa: "KRT", ad: "Kartallar" } as Ittifak));
  await degis(page, harita);
  const yeri = harita.locator("#bvsesp .koltuk.ben");
  await expect(yeri).toHaveAttribute("data-no", "2");
  await expect(yeri).not.toHaveClass(/sessiz/);
  expect(await harita.evaluate(() => window.telefon!.cagrilar.filter((c) => c.ad === "sesGir"))).toEqual([]);

  // He leaves. The screen behind must not take him back, however long it was asleep.
  expect(await harita.evaluate(() => window.bvGeri!())).toBe(true);
  await expect(harita.locator("#bvsesp")).toHaveCount(0);
  await page.clock.fastForward(120_000);
  await harita.waitForTimeout(500);
  const { kisiler } = await sunucu.sor(o, "/ittifak/ses-genel/kisiler");
  expect(kisiler.map((k: { id: number }) => k.id)).not.toContain(o.id);
  await degis(harita, page);
  await expect(page.locator("#bvsesp")).toHaveCount(0);
});

test("a game that was never closed has the next day's gift, too", async ({ page, sunucu }) => {
  await page.clock.install();
  await kaleAc(page, await sunucu.oyuncu("orta"));
  await page.evaluate(() => window.bvDestek!());
  const mektup = page.getByRole("dialog").locator("textarea");
  await mektup.fill("Yarım kaldı");
  await page.clock.fastForward(5000);
  await gizle(page);
  await page.evaluate(() => {
    localStorage.brenvald_girisgos = localStorage.brenvald_girisgun = "2026-01-01"; // a night has passed
    window.bvSayfaGeldi!();
  });
  await page.clock.fastForward(5000);
  await page.waitForTimeout(500); // the line has answered by now
  await page.clock.fastForward(5000);
  await expect(mektup).toHaveValue("Yarım kaldı"); // the gift waits for him who writes
  // The clock stands still from before it opens: a jump would break off its question to the server.
  await page.clock.pauseAt(Date.now() + 60_000);
  await page.locator("#bvsira .kx").tap();
  const hediye = page.getByRole("dialog");
  // The line fails just as it asks the server: whoever comes back once more has his gift still.
  await page.route("**/api/giris/durum", (r) => r.abort(), { times: 1 });
  await expect(async () => {
    await page.evaluate(() => window.bvSayfaGeldi!());
    await page.clock.fastForward(4000);
    await expect(hediye).toContainText("1. gün ödülünü al", { timeout: 5000 });
  }).toPass();

  // It appears under a finger that was on its way to the menu.
  const menu = (await page.locator("#bvmenu [data-y=ittifak]").boundingBox())!;
  await page.touchscreen.tap(menu.x + 20, menu.y + 20);
  await expect(hediye).toBeVisible();
  await page.clock.fastForward(1500);
  await page.touchscreen.tap(menu.x + 20, menu.y + 20);
  await expect(hediye).toHaveCount(0);
});

test("a phone whose clock is fast asks again for what the new day brings", async ({ page, sunucu }) => {
  const GUN = 86_400_000;
  const gece = Math.ceil((Date.now() + GUN / 8) / GUN) * GUN - GUN / 8; // midnight in Istanbul, still to come for the server
  await page.clock.install({ time: gece + GUN / 8 });
  await kaleAc(page, await sunucu.oyuncu("zengin"));
  await page.clock.fastForward(9000);
  const sorar = async () => {
    const istekler = ["giris/durum", "vip/gunluk"].map((yol) => page.waitForRequest(`**/api/${yol}`));
    await page.evaluate(() => window.bvSayfaGeldi!());
    await page.clock.fastForward(9000);
    await Promise.all(istekler);
  };
  await page.evaluate(() => {
    localStorage.brenvald_girisgos = localStorage.brenvald_girisgun = localStorage.brenvald_vipgun = "2026-01-01";
  });
  // The player opens something before the server answers: the gift comes when that is closed.
  const gorevAc = async (yol: Route) => {
    await page.evaluate(() => window.bvGorev!());
    await yol.continue();
  };
  await page.route("**/api/giris/durum", gorevAc, { times: 1 });
  const yanit = page.waitForResponse("**/api/giris/durum");
  await sorar();
  await yanit;
  await page.waitForTimeout(500);
  await page.locator("#bvgorev .kx").tap();
  const al = page.getByRole("button", { name: "1. gün ödülünü al" });
  await expect(al).toBeVisible();
  await page.clock.fastForward(1500); // it came by itself: a finger was on its way elsewhere

  // Without a line he can't take it, and closes it, perhaps before the phone has given up: it comes again.
  for (const bekler of [true, false]) {
    const kes = async (yol: Route) => {
      if (!bekler) await expect(al).toBeHidden();
      await yol.abort();
    };
    await page.route("**/api/giris/odul", kes, { times: 1 });
    await al.tap();
    if (bekler) await expect(bilgi(page)).toHaveText("Bağlantı yok");
    const yeniden = page.waitForRequest("**/api/giris/durum");
    await page.locator("#bvsira .kx").tap();
    await yeniden;
    await expect(al).toBeVisible();
    await page.clock.fastForward(1500);
  }
  await page.locator("#bvsira .kx").tap();
  await sorar();
  await page.waitForTimeout(500); // the line has answered by now
  await expect(al).toBeHidden(); // who has closed it is left alone
  await page.evaluate(() => window.bvGirisOdul!());
  await al.tap();
  await expect(al).toBeHidden();
  await sorar();
});

test("the browser's back key brings a castle and a map that know what happened since", async ({ page, sunucu }) => {
  await kaleAc(page, await sunucu.oyuncu("yeni"));
  await page.evaluate(() => {
    const d = JSON.parse(localStorage.brenvald_kale); // as the map's own page does it, while this one stands still
    localStorage.brenvald_kale = JSON.stringify({ ...d, dem: 7_650_000 });
    dispatchEvent(new PageTransitionEvent("pageshow", { persisted: true }));
  });
  await expect(page.locator("#bvkyn [data-k=dem]")).toHaveText("7,65 Mn");

  await page.goto("/turkiye.html");
  await haritaBekle(page);
  await page.evaluate(() => {
    dispatchEvent(new PageTransitionEvent("pagehide", { persisted: true }));
    const [a, b] = [0, 9].map((yer) => [yer, yer]);
    const r = { tur: "donus", nereden: "canavar", p: [a, b], km: 90, saniye: 900, hedef: { __b: 1 }, ordu: { koc: 7 } };
    localStorage.brenvald_yolda = JSON.stringify({ arka: [{ bitis: Date.now() + 600_000, r }], sefer: [] });
    dispatchEvent(new PageTransitionEvent("pageshow", { persisted: true }));
  });
  await expect(page.locator("#seferler")).toContainText("Saldırı · dönüyor");
});

test("a castle that the browser keeps for its back key saves what was done last, and plays on when it is back", async ({
  playwright,
  launchOptions,
  sunucu,
}) => {
  const executablePath = sekmeliChromium();
  test.skip(/headless.shell/.test(executablePath), "a headless shell keeps no pages");
  const o = await sunucu.oyuncu("yeni");
  const ad = async () => {
    const yanit = await fetch(`${sunucu.adres}/api/ben`, { headers: { authorization: `Bearer ${o.anahtar}` } });
    return ((await yanit.json()) as { kale?: { durum?: { kaleAd?: string } } }).kale?.durum?.kaleAd;
  };
  const tarayici = await playwright.chromium.launch({
    ...launchOptions,
    executablePath,
    ignoreDefaultArgs: ["--disable-back-forward-cache"],
  });
  const page = await tarayici.newPage({ baseURL: sunucu.adres });
  const adla = (yeni: string) =>
    page.evaluate((kaleAd) => {
      const BV = window.BV!;
      BV.kaydet({ ...BV.yukle(), kaleAd });
    }, yeni);
  const kilitler = () => page.evaluate(async () => (await navigator.locks.query()).held!.length);
  await kaleAc(page, o);
  await page.evaluate(() => {
    addEventListener("pageshow", (e) => {
      document.title = `kept: ${e.persisted}`;
    });
  });
  await adla("Giden");
  await page.goto("/lisanslar.txt");
  await expect.poll(ad).toBe("Giden");
  expect(await kilitler()).toBe(0); // whoever took one from the kept page would have the browser hold on to it for good

  await page.goBack({ waitUntil: "commit" });
  await expect(page).toHaveTitle("kept: true");
  await expect.poll(kilitler).toBe(1);
  await adla("Dönen");
  await expect.poll(ad).toBe("Dönen");
  await tarayici.close();
});
