// Every move of the view that the player or another module asks for: levels, glides, the way home, coordinates.
import { BV } from "../../core/bv";
import { yayimla } from "../../core/kanca";
import { depo, uyu } from "../../core/yardimci";
import { ekranAc } from "../../shell/haritaya-git";
import { h } from "../../shell/isaret";
import type { Nokta } from "../dunya/koordinat";
import { koor, koorDunya, sinirla } from "../dunya/koordinat";
import { gecisBitir, gecisYap } from "./gecis";
import { bakisIste, ciz } from "./kare";
import { M } from "./ortak";
import { UST } from "./ust";

const SUZUL_MS = 520;
/** Beyond so many screens a glide would only show ground that is not painted yet. */
const SUZUL_EKRAN = 2.5;

/** Where the view stood before it went out to the whole world. */
let dunyaOnce: Nokta | null = null;
/** After the start the view stays over the own castle, whose place may come late, until somebody moves it. */
let yakinAcilis = false;
let suzulme = 0;

export function gezinmeDur(): void {
  cancelAnimationFrame(suzulme);
  suzulme = 0;
  gecisBitir();
}
function istendi(): void {
  yakinAcilis = false;
  M.etkilesim = Date.now();
  cancelAnimationFrame(suzulme);
}
/** The player has taken hold of the map. */
export function tutuldu(): boolean {
  const ucuyordu = M.gecis;
  yakinAcilis = false;
  gezinmeDur();
  return ucuyordu;
}

/** Jumps to a zoom, and to a point where one is given. */
export function kamGecis(z: number, p?: Nokta | null): void {
  istendi();
  gecisYap(() => {
    M.kam.z = z;
    if (p) [M.kam.x, M.kam.y] = p;
    sinirla(M.gorus);
  });
}

/** Goes to a level, 0 for the world to 3. The point counts only on the way out of the world view. */
export function seviyeGit(seviye: number, p?: Nokta | null): void {
  const s = Math.max(0, Math.min(3, seviye)) as 0 | 1 | 2 | 3;
  const dunyada = M.gorus.dunyaMi();
  const hedef = s > 0 && dunyada ? (p ?? dunyaOnce) : null;
  if (s > 0) dunyaOnce = null;
  else if (!dunyada) dunyaOnce = [M.kam.x, M.kam.y];
  kamGecis(M.gorus.seviyeZ()[s], hedef);
}

function suzul(p: Nokta, bitince?: () => void): void {
  istendi();
  const { kam } = M;
  const [x, y] = [kam.x, kam.y];
  const basi = performance.now();
  const adim = () => {
    const c = Math.min(1, (performance.now() - basi) / SUZUL_MS);
    const s = c * c * (3 - 2 * c);
    kam.x = x + (p[0] - x) * s;
    kam.y = y + (p[1] - y) * s;
    sinirla(M.gorus);
    M.etkilesim = Date.now();
    bakisIste();
    if (c < 1) suzulme = requestAnimationFrame(adim);
    else bitince?.();
  };
  adim();
}
function git(z: number, p: Nokta, bitince?: () => void): void {
  const { kam, gorus } = M;
  const uzak = gorus.ekranUzak(p[0] - kam.x, p[1] - kam.y) > SUZUL_EKRAN * Math.max(gorus.W, gorus.H);
  if (gorus.ayniZ(z) && !uzak && !document.hidden) return suzul(p, bitince);
  kamGecis(z, p);
  bitince?.();
}

/** Brings a point into view, at least at the near level. */
export function kamGit(p: Nokta, bitince?: () => void): void {
  git(Math.max(M.kam.z, M.gorus.seviyeZ()[3]), p, bitince);
}
export const noktayaGit = (p: Nokta): void => kamGit(p);

/** The island that the player is on, else his castle. */
export function merkezO(): Nokta | null {
  const ada = UST.adaUs?.();
  if (ada) return ada;
  // Before the islands have come, the device remembers the one in use.
  const no = Number.parseInt(depo.oku("brenvald_ada_us") ?? "0", 10);
  const yer = depo.json<{ no: number; x: number; y: number }>("brenvald_ada_o");
  if (no > 0 && yer?.no === no && Number.isFinite(yer.x) && Number.isFinite(yer.y)) return koorDunya(yer.x, yer.y);
  return M.benim?.o ?? null;
}
function kalemeDon(zoomKalsin?: boolean, p?: Nokta | null): void {
  if (M.benim) git(zoomKalsin === true ? M.kam.z : M.gorus.seviyeZ()[3], p ?? M.benim.o);
}
function bvMerkezeDon(): void {
  kalemeDon(false, merkezO());
}
/** The whole world; home when it is already there. */
function bvHaritaUzak(): void {
  if (M.kam.z <= 1.15 * M.gorus.zDol()) return kalemeDon();
  UST.secimBirak?.();
  dunyaOnce = [M.kam.x, M.kam.y];
  kamGecis(M.gorus.zDol());
}

/** The own castle at the far level. */
function kaleYakin(): void {
  const o = merkezO();
  if (!o) return;
  M.etkilesim = Date.now();
  [M.kam.x, M.kam.y] = o;
  M.kam.z = M.gorus.seviyeZ()[2];
  sinirla(M.gorus);
  ciz();
}
const YAKIN_MS = 8000;
let yakinSayac = 0;
/** The view when the map opens. It follows the own castle, or the island in use, whose place may come late. */
export function yakinAc(): void {
  yakinAcilis = true;
  kaleYakin();
  clearInterval(yakinSayac);
  const basi = Date.now();
  yakinSayac = window.setInterval(() => {
    if (Date.now() - basi > YAKIN_MS) yakinAcilis = false;
    if (!yakinAcilis) return clearInterval(yakinSayac);
    const o = merkezO();
    if (o && (Math.abs(o[0] - M.kam.x) > 0.5 || Math.abs(o[1] - M.kam.y) > 0.5)) kaleYakin();
  }, 500);
}

