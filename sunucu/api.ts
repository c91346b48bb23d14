// The game server's address space: every row of the contract that there is a handler for, behind one door.
import { randomBytes, timingSafeEqual } from "node:crypto";
import { existsSync, readFileSync, writeFileSync } from "node:fs";
import type { IncomingMessage, ServerResponse } from "node:http";
import { getRequestListener } from "@hono/node-server";
import { getConnInfo } from "@hono/node-server/conninfo";
import { type Context, Hono } from "hono";
import { bodyLimit } from "hono/body-limit";
import { cors } from "hono/cors";
import { nesneMi } from "../harita/core/yardimci";
import { Dunya, type Oyuncu, ozet } from "./dunya";
import { HESAP } from "./hesap";
import { KALE } from "./kale";
import { ODUL } from "./odul";
import { hazirOyuncu } from "./oyuncular";
import { Ret, type Satir, sinirla } from "./yol";

interface ApiSecenek {
  dosya: string;
  gelistirme: boolean;
}
export interface Api {
  app: Hono;
  isle: (req: IncomingMessage, res: ServerResponse) => void;
  kapat: () => void;
}
const YOLLAR: Record<string, Satir> = { ...HESAP, ...KALE, ...ODUL };

const tasiyici = (c: Context) => /^Bearer (.+)$/.exec(c.req.header("authorization") ?? "")?.[1] ?? "";

async function govdeOku(c: Context): Promise<Record<string, unknown>> {
  if (c.req.method === "GET") return c.req.query();
  const metin = await c.req.text();
  if (!metin) return {};
  try {
    const govde: unknown = JSON.parse(metin);
    if (nesneMi(govde)) return govde;
  } catch {}
  throw new Ret(400, "Geçersiz");
}

/** Opens the door to prepared players for those who can read the data folder. It stays the same, or a second start that
 * fails for its port would lock out the server that runs. */
function hazirAnahtari(dosya: string): string {
  if (existsSync(dosya)) return readFileSync(dosya, "utf8");
  const anahtar = randomBytes(24).toString("hex");
  writeFileSync(dosya, anahtar, { mode: 0o600 });
  return anahtar;
}

export function apiKur({ dosya, gelistirme }: ApiSecenek): Api {
  const dunya = new Dunya(dosya);
  const app = new Hono();
  const api = new Hono();

  const izinli = process.env.KAYNAK?.split(",");
  if (izinli)
    api.use(
      cors({
        origin: izinli,
        allowHeaders: ["content-type", "authorization", "x-bv-dil", "x-bv-yon"],
        allowMethods: ["GET", "POST", "PUT"],
      }),
    );

  for (const [yol, { kim, paketli, isle }] of Object.entries(YOLLAR)) {
    const [method, adres] = yol.split(" ") as [string, string];
    const boy = bodyLimit({
      maxSize: paketli ? 1_000_000 : 16_000,
      onError: (c) => c.json({ hata: "Çok büyük" }, 413),
    });
    api.on(method, adres, boy, async (c) => {
      const anahtar = tasiyici(c) && ozet(tasiyici(c));
      const kayit = dunya.anahtarlar.get(anahtar);
      const h = kayit && !kayit.oldu ? dunya.oyuncular.get(kayit.hesap) : undefined;
      if (kim === "hesap" && !h) throw new Ret(401, "Giriş gerekli");
      const govde = await govdeOku(c);
      // From here to the reply nothing waits: what was tested still holds when it is written.
      if (h) {
        sinirla(`istek|${h.id}`, 40, 2000);
        h.son = Date.now();
        if (paketli) dunya.paketAl(h, govde as never);
      }
      const adresi = getConnInfo(c).remote.address ?? "";
      return c.json(isle(govde, h as Oyuncu, { dunya, anahtar, adres: adresi, gelistirme }));
    });
  }

  const anahtar = hazirAnahtari(`${dosya}.anahtar`);
  api.post("/hazir-oyuncu", async (c) => {
    const gelen = Buffer.from(ozet(tasiyici(c)));
    if (!timingSafeEqual(gelen, Buffer.from(ozet(anahtar)))) throw new Ret(403, "Yetkin yok");
    return c.json(hazirOyuncu(dunya, String((await govdeOku(c)).tur)));
  });

  api.all("*", (c) => c.json({ hata: "Böyle bir yol yok" }, 404));
  app.onError((e, c) => {
    if (e instanceof Ret) return c.json({ hata: e.message }, e.kod);
    console.error(c.req.method, c.req.path, e);
    return c.json({ hata: "Şu an yapılamadı, biraz sonra dene" }, 409);
  });
  app.route("/api", api);
  return { app, isle: getRequestListener(app.fetch), kapat: () => dunya.kapat() };
}
