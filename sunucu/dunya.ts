// The world's state, and how a handler works with it.
//
//   read    `dunya.seferler.get(id)`, or iterate: most tables are Maps in memory. `bak(h)` tells what a player has now,
//           `guncel(h)` gives a copy of it that may be altered.
//   change  alter the record, then `dunya.seferler.set(id, sefer)`; `delete` removes it. The caller's own account is set
//           by the router. Never alter a player's castle: `olayEkle` tells his device, which applies it and sends the result.
//   commit  nothing to do: a request is one step of the store, on disk before its reply leaves. A handler that throws has
//           changed nothing. Nothing may wait (`await`) in between.
//
// A new kind of record is one line among the tables below and one type in `tipler.ts`. What happens by itself, such as
// the arrival of an army, is a line in `saat.ts`. In tests, forgetting to `set` is an error.
import { createHash, randomBytes } from "node:crypto";
import type { Olay, SunucuDurumu, YeniOlay, Yuruyus } from "../harita/core/sozlesme";
import type { Durum, Rapor } from "../harita/core/tipler";
import { yonetimAdiMi } from "../harita/core/yardimci";
import { durumTamamla, hastaneBosalt } from "../harita/core/yeni-durum";
import { akan } from "./akan";
import { Depo } from "./depo";
import { kaleOzeti } from "./hesap/kale-ozeti";
import { oyunaSigdir } from "./hesap/kale-siniri";
import { yoneticiMi } from "./hesap/yonetici";
import { BV } from "./kural";
import type {
  AdaK,
  AlinanK,
  Alis,
  AnahtarK,
  AnlikK,
  BasvuruK,
  CihazK,
  DagitimK,
  DuranK,
  EtkinlikK,
  GunK,
  GunlukSatiriK,
  HaberK,
  HediyeDefteriK,
  IttifakK,
  Kale,
  KayitK,
  MuhatapK,
  OdaK,
  OdemeK,
  Oyuncu,
  PostaKutusu,
  ResimK,
  SandikK,
  SatinK,
  SavasK,
  SeferK,
  SesSikayetiK,
  SifreOzeti,
  SohbetK,
  SupheK,
  TakipK,
  TaniK,
  ToplamaK,
  TopluHediyeK,
  TopluK,
  YaratikEtkK,
  YardimK,
  YazismaK,
  YonetimeK,
  YukselisK,
} from "./tipler";

/** A code that was mailed. */
export interface Kod {
  kod: string;
  bitis: number;
  /** Wrong guesses of each caller since he asked last, by his address, and of all together. */
  denemeler: Map<string, number>;
  deneme: number;
  /** How often it was asked for. */
  istek: number;
  /** What a registration waits with. */
  eposta: string;
  sifre?: SifreOzeti;
}

/** They bring gems, resources and items at most, which no list tells of. Ten thousand players can get one at once. */
const MEKTUPLAR: ReadonlySet<string> = new Set(["posta", "hediye"]);
/** The mailbox shows no more than these. */
const POSTA_SINIRI = 60;

export const ozet = (metin: string): string => createHash("sha256").update(metin).digest("hex");

function yeniOyuncu(id: number): Oyuncu {
  const simdi = Date.now();
  return {
    id,
    olusturma: simdi,
    son: simdi,
    anahtarlar: [],
    x: null,
    y: null,
    ittifak: 0,
    us: 0,
    disarda: {},
    tamam: 0,
    sira: 0,
    resim: "",
    ciftlik: BV.CFT.map(() => ({ sv: 1, birikmis: 0, t: simdi })),
    komutan: { sv: 1, xp: 0, esya: { kk1: 0, kk2: 0, kk3: 0 }, gun: { g: "", savas: 0, yaratik: 0, kitap: 0 } },
    odul: { basarim: [], giris: { g: "", gun: 0 }, vip: "", yaratik: { g: "", n: 0, dunku: 0 } },
    alinanElmas: 0,
    oldurdu: 0,
    harcananSure: {},
  };
}

