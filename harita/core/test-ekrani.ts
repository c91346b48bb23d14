// For unit tests: a screen of the game without a browser. The store outlives the screens, as on a phone.
import { gunzipSync, strFromU8 } from "fflate";
import { vi } from "vitest";
import type { Cekirdek } from "./bv";
import { nesneMi } from "./yardimci";

export interface Istek {
  yol: string;
  govde: Record<string, unknown> | undefined;
  anahtar: string | undefined;
}
/** A reply, or a promise of one; a number is an error status, a text a body that is no JSON. */
type Cevap = object | number | string;
type Sunucu = Record<string, (istek: Istek) => Cevap | Promise<Cevap>>;

function depoYap(): Storage & { kayit: Map<string, string> } {
  const kayit = new Map<string, string>();
  return {
    kayit,
    getItem: (k) => kayit.get(k) ?? null,
    setItem: (k, v) => void kayit.set(k, String(v)),
    removeItem: (k) => void kayit.delete(k),
    clear: () => kayit.clear(),
    key: () => null,
    length: 0,
  };
}

/** Replaces the page's globals. Requests are answered by `sunucu`, keyed like "PUT /kale"; others find no server. */
export function sahne(sunucu: Sunucu = {}) {
  const localStorage = depoYap();
  const istekler: Istek[] = [];
  const konum = { pathname: "/kale.html", href: "", reload: vi.fn() };
  const fetch = async (adres: string, s: RequestInit = {}) => {
    const yol = `${s.method ?? "GET"} ${adres.replace("api", "")}`;
    const govde = s.body
      ? JSON.parse(s.body instanceof Uint8Array ? strFromU8(gunzipSync(s.body)) : String(s.body))
      : undefined;
    const istek = { yol, govde, anahtar: new Headers(s.headers).get("authorization")?.slice(7) };
    istekler.push(istek);
    const cevap = sunucu[yol.split("?")[0]!];
    if (!cevap) throw new TypeError("Failed to fetch");
    const c = await cevap(istek);
    if (c instanceof Response) return c;
    if (typeof c === "string") return new Response(c);
    const { http: status = 200, ...veri } = nesneMi(c) ? (c as { http?: number }) : { http: c as number };
    return new Response(JSON.stringify(veri), { status, headers: { "accept-encoding": "gzip" } });
  };
  const belge = { hidden: false, addEventListener: vi.fn(), getElementById: () => null, querySelector: () => null };
  const olcu = { innerWidth: 400, innerHeight: 800 };
  const globaller = { localStorage, sessionStorage: depoYap(), document: belge, location: konum, fetch, ...olcu };
  vi.stubGlobal("window", globalThis);
  for (const [ad, deger] of Object.entries(globaller)) vi.stubGlobal(ad, deger);
  vi.stubGlobal("requestAnimationFrame", () => 0);
  vi.stubGlobal("BrenvaldApp", undefined);
  const oku = (anahtar: string) => JSON.parse(localStorage.getItem(anahtar) ?? "null");
  const yaz = (anahtar: string, deger: unknown) =>
    localStorage.setItem(anahtar, typeof deger === "string" ? deger : JSON.stringify(deger));
  return {
    sunucu,
    konum,
    oku,
    yaz,
    istekler,
    gidenler: (yol: string) => istekler.filter((i) => i.yol === yol),
    /** Loads the core afresh, as a screen does. */
    async ac(): Promise<Cekirdek> {
      vi.resetModules();
      const sayfa = new EventTarget();
      for (const ad of ["addEventListener", "removeEventListener", "dispatchEvent"] as const)
        vi.stubGlobal(ad, sayfa[ad].bind(sayfa));
      const { cekirdekKur } = await import("./durum");
      cekirdekKur();
      return (await import("./bv")).BV;
    },
  };
}
