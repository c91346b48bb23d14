// Every window on every screen: what stands in it can be read and tapped, it keeps its size, and Escape leaves it.
import { expect, type Page, test } from "@playwright/test";
import { telefonKur } from "../araclar/telefon/telefon";
import { aceleci, durum, ortasi, oyuncu, type Tur } from "./ortak";

test.skip(({ viewport }) => viewport?.width !== 390, "the test sets its own sizes");

const BOYLAR = ["320x568", "360x640", "390x844", "568x320", "740x360", "844x390", "1440x900"];
/** There some seconds pass in each window. */
const BEKLENEN = ["390x844", "844x390"];

/** A window by its id, and what opens it: a call, or taps one after another. */
type Acilis = [id: string, ac: string | string[], yalniz?: Tur];
/** An army that no answer of the server takes away. */
const TEHDIT = `BV.olayCek = async () => [], bvGelenGercek([{ id: 1, tur: "toplu", ad: "Kızılcık", sv: 38, ittifak: "ASL",
  ordu: { koc: 41200, ari: 12500, at: 38000, gergedan: 9000, karinca: 4100 }, asker: 104800, kisi: 5, dostlu: true, komSv: 14,
  toplamMs: 9e6, kalanMs: 9e6 }])`;
/** Until the server's next answer the player leads his alliance, and somebody wants in. */
const LIDER = `bvIttifakYaz({ ...bvIttifakOku(), benRol: "Kurucu", basvurular: [{ id: 9, ad: "Kızılcık", sv: 38, guc: 1e7 }] })`;
/** A companion who wears all there is. */
const EKIPMAN = `BV.oyuncuEkipman = async () => ({ dost: { acik: true, ad: "Gölge", sv: 36,
  kiy: { migfer: 4, zirh: 4, kalkan: 4, kilic: 4, eldiven: 4, cizme: 4 }, tas: Array(6).fill([5, 5, 5]) } })`;
