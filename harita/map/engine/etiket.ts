// The names and badges over the map, as elements of the page: sharp at any resolution of the surface. An element that stands
// still on the land is not touched while the view moves, only the layer is moved as a whole.
import "./etiket.css";
import { adlarYeni, etiketler } from "./kare";
import type { Etiket, Ressam, Sahne } from "./ressam";

/** Names are never smaller, in window pixels: where they don't fit there are fewer of them. */
const EN_KUCUK = 9;
/** The layer's own zero is renewed when the view has moved this far: style sheets count in single precision. */
const EN_UZAK = 8000;

let ic: HTMLElement;
/** A label's texts are changed in place: observers of the page's elements are not woken by a moving map. */
interface Yazi {
  e: HTMLElement;
  etk: Text;
  isim: Text;
}
const bos: Yazi[] = [];
let duran = new Map<string, Yazi>();
let taban = { z: 0, x: 0, y: 0 };

function yeniYazi(): Yazi {
  const e = document.createElement("span");
  const i = document.createElement("i");
  const y = { e, etk: document.createTextNode(""), isim: document.createTextNode("") };
  i.append(y.etk);
  e.append(i, y.isim);
  e.dataset.cevirme = "";
  ic.append(e);
  return y;
}

function yaz({ e, etk, isim }: Yazi, l: Etiket, x: number, y: number, d: number): void {
  const s = e.style;
  s.cssText = "";
  let kaydir = "";
  if (l.t === "r") {
    const a = (2 * l.r) / d;
    e.className = `ek r ${l.c}`;
    etk.data = "";
    isim.data = l.n;
    s.fontSize = `${(l.r * (l.c === "d" ? 1.45 : 1.15)) / d}px`;
    const kale = l.c[0] === "k";
    s.minWidth = `${kale ? 1.15 * a : a}px`;
    s.height = `${kale ? 0.86 * a : a}px`;
    kaydir = "translate(-50%,-50%)";
  } else {
    const punto = `${Math.max(EN_KUCUK, l.fs / d)}px`;
    e.className = l.t === "u" ? `ek u ${l.kim}` : `ek a ${l.c}`;
    etk.data = l.etk;
    isim.data = l.isim;
    s.fontSize = punto;
    if (l.t === "a" && l.w) s.maxWidth = `${l.w / d}px`;
    kaydir = l.t === "u" ? "translate(-50%,-50%)" : "translateY(-50%)";
  }
  s.transform = `translate(${x}px,${y}px)${kaydir}`;
}

/** A size in tenths: whole numbers become texts much faster. */
const onda = (v: number) => Math.round(10 * v);
function etiketYaz({ gorus, d }: Sahne): void {
  const oran = devicePixelRatio || 1;
  const tam = (v: number) => Math.round(v * oran) / oran;
  const [ox, oy] = gorus.sifir();
  const yeni = adlarYeni && (taban.z !== gorus.kam.z || Math.hypot(ox - taban.x, oy - taban.y) > EN_UZAK);
  if (yeni) taban = { z: gorus.kam.z, x: ox, y: oy };
  const [dx, dy] = [ox - taban.x, oy - taban.y];
  const yer = `translate(${tam(dx / d)}px,${tam(dy / d)}px)`;
  if (ic.style.transform !== yer) ic.style.transform = yer;
  if (!adlarYeni) return;
  const simdi = new Map<string, Yazi>();
  const gelen: [string, Etiket, number, number][] = [];
  for (const l of etiketler) {
    const [x, y] = [Math.round(l.x - dx), Math.round(l.y - dy)];
    const anahtar =
      l.t === "r"
        ? `${l.c}|${x}|${y}|${l.n}|${onda(l.r)}`
        : `${l.t}|${x}|${y}|${l.etk}|${l.isim}|${onda(l.fs)}|${l.t === "u" ? l.kim : `${l.c}|${onda(l.w ?? 0)}`}`;
    const e = yeni ? undefined : duran.get(anahtar);
    if (!e) gelen.push([anahtar, l, x, y]);
    else {
      duran.delete(anahtar);
      simdi.set(anahtar, e);
    }
  }
  const gidenler = [...duran.values()];
  for (const [anahtar, l, x, y] of gelen) {
    if (simdi.has(anahtar)) continue; // two equal ones lie on each other
    const yazi = gidenler.pop() ?? bos.pop() ?? yeniYazi();
    yaz(yazi, l, tam(x / d), tam(y / d), d);
    simdi.set(anahtar, yazi);
  }
  for (const yazi of gidenler) {
    yazi.e.style.display = "none"; // rules of the whole page ask what is `hidden`: all of its styles would be looked at
    bos.push(yazi);
  }
  duran = simdi;
}
export const etiketRessami: Ressam = { ad: "etiketler", katman: "sayfa", dunya: "da", temizde: true, ciz: etiketYaz };

export function etiketKur(): void {
  const kap = document.createElement("div");
  kap.id = "etiketler";
  ic = document.createElement("div");
  kap.append(ic);
  document.body.append(kap);
}
