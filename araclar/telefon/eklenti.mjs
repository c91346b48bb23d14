// Puts the phone's stand-in in front of every page of the development server.

export const telefon = () => ({
  name: "telefon",
  apply: "serve",
  transformIndexHtml: () => [
    {
      tag: "script",
      attrs: { type: "module", src: `/@fs${new URL("pano.ts", import.meta.url).pathname}` },
      injectTo: "head-prepend",
    },
  ],
});
