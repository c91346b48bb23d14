// Where the own castle stands: as the device remembers it, as the server knows it, or on free land for a new player.

import { hesapOku } from "../../core/baglanti";
import { BV } from "../../core/bv";
import { yayimla } from "../../core/kanca";
import { konumYaz } from "../../core/sakli-kale";
import { depo, uyu } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import type { Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { koor, koorDunya } from "../dunya/koordinat";
import { icinde } from "../dunya/uzam";
import { M } from "../engine/ortak";
import { parcaIste } from "../zemin/karo-boyaci";
import { YZ } from "../zemin/zemin-veri";
import { dunyaVerisi } from "./bakilan";
import { kaleKoy, kaleTasi, yerUygun } from "./kale-koy";

type Konum = { x: number; y: number };
/** First versions stored the name of a place. */
type EskiKonum = { ad: string; il: number };

const DENEME = 6;
const TEKRAR_MS = 2500;
/** How long a new player's place waits for the other castles and the land. */
const BEKLE_MS = 12_000;
/** After an own move the server may still know the old place. */
const YENI_TASINDI_MS = 180_000;
/** When a new player's castle was put down here: the server may have found another place at the same moment. */
let yeniAn = 0;
const YENI_MS = 15_000;

const tani = (metin: string, veri: unknown) => BV.taniGonder(`KONUM ${metin} ${JSON.stringify(veri)}`);
const yakin = (a: Konum, b: Konum) => Math.abs(a.x - b.x) <= 2 && Math.abs(a.y - b.y) <= 2;
const koy = ({ x, y }: Konum) => kaleKoy(koorDunya(x, y));

/** The stored place, unless it is another player's or none at all. */
function sakliKonum(): Konum | EskiKonum | null {
  const id = hesapOku()?.id;
  const sahibi = depo.oku("brenvald_konum_h");
  // An account that was made after the last visit finds no owner written down: place and armies are its own.
  if (id !== undefined && sahibi !== String(id)) {
    if (sahibi !== null)
      depo.sil(
        "brenvald_konum",
        "brenvald_konumT",
        "brenvald_yolda",
        "brenvald_ada_us",
        "brenvald_ada_o",
        "brenvald_adakur",
      );
    depo.yaz("brenvald_konum_h", String(id));
  }
  const k = depo.json<Partial<Konum & EskiKonum>>("brenvald_konum");
  if (k && Number.isFinite(k.x) && Number.isFinite(k.y) && (k.x || k.y)) return k as Konum;
  if (k?.ad) return k as EskiKonum;
  depo.sil("brenvald_konum");
  return null;
}

/** A point of a free place on which a castle may stand. `uzak`: the points of the places beyond the home country. */
function bosNokta(yerler: readonly Yer[], uzak: ArrayLike<number>, uygun: (p: Nokta) => boolean): Nokta | null {
  const adaylar = yerler.filter((y) => !y.us && !y.kopya);
  for (let i = 0; i < 160; i++) {
    const n = Math.floor(Math.random() * (adaylar.length + uzak.length / 2));
    const yer = adaylar[n];
    const k = 2 * (n - adaylar.length);
    if (!yer && k >= uzak.length) return null;
    const p: Nokta = !yer
      ? [uzak[k]!, uzak[k + 1]!]
      : i < 80
        ? [yer.x0 + Math.random() * (yer.x1 - yer.x0), yer.y0 + Math.random() * (yer.y1 - yer.y0)]
        : yer.o;
    if ((!yer || p === yer.o || icinde(p, yer)) && uygun(p)) return p;
  }
  return null;
}

/** A new player's place, with a stone to choose a better one. */
async function yeniYer(): Promise<void> {
  const basi = Date.now();
  void BV.sunucuyaYaz(true); // a server that finds places itself says so in its reply
  parcaIste("yakin"); // from so near the player sees his castle first
  while ((window.BV_GERCEK === undefined || !YZ.sinif) && Date.now() - basi < BEKLE_MS) await uyu(400);
  if (depo.oku("brenvald_konum")) return; // meanwhile the server has found one
  const p = bosNokta(M.ILCE, dunyaVerisi()?.uzakXY ?? [], (nokta) => !yerUygun(nokta));
  if (!p) return;
  const [x, y] = koor(p); // the server keeps whole numbers: the castle stands on them from the first moment
  if (!koy({ x, y })) return;
  konumYaz(x, y);
  yeniAn = Date.now();
  const d = BV.yukle();
  if (!d.canta.isin) d.canta.isin = 1;
  BV.kaydet(d);
  void BV.sunucuyaYaz(true);
  setTimeout(() => window.kalemeDon?.(), 900);
}

async function sunucudan(): Promise<void> {
  for (let k = DENEME - 1; k >= 0; k--) {
    try {
      const yer = await BV.sunucuKonumKesin(k > 0);
      if ("yok" in yer) return await yeniYer();
      if (!koy(yer)) return tani("sunucu yeri konulamadi (giris)", yer);
      konumYaz(yer.x, yer.y);
      window.kalemeDon?.();
      return;
    } catch {
      if (k > 0) await uyu(TEKRAR_MS);
    }
  }
  bilgi("Sunucuya ulaşılamadı: kalenin yeri yüklenemedi, uygulamayı yeniden aç");
}

/** The castle's place when the map opens. What must come from the server follows while the map already stands. */
export function konumBasla(): void {
  const k = sakliKonum();
  if (!k) void sunucudan();
  else if ("ad" in k) kaleTasi(M.ILCE.find((y) => y.ad === k.ad && y.il === k.il && !y.us));
  else if (!koy(k)) tani("yerel yer konulamadi", k);
  setTimeout(() => void duzelt(), 4000);
}

/** Some seconds later the server's word is heard: it may have moved the castle. */
async function duzelt(): Promise<void> {
  const sunucu = await BV.sunucuKonum().catch(() => null);
  const cihaz = depo.json<Konum>("brenvald_konum");
  const varMi = !!cihaz && Number.isFinite(cihaz.x) && !!(cihaz.x || cihaz.y);
  if (!sunucu) {
    if (varMi) void BV.sunucuyaYaz(true);
    return;
  }
  if (Date.now() - Number(depo.oku("brenvald_konumT")) < YENI_TASINDI_MS || (varMi && yakin(cihaz, sunucu))) return;
  const oldu = koy(sunucu);
  if (oldu) konumYaz(sunucu.x, sunucu.y);
  tani(oldu ? "sunucudakine alindi" : "sunucu yeri konulamadi", { cihaz, sunucu });
}

/** The server has moved the castle. */
function bvKonumGeriAl(x: number, y: number, yazi = "📍 Kalen sunucudaki yerine alındı"): void {
  const benim = bvBenimKoor();
  if (!benim || yakin({ x: benim[0], y: benim[1] }, { x, y }) || !koy({ x, y })) return;
  const ilk = !depo.oku("brenvald_konum") || Date.now() - yeniAn < YENI_MS;
  konumYaz(x, y);
  if (ilk) return window.kalemeDon?.(); // a new player's first place is no news to him
  depo.yaz("brenvald_konumT", String(Date.now()));
  bilgi(`${yazi}: ${BV.koorGos(x, y)}`);
}
/** Where the own castle stands, as the server counts. */
const bvBenimKoor = (): Nokta | null => M.benim && koor(M.benim.o);

declare global {
  interface Window {
    bvBenimKoor?: typeof bvBenimKoor;
  }
}
export function konumKur(): void {
  yayimla({ bvKonumGeriAl, bvBenimKoor });
}
