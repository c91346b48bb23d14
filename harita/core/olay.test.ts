import { beforeEach, expect, it, vi } from "vitest";
import { sahne } from "./test-ekrani";

let s: ReturnType<typeof sahne>;
let olaylar: object[] | undefined;
beforeEach(() => {
  olaylar = [];
  s = sahne({ "PUT /kale": () => ({}), "POST /tani": () => ({}), "GET /olaylar": () => ({ olaylar }) });
  s.yaz("brenvald_hesap", { id: 1, anahtar: "a" });
  const tuzakQ = [1, 2].map((bitis) => ({ i: `${bitis}`, k: "ok", n: 4, bitis }));
  s.yaz("brenvald_kale", { elmas: 10, dem: 300, tuzak: { ok: 5 }, tuzakQ, canta: {} });
});
const elmas = (id: number, n: number, ek = {}) => ({ id, tip: "odul", delta: { elmas: n }, ...ek });

it("applies each event once, in the order of their ids, and tells the server", async () => {
  const BV = await s.ac();
  olaylar = [elmas(7, -100), elmas(5, 20), elmas(6, 30)];
  expect((await Promise.all([BV.olayCek(), BV.olayCek()])).map((o) => o.length)).toEqual([3, 0]);
  expect(s.oku("brenvald_kale").elmas).toBe(0);
  await BV.sunucuyaYaz(true);
  expect(s.gidenler("PUT /kale")[0]!.govde!.olayTamam).toBe(7);
});

it("leaves a broken event out and goes on", async () => {
  const BV = await s.ac();
  olaylar = [
    elmas(1, 5),
    { id: 2, tip: "bozuk", delta: { elmas: 1000, dk: null, urun: 5, telafi: 1 }, posta: 3 },
    elmas(3, 5),
  ];
  const asil = BV.olayUygula;
  BV.olayUygula = (d, o) => {
    const sonuc = asil(d, o);
    if (o.id === 2) throw new Error("beklenmeyen alan");
    return sonuc;
  };
  await BV.olayCek();
  expect([s.oku("brenvald_kale").elmas, s.oku("brenvald_olay")]).toEqual([20, 3]);
  expect(s.gidenler("POST /tani")).toHaveLength(1);
});

it("leaves events and rights alone when something else answers", async () => {
  s.yaz("brenvald_yonetici", "1");
  olaylar = undefined;
  const BV = await s.ac();
  expect(await BV.olayCek()).toEqual([]);
  expect(BV.yoneticiMi()).toBe(true);
});

it("leaves the events to the page in front while the phone app hides this one", async () => {
  const BV = await s.ac();
  olaylar = [elmas(1, 5)];
  vi.stubGlobal("BV_GIZLI", true);
  expect(await BV.olayCek()).toEqual([]);
  vi.stubGlobal("BV_GIZLI", false);
  expect(await BV.olayCek()).toHaveLength(1);
});

it("leaves them to the window that is played on while this one is hidden", async () => {
  let calan = (_: Error) => {};
  const request = (_: string, { steal }: LockOptions, al: () => unknown) => {
    if (!steal) return new Promise(() => {});
    al();
    return new Promise((_, olmadi) => {
      calan = olmadi;
    });
  };
  vi.stubGlobal("navigator", { locks: { request } });
  const BV = await s.ac();
  olaylar = [elmas(1, 5)];
  calan(new DOMException("stolen", "AbortError"));
  await new Promise((ok) => setTimeout(ok));
  Object.assign(document, { hidden: true });
  expect(await BV.olayCek()).toEqual([]);
  Object.assign(document, { hidden: false });
  expect(await BV.olayCek()).toHaveLength(1);
  vi.stubGlobal("navigator", undefined);
});

it("waits for the result of a march, and knows those that another screen saw", async () => {
  let BV = await s.ac();
  olaylar = [
    elmas(1, 5, { sefer: 40, posta: { baslik: "Zafer", govde: "", tur: "zafer", veri: { satir: [1], A: 5 } } }),
  ];
  expect((await BV.olayBekle(40)).id).toBe(1);
  BV = await s.ac();
  expect((await BV.olayBekle(40)).posta!.veri).toEqual({ satir: [1] });
  expect(s.gidenler("GET /olaylar")).toHaveLength(1);
  await expect(BV.olayBekle(41, -1)).rejects.toThrow("Sunucudan sonuç gelmedi");
});

it.each([
  ["takes no more than there is", { dem: -500 }, { dem: 0 }],
  ["breaks half of the traps, half of these for good", { tuzakOran: 0.5 }, { tuzak: { ok: 5 }, tuzakHasar: { ok: 2 } }],
  ["gives a limited number of known items", { urun: { hiz: 5000, yokboyle: 1 } }, { canta: { hiz: 1000 } }],
  ["gives a limited number of books", { dk: { dk1: 50, x: 1 } }, { canta: { dk1: 20 } }],
  [
    "remembers a battle's dead, and counts them for the profile",
    { suru: { koc: -100, at: 50 }, yarali: { koc: 70 } },
    { yarali: { koc: 70 }, sonKayip: { birlik: { koc: 30 } }, ist: { yarali: 70, olen: 30 } },
  ],
  ["counts a battle by the field's presence", { zafer: false }, { ist: { zafer: 0, yenilgi: 1 } }],
])("an event %s", async (_, delta, sonuc) => {
  const BV = await s.ac();
  const d = BV.olayUygula(BV.yukle(), { id: 1, tip: "x", delta } as never);
  expect(d).toMatchObject(sonuc);
  if ("canta" in sonuc) expect(d.canta).toEqual(sonuc.canta);
});

it("remembers the greatest castle that fell, not who fell before the own one", async () => {
  const BV = await s.ac();
  const d = BV.yukle();
  for (const [tip, sv] of [["saldiri", 6] as const, ["savunma", 9] as const])
    BV.olayUygula(d, {
      id: 1,
      tip,
      delta: { zafer: true },
      posta: { baslik: "", govde: "", tur: "zafer", veri: { sv } },
    });
  expect(d.ist).toMatchObject({ zafer: 2, enSv: 6 });
});

it("keeps a new version's item for its first page", async () => {
  const BV = await s.ac();
  BV.kaydet(BV.olayUygula(BV.yukle(), { id: 1, tip: "hediye", delta: { urun: { yeni: 3 } } } as never));
  expect(BV.yukle().canta.yeni).toBeUndefined();
  BV.URUN.push({ ...BV.URUN[0]!, k: "yeni" });
  for (let i = 0; i < 2; i++) {
    expect(BV.yukle().canta.yeni).toBe(3);
    BV.kaydet(BV.yukle());
  }
});

it("opens a compensation chest once and cleans a new name", async () => {
  const BV = await s.ac();
  const d = BV.yukle();
  for (const i of [4, 4, 5]) BV.olayUygula(d, { id: i, tip: "odul", delta: { telafi: { i, dem: 1, ate: 2, hiz: 3 } } });
  expect(d.canta).toEqual({ telafi: 2, hiz: 6 });
  for (const ad of ["  <b>Ak   Kale</b> ", "<>"]) BV.olayUygula(d, { id: 1, tip: "isim", ad });
  expect(d.kaleAd).toBe("bAk Kale/b");
});
