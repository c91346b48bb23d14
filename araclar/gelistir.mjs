import { npm, paketler } from "./hazirla.mjs";

paketler();
npm("run", "--silent", "gorsel-yap");
const { createServer } = await import("vite");
const { telefon } = await import("./telefon/eklenti.mjs");
const sunucu = await createServer({ plugins: [telefon()] });
await sunucu.listen();
sunucu.printUrls();
for (const k of ["SIGINT", "SIGTERM"]) process.once(k, () => sunucu.close().finally(() => process.exit()));
