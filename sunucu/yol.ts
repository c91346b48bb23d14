// How a request reaches its handler: who may call, how often, and what a refusal looks like.

import { createHash } from "node:crypto";
import { retYazisi } from "../harita/core/retler";
import type { DurumPaketi, PaketliYol, SadeYol, Sozlesme, Yanit, Yol } from "../harita/core/sozlesme";
import { arasi, kepGunu, sayi } from "../harita/core/yardimci";
import { akan } from "./akan";
import type { Dunya } from "./dunya";
import type { Alis, GoogleHesabi, Oyuncu, SifreOzeti } from "./tipler";
import type { Kim } from "./yonetim/yetki";

export const DK = 60_000;
export const SAAT = 60 * DK;
export const GUN = 24 * SAAT;

/** The day that a player's own calendar shows. It never goes back: travelling earns nothing. */
export function onunGunu(dilim: unknown, onceki = "", simdi = Date.now()): string {
  const gun = kepGunu(simdi + (arasi(sayi(dilim, 180), -720, 840) - 180) * DK);
  return gun > onceki ? gun : onceki;
}

/** A refusal that the player reads word for word. */
export class Ret extends Error {
  constructor(
    readonly kod: 400 | 401 | 402 | 403 | 404 | 409 | 413 | 428 | 429 | 503,
    yazi: string,
    /** What the reply says beside that. */
    readonly ek?: object,
  ) {
    const { stackTraceLimit } = Error;
    Error.stackTraceLimit = 0; // nobody reads where a refusal came from, and whoever is refused often should cost little
    super(yazi);
    Error.stackTraceLimit = stackTraceLimit;
  }
}

export const yetkinYok = (): Ret => new Ret(403, "Yetkin yok");

/** What `once` of a row has made or learned: a password's hash, a picture, a translation, whom Google vouches for, what was paid. */
interface Onceden {
  sifre?: SifreOzeti;
  resim?: string;
  ceviri?: string;
  google?: GoogleHesabi;
  alis?: Alis;
  ses?: { url: string; token: string };
}
export interface Cagri extends Onceden {
  dunya: Dunya;
  /** Hash of the caller's key, "" without one. */
  anahtar: string;
  adres: string;
  /** Hash of the key that a device of the staff has, "" without one. */
  cihaz?: string;
  /** Test purchases and test sign-ins are accepted. */
  gelistirme: boolean;
  /** The state that came along was overtaken by a newer one. */
  eski?: boolean;
}
type Alan<Istek> = Istek extends unknown ? keyof Istek : never;
/** The fields that may have come; what they hold is still to be looked at. */
export type Govde<Y extends Yol> = { [A in Alan<Sozlesme[Y]["istek"]> | "ik"]?: unknown };

export interface Satir {
  /** "hesap" wants a living key. */
  kim: "hesap" | "acik";
  /** The staff alone, and who of it. */
  yetki?: Kim;
  /** Such a path that does not ask for the second password. */
  sifresiz?: true;
  paketli?: true;
  /** What a phone may still say whose key has just ended, beside its refusal. */
  olu?: (c: Cagri) => ((p: DurumPaketi) => void) | undefined;
  /** What takes long is done beforehand, while others are served. */
  once?: (govde: Record<string, unknown>, c: Cagri) => Promise<Onceden>;
  /** Largest body in bytes, where it is not the usual one. */
  boy?: number;
  /** As many light requests as it costs the server, beside its body. */
  yuk?: number;
  /** What a phone that asks again and again is told as long as nothing is new; then nothing is stored. */
  durgun?: (h: Oyuncu, c: Cagri) => object | undefined;
  /** What the reply tells of the present: a repeated one brings it anew, or the phone would show what was. */
  simdi?: (h: Oyuncu, c: Cagri) => object;
  isle: (govde: Record<string, unknown>, h: Oyuncu, c: Cagri) => object;
}
interface OrtakSecenek<S extends object = object> {
  /** Fields that must be fresh in each reply. */
  son?: () => S;
  /** Whose change must show at once, because a phone asks again after its own deed. */
  surum?: (dunya: Dunya) => number;
  /** How old a reply may be, in ms, where the usual second is too short for making it. */
  omur?: (dunya: Dunya) => number;
}
/** A list that is the same for everybody, as the text of its reply. */
interface OrtakSatir extends OrtakSecenek {
  ortak: (dunya: Dunya) => string;
}
/**
 * A list that phones ask for every few seconds, with or without an account. Its mark tells whether it is still the one that
 * they have; only a changed one is made and sent.
 */
