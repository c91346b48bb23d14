// Account, rewards and purchases, broken on purpose: whatever fails, each gem is there once, and the player reads why.
import { expect, type Page } from "@playwright/test";
import { telefonKur } from "../araclar/telefon/telefon";
import { bilgi, durum, girisYap, kaleAc, kaleBekle, sakin } from "./ortak";
import { test } from "./sunucu";

test.skip(({ viewport }) => viewport?.width !== 390, "the same in both orientations");

/** A silver deposit of 100 that was collected on the map. */
const topla = (page: Page) =>
  page.evaluate(() => void window.BV!.kazancIste("topla", { kaynak: 2, sv: 1, miktar: 100 }));
const ayar = async (page: Page, dugme: string) => {
  await page.evaluate(() => window.bvAyar?.());
  await page.locator("#bvayar").getByRole("button", { name: dugme, exact: true }).tap();
};

test("a new player registers, with wrong codes on the way", async ({ page, sunucu }) => {
  await sakin(page);
  await page.addInitScript(telefonKur);
  await page.goto("/");
  await page.getByRole("button", { name: "BAŞLA" }).tap();
  await page.locator("#kartlar").getByText("Kartal").tap();
  await page.getByLabel("Dostunun adı").fill(" Poyraz ");
  await page.getByRole("button", { name: "Bu benim dostum" }).tap();
  await kaleBekle(page);
  expect(await page.evaluate(() => JSON.parse(localStorage.brenvald_yoldas))).toEqual({ kod: "kartal", ad: "Poyraz" });
  const { elmas } = await durum(page);

  await page.evaluate(() => window.bvKayitKart!());
  await page.getByRole("button", { name: "Google Play ile bağlan" }).tap();
  await page.evaluate(() => window.bvGoogleSonuc!("hata:hesapyok"));
  const neden = page.locator("#bvkk").getByText("Telefonda Google hesabı bulunamadı");
  await expect(neden).toBeInViewport({ ratio: 1 });
  await page.evaluate(() => window.bvGeri!());
  await ayar(page, "Hesap Girişi"); // his brother's Google account has no castle, and does not get this one
  await page.getByRole("button", { name: "Google ile giriş" }).tap();
  await page.waitForFunction(() => window.bvGoogleSonuc);
  await page.evaluate(() => window.telefon!.google("kardesi@ornek.test"));
  await expect(bilgi(page)).toContainText("Böyle bir hesap yok");
  await page.evaluate(() => window.bvGeri!());

  const eposta = `yeni${Date.now()}@ornek.test`;
  const kodYaz = async (kod: string) => {
    await page.locator("#bvad input").fill(kod);
    await page.locator("#bvad").getByRole("button", { name: "Kaydet" }).tap();
  };
  await ayar(page, "Kaydol");
  const form = page.locator("#bvhesap");
  await form.getByLabel("E-posta").fill(eposta);
  await form.getByLabel("Şifre (en az 6 karakter)").fill("gizli söz");
  await form.getByRole("button", { name: "Kaydet" }).tap();
  await expect.poll(() => sunucu.kod(eposta)).toMatch(/^\d{6}$/);
  const yanlis = sunucu.kod(eposta) === "111111" ? "222222" : "111111";
  await kodYaz(yanlis);
  await expect(bilgi(page)).toContainText("Kod yanlış");
  await expect(page.locator("#bvad")).toBeVisible(); // asks again by itself
  for (let i = 1; i < 5; i++) await page.evaluate((k) => window.BV!.hesapDogrula(k).catch(() => {}), yanlis);
  await kodYaz(sunucu.kod(eposta));
  await expect(bilgi(page)).toContainText("Kodun süresi doldu");
  await form.getByRole("button", { name: "Kaydet" }).tap();
  await expect(page.locator("#bvad")).toBeVisible();
  await kodYaz(sunucu.kod(eposta));
  await expect(bilgi(page)).toContainText("Hesap kaydedildi");
  await expect.poll(async () => (await durum(page)).elmas).toBe(elmas + 500);
});

