// The commander: his record, his books, and what battles teach him.
import type { KomutanSavasi } from "../../harita/core/kural/komutan-kural";
import type { KomutanKaydi } from "../../harita/core/sozlesme";
import type { RaporKomutani } from "../../harita/core/tipler";
import { adet, kepGunu } from "../../harita/core/yardimci";
import { BV } from "../kural";
import type { Oyuncu } from "../tipler";
import { acik, GUN, hesapli, Ret, type Satir } from "../yol";

type Komutan = Oyuncu["komutan"];
const gunu = ({ gun }: Komutan): Komutan["gun"] => {
  const g = kepGunu();
  return gun.g === g ? gun : { g, savas: 0, yaratik: 0, kitap: 0 };
};
function komutanKaydi(h: Oyuncu, kaleSv: number): KomutanKaydi {
  const k = h.komutan;
  const gun = gunu(k);
  const tavan = BV.komutanGunTavan(k.sv);
  const { yetenek, ...bonus } = BV.komutanBonus(k.sv);
  return {
    surum: BV.KOM_AYAR.surum,
    secim: !k.gorunum,
    secenek: Object.keys(BV.KOM_GORUNUM),
    hosgeldin: BV.KOM_AYAR.hosgeldin,
    gorunum: k.gorunum,
    ad: BV.komutanAd(k.gorunum),
    sv: k.sv,
    tavan: BV.komutanTavan(kaleSv),
    xp: k.xp,
    gerek: BV.komutanGerek(k.sv),
    bonus,
    yetenek,
    esya: { ...k.esya },
    gun: {
      xpSavas: gun.savas,
      xpSavasTavan: tavan.savas,
      xpYaratik: gun.yaratik,
      xpYaratikTavan: tavan.yaratik,
      kitap: gun.kitap,
      kitapTavan: tavan.kitap,
    },
  };
}
function gorunumOku(x: unknown): string {
  if (!BV.komutanGorunumVar(x)) throw new Ret(400, BV.KOM_HATA.gecersiz);
  return x;
}
/** What the commander learns, and the books that drop, in a win against a creature or an event's monster. */
export function komutanKazandir(h: Oyuncu, kazanilan: number, kaleSv: number) {
  const k = h.komutan;
  if (!k.gorunum) return {};
  const gun = gunu(k);
  k.gun = gun;
  const tavan = BV.komutanGunTavan(k.sv);
  const xp = Math.min(kazanilan, Math.max(0, tavan.yaratik - gun.yaratik));
  const yeni = BV.komutanXpEkle(k.sv, k.xp, xp, BV.komutanTavan(kaleSv));
  gun.yaratik += xp;
  Object.assign(k, { sv: yeni.sv, xp: yeni.xp });
  const kitap: { kk1?: number; kk2?: number } = {};
  const dusen = BV.komutanKitapZar((n) => Math.floor(Math.random() * n), kaleSv);
  for (const kod of ["kk1", "kk2"] as const) {
    if (!dusen[kod] || gun.kitap >= tavan.kitap) continue;
    gun.kitap++;
    k.esya[kod]++;
    kitap[kod] = 1;
  }
  return {
    komutan: { sv: k.sv, atladi: yeni.atladi },
    ...(Object.keys(kitap).length > 0 && { komutanOdul: kitap }),
  };
}

