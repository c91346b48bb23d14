// The game server's address space: every row of the contract that there is a handler for, behind one door.

import { randomBytes, timingSafeEqual } from "node:crypto";
import type { IncomingMessage, ServerResponse } from "node:http";
import { promisify } from "node:util";
import { gunzip, gzip, type ZlibOptions } from "node:zlib";
import { getRequestListener } from "@hono/node-server";
import { getConnInfo } from "@hono/node-server/conninfo";
import { type Context, Hono, type MiddlewareHandler } from "hono";
import { bodyLimit } from "hono/body-limit";
import { compress } from "hono/compress";
import { cors } from "hono/cors";
import { ACELE } from "../harita/core/acele";
import { retYazisi } from "../harita/core/retler";
import type { Yol } from "../harita/core/sozlesme";
import { nesneMi } from "../harita/core/yardimci";
import { demoKur } from "./demo/demo";
import { DepoHatasi } from "./depo";
import { Dunya, ozet } from "./dunya";
import { girebilir } from "./hesap/engel";
import { durdu, geriKonduMu } from "./hesap/geri-konan";
import { hazirAnahtariOku, hazirAnahtariYaz } from "./hesap/hazir-anahtar";
import { HESAP } from "./hesap/hesap";
import { KALE } from "./hesap/kale";
import { KOMUTAN } from "./hesap/komutan";
import { misafirDonsun } from "./hesap/misafir";
import { ODUL } from "./hesap/odul";
import { hazirOyuncu } from "./hesap/oyuncular";
import { sifrele } from "./hesap/sifre";
import { ITTIFAK } from "./ittifak/yollar";
import { konsola } from "./konsol";
import { OrtakYanit } from "./ortak-yanit";
import { cokDegerli, okunur, paketAl, paketDenetle } from "./paket";
import { saatKur } from "./saat";
import { DESTEK } from "./savas/destek";
import { SEFER } from "./savas/sefer";
import { TOPLU } from "./savas/toplu";
import { SES } from "./ses/ses";
import { CEVIRI } from "./sosyal/ceviri";
import { HEDIYE } from "./sosyal/hediye";
import { MESAJ } from "./sosyal/mesaj";
import { OYUNCU_KARTI } from "./sosyal/oyuncu-karti";
import { RAPOR } from "./sosyal/rapor-paylas";
import { RESIM, resimOku } from "./sosyal/resim";
import { SIRALAMA } from "./sosyal/siralama";
import { SOHBET } from "./sosyal/sohbet";
import { TAKIP } from "./sosyal/takip";
import { YONETIME } from "./sosyal/yonetime";
import type { Oyuncu } from "./tipler";
import { yanitSakla } from "./yanitlar";
import { ADA } from "./yeryuzu/ada";
import { ETKINLIK } from "./yeryuzu/etkinlik";
import { HARITA } from "./yeryuzu/harita";
import { TOPLAMA } from "./yeryuzu/toplama";
import { YURUYUS } from "./yeryuzu/yuruyus";
import {
  agi,
  butceden,
  type Cagri,
  DK,
  type HerSatir,
  Ret,
  type Satir,
  sinirla,
  vakitAyir,
  yanitAdi,
  yetkinYok,
} from "./yol";
import { ayarlariUygula } from "./yonetim/ayarlar";
import { kapidanGec } from "./yonetim/kapi";
import { YONETIM } from "./yonetim/yollar";