test("a logout and a deletion while a construction runs", async ({ page, sunucu }) => {
  const o = await sunucu.oyuncu("orta");
  await kaleAc(page, o);
  await page.route("**/kale", (r) => r.abort());
  await ayar(page, "Çıkış");
  await page.locator("#bvonay .evet").tap();
  await expect(page.locator("#bvonay")).toContainText("kaydedilemedi");
  await page.locator("#bvonay .hayir").tap();
  await page.unroute("**/kale");

  const cerezler = await page.context().cookies();
  await ayar(page, "Çıkış");
  await page.locator("#bvonay .evet").tap();
  await page.waitForURL("**/acilis.html");
  expect(await page.evaluate(() => Object.keys(localStorage).filter((k) => /kale|hesap|yoldas/.test(k)))).toEqual([]);
  await page.context().addCookies(cerezler); // the answer to a first upload that was on its way
  await page.reload();
  expect(await page.context().cookies()).toEqual([]);

  await girisYap(page, o);
  await kaleBekle(page);
  expect((await durum(page)).insaat).toHaveLength(1);

  await ayar(page, "Hesabımı sil");
  await page.locator("#bvhsil input").fill("evet");
  await page.getByRole("button", { name: "Kalıcı olarak sil" }).tap();
  await expect(bilgi(page)).toContainText("Onay için SİL yazmalısın");
  await page.locator("#bvhsil input").fill("sil");
  await page.getByRole("button", { name: "Kalıcı olarak sil" }).tap();
  await page.waitForURL("**/acilis.html");
  expect(await page.evaluate(() => localStorage.brenvald_kale)).toBeUndefined();
  await girisYap(page, o);
  await expect(page.getByRole("alert")).toContainText("E-posta ya da şifre yanlış");
});

test("a second phone takes the castle over", async ({ page, browser, sunucu }) => {
  const o = await sunucu.oyuncu("orta");
  await kaleAc(page, o);
  // His next tap goes to the castle just as the question about the other phone opens, with "Vazgeç" in its way.
  await page.evaluate(() => {
    new MutationObserver((_, bakan) => {
      const soru = document.getElementById("bvonay");
      if (soru) bakan.disconnect();
      soru?.querySelector<HTMLElement>(".hayir")?.click();
    }).observe(document.body, { childList: true });
  });
  await page.route("**/api/kale", (yol) => yol.abort()); // the last tap is still on its way
  const gum = await page.evaluate(() => {
    const d = window.BV!.yukle();
    d.gum += 321;
    window.BV!.kaydet(d);
    return d.gum;
  });
  const ikinci = await browser.newPage({ baseURL: sunucu.adres });
  await girisYap(ikinci, o);
  await kaleBekle(ikinci);
  expect((await durum(ikinci)).gum).toBe(gum - 321);
  await page.unroute("**/api/kale");
  await page.evaluate(() => window.BV!.olayCek()); // the first phone hears of the other one, and says what it has done
  const gelen = async () => {
    await ikinci.evaluate(() => window.BV!.olayCek());
    return (await durum(ikinci)).gum;
  };
  await expect.poll(gelen, { timeout: 30_000 }).toBe(gum); // had it heard before, its next try comes after 20 s
  await ikinci.evaluate(() => {
    const d = window.BV!.yukle();
    d.elmas = 777;
    window.BV!.kaydet(d);
    return window.BV!.sunucuyaYaz(true);
  });
  await ikinci.close();

  await expect(page.locator("#bvonay")).toContainText("başka bir cihazdan giriş yapılmış");
  await page.waitForTimeout(1000); // its first second hears nobody
  await page.locator("#bvonay").tap({ position: { x: 9, y: 9 } }); // nor does it go unanswered
  await page.locator("#bvonay").getByRole("button", { name: "Hesap Girişi" }).tap();
  const form = page.locator("#bvhesap");
  await form.getByLabel("E-posta").fill(o.eposta);
  await form.getByLabel("Şifre", { exact: true }).fill(o.sifre);
  const yenilendi = page.waitForEvent("load");
  await form.getByRole("button", { name: "Giriş yap" }).tap();
  await yenilendi;
  await expect.poll(async () => (await durum(page)).elmas).toBe(777);
});

test("rewards whose replies are lost, and a page left in the middle", async ({ page, sunucu }) => {
  await kaleAc(page, await sunucu.oyuncu("yeni"));
  const { gum } = await durum(page);
  const bekleyen = () => page.evaluate(() => JSON.parse(localStorage.brenvald_kazanc_bekleyen ?? "[]").length);
  const KAZANC = "**/api/kazanc";

  await page.route(KAZANC, async (yol) => {
    await yol.fetch(); // the server pays, and the phone never hears of it
    await yol.abort();
  });
  await topla(page);
  await topla(page);
  await topla(page);
  await expect.poll(bekleyen).toBe(3);
  await page.unroute(KAZANC);

  let geldi = () => {};
  const yolda = new Promise<void>((tamam) => {
    geldi = tamam;
  });
  await page.route(KAZANC, () => geldi()); // no answer at all
  await page.evaluate(() => void window.BV!.kazancBekleyen());
  await yolda;
  await page.reload();
  await page.unroute(KAZANC);
  await kaleBekle(page);
  await page.evaluate(() => window.BV!.kazancBekleyen());
  await page.evaluate(() => window.BV!.olayCek());
  expect(await bekleyen()).toBe(0);
  expect((await durum(page)).gum).toBe(gum + 300);
});