/** A battle between players, as a report tells of it. */
export function komutanSavasta(
  h: Oyuncu,
  kaleSv: number,
  rakip: Oyuncu | undefined,
  savas: Omit<KomutanSavasi, "benSv" | "ciftSay" | "yeniHesap">,
): RaporKomutani | undefined {
  const k = h.komutan;
  if (!k.gorunum) return undefined;
  const gun = gunu(k);
  const karsi = rakip?.id ?? 0;
  const ciftSay = gun.karsi?.[karsi] ?? 0;
  const yeniHesap = Date.now() - (rakip?.olusturma ?? 0) < BV.KOM_AYAR.xp.yeniGun * GUN;
  const { xp, yok } = BV.komutanSavasXp({ ...savas, benSv: kaleSv, ciftSay, yeniHesap });
  const yer = Math.max(0, BV.komutanGunTavan(k.sv).savas - gun.savas);
  const yeni = BV.komutanXpEkle(k.sv, k.xp, Math.min(xp, yer), BV.komutanTavan(kaleSv));
  const neden = yok ?? (yer ? (yeni.eklenen ? undefined : "tavan") : "gun");
  k.gun = { ...gun, savas: gun.savas + yeni.eklenen, karsi: { ...gun.karsi, [karsi]: ciftSay + Number(!yok) } };
  Object.assign(k, { sv: yeni.sv, xp: yeni.xp });
  const { sal, sav } = BV.komutanBonus(k.sv);
  return { gorunum: k.gorunum, sv: k.sv, sal, sav, xp: yeni.eklenen, xpYok: neden, atladi: yeni.atladi };
}

const SIMDI: Pick<Satir, "simdi"> = { simdi: (h, { dunya }) => komutanKaydi(h, dunya.bak(h).kale) };

export const KOMUTAN = {
  ...hesapli("GET /komutan", (h, _g, { dunya }) => komutanKaydi(h, dunya.bak(h).kale)),
  ...acik("GET /komutan/oyuncu", ({ id }, { dunya }) => {
    const h = dunya.oyuncular.get(Number(id));
    if (!h?.komutan.gorunum || !dunya.kaleler.get(h.id)?.goster?.kom) return {};
    const { gorunum, sv } = h.komutan;
    return { komutan: { gorunum, sv }, gorunum, sv };
  }),
  ...hesapli(
    "POST /komutan/sec",
    (h, g, { dunya }) => {
      const gorunum = gorunumOku(g.gorunum);
      if (h.komutan.gorunum) throw new Ret(409, BV.KOM_HATA.secili);
      const { hosgeldin } = BV.KOM_AYAR;
      h.komutan.gorunum = gorunum;
      h.komutan.esya.kk1 += hosgeldin.kk1;
      return { ...komutanKaydi(h, dunya.bak(h).kale), sonuc: { hosgeldin } };
    },
    SIMDI,
  ),
  ...hesapli(
    "POST /komutan/gorunum",
    (h, g, { dunya }) => {
      const gorunum = gorunumOku(g.gorunum);
      if (!h.komutan.gorunum) throw new Ret(409, BV.KOM_HATA.secimYok);
      h.komutan.gorunum = gorunum;
      return { ...komutanKaydi(h, dunya.bak(h).kale), sonuc: {} };
    },
    SIMDI,
  ),
  ...hesapli(
    "POST /komutan/kitap",
    (h, g, { dunya }) => {
      const k = h.komutan;
      const tur = Number(g.tur);
      const istenen = adet(g.adet);
      if (![1, 2, 3].includes(tur) || !istenen) throw new Ret(400, BV.KOM_HATA.gecersiz);
      if (!k.gorunum) throw new Ret(409, BV.KOM_HATA.secimYok);
      const kod = `kk${tur}` as "kk1" | "kk2" | "kk3";
      const { kale } = dunya.guncel(h);
      const tavan = BV.komutanTavan(kale);
      if (!k.esya[kod]) throw new Ret(409, BV.KOM_HATA.kitapYok);
      const gereken = BV.komutanKitapSay(k.sv, k.xp, tavan, tur);
      if (!gereken) throw new Ret(409, BV.KOM_HATA.tavan);
      const harcanan = Math.min(istenen, k.esya[kod], BV.KOM_AYAR.kitapAdet, gereken);
      const yeni = BV.komutanXpEkle(k.sv, k.xp, harcanan * BV.KOM_AYAR.kitap[kod], tavan);
      k.esya[kod] -= harcanan;
      Object.assign(k, { sv: yeni.sv, xp: yeni.xp });
      return { ...komutanKaydi(h, kale), sonuc: { harcanan, eklenen: yeni.eklenen, atladi: yeni.atladi } };
    },
    SIMDI,
  ),
};
