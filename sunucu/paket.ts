// What may come in, and how a castle does. Any body must be one that fields can be read from; what a device uploads is stored
// and computed with for years, and must lie within what the game can reach. Which copy of a castle holds, and why, stands in
// harita/core/kalenin-yolu.md.
import { orduTopla } from "../harita/core/kural/birlikler";
import { unutmus } from "../harita/core/kural/unutmus";
import type { DurumPaketi } from "../harita/core/sozlesme";
import { nesneMi, sayi } from "../harita/core/yardimci";
import type { Dunya } from "./dunya";
import { buyudu } from "./hesap/buyume";
import { inanilir } from "./hesap/geri-konan";
import { sureleriYaz } from "./hesap/kale-siniri";
import { hizDevri } from "./savas/hiz-hakki";
import type { Oyuncu } from "./tipler";
import { Ret } from "./yol";
import { paketIzi } from "./yonetim/olcum";

/** A record with such a field is neither text nor number to the language, and reading it as one throws. */
const OKUNMAZ = ["toString", "__proto__"];
const EN_DERIN = 20;
export const okunur = (x: unknown, derinlik = EN_DERIN): boolean =>
  typeof x !== "object" ||
  x === null ||
  (derinlik > 0 && !OKUNMAZ.some((k) => Object.hasOwn(x, k)) && Object.values(x).every((y) => okunur(y, derinlik - 1)));

/**
 * A mailbox full of battles between whole alliances has thirty thousand values. Each costs time, in a store of megabytes as in
 * a list without anything in it.
 */
const DEGER = 40_000;
/**
 * The castle itself has some hundred, and whoever looks at it copies them all. Only a queue of traps, built by the hundred, is
 * longer.
 */
const KALE_DEGER = 9000;
/** Has this JSON more values than anything that is sent here? It is told by its signs, before anybody reads it. */
export function cokDegerli(metin: string): boolean {
  if (metin.length <= DEGER) return false;
  let n = 0;
  for (let i = 0; i < metin.length; i++) {
    const c = metin.charCodeAt(i);
    if ((c === 44 || c === 91 || c === 123) && ++n > DEGER) return true; // , [ {
  }
  return false;
}
function degerSay(x: unknown): number {
  if (typeof x !== "object" || x === null) return 1;
  return Object.values(x).reduce<number>((t, y) => t + degerSay(y), 1);
}

const DERINLIK = 12;
/** A queue of traps has a thousand entries, and what was repaired between battles. */
const LISTE = 1500;
const ALAN = 80;
const YAZI = 10_000;
/** Reaches from the smallest price to the clock in milliseconds. */
const SAYI = 1e14;
/** Rules walk through levels one by one. */
const SEVIYE = 100;
const ASKER = 1e9;
const YEREL = 50;

function olcu(x: unknown, derinlik = DERINLIK): boolean {
  if (typeof x === "number") return Math.abs(x) <= SAYI;
  if (typeof x === "string") return x.length <= YAZI;
  if (typeof x !== "object" || x === null) return true;
  if (!derinlik) return false;
  if (Array.isArray(x)) return x.length <= LISTE && x.every((y) => olcu(y, derinlik - 1));
  const alanlar = Object.entries(x);
  return alanlar.length <= LISTE && alanlar.every(([k, y]) => k.length <= ALAN && olcu(y, derinlik - 1));
}
const arada = (x: unknown, enCok: number): boolean =>
  x === undefined || x === null || (Number(x) >= 0 && Number(x) <= enCok);
const hepsiArada = (x: unknown, enCok: number): boolean =>
  !nesneMi(x) || Object.values(x).every((n) => arada(n, enCok));

const yerelMi = (y: unknown): boolean =>
  nesneMi(y) && nesneMi(y.ordu) && hepsiArada(y.ordu, ASKER) && (y.ms === undefined || Number(y.ms) >= 0);

