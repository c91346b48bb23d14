// The theme, last of all: the menu that players see, the look of the frame, and the room that a keyboard needs.

import { BV } from "../core/bv";
import { gorunur } from "../core/gorunur";
import { h } from "./isaret";
import { ittifakAc, magazaAc, postaAc } from "./menu";
import "./tema.css";

const kaleMi = () => /\/kale(\.html)?$/.test(location.pathname);

const GIRISLER: readonly (readonly [y: string, emoji: string, ad: string, resim: string, ac: () => void])[] = [
  ["tuccar", "🏪", "Mağaza", "magaza", () => magazaAc("elmas")],
  ["ittifak", "🛡️", "İttifak", "ittifak", () => ittifakAc()],
  ["envanter", "🎒", "Çantam", "canta", () => magazaAc("canta")],
  ["birlik", "⚔️", "Birlik", "birlik", () => window.bvOrdu?.()],
  [
    "kale",
    "🏰",
    "Kalem",
    "kale",
    () => {
      if (!kaleMi()) location.href = "kale.html";
    },
  ],
  ["mesaj", "✉️", "Mesaj", "mesaj", () => postaAc()],
];

function okunmamis(): number {
  try {
    const posta = BV.yukleOku().posta ?? [];
    return posta.filter((p) => p.yeni && !window.bvSavasSuruyor?.(p)).length + (window.bvMesajYeniSay?.() ?? 0);
  } catch {
    return 0;
  }
}
function rozetCiz(): void {
  const rozet = document.querySelector<HTMLElement>('#bvmenu [data-y="mesaj"] em');
  if (!rozet) return;
  const n = okunmamis();
  rozet.hidden = !n;
  const yazi = n > 99 ? "99+" : String(n);
  if (rozet.textContent !== yazi) rozet.textContent = yazi;
}

/** Turns a plain menu into the six entries; false while there is none. */
function menuCevir(): boolean {
  const menu = document.getElementById("bvmenu");
  if (!menu) return false;
  if (menu.classList.contains("bvyeni") && !menu.querySelector("a:not([data-y])")) return true;
  menu.classList.add("bvyeni");
  menu.replaceChildren();
  for (const [y, emoji, ad, resim, ac] of GIRISLER) {
    const a = document.createElement("a");
    a.dataset.y = y;
    a.role = "button";
    a.tabIndex = 0;
    a.classList.toggle("secili", y === "kale" && kaleMi());
    a.innerHTML = String(
      h`<i><img src="gorsel/mg/menu-${resim}.webp" alt="${emoji}">${y === "mesaj" && h`<em hidden></em>`}</i><span>${ad}</span>`,
    );
    a.onclick = (o) => {
      o.stopPropagation();
      ac();
    };
    menu.append(a);
  }
  document.body.classList.toggle("bvkale", kaleMi());
  rozetCiz();
  return true;
}

/** The right column offers what the bottom menu lacks: army and shop leave it, the handbook moves in. */
function sutunDuzelt(): void {
  const sag = document.getElementById("bvsag");
  const rehber = document.getElementById("bvrehberdug");
  if (!sag || !rehber || sag.dataset.bvyeni) return;
  sag.dataset.bvyeni = "1";
  for (const d of sag.querySelectorAll(".tc,.so")) d.remove();
  sag.append(rehber);
}

const alanMi = (e: EventTarget | Element | null): boolean =>
  e instanceof HTMLElement && e.id !== "arai" && (e.matches("input,textarea") || e.isContentEditable);
const sohbetGirisi = (e: EventTarget | Element | null): boolean => e instanceof Element && !!e.closest("#bvchat .gir");

