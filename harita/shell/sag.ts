// The round buttons at the right edge, the one that turns the screen, and the chat button's place above the menu.
import { BV } from "../core/bv";
import { gorunur } from "../core/gorunur";
import type { Paket } from "../core/kural/paket-tablo";
import { depo } from "../core/yardimci";
import { h } from "./isaret";
import { magazaAc, yakinda } from "./menu";
import "./sag.css";

const ACIK = "brenvald_sagmenu";
const bul = (id: string) => document.getElementById(id);
const haritaMi = () => !!window.bvHaritaUzak;

/** Home, or the whole world: by turns. */
function haritaDugmesi(): void {
  if (!haritaMi()) {
    location.href = "turkiye.html";
    return;
  }
  const eve = window.bvMerkezeDon ?? window.kalemeDon;
  const adadan = !!bul("bvada") || Date.now() - (window.__bvAdaKap ?? 0) < 800;
  window.__bvHt = adadan || !window.__bvHt;
  if (window.__bvHt && eve) eve();
  else window.bvHaritaUzak?.();
}

function sutunYap(): HTMLElement {
  const sag = document.createElement("div");
  sag.id = "bvsag";
  sag.classList.toggle("acik", depo.oku(ACIK) !== "0");
  sag.innerHTML = String(
    h`<a class="mn" role="button" tabindex="0" aria-label="Menü"></a><a class="sa" role="button" tabindex="0" title="Harita"><img src="gorsel/panel/sg-dunya.webp" alt="🌍"></a><a class="so" role="button" tabindex="0" title="Ordum"></a><a class="tc" role="button" tabindex="0" title="Mağaza"><img src="gorsel/mg/menu-magaza.webp" alt="🏪"></a>`,
  );
  // Runs before the buttons' own taps: the islands window never stays open over what they show.
  sag.addEventListener(
    "click",
    (o) => {
      if (!haritaMi() || !bul("bvada") || !(o.target as Element).closest(".sa,#arad,.ybul")) return;
      window.__bvAdaKap = Date.now();
      bul("bvada")?.remove();
      bul("bvacf")?.remove();
    },
    true,
  );
  sag.addEventListener("click", (o) => {
    const d = (o.target as Element).closest("a");
    if (d?.matches(".mn")) {
      depo.yaz(ACIK, sag.classList.toggle("acik") ? "1" : "0");
      window.bvSagKur?.();
    } else if (d?.matches(".sa")) haritaDugmesi();
    else if (d?.matches(".so")) window.bvOrdu?.();
    else if (d?.matches(".tc")) magazaAc("elmas");
    else if (d?.matches(".gp")) bvGelismeAc();
  });
  document.body.append(sag);
  return sag;
}

function kampanya(dugme: Element | null): void {
  if (!dugme) return;
  const acik = BV.KAMPANYA;
  const isaret = dugme.querySelector(".kmr");
  if (acik && !isaret) {
    window.bvKampanyaStil?.();
    dugme.insertAdjacentHTML("beforeend", '<mark class="kmr">%50</mark>');
  } else if (!acik) isaret?.remove();
}

/** Bundles with a page of their own that can still be bought in this period. */
function bvPaketKalan(): Paket[] {
  const d = BV.yukleOku();
  return BV.PAKET.filter((p) => (p.gelisme || p.sayfa) && !BV.paketAlindi(d, p.k));
}
function bvGelismeAc(): void {
  const paket = BV.PAKET.find((p) => p.gelisme);
  if (!paket) return;
  if (window.bvPaketSayfa) window.bvPaketSayfa(paket.k);
  else yakinda();
}
function hediye(sag: HTMLElement): void {
  const paket = BV.PAKET.find((p) => p.gelisme);
  if (!paket) return;
  let gp = sag.querySelector(".gp");
  if (!gp) {
    window.bvGelismeStil?.();
    gp = document.createElement("a");
    gp.className = "gp";
    gp.setAttribute("role", "button");
    gp.setAttribute("tabindex", "0");
    gp.setAttribute("title", paket.ad);
    gp.innerHTML = String(h`<img src="gorsel/ada/dg-hediye.webp" alt="🎁"><mark>%80</mark>`);
    sag.append(gp);
  }
  gp.classList.toggle("yok", !bvPaketKalan().length);
}

