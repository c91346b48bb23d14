import { chromium, npm } from "./hazirla.mjs";

process.env.CHROMIUM = chromium();
for (const adim of ["gorsel-yap", "tip", "bicim", "birim", "build", "tarayici"]) npm("run", "--silent", adim);
