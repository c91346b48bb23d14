// Who may do what in an alliance, and what happens when people come and go.
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Ittifak } from "../../harita/core/sozlesme";
import { yeniDurum } from "../../harita/core/yeni-durum";
import { Deneme } from "../deneme";
import type { HazirOyuncu } from "../hesap/oyuncular";
import { BV } from "../kural";

let deneme: Deneme;
/** Time passes between two requests, or players would be told to slow down. */
const iste: Deneme["iste"] = (...istek) => {
  vi.setSystemTime(Date.now() + 60);
  return deneme.iste(...istek);
};
vi.spyOn(console, "log").mockImplementation(() => {});
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  vi.setSystemTime(Date.now() + 60_000);
  deneme = new Deneme();
  await deneme.ac();
});
afterEach(() => deneme.kapat());

interface Kisi {
  id: number;
  anahtar: string;
}
const paket = (ek: object = {}) => {
  const durum = { ...yeniDurum(), kale: 12, dem: 9e6, ate: 9e6, canta: { ikalkan: 1 }, ...ek };
  return { durum, x: null, y: null, ittifak: "", disarda: null, olayTamam: 0 };
};
async function oyuncu(): Promise<Kisi> {
  const { y } = await iste("POST /hesap/yeni");
  await iste("PUT /kale", y.anahtar, paket());
  return y;
}
const yap = async (k: Kisi, is: string, govde: object = {}) =>
  (await iste(`POST /ittifak/${is}`, k.anahtar, govde)).kod;
const hata = async (k: Kisi, is: string, govde: object = {}) =>
  (await iste(`POST /ittifak/${is}`, k.anahtar, govde)).y.hata;
const ittifaki = async (k: Kisi): Promise<Ittifak> => (await iste("GET /ittifak", k.anahtar)).y.ittifak;

/** An alliance with a member of each rank, lowest first. */
async function rutbeliler(kisa = "ABC"): Promise<Kisi[]> {
  const lider = await oyuncu();
  await yap(lider, "kur", { ad: `İttifak ${kisa}`, kisa });
  const { id } = await ittifaki(lider);
  const uyeler: Kisi[] = [];
  for (const rol of BV.IK_ROL.slice(0, 4)) {
    const k = await oyuncu();
    await yap(k, "katil", { id });
    await yap(lider, "rol", { hesapId: k.id, rol });
    uyeler.push(k);
  }
  return [...uyeler, lider];
}

test("each right begins at its rank, and ends with the membership", async () => {
  const uyeler = await rutbeliler();
  const [giden] = [await oyuncu()];
  await yap(giden, "katil", { id: (await ittifaki(uyeler[0]!)).id });
  await yap(giden, "ayril");
  const disarida = await oyuncu();
  const HAKLAR: [is: string, enAz: number, govde: object][] = [
    ["isaret", 3, { x: 900, y: 500, tur: "topla", yazi: "" }],
    ["isaret-sil", 3, { id: 0 }],
    ["duyuru", 4, { yazi: "Selam" }],
    ["tek", 4, { k: "sal" }],
    ["iliski", 4, { kisa: "YOK", tur: "dost" }],
    ["basvuru", 4, { hesapId: 1, kabul: true }],
    ["kule", 4, paket({ dem: 0 })],
    ["kule-tasi", 4, {}],
    ["kalkan", 4, paket()],
    ["at", 4, { hesapId: 0 }],
    ["rol", 4, { hesapId: 0, rol: "Üye" }],
    ["magaza-al", 4, { k: "ikalkan" }],
    ["ses/mod", 4, { koltuk: 15 }],
    ["ayar", 5, { minSv: 2 }],
    ["amblem", 5, { amblem: "a02" }],
    ["ad", 5, { ad: "Başka Ad", kisa: "XYZ" }],
    ["devret", 5, { hesapId: 0 }],
  ];
  for (const [is, enAz, govde] of HAKLAR) {
    const olur = await Promise.all(uyeler.map(async (k) => (await yap(k, is, govde)) !== 403));
    expect([is, ...olur]).toEqual([is, ...[1, 2, 3, 4, 5].map((r) => r >= enAz)]);
    for (const k of [giden, disarida]) expect([403, 409], is).toContain(await yap(k, is, govde));
  }
  for (const uye of uyeler.slice(0, 4)) expect(await yap(uye, "dagit")).toBe(403);
  for (const is of ["bagis", "ambar"]) expect(await yap(giden, is, { ...paket(), dem: 100_000, ate: 0 })).toBe(409);
  expect((await iste("GET /ittifak/ses", giden.anahtar)).kod).toBe(403);
});

