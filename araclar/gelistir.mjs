import { createServer } from "vite";
import { npm } from "./hazirla.mjs";
import { telefon } from "./telefon/eklenti.mjs";

npm("run", "--silent", "gorsel-yap");
const sunucu = await createServer({ plugins: [telefon()] });
await sunucu.listen();
sunucu.printUrls();
for (const k of ["SIGINT", "SIGTERM"]) process.once(k, () => sunucu.close().finally(() => process.exit()));
