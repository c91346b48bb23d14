// The banner of a battle that was fought before the player's eyes.
import type { Figur } from "../../shell/kes";
import "./afis.css";

let resimler: Figur[] = [];
export function afisGoster(kazandi: boolean, yazi: string): void {
  const resim = resimler[kazandi ? 0 : 1];
  if (!resim) return;
  const afis = document.createElement("div");
  afis.className = `bvafis${kazandi ? "" : " kayip"}`;
  const tuval = document.createElement("canvas");
  [tuval.width, tuval.height] = [resim.width, resim.height];
  tuval.getContext("2d")?.drawImage(resim, 0, 0);
  const b = document.createElement("b");
  b.textContent = yazi;
  afis.append(tuval, b);
  document.body.append(afis);
  setTimeout(() => afis.classList.add("gidiyor"), 2300);
  setTimeout(() => afis.remove(), 2700);
}
export async function afisKur(): Promise<void> {
  resimler = (await window.brenvaldFigurler?.("gorsel/afis.webp", 2).catch(() => [])) ?? [];
}
