// Players talk: in the chat, privately, and about a battle that one of them shows to the other.
import { expect, type Page, test } from "@playwright/test";
import { bilgi, haritaBekle, oyuncu } from "./ortak";

const yaz = async (page: Page, pencere: string, metin: string) => {
  await page.locator(`${pencere} .gir`).fill(metin);
  await page.locator(`${pencere} .gon`).tap();
};
const sonSoz = (page: Page, pencere: string) => page.locator(`${pencere} .soz`).last();
/** One of the player's attacks that the server knows, too. */
const raporAc = (page: Page, ek: { kule?: true } = {}) =>
  page.evaluate((ek) => {
    const saldiri = window
      .BV!.yukle()
      .posta!.flatMap(({ veri: v }) => (v?.tip === "savas" && !v.yaratik ? [v] : []))[0]!;
    window.bvRaporAc!({ ...saldiri, ...ek });
  }, ek);
const yeniMesaj = (page: Page) => page.evaluate(() => window.bvMesajYeniSay!());

test("two players talk, and one reads the other's report", async ({ page, browser, baseURL, viewport }) => {
  const ikinci = await browser.newPage({ baseURL, viewport, hasTouch: true, isMobile: true, locale: "tr-TR" });
  const ben = await oyuncu(page, "zengin");
  const o = await oyuncu(ikinci, "orta");

  // The chat: a line stands at once, and nothing in it is markup.
  const soz = `Selam <img src=x onerror="window.kotu=1"> "7123-4056" no${ben.id}.`;
  await page.locator("#bvserit").tap();
  await yaz(page, "#bvchat", soz);
  await expect(sonSoz(page, "#bvchat")).toContainText(`no${ben.id}.`);
  await ikinci.locator("#bvserit").tap();
  const satir = ikinci.locator("#bvchat .soz", { hasText: `no${ben.id}.` });
  await expect(satir).toContainText("📍 7123-4056");
  await expect(satir.locator(".ad")).toContainText("Kartal Yuvası");

  // A report goes into the chat, once though the first answer gets lost, and from there onto the other's screen, told from its
  // owner's side.
  await raporAc(page);
  await page.route("**/api/rapor/paylas", (yol) => yol.fetch().then(() => yol.abort()), { times: 1 });
  await page.getByRole("button", { name: "🌍 Genelde" }).tap();
  await expect(bilgi(page)).toHaveText("Bağlantı yok: yanıt bekleniyor");
  await expect(bilgi(page)).toHaveText("🌍 Rapor genel sohbette paylaşıldı");
  const paylasilan = await page.evaluate(async () => (await window.BV!.sohbetAl()).genel.filter((s) => s.ben && s.ek));
  expect(paylasilan).toHaveLength(1);
  await page.keyboard.press("Escape");
  await expect(page.locator("#bvchat .trk").last()).toBeVisible();
  await ikinci.evaluate(() => document.dispatchEvent(new Event("bv-sohbet-yenile")));
  await ikinci.locator("#bvchat .soz", { hasText: "Kartal Yuvası" }).locator(".trap").last().tap();
  await expect(ikinci.locator("#bvrapor .rpay")).toHaveText("📢 Kartal Yuvası bu raporu paylaştı");
  await ikinci.keyboard.press("Escape");
  await expect(ikinci.locator("#bvchat")).toBeVisible();

  // A private message, its number on the frame, and the answer.
  await page.evaluate(([id, ad]) => window.bvMesaj!(ad, id), [o.id, "Bozkır"] as const);
  await expect(page.locator("#bvchat")).toHaveCount(0);
  await yaz(page, "#bvposta", "Kalene bakabilir miyim?");
  await expect(sonSoz(page, "#bvposta")).toContainText("Kalene bakabilir miyim?");
  const once = await yeniMesaj(ikinci);
  await expect
    .poll(async () => {
      await ikinci.evaluate(() => window.bvMesaj!("Kimse", 0));
      await ikinci.keyboard.press("Escape");
      return ikinci.evaluate(() => localStorage.brenvald_mesaj);
    })
    .toContain("Kalene bakabilir miyim?");
  expect(await yeniMesaj(ikinci)).toBeGreaterThanOrEqual(once);
  await ikinci.evaluate(() => window.bvPosta!("mesaj"));
  await ikinci.locator("#bvposta .p-satir", { hasText: "Kartal Yuvası" }).tap();
  await yaz(ikinci, "#bvposta", "Buyur, kapı açık.");
  await expect(sonSoz(page, "#bvposta")).toContainText("Buyur, kapı açık.");
  expect(await Promise.all([page, ikinci].map((s) => s.evaluate(() => "kotu" in window)))).toEqual([false, false]);
  await ikinci.close();
});

