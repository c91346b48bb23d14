// The bottom menu in its plain form, and the handbook's button. The theme turns the menu into the one that players see.
import { bilgi } from "./bilgi";
import { h } from "./isaret";

interface Giris {
  k: string;
  emoji: string;
  ad: string;
  ac: () => void;
}
const GIRISLER: readonly Giris[] = [
  { k: "gorev", emoji: "📜", ad: "Görevler", ac: () => window.bvGorev?.() },
  {
    k: "kale",
    emoji: "🏰",
    ad: "Kalem",
    ac: () => {
      location.href = "kale.html";
    },
  },
  { k: "canta", emoji: "🎒", ad: "Çanta", ac: () => magazaAc("canta") },
  { k: "ittifak", emoji: "🛡️", ad: "İttifak", ac: () => ittifakAc() },
];

/** The answer of a button that leads to what is still to come. */
export const yakinda = (): void => bilgi("Yakında");
export function magazaAc(sekme: string): void {
  if (window.bvMagaza) window.bvMagaza(sekme);
  else yakinda();
}
export function ittifakAc(): void {
  window.bvIttifakAlarm?.(false);
  if (window.bvIttifak) window.bvIttifak();
  else yakinda();
}
export function postaAc(): void {
  if (window.bvPosta) window.bvPosta();
  else yakinda();
}

function rehberDugmesi(): void {
  if (document.getElementById("bvrehberdug")) return;
  const d = document.createElement("a");
  d.id = "bvrehberdug";
  d.role = "button";
  d.tabIndex = 0;
  d.title = "Bilgi";
  d.innerHTML = String(h`<img src="gorsel/panel/sg-bilgi.webp" alt="📖"><span>Bilgi</span>`);
  d.onclick = () => window.bvRehber?.();
  document.body.append(d);
}

/** Builds the menu into an element, or fixed to the screen's lower edge. */
function bvMenu(acik: string, kap?: HTMLElement): void {
  document.getElementById("bvmenu")?.remove();
  const menu = document.createElement("nav");
  menu.id = "bvmenu";
  menu.classList.toggle("sabit", !kap);
  menu.innerHTML = String(
    h`${GIRISLER.map((g, i) => {
      const simge = window.BV_SIMGE?.[g.k];
      return h`<a role="button" tabindex="0" data-k="${g.k}" class="m${i + 1}${g.k === acik && " secili"}"><i>${simge ? h`<img src="${simge}" alt="${g.emoji}">` : g.emoji}</i><span>${g.ad}</span></a>`;
    })}`,
  );
  menu.addEventListener("click", (o) => {
    const k = (o.target as Element).closest<HTMLElement>("[data-k]")?.dataset.k;
    if (k && k !== acik) GIRISLER.find((g) => g.k === k)?.ac();
  });
  (kap ?? document.body).append(menu);
  window.bvSohbet?.(kap, kap && menu);
  rehberDugmesi();
}

declare global {
  interface Window {
    bvMenu?: typeof bvMenu;
  }
}
export function menuKur(): void {
  window.bvMenu = bvMenu;
}
