// What client and game server say to each other: one row a request, and the records that several of them share.
// Names that end in Ms hold milliseconds left when the reply was made; `z`, `bas`, `bit` and `bitis` hold epoch milliseconds
// of the server's clock; `sure`, `yol` and `kalan` seconds. Map points count from the corner of the world.
import type { Durum, Kaynak as KaynakAdi, Ordu, Parca, Rapor, Yoldas } from "./tipler";

type Kaynak = Record<KaynakAdi, number>;
type Bos = Record<string, never>;
interface Nokta {
  x: number;
  y: number;
}

/** The account as the device stores it. */
export interface Hesap {
  id: number;
  anahtar: string;
  eposta?: string;
}
/** The player's state with the marks that only the server sets. */
export type SunucuDurumu = Durum & { _yoldas?: Yoldas | null; _sifir?: number; _kilit?: number };

/** An army outside that only the device runs, and when it will be home; without a time it stays where it is. */
export interface YerelOrdu {
  ordu: Ordu;
  ms?: number;
  /** The companion is with it. */
  dostlu?: true;
}
/** Goes along with every request that starts something on the server. */
export interface DurumPaketi {
  durum: SunucuDurumu;
  x: number | null;
  y: number | null;
  /** Short name of the own alliance. */
  ittifak: string;
  /** Troops away from the castle; null when the screen cannot tell. */
  disarda: Ordu | null;
  /** Those among them that the server does not run itself: it must know who defends the castle while the phone sleeps. */
  yerel?: YerelOrdu[];
  /** The last event that the device has applied. */
  olayTamam: number;
  /** Rises with every upload of a login: a late one never replaces a newer castle. */
  sira?: number;
}
/** The castle as the server keeps it. */
export interface KaleDurumu {
  durum: SunucuDurumu | null;
  x: number | null;
  y: number | null;
  resim?: string;
}

/** Values that the server does not let a device hold. */
export interface Duzelt {
  sifir?: { t: number; kale: number; bina: Durum["bina"]; yoldasSv: number };
  elmas?: number;
  kale?: number;
  suru?: Ordu;
  tas?: Durum["tas"];
  tasSure?: Durum["tasSure"];
  taslar?: Record<string, number>;
  ek?: Partial<Record<"dem" | "ate" | "gum" | "yoldasSv" | "vip" | "kalkan" | "kristal", number>> &
    Partial<Record<"bina" | "ar" | "canta" | "tuzak", Record<string, number>>>;
}
export interface KaleCevabi {
  /** A newer upload came first; this one was not stored. */
  eski?: true;
  kaleAd?: string;
  konum?: Nokta;
  sifir?: { t: number; durum: SunucuDurumu };
  duzelt?: Duzelt;
}

/** What an event adds to the player's state, or takes from it. */
export interface Delta extends Partial<Kaynak> {
  elmas?: number;
  xp?: number;
  suru?: Ordu;
  yarali?: Ordu;
  surD?: number;
  tuzakOran?: number;
  yangin?: number;
  tas?: string;
  dk?: Record<string, number>;
  /** These books count against the day's cap. */
  dkGun?: true;
  urun?: Record<string, number>;
  telafi?: { i: string | number; dem: number; ate: number; hiz: number };
  kalkanBoz?: true;
  /** Only of battles that the castle itself took part in. */
  zafer?: boolean;
}
export interface Olay {
  id: number;
  tip: string;
  /** The march that ends with this event, and the rally that it was. */
  sefer?: number;
  toplu?: number;
  delta?: Delta;
  posta?: {
    baslik: string;
    govde: string;
    tur: string;
    veri?: Rapor;
    koor?: [number, number];
    z?: number;
  };
  harcamaSifir?: true;
  /** The event is a price: what the player has spent otherwise meanwhile, he owes. */
  bedel?: true;
  ad?: string;
  konum?: Nokta;
  yazi?: string;
  toplamaId?: number;
  yenildi?: boolean;
  kalan?: Ordu;
  bitti?: boolean;
  hata?: string;
}
/** An army on its way to the player. */
export interface Gelen extends Partial<Nokta> {
  id: number;
  tur: string;
  ad: string;
  sv: number;
  ittifak: string;
  ordu: Ordu;
  asker: number;
  kisi: number;
  dostlu: boolean;
  komSv: number;
  ada?: { no: number };
  toplamMs: number;
  kalanMs: number;
}