test("however a battle's film ends, the report comes back", async ({ page }) => {
  await page.clock.install();
  await oyuncu(page, "zengin");
  await raporAc(page);
  const film = page.locator("#bvsvid");
  const izle = async () => {
    await page.getByRole("button", { name: "🎬 İzle" }).tap();
    await expect(page.locator("#bvrapor")).toHaveCount(0);
  };
  const dondu = async () => {
    await expect(film).toHaveCount(0);
    await expect(page.locator("#bvrapor .rban")).toBeVisible();
  };
  await izle();
  await page.getByRole("button", { name: "Geç ›" }).tap();
  await dondu();
  await izle();
  expect(await page.evaluate(() => window.bvGeri!())).toBe(true);
  await dondu();
  await izle();
  await film.locator("video").dispatchEvent("ended");
  await page.clock.fastForward(1000);
  await dondu();

  // It never comes, and it can't be read.
  await page.route("**/*.mp4", () => {});
  await raporAc(page, { kule: true });
  await izle();
  await page.clock.fastForward(9100);
  await dondu();
  await page.unroute("**/*.mp4");
  await page.route("**/*.mp4", (yol) => yol.fulfill({ body: "no film", contentType: "video/mp4" }));
  await page.getByRole("button", { name: "🎬 İzle" }).tap();
  await dondu();
});

test("new lines show to whoever reads at the end, and move nobody else; the keyboard covers none", async ({ page }) => {
  await oyuncu(page, "orta");
  /** So many lines come from the server, up to this number, just when the reader has scrolled so far. */
  const gelir = (son: number, kayan = 0) =>
    page.evaluate(
      ([son, kayan]) => {
        const satir = (id: number) => ({
          id,
          ad: `Oyuncu ${id}`,
          m: `${id}. söz ${"uzun ".repeat(id % 17)}`,
          ben: false,
          kim: id,
        });
        const genel = Array.from({ length: 60 }, (_, i) => ({
          ...satir(son - 59 + i),
          ...{ resim: "av-kurt", sv: 3, itt: "", vip: false, cins: "" },
        }));
        window.BV!.sohbetAl = async () => ({ genel, ittifak: [], ittifakVar: false });
        document.querySelector("#bvchat .lis")!.scrollBy(0, kayan);
        document.dispatchEvent(new Event("bv-sohbet-yenile"));
      },
      [son, kayan] as const,
    );
  const liste = page.locator("#bvchat .lis");
  const soz = (n: number) => page.locator("#bvchat .soz p", { hasText: new RegExp(`^${n}\\. söz`) });
  /** Within the list: the window itself may still slide in. */
  const ust = (n: number) =>
    soz(n).evaluate((e) => e.getBoundingClientRect().top - e.closest(".lis")!.getBoundingClientRect().top);

  await page.locator("#bvserit").tap();
  await expect(liste).toBeVisible();
  await gelir(100);
  await expect(soz(100)).toBeInViewport();
  await gelir(103);
  await expect(soz(103)).toBeInViewport();
  // A phone is turned there and back before WebKit tells of it.
  await liste.evaluate((e) => {
    e.style.overflowAnchor = "none";
    for (const en of ["200%", ""]) {
      e.closest<HTMLElement>(".pen")!.style.width = en;
      e.scrollTop += 0;
    }
    dispatchEvent(new Event("resize"));
  });
  await gelir(104);
  await expect(soz(104)).toBeInViewport();

  await gelir(105, -900);
  await expect(soz(105)).toBeAttached();
  await expect(soz(105)).not.toBeInViewport();
  const gorunen = await liste.evaluate((e) => {
    const kutu = e.getBoundingClientRect();
    const s = [...e.querySelectorAll(".soz p")].find((x) => x.getBoundingClientRect().top > kutu.top)!;
    return Number(/(\d+)\. söz/.exec(s.textContent!)![1]);
  });
  let once = Number.NaN;
  await expect(async () => {
    const onceki = once;
    once = await ust(gorunen);
    expect(once).toBe(onceki); // the window has just opened: its list still settles
  }).toPass({ intervals: [200] });
  await gelir(110);
  await expect(soz(110)).toBeAttached();
  await expect.poll(async () => Math.abs((await ust(gorunen)) - once)).toBeLessThan(2);

  // He writes: the list follows him, and the keyboard takes its room from the list.
  await page.evaluate(() => {
    window.BV!.sohbetGonder = () => new Promise(() => {});
  });
  await yaz(page, "#bvchat", "Buradayım");
  await expect(sonSoz(page, "#bvchat")).toBeInViewport();
  await page.locator("#bvchat .gir").focus();
  const kalan = await page.evaluate(() => {
    const boy = Math.round(innerHeight * 0.46);
    Object.defineProperty(visualViewport, "height", { value: boy });
    visualViewport!.dispatchEvent(new Event("resize"));
    return boy;
  });
  for (const e of [page.locator("#bvchat .gir"), sonSoz(page, "#bvchat")])
    await expect
      .poll(async () => (await e.boundingBox())!.y + (await e.boundingBox())!.height)
      .toBeLessThanOrEqual(kalan);
  // A small phone whose page shrinks for the keyboard is wider than high then, and is held upright all the same.
  await page.setViewportSize({ width: 360, height: 340 });
  await expect.poll(async () => (await page.locator("#bvchat .gir").boundingBox())!.width).toBeGreaterThan(150);
});

