// What all browser tests share: a prepared player, and his castle on screen.
import { expect, type Locator, type Page } from "@playwright/test";
import { hazirOyuncu } from "../araclar/oyuncu.mjs";
import type { HazirOyuncu } from "../sunucu/hesap/oyuncular";

export type Tur = "yeni" | "orta" | "zengin";

/** The player's state as it is stored. */
export const durum = (page: Page) => page.evaluate(() => window.BV!.yukle());
/** What the game has told last in passing: it shows for two seconds, and a busy machine may look too late. */
export const bilgi = (page: Page) => page.locator("#bvbilgi");

/** Waits until a castle can be played. A page of which little has come yet has no curtain either. */
export async function kaleBekle(page: Page): Promise<void> {
  await page.waitForURL("**/kale.html");
  await page.waitForFunction(() => window.BV && !document.getElementById("bvyukle"));
}

/** Waits until the map can be played. */
export async function haritaBekle(page: Page): Promise<void> {
  await page.waitForURL("**/turkiye.html**");
  await page.waitForFunction(() => window.BV && !document.getElementById("bvperde"));
}

/**
 * No animations, because a dozen castles share one processor here. The choice of a language, today's gifts and the
 * beginner's guide stay closed, and nobody guesses the player's country.
 */
export async function sakin(page: Page): Promise<void> {
  const duyulan = new Set<string>(); // a window with a clock is drawn every second
  const eylemsiz = (secici: string) => {
    if (!duyulan.has(secici)) expect.soft(secici, "does nothing: its window has no such action").toBeUndefined();
    duyulan.add(secici);
  };
  await page.exposeFunction("bvEylemsiz", eylemsiz).catch(() => {}); // who logs in again has it already
  page.on("response", (yanit) => {
    const { pathname } = new URL(yanit.url());
    if (yanit.status() === 404 && pathname.startsWith("/gorsel/"))
      expect.soft(pathname, "is not there: its place stays empty").toBeUndefined();
  });
  await page.addInitScript((dil) => {
    if (dil) localStorage.brenvald_dil = dil;
    localStorage.brenvald_hafif = "1";
    localStorage.brenvald_dil_soruldu = "1";
    const gun = (n: number) => new Date(Date.now() + 10_800_000 + 86_400_000 * n).toISOString().slice(0, 10);
    localStorage.brenvald_girisgos = localStorage.brenvald_vipgun = gun(0);
    localStorage.brenvald_girisgun = gun(1); // for a test that begins before midnight in Istanbul and ends after it
    localStorage.brenvald_rehber = '{"adim":9,"kapat":1}';
    localStorage.brenvald_ulke ??= "TR";
    // A test taps faster than any player: what it means as two taps is no double tap. Only `aceleci` presses so lightly.
    const saatsiz = (o: PointerEvent) => o.pressure === 0.25 || Object.defineProperty(o, "timeStamp", { value: NaN });
    addEventListener("pointerdown", saatsiz, true);
  }, process.env.DIL); // DIL=en npx playwright test pencere: whether a language fits into the windows
}

type Yer = readonly [x: number, y: number];
export async function ortasi(e: Locator): Promise<Yer> {
  const { x, y, width, height } = (await e.boundingBox())!;
  return [x + width / 2, y + height / 2];
}
/**
 * A hurried finger: it taps so many milliseconds after its last tap by its own clock, however long the page takes. It can
 * move up by some pixels before it leaves, or rest, or have others beside it.
 */
export async function aceleci(
  page: Page,
): Promise<(yer: Yer, ms?: number, yukari?: number, durur?: number, kac?: number) => Promise<void>> {
  const cdp = await page.context().newCDPSession(page);
  let timestamp = Date.now() / 1000;
  return async ([x, y], ms = 250, yukari = 0, durur = 0, kac = 1) => {
    await page.waitForTimeout(ms); // no tap comes from the future
    timestamp += ms / 1000;
    const parmaklar = Array.from({ length: kac }, (_, id) => ({ x: x + 60 * id, y, id, force: 0.25 }));
    await cdp.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: parmaklar, timestamp });
    for (const dy of yukari ? [yukari / 4, yukari] : []) {
      const touchPoints = parmaklar.map((p) => ({ ...p, y: y - dy }));
      await cdp.send("Input.dispatchTouchEvent", { type: "touchMove", touchPoints, timestamp });
    }
    await page.waitForTimeout(durur);
    timestamp += durur / 1000;
    await cdp.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [], timestamp });
  };
}

/** Taps where a button stands, so many times and so often by the finger's clock, whatever moves there meanwhile. */
export async function ustUste(dugme: Locator, kac: number, araMs: number): Promise<void> {
  await dugme.evaluate(
    (e, [kac, araMs]) => {
      const { left, top, width, height } = e.getBoundingClientRect();
      const t = performance.now();
      for (let i = 0; i < kac; i++) {
        const tik = new MouseEvent("click", { bubbles: true });
        Object.defineProperty(tik, "timeStamp", { value: t - (kac - 1 - i) * araMs });
        document.elementFromPoint(left + width / 2, top + height / 2)?.dispatchEvent(tik);
      }
    },
    [kac, araMs] as const,
  );
}

/** Opens a player's castle on a device that knows him. */
export async function kaleAc(page: Page, { id, anahtar, eposta, kale }: HazirOyuncu): Promise<void> {
  await sakin(page);
  await page.addInitScript(
    ([hesap, yoldas]) => {
      if (window.name) return;
      window.name = "oyun"; // stays with the tab: later pages find what the game left in the store
      localStorage.brenvald_hesap = hesap;
      localStorage.brenvald_yoldas = yoldas;
    },
    [JSON.stringify({ id, anahtar, eposta }), JSON.stringify(kale.durum?._yoldas)] as const,
  );
  await page.goto("/kale.html");
  await kaleBekle(page);
}

/** Logs in on the start page, as on a new phone. */
export async function girisYap(page: Page, { eposta, sifre }: { eposta: string; sifre: string }): Promise<void> {
  await sakin(page);
  await page.goto("/acilis.html");
  await page.getByText("Hesabım var").click();
  await page.getByLabel("E-posta", { exact: true }).fill(eposta);
  await page.getByLabel("Şifre", { exact: true }).fill(sifre);
  await page.getByRole("button", { name: "Giriş yap", exact: true }).click();
}

/** The castle of a new prepared player. */
export async function oyuncu(page: Page, tur: Tur): Promise<HazirOyuncu> {
  const { OYUN_PORT, VERI = "test-results/veri.db" } = process.env;
  const o: HazirOyuncu = await hazirOyuncu(`http://localhost:${OYUN_PORT}`, VERI, tur);
  await kaleAc(page, o);
  return o;
}

/** The same numbers for the same seed. */
export function zar(tohum: number): () => number {
  let a = tohum;
  return () => {
    a = (a + 0x6d2b79f5) | 0;
    let t = Math.imul(a ^ (a >>> 15), 1 | a);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4_294_967_296;
  };
}
