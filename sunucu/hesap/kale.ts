// The castle: uploads, the event feed, farms and support troops.
import type { CiftlikBinasi } from "../../harita/core/sozlesme";
import { version } from "../../package.json";
import { isleriniBildir } from "../ittifak/yardim-istegi";
import { BV } from "../kural";
import { gelenler } from "../savas/sefer";
import type { Oyuncu } from "../tipler";
import { tasinabilir, yereKoy, yerlestir } from "../yeryuzu/yer";
import { acik, DK, hesapli, ortak, paketli, Ret, SAAT, sinirla, sureyeSigdir, temizYazi } from "../yol";
import { taniYaz } from "../yonetim/donma";
import { sonSoz } from "./devir";
import { sureleriDuzelt } from "./kale-siniri";
import { gorevi } from "./yonetici";

/** No battle follows the last one sooner. */
const SAVAS_MS = 2000;

/** What lies ready on a plot, here or on an island: it fills up within the hours that its store lasts. */
export function biriken(c: { birikmis: number; t: number }, saatlik: number, simdi: number): number {
  return Math.min(BV.CFT_DEPO_SAAT * saatlik, c.birikmis + (saatlik * Math.max(0, simdi - c.t)) / SAAT);
}
function birikmis(h: Oyuncu, i: number, simdi = Date.now()): number {
  const c = h.ciftlik[i]!;
  return biriken(c, BV.cftSaatlik(c.sv, BV.CFT[i]!), simdi);
}
/** Iron and lava that lie ready on all farms. */
export function toplanmamis(h: Oyuncu): [dem: number, ate: number] {
  const topla = (k: string) => h.ciftlik.reduce((t, _, i) => t + (BV.CFT[i] === k ? Math.floor(birikmis(h, i)) : 0), 0);
  return [topla("dem"), topla("ate")];
}
function binalar(h: Oyuncu): CiftlikBinasi[] {
  return h.ciftlik.map(({ sv }, i) => {
    const tur = BV.CFT[i]!;
    const saatlik = BV.cftSaatlik(sv, tur);
    const depo = BV.CFT_DEPO_SAAT * saatlik;
    return { tur, sv, saatlik, depo, birikmis: birikmis(h, i), bedel: BV.cftBedel(sv), enCok: BV.CFT_MAX };
  });
}
const binaNo = (x: unknown): number => {
  const i = Number(x);
  if (!Number.isInteger(i) || i < -1 || i >= BV.CFT.length) throw new Ret(400, "Geçersiz");
  return i;
};

