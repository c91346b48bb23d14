import { afterEach, expect, it, vi } from "vitest";

afterEach(() => vi.unstubAllGlobals());

const kayit = (status = 200) => Response.json({}, { status, headers: { "accept-encoding": "gzip" } });
it.each<[ne: string, Response[], nasil: string[]]>([
  ["refuses by itself", [kayit(402), kayit()], ["omit", "omit"]],
  ["wants its guard's cookies", [Response.json({}, { status: 403 }), kayit(), kayit()], ["omit", "", ""]],
  ["is just back", [new Response("", { status: 502 }), kayit(), kayit()], ["omit", "", "omit"]],
  ["lies behind a hotel's login page", [new Response("<h1>"), new Response("<h1>"), kayit()], ["omit", "", "omit"]],
  ["does not mark its answers", [Response.json({}), Response.json({})], ["omit", "omit"]],
])("asks a server that %s", async (_, yanitlar, nasil) => {
  vi.resetModules();
  const { sunucuyaSor } = await import("./cerezsiz");
  const gidenler: string[] = [];
  vi.stubGlobal("fetch", async (_: string, { credentials = "" as never }: RequestInit) => {
    gidenler.push(credentials);
    return yanitlar[gidenler.length - 1];
  });
  while (gidenler.length < yanitlar.length) await sunucuyaSor("api/ada", {});
  expect(gidenler).toEqual(nasil);
});
