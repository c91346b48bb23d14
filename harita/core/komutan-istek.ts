// The commander's own way to the server. Its callers tell a refusal, which has a status, from an answer that never came:
// such a request is repeated under the same key.
import { BASKA_CIHAZ, baglantiYok, baskaCihaz, gidecek, IstekHatasi, yanitKaydi } from "./baglanti";
import { reddedildi, susar } from "./baska-telefon";
import { BV } from "./bv";
import { sunucuyaSor } from "./cerezsiz";
import { retMi } from "./retler";
import type { Istek, SadeYol, Yanit } from "./sozlesme";

const SURE_MS = 8000;

export async function komutanIstek<Y extends SadeYol>(yol: Y, alanlar?: Istek<Y>, ik?: string): Promise<Yanit<Y>> {
  const { method, adres, govde } = gidecek(yol, alanlar);
  const { anahtar } = await BV.hesap();
  if (susar(anahtar, yol)) throw new IstekHatasi(BASKA_CIHAZ, { kod: 401 });
  const iptal = new AbortController();
  const saat = setTimeout(() => iptal.abort(), SURE_MS);
  try {
    const yanit = await sunucuyaSor(BV.API + adres, {
      method,
      headers: {
        ...(govde && { "content-type": "application/json" }),
        ...(anahtar && { authorization: `Bearer ${anahtar}` }),
      },
      body: govde && JSON.stringify({ ...govde, ik }),
      signal: iptal.signal,
    });
    const veri = await yanitKaydi(yanit);
    if (!veri) throw baglantiYok();
    if (yanit.ok) return veri as Yanit<Y>;
    const hata = String(veri.hata || `http ${yanit.status}`);
    if (yanit.status !== 401 || !retMi("giris", hata)) throw new IstekHatasi(hata, { kod: yanit.status });
    reddedildi(anahtar, yol);
    baskaCihaz();
    throw new IstekHatasi(BASKA_CIHAZ, { kod: 401 });
  } finally {
    clearTimeout(saat);
  }
}
