// The general chat and those of the alliances. Every phone asks for them every few seconds, so each channel's list is made
// once for all who read it; only the marks on own lines differ.

import { SOHBET_HARF } from "../../harita/core/kural/sinirlar";
import type { SohbetEki, SohbetMesaji } from "../../harita/core/sozlesme";
import { bosYazi, kalanMs } from "../../harita/core/yardimci";
import { akan } from "../akan";
import { type Dunya, ozet } from "../dunya";
import { genelYazabilir, haritadaOl } from "../hesap/engel";
import { seviyesi } from "../hesap/kale-ozeti";
import { GENEL, odaBul } from "../ses/oda";
import type { Oyuncu, SohbetK } from "../tipler";
import { DK, hesapli, izlenen, Ret, sinirla, yenileriSinirla } from "../yol";

/** Lines that phones show, and those that a channel keeps. */
const GORUNEN = 60;
const SAKLANAN = 100;
/** Lines that those who came today write to everybody in a minute, all of one address. */
const YENILERDEN = 30;
/** After this time a new name or picture shows beside older lines too. */
const TAZELE_MS = 10_000;

const CINS: Record<string, string> = { kralice: "k", kral: "e" };

interface Kanal {
  liste: SohbetMesaji[];
  yazanlar: Set<number>;
  metin: string;
  imza: string;
}
interface Sohbet {
  surum: number;
  t: number;
  satirlar: Map<number, SohbetK[]>;
  kanallar: Map<number, Kanal>;
}
const sohbetler = new WeakMap<Dunya, Sohbet>();
const BOS: Kanal = { liste: [], yazanlar: new Set(), metin: "[]", imza: "" };

/** Everything that is said, by channel, the oldest first. */
function sohbeti(dunya: Dunya): Sohbet {
  const { surum } = dunya.sohbetler;
  const eski = sohbetler.get(dunya);
  if (eski?.surum === surum) return eski;
  const satirlar = new Map<number, SohbetK[]>();
  for (const s of dunya.sohbetler.values()) {
    const kanal = satirlar.get(s.kanal);
    if (kanal) kanal.push(s);
    else satirlar.set(s.kanal, [s]);
  }
  const yeni = { surum, t: akan(), satirlar, kanallar: new Map() };
  sohbetler.set(dunya, yeni);
  return yeni;
}
/** The lines of a channel, the oldest first. */
export const satirlari = (dunya: Dunya, kanal: number): readonly SohbetK[] => sohbeti(dunya).satirlar.get(kanal) ?? [];

function mesaj(dunya: Dunya, { id, hesap, m, ek, z }: SohbetK): SohbetMesaji[] {
  const h = dunya.oyuncular.get(hesap);
  if (!h) return [];
  const kim = { kim: h.id, resim: h.resim, sv: seviyesi(h), itt: dunya.etiket(h), vip: kalanMs(h.ozet?.vip) > 0 };
  return [
    { id, ad: dunya.adi(h), m, ben: false, ...kim, cins: CINS[h.komutan.gorunum ?? ""] ?? "", ...(ek && { ek }), z },
  ];
}
function kanali(dunya: Dunya, no: number): Kanal {
  const s = sohbeti(dunya);
  if (akan() - s.t > TAZELE_MS) Object.assign(s, { t: akan(), kanallar: new Map() });
  const hazir = s.kanallar.get(no);
  if (hazir) return hazir;
  const liste = satirlari(dunya, no)
    .slice(-GORUNEN)
    .flatMap((x) => mesaj(dunya, x));
  const metin = JSON.stringify(liste);
  const kanal = { liste, yazanlar: new Set(liste.map((x) => x.kim)), metin, imza: ozet(metin).slice(0, 16) };
  s.kanallar.set(no, kanal);
  return kanal;
}
const okunan = (k: Kanal, h: Oyuncu | undefined): string =>
  h && k.yazanlar.has(h.id) ? JSON.stringify(k.liste.map((x) => (x.kim === h.id ? { ...x, ben: true } : x))) : k.metin;

/** `kanal` is an alliance's number, or 0 for everybody. */
export function sohbeteYaz(dunya: Dunya, h: Oyuncu, kanal: number, m: string, ek?: SohbetEki): void {
  const eskiler = satirlari(dunya, kanal).slice(0, 1 - SAKLANAN);
  const id = dunya.no("sohbet");
  dunya.sohbetler.set(id, { id, kanal, hesap: h.id, m, z: Date.now(), ...(ek && { ek }) });
  for (const s of eskiler) dunya.sohbetler.delete(s.id);
}
/** The number of the channel that a request names. */
export function kanalNo(h: Oyuncu, kanal: unknown): number {
  if (kanal === "genel") return 0;
  if (kanal !== "ittifak") throw new Ret(400, "Geçersiz");
  if (!h.ittifak) throw new Ret(409, "Bir ittifakta değilsin");
  return h.ittifak;
}

export const SOHBET = {
  ...izlenen("GET /sohbet", (h, dunya) => {
    const genel = kanali(dunya, 0);
    const ittifak = h?.ittifak ? kanali(dunya, h.ittifak) : BOS;
    return {
      imza: `${h?.id ?? 0}-${h?.ittifak ?? 0}-${genel.imza}${ittifak.imza}`,
      yap: () => `{"genel":${okunan(genel, h)},"ittifak":${okunan(ittifak, h)},"ittifakVar":${!!h?.ittifak}}`,
    };
  }),
  ...hesapli("POST /sohbet", (h, g, c) => {
    // The sender finds his line again by its letters: only what would break the line is replaced.
    const m = String(g.yazi ?? "")
      .replace(/\p{Cc}/gu, " ")
      .trim()
      .slice(0, SOHBET_HARF);
    if (bosYazi(m)) throw new Ret(400, "Geçersiz");
    const kanal = kanalNo(h, g.kanal);
    haritadaOl(h);
    if (!kanal) genelYazabilir(h);
    if (!kanal && !h.eposta && !odaBul(c.dunya, GENEL).kayitsiz) throw new Ret(403, "Yazmak için kaydol");
    sinirla(`sohbet|${h.id}`, 1, 2000);
    if (!kanal) yenileriSinirla("sohbet", h, c, YENILERDEN, DK);
    sohbeteYaz(c.dunya, h, kanal, m);
    return {};
  }),
};
