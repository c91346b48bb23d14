// Where players choose their language: each by its own name, so that nobody has to read another one to find it.
import { ekranYenile } from "../shell/haritaya-git";
import { BELGE_DILI } from "./diller";
import css from "./pencere.css?inline";

interface Diller {
  kod: string;
  diller: Record<string, string>;
  hazir: readonly string[];
  cevir(metin: string): string;
}

/** Opens the picker, or closes it when it is open. */
export function dilPenceresi({ kod, diller, hazir, cevir }: Diller): void {
  const acik = document.getElementById("bvdil");
  if (acik) {
    acik.remove();
    return;
  }
  if (!document.getElementById("bvdilcss")) {
    const stil = document.createElement("style");
    stil.id = "bvdilcss";
    stil.textContent = css;
    document.head.append(stil);
  }
  const kap = document.createElement("div");
  kap.id = "bvdil";
  kap.dataset.cevirme = "";
  const dugmeler = Object.entries(diller).map(
    ([k, ad]) =>
      `<button lang="${BELGE_DILI[k] ?? k}" data-d="${k}" class="${k === kod ? "sec" : ""}" ${hazir.includes(k) ? "" : "disabled"}>${ad}</button>`,
  );
  kap.innerHTML = `<div role="dialog" aria-modal="true" aria-labelledby="bvdilad" tabindex="-1">
    <button data-k class="kose" aria-label="${cevir("Kapat")}"></button>
    <h2 id="bvdilad"><i></i>Dil • Language</h2>
    <nav>${dugmeler.join("")}</nav>
    <button data-k class="alt">✕</button>
  </div>`;
  kap.onclick = (o) => {
    const e = o.target as Element;
    const secilen = e.closest<HTMLButtonElement>("button:enabled[data-d]")?.dataset.d;
    if (secilen || e === kap || e.closest("[data-k]")) kap.remove();
    if (!secilen) return;
    try {
      localStorage.setItem("brenvald_dil", secilen);
    } catch {}
    ekranYenile();
  };
  kap.onkeydown = (o) => {
    if (o.key !== "Escape") return;
    o.preventDefault(); // what lies below stays open
    kap.remove();
  };
  (document.body ?? document.documentElement).append(kap);
  kap.querySelector<HTMLElement>("[role=dialog]")!.focus({ preventScroll: true });
}
