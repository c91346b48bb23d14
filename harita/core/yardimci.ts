// Small tools of the core that are no members of `BV`: store access that never throws, days, rounding, the bag.

import type { DepoAdi, OturumAdi } from "./saklanan";
import type { Durum, Ist, Ordu } from "./tipler";

/**
 * The device's store fails in private windows, with a full disk, or is missing altogether. What it does not take lasts as
 * long as the page, so that the game and its requests go on.
 */
function guvenli<Ad extends string>(depo: () => Storage) {
  const elde = new Map<string, string>();
  const oku = (anahtar: Ad): string | null => {
    try {
      return elde.get(anahtar) ?? depo().getItem(anahtar);
    } catch {
      return null;
    }
  };
  return {
    oku,
    /** False when the value lasts only as long as the page. */
    yaz(anahtar: Ad, deger: string): boolean {
      elde.delete(anahtar);
      try {
        depo().setItem(anahtar, deger);
        return true;
      } catch {
        elde.set(anahtar, deger);
        return false;
      }
    },
    /** Keeps a value as long as the page, whatever the device holds. */
    tut(anahtar: Ad, deger: string): void {
      elde.set(anahtar, deger);
    },
    /** Whether this page alone has the value. */
    eldeMi: (anahtar: Ad): boolean => elde.has(anahtar),
    /** Removes what the device holds; what the page holds stays. */
    cihazdanSil(anahtar: Ad): void {
      try {
        depo().removeItem(anahtar);
      } catch {}
    },
    sil(...anahtarlar: Ad[]): void {
      for (const a of anahtarlar) elde.delete(a);
      try {
        for (const a of anahtarlar) depo().removeItem(a);
      } catch {}
    },
    bosalt(): void {
      elde.clear();
      try {
        depo().clear();
      } catch {}
    },
    /** The parsed value, or null when it is missing or unreadable. */
    json<T>(anahtar: Ad): T | null {
      try {
        return JSON.parse(oku(anahtar) ?? "null") as T | null;
      } catch {
        return null;
      }
    },
  };
}
export const depo = guvenli<DepoAdi>(() => localStorage);
export const oturumDepo = guvenli<OturumAdi>(() => sessionStorage);

export const iki = (n: number): string => String(n).padStart(2, "0");

/** The device's calendar day, without leading zeros: 2025-3-7. */
export function gunAnahtari(simdi: number = Date.now()): string {
  const g = new Date(simdi);
  return `${g.getFullYear()}-${g.getMonth() + 1}-${g.getDate()}`;
}
/** The device's time zone, in minutes east of UTC. The server counts what may be done on a day by the player's own calendar. */
export const dilim = (): number => -new Date().getTimezoneOffset();
/** The Monday of the device's calendar week, written as a day. */
export function haftaAnahtari(simdi: number = Date.now()): string {
  const g = new Date(simdi);
  g.setHours(12, 0, 0, 0); // noon keeps the day when the clocks change
  g.setDate(g.getDate() - ((g.getDay() + 6) % 7));
  return gunAnahtari(g.getTime());
}
export function ayAnahtari(simdi: number = Date.now()): string {
  const g = new Date(simdi);
  return `${g.getFullYear()}-${g.getMonth() + 1}`;
}
/** The calendar day in UTC+3, with leading zeros: 2025-03-07. The same moment everywhere, so that travel earns nothing. */
export function kepGunu(simdi: number = Date.now()): string {
  const g = new Date(simdi + 3 * 3_600_000);
  return `${g.getUTCFullYear()}-${iki(g.getUTCMonth() + 1)}-${iki(g.getUTCDate())}`;
}
/** The Monday of that calendar's week. */
export function kepHaftasi(simdi: number = Date.now()): string {
  const gun = new Date(simdi + 3 * 3_600_000).getUTCDay();
  return kepGunu(simdi - ((gun + 6) % 7) * 86_400_000);
}

/** A player's name or words inside a sentence, marked by invisible signs: only what is around them is translated. */
export const isim = (metin = ""): string => metin && `\u2068${isaretsiz(metin)}\u2069`;
export const isaretsiz = (metin: string): string => metin.replace(/[\u2068\u2069]/g, "");

/** A finite number, else the other value. Records come from older versions, servers and wiped stores. */
export function sayi(x: unknown, yoksa = 0): number {
  return typeof x === "number" && Number.isFinite(x) ? x : yoksa;
}
/** A whole number of at least 0. */
export function adet(x: unknown): number {
  return Math.max(0, Math.floor(sayi(Number(x ?? 0))));
}
/** How many soldiers an army has. */
export function askerToplam(ordu: Ordu | undefined): number {
  return Object.values(ordu ?? {}).reduce<number>((t, n) => t + adet(n), 0);
}
export function arasi(x: number, enAz: number, enCok: number): number {
  return Math.min(enCok, Math.max(enAz, x));
}
/** What is left until a moment, in milliseconds, never below 0. */
export function kalanMs(bitis: number | null | undefined, simdi: number = Date.now()): number {
  return Math.max(0, sayi(bitis) - simdi);
}

/** The time of day: 08:05. */
export function saati(zaman: number | string | null): string {
  const t = new Date(zaman ?? 0);
  return `${iki(t.getHours())}:${iki(t.getMinutes())}`;
}

