// Alliances: the own one, its tower and members, and the help that members give each other.
import type { Ordu } from "../tipler";
import type { Bos, Nokta, Paketli, Satir, Yok } from "./ortak";

export type IttifakRolu = "Üye" | "Muhafız" | "Komutan" | "Yardımcı" | "Kurucu";
export type IttifakTeknigi = "sal" | "sav" | "gan" | "kor";
export type IsaretTuru = "topla" | "sal" | "savun" | "dikkat";
export type Iliski = "dost" | "savas";
export type HedefKodu = "bagis" | "zafer" | "brenvald" | "yardim";

/** What every list tells of an alliance. */
interface IttifakKunyesi {
  id: number;
  ad: string;
  kisa: string;
  /** A key of `IK_AMBLEM`, or "". */
  amblem: string;
  sv: number;
  /** Most members. */
  sinir: number;
  /** Joining takes an application. */
  onayli: boolean;
  /** Castle level that joining takes. */
  minSv: number;
}
/** One that can be joined. */
export interface IttifakSatiri extends IttifakKunyesi {
  uye: number;
  /** The leader's name. */
  kurucu: string;
}
export interface IttifakUyesi {
  id: number;
  ad: string;
  rol: IttifakRolu;
  sv: number;
  guc: number;
  puan: number;
  /** Last seen, 0 when unknown. */
  son: number;
  bagis: number;
  resim: string;
  ben: boolean;
}
interface IttifakBasvurusu {
  id: number;
  ad: string;
  sv: number;
  guc: number;
}
export interface IttifakKulesi extends Nokta {
  sv: number;
  r: number;
  can: number;
  canMax: number;
  yikim: boolean;
  yikimMs: number;
  kalkanMs: number;
  /** Until the next shield may be raised, and until the tower may move again. */
  bekleMs: number;
  tasiBekleMs: number;
  /** The storehouse. */
  dem: number;
  ate: number;
}
export interface GarnizonBirligi {
  ad: string;
  ben: boolean;
  n: number;
  ordu: Ordu;
}
/**
 * The own alliance. The server sends every field every time, empty ones as null, 0, "", [] or false: the phone lays the
 * reply over its stored record and keeps what is missing.
 */
export interface Ittifak extends IttifakKunyesi {
  xp: number;
  /** 0 at the highest level. */
  xpGerek: number;
  hazine: number;
  benRol: IttifakRolu;
  benPuan: number;
  duyuru: string;
  /** False after the player broke his own share of the alliance's shield. */
  korumam: boolean;
  tek: Record<IttifakTeknigi, number>;
  /** Own chests that are still closed. */
  hediye: number;
  bugunBagis: number;
  adBekleMs: number;
  uyeler: IttifakUyesi[];
  /** Empty for ranks that may not decide them. */
  basvurular: IttifakBasvurusu[];
  kule: IttifakKulesi | null;
  kusatan: { itt: string; ad: string; n: number }[];
  garnizon: GarnizonBirligi[];
}
export interface IttifakIsareti extends Nokta {
  id: number;
  tur: IsaretTuru;
  yazi: string;
  kim: string;
  bitis: number;
}
/** An army on its way to a member's castle. Points are the coordinates that players read. */
export interface IttifakTehdidi extends Nokta {
  tur: "gozcu" | "saldiri";
  ad: string;
  /** The attacker, his alliance, and where he comes from if that is known. */
  sad: string;
  sit: string;
  sx?: number;
  sy?: number;
  bit: number;
}

export interface IttifakYollari {
  /** `basvuru` is the alliance of the player's open application, 0 without one. */
  "GET /ittifak": Satir<Yok, { liste: IttifakSatiri[]; basvuru: number; ittifak: Ittifak | null }>;

  // Joining and leaving
  "POST /ittifak/kur": Satir<{ ad: string; kisa: string }>;
  "POST /ittifak/katil": Satir<{ id: number }, { basvuru?: true }>;
  "POST /ittifak/basvuru-geri": Satir<Bos>;
  "POST /ittifak/basvuru": Satir<{ hesapId: number; kabul: boolean }>;
  "POST /ittifak/ayril": Satir<Bos>;
  "POST /ittifak/dagit": Satir<Bos>;

