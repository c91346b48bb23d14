// The start page: how many play, and where the play button leads.

import type { Cekirdek } from "../core/bv";
import { BV } from "../core/bv";
import { hesapGeriAl } from "../core/hesap-kopya";
import { kopru } from "../core/kopru";
import { API } from "../core/kurulum";
import { depo, tr } from "../core/yardimci";
import { cekirdekYukle } from "./cekirdek-yukle";

export const oge = <E extends HTMLElement>(id: string): E => document.getElementById(id) as E;

/** Shrinks a one-line text until it fits; translations are longer than the Turkish. */
function sigdir(el: HTMLElement, en: number): void {
  el.style.fontSize = "";
  el.style.whiteSpace = "nowrap";
  const olcu = document.createRange();
  olcu.selectNodeContents(el);
  let boy = Number.parseFloat(getComputedStyle(el).fontSize);
  for (let i = 0; i < 40 && boy > 9 && olcu.getBoundingClientRect().width > en; i++) {
    boy *= 0.95;
    el.style.fontSize = `${boy}px`;
  }
}

export function yaziKur(): void {
  const oyna = oge("oyna");
  const alt = oge("alt");
  oyna.textContent = depo.oku("brenvald_yoldas") || depo.oku("brenvald_hesap") ? "KALENE GİR" : "BAŞLA";
  const hepsi = () => {
    sigdir(oyna, 0.8 * oyna.offsetWidth);
    sigdir(alt, 0.94 * alt.offsetWidth); // held sideways it has a column, not the whole screen
  };
  // Watches the texts alone: the fitting writes styles, so it never answers itself.
  const bak = new MutationObserver(hepsi);
  for (const el of [oyna, alt]) bak.observe(el, { childList: true, characterData: true, subtree: true });
  addEventListener("resize", hepsi);
  addEventListener("load", hepsi);
  setTimeout(hepsi, 300);
  hepsi();
}

/** Counts the players online up to their number, when there are enough to be proud of. */
export async function oyundaKur(): Promise<void> {
  try {
    const yanit = await fetch(`${API}/oyunda`, { signal: AbortSignal.timeout(5000) });
    const n: unknown = yanit.ok ? (await yanit.json())?.n : 0;
    if (typeof n !== "number" || !(n >= 3)) return;
    const hap = oge("oyunda");
    const b = hap.querySelector("b")!;
    hap.classList.add("acik");
    const basi = performance.now();
    const say = (t: number) => {
      const p = Math.min(1, Math.max(0, (t - basi) / 1000));
      b.textContent = tr(n * (1 - (1 - p) ** 3));
      if (p < 1) requestAnimationFrame(say);
    };
    requestAnimationFrame(say);
  } catch {}
}

/** The phone app holds the screen upright. */
export function telefonKur(): void {
  kopru("yon", false);
  hesapGeriAl();
  const hesap = depo.json<{ eposta?: string; baskada?: true }>("brenvald_hesap");
  oge("hvar").hidden = !!hesap?.eposta && !hesap.baskada; // who is told to log in again may have no password, but Google
}

function halkaGoster(): void {
  oge("oyna").style.visibility = "hidden";
  oge("halka").hidden = false;
}

export type SunucuKalesi = Awaited<ReturnType<Cekirdek["ben"]>>["kale"];
export const dostVar = (kale: SunucuKalesi): boolean => !!kale?.durum?._yoldas?.kod;

async function bvOyunaGir(): Promise<void> {
  const secmis = !!depo.oku("brenvald_yoldas");
  halkaGoster();
  if (secmis) {
    let gitti = false;
    const git = () => {
      if (gitti) return;
      gitti = true;
      location.href = "kale.html";
    };
    requestAnimationFrame(() => requestAnimationFrame(git)); // so that the ring is drawn first
    setTimeout(git, 150);
    return;
  }
  oge<HTMLButtonElement>("oyna").disabled = true;
  let sayfa = "yoldas.html";
  try {
    if (depo.oku("brenvald_hesap")) await cekirdekYukle(); // the store was wiped, but for the account: his castle may be on the server
    const { kale } = await BV.ben();
    if (dostVar(kale)) depo.yaz("brenvald_yoldas", JSON.stringify(kale?.durum?._yoldas));
    if (dostVar(kale) || (kale?.durum?.kale ?? 1) > 1) sayfa = "kale.html";
  } catch {
    // No answer about a castle that may be there: its own page waits for it, or tells who plays it now.
    if (depo.oku("brenvald_hesap")) sayfa = "kale.html";
  }
  location.href = sayfa;
}

const KAPATAN = "#gform:not([hidden]) #gvz,.bvkat .kp,#bvdil [data-k]";
/** The phone's back key closes what was opened last over this page; when nothing was, the phone leaves the game. */
function bvGeri(): boolean {
  const kapat = [...document.querySelectorAll<HTMLElement>(KAPATAN)].at(-1);
  kapat?.click();
  return !!kapat;
}

declare global {
  interface Window {
    bvOyunaGir?: typeof bvOyunaGir;
  }
}

export function oynaKur(): void {
  Object.assign(window, { bvOyunaGir, bvGeri });
  const oyna = oge<HTMLButtonElement>("oyna");
  oyna.onclick = () => void window.bvOyunaGir?.();
  addEventListener("pageshow", (o) => {
    if (!o.persisted) return;
    oyna.disabled = false;
    oyna.style.visibility = "";
    oge("halka").hidden = true;
  });
}