/** A copy of plain data, several times as fast as one that must be ready for anything. */
function kopya<T>(x: T): T {
  if (Array.isArray(x)) return x.map(kopya) as T;
  if (typeof x !== "object" || x === null) return x;
  const yeni = { ...x };
  for (const k in yeni) if (typeof yeni[k] === "object") yeni[k] = kopya(yeni[k]);
  return yeni;
}
function dondur(x: unknown): void {
  if (typeof x !== "object" || x === null) return;
  Object.freeze(x);
  Object.values(x).forEach(dondur);
}

interface GuncelDurum {
  t: number;
  olaylar: Olay[] | undefined;
  emek: Oyuncu["emek"];
  suphe: Oyuncu["suphe"];
  d: Durum;
}

export class Dunya extends Depo {
  readonly oyuncular = this.tablo<Oyuncu>("oyuncu");
  readonly kaleler = this.raf<Kale>("kale");
  /** By player: what his device has not acknowledged yet. */
  readonly olaylar = this.raf<Olay[]>("olay");
  /** By the hash of the key. */
  readonly anahtarlar = this.adliTablo<AnahtarK>("anahtar");
  /** By address: whose it is. */
  readonly epostalar = this.adliTablo<number>("eposta");
  /** By the number of a Google account: which castle it opens. */
  readonly googlelar = this.adliTablo<number>("google");
  readonly seferler = this.tablo<SeferK>("sefer");
  readonly duranlar = this.tablo<DuranK>("duran");
  readonly toplular = this.tablo<TopluK>("toplu");
  readonly toplamalar = this.tablo<ToplamaK>("toplama");
  /** By the mine's rounded point. */
  readonly alinanlar = this.adliTablo<AlinanK>("alinan");
  readonly adalar = this.tablo<AdaK>("ada");
  readonly ittifaklar = this.tablo<IttifakK>("ittifak");
  /** By player. */
  readonly basvurular = this.tablo<BasvuruK>("basvuru");
  readonly yardimlar = this.tablo<YardimK[]>("yardim");
  /** By alliance. */
  readonly gunlukler = this.tablo<GunlukSatiriK[]>("gunluk");
  readonly sandiklar = this.tablo<SandikK>("sandik");
  readonly odalar = this.tablo<OdaK>("oda");
  readonly sesSikayetleri = this.tablo<SesSikayetiK>("sessikayet");
  readonly etkinlikler = this.tablo<EtkinlikK>("etkinlik");
  readonly yaratikEtkler = this.tablo<YaratikEtkK>("yaratiketk");
  /** By day, as `kepGunu` writes it. */
  readonly gunler = this.adliTablo<GunK>("gun");
  readonly yukselisler = this.tablo<YukselisK>("yukselis");
  readonly tanilar = this.tablo<TaniK>("tani");
  readonly supheler = this.tablo<SupheK>("suphe");
  /** Settings and prices that the staff has changed. */
  readonly ayarlar = this.adliTablo<number>("ayar");
  readonly topluHediyeler = this.tablo<TopluHediyeK>("topluhediye");
  readonly dagitimlar = this.tablo<DagitimK>("dagitim");
  readonly haberler = this.tablo<HaberK>("haber");
  readonly sohbetler = this.tablo<SohbetK>("sohbet");
  /** Two players' private messages, by both their numbers. */
  readonly yazismalar = this.adliRaf<YazismaK>("yazisma");
  /** By player: with whom he has written. */
  readonly muhataplar = this.tablo<MuhatapK>("muhatap");
  /** By player. */
  readonly takipler = this.tablo<TakipK>("takip");
  readonly hediyeler = this.tablo<HediyeDefteriK>("hediye");
  /** By player: what he has written to the management. */
  readonly yonetimeler = this.tablo<YonetimeK[]>("yonetime");
  /** By the picture's name: whose it is, and who has complained about it. */
  readonly resimSahipleri = this.adliTablo<ResimK>("resimsahibi");
  /** The staff's deeds, the oldest first. */
  readonly kayitlar = this.tablo<KayitK>("kayit");
  /** By player: first and last request of each visit in a week, and his latest battles. */
  readonly ziyaretler = this.tablo<[bas: number, son: number][]>("ziyaret");
  readonly savaslar = this.tablo<SavasK[]>("savas");
  readonly odemeler = this.tablo<OdemeK>("odeme");
  /** What was bought for gems lately. */
  readonly satinlar = this.tablo<SatinK>("satin");
  /** By the hash of the device's key. */
  readonly cihazlar = this.adliTablo<CihazK>("cihaz");
  private readonly sayaclar = this.adliTablo<number>("sayac");
  /** When this server ran last, and when its data was last put back from a copy. */
  readonly anlar = this.adliTablo<number>("an");

