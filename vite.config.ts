import { cpSync, createReadStream, existsSync, statSync } from "node:fs";
import { extname, join, resolve, sep } from "node:path";
import type { Plugin } from "vite";
import { defineConfig } from "vitest/config";

type Modul = typeof import("./sunucu/api");

const SAYFALAR = ["acilis", "yoldas", "kale", "turkiye"];
const URETILEN = resolve("harita/uretilen");

/** In `npm run dev` the game server runs inside Vite: one process, one address, restarted when its code changes. */
function api(): Plugin {
  let modul: Modul | undefined;
  let acik: ReturnType<Modul["apiKur"]> | undefined;
  return {
    name: "api",
    configureServer(sunucu) {
      sunucu.middlewares.use(async (req, res, next) => {
        if (req.url === "/") req.url = "/acilis.html";
        if (!req.url?.startsWith("/api/")) return next();
        try {
          const yeni = (await sunucu.ssrLoadModule(resolve("sunucu/api.ts"))) as Modul; // another object after a change
          if (yeni !== modul) {
            acik?.kapat();
            acik = yeni.apiKur({ dosya: process.env.VERI ?? "veri.json", gelistirme: true });
            modul = yeni;
          }
          await acik?.isle(req, res);
        } catch (e) {
          next(e);
        }
      });
      sunucu.httpServer?.on("close", () => acik?.kapat());
    },
  };
}

const TUR: Record<string, string> = { ".webp": "image/webp", ".json": "application/json", ".txt": "text/plain" };

/** Pictures composed at build time lie beside `public`, because they are not committed; both folders make up the game. */
function uretilen(): Plugin {
  return {
    name: "uretilen",
    configureServer(sunucu) {
      sunucu.middlewares.use((req, res, next) => {
        const yol = join(URETILEN, decodeURIComponent(new URL(req.url ?? "/", "http://x").pathname));
        if (!yol.startsWith(URETILEN + sep) || !existsSync(yol) || !statSync(yol).isFile()) return next();
        res.setHeader("content-type", TUR[extname(yol)] ?? "application/octet-stream");
        createReadStream(yol).pipe(res);
      });
    },
    writeBundle(secenek) {
      if (secenek.dir?.endsWith("dist") && existsSync(URETILEN)) cpSync(URETILEN, secenek.dir, { recursive: true });
    },
  };
}

export default defineConfig(({ isSsrBuild }) => ({
  root: "harita",
  base: "./",
  plugins: [api(), uretilen()],
  server: { port: Number(process.env.PORT ?? 8080) },
  build: isSsrBuild
    ? { outDir: "../dist-sunucu", emptyOutDir: true, copyPublicDir: false }
    : {
        outDir: "../dist",
        emptyOutDir: true,
        target: "es2022",
        rolldownOptions: { input: SAYFALAR.map((s) => resolve(`harita/${s}.html`)) },
      },
  test: { dir: ".", include: ["**/*.test.ts"] },
}));
