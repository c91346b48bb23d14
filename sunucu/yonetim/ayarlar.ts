// What an administrator changes while everybody plays: the game's numbers, the shop's prices and its half-price days. The
// store keeps only what differs from the game as it was built; phones fetch that with `GET /ayar`.
import { tr } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import { Ret } from "../yol";
import { degisir, yonetimOku, yonetimYap } from "./kapi";

const KAMPANYA = "KAMPANYA";
const fiyatAdi = (k: string) => `FIYAT.${k}`;

/** The server computes with the same numbers as the phones. */
export function ayarlariUygula(dunya: Dunya): void {
  BV.ayarUygula(Object.fromEntries(dunya.ayarlar));
}
function degistir(dunya: Dunya, k: string, v: number | null): void {
  if (v === null) dunya.ayarlar.delete(k);
  else dunya.ayarlar.set(k, v);
  ayarlariUygula(dunya);
}
/** A number, or null for the built-in one. Everything else is undefined. */
const okunan = (v: unknown): number | null | undefined =>
  v === null ? null : typeof v === "number" && Number.isFinite(v) ? v : undefined;
const yaz = (n: number): string => n.toLocaleString("tr-TR", { maximumFractionDigits: 6 });

const satilan = () => BV.URUN.filter((u) => !u.satilmaz);

export const AYARLAR = {
  ...yonetimOku("GET /yonetim/ayarlar", "yonetici", (_h, _g, { dunya }) => ({
    liste: BV.AYAR_LISTE.map(([k, ad, min, max]) => {
      const deger = Number(BV.ayarAl(k));
      return { k, ad, deger, varsayilan: BV._ayarIlk[k]!, min, max, degisti: dunya.ayarlar.has(k) };
    }),
  })),
  ...yonetimYap("POST /yonetim/ayar", "yonetici", (_h, g, { dunya }) => {
    const satir = BV.AYAR_LISTE.find(([k]) => k === g.k);
    if (!satir) throw new Ret(400, "Geçersiz");
    const [k, ad, min, max] = satir;
    const v = okunan(g.v);
    if (v === undefined || (v !== null && (v < min || v > max))) throw new Ret(400, `Aralık: ${yaz(min)}–${yaz(max)}`);
    const once = Number(BV.ayarAl(k));
    degisir(once !== (v ?? BV._ayarIlk[k]));
    degistir(dunya, k, v === BV._ayarIlk[k] ? null : v);
    const deger = Number(BV.ayarAl(k));
    return { yanit: { deger }, ne: "Oyun ayarı", ayrinti: `${ad}: ${yaz(once)} → ${yaz(deger)}` };
  }),

  ...yonetimOku("GET /yonetim/fiyatlar", "yonetici", (_h, _g, { dunya }) => ({
    liste: satilan().map(({ k, fiyat, tamFiyat }) => ({
      k,
      fiyat: tamFiyat ?? fiyat,
      varsayilan: BV._fiyatIlk[k]!,
      degisti: dunya.ayarlar.has(fiyatAdi(k)),
    })),
    ust: BV.FIYAT_UST,
    kampanya: BV.KAMPANYA,
  })),
  ...yonetimYap("POST /yonetim/fiyat", "yonetici", (_h, g, { dunya }) => {
    const u = satilan().find(({ k }) => k === g.k);
    if (!u) throw new Ret(400, "Geçersiz");
    const v = okunan(g.v);
    if (v === undefined || (v !== null && (!Number.isInteger(v) || v < 1 || v > BV.FIYAT_UST)))
      throw new Ret(400, `Fiyat 1 ile ${tr(BV.FIYAT_UST)} arası olmalı`);
    const once = u.tamFiyat!;
    degisir(once !== (v ?? BV._fiyatIlk[u.k]));
    degistir(dunya, fiyatAdi(u.k), v === BV._fiyatIlk[u.k] ? null : v);
    const fiyat = u.tamFiyat!;
    return { yanit: { fiyat }, ne: "Mağaza fiyatı", ayrinti: `${u.ad}: ${tr(once)} → ${tr(fiyat)} Elmas` };
  }),
  ...yonetimYap("POST /yonetim/kampanya", "yonetici", (_h, g, { dunya }) => {
    if (typeof g.ac !== "boolean") throw new Ret(400, "Geçersiz");
    degisir(g.ac !== BV.KAMPANYA);
    degistir(dunya, KAMPANYA, g.ac ? 1 : null);
    return { yanit: { kampanya: BV.KAMPANYA }, ne: `Yarı yarıya kampanyası ${g.ac ? "açıldı" : "kapandı"}` };
  }),
};
