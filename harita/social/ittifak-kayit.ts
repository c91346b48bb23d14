// The player's own alliance as every screen knows it: one stored record, kept in step with the server.
import { sorular } from "../core/baglanti";
import { gorunur } from "../core/gorunur";
import { yayimla } from "../core/kanca";
import type { Ittifak, IttifakSatiri, Yanit } from "../core/sozlesme";
import { depo } from "../core/yardimci";
import { pencereBul } from "../shell/pencere";
import { odemeleriBitir } from "./ittifak/odeme";

const ANAHTAR = "brenvald_ittifak";
const ILK_MS = 3500;
const HER_MS = 120_000;

/** The server's record, as far as it was ever sent, with what the client adds to it. */
export interface IttifakKaydi extends Partial<Ittifak> {
  kisa: string;
  /** The player leads it. */
  kurucu?: 0 | 1;
  /** The alliance castle that a founder claims on the map. */
  kale?: { ad: string; il: number; ilAd: string };
  /** For which end of each own job its help was asked for. */
  istenen?: Record<string, number>;
  sunucu?: 1;
}

/** The map asks in every frame: the record is read again when its text has changed. */
const okunan = { metin: null as string | null, kayit: null as IttifakKaydi | null };
function bvIttifakOku(): IttifakKaydi | null {
  const metin = depo.oku(ANAHTAR);
  if (metin !== okunan.metin) Object.assign(okunan, { metin, kayit: depo.json<IttifakKaydi>(ANAHTAR) });
  return okunan.kayit;
}
function bvIttifakYaz(kayit: IttifakKaydi | null): void {
  if (kayit) depo.yaz(ANAHTAR, JSON.stringify(kayit));
  else depo.sil(ANAHTAR);
  window.bvIttifakDegisti?.();
}

/** What the server sends replaces what was stored; what only this device knows stays as long as the tag does. */
export function ittifakBirlestir(eski: IttifakKaydi | null, yeni: IttifakKaydi): IttifakKaydi {
  return {
    ...(eski?.kisa === yeni.kisa ? eski : {}),
    ...yeni,
    duyuru: yeni.duyuru || "",
    kurucu: yeni.benRol === "Kurucu" ? 1 : 0,
    onayli: !!yeni.onayli,
    basvurular: yeni.basvurular ?? [],
    sunucu: 1,
  };
}

let gelis = 0;
const sorulan = sorular();
/** So many milliseconds have passed since the server told the record: its times run on by them. */
export const kayitYasi = (): number => (gelis ? Date.now() - gelis : 0);

async function bvIttifakEsitle(): Promise<Yanit<"GET /ittifak">> {
  const BV = window.BV;
  if (!BV?.ittifakSunucu) throw new Error("yok");
  await BV.hesap();
  const yeniMi = sorulan.sor();
  const yanit = await BV.ittifakSunucu();
  if (!yeniMi()) return yanit;
  gelis = Date.now();
  window.BV_IK_LISTE = yanit.liste ?? [];
  window.BV_IK_BASVURU = yanit.basvuru ?? 0;
  const eski = bvIttifakOku();
  if (yanit.ittifak) {
    const yeni = ittifakBirlestir(eski, yanit.ittifak);
    if (JSON.stringify(yeni) !== JSON.stringify(eski)) bvIttifakYaz(yeni);
  } else if (eski) bvIttifakYaz(null);
  pencereBul("bvik")?.ciz();
  return yanit;
}

declare global {
  interface Window {
    bvIttifakOku?: typeof bvIttifakOku;
    bvIttifakYaz?: typeof bvIttifakYaz;
    bvIttifakEsitle?: typeof bvIttifakEsitle;
    /** Alliances that can be joined, and the one that the player has applied to. */
    BV_IK_LISTE?: IttifakSatiri[];
    BV_IK_BASVURU?: number;
  }
}
export function ittifakKayitKur(): void {
  yayimla({ bvIttifakOku, bvIttifakYaz, bvIttifakEsitle });
  depo.sil("brenvald_ittifak_bekle"); // of older versions
  void odemeleriBitir();
  document.addEventListener("bv-sayfa-geldi", odemeleriBitir); // the page before it may have asked, and is gone
  const esitle = () => void bvIttifakEsitle().catch(() => {});
  yayimla({ bvMektupGeldi: esitle });
  setTimeout(esitle, ILK_MS);
  setInterval(() => {
    if (gorunur()) esitle();
  }, HER_MS);
}