  readonly postalar = this.arsiv<PostaKutusu>("posta");
  /** Uploaded pictures by name, as base64. */
  readonly resimler = this.adliArsiv<string>("resim");
  /** By the hash of their key: guests without a castle who have not been here for weeks. */
  readonly misafirler = this.adliArsiv<Pick<Oyuncu, "id" | "olusturma"> | number>("misafir");
  /** First replies by player, path and request key. */
  readonly yanitlar = this.adliArsiv<object>("yanit");
  /** Battle and scout reports, by number. */
  readonly raporlar = this.arsiv<{ sahip: number; veri: Rapor }>("rapor");
  /** Purchases of the phone's store that were paid out, by the hash of their token. `tekrar`: it came again. */
  readonly jetonlar = this.adliArsiv<SatinK & Alis & { tekrar?: true }>("jeton");
  /** By player and hour: what can be given back to him. */
  readonly anliklar = this.adliArsiv<AnlikK>("anlik");

  /** By purpose and owner. They are not written down: a restart costs no more than another code. */
  readonly kodlar = new Map<string, Kod>();
  /** Devices of the staff that are not to be remembered: they end with this server. */
  readonly geciciCihazlar = new Map<string, CihazK>();
  /** Marches that phones announce, and fights that can still be watched: a restart may forget them. */
  readonly duyurulanlar = new Map<number, Yuruyus>();
  /** Who should ask for his events before his next turn: an army has set out against him, or was called back. */
  readonly acele = new Set<number>();
  /** By player: his last request since this server started. */
  readonly gorulenler = new Map<number, number>();
  /** By player: the language that he plays in, as his last request said. */
  readonly diller = new Map<number, string>();
  /** By castle, or by the player who has none yet: it goes with what it was made from. */
  private readonly guncelDurumlar = new WeakMap<Kale | Oyuncu, GuncelDurum>();

  /** The next number of a kind; none is ever used twice. */
  no(ad: string): number {
    const n = (this.sayaclar.get(ad) ?? 0) + 1;
    this.sayaclar.set(ad, n);
    return n;
  }
  /** So many numbers of a kind are left out. */
  atla(ad: string, n: number): void {
    this.sayaclar.set(ad, (this.sayaclar.get(ad) ?? 0) + n);
  }

