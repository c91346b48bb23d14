// What the two hero windows share: who hears of the commander, the header between them, the size of their cards, the
// side buttons that open them, and the notice of books and levels that come with rewards.

import { ardindan } from "../core/ardindan";
import { BV } from "../core/bv";
import { gorunur } from "../core/gorunur";
import type { KomutanKaydi } from "../core/sozlesme";
import { depo } from "../core/yardimci";
import { bilgi } from "../shell/bilgi";
import { dostDugme, dostDugmeYedek } from "../shell/dost-dugme";
import { h, type Isaret } from "../shell/isaret";
import { sekmeler } from "../shell/parca";
import { type Eylem, pencereAc } from "../shell/pencere";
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

// --- Header ----------------------------------------------------------------------------------------------------------

type Kahraman = "kom" | "dost";
/** The title of both hero windows: a tab for each. */
export const kahramanSekmeleri = (simdiki: Kahraman): Isaret =>
  sekmeler(
    [
      ["kom", "🎖️ KOMUTAN"],
      ["dost", "🐾 Dost"],
    ],
    simdiki,
    "kahraman",
  );

/** A tap on the other tab closes this window and opens the other one. */
export const kahramanAc =
  (simdiki: Kahraman): Eylem =>
  (e, p) => {
    if (e.dataset.k === simdiki) return;
    p.kapat();
    if (e.dataset.k === "kom") window.bvKomutan?.();
    else window.bvDost?.();
  };

// --- Popups ----------------------------------------------------------------------------------------------------------

interface Acilir {
  ad: string;
  /** Colour of its edge. */
  renk: string;
  /** What it is about. */
  bas: Isaret;
  liste: Isaret;
}
/** A small window over a hero's. Every action closes it first. */
export function acilir(
  id: string,
  { ad, renk, bas, liste }: Acilir,
  eylemler: Record<string, (e: HTMLElement) => unknown>,
): void {
  const once = Object.entries(eylemler).map(([is, f]): [string, Eylem] => [
    is,
    (e, p) => {
      p.kapat();
      return f(e);
    },
  ]);
  const icerik = () => ({
    ad,
    yan: h`<div class="konu">${bas}</div>`,
    ic: h`<div class="secenekler">${liste}</div>`,
    alt: h`<button class="dg kp">Vazgeç</button>`,
  });
  pencereAc(id, icerik, Object.fromEntries(once), { sinif: "kacl" }).kap.style.setProperty("--renk", renk);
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
  if (!yanit || (!yanit.komutan && !yanit.komutanOdul)) return;
  const parcalar = (["kk1", "kk2", "kk3"] as const).flatMap((k) => {
    const n = Math.floor(yanit.komutanOdul?.[k] ?? 0);
    return n > 0 ? [`${BV.KOM_ESYA[k].simge} Kitap +${n}`] : [];
  });
  if ((yanit.komutan?.atladi ?? 0) > 0) parcalar.push(`🎖️ Komutan Sv ${Math.floor(yanit.komutan!.sv ?? 0)}`);
  if (parcalar.length) bilgi(parcalar.join(" · "));
  void BV.komutanTazele();
}

declare global {
  interface Window {
    bvKomutanDinle?: typeof bvKomutanDinle;
    bvKomutanDegisti?: typeof bvKomutanDegisti;
  }
}

export function kahramanKur(): void {
  Object.assign(window, { bvKomutanDinle, bvKomutanDegisti });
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
