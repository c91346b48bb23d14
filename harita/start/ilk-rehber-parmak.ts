// What the beginner's guide points with: an arrow over a place in the courtyard, a finger on a button or on the map, and a
// glow around what is to be pressed.
import { PARLAYAN } from "../shell/isaret";

interface Isaretlenen {
  /** Selectors of buttons: the first one that can be pressed is shown. */
  dugmeler: readonly string[];
  /** The player seems lost in a window: its ✕ is shown to him, or the day's gift, which is gone when it is closed. */
  cikis?: boolean;
  /** A place in the courtyard, while no button is there. */
  hedef?: HTMLElement | null;
  /** A point on the map, in pixels of the page; null while it is off the screen. */
  yer?: (() => readonly [number, number] | null) | undefined;
}

/** A tap on its middle reaches it: it is on the screen, and nothing lies over it. */
function gorunurde(e: HTMLElement): boolean {
  const { left, right, top, bottom } = e.getBoundingClientRect();
  return e.contains(document.elementFromPoint((left + right) / 2, (top + bottom) / 2));
}
/** A button under another window is no help now. */
const basilir = (e: HTMLElement): boolean => !e.matches(":disabled") && gorunurde(e);

function sinifVer(sinif: string, yeni: HTMLElement | null | undefined): void {
  for (const e of document.querySelectorAll(`.${sinif}`)) if (e !== yeni) e.classList.remove(sinif);
  yeni?.classList.add(sinif);
}
function okKoy(hedef: HTMLElement | null | undefined): void {
  let ok = document.getElementById("bvrok");
  if (!hedef) return ok?.remove();
  if (!ok) {
    ok = document.createElement("bv-ok");
    ok.id = "bvrok";
    ok.textContent = "👇";
  }
  if (ok.parentElement !== hedef) hedef.append(ok);
}

let duran = "";
/** A finger stands above its point and shows down, or the other way round. */
function parmakYaz(yer: readonly [number, number] | null | undefined, alttan = false): void {
  let p = document.getElementById("bvparmak");
  if (!yer) return p?.remove();
  if (!p) {
    p = document.createElement("div");
    p.id = "bvparmak";
    document.body.append(p);
    duran = "";
  }
  const [x, y] = yer.map(Math.round);
  const yeni = `${x},${y},${alttan}`;
  if (yeni === duran) return;
  duran = yeni;
  p.textContent = alttan ? "👆" : "👇";
  p.classList.toggle("alttan", alttan);
  p.style.left = `${x}px`;
  p.style.top = `${y}px`;
}

/** So much room a finger from below needs under its button. */
const ALTTA = 24;

let izleme = 0;
/** A point on the map moves with it: the finger stays there. */
function izle(yer: NonNullable<Isaretlenen["yer"]>): void {
  const p = yer();
  parmakYaz(p && [p[0], p[1] - 16]);
  izleme = requestAnimationFrame(() => izle(yer));
}

/** Shows what is to be pressed. False when nothing of it is on the screen. */
export function parmakKoy({ dugmeler, cikis, hedef, yer }: Isaretlenen): boolean {
  cancelAnimationFrame(izleme);
  const bul = (s: string) => [...document.querySelectorAll<HTMLElement>(s)].filter(basilir);
  const dugme = dugmeler.flatMap(bul)[0] ?? (cikis ? bul(".bvkat.acik:not(.yanda) :is(.kx, .gral)").at(-1) : undefined);
  sinifVer(PARLAYAN, dugme);
  sinifVer("bvyanb", dugme ? null : hedef);
  okKoy(hedef);
  if (dugme) {
    const { left, width, top, bottom } = dugme.getBoundingClientRect();
    // Above a window's main buttons stands what they cost or bring; below them stands nothing.
    const alttan = !!dugme.closest(".palt") && bottom + ALTTA <= innerHeight;
    parmakYaz([left + width / 2, alttan ? bottom - 6 : top + 2], alttan);
    return true;
  }
  if (yer) izle(yer);
  else parmakYaz(null);
  return !!yer?.() || (!!hedef && gorunurde(hedef));
}
export const parmakKaldir = (): void => void parmakKoy({ dugmeler: [] });