/** What is left, as a clock: 1:04:09, 4:09. */
export function saatYaz(saniye: number): string {
  const sn = Math.max(0, Math.ceil(saniye));
  const [sa, dk, s] = [Math.floor(sn / 3600), Math.floor((sn % 3600) / 60), iki(sn % 60)];
  return sa ? `${sa}:${iki(dk)}:${s}` : `${dk}:${s}`;
}

/** The same in words, rounded up: 3 saat, 40 dakika. */
export function sureSoyle(ms: number): string {
  const dk = Math.max(1, Math.ceil(ms / 60_000));
  return dk < 60 ? `${dk} dakika` : `${Math.ceil(dk / 60)} saat`;
}

const binlik = /* @__PURE__ */ new Intl.NumberFormat("tr-TR", { maximumFractionDigits: 0 });
/** Turkish digit grouping of the whole number: 1.234.567. */
export function tr(n: number): string {
  return binlik.format(Math.round(n));
}

export function cantaEkle(d: Durum, anahtar: string, n: number): void {
  d.canta ??= {};
  const yeni = adet(d.canta[anahtar]) + n;
  if (yeni > 0) d.canta[anahtar] = yeni;
  else delete d.canta[anahtar];
}
/** Takes n pieces out of the bag; false, with nothing taken, when there are fewer. */
export function cantaAl(d: Durum, anahtar: string, n = 1): boolean {
  if (adet(d.canta?.[anahtar]) < n) return false;
  cantaEkle(d, anahtar, -n);
  return true;
}

/** Takes what the player owes out of what he has by now. */
export function borcOde(d: Durum): void {
  if (!d.borc) return;
  for (const k of ["dem", "ate", "gum", "elmas"] as const) {
    const n = Math.min(sayi(d.borc[k]), sayi(d[k]));
    if (n > 0) {
      d[k] -= n;
      d.borc[k] = d.borc[k]! - n;
    }
    if (!d.borc[k]) delete d.borc[k];
  }
  if (!Object.keys(d.borc).length) delete d.borc;
}

/** Battle statistics with every counter present. */
export function istatistik(d: Durum): Ist {
  d.ist = { zafer: 0, yenilgi: 0, dem: 0, ate: 0, yarali: 0, olen: 0, enSv: 0, ...d.ist };
  return d.ist;
}
const ondalik = /* @__PURE__ */ new Intl.NumberFormat("tr-TR", { maximumFractionDigits: 1 });
/** A number with at most one decimal: 4, 4,5, 1.234,5. */
export function tekOndalik(x: number): string {
  return ondalik.format(Math.round((Number(x) || 0) * 10) / 10);
}
/** A bonus in per cent: +%4,5. */
export function arti(x: number): string {
  return `+%${tekOndalik(x)}`;
}

export function uyu(ms: number): Promise<void> {
  return new Promise((bitti) => setTimeout(bitti, ms));
}

/** A record with named fields: no list, no null. */
export function nesneMi(x: unknown): x is Record<string, unknown> {
  return typeof x === "object" && x !== null && !Array.isArray(x);
}
/** A text that no other screen or request has: session tokens, request keys. */
export function jeton(): string {
  return Date.now().toString(36) + Math.random().toString(36).slice(2, 8);
}
/** Signs without a shape, some of which turn the text around them, and letters that look like a blank. */
const GORUNMEZ = /\p{Cf}|\u034f|[\u115f\u1160\u2800\u3164\uffa0]/gu;
/** Whoever reads it would see nothing; a sign that chooses how the one before it looks is nothing alone. */
export const bosYazi = (m: string): boolean => !m.replace(/[\p{Cf}\p{DI}\u2800]/gu, "").trim();
/** A name that stands anywhere without harm: no markup, nothing that can't be seen, no runs of blanks. */
export function adTemizle(ad: string): string {
  const temiz = ad
    .replace(/[<>&"]/g, "")
    .replace(GORUNMEZ, "")
    .replace(/\s+/g, " ")
    .trim();
  return bosYazi(temiz) ? "" : temiz;
}
/** Keyboards write the same letter in several ways, and add a blank; the server knows one. */
export const sifreDuz = (metin: string): string => metin.trim().normalize("NFC");
/** What was typed, and what it is held against: few keyboards have İ, ı or ş, and "Ivan" is typed as "ivan". */
export const sade = (metin: string): string =>
  metin.toLocaleLowerCase("tr").replaceAll("ı", "i").normalize("NFD").replace(/\p{M}/gu, "");
/** Would players take it for the management's? Its letters and its mails are signed with that name. */
export const yonetimAdiMi = (ad: string): boolean =>
  ad
    .normalize("NFKD")
    .toLowerCase()
    .replaceAll("ı", "i")
    .replace(/[^\p{L}]/gu, "")
    .includes("yonetim");

const EK: Record<number, string> = {
  3: "te",
  4: "te",
  5: "te",
  70: "te",
  6: "da",
  9: "da",
  10: "da",
  30: "da",
  90: "da",
  40: "ta",
  60: "ta",
};
/** The ending that says "at" behind a number: 5'te, 10'da, 20'de. */
export function bulunmaEki(n: number): string {
  const t = Math.floor(Number(n) || 0);
  const ek = t % 10 || 10 * Math.floor((t % 100) / 10) || 100;
  return `'${EK[ek] ?? "de"}`;
}
