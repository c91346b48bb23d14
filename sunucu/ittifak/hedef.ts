// What an alliance reaches together from Monday to Sunday; each member is paid for it once.
import type { HedefKodu } from "../../harita/core/sozlesme";
import { kepHaftasi, tr } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { IttifakK, Oyuncu } from "../tipler";
import { hesapli, Ret } from "../yol";
import { uyeligi, uyeOl } from "./yetki";

const haftasi = (i: IttifakK): NonNullable<IttifakK["hafta"]> => {
  const h = kepHaftasi();
  return i.hafta?.h === h ? i.hafta : { h, n: {} };
};
export function hedefIlerlet(dunya: Dunya, i: IttifakK | undefined, k: HedefKodu, n = 1): void {
  if (!i || !n) return;
  const hafta = haftasi(i);
  i.hafta = { ...hafta, n: { ...hafta.n, [k]: (hafta.n[k] ?? 0) + n } };
  dunya.ittifaklar.set(i.id, i);
}
/** Which of this week's goals he was paid for, here or in another alliance. */
const alinan = ({ odul }: Oyuncu): HedefKodu[] => (odul.hedef?.h === kepHaftasi() ? odul.hedef.alinan : []);

export const urunAdi = (k: string): string => BV.URUN.find((u) => u.k === k)?.ad ?? k;
/** "+100.000 Demir, 3 × 60 dk Hızlandırma" */
export function odulYazisi({ dem, ate, urun = {} }: { dem?: number; ate?: number; urun?: Record<string, number> }) {
  const kaynak = [dem && `+${tr(dem)} Demir`, ate && `+${tr(ate)} Lav`];
  return [...kaynak, ...Object.entries(urun).map(([k, n]) => `${n} × ${urunAdi(k)}`)].filter(Boolean).join(", ");
}

export const HEDEF = {
  ...hesapli("GET /ittifak/hedefler", (h, _g, { dunya }) => {
    const i = uyeligi(dunya, h)?.i;
    const { n } = i ? haftasi(i) : { n: {} as Partial<Record<HedefKodu, number>> };
    const satir = ({ k, ad, hedef }: (typeof BV.IK_HEDEF)[number]) => {
      const kod = k as HedefKodu;
      return { k: kod, ad, n: n[kod] ?? 0, hedef, alindi: alinan(h).includes(kod) };
    };
    return { liste: i ? BV.IK_HEDEF.map(satir) : [] };
  }),
  ...hesapli("POST /ittifak/hedef-al", (h, g, { dunya }) => {
    const { i, ben } = uyeOl(dunya, h);
    const hedef = BV.IK_HEDEF.find(({ k }) => k === g.k);
    if (!hedef) throw new Ret(400, "Geçersiz");
    const kod = hedef.k as HedefKodu;
    if (alinan(h).includes(kod)) throw new Ret(409, "Ödülü aldın");
    if ((haftasi(i).n[kod] ?? 0) < hedef.hedef) throw new Ret(409, "Hedef henüz dolmadı");
    h.odul.hedef = { h: kepHaftasi(), alinan: [...alinan(h), kod] };
    ben.puan += hedef.puan;
    dunya.ittifaklar.set(i.id, i);
    const govde = `${hedef.ad}: ${odulYazisi(hedef.odul)} ve ${hedef.puan} ittifak puanı.`;
    const posta = { baslik: "🏅 Haftalık ittifak hedefi", govde, tur: "brenvald", z: Date.now() };
    dunya.olayEkle(h, { tip: "odul", delta: { ...hedef.odul }, posta });
    return {};
  }),
};
