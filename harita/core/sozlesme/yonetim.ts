// The game's staff: the second password, and what the console reads and does.
import type { SUSTURMA_GUN, YASAK_GUN } from "../kural/sinirlar";
import type { Ordu } from "../tipler";
import type { IttifakRolu, IttifakTeknigi } from "./ittifak";
import type { Bos, Kaynak, Nokta, Satir, Yok } from "./ortak";

/** `anahtar` is the device's key; without `gun` it ends with the server's session. */
interface CihazAnahtari {
  anahtar: string;
  gun?: 30;
}

/** How a list names a player. */
interface Kim {
  id: number;
  ad: string;
}
interface SupheSatiri {
  ad: string;
  sv: number;
  hesapId: number;
  ayrinti: string;
  zaman: number;
}
interface Gun {
  /** "2026-01-05" */
  g: string;
  n: number;
}
interface EkonomiSatiri extends Kim {
  sv: number;
  n?: number;
  deger: number;
}
type Hediye = Kaynak & { elmas: number };
type YaratikOdulu = Hediye & { kep: number; dtSv: number; dtAdet: number };
/** One that the staff has started. */
interface BaslatilanEtkinlik extends Nokta, Hediye {
  id: number;
  ad: string;
  aktif: boolean;
  hak: number;
  oyuncu: number;
  vurus: number;
  kalanMs: number;
  kep?: number;
}

export interface OyuncuSatiri extends Kim, Hediye, Partial<Nokta> {
  resim: string;
  yonetici: boolean;
  yasak: boolean;
  tatil: boolean;
  /** Missing: no end. */
  yasakBitis?: number;
  tatilBitis?: number;
  susturBitis?: number;
  sv: number;
  guc: number;
  ittifak: string;
  eposta: boolean;
  epostaAd: string;
  son: number;
  olusturma: number;
}
export interface OyuncuDetayi extends Kim, Hediye, Partial<Nokta> {
  resim: string;
  sv: number;
  guc: number;
  ittifak: string;
  kalkan: boolean;
  eposta: boolean;
  epostaAd: string;
  epostaOdul: boolean;
  surum: string;
  olusturma: number;
  son: number;
  kale: number;
  bina: Record<string, number>;
  ordu: Ordu;
  disarda: Ordu;
  yarali: Ordu;
  canta: Record<string, number>;
  komutan?: { gorunum: string; sv: number };
  oturum: { giris: number; son: number }[];
  savas: {
    karsiId: number;
    karsiAd: string;
    kazandi: boolean;
    saldiran: boolean;
    kayip: number;
    kayipKarsi: number;
    ganimet: number;
    zaman: number;
  }[];
  odeme: { urun: string; deneme: boolean; elmas: number; zaman: number }[];
  magaza: { ad: string; elmas: number; zaman: number }[];
  yonetim: { ne: string; ayrinti?: string; kim: string; zaman: number }[];
}
type ListeTuru =
  | ("simdi" | "gun" | "hafta" | "yeni" | "hesap" | "eposta" | "cikan")
  | ("sefer" | "odeme" | "satin" | "yasak" | "vip" | "kristal");
/** `ayr` comes with the kinds of the first line above, `ek` with the others. */
interface ListeSatiri extends Kim {
  resim: string;
  eposta: string;
  ayr?: {
    son: number;
    /** First and last action of each visit, the newest first. */
    ot: [bas: number, son: number][];
    sv: number;
    itt: string;
    kayitli: boolean;
    n: number;
    sn: number;
  };
  ek?: string;
  zaman?: number;
}

export interface YonetimYollari {
  // The second password
  "POST /yon2/kur": Satir<{ sifre: string; hatirla: boolean }, CihazAnahtari>;
  "POST /yon2/gir": Satir<{ sifre: string; hatirla: boolean }, CihazAnahtari>;
  "POST /yon2/unuttum": Satir<Bos, { eposta: string }>;
  "POST /yon2/yenile": Satir<{ kod: string; sifre: string; hatirla: boolean }, CihazAnahtari>;