test("however a conversation is left, it is over, and its half message waits", async ({ page }) => {
  await oyuncu(page, "orta");
  const alan = page.locator("#bvposta.onde .gir");
  const yollar: (() => Promise<unknown>)[] = [
    () => page.evaluate(() => window.bvGeri!()),
    () => page.keyboard.press("Escape"),
    () => page.locator("#bvposta .kx").tap(),
    () => page.locator("#bvposta").tap({ position: { x: 2, y: 2 } }),
    () => page.getByRole("button", { name: "Geri" }).tap(),
    () => page.evaluate(() => window.bvProfil!()),
    () => page.evaluate(() => window.bvPosta!("rapor")),
  ];
  for (const [i, kapat] of yollar.entries()) {
    await page.evaluate(() => window.bvMesaj!("Deneme Kalesi", 0));
    await expect(alan).toHaveValue(i ? `yarım ${i - 1}` : "");
    expect(await page.evaluate(() => window.BV_MESAJ_ACIK)).toBe("Deneme Kalesi");
    await alan.fill(`yarım ${i}`);
    await kapat();
    await expect(alan).toHaveCount(0);
    expect(await page.evaluate(() => window.BV_MESAJ_ACIK), `way ${i}`).toBe("");
  }
});

test("each list of the mailbox with something new says so until it is looked at", async ({ page }) => {
  await oyuncu(page, "orta");
  await page.evaluate(() => {
    const d = window.BV!.yukle();
    const yeni = (["zafer", "gozcu", "brenvald"] as const).map((tur) => {
      return { tur, z: Date.now(), baslik: `Yeni ${tur}`, govde: "Bu gece", yeni: 1 };
    });
    d.posta = [...yeni, ...d.posta!.map((p) => ({ ...p, yeni: 0 }))];
    window.BV!.kaydet(d);
    window.bvPosta!();
  });
  const isaretli = page.locator("#bvposta nav button:has(.p-rozet)");
  await expect.poll(() => page.evaluate(() => window.BV!.yukle().posta!.some((p) => p.yeni))).toBe(false);
  await expect(isaretli).toHaveText([/Brenvald Mail/, /Gözcü Raporları/]);
  await isaretli.last().tap();
  await expect(isaretli).toHaveText([/Brenvald Mail/]);
  await isaretli.tap();
  await expect(isaretli).toHaveCount(0);
});

test("a sign joins what is written, and words for the alliance never wait in the general chat's field", async ({
  page,
}) => {
  await oyuncu(page, "zengin");
  const alan = page.locator("#bvchat .gir");
  await page.locator("#bvserit").tap();
  await alan.fill("selam ");
  await page.getByRole("button", { name: "Emoji" }).tap();
  await page.getByRole("button", { name: "🔥" }).tap();
  await expect(alan).toHaveValue("selam 🔥");
  await page.getByRole("button", { name: "İttifak" }).and(page.locator("#bvchat *")).tap();
  await alan.fill("gizli");
  await page.locator("#bvchat .kx").tap();
  await page.locator("#bvserit").tap();
  await expect(alan).toHaveValue("selam 🔥");

  await page.getByRole("button", { name: "İttifak" }).and(page.locator("#bvchat *")).tap();
  await expect(alan).toHaveValue("gizli");
  await page.evaluate(() => {
    const s = JSON.parse(localStorage.brenvald_sohbet);
    localStorage.brenvald_sohbet = JSON.stringify({ ...s, kanal: "genel" }); // as another tab opens the chat
  });
  await page.locator("#bvchat .gon").tap();
  const nerede = () =>
    page.evaluate(async () => {
      const { genel, ittifak } = await window.BV!.sohbetAl();
      return [genel, ittifak].map((sozler) => sozler.some(({ m }) => m === "gizli"));
    });
  await expect.poll(nerede).toEqual([false, true]);
});

test("a line that did not go out waits for its player on the next screen, too", async ({ page, context }) => {
  await oyuncu(page, "orta");
  const alan = page.locator("#bvchat .gir");
  const gitmez = async () => {
    await context.setOffline(true);
    await yaz(page, "#bvchat", "Yarın geliyorum");
    await expect(bilgi(page)).toHaveText("Mesaj gönderilemedi: Bağlantı yok");
    await expect(alan).toHaveValue("Yarın geliyorum");
    await context.setOffline(false);
  };
  await page.locator("#bvserit").tap();
  await gitmez();
  await page.locator("#bvchat .kx").tap();
  await page.locator("#bvserit").tap();
  await page.getByRole("button", { name: "Sil" }).tap();
  await gitmez();
  await page.goto("turkiye.html"); // the chat stands open
  await haritaBekle(page);
  await page.locator("#bvserit").tap();
  await page.getByRole("button", { name: "Tekrar gönder" }).tap();
  await expect(sonSoz(page, "#bvchat")).toHaveText(/Yarın geliyorum$/);
});