/** Everything costs half, and the month's gems are nearly spent. */
const KAMPANYA = `BV.ayarYenile = async () => {}, BV.ayarUygula({ KAMPANYA: 1 }), BV.harcananAy = () => 3595000`;
/** In the page: `odaAc()` leads into a full voice room that the player owns, and taps there. */
function odaKur(): void {
  const kisi = (no: number) => ({
    no,
    koltuk: no,
    id: no && 900_000 + no,
    ad: `Kızılcık Kalesi ${no}`,
    resim: "",
    sv: 38,
  });
  const koltuklar = Array.from({ length: 15 }, (_, no) => ({ ...kisi(no), rol: "", mik: no % 2, sustu: 0 }));
  const ayar = { herkes: true, kayitsizYaz: 1, botSayi: 80, yetkililer: [kisi(1)], kisi: 95 };
  async function odaAc(...dokunus: string[]): Promise<void> {
    const BV = window.BV!;
    const ben = { ...kisi(0), id: BV.benimId(), koltuk: -1, yonetir: true, sahip: true };
    const durum = { koltuklar, ben, ...ayar };
    const yanit = async () => ({ url: "", token: "", durum, kisiler: koltuklar });
    Object.assign(BV, { ikIs: yanit, ikOku: yanit });
    for (const k of ["", "_genel"]) localStorage[`brenvald_ses_kural${k}`] = "1";
    window.bvSesPanel!();
    for (const s of ["", ...dokunus]) {
      if (s) document.querySelector<HTMLElement>(s)!.click();
      for (let i = 0; i < 50; i++) await null;
    }
  }
  Object.assign(window, { odaAc });
}
const odada = (...dokunus: string[]): Acilis => [
  "bvsesk",
  `odaAc(${dokunus.map((s) => JSON.stringify(s)).join()})`,
  "zengin",
];
const PENCERELER: Acilis[] = [
  ["panel", [".b[data-k=koc]"]],
  ["panel", ["#minikale"]],
  ["ypen", ["#minikale", "#d2"]],
  ["bvbsay", ["#minikale", "#d2", "#ypen .bi"]],
  ["uret", [".b[data-k=koc]", "#d1"]],
  ["hastane", [".b[data-k=tamir]", "#d1"]],
  ["cfpen", [".cfb"]],
  ["bvsur", ["#bvsurdg"]],
  ["bvsira", "bvBilim()"],
  ["bvsira", "bvBilim('kule')"],
  ["bvsira", "bvDestekMerkezi()"],
  ["bvprofil", "bvProfil('ayar')"],
  ["bvprofil", "bvProfil('ordu')"],
  ["bvdiger", ["#bvsag .bvdostdg", "#bvdost .kx", "#bvbar .p2", "#bvprofil [data-is=diger]"]],
  ["bvhesap", "bvHesapKayit()"],
  ["bvayar", "bvAyar()"],
  ["bvgorev", "bvGorev()"],
  ["bvbasarim", "bvBasarim()"],
  ["bvordu", "bvOrdu()"],
  ["bvordu", "bvOrdu(), document.querySelector('#bvordu [data-k=kay]').click()"],
  ["bvasker", "bvAskerler()"],
  ["bvdost", "bvDost()"],
  ["bvdostyuk", ["#bvsag .bvdostdg", "#bvdost [data-is=kat]"]],
  ["bvkomutan", "bvKomutan()"],
  ["bvkmsec", ["#bvsag .bvkomdg", "#bvkomutan [data-is=parca]"], "zengin"],
  ["bvdemirci", "bvDemirci()"],
  ["bvbirles", "bvBirlestir()"],
  ["bvrehber", "bvRehber()"],
  ["bvik", "bvIttifak()"],
  ...["genel", "uye", "savas", "magaza", "kule", "tek", "bagis", "hediye", "hedef", "dip", "gunluk"].map(
    (sekme): Acilis => ["bvik", `${LIDER}, bvIttifak('${sekme}')`, "zengin"],
  ),
  ["bvik", "bvIttifak(), document.querySelector('#bvik [data-k=fazla]').click()", "zengin"],
  ["bvikrol", `${LIDER}, bvIttifak('uye'), document.querySelector('#bvik [data-is=rol]').click()`, "zengin"],
  ["bvikamb", `${LIDER}, bvIttifak('genel'), document.querySelector('#bvik [data-is=amblem]').click()`, "zengin"],
  ["bviksor", `${LIDER}, bvIttifak('uye'), document.querySelector('#bvik [data-is=at]').click()`, "zengin"],
  ["bvposta", "bvPosta()"],
  ["bvposta", "bvPosta('rapor'), document.querySelector('#bvposta [data-is=secim]').click()", "zengin"],
  ["bvrapor", "bvRaporAc(BV.yukle().posta.find((p) => p.veri?.turlar).veri)", "zengin"],
  ["bvrapor", "bvRaporAc(BV.yukle().posta.find((p) => p.veri?.sayi).veri)", "zengin"],
  ["bvrapor", "bvRaporAc(BV.yukle().posta.find((p) => p.veri?.kapali).veri)", "zengin"],
  ["bvchat", "bvSohbetAc()"],
  ["bvchat", "bvSohbetAc(), document.querySelector('#bvchat [data-is=emojiler]').click()"],
  ["bvposta", "bvPosta('mesaj'), document.querySelector('#bvposta [data-is=secim]')?.click()"],
  ["bvposta", "bvMesaj('Kızılcık Kalesi', 0)"],
  ["bvposta", "bvMesaj('Selim', 900005)"],
  ["bvsira", "bvDestek()"],
  ["bvsira", "bvKaynakGonder({ ad: 'Kızılcık', devam() {} })"],
  ["bvsvid", "bvSavasVideo({ hedefAd: 'Kızılcık Kalesi', kazandi: true, ganimet: [1200000, 840000] })"],
  ["bvgelenkart", `${TEHDIT}, bvGelenAc(1)`],
  ["bvoyuncu", "bvOyuncuProfil({ id: 900002, ad: 'Demirhan', koor: '1234-456', yol: '12,4 km · 4 dk', engelle() {} })"],
  ["bvekipman", `${EKIPMAN}, bvEkipman({ id: 900002, ad: 'Demirhan' }, 'dost')`],
  ["bvsiralama", "bvSiralama('guc')"],
  ["bvsiralama", "bvSiralama('ittifak')"],
  ["bvdostlar", "bvDostlar()"],
  ["bvresim", "bvResim()"],
  ["bvabil", "bvAdaBilgi()"],
  ["bvada", "bvAdaSayfa(1)"],
  ["bvacf", "bvAdaSayfa(1), document.querySelector('#bvada .acf').click()", "zengin"],
  ["bvadapen", "bvAdaSayfa(1), document.querySelector('#bvada [data-is=depo]').click()", "zengin"],
  ...["elmas", "paket", "avantaj", "magaza", "canta", "tuccar"].map((s): Acilis => ["bvmagaza", `bvMagaza('${s}')`]),
  ["bvmagaza", `${KAMPANYA}, bvMagaza('magaza'), document.querySelector('#bvmagaza .tanit').click()`, "zengin"],
  ...["g1", "dp1", "kp1", "mp1"].map((k): Acilis => ["bvgp", `bvPaketSayfa('${k}')`]),
  ["bvgp", `${KAMPANYA}, bvPaketSayfa('kp1')`, "zengin"],
  ["bvonay", "bvOnay('Kalen bitsin mi?', () => {})"],
  ["bvad", "bvAdSor('Kalene ad ver', 'Yuva', () => {}, 8)"],
  ["bvadet", "bvAdetSor(BV.URUN.find((u) => u.ver), 50, () => {})"],
  ["bvsesp", "odaAc()", "zengin"],
  ["bvsesp", "odaAc('#bvsesp [data-is=boy]')", "zengin"],
  odada(".koltuk[data-no='2']"),
  odada(".koltuk[data-no='2']", "#bvsesk [data-is=hediye]"),
  odada(".koltuk[data-no='2']", "#bvsesk [data-is=sikayet]"),
  ...["kisiler", "ayarlar", "hediye"].map((is) => odada(`#bvsesp [data-is=${is}]`)),
];