  // Settings and prices
  "GET /yonetim/ayarlar": Satir<
    Yok,
    {
      liste: {
        k: string;
        ad: string;
        deger: number;
        varsayilan: number;
        min: number;
        max: number;
        degisti: boolean;
      }[];
    }
  >;
  /** null brings the default back. */
  "POST /yonetim/ayar": Satir<{ k: string; v: number | null }, { deger: number }>;
  "GET /yonetim/fiyatlar": Satir<
    Yok,
    { liste: { k: string; fiyat: number; varsayilan: number; degisti: boolean }[]; ust: number; kampanya: boolean }
  >;
  "POST /yonetim/fiyat": Satir<{ k: string; v: number | null }, { fiyat: number }>;
  "POST /yonetim/kampanya": Satir<{ ac: boolean }, { kampanya: boolean }>;

  // Talk
  "GET /yonetim/sohbet": Satir<
    Yok,
    { liste: { id: number; ad: string; kanal: string; hesapId: number; yazi: string; zaman: number }[] }
  >;
  "POST /yonetim/sohbet-sil": Satir<{ id: number }>;
  "POST /yonetim/sohbet-temizle": Satir<{ kanal: "genel" | "ittifak" }, { silinen?: number }>;

  // Numbers and logs
  "GET /yonetim/ozet": Satir<
    Yok,
    Record<
      | ("simdi" | "gun" | "cikan" | "yeni" | "vip" | "kristal" | "satin" | "odeme" | "hesap")
      | ("kale" | "eposta" | "sefer" | "kule" | "foto" | "mesaj" | "sikayet" | "yasak"),
      number
    >
  >;
  "GET /yonetim/pano": Satir<
    Yok,
    {
      ust: Record<"hafta" | "ittifak" | "kalkan" | "brenvald" | "odeyen" | "gelirTop", number>;
      seri: Record<"aktif" | "yeni" | "gelir" | "savas", Gun[]>;
      /** `calisma` in seconds, `bellek` in MB. */
      sunucu: { surum: string; calisma: number; bellek: number };
    }
  >;
  "GET /yonetim/liste": Satir<{ tur: ListeTuru }, { liste: ListeSatiri[] }>;
  "GET /yonetim/ekonomi": Satir<Yok, Record<"odeyen" | "elmas" | "kaynak", EkonomiSatiri[]>>;
  "GET /yonetim/kale": Satir<
    { d: "gun" | "hafta" | "ay" | "yapim" | "hepsi"; sv?: number },
    {
      ozet: Record<"bugunKisi" | "bugunSv" | "haftaKisi" | "haftaSv" | "yapim" | "kale", number> & { ilk: boolean };
      dagilim: { sv: number; n: number }[];
      /** A raise has `eski` and `yeni`, an upgrade that runs `bitis`. */
      liste: (Kim &
        Partial<Nokta> & {
          resim: string;
          sv: number;
          ittifak: string;
          son: number;
          eski?: number;
          yeni?: number;
          zaman?: number;
          n?: number;
          bitis?: number;
        })[];
    }
  >;
  "GET /yonetim/odeme": Satir<
    { q: string },
    {
      ozet: { adet: number; elmas: number; deneme: number };
      satin: {
        ad: string;
        hesapId: number;
        urun: string;
        elmas: number;
        deneme: boolean;
        siparis: string;
        zaman: number;
      }[];
      /** `sonuc`: "verildi", "tekrar", "hata" or what the store said. */
      deneme: {
        sonuc: string;
        ad: string;
        hesapId: number;
        urun: string;
        ayrinti: string;
        siparis: string;
        zaman: number;
      }[];
    }
  >;
  "GET /yonetim/donma": Satir<
    { tur?: "donma" | "hata" | "hepsi" },
    {
      ozet: {
        n: number;
        kisi: number;
        ort: number;
        en: number;
        surum: { s: string; n: number; kisi: number; ort: number }[];
        isci: number;
      };
      liste: { m: string; zaman: number; hid: number | ""; ad: string }[];
    }
  >;
  "GET /yonetim/suphe": Satir<
    Yok,
    {
      liste: SupheSatiri[];
      /** Whose armies stay away from other players until somebody has looked. */
      durdurulan?: SupheSatiri[];
    }
  >;
  "POST /yonetim/suphe-kaldir": Satir<{ hedefId: number }>;
  /**
   * `q` is a player's number or a part of the text; `sayfa` 0 holds the newest 300, 1 the 300 before them. `kim` is "" for the
   * management.
   */
  "GET /yonetim/kayit": Satir<
    { q?: string; sayfa?: number },
    { kayit: { ne: string; hedef?: number; ayrinti?: string; zaman: number; kim: number | "" }[] }
  >;

