import { beforeEach, describe, expect, it, vi } from "vitest";
import { sahne } from "./test-ekrani";

const KRAL = { secim: false, gorunum: "kral", sv: 3, bonus: { hiz: 6 } };
const KAPALI = { surum: 1, kapali: true };

let s: ReturnType<typeof sahne>;
const degisti = vi.fn();
beforeEach(() => {
  vi.useFakeTimers();
  s = sahne({ "GET /komutan": () => KRAL });
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  vi.stubGlobal("bvKomutanDegisti", degisti.mockReset());
  return () => vi.useRealTimers();
});

describe("the own commander", () => {
  it("is asked for once, and again when it is a minute old or a caller insists", async () => {
    const BV = await s.ac();
    expect(BV.komutanBen()).toBeNull();
    await Promise.all([BV.komutanAl(), BV.komutanAl(true)]);
    await BV.komutanAl();
    expect(s.gidenler("GET /komutan")).toHaveLength(1);
    expect([BV.komutanHiz(), degisti.mock.calls]).toEqual([6, [[KRAL]]]);
    vi.setSystemTime(Date.now() + 60_000);
    await BV.komutanAl();
    await BV.komutanTazele();
    expect(s.gidenler("GET /komutan")).toHaveLength(3);
  });

  it.each([
    ["is closed where the server has none", () => 404, KAPALI, KAPALI],
    ["is not taken from a reply that is no commander", () => ({ selam: 1 }), { selam: 1 }, undefined],
  ])("%s", async (_, yanit, sonuc, saklanan) => {
    s.sunucu["GET /komutan"] = yanit;
    const BV = await s.ac();
    expect(await BV.komutanAl()).toEqual(sonuc);
    expect([BV._kom?.v, degisti.mock.calls.length]).toEqual([saklanan, saklanan ? 1 : 0]);
    expect(BV.komutanBen()).toBeNull();
  });

  it.each([
    ["k", { secim: true }, "POST /komutan/sec", "kralice"],
    ["k", KRAL, "POST /komutan/gorunum", "kralice"],
    ["e", KRAL, null, null],
    ["e", KAPALI, null, "kalir"],
  ])("takes the look chosen at registration (%s), once: %o", async (cins, kayit, yol, gorunum) => {
    s.yaz("brenvald_kayit_cins", cins);
    s.sunucu["GET /komutan"] = () => kayit;
    const BV = await s.ac();
    await BV.komutanAl();
    await BV.komutanAl(true);
    await vi.advanceTimersByTimeAsync(100);
    const gidenler = s.istekler.filter((i) => i.yol.startsWith("POST /komutan/"));
    expect(gidenler.map((i) => [i.yol, i.govde!.gorunum])).toEqual(yol ? [[yol, gorunum]] : []);
    expect(localStorage.getItem("brenvald_kayit_cins")).toBe(gorunum === "kalir" ? cins : null);
  });
});

