import type { YeniOlay } from "../../harita/core/sozlesme";
import type { Dunya } from "../dunya";
import type { TopluK } from "../tipler";
import { hedefBul, hedefIsmi } from "./hedef";

/** An arriving army has nothing to do there any more, and comes home as it went. Thrown before anything is changed. */
export class Donus extends Error {}

/** What a rally's founder reads of its end, the members read, too. */
export function uyelereYaz(dunya: Dunya, toplu: TopluK | undefined, posta: YeniOlay["posta"]): void {
  for (const { hesap } of toplu?.uyeler ?? []) {
    const h = hesap === toplu!.hesap ? undefined : dunya.oyuncular.get(hesap);
    if (h) dunya.olayEkle(h, { tip: "posta", posta });
  }
}
/** A rally that was called off before it set off: its members' armies come home. */
export function topluDagilsin(dunya: Dunya, t: TopluK): void {
  dunya.toplular.delete(t.id);
  const hedef = hedefBul(dunya, { hesap: t.hedef });
  const baslik = `↩ Ordun geri dönüyor${hedef ? ` · ${hedefIsmi(hedef)}` : ""}`;
  uyelereYaz(dunya, t, { baslik, govde: "Brenvald iptal edildi.", tur: "brenvald", z: Date.now() });
}
