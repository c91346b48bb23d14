// Serves the built game and its server from one address.
import { createHash } from "node:crypto";
import { existsSync, readFileSync, realpathSync, statSync } from "node:fs";
import type { Server } from "node:http";
import { join, relative, sep } from "node:path";
import { serve } from "@hono/node-server";
import { serveStatic } from "@hono/node-server/serve-static";
import type { Context } from "hono";
import { createMiddleware } from "hono/factory";
import { secureHeaders } from "hono/secure-headers";
import { apiKur } from "./api";
import { DepoHatasi } from "./depo";
import { magazayiDene } from "./hesap/google";
import { KOK } from "./kok";

// A log that cannot be written, on a full disk or because its reader is gone, ends no game.
for (const cikti of [process.stdout, process.stderr]) cikti.on("error", () => {});

const { PORT = "8080", HOST = "127.0.0.1", VERI = "veri.db", GELISTIRME, VEKIL, DENETLE, TOHUM = "1" } = process.env;
const { app, kapat } = ac();

/** A store that cannot be opened ends the start with a sentence that says what to do. */
function ac() {
  try {
    return apiKur({
      dosya: VERI,
      gelistirme: GELISTIRME === "1",
      vekil: VEKIL === "1",
      denetle: DENETLE === "1",
      tohum: Number(TOHUM),
    });
  } catch (e) {
    if (!(e instanceof DepoHatasi)) throw e;
    console.error(e.message);
    return process.exit(1);
  }
}

const root = relative(process.cwd(), join(KOK, "dist")) || ".";
const SAYFA = join(root, "kale.html");
/** The one script that stands inside every page, as browsers are told to let it through. */
function sayfaOku(): { mtimeMs: number; betik: string } {
  const [, kod = ""] = /<script>(.+?)<\/script>/s.exec(readFileSync(SAYFA, "utf8")) ?? [];
  return { mtimeMs: statSync(SAYFA).mtimeMs, betik: `'sha256-${createHash("sha256").update(kod).digest("base64")}'` };
}
let sayfa = sayfaOku();
function sayfadaki(): string {
  const { mtimeMs } = statSync(SAYFA, { throwIfNoEntry: false }) ?? sayfa;
  if (mtimeMs !== sayfa.mtimeMs) {
    sayfa = sayfaOku();
    console.log("The game was built anew: start the server again, so that it fits its pages.");
  }
  return sayfa.betik;
}
/** An inserted script runs nowhere, and no other site shows the game inside its own pages. */
const guvenlik = secureHeaders({
  contentSecurityPolicy: {
    scriptSrc: ["'self'", sayfadaki],
    objectSrc: ["'none'"],
    baseUri: ["'self'"],
    frameAncestors: ["'self'"],
  },
  crossOriginResourcePolicy: false, // pages of the origins in KAYNAK may show the pictures
  strictTransportSecurity: false, // that is for the proxy to say, which has the certificate
});
const KALICI = "public, max-age=31536000, immutable";
const ESKIYEBILIR = "public, max-age=600, stale-while-revalidate=2592000";
/**
 * The names in `assets` change with what they hold. Pictures, music and the map's data keep theirs: a phone shows what it has,
 * and looks behind it for newer ones. All else is asked for each time: an old page names scripts that an update took away.
 */
const omru = (yol: string): string =>
  /^\/assets\//.test(yol) ? KALICI : /^\/(gorsel|ses|veri)\//.test(yol) ? ESKIYEBILIR : "no-cache";
const sakla = createMiddleware(async (c, sonra) => {
  await sonra();
  const iz = c.res.headers.get("etag");
  if (!c.res.ok || !iz) return;
  c.header("cache-control", omru(c.req.path));
  if (c.req.header("if-none-match") === iz) c.res = new Response(null, { status: 304, headers: c.res.headers });
});
const izler = new Map<string, { mtimeMs: number; iz: string }>();
/** A file's mark tells what it holds, not when it was written: each build writes all pictures anew, and phones would fetch them again. */
function izi(yol: string): string {
  const { mtimeMs } = statSync(yol);
  const eski = izler.get(yol);
  if (eski?.mtimeMs === mtimeMs) return eski.iz;
  // Read in one go: of many who ask at once after a start, all but the first find it done.
  const iz = `W/"${createHash("sha1").update(readFileSync(yol)).digest("base64url")}"`;
  izler.set(yol, { mtimeMs, iz });
  return iz;
}
/** Pictures lie there in a smaller format, too, for the browsers that say that they know it. */
const kucugu = (yol: string, c: Context): string =>
  /\bimage\/avif\b/.test(c.req.header("accept") ?? "") && existsSync(join(root, `${yol}.avif`)) ? `${yol}.avif` : yol;
/**
 * Who starts the server in the game's folder has the players' data there, its copies, and a key to all: nobody may fetch them, by
 * the name in VERI or by the one to which a link leads. A page may be called like them.
 */
const veriYollari = [relative(root, VERI), relative(realpathSync(root), realpathSync(VERI))].map((yol) =>
  yol.replaceAll(sep, "/"),
);
const verisiz = createMiddleware(async (c, sonra) => {
  const yol = c.req.path.toLowerCase();
  const verinin = !yol.endsWith(".html") && veriYollari.some((v) => yol.startsWith(`/${v.toLowerCase()}`));
  return verinin || /\.(db|sqlite)/.test(yol) ? c.notFound() : sonra();
});
app.use(
  "*",
  guvenlik,
  verisiz,
  sakla,
  serveStatic({
    root,
    precompressed: true,
    rewriteRequestPath: kucugu,
    onFound(yol, c) {
      if (/\.webp(\.avif)?$/.test(yol)) c.header("vary", "accept");
      c.header("etag", izi(yol));
    },
  }),
);

const sunucu = serve({ fetch: app.fetch, port: Number(PORT), hostname: HOST }, ({ port }) => {
  console.log(`http://localhost:${port}`);
}) as Server;
const { userLimits } = process.report.getReport() as { userLimits?: { open_files: { soft: number | "unlimited" } } };
const enCok = Number(userLimits?.open_files.soft) || Infinity;
/**
 * A phone that is done with a screen's first files opens no new connection for the next tap: on a slow line that takes seconds. But
 * a machine allows so many at once: the fewer are left, the sooner idle ones close, or a crowd's would keep everybody else out.
 */
sunucu.on("connection", () =>
  sunucu.getConnections((_, n) => {
    sunucu.keepAliveTimeout = 75_000 * (1 - n / enCok) ** 4;
  }),
);
magazayiDene();
process.once("exit", kapat); // after a crash too
for (const isaret of ["SIGINT", "SIGTERM"] as const) process.once(isaret, () => process.exit());