  // One player
  "GET /yonetim/oyuncu": Satir<{ q: string }, { oyuncular: OyuncuSatiri[] }>;
  "GET /yonetim/oyuncu-detay": Satir<{ id: number }, OyuncuDetayi>;
  "POST /yonetim/isim": Satir<{ hedefId: number; ad: string }, { ad: string }>;
  "POST /yonetim/isinla": Satir<{ hedefId: number }, Nokta & { eski: Nokta }>;
  "POST /yonetim/eposta": Satir<{ hedefId: number; eposta: string }>;
  "POST /yonetim/sifre": Satir<{ hedefId: number; sifre: string }>;
  /** `gun` 0: no end. */
  "POST /yonetim/yasak": Satir<
    { hedefId: number } & ({ yasak: true; gun: (typeof YASAK_GUN)[number] } | { yasak: false })
  >;
  "POST /yonetim/dondur": Satir<
    { hedefId: number } & ({ tur: "tatil" | "yasak"; gun: (typeof YASAK_GUN)[number] } | { tur: "kaldir" })
  >;
  /** `gun` 0 lets him speak again. */
  "POST /yonetim/sustur": Satir<{ hedefId: number; gun: 0 | (typeof SUSTURMA_GUN)[number] }>;
  /** Amounts may be negative; the reply says what was really given. */
  "POST /yonetim/ver": Satir<
    Hediye & { hedefId: number; xp: number; adet: number; not: string; tas?: string; urun?: string },
    { yazi: string }
  >;
  "GET /yonetim/geri-onizle": Satir<
    { id: number; zaman: string },
    {
      anlik: { id: number; zaman: number; suru: Ordu };
      simdi: Nokta & { suru: Ordu; disarda: Ordu; yarali?: Ordu };
      konum?: Nokta & { dolu: boolean };
      yazi: string;
    }
  >;
  "POST /yonetim/geri-yukle": Satir<{ hedefId: number; anlikId: number }, { yazi: string }>;
  "GET /yonetim/resimler": Satir<Yok, { resimler: (Kim & { resim: string; sikayet?: number })[] }>;
  /** `resim`: only this one, or another that came meanwhile would go. */
  "POST /yonetim/resim-kaldir": Satir<{ hedefId: number; resim?: string }>;
  /** Rights and what they are called, in the order of the boxes. */
  "GET /yonetim/moderatorler": Satir<
    Yok,
    { yetkiler: Record<string, string>; liste: (Kim & { son: number; yetki: string[] })[] }
  >;
  "POST /yonetim/moderator": Satir<{ hedefId: number; yetkiler: string[] }>;

  // Alliances
  "GET /yonetim/ittifaklar": Satir<
    { q: string },
    {
      liste: {
        id: number;
        kisa: string;
        ad: string;
        amblem: string;
        sv: number;
        uye: number;
        lider: string;
        hazine: number;
        kule: number;
        kalkan: boolean;
      }[];
    }
  >;
  "GET /yonetim/ittifak": Satir<
    { id: number },
    {
      ittifak: {
        id: number;
        kisa: string;
        ad: string;
        sv: number;
        xp: number;
        hazine: number;
        zaman: number;
        onayli: boolean;
        tek: Record<IttifakTeknigi, number>;
      };
      kule: (Nokta & { sv: number; kalkanMs: number }) | null;
      iliski: { tur: "dost" | "savas"; kisa: string }[];
      uyeler: (Kim & { rol: IttifakRolu; sv: number; puan: number; bagis: number; son: number })[];
      gunluk: { yazi: string; zaman: number }[];
    }
  >;
  "POST /yonetim/ittifak": Satir<
    { id: number } & (
      | { is: "ad"; ad: string }
      | { is: "kisa"; kisa: string }
      | { is: "hazine"; miktar: number | null }
      | { is: "kalkan-kapat" | "dagit" }
      | { is: "lider"; hedefId: number }
    )
  >;

