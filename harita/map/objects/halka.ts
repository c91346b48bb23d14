// The ring of round buttons around what was tapped. It follows its place while the map moves.
import { h, type Isaret } from "../../shell/isaret";
import type { Yer } from "../dunya/kayitlar";
import type { Nokta } from "../dunya/koordinat";
import { M } from "../engine/ortak";
import { panelBosalt, panelDolu } from "../panel";
import { acigaCek } from "./acikta";
import "./halka.css";

/** Key, sign, label, and what a tap does. */
export type Dilim = readonly [anahtar: string, simge: string, ad: string, is: () => unknown];

const YARICAP = 91.84;
const ADIM = 0.78;
const YARI = 99.84;
const OLCEK = [0.7, 0.7, 0.76, 0.84] as const;
const RESIM: Record<string, string> = {
  ...Object.fromEntries(
    ["pmesaj", "pprofil", "git", "destek", "yardim", "gozcu", "toplu"].map((k) => [k, `gorsel/mg/hk-${k}.webp`]),
  ),
  aac: "gorsel/ada/ik-ada.webp",
};

/** Where the entries stand, as angles: the first a little left of the top, clockwise. */
export const acilar = (n: number): number[] =>
  Array.from({ length: n }, (_, k) => -Math.PI / 2 - 0.36 * (n - 1) + ADIM * k);
const nokta = (aci: number, r = YARICAP): Nokta => [r * Math.cos(aci), r * Math.sin(aci)];

function halkaHtml(dilimler: readonly Dilim[]): Isaret {
  const a = acilar(dilimler.length);
  const [x0, y0] = nokta(a[0]!);
  const [x1, y1] = nokta(a.at(-1)!);
  const uzun = a.at(-1)! - a[0]! > Math.PI ? 1 : 0;
  const boncuklar = a.slice(1).map((aci) => {
    const [x, y] = nokta(aci - ADIM / 2);
    return h`<rect x="-4" y="-4" width="8" height="8" transform="translate(${x.toFixed(1)} ${y.toFixed(1)}) rotate(45)"/>`;
  });
  return h`<svg viewBox="${-YARI} ${-YARI} ${2 * YARI} ${2 * YARI}"><path d="M${x0} ${y0}A${YARICAP} ${YARICAP} 0 ${uzun} 1 ${x1} ${y1}"/>${boncuklar}</svg>${dilimler.map(
    ([k, simge, ad], i) => {
      const [x, y] = nokta(a[i]!);
      const resim = RESIM[k];
      return h`<button data-i="${i}" class="${k === "git" && "ana"} ${resim && "resimli"}" style="left:${x.toFixed(1)}px;top:${y.toFixed(1)}px">${
        resim ? h`<img src="${resim}" alt="">` : h`<i>${simge}</i>`
      }<span>${ad}</span></button>`;
    },
  )}`;
}

let izlenen: { o: Nokta; suruyor: () => boolean } | null = null;
let kare = 0;

function yerlestir(halka: HTMLElement, o: Nokta): void {
  const g = M.gorus;
  const [x, y] = g.ekran(o);
  const boy = OLCEK[g.seviyeNe()] ?? 0.92;
  halka.style.setProperty("--boy", String(boy));
  halka.style.transform = `translate(${x / g.dpr}px,${y / g.dpr - 12}px) scale(${boy})`;
}

export function halkaGizle(): void {
  cancelAnimationFrame(kare);
  izlenen = null;
  document.getElementById("bvhalka")?.remove();
}

/** Shows the ring around a point for as long as `suruyor` says. */
export function halkaAc(o: Nokta, dilimler: readonly Dilim[], suruyor: () => boolean): void {
  halkaGizle();
  const halka = document.createElement("div");
  halka.id = "bvhalka";
  halka.innerHTML = String(halkaHtml(dilimler));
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

/** The ring of a castle: what its hidden panel offers. */
export function halkaKur(y: Yer): void {
  const panel = document.getElementById("panel")!;
  const bul = (id: string) => panel.querySelector<HTMLElement>(`#${id}`);
  /** The button acts as if it had been pressed in the panel; what it does not replace goes. */
  const bas = (id: string) => () => {
    halkaGizle();
    bul(id)?.click();
    if (panel.querySelector(".mks")) panelBosalt();
  };
  const dilimler: Dilim[] = KALE.filter(([k]) => bul(k)).map(([k, simge, ad]) => [k, simge, ad, bas(k)]);
  halkaAc(y.o, dilimler, () => M.plan?.hedef === y && panelDolu());
}
export function halkaDinle(): void {
  addEventListener("bv-harita-geldi", halkaGizle);
  document.addEventListener("visibilitychange", halkaGizle);
  // A finger on the map closes what stood around the last place.
  document.getElementById("c")?.addEventListener("pointerdown", halkaGizle);
}
