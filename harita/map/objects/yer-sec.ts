// A finger rests on free land or sea: the spot is marked, and a card shows what can be done with it.
import { h } from "../../shell/isaret";
import type { Nokta } from "../dunya/koordinat";
import { GORUNME } from "../dunya/koordinat";
import { herKareCiz } from "../engine/canli";
import { kareIste } from "../engine/kare";
import { M } from "../engine/ortak";
import type { Ressam } from "../engine/ressam";
import { UST } from "../engine/ust";
import { arkayaAl } from "../marches/arka";
import { dagiliyor } from "../marches/dagil";
import { koorYaz } from "../marches/hedef";
import { planBirak } from "../marches/plan";
import { panelYaz, ykKart } from "../panel";
import { elmas } from "../yerler/elmas";
import { kaleEkranBoy } from "../yerler/kale-duzen";
import { yerUygun } from "../yerler/kale-koy";
import { denizNokta } from "../zemin/zemin-veri";
import { acigaCek } from "./acikta";
import { ciftlikBekler, ciftlikKoy } from "./ciftlik-tasi";
import { OZEL } from "./dagit";
import { isinla, isinTasi } from "./isinlan";
import { ittifakKaleKur, ittifakKaleYeri } from "./ittifak-kale";
import { kampYolla } from "./kamp";

const KARE_KM = 4;

let yerSec: { o: Nokta; neden: string } | null = null;
/** Marks a spot at sea for an island; red on land. */
export function adaYeri(o: Nokta): void {
  yerSec = { o, neden: denizNokta(o) ? "" : "kara" };
}

export const yerSecRessami: Ressam = {
  ad: "secilen-yer",
  katman: "canli",
  ciz({ g, d, gorus }) {
    if (!yerSec) return;
    const [x, y] = gorus.zeminEkran(yerSec.o);
    const w = 0.62 * kaleEkranBoy(gorus);
    const olur = !yerSec.neden;
    elmas(g, x, y, w, w / 2);
    g.fillStyle = olur ? "rgba(80,220,110,.32)" : "rgba(240,70,60,.32)";
    g.fill();
    g.strokeStyle = "#0b1436";
    g.lineWidth = 4 * d;
    g.stroke();
    g.strokeStyle = olur ? "#9dffb0" : "#ffb0a8";
    g.lineWidth = 2.2 * d;
    g.stroke();
  },
};

/** Entries of the islands for a spot at sea. */
export const DENIZ: {
  /** The player's islands can move here. */
  tasi?: (o: Nokta) => void;
  tasinir?: () => boolean;
  kur?: (o: Nokta) => void;
} = {};

function yerGoster(p: Nokta): void {
  if (dagiliyor() || M.gorus.zd < GORUNME || (M.konvoy && !arkayaAl())) return;
  const o = p.map((v) => KARE_KM * Math.round(v / KARE_KM)) as Nokta;
  const neden = yerUygun(o);
  yerSec = { o, neden };
  planBirak();
  const suda = denizNokta(o);
  const ittifak = suda ? undefined : ittifakKaleYeri(o);
  const dugme = (id: string, yazi: string, sinif = "") => h`<button id="${id}" class="${sinif}">${yazi}</button>`;
  panelYaz(
    ykKart({
      resim: suda ? "gorsel/ada/ada.webp" : "gorsel/panel/s-cadir.webp",
      baslik: suda ? "Boş deniz" : "Boş arazi",
      koor: koorYaz(o),
      govde: neden ? h`<p class="kotu">✖ ${neden}</p>` : h`<p>Kalen için 1 Işınlanma Taşı (sende ${isinTasi()})</p>`,
      dugme: h`${suda && DENIZ.tasinir?.() && dugme("adaisinla", "Adayı ışınla")}${!neden && dugme("kampkur", "Kamp kur")}${
        suda && DENIZ.kur && dugme("adakurd", "Ada kur")
      }${!neden && dugme("isinlan", "Işınla", "bv-altin evet")}${ciftlikBekler() && dugme("farmtasi", "Çiftliği taşı", "evet")}${ittifak && dugme("ikkale", "İttifak kalesi kur")}`,
    }),
    {
      isinlan: () => isinla(o),
      kampkur: () => kampYolla(o),
      farmtasi: () => ciftlikKoy(o),
      ikkale: () => ittifakKaleKur(ittifak!),
      adaisinla: () => {
        DENIZ.tasi?.(o);
        acigaCek(o);
      },
      adakurd: () => {
        DENIZ.kur?.(o);
        acigaCek(o);
      },
    },
  );
  kareIste();
}

export function yerSecKur(): void {
  OZEL.yerSecSil = () => {
    yerSec = null;
  };
  Object.assign(UST, {
    yerGoster,
    yerSecTasi(o: Nokta) {
      if (!yerSec) return;
      yerSec = { o, neden: yerUygun(o) };
      herKareCiz();
      kareIste();
    },
    yerSecBitir() {
      if (!document.getElementById("panel")?.firstChild) yerSec = null;
      else if (yerSec) acigaCek(yerSec.o); // the card must not lie on the spot
    },
    secimBirak() {
      yerSec = null;
      window.bvPanelKapat?.();
    },
  });
}
