// A player takes up another phone seconds after a tap on the first one, which has not uploaded it yet. That phone is heard once
// more: what it did since its last upload reaches the new one as an event.
import { isDeepStrictEqual } from "node:util";
import { tamam } from "../../harita/core/kural/birlestir";
import type { DurumPaketi, Olay } from "../../harita/core/sozlesme";
import { sayi } from "../../harita/core/yardimci";
import { akan } from "../akan";
import type { Dunya } from "../dunya";
import { BV } from "../kural";
import type { Kale, Oyuncu } from "../tipler";
import { DK, Ret } from "../yol";
import { buyudu } from "./buyume";

interface Devir {
  t: number;
  /** The keys that ended with the login, and the last upload under them. */
  anahtarlar: readonly string[];
  sira: number;
  kale: Kale;
  olaylar: readonly Olay[];
}
const devirler = new WeakMap<Dunya, Map<number, Devir>>();
const devirleri = (dunya: Dunya): Map<number, Devir> => {
  const hepsi = devirler.get(dunya) ?? new Map<number, Devir>();
  devirler.set(dunya, hepsi);
  return hepsi;
};

/** Call it before a login ends the other phones' keys. */
export function devret(dunya: Dunya, h: Oyuncu): void {
  const hepsi = devirleri(dunya);
  const t = akan();
  for (const [id, d] of hepsi) if (t - d.t > DK) hepsi.delete(id);
  const kale = dunya.kaleler.get(h.id);
  const olaylar = dunya.olaylar.get(h.id) ?? [];
  if (!kale) return;
  // When the answer got lost, the login is tried again: the phone before it has still to be heard.
  const onceki = hepsi.get(h.id);
  const { anahtarlar, sira } = onceki && !h.sira ? onceki : { anahtarlar: [], sira: h.sira };
  hepsi.set(h.id, { t, anahtarlar: [...anahtarlar, ...h.anahtarlar], sira, kale, olaylar });
}

/** Takes the last upload of the phone with this dead key; undefined when it has nothing to say any more. */
export function sonSoz(dunya: Dunya, anahtar: string): ((p: DurumPaketi) => void) | undefined {
  const h = dunya.oyuncular.get(dunya.anahtarlar.get(anahtar)?.hesap ?? 0);
  const devir = h && devirleri(dunya).get(h.id);
  if (!h || !devir?.anahtarlar.includes(anahtar) || akan() - devir.t > DK) return undefined;
  return ({ durum: { posta: _, rapor: __, _yolda: ___, ...benim }, olayTamam, sira }) => {
    if (sayi(sira) <= devir.sira) return;
    devirleri(dunya).delete(h.id);
    try {
      // It may have applied events that the new phone gets for itself.
      const bildigi = devir.olaylar.filter((o) => o.id <= olayTamam);
      const taban = bildigi.reduce((d, { posta, ...olay }) => BV.olayUygula(d, olay as Olay), tamam(devir.kale));
      const [once, sonra] = [tamam(taban), tamam(benim)];
      if (isDeepStrictEqual(once, sonra)) return;
      buyudu(h, once, sonra);
      h.hizlanan = 0; // the items for it have just left the bag
      dunya.oyuncular.set(h.id, h);
      dunya.olayEkle(h, { tip: "devir", taban, benim });
    } catch {
      throw new Ret(400, "Geçersiz"); // the rules cannot compute with it
    }
  };
}