// Openers stand in the table as text, which pages of the game run nowhere.
test.use({ bypassCSP: true });

/** Both run in the page. */
async function ac(nasil: string | string[]): Promise<void> {
  if (typeof nasil === "string") await new Function(`return ${nasil}`)();
  else for (const s of nasil) document.querySelector<HTMLElement>(s)?.click();
}
/** What of an open window is wrong, up to the way out. */
function incele(id: string): string[] {
  const kusur: string[] = [];
  const kap = document.getElementById(id);
  const kutu = kap?.querySelector<HTMLElement>(".pen");
  if (!kap || !kutu) return ["does not open"];
  const ad = (e: Element) => (e.ariaLabel || e.textContent || e.className).trim().slice(0, 30);
  const icinde = (r: DOMRect, d: { left: number; top: number; right: number; bottom: number }) =>
    r.left >= d.left - 1 && r.top >= d.top - 1 && r.right <= d.right + 1 && r.bottom <= d.bottom + 1;
  const ekran = { left: 0, top: 0, right: innerWidth, bottom: innerHeight };
  if (!icinde(kutu.getBoundingClientRect(), ekran)) kusur.push("larger than the screen");

  const olcek = kutu.getBoundingClientRect().width / kutu.offsetWidth;
  const yazilar = document.createTreeWalker(kutu, NodeFilter.SHOW_TEXT);
  for (let y = yazilar.nextNode(); y; y = yazilar.nextNode()) {
    const e = y.parentElement!;
    if (!y.nodeValue!.trim() || !e.checkVisibility()) continue;
    const { fontSize, overflowX, textOverflow } = getComputedStyle(e);
    if (Number.parseFloat(fontSize) * olcek < 10.99) kusur.push(`${fontSize}: ${ad(e)}`);
    const olur = textOverflow === "ellipsis" && !/\d[\d.,]{3}/.test(y.nodeValue!); // names may be shortened, amounts not
    const kesik = overflowX === "hidden" && !olur && e.scrollWidth > e.clientWidth + 1;
    const aralik = document.createRange();
    aralik.selectNodeContents(y);
    const { left, right } = aralik.getBoundingClientRect();
    const k = kutu.getBoundingClientRect();
    const kayar = e.closest(".p-sekmeler"); // the strip brings it into sight
    if (kesik || (!kayar && (left < k.left - 1 || right > k.right + 1))) kusur.push(`cut off: ${ad(e)}`);
  }

  for (const r of kutu.querySelectorAll<HTMLElement>(".p-yazi > img"))
    if (r.offsetHeight > 30) kusur.push(`${r.offsetHeight} high in a line: ${ad(r.parentElement!)}`);

  for (const d of kutu.querySelectorAll<HTMLElement>("button:not(:disabled),[role=button],input:not(:disabled)")) {
    if (!d.checkVisibility()) continue;
    if (d.closest(".pbas,.palt") && !icinde(d.getBoundingClientRect(), ekran)) kusur.push(`out of sight: ${ad(d)}`);
    d.scrollIntoView({ block: "center", behavior: "instant" });
    const r = d.getBoundingClientRect();
    const ust = document.elementFromPoint(r.left + r.width / 2, r.top + r.height / 2);
    if (!ust || !(d.contains(ust) || ust.contains(d)) || ust.contains(kutu)) kusur.push(`can't be tapped: ${ad(d)}`);
    const enAz = /^(bvada|bvordu)$/.test(id) ? 30 : 26; // what stands alone, and what stands in a line of text
    if (r.width < enAz || r.height < enAz) kusur.push(`${Math.round(r.width)}×${Math.round(r.height)}: ${ad(d)}`);
  }
  document.activeElement!.dispatchEvent(new KeyboardEvent("keydown", { key: "Escape", bubbles: true }));
  if (kap.isConnected) kusur.push("Escape does not close it");
  while (window.bvGeri!());
  return [...new Set(kusur)];
}
const boy = (page: Page, id: string) =>
  page.evaluate((i) => {
    const r = document.querySelector(`#${i} .pen`)?.getBoundingClientRect();
    return r && `${Math.round(r.width)}×${Math.round(r.height)}`;
  }, id);