export const KALE = {
  ...paketli(
    "PUT /kale",
    (h, g, { dunya, eski }) => {
      if (eski) return { eski, sira: h.sira };
      // Only here do x and y mean the castle: elsewhere they can be an island's.
      const [x, y] = [Number(g.x ?? Number.NaN), Number(g.y ?? Number.NaN)];
      // A device that has not heard yet where its castle was moved to must not carry it back.
      const tasindi = dunya.olaylar.get(h.id)?.some((o) => o.tip === "otoIsin");
      if (!tasindi && (x !== h.x || y !== h.y) && tasinabilir(dunya, h, x, y)) yereKoy(dunya, h, x, y);
      if (h.x === null) yerlestir(dunya, h);
      isleriniBildir(dunya, h);
      const duzelt = sureleriDuzelt(h, dunya.kaleler.get(h.id)!);
      // Told only when the device has another place: a new castle learns its own, a refused move is taken back.
      const ayni = h.x === null || h.y === null || (g.x === h.x && g.y === h.y);
      return { ...(!ayni && { konum: { x: h.x!, y: h.y! } }), ...(duzelt && { duzelt }) };
    },
    { olu: ({ dunya, anahtar }) => sonSoz(dunya, anahtar) },
  ),
  ...hesapli("GET /olaylar", (h, _g, { dunya }) => {
    dunya.acele.delete(h.id);
    return { olaylar: dunya.olaylar.get(h.id) ?? [], ...gorevi(h), gelen: gelenler(dunya, h) };
  }),
  ...acik("GET /ayar", (_g, { dunya }) => ({ ayar: Object.fromEntries(dunya.ayarlar) })),
  ...acik("GET /surum", () => ({ surum: version })),
  ...ortak("GET /oyunda", (dunya) => {
    const sinir = Date.now() - 5 * DK;
    return { n: [...dunya.oyuncular.values()].filter((h) => h.bot || dunya.sonIstek(h) > sinir).length };
  }),
  ...acik("POST /tani", (g, { dunya, anahtar, adres }) => {
    sinirla(`tani|${adres}`, 30, 10 * DK);
    taniYaz(dunya, dunya.anahtardan(anahtar)?.id ?? 0, temizYazi(g.mesaj, 3900));
    console.log(`Tanı: ${temizYazi(g.mesaj, 600)}`);
    return {};
  }),
  ...hesapli("POST /oldurme", (h, g, { dunya }) => {
    const n = Math.floor(Number(g.n));
    if (!(n > 0)) throw new Ret(400, "Geçersiz");
    const enCok = Math.round(0.6 * BV.seferSiniri(dunya.bak(h)));
    sureyeSigdir(h, "oldur", (Math.min(n, enCok) / enCok) * SAVAS_MS);
    h.oldurdu += Math.min(n, enCok);
    return {};
  }),

  ...hesapli("GET /ciftlik", (h, _g, { dunya }) => ({ binalar: binalar(h), kale: dunya.bak(h).kale })),
  ...paketli(
    "POST /ciftlik/topla",
    (h, g, { dunya }) => {
      const bina = binaNo(g.bina);
      const simdi = Date.now();
      const toplanan = { dem: 0, ate: 0, gum: 0 };
      h.ciftlik.forEach((c, i) => {
        if (bina !== -1 && bina !== i) return;
        const n = Math.floor(birikmis(h, i, simdi));
        toplanan[BV.CFT[i]!] += n;
        Object.assign(c, { birikmis: 0, t: simdi });
      });
      if (Object.values(toplanan).some(Boolean)) dunya.olayEkle(h, { tip: "ciftlik", delta: toplanan });
      return { toplanan, binalar: binalar(h) };
    },
    { simdi: (h) => ({ binalar: binalar(h) }) },
  ),
  ...paketli(
    "POST /ciftlik/yukselt",
    (h, g, { dunya }) => {
      const i = binaNo(g.bina);
      const c = h.ciftlik[i];
      if (!c) throw new Ret(400, "Geçersiz");
      if (Number(g.sv) <= c.sv) return { sv: c.sv, binalar: binalar(h) };
      const d = dunya.guncel(h);
      const engel = BV.cftYukseltEngel(c.sv, d.kale, d.dem, d.ate);
      if (engel) throw new Ret(engel.kod as 402 | 409, engel.yazi);
      const [dem, ate] = BV.cftBedel(c.sv);
      Object.assign(c, { birikmis: birikmis(h, i), t: Date.now(), sv: c.sv + 1 });
      dunya.olayEkle(h, { tip: "ciftlik", bedel: true, delta: { dem: -dem, ate: -ate } });
      return { sv: c.sv, binalar: binalar(h) };
    },
    { simdi: (h) => ({ binalar: binalar(h) }) },
  ),
  ...paketli("POST /ciftlik/gecis", (h, _g, { dunya }) => {
    const tarlalar = dunya.kaleler.get(h.id)?.farm;
    if (h.odul.gecis || !Array.isArray(tarlalar) || !tarlalar.length) return {};
    h.odul.gecis = 1;
    const delta = { dem: 0, ate: 0, gum: 0 };
    for (const f of tarlalar.slice(0, BV.FARM_EN_COK).map((t) => BV.farmGuncelle({ ...t })))
      for (const k of ["dem", "ate", "gum"] as const) delta[k] += Math.floor(f[k]);
    if (!Object.values(delta).some(Boolean)) return {};
    dunya.olayEkle(h, { tip: "iade", delta });
    return { delta };
  }),
};