interface ApiSecenek {
  dosya: string;
  gelistirme: boolean;
  /** The caller's address is the one that the proxy in front names last. */
  vekil?: boolean;
  /** Fills an empty world with demo players; 0 leaves it empty. */
  tohum?: number;
  /** For tests: a handler that changes a record and forgets to store it fails. */
  denetle?: boolean;
}
export interface Api {
  app: Hono;
  isle: (req: IncomingMessage, res: ServerResponse) => void;
  kapat: () => void;
}
/** Every path that somebody may ask for, and who. */
export const YOLLAR: Record<string, HerSatir> = {
  ...HESAP,
  ...KALE,
  ...ODUL,
  ...KOMUTAN,
  ...HARITA,
  ...YURUYUS,
  ...SEFER,
  ...DESTEK,
  ...RAPOR,
  ...SIRALAMA,
  ...MESAJ,
  ...TAKIP,
  ...HEDIYE,
  ...RESIM,
  ...YONETIME,
  ...CEVIRI,
  ...TOPLAMA,
  ...TOPLU,
  ...ADA,
  ...ITTIFAK,
  ...SES,
  ...SOHBET,
  ...ETKINLIK,
  ...OYUNCU_KARTI,
  ...YONETIM,
} satisfies Record<Yol, HerSatir>;

const sik = promisify<string, ZlibOptions, Buffer>(gzip);
const ac = promisify<ArrayBuffer, ZlibOptions, Buffer>(gunzip);

/** Requests without an account that one address may send in a minute: phones of one network share it. */
const ACIK = 2000;

/** No honest device leaves so many events unfetched and still asks for more. */
const OLAY_SINIRI = 300;

/** Ten years: it is not renewed as long as it is there. */
const CEREZ_SN = 315_360_000;

const tasiyici = (c: Context) => /^Bearer (.+)$/.exec(c.req.header("authorization") ?? "")?.[1] ?? "";

const cihazi = (c: Context) => {
  const anahtar = c.req.header("x-bv-yon");
  return anahtar ? ozet(anahtar) : "";
};

const gzipAlir = (c: Context) => /\bgzip\b/.test(c.req.header("accept-encoding") ?? "");

/** How long a compressed body says that it will be when it is unfolded; 0 for any other. */
const acilinca = (c: Context): number =>
  c.req.header("content-encoding") === "gzip" ? Number(c.req.header("x-bv-boy")) || 1 : 0;

/** How long a body says that it is; undefined where only reading it tells. */
function soylenenBoy(c: Context): number | undefined {
  const boy = c.req.header("content-length");
  return boy === undefined || c.req.header("transfer-encoding") ? undefined : Math.max(Number(boy), acilinca(c));
}
/** A compressed one is unfolded no further than it has said. */
async function metinOku(c: Context): Promise<string> {
  const maxOutputLength = acilinca(c);
  if (!maxOutputLength) return c.req.text();
  try {
    return (await ac(await c.req.arrayBuffer(), { maxOutputLength })).toString();
  } catch {
    throw new Ret(400, "Geçersiz");
  }
}
const cokBuyuk = (): never => {
  throw new Ret(413, "Çok büyük");
};
/** Refuses a body that says that it is too long, unread. */
const boyDenetle =
  (enCok: number): MiddlewareHandler =>
  (c, sonra) =>
    c.req.method !== "GET" && (soylenenBoy(c) ?? acilinca(c)) > enCok ? cokBuyuk() : sonra();

/** Bytes that one account, or one address without an account, may send in a minute. */
const BAYT = 8_000_000;
/** Bytes of a request without a castle. */
const KISA = 16_000;

async function govdeOku(c: Context, kimden: string, enCok: number): Promise<Record<string, unknown>> {
  if (c.req.method === "GET") return c.req.query();
  const boy = soylenenBoy(c);
  const say = (n: number) => n && butceden(`bayt|${kimden}`, n, BAYT, DK);
  if (boy !== undefined) say(boy);
  else await bodyLimit({ maxSize: enCok, onError: cokBuyuk })(c, async () => {});
  const metin = await metinOku(c);
  if (!metin) return {};
  if (boy === undefined) say(metin.length);
  if (cokDegerli(metin)) cokBuyuk();
  try {
    const govde: unknown = JSON.parse(metin);
    if (nesneMi(govde) && okunur(govde)) return govde;
  } catch {}
  throw new Ret(400, "Geçersiz");
}

