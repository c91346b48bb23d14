import { beforeEach, expect, it, vi } from "vitest";
import { type Istek, sahne } from "../../core/test-ekrani";
import type { Yer } from "../dunya/kayitlar";

let s: ReturnType<typeof sahne>;
/** What the server has done, by request key. */
let yapilan: Map<unknown, object>;
beforeEach(() => {
  vi.useFakeTimers({ now: Date.UTC(2026, 5, 1, 12) });
  yapilan = new Map();
  s = sahne({
    "GET /olaylar": () => ({ olaylar: [] }),
    "GET /sefer/giden": () => ({ seferler: [], toplamalar: [] }),
    "PUT /kale": () => ({}),
  });
  s.yaz("brenvald_hesap", { id: 1, anahtar: "1" });
  s.yaz("brenvald_kale", { dem: 1000, ate: 1000 });
  return () => vi.useRealTimers();
});

/** A line that loses messages for a minute: on their way there, or on the way back. */
function hat(kayip: "" | "giden" | "gelen", ret = false) {
  const kopuk = Date.now() + 60_000;
  s.sunucu["POST /sefer"] = ({ govde, anahtar }: Istek) => {
    const kayboldu = Date.now() < kopuk && kayip;
    if (kayboldu === "giden") throw new TypeError("lost");
    const { tur } = govde!;
    const ik = `${anahtar} ${govde!.ik}`;
    if (!yapilan.has(ik) && (ret || !tur)) return { http: 400, hata: "Olmaz" };
    yapilan.set(ik, yapilan.get(ik) ?? { id: 5, sure: 60, ordu: { koc: 1000 } });
    if (kayboldu) throw new TypeError("lost");
    return yapilan.get(ik)!;
  };
}
async function harita() {
  const BV = await s.ac();
  const { M } = await import("../engine/ortak");
  M.benim = { o: [0, 0], ad: "", us: true } as Yer;
  const { masrafIade, masrafOde } = await import("./masraf");
  const { seferBaslat } = await import("./esitle");
  const { yarimKalanlar } = await import("../../shell/odenen");
  const ordu = { koc: 1000 };
  const gonder = async (tur: "saldiri" | "destek" | "yardim") => {
    expect(masrafOde(ordu)).toBe(true);
    await seferBaslat(7, tur, ordu, false, "", tur === "yardim" ? { dem: 400, ate: 0 } : {}).catch(() => {});
    masrafIade(ordu); // never twice
  };
  return { gonder, yarimKalanlar, depo: () => [BV.yukle().dem, BV.yukle().ate] };
}

it.each([
  ["an attack that is refused costs nothing", "saldiri", "", true, [1000, 1000]],
  ["support that is refused costs the lava for the road", "destek", "", true, [1000, 865]],
  ["an attack that never reached the server costs nothing", "saldiri", "giden", false, [1000, 1000]],
  ["one whose answers got lost is paid", "saldiri", "gelen", false, [1000, 865]],
  ["help is paid when it leaves", "yardim", "", false, [600, 865]],
  ["help that is refused stays at home", "yardim", "", true, [1000, 1000]],
  ["help whose answers got lost is paid once", "yardim", "gelen", false, [600, 865]],
] as const)("%s", async (_, tur, kayip, ret, kalan) => {
  hat(kayip, ret);
  const { gonder, depo } = await harita();
  const bitti = gonder(tur);
  await vi.advanceTimersByTimeAsync(90_000);
  await bitti;
  expect([depo(), yapilan.size]).toEqual([kalan, Number(!ret && kayip !== "giden")]);
});

it.each([
  ["giden", [1000, 1000]],
  ["gelen", [600, 865]],
] as const)(
  "a page that is left before the answer (%s lost): the next one learns what became of it",
  async (kayip, kalan) => {
    hat(kayip);
    void (await harita()).gonder("yardim");
    await vi.advanceTimersByTimeAsync(5000);
    vi.clearAllTimers();
    const { yarimKalanlar, depo } = await harita();
    const oldu = vi.fn();
    yarimKalanlar(oldu);
    await vi.advanceTimersByTimeAsync(90_000);
    expect([depo(), oldu.mock.calls.length]).toEqual([kalan, Number(kayip === "gelen")]);
  },
);

