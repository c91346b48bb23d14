// The player's armies on the map, shown over the castle.
import { depo } from "../core/yardimci";
import { dostDugme, dostDugmeYedek } from "./dost-dugme";
import { h } from "./isaret";
import { ozetSatiri, type SeferSatiri } from "./sefer-ozet-kural";
import "./sefer-ozet.css";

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
  if (!pen) {
    pen = document.createElement("div");
    pen.id = "bvsfk";
    pen.addEventListener("error", (o) => dostDugmeYedek(o.target as HTMLImageElement), true);
    pen.onclick = (o) => {
      if (!(o.target as Element).closest("button")) return;
      depo.yaz(DAR, depo.oku(DAR) === "1" ? "0" : "1");
      bvSeferOzet();
    };
    document.body.append(pen);
  }
  const tehdit = document.getElementById("bvgelen")?.getBoundingClientRect();
  pen.style.top = tehdit?.height ? `${tehdit.bottom + 4}px` : "";
  const dar = depo.oku(DAR) === "1";
  const isaret = String(
    h`${
      !dar &&
      satirlar.map(
        (s) =>
          h`<div class="${s.kirmizi && "kr"}"><i>${s.simge}</i><span><b>${s.baslik}</b><small>${s.yazi}</small></span>${s.dostlu && h`<img src="${dostDugme()}" alt="">`}<u style="width:${Math.round(100 * s.dolu)}%"></u></div>`,
      )
    }<button>${dar ? `Ordular ${satirlar.length} ▼` : "Daralt ▲"}</button>`,
  );
  if (pen.dataset.son === isaret) return;
  const eskiler = [...pen.querySelectorAll("img")];
  pen.innerHTML = isaret;
  pen.dataset.son = isaret;
  // The same picture element stays, so that it does not load again every second.
  for (const img of pen.querySelectorAll("img")) {
    const ayni = eskiler.findIndex((e) => e.dataset.src === img.getAttribute("src"));
    img.dataset.src = img.getAttribute("src")!;
    if (ayni >= 0) img.replaceWith(eskiler.splice(ayni, 1)[0]!);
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
    if (!document.hidden && !window.BV_GIZLI) bvSeferOzet();
  }, 1000);
}