/** Who has one IPv6 address has as many as he likes: all that begin like it count as one. Some proxies add the caller's port. */
const hatti = (adres: string): string =>
  adres.includes(".") ? adres.replace(/:\d+$/, "") : adres.replace("::", ":0:0:0:0:").split(":").slice(0, 4).join(":");

type Arayan = Pick<Cagri, "dunya" | "anahtar" | "cihaz">;
/** Who may call: the player, or undefined where everybody may. */
function arayan(c: Arayan, satir: Pick<Satir, "kim" | "yetki" | "sifresiz">): Oyuncu | undefined {
  const h = c.dunya.anahtardan(c.anahtar);
  if (satir.kim === "acik") return h;
  if (!h) throw new Ret(401, retYazisi("giris"));
  girebilir(h);
  kapidanGec(h, satir, c);
  return h;
}

interface Bir {
  is: () => object;
  durgun: object | undefined;
  simdi: () => object | undefined;
}
/** A player's wish, done once: a browser whose connection broke sends it again by itself. */
function birKez(dunya: Dunya, h: Oyuncu, yol: string, ik: unknown, { is, durgun, simdi }: Bir): object {
  const ad = yanitAdi(h, yol, ik);
  const ilk = ad && dunya.yanitlar.oku(ad);
  if (ilk) return { ...ilk, ...simdi() };
  if (durgun) return durgun;
  if (!ad) return is();
  const odenmis = dunya.olaylar.get(h.id)?.at(-1)?.id;
  const yanit = is();
  const odendi = dunya.olaylar.get(h.id)?.at(-1)?.id !== odenmis;
  if (!("anahtar" in yanit)) yanitSakla(dunya, h, ad, yanit, simdi() ?? {}, odendi);
  return yanit;
}

/** One request as one step of the world: nothing waits between a test and its write. */
export function adim(
  yol: string,
  { paketli, durgun, simdi, isle, ...kim }: Satir,
  govde: Record<string, unknown>,
  cagri: Cagri,
): string {
  const { dunya } = cagri;
  return dunya.islem(() => {
    const h = arayan(cagri, kim);
    if (!h || yol.startsWith("GET")) return JSON.stringify(isle(govde, h as Oyuncu, cagri));
    const is = () => {
      if (paketli) cagri.eski = !paketAl(dunya, h, govde as never);
      h.son = Date.now();
      dunya.oyuncular.set(h.id, h);
      // Kept as the first reply to a wish that its phone has given up: on a line that was cut it can still be on its way.
      return govde.vazgec ? { tamam: false, vazgec: 1 } : isle(govde, h, cagri);
    };
    if (!yol.startsWith("POST")) return JSON.stringify(is());
    if ((dunya.olaylar.get(h.id)?.length ?? 0) > OLAY_SINIRI) throw new Ret(429, retYazisi("cokSik"));
    const yanit = birKez(dunya, h, yol, govde.ik, {
      is,
      durgun: durgun?.(h, cagri),
      simdi: () => simdi?.(h, cagri),
    });
    // A price is taken on the device before it can pay anything else.
    return JSON.stringify(paketli ? { ...yanit, olaylar: dunya.olaylar.get(h.id) ?? [] } : yanit);
  });
}