test("over members decides only who stands higher", async () => {
  const uyeler = await rutbeliler();
  const [r1, r2, r3, r4, lider] = uyeler as [Kisi, Kisi, Kisi, Kisi, Kisi];
  const ustu = (i: number, j: number) => i >= 3 && i > j;
  for (const [i, ben] of uyeler.entries())
    for (const [j, o] of uyeler.entries()) {
      const rol = BV.IK_ROL[Math.min(j, 3)];
      expect([i, j, await yap(ben, "rol", { hesapId: o.id, rol })]).toEqual([i, j, ustu(i, j) ? 200 : 403]);
      if (!ustu(i, j)) expect([i, j, await yap(ben, "at", { hesapId: o.id })]).toEqual([i, j, 403]);
      const sustur = await yap(ben, "ses/yonet", { hedef: o.id, is: "sustur" });
      expect([i, j, sustur]).toEqual([i, j, ustu(i, j) ? 200 : 403]);
    }
  expect(await yap(r4, "rol", { hesapId: r1.id, rol: "Yardımcı" })).toBe(403);
  expect(await yap(lider, "rol", { hesapId: r1.id, rol: "Kurucu" })).toBe(400);
  expect(await yap(r4, "at", { hesapId: r3.id })).toBe(200);
  expect(await hata(r4, "at", { hesapId: r3.id })).toBe("Üye bulunamadı");
  expect((await iste("GET /olaylar", r3.anahtar)).y.olaylar.at(-1).posta.baslik).toContain("atıldın");
  expect(await yap(lider, "devret", { hesapId: r2.id })).toBe(200);
  expect([(await ittifaki(lider)).benRol, (await ittifaki(r2)).benRol]).toEqual(["Yardımcı", "Kurucu"]);
});

test("a player has one application; who led is followed by the next in rank, and after the last one nothing is left", async () => {
  const uyeler = await rutbeliler("ABC");
  const [r1, , , r4, lider] = uyeler as [Kisi, Kisi, Kisi, Kisi, Kisi];
  const baska = (await rutbeliler("DEF"))[4]!;
  for (const k of [lider, baska]) await yap(k, "ayar", { onayli: true });
  const aday = await oyuncu();
  const [abc, def] = [(await ittifaki(lider)).id, (await ittifaki(baska)).id];
  for (const id of [abc, def]) expect(await yap(aday, "katil", { id })).toBe(200);
  expect((await iste("GET /ittifak", aday.anahtar)).y.basvuru).toBe(def);
  expect(await hata(lider, "basvuru", { hesapId: aday.id, kabul: true })).toBe("Başvuru geri alınmış");
  expect(await yap(baska, "basvuru", { hesapId: aday.id, kabul: true })).toBe(200);
  expect(await hata(lider, "basvuru", { hesapId: aday.id, kabul: true })).toContain("başka bir ittifaka girmiş");

  expect(await hata(lider, "ayril")).toBe("Lider ayrılamaz");
  await iste("PUT /kale", r4.anahtar, { ...paket(), x: 1200, y: 500 });
  expect(await yap(r4, "kule", paket())).toBe(200);
  await iste("POST /sohbet", r1.anahtar, { kanal: "ittifak", yazi: "Merhaba" });
  await yap(baska, "iliski", { kisa: "ABC", tur: "savas" });
  await iste("POST /hesap/sil", lider.anahtar, { onay: "SIL" });
  expect((await ittifaki(r4)).benRol).toBe("Kurucu");
  for (const k of uyeler.slice(0, 3)) expect(await yap(k, "ayril")).toBe(200);
  await iste("POST /hesap/sil", r4.anahtar, { onay: "SIL" });
  const { liste } = (await iste("GET /ittifak", r1.anahtar)).y;
  expect(liste.map((i: { kisa: string }) => i.kisa)).toEqual(["DEF"]);
  expect((await iste("GET /harita/kuleler")).y.kuleler).toEqual([]);
  expect((await iste("GET /ittifak/iliski", baska.anahtar)).y.liste).toEqual([]);
  expect(await yap(r1, "kur", { ad: "İttifak ABC", kisa: "ABC" })).toBe(200);
  expect((await iste("GET /sohbet", r1.anahtar)).y.ittifak).toEqual([]);
});

