import { npm, paketler } from "./hazirla.mjs";

paketler();
npm("run", "--silent", "gorsel-yap");
const { createServer } = await import("vite");
const sunucu = await createServer();
await sunucu.listen();
sunucu.printUrls();
for (const k of ["SIGINT", "SIGTERM"]) process.once(k, () => sunucu.close().finally(() => process.exit()));
