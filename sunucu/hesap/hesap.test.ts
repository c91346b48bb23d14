// An account stays its owner's: strangers cannot keep him out, and nobody changes the way in behind his back.
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { kodlar, tabloOku } from "../../araclar/dil/tablo.mjs";
import { Deneme, paket } from "../deneme";
import { Dunya } from "../dunya";
import { evdekiler } from "../savas/evde";
import { DK } from "../yol";
import { epostaGonder } from "./eposta";
import { epostaYazilari } from "./eposta-yazilari";
import { kodKullan, kodKur } from "./kod";
import { sifrele } from "./sifre";

const deneme = new Deneme();
const { iste, oyuncu } = deneme;
const posta = vi.spyOn(console, "log").mockImplementation(() => {});
beforeAll(deneme.ac);
beforeEach(() => void posta.mockClear());
afterAll(deneme.kapat);
/** What was mailed to an address. */
const gelen = (eposta: string): string[] =>
  posta.mock.calls.map(([m]) => String(m)).filter((m) => m.startsWith(`E-posta yerine: ${eposta} `));
const kodu = (eposta: string): string => /^\d{6}$/m.exec(gelen(eposta).at(-1)!)![0];

test("a stranger who asks for codes and guesses at them does not lock the owner out", async () => {
  const { eposta } = await oyuncu();
  const iste1 = (adres: string) => iste("POST /hesap/sifre-iste", undefined, { eposta }, undefined, adres);
  const dene = (adres: string, kod: string) =>
    iste("POST /hesap/sifre-yeni", undefined, { eposta, kod, sifre: "yepyeni" }, undefined, adres);
  await iste1("10.0.0.1");
  const kod = kodu(eposta);
  for (let i = 0; i < 4; i++) expect((await iste1("10.6.6.6")).kod).toBe(200);
  expect(gelen(eposta), "no more mails, but the code that he may have can be typed").toHaveLength(4);
  for (let i = 0; i < 5; i++) expect((await dene(`10.6.6.6:${4000 + i}`, "x")).y.hata).toBe("Kod yanlış");
  expect((await iste1("10.6.6.6")).kod).toBe(429);
  expect((await dene("10.6.6.6", kod)).y.hata, "he has used up his guesses").toBe("Kodun süresi doldu");
  expect((await iste1("10.0.0.1")).kod).toBe(200);
  expect((await dene("10.0.0.1", kod)).y).toEqual({ tamam: true });
});

test("a stranger who goes on asking for codes all day does not keep the owner's mails from him", async () => {
  const { eposta } = await oyuncu();
  const sor = (adres: string) => iste("POST /hesap/sifre-iste", undefined, { eposta }, undefined, adres);
  vi.useFakeTimers({ toFake: ["Date"] });
  for (let i = 0; i < 12; i++) {
    await sor(`10.6.6.${i % 2}`);
    vi.setSystemTime(Date.now() + 11 * DK);
  }
  posta.mockClear();
  await sor("10.0.0.1");
  vi.useRealTimers();
  expect(gelen(eposta)).toHaveLength(1);
});

test("many addresses find no code: those of one line count as one, and all together have an hour's guesses", async () => {
  const { eposta } = await oyuncu();
  await iste("POST /hesap/sifre-iste", undefined, { eposta });
  const dene = async (i: number) => {
    const govde = { eposta, kod: "x", sifre: "yepyeni" };
    return (await iste("POST /hesap/sifre-yeni", undefined, govde, undefined, `2001:db8:7:${i}::1`)).y.hata;
  };
  for (let i = 1; i < 6; i++) expect(await dene(i)).toBe("Kod yanlış");
  expect(await dene(6)).toBe("Kodun süresi doldu");

  const dunya = { kodlar: new Map() } as unknown as Dunya;
  let bakilan = 0;
  const dolas = () => {
    for (let i = 0; i < 5000; i++) {
      kodKur(dunya, "sifre|biri", String(i), { eposta: "biri" });
      if (kodKullan(dunya, "sifre|biri", String(i), "x") === "Kod yanlış") bakilan++;
    }
  };
  expect(dolas).toThrow("Çok sık");
  expect(bakilan).toBeLessThan(1000);
});

test("who asks for many codes keeps none from the neighbours to whom his provider gives networks like his", async () => {
  const sor = async (i: number, ag: string) =>
    (await iste("POST /hesap/sifre-iste", undefined, { eposta: `k${i}@ornek.test` }, undefined, `2001:db8:9:${ag}::1`))
      .kod;
  for (let i = 0; i < 20; i++) await sor(i, "a");
  expect([await sor(20, "a"), await sor(21, "b")]).toEqual([429, 200]);
});

