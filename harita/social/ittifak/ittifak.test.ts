import { beforeEach, describe, expect, it, vi } from "vitest";
import { sahne } from "../../core/test-ekrani";

let s: ReturnType<typeof sahne>;
const bilgi = vi.fn();
beforeEach(() => {
  vi.useFakeTimers({ toFake: ["setTimeout", "Date"] });
  bilgi.mockReset();
  s = sahne({ "GET /olaylar": () => ({ olaylar: [] }), "PUT /kale": () => ({}) });
  vi.stubGlobal("bvBilgi", bilgi);
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  s.yaz("brenvald_kale", { dem: 150_000, ate: 0, canta: { ikalkan: 1 } });
});
/** A new screen, with what the alliance's purse does there. */
async function ac() {
  const BV = await s.ac();
  return { BV, ...(await import("./odeme")) };
}
const anahtarlar = (yol: string) => s.gidenler(`POST /ittifak/${yol}`).map((i) => i.govde!.ik);
const soylenen = () => bilgi.mock.calls.map(([yazi]) => yazi);

describe("what the alliance costs the player", () => {
  it("is paid once when the answer came late, whatever else was asked meanwhile", async () => {
    const { BV, ode } = await ac();
    s.sunucu["GET /ittifak"] = () => ({ liste: [] });
    const bitti = ode("bagis", 100_000);
    await vi.advanceTimersByTimeAsync(500);
    await BV.ittifakSunucu();
    s.sunucu["POST /ittifak/bagis"] = () => ({ puan: 100, yukseldi: true, sv: 4 });
    await vi.advanceTimersByTimeAsync(1000);
    expect(await bitti).toBe(true);
    const [ilk, sonra, ...fazla] = anahtarlar("bagis");
    expect([sonra, fazla, BV.yukle().dem]).toEqual([ilk, [], 50_000]);
    expect(soylenen().at(-1)).toBe("💝 100.000 bağışlandı: +100 puan · İttifak 4. seviye!");
  });

  it("is paid by the next screen when the page was left, and by one screen only", async () => {
    let cevapla = (_: object) => {};
    s.sunucu["POST /ittifak/kalkan"] = () => new Promise<object>((tamam) => (cevapla = tamam));
    const eski = await ac();
    void eski.ode("kalkan");
    await vi.advanceTimersByTimeAsync(0);
    const eskiCevap = cevapla;
    const cevaplar = [503, {}]; // a busy server has not said what became of it
    s.sunucu["POST /ittifak/kalkan"] = () => cevaplar.shift()!;
    const { BV, ode, odemeleriBitir } = await ac();
    expect(await ode("kalkan"), "he taps again, because nothing is done yet").toBe(false);
    await vi.advanceTimersByTimeAsync(0);
    expect(anahtarlar("kalkan").length, "the page before may be open, and refused while this one is not").toBe(1);
    void odemeleriBitir();
    await vi.advanceTimersByTimeAsync(1000);
    expect(new Set(anahtarlar("kalkan")).size).toBe(1);
    expect(BV.yukle().canta.ikalkan).toBeUndefined();
    BV.kaydet({ ...BV.yukle(), canta: { ikalkan: 5 } });
    eskiCevap({});
    await vi.advanceTimersByTimeAsync(0);
    expect(BV.yukle().canta.ikalkan).toBe(5);
  });

  it.each([
    ["bagis", { puan: 100, yukseldi: false, sv: 4 }, [50_000, 1], ["💝 100.000 bağışlandı: +100 puan"]],
    ["bagis", { tamam: false }, [150_000, 1], []],
    ["kalkan", {}, [150_000, undefined], ["🛡️ İttifak kalkanı açıldı"]],
    ["kalkan", { tamam: false }, [150_000, 1], []],
  ] as const)("is asked about the next day, not begun anew (%s %j)", async (is, cevap, kalan, yazilar) => {
    const yol = `POST /ittifak/${is}` as const;
    void (await ac()).ode(is, is === "bagis" ? 100_000 : 0);
    await vi.advanceTimersByTimeAsync(500);
    vi.clearAllTimers();
    vi.setSystemTime(Date.now() + 86_400_000);
    s.istekler.length = 0;
    s.sunucu[yol] = () => cevap;
    bilgi.mockReset();
    const { BV, odemeleriBitir } = await ac();
    void odemeleriBitir();
    await vi.advanceTimersByTimeAsync(0);
    expect(s.gidenler(yol)[0]!.govde).toMatchObject({ vazgec: 1 });
    expect([[BV.yukle().dem, BV.yukle().canta.ikalkan], soylenen()]).toEqual([kalan, yazilar]);
  });

  it("is paid after a long hole in the line, also when a gift of the page before waits for the same line", async () => {
    void (await ac()).ode("bagis", 100_000);
    await vi.advanceTimersByTimeAsync(500);
    vi.clearAllTimers();
    delete s.sunucu["PUT /kale"];
    const { BV, ode, odemeleriBitir } = await ac();
    void odemeleriBitir();
    const acildi = ode("kalkan");
    await vi.advanceTimersByTimeAsync(660_000);
    s.sunucu["PUT /kale"] = () => ({});
    await vi.advanceTimersByTimeAsync(21_000);
    s.sunucu["POST /ittifak/kalkan"] = () => ({});
    await vi.advanceTimersByTimeAsync(10_000);
    expect([await acildi, BV.yukle().canta.ikalkan]).toEqual([true, undefined]);
  });

  it("costs nothing when the server refuses, another page has given it up, or there is too little of it", async () => {
    const { BV, ode } = await ac();
    s.sunucu["POST /ittifak/bagis"] = () => ({ tamam: false, vazgec: 1 });
    expect(await ode("bagis", 100_000)).toBe(false);
    s.sunucu["POST /ittifak/ambar"] = () => ({ http: 409, hata: "Kule en üst seviyede" });
    expect([await ode("ambar", 100_000), await ode("ambar", 0, 100_000)]).toEqual([false, false]);
    expect(soylenen()).toEqual(["Kule en üst seviyede", "Kaynak yetmiyor"]);
    expect([BV.yukle().dem, anahtarlar("ambar").length]).toEqual([150_000, 1]);
    expect(s.oku("brenvald_ittifak_odeme")).toBeNull();
  });
});