/** While the player types, menus make room; the chat stands on top of the keyboard where the phone app tells its height. */
function klavyeKur(): void {
  const sinif = document.body.classList;
  const bildirir = () => !!window.BrenvaldApp?.klavyeBildirir;
  const bildir = (acik: boolean) => {
    try {
      window.BrenvaldApp?.klavyeUstAc?.(acik);
    } catch {}
  };
  document.addEventListener("focusin", (o) => {
    if (alanMi(o.target)) sinif.add("bvklavye");
    if (bildirir() && sohbetGirisi(o.target)) {
      sinif.add("bvkust");
      bildir(true);
    }
  });
  document.addEventListener("focusout", (o) => {
    setTimeout(() => {
      if (!alanMi(document.activeElement)) sinif.remove("bvklavye");
    }, 50);
    if (sinif.contains("bvkust") && sohbetGirisi(o.target))
      setTimeout(() => {
        if (sohbetGirisi(document.activeElement)) return;
        sinif.remove("bvkust");
        bildir(false);
      }, 350);
  });
  /** The message went out and left an empty field: the keyboard may close. */
  const birak = () =>
    setTimeout(() => {
      const e = document.activeElement;
      if ((e instanceof HTMLInputElement || e instanceof HTMLTextAreaElement) && sohbetGirisi(e) && !e.value) e.blur();
    });
  document.addEventListener("click", (o) => {
    if (sinif.contains("bvkust") && (o.target as Element).closest("#bvchat .gon")) birak();
  });
  document.addEventListener("keydown", (o) => {
    if (o.key === "Enter" && bildirir() && sohbetGirisi(o.target)) birak();
  });
  window.bvKlavyeH = (px) => {
    document.documentElement.style.setProperty("--bvkh", `${Math.max(0, Math.trunc(Number(px) || 0))}px`);
  };
}

/** The pictures of the round buttons, for the styles. */
function resimleriKur(): void {
  for (const ad of ["arti", "eksi", "sohbet", "yaratik", "ara"])
    document.documentElement.style.setProperty(
      `--dg-${ad}`,
      `url("${new URL(`gorsel/panel/dg-${ad}.webp`, document.baseURI)}")`,
    );
}

/** Round buttons of the frame show that they were pressed, also after a tap shorter than a frame. */
function basiliKur(): void {
  let basili: Element | null = null;
  let zaman = 0;
  addEventListener(
    "pointerdown",
    (o) => {
      const d = (o.target as Element).closest?.("#bvzum button,#kzum button,#bvserit,#bvsag .ybul,#arad");
      if (!d || (d as HTMLButtonElement).disabled) return;
      clearTimeout(zaman);
      basili?.classList.remove("bvbas");
      basili = d;
      d.classList.add("bvbas");
    },
    true,
  );
  const birak = () => {
    const d = basili;
    if (d) zaman = window.setTimeout(() => d.classList.remove("bvbas"), 220);
  };
  addEventListener("pointerup", birak, true);
  addEventListener("pointercancel", birak, true);
}

const sabitKap = (e: Element | null): Element | null =>
  !e || getComputedStyle(e).position === "fixed" ? e : sabitKap(e.parentElement);

/** The map's top items stand on a dark band as high as they are. */
function ustZeminKur(): void {
  if (kaleMi()) return;
  const zemin = document.createElement("div");
  zemin.id = "bvustzemin";
  document.body.append(zemin);
  const olc = () => {
    const ust = document.getElementById("bvust")?.getBoundingClientRect();
    let alt = ust?.height ? ust.bottom + 5 : 0;
    if (alt) {
      const kutu = sabitKap(document.elementFromPoint(26, alt / 2))?.getBoundingClientRect();
      if (kutu && kutu.top < alt && kutu.height < innerHeight / 2) alt = Math.max(alt, kutu.bottom);
    }
    const boy = `${Math.round(alt)}px`;
    if (zemin.style.height !== boy) zemin.style.height = boy;
    zemin.hidden = !alt;
  };
  setTimeout(olc, 300);
  setInterval(olc, 1500);
  addEventListener("resize", () => setTimeout(olc, 60));
}

declare global {
  interface Window {
    /** The phone app tells the keyboard's height in pixels. */
    bvKlavyeH?: (px: number) => void;
  }
}

export function temaKur(): void {
  resimleriKur();
  menuCevir();
  sutunDuzelt();
  // A menu built again is turned in the same turn; our own changes leave nothing to turn and end here.
  new MutationObserver(() => {
    menuCevir();
    sutunDuzelt();
  }).observe(document.body, { childList: true, subtree: true });
  setInterval(() => {
    if (gorunur()) rozetCiz();
  }, 1500);
  klavyeKur();
  basiliKur();
  ustZeminKur();
}