test("the address that an account had until now hears of each change", async () => {
  const { anahtar, eposta: eski } = await oyuncu();
  await iste("POST /hesap/bagla", anahtar, { eposta: eski, sifre: "yepyeni" });
  expect(gelen(eski)).toEqual([expect.stringContaining("hesabının şifresi değişti")]);
  const yeni = "yeni@ornek.test";
  await iste("POST /hesap/bagla", anahtar, { eposta: yeni, sifre: "yepyeni" });
  expect((await iste("POST /hesap/dogrula", anahtar, { kod: kodu(yeni) })).y.tamam).toBe(true);
  expect(gelen(eski).at(-1)).toContain("hesabının e-posta adresi değişti");
  await iste("POST /hesap/sifre-iste", undefined, { eposta: yeni });
  await iste("POST /hesap/sifre-yeni", undefined, { eposta: yeni, kod: kodu(yeni), sifre: "gizli-2" });
  expect(gelen(yeni).at(-1)).toContain("hesabının şifresi değişti");
});

test("a castle that was registered with Google opens with that account, on each phone", async () => {
  const { anahtar, id } = (await iste("POST /hesap/yeni")).y;
  const google = async (kim: string, ad: string) =>
    (await iste("POST /hesap/google", kim, { idToken: `test:${ad}@ornek.test` })).y;
  const yok = { hata: "Böyle bir hesap yok" };
  expect((await iste("POST /hesap/google", anahtar, { idToken: "test:kardesi@ornek.test", giris: true })).y).toEqual(
    yok,
  );
  expect(await google(anahtar, "sahibi")).toEqual({ eposta: "sahibi@ornek.test" });
  expect(await google(anahtar, "kardesi"), "whose castle is registered only logs in").toEqual(yok);
  const baska = (await iste("POST /hesap/yeni")).y.anahtar;
  const acik = async () => (await iste("GET /ben", anahtar)).kod;
  expect((await iste("POST /hesap/google", baska, { idToken: "test:sahibi@ornek.test", sor: 1 })).y).toEqual({
    durum: "giris",
  });
  expect(await acik(), "who is only asked throws nobody out").toBe(200);
  expect((await google(baska, "sahibi")).id).toBe(id);
  expect(await acik()).toBe(401);
  expect(await google(anahtar, "kardesi"), "nor is it bound from a phone that has lost it").toEqual(yok);
  expect((await google(anahtar, "sahibi")).id, "and back on his first phone").toBe(id);
});

test("who asks for his code too often gets no more mails, but can use the one that he has", async () => {
  const { anahtar } = (await iste("POST /hesap/yeni")).y;
  const bagla = (eposta: string) => iste("POST /hesap/bagla", anahtar, { eposta, sifre: "gizli-1" });
  const eposta = "kucuk-telefon@ornek.test";
  for (let i = 0; i < 4; i++) expect((await bagla(eposta)).y).toEqual({ dogrulama: true });
  expect(gelen(eposta)).toHaveLength(3);
  expect((await bagla("baska@ornek.test")).kod).toBe(429);
  expect((await iste("POST /hesap/dogrula", anahtar, { kod: kodu(eposta) })).y.tamam).toBe(true);
});