export interface KomutanKaydi {
  surum?: number;
  kapali?: boolean;
  /** True until a look has been chosen. */
  secim?: boolean;
  secenek?: string[];
  hosgeldin?: { kk1?: number };
  gorunum?: string;
  ad?: string;
  sv?: number;
  tavan?: number;
  xp?: number;
  gerek?: number;
  bonus?: { sal?: number; hiz?: number; sav?: number };
  yetenek?: { ad: string; esik: number; alan: string; deger: number; acik: boolean }[];
  esya?: { kk1?: number; kk2?: number; kk3?: number };
  gun?: {
    xpSavas: number;
    xpSavasTavan: number;
    xpYaratik: number;
    xpYaratikTavan: number;
    kitap: number;
    kitapTavan: number;
  };
  sonuc?: { harcanan?: number; eklenen?: number; atladi?: number; hosgeldin?: { kk1?: number } };
}
/** What a win brought the commander. */
interface KomutanKazanci {
  komutan?: { sv: number; atladi: number };
  komutanOdul?: { kk1?: number; kk2?: number; kk3?: number };
}

export interface CiftlikBinasi {
  tur: KaynakAdi;
  sv: number;
  saatlik: number;
  depo: number;
  birikmis: number;
  bedel: [dem: number, ate: number];
  enCok: number;
}
export interface CiftlikDurumu {
  binalar: CiftlikBinasi[];
  kale: number;
}
export interface AdaDurumu {
  /** The island in use, 0 for the main castle. */
  us: number;
  adalar: (Nokta & {
    no: number;
    isim: string;
    depo: Kaynak;
    cft: { i: number; sv: number; saatlik: number; birikmis: number }[];
    garnizon: { ad: string; n: number; ben: boolean }[];
  })[];
}

export type SeferTuru =
  "saldiri" | "gozcu" | "maden" | "mgozcu" | "yardim" | "destek" | "ada" | "agar" | "agoz" | "kule" | "kgar" | "kgoz";
export interface GidenSefer extends Nokta {
  id: number;
  tur: SeferTuru;
  kule?: string;
  sv: number;
  hedefId: number;
  ad: string;
  toplamaId?: number;
  ordu: Ordu;
  dostlu: boolean;
  cikis?: [number, number];
  kalanMs: number;
  toplamMs: number;
  yuk?: { dem: number; ate: number };
  toplu?: true;
}
export interface Yuruyus {
  id: number;
  p: [number, number, number, number];
  bas: number;
  bit: number;
  hid: number;
  sid?: number;
  tur: string;
  topluYol?: true;
  ad: string;
  itt: string;
  kom?: { gorunum: string; sv: number };
  resim?: string;
}
export interface Toplama {
  id: number;
  mx: number;
  my: number;
  hid: number;
  ad: string;
  ittifak: string;
  sv: number;
  tur: 0 | 1 | 2;
  n: number;
  miktar: number;
  bas: number;
  bit: number;
  resim: string;
}
/** An own army at a mine, or on its way there. */
export interface GidenToplama {
  id: number;
  /** The key of the request that registered it. */
  ik?: string;
  mx: number;
  my: number;
  tur: 0 | 1 | 2;
  sv: number;
  ordu: Ordu;
  dostlu: boolean;
  miktar: number;
  oto: boolean;
  /** Until it begins to dig, below 0 once it does, and until it has finished. */
  basMs: number;
  kalanMs: number;
}
export interface Toplu {
  id: number;
  durum: "bekliyor" | "yolda";
  kalan: number;
  seferId?: number;
  varis?: number;
  uyeler: { ad: string; asker: number }[];
  kisi: number;
  kurucuId: number;
  kurucu: string;
  benKurucu: boolean;
  ben: boolean;
  hedefId: number;
  hedef: string;
  hedefSv: number;
  asker: number;
  /** Of the player's own army. */
  ordu?: Ordu;
  dostlu: boolean;
}

