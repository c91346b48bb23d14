// The page's life: where its address leads, what it does when it is hidden and shown again.
import { BV } from "../../core/bv";
import { gorunur, yineGorunur } from "../../core/gorunur";
import { yayimla } from "../../core/kanca";
import { depo, oturumDepo } from "../../core/yardimci";
import { ayarBekcisi } from "../../shell/ayar-bekcisi";
import { ekranYenile } from "../../shell/haritaya-git";
import { pencereleriCiz } from "../../shell/pencere";
import { yonOku } from "../../shell/yon";
import { koor } from "../dunya/koordinat";
import { boylariBirak } from "./boylar";
import { canliUyandir, canliUyut } from "./canli-uyku";
import { boyut, tuval } from "./cozunurluk";
import { damgalariBirak } from "./damga";
import { gecisBitir } from "./gecis";
import { bvEgitimGoster, bvKoordinatGit, seviyeGit, yakinAc } from "./gezinme";
import { girdiBirak } from "./girdi";
import { hazirIste, perde } from "./hazir";
import { ciz } from "./kare";
import { M } from "./ortak";
import { ustGuncelle } from "./pus";
import { UST } from "./ust";
import { uykudaBirak, uykuKur } from "./uyku";

/** A periodic job that rests while nobody sees the page, and is done at once when somebody looks again. */
export function gizliyseBekle(is: () => unknown): () => void {
  const yap = () => {
    if (gorunur()) is();
    else document.addEventListener("visibilitychange", yap, { once: true });
  };
  return yap;
}

/** `temiz` shows the bare land, "2" without its lines; `zemin` chooses the flat picture for a map without ground data. */
export function secenekKur(): void {
  const s = new URLSearchParams(location.search);
  const zemin = s.get("zemin");
  M.secenek = { temiz: s.get("temiz"), zemin: zemin === "0" ? "eski" : zemin === "gece" ? "gece" : "gunduz" };
  document.getElementById("panel")!.hidden = M.secenek.temiz !== null;
}

/** Addresses that lead somewhere else than home. */
const YOLLAR: [adres: RegExp, git: (m: string[]) => unknown][] = [
  [/^#git=(-?\d{1,5}),(\d{1,5})$/, ([, x, y]) => bvKoordinatGit(Number(x), Number(y))],
  [/^#ikale$/, () => window.bvIttifakKaleGit?.()],
  [/^#egitim$/, () => bvEgitimGoster(BV.yukleOku().egitim ?? 0)],
  [/^#(toplu|uclu)$/, ([, ne]) => UST.demoToplu?.(ne === "uclu" ? 3 : 5)],
];
/** What to do about an address; null when it says nothing. */
export function hashYolu(hash: string): (() => unknown) | null {
  for (const [adres, git] of YOLLAR) {
    const m = adres.exec(hash);
    if (m) return () => git(m);
  }
  return null;
}

interface Istek {
  x: number;
  y: number;
  t?: number;
  /** The zoom's level; without it the place is seen from near. */
  seviye?: number;
}
/** Another screen sent the player to a place before it opened the map. True when there was such a wish. */
export function bekleyenGit(enEskiMs = Number.POSITIVE_INFINITY): boolean {
  const oturum = oturumDepo.json<Istek>("brenvald_git");
  const kalici = depo.json<Istek>("brenvald_git");
  oturumDepo.sil("brenvald_git");
  depo.sil("brenvald_git");
  const taze = kalici && Number.isFinite(kalici.x) && (!kalici.t || Date.now() - kalici.t < enEskiMs);
  const git = oturum ?? (taze ? kalici : null);
  if (!git || !Number.isFinite(git.x) || !Number.isFinite(git.y)) return false;
  window.bvKoorGit?.(git.x, git.y);
  if (git.seviye !== undefined) seviyeGit(git.seviye);
  return true;
}

/** Fingers and flights of the last visit are over. */
function sifirla(): void {
  girdiBirak();
  gecisBitir();
  M.gorunurAn = performance.now();
}

/** Another screen was played on while this one was kept. */
function tazele(hash = ""): void {
  yineGorunur(hash);
  window.bvKayitSerit?.(true);
  sifirla();
  hazirIste();
  setTimeout(() => BV.siteBak?.(), 800);
  M.etkilesim = Date.now();
  yonOku();
  boyut();
  UST.benimTazele?.();
  ustGuncelle();
  pencereleriCiz();
  // Marches, rallies and shields refresh themselves on this.
  dispatchEvent(new Event("bv-harita-geldi"));
  ciz();
}

let ayarDegisti = () => false;
/** The phone app shows the map again, after it was kept loaded behind another screen. */
function bvSayfaGeldi(hash = ""): void {
  if (BV.hesapDegisti()) return location.reload();
  if (ayarDegisti() && ekranYenile()) return;
  try {
    tazele(hash);
    const yol = hashYolu(hash);
    if (!bekleyenGit(60_000)) (yol ?? yakinAc)();
    else yol?.();
  } catch (e) {
    BV.taniGonder(`SAYFAGELDI harita ${e}`);
  }
}

/** The phone is short of memory: walking figures are made again when the next army sets out. */
function bvBellekBosalt(): void {
  if (!M.konvoy && !M.ARKA.length) window.bvKareBirak?.();
}

/** The player's state changed under the map. */
function bvDurumDegisti(): void {
  UST.benimTazele?.();
  ustGuncelle();
}

declare global {
  interface Window {
    bvBellekBosalt?: typeof bvBellekBosalt;
  }
}
/** Where graphics die at each opening the map is not opened over and over: it waits so long in between. */
const CIP_ARA_MS = 20_000;
/** Opens the map anew where the player looks: its pictures are lost, and it would stay black until the next visit. */
function yenidenAc(): void {
  const yine = Date.now() - Number(oturumDepo.oku("brenvald_cip_an")) < CIP_ARA_MS;
  setTimeout(
    () => {
      oturumDepo.yaz("brenvald_cip_an", String(Date.now()));
      const [x, y] = koor([M.kam.x, M.kam.y]);
      if (!perde())
        oturumDepo.yaz("brenvald_git", JSON.stringify({ x, y, seviye: M.gorus.seviyeNe() } satisfies Istek));
      location.reload();
    },
    yine ? CIP_ARA_MS : 0,
  );
}
export function sayfaKur(): void {
  ayarDegisti = ayarBekcisi("brenvald_kamera", "brenvald_net2");
  uykuKur(yenidenAc);
  uykudaBirak(canliUyut, canliUyandir);
  uykudaBirak(boylariBirak);
  uykudaBirak(damgalariBirak);
  yayimla({ bvSayfaGeldi, bvBellekBosalt, bvDurumDegisti, bvAdDegisti: bvDurumDegisti });
  document.addEventListener("visibilitychange", () => {
    girdiBirak();
    if (document.hidden) return;
    sifirla();
    ciz();
  });
  addEventListener("pageshow", (o) => o.persisted && tazele()); // the player stays where he was looking
  tuval().addEventListener("contextrestored", yenidenAc); // a graphics process that dies takes them all along
  addEventListener("resize", () => {
    boyut();
    ciz();
  });
}
