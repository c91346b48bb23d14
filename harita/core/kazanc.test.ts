import { beforeEach, describe, expect, it, vi } from "vitest";
import { sahne } from "./test-ekrani";

let s: ReturnType<typeof sahne>;
const bilgi = vi.fn();
beforeEach(() => {
  vi.useFakeTimers({ shouldAdvanceTime: true }); // a page's timers end with its test
  bilgi.mockReset();
  s = sahne({ "GET /olaylar": () => ({ olaylar: [] }) });
  vi.stubGlobal("bvBilgi", bilgi);
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  s.yaz("brenvald_kale", {});
  return () => void vi.useRealTimers();
});
const kuyruk = () => (s.oku("brenvald_kazanc_bekleyen") ?? []) as { ik: string }[];

describe("a reward", () => {
  it("whose reply was lost is asked for again with the same key, by the next screen too", async () => {
    await (await s.ac()).kazancIste("yaratik", { sv: 3 });
    expect(kuyruk()).toHaveLength(1);
    const BV = await s.ac();
    s.sunucu["POST /kazanc"] = () => ({ hediye: {} });
    await Promise.all([BV.kazancBekleyen(), BV.kazancBekleyen()]);
    const [ilk, sonra, ...fazla] = s.gidenler("POST /kazanc");
    expect(sonra!.govde).toEqual({ tur: "yaratik", sv: 3, ik: ilk!.govde!.ik });
    expect([kuyruk(), fazla]).toEqual([[], []]);
  });

  it("waits when the page is left before the answer", async () => {
    s.sunucu["POST /kazanc"] = () => new Promise(() => {});
    const BV = await s.ac();
    for (const sv of [1, 2]) void BV.kazancIste("topla", { sv });
    await BV.kazancBekleyen();
    expect(kuyruk()).toHaveLength(2);
    expect(s.gidenler("POST /kazanc")).toHaveLength(2);
  });

  it("that was won before the account was there comes with it", async () => {
    localStorage.removeItem("brenvald_hesap");
    const BV = await s.ac();
    s.sunucu["POST /kazanc"] = () => ({});
    expect(await BV.kazancIste("yaratik", { sv: 3 })).toBeNull();
    expect(s.gidenler("POST /kazanc")).toHaveLength(0);
    s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
    await BV.kazancBekleyen();
    expect([s.gidenler("POST /kazanc").length, kuyruk()]).toEqual([1, []]);
  });

  it.each([
    ["Çok sık", 429, 1],
    ["Oyun şu an kaydedemiyor, biraz sonra dene", 503, 1],
    ["Hesabın donduruldu · süresiz", 403, 1],
    ["Giriş gerekli", 401, 1], // another phone has the castle: this one's player may be back
    ["Bugünkü yaratık hakkın doldu", 409, 0],
  ])("refused with '%s'", async (hata, http, kalan) => {
    s.sunucu["POST /kazanc"] = () => ({ http, hata });
    expect(await (await s.ac()).kazancIste("yaratik", { sv: 3 })).toBeNull();
    expect([kuyruk().length, bilgi.mock.calls]).toEqual([kalan, kalan ? [] : [[hata]]]);
  });

  it("waits for its player's return, but the army that was called home here digs on for his other phone", async () => {
    const hata = () => ({ http: 401, hata: "Giriş gerekli" });
    Object.assign(s.sunucu, { "POST /kazanc": hata, "POST /toplama/bitir": hata });
    const BV = await s.ac();
    await BV.toplamaBitir(4, 50, true);
    await BV.kazancIste("topla", { sv: 3 });
    expect(kuyruk()).toMatchObject([{ tur: "topla" }]);
  });

  it("of the old account waits for it while another one plays", async () => {
    s.yaz("brenvald_kazanc_bekleyen", [
      { tur: "topla", sv: 1 },
      { tur: "topla", sv: 2 },
    ]);
    s.sunucu["POST /hesap/giris"] = ({ govde }) => ({ id: Number(govde!.sifre), anahtar: "b", eposta: "b@ornek.com" });
    const BV = await s.ac();
    s.sunucu["POST /kazanc"] = async () => {
      await BV.hesapGiris("b@ornek.com", "2");
      return 500;
    };
    await BV.kazancBekleyen();
    expect([s.gidenler("POST /kazanc").length, kuyruk()]).toEqual([1, []]);
    // Then that one logs out, and so does he himself.
    for (let i = 0; i < 2; i++) {
      (await import("./baglanti")).cihaziBosalt();
      await (await s.ac()).hesapGiris("a@ornek.com", "1");
      expect(kuyruk()).toHaveLength(2);
    }
  });
});

