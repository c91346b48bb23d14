import { defineConfig } from "@playwright/test";
import { chromium } from "./araclar/hazirla.mjs";

// OYUN_PORT names a server that already runs (`npm run dev`); else the built one starts on a free port and tells it.
const acik = process.env.OYUN_PORT;

const UZUN = /(haber|rehber|toplu)\.spec/;

export default defineConfig({
  testDir: "test",
  fullyParallel: true,
  workers: "75%", // a test waits for its page half of the time; with more, moments are missed
  reporter: "list",
  retries: 1, // a crowded machine may miss a moment; what fails twice has failed
  timeout: 300_000, // for a test that hangs: what it waits for has limits of its own
  expect: { timeout: 30_000 },
  use: {
    actionTimeout: 30_000,
    baseURL: `http://localhost:${acik}`,
    locale: "tr-TR",
    timezoneId: "Europe/Istanbul",
    hasTouch: true,
    isMobile: true,
    screenshot: "only-on-failure", // a trace takes longer than the test itself: ask for it with --trace on
    launchOptions: { executablePath: chromium() },
  },
  // The longest first: begun last, one of them would run alone while all other workers are done.
  projects: [{ testMatch: UZUN }, { testIgnore: UZUN }].flatMap((hangi) => [
    { ...hangi, name: "dik", use: { viewport: { width: 390, height: 844 } } },
    { ...hangi, name: "yatay", use: { viewport: { width: 844, height: 390 } } },
  ]),
  webServer: acik
    ? undefined
    : {
        command: "node dist-sunucu/ana.js",
        env: { PORT: "0", VERI: "test-results/veri.db", DENETLE: "1" },
        wait: { stdout: /localhost:(?<OYUN_PORT>\d+)/ },
      },
});
