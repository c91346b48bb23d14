// The embedded store under the world: what a reply has promised is on disk.
//
// A `Tablo` is a Map whose records all live in memory; an `Arsiv` holds what is seldom read and is looked up on disk, a `Raf` what
// is large and read by those who play. All are changed inside a step (`islem`), which counts as a whole or, when it throws, not at
// all. Steps that end close together share one write to the disk, and `diskte` resolves once they are there.
import { chmodSync, closeSync, mkdirSync, openSync, statSync, utimesSync } from "node:fs";
import { dirname } from "node:path";
import { getHeapStatistics } from "node:v8";
import Database from "libsql";
import { konsola } from "./konsol";

type Anahtar = string | number;
interface Satir {
  v: string;
  /** From then on the row may go; null keeps it for good. */
  bitis: number | null;
}

/** What went wrong with the store, in words for whoever runs the server. It never holds a record. */
export class DepoHatasi extends Error {}

/** Read as text, a single letter that a failing disk has spoilt would end the whole server, whoever asks. */
const BAYTLAR = "cast(v as blob) as v";

/** One table on disk, and what waits to be written to it. */
class Defter<K extends Anahtar> {
  readonly bekleyen = new Map<K, Satir | null>();
  private readonly sec;
  private readonly koy;
  private readonly at;

  constructor(
    private readonly db: Database.Database,
    readonly ad: string,
    tur: "integer" | "text",
  ) {
    db.exec(`create table if not exists "${ad}" (k ${tur} primary key, v text not null, bitis integer) strict`);
    // Without it everybody waits each minute until the whole file has been read for the few rows that may go.
    db.exec(`create index if not exists "${ad}_bitis" on "${ad}" (bitis) where bitis is not null`);
    this.sec = db.prepare(`select ${BAYTLAR} from "${ad}" where k = ?`);
    this.koy = db.prepare(
      `insert into "${ad}" values (?, ?, ?) on conflict (k) do update set v = excluded.v, bitis = excluded.bitis`,
    );
    this.at = db.prepare(`delete from "${ad}" where k = ?`);
  }
  oku(k: K): string | undefined {
    const b = this.bekleyen.get(k);
    if (b !== undefined) return b?.v;
    const [satir] = this.sec.all([k]) as { v: ArrayBuffer }[]; // `get` would leave the statement open, and with it the file
    return satir && Buffer.from(satir.v).toString();
  }
  /** All keys, each with these fields of its record: SQLite picks them out in a tenth of the time that the whole ones take. */
  alanlar<A extends string = never>(...alanlar: A[]): Iterable<{ k: K } & Record<A, unknown>> {
    const secilen = ["k", ...alanlar.map((a) => `v ->> '${a}' as "${a}"`)].join();
    return this.db.prepare(`select ${secilen} from "${this.ad}"`).iterate() as Iterable<{ k: K } & Record<A, unknown>>;
  }
  /** Is there a record that nobody could read? */
  bozuk(): boolean {
    return this.db.prepare(`select 1 from "${this.ad}" where not json_valid(v) limit 1`).all().length > 0;
  }
  hepsi(): Iterable<{ k: K; v: ArrayBuffer }> {
    return this.db.prepare(`select k, ${BAYTLAR} from "${this.ad}"`).iterate() as Iterable<{ k: K; v: ArrayBuffer }>;
  }
  yaz(): void {
    for (const [k, s] of this.bekleyen) s ? this.koy.run([k, s.v, s.bitis]) : this.at.run([k]);
  }
  eskileriSil(simdi: number): void {
    this.db.exec(`delete from "${this.ad}" where bitis < ${simdi}`);
  }
}

type Yazimlar<K> = Map<K, Satir | null>;
/** What all kinds of table do at the end of a step. */
interface Uye<K extends Anahtar> {
  readonly defter: Defter<K>;
  /** Has this step changed anything here? */
  degismis(): boolean;
  /** The changes of this step, as they go to the disk. */
  topla(): Yazimlar<K>;
  /** The step is over; `geri` takes its changes back. */
  bitir(geri: boolean): void;
  /** Takes over what is stored. */
  geriOku(anahtarlar: Iterable<K>): void;
  /** A record that is no longer what is stored. */
  unutulan(): K | undefined;
}

/**
 * Records by key, all in memory. Change one as you like, then `set` it (again): that is what stores it. Iterating, `get`
 * and `has` are a Map's own.
 */
export class Tablo<K extends Anahtar, V> extends Map<K, V> implements Uye<K> {
  private readonly degisen = new Set<K>();
  private readonly izleyenler: Set<K>[] = [];
  /** Rises with every change. */
  surum = 0;

