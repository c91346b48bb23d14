// An army that the server sends: help, support, garrisons, attacks on islands and towers all leave in this one way.
import { terim } from "../../core/dil";
import { isi } from "../../core/kural/sefer-turleri";
import type { SeferTuru } from "../../core/sozlesme";
import type { Ordu } from "../../core/tipler";
import { bilgi } from "../../shell/bilgi";
import { koorDunya } from "../dunya/koordinat";
import { seferBaslat } from "../marches/esitle";
import { hataYazi } from "../marches/hata";
import { hedefAdi, hedefeYol, koorYaz } from "../marches/hedef";
import type { RotaTur } from "../marches/kayitlar";
import { yolaCikti, yuruyus } from "../marches/on";
import { orduGercek } from "../marches/sonuc";
import { panelBosalt } from "../panel";

interface Cikis {
  /** The planned road. */
  r: RotaTur<SeferTuru>;
  /** The player whose it is; 0 for what belongs to nobody. */
  kime: number;
  ordu: Ordu;
  dostlu?: boolean;
  /** What the request carries besides. */
  ek?: object;
}
/** False when the server refused, which the player has been told. */
export async function sunucuYuru({ r, kime, ordu, dostlu = false, ek }: Cikis): Promise<boolean> {
  const { ad, dusman } = isi(r);
  const [ne, hata] =
    dusman === "saldiri"
      ? ["ordu", "Saldırı başlatılamadı"]
      : [ad.toLocaleLowerCase("tr"), `${terim(ad)} gönderilemedi`];
  panelBosalt();
  try {
    const yanit = await seferBaslat(kime, r.tur, ordu, dostlu, koorYaz(r.hedef!.o), ek);
    yolaCikti(hedefAdi(r.hedef), ` › ${ne} yolda`);
    const yol = hedefeYol(r, yanit.yer);
    yuruyus({
      ...yol,
      p: yanit.cikis ? [koorDunya(...yanit.cikis), yol.p[1]] : yol.p, // it knows whether the player is on an island
      ordu: orduGercek(yanit, ordu),
      dostlu,
      saniye: yanit.sure,
      seferId: yanit.id,
    });
    return true;
  } catch (e) {
    panelBosalt();
    bilgi(`${hata}: ${hataYazi(e)}`);
    return false;
  }
}
