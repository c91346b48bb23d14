// The loading curtain of the castle page.
import { gorunumKosulu } from "../shell/gorunum";
import { taslaklarGeldi } from "../shell/taslak";
import { sahneGorunur } from "./avlu/sahne";
import "./perde.css";

const EN_COK_MS = 5000;
const ARA_MS = 40;

function kaldir(perde: HTMLElement): void {
  requestAnimationFrame(() =>
    requestAnimationFrame(() => {
      perde.style.opacity = "0";
      setTimeout(() => perde.remove(), 140);
    }),
  );
}

/**
 * Lifts the curtain as soon as the courtyard can be seen, after 5 s at the latest. While the player's castle must still
 * come from the server there is no limit: without it a new game would lie behind the curtain.
 */
export function perdeKur(): void {
  const perde = document.getElementById("bvyukle");
  if (!perde) return;
  const basi = Date.now();
  gorunumKosulu(() => perde.style.opacity === "0" && taslaklarGeldi());
  const bak = () => {
    const cerceve = document.documentElement.classList.contains("bv-ust2");
    const hazir = cerceve && document.getElementById("bvmenu") && sahneGorunur();
    if (hazir || Date.now() - basi > EN_COK_MS) kaldir(perde);
    else setTimeout(bak, ARA_MS);
  };
  setTimeout(bak, ARA_MS);
}

/** Tells on the curtain why it stays, with a button that tries again. */
export function perdeHata(metin: string, yeniden: () => void): void {
  const perde = document.getElementById("bvyukle");
  if (!perde) return;
  perde.querySelector("p")?.remove();
  const p = document.createElement("p");
  p.append(metin, document.createElement("br"));
  const dugme = document.createElement("button");
  dugme.textContent = "Tekrar dene";
  dugme.onclick = () => {
    p.remove();
    yeniden();
  };
  p.append(dugme);
  perde.append(p);
}