  oyuncuAc(id = this.no("hesap")): Oyuncu {
    const h = yeniOyuncu(id);
    this.oyuncular.set(h.id, h);
    return h;
  }
  /** A new key for an account. The store keeps only its hash. */
  anahtarVer(h: Oyuncu): string {
    const anahtar = randomBytes(32).toString("base64url");
    h.anahtarlar.push(ozet(anahtar));
    Object.assign(h, { sira: 0, disarda: {}, yerel: [] }); // another phone counts anew
    this.anahtarlar.set(ozet(anahtar), { hesap: h.id });
    this.oyuncular.set(h.id, h);
    return anahtar;
  }
  /** His phone has left the account, and forgotten the armies that it ran alone: those that were to stay somewhere are home. */
  telefonBirakti(h: Oyuncu): void {
    h.yerel = h.yerel?.filter(({ t }) => t);
    this.oyuncular.set(h.id, h);
  }
  anahtarlariBitir(h: Oyuncu, kalan?: string): void {
    for (const a of h.anahtarlar) if (a !== kalan) this.anahtarlar.set(a, { hesap: h.id, oldu: true });
    h.anahtarlar = h.anahtarlar.filter((a) => a === kalan);
    this.oyuncular.set(h.id, h);
  }
  /** From now on his devices have to tell the second password again. */
  cihazlariBitir(h: Oyuncu): void {
    for (const tablo of [this.cihazlar, this.geciciCihazlar])
      for (const [anahtar, c] of tablo) if (c.hesap === h.id) tablo.delete(anahtar);
  }
  /** Whoever leads or belongs to an alliance has left it before. */
  sil(h: Oyuncu): void {
    this.cihazlariBitir(h);
    for (const [a, kim] of this.anahtarlar)
      if (kim.hesap === h.id) this.anahtarlar.set(a, { hesap: h.id, oldu: true, silindi: true });
    if (h.eposta) this.epostalar.delete(h.eposta);
    if (h.google) this.googlelar.delete(h.google);
    this.ordulariniAl(h);
    for (const a of this.adalar.values()) if (a.sahip === h.id) this.adalar.delete(a.id);
    for (const tablo of [this.oyuncular, this.kaleler, this.olaylar, this.basvurular, this.yardimlar])
      tablo.delete(h.id);
    for (const tablo of [this.ziyaretler, this.savaslar]) tablo.delete(h.id);
    for (const tablo of [this.gorulenler, this.diller]) tablo.delete(h.id);
    this.postalar.sil(h.id);
  }
  /** No army stays without its owner, and none at a place that is gone. */
  private ordulariniAl(h: Oyuncu): void {
    const onun = ({ hesap, ada }: DuranK["yer"]) => hesap === h.id || this.adalar.get(ada ?? 0)?.sahip === h.id;
    for (const s of this.seferler.values()) if (s.hesap === h.id) this.seferler.delete(s.id);
    for (const d of this.duranlar.values()) if (d.hesap === h.id || onun(d.yer)) this.duranlar.delete(d.sefer);
    for (const t of this.toplamalar.values()) if (t.hesap === h.id) this.toplamalar.delete(t.id);
    for (const t of this.toplular.values())
      if (t.hesap === h.id) this.toplular.delete(t.id);
      else if (t.uyeler.some((u) => u.hesap === h.id))
        this.toplular.set(t.id, { ...t, uyeler: t.uyeler.filter((u) => u.hesap !== h.id) });
  }
  /** Who has this address; addresses belong to one account each. */
  epostadan(eposta: string): Oyuncu | undefined {
    return this.oyuncular.get(this.epostalar.get(eposta) ?? 0);
  }
  epostaVer(h: Oyuncu, eposta: string): void {
    if (h.eposta) this.epostalar.delete(h.eposta);
    h.eposta = eposta;
    this.epostalar.set(eposta, h.id);
  }

  /** Whose living key this hash belongs to. */
  anahtardan(anahtar: string): Oyuncu | undefined {
    const kim = this.anahtarlar.get(anahtar);
    return kim && !kim.oldu ? this.oyuncular.get(kim.hesap) : undefined;
  }
  /** How others call him. */
  adi(h: Oyuncu): string {
    return h.ozet?.ad || `Oyuncu ${BV.oyuncuNo(h.id)}`;
  }
  ittifaki(h: Oyuncu | undefined): IttifakK | undefined {
    return h && this.ittifaklar.get(h.ittifak);
  }
  ittifakBul(etiket: string): IttifakK | undefined {
    for (const i of this.ittifaklar.values()) if (i.kisa === etiket) return i;
    return undefined;
  }
  /** The short name of his alliance, "" without one. */
  etiket(h: Oyuncu | undefined): string {
    return this.ittifaki(h)?.kisa ?? "";
  }
  /** Does the alliance's shield protect him? Whoever attacks leaves it until the next one. */
  ittifakKalkani(h: Oyuncu, simdi: number): boolean {
    const kalkan = this.ittifaki(h)?.kule?.kalkan ?? 0;
    return kalkan > Math.max(simdi, h.korumasiz ?? 0);
  }