export function apiKur({ dosya, gelistirme, vekil, denetle, tohum = 0 }: ApiSecenek): Api {
  const eskiAnahtar = hazirAnahtariOku(dosya);
  const dunya = new Dunya(dosya, denetle);
  const anahtar = eskiAnahtar ?? hazirAnahtariYaz(dosya);
  geriKonduMu(dunya);
  if (tohum) dunya.islem(() => demoKur(dunya, tohum));
  ayarlariUygula(dunya);
  const saatDur = saatKur(dunya);
  const app = new Hono();
  const api = new Hono();

  const izinli = process.env.KAYNAK?.split(/[\s,]+/);
  if (izinli)
    api.use(
      cors({
        origin: izinli,
        allowHeaders: ["content-type", "content-encoding", "authorization", "x-bv-boy", "x-bv-dil", "x-bv-yon"],
        allowMethods: ["GET", "POST", "PUT"],
        exposeHeaders: [ACELE, "accept-encoding"],
      }),
    );
  api.use((c, sonra) => {
    c.header("cache-control", "no-store"); // the back key asks again; a reply may say otherwise
    c.header("accept-encoding", "gzip"); // phones may compress what they send
    return sonra();
  });

  // A browser that wipes the game's store spares the copy of the account alone that came from here. Older pages ask for it as they
  // upload their castle.
  api.on(["GET", "PUT"], ["/hesap/durum", "/kale"], async (c, sonra) => {
    await sonra();
    const cerez = c.req.header("x-bv-cerez") ?? "";
    if (!c.res.ok || !/^(__Host-)?brenvald_hesap\d*=[\w%.~!*'()-]+$/.test(cerez)) return;
    const guvenli = cerez.startsWith("__") ? "; secure" : "";
    c.header("set-cookie", `${cerez}; path=/; max-age=${CEREZ_SN}; samesite=lax${guvenli}`);
  });

  // A whole castle: a new device waits for it before it can show anything, and on a slow line no longer than a request may take.
  for (const yol of ["/ben", "/hesap/giris", "/hesap/google"]) api.use(yol, compress());

  const adresi = (c: Context): string => {
    const vekilin = vekil && c.req.header("x-forwarded-for")?.split(",").at(-1)?.trim();
    return hatti(vekilin || (getConnInfo(c).remote.address ?? ""));
  };
  const anahtari = (c: Context): string => {
    const anahtar = tasiyici(c) && ozet(tasiyici(c));
    if (anahtar && !dunya.anahtarlar.has(anahtar)) misafirDonsun(dunya, anahtar);
    return anahtar;
  };
  const gorundu = (c: Context, h: Oyuncu, yuk = 1) => {
    sinirla(`istek|${h.id}`, 40, 2000);
    const boy = c.req.method === "GET" ? 0 : (soylenenBoy(c) ?? BAYT / 40);
    if (!gelistirme) vakitAyir(h, adresi(c), yuk + boy / 4000); // what comes in is read, looked at and stored
    dunya.gorundu(h, c.req.header("x-bv-dil"));
    c.header(ACELE, dunya.acele.has(h.id) ? "1" : "0"); // said each time, or a cached list would repeat an old "1"
  };
  /** What was answered is on disk, also what an earlier request had changed. */
  const gonder = async (c: Context, json: string) => {
    await dunya.diskte();
    return c.body(json, 200, { "content-type": "application/json" });
  };

  for (const [yol, satir] of Object.entries(YOLLAR)) {
    const [method, adres] = yol.split(" ") as [string, string];
    if ("ortak" in satir) {
      const yanit = new OrtakYanit(
        () => satir.ortak(dunya),
        () => dunya.diskte(),
        satir.son,
        satir.surum && (() => satir.surum!(dunya)),
        satir.omur && (() => satir.omur!(dunya)),
      );
      api.get(adres, async (c) => {
        const sikisik = gzipAlir(c);
        const basliklar = { "content-type": "application/json", vary: "accept-encoding" };
        const govde = await yanit.al(sikisik);
        return c.body(govde, 200, sikisik ? { ...basliklar, "content-encoding": "gzip" } : basliklar);
      });
      continue;
    }
    if ("izle" in satir) {
      api.get(adres, async (c) => {
        const h = arayan({ dunya, anahtar: anahtari(c) }, { kim: satir.kim ?? "acik" });
        if (h) gorundu(c, h);
        const { imza, yap } = satir.izle(h, dunya);
        const etag = `W/"${imza}"`;
        // The browser keeps the list and asks with its mark; who uses the phone next never gets it.
        c.header("cache-control", "private, no-cache");
        c.header("vary", "authorization, accept-encoding");
        c.header("etag", etag);
        if (c.req.header("if-none-match") === etag) return c.body(null, 304);
        const metin = yap();
        if (!gzipAlir(c)) return gonder(c, metin);
        const [govde] = await Promise.all([sik(metin, { level: 4 }), dunya.diskte()]);
        return c.body(new Uint8Array(govde), 200, { "content-type": "application/json", "content-encoding": "gzip" });
      });
      continue;
    }
    const enCok = satir.boy ?? (satir.paketli ? 1_000_000 : KISA);
    api.on(method, adres, boyDenetle(enCok), async (c) => {
      const cagri: Cagri = {
        dunya,
        anahtar: anahtari(c),
        adres: adresi(c),
        cihaz: cihazi(c),
        gelistirme,
      };
      const sonSoz = satir.olu?.(cagri);
      if (sonSoz) {
        const govde = await govdeOku(c, cagri.anahtar, enCok);
        paketDenetle(govde);
        dunya.islem(() => sonSoz(govde as never));
      }
      const h = arayan(cagri, satir);
      if (h) gorundu(c, h, satir.yuk);
      else if (!gelistirme) {
        butceden(`acik|${cagri.adres}`, 1, ACIK, DK);
        butceden(`aciklar|${agi(cagri.adres)}`, 1, 5 * ACIK, DK);
      }
      const govde = await govdeOku(c, String(h?.id ?? cagri.adres), enCok);
      if (satir.paketli) paketDenetle(govde);
      // A wish that is given up needs no preparation. On an open path `vazgec` holds for players with a key alone, and that can end
      // while the body is still coming: what is checked beforehand there is never left out.
      if (satir.kim === "acik" || !govde.vazgec) Object.assign(cagri, await satir.once?.(govde, cagri));
      return gonder(c, adim(yol, satir, govde, cagri));
    });
  }

  api.get("/resim/:ad", (c) => {
    const jpeg = resimOku(dunya, c.req.param("ad"));
    if (!jpeg) return c.json({ hata: "Böyle bir resim yok" }, 404);
    return c.body(jpeg, 200, {
      "content-type": "image/jpeg",
      "x-content-type-options": "nosniff",
      "cache-control": "public, max-age=600", // one that was taken away is soon gone from everybody's device
    });
  });

  api.post("/hazir-oyuncu", async (c) => {
    const gelen = Buffer.from(ozet(tasiyici(c)));
    if (!timingSafeEqual(gelen, Buffer.from(ozet(anahtar)))) throw yetkinYok();
    const { tur } = await govdeOku(c, "", KISA);
    const parola = randomBytes(6).toString("base64url");
    const sifre = await sifrele(parola);
    return gonder(c, JSON.stringify(dunya.islem(() => hazirOyuncu(dunya, String(tur), parola, sifre))));
  });

  api.all("*", (c) => c.json({ hata: "Böyle bir yol yok" }, 404));
  app.onError((e, c) => {
    if (e instanceof Ret) return c.json({ hata: e.message, ...e.ek }, e.kod);
    if (!(e instanceof DepoHatasi)) {
      // A phone that was gone before all had come is nothing to mend.
      if ((e as NodeJS.ErrnoException).code !== "ECONNRESET") console.error(c.req.method, c.req.path, e);
      return c.json({ hata: "Şu an yapılamadı, biraz sonra dene" }, 409);
    }
    konsola(e.message); // everybody is refused while a disk is full
    return c.json({ hata: "Oyun şu an kaydedemiyor, biraz sonra dene" }, 503); // devices keep what they wait for
  });
  app.route("/api", api);
  const kapat = () => {
    saatDur();
    dunya.islem(() => durdu(dunya));
    dunya.kapat();
  };
  return { app, isle: getRequestListener(app.fetch), kapat };
}
