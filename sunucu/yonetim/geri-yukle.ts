// Castles as they were at each hour of the last week, and what can be given back from them: soldiers that are missing since,
// and the castle's place.
import { BIRIMLER } from "../../harita/core/kural/birlikler";
import type { Ordu } from "../../harita/core/tipler";
import { adet, askerToplam, tr } from "../../harita/core/yardimci";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import { evdekiler } from "../savas/evde";
import type { AnlikK, Oyuncu } from "../tipler";
import { tasinabilir, yereKoy } from "../yeryuzu/yer";
import { GUN, Ret, SAAT } from "../yol";
import { hedefOyuncu, yonetimOku, yonetimYap } from "./kapi";

const OMUR_MS = 7 * GUN;
export const ANLIK_MS = 5000;
/** Every castle has its own moment in the hour: nobody waits while ten thousand are written down. */
const DILIM = SAAT / ANLIK_MS;
const adi = (h: Oyuncu, saat: number): string => `${h.id}|${saat}`;

export function anlikAl(dunya: Dunya, h: Oyuncu, z = Date.now()): void {
  const { suru, yarali } = dunya.guncel(h);
  dunya.anliklar.yaz(adi(h, Math.floor(z / SAAT)), { z, suru, yarali, x: h.x, y: h.y }, z + OMUR_MS);
}
/** What comes back writes down whose moment it is since the last time. */
export function anlikKur(dunya: Dunya): () => void {
  let son = Math.floor(Date.now() / ANLIK_MS);
  return () => {
    const simdi = Math.floor(Date.now() / ANLIK_MS);
    const sirasi = new Set<number>();
    while (son < simdi && sirasi.size < DILIM) sirasi.add(++son % DILIM);
    son = simdi;
    dunya.islem(() => {
      for (const id of dunya.kaleler.keys()) {
        const h = sirasi.has(id % DILIM) ? dunya.oyuncular.get(id) : undefined;
        if (h && !h.bot) anlikAl(dunya, h);
      }
    });
  };
}

interface Fark {
  eksik: Ordu;
  /** The old place, where the castle stands elsewhere now. */
  konum?: { x: number; y: number; dolu: boolean };
  yazi: string;
}
function farki(dunya: Dunya, h: Oyuncu, a: AnlikK): Fark {
  const d = dunya.guncel(h);
  const eksik: Ordu = {};
  for (const k of BIRIMLER) {
    const n = adet(a.suru[k]) + adet(a.yarali[k]) - adet(d.suru[k]) - adet(d.yarali[k]); // the wounded are not lost
    if (n > 0) eksik[k] = n;
  }
  const yazilar = BIRIMLER.flatMap((k) => (eksik[k] ? `${tr(eksik[k])} ${BV.AD[k]}` : []));
  if (a.x === null || a.y === null || h.x === null || (a.x === h.x && a.y === h.y))
    return { eksik, yazi: yazilar.join(", ") };
  const konum = { x: a.x, y: a.y, dolu: !tasinabilir(dunya, h, a.x, a.y) };
  if (!konum.dolu) yazilar.push(`kale yeri ${BV.koorGos(a.x, a.y)}`);
  return { eksik, konum, yazi: yazilar.join(", ") };
}

export const GERI_YUKLE = {
  ...yonetimOku("GET /yonetim/geri-onizle", "oyuncu", (_h, g, { dunya }) => {
    const h = hedefOyuncu(dunya, g.id);
    const zaman = Date.parse(String(g.zaman));
    if (!Number.isFinite(zaman)) throw new Ret(400, "Tarih ve saat seç");
    const simdi = Date.now();
    const enEski = Math.floor((simdi - OMUR_MS) / SAAT);
    for (let saat = Math.floor(Math.min(zaman, simdi) / SAAT); saat >= enEski; saat--) {
      const a = dunya.anliklar.oku(adi(h, saat));
      if (!a || a.z > zaman) continue;
      const d = dunya.guncel(h);
      const evde = evdekiler(dunya, h, d);
      const disarda = Object.fromEntries(BIRIMLER.map((k) => [k, adet(d.suru[k]) - adet(evde[k])]));
      const { eksik: _, ...fark } = farki(dunya, h, a);
      const yer = { x: h.x ?? 0, y: h.y ?? 0 };
      return {
        anlik: { id: saat, zaman: a.z, suru: a.suru },
        simdi: { suru: evde, disarda, yarali: d.yarali, ...yer },
        ...fark,
      };
    }
    throw new Ret(404, "Bu saatte kayıt yok");
  }),
  ...yonetimYap("POST /yonetim/geri-yukle", "oyuncu", (_h, g, { dunya }) => {
    const hedef = hedefOyuncu(dunya, g.hedefId);
    const a = dunya.anliklar.oku(adi(hedef, Number(g.anlikId)));
    if (!a) throw new Ret(404, "Kayıt yok");
    // Counted anew: another administrator may have given it back a moment ago.
    const { eksik, konum, yazi } = farki(dunya, hedef, a);
    if (!yazi) throw new Ret(409, "Fark yok: geri yüklenecek bir şey yok");
    const posta = { baslik: "⏪ Kalen geri yüklendi", govde: `Geri verilen: ${yazi}`, tur: "brenvald" };
    if (askerToplam(eksik)) dunya.olayEkle(hedef, { tip: "yonetim", delta: { suru: eksik }, posta });
    if (konum && !konum.dolu) {
      yereKoy(dunya, hedef, konum.x, konum.y);
      const tasindi = { konum: { x: konum.x, y: konum.y }, yazi: "⏪ Kalen eski yerine döndü" };
      dunya.olayEkle(hedef, { tip: "otoIsin", ...tasindi, ...(!askerToplam(eksik) && { posta }) });
    }
    dunya.oyuncular.set(hedef.id, hedef);
    return { yanit: { yazi }, ne: "Geri yüklendi", hedef, ayrinti: yazi };
  }),
};
