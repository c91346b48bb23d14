// Builds the game and its server. Those of the build before stay until both are whole: a build that fails changes nothing.
import { renameSync } from "node:fs";
import { join, resolve } from "node:path";
import { build } from "vite";
import { sikistir } from "./sikistir.mjs";
import { yeniKlasor, yerineKoy } from "./yerine-koy.mjs";

const derle = (outDir, ssr) => build({ logLevel: "warn", build: { outDir, ssr, emptyOutDir: true } });
const [oyun, sunucu] = ["dist", "dist-sunucu"].map(yeniKlasor);
await derle(oyun);
await sikistir(oyun);
await derle(sunucu, resolve("sunucu/ana.ts"));
yerineKoy(oyun, "dist");
renameSync(join(sunucu, "ana.js"), "dist-sunucu/ana.js"); // who starts the server there has the players' data beside it
