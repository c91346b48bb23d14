// The loading curtain of the castle page.
import { hatVar } from "../core/hat";
import { uyu } from "../core/yardimci";
import { hatirliyor } from "../core/yukleme";
import { gorunumKosulu } from "../shell/gorunum";
import { taslaklarGeldi } from "../shell/taslak";
import { sahneGorunur } from "./avlu/sahne";
import "./perde.css";

const EN_COK_MS = 5000;
const ARA_MS = 40;

/**
 * Lifts the curtain as soon as the courtyard can be seen, after 5 s at the latest. While the player's castle must still
 * come from the server there is no limit: without it a new game, or an old castle, would lie behind the curtain.
 */
export function perdeKur(): void {
  const perde = document.getElementById("bvyukle");
  if (!perde) return;
  const basi = Date.now();
  gorunumKosulu(() => perde.style.opacity === "0" && taslaklarGeldi());
  const bak = () => {
    const cerceve = document.documentElement.classList.contains("bv-ust2");
    const hazir = cerceve && document.getElementById("bvmenu") && sahneGorunur();
    if (!hatirliyor() && (hazir || Date.now() - basi > EN_COK_MS)) kaldir();
    else setTimeout(bak, ARA_MS);
  };
  const kaldir = () =>
    requestAnimationFrame(() =>
      requestAnimationFrame(() => {
        perde.style.opacity = "0";
        setTimeout(() => {
          if (!hatirliyor()) return perde.remove();
          perde.style.opacity = ""; // the answer came while it went
          bak();
        }, 140);
      }),
    );
  setTimeout(bak, ARA_MS);
}

const YENIDEN_MS = 3000;
/** Tells on the curtain why it stays. Resolves when it is time for another try: the player asks for it, or there is a line. */
export function perdeHata(metin: string): Promise<void> {
  const perde = document.getElementById("bvyukle")!;
  perde.querySelector("p")?.remove();
  const p = document.createElement("p");
  p.append(metin, document.createElement("br"));
  const dugme = document.createElement("button");
  dugme.textContent = "Tekrar dene";
  p.append(dugme);
  perde.append(p);
  return new Promise((dene) => {
    dugme.onclick = () => {
      p.remove();
      dene();
    };
    void uyu(YENIDEN_MS).then(hatVar).then(dene);
  });
}