for (const tur of ["yeni", "zengin"] as const)
  test(`every window as ${tur}`, async ({ page }) => {
    await page.clock.install();
    for (const kur of [telefonKur, odaKur]) await page.addInitScript(kur);
    await oyuncu(page, tur);
    await page.clock.runFor(4000);
    await page.evaluate(async () => {
      await window.bvPosta!(); // the windows' code is there: a tap opens them at once
      while (window.bvGeri!());
    });
    if (tur === "zengin") {
      await page.waitForFunction(() => window.bvIttifakOku!());
      await page.evaluate(() => window.bvAdaSayfa!(1));
      await page.locator("#bvada .acf").first().waitFor(); // the islands come from the server
      await page.evaluate(() => {
        while (window.bvGeri!());
      });
    }
    const pencereler = PENCERELER.filter(([, , yalniz]) => !yalniz || yalniz === tur);
    const kusurlar: Record<string, string[]> = {};
    for (const b of BOYLAR) {
      const [width, height] = b.split("x").map(Number) as [number, number];
      await page.setViewportSize({ width, height });
      await page.clock.fastForward(1500);
      const gez = `(async (kusurlar) => {
        for (const [id, nasil] of ${JSON.stringify(pencereler)}) kusurlar.push((await (${ac})(nasil), (${incele})(id)));
        return kusurlar;
      })([])`;
      (await page.evaluate<string[][]>(gez)).forEach((k, i) => {
        if (k.length) kusurlar[`${b} ${pencereler[i]}`] = k;
      });
      if (!BEKLENEN.includes(b)) continue;
      for (const [id, nasil] of pencereler) {
        await page.evaluate(ac, nasil);
        const once = await boy(page, id);
        await page.clock.fastForward(5000);
        expect(await boy(page, id), `${id} at ${b} keeps its size`).toBe(once);
        await page.evaluate(() => {
          while (window.bvGeri!());
        });
      }
    }
    expect(kusurlar).toEqual({});
  });