export interface HaritaKalesi extends Nokta {
  id: number;
  sv: number;
  ad: string;
  resim: string;
  ittifak: string;
  kalkanli: boolean;
  tatil: boolean;
  unvan: string;
  vip: boolean;
  dt: number;
  yanan: number;
}
export interface HaritaAdasi extends Nokta {
  id: number;
  no: number;
  sahip: number;
  isim: string;
  ad: string;
  sv: number;
  resim: string;
  ittifak: string;
  kalkanli: boolean;
}
export interface HaritaKulesi extends Nokta {
  etiket: string;
  sv: number;
  r: number;
  ad?: string;
  amblem?: string;
  can: number;
  canMax: number;
  kalkanMs: number;
  yikim: boolean;
  yikimMs: number;
  isgal: number;
  kus: string[];
}
export interface HaritaEtkinligi extends Nokta, Kaynak {
  id: number;
  ad: string;
  kalanMs: number;
  gorsel?: string;
  can: number;
  hasar: number;
  zayif: string;
  benHasar: number;
  elmas: number;
  kep: number;
  kalan: number;
  hak: number;
  toplu: { tid: number; ad: string; kisi: number; kalanMs: number; ben: boolean }[];
}
export interface YaratikEtkinligi {
  sv: number;
  oran: number;
  odul: Kaynak & { kep: number; dtSv: number; dtAdet: number; elmas: number };
  kisiHak: number;
  benAdet: number;
  sinir: number;
  verilen: number;
}

export type SohbetEki =
  | { toplu: number; bitis: number }
  | { isaret: object }
  | { hediye: { id: number; alici: number; aad: string; elmas: number } }
  | { rapor: { id: number; gozcu: boolean; sav: boolean; kazandi: boolean; hedef: string; A: number; D: number } };
export interface SohbetMesaji {
  id: number;
  ad: string;
  m: string;
  ben: boolean;
  kim: number;
  resim: string;
  sv: number;
  itt: string;
  vip: boolean;
  cins: string;
  ek?: SohbetEki;
}
export interface OzelMesaj {
  id: number;
  ad: string;
  kim: number;
  ben: boolean;
  m: string;
  z: number;
  resim?: string;
}
interface TakipSatiri {
  id: number;
  ad: string;
  sv: number;
  resim: string;
  ittifak: string;
}
interface HediyeSatiri {
  ad: string;
  resim: string;
  zaman: number;
  elmas: number;
}
interface Ekipman {
  /** False when that player hides it; nothing else is then told. */
  acik: boolean;
  ad?: string;
  sv?: number;
  kiy?: Partial<Record<Parca, number>>;
  tas?: number[][];
}

interface Satir<Istek, Yanit = Bos> {
  istek: Istek;
  yanit: Yanit;
}
/** The reply brings the events that wait for the player, so that a price is taken before anything else is paid with it. */
type Paketli<Alanlar, Yanit = Bos> = Satir<DurumPaketi & Alanlar, Yanit & { olaylar?: Olay[] }>;
type Yok = undefined;

/**
 * Every POST that does something also carries `ik` in its body: made once for each wish of the player and kept for its
 * repeats, which get the first reply. A refusal is decided anew.
 */
export interface Sozlesme {
  // The account
  "POST /hesap/yeni": Satir<Yok, Hesap>;
  "GET /hesap/durum": Satir<
    Yok,
    { var: boolean; kayitli?: true; yasak?: boolean; bitis?: number | null; tatil?: boolean }
  >;
  "POST /hesap/giris": Satir<{ eposta: string; sifre: string }, Hesap & { kale?: KaleDurumu }>;
  "POST /hesap/google": Satir<
    { idToken: string },
    (Hesap & { durum: "giris"; kale?: KaleDurumu }) | { eposta: string }
  >;
  "POST /hesap/bagla": Satir<{ eposta: string; sifre: string }, { dogrulama: true } | { eposta: string }>;
  "POST /hesap/dogrula": Satir<{ kod: string }, { tamam: true; eposta: string } | { tamam: false; hata: string }>;
  "POST /hesap/sifre-iste": Satir<{ eposta: string }>;
  "POST /hesap/sifre-yeni": Satir<{ eposta: string; kod: string; sifre: string }, { tamam: true } | { hata: string }>;
  "POST /hesap/cikis": Satir<Yok>;
  "POST /hesap/sil": Satir<{ onay: "SIL" }>;
  "POST /hesap/ulke": Satir<{ ulke: string }>;
  "GET /ben": Satir<Yok, { kale?: KaleDurumu }>;
  "GET /oyunda": Satir<Yok, { n: number }>;

