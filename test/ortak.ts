// What all browser tests share: a prepared player, and his castle on screen.
import { readFileSync } from "node:fs";
import type { Page } from "@playwright/test";
import type { HazirOyuncu } from "../sunucu/oyuncular";

export type Tur = "yeni" | "orta" | "zengin";
const VERI = process.env.VERI ?? "test-results/veri.json";

/** A player of our own in the running server. */
export async function hazirOyuncu(page: Page, tur: Tur): Promise<HazirOyuncu> {
  const yanit = await page.request.post("/api/hazir-oyuncu", {
    headers: { authorization: `Bearer ${readFileSync(`${VERI}.anahtar`, "utf8")}` },
    data: { tur },
  });
  return yanit.json();
}

/** Waits until a castle can be played. */
export async function kaleBekle(page: Page): Promise<void> {
  await page.waitForURL("**/kale.html");
  await page.waitForFunction(() => !document.getElementById("bvyukle"));
}

/** No animations, because a dozen castles share one processor here, and today's login gift stays closed. */
export async function sakin(page: Page): Promise<void> {
  await page.addInitScript(() => {
    localStorage.brenvald_hafif = "1";
    localStorage.brenvald_girisgos = new Date(Date.now() + 10_800_000).toISOString().slice(0, 10);
  });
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
  const o = await hazirOyuncu(page, tur);
  await kaleAc(page, o);
  return o;
}