test("an alliance that keeps its name does not pay for it", async () => {
  const lider = (await rutbeliler()).at(-1)!;
  const adlar = ["İttifak ABC", "Başka Ad"].map((ad) => hata(lider, "ad", { ad, kisa: "ABC" }));
  expect(await Promise.all(adlar)).toEqual([undefined, "Hazine yetmiyor"]);
});

test("who has stopped playing does not follow the leader", async () => {
  const [, , r3, , lider] = (await rutbeliler()) as [Kisi, Kisi, Kisi, Kisi, Kisi];
  vi.setSystemTime(Date.now() + 15 * 86_400_000);
  await ittifaki(r3);
  await iste("POST /hesap/sil", lider.anahtar, { onay: "SIL" });
  expect((await ittifaki(r3)).benRol).toBe("Kurucu");
});

test("what a phone pays itself is enough for one tap of two, and a repeated tap counts once", async () => {
  const [, , , r4] = (await rutbeliler()) as [Kisi, Kisi, Kisi, Kisi];
  const bagis = { ...paket({ dem: 1_500_000 }), dem: 1_000_000, ate: 0 };
  const ikisi = await Promise.all(
    [1, 2].map((n) => iste("POST /ittifak/bagis", r4.anahtar, { ...bagis, ik: `bagis-${n}` })),
  );
  expect(ikisi.map(({ kod }) => kod).sort()).toEqual([200, 402]);
  const ik = ikisi[0]!.kod === 200 ? "bagis-1" : "bagis-2";
  expect((await iste("POST /ittifak/bagis", r4.anahtar, { ...bagis, ik })).y).toMatchObject({ puan: 1000 });
  expect(await ittifaki(r4)).toMatchObject({ hazine: 1000, xp: 1000, benPuan: 1000, bugunBagis: 1_000_000 });
  // The phone knows of the first one now, and has taken the iron.
  const olayTamam = (await iste("GET /olaylar", r4.anahtar)).y.olaylar.at(-1).id;
  const sonra = { ...paket({ dem: 1_000_000 }), olayTamam, dem: 1_000_000, ate: 0 };
  expect((await iste("POST /ittifak/bagis", r4.anahtar, sonra)).y).toMatchObject({ yukseldi: true, sv: 2 });
  for (const [bekleyen, kod] of [
    [{ ikalkan: 0 }, 409],
    [{ ikalkan: 1 }, 200],
  ] as const) {
    await iste("PUT /kale", r4.anahtar, { ...paket(), x: 1200, y: 500 });
    await yap(r4, "kule", paket());
    expect(await yap(r4, "kalkan", paket({ canta: bekleyen }))).toBe(kod);
  }
});

test("everybody reads the same of a siege, and hears of armies on their way to the others", async () => {
  vi.useRealTimers();
  const [r1, , , r4] = (await rutbeliler()) as [Kisi, Kisi, Kisi, Kisi];
  const dusman = await deneme.oyuncu(); // whose army can be that large
  await yap(dusman, "ayril");
  // So far in the east nobody else gets a place.
  const yerler: [Kisi, number][] = [
    [r1, 3180],
    [r4, 3240],
    [dusman, 3300],
  ];
  const suru = { koc: 5000 };
  for (const [k, x] of yerler) await iste("PUT /kale", k.anahtar, { ...paket({ suru }), x, y: 500 });
  expect(await yap(r4, "kule", paket())).toBe(200);
  const sefer = (govde: object) =>
    iste("POST /sefer", dusman.anahtar, { ...paket({ suru }), ordu: { koc: 900 }, dostlu: false, koor: "", ...govde });
  await sefer({ tur: "saldiri", hedefId: r1.id });
  const tehdit = async (k: Kisi) => (await iste("GET /ittifak/tehdit", k.anahtar)).y.liste;
  await vi.waitFor(async () =>
    expect(await tehdit(r4)).toMatchObject([{ tur: "saldiri", x: 10180, y: 4500, sx: 10300 }]),
  );
  expect(await tehdit(r1)).toEqual([]);

  process.env.HIZLI = "1000";
  await sefer({ tur: "kule", kule: "ABC", hedefId: 0 });
  const figurler = async () => {
    const [harita] = (await iste("GET /harita/kuleler")).y.kuleler;
    const { kule, kusatan } = await ittifaki(r1);
    return [harita, { ...kule, isgal: kusatan.reduce((n, k) => n + k.n, 0) }].map((k) => [
      k.can,
      k.canMax,
      k.yikim,
      k.isgal,
    ]);
  };
  await vi.waitFor(async () => expect((await figurler())[0]![2]).toBe(true), { timeout: 5000 });
  const [harita, pencere] = await figurler();
  expect(pencere![0]).toBeCloseTo(harita![0] as number, -4);
  expect(pencere!.slice(1)).toEqual(harita!.slice(1));
  expect(await hata(r4, "kalkan", paket())).toBe("Kuşatma varken kalkan açılmaz");
  expect(await hata(r4, "kule-tasi")).toBe("Kuşatma varken taşınmaz");

  await yap(dusman, "kur", { ad: "Barış", kisa: "BRS" });
  await yap(r4, "iliski", { kisa: "BRS", tur: "dost" });
  expect((await ittifaki(r1)).kusatan).toMatchObject([{ itt: "BRS", n: 900 }]);
  await yap(dusman, "iliski", { kisa: "ABC", tur: "dost" });
  expect(await ittifaki(r1)).toMatchObject({ kusatan: [], kule: { yikim: false } });
  expect((await deneme.olaylar(dusman.anahtar)).at(-1)).toMatchObject({ tip: "kuleBirlik", bitti: true });
});