  // The player's state
  "PUT /kale": Satir<DurumPaketi, KaleCevabi>;
  "GET /olaylar": Satir<Yok, { olaylar: Olay[]; yonetici: boolean; modYetki?: string[]; gelen: Gelen[] }>;
  "GET /ayar": Satir<Yok, { ayar: Record<string, number> }>;
  "GET /surum": Satir<Yok, { surum: string }>;
  "POST /tani": Satir<{ mesaj: string }>;

  // Rewards and purchases
  "POST /kazanc": Satir<
    (
      | { tur: "yaratik"; sv: number; ordu: Ordu }
      /** `basla` is the key of this gathering's `/toplama/basla`, when the device never learned what became of it. */
      | { tur: "topla"; sv: number; kaynak: 0 | 1 | 2; miktar: number; basla?: string }
    ) & { ik?: string },
    KomutanKazanci & { hediye?: object }
  >;
  "POST /elmas/play": Satir<{ urun: string; jeton: string }, { tamam: boolean; yeni?: true }>;
  "POST /kayit/satin": Satir<{ tur: "urun" | "paket"; k: string }>;
  "POST /basarim/liste": Satir<Bos, { alinan: string[] }>;
  "POST /basarim/al": Paketli<{ kod: string; kademe: number }>;
  "GET /giris/durum": Satir<
    Yok,
    { gun: number; bugunAlindi: boolean; odul?: { dem: number; ate: number; urun?: Record<string, number> }[] }
  >;
  "POST /giris/odul": Paketli<unknown, { tamam: boolean; gun: number; odul: { dem: number; ate: number } }>;
  "POST /vip/gunluk": Paketli<
    unknown,
    { tamam: boolean; seviye?: number; odul: { dem: number; ate: number; kep: number } }
  >;
  "POST /oldurme": Satir<{ n: number }>;

  // The commander
  "GET /komutan": Satir<Yok, KomutanKaydi>;
  "GET /komutan/oyuncu": Satir<
    { id: number },
    { komutan?: { gorunum: string; sv: number }; gorunum?: string; sv?: number }
  >;
  "POST /komutan/sec": Satir<{ gorunum: string; ik: string }, KomutanKaydi>;
  "POST /komutan/gorunum": Satir<{ gorunum: string; ik: string }, KomutanKaydi>;
  "POST /komutan/kitap": Satir<{ tur: number; adet: number; ik: string }, KomutanKaydi>;

  // Farms, islands, support troops
  "GET /ciftlik": Satir<Yok, CiftlikDurumu>;
  "POST /ciftlik/topla": Paketli<{ bina: number }, { toplanan: Kaynak; binalar: CiftlikBinasi[] }>;
  "POST /ciftlik/yukselt": Paketli<{ bina: number }, { sv: number; binalar: CiftlikBinasi[] }>;
  "POST /ciftlik/gecis": Paketli<unknown, { delta?: Kaynak }>;
  "GET /ada": Satir<Yok, AdaDurumu>;
  "POST /ada/kur": Paketli<{ no: number } & Nokta, { kalan?: { adaisin?: number; elmas?: number } }>;
  "POST /ada/tasi": Paketli<{ no: number } & Nokta, { kalan: { adaisin?: number; elmas?: number } }>;
  "POST /ada/gec": Paketli<{ no: number }, AdaDurumu>;
  "POST /ada/isim": Paketli<{ no: number; isim: string }, AdaDurumu>;
  "POST /ada/topla": Paketli<{ no: number }, AdaDurumu>;
  "POST /ada/yukselt": Paketli<{ no: number; bina: number }, AdaDurumu>;
  "POST /ada/aktar": Paketli<{ no: number }, AdaDurumu & { aktarilan: Kaynak }>;
  "GET /destek": Satir<
    Yok,
    {
      gelen: { id: number; ad: string; n: number; ordu: Ordu }[];
      giden: (Nokta & {
        seferId: number;
        ordu: Ordu;
        n: number;
        hedef: number;
        kule?: string;
        ada?: number;
        sv: number;
        ad: string;
        kusatma: boolean;
      })[];
    }
  >;
  "POST /destek/geri": Satir<{ seferId: number } | { id: number }>;
  "GET /destek/kap": Satir<{ hedef: number }, { kap: number; bos: number }>;