describe("the record", () => {
  it("of a page that the browser had kept asks what became of the wishes of the next one", async () => {
    await ac();
    const { ittifakKayitKur } = await import("../ittifak-kayit");
    const belge = new EventTarget();
    document.addEventListener = belge.addEventListener.bind(belge);
    ittifakKayitKur();
    const odeme = { is: "kalkan", dem: 0, ate: 0, ik: "haritada", hesap: 1, t: Date.now() };
    s.yaz("brenvald_ittifak_odeme", [odeme]);
    s.sunucu["POST /ittifak/kalkan"] = () => ({});
    belge.dispatchEvent(new Event("bv-sayfa-geldi"));
    await vi.advanceTimersByTimeAsync(0);
    expect([anahtarlar("kalkan"), s.oku("brenvald_kale").canta.ikalkan]).toEqual([["haritada"], undefined]);
  });

  it("is written when it has changed, and no slow answer brings back what the player has left", async () => {
    await ac();
    const { ittifakKayitKur } = await import("../ittifak-kayit");
    ittifakKayitKur();
    const degisti = vi.fn();
    vi.stubGlobal("bvIttifakDegisti", degisti);
    const iceride = { liste: [], basvuru: 0, ittifak: { kisa: "KRT", benRol: "Üye", kule: null } };
    s.sunucu["GET /ittifak"] = () => iceride;
    for (let i = 0; i < 2; i++) await window.bvIttifakEsitle!();
    expect([degisti.mock.calls.length, window.bvIttifakOku!()?.kisa]).toEqual([1, "KRT"]);

    let cevapla = (_: object) => {};
    s.sunucu["GET /ittifak"] = () => new Promise<object>((tamam) => (cevapla = tamam));
    const yavas = window.bvIttifakEsitle!();
    await vi.advanceTimersByTimeAsync(0);
    s.sunucu["GET /ittifak"] = () => ({ liste: [], basvuru: 0, ittifak: null });
    await window.bvIttifakEsitle!();
    cevapla(iceride);
    await yavas;
    expect(window.bvIttifakOku!()).toBeNull();
  });
});

describe("words", () => {
  it.each([
    ["a-1b", "A1B"],
    ["ırmak", "IRMA"],
    ["iç", "İÇ"],
    ["<>", ""],
    ["Đảo", "DAO"],
    ["Łoś", "LOS"],
    ["ＪＰＮ", "JPN"],
  ])("a short name typed as %s", async (yazilan, kisa) => {
    await ac();
    const { etiketTemizle } = await import("./ortak");
    expect(etiketTemizle(yazilan)).toBe(kisa);
  });
  it("a short name typed in another language gets no Turkish capitals", async () => {
    await ac();
    const { etiketTemizle } = await import("./ortak");
    vi.stubGlobal("BV_DIL", { kod: "id", cevir: (m: string) => m });
    vi.stubGlobal("document", { documentElement: { lang: "id" } });
    expect(etiketTemizle("Singa")).toBe("SING");
    vi.unstubAllGlobals();
  });
  it.each([
    [undefined, "—"],
    [299, "🟢 çevrimiçi"],
    [300, "5 dk önce"],
    [7200, "2 sa önce"],
    [200_000, "2 gün önce"],
  ])("seen %s s ago", async (sn, yazi) => {
    await ac();
    const { sonGoruldu } = await import("./ortak");
    expect(sonGoruldu(sn && Date.now() - 1000 * sn)).toBe(yazi);
  });
});

it("a castle in the far west finds its place in a marker's fields, too", async () => {
  await ac();
  const { savas } = await import("./savas");
  vi.stubGlobal("bvBenimKoor", () => [-8481, -47]);
  const alanlar: Record<string, { value?: string }> = { '[name="x"]': {}, '[name="y"]': {} };
  savas.eylemler!.yerim!(null!, { kap: { querySelector: (a: string) => alanlar[a] } } as never);
  expect(Object.values(alanlar).map((a) => a.value)).toEqual(["-1481", "3953"]);
  s.yaz("brenvald_konum", { x: -8481, y: -47 });
  expect(String((await import("./alanlar")).noktaAlanlari())).toContain('name="x" inputmode="text"');
});

it.each([
  ["is full", { uyeler: [{}, {}, {}] }, ["Brenvald dolu"], 0],
  ["is full, with him in it", { uyeler: [{}, {}, {}], ben: true }, [], 1],
  ["has a place left", { uyeler: [{}, {}] }, [], 1],
  ["has left", { durum: "yolda", uyeler: [{}] }, ["Bu Brenvald artık açık değil (yola çıktı ya da kapandı)"], 0],
])("who follows the call to a rally that %s hears it before he chooses an army", async (_, t, yazilar, secilen) => {
  s.sunucu["GET /toplu"] = () => ({ liste: [{ id: 7, kisi: 3, ...t }] });
  const sec = vi.fn();
  vi.stubGlobal("bvTopluKatilGercek", sec);
  await ac();
  await (await import("./toplu")).bvTopluKatilNo("7");
  expect([soylenen(), sec.mock.calls.length]).toEqual([yazilar, secilen]);
});