test("whoever taps on at one place presses only what he has tapped first", async ({ page }) => {
  await oyuncu(page, "orta");
  const evet = page.locator("#bvonay .evet");
  const soru = () => window.bvOnay!("Satılsın mı?", () => (document.title += "!"));
  await page.evaluate(soru);
  const yer = await ortasi(evet);
  const hayir = await ortasi(page.locator("#bvonay .hayir"));
  await page.keyboard.press("Escape");
  await page.evaluate(() => (document.title = "satıldı"));

  // Here the question's answer comes to lie on the button that asks it.
  await page.evaluate(
    ([[x, y], soru]) => {
      const sat = document.createElement("button");
      sat.style.cssText = `position:fixed;z-index:9;left:${x - 9}px;top:${y - 9}px;width:18px;height:18px`;
      sat.onclick = new Function(`(${soru})()`) as () => void;
      document.body.append(sat);
    },
    [yer, String(soru)] as const,
  );
  const dokun = await aceleci(page);
  await dokun(yer);
  await expect(evet).toBeVisible();
  for (let i = 0; i < 10; i++) await dokun(yer); // a question waits for a finger at rest
  await expect(page).toHaveTitle("satıldı");
  await dokun(yer, 500);
  await expect(evet).toHaveCount(0);
  await expect(page).toHaveTitle("satıldı!");
  await dokun(yer);
  await dokun(yer, 500);
  await dokun(hayir); // a quick finger means the next button
  await expect(evet).toHaveCount(0);
  await expect(page).toHaveTitle("satıldı!");

  // It opens under a finger that rests: the next tap is no answer either.
  await page.evaluate((soru) => {
    addEventListener("pointerdown", () => setTimeout(new Function(`(${soru})()`), 450), { once: true });
  }, String(soru));
  await dokun(yer, 500, 0, 600);
  await dokun(yer, 150);
  await page.waitForTimeout(300);
  await expect(evet).toBeVisible();
  await expect(page).toHaveTitle("satıldı!");
  await page.keyboard.press("Escape");

  // The menu lies beside a question, and beside the languages.
  const mesaj = await ortasi(page.locator("#bvmenu").getByText("Mesaj"));
  for (const ac of [soru, () => window.BV_DIL!.pencere()]) {
    await page.evaluate(ac);
    await dokun(mesaj, 500);
    await expect(page.locator(".bvkat,#bvdil")).toHaveCount(0);
    await dokun(mesaj);
  }
  await page.waitForTimeout(300);
  await expect(page.locator(".bvkat")).toHaveCount(0);
  await dokun(mesaj, 500);
  await expect(page.locator("#bvposta")).toBeVisible();

  // Where a bundle is bought, the next one comes to lie: for a finger as for a held key.
  for (const bas of [dokun, () => page.keyboard.down("Enter").then(() => page.waitForTimeout(250))]) {
    await page.evaluate(() => {
      const { paket: _, ...d } = window.BV!.yukle();
      window.BV!.kaydet({ ...d, elmas: 1e6 });
      window.bvPaketSayfa!();
    });
    const kalan = () => page.evaluate(() => window.bvPaketKalan!().length);
    const once = await kalan();
    const al = page.locator("#bvgp .al");
    await al.focus();
    const yer = await ortasi(al);
    for (let i = 0; i < 8; i++) await bas(yer);
    expect(await kalan()).toBe(once - 1);
    await page.keyboard.up("Enter");
    await page.keyboard.press("Escape");
  }
});