  // Marches, gathering, rallies
  "POST /sefer": Paketli<
    {
      hedefId: number;
      tur: SeferTuru;
      ordu: Ordu;
      dostlu: boolean;
      koor: string;
      toplamaId?: number;
      ada?: number;
      kule?: string;
      dem?: number;
      ate?: number;
    },
    { id: number; sure: number; ordu: Ordu; cikis?: [number, number] }
  >;
  "GET /sefer/giden": Satir<Yok, { seferler: GidenSefer[]; toplamalar?: GidenToplama[] }>;
  "POST /sefer/hizlandir": Satir<{ id: number }, { tamam: boolean; hata?: string }>;
  "POST /sefer/iptal": Satir<{ id: number }, { tamam: boolean; hata?: string }>;
  "POST /toplama/basla": Satir<
    {
      mx: number;
      my: number;
      tur: 0 | 1 | 2;
      sv: number;
      ordu: Ordu;
      sure: number;
      miktar: number;
      oto?: 1;
      varildi?: 1;
      yol?: number;
      dostlu?: boolean;
      ik?: string;
    },
    /** `miktar` is what is still in the mine for this army. */
    { id?: number; oto?: 1; miktar?: number }
  >;
  "POST /toplama/bitir": Satir<{ id: number; miktar: number; odul?: 1 }>;
  "POST /toplama/kisalt": Satir<{ id: number; kalan: number }>;
  "GET /toplu": Satir<Yok, { liste: Toplu[] }>;
  "POST /toplu/ac": Paketli<
    { hedefId: number; kisi: number; dk: number; ordu: Ordu; dostlu: boolean; koor: string },
    { id: number; sure: number }
  >;
  "POST /toplu/katil": Paketli<{ id: number; ordu: Ordu }, { yol: number; ordu: Ordu }>;
  "POST /toplu/ayril": Satir<{ id: number }>;
  "POST /toplu/iptal": Satir<{ id: number }, { tamam?: true }>;
  "POST /yuruyus": Satir<
    { x0: number; y0: number; x1: number; y1: number; sure: number; tur: string; n: number },
    { id?: number }
  >;
  "POST /yuruyus/bitir": Satir<{ id: number }>;

  // The map
  "GET /harita/kaleler": Satir<Yok, { kaleler: HaritaKalesi[] }>;
  "GET /harita/adalar": Satir<Yok, { adalar: HaritaAdasi[] }>;
  "GET /harita/kuleler": Satir<Yok, { kuleler: HaritaKulesi[] }>;
  "GET /harita/amblemler": Satir<Yok, { amblem: Record<string, string> }>;
  "GET /harita/isaretler": Satir<
    Yok,
    { liste: (Nokta & { tur: string; etiket: string; yazi: string; bitis: number })[] }
  >;
  "GET /harita/toplamalar": Satir<
    Yok,
    { toplama: Toplama[]; kalan: { mx: number; my: number; alinan: number }[]; pen?: number }
  >;
  "GET /harita/yuruyusler": Satir<Yok, { liste: Yuruyus[]; simdi: number; ks: number | string }>;
  "GET /harita/etkinlik": Satir<Yok, { etkinlikler: HaritaEtkinligi[] }>;
  "POST /etkinlik/saldir": Satir<
    { id: number; ordu: Ordu },
    KomutanKazanci & { kalan: number; can: number; canKalan: number; olu: boolean; yazi: string }
  >;
  "POST /etkinlik/toplu": Satir<{ id: number; dk: number; tid: number; ordu: Ordu }, { kalan: number }>;
  "GET /yaratik-etk": Satir<Yok, { liste: YaratikEtkinligi[] }>;

