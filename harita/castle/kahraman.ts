// What the two hero windows share: who hears of the commander, the header between them, the size of their cards, the
// side buttons that open them, and the notice of books and levels that come with rewards.

import { ardindan } from "../core/ardindan";
import { gorunur } from "../core/gorunur";
import type { KomutanKaydi } from "../core/sozlesme";
import { depo } from "../core/yardimci";
import { dostDugme, dostDugmeYedek } from "../shell/dost-dugme";
import { doldur, h, type Isaret } from "../shell/isaret";
import "./kahraman.css";

// --- Listeners -------------------------------------------------------------------------------------------------------

type Dinleyen = (kayit: KomutanKaydi) => void;
const dinleyenler: Dinleyen[] = [];
export function bvKomutanDinle(f: Dinleyen): void {
  if (typeof f === "function") dinleyenler.push(f);
}
function bvKomutanDegisti(kayit: KomutanKaydi): void {
  for (const f of dinleyenler) {
    try {
      f(kayit);
    } catch {}
  }
}

// --- Cards -----------------------------------------------------------------------------------------------------------

const BOYLAR = "brenvald_kart_h2";
const EN_COK_BOY = 2400;

/** A card keeps the tallest height of this orientation, so that changing a tab does not make it jump. */
function kartBoyu(kart: HTMLElement): void {
  const boylar = depo.json<Record<string, number>>(BOYLAR) ?? {};
  const yon = innerWidth > innerHeight ? "yan" : "dik";
  kart.style.minHeight = "";
  const boy = Math.min(EN_COK_BOY, Math.max(kart.offsetHeight, Number(boylar[yon]) || 0));
  kart.style.minHeight = `min(${boy}px, var(--en-boy))`;
  if (boylar[yon] !== boy) depo.yaz(BOYLAR, JSON.stringify({ ...boylar, [yon]: boy }));
}
function sigdir(kart: HTMLElement): void {
  kart.style.scale = "";
  kartBoyu(kart);
  const s = Math.min(1, (0.97 * innerHeight) / kart.offsetHeight, (0.98 * innerWidth) / kart.offsetWidth);
  if (s < 1) kart.style.scale = String(s);
}
/** Fits a drawn card to the screen, again when its pictures have come. */
function kartSigdir(kart: HTMLElement): void {
  const bak = () => {
    if (kart.isConnected) sigdir(kart);
  };
  requestAnimationFrame(bak);
  for (const img of kart.querySelectorAll("img")) if (!img.complete) img.addEventListener("load", bak, { once: true });
}
/** The screen turned, or its keyboard came. */
function kartlariSigdir(): void {
  for (const kart of document.querySelectorAll<HTMLElement>(".bvkat.acik > .kkart")) sigdir(kart);
}

// --- Header ----------------------------------------------------------------------------------------------------------

type Kahraman = "kom" | "dost";
const ikiBaslik = (simdiki: Kahraman): Isaret =>
  h`<nav class="ikb${(window.BV_DIL?.kod ?? "tr") !== "tr" && " yab"}"><a role="button" tabindex="0" data-kah="kom" class="${simdiki === "kom" && "ac"}">🎖️ KOMUTAN</a><a role="button" tabindex="0" data-kah="dost" class="${simdiki === "dost" && "ac"}">🐾 Dost</a></nav>`;

/** Draws a hero's card with its header into the layer, and gives the card. */
export function kartCiz(pen: HTMLElement, kim: Kahraman, icerik: Isaret): HTMLElement {
  doldur(
    pen,
    h`<div class="kkart" role="dialog" aria-label="${kim === "kom" ? "Komutan" : "Dost"}"><button class="kx" aria-label="Kapat">✕</button>${ikiBaslik(kim)}<div class="kic2">${icerik}</div></div>`,
  );
  const kart = pen.querySelector<HTMLElement>(".kkart")!;
  kartSigdir(kart);
  return kart;
}

/** A tap on the other tab closes this window and opens the other one; true when it did. */
export function kahramanSekme(pen: HTMLElement, simdiki: Kahraman, hedef: Element): boolean {
  const kim = hedef.closest<HTMLElement>("[data-kah]")?.dataset.kah;
  if (!kim || kim === simdiki) return false;
  pen.classList.remove("acik");
  if (kim === "kom") window.bvKomutan?.();
  else window.bvDost?.();
  return true;
}

// --- Popups ----------------------------------------------------------------------------------------------------------

/** A small card over a hero window. Every action closes it first; so do its backdrop, "Vazgeç" and the back key. */
export function acilir(
  id: string,
  renk: string,
  bas: Isaret,
  liste: Isaret,
  islem: (is: string, e: HTMLElement) => void,
): void {
  document.getElementById(id)?.remove();
  const pen = document.createElement("div");
  pen.id = id;
  pen.className = "kacl";
  pen.style.setProperty("--renk", renk);
  pen.innerHTML = String(
    h`<div role="dialog"><div class="kab">${bas}</div><div class="kal">${liste}<button class="kp">Vazgeç</button></div></div>`,
  );
  pen.onclick = (o) => {
    const t = o.target as Element;
    const e = t.closest<HTMLButtonElement>("[data-is]");
    if (t === pen || t.closest(".kp")) pen.remove();
    else if (e && !e.disabled) {
      pen.remove();
      islem(e.dataset.is!, e);
    }
  };
  document.body.append(pen);
}