let tazelenen = 0;
/** What changes by the minute is asked for when the view is sent somewhere, once for several jumps in a row. */
function tazele(): void {
  if (Date.now() - tazelenen < 3000) return;
  tazelenen = Date.now();
  UST.etkYenile?.();
  UST.digerYolYukle?.();
}
/** Centres a point of the server's count and opens nothing. */
function bvKoorGit(x: number, y: number): void {
  const p = koorDunya(x, y);
  if (M.gorus.dunyaMi()) seviyeGit(3, p);
  else {
    istendi();
    gecisBitir();
    [M.kam.x, M.kam.y] = p;
    bakisIste();
  }
  tazele();
}
/** Resolves when the other players' castles have come, or won't come soon, or nobody need wait for them any more. */
export async function kalelerGeldi(yeter = () => false): Promise<void> {
  for (let i = 0; i < 30 && window.BV_GERCEK === undefined && !yeter(); i++) await uyu(400);
}
/** Does the player look at something that he has opened? */
export const acik = (): boolean => !!document.querySelector("#panel > *, .bvkat:not(.yanda) > .pen");
/** Goes to a coordinate as players write it, and opens what stands there, unless the player has gone on meanwhile. */
export function bvKoordinatGit(a: number, b: number): void {
  const p = koorDunya(...BV.koorIc(a, b));
  tazele();
  kamGit(p, async () => {
    const { etkilesim } = M;
    const ac = () => M.etkilesim === etkilesim && UST.hedefSec?.(p, true);
    const no = koor(p).join();
    await kalelerGeldi(() => [M.KAYNAK, M.YARATIK].some((liste) => liste.some(({ o }) => koor(o).join() === no)));
    ac();
    if (acik()) return;
    await UST.dunyaHazir?.(); // far land is laid out some time after the start
    if (!acik()) ac();
  });
}

/** The guide shows the nearest weak creature, then the nearest mine where nobody digs, then leads home. */
export function bvEgitimGoster(adim: number): void {
  if (adim >= 2) {
    void ekranAc("kale.html");
    return;
  }
  const { benim, YARATIK, KAYNAK } = M;
  if (!benim) return;
  const enYakin = (liste: readonly { o: Nokta }[]) => {
    const uzaklik = ({ o }: { o: Nokta }) => Math.hypot(o[0] - benim.o[0], o[1] - benim.o[1]);
    return liste.length ? liste.reduce((a, b) => (uzaklik(b) < uzaklik(a) ? b : a)) : undefined;
  };
  const dolu = new Set(M.TOPLAMALAR.map((t) => `${Math.round(t.mx)},${Math.round(t.my)}`));
  const hedef = adim
    ? enYakin(KAYNAK.filter((m) => !dolu.has(koor(m.o).map(Math.round).join())))
    : (enYakin(YARATIK.filter((y) => y.sv === 1)) ?? enYakin(YARATIK));
  if (!hedef) return;
  const [x, y] = koor(hedef.o);
  bvKoordinatGit(x + BV.KOOR_OFS[0], y + BV.KOOR_OFS[1]);
}

function zoomDugmeleri(): void {
  const grup = document.createElement("div");
  grup.id = "bvzum";
  grup.innerHTML = String(
    h`<button class="zeksi" aria-label="Uzaklaştır">−</button><button class="zarti" aria-label="Yakınlaştır">+</button>`,
  );
  const [eksi, arti] = grup.querySelectorAll("button") as unknown as [HTMLButtonElement, HTMLButtonElement];
  arti.onclick = () => {
    window.__bvHt = false;
    seviyeGit(M.gorus.dunyaMi() ? 1 : M.gorus.seviyeNe() + 1);
  };
  eksi.onclick = () => {
    const s = M.gorus.seviyeNe();
    if (s > 1) seviyeGit(s - 1);
    else if (!M.gorus.dunyaMi()) {
      window.__bvHt = true;
      bvHaritaUzak();
    }
  };
  document.body.append(grup);
  setInterval(() => {
    arti.disabled = M.gorus.seviyeNe() === 3;
    eksi.disabled = M.gorus.dunyaMi();
    document.body.classList.toggle("dunya", eksi.disabled);
  }, 400);
}

declare global {
  interface Window {
    /** Centres a place, in the server's count. */
    bvKoorGit?: typeof bvKoorGit;
    /** Goes to a place by its two numbers as players write them, and opens what stands there. */
    bvKoordinatGit?: typeof bvKoordinatGit;
    /** Exists on the map only: shell modules know by it where they run. */
    bvHaritaUzak?: typeof bvHaritaUzak;
    bvMerkezeDon?: typeof bvMerkezeDon;
    kalemeDon?: typeof kalemeDon;
    bvEgitimGoster?: typeof bvEgitimGoster;
  }
}
export function gezinmeKur(): void {
  yayimla({ bvKoorGit, bvKoordinatGit, bvHaritaUzak, bvMerkezeDon, kalemeDon, bvEgitimGoster });
  zoomDugmeleri();
}
