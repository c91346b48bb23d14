// Render step: opens pages of headless Chromium; draw(job) gives {data, w, h, foot, ppu} (RGBA). Jobs: see Studio.shoot.
import { join } from "node:path";
import { chromium as browserType } from "@playwright/test";
import { build } from "vite";
import { chromium } from "../hazirla.mjs";
import { HERE } from "./ortam.mjs";

const ARGS = ["--no-sandbox", "--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist"];

async function bundle() {
  const result = await build({
    configFile: false,
    root: HERE,
    logLevel: "error",
    build: { write: false, lib: { entry: join(HERE, "model/main.js"), formats: ["iife"], name: "_" } },
  });
  return [result].flat()[0].output[0].code;
}
export async function studio(pages = 8) {
  const code = await bundle();
  const open = async () => {
    const browser = await browserType.launch({ executablePath: chromium(), args: ARGS });
    const page = await browser.newPage();
    page.on("console", (m) => m.type() === "error" && console.log("page:", m.text()));
    page.on("pageerror", (e) => console.log("page:", e.message));
    await page.addScriptTag({ content: code });
    return { browser, page };
  };
  const all = await Promise.all(Array.from({ length: pages }, open));
  const free = [...all];
  const wait = [];
  const turn = async (work) => {
    const p = free.pop() ?? (await new Promise((ok) => wait.push(ok)));
    try {
      return await work(p);
    } finally {
      if (wait.length) wait.shift()(p);
      else free.push(p);
    }
  };
  const log = { n: 0 };
  return {
    log,
    draw: (job) =>
      turn(async ({ page }) => {
        const r = await page.evaluate((j) => window.draw(j), job);
        log.n++;
        return { data: Buffer.from(r.px, "base64"), w: r.w, h: r.h, foot: r.foot, ppu: r.ppu };
      }),
    /** A piece of markup as a PNG on clear ground: lettering and flat ornaments. */
    html: (w, h, markup) =>
      turn(async ({ browser }) => {
        const page = await browser.newPage({ viewport: { width: w, height: h } });
        await page.setContent(`<style>html,body{margin:0;background:none}</style>${markup}`);
        await page.evaluate(() => document.fonts.ready);
        const png = await page.screenshot({ omitBackground: true });
        await page.close();
        return png;
      }),
    close: () => Promise.all(all.map((a) => a.browser.close())),
  };
}
