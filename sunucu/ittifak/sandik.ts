// When a member buys gems, a chest comes for everybody.
import type { Delta } from "../../harita/core/sozlesme";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { Oyuncu, SandikK, UyeK } from "../tipler";
import { GUN, hesapli, Ret } from "../yol";
import { odulYazisi } from "./hedef";
import { uyeligi, uyeOl } from "./yetki";

/** From so many gems on it is a big one. */
const BUYUK_ELMAS = 65_000;
const ICI: Record<SandikK["tur"], { kaynak: number; hiz60: number }> = {
  kucuk: { kaynak: 20_000, hiz60: 0 },
  buyuk: { kaynak: 100_000, hiz60: 1 },
};
const suresi = (s: SandikK): number => s.z + BV.IK_HEDIYE_GUN * GUN;

export function sandikDussun(dunya: Dunya, h: Oyuncu, elmas: number): void {
  if (!uyeligi(dunya, h)) return;
  const id = dunya.no("sandik");
  const tur = elmas >= BUYUK_ELMAS ? "buyuk" : "kucuk";
  dunya.sandiklar.set(id, { id, ittifak: h.ittifak, tur, kimden: dunya.adi(h), z: Date.now(), acan: [] });
}
function* sandiklari(dunya: Dunya, h: Oyuncu, ben: UyeK): Generator<SandikK> {
  for (const s of dunya.sandiklar.values()) if (s.ittifak === h.ittifak && s.z >= (ben.z ?? 0)) yield s;
}
const kapali = (s: SandikK, h: Oyuncu, simdi: number) => suresi(s) > simdi && !s.acan.includes(h.id);
export function kapaliSandik(dunya: Dunya, h: Oyuncu, ben: UyeK): number {
  const simdi = Date.now();
  let n = 0;
  for (const s of sandiklari(dunya, h, ben)) if (kapali(s, h, simdi)) n++;
  return n;
}
/** Kept a day longer than they can be opened, so that a late tap hears why nothing comes. */
export function eskiSandiklar(dunya: Dunya): void {
  for (const s of dunya.sandiklar.values()) if (suresi(s) + GUN < Date.now()) dunya.sandiklar.delete(s.id);
}

function acilacak(dunya: Dunya, h: Oyuncu, ben: UyeK, id: unknown): SandikK[] {
  const simdi = Date.now();
  const hepsi = [...sandiklari(dunya, h, ben)];
  if (id === undefined) {
    const liste = hepsi.filter((s) => kapali(s, h, simdi));
    if (!liste.length) throw new Ret(404, "Sandık bulunamadı");
    return liste;
  }
  const s = hepsi.find((x) => x.id === id);
  if (!s) throw new Ret(404, "Sandık bulunamadı");
  if (s.acan.includes(h.id)) throw new Ret(409, "Bu sandık açıldı");
  if (!kapali(s, h, simdi)) throw new Ret(409, "Süresi geçti");
  return [s];
}

export const SANDIK = {
  ...hesapli("GET /ittifak/hediyeler", (h, _g, { dunya }) => {
    const uyelik = uyeligi(dunya, h);
    const simdi = Date.now();
    const liste = uyelik ? [...sandiklari(dunya, h, uyelik.ben)].filter((s) => suresi(s) > simdi) : [];
    return {
      liste: liste
        .reverse()
        .map(({ id, tur, kimden, z, acan }) => ({ id, tur, kimden, z, acildi: acan.includes(h.id) })),
    };
  }),
  ...hesapli("POST /ittifak/hediye-ac", (h, g, { dunya }) => {
    const sandiklar = acilacak(dunya, h, uyeOl(dunya, h).ben, g.id);
    let [kaynak, hiz60] = [0, 0];
    for (const s of sandiklar) {
      kaynak += ICI[s.tur].kaynak;
      hiz60 += ICI[s.tur].hiz60;
      dunya.sandiklar.set(s.id, { ...s, acan: [...s.acan, h.id] });
    }
    const delta: Delta = { dem: kaynak, ate: kaynak, ...(hiz60 && { urun: { hiz60 } }) };
    const yazi = odulYazisi(delta);
    const govde = `${sandiklar.length > 1 ? `${sandiklar.length} sandık` : "Sandık"}: ${yazi}.`;
    dunya.olayEkle(h, {
      tip: "odul",
      delta,
      posta: { baslik: "🎁 İttifak sandığı", govde, tur: "brenvald", z: Date.now() },
    });
    return { yazi };
  }),
};