describe("reading books", () => {
  const kitap = { tur: 1, adet: 5 };
  const ikler = () => s.gidenler("POST /komutan/kitap").map((i) => i.govde!.ik);

  it("sends one request for two taps, and repeats an unanswered one under the same key for two minutes", async () => {
    const BV = await s.ac();
    const ilk = BV.komutanIslem("kitap", kitap);
    expect(BV.komutanIslem("kitap", kitap)).toBe(ilk);
    await expect(ilk).rejects.toThrow("Failed to fetch");
    expect(BV.komutanIkGecerli(ikler()[0])).toBe(true);
    await vi.advanceTimersByTimeAsync(119_000);
    await expect(BV.komutanIslem("kitap", kitap)).rejects.not.toHaveProperty("kod");
    await vi.advanceTimersByTimeAsync(120_000);
    await expect(BV.komutanIslem("kitap", kitap)).rejects.toThrow();
    const [a, b, c] = ikler();
    expect([ikler().length, b === a, c === a]).toEqual([3, true, false]);
  });

  it("takes a new key once the server has answered, and looks anew after a conflict", async () => {
    const BV = await s.ac();
    s.sunucu["POST /komutan/kitap"] = () => 500;
    await expect(BV.komutanIslem("kitap", kitap)).rejects.toMatchObject({ message: "http 500", kod: 500 });
    s.sunucu["POST /komutan/kitap"] = () => ({ http: 409, hata: "Yeterli kitap yok" });
    await expect(BV.komutanIslem("kitap", kitap)).rejects.toMatchObject({ message: "Yeterli kitap yok", kod: 409 });
    await vi.advanceTimersByTimeAsync(1);
    expect(BV._kom?.v).toEqual(KRAL);
    s.sunucu["POST /komutan/kitap"] = () => ({ ...KRAL, sv: 4 });
    await BV.komutanIslem("kitap", kitap);
    expect([BV._kom?.v.sv, new Set(ikler()).size]).toEqual([4, 3]);
    await expect(BV.komutanIslem("sil" as never, {} as never)).rejects.toThrow("Geçersiz");
  });

  it("gives up after 8 seconds without an answer", async () => {
    const BV = await s.ac();
    vi.stubGlobal(
      "fetch",
      (_: string, { signal }: RequestInit) =>
        new Promise((_, ret) => signal!.addEventListener("abort", () => ret(signal!.reason))),
    );
    const is = BV.komutanIslem("kitap", kitap).catch((e) => e.name);
    await vi.advanceTimersByTimeAsync(8000);
    expect(await is).toBe("AbortError");
  });
});

it("asks for another player's commander once a minute, and again after a failure", async () => {
  const BV = await s.ac();
  expect(await BV.komutanOyuncu(7)).toBeNull();
  s.sunucu["GET /komutan/oyuncu"] = () => ({ komutan: { gorunum: "kral", sv: 9 } });
  const [a, b] = await Promise.all([BV.komutanOyuncu(7), BV.komutanOyuncu("7")]);
  expect([a, b]).toEqual(Array(2).fill({ komutan: { gorunum: "kral", sv: 9 } }));
  expect(s.gidenler("GET /komutan/oyuncu?id=7")).toHaveLength(2);
});

it("draws a coat of arms where a picture is missing, once for each look, size and kind", async () => {
  const BV = await s.ac();
  const cizim = new Proxy({ createLinearGradient: () => ({ addColorStop: renk }) } as Record<string, unknown>, {
    get: (o, ad: string) => o[ad] ?? (() => {}),
  });
  const renk = vi.fn();
  const tuvaller: { width: number; height: number }[] = [];
  const createElement = () => {
    const t = { width: 0, height: 0, getContext: () => cizim, toDataURL: () => "data:image/png;base64,AA" };
    tuvaller.push(t);
    return t;
  };
  vi.stubGlobal("document", { createElement });
  for (const en of [5000, 5000]) expect(BV.komutanGeciciResim("kral", en, "boy")).toMatch(/^data:/);
  expect(tuvaller).toMatchObject([{ width: 1024, height: 1258 }]);
  BV.komutanGeciciResim("yok", 0, "yok");
  expect(tuvaller[1]).toMatchObject({ width: 128, height: 128 });
  expect(renk.mock.lastCall).toEqual([1, "#531732"]);
  expect(BV.komutanResimYol("x", "y")).toBe("gorsel/komutan/k1-portre.webp");
  expect(BV.komutanImg("kral", "k", 'class="a"')).toContain('class="a"');
});

describe("the stone that founds a rally", () => {
  it.each([
    ["is there already", { canta: { ttas: 1 } }, "", 0],
    ["is bought", { elmas: 3000, canta: {} }, "", 1],
    ["costs gems", { elmas: 2999, canta: {} }, "Elmas yetmiyor (3.000 gerekir)", 0],
    ["was taken away by the server", { elmas: 5000, canta: {}, kale: 9 }, "Brenvald Taşı alınamadı, yeniden dene", 1],
  ])("%s", async (_, kale, yazi, yukleme) => {
    s.yaz("brenvald_kale", kale);
    s.sunucu["PUT /kale"] = () => ("kale" in kale ? { duzelt: { ek: { canta: {} } } } : {});
    const BV = await s.ac();
    expect(await BV.ttasElmasla()).toBe(yazi);
    expect(s.gidenler("PUT /kale")).toHaveLength(yukleme);
  });
});
