// One gift for a whole group of players.
import { adet, arasi } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { seviyesi } from "../savas/hedef";
import type { Oyuncu } from "../tipler";
import { GUN, Ret, type Yollar } from "../yol";
import { hediyeOku } from "./hediye";
import { satirliYazi } from "./iletisim";
import { yonetimOku, yonetimYap } from "./kapi";

const GORUNEN = 50;

interface Aranan {
  dunya: Dunya;
  simdi: number;
  sv: readonly [enAz: number, enCok: number];
}
const GRUPLAR = {
  herkes: () => true,
  hafta: (h, { dunya, simdi }) => dunya.sonIstek(h) > simdi - 7 * GUN,
  gun: (h, { dunya, simdi }) => dunya.sonIstek(h) > simdi - GUN,
  eposta: (h) => !!h.eposta,
  epostasiz: (h) => !h.eposta,
  sv: (h, { simdi, sv: [enAz, enCok] }) => seviyesi(h, simdi) >= enAz && seviyesi(h, simdi) <= enCok,
  vip: (h, { simdi }) => (h.ozet?.vip ?? 0) > simdi,
} satisfies Record<string, (h: Oyuncu, a: Aranan) => boolean>;

function grubu(dunya: Dunya, g: { grup?: unknown; svMin?: unknown; svMax?: unknown }): Oyuncu[] {
  const grup = String(g.grup);
  if (!Object.hasOwn(GRUPLAR, grup)) throw new Ret(400, "Geçersiz");
  const a: Aranan = { dunya, simdi: Date.now(), sv: [adet(g.svMin ?? 1), adet(g.svMax ?? 99)] };
  return [...dunya.oyuncular.values()].filter((h) => h.ozet && GRUPLAR[grup as keyof typeof GRUPLAR](h, a));
}

export const TOPLU_HEDIYE: Yollar = {
  ...yonetimYap("POST /yonetim/toplu-hediye", "hediye", (_h, g, { dunya }) => {
    const kisiler = grubu(dunya, g);
    const yanit = { kisi: kisiler.length };
    if (g.onizle === true) return { yanit, ne: null };
    const { delta, yazi } = hediyeOku(g, 100);
    if (!yazi) throw new Ret(400, "Hediye seç");
    const not = satirliYazi(g.not, 400);
    const z = Date.now();
    const posta = {
      baslik: "🎁 Yönetimden hediye",
      govde: [not, `Hediyen: ${yazi}`].filter(Boolean).join("\n"),
      tur: "brenvald",
      z,
    };
    for (const h of kisiler) dunya.olayEkle(h, { tip: "hediye", delta, posta });
    const id = dunya.no("topluhediye");
    const grup = String(g.grup);
    dunya.topluHediyeler.set(id, { id, yazi, grup, kisi: kisiler.length, z });
    dunya.topluHediyeler.delete(id - GORUNEN);
    const aralik = grup === "sv" ? ` Sv ${arasi(adet(g.svMin ?? 1), 1, 99)}–${arasi(adet(g.svMax ?? 99), 1, 99)}` : "";
    return { yanit, ne: "Toplu hediye", ayrinti: `${yazi} · ${grup}${aralik} · ${kisiler.length} oyuncu` };
  }),
  ...yonetimOku("GET /yonetim/toplu-hediyeler", "hediye", (_h, _g, { dunya }) => ({
    liste: [...dunya.topluHediyeler.values()].reverse().map(({ id: _id, z, ...t }) => ({ ...t, zaman: z })),
  })),
};