  // Mail and gifts to many
  "GET /yonetim/mesajlar": Satir<
    Yok,
    {
      mesajlar: {
        id: number;
        kimden: number;
        ad: string;
        sv: number;
        zaman: number;
        yazi: string;
        cevap: string;
        cevapZaman: number;
      }[];
    }
  >;
  "POST /yonetim/mesaj-cevap": Satir<{ id: number; yazi: string }>;
  "POST /yonetim/mesaj-sil": Satir<{ id: number }>;
  "POST /yonetim/duyuru": Satir<Hediye & { baslik: string; govde: string }, { adet: number }>;
  /** `onizle` only counts. */
  "POST /yonetim/toplu-hediye": Satir<
    Partial<Hediye> & {
      grup: "herkes" | "hafta" | "gun" | "eposta" | "epostasiz" | "sv" | "vip";
      svMin: number;
      svMax: number;
      urun?: string;
      adet?: number;
      tas?: string;
      not?: string;
      onizle?: true;
    },
    { kisi: number }
  >;
  "GET /yonetim/toplu-hediyeler": Satir<Yok, { liste: { yazi: string; grup: string; kisi: number; zaman: number }[] }>;
  /** With `gor` a preview in that language: of the e-mail, or of the mail in the game. */
  "GET /yonetim/guncelleme-posta": Satir<
    Partial<Hediye> & { kanal?: "oyun"; gor?: string },
    | {
        oyunKisi: number;
        dil: { dil: string; n: number }[];
        gunluk: { kalan: number; sinir: number; yedek: number };
        kampanya: {
          kanal: "oyun" | "eposta";
          surum: string;
          giden: number;
          kisi: number;
          hatali: number;
          hediye: Partial<Hediye>;
          zaman: number;
        }[];
      }
    | { konu: string; html: string }
    | { baslik: string; govde: string }
  >;
  "POST /yonetim/guncelleme-posta": Satir<
    Partial<Hediye> & { onizle?: true; kanal?: "oyun" },
    { kisi: number; hediyeKisi?: number }
  >;

  // Events on the map
  "GET /yonetim/etkinlikler": Satir<Yok, { etkinlikler: BaslatilanEtkinlik[] }>;
  "POST /yonetim/etkinlik": Satir<
    Nokta &
      Hediye & {
        gorsel: "hidra-mavi" | "hidra-kizil" | "cerber";
        ad: string;
        hak: number;
        saat: number;
        can: number;
        kep: number;
      }
  >;
  "POST /yonetim/etkinlik-kapat": Satir<{ id: number }>;
  "GET /yonetim/yaratik-etkler": Satir<
    Yok,
    {
      liste: {
        id: number;
        aktif: boolean;
        sv: number;
        oran: number;
        verilen: number;
        sinir: number;
        kisi: number;
        kisiHak: number;
        kalanMs: number;
        odul: YaratikOdulu;
      }[];
    }
  >;
  "POST /yonetim/yaratik-etk": Satir<
    YaratikOdulu & { sv: number; oran: number; sinir: number; saat: number; kisiHak: number; mesaj: string }
  >;
  "POST /yonetim/yaratik-etk-kapat": Satir<{ id: number }>;

  // Voice rooms
  "GET /yonetim/ses-sikayet": Satir<
    Yok,
    {
      sikayetler: {
        id: number;
        neden: string;
        /** The alliance whose room it was, "" for the general one. */
        kisa: string;
        bakildi: boolean;
        hedef: number;
        hedef_ad: string;
        kimden: number;
        kimden_ad: string;
        zaman: number;
      }[];
    }
  >;
  "POST /yonetim/ses-sikayet/bakildi": Satir<{ id: number }>;
}
