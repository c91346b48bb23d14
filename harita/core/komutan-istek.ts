// The commander's own way to the server. Its callers tell a refusal, which has a status, from an answer that never came:
// such a request is repeated under the same key.
import { BASKA_CIHAZ, baglantiYok, baskaCihaz, gidecek, IstekHatasi, yanitKaydi } from "./baglanti";
import { reddedildi, susar } from "./baska-telefon";
import { BV } from "./bv";
import { sunucuyaSor } from "./cerezsiz";
import { retMi } from "./retler";
import { yolla } from "./sira";
import type { Istek, SadeYol, Yanit } from "./sozlesme";

export async function komutanIstek<Y extends SadeYol>(yol: Y, alanlar?: Istek<Y>, ik?: string): Promise<Yanit<Y>> {
  const { method, adres, govde } = gidecek(yol, alanlar);
  const { anahtar } = await BV.hesap();
  if (susar(anahtar, yol)) throw new IstekHatasi(BASKA_CIHAZ, { kod: 401 });
  const { yanit, veri } = await yolla(method, async (signal) => {
    const headers = {
      ...(govde && { "content-type": "application/json" }),
      ...(anahtar && { authorization: `Bearer ${anahtar}` }),
    };
    const body = govde && JSON.stringify({ ...govde, ik });
    const yanit = await sunucuyaSor(BV.API + adres, { method, headers, body, signal });
    return { yanit, veri: await yanitKaydi(yanit) };
  });
  if (!veri) throw baglantiYok();
  if (yanit.ok) return veri as Yanit<Y>;
  const hata = String(veri.hata || `http ${yanit.status}`);
  if (yanit.status !== 401 || !retMi("giris", hata)) throw new IstekHatasi(hata, { kod: yanit.status });
  reddedildi(anahtar, yol);
  baskaCihaz();
  throw new IstekHatasi(BASKA_CIHAZ, { kod: 401 });
}