test("whoever attacks is without every alliance's shield that is up, in whatever order he joins and leaves them", async () => {
  const [ilk, ikinci, kurban, ...uyeler] = await Promise.all(Array.from({ length: 10 }, () => deneme.oyuncu()));
  const kur = async (k: HazirOyuncu, ad: string, kisa: string) => {
    await yap(k, "kur", { ad, kisa });
    for (const is of ["kule", "kalkan"]) expect(await yap(k, is, paket())).toBe(200);
    return { id: (await ittifaki(k)).id };
  };
  const A = await kur(ilk!, "Kalkan", "KLK");
  vi.setSystemTime(Date.now() + 60_000);
  const B = await kur(ikinci!, "Komşu", "KMS");
  const korunur = async (yol: string) => {
    const k = uyeler.pop()!;
    const sefer = { ...paket(k.kale.durum!), tur: "saldiri", hedefId: kurban!.id, ordu: { koc: 9 } };
    for (const is of yol) {
      if (is === "s") expect((await iste("POST /sefer", k.anahtar, sefer)).kod).toBe(200);
      else expect(await yap(k, is === "-" ? "ayril" : "katil", is === "A" ? A : B)).toBe(200);
    }
    return (await ittifaki(k)).korumam;
  };
  // A letter joins that alliance, "-" leaves it, "s" attacks.
  expect(await korunur("A-B-A")).toBe(true);
  for (const yol of ["As", "A-sA", "As-A", "A-Bs-A", "B-As-B", "A-B-As-B"]) expect(await korunur(yol), yol).toBe(false);
});

test("nobody fights his own support: it goes home when its host is no ally any more", async () => {
  vi.useRealTimers();
  process.env.HIZLI = "1000";
  // Their armies can be that large.
  const [lider, uye, komsu] = [await deneme.oyuncu(), await deneme.oyuncu(), await deneme.oyuncu()];
  await yap(lider, "kur", { ad: "Fener", kisa: "FNR" });
  await yap(uye, "katil", { id: (await ittifaki(lider)).id });
  await yap(komsu, "kur", { ad: "Liman", kisa: "LİM" });
  await yap(lider, "iliski", { kisa: "LIM", tur: "dost" }); // from a keyboard without İ
  await yap(komsu, "iliski", { kisa: "FNR", tur: "dost" });
  const misafir = async () => (await iste("GET /destek", lider.anahtar)).y.gelen;
  const basliklar = async (k: Kisi) => (await deneme.olaylar(k.anahtar)).map((o) => o.posta?.baslik);
  for (const k of [uye, komsu]) {
    const sefer = { tur: "destek", hedefId: lider.id, ordu: { koc: 900 }, dostlu: false, koor: "" };
    expect((await iste("POST /sefer", k.anahtar, { ...paket(k.kale.durum!), ...sefer })).kod).toBe(200);
  }
  await vi.waitFor(async () => expect(await misafir()).toHaveLength(2), { timeout: 5000 });
  await yap(lider, "iliski", { kisa: "LİM", tur: "yok" });
  expect(await misafir()).toMatchObject([{ n: 900 }]);
  expect(await basliklar(komsu)).toContain("🛡 Desteğin dönüyor");
  await yap(lider, "at", { hesapId: uye.id });
  expect(await misafir()).toEqual([]);
  expect(await basliklar(uye)).toContain("🛡 Desteğin dönüyor");
});