  constructor(readonly defter: Defter<K>) {
    super();
    for (const { k, v } of defter.hepsi()) super.set(k, cozumle(Buffer.from(v).toString(), defter.ad));
  }
  /** Holds every key, and from now on those whose records change; its reader empties it. */
  izle(): Set<K> {
    const degisenler = new Set(this.keys());
    this.izleyenler.push(degisenler);
    return degisenler;
  }
  private degisti(k: K): void {
    this.surum++;
    for (const degisenler of this.izleyenler) degisenler.add(k);
  }
  override set(k: K, v: V): this {
    this.degisen.add(k);
    this.degisti(k);
    return super.set(k, v);
  }
  override delete(k: K): boolean {
    this.degisen.add(k);
    this.degisti(k);
    return super.delete(k);
  }
  override clear(): void {
    for (const k of [...this.keys()]) this.delete(k);
  }
  degismis(): boolean {
    return this.degisen.size > 0;
  }
  topla(): Yazimlar<K> {
    const satir = (k: K) => (this.has(k) ? { v: JSON.stringify(this.get(k)), bitis: null } : null);
    return new Map(Array.from(this.degisen, (k) => [k, satir(k)]));
  }
  bitir(geri: boolean): void {
    if (geri) this.geriOku(this.degisen);
    this.degisen.clear();
  }
  geriOku(anahtarlar: Iterable<K>): void {
    for (const k of anahtarlar) {
      this.degisti(k);
      const v = this.defter.oku(k);
      if (v === undefined) super.delete(k);
      else super.set(k, cozumle(v, this.defter.ad));
    }
  }
  unutulan(): K | undefined {
    for (const [k, v] of this) if (JSON.stringify(v) !== this.defter.oku(k)) return k;
    return undefined;
  }
}

/** Records that are looked up on disk when somebody asks for them. */
class Arsiv<K extends Anahtar, V> implements Uye<K> {
  protected readonly adim: Yazimlar<K> = new Map();

  constructor(
    readonly defter: Defter<K>,
    private readonly dosya: string,
  ) {}
  protected metni(k: K): string | undefined {
    const b = this.adim.get(k);
    return b === undefined ? this.defter.oku(k) : b?.v;
  }
  oku(k: K): V | undefined {
    const v = this.metni(k);
    return v === undefined ? undefined : cozumle(v, this.defter.ad, this.dosya);
  }
  /** `bitis` is the moment from which the record may be forgotten. */
  yaz(k: K, v: V, bitis: number | null = null): void {
    this.adim.set(k, { v: JSON.stringify(v), bitis });
  }
  sil(k: K): void {
    this.adim.set(k, null);
  }
  degismis(): boolean {
    return this.adim.size > 0;
  }
  topla(): Yazimlar<K> {
    return new Map(this.adim);
  }
  bitir(_geri: boolean): void {
    this.adim.clear();
  }
  geriOku(_anahtarlar: Iterable<K>): void {}
  unutulan(): K | undefined {
    return undefined;
  }
}

/** What a `Raf` keeps at hand, in letters. Each takes 25 bytes in the worst that strangers make up: an eighth of the memory. */
export const ELDE_HARF = getHeapStatistics().heap_size_limit / 200;
interface Eldeki<V> {
  v: V;
  boy: number;
}
/** Those asked for last are in memory, and of all others their keys alone. Nobody alters such a record: he sets another. */
class Raf<K extends Anahtar, V> extends Arsiv<K, V> {
  private readonly adlar: Set<K>;
  /** When the new ones take half of the room they become the old: who was not asked for since the last time leaves. */
  private yeni = new Map<K, Eldeki<V>>();
  private eski = new Map<K, Eldeki<V>>();
  /** Of the new ones. */
  private harf = 0;

  constructor(defter: Defter<K>, dosya: string) {
    super(defter, dosya);
    // Met only when somebody asks for it, a damaged record would empty the map's list of armies for everybody, and nobody would
    // think of putting back a copy: the server does not start with one.
    if (defter.bozuk()) throw bozukHatasi(defter.ad, dosya);
    this.adlar = new Set(Array.from(defter.alanlar(), ({ k }) => k));
  }
  has(k: K): boolean {
    return this.adlar.has(k);
  }
  keys(): Iterable<K> {
    return this.adlar.keys();
  }
  get(k: K): V | undefined {
    if (!this.adlar.has(k)) return undefined;
    return (this.yeni.get(k) ?? this.tut(k, this.eski.get(k) ?? this.okunan(k))).v;
  }
  private okunan(k: K): Eldeki<V> {
    const metin = this.metni(k)!;
    return { v: cozumle(metin, this.defter.ad), boy: metin.length };
  }
  set(k: K, v: V): void {
    this.yaz(k, v);
    this.adlar.add(k);
    this.tut(k, { v, boy: this.metni(k)!.length });
  }
  delete(k: K): void {
    this.sil(k);
    this.adlar.delete(k);
    this.birak(k);
  }
  private tut(k: K, kayit: Eldeki<V>): Eldeki<V> {
    this.birak(k);
    if (this.harf + kayit.boy > ELDE_HARF / 2) {
      this.eski = this.yeni;
      this.yeni = new Map();
      this.harf = 0;
    }
    this.yeni.set(k, kayit);
    this.harf += kayit.boy;
    return kayit;
  }
  private birak(k: K): void {
    this.harf -= this.yeni.get(k)?.boy ?? 0;
    this.yeni.delete(k);
    this.eski.delete(k);
  }
  override bitir(geri: boolean): void {
    if (geri) this.geriOku(this.adim.keys());
    super.bitir(geri);
  }
  override geriOku(anahtarlar: Iterable<K>): void {
    for (const k of anahtarlar) {
      this.birak(k);
      if (this.defter.oku(k) === undefined) this.adlar.delete(k);
      else this.adlar.add(k);
    }
  }
  override unutulan(): K | undefined {
    for (const [k, { v }] of [...this.eski, ...this.yeni]) if (JSON.stringify(v) !== this.defter.oku(k)) return k;
    return undefined;
  }
}