test.each([
  ["refuses for a moment goes again", 0, 2],
  ["cannot take, because its machine is off, goes again", 10_600, 2],
  ["may have taken, and answers too late, does not", 20_000, 1],
])("a mail that its service %s", async (_, ms, kez) => {
  vi.stubEnv("EPOSTA", "http://posta.ornek.test");
  vi.useFakeTimers({ toFake: ["setTimeout", "Date"] });
  vi.spyOn(console, "error").mockImplementation(() => {});
  const servis = vi.spyOn(globalThis, "fetch").mockResolvedValue(new Response());
  servis.mockImplementationOnce(async () => {
    vi.setSystemTime(Date.now() + ms);
    return new Response(null, { status: 503 });
  });
  epostaGonder("biri@ornek.test", "Kod", "123456");
  await vi.advanceTimersByTimeAsync(10 * DK);
  expect(servis).toHaveBeenCalledTimes(kez);
  servis.mockRestore();
  vi.mocked(console.error).mockRestore();
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

test("an address belongs to whoever showed first that it is his", async () => {
  const eposta = "ikimiz@ornek.test";
  const kisiler = [(await iste("POST /hesap/yeni")).y.anahtar, (await iste("POST /hesap/yeni")).y.anahtar];
  const kodlar: string[] = [];
  for (const anahtar of kisiler) {
    await iste("POST /hesap/bagla", anahtar, { eposta, sifre: "gizli-1" });
    kodlar.push(kodu(eposta));
  }
  const dogrula = (i: number) => iste("POST /hesap/dogrula", kisiler[i], { kod: kodlar[i] });
  expect([(await dogrula(0)).kod, (await dogrula(1)).kod]).toEqual([200, 409]);
});

const DILLER = ["tr", ...kodlar()];
test.each(DILLER)("who plays in %s gets his mails in the words that the game has there", async (dil) => {
  const tablo = new Map(tabloOku(dil) as [string, string][]);
  const sade = (metin: string) => metin.toLowerCase().replaceAll("ال", ""); // without the article, which Arabic joins on
  const sozuyle = (k: string) => expect.stringContaining(sade(tablo.get(k) ?? k));
  const [{ anahtar, eposta }, baska] = [await oyuncu(), await oyuncu()];
  await deneme.al("/hesap/bagla", {
    method: "POST",
    headers: { authorization: `Bearer ${anahtar}`, "x-bv-dil": dil },
    body: JSON.stringify({ eposta: baska.eposta, sifre: "gizli-1" }),
  });
  expect(gelen(baska.eposta).map(sade)).toEqual([sozuyle("Hesabım var")]);
  await iste("POST /hesap/sifre-iste", undefined, { eposta }, undefined, dil);
  await iste("POST /hesap/sifre-yeni", undefined, { eposta, kod: kodu(eposta), sifre: "gizli-2" });
  expect(gelen(eposta).map(sade)).toEqual([sozuyle("Şifre"), sozuyle("Şifre")]);
});
test("no language borrows the text of a mail from another", () => {
  const yazilar = DILLER.flatMap((dil) => Object.values(epostaYazilari(dil)).flat());
  expect(yazilar.filter((y, i) => yazilar.indexOf(y) < i)).toEqual([]);
});

test("right passwords are not counted, guesses run out: neighbours behind one address log in all evening", async () => {
  const { eposta, sifre } = await oyuncu();
  const giris = async (s: string) =>
    (await iste("POST /hesap/giris", undefined, { eposta, sifre: s }, "", "10.9.8.7")).kod;
  const hepsi = async (n: number, s: string) => new Set(await Promise.all(Array.from({ length: n }, () => giris(s))));
  for (let i = 0; i < 3; i++) expect(await hepsi(9, sifre)).toEqual(new Set([200]));
  expect(await hepsi(10, "yanlış")).toEqual(new Set([401]));
  expect(await hepsi(2, sifre)).toEqual(new Set([429]));

  const agdan = async (i: number) =>
    (await iste("POST /hesap/giris", undefined, { eposta, sifre: "x" }, "", `2001:db8:5:${i}::1`)).kod;
  for (let i = 0; i < 10; i++) await agdan(i);
  expect(await agdan(10), "one line, whose networks guess in turn").toBe(429);
});

test("whoever leaves a phone has the soldiers at home that only it knew to be in a camp", async () => {
  const baska = await oyuncu();
  const { eposta, sifre } = baska;
  const yollar: [yol: string, govde: object, evde: boolean][] = [
    ["GET /ben", {}, false],
    ["POST /hesap/cikis", {}, true],
    ["POST /hesap/giris", { eposta, sifre }, true],
    ["POST /hesap/google", { idToken: `test:${eposta}` }, true],
  ];
  const idler: number[] = [];
  for (const [yol, govde] of yollar) {
    const o = await oyuncu();
    await iste("PUT /kale", o.anahtar, paket(o, { yerel: [{ ordu: { koc: 500 } }] }));
    expect((await iste(yol, o.anahtar, yol.startsWith("GET") ? undefined : govde)).kod).toBe(200);
    idler.push(o.id);
  }
  await deneme.kapat();
  const dunya = new Dunya(deneme.dosya, true);
  const evde = idler.map((id) => evdekiler(dunya, dunya.oyuncular.get(id)!).koc);
  dunya.kapat();
  await deneme.ac();
  expect(evde).toEqual(yollar.map(([, , hepsi]) => (hepsi ? 14_200 : 13_700)));
});

test("who logs in does not wait until a machine elsewhere has registered all its guests", async () => {
  const biten: string[] = [];
  const gelen = [...Array<string>(20).fill("10.6.6.6"), "10.0.0.1"];
  await Promise.all(gelen.map((adres) => sifrele("gizli-1", adres).then(() => biten.push(adres))));
  expect(biten.indexOf("10.0.0.1")).toBeLessThan(6);
});
