// The world's state: accounts with their castles, what waits for them, and the one file that keeps it all.
import { createHash, randomBytes } from "node:crypto";
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import type { DurumPaketi, Olay, SunucuDurumu } from "../harita/core/sozlesme";
import type { Durum, Ordu } from "../harita/core/tipler";
import { nesneMi, sayi } from "../harita/core/yardimci";
import { durumTamamla, hastaneBosalt } from "../harita/core/yeni-durum";
import { BV } from "./kural";

export interface SifreOzeti {
  tuz: string;
  ozet: string;
}
/** A code that was mailed. */
export interface Kod {
  kod: string;
  bitis: number;
  deneme: number;
  /** What a registration waits with. */
  eposta: string;
  sifre?: SifreOzeti;
}
export interface Oyuncu {
  id: number;
  eposta?: string;
  sifre?: SifreOzeti;
  google?: string;
  olusturma: number;
  /** Last request. */
  son: number;

  /** The castle as the device sent it last. What happened since waits in `olaylar`. */
  durum: SunucuDurumu | null;
  x: number | null;
  y: number | null;
  ittifak: string;
  disarda: Ordu;
  tamam: number;
  olaylar: Olay[];
  resim: string;

  ciftlik: { sv: number; birikmis: number; t: number }[];
  komutan: {
    gorunum?: string;
    sv: number;
    xp: number;
    esya: { kk1: number; kk2: number; kk3: number };
    gun: { g: string; savas: number; yaratik: number; kitap: number };
  };
  odul: {
    kayit?: 1;
    gecis?: 1;
    basarim: string[];
    giris: { g: string; gun: number };
    vip: string;
    yaratik: { g: string; n: number };
  };
  alinanElmas: number;
  oldurdu: number;
  /** Replies by request key: a repeat gets the same answer and nothing is done twice. */
  yanitlar: Record<string, { t: number; yanit: object }>;
}
interface Kayit {
  sayac: { hesap: number; olay: number };
  hesaplar: Oyuncu[];
  /** By the hash of the key. A key that was replaced stays listed, so that its device is not taken for a deleted account. */
  anahtarlar: [ozet: string, { hesap: number; oldu?: true }][];
  jetonlar: string[];
  satinlar: { hesap: number; tur: string; k: string; z: number }[];
}

/** A claim can wait in a device's queue for days. */
const YANIT_MS = 7 * 86_400_000;

export const ozet = (metin: string): string => createHash("sha256").update(metin).digest("hex");

function yeniOyuncu(id: number): Oyuncu {
  const simdi = Date.now();
  return {
    id,
    olusturma: simdi,
    son: simdi,
    durum: null,
    x: null,
    y: null,
    ittifak: "",
    disarda: {},
    tamam: 0,
    olaylar: [],
    resim: "",
    ciftlik: BV.CFT.map(() => ({ sv: 1, birikmis: 0, t: simdi })),
    komutan: { sv: 1, xp: 0, esya: { kk1: 0, kk2: 0, kk3: 0 }, gun: { g: "", savas: 0, yaratik: 0, kitap: 0 } },
    odul: { basarim: [], giris: { g: "", gun: 0 }, vip: "", yaratik: { g: "", n: 0 } },
    alinanElmas: 0,
    oldurdu: 0,
    yanitlar: {},
  };
}

export class Dunya {
  readonly oyuncular = new Map<number, Oyuncu>();
  readonly anahtarlar = new Map<string, { hesap: number; oldu?: true }>();
  /** Purchases of the phone's store that were paid out. */
  readonly jetonlar = new Set<string>();
  readonly satinlar: Kayit["satinlar"] = [];
  /** By purpose and owner. They are not written down: a restart costs no more than another code. */
  readonly kodlar = new Map<string, Kod>();
  private sayac = { hesap: 0, olay: 0 };
  private bekleyen: ReturnType<typeof setTimeout> | undefined;
  private kapali = false;
  private readonly guncelDurumlar = new WeakMap<Oyuncu, { t: number; d: Durum }>();

  constructor(private readonly dosya: string) {
    mkdirSync(dirname(dosya), { recursive: true });
    if (!existsSync(dosya)) return;
    const k = JSON.parse(readFileSync(dosya, "utf8")) as Kayit;
    this.sayac = k.sayac;
    for (const h of k.hesaplar) this.oyuncular.set(h.id, h);
    for (const [a, kim] of k.anahtarlar) this.anahtarlar.set(a, kim);
    for (const j of k.jetonlar) this.jetonlar.add(j);
    this.satinlar.push(...k.satinlar);
  }

