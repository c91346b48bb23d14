// After a rally against a castle without a player the allies go home, too. Those whose way is the same follow the own army and
// leave it one by one. Only to look at: no soldiers are involved.
import { arasi } from "../../core/yardimci";
import type { Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { seferSuresi } from "../panel";
import { yoldasKod } from "./ciz/kare";
import type { Rota, Yuruyen } from "./kayitlar";
import { rotaYer } from "./kirik";
import { uzaklik, yolSuresi } from "./yol";

const EN_COK = 9;
const DOSTLAR = ["ayi", "kartal", "aslan"];
const ORDU = { gergedan: 20, koc: 20, ari: 20 };
/** Whose castle lies further aside, as the cosine of the angle, goes his own way at once. */
const YAN = 0.34;
/** Seconds until the first one leaves the column, and between two of them. */
const AYRIL_SN = 10;
const ARA_SN = 1.3;
const EN_UZUN_MS = 120_000;

interface Dagilan {
  kale: Yer;
  dost: string;
  kom: { gorunum: string; sv: number };
  cs: number;
  /** Where he was last seen in the column, then his own way and when he took it. */
  yer: Nokta;
  r?: Rota;
  t0?: number;
  ciz: Record<string, unknown>;
}
let dagilanlar: Dagilan[] = [];
/** Frame clock: when the own army was first seen on its way home, and when all of this ends at the latest. */
let bas: number | undefined;
let bitis = 0;
export const dagilanSayisi = (): number => dagilanlar.length;
export const dagiliyor = (): boolean => dagilanlar.length > 0 && performance.now() < bitis;

const kosinus = (h: Nokta, a: Nokta, b: Nokta) =>
  ((a[0] - h[0]) * (b[0] - h[0]) + (a[1] - h[1]) * (b[1] - h[1])) / Math.max(1e-9, uzaklik(h, a) * uzaklik(h, b));

export function dagil({ p: [, yer], toplu, topluN }: Rota): void {
  const ev = M.benim!;
  const uyeler = topluN ?? (toplu === 3 ? 3 : 5);
  const kaleler = M.ILCE.filter((y) => y.us && y !== ev && y.sahip === ev.sahip)
    .sort((a, b) => uzaklik(a.o, ev.o) - uzaklik(b.o, ev.o))
    .slice(0, arasi(uyeler - 1, 0, EN_COK));
  const kodlar = DOSTLAR.filter((k) => k !== yoldasKod());
  dagilanlar = kaleler
    .map((kale, i) => ({
      kale,
      dost: `d_${kodlar[i % kodlar.length]}`,
      kom: { gorunum: i % 2 ? "kral" : "kralice", sv: 5 },
      cs: kosinus(yer, kale.o, ev.o),
      yer,
      ciz: {},
    }))
    .sort((a, b) => b.cs - a.cs);
  bas = undefined;
  bitis = performance.now() + EN_UZUN_MS;
  if (!dagilanlar.length) seferSuresi("Herkes döndü");
}

function eveYolu({ kale, yer, cs }: Dagilan): Rota {
  const km = uzaklik(yer, kale.o);
  const saniye = arasi(yolSuresi(km), cs < YAN ? 16 : 12, 30);
  return { tur: "donus", nereden: "brenvald", p: [yer, kale.o], km, saniye, hedef: kale, ordu: ORDU };
}
const yuruyen = ({ dost, kom, ciz }: Dagilan, r: Rota, pay: number): Yuruyen => {
  const diger = { id: 0, renk: "#8fd0ff", ad: "", itt: M.ikBen, saldiri: false, kom };
  return { r, gidilen: pay * r.km, kalan: (1 - pay) * r.saniye, dost, diger, ciz };
};

/** Those who are still on their way. `araKm`: how far one column follows the other. */
export function dagilanYuruyenler(simdi: number, araKm: (r: Rota) => number): Yuruyen[] {
  if (!dagilanlar.length) return [];
  const k = M.konvoy;
  const onde = k?.r.tur === "donus" && k.r.nereden === "brenvald" && k.r.hedef === M.benim ? k : undefined;
  if (onde) bas ??= simdi;
  const gecen = bas === undefined ? -1 : (simdi - bas) / 1000;
  let [sira, yanda, kalan] = [0, 0, 0];
  const hepsi = dagilanlar.flatMap((x, i): Yuruyen[] => {
    const yan = x.cs < YAN;
    if (!x.r) {
      const zamani = yan ? ++yanda : AYRIL_SN + (dagilanlar.length - 1 - i) * ARA_SN;
      if (gecen < 0 || (gecen < zamani && (yan || onde))) {
        kalan++;
        const pay = onde && !yan ? ((onde.gidilen ?? 0) - ++sira * araKm(onde.r)) / onde.r.km : 0;
        if (pay <= 0) return []; // still behind the others where they fought
        x.yer = rotaYer(onde!.r, pay).n;
        return [yuruyen(x, { ...onde!.r, ordu: ORDU, toplu: undefined }, pay)];
      }
      x.r = eveYolu(x);
      x.t0 = simdi;
    }
    const pay = (simdi - x.t0!) / 1000 / x.r.saniye;
    if (pay >= 1) return [];
    kalan++;
    return [yuruyen(x, x.r, pay)];
  });
  if (!kalan || simdi > bitis) {
    dagilanlar = [];
    seferSuresi("Herkes döndü");
  }
  return hepsi;
}