// --- Side buttons ----------------------------------------------------------------------------------------------------

const sutun = () => document.getElementById("bvsag");

function yuvarlak(sinif: string, ad: string, ac: () => void, once: string): HTMLElement {
  const d = document.createElement("a");
  d.className = sinif;
  d.title = ad;
  d.role = "button";
  d.tabIndex = 0;
  d.onclick = ac;
  const s = sutun()!;
  const yer = s.querySelector(once);
  if (yer) yer.after(d);
  else s.append(d);
  return d;
}

function dostDugmeGuncelle(): void {
  if (!sutun()) return;
  const src = dostDugme();
  let img = sutun()!.querySelector<HTMLImageElement>(".bvdostdg img");
  if (!img) {
    img = document.createElement("img");
    img.alt = "Dost";
    img.onerror = () => dostDugmeYedek(img!);
    yuvarlak("bvdostdg", "Dost", () => window.bvDost?.(), ".tc").append(img);
  }
  if (img.dataset.src !== src) {
    img.dataset.src = src;
    img.src = src;
  }
}

const modulBasi = Date.now();
const KOM_RES = "bv_komdug";

function komutanDugmeGuncelle(): void {
  const BV = window.BV!;
  if (!sutun()) return;
  const d =
    sutun()!.querySelector<HTMLElement>(".bvkomdg") ??
    yuvarlak("bvkomdg", "Komutan", () => window.bvKomutan?.(), ".bvdostdg");
  const kayit = BV._kom?.v;
  d.hidden = !!kayit?.kapali;
  let src = depo.oku(KOM_RES);
  if (kayit) {
    const g = kayit.gorunum;
    const yeni = g && BV.komutanGorunumVar(g) ? `gorsel/komutan/komutan-dugme-${BV.KOM_GORUNUM[g]!.dosya}.webp` : "";
    if (yeni !== src) depo.yaz(KOM_RES, yeni);
    src = yeni;
    const cins = g === "kral" ? "e" : g === "kralice" ? "k" : null;
    if (cins && depo.oku("bv_cins") !== cins) depo.yaz("bv_cins", cins);
  }
  // A medal that turns into a face a moment later would catch the eye: wait for the record at first.
  const bekle = !kayit && !src && Date.now() - modulBasi < 6000;
  d.style.visibility = bekle ? "hidden" : "";
  if (bekle || d.dataset.src === (src ?? "")) return;
  d.dataset.src = src ?? "";
  d.innerHTML = String(src ? h`<img src="${src}" alt="Komutan">` : h`🎖️`);
  const img = d.querySelector("img");
  if (img)
    img.onerror = () => {
      d.textContent = "🎖️";
      delete d.dataset.src;
    };
}

// --- Commander record and rewards ------------------------------------------------------------------------------------

interface OdulYaniti {
  komutan?: { atladi?: number; sv?: number } | null;
  komutanOdul?: Record<string, number> | null;
}
/** Books and a new level that came with a reward. */
function komutanOdulBildir(yanit: OdulYaniti | null | undefined): void {
  const BV = window.BV!;
  if (!yanit || (!yanit.komutan && !yanit.komutanOdul)) return;
  const parcalar = (["kk1", "kk2", "kk3"] as const).flatMap((k) => {
    const n = Math.floor(yanit.komutanOdul?.[k] ?? 0);
    return n > 0 ? [`${BV.KOM_ESYA[k].simge} Kitap +${n}`] : [];
  });
  if ((yanit.komutan?.atladi ?? 0) > 0) parcalar.push(`🎖️ Komutan Sv ${Math.floor(yanit.komutan!.sv ?? 0)}`);
  if (parcalar.length) window.bvBilgi?.(parcalar.join(" · "));
  void BV.komutanTazele();
}

declare global {
  interface Window {
    bvKomutanDinle?: typeof bvKomutanDinle;
    bvKomutanDegisti?: typeof bvKomutanDegisti;
  }
}

export function kahramanKur(): void {
  const BV = window.BV!;
  Object.assign(window, { bvKomutanDinle, bvKomutanDegisti });
  depo.sil("brenvald_kart_h");
  addEventListener("resize", kartlariSigdir);
  const gorunurken = (f: () => void) => () => {
    if (gorunur()) f();
  };
  setInterval(gorunurken(dostDugmeGuncelle), 1500);
  for (const ms of [50, 400]) setTimeout(komutanDugmeGuncelle, ms);
  setInterval(gorunurken(komutanDugmeGuncelle), 1500);
  ardindan(BV, "kazancIste", (yanit) => komutanOdulBildir(yanit as OdulYaniti));
  ardindan(BV, "etkinlikSaldir", (yanit) => komutanOdulBildir(yanit as OdulYaniti));
  // A new player's account is made while his first castle already stands on screen.
  const ilkKayit = () => {
    if (depo.oku("brenvald_hesap")) BV.komutanAl().catch(() => {});
    else setTimeout(ilkKayit, 1500);
  };
  setTimeout(ilkKayit, 900);
  setInterval(
    gorunurken(() => {
      if (BV._kom && Date.now() - BV._kom.t > 300_000) BV.komutanAl(true).catch(() => {});
    }),
    60_000,
  );
}
