// The own castle moves to another place, for one stone.

import { BV } from "../../core/bv";
import { isinOdendi } from "../../core/isin";
import { depo, isim, sayi } from "../../core/yardimci";
import { bilgi } from "../../shell/bilgi";
import { durumDegistir } from "../../shell/durum-degistir";
import { h, vurgulu } from "../../shell/isaret";
import type { Nokta } from "../dunya/koordinat";
import { koor } from "../dunya/koordinat";
import { ciz } from "../engine/kare";
import { type Isin, M } from "../engine/ortak";
import { ustGuncelle } from "../engine/pus";
import { herkesEve, savasta } from "../marches/cagir";
import { koorYaz } from "../marches/hedef";
import { bvPanelKapat, panelYaz, ykKart } from "../panel";
import { kaleKoy, yerUygun } from "../yerler/kale-koy";
import { OZEL } from "./dagit";

const TASIMA_MS = 1600;
const KART = "yk-isin";

/** Its new place and, while it moves, the old one. */
export const isinlar: Isin[] = [];
/** Until it stands there: then the castle itself makes the trees give way, and gives them back when it leaves. */
export const isinHedefi = (): Nokta | undefined => (isinlar.length > 1 ? isinlar[0]!.o : undefined);

export const isinTasi = (): number => BV.cantaAdet(BV.yukleOku(), "isin");

const konumYaz = (o: Nokta) => {
  const [x, y] = koor(o);
  depo.yaz("brenvald_konum", JSON.stringify({ x, y }));
  depo.yaz("brenvald_konumT", String(Date.now()));
};

export async function isinla(o: Nokta): Promise<void> {
  const engel = savasta() ? "Savaş ya da saldırı sürerken ışınlanamazsın" : yerUygun(o);
  if (engel) {
    bilgi(engel);
    return;
  }
  if (!isinTasi()) {
    window.bvHizliAl?.("isin", () => void isinla(o), "Işınlanmak için gerekir.");
    return;
  }
  const eski = depo.oku("brenvald_konum");
  const eskiO = M.benim!.o;
  konumYaz(o);
  isinOdendi(...koor(o));
  durumDegistir((d) => {
    d.canta.isin = sayi(d.canta.isin) - 1;
    d.isinSay = sayi(d.isinSay) + 1;
  });
  OZEL.yerSecSil?.();
  panelYaz(ykKart({ baslik: "🌀 Işınlanıyor…" })); // at once: a second tap would cost a second stone
  await herkesEve();
  const t0 = performance.now();
  isinlar.push({ o, t0 }, { o: eskiO, t0 });
  ciz();
  setTimeout(() => {
    isinlar.splice(0, isinlar.length, { o, t0: performance.now() });
    if (!kaleKoy(o)) {
      if (eski) depo.yaz("brenvald_konum", eski);
      return;
    }
    konumYaz(o);
    ustGuncelle();
    const govde = h`<p>${vurgulu(`Kalen artık ${isim(koorYaz(o))} noktasında.`)}</p>`;
    panelYaz(ykKart({ baslik: "Işınlandın.", govde, sinif: KART }));
    // Somebody else may have been quicker: then the castle is back by now.
    void BV.sunucuyaYaz(true).then(() => {
      if (M.benim?.o !== o && document.querySelector(`#panel > .${KART}`)) bvPanelKapat();
    });
    window.kalemeDon?.(true);
  }, TASIMA_MS);
}