  // Ranks and settings
  "POST /ittifak/at": Satir<{ hesapId: number }>;
  "POST /ittifak/rol": Satir<{ hesapId: number; rol: Exclude<IttifakRolu, "Kurucu"> }>;
  "POST /ittifak/devret": Satir<{ hesapId: number }>;
  "POST /ittifak/ad": Satir<{ ad: string; kisa: string }, { ad: string; kisa: string }>;
  "POST /ittifak/amblem": Satir<{ amblem: string }>;
  "POST /ittifak/duyuru": Satir<{ yazi: string }>;
  "POST /ittifak/ayar": Satir<{ minSv: number } | { onayli: boolean }, { onayli: boolean }>;

  // Tower and shield; the phone itself takes their price after success
  "POST /ittifak/kule": Paketli<Bos>;
  "POST /ittifak/kule-tasi": Satir<Bos | Nokta>;
  "POST /ittifak/ambar": Paketli<{ dem: number; ate: number }, { yukseldi: boolean; kule: { sv: number } }>;
  "POST /ittifak/kalkan": Paketli<Bos>;
  "POST /ittifak/kalkan-boz": Paketli<Bos>;

  // Donations, technologies, shop, goals, chests
  "POST /ittifak/bagis": Paketli<{ dem: number; ate: number }, { puan: number; yukseldi: boolean; sv: number }>;
  "POST /ittifak/tek": Satir<{ k: IttifakTeknigi }>;
  "POST /ittifak/magaza-al": Satir<{ k: string }>;
  "GET /ittifak/hedefler": Satir<
    Yok,
    { liste: { k: HedefKodu; ad: string; n: number; hedef: number; alindi: boolean }[] }
  >;
  "POST /ittifak/hedef-al": Satir<{ k: HedefKodu }>;
  "GET /ittifak/hediyeler": Satir<
    Yok,
    { liste: { id: number; tur: "buyuk" | "kucuk"; kimden: string; z: number; acildi: boolean }[] }
  >;
  /** Without a number all that are closed. */
  "POST /ittifak/hediye-ac": Satir<{ id?: number }, { yazi?: string }>;

  // News, relations, markers, threats
  "GET /ittifak/gunluk": Satir<Yok, { liste: { m: string; z: number }[] }>;
  "GET /ittifak/iliski": Satir<
    Yok,
    { liste: { kisa: string; ad: string; amblem: string; benden: Iliski | ""; ondan: Iliski | "" }[] }
  >;
  "POST /ittifak/iliski": Satir<{ kisa: string; tur: Iliski | "yok" }>;
  "GET /ittifak/isaretler": Satir<
    Yok,
    {
      liste: IttifakIsareti[];
      /** By the other's short name, as the own alliance sees it; a friend only when both want it. */
      iliski: Record<string, Iliski>;
      /** The own short name, "" without an alliance. */
      etiket: string;
    }
  >;
  "POST /ittifak/isaret": Satir<Nokta & { tur: IsaretTuru; yazi: string }>;
  "POST /ittifak/isaret-sil": Satir<{ id: number }>;
  "GET /ittifak/tehdit": Satir<Yok, { simdi: number; liste: IttifakTehdidi[] }>;

  // Help with building, training and research
  "POST /yardim/iste": Paketli<{ tur: YardimTuru; kod: string; toplamSn: number; kalanSn: number }>;
  /** `birim` is what one help shortens, in seconds. */
  "POST /yardim/liste": Satir<
    { tuket: 1 },
    {
      liste: object[];
      /** Since the last time. */
      yeni?: (YardimIsi & { adet: number })[];
      /** What older servers send instead: all that ever came. */
      benim?: (YardimIsi & { id: number; sayi: number })[];
    }
  >;
  "POST /yardim/et": Satir<Bos, { adet: number; dem: number }>;
}
export type YardimTuru = "insaat" | "egitim" | "arastirma";
interface YardimIsi {
  tur: YardimTuru;
  kod: string;
  birim: number;
}
