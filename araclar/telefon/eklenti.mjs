// Puts the phone's stand-in in front of every page of the development server.
import { fileURLToPath } from "node:url";

export const telefon = () => ({
  name: "telefon",
  apply: "serve",
  transformIndexHtml: () => [
    {
      tag: "script",
      attrs: { type: "module", src: `/@fs${fileURLToPath(new URL("pano.ts", import.meta.url))}` },
      injectTo: "head-prepend",
    },
  ],
});
