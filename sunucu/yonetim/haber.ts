// News of a new version: into the mailbox in the game, or by e-mail, each player in his own language.
import type { Yanit } from "../../harita/core/sozlesme";
import { arasi, kepGunu } from "../../harita/core/yardimci";
import { version } from "../../package.json";
import type { Dunya } from "../dunya";
import { epostaYolla } from "../hesap/eposta";
import type { HaberK, Oyuncu } from "../tipler";
import { Ret } from "../yol";
import { herkese, oyunAlicilari } from "./dagitim";
import { haberYazisi } from "./haber-yazilari";
import { kaynakOku } from "./hediye";
import { sozu } from "./iletisim";
import { verilebilir, yonetimOku, yonetimYap } from "./kapi";
import { gunSay } from "./olcum";

/** Mails that a day may bring, and those among them that are kept for players who forgot their password. */
const GUNLUK = 300;
const YEDEK = 50;
/** Mails that leave together. */
const PARTI = 20;
const GORUNEN = 20;

const dili = ({ dil }: Oyuncu): string => dil || "?";
const kalanHak = (dunya: Dunya): number => Math.max(0, GUNLUK - YEDEK - (dunya.gunler.get(kepGunu())?.eposta ?? 0));
const epostaAlicilari = (dunya: Dunya) => [...dunya.oyuncular.values()].filter((h) => h.eposta);

const kacir = (s: string): string => s.replace(/[&<>]/g, (c) => `&#${c.charCodeAt(0)};`);
const belge = (govde: string): string =>
  `<!doctype html><meta charset="utf-8"><body style="font:16px/1.5 sans-serif;margin:24px;color:#222">${govde
    .split("\n")
    .map((s) => `<p>${kacir(s)}</p>`)
    .join("")}</body>`;

function durumu(dunya: Dunya): Extract<Yanit<"GET /yonetim/guncelleme-posta">, { oyunKisi: number }> {
  const diller = new Map<string, number>();
  for (const h of epostaAlicilari(dunya)) diller.set(dili(h), (diller.get(dili(h)) ?? 0) + 1);
  return {
    oyunKisi: oyunAlicilari(dunya).length,
    dil: [...diller].map(([dil, n]) => ({ dil, n })).sort((a, b) => b.n - a.n),
    gunluk: { kalan: kalanHak(dunya), sinir: GUNLUK, yedek: YEDEK },
    kampanya: [...dunya.haberler.values()].reverse().map(({ kanal, surum, giden, kisi, hatali = 0, hediye, z }) => ({
      kanal,
      surum,
      giden,
      kisi,
      hatali,
      hediye,
      zaman: z,
    })),
  };
}

export const HABERLER = {
  ...yonetimOku("GET /yonetim/guncelleme-posta", "hediye", (_h, g, { dunya }) => {
    if (g.gor === undefined) return durumu(dunya);
    const { baslik, govde } = haberYazisi(String(g.gor), version, kaynakOku(g).delta);
    return g.kanal === "oyun" ? { baslik, govde } : { konu: baslik, html: belge(govde) };
  }),
  ...yonetimYap("POST /yonetim/guncelleme-posta", "hediye", (veren, g, { dunya }) => {
    const oyun = g.kanal === "oyun";
    const hediye = kaynakOku(g).delta;
    const kisiler = oyun ? oyunAlicilari(dunya) : epostaAlicilari(dunya);
    if (g.onizle === true) return { yanit: { kisi: kisiler.length }, ne: null };
    if (!oyun && !kalanHak(dunya)) throw new Ret(429, "Bugünkü e-posta sınırı doldu");
    const hediyeli = Object.keys(hediye).length > 0;
    // The news are for everybody, a moderator's gift is not.
    const alan = new Set(hediyeli ? kisiler.filter((h) => verilebilir(veren, h)) : []);
    const hediyesiz = hediyeli ? kisiler.flatMap((h) => (alan.has(h) ? [] : h.id)) : [];
    const z = Date.now();
    herkese(dunya, oyun ? kisiler : alan, (h) => {
      const { baslik, govde } = haberYazisi(dili(h), version, alan.has(h) ? hediye : {});
      const posta = { baslik: sozu(baslik), govde: sozu(govde), tur: "brenvald", z };
      return { tip: "hediye", posta, ...(alan.has(h) && { delta: hediye }) };
    });
    const id = dunya.no("haber");
    const haber: HaberK = {
      id,
      kanal: oyun ? "oyun" : "eposta",
      surum: version,
      kisi: kisiler.length,
      giden: 0,
      hediye,
      ...(hediyesiz.length && { hediyesiz }),
      z,
    };
    dunya.haberler.set(id, oyun ? { ...haber, giden: kisiler.length } : { ...haber, kalan: kisiler.map((h) => h.id) });
    dunya.haberler.delete(id - GORUNEN);
    return {
      yanit: { kisi: kisiler.length, ...(hediyeli && { hediyeKisi: alan.size }) },
      ne: oyun ? "Güncelleme mesajı" : "Güncelleme e-postası",
      ayrinti: `${version} · ${kisiler.length} oyuncu${hediyeli ? " · hediyeli" : ""}`,
    };
  }),
};

/** Sends the next mails, as many as the day allows. They are booked first: after a crash nobody gets his a second time. */
export async function haberPostala(dunya: Dunya): Promise<void> {
  const haber = [...dunya.haberler.values()].find((x) => x.kalan?.length);
  const n = arasi(kalanHak(dunya), 0, PARTI);
  if (!haber || !n) return;
  const gidecek = haber.kalan!.slice(0, n);
  const guncelle = (ek: Partial<HaberK>) =>
    dunya.haberler.set(haber.id, { ...(dunya.haberler.get(haber.id) ?? haber), ...ek });
  dunya.islem(() => {
    gunSay(dunya, "eposta", gidecek.length);
    guncelle({ kalan: haber.kalan!.slice(n), giden: haber.giden + gidecek.length });
  });
  await dunya.diskte(); // what a full disk takes back would be sent again each minute
  const sonuclar = await Promise.all(
    gidecek.map((id) => {
      const h = dunya.oyuncular.get(id);
      if (!h?.eposta) return false;
      const { baslik, govde } = haberYazisi(dili(h), haber.surum, haber.hediyesiz?.includes(id) ? {} : haber.hediye);
      return epostaYolla(h.eposta, baslik, govde);
    }),
  );
  const hatali = sonuclar.filter((gitti) => !gitti).length;
  if (!hatali) return;
  dunya.islem(() => {
    const son = dunya.haberler.get(haber.id);
    if (son) guncelle({ giden: son.giden - hatali, hatali: (son.hatali ?? 0) + hatali });
  });
}