/** Refuses a state that the rules could not compute with, before it touches anything. */
export function paketDenetle(p: Record<string, unknown>): void {
  const { durum: d, disarda, yerel } = p;
  const { posta: _, rapor: __, _yolda: ___, ...kale } = nesneMi(d) ? d : {};
  const uygun =
    nesneMi(d) &&
    olcu(p) &&
    degerSay(kale) <= KALE_DEGER &&
    arada(d.kale, SEVIYE) &&
    arada(d.yoldasSv, SEVIYE) &&
    hepsiArada(d.bina, SEVIYE) &&
    hepsiArada(d.ar, SEVIYE) &&
    [d.suru, d.yarali, disarda].every((ordu) => hepsiArada(ordu, ASKER)) &&
    (yerel === undefined || (Array.isArray(yerel) && yerel.length <= YEREL && yerel.every(yerelMi)));
  if (!uygun) throw new Ret(400, "Geçersiz");
}

/**
 * What the phone moves outside by itself. An army that only the server knows to be on its way home (`olay`) stays noted until the
 * phone has heard of that event. No phone may send an `olay` of its own: such armies would never go, and be more with each upload.
 */
function yerelAl(h: Oyuncu, yerel: NonNullable<DurumPaketi["yerel"]>, tamam: number): void {
  const simdi = Date.now();
  const bilmedigi = (h.yerel ?? []).filter(({ olay = 0 }) => olay > tamam);
  const bildigi = yerel.map(({ ordu, ms, dostlu }) => ({
    ordu: orduTopla([ordu]),
    ...(ms !== undefined && { t: simdi + Number(ms) }),
    ...(dostlu && { dostlu: true as const }),
  }));
  h.yerel = [...bilmedigi, ...bildigi];
}
/**
 * The state that came along with a request: stores it and forgets the events that it contains already, in one step, or
 * the next login would bring them a second time. False for one that a newer upload has overtaken; it is not stored.
 */
export function paketAl(dunya: Dunya, h: Oyuncu, p: DurumPaketi): boolean {
  const tamam = Math.max(0, Math.floor(sayi(p.olayTamam)));
  const sira = Math.max(0, Math.floor(sayi(p.sira)));
  if ((tamam > 0 && tamam < h.tamam) || (sira > 0 && sira < h.sira)) return false;
  if (Array.isArray(p.siralar) && unutmus(h.sira, [...p.siralar, sira])) return false; // the device has died, or come back from a copy
  const olaylar = dunya.olaylar.get(h.id) ?? [];
  const bilinen = olaylar.filter((o) => o.id <= tamam);
  const yeniler = olaylar.filter((o) => o.id > tamam);
  // Both castles are looked at without what the phone has not heard of: it may have revived the dead of the battle before.
  if (yeniler.length) dunya.olaylar.set(h.id, bilinen);
  const eski = dunya.kaleler.get(h.id);
  const once = dunya.bak(h); // by the clock that it was written with: a new one trains nobody
  dunya.kaleKoy(h, p.durum);
  h.saatFarki = Date.now() - sayi(p.saat, Date.now());
  sureleriYaz(h, eski, once, p.durum);
  dunya.oyuncular.set(h.id, h);
  if (nesneMi(p.disarda)) h.disarda = orduTopla([p.disarda]);
  if (p.yerel) yerelAl(h, p.yerel, tamam);
  h.tamam = Math.max(h.tamam, tamam);
  h.sira = Math.max(h.sira, sira);
  if (eski) {
    hizDevri(h, eski, dunya.kaleler.get(h.id)!);
    paketIzi(dunya, h, eski, bilinen);
  }
  if (bilinen.length) dunya.olaylar.set(h.id, []);
  try {
    // Where he has uploaded one before and none is here, it was damaged and deleted: his phone alone still knows it.
    if (eski ? inanilir(dunya, h) : h.emek) h.emek = { t: Date.now() };
    else buyudu(h, once, dunya.bak(h));
    if (yeniler.length) dunya.olaylar.set(h.id, yeniler);
    dunya.ozetle(h);
  } catch {
    throw new Ret(400, "Geçersiz"); // the rules cannot compute with it
  }
  return true;
}
