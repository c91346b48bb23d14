import { createHash } from "node:crypto";
import { cpSync, createReadStream, existsSync, readFileSync, rmSync, statSync } from "node:fs";
import { basename, extname, join, resolve, sep } from "node:path";
import { build, normalizePath, type Plugin, type Rolldown } from "vite";
import { defineConfig } from "vitest/config";
import { kodlar, tabloBetigi, tabloOku } from "./araclar/dil/tablo.mjs";

type Modul = typeof import("./sunucu/api");

const SAYFALAR = ["index", "acilis", "yoldas", "kale", "turkiye"];
const URETILEN = resolve("harita/uretilen");

/** In `npm run dev` the game server runs inside Vite: one process, one address, restarted when its code changes. */
function api(): Plugin {
  let modul: Modul | undefined;
  let acik: ReturnType<Modul["apiKur"]> | undefined;
  return {
    name: "api",
    configureServer(sunucu) {
      sunucu.middlewares.use(async (req, res, next) => {
        if (!req.url?.startsWith("/api/")) return next();
        try {
          const yeni = (await sunucu.ssrLoadModule(resolve("sunucu/api.ts"))) as Modul; // another object after a change
          if (yeni !== modul) {
            acik?.kapat();
            acik = yeni.apiKur({ dosya: process.env.VERI ?? "veri.db", gelistirme: true, tohum: 1 });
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
    async writeBundle({ dir }) {
      if (this.environment.name !== "client" || !dir || !existsSync(URETILEN)) return;
      // The styles bring signs and typefaces; another build may be making its pictures there.
      cpSync(URETILEN, dir, { recursive: true, filter: (yol) => !/\.woff2$|[\\/](simge|yeni-\d+)$/.test(yol) });
      // The game loads films and packs, and not the pictures that they are made of.
      const { FILM_KAYNAK } = await import("./araclar/gorsel/film.mjs");
      const { ZEMIN_KAYNAK } = await import("./araclar/gorsel/zemin-paket.mjs");
      for (const ad of [...FILM_KAYNAK, ...ZEMIN_KAYNAK]) rmSync(join(dir, `gorsel/${ad}.webp`), { force: true });
    },
  };
}

const izi = (icerik: string | Buffer) => createHash("sha256").update(icerik).digest("hex").slice(0, 8);
/** A name that changes with what the file holds: phones keep it, and every screen after the first has it at once. */
const kalici = (ad: string, icerik: string | Buffer, tur = ".js") => `assets/${ad}-${izi(icerik)}${tur}`;

/**
 * Other pictures keep their names over an update: a phone shows its old ones once more, and an open page gets the new ones. A
 * sheet of many icons would be cut in the wrong places then, so its name changes with it, and stands in the code that cuts it.
 */
function hucreli(): Plugin {
  const oku = (yol: string) => readFileSync(join(existsSync(join(URETILEN, yol)) ? URETILEN : "harita/public", yol));
  return {
    name: "hucreli",
    apply: "build",
    transform: {
      filter: { id: /\.ts$/, code: /url\(gorsel\/|kesik\/liste/ },
      handler(kod) {
        const koy = (yol: string, source: string | Buffer = oku(yol)) => {
          const fileName = kalici(basename(yol, extname(yol)), source, extname(yol));
          this.emitFile({ type: "asset", fileName, source });
          return fileName;
        };
        const liste = (yol: string) => {
          const sayfalar = JSON.parse(String(oku(yol)), (k, x) => (k === "a" ? koy(x) : x));
          return koy(yol, JSON.stringify(sayfalar));
        };
        return kod
          .replace(/(?<=url\()gorsel\/[\w/-]+\.webp(?=\))/g, (yol) => koy(yol))
          .replace("gorsel/kesik/liste.json", liste);
      },
    },
  };
}

/** A module as a classic script, which runs before any other. */
async function betik(modul: string, define: Record<string, object>): Promise<string> {
  const sonuc = await build({
    configFile: false,
    logLevel: "error",
    define: Object.fromEntries(Object.entries(define).map(([ad, deger]) => [ad, JSON.stringify(deger)])),
    build: { write: false, lib: { entry: resolve(modul), formats: ["iife"], name: "_" } },
  });
  const [ilk] = [sonuc].flat();
  if (!ilk || !("output" in ilk)) throw new Error(`${modul} was not built`);
  return ilk.output[0].code.trim();
}

const KOPUK = ["Bağlantı yok", "Bağlantı gelince oyun açılır"];
/** What every page says when its code does not arrive stands in the page itself. A developer sees his mistakes instead. */
function kopuk(): Plugin {
  const cevir = (kod: string) => {
    const tablo = new Map(tabloOku(kod) as [string, string][]);
    return [kod, KOPUK.map((m) => tablo.get(m) ?? m)];
  };
  let kod = "";
  return {
    name: "kopuk",
    apply: "build",
    async buildStart() {
      const KOPUK_YAZILARI = { tr: KOPUK, ...Object.fromEntries(kodlar().map(cevir)) };
      if (this.environment.name === "client") kod = await betik("harita/shell/kopuk.ts", { KOPUK_YAZILARI });
    },
    transformIndexHtml: {
      order: "post",
      handler: (html) => html.replace("<!-- dil -->", () => `<script>${kod}</script>\n    <!-- dil -->`),
    },
  };
}

/**
 * The language must be chosen before the first module runs, and a page's modules run late: this one file is built to a
 * classic script and stands in the head of every page, behind the order of the style layers.
 */
function dil(): Plugin {
  let sec = "dil/sec.js";
  const derle = (TABLOLAR = Object.fromEntries(kodlar().map((k) => [k, `dil/${k}.js`]))) =>
    betik("harita/dil/sec.ts", { TABLOLAR });
  return {
    name: "dil",
    configureServer(sunucu) {
      sunucu.middlewares.use("/dil/", async (req, res, next) => {
        const kod = /^\/(\w+)\.js/.exec(req.url ?? "")?.[1];
        if (!kod || (kod !== "sec" && !kodlar().includes(kod))) return next();
        try {
          res.setHeader("content-type", "text/javascript").end(kod === "sec" ? await derle() : tabloBetigi(kod));
        } catch (e) {
          next(e);
        }
      });
    },
    async renderStart() {
      if (this.environment.name !== "client") return;
      const yaz = (ad: string, source: string) => {
        const fileName = kalici(ad, source);
        this.emitFile({ type: "asset", fileName, source });
        return fileName;
      };
      sec = yaz("dil", await derle(Object.fromEntries(kodlar().map((k) => [k, yaz(`dil-${k}`, tabloBetigi(k))]))));
    },
    transformIndexHtml: {
      order: "post",
      handler: (html) => html.replace("<!-- dil -->", `<script src="${sec}"></script>`),
    },
  };
}

/**
 * The map's screen asks for the map's code while it gets ready. The page names that file, or a slow line would begin with it
 * a second later.
 */
const modulAdi = (yol: string) => normalizePath(resolve(yol));
const HARITA = modulAdi("harita/turkiye.ts");
function haritaOnden(): Plugin {
  return {
    name: "harita-onden",
    transformIndexHtml: {
      order: "post",
      handler(_, { chunk, bundle = {} }) {
        const kod = Object.values(bundle).find((c) => c.type === "chunk" && c.name === "harita");
        if (kod?.type !== "chunk" || !chunk?.dynamicImports.includes(kod.fileName)) return [];
        const bag = (rel: string, dosya: string) => ({
          tag: "link",
          attrs: { rel, crossorigin: true, href: `./${dosya}` },
          injectTo: "head" as const,
        });
        return [
          bag("modulepreload", kod.fileName),
          ...[...(kod.viteMetadata?.importedCss ?? [])].map((d) => bag("stylesheet", d)),
        ];
      },
    },
  };
}
/** Who asks for code that comes behind the screen's first picture, and the file in which it comes. */
const FIGURLER = "figurler";
const LISTELER = new Map([
  [modulAdi("harita/pencereler.ts"), "pencereler"],
  [modulAdi("harita/cerceve.ts"), "pencereler"],
  [modulAdi("harita/shell/ses.ts"), "sesler"],
  [modulAdi("harita/admin/pencereler.ts"), "yonetim"],
  [modulAdi("harita/map/marches/kur.ts"), FIGURLER],
]);

/**
 * A phone on a slow line waits longer for ten small files than for one: what start screen or companion choice share with
 * others makes one file, what castle and map share another, what only the windows need a third. Each screen's own code
 * stays with it.
 */
function dosya(id: string, cizge: Rolldown.ChunkingContext): string | null {
  const gorulen = new Set([id]);
  const sayfalar = new Set<string>();
  const listeler = new Set<string>();
  for (const kim of gorulen) {
    const m = cizge.getModuleInfo(kim);
    if (m?.isEntry) sayfalar.add(basename(kim, ".html"));
    for (const liste of m?.dynamicImporters ?? []) {
      if (LISTELER.has(liste)) listeler.add(LISTELER.get(liste)!);
      if (liste === HARITA) sayfalar.add("harita");
    }
    for (const isteyen of m?.importers ?? []) gorulen.add(isteyen);
  }
  if (!sayfalar.size) return ["sesler", "pencereler", "yonetim", FIGURLER].find((ad) => listeler.has(ad)) ?? null;
  listeler.delete(FIGURLER); // what the map has anyway
  if (sayfalar.size + listeler.size === 1) return sayfalar.has("harita") ? "harita" : null;
  if (!listeler.size && [...sayfalar].every((ad) => ad === "turkiye" || ad === "harita")) return null;
  return sayfalar.has("acilis") || sayfalar.has("yoldas") || listeler.has("sesler") ? "temel" : "oyun";
}

export default defineConfig(({ isSsrBuild }) => ({
  root: "harita",
  base: "./",
  plugins: [api(), uretilen(), hucreli(), kopuk(), dil(), haritaOnden()],
  server: { port: Number(process.env.PORT ?? 8080), strictPort: true }, // a second server would share the data file
  build: isSsrBuild
    ? { copyPublicDir: false }
    : {
        target: "es2022",
        rolldownOptions: {
          checks: { bundlerTimings: false }, // a first build makes the pictures' smaller copies, which takes its time
          input: SAYFALAR.map((s) => resolve(`harita/${s}.html`)),
          output: {
            codeSplitting: {
              groups: [{ name: dosya, debugName: "dosyalar", includeDependenciesRecursively: false }],
            },
          },
        },
      },
  test: {
    root: ".",
    include: ["{harita,sunucu,araclar}/**/*.test.ts"],
    globalSetup: "araclar/gecici.mjs",
    testTimeout: 240_000,
    hookTimeout: 240_000,
  },
}));
