// "Adadasın": armies set out from an island now. The strip leads to it, shows where it lies, and takes the player home.

import { BV } from "../../../core/bv";
import { bilgi } from "../../../shell/bilgi";
import { h } from "../../../shell/isaret";
import { ustSerit } from "../../../shell/serit";
import { kamGit } from "../../engine/gezinme";
import { type Ada, M } from "../../engine/ortak";
import { kmYaz } from "../../engine/pus";
import type { Ressam, Sahne } from "../../engine/ressam";
import { hataYazi } from "../../marches/hata";
import { adalarYukle, adaUs } from "./adalar";
import { adayaGec } from "./durum";
import "./serit.css";

async function kaleyeDon(dugme: HTMLButtonElement): Promise<void> {
  dugme.disabled = true;
  try {
    await adayaGec(0);
    bilgi("Ana kaleye döndün");
    if (M.benim) kamGit(M.benim.o);
    await adalarYukle();
  } catch (e) {
    bilgi(hataYazi(e));
  }
  dugme.disabled = false;
}

const ISLER: Record<string, (dugme: HTMLButtonElement) => unknown> = {
  ada: () => kamGit(adaUs()!.o),
  yon: () => kamGit(adaUs()!.o),
  don: kaleyeDon,
};
function seritYap(): HTMLElement {
  const serit = document.createElement("div");
  serit.id = "adaserit";
  serit.addEventListener("click", (o) => {
    const dugme = (o.target as Element).closest<HTMLButtonElement>("[data-g]");
    if (dugme && adaUs()) void ISLER[dugme.dataset.g!]!(dugme);
  });
  return serit;
}

let yazilan = "";
function adaUsSerit(ada: Ada): HTMLElement {
  const serit = document.getElementById("adaserit") ?? seritYap();
  ustSerit(serit);
  const ad = BV.adaIsim(ada);
  if (yazilan === ad && serit.firstChild) return serit;
  yazilan = ad;
  const simge = h`<img src="gorsel/ada/ik-ada.webp" alt="">`;
  serit.innerHTML = String(
    h`<p>${simge}<span>Adadasın</span>${ada.isim && h`<b data-cevirme>· ${ada.isim}</b>`}</p>
    <p><button data-g="ada" title="${ad}">Adaya dön</button><button data-g="don">Ana kaleye dön</button></p>
    <button data-g="yon" hidden><i>➤</i><span></span></button>`,
  );
  return serit;
}

/** The arrow to the island, while it is out of view. */
function yonCiz(serit: HTMLElement, { gorus }: Sahne, { o }: Ada): void {
  const yon = serit.querySelector<HTMLElement>("[data-g=yon]")!;
  const [x, y] = gorus.ekran(o);
  yon.hidden = x >= 0 && y >= 0 && x <= gorus.W && y <= gorus.H;
  if (yon.hidden) return;
  const [dx, dy] = [o[0] - gorus.kam.x, o[1] - gorus.kam.y];
  const aci = 10 * Math.round((18 * Math.atan2(dy * gorus.mod.egik, dx)) / Math.PI);
  yon.style.setProperty("--aci", `${aci}deg`);
  const metin = `Adan · ${kmYaz(Math.hypot(dx, dy))} km`;
  const yazi = yon.querySelector("span")!;
  if (yazi.textContent !== metin) yazi.textContent = metin;
}

export const adaSeritRessami: Ressam = {
  ad: "ada-seridi",
  katman: "sayfa",
  dunya: "da",
  ciz(s) {
    const ada = adaUs();
    if (ada) yonCiz(adaUsSerit(ada), s, ada);
    else document.getElementById("adaserit")?.remove();
  },
};
