// What stands on the map.
import type { Ordu } from "../tipler";
import type { IsaretTuru } from "./ittifak";
import type { KomutanKazanci } from "./odul";
import type { Kaynak, Nokta, Satir, Yok } from "./ortak";
import type { Toplama, Yuruyus } from "./sefer";

export interface HaritaKalesi extends Nokta {
  id: number;
  sv: number;
  ad: string;
  resim: string;
  ittifak: string;
  kalkanli: boolean;
  /** While his alliance's shield is up: does it cover him, or has he given up his share? */
  ikKorur?: boolean;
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
interface YaratikEtkinligi {
  sv: number;
  oran: number;
  odul: Kaynak & { kep: number; dtSv: number; dtAdet: number; elmas: number };
  kisiHak: number;
  benAdet: number;
  sinir: number;
  verilen: number;
}

export interface HaritaYollari {
  // The map
  "GET /harita/kaleler": Satir<Yok, { kaleler: HaritaKalesi[] }>;
  "GET /harita/adalar": Satir<Yok, { adalar: HaritaAdasi[] }>;
  "GET /harita/kuleler": Satir<Yok, { kuleler: HaritaKulesi[] }>;
  "GET /harita/amblemler": Satir<Yok, { amblem: Record<string, string> }>;
  "GET /harita/isaretler": Satir<
    Yok,
    { liste: (Nokta & { tur: IsaretTuru; etiket: string; yazi: string; bitis: number })[] }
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
}
