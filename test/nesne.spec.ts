// One of each thing that stands on the map: a tap on it offers what can be done there, and all of it can be read and reached.
import { expect, type Locator, type Page, test } from "@playwright/test";
import { oyuncu } from "./ortak";

interface Yer {
  x: number;
  y: number;
}

/** Centres a place, and closes what the last touch has opened. */
function git({ x, y }: Yer): void {
  while (window.bvGeri!()); // a passing army's owner
  window.bvPanelKapat!();
  window.bvKoorGit!(x, y);
}

/** Centres one of the places after another and touches it, until what is expected shows: an army may pass by. */
async function dokun(
  page: Page,
  yerler: readonly Yer[],
  beklenen: Locator,
  { yazilar, basili }: { yazilar?: readonly string[]; basili?: true } = {},
): Promise<void> {
  const { width, height } = page.viewportSize()!;
  let sira = 0;
  await expect(async () => {
    await page.evaluate(git, yerler[sira % yerler.length]!);
    const ust = height / 2 - (sira++ % 2) * 28;
    if (basili) {
      await page.mouse.move(width / 2, height / 2);
      await page.mouse.down();
      await expect(beklenen)
        .toBeVisible({ timeout: 5000 })
        .finally(() => page.mouse.up());
    } else await page.touchscreen.tap(width / 2, ust);
    if (yazilar) await expect(beklenen).toHaveText([...yazilar], { timeout: 5000 });
    else await expect(beklenen).toBeVisible({ timeout: 5000 });
  }).toPass({ timeout: 60_000 });
}

/** What stands outside the screen, over the bottom menu or under something else, and text that is too small to read. */
const kusurlar = (page: Page) =>
  page.evaluate(() => {
    const menu = document.getElementById("bvmenu")!.getBoundingClientRect();
    const gorunen = (e: Element) => e.checkVisibility() && e.getBoundingClientRect().width > 0;
    const tasan = [...document.querySelectorAll("#panel, #bvhalka > button")].filter((e) => {
      const k = e.getBoundingClientRect();
      const disarda = k.left < 0 || k.top < 0 || k.right > innerWidth || k.bottom > innerHeight;
      return gorunen(e) && (disarda || (k.bottom > menu.top + 1 && k.right > menu.left + 1 && k.left < menu.right));
    });
    const ortulu = [...document.querySelectorAll("#panel > .ykart, #bvhalka > button")].filter((e) => {
      const k = e.getBoundingClientRect();
      return [0.1, 0.3, 0.5, 0.7, 0.9].some(
        (pay) => !e.contains(document.elementFromPoint(k.left + k.width / 2, k.top + k.height * pay)),
      );
    });
    const ufak = [...document.querySelectorAll<HTMLElement>("#panel *, #bvhalka span")].filter((e) => {
      if (!gorunen(e) || ![...e.childNodes].some((n) => n.nodeType === 3 && n.nodeValue!.trim())) return false;
      return Number.parseFloat(getComputedStyle(e).fontSize) * (e.getBoundingClientRect().width / e.offsetWidth) < 10.9;
    });
    return [...tasan, ...ortulu, ...ufak].map((e) => `${e.id || e.tagName} ${e.textContent?.trim().slice(0, 40)}`);
  });

/** Trees get a colour that nothing else has, so that the test finds them on the screen, wherever a finger reaches the map. */
const PEMBE = "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAIAAACQd1PeAAAADElEQVR4nGP4z/AfAAQAAf8iCjrwAAAAAElFTkSuQmCC";
const agaclar = (page: Page) =>
  page.evaluate(() => {
    const c = document.querySelector<HTMLCanvasElement>("#c")!;
    const yer = c.getBoundingClientRect(); // it reaches beyond the window
    const oran = c.width / yer.width;
    const { data } = c.getContext("2d")!.getImageData(0, 0, c.width, c.height);
    const pembe = (x: number, y: number) => {
      const i = 4 * (Math.round((y - yer.y) * oran) * c.width + Math.round((x - yer.x) * oran));
      return data[i] === 255 && data[i + 1] === 0 && data[i + 2] === 255;
    };
    const bulunan: [x: number, y: number][] = [];
    for (let y = 9; y < innerHeight - 9; y += 9)
      for (let x = 9; x < innerWidth - 9; x += 9)
        if ([-5, 5].every((k) => pembe(x + k, y) && pembe(x, y + k)) && document.elementFromPoint(x, y) === c)
          bulunan.push([x, y]);
    return bulunan;
  });

