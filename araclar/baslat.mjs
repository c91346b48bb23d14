import { npm } from "./hazirla.mjs";

npm("run", "--silent", "build");
await import("../dist-sunucu/ana.js");
