// The player's state as it goes to the server: by itself, and along with every request that starts something there.
import { baglantiYok, type IstekHatasi, soran, sunucuIstek } from "./baglanti";
import { BV } from "./bv";
import { sahipMi } from "./gorunur";
import { ayniKale } from "./nesil";
import { kaleEksik } from "./sakli-kale";
import type { DurumPaketi, Istek, PaketliYol, Yanit } from "./sozlesme";
import type { Ordu, Yoldas } from "./tipler";
import { depo, sayi } from "./yardimci";

declare global {
  interface Window {
    /** Troops that are away from the castle; the map keeps count of them. */
    BV_DISARDA?: Ordu | null;
  }
}

/** The clock carries the numbers on where the last one is not known any more. */
function yeniSira(): number {
  const sira = Math.max(Date.now(), sayi(Number(depo.oku("brenvald_sira"))) + 1);
  depo.yaz("brenvald_sira", String(sira));
  return sira;
}

/** Goes on behind the server's newest number; false when this device's own is newer still. */
export function siradanDevam(sunucunun: number): boolean {
  if (!(sunucunun > sayi(Number(depo.oku("brenvald_sira"))))) return false;
  depo.yaz("brenvald_sira", String(sunucunun));
  return true;
}

/** A change of it tells the window that plays to fetch events. */
export const OLAY_VAR = "brenvald_olayvar";

export function durumPaketiKur(): DurumPaketi {
  const { _iz, _onceki, ...durum } = BV.yukle(); // read first: only then is it known whether the store holds a castle
  if (kaleEksik()) throw baglantiYok(); // what stands in the castle's place here would replace it on the server
  const konum = depo.json<{ x?: number; y?: number }>("brenvald_konum");
  const benim = ayniKale(); // after a login the page still moves the armies of the player before
  return {
    durum: { ...durum, _yoldas: depo.json<Yoldas>("brenvald_yoldas") },
    x: konum?.x ?? null,
    y: konum?.y ?? null,
    ittifak: depo.json<{ kisa?: string }>("brenvald_ittifak")?.kisa ?? "",
    disarda: (benim && window.BV_DISARDA) || null,
    yerel: benim ? window.bvYerelOrdular?.() : undefined,
    olayTamam: sayi(Number(depo.oku("brenvald_olay"))),
    sira: yeniSira(),
  };
}

/**
 * POST with the player's state and the call's own fields, which win where both have one. What the server charged comes along
 * with its reply and is taken before the caller goes on.
 */
export async function paketliGonder<Y extends PaketliYol>(yol: Y, alanlar?: Istek<Y>): Promise<Yanit<Y>> {
  await BV.hesap();
  const benim = soran();
  const istek = sunucuIstek(yol, { govde: alanlar, paket: durumPaketiKur() });
  const yanit = await istek.catch((e: IstekHatasi) => {
    if (e.ag) void BV.olayCek(); // the answer was lost, perhaps not the deed
    throw e;
  });
  if (!Array.isArray(yanit.olaylar) || !benim()) return yanit;
  if (sahipMi()) BV.olaylarAl(yanit.olaylar);
  else depo.yaz(OLAY_VAR, String(Date.now())); // the player went on in another window, which alone may apply them
  return yanit;
}