test("everything on the map answers a tap", async ({ page }) => {
  const { id } = await oyuncu(page, "zengin");
  await expect.poll(() => page.evaluate(() => window.BV!.sunucuKonum())).toBeTruthy(); // his castle gets its place
  const d = await page.evaluate(async () => ({
    ev: (await window.BV!.sunucuKonum()) as Yer,
    kaleler: await window.BV!.gercekKaleler(),
    kuleler: await window.BV!.kuleler(),
    adalar: (await window.BV!.adaListe()).adalar,
  }));
  // Neighbours work at these far mines, where nothing else can be touched; all others are free.
  const uzak = (a: Yer, b: Yer) => Math.hypot(a.x - b.x, a.y - b.y);
  const madenler = d.kaleler
    .flatMap((k) => [22, -22].flatMap((x) => [14, -14].map((y) => ({ x: k.x + x, y: k.y + y }))))
    .filter((m) => d.kaleler.every((k) => uzak(k, m) > 26) && d.kuleler.every((k) => uzak(k, m) > 40))
    .sort((a, b) => uzak(b, d.ev) - uzak(a, d.ev))
    .slice(0, 12);
  /** Every third belongs to an ally, the next one to somebody on holiday: a creature may stand at one of them. */
  const ucte = (n: number) => madenler.filter((_, i) => i % 3 === n);
  const kayit = { hid: 900_030, ad: "Efe", ittifak: "", sv: 3, tur: 0, n: 500, miktar: 9000, resim: "" };
  const [bas, bit] = [Date.now() - 60_000, Date.now() + 3_600_000];
  const toplama = madenler.map(({ x: mx, y: my }, i) => ({
    ...kayit,
    id: i + 1,
    mx,
    my,
    bas,
    bit,
    ...[{ ittifak: "KRT" }, { hid: d.kaleler.find((k) => k.tatil)!.id }][i % 3],
  }));
  await page.route("**/harita/toplamalar", (yol) => yol.fulfill({ json: { toplama, kalan: [] } }));

  await page.route("**/gorsel/doga-*", (yol) => yol.fulfill({ body: Buffer.from(PEMBE, "base64") }));

  await page.goto("/turkiye.html");
  await page.waitForFunction(() => !document.getElementById("bvperde") && window.BV_KULE?.length);
  await page.getByRole("button", { name: "Yakınlaştır" }).click();
  await page.evaluate(() => (window.BV!.hesapEposta = () => "")); // an unregistered player is reminded

  let etkinlikler: readonly Yer[] = [];
  await expect // a new world's first event comes after a moment
    .poll(async () => {
      etkinlikler = await page.evaluate(() => window.BV!.etkinlikler());
      return etkinlikler.length;
    })
    .toBeGreaterThan(0);

  const halka = page.locator("#bvhalka");
  const panel = page.locator("#panel");
  const dugmeler = page.locator("#bvhalka > button, #panel > .ykart > .yk-dug > button");
  const dost = (ittifak: string) => ittifak === "KRT";
  const kale = (uygun: (k: (typeof d.kaleler)[number]) => boolean) =>
    d.kaleler.filter((k) => k.id > 900_000 && k.sv > 5 && uygun(k));
  const DUSMAN = ["Mesaj", "Profil", "Saldır", "Gözcü", "Ralli"];
  const kisi = ["Mesaj", "Profil"];
  const kalkanli = kale((k) => k.ittifak !== "AYI" && !dost(k.ittifak) && !!k.kalkanli && !k.tatil);

  for (const [ne, yerler, yazilar] of [
    ["allied castle", kale((k) => dost(k.ittifak)), [...kisi, "Yardım", "Destek"]],
    ["hostile castle", kale((k) => k.ittifak === "ASL" && !k.kalkanli && !k.tatil), DUSMAN],
    ["shielded castle", kalkanli, [...kisi, "Gözcü"]],
    ["castle under its alliance's shield", kale((k) => !!k.ikKorur && !k.kalkanli && !k.tatil), [...kisi, "Gözcü"]],
    ["taken mine", ucte(2), ["Profil", "Gözcü", "Saldır"]],
    ["an ally's mine", ucte(0), ["Profil"]],
    ["the mine of somebody on holiday", ucte(1), ["Profil"]],
    ["event", etkinlikler, ["Saldır"]],
    ["own tower", d.kuleler.filter((k) => k.etiket === "KRT"), ["Gözcü", "Asker yerleştir"]],
    ["hostile tower", d.kuleler.filter((k) => k.etiket === "ASL"), ["Gözcü", "Kuleye saldır"]],
    ["shielded tower", d.kuleler.filter((k) => k.kalkanMs), ["Gözcü", "Kuleye saldır"]],
    ["own island", d.adalar.filter((a) => a.sahip === id), ["Adaya git", "Destek gönder"]],
    ["allied island", d.adalar.filter((a) => a.sahip > 900_000 && dost(a.ittifak)), [...kisi, "Destek gönder"]],
    [
      "hostile island",
      d.adalar.filter((a) => a.sahip > 900_000 && a.ittifak === "ASL" && !a.kalkanli),
      [...kisi, "Gözcü", "Saldır"],
    ],
  ] as const)
    await test.step(ne, async () => {
      await dokun(page, yerler, dugmeler.filter({ visible: true }), { yazilar });
      await expect.poll(() => kusurlar(page)).toEqual([]);
    });

  // An attack that would be refused is not offered; card and ring say why.
  const dostKule = d.kuleler.filter((k) => k.etiket === "AYI");
  await dokun(page, dostKule, panel.getByText("Dost ittifakın kulesi: saldırılamaz."));
  await dokun(page, kalkanli, halka.getByText("Bu kalenin kalkanı açık: saldırılamaz"));

  // Who was called to a rally finds it on the event's card, also when the card is older than the call.
  await dokun(page, etkinlikler, panel.getByText("Brenvald ile saldır"));
  const toplu = [{ tid: 1, ad: "Efe", kisi: 1, kalanMs: 60_000, ben: false }];
  const cagrili = { etkinlikler: etkinlikler.map((e) => ({ ...e, toplu })) };
  await page.route("**/harita/etkinlik", (yol) => yol.fulfill({ json: cagrili }));
  await expect(async () => {
    await page.evaluate(({ x, y }) => window.bvKoorGit!(x, y), etkinlikler[0]!);
    await expect(panel.getByRole("button", { name: "Katıl" })).toBeVisible({ timeout: 5000 });
  }).toPass({ timeout: 60_000 });

  // A wood is free land: a long touch offers it to the castle, a short one selects nothing.
  let nerede = 0;
  await expect(async () => {
    await page.evaluate(git, d.kaleler[nerede++ % d.kaleler.length]!);
    let agac: string | undefined = "";
    const durur = async () => {
      const once = agac;
      agac = (await agaclar(page))[0]?.join();
      return agac === once && (await page.locator("#c").getAttribute("aria-busy")) === "false";
    };
    await expect.poll(durur, { timeout: 10_000, intervals: [700] }).toBe(true); // painted, and the view stands
    expect(agac).toBeTruthy();
    const [x, y] = agac!.split(",").map(Number) as [number, number];
    await page.mouse.move(x, y);
    await page.mouse.down();
    const arazi = expect(panel.getByText("Boş arazi"));
    await arazi.toBeVisible({ timeout: 5000 }).finally(() => page.mouse.up());
    expect(await kusurlar(page)).toEqual([]);
    await page.touchscreen.tap(x, y);
    await expect(panel).toBeEmpty({ timeout: 5000 }); // else a mine or a creature stands before the trees
  }).toPass({ timeout: 90_000 }); // not every castle has trees
  const denizler = d.adalar.map((a) => ({ x: a.x + 24, y: a.y }));
  await dokun(page, denizler, panel.getByRole("button", { name: "Ada kur" }), { basili: true });
  expect(await kusurlar(page)).toEqual([]);

  // The guide points at the nearest creature; the finder and a report lead to a mine in the same way.
  await page.evaluate(() => {
    window.bvPanelKapat!();
    Object.assign(window.BV!, { saldiriGucu: () => 888_888_888, yaratikGuc: () => 692_652 }); // of level 30
  });
  await expect(async () => {
    await page.evaluate(() => {
      while (window.bvGeri!()); // the tap may have met the reminder
      window.bvRehberCanavar!(); // another one, when a neighbour has settled there
    });
    await page.touchscreen.tap(...(await page.evaluate(() => window.bvRehberCanavarYer!()))!);
    await expect(panel.getByText("Bugünkü yaratık hakkı")).toBeVisible({ timeout: 5000 });
  }).toPass({ timeout: 60_000 });
  await expect.poll(() => kusurlar(page)).toEqual([]);
  const boyut = page.viewportSize()!;
  await page.setViewportSize({ width: 360, height: 640 });
  await expect(panel.getByText("888.888.888")).toBeInViewport({ ratio: 1 }); // whole, beside the creature's own power
  await page.setViewportSize(boyut);
  await page.evaluate(() => window.bvEgitimGoster!(1));
  await panel.getByRole("button", { name: "Toplamaya Git" }).tap();
  await expect(page.getByRole("dialog", { name: /Demir|Lav|Gümüş/ })).toContainText("Toplama Süresi");
  await page.getByRole("button", { name: "Vazgeç" }).tap();

  await dokun(page, [d.ev], page.getByRole("button", { name: "Kaleye Gir" }));
});