test("a quick finger is not held up where it means what it presses", async ({ page }) => {
  await oyuncu(page, "orta");
  const dokun = await aceleci(page);
  const acik = page.locator(".bvkat.acik");

  // It scrolls, and taps where it began to.
  await page.evaluate(() => window.bvProfil!("ayar"));
  const cikis = page.locator("#bvayar [data-i=hcik]");
  await cikis.scrollIntoViewIfNeeded();
  const yer = await ortasi(cikis);
  await page.locator("#bvprofil .pgov").evaluate((e) => e.scrollTo(0, 0));
  await dokun(yer, 500, 300);
  await expect.poll(() => ortasi(cikis)).toEqual(yer);
  await dokun(yer);
  await expect(page.locator("#bvonay")).toBeVisible();
  await page.keyboard.press("Escape");

  // Windows whose ✕ lie at one place close one after the other, at every second tap.
  await page.evaluate(() => window.bvSiralama!());
  await expect(acik).toHaveCount(2);
  const kapat = await ortasi(acik.last().locator(".kx"));
  await dokun(kapat, 500);
  await dokun(kapat);
  await expect(acik).toHaveCount(1);
  await dokun(kapat);
  await expect(acik).toHaveCount(0);

  // It moves the courtyard, and taps on the building that it has brought there.
  const bina = await ortasi(page.locator("#sahne .b", { hasText: "Taşıyıcı" }));
  await dokun(bina, 500, -80);
  await dokun(bina);
  await expect(page.getByRole("dialog", { name: "Çelik Atölyesi" })).toBeVisible();
  await page.keyboard.press("Escape");

  // On a wide screen a building is raised at one place: on its card, and in the window that this opens.
  await page.setViewportSize({ width: 844, height: 390 });
  await page.evaluate(() => {
    const d = window.BV!.yukle();
    window.BV!.kaydet({ ...d, dem: 1e9, ate: 1e9, gum: 1e9, insaat: [], kuyruk: {} as typeof d.kuyruk });
    window.bvDurumDegisti!();
    document.querySelector<HTMLElement>("#sahne .b")!.click();
  });
  const yukselt = await ortasi(page.locator("#panel [data-is=d2]"));
  await dokun(yukselt, 500);
  await expect(page.locator("#ypen")).toBeVisible();
  await dokun(yukselt);
  expect((await durum(page)).insaat).toEqual([]);
  await dokun(yukselt);
  await expect.poll(async () => (await durum(page)).insaat).toHaveLength(1);

  // Whoever goes on and on has read what lies there.
  await page.evaluate(([x, y]) => {
    const ilk = document.createElement("button");
    ilk.style.cssText = `position:fixed;z-index:9;left:${x - 20}px;top:${y - 20}px;width:40px;height:40px`;
    const sonraki = ilk.cloneNode() as HTMLElement;
    ilk.onclick = () => ilk.replaceWith(sonraki);
    sonraki.onclick = () => (document.title = "okudu");
    document.body.append(ilk);
  }, yukselt);
  await dokun(yukselt, 500);
  await expect(async () => {
    await dokun(yukselt);
    expect(await page.title()).toBe("okudu");
  }).toPass({ intervals: [0] });

  // Two fingers have brought something else there, or the list that it stopped had glided on.
  for (const [kac, durur] of [
    [2, 450],
    [1, 0],
  ] as const) {
    await page.evaluate(([x, y]) => {
      const ilk = document.createElement("button");
      ilk.style.cssText = `position:fixed;z-index:9;left:${x - 20}px;top:${y - 20}px;width:40px;height:40px`;
      const sonraki = ilk.cloneNode() as HTMLElement;
      ilk.addEventListener("touchend", (o) => {
        o.preventDefault(); // it has pressed nothing
        ilk.replaceWith(sonraki);
      });
      sonraki.onclick = () => {
        document.title = "geldi";
        sonraki.remove();
      };
      document.title = "";
      document.body.append(ilk);
    }, yukselt);
    await dokun(yukselt, 500, 0, durur, kac);
    await dokun(yukselt);
    await expect(page).toHaveTitle("geldi");
  }

  // Buttons that have lain beside each other all the time
  await page.evaluate(() => {
    for (const i of [0, 1]) {
      const e = document.createElement("button");
      e.style.cssText = `position:fixed;z-index:9;left:${100 + 16 * i}px;top:300px;width:16px;height:40px;min-width:0;padding:0`;
      e.onclick = () => (document.title = `${i}`);
      document.body.append(e);
    }
  });
  await dokun([108, 320], 500);
  await expect(page).toHaveTitle("0");
  await dokun([124, 320]);
  await expect(page).toHaveTitle("1");
});