function bvSagKur(): void {
  if (!bul("bvmenu")) return;
  const sag = bul("bvsag") ?? sutunYap();
  const acik = sag.classList.contains("acik");
  sag.classList.toggle("harita", haritaMi());
  const mn = sag.querySelector<HTMLElement>(".mn")!;
  const yazi = acik ? "✕" : "☰";
  if (mn.textContent !== yazi) mn.textContent = yazi;
  const so = sag.querySelector(".so");
  if (so && !so.childNodes.length) {
    const simge = window.BV_SIMGE?.migfer;
    so.innerHTML = String(simge ? h`<img src="${simge}" alt="">` : h`🪖`);
  }
  const posta = bul("bvposd");
  if (posta && posta.nextElementSibling !== mn) mn.before(posta);
  mn.classList.toggle("yeni", !acik && !!posta?.querySelector("em")?.textContent);
  hediye(sag);
  kampanya(sag.querySelector(".tc"));
  const ara = bul("arad");
  if (ara && sag.lastElementChild !== ara) {
    ara.classList.remove("ustte");
    sag.append(ara);
  }
}

/** The chat button stands on the menu instead of under it. */
function sohbetKaldir(): void {
  const serit = bul("bvserit");
  const menu = bul("bvmenu");
  if (!serit || !menu) return;
  serit.style.removeProperty("bottom");
  const s = serit.getBoundingClientRect();
  const m = menu.getBoundingClientRect();
  if (!s.width || !m.width) return;
  if (s.left < m.right + 6 && s.right > m.left - 6 && s.top < m.bottom && s.bottom > m.top - 6)
    serit.style.setProperty("bottom", `${Math.round(innerHeight - m.top + 8)}px`, "important");
}

const yonSatiri = () => window.bvAyarEk?.().find((s) => s[0] === "Yan mod");

function bvYonKur(): void {
  if (!bul("bvmenu")) return;
  const satir = yonSatiri();
  let d = bul("bvyon");
  if (!satir) {
    d?.remove();
    return;
  }
  if (!d) {
    d = document.createElement("button");
    d.id = "bvyon";
    d.ariaLabel = "Ekranı çevir";
    d.onclick = () => {
      const satir = yonSatiri();
      if (!satir) return;
      window.bvDonusBasla?.();
      satir[1]();
      setTimeout(() => window.bvYonKur?.(), 300);
    };
    document.body.append(d);
  }
  const yazi = satir[2] ? "DİK" : "YAN";
  if (d.textContent !== yazi) d.textContent = yazi;
}

declare global {
  interface Window {
    bvSagKur?: typeof bvSagKur;
    bvYonKur?: typeof bvYonKur;
    bvPaketKalan?: typeof bvPaketKalan;
    bvGelismeAc?: typeof bvGelismeAc;
    /** The map button's next tap leads to the world view. */
    __bvHt?: boolean;
    /** When a tap on the column last closed the islands window. */
    __bvAdaKap?: number;
  }
}

export function sagKur(): void {
  Object.assign(window, { bvSagKur, bvYonKur, bvPaketKalan, bvGelismeAc });
  const gorunurken = (f: () => void) => () => {
    if (gorunur()) f();
  };
  for (const ms of [300, 400, 2200]) setTimeout(() => window.bvSagKur?.(), ms);
  setTimeout(() => window.bvYonKur?.(), 500);
  setInterval(
    gorunurken(() => {
      window.bvSagKur?.();
      window.bvYonKur?.();
    }),
    3000,
  );
  setInterval(gorunurken(sohbetKaldir), 1000);
  addEventListener("resize", () => setTimeout(sohbetKaldir, 150));
}