interface IzlenenSatir {
  /** "hesap" wants a living key, as above. */
  kim?: "hesap";
  izle: (h: Oyuncu | undefined, dunya: Dunya) => { imza: string; yap: () => string };
}
export type HerSatir = Satir | OrtakSatir | IzlenenSatir;
/** A row under its path: the list of all rows must have one for each path of the contract. */
export const satir = <Y extends Yol>(yol: Y, s: object) => ({ [yol]: s }) as Record<Y, HerSatir>;

/** A claim can wait in a device's queue for days. */
export const YANIT_MS = 7 * GUN;
/** The name under which the first reply to a wish is kept; undefined for what is no request key. */
export const yanitAdi = (h: Oyuncu, yol: string, ik: unknown): string | undefined =>
  typeof ik === "string" && /^[\w-]{6,60}$/.test(ik) ? `${h.id}|${yol}|${ik}` : undefined;

/** Everybody may call; there is no player. */
export const acik = <Y extends SadeYol>(
  yol: Y,
  isle: (govde: Govde<Y>, c: Cagri) => Yanit<Y>,
  ek?: Pick<Satir, "once">,
) => satir(yol, { kim: "acik", ...ek, isle: (g: Govde<Y>, _h: Oyuncu, c: Cagri) => isle(g, c) });
/** A player with a living key. */
export const hesapli = <Y extends SadeYol>(
  yol: Y,
  isle: (h: Oyuncu, govde: Govde<Y>, c: Cagri) => Yanit<Y>,
  ek?: Pick<Satir, "once" | "boy" | "yuk" | "simdi">,
) => satir(yol, { kim: "hesap", ...ek, isle: (g: Govde<Y>, h: Oyuncu, c: Cagri) => isle(h, g, c) });
/** A player with a living key, whose phone repeats this POST all day. */
export const yoklama = <Y extends SadeYol>(
  yol: Y,
  durgun: (h: Oyuncu, c: Cagri) => Yanit<Y> | undefined,
  isle: (h: Oyuncu, govde: Govde<Y>, c: Cagri) => Yanit<Y>,
  ek?: Pick<Satir, "simdi">,
) => satir(yol, { kim: "hesap", ...ek, durgun, isle: (g: Govde<Y>, h: Oyuncu, c: Cagri) => isle(h, g, c) });
/** A player whose state is stored before anything else happens. */
export const paketli = <Y extends PaketliYol | "PUT /kale">(
  yol: Y,
  isle: (h: Oyuncu, govde: Govde<Y>, c: Cagri) => Yanit<Y>,
  ek?: Pick<Satir, "olu" | "simdi">,
) => satir(yol, { kim: "hesap", paketli: true, ...ek, isle: (g: Govde<Y>, h: Oyuncu, c: Cagri) => isle(h, g, c) });

export const ortak = <Y extends Yol, S extends Partial<Yanit<Y>> = object>(
  yol: Y,
  yap: (dunya: Dunya) => Omit<Yanit<Y>, keyof S>,
  secenek: OrtakSecenek<S> = {},
) => satir(yol, { ortak: (dunya: Dunya) => JSON.stringify(yap(dunya)), ...secenek });
/** One that is kept as text. */
export const ortakMetin = <Y extends Yol>(yol: Y, ortak: OrtakSatir["ortak"], secenek: OrtakSecenek = {}) =>
  satir(yol, { ortak, ...secenek });

export const izlenen = <Y extends Yol>(yol: Y, izle: IzlenenSatir["izle"]) => satir(yol, { izle });
/** A record of a player's own. Its mark is made of its text: whatever runs in it, an old one is never taken for new. */
export const izlenenKayit = <Y extends SadeYol>(yol: Y, yap: (h: Oyuncu, dunya: Dunya) => string) =>
  satir(yol, {
    kim: "hesap",
    izle(h: Oyuncu, dunya: Dunya) {
      const metin = yap(h, dunya);
      return { imza: createHash("sha1").update(metin).digest("base64url"), yap: () => metin };
    },
  });