/** With `dosya` for tables whose records can be spared: a copy made since is as damaged, and phones bring back castles and mails. */
function bozukHatasi(ad: string, dosya?: string): DepoHatasi {
  const yazi = `The table "${ad}" of the store is damaged. Put back a copy of the data file`;
  const atla = `sqlite3 "${dosya}" "delete from ${ad} where not json_valid(v)"`;
  return new DepoHatasi(dosya ? `${yazi} from before that, or go on without what can't be read: ${atla}` : `${yazi}.`);
}
function cozumle<V>(v: string, ad: string, dosya?: string): V {
  try {
    return JSON.parse(v) as V;
  } catch {
    throw bozukHatasi(ad, dosya);
  }
}

const ACILMAZ: Record<string, string> = {
  SQLITE_BUSY: "is in use by another server: stop that one, or name another file with VERI",
  SQLITE_NOTADB: "is no store of this game: move it away, or name another file with VERI",
  // A good copy beside the journal of the file that it replaces looks the same.
  SQLITE_CORRUPT: "is damaged: take it and its -wal file away, then put back a copy or begin anew",
  SQLITE_FULL: "has no room left on its disk: free some, then start again",
};
const nedeni = (e: unknown): string => String((e as { code?: string }).code || "unknown");

interface Parti {
  bitti: Promise<void>;
  tamam: () => void;
  olmadi: (e: Error) => void;
}

export class Depo {
  private readonly db: Database.Database;
  private readonly kilit: Database.Database;
  private readonly uyeler: Uye<Anahtar>[] = [];
  private parti: Parti | undefined;
  private acik = true;
  /** What `izBirak` has left when the store was opened. It lies beside the data, and stays there when a copy takes their place. */
  readonly sonIz: number;
  private iz = 0;

  /** With `denetle` each step ends with a look for records that were changed and not `set`: for tests, whose worlds are small. */
  constructor(
    private readonly dosya: string,
    protected readonly denetle = false,
  ) {
    try {
      mkdirSync(dirname(dosya), { recursive: true });
      // Two servers on one file would each answer from a memory of their own. This lock ends with its process.
      this.sonIz = statSync(`${dosya}.kilit`, { throwIfNoEntry: false })?.mtimeMs ?? 0;
      this.kilit = new Database(`${dosya}.kilit`);
      this.kilit.exec("begin exclusive");
      closeSync(openSync(dosya, "a", 0o600));
      chmodSync(dosya, 0o600); // addresses and messages; what the store lays beside it follows
      this.db = new Database(dosya);
      // What players delete, such as their pictures, is overwritten and does not linger in the file.
      this.db.exec("pragma journal_mode = wal; pragma synchronous = full; pragma secure_delete = on");
      const [bakim] = this.db.prepare("pragma quick_check(1)").all() as { quick_check: string }[];
      if (bakim?.quick_check !== "ok") throw Object.assign(new Error(), { code: "SQLITE_CORRUPT" });
    } catch (e) {
      const yazi = ACILMAZ[nedeni(e)] ?? "cannot be opened: it and its folder must be writable";
      throw new DepoHatasi(`The data file ${dosya} ${yazi}.`);
    }
  }

  /** Notes a moment outside the data, as soon as what this step changes is on the disk. */
  izBirak(an: number): void {
    this.iz = an;
  }