  /** Something changed: it is written soon, once for a burst of changes. */
  degisti(): void {
    if (this.kapali) return; // another world may have opened the file by now
    this.bekleyen ??= setTimeout(() => {
      try {
        this.yaz();
      } catch (e) {
        console.error("The data file could not be written, next try soon:", e);
        this.degisti();
      }
    }, 2000);
  }
  /** Writes under another name first, so that a stop in the middle leaves the old file whole. */
  private yaz(): void {
    clearTimeout(this.bekleyen);
    this.bekleyen = undefined;
    const kayit: Kayit = {
      sayac: this.sayac,
      hesaplar: [...this.oyuncular.values()],
      anahtarlar: [...this.anahtarlar],
      jetonlar: [...this.jetonlar],
      satinlar: this.satinlar.slice(-5000),
    };
    writeFileSync(`${this.dosya}.yeni`, JSON.stringify(kayit), { mode: 0o600 });
    renameSync(`${this.dosya}.yeni`, this.dosya);
  }
  kapat(): void {
    this.kapali = true;
    if (this.bekleyen) this.yaz();
  }

  oyuncuAc(): Oyuncu {
    const h = yeniOyuncu(++this.sayac.hesap);
    this.oyuncular.set(h.id, h);
    this.degisti();
    return h;
  }
  /** A new key for an account. The game keeps only its hash. */
  anahtarVer(h: Oyuncu, otekileriBitir = false): string {
    if (otekileriBitir) this.anahtarlariBitir(h);
    const anahtar = randomBytes(32).toString("base64url");
    this.anahtarlar.set(ozet(anahtar), { hesap: h.id });
    this.degisti();
    return anahtar;
  }
  anahtarlariBitir(h: Oyuncu, kalan?: string): void {
    for (const [a, kim] of this.anahtarlar) if (kim.hesap === h.id && a !== kalan) kim.oldu = true;
    this.degisti();
  }
  sil(h: Oyuncu): void {
    this.oyuncular.delete(h.id);
    for (const [a, kim] of this.anahtarlar) if (kim.hesap === h.id) this.anahtarlar.delete(a);
    this.degisti();
  }
  epostadan(eposta: string): Oyuncu | undefined {
    for (const h of this.oyuncular.values()) if (h.eposta === eposta) return h;
    return undefined;
  }

  /**
   * The state that came along with a request: stores it and forgets the events that it contains already, in one step, or
   * the next login would bring them a second time. One that a newer upload has overtaken is not stored.
   */
  paketAl(h: Oyuncu, p: DurumPaketi): void {
    const tamam = Math.max(0, Math.floor(sayi(p.olayTamam)));
    if (!nesneMi(p.durum) || (tamam > 0 && tamam < h.tamam)) return;
    const yer = (n: unknown) => (typeof n === "number" && Number.isFinite(n) ? n : null);
    h.durum = p.durum;
    h.x = yer(p.x);
    h.y = yer(p.y);
    h.ittifak = String(p.ittifak ?? "").slice(0, 4);
    if (nesneMi(p.disarda)) h.disarda = p.disarda;
    h.tamam = Math.max(h.tamam, tamam);
    h.olaylar = h.olaylar.filter((o) => o.id > tamam);
    this.guncelDurumlar.delete(h);
    this.degisti();
  }

  /** What the player really has by now: his last upload, the events that he has not fetched, and every job that ended. */
  guncel(h: Oyuncu): Durum {
    const simdi = Date.now();
    const eski = this.guncelDurumlar.get(h);
    if (eski && simdi - eski.t < 5000) return structuredClone(eski.d);
    let d = durumTamamla(structuredClone(h.durum ?? {}));
    for (const { posta, ...olay } of h.olaylar) d = BV.olayUygula(d, olay);
    hastaneBosalt(d, simdi);
    BV.islerBitir(d);
    BV.bilIsle(d);
    BV.tuzakIsle(d);
    BV.surIsle(d);
    this.guncelDurumlar.set(h, { t: simdi, d });
    return structuredClone(d);
  }

  /** The only way to change what a player has: his device applies the event and sends the result. */
  olayEkle(h: Oyuncu, olay: Omit<Olay, "id">): void {
    // Devices skip ids that they had before. The clock keeps them rising even when the last ones never reached the file.
    this.sayac.olay = Math.max(this.sayac.olay + 1, Date.now());
    h.olaylar.push({ id: this.sayac.olay, ...olay });
    this.guncelDurumlar.delete(h);
    this.degisti();
  }

  /** Does something once for each request key. */
  birKez<Y extends object>(h: Oyuncu, ik: unknown, is: () => Y): Y {
    if (typeof ik !== "string" || !/^[a-z0-9-]{6,40}$/i.test(ik)) return is();
    const simdi = Date.now();
    for (const [k, y] of Object.entries(h.yanitlar)) if (simdi - y.t > YANIT_MS) delete h.yanitlar[k];
    const eski = Object.hasOwn(h.yanitlar, ik) ? h.yanitlar[ik] : undefined;
    if (eski) return eski.yanit as Y;
    const yanit = is();
    h.yanitlar[ik] = { t: simdi, yanit };
    this.degisti();
    return yanit;
  }
}