  // Alliances, help and gifts
  // biome-ignore lint/suspicious/noExplicitAny: the alliance's own record comes with its screens
  "GET /ittifak": Satir<Yok, { liste: any[]; basvuru: number; ittifak: any }>;
  "GET /ittifak/isaretler": Satir<
    Yok,
    {
      liste: (Nokta & { id: number; tur: string; yazi: string; kim: string; bitis: number })[];
      /** By the other's short name, as the own alliance sees it; a friend only when both want it. */
      iliski: Record<string, "dost" | "savas">;
      etiket: string;
    }
  >;
  "POST /ittifak/kule": Paketli<unknown>;
  "POST /ittifak/ambar": Paketli<{ dem: number; ate: number }, { yukseldi: boolean; kule: { sv: number } }>;
  "POST /ittifak/kalkan": Paketli<unknown>;
  "POST /ittifak/kalkan-boz": Paketli<unknown>;
  "POST /ittifak/bagis": Paketli<{ dem: number; ate: number }, { puan: number; yukseldi: boolean; sv: number }>;
  "POST /yardim/iste": Paketli<{
    tur: "insaat" | "egitim" | "arastirma";
    kod: string;
    toplamSn: number;
    kalanSn: number;
  }>;
  "POST /yardim/liste": Satir<
    { tuket: 1 },
    { liste: object[]; yeni?: { tur: string; kod: string; adet: number; birim: number }[] }
  >;
  "POST /yardim/et": Satir<Bos, { adet: number; dem: number }>;
  "POST /hediye/gonder": Satir<{
    alici: number;
    elmas: 5000 | 10_000 | 20_000;
    kanal: "ittifak" | "genel";
    ik?: string;
  }>;
  "GET /hediye/gecmis": Satir<
    Yok,
    { alinan: HediyeSatiri[]; gonderilen: HediyeSatiri[]; hak: number; hafta: number; haftaSinir: number }
  >;

  // Talk
  "GET /sohbet": Satir<Yok, { genel: SohbetMesaji[]; ittifak: SohbetMesaji[]; ittifakVar: boolean }>;
  "POST /sohbet": Satir<{ kanal: "genel" | "ittifak"; yazi: string }>;
  "GET /mesaj": Satir<Yok, { mesajlar: OzelMesaj[] }>;
  "POST /mesaj": Satir<{ kimeId: number; yazi: string }>;
  "POST /mesaj/sil": Satir<{ kim: number }>;
  "POST /ceviri": Satir<{ metin: string; hedef: string }, { ceviri: string }>;
  "POST /destek": Satir<{ yazi: string }>;
  "GET /destek/benim": Satir<
    Yok,
    { mesajlar: { yazi: string; zaman: number; cevap: string; cevap_zaman: number | null }[] }
  >;

  // Other players
  "GET /rapor": Satir<{ id: number }, { rapor?: { id: number; veri: Rapor; ben: boolean; sahip: string } }>;
  "POST /rapor/paylas": Satir<{ id: number; kanal: "ittifak" | "genel" }>;
  "POST /rapor/sil": Satir<{ id: number }>;
  "POST /rapor/kaldir": Satir<{ sohbetId: number }>;
  "GET /siralama": Satir<
    { tur?: "oldurme" | "ittifak"; hid?: number },
    // biome-ignore lint/suspicious/noExplicitAny: rows of players or alliances
    { ilk?: any[]; sira?: number; toplam?: number; hedef?: { guc: number; sira: number } }
  >;
  "GET /oyuncu/kart": Satir<
    { id: number },
    { itt: { ad: string; kisa: string } | null; galibiyet: number; yenilgi: number; les: number }
  >;
  "GET /oyuncu/ekipman": Satir<{ id: number }, { dost?: Ekipman; komutan?: Ekipman }>;
  "GET /kale/ozet": Satir<
    { id: number },
    {
      ittifak?: string;
      ulke?: string | null;
      dt?: number;
      sv?: number;
      kalkanli?: boolean;
      vip?: boolean;
      dost?: { kod: string; sv: number };
    }
  >;
  "GET /takip/durum": Satir<{ id: number }, { takip: boolean; kendi: boolean }>;
  "GET /takip": Satir<Yok, { takip: TakipSatiri[]; takipci: TakipSatiri[] }>;
  "POST /takip": Satir<{ id: number; ac: boolean }, { takip: boolean }>;

  // Pictures
  "POST /resim": Satir<{ veri: string }, { dosya: string }>;
  "POST /resim/avatar": Satir<{ kod: "aslan" | "boga" | "kurt" | "kartal" | "ayi" }, { resim: string }>;
  "POST /resim/sil": Satir<Yok>;
  "POST /resim/sikayet": Satir<{ hedefId: number }>;
}
