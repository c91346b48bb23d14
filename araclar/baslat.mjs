import { npm, paketler } from "./hazirla.mjs";

paketler();
npm("run", "--silent", "build");
await import("../dist-sunucu/ana.js");