test("the server is down for a day", async ({ page, sunucu }) => {
  await page.clock.install();
  const o = await sunucu.oyuncu("yeni");
  await kaleAc(page, o);
  const { gum } = await durum(page);
  await page.route("**/api/**", (yol) => yol.abort());
  await page.locator("#minikale").dispatchEvent("click");
  await page.locator("#panel .yy").tap();
  await page.locator("#ypen .yy").tap();
  const odenen = gum - (await durum(page)).gum;
  await topla(page);
  await page.clock.fastForward(86_400_000);
  await page.clock.runFor(1000);
  await page.unroute("**/api/**");
  // The game's own timers make it good. A request times out when the clock runs ahead of its reply: the next one does it.
  await expect(async () => {
    await page.clock.runFor(100_000);
    await expect.poll(async () => (await durum(page)).gum, { timeout: 3000 }).toBe(gum - odenen + 100);
  }).toPass();
  await page.evaluate(() => window.BV!.sunucuyaYaz(true));
  const { kale } = await sunucu.sor(o, "/ben");
  expect([kale.durum.kale, kale.durum.gum]).toEqual([2, gum - odenen + 100]);
});

test("purchases that are reported twice, or after a restart", async ({ page, sunucu }) => {
  await page.addInitScript(telefonKur);
  await kaleAc(page, await sunucu.oyuncu("yeni"));
  const { elmas } = await durum(page);
  const al = (sonuc: "iki" | "sonra" | "iptal") =>
    page.evaluate((s) => {
      const [paket] = window.BV!.ELMAS_PAKET;
      window.BV!.elmasAl(paket!.k);
      window.telefon!.odeme(s);
      return paket!.elmas;
    }, sonuc);
  const tuketilmeyen = () => page.evaluate(() => window.telefon!.bellek.alinan.length);

  await al("iptal");
  await expect(bilgi(page)).toContainText("Satın alma iptal edildi");
  const paket = await al("iki");
  await expect(bilgi(page)).toContainText("Satın alma tamam");
  await expect.poll(tuketilmeyen).toBe(0);
  expect((await durum(page)).elmas).toBe(elmas + paket);

  await al("sonra");
  await page.reload();
  await kaleBekle(page);
  await expect.poll(tuketilmeyen).toBe(0);
  expect((await durum(page)).elmas).toBe(elmas + 2 * paket);
});

test("a Google account brings its castle to a new phone, and back", async ({ page, sunucu }) => {
  const o = await sunucu.oyuncu("orta");
  const hatalar: string[] = [];
  page.on("pageerror", (e) => hatalar.push(e.message));
  await sakin(page);
  await page.addInitScript(telefonKur);
  await page.goto("/");
  await page.getByText("Hesabım var").tap();
  const google = page.getByRole("button", { name: "Google ile giriş" });
  await google.tap(); // and the phone never answers
  await page.evaluate(() => window.bvGeri!());
  await page.getByText("Hesabım var").tap();
  const sec = async (eposta?: string) => {
    await google.tap();
    await expect(page.getByRole("alert")).toHaveText("Google hesabın seçiliyor…");
    await page.evaluate((e) => window.telefon!.google(e), eposta);
  };
  await sec();
  await expect(page.getByRole("alert")).toHaveText(""); // the player closed the list: nothing to tell
  await page.evaluate(() => window.BV!.kaydet(window.BV!.yukle())); // a guest's castle is not given up without a question
  await sec(o.eposta);
  await page.locator("#bvonay").getByRole("button", { name: "Ona geç" }).tap();
  await kaleBekle(page);
  expect((await durum(page)).kaleAd).toBe("Bozkır");

  await sunucu.sor({ anahtar: "" }, "/hesap/google", { idToken: `test:${o.eposta}` }); // his tablet
  await page.evaluate(() => window.BV!.olayCek());
  const giris = page.locator("#bvonay").getByRole("button", { name: "Hesap Girişi" });
  await expect(async () => {
    if (await google.isHidden()) await giris.tap({ timeout: 1000 });
    await expect(google).toBeVisible({ timeout: 1000 });
  }).toPass(); // its first second hears nobody
  await page.route("**/api/kale", (yol) => yol.abort()); // the castle here is as it was before: no word about it
  await google.tap();
  await page.waitForFunction(() => window.telefon!.sorular.has("googleGiris"));
  const yenilendi = page.waitForEvent("load");
  await page.evaluate((e) => window.telefon!.google(e), o.eposta);
  await yenilendi;
  await page.unroute("**/api/kale");
  await kaleBekle(page);
  await page.evaluate(() => window.BV!.olayCek());
  await expect(page.locator("#bvonay")).toHaveCount(0);
  expect(hatalar).toEqual([]);
});
