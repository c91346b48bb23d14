// The courtyard's redraw, and the taps on it: what they open, and what the card's buttons do.

import { aynen } from "../../core/dil";
import { gorunur } from "../../core/gorunur";
import { birimMi } from "../../core/kural/birlikler";
import { bilgi } from "../../shell/bilgi";
import { pencereAc, pencereBul } from "../../shell/pencere";
import { ciftlikAc } from "./ciftlik-pencere";
import { dostCiz } from "./dost";
import { BINA, type EkBina } from "./duzen";
import { INSAATTA, uretAc } from "./egit";
import { binalariCiz, ekleriCiz, minikaleCiz, yaz } from "./etiket";
import { insBul } from "./formul";
import { hastaneAc } from "./hastane";
import { ekHizlandir, hizlandir, insaatHiz } from "./hizlandir";
import { destekUnut, KART, kartIcerik, type Secim } from "./kart-icerik";
import { bitir, durum, gosterBagla, sakla } from "./sayfa";
import { ekYukseltAc, ekYukVeri, yukseltAc } from "./yukselt";
import "./kart.css";

let secim: Secim | null = null;
const bul = (id: string) => document.getElementById(id)!;

function ciz(): void {
  const d = durum();
  minikaleCiz(d);
  ekleriCiz(d);
  sakla();
  window.bvUstGuncelle?.();
  yaz(bul("kadl"), aynen(d.kaleAd) || "Kalem");
  dostCiz(d);
  binalariCiz(d);
  pencereBul(KART)?.ciz();
}

const panelKapat = () => pencereBul(KART)?.kapat();
/** Opens the card of what was tapped, which stands out in the courtyard meanwhile. */
function sec(el: HTMLElement, yeni: Secim): void {
  panelKapat(); // its end forgets what was chosen
  secim = yeni;
  el.classList.add("secili");
  pencereAc(
    KART,
    () => kartIcerik(yeni),
    { d1, d2 },
    {
      sinif: "ypen",
      kapaninca() {
        secim = null;
        el.classList.remove("secili");
      },
    },
  );
}

function d1(): void {
  const s = secim;
  if (s?.tur === "ek") {
    panelKapat();
    destekUnut();
    if (s.kod === "destek") window.bvDestekMerkezi?.();
    else window.bvBilim?.(s.kod === "kule" ? "kule" : "ar", true);
  } else if (s?.tur === "bina") {
    const d = durum();
    const { kod } = BINA[s.i]!;
    const b = birimMi(kod) && kod;
    const egitim = b && d.kuyruk[b];
    if (b && !egitim && insBul(d, kod)) {
      bilgi(INSAATTA);
      return;
    }
    panelKapat();
    if (kod === "tamir") hastaneAc();
    else if (b) (egitim ? hizlandir : uretAc)(b);
    bitir();
  }
}

function d2(): void {
  const s = secim;
  if (s?.tur === "ek" && s.kod !== "arastirma") {
    panelKapat();
    if (ekYukVeri(durum(), s.kod).q) ekHizlandir(s.kod);
    else ekYukseltAc(s.kod);
  } else if (s?.tur === "kale" || s?.tur === "bina") {
    const kod = s.tur === "kale" ? "kale" : BINA[s.i]!.kod;
    panelKapat();
    if (insBul(durum(), kod)) insaatHiz(kod);
    else yukseltAc(kod);
    bitir();
  }
}

function dokun(o: MouseEvent): void {
  const t = o.target as Element;
  const el = t.closest<HTMLElement>(".b, .bx, .cfb, #minikale, #yoldas, #bvsurdg, #tuzaklar [role=button]");
  if (!el) return;
  if (el.matches(".b")) sec(el, { tur: "bina", i: Number(el.dataset.i) });
  else if (el.matches(".bx")) sec(el, { tur: "ek", kod: el.dataset.k as EkBina });
  else if (el.id === "minikale") sec(el, { tur: "kale" });
  else if (el.matches(".cfb")) ciftlikAc(Number(el.dataset.i));
  else if (el.id === "bvsurdg") window.bvSur?.();
  else if (el.id === "yoldas") window.bvDost?.();
  else window.bvKomutan?.();
}

/** Binds every tap on the courtyard. */
export function kartKur(): void {
  bul("sahne").addEventListener("click", dokun);
  gosterBagla(ciz);
  setInterval(() => {
    if (gorunur()) minikaleCiz(durum());
  }, 1000);
}
