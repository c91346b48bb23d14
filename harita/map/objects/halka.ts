// The ring of round buttons around what was tapped. It follows its place while the map moves.
import { arasi } from "../../core/yardimci";
import { h, type Isaret } from "../../shell/isaret";
import type { Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { panelBosalt, panelDolu } from "../panel";
import { kaleCizimi } from "../yerler/kale-duzen";
import { acigaCek } from "./acikta";
import "./halka.css";

/** Key, sign, label, and what a tap does. */
type Dilim = readonly [anahtar: string, simge: string, ad: string, is: () => unknown];

/** The smallest ring, and the largest one that a narrow phone has room for. */
const [EN_AZ, EN_COK] = [92, 124];
/** Half a button. */
const DUGME = 27;
const ADIM = 0.78;
const OLCEK = [0.7, 0.7, 0.76, 0.84] as const;
const RESIM: Record<string, string> = {
  ...Object.fromEntries(
    ["pmesaj", "pprofil", "git", "destek", "yardim", "gozcu", "toplu"].map((k) => [k, `gorsel/mg/hk-${k}.webp`]),
  ),
};

/** Where the entries stand, as angles: the first a little left of the top, clockwise. */
export const acilar = (n: number): number[] =>
  Array.from({ length: n }, (_, k) => -Math.PI / 2 - 0.36 * (n - 1) + ADIM * k);

function halkaHtml(dilimler: readonly Dilim[], r: number, not: Isaret | ""): Isaret {
  const a = acilar(dilimler.length);
  const nokta = (aci: number): Nokta => [r * Math.cos(aci), r * Math.sin(aci)];
  const [x0, y0] = nokta(a[0]!);
  const [x1, y1] = nokta(a.at(-1)!);
  const uzun = a.at(-1)! - a[0]! > Math.PI ? 1 : 0;
  const boncuklar = a.slice(1).map((aci) => {
    const [x, y] = nokta(aci - ADIM / 2);
    return h`<rect x="-4" y="-4" width="8" height="8" transform="translate(${x.toFixed(1)} ${y.toFixed(1)}) rotate(45)"/>`;
  });
  return h`<svg width="1" height="1"><path d="M${x0} ${y0}A${r} ${r} 0 ${uzun} 1 ${x1} ${y1}"/>${boncuklar}</svg>${dilimler.map(
    ([k, simge, ad], i) => {
      const [x, y] = nokta(a[i]!);
      const resim = RESIM[k];
      return h`<button data-i="${i}" class="${k === "git" && "ana"} ${resim && "resimli"}" style="left:${x.toFixed(1)}px;top:${y.toFixed(1)}px">${
        resim ? h`<img src="${resim}" alt="">` : h`<i>${simge}</i>`
      }<span>${ad}</span></button>`;
    },
  )}${not}`;
}

let izlenen: { o: Nokta; suruyor: () => boolean } | null = null;
let kare = 0;

/** Where the castle's picture lies, in window pixels: its middle and half its width. */
function resimYeri(o: Nokta): { x: number; y: number; yari: number; alt: number } {
  const g = M.gorus;
  const k = kaleCizimi(o)?.govde;
  const [x, y] = k ? [(k.x0 + k.x1) / 2, (k.y0 + k.y1) / 2] : g.ekran(o);
  return { x: x / g.dpr, y: y / g.dpr, yari: k ? (k.x1 - k.x0) / 2 / g.dpr : 0, alt: k ? (k.y1 - y) / g.dpr : 20 };
}
const olcek = () => OLCEK[M.gorus.seviyeNe()] ?? 0.92;
function yerlestir(halka: HTMLElement, o: Nokta): void {
  const { x, y } = resimYeri(o);
  halka.style.setProperty("--boy", String(olcek()));
  halka.style.transform = `translate(${x}px,${y}px) scale(${olcek()})`;
}

function halkaGizle(): void {
  cancelAnimationFrame(kare);
  izlenen = null;
  document.getElementById("bvhalka")?.remove();
}

/** Shows the ring around a castle for as long as `suruyor` says; `not` stands below it. */
function halkaAc(o: Nokta, dilimler: readonly Dilim[], suruyor: () => boolean, not: string): void {
  halkaGizle();
  const { yari, alt } = resimYeri(o);
  const halka = document.createElement("div");
  halka.id = "bvhalka";
  halka.innerHTML = String(
    halkaHtml(
      dilimler,
      arasi(yari / olcek() + DUGME, EN_AZ, EN_COK),
      not && h`<p style="top:${alt / olcek() + 22}px">${not}</p>`,
    ),
  );
  halka.addEventListener("click", (e) => {
    const d = (e.target as Element).closest<HTMLElement>("[data-i]");
    if (d) void dilimler[Number(d.dataset.i)]![3]();
  });
  document.body.append(halka);
  izlenen = { o, suruyor };
  const izle = () => {
    if (!izlenen?.suruyor()) {
      halkaGizle();
      return;
    }
    yerlestir(halka, izlenen.o);
    kare = requestAnimationFrame(izle);
  };
  izle();
  acigaCek(o);
}

const KALE = [
  ["pmesaj", "✉️", "Mesaj"],
  ["pprofil", "👤", "Profil"],
  ["git", "⚔️", "Saldır"],
  ["yardim", "📦", "Yardım"],
  ["destek", "🛡️", "Destek"],
  ["gozcu", "🔭", "Gözcü"],
  ["toplu", "🏴", "Ralli"],
] as const;

/** The ring of a castle: what its hidden panel holds and nothing refuses, and why there is no attack. */
export function halkaKur(y: Yer, engeller: Partial<Record<string, string>> = {}): void {
  const panel = document.getElementById("panel")!;
  const bul = (id: string) => panel.querySelector<HTMLElement>(`#${id}`);
  /** The button acts as if it had been pressed in the panel; what it does not replace goes. */
  const bas = (id: string) => () => {
    halkaGizle();
    bul(id)?.click();
    if (panel.querySelector(".mks")) panelBosalt();
  };
  const dilimler: Dilim[] = KALE.filter(([k]) => bul(k) && !engeller[k]).map(([k, simge, ad]) => [
    k,
    simge,
    ad,
    bas(k),
  ]);
  halkaAc(y.o, dilimler, () => M.plan?.hedef === y && panelDolu(), engeller.git ?? "");
}
export function halkaDinle(): void {
  addEventListener("bv-harita-geldi", halkaGizle);
  document.addEventListener("visibilitychange", halkaGizle);
  // A finger on the map closes what stood around the last place.
  document.getElementById("c")?.addEventListener("pointerdown", halkaGizle);
}