test("hands, keys and redraws", async ({ page }) => {
  await oyuncu(page, "orta");
  const yer = (secici: string) => page.locator(secici).evaluate((e) => e.scrollTop);

  // A finger that scrolls across a slider moves the list, not the army.
  await page.setViewportSize({ width: 360, height: 568 });
  await page.evaluate(() => window.bvOrdu!());
  const at = page.locator("#bvordu [type=range]").nth(1);
  const once = await at.inputValue();
  const k = (await at.boundingBox())!;
  const parmak = await page.context().newCDPSession(page);
  const dokun = (type: "touchStart" | "touchMove" | "touchEnd", dy = 0) =>
    parmak.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: type === "touchEnd" ? [] : [{ x: k.x + k.width * 0.8, y: k.y + k.height / 2 + dy }],
    });
  await dokun("touchStart");
  for (let dy = -10; dy >= -120; dy -= 10) await dokun("touchMove", dy);
  await dokun("touchEnd");
  await expect.poll(() => yer("#bvordu .pgov")).toBeGreaterThan(40);
  expect(await at.inputValue()).toBe(once);
  await page.keyboard.press("Escape");

  // The form lies over the profile: leaving it leaves the profile open, where it was scrolled to.
  await page.evaluate(() => window.bvProfil!("ayar"));
  const sifre = page.locator("#bvprofil").getByRole("button", { name: "Şifre değiştir" });
  await sifre.tap();
  const kaydi = await yer("#bvprofil .pgov");
  expect(kaydi).toBeGreaterThan(0);
  await page.getByLabel("Şifre (en az 6 karakter)").fill("yarım ka");
  await page.getByRole("button", { name: "Şifreyi gizle" }).tap(); // draws the form again
  await page.touchscreen.tap(180, 20); // beside it, to send the keyboard away
  await expect(page.getByLabel("Şifre (en az 6 karakter)")).toHaveValue("yarım ka");
  await page.locator("#bvhesap .kx").tap();
  await expect(page.locator("#bvprofil")).toBeVisible();
  expect(await yer("#bvprofil .pgov")).toBe(kaydi);

  // A title chosen in the window above shows in the profile at once.
  await page.evaluate(() => window.bvBasarim!());
  await page.locator("#bvbasarim [data-is=unvan].dg").first().tap();
  const unvan = await page.evaluate(() => window.BV!.unvanAd(window.BV!.yukle().unvan!));
  await expect(page.locator("#bvprofil .unvan")).toHaveText(unvan);
  await page.keyboard.press("Escape");
  await page.keyboard.press("Escape");
  await expect(page.locator("#bvprofil")).toHaveCount(0);

  // A number can be typed, and never exceeds what is there.
  await page.evaluate(() => {
    window.bvAdetSor!({ ad: "Sandık", ver: ["dem", 10] }, 50, (n) => {
      document.title = `${n}`;
    });
  });
  const adet = page.locator("#bvadet input");
  const tutulur = async () => {
    const tutuldu = page.evaluate(
      () => new Promise((tut) => addEventListener("mouseup", (o) => tut(o.defaultPrevented), { once: true })),
    );
    await adet.tap();
    return tutuldu;
  };
  await adet.focus();
  expect(await tutulur(), "in a field that is chosen already it sets the caret").toBe(false);
  await adet.blur();
  expect(await tutulur(), "WebKit drops the selection at the end of the tap").toBe(true);
  await adet.press("3"); // in place of the 1 that stands there
  await expect(adet).toHaveValue("3");
  await adet.evaluate((e) => {
    document.hasFocus = () => false; // he looks at another app, and comes back
    e.dispatchEvent(new FocusEvent("focusout", { bubbles: true }));
    delete (document as Partial<Document>).hasFocus;
    e.dispatchEvent(new FocusEvent("focusin", { bubbles: true }));
  });
  await adet.press("0");
  await expect(adet).toHaveValue("30");
  for (const hic of ["", "0"]) {
    await adet.fill(hic);
    await expect(adet).toHaveValue("1");
    await adet.press("5");
    await expect(adet).toHaveValue("5");
  }
  for (const tus of ".09") await adet.press(tus); // with a point, as the game writes large numbers
  await expect(adet).toHaveValue("50");
  // A phone app may tell the height of a keyboard for which the page has already become smaller.
  await page.evaluate(() => window.bvKlavyeH!(280));
  await expect(page.locator("#bvadet h2")).toBeVisible();
  await page.evaluate(() => window.bvKlavyeH!(0));
  await page.touchscreen.tap(180, 20); // beside it, to send the keyboard away
  await page.locator("#bvadet .evet").tap();
  await expect(page).toHaveTitle("50");

  // While a letter is typed a tap beside it closes the keyboard, the next one the letter.
  await page.evaluate(() => window.bvDestek!());
  await page.getByLabel("Mesajın").tap();
  for (const acik of [1, 0]) {
    await page.touchscreen.tap(180, 20);
    await expect(page.locator("#bvsira")).toHaveCount(acik);
  }

  // A message leaves names free, also where they are neither title nor button.
  await page.setViewportSize({ width: 360, height: 640 });
  await page.evaluate(() => window.bvDost!());
  await page.evaluate(() => window.bvBilgi!("Rapor ittifak sohbetinde paylaşıldı"));
  const bilgiKutusu = (await page.locator("#bvbilgi").boundingBox())!;
  for (const ad of await page.locator("#bvdost .kim b").all()) {
    const { y, height } = (await ad.boundingBox())!;
    expect(y + height <= bilgiKutusu.y || y >= bilgiKutusu.y + bilgiKutusu.height).toBe(true);
  }
  await page.keyboard.press("Escape");

  // By keyboard: the window takes the focus, keeps the tabulator, and gives the focus back.
  const dost = page.locator("#bvsag .bvdostdg");
  await expect(dost).toBeVisible(); // it was away while the number was typed
  await dost.focus();
  await page.keyboard.press("Enter");
  for (let i = 0; i < 60; i++) await page.keyboard.press("Tab");
  expect(await page.evaluate(() => !!document.activeElement?.closest("#bvdost"))).toBe(true);
  await page.keyboard.press("Escape");
  await expect(dost).toBeFocused();

  // The mouse drags the courtyard, and its release opens nothing.
  const [x, y] = [180, 300];
  const sol = await page.locator("#kaydir").evaluate((e) => e.scrollLeft);
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x - 60, y, { steps: 4 });
  await page.mouse.up();
  expect(await page.locator("#kaydir").evaluate((e) => e.scrollLeft)).toBeCloseTo(sol + 60, -1);
  await expect(page.locator(".bvkat")).toHaveCount(0);
});

test("a field that leaves the page gives the menu back, whatever the browser tells of it", async ({ page }) => {
  await oyuncu(page, "orta");
  await page.evaluate(() => {
    addEventListener("focusout", (o) => o.stopImmediatePropagation(), true); // Safari and Firefox have none then
    window.bvAdSor!("Kalene ad ver", "Yuva", () => {}, 8);
  });
  const menu = page.locator("#bvmenu");
  await expect(menu).toBeHidden();
  await page.keyboard.press("Enter");
  await expect(menu).toBeVisible();
});
