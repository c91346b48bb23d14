// Serves the built game and its server from one address.
import { join, relative } from "node:path";
import { serve } from "@hono/node-server";
import { serveStatic } from "@hono/node-server/serve-static";
import { apiKur } from "./api";

const { PORT = "8080", HOST = "127.0.0.1", VERI = "veri.json", GELISTIRME } = process.env;
const { app, kapat } = apiKur({ dosya: VERI, gelistirme: GELISTIRME === "1" });

app.use("/assets/*", async (c, sonra) => {
  await sonra();
  c.header("cache-control", "public, max-age=31536000, immutable"); // their names change with what they hold
});
app.use("*", serveStatic({ root: relative(process.cwd(), join(import.meta.dirname, "../dist")) || "." }));

serve({ fetch: app.fetch, port: Number(PORT), hostname: HOST }, ({ port }) => {
  console.log(`http://localhost:${port}`);
});
process.once("exit", kapat); // after a crash too
for (const isaret of ["SIGINT", "SIGTERM"] as const) process.once(isaret, () => process.exit());