it("the castle books what was asked for on the map, and the map hears of it once", async () => {
  hat("gelen");
  void (await harita()).gonder("yardim");
  await vi.advanceTimersByTimeAsync(5000);
  vi.clearAllTimers();
  const { depo } = await harita();
  (await import("../../shell/odenen")).yarimOdenenler();
  await vi.advanceTimersByTimeAsync(90_000);
  expect(depo()).toEqual([600, 865]);
  const oldu = vi.fn();
  for (let i = 0; i < 2; i++) {
    (await harita()).yarimKalanlar(oldu);
    await vi.advanceTimersByTimeAsync(1000);
  }
  expect([depo(), oldu.mock.calls]).toEqual([[600, 865], [["POST /sefer", 0]]]);
});

it.each([
  "another account plays here before the answer comes: the giver pays when he is back",
  "he logs out, and another account plays here: the giver pays when he is back",
])("%s", async (ad) => {
  hat("gelen");
  void (await harita()).gonder("yardim"); // this page stays loaded behind the next ones
  await vi.advanceTimersByTimeAsync(5000);
  const kale = s.oku("brenvald_kale");
  if (ad.includes("logs out")) (await import("../../core/baglanti")).cihaziBosalt();
  for (const [id, onun, kalan] of [
    [2, { dem: 50, ate: 50 }, [50, 50]],
    [1, kale, [600, 865]],
  ] as const) {
    s.yaz("brenvald_hesap", { id, anahtar: String(id) });
    s.yaz("brenvald_kale", onun);
    const { yarimKalanlar, depo } = await harita();
    yarimKalanlar(() => {});
    await vi.advanceTimersByTimeAsync(90_000);
    expect([depo(), yapilan.size]).toEqual([kalan, 1]);
  }
});

it("help that was paid in a castle which the phone has forgotten is not paid again", async () => {
  hat("gelen");
  void (await harita()).gonder("yardim");
  await vi.advanceTimersByTimeAsync(5000);
  vi.clearAllTimers();
  const sira = Date.now() + 60_000;
  s.sunucu["GET /ben"] = () => ({ kale: { durum: { dem: 600, ate: 865 }, x: 1, y: 1, sira } });
  s.sunucu["PUT /kale"] = () => ({ eski: true, sira });
  vi.setSystemTime(Date.now() + 120_000);
  const { yarimKalanlar, depo } = await harita();
  await (await import("../../core/sakli-kale")).kaleHazir();
  yarimKalanlar(() => {});
  await vi.advanceTimersByTimeAsync(5000);
  expect(depo()).toEqual([600, 865]);
});

it("a phone that gets its account with its first army pays for it, too", async () => {
  hat("");
  localStorage.removeItem("brenvald_hesap");
  s.sunucu["POST /hesap/yeni"] = () => ({ id: 3, anahtar: "3" });
  const { gonder, depo } = await harita();
  await gonder("yardim");
  expect(depo()).toEqual([600, 865]);
});

it("who repeats a wish and finds the server busy asks on: the first request may have been done", async () => {
  hat("gelen");
  const ilk = s.sunucu["POST /sefer"]!;
  let n = 0;
  s.sunucu["POST /sefer"] = (istek: Istek) =>
    ++n > 1 && n < 9 ? { http: n % 2 ? 429 : 503, hata: "Çok sık" } : ilk(istek);
  const { gonder, depo } = await harita();
  const bitti = gonder("saldiri");
  await vi.advanceTimersByTimeAsync(200_000);
  await bitti;
  expect([depo(), yapilan.size]).toEqual([[1000, 865], 1]);
});

it("a page that stands behind the castle goes on with its wish: the castle does not call it refused meanwhile", async () => {
  hat("");
  const ilk = s.sunucu["POST /sefer"]!;
  s.sunucu["POST /sefer"] = async (istek: Istek) => {
    if (istek.govde!.tur) await new Promise((ok) => setTimeout(ok, 5000));
    return ilk(istek);
  };
  void (await harita()).gonder("saldiri");
  await vi.advanceTimersByTimeAsync(1000);
  const { depo } = await harita();
  (await import("../../shell/odenen")).yarimOdenenler();
  await vi.advanceTimersByTimeAsync(90_000);
  expect([depo(), yapilan.size]).toEqual([[1000, 865], 1]);
});

it("an army that is refused when it is asked for again stays at home, also when its first request arrives after all", async () => {
  let n = 0;
  s.sunucu["POST /sefer"] = ({ govde }: Istek) => {
    if (!n++) throw new TypeError("late");
    return govde!.vazgec ? { tamam: false } : { http: 409, hata: "Ordu hakkın dolu" };
  };
  const { gonder, depo } = await harita();
  const bitti = gonder("saldiri");
  await vi.advanceTimersByTimeAsync(5000);
  await bitti;
  expect([depo(), s.gidenler("POST /sefer").at(-1)!.govde!.vazgec]).toEqual([[1000, 1000], 1]);
});
