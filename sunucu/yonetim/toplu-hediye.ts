// One gift for a whole group of players.
import { adet } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { seviyesi } from "../hesap/kale-ozeti";
import type { Oyuncu } from "../tipler";
import { GUN, Ret } from "../yol";
import { herkese } from "./dagitim";
import { hediyeOku } from "./hediye";
import { satirliYazi, sozu } from "./iletisim";
import { verilebilir, yonetimOku, yonetimYap } from "./kapi";

const GORUNEN = 50;

interface Aranan {
  dunya: Dunya;
  simdi: number;
  sv: readonly [enAz: number, enCok: number];
}
/** What the log calls a group, and who belongs to it. */
const GRUPLAR: Record<string, readonly [ad: string, uyan: (h: Oyuncu, a: Aranan) => boolean]> = {
  herkes: ["herkes", () => true],
  hafta: ["son 7 gün", (h, { dunya, simdi }) => dunya.sonIstek(h) > simdi - 7 * GUN],
  gun: ["son 24 saat", (h, { dunya, simdi }) => dunya.sonIstek(h) > simdi - GUN],
  eposta: ["e-postalılar", (h) => !!h.eposta],
  epostasiz: ["e-postasızlar", (h) => !h.eposta],
  sv: ["Sv", (h, { simdi, sv: [enAz, enCok] }) => seviyesi(h, simdi) >= enAz && seviyesi(h, simdi) <= enCok],
  vip: ["VIP", (h, { simdi }) => (h.ozet?.vip ?? 0) > simdi],
};

function grubu(dunya: Dunya, veren: Oyuncu, g: { grup?: unknown; svMin?: unknown; svMax?: unknown }) {
  const k = String(g.grup);
  if (!Object.hasOwn(GRUPLAR, k)) throw new Ret(400, "Geçersiz");
  const [ad, uyan] = GRUPLAR[k]!;
  const a: Aranan = { dunya, simdi: Date.now(), sv: [adet(g.svMin ?? 1), adet(g.svMax ?? 99)] };
  const kisiler = [...dunya.oyuncular.values()].filter((h) => h.ozet && uyan(h, a) && verilebilir(veren, h));
  return { kisiler, grup: k, ad: k === "sv" ? `${ad} ${a.sv.join("–")}` : ad };
}

export const TOPLU_HEDIYE = {
  ...yonetimYap("POST /yonetim/toplu-hediye", "hediye", (veren, g, { dunya }) => {
    const { kisiler, grup, ad } = grubu(dunya, veren, g);
    const yanit = { kisi: kisiler.length };
    if (g.onizle === true) return { yanit, ne: null };
    const { delta, yazi } = hediyeOku(g, 100);
    if (!yazi) throw new Ret(400, "Hediye seç");
    const not = satirliYazi(g.not, 400);
    const z = Date.now();
    const posta = {
      baslik: "🎁 Yönetimden hediye",
      govde: [sozu(not), `Hediyen: ${yazi}`].filter(Boolean).join("\n"),
      tur: "brenvald",
      z,
    };
    herkese(dunya, kisiler, () => ({ tip: "hediye", delta, posta }));
    const id = dunya.no("topluhediye");
    dunya.topluHediyeler.set(id, { id, yazi, grup, kisi: kisiler.length, z });
    dunya.topluHediyeler.delete(id - GORUNEN);
    return {
      yanit,
      ne: "Toplu hediye",
      ayrinti: [yazi, ad, `${kisiler.length} oyuncu`, sozu(not)].filter(Boolean).join(" · "),
    };
  }),
  ...yonetimOku("GET /yonetim/toplu-hediyeler", "hediye", (_h, _g, { dunya }) => ({
    liste: [...dunya.topluHediyeler.values()].reverse().map(({ id: _id, z, ...t }) => ({ ...t, zaman: z })),
  })),
};