  gorundu(h: Oyuncu, dil?: string): void {
    this.gorulenler.set(h.id, Date.now());
    if (dil && dil.length < 10) this.diller.set(h.id, dil);
  }
  /** The language in which he plays; his account keeps it over a restart. */
  dili(h: Oyuncu): string | undefined {
    return this.diller.get(h.id) ?? h.dil;
  }
  sonIstek(h: Oyuncu): number {
    return Math.max(h.son, this.gorulenler.get(h.id) ?? 0);
  }

  /** The castle as its device sent it, whole. */
  kaydi(h: Oyuncu): SunucuDurumu | null {
    const kale = this.kaleler.get(h.id);
    return kale ? ({ ...kale, ...this.postalar.oku(h.id) } as SunucuDurumu) : null;
  }
  /** The mailbox lies apart, which is by far the largest part, and what is the phone's alone: only a login reads them. */
  kaleKoy(h: Oyuncu, { posta, rapor, _yolda, ...kale }: SunucuDurumu): void {
    this.kaleler.set(h.id, kale);
    this.postalar.yaz(h.id, { posta, rapor, _yolda });
  }

  /** Notes what lists tell of his castle. */
  ozetle(h: Oyuncu): void {
    h.ozet = kaleOzeti(this.bak(h));
    if (yonetimAdiMi(h.ozet.ad) && !yoneticiMi(h)) h.ozet.ad = "";
    this.oyuncular.set(h.id, h);
  }

  /** What the player really has by now: his last upload, the events that he has not fetched, and every job that ended. */
  guncel(h: Oyuncu): Durum {
    return kopya(this.bak(h));
  }
  /** The same only to look at: all who ask get this one record, and nobody alters it. */
  bak(h: Oyuncu): Durum {
    const t = akan();
    const kale = this.kaleler.get(h.id);
    const olaylar = this.olaylar.get(h.id);
    // All are replaced as a whole when they change, also when a step is taken back.
    const eski = this.guncelDurumlar.get(kale ?? h);
    const ayni = eski?.olaylar === olaylar && eski?.emek === h.emek && eski?.suphe === h.suphe;
    if (eski && ayni && t - eski.t < 5000) return eski.d;
    let d = durumTamamla(kopya(kale ?? {}));
    BV.saatKaydir(d, h.saatFarki ?? 0);
    // First, as on his phone: who was trained or healed since the last upload can have fallen since.
    hastaneBosalt(d);
    BV.islerBitir(d);
    for (const { posta, ...olay } of olaylar ?? []) d = BV.olayUygula(d, olay);
    BV.bilIsle(d);
    BV.tuzakIsle(d);
    BV.surIsle(d);
    oyunaSigdir(d, kale, h);
    if (this.denetle) dondur(d);
    this.guncelDurumlar.set(kale ?? h, { t, olaylar, emek: h.emek, suphe: h.suphe, d });
    return d;
  }

  /** The only way to change what a player has: his device applies the event and sends the result. */
  olayEkle(h: Oyuncu, olay: YeniOlay): void {
    if (h.bot) {
      const { posta: _, ...delta } = olay;
      this.kaleler.set(h.id, BV.olayUygula(this.guncel(h), { id: 0, ...delta }));
      this.ozetle(h);
      return;
    }
    // Devices skip ids that they had before. The clock keeps them rising even when an old copy of the store was put back.
    const id = Math.max((this.sayaclar.get("olay") ?? 0) + 1, Date.now());
    this.sayaclar.set("olay", id);
    const olaylar = [...(this.olaylar.get(h.id) ?? []), { id, ...olay }];
    // Of somebody who is away for long only the mails that fit into his box are kept, and no event that was nothing else.
    const sira = olaylar.length - 1 - POSTA_SINIRI;
    const { posta, ...oz } = olaylar[sira] ?? {};
    if (posta) olaylar.splice(sira, 1, ...(Object.keys(oz).length > 2 ? [oz as Olay] : []));
    this.olaylar.set(h.id, olaylar);
    if (!h.ozet || !MEKTUPLAR.has(olay.tip)) this.ozetle(h);
  }
}
