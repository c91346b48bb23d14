import { mkdtempSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { exportJWK, exportPKCS8, generateKeyPair, type JWTPayload, jwtVerify, SignJWT } from "jose";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import type { Olay } from "../../harita/core/sozlesme";
import { uyu } from "../../harita/core/yardimci";
import { Deneme } from "../deneme";
import { Dunya } from "../dunya";
import type { KayitK } from "../tipler";
import { DK } from "../yol";

const deneme = new Deneme();
const { iste, oyuncu } = deneme;
const [google, baskasi] = await Promise.all([1, 2].map(() => generateKeyPair("RS256", { extractable: true })));
const ALISLAR: Record<string, { purchaseState: number; consumptionState?: number; orderId: string }> = {
  odendi: { purchaseState: 0, orderId: "GPA.1234-5678" },
  bekliyor: { purchaseState: 2, orderId: "GPA.9999" },
  tuketildi: { purchaseState: 0, consumptionState: 1, orderId: "GPA.1111" },
};
/** Purchases of which the store has heard that they arrived. */
const onaylanan = new Set<string>();
/** What the store gives to a server that may ask it. */
let izin = "ilk";
let ayakta = true;

beforeAll(async () => {
  const dosya = join(mkdtempSync(join(tmpdir(), "google-")), "anahtar.json");
  const hesap = { client_email: "oyun@ornek.test", token_uri: "https://oauth2.googleapis.com/token" };
  writeFileSync(dosya, JSON.stringify({ ...hesap, private_key: await exportPKCS8(google!.privateKey) }));
  vi.stubEnv("GOOGLE", "oyun-kimligi")
    .stubEnv("PLAY", "com.ornek.oyun")
    .stubEnv("GOOGLE_APPLICATION_CREDENTIALS", dosya);
  vi.spyOn(console, "error").mockImplementation(() => {});
  const asil = fetch;
  vi.stubGlobal("fetch", async (adres: string | URL, istek?: RequestInit) => {
    const { host, pathname } = new URL(adres);
    if (host === "www.googleapis.com")
      return Response.json({ keys: [{ ...(await exportJWK(google!.publicKey)), alg: "RS256", kid: "1" }] });
    if (host === "oauth2.googleapis.com") {
      const currentDate = new Date(Date.now() - DK); // the game server's clock is fast
      const soran = String((istek!.body as URLSearchParams).get("assertion"));
      await jwtVerify(soran, google!.publicKey, { currentDate, maxTokenAge: "1h" });
      return Response.json({ access_token: izin });
    }
    if (host !== "androidpublisher.googleapis.com") return asil(adres, istek);
    if (!ayakta) return new Response("", { status: 500 });
    if (new Headers(istek?.headers).get("authorization") !== `Bearer ${izin}`) return new Response("", { status: 401 });
    const [, jeton, onay] =
      /applications\/com\.ornek\.oyun\/purchases\/products\/elmas_e1\/tokens\/(\w+)(:acknowledge)?$/.exec(pathname) ??
      [];
    if (!jeton || !ALISLAR[jeton]) return Response.json({}, { status: 404 });
    if (!onay) {
      const alis = ALISLAR[jeton];
      ALISLAR[jeton] = { ...alis, consumptionState: 1 }; // which the phone does at once
      if (alis.consumptionState) await uyu(200);
      return Response.json(alis);
    }
    onaylanan.add(jeton);
    return new Response(null, { status: 204 });
  });
  await deneme.ac();
});
afterAll(async () => {
  await deneme.kapat();
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

const imzala = (ek: JWTPayload, { privateKey } = google!) =>
  new SignJWT({ sub: "17", email: "Ayse@Ornek.test", email_verified: true, aud: "oyun-kimligi", ...ek })
    .setProtectedHeader({ alg: "RS256", kid: "1" })
    .setIssuer("https://accounts.google.com")
    .setExpirationTime(ek.exp ?? "1h")
    .sign(privateKey);
test("a sign-in with Google opens the castle of its account, and nothing else does", async () => {
  const { anahtar } = (await iste("POST /hesap/yeni")).y;
  const gir = async (idToken: string) => (await iste("POST /hesap/google", anahtar, { idToken })).y.hata;
  const sahte = [
    imzala({}, baskasi),
    imzala({ aud: "baska-oyun" }),
    imzala({ exp: 1_700_000_000 }),
    imzala({ email_verified: false }),
    "ayse@ornek.test",
  ];
  for (const jeton of sahte) expect(await gir(await jeton)).toBe("Google girişi doğrulanamadı");
  expect(await gir(await imzala({}))).toBe(undefined);
  expect((await iste("GET /hesap/durum", anahtar)).y.eposta).toBe("ayse@ornek.test");
});

test("who gives his Google account another address finds his castle with it, also where only the one before was noted", async () => {
  const [eskiden, geriVerilen, postayla] = [await oyuncu(), await oyuncu(), await oyuncu()];
  await deneme.kapat();
  const dunya = new Dunya(deneme.dosya);
  dunya.islem(() => {
    const notlar = { "eski@ornek.test": eskiden, "hirsiz@ornek.test": geriVerilen };
    for (const [google, { id }] of Object.entries(notlar)) {
      dunya.oyuncular.set(id, { ...dunya.oyuncular.get(id)!, google });
      dunya.googlelar.set(google, id);
    }
    const eposta: KayitK["eposta"] = ["hirsiz@ornek.test", geriVerilen.eposta];
    dunya.kayitlar.set(1, { id: 1, kim: 1, ne: "E-posta değiştirildi", hedef: geriVerilen.id, eposta, z: 0 });
  });
  dunya.kapat();
  await deneme.ac();
  const yeniTelefonda = async (sub: string, email: string) => {
    const { anahtar } = (await iste("POST /hesap/yeni")).y;
    return (await iste("POST /hesap/google", anahtar, { idToken: await imzala({ sub, email }) })).y.id;
  };
  expect(await yeniTelefonda("18", "Eski@ornek.test")).toBe(eskiden.id);
  expect(await yeniTelefonda("18", "yeni@ornek.test")).toBe(eskiden.id);
  expect(await yeniTelefonda("19", "eski@ornek.test"), "who has that address now").toBeUndefined();
  expect(await yeniTelefonda("20", postayla.eposta)).toBe(postayla.id);
  expect(await yeniTelefonda("20", "baska@ornek.test")).toBe(postayla.id);
  expect(await yeniTelefonda("21", "hirsiz@ornek.test"), "whose address the staff has replaced").toBeUndefined();
  expect(await yeniTelefonda("22", geriVerilen.eposta)).toBe(geriVerilen.id);
  expect(await yeniTelefonda("22", "onun@ornek.test")).toBe(geriVerilen.id);
});

test("the store says what was paid, and that brings its gems once", async () => {
  const [o, baska] = [await oyuncu("orta"), await oyuncu("orta")];
  const al = (jeton: string, kim = o, urun = "elmas_e1") => iste("POST /elmas/play", kim.anahtar, { urun, jeton });
  const ret = (kod: number) => ({ kod, y: { hata: "Satın alma doğrulanamadı; Elmas birazdan eklenecek" } });
  // One that is paid in cash is asked for on each screen: it is no to all of them, also when the staff has read enough.
  const odenmeyen = ["uydurma", "tuketildi", ...Array(5).fill("bekliyor")];
  for (const jeton of odenmeyen) expect(await al(jeton, baska)).toEqual(ret(402));
  expect(await al("odendi", baska, "elmas_e6")).toEqual(ret(402));
  // Phones ask again soon only when they are told that nothing is decided yet.
  ayakta = false;
  expect(await al("odendi")).toEqual(ret(503));
  [ayakta, izin] = [true, "yeni"];
  expect(await al("odendi")).toEqual(ret(503));
  expect(onaylanan).toEqual(new Set());

  const gelen = (await Promise.all([al("odendi"), al("odendi")])).map(({ y }) => JSON.stringify(y));
  expect(gelen.sort()).toEqual(['{"tamam":true,"yeni":true}', '{"tamam":true}']);
  expect((await al("odendi")).y).toEqual({ tamam: true });
  expect(onaylanan).toEqual(new Set(["odendi"]));
  const { olaylar } = (await iste("GET /olaylar", o.anahtar)).y;
  expect((olaylar as Olay[]).filter((o) => o.tip === "satin").map((o) => o.delta?.elmas)).toEqual([6000]);
});