/** Counts what happened lately under a name: n times in a span of time, then a refusal. What it returns takes this one back. */
const sayaclar = new Map<string, number[]>();
let temizlendi = 0;
export function sinirla(ad: string, n: number, ms: number, yazi = retYazisi("cokSik")): () => void {
  const simdi = akan();
  const son = (sayaclar.get(ad) ?? []).filter((t) => simdi - t < ms);
  if (son.length >= n) throw new Ret(429, yazi);
  son.push(simdi);
  sayaclar.set(ad, son);
  if (simdi - temizlendi > DK) {
    temizlendi = simdi;
    for (const [k, t] of sayaclar) if (!t.length || simdi - t.at(-1)! > SAAT) sayaclar.delete(k);
  }
  return () => {
    const sayac = sayaclar.get(ad) ?? [];
    const yeri = sayac.indexOf(simdi); // one: others can have come in the same moment
    if (yeri >= 0) sayac.splice(yeri, 1);
  };
}

/**
 * The larger network to which a caller's belongs, where he has IPv6. One line can bring thousands of networks; elsewhere thousands of
 * neighbours have one each, and what counts by this must leave room for them.
 */
export const agi = (adres: string): string => adres.replace(/:\w+$/, "");

/**
 * One machine makes a hundred guests in minutes: those who came today share what their address may do. Nobody else pays for
 * his neighbours, because thousands of phones have the one address of their mobile carrier.
 */
const bugunGeldi = ({ olusturma }: Oyuncu): boolean => Date.now() - olusturma < GUN;
export function yenileriSinirla(ne: string, h: Oyuncu, { adres, gelistirme }: Cagri, n: number, ms: number): void {
  if (!gelistirme && bugunGeldi(h)) sinirla(`${ne}|${adres}`, n, ms);
}

/** What the staff reads has an end: nobody pushes out all others' letters, complaints and payments, nor do a hundred guests. */
export function yonetimIcin(ne: string, h: Oyuncu, c: Cagri): void {
  sinirla(`${ne}|${h.id}`, 5, SAAT);
  yenileriSinirla(ne, h, c, 20, SAAT);
}

/** Amounts that run out: so much at once under a name, and as much again in a span of time. */
const kullanilan = new Map<string, { t: number; n: number }>();
let suzuldu = 0;
export function butceden(ad: string, n: number, enCok: number, ms: number): void {
  const simdi = akan();
  const eski = kullanilan.get(ad);
  const dolu = eski ? Math.max(0, eski.n - ((simdi - eski.t) / ms) * enCok) : 0;
  if (dolu + n > enCok) throw new Ret(429, retYazisi("cokSik"));
  kullanilan.set(ad, { t: simdi, n: dolu + n });
  if (simdi - suzuldu < DK) return;
  suzuldu = simdi;
  for (const [k, { t }] of kullanilan) if (simdi - t > DK) kullanilan.delete(k); // no span is longer
}

/**
 * The server's time is everybody's, so each has his share of it. A light request is one. Whoever fights all evening with a full
 * mailbox needs half of his.
 */
export function vakitAyir(h: Oyuncu, adres: string, n: number): void {
  butceden(`vakit|${h.id}`, n, 3000, DK);
  if (bugunGeldi(h)) butceden(`vakit|${adres}`, n, 1000, 2000);
}

const BIRIKEN_MS = 7 * GUN;
/**
 * What a device says it has done must fit into the time that passed. Time that was not used is kept for a week, because
 * reports can wait for a connection; what does not fit yet is sent again later.
 */
export function sureyeSigdir(h: Oyuncu, ne: keyof Oyuncu["harcananSure"], ms: number): void {
  const simdi = Date.now();
  const bitis = Math.max(h.harcananSure[ne] ?? h.olusturma - SAAT, simdi - BIRIKEN_MS) + ms;
  if (bitis > simdi) throw new Ret(429, retYazisi("cokSik"));
  h.harcananSure[ne] = bitis;
}

/** A text from outside, in one line. It stays as it was written: whoever shows it escapes it. */
export function temizYazi(x: unknown, enCok: number): string {
  return String(x ?? "")
    .replace(/\p{Cc}/gu, " ")
    .replace(/\s+/g, " ")
    .trim()
    .slice(0, enCok);
}
