// What all browser tests share: a prepared player, and his castle on screen.
import { readFileSync } from "node:fs";
import type { Page } from "@playwright/test";
import type { HazirOyuncu } from "../sunucu/oyuncular";

const VERI = process.env.VERI ?? "test-results/veri.json";

/** A player of our own in the running server. */
export async function hazirOyuncu(page: Page, tur: "yeni" | "orta" | "zengin"): Promise<HazirOyuncu> {
  const yanit = await page.request.post("/api/hazir-oyuncu", {
    headers: { authorization: `Bearer ${readFileSync(`${VERI}.anahtar`, "utf8")}` },
    data: { tur },
  });
  return yanit.json();
}

/** Opens the castle of a prepared player. Today's login gift stays closed. */
export async function oyuncu(page: Page, tur: "yeni" | "orta" | "zengin"): Promise<HazirOyuncu> {
  const o = await hazirOyuncu(page, tur);
  const { id, anahtar, eposta, kale } = o;
  await page.addInitScript(
    ([hesap, yoldas]) => {
      if (localStorage.brenvald_hesap) return;
      localStorage.brenvald_hesap = hesap;
      localStorage.brenvald_yoldas = yoldas;
      localStorage.brenvald_hafif = "1"; // no animations: a dozen castles share one processor here
      localStorage.brenvald_girisgos = new Date(Date.now() + 10_800_000).toISOString().slice(0, 10);
    },
    [JSON.stringify({ id, anahtar, eposta }), JSON.stringify(kale.durum?._yoldas)] as const,
  );
  await page.goto("/kale.html");
  await page.waitForFunction(() => !document.getElementById("bvyukle"));
  return o;
}
