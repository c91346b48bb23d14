// The player's armies on the map, shown over the castle.
import { gorunur } from "../core/gorunur";
import { depo } from "../core/yardimci";
import { dostDugme, dostDugmeYedek } from "./dost-dugme";
import { h } from "./isaret";
import { type OzetSatiri, ozetSatiri, type SeferSatiri } from "./sefer-ozet-kural";
import { ustSerit } from "./serit";
import "./sefer-ozet.css";
import "./sefer-satir.css";

const DAR = "brenvald_sfk_dar";

function bvSeferOzet(): void {
  const kayit = depo.json<{ t?: number; a?: SeferSatiri[] }>("brenvald_seferoz");
  let pen = document.getElementById("bvsfk");
  const gecen = Math.floor((Date.now() - (kayit?.t ?? 0)) / 1000);
  const satirlar = (Array.isArray(kayit?.a) ? kayit.a : []).flatMap((s) => {
    const satir = Array.isArray(s) && typeof s[2] === "string" ? ozetSatiri(s, gecen) : null;
    return satir ? [satir] : [];
  });
  if (!satirlar.length) {
    pen?.remove();
    return;
  }
  pen ??= yap();
  const dar = depo.oku(DAR) === "1";
  listeYaz(pen.querySelector("div")!, dar ? [] : satirlar);
  const dugme = pen.querySelector("button")!; // stays, or a tap during the redraw would be lost
  const yazi = dar ? `Ordular ${satirlar.length} ▼` : "Daralt ▲";
  if (dugme.textContent !== yazi) dugme.textContent = yazi;
}

function yap(): HTMLElement {
  const pen = document.createElement("div");
  pen.id = "bvsfk";
  pen.innerHTML = "<div></div><button></button>";
  pen.addEventListener("error", (o) => dostDugmeYedek(o.target as HTMLImageElement), true);
  pen.querySelector("button")!.onclick = () => {
    depo.yaz(DAR, depo.oku(DAR) === "1" ? "0" : "1");
    bvSeferOzet();
  };
  ustSerit(pen);
  return pen;
}

function listeYaz(liste: HTMLElement, satirlar: readonly OzetSatiri[]): void {
  const dost = dostDugme();
  const eskiler = [...liste.querySelectorAll("img")].filter((e) => e.dataset.src === dost);
  liste.innerHTML = String(
    h`${satirlar.map(
      (s) =>
        h`<div class="sefer-satir ${s.kirmizi && "kr"}"><i>${s.simge}</i><span><b>${s.baslik}</b><small>${s.yazi}</small></span>${s.dostlu && h`<img data-src="${dost}" alt="">`}<u style="width:${Math.round(100 * s.dolu)}%"></u></div>`,
    )}`,
  );
  // The picture elements stay, so that they don't load again every second.
  for (const img of liste.querySelectorAll("img")) {
    const eski = eskiler.pop();
    if (eski) img.replaceWith(eski);
    else img.src = dost;
  }
}

declare global {
  interface Window {
    bvSeferOzet?: typeof bvSeferOzet;
  }
}
export function seferOzetKur(): void {
  window.bvSeferOzet = bvSeferOzet;
  setTimeout(bvSeferOzet, 300);
  setInterval(() => {
    if (gorunur()) bvSeferOzet();
  }, 1000);
}