  private ekle<K extends Anahtar, U extends Uye<K>>(uye: U & Uye<K>): U {
    this.uyeler.push(uye as unknown as Uye<Anahtar>);
    return uye;
  }
  /** Records with a number of their own. */
  tablo<V>(ad: string): Tablo<number, V> {
    return this.ekle(new Tablo<number, V>(new Defter(this.db, ad, "integer")));
  }
  /** Records by a name. */
  adliTablo<V>(ad: string): Tablo<string, V> {
    return this.ekle(new Tablo<string, V>(new Defter(this.db, ad, "text")));
  }
  raf<V>(ad: string): Raf<number, V> {
    return this.ekle(new Raf<number, V>(new Defter(this.db, ad, "integer"), this.dosya));
  }
  adliRaf<V>(ad: string): Raf<string, V> {
    return this.ekle(new Raf<string, V>(new Defter(this.db, ad, "text"), this.dosya));
  }
  arsiv<V>(ad: string): Arsiv<number, V> {
    return this.ekle(new Arsiv<number, V>(new Defter(this.db, ad, "integer"), this.dosya));
  }
  adliArsiv<V>(ad: string): Arsiv<string, V> {
    return this.ekle(new Arsiv<string, V>(new Defter(this.db, ad, "text"), this.dosya));
  }

  /** One step of the world: everything that it changes is stored together. When it throws, nothing has happened. */
  islem<T>(is: () => T): T {
    if (!this.acik) throw new DepoHatasi("The store is closed.");
    let geri = true;
    try {
      const sonuc = is();
      const degisenler = this.uyeler.filter((u) => u.degismis());
      const yazimlar = degisenler.map((u) => u.topla());
      degisenler.forEach((u, i) => {
        for (const [k, satir] of yazimlar[i]!) u.defter.bekleyen.set(k, satir);
      });
      geri = false;
      if (degisenler.length) this.parti ??= this.partiAc();
      return sonuc;
    } finally {
      for (const u of this.uyeler) if (u.degismis()) u.bitir(geri);
      if (this.denetle) this.unutulanAra();
    }
  }
  private unutulanAra(): void {
    for (const u of this.uyeler) {
      const k = u.unutulan();
      if (k !== undefined) throw new Error(`${u.defter.ad} ${k} was changed without being stored: set it in its table`);
    }
  }

  /** Resolves when every step so far is on disk. A reply waits for it, or it could tell of something that never was. */
  diskte(): Promise<void> {
    return this.parti?.bitti ?? Promise.resolve();
  }
  private partiAc(): Parti {
    let tamam!: () => void;
    let olmadi!: (e: Error) => void;
    const bitti = new Promise<void>((t, o) => {
      tamam = t;
      olmadi = o;
    });
    bitti.catch(() => {}); // a timer's step has nobody who waits
    setImmediate(() => this.yaz());
    return { bitti, tamam, olmadi };
  }
  /** Writes what waits in one transaction. What cannot be written never happened: memory takes back what is stored. */
  private yaz(): DepoHatasi | undefined {
    const { parti, iz } = this;
    if (!parti) return undefined;
    this.parti = undefined;
    this.iz = 0;
    const yazilan = this.uyeler.map(({ defter }) => [...defter.bekleyen.keys()]);
    try {
      this.db.exec("begin immediate");
      for (const { defter } of this.uyeler) if (defter.bekleyen.size) defter.yaz();
      this.db.exec("commit");
      for (const { defter } of this.uyeler) defter.bekleyen.clear();
      if (iz) this.izYaz(iz);
      parti.tamam();
      return undefined;
    } catch (e) {
      try {
        this.db.exec("rollback");
      } catch {} // some failures have ended the transaction already
      this.uyeler.forEach((u, i) => {
        u.defter.bekleyen.clear();
        u.geriOku(yazilan[i]!);
      });
      const hata = this.yazilmadi(e);
      parti.olmadi(hata);
      return hata;
    }
  }

  private izYaz(an: number): void {
    try {
      utimesSync(`${this.dosya}.kilit`, an / 1000, an / 1000);
    } catch {} // another user's file: the next start goes by the data alone
  }

  private yazilmadi = (e: unknown): DepoHatasi =>
    new DepoHatasi(`The data file ${this.dosya} cannot be written (${nedeni(e)}): is its disk full?`);

  /** Forgets archived records whose time is over, and the copies of others that the journal still holds. */
  eskileriSil(simdi = Date.now()): void {
    try {
      for (const { defter } of this.uyeler) defter.eskileriSil(simdi);
      this.db.exec("pragma wal_checkpoint(truncate)");
    } catch (e) {
      konsola(this.yazilmadi(e).message); // the next turn forgets them
    }
  }
  kapat(): void {
    if (!this.acik) return;
    this.acik = false;
    // Nobody waits for the last steps any more.
    const hata = this.yaz();
    if (hata) console.error(`${hata.message} The last moments of the world are lost.`);
    try {
      this.db.exec("pragma wal_checkpoint(truncate)");
    } catch (e) {
      console.error(this.yazilmadi(e).message); // what was written lies in the journal beside it
    }
    this.db.close();
    this.kilit.close();
  }
}