describe("a purchase", () => {
  const satinTuket = vi.fn();
  const geldi = () =>
    (window as { bvSatinGeldi?: (u: string, j: string) => Promise<void> }).bvSatinGeldi!("elmas_e1", "j1");
  beforeEach(() => {
    satinTuket.mockReset();
    vi.stubGlobal("BrenvaldApp", { satinTuket });
  });

  it("delivered twice is announced once and consumed each time, after the gems have come", async () => {
    let yeni = true;
    s.sunucu["POST /elmas/play"] = () => ({ tamam: true, yeni });
    satinTuket.mockImplementation(() => expect(s.istekler.at(-1)!.yol).toBe("GET /olaylar"));
    await s.ac();
    await geldi();
    yeni = false;
    await geldi();
    expect([bilgi.mock.calls.length, satinTuket.mock.calls]).toEqual([1, [["j1"], ["j1"]]]);
  });

  it.each([
    ["no answer", 2, undefined],
    ["a busy server", 2, () => ({ http: 503, hata: "Biraz sonra dene" })],
    ["a foreign page, also with cookies", 3, () => "<html>"],
  ])("is asked about again after %s", async (_, kez, cevap) => {
    if (cevap) s.sunucu["POST /elmas/play"] = cevap;
    await s.ac();
    vi.useFakeTimers();
    await geldi();
    expect([satinTuket.mock.calls.length, bilgi.mock.calls.length]).toEqual([0, 1]);
    s.sunucu["POST /elmas/play"] = () => ({ tamam: true, yeni: true });
    await vi.advanceTimersByTimeAsync(120_000);
    vi.useRealTimers();
    expect([s.gidenler("POST /elmas/play").length, satinTuket.mock.calls]).toEqual([kez, [["j1"]]]);
  });

  it("is credited before its player leaves, or he hears that it is not", async () => {
    const BV = await s.ac();
    await geldi();
    expect(await BV.satinSonu()).toBe(false);
    s.sunucu["POST /elmas/play"] = () => ({ tamam: true, yeni: true });
    expect(await BV.satinSonu()).toBe(true);
    expect([s.gidenler("POST /elmas/play").at(-1)!.anahtar, satinTuket.mock.calls]).toEqual(["a", [["j1"]]]);
  });

  it("that the server refuses stays with the store", async () => {
    s.sunucu["POST /elmas/play"] = () => ({ http: 402, hata: "Olmadı" });
    await s.ac();
    await geldi();
    expect([satinTuket.mock.calls, bilgi.mock.calls]).toEqual([[], [["Olmadı"]]]);
  });

  it("that the server puts off is asked for again when the player comes back, by one page for all of them", async () => {
    vi.useFakeTimers();
    vi.stubGlobal("BrenvaldApp", { satinAl() {}, satinBekleyen: () => void geldi(), satinTuket });
    s.sunucu["POST /elmas/play"] = () => ({ http: 402, hata: "Elmas birazdan eklenecek" });
    await s.ac();
    vi.clearAllTimers(); // both pages share one window here: the last one gets what the store delivers
    await s.ac();
    const dinleyenler = vi.mocked(document.addEventListener).mock.calls as unknown as [string, () => void][];
    /** He goes to and fro between them. */
    const doner = async () => {
      for (let i = 0; i < 5; i++) for (const [olay, is] of dinleyenler) if (olay === "visibilitychange") is();
      await vi.advanceTimersByTimeAsync(10_000);
      return s.gidenler("POST /elmas/play").length;
    };
    await geldi();
    await vi.advanceTimersByTimeAsync(3_600_000);
    const sorulan = s.gidenler("POST /elmas/play").length;
    expect([await doner(), await doner()]).toEqual([sorulan + 1, sorulan + 1]);
    s.sunucu["POST /elmas/play"] = () => ({ tamam: true });
    await vi.advanceTimersByTimeAsync(3_600_000);
    await doner();
    vi.useRealTimers();
    expect([satinTuket.mock.calls, bilgi.mock.calls]).toEqual([[["j1"]], [["Elmas birazdan eklenecek"]]]);
  });
});
